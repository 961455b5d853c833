namespace Clubroom.Client.Screens.Shop;

public sealed class EarnNotesPopupLinkerModel : PopupLinkerModelBase;

public sealed class EarnNotesPopupViewModel : PopupViewModelBase;

/// <summary>Tells how notes are earned. Every button that would sell them opens it.</summary>
public sealed class EarnNotesPopupController : PlainPopupController<EarnNotesPopupViewModel, EarnNotesPopupLinkerModel>
{
    public static void Show() => Show(null);

    /// <param name="onClose">Called once the player has read it.</param>
    public static void Show(Action? onClose)
    {
        BindHierarchy.Action<EarnNotesPopupController>(R.Hierarchies.NotesShopPopupContent, popup => popup.ActionArgs = new()
        {
            OnShow = Unlock,
            OnComplete = _ =>
            {
                Unlock();
                onClose?.Invoke();
            },
        });
        ViewMono.RefreshAll();
    }

    private static void Unlock() => InputInterfaceBase.InputLock = false;
}
