/*
 * Shows the missions of one tab at a time and claims their rewards. The linker carries the lists,
 * the open tab and the callbacks to the owning screen; _Action wires badges and tab buttons from
 * it, and Show redraws whatever depends on the open tab. A claim goes to the server, and TakeOver
 * hands the new lists to the owner through OnClaimed before the owner is asked to open a popup.
 * Refuse gives expired missions to the owner and everything else to the common error handling.
 */
using System.Globalization;
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Screens.Missions;

/// <summary>The lists of missions, as claims name them.</summary>
public enum MissionTab
{
    /// <summary>
    /// The numbers go to the server as MissionTypeId, and the names are part of the view model's
    /// member names, so neither can be changed here alone.
    /// </summary>
    Daily = 1,
    Weekly = 2,
    Normal = 3,
    Event = 4,
    Campaign = 6,
}

/// <summary>The five lists of an answer.</summary>
public sealed record MissionInfoCombine(MissionInfo? Daily, MissionInfo? Weekly, MissionInfo? Normal, MissionInfo? Event, MissionInfo? Campaign)
{
    /// <summary>
    /// Claims build their lists through this constructor too, so an answer to a claim replaces all
    /// five lists and not just the claimed one.
    /// </summary>
    public MissionInfoCombine(MissionListContents answer)
        : this(answer.DailyMissionInfo, answer.WeeklyMissionInfo, answer.NormalMissionInfo, answer.EventMissionInfo, answer.CampaignMissionInfo)
    {
    }

    /// <summary>
    /// A list missing from the answer reads as a new, empty MissionInfo, so callers need no null
    /// check. Any value without an arm of its own falls to Campaign.
    /// </summary>
    public MissionInfo this[MissionTab tab] => tab switch
    {
        MissionTab.Daily => Daily,
        MissionTab.Weekly => Weekly,
        MissionTab.Normal => Normal,
        MissionTab.Event => Event,
        _ => Campaign,
    } ?? new();
}

public sealed class MissionScrollContentLinkerModel
{
    /// <summary>
    /// Also the controller's record of the open tab: tapping a tab writes it, and claims and
    /// redraws read it.
    /// </summary>
    public MissionTab Tab = MissionTab.Daily;
    public MissionInfoCombine Lists = new(null, null, null, null, null);
    public bool IsShowEventTab;
    /// <summary>
    /// A ShowCampaignId of 0 means that there is no campaign, and its tab is hidden. The event tab
    /// depends on IsShowEventTab instead, not on its id.
    /// </summary>
    public int ShowEventId, ShowCampaignId;

    /// <summary>Takes over the lists that a claim has changed.</summary>
    public Action<MissionInfoCombine, MissionTab>? OnClaimed;

    public Action<Item[], ChallengeCountInfo?>? ShowRewards;
    public Action? ShowOverLimit;

    /// <summary>Told that a mission, or its whole event, is over.</summary>
    public Action<ulong, MissionTab>? OnExpired;

    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;
}

public sealed class MissionScrollContentViewModel : ViewModelBase
{
    /// <summary>
    /// The controller reaches the buttons, badge states and badge numbers by names built from
    /// MissionTab, such as "Daily" + "Button". Renaming one, or adding a tab without all three,
    /// compiles but breaks at run time.
    /// </summary>
    public TabViewModel DailyButton = new("毎日"), WeeklyButton = new("毎週"), NormalButton = new("通常"), EventButton = new("イベント"), CampaignButton = new("期間限定");
    public ViewState EventTab_State, CampaignTab_State;
    public ViewState DailyBadge_State, WeeklyBadge_State, NormalBadge_State, EventBadge_State, CampaignBadge_State;
    public string DailyBadgeNum = "", WeeklyBadgeNum = "", NormalBadgeNum = "", EventBadgeNum = "", CampaignBadgeNum = "";
    public RvbScrollViewModel<MissionPanelViewModel> MissionScroll = new();
    public ViewState MissionAchievementNumContent_State;
    public string AchievementNum = "";
    public string CautionText = "";
    public ViewState ClearBegginerMissionContent_State, NotClearBegginerMissionContent_State;
    public TapAction? CollectiveReceiveButton;
    public ViewState CollectiveReceiveButton_State;
    public ItemDetailPopupController ItemDetailPopup = new();
}

