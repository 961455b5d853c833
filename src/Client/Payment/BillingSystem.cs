using System.Collections;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using static Clubroom.Client.Payment.PaymentDefine;

namespace Clubroom.Client.Payment;

/// <summary>
/// Sees every purchase through: the game server opens a payment, the store takes the money, the server hands out what was
/// paid for, and only then the store may close the purchase. Whatever is cut off on the way, the next run takes up.
/// </summary>
public sealed partial class BillingSystem
{
    private readonly IAP _Iap = new();
    private readonly List<IAPEvent> _Tried = [];
    private PurchaseResponseModel _PurchaseResponseModel = new();

    /// <summary>Something that was paid for could not be seen to.</summary>
    private bool _HasError;

    /// <summary>The product for which the store's dialog is open, and how it ended.</summary>
    private string? _EntryProductId;
    private IAPEvent? _EntryEvent;

    /// <summary>What was paid for and is not closed yet, the oldest first.</summary>
    public List<IAPEvent> OnPurchaseStackList { get; } = [];

    /// <summary>Opens the store, which hands over what was left open.</summary>
    public void Init(IEnumerable<IAPProduct> products, Action<IAPEvent> onInit)
    {
        foreach (var product in products)
            _Iap.AddProductItem(product);
        _Iap.OnPurchase = _OnPurchase;
        _Iap.Init(onInit);
    }

    /// <summary>Sees to everything that is left over, then buys a product.</summary>
    public IEnumerator Purchase(string productId, PurchaseResponseModel result)
    {
        yield return ExecZkRecovery(result);
        yield return _PaymentEntry(productId);
    }

    /// <summary>Sees to everything that is left over, and tells the balance.</summary>
    public IEnumerator ExecZkRecovery(PurchaseResponseModel result)
    {
        (_PurchaseResponseModel, _HasError) = (result, false);
        _Tried.Clear();
        // A payment that nobody has paid may come before the purchases.
        for (var passes = OnPurchaseStackList.Count + 1; passes > 0; passes--)
        {
            yield return _ExecZkCommon();
            if (Untried() is null)
                break;
        }
    }

    /// <summary>Tells the balance, and sees to the payment that the server names.</summary>
    public IEnumerator ExecZkCommon(PurchaseResponseModel result)
    {
        _PurchaseResponseModel = result;
        _Tried.Clear();
        _Tried.AddRange(OnPurchaseStackList);
        yield return _ExecZkCommon();
    }

    private IEnumerator _ExecZkCommon()
    {
        var call = Call(new ZkCommonGet());
        yield return call;
        var common = ZkCommonModel.Of(call.Contents!);
        _PurchaseResponseModel.Add(common);

        var entry = _ReadPaymentInfoByPaymentId(common.PaymentId);
        var paid = OnPurchaseStackList.Find(purchase => purchase.productId == entry?.ProductId);
        switch (common.Next)
        {
            case ZkNextCode.ErrorTransactionComplete:
                Fail(Messages.Next1ReceiptError);
                break;
            case ZkNextCode.PaymentStart when paid is not null && !_Tried.Contains(paid):
                yield return _PaymentVerify(paid, common.PaymentId);
                if (paid.IsGranted)
                    yield return Call(new SpNativePaymentZkDeletePost());
                break;
            case ZkNextCode.PaymentStart when entry is null && Untried() is { } purchase:
                // Nobody knows what the payment is for; the receipt brings its own.
                yield return _FetchOnPurchase(purchase);
                break;
            case ZkNextCode.PaymentStart when _Iap.IsInit && paid is null && (entry is not null || OnPurchaseStackList.Count == 0):
                _DeletePaymentInfo(entry?.ProductId);
                _PurchaseResponseModel.AddMessage(Messages.Next2PaymentCancel);
                yield return Call(new NotesShopCancelPost().Body(new() { PaymentId = common.PaymentId, Quantity = 1 }));
                break;
            case ZkNextCode.PaymentComplete:
                Close(paid, entry?.ProductId);
                break;
            case ZkNextCode.DeleteCheckedReceipt when entry is not null:
                yield return DeleteReceipt(paid, entry.ProductId);
                break;
            case ZkNextCode.CheckUntreatedReceipt when Untried() is { } purchase:
                yield return _FetchOnPurchase(purchase);
                break;
        }
    }

