namespace Clubroom.Client.Platform;

/// <summary>The device's store, in which players buy what the game can't hand out for nothing.</summary>
public interface IStore
{
    /// <summary>Whether anything can be bought from here.</summary>
    bool IsReachable { get; }

    /// <summary>Hands over what this player has paid for and nobody has confirmed, then says that the store is ready.</summary>
    /// <param name="buyer">The player's id.</param>
    void Open(string buyer, IReadOnlyCollection<string> products, IStoreCustomer customer);

    /// <summary>What the store knows of a product; nothing if it doesn't sell it.</summary>
    StoreProduct? Find(string product);

    /// <summary>Asks the player to pay. The customer hears of the purchase or of its failure.</summary>
    /// <param name="payload">Kept with the purchase.</param>
    void Buy(string product, string payload);

    /// <summary>Ends a purchase, for what was paid for has been handed out. Doing so again changes nothing.</summary>
    /// <returns>Whether the store has taken note of it; if not, it hands the purchase over once more.</returns>
    bool Confirm(string transaction);
}

/// <summary>Who buys in the store, on behalf of the player.</summary>
public interface IStoreCustomer
{
    void OnInitialized(IStore store);

    void OnInitializeFailed(StoreTrouble trouble);

    /// <returns>Whether the purchase has ended with that; else it stays open until it is confirmed.</returns>
    bool ProcessPurchase(StorePurchase purchase);

    void OnPurchaseFailed(string product, StoreTrouble trouble);
}

/// <summary>Why a store doesn't open or sell.</summary>
public enum StoreTrouble
{
    Unknown,
    PurchasingUnavailable,
    NoProductsAvailable,
    AppNotKnown,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
}

/// <param name="Price">In yen.</param>
public sealed record StoreProduct(string Id, int Price, bool IsAvailable);

/// <summary>Something that the player has paid for.</summary>
/// <param name="Receipt">Proves it to the game server.</param>
public sealed record StorePurchase(string Product, string Transaction, string Receipt);

/// <summary>The store of this device; none until the program brings one, and none beside another game server.</summary>
public static class Store
{
    public static IStore Current { get; set; } = new ClosedStore();

    private sealed class ClosedStore : IStore
    {
        public bool IsReachable => false;

        public void Open(string buyer, IReadOnlyCollection<string> products, IStoreCustomer customer) =>
            customer.OnInitializeFailed(StoreTrouble.PurchasingUnavailable);

        public StoreProduct? Find(string product) => null;

        public void Buy(string product, string payload) => throw new InvalidOperationException("This store has never opened.");

        public bool Confirm(string transaction) => false;
    }
}
