using System.Collections;
using Clubroom.Client.Analytics;
using Clubroom.Client.Platform;

namespace Clubroom.Client.Payment;

/// <summary>Speaks to the store, and tells its answers as events. It knows nothing of the game server.</summary>
public sealed class IAP : IStoreCustomer
{
    /// <summary>Seconds within which the store has to open; it may still do so later.</summary>
    private const float INIT_LIMIT_TIME = 3;

    private readonly List<IAPProduct> _IapProductList = [];
    private IStore? _StoreController;
    private Action<IAPEvent>? _OnInit;

    /// <summary>Told of every purchase and of every failure.</summary>
    public Action<IAPEvent>? OnPurchase { get; set; }

    public bool IsInit => _StoreController is not null;

    /// <summary>Whether the store can be reached at all.</summary>
    public static bool HasNetworkConnection => Store.Current.IsReachable;

    public void AddProductItem(IAPProduct product) => _IapProductList.Add(product);

    /// <param name="onInit">Told once: that the store is open, that it won't, or that it lets players wait too long.</param>
    public void Init(Action<IAPEvent> onInit)
    {
        _OnInit = onInit;
        Routines.Start(_InitTimeManager(onInit));
        Store.Current.Open(ApiClient.UserId, [.. _IapProductList.Select(product => product.id)], this);
    }

    public bool IsExistProduct(string productId) => Find(productId) is { IsAvailable: true };

    public StoreProduct? Find(string productId) => _StoreController?.Find(productId);

    /// <param name="payload">Kept with the purchase.</param>
    public void Purchase(string productId, string payload)
    {
        if (_StoreController is not { } store)
        {
            ReportFailure(IAPError.Code.Uninitialized, IAPError.Details.Uninitialized, productId);
            return;
        }
        try
        {
            if (IsExistProduct(productId))
                store.Buy(productId, payload);
            else
                ReportFailure(IAPError.Code.PurchaseProductUnavailable, IAPError.Details.ProductUnavailable, productId);
        }
        catch (Exception e)
        {
            Log.Warning($"The store can't sell {productId}: {e}");
            ReportFailure(IAPError.Code.PurchaseNetworkError, IAPError.Details.Unknown, productId);
        }
    }

    /// <summary>Tells the store that a purchase has been handed out; false if it has to hear that later.</summary>
    public bool ConfirmPendingPurchase(IAPEvent iapEvent) => iapEvent.args is { } purchase && _StoreController?.Confirm(purchase.Transaction) == true;

    public void OnInitialized(IStore store)
    {
        _StoreController = store;
        _InitCallback(new());
    }

    public void OnInitializeFailed(StoreTrouble trouble) => _InitCallback(IAPEvent.Failed(IAPError.Code.NativeItializedError, trouble switch
    {
        StoreTrouble.PurchasingUnavailable => IAPError.Details.PurchasingUnavailable,
        StoreTrouble.NoProductsAvailable => IAPError.Details.NoProductsAvailable,
        StoreTrouble.AppNotKnown => IAPError.Details.AppNotKnown,
        _ => IAPError.Details.CriticalUnknownError,
    }));

    /// <summary>The store keeps every purchase until the server has seen to it.</summary>
    public bool ProcessPurchase(StorePurchase purchase)
    {
        OnPurchase?.Invoke(new() { productId = purchase.Product, args = purchase });
        return false;
    }

    public void OnPurchaseFailed(string product, StoreTrouble trouble) => ReportFailure(IAPError.Code.NativePurchaseError, trouble switch
    {
        StoreTrouble.PurchasingUnavailable => IAPError.Details.PurchasingUnavailable,
        StoreTrouble.ExistingPurchasePending => IAPError.Details.ExistingPurchasePending,
        StoreTrouble.ProductUnavailable => IAPError.Details.ProductUnavailable,
        StoreTrouble.SignatureInvalid => IAPError.Details.SignatureInvalid,
        StoreTrouble.UserCancelled => IAPError.Details.UserCancelled,
        StoreTrouble.PaymentDeclined => IAPError.Details.PaymentDeclined,
        StoreTrouble.DuplicateTransaction => IAPError.Details.DuplicateTransaction,
        StoreTrouble.Unknown => IAPError.Details.Unknown,
        _ => IAPError.Details.CriticalUnknownError,
    }, product);

    private IEnumerator _InitTimeManager(Action<IAPEvent> onInit)
    {
        yield return Wait.RealSeconds(INIT_LIMIT_TIME);
        if (_OnInit == onInit)
            _InitCallback(IAPEvent.Failed(IAPError.Code.NativeItializedTimeout, IAPError.Details.Timeout));
    }

    /// <summary>Only the first word on how the store opened counts.</summary>
    private void _InitCallback(IAPEvent iapEvent)
    {
        if (_OnInit is not { } tell)
            return;
        _OnInit = null;
        if (iapEvent.status == IAPEvent.Status.Failure)
            _SendErrorLog(iapEvent, "OnInit");
        tell(iapEvent);
    }

    private void ReportFailure(IAPError.Code code, IAPError.Details details, string productId)
    {
        var iapEvent = IAPEvent.Failed(code, details, productId);
        _SendErrorLog(iapEvent, nameof(OnPurchase));
        OnPurchase?.Invoke(iapEvent);
    }

    private static void _SendErrorLog(IAPEvent iapEvent, string type) => KpiEvents.Send("payment_native_error", () => new Kpi.PaymentNativeError
    {
        type = type,
        status = iapEvent.status.ToString(),
        error_code = iapEvent.errorCode.ToString(),
        error_details = iapEvent.errorDetails.ToString(),
        time_stamp = KpiEvents.TimeStamp,
    });
}

/// <summary>An answer of the store.</summary>
public sealed class IAPEvent
{
    public Status status;
    public IAPError.Code errorCode;
    public IAPError.Details errorDetails;

    /// <summary>Empty for what concerns the store as a whole.</summary>
    public string productId = "";

    /// <summary>What was paid for.</summary>
    public StorePurchase? args;

    /// <summary>What the server said when it saw to the purchase.</summary>
    public ZkCommonModel zkCommonModel = new();

    public enum Status { Success = 0, Failure = 1 }

    /// <summary>Whether the server has handed out what was paid for.</summary>
    public bool IsGranted => zkCommonModel.Next == PaymentDefine.ZkNextCode.SuccessTransactionComplete;

    public static IAPEvent Failed(IAPError.Code code, IAPError.Details details, string productId = "") =>
        new() { status = Status.Failure, errorCode = code, errorDetails = details, productId = productId };
}

/// <summary>Something that the store is to offer.</summary>
public sealed record IAPProduct(IAPProduct.Type type, string id)
{
    public enum Type { Consumable = 0, NonConsumable = 1, Subscription = 2 }
}

public static class IAPError
{
    public enum Code
    {
        None = 0,
        Uninitialized = 1,
        NativeItializedError = 2,
        NativeItializedTimeout = 3,
        PurchaseProductUnavailable = 4,
        PurchaseNetworkError = 5,
        NativePurchaseError = 6,
        PendingProductUnavailable = 7,
    }

    public enum Details
    {
        None = 0,
        Uninitialized = 3,
        CriticalUnknownError = 8,
        ReceiptVerifyError = 12,
        PurchasingUnavailable = 13,
        NoProductsAvailable = 14,
        AppNotKnown = 15,
        Timeout = 16,
        ExistingPurchasePending = 17,
        ProductUnavailable = 18,
        SignatureInvalid = 19,
        UserCancelled = 20,
        PaymentDeclined = 21,
        DuplicateTransaction = 22,
        Unknown = 23,
    }
}
