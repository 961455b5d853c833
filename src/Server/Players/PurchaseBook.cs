namespace Clubroom.Server.Players;

/// <summary>What the player has bought for money, and what is still to come of it.</summary>
internal sealed class PurchaseBook
{
    /// <summary>What the notes shop was told, once; no date until then.</summary>
    public DateTime BirthDate;

    /// <summary>The payment that waits for the store; at most one.</summary>
    public OpenPayment? Open;

    /// <summary>Everything that was handed out, the oldest first.</summary>
    public List<GrantedPurchase> Granted = [];

    /// <summary>The pass brings notes on every day up to this one, and has brought them up to the other.</summary>
    public DateTime PassUntil, PassBroughtUntil;

    /// <summary>Notes for each day of the pass.</summary>
    public int PassNotes;

    /// <summary>The login for which the store has asked what is sold.</summary>
    public DateTime StoreOpenedAt;

    /// <summary>The limited offers that the shop has shown.</summary>
    public List<int> SeenOffers = [];
}

internal sealed class OpenPayment
{
    public string Id = "";

    /// <summary>By the store's id.</summary>
    public string Product = "";
}

internal sealed class GrantedPurchase
{
    /// <summary>The store's number for it, by which a purchase is handed out once, whatever happens to calls and files.</summary>
    public string Transaction = "";

    /// <summary>The payment that brought it; empty if the store knew of it and the player's file did not.</summary>
    public string Payment = "";

    public int ProductId, Price;
    public DateTime At;
}
