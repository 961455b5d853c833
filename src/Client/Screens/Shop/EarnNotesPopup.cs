namespace Clubroom.Client.Screens.Shop;

public sealed class EarnNotesPopupLinkerModel : PopupLinkerModelBase;

public sealed class EarnNotesPopupViewModel : PopupViewModelBase;

/// <summary>Tells how notes are earned. Every button that would sell them opens it.</summary>
public sealed class EarnNotesPopupController : PlainPopupController<EarnNotesPopupViewModel, EarnNotesPopupLinkerModel>
{
    public static void Show() => Show(() => InputInterfaceBase.InputLock = false);

    /// <param name="onClose">Called once the player has read it; frees input.</param>
    public static void Show(Action onClose)
    {
        BindHierarchy.Action<EarnNotesPopupController>(R.Hierarchies.NotesShopPopupContent, popup => popup.ActionArgs = new() { OnComplete = _ => onClose() });
        ViewMono.RefreshAll();
    }
}
