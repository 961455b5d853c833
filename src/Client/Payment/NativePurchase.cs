namespace Clubroom.Client.Payment;

/// <summary>Buys through the device's store.</summary>
public sealed class NativePurchase : PurchaseBackEnd
{
    public BillingSystem Billing { get; } = new();

    /// <summary>The store has to know everything that was ever sold: it may have some of it left to hand over.</summary>
    public override void Init(Action onReady) => ControllerBase.Main.Api(
        new NotesShopListGet(),
        (shop, _) => Billing.Init(shop.ProductList.Select(product => new IAPProduct(IAPProduct.Type.Consumable, product.PlatformId)), _ => onReady()),
        onError: null);

    public void EntryPurchase(string productId, Action<PurchaseResponseModel> onFinish) => Start(result => Billing.Purchase(productId, result), onFinish);

    public override void ExecZkCommon(Action<PurchaseResponseModel> onFinish) => Start(Billing.ExecZkCommon, onFinish);

    public override void ExecZkRecovery(Action<PurchaseResponseModel> onFinish) => Start(Billing.ExecZkRecovery, onFinish);
}
