/*
 * Fills the top page of an event from a single server answer and works out which medal and prize
 * the player reaches next. _Action stores the view model, the linker, the answer and the event
 * object in fields, and the Show methods then each fill their own part of the view model from
 * those fields. Taps lead out through the delegates of the linker model, or open a popup that the
 * view model owns. EventPrizeList builds the prizes from the master tables and the loop rules, and
 * its NextOf picks the one that the page announces.
 */
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Profile;
using Clubroom.Client.Screens.Stages;
using Clubroom.Client.Story;
using Clubroom.Protocol.Rules;
using static Define.Event;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Events;

public sealed class RaidEventTopLinkerModel
{
    public EventTopContents ApiData = new();
    /// <summary>
    /// The controller calls these at the tap without a null check, so whoever opens the page has to
    /// set them along with ShowCardDetail and ChangeContent.
    /// </summary>
    public Action? ShowRewardList, ShowRanking, ShowCharacterGift, ShowNormalHelpPopup, ShowBounsHelpPopup;
    public Action<int, RaidEventLinker.OpenPopupTypes>? ShowCardDetail;
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;
}

public sealed class RaidEventTopViewModel : ViewModelBase
{
    public ViewState Finished_State;
    public TapAction? EventClubButton, EventStoryButton, RankingButton, RewardListButton, MissionButton, GiftButton;
    public ViewState EventClubButton_State, RankingButton_State, MissionButton_State, GiftButton_State;
    public Asset? EventClubButtonIcon, GiftItemAsset;
    public string GiftItemNumLabel = "";

    public TapAction? HelpButton, HelpBonusButton, CpGachaButton;
    public ViewState HelpBonusButton_State, CpGachaButton_State;
    public Asset? CpGachaButtonIcon;
    public CampaignGachaHelpPopupController CpGachaPopup = new();

    public string TotalPointLabel = "";
    public ViewState RankBannerGold_State, RankBannerSilver_State, RankBannerBronze_State;
    public ViewState Ranking_State, TopRankBg, HighRankBg, NormalRankBg;
    public string RankingLabel = "";
    public ViewState NextRank_State, NextBronzeRankPoint_State, NextSilverRankPoint_State, NextGoldRankPoint_State;
    public string NextRankLabel = "", NextBronzeRankPointLabel = "", NextSilverRankPointLabel = "", NextGoldRankPointLabel = "";

    public ViewState NextReward_State;
    public string NextRewardPointLabel = "";
    public ThumbnailViewModelBase NextRewardThumbnail = new();
    public ViewState NextRewardThumbnail_State, EventMainStoryIcon_State, EventMiniTalkIcon_State, EventExtraStoryIcon_State, EventLessonStoryIcon_State;

    public ItemDetailPopupController ItemDetailPopup = new();
    public AchievementDetailPopupController AchievementDetailPopup = new();

    /// <summary>Shows the prize that comes next: a story by its icon, all else by its picture.</summary>
    public void SetNextReward(Item? prize, LongTapAction? onLongTap)
    {
        // All five are hidden first, so that at most one is visible after the switch, even when
        // the method runs again with a prize of another type.
        NextRewardThumbnail_State = EventMainStoryIcon_State = EventMiniTalkIcon_State = EventExtraStoryIcon_State = EventLessonStoryIcon_State = ViewState.Invisible;
        // A missing prize counts as type 0, which has to land in the None case, because the
        // default case passes the prize on as not null.
        switch ((ItemType)(prize?.ItemType ?? 0))
        {
            case ItemType.None:
                break;
            case ItemType.EventMainStoryOpen:
                EventMainStoryIcon_State = ViewState.Normal;
                break;
            case ItemType.EventMiniTalkOpen:
                EventMiniTalkIcon_State = ViewState.Normal;
                break;
            case ItemType.EventExtraStoryOpen:
                EventExtraStoryIcon_State = ViewState.Normal;
                break;
            case ItemType.EventLessonStoryOpen:
                EventLessonStoryIcon_State = ViewState.Normal;
                break;
            // Only this case attaches the long tap; the story icons get none here.
            default:
                (NextRewardThumbnail, NextRewardThumbnail_State) = (new(prize!, showCount: true) { ThumRoot_Long = onLongTap }, ViewState.Normal);
                break;
        }
    }
}

