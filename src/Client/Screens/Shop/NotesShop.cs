namespace Clubroom.Client.Screens.Shop;

/// <summary>What a screen hands to the notes shop.</summary>
public sealed class NotesShopPopupContentLinkerModel
{
    /// <summary>The shop closes by itself once the player has as many notes; 0 leaves it to the player.</summary>
    public int NeedNoteNum;

    /// <summary>Told the balance, and whether anything was bought, when the shop has closed. Frees input.</summary>
    public Action<NotesShopNoteNumModel, bool>? OnComplete;
}

/// <summary>The shop for notes. Every scene whose screens need notes has one.</summary>
public static class NotesShop
{
    /// <summary>Opens the shop for a look; it frees input itself.</summary>
    public static void Open() => Open(null, 0);

    /// <param name="onClose">Goes on with the new balance, and frees input.</param>
    public static void Open(Action onClose) => Open((_, _) => onClose());

    /// <param name="onComplete">Told the balance, and whether anything was bought. Frees input.</param>
    /// <param name="need">The shop closes by itself once the player has as many notes.</param>
    public static void Open(Action<NotesShopNoteNumModel, bool>? onComplete, int need = 0)
    {
        var linker = new NotesShopPopupContentLinkerModel { NeedNoteNum = need, OnComplete = onComplete };
        EarnNotesPopupController.Show(() =>
        {
            if (linker.OnComplete is null)
                InputInterfaceBase.InputLock = false;
            else
                linker.OnComplete(new() { PaidNoteNum = VirtualMoneyInfo.GetPaidNotesNum(), FreeNoteNum = VirtualMoneyInfo.GetFreeNotesNum() }, false);
        });
    }
}
