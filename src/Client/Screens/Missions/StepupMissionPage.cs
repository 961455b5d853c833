/*
 * Joins what the server says of a page with its master records, and turns the result into the
 * texts, lock and panels of a pager page. StepupMissionCombine is built first and holds the data;
 * StepupMissionPageViewModel reads it once in its constructor, so later changes to the data don't
 * reach its labels. The panels are the missions' own view models and are shared, which lets a
 * stamp played on a mission appear on the page.
 */
using static Define.StepupMission;

namespace Clubroom.Client.Screens.Missions;

/// <summary>A page as the server tells of it, with its record and its missions.</summary>
public sealed class StepupMissionCombine(StepupMissionMissionPageData page, MstStepupMissionSteps[] steps, MstStepupMissionDetails[] details)
{
    public StepupMissionMissionPageData PageData { get; } = page;

    public MstStepupMissionSteps MstMissionSteps { get; } = MasterUtil.First(steps, step => step.id == page.MstMissionPageId);

    /// <summary>
    /// Keeps the server's order, which decides the panel that a mission gets.
    /// </summary>
    public StepupMissionDetailCombine[] MissionDetailCombines { get; } = [.. page.MissionDataList.Select(mission => new StepupMissionDetailCombine(mission, details))];

    public PageStatus Status => (PageStatus)PageData.Status;

    /// <summary>Something on the page was received on this visit.</summary>
    public bool IsGetReward => PageData.RewardItemList is { Length: > 0 } || Array.Exists(MissionDetailCombines, mission => mission.IsGetReward);
}

public sealed class StepupMissionPageViewModel : ViewModelBase
{
    public string PageNumLabel = "", DeadlineLabel = "";
    public TapAction? CompleteRewardButton;
    /// <summary>
    /// Filled by name from the constructor; panels beyond the number of missions stay null.
    /// </summary>
    public StepupMissionPanelViewModel? MissionPanel00, MissionPanel01, MissionPanel02, MissionPanel03, MissionPanel04, MissionPanel05, MissionPanel06, MissionPanel07, MissionPanel08;
    public ViewState Lock_State;
    public string ConditionLabel = "";

    public StepupMissionPageViewModel()
    {
    }

    public StepupMissionPageViewModel(StepupMissionCombine page, MstStepupMissions campaign, Action? showRewards)
    {
        PageNumLabel = LocalizeUtil.GetUILocalizeText("[@#.5イベント_特別課題_ページ表記]", $"{page.MstMissionSteps.step}");
        DeadlineLabel = LocalizeUtil.GetUILocalizeText("[@#.5イベント_特別課題_開催期間]", Util.Date.LastDay(campaign.endAt, "M/d"));
        CompleteRewardButton = () => showRewards?.Invoke();
        Lock_State = ViewStateUtil.IsVisible(page.Status is PageStatus.None);
        ConditionLabel = _GetConditionLabel(page);
        // The index is written in two digits to match the field names: the first mission goes to
        // MissionPanel00, the ninth to MissionPanel08.
        foreach (var (i, mission) in page.MissionDetailCombines.Index())
            this[$"MissionPanel{i:D2}"] = mission.ViewModel;
    }

    /// <summary>What opens the page, and before it can open at all, the day.</summary>
    private static string _GetConditionLabel(StepupMissionCombine page)
    {
        // A missing condition becomes an empty text. If CheckTimeLimit refuses the start, the day
        // stands on a line above the condition: a start on 1 April at ten gives 4/1 10:00. The
        // slash is quoted in the format so that no culture replaces it.
        var (startAt, condition) = (Util.Date.Read(page.MstMissionSteps.startAt), page.MstMissionSteps.releaseConditionText ?? "");
        return Util.Date.CheckTimeLimit(startAt)
            ? condition
            : LocalizeUtil.GetUILocalizeText("[@#.5イベント_特別課題_解放条件文言(解放日)]", $"{startAt:M'/'d HH:mm}") + "\n" + condition;
    }
}
