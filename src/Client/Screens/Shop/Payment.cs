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
