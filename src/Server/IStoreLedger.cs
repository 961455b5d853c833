namespace Clubroom.Server;

/// <summary>The books of the store: all that the server believes about payments.</summary>
public interface IStoreLedger
{
    /// <summary>Everything that was ever paid for, the oldest first.</summary>
    /// <exception cref="Engine.Files.LostFileException">Nobody can tell what was paid for.</exception>
    IReadOnlyList<PaidPurchase> Read();

    /// <summary>Notes that a purchase has been handed out.</summary>
    void Confirm(string transaction);
}

/// <param name="Price">In yen.</param>
/// <param name="Buyer">The player's id: a device may change hands.</param>
/// <param name="Payload">What the game handed in with the purchase.</param>
public sealed record PaidPurchase(string Transaction, string Product, int Price, int Buyer, string Payload, DateTimeOffset PaidAt, bool IsConfirmed = false);

/// <summary>What a receipt of the store says, as the server reads it.</summary>
public sealed class StoreReceipt
{
    public string transactionId = "";
}
