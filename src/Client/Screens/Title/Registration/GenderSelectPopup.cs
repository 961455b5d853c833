/*
 * Shows two animated figures, keeps the tapped gender in _chosen and posts it when OK is tapped.
 * The linker decides how the popup starts: in the tutorial without a former choice nothing is
 * marked and OK is disabled, otherwise the given gender is marked at once. Each tap goes through
 * Choose, which sets OK and has ShowChoice redraw both sides. The linker hears of the choice only
 * after the server has accepted it, and the popup closes after that.
 */
namespace Clubroom.Client.Screens.Title.Registration;

public sealed class GenderSelectPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// The gender to start from; outside the tutorial it is also what a tap is compared with to
    /// enable OK.
    /// </summary>
    public int GenderType;
    public Action<int>? UpdateGenderAction;
    public bool IsTutorial;

    /// <summary>The player has chosen before, and only comes back.</summary>
    public bool IsChosen;
}

public sealed class GenderSelectPopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public ViewState OkButton_State;
    public ViewState WomanSelectPanel_State = ViewState.Invisible, WomanSelectIcon_State = ViewState.Invisible;
    public SpineViewModel Spine01 = new();
    public ViewState Spine01_State = ViewState.Invisible;
    public TapAction? GenderWomanButton;
    public ViewState GuySelectPanel_State = ViewState.Invisible, GuySelectIcon_State = ViewState.Invisible;
    public SpineViewModel Spine02 = new();
    public ViewState Spine02_State = ViewState.Invisible;
    public TapAction? GenderGuyButton;
    public ViewState CancelButton_State;

    public enum PopupState { Cancel = 0 }
}

/// <summary>Lets the player choose who they are in the stories: one of two teachers.</summary>
public sealed class GenderSelectPopupController : PopupControllerBase<GenderSelectPopupViewModel, GenderSelectPopupLinkerModel>
{
    private const string Conducting = SpineAnimationDefine.CONDUCTOR_PLAY_RHYTHM_THREE;
    private const string Standing = "play_orchestrate_stand";

    private GenderSelectPopupViewModel _ViewModel = null!;
    private GenderSelectPopupLinkerModel _Linker = null!;
    /// <summary>
    /// Starts as the linker's GenderType and changes with each tap; the linker's own value stays as
    /// it was.
    /// </summary>
    private int _chosen;

    protected override void _Action(GenderSelectPopupViewModel viewModel, GenderSelectPopupLinkerModel? args)
    {
        (_ViewModel, _Linker, _chosen) = (viewModel, args!, args!.GenderType);
        // A first visit in the tutorial (IsTutorial true, IsChosen false) gives false, so the
        // GenderType passed in is not shown as a choice. Coming back (true, true) or changing it
        // later (IsTutorial false) gives true.
        var hasChosen = !args.IsTutorial || args.IsChosen;
        viewModel.GenderWomanButton = () => Choose((int)Define.Profile.GenderType.Woman);
        viewModel.GenderGuyButton = () => Choose((int)Define.Profile.GenderType.Man);
        viewModel.OkButton = Send;
        viewModel.CancelButton_State = ViewStateUtil.IsVisible(!args.IsTutorial);
        viewModel.OkButton_State = ViewStateUtil.IsEnable(hasChosen);
        // Each figure stays invisible until its own OnEndLoad fires, so neither appears before its
        // data has loaded.
        Dress(viewModel.Spine01, Define.Profile.GenderType.Woman, () => viewModel.Spine01_State = ViewState.Normal);
        Dress(viewModel.Spine02, Define.Profile.GenderType.Man, () => viewModel.Spine02_State = ViewState.Normal);
        viewModel.OnHideBefore = _ => (viewModel.Spine01_State, viewModel.Spine02_State) = (ViewState.Invisible, ViewState.Invisible);
        // Must come after Dress, which sets both figures to standing and would undo the conducting
        // of the chosen one.
        if (hasChosen)
            ShowChoice();
        _ShowPopup(viewModel, args, notAndroidBack: args.IsTutorial);
    }

    private void Choose(int gender)
    {
        _chosen = gender;
        // In the tutorial a tap on either teacher is an answer, even on the one passed in.
        // Elsewhere only a change counts: tapping the other teacher enables OK, tapping back to
        // the present one disables it again.
        _ViewModel.OkButton_State = ViewStateUtil.IsEnable(_Linker.IsTutorial || gender != _Linker.GenderType);
        ShowChoice();
    }

    private void ShowChoice()
    {
        // A value other than Woman is drawn as the man, so exactly one side is marked.
        var isWoman = _chosen == (int)Define.Profile.GenderType.Woman;
        _ViewModel.WomanSelectPanel_State = _ViewModel.WomanSelectIcon_State = ViewStateUtil.IsVisible(isWoman);
        _ViewModel.GuySelectPanel_State = _ViewModel.GuySelectIcon_State = ViewStateUtil.IsVisible(!isWoman);
        (_ViewModel.Spine01.AnimModel, _ViewModel.Spine02.AnimModel) = (Loop(isWoman ? Conducting : Standing), Loop(isWoman ? Standing : Conducting));
    }

    /// <summary>The small figure that conducts the player's practices.</summary>
    private static void Dress(SpineViewModel figure, Define.Profile.GenderType teacher, Action show)
    {
        figure.AtlasPathList = [Rpath.SpineTeacher((int)teacher), Rpath.SpineConductor()];
        figure.AnimationPathList = [Rpath.SpineCharacterCommonAnimation(), Rpath.SpineConductorAnimation()];
        figure.AnimModel = Loop(Standing);
        figure.OnEndLoad = show;
    }

    private static SpineAnimModel Loop(string key) => new SpineAnimModel().Add(key, isLoop: true);

    /// <summary>
    /// The callback runs before the popup closes, so its owner holds the new gender by the time the
    /// next step starts.
    /// </summary>
    private void Send() => _Api(new ProfileChangeGenderPost().Body(new() { ChangeGender = _chosen }), (_, _) =>
    {
        _Linker.UpdateGenderAction?.Invoke(_chosen);
        _ClosePopup(_ViewModel, GenderSelectPopupViewModel.PopupState.Cancel);
    });
}
