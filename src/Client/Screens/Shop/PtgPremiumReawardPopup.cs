namespace Clubroom.Client.Screens.Shop;

public sealed class PtgPremiumReawardPopupLinkerModel : PopupLinkerModelBase;

public sealed class PtgPremiumReawardPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Close = 0 }
}

/// <summary>Tells that members of the publisher's site have been sent a present.</summary>
public sealed class PtgPremiumReawardPopupController : PlainPopupController<PtgPremiumReawardPopupViewModel, PtgPremiumReawardPopupLinkerModel>;
