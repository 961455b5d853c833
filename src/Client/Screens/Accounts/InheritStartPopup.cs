namespace Clubroom.Client.Screens.Accounts;

public sealed class InheritStartPopupContentLinkerModel
{
    public bool IsTutorial;
}

public sealed class InheritStartPopupContentViewModel : ViewModelBase
{
    public InheritStartPopupController InheritStartPopupController = new();
    public DataInheritController DataInheritPrefab = new();
    public AccountInheritController AccountInheritPrefab = new();
}

/// <summary>Begins one of the two roads that stand alone. So far only a sample opens it.</summary>
public sealed class InheritStartPopupContentController : Controller<InheritStartPopupContentViewModel, InheritStartPopupContentLinkerModel>
{
    protected override void _Action(InheritStartPopupContentViewModel viewModel, InheritStartPopupContentLinkerModel? args) => viewModel.InheritStartPopupController.ActionArgs = new()
    {
        OnComplete = answer =>
        {
            if (answer == (int)InheritStartPopupViewModel.PopupState.AccountInherit)
                viewModel.AccountInheritPrefab.ActionArgs = new();
            else if (answer == (int)InheritStartPopupViewModel.PopupState.DataInherit)
                viewModel.DataInheritPrefab.ActionArgs = new() { IsTutorial = args!.IsTutorial };
        },
    };
}

public sealed class InheritStartPopupLinkerModel : PopupLinkerModelBase;

public sealed class InheritStartPopupViewModel : PopupViewModelBase
{
    public ViewState AccountInheritButton_State;

    public enum PopupState { Close = 0, DataInherit = 1, AccountInherit = 2 }
}

/// <summary>Asks for the road.</summary>
public sealed class InheritStartPopupController : PopupControllerBase<InheritStartPopupViewModel, InheritStartPopupLinkerModel>
{
    protected override void _Action(InheritStartPopupViewModel viewModel, InheritStartPopupLinkerModel? args)
    {
        viewModel.AccountInheritButton_State = ViewStateUtil.IsEnable(!Util.Platform.IsWebGl);
        _ShowPopup(viewModel, args);
    }
}

/// <summary>How the sign-in at the title went.</summary>
public static class InheritParam
{
    public static bool IsLogin { get; set; }
}
