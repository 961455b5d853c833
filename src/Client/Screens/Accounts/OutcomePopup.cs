namespace Clubroom.Client.Screens.Accounts;

public abstract class OutcomePopupLinkerBase : PopupLinkerModelBase
{
    public string PopupTitle = "", PopupText = "";
    public Action? OnClose;
}

public abstract class OutcomePopupViewModelBase : PopupViewModelBase
{
    public string TitleLabel = "", BodyLabel = "";

    public enum PopupState { Close = 0 }
}

/// <summary>Tells how a road ended that no other screen has led to.</summary>
public abstract class OutcomePopupControllerBase<T, ARGS> : PopupControllerBase<T, ARGS>
    where T : OutcomePopupViewModelBase where ARGS : OutcomePopupLinkerBase, new()
{
    protected override void _Action(T viewModel, ARGS? args)
    {
        (viewModel.TitleLabel, viewModel.BodyLabel) = (args!.PopupTitle, args.PopupText);
        args.OnComplete = _ => args.OnClose?.Invoke();
        _ShowPopup(viewModel, args);
    }
}
