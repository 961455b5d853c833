namespace Clubroom.Client.Screens.Shop;

/// <summary>What became of purchases, in the order in which it is told to the player.</summary>
public sealed class PurchaseResponseModel
{
    public long PaidVirtualMoneyNum;
    public long FreeVirtualMoneyNum;
    public List<PaymentDefine.Messages> RecoveryMessages = [];
}

public static class PaymentDefine
{
    public enum Messages
    {
        PaidNoteCompensation = 1,
        StaminaRecovery = 8,
        SpRecovery = 9,
        EventChallengeCountRecovery = 12,
        CardEnhanceSkillRecovery = 13,
        StoryReleaseRecovery = 14,
        Next1ReceiptError = 101,
        ApiEntryError = 2001,
        ApiVerifyError = 2002,
        CompleteVerify = 4001,
    }
}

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

    public static void SetVirtualMoneyNum(int paidNum, int freeNum) => (_PaidNotesNum, _FreeNotesNum) = (paidNum, freeNum);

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

/// <summary>Asks the server for the balance and for purchases that it completed meanwhile.</summary>
public static class PaymentManager
{
    /// <summary>News of purchases that came along with a balance; the next recovery tells them.</summary>
    private static readonly List<PaymentDefine.Messages> _MessageStack = [];

    public static void GetNoteBalance(Action<PurchaseResponseModel> onComplete) => Ask(ControllerBase.Main, answer =>
    {
        _MessageStack.AddRange(answer.RecoveryMessages);
        onComplete(answer);
    });

    public static void ExecZkRecovery(ControllerBase host, Action<PurchaseResponseModel> onComplete) => Ask(host, answer =>
    {
        answer.RecoveryMessages.AddRange(_MessageStack);
        _MessageStack.Clear();
        onComplete(answer);
    });

    private static void Ask(ControllerBase host, Action<PurchaseResponseModel> onComplete) =>
        host.Api(new ZkCommonGet(), (answer, _) => onComplete(new()
        {
            PaidVirtualMoneyNum = Number(answer.PaidVirtualMoneyNum),
            FreeVirtualMoneyNum = Number(answer.FreeVirtualMoneyNum),
            RecoveryMessages = [.. (answer.Recovery?.Message ?? []).Select(m => (PaymentDefine.Messages)m)],
        }), null);

    /// <summary>Balances come as texts.</summary>
    private static long Number(string text) => long.TryParse(text, out var number) ? number : 0;
}
