using Clubroom.Client.Platform;

namespace Clubroom.Client.Payment;

/// <summary>Everything about money that screens may ask for.</summary>
public static class PaymentManager
{
    /// <summary>Whether notes can be bought here at all.</summary>
    public static bool CanPurchase => PaymentPage.Current is not null || IAP.HasNetworkConnection;

    /// <summary>Buys in the store, or on the page around the game if there is one.</summary>
    public static void Purchase(ProductData product, Action<PurchaseResponseModel> onComplete)
    {
        if (PaymentPage.Current is null)
            Purchase(new PurchaseEntryNativeModel(product.PlatformId, onComplete));
        else
            Purchase(new PurchaseEntryWebGLModel(RvbWebglEntryProductItemeModel.Of(product), onComplete));
    }

    public static void Purchase(PurchaseEntryNativeModel entry) => PaymentService.Current.EntryPurchaseNative(entry.ProductId, entry.OnComplete);

    public static void Purchase(PurchaseEntryWebGLModel entry) => PaymentService.Current.EntryPurchaseWebGL(entry.ProductEntryItem, entry.OnComplete);

    /// <summary>Asks for the balance, and for news of purchases, which the next recovery tells again.</summary>
    public static void GetNoteBalance(Action<PurchaseResponseModel> callback) => PaymentService.Current.ExecZkCommon(callback);

    /// <summary>Completes what was left unfinished, and tells all news of purchases.</summary>
    public static void ExecZkRecovery(Action<PurchaseResponseModel> callback) => PaymentService.Current.ExecZkRecovery(callback);

    /// <summary>Leaves to the next recovery what a screen could not tell.</summary>
    public static void TellLater(IEnumerable<PaymentDefine.Messages> messages) => PaymentService.Current.TellLater(messages);
}

/// <summary>What a screen wants bought in the device's store.</summary>
public sealed record PurchaseEntryNativeModel(string ProductId, Action<PurchaseResponseModel> OnComplete);

/// <summary>What a screen wants bought on the page around the game.</summary>
public sealed record PurchaseEntryWebGLModel(RvbWebglEntryProductItemeModel ProductEntryItem, Action<PurchaseResponseModel> OnComplete);

/// <summary>The payments of this start of the game. The game begins anew after an error, and so do they.</summary>
public sealed class PaymentService
{
    private readonly PurchaseBackEnd _purchases = PaymentPage.Current is { } page ? new PtgWebGLPurchase(page) : new NativePurchase();

    /// <summary>News that nobody has told the player yet.</summary>
    private readonly List<PaymentDefine.Messages> _MessageStack = [];

    public static PaymentService Current { get; private set; } = new();

    /// <summary>What sees purchases in the store through.</summary>
    public BillingSystem Billing => Native.Billing;

    private NativePurchase Native => _purchases as NativePurchase ?? throw new InvalidOperationException("Native用メソッドです");

    private PtgWebGLPurchase WebGL => _purchases as PtgWebGLPurchase ?? throw new InvalidOperationException("WebGL用のメソッドです");

    /// <summary>Opens the store. The game goes on without it if it doesn't open.</summary>
    public static void Init(Action callback)
    {
        Current._purchases.Stop();
        Current = new();
        Current._purchases.Init(callback);
    }

    public void EntryPurchaseNative(string productId, Action<PurchaseResponseModel> onFinish) => Native.EntryPurchase(productId, onFinish);

    public void EntryPurchaseWebGL(RvbWebglEntryProductItemeModel product, Action<PurchaseResponseModel> onFinish) => WebGL.EntryPurchase(product, onFinish);

    public void ExecZkCommon(Action<PurchaseResponseModel> onFinish) => _purchases.ExecZkCommon(result =>
    {
        _MessageStack.AddRange(result.RecoveryMessages);
        onFinish(result);
    });

    public void ExecZkRecovery(Action<PurchaseResponseModel> onFinish) => _purchases.ExecZkRecovery(result =>
    {
        result.RecoveryMessages.AddRange(_MessageStack);
        _MessageStack.Clear();
        onFinish(result);
    });

    public void TellLater(IEnumerable<PaymentDefine.Messages> messages) => _MessageStack.AddRange(messages);
}
