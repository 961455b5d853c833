/*
 * Stands in for the store's ledger: a test fills Purchases, or sets IsLost to make reading fail.
 */
using Clubroom.Engine.Files;

namespace Clubroom.Server.Tests;

/// <summary>The books of a store that sells whatever a test says.</summary>
internal sealed class Books : IStoreLedger
{
    public List<PaidPurchase> Purchases { get; } = [];

    public bool IsLost { get; set; }

    public IReadOnlyList<PaidPurchase> Read() => IsLost ? throw new LostFileException("damaged") : Purchases;

    /// <summary>
    /// Swaps the record for a confirmed copy in the same place; an unknown transaction throws.
    /// </summary>
    public void Confirm(string transaction) =>
        Purchases[Purchases.FindIndex(purchase => purchase.Transaction == transaction)] = Purchases.Find(purchase => purchase.Transaction == transaction)! with { IsConfirmed = true };
}
