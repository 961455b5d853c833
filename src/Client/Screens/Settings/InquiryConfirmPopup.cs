namespace Clubroom.Client.Screens.Settings;

public sealed class InquiryConfirmPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The form also asks for what proves that a lost game is the player's.</summary>
    public bool IsDatalinkage;

    /// <summary>The key of what there is to read first.</summary>
    public string Localizekey = "[@#サポート_お問い合わせの前にPU_お問い合わせの前に]";

    public static InquiryConfirmPopupLinkerModel AboutInheritance() => new()
    {
        IsDatalinkage = true,
        Localizekey = "[@#データ連携_お問い合わせの前にPU_お問い合わせの前に]",
    };
}

public sealed class InquiryConfirmPopupViewModel : PopupViewModelBase
{
    public string DescriptionLabel = "";
    public TapAction? InquiryButton;

    public enum PopupState { Cancel = 0 }
}

/// <summary>Says what to do first, then opens the form of the support in the browser.</summary>
public sealed class InquiryConfirmPopupController : PopupControllerBase<InquiryConfirmPopupViewModel, InquiryConfirmPopupLinkerModel>
{
    protected override void _Action(InquiryConfirmPopupViewModel viewModel, InquiryConfirmPopupLinkerModel? args)
    {
        viewModel.DescriptionLabel = LocalizeUtil.GetUILocalizeText(args!.Localizekey);
        viewModel.InquiryButton = () => _Api(
            new SupportAutoInputIdsPost().Body(new() { Uuid = IdentityStore.GetUuid() }),
            (player, _) => Util.Inquiry.SetInquiryURLGetKey(player, args.IsDatalinkage));
        _ShowPopup(viewModel, args);
    }
}
