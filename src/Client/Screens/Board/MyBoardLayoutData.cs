using System.Numerics;
using System.Text;
using System.Text.Json;
using static Define.MyBoard;

namespace Clubroom.Client.Screens.Board;

/// <summary>What lies where on one board, as the editor works on it.</summary>
public sealed class MyBoardLayoutData
{
    private const int DefaultId = 1;

    public List<StickerItemData> StickerDataList = [];

    /// <summary>0 for none; in a template -1 for a place to fill.</summary>
    public int RightInteriorId, LeftInteriorId;

    public int BoardId = DefaultId, BoardFrameId = DefaultId;

    public MyBoardLayoutData() { }

    public MyBoardLayoutData(MyBoardLayoutData other)
    {
        StickerDataList = [.. other.StickerDataList.Select(sticker => new StickerItemData(sticker))];
        (RightInteriorId, LeftInteriorId, BoardId, BoardFrameId) = (other.RightInteriorId, other.LeftInteriorId, other.BoardId, other.BoardFrameId);
    }

    /// <summary>Reads a player's board. What the tables don't know is left out, and of a text that can't be read nothing remains.</summary>
    public static MyBoardLayoutData ConvertLayoutFromJson(string json)
    {
        var layout = Read(json, item => MyBoardItemBase.GetCoreData(item, default));
        layout.BoardId = Known<MstBoardBodies>(layout.BoardId, DefaultId);
        layout.BoardFrameId = Known<MstBoardFrames>(layout.BoardFrameId, DefaultId);
        (layout.LeftInteriorId, layout.RightInteriorId) = (Known<MstInteriors>(layout.LeftInteriorId, 0), Known<MstInteriors>(layout.RightInteriorId, 0));
        return layout;
    }

    public static MyBoardLayoutData ConvertTemplateLayoutFromJson(string json) => Read(json, MyBoardItemBase.GetTemplateCoreData);

    /// <summary>The text that is sent and stored: the lowest sticker comes first.</summary>
    public string ConvertJsonLayout() => new BoardLayout
    {
        StickerDataList = [.. StickerDataList.OrderBy(sticker => sticker.Depth).Select((sticker, i) => new BoardSticker
        {
            Id = i,
            Item = sticker.Item,
            PosX = Stored(sticker.PosX),
            PosY = Stored(sticker.PosY),
            RotaZ = Stored(sticker.RotaZ),
            Scale = Stored(sticker.Scale),
            Depth = sticker.Depth,
        })],
        RightInteriorId = RightInteriorId,
        LeftInteriorId = LeftInteriorId,
        BoardId = BoardId,
        BoardFrameId = BoardFrameId,
    }.Write();

    public bool IsSimilar(object? obj) => obj is MyBoardLayoutData other
        && (RightInteriorId, LeftInteriorId, BoardId, BoardFrameId) == (other.RightInteriorId, other.LeftInteriorId, other.BoardId, other.BoardFrameId)
        && StickerDataList.Count == other.StickerDataList.Count
        && StickerDataList.Zip(other.StickerDataList).All(pair => pair.First.IsSimilar(pair.Second));

    /// <summary>Takes over the stickers of the editor, whose empty places are null.</summary>
    public void ModifiedLayoutDataTargetSticker(IEnumerable<StickerItem?> stickerList) =>
        StickerDataList = [.. stickerList.OfType<StickerItem>().Select(sticker => new StickerItemData(sticker.ItemData))];

    /// <summary>Takes over the filled places of a template.</summary>
    public void ModifiedLayoutDataTargetTemplateSticker(IEnumerable<TemplateStickerItem> stickerList) =>
        StickerDataList = [.. stickerList.Select(sticker => new StickerItemData(sticker.ItemData)).OrderBy(sticker => sticker.Depth)];

    public void ModifiedLayoutDataTargetInterior(int interiorId, bool isLeft) => (isLeft ? ref LeftInteriorId : ref RightInteriorId) = interiorId;

    public void ModifiedLayoutDataTargetBoard(int boardId) => BoardId = boardId;

    public void ModifiedLayoutDataTargetBoardFrame(int boardFrameId) => BoardFrameId = boardFrameId;

    private static MyBoardLayoutData Read(string json, Func<Item, MyBoardItemBase> coreOf)
    {
        var layout = new MyBoardLayoutData();
        try
        {
            var stored = BoardLayout.Read(json);
            (layout.RightInteriorId, layout.LeftInteriorId, layout.BoardId, layout.BoardFrameId) = (stored.RightInteriorId, stored.LeftInteriorId, stored.BoardId, stored.BoardFrameId);
            foreach (var sticker in stored.StickerDataList)
                layout.Add(sticker, coreOf);
        }
        catch (JsonException error)
        {
            Log.Warning($"A board can't be read and stays empty: {error.Message}");
        }
        return layout;
    }

    private static float Stored(float value) => MathF.Floor(value * BoardLayout.Parts);

    private static int Known<T>(int id, int otherwise) where T : class => MasterUtil.Find<T>(id) is null ? otherwise : id;

    private void Add(BoardSticker sticker, Func<Item, MyBoardItemBase> coreOf)
    {
        try
        {
            StickerDataList.Add(new()
            {
                Id = sticker.Id,
                Item = sticker.Item,
                Core = coreOf(sticker.Item),
                PosX = sticker.PosX / BoardLayout.Parts,
                PosY = sticker.PosY / BoardLayout.Parts,
                RotaZ = sticker.RotaZ / BoardLayout.Parts,
                Scale = sticker.Scale / BoardLayout.Parts,
                Depth = sticker.Depth,
            });
        }
        catch (Exception error) when (error is InvalidOperationException or KeyNotFoundException)
        {
            Log.Warning($"A board goes without a sticker that the tables don't know: {error.Message}");
        }
    }
}