/// <summary>A mission: what is to be done, how far it is, and what it brings.</summary>
public sealed class MissionPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase AchievementThumbnail = new();
    public string AchievementInfoLabel = "", ContentsNameLabel = "";
    public ViewState GreenIcon_State, PinkIcon_State, BlueIcon_State, OtherIcon_State, OrangeIcon_State;
    public RvbMeterViewModel MeterDefault = new();
    public string AchievementNum = "";
    public ViewState ReadyContent_State, CompleteContent_State;
    public TapAction? ReceiveButton, SceneChangeButton;
    public ViewState ReceiveButton_State, SceneChangeButton_State;
    public string SceneChangeLabel = "";

    public MissionPanelViewModel()
    {
    }

    /// <summary>
    /// Turns a mission into the states of its panel; isComplete comes from the list that holds the
    /// mission, not from its counts. ItemInfo must be set.
    /// </summary>
    public MissionPanelViewModel(MissionData mission, bool isComplete)
    {
        AchievementThumbnail = new(mission.ItemInfo!, showCount: true);
        (AchievementInfoLabel, ContentsNameLabel) = (mission.MissionDescription, mission.ContentsName);
        (GreenIcon_State, PinkIcon_State, BlueIcon_State, OtherIcon_State, OrangeIcon_State) = (Icon(1), Icon(2), Icon(3), Icon(4), Icon(5));
        // The meter runs from 0 to the needed number and starts at the current one: 3 of 10 gives
        // the range 0 to 10, the start 3 and the text "3/10".
        MeterDefault = new() { Size = [0, mission.NeedAchievementNum], InitValue = mission.CurrentAchievementNum };
        AchievementNum = string.Create(CultureInfo.InvariantCulture, $"{mission.CurrentAchievementNum}/{mission.NeedAchievementNum}");
        CompleteContent_State = ViewStateUtil.IsVisible(isComplete);
        ReadyContent_State = ViewStateUtil.IsVisible(!isComplete && mission.IsRewardMission);
        // Must be set before ReceiveButton_State, which reads it. An open mission whose reward is
        // not ready shows the way there if ChangeSceneId is not 0; with 0 it shows the receive
        // button disabled. Once the reward is ready, the receive button is enabled and the way
        // there is hidden. A completed mission shows neither button.
        SceneChangeButton_State = ViewStateUtil.IsVisible(!isComplete && !mission.IsRewardMission && mission.ChangeSceneId != 0);
        // Where no button leads, the one for the reward shows that it waits.
        ReceiveButton_State = isComplete || SceneChangeButton_State is ViewState.Normal ? ViewState.Invisible : ViewStateUtil.IsEnable(mission.IsRewardMission);
        SceneChangeLabel = MissionUtil.GetContentsName(mission.ChangeSceneId) is { Length: > 0 } key ? LocalizeUtil.GetUILocalizeText(key) : "";

        // Exactly one icon shows for types 1 to 5, and none for any other number.
        ViewState Icon(int colour) => ViewStateUtil.IsVisible(mission.ContentsIconType == colour);
    }
}

/// <summary>Names the places where missions are done.</summary>
public static class MissionUtil
{
    /// <summary>The key of what a button says that leads to a content.</summary>
    public static string GetContentsName(int sceneId) =>
        MainContents.Describe((SceneDefine.ContentId)sceneId) is { MissionButton: { Length: > 0 } key } ? $"[@#{key}]" : "";
}

/// <summary>The missions of one tab; a reward is claimed alone or with all others of the tab.</summary>
public sealed class MissionScrollContentController : Controller<MissionScrollContentViewModel, MissionScrollContentLinkerModel>
{
    private const string LOCALIZE_UI_MISSION_CAMPAIGN_CAUTION = "[@#課題_基本画面_注意文言：期間限定]";
    /// <summary>
    /// Drives the wiring of all tabs in _Action, in the order of the enum's values.
    /// </summary>
    private static readonly MissionTab[] Tabs = Enum.GetValues<MissionTab>();