/// <summary>The first page of an event: how far the player has come, what comes next, and the ways on.</summary>
public sealed class RaidEventTopController : Controller<RaidEventTopViewModel, RaidEventTopLinkerModel>
{
    /// <summary>
    /// Bronze, Silver and Gold must stay consecutive, since NextMedal adds 1 to get from one to the
    /// next. Participation stands outside that row and is handled by itself.
    /// </summary>
    private const int MAX_SHOW_ITEM_NUM = 999, Bronze = 1, Silver = 2, Gold = 3, Participation = 99;

    private RaidEventTopViewModel _ViewModel = null!;
    private RaidEventTopLinkerModel _Linker = null!;
    private EventTopContents _answer = null!;
    /// <summary>
    /// Decides whether the ranking is shown and which stories the story button leads to.
    /// </summary>
    private IEventTop _event = null!;

    private bool IsOpen => _answer.EventState == (int)EventState.Opend;

    protected override void _Action(RaidEventTopViewModel viewModel, RaidEventTopLinkerModel? args)
    {
        (_ViewModel, _Linker, _answer) = (viewModel, args!, args!.ApiData);
        // Has to come before the Show methods, since ShowWays and ShowPoints read _event. Among
        // themselves the Show methods don't depend on their order.
        _event = IEventTopFactory.CreateEvent(_answer.EventId);
        // Any state other than Opend counts as finished here.
        viewModel.Finished_State = ViewStateUtil.IsVisible(!IsOpen);
        ShowWays();
        ShowGift();
        ShowHelp();
        ShowPoints();
        ShowNextMedal();
        ShowNextPrize();
    }

    private void ShowWays()
    {
        // Outside the open state this button is only disabled, while the ranking and mission
        // buttons below are hidden when they don't apply.
        _ViewModel.EventClubButton_State = ViewStateUtil.IsEnable(IsOpen);
        _ViewModel.EventClubButtonIcon = Rpath.EventTopClubButton(_answer.EventId);
        // The chapter is looked up at the tap, not when the page is built: the event's chapter
        // with the lowest id is opened. This relies on the event having at least one row in the
        // chapter table.
        _ViewModel.EventClubButton = () => _Linker.ChangeContent!((int)ContentId.StageSelect, new StageSelectContentLinkerModel
        {
            EventId = _answer.EventId,
            MstChapterId = MasterUtil.GetTable<MstEventChapters>().Where(chapter => chapter.eventId == _answer.EventId).Min(chapter => chapter.id),
        }, true);
        _ViewModel.EventStoryButton = () => _Linker.ChangeContent!((int)ContentId.StoryList, new StoryListContentLinkerModel
        {
            State = StoryListDefine.StoryType.EventStorySelect,
            TargetId = _event.JumpStoryTargetId,
            ChangeSceneContentId = ContentId.RaidEvent,
        }, true);
        _ViewModel.RankingButton_State = ViewStateUtil.IsVisible(_event.IsShowRanking);
        _ViewModel.RankingButton = () => _Linker.ShowRanking!();
        _ViewModel.RewardListButton = () => _Linker.ShowRewardList!();
        _ViewModel.MissionButton_State = ViewStateUtil.IsVisible(_answer.IsExistsEventMission);
        // The way back carries only the event's id and not this answer, so the page is opened anew
        // instead of being filled from the data held here.
        _ViewModel.MissionButton = () => _Linker.ChangeContent!((int)ContentId.Mission, new MissionLinkerModel
        {
            ShowTab = MissionTab.Event,
            BackAction = () => _Linker.ChangeContent!((int)ContentId.RaidEvent, new RaidEventLinker { EventId = _answer.EventId }, true),
        }, false);
    }

    private void ShowGift()
    {
        _ViewModel.GiftButton_State = ViewStateUtil.IsVisible(_answer.IsCharacterGiftEvent);
        // Without a gift event, label, picture and action keep their defaults, and
        // CharacterGiftItem is not touched; it has to be set only when the flag is true.
        if (!_answer.IsCharacterGiftEvent)
            return;
        var gift = _answer.CharacterGiftItem!;
        // The label stops at three digits: 999 gives "x999", while 1000 gives "x999+".
        _ViewModel.GiftItemNumLabel = gift.ItemNum > MAX_SHOW_ITEM_NUM ? $"x{MAX_SHOW_ITEM_NUM}+" : $"x{gift.ItemNum}";
        _ViewModel.GiftItemAsset = Rpath.ItemThumbnail(gift.ItemId, gift.ItemType);
        _ViewModel.GiftButton = () => _Linker.ShowCharacterGift!();
    }