/// <summary>One photo, sticker or title on a board.</summary>
public sealed class StickerItemData
{
    /// <summary>Its place among the editor's stickers.</summary>
    public int Id;

    public Item Item = new();

    /// <summary>What the tables say of the item.</summary>
    public MyBoardItemBase? Core;

    public float PosX, PosY, RotaZ, Scale;

    /// <summary>Higher ones lie over lower ones.</summary>
    public int Depth;

    public StickerItemData() { }

    public StickerItemData(StickerItemData other) =>
        (Id, Item, Core, PosX, PosY, RotaZ, Scale, Depth) = (other.Id, other.Item, other.Core, other.PosX, other.PosY, other.RotaZ, other.Scale, other.Depth);

    /// <summary>Whether it lies as another does, as far as anybody can see: a tenth of a scale would be seen well.</summary>
    public bool IsSimilar(object? obj) => obj is StickerItemData other
        && IsNear(PosX - other.PosX) && IsNear(PosY - other.PosY) && IsNear(100 * (Scale - other.Scale))
        && IsNear(MathF.IEEERemainder(RotaZ - other.RotaZ, 360))
        && Depth == other.Depth && MyBoardItemBase.IsSame(Item, other.Item);

    /// <summary>A way on the board as the sticker has it, which is turned and scaled.</summary>
    public Vector2 OnPaper(Vector2 way) => Vector2.Transform(way, Matrix3x2.CreateRotation(-RotaZ * MathF.PI / 180)) / Scale;

    /// <summary>Takes the place of the sticker on the board; its depth is that of the object around it.</summary>
    public void SetItemData(Transform place)
    {
        (PosX, PosY) = (place.LocalPosition.X, place.LocalPosition.Y);
        (RotaZ, Scale) = (place.Angle - 360 * MathF.Floor(place.Angle / 360), place.LocalScale.X);
        Depth = place.Owner.Parent!.Index;
    }

    private static bool IsNear(float difference) => MathF.Abs(difference) <= STICKER_ITEM_FLOOR_ALLOWABLE_ERROR;
}

/// <summary>What the player has picked in the lists.</summary>
public sealed class MyBoardModeData
{
    public enum EditType
    {
        Free = 1,
        TemplateSelect = 2,
        TemplateEdit = 3,
        Interior = 4,
        PreviewComfilm = 5,
        PreviewSelf = 6,
        PreviewOther = 7,

        /// <summary>Not in use: <see cref="MyBoardPicture"/> draws the pictures of boards, without an editor.</summary>
        TakeScreenShot = 8,
    }

    public MyBoardItemBase? Choice { get; private set; }

    public void SetPastItem(MyBoardItemBase item) => Choice = item;
}

/// <summary>The boards that players can start from. They are made with the free board.</summary>
public static class TemplateLayoutData
{
    /// <summary>The table's file in the project, if the program was started from there.</summary>
    public static string? File { get; set; }

    public static string[] Layout => [.. MasterUtil.GetTable<MstMyboardTemplates>().Select(template => template.data ?? "")];

    public static void Write(IEnumerable<string> layouts)
    {
        if (File is null)
            return;
        // Nobody ever reads half a table.
        var next = $"{File}.new";
        System.IO.File.WriteAllText(next, string.Concat(layouts.Select(layout => $"\"{layout.Replace("\"", "\"\"")}\"\n").Prepend("data\n")));
        System.IO.File.Move(next, File, overwrite: true);
    }
}

/// <summary>An edit whose saving has failed, or was cut off: it waits for the next time that the board is edited.</summary>
public sealed class MyBoardDraft
{
    public int BoardId;
    public string UserId = "", LayoutData = "";

    public static void Keep(int boardId, string layout) => Save(Others(boardId).Append(new() { UserId = ApiClient.UserId, BoardId = boardId, LayoutData = layout }));

    /// <summary>The kept layout of one of this player's boards.</summary>
    public static string? Find(int boardId) => Array.Find(Load(), draft => draft.IsOf(boardId))?.LayoutData;

    public static void Drop(int boardId)
    {
        if (Find(boardId) is not null)
            Save(Others(boardId));
    }

    /// <summary>Forgets all of this player's, who goes for good.</summary>
    public static void DropAll() => Save(Load().Where(draft => draft.UserId != ApiClient.UserId));

    private static IEnumerable<MyBoardDraft> Others(int boardId) => Load().Where(draft => !draft.IsOf(boardId));

    private static void Save(IEnumerable<MyBoardDraft> drafts) => new LocalDataInterface().Save(LocalDataKeys.MyBoardLayoutData, Encoding.UTF8.GetString(ApiJson.Write(drafts.ToArray())));

    private static MyBoardDraft[] Load()
    {
        try
        {
            var text = new LocalDataInterface().Load(LocalDataKeys.MyBoardLayoutData, "") ?? "";
            // Earlier versions kept a single draft, without a list around it.
            return text.Length == 0 ? [] : ApiJson.Read<MyBoardDraft[]>(Encoding.UTF8.GetBytes(text.StartsWith('{') ? $"[{text}]" : text)) ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    private bool IsOf(int boardId) => (UserId, BoardId) == (ApiClient.UserId, boardId);
}
