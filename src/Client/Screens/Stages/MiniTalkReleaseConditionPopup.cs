/*
 * Lists a chapter's released students with meters that show how far practice has brought each of
 * them towards her short talks. For each student the controller looks up the proficiency that her
 * talks need and passes it to the row's constructor, which spreads her own proficiency over up to
 * three meters. If tutorial pages are given, the help popup opens once this one is shown.
 */
namespace Clubroom.Client.Screens.Stages;

public sealed class MiniTalkReleaseConditionPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// Students whose IsRelease is false may be included; the controller leaves them out.
    /// </summary>
    public StageSelectMiniTalkCharacter[] MiniTalkCharacters = [];
    public int MstChapterId;

    /// <summary>0 outside of events.</summary>
    public int MstEventId;

    /// <summary>
    /// Empty means that no help opens by itself.
    /// </summary>
    public int[] ForceDisplayMstTutorialIds = [];
}

public sealed class MiniTalkReleaseConditionPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<ReleaseConditionContentViewModel> ReleaseConditionScroll = new();
    public ViewState NoMiniTalkLabel_State;

    [Bind(Hierarchy = R.Hierarchies.HelpPopup)]
    public HelpPopupController HelpPopup = new();
}

/// <summary>How far practising with a student has released her short talks.</summary>
public sealed class ReleaseConditionContentViewModel : ViewModelBase
{
    public Asset? HeadIcon;
    public RvbMeterViewModel ReleaseMeter01 = new(), ReleaseMeter02 = new(), ReleaseMeter03 = new();

    /// <summary>Some students have fewer talks than there are meters.</summary>
    public ViewState ReleaseMeter01_State, ReleaseMeter02_State, ReleaseMeter03_State;
    public ViewState ClearIcon01_State, ClearIcon02_State, ClearIcon03_State;
    public ViewState CompleteBar_State;
    public ViewState CompleteIcon;
    public string CharacterName = "";

    /// <summary>
    /// Must match the numbered fields above, which the constructor reaches by name.
    /// </summary>
    private const int Meters = 3;

    public ReleaseConditionContentViewModel() { }

    /// <param name="steps">How much proficiency each talk takes.</param>
    public ReleaseConditionContentViewModel(MstCharacters character, int[] steps, int proficiency)
    {
        HeadIcon = Rpath.CharaHeadIcon(character.id);
        CharacterName = character.name ?? "";
        // Max throws on an empty array, so a student needs at least one talk. She is complete when
        // the highest step is reached.
        var isComplete = proficiency >= steps.Max();
        for (var i = 0; i < Meters; i++)
        {
            this[$"ReleaseMeter{i + 1:D2}_State"] = ViewStateUtil.IsVisible(i < steps.Length);
            // With steps 10, 30 and 60, a proficiency of 40 marks the first two talks as cleared.
            // At 60 these icons disappear, and the complete bar and icon take their place.
            this[$"ClearIcon{i + 1:D2}_State"] = ViewStateUtil.IsVisible(!isComplete && i < steps.Length && steps[i] <= proficiency);
            // Each meter starts where the one before it ends, here 0 to 10, 10 to 30 and 30 to 60,
            // so the steps must be in rising order.
            if (i < steps.Length)
                this[$"ReleaseMeter{i + 1:D2}"] = new RvbMeterViewModel { Size = [i == 0 ? 0 : steps[i - 1], steps[i]], InitValue = proficiency };
        }
        CompleteBar_State = CompleteIcon = ViewStateUtil.IsVisible(isComplete);
    }
}

/// <summary>Tells how much more practice the next short talks take.</summary>
public sealed class MiniTalkReleaseConditionPopupController : PopupControllerBase<MiniTalkReleaseConditionPopupViewModel, MiniTalkReleaseConditionPopupLinkerModel>
{
    protected override void _Action(MiniTalkReleaseConditionPopupViewModel viewModel, MiniTalkReleaseConditionPopupLinkerModel? args)
    {
        viewModel.ReleaseConditionScroll.List = [.. args!.MiniTalkCharacters.Where(student => student.IsRelease).Select(student => Row(student, args))];
        viewModel.ReleaseConditionScroll.ScrollPositon = 0;
        // Counts the rows built above, so the label appears also when students were given but none
        // is released.
        viewModel.NoMiniTalkLabel_State = ViewStateUtil.IsVisible(viewModel.ReleaseConditionScroll.List.Length == 0);
        _ShowPopup(viewModel, args, onShowed: () =>
        {
            if (args.ForceDisplayMstTutorialIds.Length > 0)
                ShowHelp(viewModel, args.ForceDisplayMstTutorialIds);
        });
    }

    private static ReleaseConditionContentViewModel Row(StageSelectMiniTalkCharacter student, MiniTalkReleaseConditionPopupLinkerModel linker)
    {
        // An event that isn't found, as with id 0, counts as type 0 in the search for the
        // student's place.
        var eventType = MasterUtil.Find<MstEvents>(linker.MstEventId)?.eventType ?? 0;
        var place = MstStageCharacterCompatible.GetMstStageCharacter(linker.MstChapterId, student.CharacterId, eventType);
        // The rows keep the order of the table, and the meters take it over unsorted.
        var talks = MasterUtil.GetTable<MstStageCharacterStories>().Where(mst => mst.mstStageCharacterId == place.id && mst.mstChapterId == linker.MstChapterId);
        return new(MasterUtil.Get<MstCharacters>(student.CharacterId), [.. talks.Select(mst => mst.needNum)], student.ProficiencyNum);
    }

    private static void ShowHelp(MiniTalkReleaseConditionPopupViewModel viewModel, int[] pages) => viewModel.HelpPopup.ActionArgs = new()
    {
        ContentId = SceneDefine.ContentId.StageSelect,
        IsForceDisplay = true,
        ForceDisplayMstTutorialIds = pages,
    };
}
