/*
 * Shows the player's standing in an event and two tabs of prizes, one for points and one for
 * ranking places. _Action fills the standing, wires the tabs, builds both lists from master tables
 * and the event data in the linker, and then shows the popup. Point prizes become
 * PointPrizePanelViewModel rows, and ranking prizes are grouped by border into short or long
 * panels. A long press on a prize ends in ShowDetail, which sends cards to the linker's callback
 * and opens other items in the popup's own detail view.
 */
using Clubroom.Client.Screens.Profile;
using Clubroom.Client.Story;
using static Define.Event;
using static Define.Story;

namespace Clubroom.Client.Screens.Events;

public sealed class PrizeListPopupLinkerModel : PopupLinkerModelBase
{
    public RaidEventController.EventData EventData = new();

    /// <summary>Opens the prizes of the ranking rather than those for points.</summary>
    public bool ShowRanking;

    /// <summary>
    /// Needed whenever a listed prize is a card, since ShowDetail hands cards to it. It gets the
    /// card's id and the list it was opened from, PointPrize or RankingPrize.
    /// </summary>
    public Action<int, RaidEventLinker.OpenPopupTypes>? ShowCardDetail;
}

public sealed class PrizeListPopupViewModel : PopupViewModelBase
{
    public string CurrentRank = "", TotalPointLabel = "", NextRankPointLabel = "", LastUpdateCaution = "";
    public ViewState NextRankPoint_State, PointPrizeContent_State, RankPrizeContent_State;
    public TabViewModel PointPrizeTab = new("ポイント"), RankPrizeTab = new("順位");
    public RvbScrollViewModel<PointPrizePanelViewModel> PointPrizeList = new();
    public RvbScrollViewModel<RankPrizePanelViewModel> RankPrizeList = new();
    public RvbScrollViewModel<RankPrizePanelOverTenViewModel> RankPrizeListOverTen = new();
    public ViewState RankPrizeList_State, RankPrizeListOverTen_State, PrizeInfo_State, Caution3_State;
    public ItemDetailDirectorController ItemDetailPopup = new();
}

/// <summary>A prize for an event's points.</summary>
public sealed class PointPrizePanelViewModel : ViewModelBase
{
    public string NeedPointLabel = "", ItemNameLabel = "";
    public ViewState LoopIcon_State, BlackPanel_State, GetIcon_State;
    public ThumbnailViewModelBase PointPrizeThumbnail = new();
    public ViewState PointPrizeThumbnail_State, EventMainStoryIcon_State, EventMiniTalkIcon_State, EventExtraStoryIcon_State, EventLessonStoryIcon_State;

    /// <param name="isShowStoryTitle">Names a story by its title too.</param>
    public PointPrizePanelViewModel SetData(int point, bool isLoop, bool isGeted, bool isShowStoryTitle, Item itemData, Action? longTapAction)
    {
        var type = (ItemType)itemData.ItemType;
        NeedPointLabel = Util.String.GetSeparatedNum(point);
        LoopIcon_State = ViewStateUtil.IsVisible(isLoop);
        // The cover and the received mark share one condition and so appear together.
        BlackPanel_State = GetIcon_State = ViewStateUtil.IsVisible(isGeted);
        EventMainStoryIcon_State = ViewStateUtil.IsVisible(type is ItemType.EventMainStoryOpen);
        EventMiniTalkIcon_State = ViewStateUtil.IsVisible(type is ItemType.EventMiniTalkOpen);
        EventExtraStoryIcon_State = ViewStateUtil.IsVisible(type is ItemType.EventExtraStoryOpen);
        EventLessonStoryIcon_State = ViewStateUtil.IsVisible(type is ItemType.EventLessonStoryOpen);
        // Null stands for a prize that opens no story. Such a prize gets a thumbnail and its item
        // name; a story gets one of the four icons and its titles instead.
        StoryType? story = type switch
        {
            ItemType.EventMainStoryOpen => StoryType.EventMain,
            ItemType.EventExtraStoryOpen => StoryType.EventExtra,
            ItemType.EventMiniTalkOpen => StoryType.MiniTalk,
            ItemType.EventLessonStoryOpen => StoryType.EventLesson,
            _ => null,
        };
        PointPrizeThumbnail_State = ViewStateUtil.IsVisible(story is null);
        if (story is null)
        {
            ItemNameLabel = Util.Item.GetMstItem(itemData).name ?? "";
            // Without an action the long press is left null instead of wrapping nothing.
            PointPrizeThumbnail = new(itemData, showCount: true) { ThumRoot_Long = longTapAction is null ? null : new(longTapAction) };
            return this;
        }
        // For a story prize, ItemId is the id of the story and not that of an item in the master
        // table.
        var title = StoryUtil.StoryTitle((int)story, itemData.ItemId);
        // Mini talks and lessons show their title in either case, main and extra stories only when
        // asked. With isShowStoryTitle false, a lesson gives the subtitle, a line break and the
        // title, while a main story gives the subtitle alone.
        var isTitled = isShowStoryTitle || story is StoryType.MiniTalk or StoryType.EventLesson;
        ItemNameLabel = isTitled ? $"{title.SubTitle}\n{title.Title}" : title.SubTitle;
        return this;
    }
}

