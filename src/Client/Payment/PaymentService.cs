using Clubroom.Client.Platform;

namespace Clubroom.Client.Payment;

/// <summary>Everything about money that screens may ask for.</summary>
public static class PaymentManager
{
    /// <summary>Whether notes can be bought here at all.</summary>
    public static bool CanPurchase => Store.Current.IsReachable;

    public static void Purchase(PurchaseEntryNativeModel entry) => PaymentService.Current.EntryPurchaseNative(entry.ProductId, entry.OnComplete);

    /// <summary>Asks for the balance, and for news of purchases, which the next recovery tells again.</summary>
    public static void GetNoteBalance(Action<PurchaseResponseModel> callback) => PaymentService.Current.ExecZkCommonNative(callback);

    /// <summary>Completes what was left unfinished, and tells all news of purchases.</summary>
    public static void ExecZkRecovery(Action<PurchaseResponseModel> callback) => PaymentService.Current.ExecZkRecoveryNative(callback);

    /// <summary>Leaves to the next recovery what a screen could not tell.</summary>
    public static void TellLater(IEnumerable<PaymentDefine.Messages> messages) => PaymentService.Current.TellLater(messages);
}

/// <summary>What a screen wants bought in the device's store.</summary>
public sealed record PurchaseEntryNativeModel(string ProductId, Action<PurchaseResponseModel> OnComplete);

/// <summary>The payments of this start of the game. The game begins anew after an error, and so do they.</summary>
public sealed class PaymentService
{
    private readonly NativePurchase _NativePurchase = new();

    /// <summary>News that nobody has told the player yet.</summary>
    private readonly List<PaymentDefine.Messages> _MessageStack = [];

    public static PaymentService Current { get; private set; } = new();

    public BillingSystem Billing => _NativePurchase.Billing;

    /// <summary>Opens the store. The game goes on without it if it doesn't open.</summary>
    public static void Init(Action callback)
    {
        Current._NativePurchase.Stop();
        Current = new();
        Current._NativePurchase.Init(_ => callback());
    }

    public void EntryPurchaseNative(string productId, Action<PurchaseResponseModel> onFinish) => _NativePurchase.EntryPurchase(productId, onFinish);

    public void ExecZkCommonNative(Action<PurchaseResponseModel> onFinish) => _NativePurchase.ExecZkCommon(result =>
    {
        _MessageStack.AddRange(result.RecoveryMessages);
        onFinish(result);
    });

    public void ExecZkRecoveryNative(Action<PurchaseResponseModel> onFinish) => _NativePurchase.ExecZkRecovery(result =>
    {
        result.RecoveryMessages.AddRange(_MessageStack);
        _MessageStack.Clear();
        onFinish(result);
    });

    public void TellLater(IEnumerable<PaymentDefine.Messages> messages) => _MessageStack.AddRange(messages);
}
