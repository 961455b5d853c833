using Clubroom.Client.Screens.Shop;

namespace Clubroom.Client.Screens.Frame;

public sealed class NotesShopNoteNumModel
{
    public long PaidNoteNum;
    public long FreeNoteNum;
}

/// <summary>The balance of notes as the server last told it.</summary>
public static class VirtualMoneyInfo
{
    private static int _PaidNotesNum;
    private static int _FreeNotesNum;

    public static int GetPaidNotesNum() => _PaidNotesNum;

    public static int GetFreeNotesNum() => _FreeNotesNum;

    public static int GetTotalNotesNum() => _PaidNotesNum + _FreeNotesNum;

    public static void SetVirtualMoneyNum(int paidNum, int freeNum)
    {
        (_PaidNotesNum, _FreeNotesNum) = (paidNum, freeNum);
        HeaderController.Update();
    }

    // Answers carry more digits than a balance has: the lower half is it.
    public static void SetVirtualMoneyNum(NotesShopNoteNumModel notes) =>
        SetVirtualMoneyNum(unchecked((int)notes.PaidNoteNum), unchecked((int)notes.FreeNoteNum));

    public static void SetVirtualMoneyNum(PurchaseResponseModel purchase) =>
        SetVirtualMoneyNum(unchecked((int)purchase.PaidVirtualMoneyNum), unchecked((int)purchase.FreeVirtualMoneyNum));

    /// <summary>Asks the server for the balance, after anything that may have changed it.</summary>
    public static void UpdateVirtualMoneyNum(Action<PurchaseResponseModel>? onComplete = null) => PaymentManager.GetNoteBalance(answer =>
    {
        SetVirtualMoneyNum(answer);
        onComplete?.Invoke(answer);
    });
}