/// <summary>All that an event has to give: for its points, and for a place in its ranking.</summary>
public sealed class PrizeListPopupController : PopupControllerBase<PrizeListPopupViewModel, PrizeListPopupLinkerModel>
{
    /// <summary>
    /// LOOP_REWARD_LIST_NUM limits how many repeating prizes are listed. Gold and Participation are
    /// values of the medal rank, and the last two are the number of thumbnail places in a short and
    /// a long ranking panel.
    /// </summary>
    private const int LOOP_REWARD_LIST_NUM = 5, Gold = 3, Participation = 99, PrizesInShortRow = 10, PrizesInLongRow = 15;

    protected override void _Action(PrizeListPopupViewModel viewModel, PrizeListPopupLinkerModel? args)
    {
        ShowStanding(viewModel, args!.EventData);
        viewModel.PointPrizeTab.Init = !args.ShowRanking;
        viewModel.RankPrizeTab.Init = args.ShowRanking;
        viewModel.PointPrizeTab.OnValueChange = isOn => viewModel.PointPrizeContent_State = ViewStateUtil.IsVisible(isOn);
        viewModel.RankPrizeTab.OnValueChange = isOn => viewModel.RankPrizeContent_State = ViewStateUtil.IsVisible(isOn);
        // The contents are also set directly, so that the right one is visible without waiting for
        // a tab to change.
        viewModel.PointPrizeContent_State = ViewStateUtil.IsVisible(!args.ShowRanking);
        viewModel.RankPrizeContent_State = ViewStateUtil.IsVisible(args.ShowRanking);

        // Fixed prizes are joined with at most five repeating ones. A prize counts as won when the
        // points reach it or its story has been received. The sort is stable and puts false before
        // true: with 500 points, prizes at 100, 300, 700 and 1000 are listed as 700, 1000, 100,
        // 300.
        viewModel.PointPrizeList.List = ListPointPrizes(args.EventData, item => ShowDetail(viewModel, args, item, RaidEventLinker.OpenPopupTypes.PointPrize));
        ListRankPrizes(viewModel, args);
        _ShowPopup(viewModel, args);
    }

    private static void ShowStanding(PrizeListPopupViewModel viewModel, RaidEventController.EventData data)
    {
        var medal = data.TopApiData.MedalRank;
        // No medal and mere participation share one text. Another rank becomes part of the key, so
        // that 2 picks the key ending in 賞ランク2.
        viewModel.CurrentRank = LocalizeUtil.GetUILocalizeText(medal is 0 or Participation ? "[@#イベントTOP_イベントTOP_賞ランクなし]" : $"[@#イベントTOP_イベントTOP_賞ランク{medal}]");
        viewModel.TotalPointLabel = Util.String.GetSeparatedNum(data.Point);
        // The points to the next rank are shown only while the event is open, below gold, and when
        // some are still missing.
        viewModel.NextRankPoint_State = ViewStateUtil.IsVisible(data.TopApiData.EventState == (int)EventState.Opend && medal != Gold && data.TopApiData.NextMedalRankPoint > 0);
        viewModel.NextRankPointLabel = Util.String.GetSeparatedNum(data.TopApiData.NextMedalRankPoint);
        viewModel.LastUpdateCaution = LocalizeUtil.GetUIFormatText("[@#イベントTOP_報酬確認ＰＵ_注意事項3]", [data.LastUpdateTime]);
        var hasRanking = IEventTopFactory.CreateEvent(data.EventId).IsShowRanking;
        viewModel.PrizeInfo_State = viewModel.Caution3_State = ViewStateUtil.IsVisible(hasRanking);
        if (!hasRanking)
            viewModel.RankPrizeTab.OnLabel = viewModel.RankPrizeTab.OffLabel = LocalizeUtil.GetUILocalizeText("[@#イベントTOP_イベントTOP_賞ランクなし]");
    }

    /// <summary>What is still to be won comes first, each part in the order of the points.</summary>
    private static PointPrizePanelViewModel[] ListPointPrizes(RaidEventController.EventData data, Action<Item> showDetail) =>
    [
        .. EventPrizeList.Fixed(data.EventId).Concat(EventPrizeList.Loops(data.EventId, data.Point).Take(LOOP_REWARD_LIST_NUM))
            .Select(prize => (Prize: prize, IsGeted: data.Point >= prize.Point || Util.Event.IsContainsReceivedStory(prize.Item, data.ReceivedStoryList)))
            .OrderBy(entry => entry.IsGeted)
            .Select(entry => new PointPrizePanelViewModel().SetData(
                entry.Prize.Point, entry.Prize.IsLoop, entry.IsGeted, isShowStoryTitle: false, entry.Prize.Item, () => showDetail(entry.Prize.Item))),
    ];

