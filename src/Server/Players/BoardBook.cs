using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using MasterModel;
using BoardStatus = Define.MyBoard.BoardStatus;

namespace Clubroom.Server.Players;

/// <summary>A board as it is stored.</summary>
internal sealed class OwnedBoard
{
    public string Layout = Empty;
    public BoardStatus Status;

    /// <summary>The text of a board on which there is nothing.</summary>
    public static string Empty { get; } = new BoardLayout().Write();

    /// <summary>The layout for screens, which know only what the master tables list.</summary>
    public string Show()
    {
        var (layout, bare) = (BoardLayout.Read(Layout), new BoardLayout());
        layout.StickerDataList = Array.FindAll(layout.StickerDataList, sticker => Util.Item.IsListed(sticker.Item));
        layout.BoardId = Listed(ItemType.Board, layout.BoardId, bare.BoardId);
        layout.BoardFrameId = Listed(ItemType.BoardFrame, layout.BoardFrameId, bare.BoardFrameId);
        layout.LeftInteriorId = Listed(ItemType.Interior, layout.LeftInteriorId, bare.LeftInteriorId);
        layout.RightInteriorId = Listed(ItemType.Interior, layout.RightInteriorId, bare.RightInteriorId);
        return layout.Write();

        static int Listed(ItemType type, int id, int plain) => Util.Item.IsListed(Item.Create(id, (int)type, 1)) ? id : plain;
    }
}

/// <summary>A player's decoration boards, at most one of them public.</summary>
internal sealed class BoardBook
{
    private const int MostBytes = 32 * 1024;

    public List<OwnedBoard> Boards = [new(), new(), new()];

    /// <summary>Since when others can see a board, whichever it is.</summary>
    public DateTime PublicSince;

    /// <summary>Digests of the layouts that have been public, for showing one again is no deed.</summary>
    public HashSet<string> Published = [];

    /// <summary>The decorations of which the list has told, by type.</summary>
    [JsonConverter(typeof(KnownKeys<ItemType, HashSet<int>>))]
    public Dictionary<ItemType, HashSet<int>> Told = [];

    public OwnedBoard? Public => Boards.Find(board => board.Status is BoardStatus.Public);

    /// <summary>What others learn of the boards: the public one, or how far the player has come with any.</summary>
    public OwnedBoard Seen => Public ?? new() { Status = Boards.Max(board => board.Status) };

    public BoardDetail[] List() => [.. Boards.Select((board, i) => new BoardDetail { BoardId = i + 1, LayoutData = board.Show(), Status = (int)board.Status })];

    /// <summary>Whether the player has yet to hear of a decoration. What somebody owns at the first visit isn't new.</summary>
    public bool IsNew(Decoration decoration) => Told.Count > 0 && !(Told.TryGetValue(decoration.Type, out var ids) && ids.Contains(decoration.Id));

    public void Tell(IEnumerable<Decoration> decorations)
    {
        foreach (var (type, id, _) in decorations)
            (Told.TryGetValue(type, out var ids) ? ids : Told[type] = []).Add(id);
    }

    /// <summary>Stores a layout of things that the player owns; anything else is refused.</summary>
    public void Save(int id, string text, IEnumerable<Decoration> owned)
    {
        var (board, layout) = (Find(id), Read(text));
        var things = owned.Select(decoration => ((int)decoration.Type, decoration.Id)).ToHashSet();
        (ItemType, int)[] parts = [(ItemType.Board, layout.BoardId), (ItemType.BoardFrame, layout.BoardFrameId),
            .. new[] { layout.LeftInteriorId, layout.RightInteriorId }.Where(interior => interior != 0).Select(interior => (ItemType.Interior, interior))];
        if (layout.StickerDataList.Length > Define.MyBoard.MAX_PASTE_ITEM_CAPACITY
            || !Array.TrueForAll(parts, part => things.Contains(((int)part.Item1, part.Item2)))
            || !Array.TrueForAll(layout.StickerDataList, sticker => IsSticker(sticker) && things.Contains((sticker.Item.ItemType, sticker.Item.ItemId))))
            throw new Refusal(RvbExceptionCode.ApiException, "このボードは保存できません");
        board.Layout = layout.Write();
        if (board.Status is BoardStatus.None)
            board.Status = BoardStatus.Private;
    }

    /// <returns>Whether others see something that they have not seen before.</returns>
    public bool Change(int id, BoardStatus status, DateTime now)
    {
        var board = Find(id);
        if (!Enum.IsDefined(status) || (board.Status is BoardStatus.None && status is not BoardStatus.None))
            throw new Refusal(RvbExceptionCode.ApiException, "このボードは公開できません");
        if (status is BoardStatus.None)
            board.Layout = OwnedBoard.Empty;
        if (status is BoardStatus.Public && Public is { } other)
            other.Status = BoardStatus.Private;
        else if (status is BoardStatus.Public)
            PublicSince = now;
        board.Status = status;
        return status is BoardStatus.Public && Published.Add(Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(board.Layout)), 0, 8));
    }

    private static bool IsSticker(BoardSticker sticker) => (ItemType)sticker.Item.ItemType is not (ItemType.Board or ItemType.BoardFrame or ItemType.Interior);

    private static BoardLayout Read(string text)
    {
        try
        {
            return Encoding.UTF8.GetByteCount(text) <= MostBytes ? BoardLayout.Read(text) : throw new JsonException("too long");
        }
        catch (JsonException)
        {
            throw new Refusal(RvbExceptionCode.ApiException, "このボードは読めません");
        }
    }

    private OwnedBoard Find(int id) => id >= 1 && id <= Boards.Count ? Boards[id - 1] : throw new Refusal(RvbExceptionCode.ApiException, "そのようなボードはありません");
}
