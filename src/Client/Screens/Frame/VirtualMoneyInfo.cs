using Clubroom.Client.Payment;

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

    public static void SetVirtualMoneyNum(NotesShopNoteNumModel notes) => SetVirtualMoneyNum(Clamp(notes.PaidNoteNum), Clamp(notes.FreeNoteNum));

    /// <summary>The balance stays as it is if the server has not told it.</summary>
    public static void SetVirtualMoneyNum(PurchaseResponseModel purchase)
    {
        if (purchase.HasValidNum)
            SetVirtualMoneyNum(Clamp(purchase.PaidVirtualMoneyNum), Clamp(purchase.FreeVirtualMoneyNum));
    }

    /// <summary>Asks the server for the balance, after anything that may have changed it.</summary>
    public static void UpdateVirtualMoneyNum(Action<PurchaseResponseModel>? onComplete = null) => PaymentManager.GetNoteBalance(answer =>
    {
        SetVirtualMoneyNum(answer);
        onComplete?.Invoke(answer);
    });

    /// <summary>Answers carry more digits than a balance has.</summary>
    private static int Clamp(long notes) => (int)Math.Clamp(notes, 0, int.MaxValue / 2);
}