    private void ListRankPrizes(PrizeListPopupViewModel viewModel, PrizeListPopupLinkerModel args)
    {
        // One group for each ranking border, in the order in which the borders first appear in the
        // table. The prizes inside keep their table order too, which decides their places in the
        // panel.
        var bands = MasterUtil.GetTable<MstEventRankingAchieves>().Where(prize => prize.eventId == args.EventData.EventId)
            .GroupBy(prize => prize.mstEventRankingBorderId, prize => Item.Create(prize.itemId, prize.itemType, prize.itemNum))
            .ToArray();
        // Only one of the two lists is visible, so a single band with more than ten prizes moves
        // them all to the long one: bands of 4, 10 and 11 prizes all get long panels.
        var isLong = bands.Any(band => band.Count() > PrizesInShortRow);
        (viewModel.RankPrizeList_State, viewModel.RankPrizeListOverTen_State) = (ViewStateUtil.IsVisible(!isLong), ViewStateUtil.IsVisible(isLong));
        if (isLong)
            viewModel.RankPrizeListOverTen.List = [.. bands.Select(band => Fill(new RankPrizePanelOverTenViewModel(), band, PrizesInLongRow))];
        else
            viewModel.RankPrizeList.List = [.. bands.Select(band => Fill(new RankPrizePanelViewModel(), band, PrizesInShortRow))];

        T Fill<T>(T panel, IGrouping<int, Item> band, int places) where T : RankPrizePanelViewModel
        {
            Describe(panel, args.EventData, band.Key);
            var prizes = band.ToArray();
            // The panel's members are reached by name with a two-digit number, so place 3 sets
            // Prize03Thumbnail. The number of places must match the members that the panel type
            // has. Past the last prize ElementAtOrDefault gives null, and the place is hidden.
            for (var place = 1; place <= places; place++)
            {
                var prize = prizes.ElementAtOrDefault(place - 1);
                panel[$"Prize{place:D2}Thumbnail_State"] = ViewStateUtil.IsVisible(prize is not null);
                if (prize is not null)
                    panel[$"Prize{place:D2}Thumbnail"] = new ThumbnailViewModelBase(prize, showCount: true) { ThumRoot_Long = () => ShowDetail(viewModel, args, prize, RaidEventLinker.OpenPopupTypes.RankingPrize) };
            }
            return panel;
        }
    }

    private static void Describe(RankPrizePanelViewModel panel, RaidEventController.EventData data, int bandId)
    {
        var band = MasterUtil.Get<MstEventRankingBorders>(bandId);
        // A 0 at either end marks a band won by points and not by place. It shows the needed
        // points instead of the rank labels and the border.
        var isForPoints = band.firstRank == 0 || band.lastRank == 0;
        (panel.MinRankLabel, panel.MaxRankLabel) = (Util.String.GetSeparatedNum(band.firstRank), Util.String.GetSeparatedNum(band.lastRank));
        // A band missing from the border list shows 0.
        panel.BorderPointLabel = Util.String.GetSeparatedNum(Array.Find(data.PointPrizeBorderList, border => border.MstRankingBorderId == bandId)?.BorderPoint ?? 0);
        // The border's points appear only once enough players are ranked to fill the band. With a
        // lastRank of 100, 80 players give the aggregating label and 100 give the points; a
        // lastRank of 0 always gives the points.
        panel.BorderPoint_State = ViewStateUtil.IsVisible(data.RankingPlayerNum >= band.lastRank);
        panel.AggregatingLabel_State = ViewStateUtil.IsVisible(data.RankingPlayerNum < band.lastRank);
        panel.RankBannersBronze_State = ViewStateUtil.IsVisible(band.medalRank == 1);
        panel.RankBannersSilver_State = ViewStateUtil.IsVisible(band.medalRank == 2);
        panel.RankBannersGold_State = ViewStateUtil.IsVisible(band.medalRank == Gold);
        panel.RankBannersParticipation_State = ViewStateUtil.IsVisible(band.medalRank == Participation);
        panel.RankLabels_State = panel.Border_State = ViewStateUtil.IsVisible(!isForPoints);
        panel.NeedPoint_State = ViewStateUtil.IsVisible(isForPoints);
    }

    private static void ShowDetail(PrizeListPopupViewModel viewModel, PrizeListPopupLinkerModel args, Item prize, RaidEventLinker.OpenPopupTypes from)
    {
        if ((ItemType)prize.ItemType is ItemType.Card)
            args.ShowCardDetail!(prize.ItemId, from);
        else
            viewModel.ItemDetailPopup.ActionArgs = new() { Item = prize };
    }
}
