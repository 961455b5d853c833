using Clubroom.Client.Platform;

namespace Clubroom.Client.Payment;

// What the payment test does with the store behind the game server's back.
public sealed partial class BillingSystem
{
    /// <summary>Opens the store again, which hands over anew what was left open.</summary>
    public void InitIAP(Action<IAPEvent> onInit)
    {
        OnPurchaseStackList.Clear();
        _Iap.Init(onInit);
    }

    /// <summary>Buys without a payment at the game server. The next recovery brings what was paid for.</summary>
    public void DebugPurchase(string productId)
    {
        const int digits = 10;
        var paymentId = "tekitouna_mojiretsu_this_is_PaymentId_" + $"{Guid.NewGuid():N}"[..digits];
        _SavePaymentInfo(paymentId, productId);
        _Iap.Purchase(productId, WritePayload(paymentId));
    }

    /// <summary>Has the store close all purchases that wait for the server, or those of one product.</summary>
    public void transactionComplete(string? productId = null)
    {
        foreach (var purchase in OnPurchaseStackList.Where(purchase => productId is null || purchase.productId == productId))
            _Iap.ConfirmPendingPurchase(purchase);
    }

    /// <summary>What the store says of the test's products; nothing for one that it doesn't sell.</summary>
    public StoreProduct?[] GetProductInIAP() => Array.ConvertAll(BillingSystemDebugProduct.productList, product => _Iap.Find(product.id));
}

/// <summary>What the payment test buys.</summary>
public static class BillingSystemDebugProduct
{
    public static readonly IAPProduct[] productList = Array.ConvertAll(
        ["clubroom.notes.60", "clubroom.notes.300", "clubroom.notes.650"], id => new IAPProduct(IAPProduct.Type.Consumable, id));
}
