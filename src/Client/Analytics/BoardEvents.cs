namespace Kpi;

/// <summary>A board was saved, with what lies on it: one number for each sticker in each of the three lists.</summary>
public sealed class Myboard : KpiBase
{
    public int myboard_id, template_id, frame_id, background_id, interior1, interior2;
    public string item_type = "", item_id1 = "", item_id2 = "";

    public Myboard() { }

    /// <param name="templateId">Counted from 1; 0 for a board that was made freely.</param>
    public Myboard(int boardId, BoardDetail board, int templateId)
    {
        var layout = BoardLayout.Read(board.LayoutData);
        (myboard_id, template_id, frame_id, background_id) = (boardId, templateId, layout.BoardFrameId, layout.BoardId);
        (interior1, interior2) = (layout.LeftInteriorId, layout.RightInteriorId);
        var ids = layout.StickerDataList.Select(sticker => IdsOf((ItemType)sticker.Item.ItemType, sticker.Item.ItemId)).ToArray();
        item_type = string.Join(',', layout.StickerDataList.Select(sticker => sticker.Item.ItemType));
        item_id1 = string.Join(',', ids.Select(id => id.Item1));
        item_id2 = string.Join(',', ids.Select(id => id.Item2));
    }

    /// <summary>What can't be stuck on a board has none.</summary>
    private static (int, int) IdsOf(ItemType type, int id) =>
        type is (>= ItemType.BeforePhoto and <= ItemType.Sticker) or ItemType.DefaultAchieve or ItemType.CharaAchieve or ItemType.CardAchieve or ItemType.CostumeSticker
            ? ItemUpdate.IdsOf(type, id)
            : (0, 0);
}

/// <summary>A board was shown to others, hidden or deleted.</summary>
public sealed class MyboardPublish : KpiBase
{
    public int myboard_id, publish_status;
}

/// <summary>The player likes another's board.</summary>
public sealed class MyboardGood : KpiBase
{
    public int target_user_id;
}
