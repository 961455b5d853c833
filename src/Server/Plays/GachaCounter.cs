/*
 * Decides which gachas and buttons a player is offered, and keeps the points that draws earn.
 * Offers filters and sorts the gachas and has Describe build each one, with button states from
 * StateOf and points from PointsOf. Count records a press and credits points through AddPoints;
 * PayPoints spends them on a card. The state lies in player.Gacha: button uses, the balance in
 * Points, and in Gains the points earned and cards chosen so far. Drawing the cards and handing
 * over a chosen one aren't done here.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Gacha;
using static Define.Rarity;

namespace Clubroom.Server.Plays;

/// <summary>Where gachas are offered: which are open, which of their buttons can be pressed, and what their points are worth.</summary>
internal static class GachaCounter
{
    /// <summary>The first draw of a new player, who finds nothing else on offer.</summary>
    public const int TutorialButton = 10;

    /// <summary>
    /// Id of the gacha under which a new player is shown the tutorial button.
    /// </summary>
    private const int Everlasting = 1;

    /// <summary>What ends some day comes first, unless the player lacks the tickets that it takes.</summary>
    public static GachaInfoData[] Offers(Call call)
    {
        if (call.Player.IsTutorial)
            return [Describe(call, MasterUtil.Get<MstGachas>(Everlasting))];
        // False sorts before true, so gachas that end and whose tickets aren't lacking lead, and
        // the rest follow. The sort is stable: table order holds within both groups.
        return [.. MasterUtil.GetTable<MstGachas>()
            .Where(gacha => IsOpen(gacha, call.Now) && HasDrawLeft(call.Player, gacha.id, call.Now))
            .OrderBy(gacha => !PeriodOf(gacha).HasEnd || LacksTickets(call.Player, gacha.id))
            .Select(gacha => Describe(call, gacha))];
    }

    /// <summary>
    /// An id without a row counts as closed.
    /// </summary>
    public static bool IsOpen(int gachaId, DateTime now) => MasterUtil.Find<MstGachas>(gachaId) is { } gacha && IsOpen(gacha, now);

    /// <summary>Whether the player can draw here now or on another day: what comes once for ever may be all that there is.</summary>
    public static bool HasDrawLeft(Player player, int gachaId, DateTime now) =>
        MasterUtil.GetTable<MstGachaDetails>().Any(button => button.mstGachaId == gachaId && StateOf(player, button, now) is not GachaButtonState.LimitEnd);

    /// <summary>
    /// A gacha without a row of its own gets a general name and empty texts, so callers needn't
    /// expect null.
    /// </summary>
    public static GachaOffer OfferOf(int gachaId) =>
        MasterUtil.GetTable<GachaOffer>().FirstOrDefault(offer => offer.gachaId == gachaId) ?? new(gachaId, "ガチャ", "", "");

    public static IEnumerable<int> CardsOf(int gachaId) => MasterUtil.GetTable<MstGachaCards>().Where(card => card.mstGachaId == gachaId).Select(card => card.mstCardId);

    /// <summary>The card that stands for a gacha of picked-up cards; 0 for gachas with a picture of their own.</summary>
    public static int FaceOf(int gachaId) => (CampaignType)MasterUtil.Get<MstGachas>(gachaId).campaignType is CampaignType.CharacterPickUp or CampaignType.PickUpGachaTicket
        ? GachaRules.PickUpsOf(gachaId).First() : 0;

    /// <summary>
    /// A button never pressed has no entry, and comparing null with &gt;= is false, so it comes out
    /// as Normal. A daily limit that is used up gives DayExecEnd, which HasDrawLeft still accepts,
    /// as the button works again on another day; LimitEnd is final.
    /// </summary>
    public static GachaButtonState StateOf(Player player, MstGachaDetails button, DateTime now)
    {
        var use = player.Gacha.Buttons.GetValueOrDefault(button.id);
        return (GachaDetailLimitType)button.limitType switch
        {
            GachaDetailLimitType.DayReset when use?.OnDays.On(now) >= button.limitCount => GachaButtonState.DayExecEnd,
            GachaDetailLimitType.AllTime when use?.Total >= button.limitCount => GachaButtonState.LimitEnd,
            _ => GachaButtonState.Normal,
        };
    }

    /// <summary>Notes that a button was pressed, and the points for its cards.</summary>
    public static void Count(Player player, MstGachaDetails button, DateTime now)
    {
        if (!player.Gacha.Buttons.TryGetValue(button.id, out var use))
            player.Gacha.Buttons[button.id] = use = new();
        // Total grows for every button, but days are noted just for those with a daily limit, the
        // case in which StateOf reads them.
        use.Total++;
        if ((GachaDetailLimitType)button.limitType is GachaDetailLimitType.DayReset)
            use.OnDays.Note(now);

        // The limit table shares its ids with the gachas; without a row there are no points. Clamp
        // cuts the gain at the most that can be of use: with 2 target cards at 300 points the most
        // is 600, so after 595 earned, a press worth 10 adds 5, and the next adds 0.
        if (MasterUtil.Find<MstGachaUpperLimitTypes>(button.mstGachaId) is { } limit)
            AddPoints(player, limit.id, Math.Clamp(MostPoints(limit) - GainsOf(player, limit.id).Points, 0, limit.addNum * button.totalDischarge));
    }

    /// <summary>
    /// Raises both counts together: the balance, which PayPoints lowers, and the total earned,
    /// which it leaves alone. Were the cap measured by the balance, spending would make room to
    /// earn more. The cap itself is applied in Count, not here.
    /// </summary>
    public static void AddPoints(Player player, int gachaId, int points)
    {
        player.Gacha.Points[gachaId] = player.Gacha.Points.GetValueOrDefault(gachaId) + points;
        GainsOf(player, gachaId).Points += points;
    }

    public static GachaUpperLimitData PointsOf(Call call, int gachaId)
    {
        // A gacha without points answers with empty data rather than null.
        if (MasterUtil.Find<MstGachaUpperLimitTypes>(gachaId) is not { } limit)
            return new();
        var (player, targets) = (call.Player, TargetsOf(gachaId));
        var gains = GainsOf(player, gachaId);
        // RemainCount and CanReceive go by the cards chosen for points, not by those owned: a card
        // that came from a draw can still be chosen once.
        return new()
        {
            TotalGetPoint = gains.Points,
            CurrentPoint = player.Gacha.Points.GetValueOrDefault(gachaId),
            RequirePoint = limit.limitCount,
            MaxPoint = MostPoints(limit),
            RemainCount = targets.Length - gains.Cards.Count,
            BalloonText = "好きな1枚をえらべます！",
            TargetCards = [.. Grown(call, targets).Select(card => new GachaUpperLimitCard { CardDetail = card, CardNum = OwnedOf(player, card.MstCardId), CanReceive = !gains.Cards.Contains(card.MstCardId) })],
        };
    }

    /// <exception cref="Refusal">The card isn't among those on offer, was chosen before, or the points don't suffice.</exception>
    public static void PayPoints(Call call, int gachaId, int cardId)
    {
        var points = call.Player.Gacha.Points;
        // The order counts: limit is assigned once the first test has passed, and the last one
        // needs it. Each target can be chosen a single time, which is what MostPoints reckons
        // with.
        if (MasterUtil.Find<MstGachaUpperLimitTypes>(gachaId) is not { } limit || !TargetsOf(gachaId).Contains(cardId)
            || GainsOf(call.Player, gachaId).Cards.Contains(cardId) || points.GetValueOrDefault(gachaId) < limit.limitCount)
        {
            throw new Refusal(RvbExceptionCode.GACHA_CONDITION_ERROR, "このカードとは、いまは交換できません");
        }
        // Price and choice are noted together; without the second, the same card could be chosen
        // again. Adding the card to the player is left to the caller.
        points[gachaId] -= limit.limitCount;
        GainsOf(call.Player, gachaId).Cards.Add(cardId);
    }

    /// <summary>
    /// Table order matters: Describe hands out the first three ids as the normal, SR and SSR
    /// ticket.
    /// </summary>
    private static int[] TicketsOf(int gachaId) => [.. MasterUtil.GetTable<MstItemGachaTickets>().Where(ticket => ticket.mstGachaId == gachaId).Select(ticket => ticket.id)];

    /// <summary>
    /// Having one kind of ticket is enough. A gacha that takes no tickets never lacks them, so it
    /// isn't moved back in Offers.
    /// </summary>
    private static bool LacksTickets(Player player, int gachaId) =>
        TicketsOf(gachaId) is { Length: > 0 } tickets && tickets.All(id => player.Count(ItemType.GachaTicket, id) == 0);

    private static Period PeriodOf(MstGachas gacha) => Period.Of(gacha.startAt, gacha.endAt);

    private static bool IsOpen(MstGachas gacha, DateTime now) => PeriodOf(gacha).Includes(now);

    /// <summary>
    /// Gains are looked up by id and start of the gacha, while the balance in Points has the id
    /// alone as its key.
    /// </summary>
    private static GachaGains GainsOf(Player player, int gachaId) => player.Gacha.Gains.Of(gachaId, MasterUtil.Get<MstGachas>(gachaId).startAt);

    /// <summary>As many as it takes to exchange all cards.</summary>
    private static int MostPoints(MstGachaUpperLimitTypes limit) => TargetsOf(limit.id).Length * limit.limitCount;

    /// <summary>The cards that points can be exchanged for: those that the gacha is about, or the best ones of all.</summary>
    private static int[] TargetsOf(int gachaId) => GachaRules.PickUpsOf(gachaId) is { Count: > 0 } pickups ? [.. BestFirst(pickups)]
        : [.. CardsOf(gachaId).Where(id => MasterUtil.Get<MstCards>(id).rarity == (int)RarityType.SSR)];

    /// <summary>
    /// Cards of equal rarity keep the order in which they came.
    /// </summary>
    private static IEnumerable<int> BestFirst(IEnumerable<int> cards) => cards.OrderByDescending(id => MasterUtil.Get<MstCards>(id).rarity);

    private static GachaInfoData Describe(Call call, MstGachas gacha)
    {
        var (period, pickups, isTutorial) = (PeriodOf(gacha), GachaRules.PickUpsOf(gacha.id), call.Player.IsTutorial);
        var tickets = TicketsOf(gacha.id);
        // The button filter reads as (id is TutorialButton) == isTutorial: in the tutorial that
        // one button is left, and for everyone else it alone is hidden. Without pick-ups, all
        // cards of the gacha are shown instead, best first. Ticket ids that don't exist become 0.
        return new()
        {
            Id = gacha.id,
            TimeLimitText = period.HasEnd ? $"{period.LastDay:M月d日}まで" : "",
            GachaIntroductionUrl = GachaPages.IntroductionOf(gacha.id),
            GachaPercentageUrl = GachaPages.PercentageOf(gacha.id),
            GachaButtonArray = [.. MasterUtil.GetTable<MstGachaDetails>()
                .Where(button => button.mstGachaId == gacha.id && button.id == TutorialButton == isTutorial)
                .Select(button => new GachaButtonData { Id = button.id, DayResetState = (int)StateOf(call.Player, button, call.Now) })],
            GachaPickUpCards = [.. Grown(call, BestFirst(pickups.Count > 0 ? pickups : CardsOf(gacha.id))).Select(card => PickUp(call.Player, card))],
            GachaPickUpType = (int)(pickups.Count > 0 ? GachaPickUpType.Normal : GachaPickUpType.None),
            UpperLimitData = isTutorial ? new() : PointsOf(call, gacha.id),
            CampaignType = gacha.campaignType,
            CampaignOpenState = (int)CampaignOpenState.Open,
            GachaNoticeInfoText = OfferOf(gacha.id).notice ?? "",
            GachaNormalTicketId = tickets.ElementAtOrDefault(0),
            GachaSrTicketId = tickets.ElementAtOrDefault(1),
            GachaSsrTicketId = tickets.ElementAtOrDefault(2),
        };
    }

    private static GachaPickUpCard PickUp(Player player, CardDetail card)
    {
        // Not every card needs a story; both ids are 0 without one.
        var story = MasterUtil.GetTable<MstCardStories>().FirstOrDefault(mst => mst.mstCardId == card.MstCardId);
        return new() { CardDetail = card, StoryId = story?.id ?? 0, AdvId = story?.advId ?? 0, CardNum = OwnedOf(player, card.MstCardId) };
    }

    private static int OwnedOf(Player player, int cardId) => player.Cards.Find(card => card.MstCardId == cardId) is { } owned ? 1 + owned.OverLimit : 0;

    /// <summary>Cards as strong as they can become.</summary>
    private static CardDetail[] Grown(Call call, IEnumerable<int> cards) => call.Player.Describe([.. cards.Select(id =>
    {
        // A card made up for display, which never joins player.Cards. The over-limit is set before
        // MaxLevel is read, so that level and experience are worked out for the finished card.
        var card = new OwnedCard { MstCardId = id };
        card.OverLimit = card.Mst.maxOverLimit;
        card.Exp = CardGrowth.ExpAt(card.MaxLevel, card.Mst.rarity);
        return card;
    })], call.Now);
}
