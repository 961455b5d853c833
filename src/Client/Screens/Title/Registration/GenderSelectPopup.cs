namespace Clubroom.Client.Screens.Title.Registration;

public sealed class GenderSelectPopupLinkerModel : PopupLinkerModelBase
{
    public int GenderType;
    public Action<int>? UpdateGenderAction;
    public bool IsTutorial;
    public Action<ToastInfo[]>? ShowToastPopupAction;
}

public sealed class GenderSelectPopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public ViewState OkButton_State;
    public ViewState WomanSelectPanel_State = ViewState.Invisible, WomanSelectIcon_State = ViewState.Invisible;
    public AnimModel? Spine01;
    public TapAction? GenderWomanButton;
    public ViewState GuySelectPanel_State = ViewState.Invisible, GuySelectIcon_State = ViewState.Invisible;
    public AnimModel? Spine02;
    public TapAction? GenderGuyButton;
    public ViewState CancelButton_State;

    public enum PopupState { Cancel = 0 }
}

/// <summary>Lets the player choose who they are in the stories: one of two teachers.</summary>
public sealed class GenderSelectPopupController : PopupControllerBase<GenderSelectPopupViewModel, GenderSelectPopupLinkerModel>
{
    private const string Conducting = "play_rhythm_three";
    private const string Standing = "play_orchestrate_stand";

    private GenderSelectPopupViewModel _ViewModel = null!;
    private GenderSelectPopupLinkerModel _Linker = null!;
    private int _chosen;

    protected override void _Action(GenderSelectPopupViewModel viewModel, GenderSelectPopupLinkerModel? args)
    {
        (_ViewModel, _Linker, _chosen) = (viewModel, args!, args!.GenderType);
        viewModel.GenderWomanButton = () => Choose((int)Define.Profile.GenderType.Woman);
        viewModel.GenderGuyButton = () => Choose((int)Define.Profile.GenderType.Man);
        viewModel.OkButton = Send;
        viewModel.CancelButton_State = ViewStateUtil.IsVisible(!args.IsTutorial);
        viewModel.OkButton_State = ViewStateUtil.IsEnable(!args.IsTutorial);
        if (args.IsTutorial)
            (viewModel.Spine01, viewModel.Spine02) = (Pose(Standing), Pose(Standing));
        else
            ShowChoice();
        _ShowPopup(viewModel, args, notAndroidBack: args.IsTutorial);
    }

    private void Choose(int gender)
    {
        _chosen = gender;
        _ViewModel.OkButton_State = ViewStateUtil.IsEnable(_Linker.IsTutorial || gender != _Linker.GenderType);
        ShowChoice();
        _Input.Lock = false;
    }

    private void ShowChoice()
    {
        var isWoman = _chosen == (int)Define.Profile.GenderType.Woman;
        _ViewModel.WomanSelectPanel_State = _ViewModel.WomanSelectIcon_State = ViewStateUtil.IsVisible(isWoman);
        _ViewModel.GuySelectPanel_State = _ViewModel.GuySelectIcon_State = ViewStateUtil.IsVisible(!isWoman);
        (_ViewModel.Spine01, _ViewModel.Spine02) = isWoman ? (Pose(Conducting), Pose(Standing)) : (Pose(Standing), Pose(Conducting));
    }

    /// <summary>Has a teacher do the one thing and stop the other; both go on for ever.</summary>
    private static AnimModel Pose(string key)
    {
        var pose = new AnimModel().Add(key);
        pose.Stop(key == Standing ? Conducting : Standing);
        return pose;
    }

    private void Send() => _Api(new ProfileChangeGenderPost().Body(new() { ChangeGender = _chosen }), (answer, _) =>
    {
        _Linker.UpdateGenderAction?.Invoke(_chosen);
        if (!_Linker.IsTutorial)
            _Linker.ShowToastPopupAction?.Invoke(answer.ToastInfo);
        _ClosePopup(_ViewModel, GenderSelectPopupViewModel.PopupState.Cancel);
    });
}