    private MissionScrollContentViewModel _ViewModel = null!;
    private MissionScrollContentLinkerModel _Linker = null!;

    protected override void _Action(MissionScrollContentViewModel viewModel, MissionScrollContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        viewModel.EventTab_State = ViewStateUtil.IsVisible(_Linker.IsShowEventTab);
        viewModel.CampaignTab_State = ViewStateUtil.IsVisible(_Linker.ShowCampaignId != 0);
        // A caller may ask for a tab that is hidden now, for instance when its event is over.
        // Opening Daily instead keeps the player from a list without a visible button, and keeps
        // Show from looking up campaign 0.
        if (_Linker.Tab is MissionTab.Event && !_Linker.IsShowEventTab || _Linker.Tab is MissionTab.Campaign && _Linker.ShowCampaignId == 0)
            _Linker.Tab = MissionTab.Daily;
        foreach (var tab in Tabs)
        {
            viewModel[$"{tab}Badge_State"] = ViewStateUtil.IsVisible(_Linker.Lists[tab].IsShowBadge);
            // Counts the rewards waiting in the open missions. Whether the badge is seen at all is
            // decided separately by the answer's IsShowBadge.
            viewModel[$"{tab}BadgeNum"] = $"{_Linker.Lists[tab].MissionDataList.Count(mission => mission.IsRewardMission)}";
            var button = (TabViewModel)viewModel[$"{tab}Button"]!;
            button.Init = tab == _Linker.Tab;
            button.OnValueChange = isOn =>
            {
                // The tab that is switched off reports a change too; only the one switched on may
                // set the open tab and redraw.
                if (!isOn)
                    return;
                _Linker.Tab = tab;
                Show();
            };
        }
        viewModel.CollectiveReceiveButton = ClaimAll;
        Show();
    }

    /// <summary>
    /// Redraws from the linker alone, so the tab and the lists must be up to date before the call.
    /// Badges are not touched here; they change only when _Action runs with new lists.
    /// </summary>
    private void Show()
    {
        var list = _Linker.Lists[_Linker.Tab];
        _ViewModel.MissionScroll.ScrollPositon = 0;
        // Open missions come first and completed ones after them, each in the order of the answer.
        _ViewModel.MissionScroll.List = [.. list.MissionDataList.Select(mission => Panel(mission, false)), .. list.CompletedMissionDataList.Select(mission => Panel(mission, true))];
        // Claiming all covers the open tab only, so a reward waiting on another tab does not
        // enable the button.
        _ViewModel.CollectiveReceiveButton_State = ViewStateUtil.IsEnable(Array.Exists(list.MissionDataList, mission => mission.IsRewardMission));
        _ViewModel.MissionAchievementNumContent_State = ViewStateUtil.IsVisible(_Linker.Tab is not MissionTab.Normal);
        var done = list.CompletedMissionDataList.Length;
        // With 3 completed and 5 still open this reads "3/8". It is filled for the normal tab too,
        // but hidden there.
        _ViewModel.AchievementNum = $"{done}/{done + list.MissionDataList.Length}";
        _ViewModel.CautionText = _Linker.Tab switch
        {
            MissionTab.Daily => "朝5時に新しくなります",
            MissionTab.Weekly => "月曜の朝5時に新しくなります",
            MissionTab.Event => Until(MasterUtil.Find<MstEvents>(_Linker.ShowEventId)?.endAt),
            MissionTab.Campaign => Until(MasterUtil.Get<MstMissionCampaigns>(_Linker.ShowCampaignId).endAt),
            _ => "",
        };
        // On the event tab exactly one of the two contents shows, depending on whether the
        // tutorial is complete; on other tabs both are hidden.
        var (isEvent, isBeginner) = (_Linker.Tab is MissionTab.Event, !HeaderInfo.UserStatus.IsTutorialComplete);
        _ViewModel.ClearBegginerMissionContent_State = ViewStateUtil.IsVisible(isEvent && !isBeginner);
        _ViewModel.NotClearBegginerMissionContent_State = ViewStateUtil.IsVisible(isEvent && isBeginner);

        static string Until(string? end) => LocalizeUtil.GetUIFormatText(LOCALIZE_UI_MISSION_CAMPAIGN_CAUTION, [Util.Date.LastDay(end, "yyyy/MM/dd")]);
    }

