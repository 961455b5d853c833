namespace Clubroom.Client.Screens.Shop;

public sealed class PaymentRecoveryPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>What the popup is to say, and what its button does.</summary>
    public PaymentRecoveryPopupViewModel PaymentRecoveryPopupViewModel = new();

    /// <summary>Set by the popup.</summary>
    public Action? ClosePopup;
}

public sealed class PaymentRecoveryPopupViewModel : PopupViewModelBase
{
    public TapAction? OkButton;
    public string TitleLabel = "";
    public string BodyLabel = "";
    public string OkButtonLabel = "";
    public ViewState OkButton_ViewState;
    public string CancelButtonLabel = "";
    public ViewState CancelButton_ViewState;

    public enum PopupState { Cancel = 0 }

    /// <summary>A message by the keys of its texts; a button without one is hidden.</summary>
    public static PaymentRecoveryPopupViewModel Write(string title, string body, string? cancel, string? ok = null, TapAction? onOk = null)
    {
        static string Text(string? key) => key is null ? "" : LocalizeUtil.GetUILocalizeText($"[@{key}]");
        return new()
        {
            TitleLabel = Text(title),
            BodyLabel = Text(body),
            CancelButtonLabel = Text(cancel),
            CancelButton_ViewState = ViewStateUtil.IsVisible(cancel is not null),
            OkButtonLabel = Text(ok),
            OkButton_ViewState = ViewStateUtil.IsVisible(ok is not null),
            OkButton = onOk,
        };
    }
}

/// <summary>Tells what became of a purchase, or of something else that was cut off; whoever opens it says what.</summary>
public sealed class PaymentRecoveryPopupController : PopupControllerBase<PaymentRecoveryPopupViewModel, PaymentRecoveryPopupLinkerModel>
{
    protected override void _Action(PaymentRecoveryPopupViewModel viewModel, PaymentRecoveryPopupLinkerModel? args)
    {
        var said = args!.PaymentRecoveryPopupViewModel;
        (viewModel.TitleLabel, viewModel.BodyLabel) = (said.TitleLabel, said.BodyLabel);
        (viewModel.CancelButtonLabel, viewModel.CancelButton_ViewState) = (said.CancelButtonLabel, said.CancelButton_ViewState);
        (viewModel.OkButtonLabel, viewModel.OkButton_ViewState, viewModel.OkButton) = (said.OkButtonLabel, said.OkButton_ViewState, said.OkButton);
        args.ClosePopup = () => _ClosePopup(viewModel);
        _ShowPopup(viewModel, args);
    }
}
