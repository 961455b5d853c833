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

/// <summary>The balance of notes as the server last told it.</summary>
public static class VirtualMoneyInfo
{
    public static long PaidVirtualMoneyNum { get; private set; }

    public static long FreeVirtualMoneyNum { get; private set; }

    public static long TotalVirtualMoneyNum => PaidVirtualMoneyNum + FreeVirtualMoneyNum;

    /// <summary>Asks the server for the balance.</summary>
    public static void UpdateVirtualMoneyNum(Action callback) => PaymentManager.ExecZkRecovery(ControllerBase.Main, _ => callback());

    public static void SetVirtualMoneyNum(long paid, long free) => (PaidVirtualMoneyNum, FreeVirtualMoneyNum) = (paid, free);
}

/// <summary>Asks the server for the balance and for purchases that it completed meanwhile.</summary>
public static class PaymentManager
{
    public static void ExecZkRecovery(ControllerBase host, Action<PurchaseResponseModel> onComplete) =>
        host.Api(new ZkCommonGet(), (answer, _) =>
        {
            var (paid, free) = (Number(answer.PaidVirtualMoneyNum), Number(answer.FreeVirtualMoneyNum));
            VirtualMoneyInfo.SetVirtualMoneyNum(paid, free);
            onComplete(new()
            {
                PaidVirtualMoneyNum = paid,
                FreeVirtualMoneyNum = free,
                RecoveryMessages = [.. (answer.Recovery?.Message ?? []).Select(m => (PaymentDefine.Messages)m)],
            });
        }, null);

    /// <summary>Balances come as texts.</summary>
    private static long Number(string text) => long.TryParse(text, out var number) ? number : 0;
}
