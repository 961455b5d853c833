namespace Define;

/// <summary>
/// What the notes shop sells, and what keeps a player from buying it. The goods are the rows of MstPaymentProducts; how the shop
/// offers them stands in content/server/NotesOffer.csv.
/// </summary>
public static class NotesShop
{
    /// <summary>The end of what is sold without one.</summary>
    public const string END_DATE_TIME_STRING = "9999-01-01 00:00:00";

    public const int TIME_DAY_SECONDS = 86400;

    public enum ProductType { Notes = 0, SpecialPass = 1, SetProduct = 2 }

    /// <summary>Chooses the frame in which a product is shown.</summary>
    public enum LimitedType { Normal = 1, Month = 2, Begginer = 3 }

    public enum PurchaseState
    {
        CanPurchase = 0,

        /// <summary>It would pass what the player may spend this month.</summary>
        LimitPrice = 1,

        /// <summary>The pass under way still has days enough.</summary>
        SpecialPassLimitDate = 2,

        /// <summary>It alone passes what the player may spend in a month.</summary>
        UpperLimitPrice = 3,

        OutOfTerm = 4,
    }

    public enum LawType { PaymentService = 0, SpecifiedCommercialTransactions = 1 }

    public enum ProductExpired { Expired = 0, NotExpired = 1 }
}
