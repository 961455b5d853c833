/*
 * Keeps the board's present state between two stacks of whole snapshots, each with a limit on its
 * length. A change pushes the state before it onto the undo stack and empties the redo stack. Undo
 * and redo share Step, which lays the present state on one stack and takes the next from the
 * other. InitUndoData sets the starting state, for while CurrentData is null a change leaves
 * nothing to go back to.
 */
using static Define.MyBoard;

namespace Clubroom.Client.Screens.Board;

/// <summary>Steps back and forth through the changes to a board's stickers.</summary>
public sealed class UndoMyBoard
{
    private readonly UndoStack _UndoData = new(), _RedoData = new();

    /// <summary>The stickers as they are now.</summary>
    public StickerItemData[]? CurrentData { get; private set; }

    public int UndoCount => _UndoData.Count;

    public int RedoCount => _RedoData.Count;

    /// <summary>Begins anew with these stickers, whose empty places are null.</summary>
    public void InitUndoData(IEnumerable<StickerItem?> stickers)
    {
        CurrentData = Snapshot(stickers);
        _UndoData.Clear();
        _RedoData.Clear();
    }

    /// <summary>Notes that the stickers have changed.</summary>
    public void SetUndoData(IEnumerable<StickerItem?> stickers) => SetUndoData(Snapshot(stickers));

    public void ExecUndo(Action<StickerItemData[]>? execAction) => Step(_UndoData, _RedoData, execAction);

    public void ExecRedo(Action<StickerItemData[]>? execAction) => Step(_RedoData, _UndoData, execAction);

    internal void SetUndoData(StickerItemData[] data)
    {
        if (CurrentData is { } before)
            _UndoData.Push(before);
        // States that were undone followed from the old state, so a new change drops them.
        _RedoData.Clear();
        CurrentData = data;
    }

    /// <summary>
    /// Empty places are dropped, so an index in the snapshot is not a place on the board.
    /// </summary>
    private static StickerItemData[] Snapshot(IEnumerable<StickerItem?> stickers) => [.. stickers.OfType<StickerItem>().Select(sticker => new StickerItemData(sticker.ItemData))];

    private void Step(UndoStack from, UndoStack to, Action<StickerItemData[]>? execAction)
    {
        if (from.Count == 0)
            return;
        // CurrentData can't be null here, since a stack gains entries only once there is a present
        // state.
        to.Push(CurrentData!);
        CurrentData = from.Pop();
        execAction?.Invoke(CurrentData);
    }

    /// <summary>The newest come first, and the oldest are forgotten.</summary>
    private sealed class UndoStack
    {
        private readonly List<StickerItemData[]> _List = [];

        public int Count => _List.Count;

        public void Push(StickerItemData[] data)
        {
            _List.Insert(0, data);
            // The newest is at index 0, so the one entry past the limit is the oldest.
            if (_List.Count > MAX_UNDO_LIST)
                _List.RemoveAt(MAX_UNDO_LIST);
        }

        public StickerItemData[] Pop()
        {
            var newest = _List[0];
            _List.RemoveAt(0);
            return newest;
        }

        public void Clear() => _List.Clear();
    }
}
