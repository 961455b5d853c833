/*
 * Shows the achievements from the master data, each as done or open, with a count above them.
 * _Action sorts them, compares them with the ids in the linker and opens the popup.
 */
namespace Clubroom.Client.Screens.Frame;

public sealed class AchievementListPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The ids of what the game services know to be done.</summary>
    public string[] Done = [];
}

public sealed class AchievementListPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<AchievementPanelViewModel> AchievementScroll = new();
    public string CountLabel = "";
}

public sealed class AchievementPanelViewModel(MstAchievementMissions achievement, bool isDone) : ViewModelBase
{
    /// <summary>
    /// The text's key is built from the same id that decides whether it is done, so a new
    /// achievement needs a text under that id.
    /// </summary>
    public string NameLabel = LocalizeUtil.GetUILocalizeText($"[@#実績_{achievement.androidId}]");
    public ViewState DoneImage_State = ViewStateUtil.IsVisible(isDone);
    public ViewState OpenImage_State = ViewStateUtil.IsVisible(!isDone);
}

/// <summary>The list that a phone's game services have for achievements.</summary>
public sealed class AchievementListPopupController : PopupControllerBase<AchievementListPopupViewModel, AchievementListPopupLinkerModel>
{
    protected override void _Action(AchievementListPopupViewModel viewModel, AchievementListPopupLinkerModel? args)
    {
        var achievements = MasterUtil.GetTable<MstAchievementMissions>().OrderBy(achievement => achievement.orderNo).ToArray();
        // Serves both the panels and the count, so the two can't disagree: 3 done out of 20 reads
        // "3 / 20". The ids must match exactly.
        bool IsDone(MstAchievementMissions achievement) => args!.Done.Contains(achievement.androidId);

        viewModel.AchievementScroll.List = [.. achievements.Select(achievement => new AchievementPanelViewModel(achievement, IsDone(achievement)))];
        viewModel.CountLabel = $"{achievements.Count(IsDone)} / {achievements.Length}";
        _ShowPopup(viewModel, args);
    }
}
