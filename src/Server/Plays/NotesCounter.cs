using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using MasterModel;
using static Define.NotesShop;

namespace Clubroom.Server.Plays;

/// <summary>How a product is offered, beside its price and notes.</summary>
/// <param name="limit">How many of it a player can buy; 0 for any number.</param>
/// <param name="firstDays">It is for players who came within as many days; 0 for everybody.</param>
/// <param name="dailyNotes">What a pass brings on each of its days.</param>
internal sealed record NotesOffer(
    int id, string? outline, string? description, string? message, int frame, int order, int limit, int firstDays, int dailyNotes, int days, string? page,
    string? startAt, string? endAt);

/// <summary>What comes with the notes of a product.</summary>
internal sealed record NotesExtra(int offerId, int itemType, int itemId, int itemNum);

/// <summary>The counter of the notes shop: what is for sale to a player, and handing it over.</summary>
internal static class NotesCounter
{
    private const int Unlimited = 99;

    /// <summary>A pass can be renewed when no more days are left.</summary>
    private const int DaysToRenew = 3;

    /// <summary>Younger players may spend so many yen in a month.</summary>
    private static readonly (int Age, int Yen)[] MonthlyLimits = [(16, 5_000), (18, 20_000)];

    /// <summary>All that was ever sold: the client needs it to name what arrives late.</summary>
    public static ProductData[] List(Player player, DateTime now) =>
        [.. MasterUtil.GetTable<MstPaymentProducts>().Select(product => Describe(player, product, now))];

    public static MstPaymentProducts? Find(string product) => MasterUtil.GetTable<MstPaymentProducts>().FirstOrDefault(row => row.productId == product);

    public static NotesOffer OfferOf(int productId) => MasterUtil.Get<NotesOffer>(productId);

    public static bool IsForSale(Player player, MstPaymentProducts product, DateTime now) =>
        StateOf(player, product, now) is PurchaseState.CanPurchase && NumLeft(player, product, now) > 0;

    /// <summary>The offers that end, and that the player can still take.</summary>
    public static IEnumerable<int> LimitedOffers(Player player, DateTime now) => MasterUtil.GetTable<MstPaymentProducts>()
        .Where(product => PeriodOf(player, OfferOf(product.id)).HasEnd && IsForSale(player, product, now))
        .Select(product => product.id);

    /// <summary>Hands over everything that belongs to a product.</summary>
    public static void Grant(Player player, MstPaymentProducts product, string transaction, string payment, DateTime now)
    {
        var (paid, free) = NotesOf(product);
        var offer = OfferOf(product.id);
        player.Give(Item.Create(1, (int)ItemType.PaidMoney, paid), now);
        player.Give(Item.Create(1, (int)ItemType.FreeMoney, free), now);
        foreach (var extra in MasterUtil.GetTable<NotesExtra>().Where(extra => extra.offerId == product.id))
            player.GiveOrSend(Item.Create(extra.itemId, extra.itemType, extra.itemNum), product.memo!, now);
        if (offer.days > 0)
            AddPass(player, offer, now);
        player.Purchases.Granted.Add(new() { Transaction = transaction, Payment = payment, ProductId = product.id, Price = product.Price, At = now });
    }

    /// <summary>Sends the notes of the days that have come since the last time.</summary>
    public static void BringPassNotes(Player player, DateTime now)
    {
        var purchases = player.Purchases;
        var until = ClubTime.Earlier(Today(now), purchases.PassUntil);
        var days = (until - purchases.PassBroughtUntil).Days;
        if (days <= 0)
            return;
        purchases.PassBroughtUntil = until;
        player.Send(Item.Create(1, (int)ItemType.FreeMoney, purchases.PassNotes * days), days == 1 ? "部室フリーパスの音符" : $"部室フリーパスの音符（{days}日ぶん）", now);
    }

    /// <summary>Has the days of a pass that are left begin today, if a clock that was ahead would have them begin later.</summary>
    public static void BringPassBack(Player player, DateTime now)
    {
        var purchases = player.Purchases;
        var ahead = purchases.PassBroughtUntil - Today(now);
        if (ahead > TimeSpan.Zero)
            (purchases.PassBroughtUntil, purchases.PassUntil) = (Today(now), purchases.PassUntil - ahead);
    }

    /// <summary>The days on which the pass will still bring something.</summary>
    public static int DaysOfPassLeft(Player player, DateTime now) => Math.Max(0, (player.Purchases.PassUntil - Today(now)).Days);

