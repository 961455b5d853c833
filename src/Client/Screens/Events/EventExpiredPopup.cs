namespace Clubroom.Client.Screens.Events;

public sealed class EventExpiredPopupLinkerModel : PopupLinkerModelBase;

public sealed class EventExpiredPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Close = 0 }
}

/// <summary>Tells that the event of the current screen is over.</summary>
public sealed class EventExpiredPopupController : PlainPopupController<EventExpiredPopupViewModel, EventExpiredPopupLinkerModel>;
