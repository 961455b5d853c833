using System.Text;
using Clubroom.Client.Net;
using Clubroom.Client.Payment;
using Clubroom.Client.Platform;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Clubroom.Server;

namespace Clubroom.Desktop.Store;

/// <summary>What can go wrong in a store, for tests.</summary>
public enum StoreFault
{
    None,

    /// <summary>The payment is declined.</summary>
    Refuses,

    /// <summary>It takes the payment, and says that it has not.</summary>
    Hides,

    /// <summary>It hands over everything twice.</summary>
    Repeats,

    /// <summary>It can't be reached.</summary>
    Closes,

    /// <summary>It breaks as soon as somebody wants to buy.</summary>
    Breaks,
}

/// <summary>
/// Stands in for the store of a device and keeps its ways: a dialog of its own, receipts, and purchases that stay open until
/// the game has confirmed them. It asks for no money.
/// </summary>
public sealed class TrialStore : IStore, IPaymentPage
{
    private readonly StoreLedger _ledger;
    private readonly Func<string, (string Name, int Price)?> _products;
    private int _buyer;
    private IStoreCustomer? _customer;

    /// <param name="products">What is for sale, by its id; nothing for anything else.</param>
    internal TrialStore(StoreLedger ledger, Func<string, (string Name, int Price)?> products) => (_ledger, _products) = (ledger, products);

    /// <summary>Everything that was ever sold.</summary>
    public IReadOnlyList<PaidPurchase> Sold => _ledger.Read();

    /// <summary>What goes wrong from now on.</summary>
    public StoreFault Fault { get; set; }

    /// <summary>Whether players buy without being asked; nothing: they are asked.</summary>
    public bool? Answer { get; set; }

    public bool IsReachable => Fault is not StoreFault.Closes;

    public void Open(string buyer, IReadOnlyCollection<string> offered, IStoreCustomer customer)
    {
        (_buyer, _customer) = (int.Parse(buyer), customer);
        IReadOnlyList<PaidPurchase> purchases;
        try
        {
            purchases = _ledger.Read();
        }
        catch (Exception e) when (e is LostFileException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The store stays closed: {e.Message}");
            customer.OnInitializeFailed(StoreTrouble.PurchasingUnavailable);
            return;
        }
        foreach (var purchase in purchases.Where(purchase => purchase.Buyer == _buyer && !purchase.IsConfirmed && offered.Contains(purchase.Product)))
            HandOver(purchase);
        customer.OnInitialized(this);
    }

    public StoreProduct? Find(string product) => _products(product) is { } known ? new(product, known.Price, IsAvailable: true) : null;

    public void Buy(string product, string payload)
    {
        if (Fault is StoreFault.Breaks)
            throw new IOException("The store has broken.");
        if (_products(product) is not { } goods)
            _customer!.OnPurchaseFailed(product, StoreTrouble.ProductUnavailable);
        else if (_ledger.Read().Any(purchase => purchase.Buyer == _buyer && purchase.Product == product && !purchase.IsConfirmed))
            _customer!.OnPurchaseFailed(product, StoreTrouble.ExistingPurchasePending);
        else if (Answer is { } answer)
            Close(answer, product, goods.Price, payload);
        else
            StoreDialog.Show(goods.Name, goods.Price, isBought => Close(isBought, product, goods.Price, payload));
    }

    /// <summary>Sells as the publisher's page does: the game is told how it went, and gets nothing that proves it.</summary>
    void IPaymentPage.Request(string items, Action<string> onFinish, Action<string> onError)
    {
        var product = ApiJson.Read<Dictionary<string, string>[]>(Encoding.UTF8.GetBytes(items))![0]["itemId"];
        if (_products(product) is not { } goods || Fault is StoreFault.Refuses)
        {
            onError(product);
            return;
        }
        _buyer = int.Parse(ApiClient.UserId);
        StoreDialog.Show(goods.Name, goods.Price, isBought =>
        {
            var purchase = isBought ? Sell(product, goods.Price, "") : null;
            if (isBought && purchase is null)
                onError(product);
            else
                onFinish(Text(new RvbPtgWebglPaymentResponseModel { payment_id = purchase?.Transaction ?? "", status = isBought ? "ok" : "userCancelled" }));
        });
    }

    public bool Confirm(string transaction)
    {
        if (!Write(() => _ledger.Confirm(transaction)))
            return false;
        Log.Info($"The store has closed purchase {transaction}.");
        return true;
    }

    private static bool Write(Action note)
    {
        try
        {
            note();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The store can't write its books: {e.Message}");
            return false;
        }
    }

    private void Close(bool isBought, string product, int price, string payload)
    {
        if (!isBought || Fault is StoreFault.Refuses)
        {
            _customer!.OnPurchaseFailed(product, isBought ? StoreTrouble.PaymentDeclined : StoreTrouble.UserCancelled);
            return;
        }
        if (Sell(product, price, payload) is { } purchase && Fault is not StoreFault.Hides)
            HandOver(purchase);
        else
            _customer!.OnPurchaseFailed(product, StoreTrouble.Unknown);
    }

    /// <summary>Nothing is sold if it can't be written down.</summary>
    private PaidPurchase? Sell(string product, int price, string payload)
    {
        // Never counted: an older copy of the books would give a number out twice.
        var purchase = new PaidPurchase(Guid.NewGuid().ToString("N"), product, price, _buyer, payload, GameClock.Now);
        if (!Write(() => _ledger.Add(purchase)))
            return null;
        Log.Info($"The store has sold {product}: {purchase.Transaction}.");
        return purchase;
    }

    private void HandOver(PaidPurchase purchase)
    {
        var isClosed = _customer!.ProcessPurchase(new(purchase.Product, purchase.Transaction, WriteReceipt(purchase)));
        if (Fault is StoreFault.Repeats)
            _customer.ProcessPurchase(new(purchase.Product, purchase.Transaction, WriteReceipt(purchase)));
        if (isClosed)
            Confirm(purchase.Transaction);
    }

    /// <summary>Texts in texts, as the game reads them.</summary>
    private static string WriteReceipt(PaidPurchase purchase) => Text(new ReceiptAndroidModel
    {
        Store = "Trial",
        TransactionID = purchase.Transaction,
        Payload = Text(new ReceiptAndroidPayloadModel { json = Text(new StoreReceipt { transactionId = purchase.Transaction }) }),
    });

    private static string Text(object record) => Encoding.UTF8.GetString(ApiJson.Write(record));
}