    private void ShowHelp()
    {
        _ViewModel.HelpButton = () => _Linker.ShowNormalHelpPopup!();
        // The bonus help is offered only if the event has pages for it; the normal help has no
        // such condition.
        _ViewModel.HelpBonusButton_State = ViewStateUtil.IsVisible(EventBonusHelpPopupController.HasPages(_answer.EventId));
        _ViewModel.HelpBonusButton = () => _Linker.ShowBounsHelpPopup!();

        (_ViewModel.CpGachaButton_State, _ViewModel.CpGachaButtonIcon, _ViewModel.CpGachaButton) = _ViewModel.CpGachaPopup.Offer(new()
        {
            GachaId = _answer.CpGachaId,
            MstTutorialId = _answer.CpGachaMstTutorialId,
            ContentId = ContentId.RaidEvent,
            BackContentLinker = new RaidEventLinker { EventId = _answer.EventId },
            ChangeContent = _Linker.ChangeContent,
        });
    }

    private void ShowPoints()
    {
        // No points at all are shown as a dash instead of a zero.
        _ViewModel.TotalPointLabel = _answer.TotalPoint == 0 ? "-" : Util.String.GetSeparatedNum(_answer.TotalPoint);
        // At most one banner shows. Participation (99) or any other rank matches none of the
        // three, so all of them stay hidden.
        _ViewModel.RankBannerGold_State = ViewStateUtil.IsVisible(_answer.MedalRank == Gold);
        _ViewModel.RankBannerSilver_State = ViewStateUtil.IsVisible(_answer.MedalRank == Silver);
        _ViewModel.RankBannerBronze_State = ViewStateUtil.IsVisible(_answer.MedalRank == Bronze);

        // A place in the ranking is shown only to players with gold, and only if the event shows a
        // ranking. Label and background are filled regardless, as this state alone hides them.
        _ViewModel.Ranking_State = ViewStateUtil.IsVisible(_answer.MedalRank == Gold && _event.IsShowRanking);
        _ViewModel.RankingLabel = Util.String.GetSeparatedNum(_answer.Ranking);
        // LookOf sorts the event's bands by first rank and skips those whose first rank isn't
        // above 0. With bands 1 to 10, 11 to 100 and 101 to 1000, place 7 gives Top, place 50
        // gives High, and place 500 gives Normal. A place of 0, or an event without bands, also
        // ends at Normal, so exactly one background is visible.
        var look = LookOf(_answer.Ranking);
        _ViewModel.TopRankBg = ViewStateUtil.IsVisible(look is RankLook.Top);
        _ViewModel.HighRankBg = ViewStateUtil.IsVisible(look is RankLook.High);
        _ViewModel.NormalRankBg = ViewStateUtil.IsVisible(look is RankLook.Normal);
    }

    /// <summary>The first band of places looks best, and the next one better than the others.</summary>
    private RankLook LookOf(int rank) =>
        MasterUtil.GetTable<MstEventRankingBorders>().Where(band => band.eventId == _answer.EventId && band.firstRank > 0).OrderBy(band => band.firstRank).ToArray() switch
        {
            [var top, ..] when top.firstRank <= rank && rank <= top.lastRank => RankLook.Top,
            [_, var high, ..] when high.firstRank <= rank && rank <= high.lastRank => RankLook.High,
            _ => RankLook.Normal,
        };

    /// <summary>What the next medal is called, and how many points are missing; nothing if there is none to win.</summary>
    public static (string Label, string Missing) NextMedalOf(EventTopContents answer) => NextMedal(answer) is not 0 and var next
        ? (LocalizeUtil.GetUIFormatText("[@#イベントTOP_イベントTOP_次の賞ランク]", [LocalizeUtil.GetUILocalizeText($"[@#イベントTOP_イベントTOP_賞ランク{next}]")]), Util.String.GetSeparatedNum(answer.NextMedalRankPoint))
        : ("", "");

    /// <summary>
    /// Gives 0 for "no medal to win" if any one condition fails: the event isn't open, there are no
    /// points yet, gold is already reached, or no missing points are given. Otherwise 99 leads to 1
    /// (bronze), 1 to 2 and 2 to 3.
    /// </summary>
    private static int NextMedal(EventTopContents answer) =>
        answer is not { EventState: (int)EventState.Opend, TotalPoint: > 0, MedalRank: not Gold, NextMedalRankPoint: > 0 } ? 0
        : answer.MedalRank is Participation ? Bronze : answer.MedalRank + 1;

