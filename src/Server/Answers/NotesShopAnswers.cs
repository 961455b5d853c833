/*
 * Serves the notes shop: the balance, the products on offer, past purchases and the registration
 * of a birth date. Purchases are read here but not granted. List also writes: it notes limited
 * offers as seen, and it uses StoreOpenedAt to tell the first request after a login from later
 * ones. The birth date that Register stores is what List reports as registered.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>The notes shop: what it sells, who buys, and what was bought. Paying is the store's.</summary>
internal sealed class NotesShopAnswers : AnswerFamily
{
    public NotesShopAnswers()
    {
        On(new NotesInfoGet(), call => new() { PaidVirtualMoneyNum = call.Player.PaidNotes, FreeVirtualMoneyNum = call.Player.FreeNotes });
        On(new NotesHistoryGet(), call => new()
        {
            PaidVirtualMoneyNum = call.Player.PaidNotes,
            FreeVirtualMoneyNum = call.Player.FreeNotes,
            PaidNotesHistoryList = call.Player.NoteHistory(call.Now),
        });
        On(new NotesShopListGet(), List);
        // Purchases whose product the masters don't know are dropped first, because Describe needs
        // the product's row. Ids are given before the list is turned round, so three purchases
        // come out as 3, 2, 1, and a purchase added at the end leaves the earlier ids alone.
        On(new NotesShopHistoryGet(), call => new()
        {
            PurchaseHistoryList = [.. call.Player.Purchases.Granted.Where(purchase => MasterUtil.Find<MstPaymentProducts>(purchase.ProductId) is not null)
                .Select((purchase, place) => Describe(purchase, place + 1)).Reverse()],
        });
        On(new NotesShopBirthdayPost(), Register);
    }

    private static NotesShopListContents List(Call call)
    {
        var purchases = call.Player.Purchases;
        // The store asks first in every session; after it come players who look at the offers.
        if (purchases.StoreOpenedAt == call.Player.LastLoginAt)
            purchases.SeenOffers = [.. purchases.SeenOffers.Union(NotesCounter.LimitedOffers(call.Player, call.Now))];
        // Set after the comparison, or the first request would already count as a look at the
        // offers. After a login at 10:00 the first list finds an older time and marks nothing; the
        // second finds 10:00 and adds the limited offers, without doubles.
        purchases.StoreOpenedAt = call.Player.LastLoginAt;
        return new()
        {
            ProductList = NotesCounter.List(call.Player, call.Now),
            SpecifiedCommercialTransactionsLawUrl = "html/shop/law.html",
            SpecifiedCommercialTransactionsProvidePeriodLawUrl = "html/shop/delivery.html",
            SpecifiedCommercialTransactionsPaymentMethodLawUrl = "html/shop/payment.html",
            SpecifiedCommercialTransactionsReturnPolicyLawUrl = "html/shop/returns.html",
            BirthdayData = new()
            {
                IsRegistBirthday = purchases.BirthDate != default,
                BirthMonth = call.Player.BirthMonth,
                BirthDay = call.Player.BirthDay,
            },
        };
    }

    /// <summary>Once told, the date stays: it says how much the player may spend.</summary>
    private static void Register(Call call, NotesShopBirthdaySchemaPost birth)
    {
        // The default date means that none has been told. A second registration is passed over
        // without an error, so the client gets a normal answer although nothing changed.
        if (call.Player.Purchases.BirthDate != default)
            return;
        // The ranges are tested first because DaysInMonth throws for a month or year that doesn't
        // exist. 29 February 2023 passes the ranges but fails here, as that month has 28 days.
        var isDate = birth is { BirthYear: >= 1900 and <= 9998, BirthMonth: >= 1 and <= 12, BirthDay: >= 1 } && birth.BirthDay <= DateTime.DaysInMonth(birth.BirthYear, birth.BirthMonth);
        // The date is built once the numbers are known to form one, since the constructor would
        // throw otherwise. A birth date in the future is refused as well. Whoever gets past this
        // condition has evaluated both sides, so the date is set for the line that stores it.
        if (!isDate || new DateTime(birth.BirthYear, birth.BirthMonth, birth.BirthDay) is var date && date > call.Now)
            throw new Refusal(RvbExceptionCode.ApiException, "生年月日が正しくありません");
        call.Player.Purchases.BirthDate = date;
    }

    private static NotesShopHistoryPurchaseHistoryList Describe(GrantedPurchase purchase, int id)
    {
        // The product must exist, which the filter in the purchase history sees to. Name and type
        // come from the product, description and page from its offer, where missing texts are sent
        // empty.
        var product = MasterUtil.Get<MstPaymentProducts>(purchase.ProductId);
        var offer = NotesCounter.OfferOf(purchase.ProductId);
        return new()
        {
            Id = id,
            Name = product.memo!,
            AssetId = $"{product.id}",
            Description = offer.description ?? "",
            PurchaseDateTime = ApiJson.Date(purchase.At),
            ProductType = product.productType,
            ProductDetailUrl = offer.page ?? "",
        };
    }
}