    private MissionPanelViewModel Panel(MissionData mission, bool isComplete)
    {
        var panel = new MissionPanelViewModel(mission, isComplete)
        {
            ReceiveButton = () => Claim(mission),
            SceneChangeButton = () => Jump((SceneDefine.ContentId)mission.ChangeSceneId),
        };
        // Only open missions open the item's details on a long press.
        if (!isComplete)
            panel.AchievementThumbnail.ThumRoot_Long = () => _ViewModel.ItemDetailPopup.ActionArgs = new() { Item = mission.ItemInfo! };
        return panel;
    }

    private void Jump(SceneDefine.ContentId content)
    {
        // The raid event is entered through Util.Event, which gets the same callback; other
        // contents are opened directly by their id.
        if (content == SceneDefine.ContentId.RaidEvent)
            Util.Event.ChangeSceneToEvent(_Linker.ChangeContent);
        else
            _Linker.ChangeContent?.Invoke((int)content, null, false);
    }

    private void Claim(MissionData mission) =>
        _Api(new MissionReceiveRewardPost().Body(new() { MissionId = mission.MissionId, MissionTypeId = (int)_Linker.Tab }),
            (answer, _) => TakeOver([mission], answer), Refuse);

    private void ClaimAll()
    {
        // Taken before the request, because the answer brings only the new lists and TakeOver
        // needs to know which missions were being claimed. The request itself names just the tab.
        var claimed = Array.FindAll(_Linker.Lists[_Linker.Tab].MissionDataList, mission => mission.IsRewardMission);
        _Api(new MissionBulkReceiveRewardPost().Body(new() { MissionTypeId = (int)_Linker.Tab }),
            (answer, _) => TakeOver(claimed, answer), Refuse);
    }

    /// <summary>The lists are new before the popup opens, which alone frees the input.</summary>
    private void TakeOver(MissionData[] claimed, MissionRewardContents answer)
    {
        HeaderInfo.SetData(answer.HeaderData);
        var lists = new MissionInfoCombine(answer);
        // A reward for which there was no room still waits.
        var waiting = lists[_Linker.Tab].MissionDataList.Where(mission => mission.IsRewardMission).Select(mission => mission.MissionId).ToHashSet();
        // Reports only what was really received: if 11, 12 and 13 were claimed and 13 still waits
        // in the new lists, events go out for 11 and 12.
        foreach (var mission in claimed.Where(mission => !waiting.Contains(mission.MissionId)))
            KpiEvents.Send("mission_receive", () => new Kpi.MissionReceive { mission_type = (int)_Linker.Tab, mission_id = mission.MissionId });
        // The popup waits until the money has been updated and the owner has taken the lists.
        // OnClaimed makes the owner pass a new linker with the same callbacks, so the calls after
        // it work with either one.
        VirtualMoneyInfo.UpdateVirtualMoneyNum(_ =>
        {
            _Linker.OnClaimed?.Invoke(lists, _Linker.Tab);
            if (answer.IsOverLimitItem)
                _Linker.ShowOverLimit?.Invoke();
            else
                _Linker.ShowRewards?.Invoke(answer.RewardItemList, answer.ChallengeCountInfo);
        });
    }

    /// <summary>
    /// These two codes mean that the shown lists are out of date, so the owner tells the player and
    /// loads them again.
    /// </summary>
    private void Refuse(RvbExceptionModel error)
    {
        if (error.Code is RvbExceptionCode.EVENT_EXPIRED or RvbExceptionCode.MISSION_REWARD_TIME_OUT)
            _Linker.OnExpired?.Invoke(error.Code, _Linker.Tab);
        else
            RvbExceptionManager.ThrowException(error);
    }
}