    private void ShowNextMedal()
    {
        // Number and texts both come from NextMedal for the same answer, so they agree. The
        // missing points go into all three labels, but only the one for the next medal is made
        // visible; with 0, everything is hidden and the texts are empty.
        var (next, (label, missing)) = (NextMedal(_answer), NextMedalOf(_answer));
        (_ViewModel.NextRank_State, _ViewModel.NextRankLabel) = (ViewStateUtil.IsVisible(next != 0), label);
        (_ViewModel.NextBronzeRankPoint_State, _ViewModel.NextBronzeRankPointLabel) = (ViewStateUtil.IsVisible(next is Bronze), missing);
        (_ViewModel.NextSilverRankPoint_State, _ViewModel.NextSilverRankPointLabel) = (ViewStateUtil.IsVisible(next is Silver), missing);
        (_ViewModel.NextGoldRankPoint_State, _ViewModel.NextGoldRankPointLabel) = (ViewStateUtil.IsVisible(next is Gold), missing);
    }

    private void ShowNextPrize()
    {
        // NextOf goes through the fixed prizes by points, then the first loop prize, and takes the
        // first that lies strictly above the total and isn't a story already received. With fixed
        // prizes at 100, 500 and 1000 and a total of 500, the one at 1000 is next, because 500
        // counts as reached. Beyond 1000 only the loop prize is left.
        var next = EventPrizeList.NextOf(_answer.EventId, _answer.TotalPoint, _answer.ReceivedStoryList);
        _ViewModel.NextReward_State = ViewStateUtil.IsVisible(next is not null);
        // Shows the distance and not the prize's own mark: a prize at 5000 with a total of 3200
        // gives 1800. NextOf returns only prizes above the total, so the result is at least 1.
        _ViewModel.NextRewardPointLabel = next is null ? "" : Util.String.GetSeparatedNum(next.Point - _answer.TotalPoint);
        // The action may read next without a check, since SetNextReward attaches it only when
        // there is a prize to draw as a picture.
        _ViewModel.SetNextReward(next?.Item, () => ShowDetail(next!.Item));
    }

    private void ShowDetail(Item prize)
    {
        // Achievements and other items open popups of this page's view model by setting
        // ActionArgs. Cards go through the linker instead, because their detail view belongs to
        // whoever opened the page.
        switch ((ItemType)prize.ItemType)
        {
            case ItemType.DefaultAchieve:
                _ViewModel.AchievementDetailPopup.ActionArgs = new() { SetItemData = prize };
                break;
            case ItemType.Card:
                _Linker.ShowCardDetail!(prize.ItemId, RaidEventLinker.OpenPopupTypes.None);
                break;
            default:
                _ViewModel.ItemDetailPopup.ActionArgs = new() { Item = prize };
                break;
        }
    }

    private enum RankLook { Top, High, Normal }
}

/// <summary>A prize for an event's points.</summary>
internal sealed record EventPrize(int Point, Item Item, bool IsLoop);

/// <summary>The prizes of an event as its screens list them: without the stages that they open, which have no picture.</summary>
internal static class EventPrizeList
{
    /// <summary>
    /// Fixed drops the rows of these types. A further type that opens a stage has to be added here,
    /// or it would be listed like an ordinary prize and could be announced as the next one.
    /// </summary>
    private static readonly ItemType[] Stages =
    [
        ItemType.EventParticipationCharacter, ItemType.EventPractice, ItemType.EventScenarioConcert, ItemType.EventTicketSpConcert, ItemType.EventTicketConcert,
        ItemType.AnnivProdConcert,
    ];

    /// <summary>Those that come once, in their order.</summary>
    public static EventPrize[] Fixed(int eventId) =>
    [
        .. MasterUtil.GetTable<MstEventAchieves>()
            .Where(prize => prize.eventId == eventId && !Stages.Contains((ItemType)prize.itemType))
            .OrderBy(prize => prize.point)
            .Select(prize => new EventPrize(prize.point, Item.Create(prize.itemId, prize.itemType, prize.itemNum), IsLoop: false)),
    ];

    /// <summary>Those that go round after the last of them.</summary>
    public static IEnumerable<EventPrize> Loops(int eventId, int points) =>
        EventRules.LoopRewardsAfter(eventId, points).Select(prize => new EventPrize(prize.Point, Item.Create(prize.Reward.itemId, prize.Reward.itemType, prize.Reward.itemNum), IsLoop: true));

    /// <summary>What the next points bring; none if there is nothing left. Stories that the player has already don't count.</summary>
    public static EventPrize? NextOf(int eventId, int points, Item[] received) =>
        Fixed(eventId).Concat(Loops(eventId, points).Take(1)).FirstOrDefault(prize => prize.Point > points && !Util.Event.IsContainsReceivedStory(prize.Item, received));
}