    /// <summary>Has the server open a payment for something that is paid for already.</summary>
    private IEnumerator _FetchOnPurchase(IAPEvent purchase)
    {
        _Tried.Add(purchase);
        var (receipt, signature) = ReadReceipt(purchase);
        var call = Ask(new SpNativePaymentZkEntryPost().Body(new() { Receipt = receipt, Signature = signature, ProductId = purchase.productId, Quantity = 1 }));
        yield return call;
        switch ((ZkNextCode?)call.Contents?.Next)
        {
            case ZkNextCode.DeleteCheckedReceipt:
                yield return DeleteReceipt(purchase, purchase.productId);
                break;
            case ZkNextCode.ReceiptVerify:
                _SavePaymentInfo(call.Contents!.PaymentId, purchase.productId);
                yield return _PaymentVerify(purchase, call.Contents.PaymentId);
                break;
            case ZkNextCode.ErrorTransactionComplete:
                Fail(Messages.Next1ReceiptError);
                break;
            default:
                Fail(Messages.ApiEntryError);
                break;
        }
    }

    private IEnumerator _PaymentEntry(string productId)
    {
        if (_HasError)
        {
            _PurchaseResponseModel.AddMessage(Messages.HasError);
            yield break;
        }
        if (!_Iap.IsInit)
        {
            _PurchaseResponseModel.AddMessage(Messages.IapFailure);
            yield break;
        }
        var call = Ask(new SpNativePaymentZkEntryPost().Body(new() { ProductId = productId, Quantity = 1 }));
        yield return call;
        switch ((ZkNextCode?)call.Contents?.Next)
        {
            case ZkNextCode.ReceiptVerify when _SavePaymentInfo(call.Contents!.PaymentId, productId):
                yield return _IapPurchase(productId, call.Contents.PaymentId);
                break;
            case ZkNextCode.ReceiptVerify:
                _PurchaseResponseModel.AddMessage(Messages.ApiEntryError);
                yield return Call(new NotesShopCancelPost().Body(new() { PaymentId = call.Contents!.PaymentId, Quantity = 1 }));
                break;
            case ZkNextCode.EntryFailedDisableProduct:
                _PurchaseResponseModel.AddMessage(Messages.ApiEntryDisableProductError);
                break;
            default:
                _PurchaseResponseModel.AddMessage(Messages.ApiEntryError);
                break;
        }
    }

    /// <summary>Waits for the player in the store's dialog.</summary>
    private IEnumerator _IapPurchase(string productId, string paymentId)
    {
        (_EntryProductId, _EntryEvent) = (productId, null);
        _Iap.Purchase(productId, WritePayload(paymentId));
        yield return Wait.For(() => _EntryEvent is not null);
        _EntryProductId = null;
        if (_EntryEvent!.status == IAPEvent.Status.Success)
        {
            yield return _PaymentVerify(_EntryEvent, paymentId);
            yield break;
        }
        yield return Call(new NotesShopCancelPost().Body(new() { ProductId = productId, Quantity = 1 }));
        _PurchaseResponseModel.Add(_EntryEvent);
    }

    /// <summary>Keeps whatever was paid for until it is closed; a failure is of use only to the purchase that waits for it.</summary>
    private void _OnPurchase(IAPEvent iapEvent)
    {
        if (iapEvent.status == IAPEvent.Status.Success && !OnPurchaseStackList.Exists(purchase => purchase.args!.Transaction == iapEvent.args!.Transaction))
            OnPurchaseStackList.Add(iapEvent);
        if (iapEvent.productId == _EntryProductId)
            _EntryEvent ??= iapEvent;
    }

