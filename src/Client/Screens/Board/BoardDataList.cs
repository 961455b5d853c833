using static Define.MyBoard;

namespace Clubroom.Client.Screens.Board;

/// <summary>The player's boards with their pictures, which are drawn one after another while the list is seen.</summary>
public sealed class BoardDataList(BoardDetail[] boards, SceneObject emptyBoard, Action onDrawn)
{
    private readonly Texture?[] _Texture = new Texture?[boards.Length];
    private BoardDetail[] _Detail = [.. boards.OrderBy(board => board.BoardId)];
    private bool _isDrawing, _isOver;

    public IReadOnlyList<BoardDetail> Boards => _Detail;

    public BoardDetail? Public => Array.Find(_Detail, board => (BoardStatus)board.Status is BoardStatus.Public);

    /// <summary>A board's picture; none until it has been drawn.</summary>
    public Texture? GetTexture(BoardDetail board) => _Texture[Array.FindIndex(_Detail, other => other.BoardId == board.BoardId)];

    /// <summary>Takes over what the server says now; what looks different gets another picture.</summary>
    public void RefreshBoardDetail(BoardDetail[] answer)
    {
        BoardDetail[] next = [.. answer.OrderBy(board => board.BoardId)];
        for (var i = 0; i < _Detail.Length; i++)
        {
            if (next[i].LayoutData != _Detail[i].LayoutData)
                SetTexture(i, null);
        }
        _Detail = next;
        CreateBoardTexture();
    }

    public void SetLayout(BoardDetail board, string layout) => RefreshBoardDetail(
        [.. _Detail.Select(other => other != board ? other : new() { BoardId = board.BoardId, LayoutData = layout, Status = Math.Max(board.Status, (int)BoardStatus.Private) })]);

    /// <summary>Draws the next picture that is missing. A board that was changed meanwhile is drawn once more.</summary>
    public void CreateBoardTexture()
    {
        var missing = Array.IndexOf(_Texture, null);
        if (_isOver || _isDrawing || missing < 0)
            return;
        var text = _Detail[missing].LayoutData;
        // If all of it is there already, the picture comes at once.
        _isDrawing = true;
        MyBoardPicture.Draw(emptyBoard, MyBoardLayoutData.ConvertLayoutFromJson(text), picture =>
        {
            _isDrawing = false;
            if (_isOver || text != _Detail[missing].LayoutData)
                picture.Destroy();
            else
                SetTexture(missing, picture);
            if (_isOver)
                return;
            onDrawn();
            CreateBoardTexture();
        });
    }

    /// <summary>Forgets all pictures, and the one that is still being drawn as soon as it is there.</summary>
    public void Unload()
    {
        _isOver = true;
        for (var i = 0; i < _Texture.Length; i++)
            SetTexture(i, null);
    }

    private void SetTexture(int place, Texture? picture)
    {
        _Texture[place]?.Destroy();
        _Texture[place] = picture;
    }
}
