/*
 * Fills a popup with one panel for each run of a practice. _Action looks up the stage's goals
 * once, has Panel turn the runs into view models in the order given, numbered from 1, and shows
 * the popup last, when its content is ready. The panels share the popup's one ItemDetailPopup,
 * which their items use to tell about themselves.
 */
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Play.Results;

public sealed class MultiPracticeResultDetailPopupLinkerModel : PopupLinkerModelBase
{
    public int StageId;
    public int EventType;

    /// <summary>One for each run.</summary>
    public PracticeResultDetail[] PracticeResultDetails = [];
}

public sealed class MultiPracticeResultDetailPopupViewModel : PopupViewModelBase
{
    public string ChallengeCountLabel = "";
    public RvbScrollViewModel<PracticeResultPanelViewModel> ScrollContent = new();
    public ItemDetailPopupController ItemDetailPopup = new();

    public enum PopupState { Cancel = 0 }
}

/// <summary>One run of several: its rank, who used her skill how often, and what was found.</summary>
public sealed class PracticeResultPanelViewModel : ViewModelBase
{
    public string ChallengeCountLabel = "";
    /// <summary>
    /// Panel reaches the numbered members of this class by names that it puts together at run time,
    /// such as RankIcon03 for rank 3. The compiler doesn't check those, so a rename here must be
    /// repeated there.
    /// </summary>
    public ViewState RankIcon01, RankIcon02, RankIcon03, RankIcon04;
    public string ActiveFeverNumLabel = "";
    public ViewState ActiveSkillContent_State;
    public ViewState ActiveSkillContent01_State, ActiveSkillContent02_State, ActiveSkillContent03_State;
    public Asset? HeadIcon01, HeadIcon02, HeadIcon03;
    public string ActiveSkillNumLabel01 = "", ActiveSkillNumLabel02 = "", ActiveSkillNumLabel03 = "";
    public ListViewModel<ResultDropItemViewModel> DropItemList = new();
}

/// <summary>Tells of several runs one by one.</summary>
public sealed class MultiPracticeResultDetailPopupController : PopupControllerBase<MultiPracticeResultDetailPopupViewModel, MultiPracticeResultDetailPopupLinkerModel>
{
    /// <summary>
    /// These must agree with the number of numbered members in PracticeResultPanelViewModel, since
    /// the loops in Panel build names up to them.
    /// </summary>
    private const int MAX_HEAD_ICON = 3, Ranks = 4;

    protected override void _Action(MultiPracticeResultDetailPopupViewModel viewModel, MultiPracticeResultDetailPopupLinkerModel? args)
    {
        var goals = MstPracticeAchievesCompatible.Get(args!.StageId, args.EventType);
        viewModel.ChallengeCountLabel = $"{args.PracticeResultDetails.Length}";
        viewModel.ScrollContent.List = [.. args.PracticeResultDetails.Select((run, i) => Panel(run, i + 1, goals, viewModel.ItemDetailPopup))];
        viewModel.ScrollContent.ScrollPositon = 0;
        _ShowPopup(viewModel, args);
    }

    private static PracticeResultPanelViewModel Panel(PracticeResultDetail run, int number, MstPracticeAchievesCompatible[] goals, ItemDetailPopupController details)
    {
        var panel = new PracticeResultPanelViewModel
        {
            ChallengeCountLabel = $"{number}",
            ActiveFeverNumLabel = $"{run.ActiveFeverWaveNum}",
            ActiveSkillContent_State = ViewStateUtil.IsVisible(run.ActiveCharacterSkills.Length > 0),
        };
        // Sets all four icons, so at most one is visible; a ScoreRank outside 1 to 4 shows none.
        for (var rank = 1; rank <= Ranks; rank++)
            panel[$"RankIcon{rank:D2}"] = ViewStateUtil.IsVisible(rank == run.ScoreRank);
        for (var i = 0; i < MAX_HEAD_ICON; i++)
        {
            // Gives null past the end: with two skills, the third slot is hidden and its icon and
            // number stay unset. Skills after the third aren't shown.
            var skill = run.ActiveCharacterSkills.ElementAtOrDefault(i);
            panel[$"ActiveSkillContent{i + 1:D2}_State"] = ViewStateUtil.IsVisible(skill is not null);
            if (skill is null)
                continue;
            panel[$"HeadIcon{i + 1:D2}"] = (Asset)Rpath.CharaHeadIcon(skill.MstCharacterId);
            panel[$"ActiveSkillNumLabel{i + 1:D2}"] = $"{skill.ActiveSkillNum}";
        }
        // Rewards of cleared goals come before the drops. A cleared goal that isn't among the
        // stage's goals gives null from Array.Find, and OfType leaves it out.
        panel.DropItemList.List =
        [
            .. run.Achieves.Where(achieve => achieve.IsClear).Select(achieve => Array.Find(goals, goal => goal.id == achieve.MstAchieveId)).OfType<MstPracticeAchievesCompatible>()
                .Select(goal => new ResultDropItemViewModel(Item.Create(goal.itemId, goal.itemType, goal.itemNum), isReward: true, details)),
            .. run.DropItems.Select(item => new ResultDropItemViewModel(item, isReward: false, details)),
        ];
        return panel;
    }
}