    /// <summary>Has the server hand out what was paid for.</summary>
    private IEnumerator _PaymentVerify(IAPEvent purchase, string paymentId)
    {
        _Tried.Add(purchase);
        var (receipt, signature) = ReadReceipt(purchase);
        var call = Ask(new SpNativePaymentZkVerifyPost().Body(new()
        {
            PaymentId = paymentId,
            ProductId = purchase.productId,
            Receipt = receipt,
            Signature = signature,
        }));
        yield return call;
        if (call.Contents is null)
        {
            Fail(Messages.ApiVerifyError);
            yield break;
        }
        purchase.zkCommonModel = ZkCommonModel.Of(call.Contents);
        switch (purchase.zkCommonModel.Next)
        {
            case ZkNextCode.SuccessTransactionComplete:
                Close(purchase, purchase.productId);
                _PurchaseResponseModel.AddMessage(Messages.CompleteVerify);
                _PurchaseResponseModel.Add(purchase);
                break;
            case ZkNextCode.DeleteCheckedReceipt:
                yield return DeleteReceipt(purchase, purchase.productId);
                break;
            case ZkNextCode.ErrorTransactionComplete:
                Fail(Messages.Next1ReceiptError);
                break;
            default:
                Fail(Messages.ApiVerifyError);
                break;
        }
    }

    /// <summary>Ends a purchase that the server had seen to before.</summary>
    private IEnumerator DeleteReceipt(IAPEvent? purchase, string productId)
    {
        Close(purchase, productId);
        yield return Call(new SpNativePaymentZkDeleteReceiptPost());
    }

    /// <summary>Ends what the server has seen to. If the store can't be told, it hands the purchase over once more.</summary>
    private void Close(IAPEvent? purchase, string? productId)
    {
        _DeletePaymentInfo(productId);
        if (purchase is not null && _Iap.ConfirmPendingPurchase(purchase))
            OnPurchaseStackList.Remove(purchase);
    }

    private void Fail(Messages message)
    {
        _HasError = true;
        _PurchaseResponseModel.AddMessage(message);
    }

    private IAPEvent? Untried() => OnPurchaseStackList.Find(purchase => !_Tried.Contains(purchase));

    /// <summary>What the store keeps with a purchase: the payment that it is for, and whose device bought it.</summary>
    private static string WritePayload(string paymentId)
    {
        // The device's id itself is the account's only credential.
        var token = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(IdentityStore.GetUuid())));
        return Convert.ToBase64String(Encoding.UTF8.GetBytes($$"""{"paymentId":"{{paymentId}}","token":"{{token}}"}"""));
    }

    /// <summary>What the server gets to see; a receipt that can't be read is refused there.</summary>
    private static (string Receipt, string Signature) ReadReceipt(IAPEvent purchase)
    {
        try
        {
            var receipt = ApiJson.Read<ReceiptAndroidModel>(Encoding.UTF8.GetBytes(purchase.args!.Receipt))!;
            var payload = ApiJson.Read<ReceiptAndroidPayloadModel>(Encoding.UTF8.GetBytes(receipt.Payload))!;
            return (payload.json, payload.signature);
        }
        catch (JsonException)
        {
            return (purchase.args!.Receipt, "");
        }
    }

    /// <summary>Calls the server; what goes wrong ends in the error screen, and the run with it.</summary>
    private static Answer<T> Call<T>(IRequest<ResponseSchema<T>> request) where T : class => new(request, handlesErrors: false);

    /// <summary>Calls the server; there are no contents if it refuses.</summary>
    private static Answer<T> Ask<T>(IRequest<ResponseSchema<T>> request) where T : class => new(request, handlesErrors: true);
}

/// <summary>What the store writes on its receipts.</summary>
public sealed class ReceiptAndroidModel
{
    public string Store = "", TransactionID = "", Payload = "";
}

public sealed class ReceiptAndroidPayloadModel
{
    public string json = "", signature = "", skuDetails = "";
}