    private static void AddPass(Player player, NotesOffer offer, DateTime now)
    {
        BringPassNotes(player, now);
        var purchases = player.Purchases;
        if (DaysOfPassLeft(player, now) == 0)
            purchases.PassUntil = purchases.PassBroughtUntil = Today(now);
        (purchases.PassUntil, purchases.PassNotes) = (purchases.PassUntil.AddDays(offer.days), offer.dailyNotes);
    }

    private static ProductData Describe(Player player, MstPaymentProducts product, DateTime now)
    {
        var offer = OfferOf(product.id);
        var period = PeriodOf(player, offer);
        var (paid, free) = NotesOf(product);
        var daysLeft = DaysOfPassLeft(player, now);
        return new()
        {
            Id = product.id,
            PlatformId = product.productId!,
            Name = product.memo!,
            NamePTG = product.memo!,
            NameOutline = offer.outline ?? "",
            AssetId = product.id,
            PaidVirtualMoneyNum = paid,
            FreeVirtualMoneyNum = free,
            Price = product.Price,
            Description = offer.description ?? "",
            SalesMessage = offer.message ?? "",
            LimitedType = offer.frame,
            NumLimit = NumLeft(player, product, now),
            OrderId = offer.order,
            StartDateTime = offer.startAt ?? "",
            EndDateTime = period.HasEnd ? ApiJson.Date(period.End) : END_DATE_TIME_STRING,
            LimitSeconds = period.HasEnd ? Math.Max(0, period.SecondsLeft(now)) : -1,
            ProductType = product.productType,
            PurchaseState = (int)StateOf(player, product, now),
            ProductDetailUrl = offer.page ?? "",
            SpecialPassData = new()
            {
                IsUseSpecialPass = offer.days > 0 && daysLeft > 0,
                SpecialPassRestEffectDate = offer.days > 0 ? daysLeft : 0,
                SpecialPassAddDays = offer.days,
            },
        };
    }

    private static PurchaseState StateOf(Player player, MstPaymentProducts product, DateTime now)
    {
        var offer = OfferOf(product.id);
        if (!PeriodOf(player, offer).Includes(now))
            return PurchaseState.OutOfTerm;
        var (price, limit) = (product.Price, MonthlyLimit(player, now));
        return price > limit ? PurchaseState.UpperLimitPrice
            : price + SpentThisMonth(player, now) > limit ? PurchaseState.LimitPrice
            : offer.days > 0 && DaysOfPassLeft(player, now) > DaysToRenew ? PurchaseState.SpecialPassLimitDate
            : PurchaseState.CanPurchase;
    }

    /// <summary>0 for what isn't for sale to this player now.</summary>
    private static int NumLeft(Player player, MstPaymentProducts product, DateTime now)
    {
        var offer = OfferOf(product.id);
        return !PeriodOf(player, offer).Includes(now) ? 0
            : offer.limit == 0 ? Unlimited
            : Math.Max(0, offer.limit - player.Purchases.Granted.Count(purchase => purchase.ProductId == product.id));
    }

    private static Period PeriodOf(Player player, NotesOffer offer) =>
        offer.firstDays > 0 ? new(player.CreatedAt, ClubTime.DayOf(player.CreatedAt).AddDays(offer.firstDays).ToDateTime(new(4, 59, 59))) : Period.Of(offer.startAt, offer.endAt);

    private static (int Paid, int Free) NotesOf(MstPaymentProducts product) =>
        product.optionParam1!.Split(',') is [var paid, var free] ? (int.Parse(paid), int.Parse(free)) : throw new InvalidDataException($"{product.memo} has no notes.");

    private static int MonthlyLimit(Player player, DateTime now)
    {
        var birth = player.Purchases.BirthDate;
        var years = now.Year - birth.Year;
        var age = birth.AddYears(years) > now ? years - 1 : years;
        return MonthlyLimits.Where(limit => age < limit.Age).Select(limit => limit.Yen).DefaultIfEmpty(int.MaxValue).First();
    }

    private static int SpentThisMonth(Player player, DateTime now)
    {
        var today = ClubTime.DayOf(now);
        return player.Purchases.Granted.Where(purchase => ClubTime.DayOf(purchase.At) is var day && (day.Year, day.Month) == (today.Year, today.Month)).Sum(purchase => purchase.Price);
    }

    private static DateTime Today(DateTime now) => ClubTime.DayOf(now).ToDateTime(default);
}
