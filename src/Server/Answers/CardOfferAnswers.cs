/*
 * Lets a player pick one card from an offer of a single rarity, either as a campaign present or
 * for an exchange ticket. In both cases OfferOf lists the cards and Hand gives the chosen one;
 * what differs is the entitlement, which IsDue checks for campaigns and Ticket for tickets.
 * NextTicket and StatusOf tell other screens what is waiting for the player.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Campaign;

namespace Clubroom.Server.Answers;

/// <summary>Cards that the player may choose: presents for beginners, and what exchange tickets buy.</summary>
internal sealed class CardOfferAnswers : AnswerFamily
{
    public CardOfferAnswers()
    {
        On(new CampaignSsrGet(), call => new() { Cards = OfferOf(call, (int)Define.Rarity.RarityType.SSR), AdvProfile = Reader(call) });
        On(new CampaignSsrReceivePost(), (call, choice) =>
        {
            var type = (SsrCampaignType)choice.SsrCampaignType;
            // The type is a plain cast from the request. A number that is neither campaign matches
            // no branch of IsDue and is refused here.
            if (!IsDue(call.Player, type))
                throw new Refusal(RvbExceptionCode.ApiException, "いまは受け取れません");
            var (card, items) = Hand(call, choice.MstCardId, (int)Define.Rarity.RarityType.SSR);
            // Marked only after Hand, so that a card that Hand refuses leaves the present open for
            // another choice.
            call.Player.TakenCampaigns.Add(type);
            return new() { CardDetail = card, Items = items };
        });
        On(new CardExchangeTicketmstExchangeTicketIdGet(), call => new() { Cards = OfferOf(call, Ticket(call).rarity), AdvProfile = Reader(call) });
        On(new CardExchangeTicketmstExchangeTicketIdReceivePost(), (call, choice) =>
        {
            var ticket = Ticket(call);
            var (card, items) = Hand(call, choice.MstCardId, ticket.rarity);
            // Paid after Hand, so a refused card costs no ticket; Ticket has already made sure
            // that the player has one. RestTicketNum is counted after this payment.
            call.Player.Pay(ItemType.CardExchangeTicket, ticket.id, 1, isReported: true);
            return new() { CardDetail = card, Items = items, RestTicketNum = call.Player.Count(ItemType.CardExchangeTicket, ticket.id) };
        });
    }

    /// <summary>The ticket that the home shows: of those that the player has, the one that ends first.</summary>
    public static MstItemCardExchangeTickets? NextTicket(Player player, DateTime now) => MasterUtil.GetTable<MstItemCardExchangeTickets>()
        .Where(ticket => player.Count(ItemType.CardExchangeTicket, ticket.id) > 0 && Period.Of(ticket.startAt, ticket.endAt).Includes(now))
        .OrderBy(ticket => ticket.endAt, StringComparer.Ordinal).FirstOrDefault();

    /// <summary>
    /// Looks at the Tutorial campaign alone. Once the tutorial is over, IsDue comes down to whether
    /// that present has been taken.
    /// </summary>
    public static SsrCampaignStatus StatusOf(Player player) =>
        player.IsTutorial ? SsrCampaignStatus.Unclear
        : IsDue(player, SsrCampaignType.Tutorial) ? SsrCampaignStatus.Clear
        : SsrCampaignStatus.Received;

    /// <summary>
    /// Each campaign can be taken once. The Tutorial present waits for the end of the tutorial, the
    /// Mission present for a beginner status of Clear.
    /// </summary>
    private static bool IsDue(Player player, SsrCampaignType type) => !player.TakenCampaigns.Contains(type)
        && (type == SsrCampaignType.Tutorial && !player.IsTutorial || type == SsrCampaignType.Mission && player.BeginnerStatus() is Define.BeginnerMission.Status.Clear);

    private static MstItemCardExchangeTickets Ticket(Call call)
    {
        var ticket = MasterUtil.Find<MstItemCardExchangeTickets>(call.Id());
        return ticket is not null && call.Player.Count(ItemType.CardExchangeTicket, ticket.id) > 0 && Period.Of(ticket.startAt, ticket.endAt).Includes(call.Now)
            ? ticket
            : throw new Refusal(RvbExceptionCode.ITEM_EXPIRED_CODE, "交換券がありません");
    }

    /// <summary>
    /// Cards are offered from their startAt on. Those that the player has stay in the list, marked
    /// by HasCard; for the others OverLimit is 0.
    /// </summary>
    private static CampaignCard[] OfferOf(Call call, int rarity) =>
        [.. MasterUtil.GetTable<MstCards>().Where(card => card.rarity == rarity && Period.Of(card.startAt, null).Includes(call.Now)).Select(card =>
        {
            var owned = call.Player.Cards.Find(own => own.MstCardId == card.id);
            return new CampaignCard { MstCardId = card.id, HasCard = owned is not null, OverLimit = owned?.OverLimit ?? 0 };
        })];

    private static (CardDetail Card, Item[] Items) Hand(Call call, int mstCardId, int rarity)
    {
        // Checks the choice against the same offer that the screen lists, so a card of another
        // rarity or one not yet released can't be asked for by its id.
        if (!Array.Exists(OfferOf(call, rarity), card => card.MstCardId == mstCardId))
            throw new Refusal(RvbExceptionCode.ApiException, "このカードはえらべません");
        // Must come before the lookup below, since First throws if the player doesn't have the
        // card. Pieces are passed on only if there are any, otherwise the list is empty.
        var gain = call.Player.AddCard(mstCardId, call.Now);
        return (call.Player.Describe(call.Player.Cards.First(card => card.MstCardId == mstCardId), call.Now), gain.Pieces.ItemNum > 0 ? [gain.Pieces] : []);
    }

    private static AdvProfile Reader(Call call) => new() { Name = call.Player.AdvName, Gender = call.Player.Gender };
}
