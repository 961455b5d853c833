/*
 * Turns the server's answer into six lists of decorations, three of sets and three of single
 * things, and keeps what is new in them. The constructor fills the lists; SetsOf and ItemsOf then
 * find one by its tab, each giving null for the other's tabs. The IsNew properties look through
 * the lists at every read, so they follow DownIsNew without a further step.
 */
using static Define.MyBoard;

namespace Clubroom.Client.Screens.Board;

/// <summary>All that the player can put on boards, as the lists show it.</summary>
public sealed class MyBoardDecorationListData
{
    public List<MyBoardSetItemBase> PhotoSetList, StickerSetList, AchieveSetList;
    public List<MyBoardItemBase> InteriorList, BoardList, BoardFrameList;

    public MyBoardDecorationListData(MyboardItemContents itemContent)
    {
        PhotoSetList = [.. itemContent.Photoes.Select(MyBoardSetItemBase.GetSetItemData)];
        StickerSetList = [.. itemContent.Stickers.Select(MyBoardSetItemBase.GetSetItemData)];
        AchieveSetList = [.. itemContent.Achieves.Select(MyBoardSetItemBase.GetSetItemData)];
        InteriorList = [.. itemContent.Interiors.Select(Read)];
        BoardList = [.. itemContent.Boards.Select(Read)];
        BoardFrameList = [.. itemContent.BoardFrames.Select(Read)];
    }

    public bool IsNewPhoto => PhotoSetList.Exists(set => set.IsNew);

    public bool IsNewSticker => StickerSetList.Exists(set => set.IsNew);

    public bool IsNewAchieve => AchieveSetList.Exists(set => set.IsNew);

    public bool IsNewInterior => InteriorList.Exists(item => item.IsNew);

    public bool IsNewBoard => BoardList.Exists(item => item.IsNew);

    public bool IsNewBoardFrame => BoardFrameList.Exists(item => item.IsNew);

    /// <summary>The sets of a tab that has such; of no other tab.</summary>
    public List<MyBoardSetItemBase>? SetsOf(DecorationListTabType tab) => tab switch
    {
        DecorationListTabType.Photo => PhotoSetList,
        DecorationListTabType.Sticker => StickerSetList,
        DecorationListTabType.Achieve => AchieveSetList,
        _ => null,
    };

    /// <summary>The single things of a tab that has no sets.</summary>
    public List<MyBoardItemBase>? ItemsOf(DecorationListTabType tab) => tab switch
    {
        DecorationListTabType.Interior => InteriorList,
        DecorationListTabType.Board => BoardList,
        DecorationListTabType.BoardFrame => BoardFrameList,
        _ => null,
    };

    /// <summary>The player has seen what is new on these tabs.</summary>
    public void DownIsNew(DecorationListTabType selectTab)
    {
        // The argument can join several tabs: Photo | Sticker matches both in turn.
        foreach (var tab in Enum.GetValues<DecorationListTabType>().Where(tab => selectTab.HasFlag(DecorationListTabType.All) || selectTab.HasFlag(tab)))
        {
            // A tab has either sets or single things, so one of these two lines finds null and
            // does nothing. A set clears its flag through its own method, a single thing directly.
            SetsOf(tab)?.ForEach(set => set.DownIsNew());
            ItemsOf(tab)?.ForEach(item => item.IsNew = false);
        }
    }

    /// <summary>
    /// GetCoreData is given only the item and its date, so the flag has to be carried over
    /// afterwards; without that, the single things would not take it from the answer.
    /// </summary>
    private static MyBoardItemBase Read(DecorationDetail detail)
    {
        var item = MyBoardItemBase.GetCoreData(detail.Item!, detail.CreatedAt);
        item.IsNew = detail.IsNew;
        return item;
    }
}
