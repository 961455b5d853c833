/*
 * Shows a player's totals and the outcome of their events, and lets the owner open or close these
 * results to others. The controller copies the totals into texts, builds one
 * UserResultPanelViewModel per event and wires the toggle. A panel works out by itself, in its
 * constructor, which rank, medal and period to show. Flipping the toggle goes through SetOpen,
 * which posts the new status and then writes it back into the loaded result.
 */
using System.Globalization;

namespace Clubroom.Client.Screens.Profile;

public sealed class UserResultContentLinkerModel
{
    /// <summary>The player looks at their own profile as others see it.</summary>
    public bool IsPreview;

    public bool IsOtherUser;
    public UserResult UserResultData = new();
}

public sealed class UserResultContentViewModel : ViewModelBase
{
    public string CurrentCardNum = "", CurrentStoryNum = "", CurrentSRankNum = "", MaxSRankNum = "", CurrentStageNum = "", StartDayNum = "", PlayDayNumLabel = "";
    public RvbScrollViewModel<UserResultPanelViewModel> EventResultListScroll = new();
    public ViewState EventResultListScroll_State, EventEmptyLabel_State, EventEmptyBg_State;
    public RvbToggleViewModel AchievementInfoButton = new();
    public ViewState BottomContent_State;
}

/// <summary>What came of an event for a player.</summary>
public sealed class UserResultPanelViewModel : ViewModelBase
{
    public string EventTitleLabel = "", EventTermLabel = "", NormalRankLabel = "";
    public ViewState Ranking_State, RankingFirst_State, RankingSecond_State, RankingThird_State, RankingNormal_State;

    /// <summary>The ranks are still being counted.</summary>
    public ViewState ArchivedRankLabel_State;

    public ViewState EventNotRankInLabel_State;
    public ViewState RankBanner_State, RankBannerGold_State, RankBannerSilver_State, RankBannerBronze_State, RankBannerParticipation_State;

    /// <summary>
    /// The numbers must match MedalRank, which is cast straight to this enum.
    /// </summary>
    private enum Medal { None = 0, Bronze = 1, Silver = 2, Gold = 3, Participation = 99 }

    public UserResultPanelViewModel() { }

    public UserResultPanelViewModel(EventResult result)
    {
        // When the event is missing from the table, title and period stay blank, but rank and
        // medal are still shown.
        var its = MasterUtil.Find<MstEvents>(result.EventId);
        (EventTitleLabel, EventTermLabel) = (its?.name ?? "", its is null ? "" : PeriodOf(its, result.IsArchived));

        // Without a ranking the number becomes 0, which fits none of the four rank states below.
        // The cast accepts undefined numbers too, so a MedalRank of 5 would be neither None nor a
        // known medal.
        var (rank, medal) = (result.IsRankIn ? result.RankingNum : 0, (Medal)result.MedalRank);
        Ranking_State = ViewStateUtil.IsVisible(result.IsRankIn);
        RankingFirst_State = ViewStateUtil.IsVisible(rank == 1);
        RankingSecond_State = ViewStateUtil.IsVisible(rank == 2);
        RankingThird_State = ViewStateUtil.IsVisible(rank == 3);
        // Rank 2 shows the second-place element alone; rank 4 and beyond share this one, with the
        // number from NormalRankLabel.
        RankingNormal_State = ViewStateUtil.IsVisible(rank > 3);
        NormalRankLabel = Util.String.GetSeparatedNum(rank);
        ArchivedRankLabel_State = ViewStateUtil.IsVisible(!result.IsRankIn && !result.IsArchived);
        // An unranked player sees the counting label until the event is archived, and this one
        // afterwards. A medal suppresses it: archived, unranked and Participation shows just the
        // banner.
        EventNotRankInLabel_State = ViewStateUtil.IsVisible(!result.IsRankIn && result.IsArchived && medal is Medal.None);

        // IsDefined keeps the banner hidden for an unknown medal, for which no gold, silver,
        // bronze or participation part would appear.
        RankBanner_State = ViewStateUtil.IsVisible(medal is not Medal.None && Enum.IsDefined(medal));
        RankBannerGold_State = ViewStateUtil.IsVisible(medal is Medal.Gold);
        RankBannerSilver_State = ViewStateUtil.IsVisible(medal is Medal.Silver);
        RankBannerBronze_State = ViewStateUtil.IsVisible(medal is Medal.Bronze);
        RankBannerParticipation_State = ViewStateUtil.IsVisible(medal is Medal.Participation);
    }

    /// <summary>Events come back: as soon as the table names the next round, that is not when an old result came about.</summary>
    private static string PeriodOf(MstEvents its, bool isOver)
    {
        // An archived result whose event ends in the future must belong to an earlier round, so
        // its period is left blank. An event still running and not archived keeps its dates.
        var (start, end) = (Util.Date.Read(its.startAt), Util.Date.Read(its.endAt));
        // The slash in a date format stands for the culture's own separator, so the invariant
        // culture keeps the text the same on every device.
        return isOver && end > Util.Date.FixedTime ? "" : string.Create(CultureInfo.InvariantCulture, $"{start:yyyy/MM/dd}〜{Util.Date.LastDay(its.endAt)}");
    }
}

/// <summary>How far a player has come, and what events have brought.</summary>
public sealed class UserResultContentController : Controller<UserResultContentViewModel, UserResultContentLinkerModel>
{
    private const int Results = 2;

    protected override void _Action(UserResultContentViewModel viewModel, UserResultContentLinkerModel? args)
    {
        var result = args!.UserResultData;
        (viewModel.CurrentCardNum, viewModel.CurrentStoryNum) = ($"{result.CurrentCardNum}", $"{result.ReadStoryNum}");
        (viewModel.CurrentSRankNum, viewModel.MaxSRankNum, viewModel.CurrentStageNum) = ($"{result.AcquiredSRankNum}", $"{result.MaxSRankNum}", $"{result.CurrentMaxStageNum}");
        (viewModel.StartDayNum, viewModel.PlayDayNumLabel) = (result.StartData, $"{result.PlayDaysData}");

        viewModel.EventResultListScroll.List = [.. result.EventResultData.Select(its => new UserResultPanelViewModel(its))];
        viewModel.EventResultListScroll_State = ViewStateUtil.IsVisible(result.EventResultData.Length > 0);
        viewModel.EventEmptyLabel_State = viewModel.EventEmptyBg_State = ViewStateUtil.IsVisible(result.EventResultData.Length == 0);

        // Shown to owners on their ordinary profile; a preview or a visit to another player hides
        // it.
        viewModel.BottomContent_State = ViewStateUtil.IsVisible(!args.IsPreview && !args.IsOtherUser);
        viewModel.AchievementInfoButton.Init = result.UserResultOpenStatus == 1;
        viewModel.AchievementInfoButton.OnValueChange = isOpen => SetOpen(result, isOpen ? 1 : 0);
    }

    /// <summary>
    /// The local status changes in the response callback, not on the tap, so until then the result
    /// still holds the old value.
    /// </summary>
    private void SetOpen(UserResult result, int status) =>
        _Api(new ProfileSetOpeningProfilePost().Body(new() { ChangeInfoType = Results, ChangeInfoStatus = status }), (_, _) => result.UserResultOpenStatus = status);
}
