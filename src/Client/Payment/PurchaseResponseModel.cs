namespace Clubroom.Client.Payment;

/// <summary>What became of purchases and of the balance, as the caller of a run hears it.</summary>
public sealed class PurchaseResponseModel
{
    public long PaidVirtualMoneyNum, FreeVirtualMoneyNum;

    /// <summary>Whether the server has told the two numbers.</summary>
    public bool HasValidNum;

    /// <summary>What is to be told to the player, in this order.</summary>
    public List<PaymentDefine.Messages> RecoveryMessages = [];

    /// <summary>What the store has to do with it: purchases that were handed out, and one that failed.</summary>
    public List<IAPEvent> IapEvents = [];

    /// <summary>How a payment on the page around the game has ended; none if the store has sold.</summary>
    public PtgWebGLPurchaseResponseModel? PtgWebGLPurchaseResponseModel;

    /// <summary>The products that were handed out, by the store's ids.</summary>
    public IEnumerable<string> GrantedProducts => PtgWebGLPurchaseResponseModel is null ? IapEvents.Where(purchase => purchase.IsGranted).Select(purchase => purchase.productId)
        : RecoveryMessages.Contains(PaymentDefine.Messages.CompleteVerify) ? [PtgWebGLPurchaseResponseModel.ProductId] : [];

    public void Add(ZkCommonModel answer)
    {
        TakeBalance(answer);
        RecoveryMessages.AddRange(answer.RecoveryMessages);
    }

    /// <summary>Takes over how the store's part ended; what the server said twice is told once.</summary>
    public void Add(IAPEvent iapEvent)
    {
        if (iapEvent.errorCode != IAPError.Code.None)
            AddMessage(MessageOf(iapEvent.errorDetails));
        TakeBalance(iapEvent.zkCommonModel);
        if (iapEvent.zkCommonModel.ValidNum)
            RecoveryMessages = [.. RecoveryMessages.Union(iapEvent.zkCommonModel.RecoveryMessages)];
        IapEvents.Add(iapEvent);
    }

    public void AddMessage(PaymentDefine.Messages message) => RecoveryMessages.Add(message);

    private void TakeBalance(ZkCommonModel answer)
    {
        if (answer.ValidNum)
            (PaidVirtualMoneyNum, FreeVirtualMoneyNum, HasValidNum) = (answer.PaidVirtualMoneyNum, answer.FreeVirtualMoneyNum, true);
    }

    private static PaymentDefine.Messages MessageOf(IAPError.Details details) => details switch
    {
        IAPError.Details.ReceiptVerifyError => PaymentDefine.Messages.Next1ReceiptError,
        IAPError.Details.UserCancelled => PaymentDefine.Messages.IapUserCanceled,
        _ => PaymentDefine.Messages.IapFailure,
    };
}

/// <summary>The server's word on the balance and on the payment under way.</summary>
public sealed class ZkCommonModel
{
    public long PaidVirtualMoneyNum, FreeVirtualMoneyNum;

    /// <summary>Whether the server has told both numbers.</summary>
    public bool ValidNum;

    public string PaymentId = "";
    public PaymentDefine.Messages[] RecoveryMessages = [];
    public PaymentDefine.ZkNextCode Next;

    public static ZkCommonModel Of(ZkCommon answer) =>
        Read(answer.PaidVirtualMoneyNum, answer.FreeVirtualMoneyNum, answer.Recovery?.PaymentId, answer.Recovery?.Message, answer.Recovery?.Next);

    public static ZkCommonModel Of(ZkVerify answer) =>
        Read(answer.PaidVirtualMoneyNum, answer.FreeVirtualMoneyNum, answer.Recovery?.PaymentId, answer.Recovery?.Message, answer.Recovery?.Next);

    /// <summary>Numbers come as texts.</summary>
    private static ZkCommonModel Read(string paid, string free, string? paymentId, int[]? messages, int? next)
    {
        var answer = new ZkCommonModel
        {
            PaymentId = paymentId ?? "",
            RecoveryMessages = [.. (messages ?? []).Select(message => (PaymentDefine.Messages)message)],
            Next = (PaymentDefine.ZkNextCode)(next ?? 0),
        };
        answer.ValidNum = long.TryParse(paid, out answer.PaidVirtualMoneyNum) & long.TryParse(free, out answer.FreeVirtualMoneyNum);
        return answer;
    }
}

public static class PaymentDefine
{
    /// <summary>What the server wants done next.</summary>
    public enum ZkNextCode
    {
        None = 0,
        ErrorTransactionComplete = 1,
        PaymentStart = 2,
        PaymentComplete = 3,
        CheckUntreatedReceipt = 4,
        ReceiptVerify = 5,
        SuccessTransactionComplete = 6,
        EntryFailedDisableProduct = 7,
        DeleteCheckedReceipt = 8,
    }

    /// <summary>What the player may have to know. Those up to 14 are the server's, the others the client's own.</summary>
    public enum Messages
    {
        PaidNoteCompensation = 1,
        ConsumeCompensation = 2,
        ExchangeCompensation = 3,
        FreeNoteCompensation = 4,
        ZkError = 5,
        OutOfTerm = 6,
        OutOfLimitNum = 7,
        StaminaRecovery = 8,
        SpRecovery = 9,
        OverLimitRecovery = 10,
        EventChallengeCountRecovery = 12,
        CardEnhanceSkillRecovery = 13,
        StoryReleaseRecovery = 14,
        Next1ReceiptError = 101,
        Next2PaymentCancel = 201,
        Next3PaymentDelete = 301,
        IapComplete = 1001,
        IapUserCanceled = 1002,
        IapFailure = 1003,
        ApiEntryError = 2001,
        ApiVerifyError = 2002,
        ApiEntryDisableProductError = 2003,
        HasError = 3001,
        CompleteVerify = 4001,
    }
}
