/*
 * Runs a draw from button to result over several calls, held together by player.Gacha.Open. Exec
 * checks the button, takes the payment, gives the cards through Take and stores the draw in Open.
 * The result calls only read Open, so they can be repeated, until the finish call or the home
 * screen clears it. Exchange also gives its card through Take, but pays with points and leaves
 * Open alone. Take is the one place here where a card reaches the player, and it writes the
 * history too.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using MasterModel;
using static Define.Gacha;

namespace Clubroom.Server.Answers;

/// <summary>
/// Draws cards. A draw is paid for, drawn and given in one call, so that nothing that happens later can lose a card; it stays
/// open until the player has seen it.
/// </summary>
internal sealed class GachaAnswers : AnswerFamily
{
    /// <summary>
    /// One limit for the whole history, whichever gachas the cards came from.
    /// </summary>
    private const int MostHistory = 100;

    public GachaAnswers()
    {
        On(new GachaGet(), call =>
        {
            TutorialRoad.Choose(call.Player, Define.TutorialDefine.TutorialProgressType.GachaRoot);
            return new()
            {
                GachaDatas = GachaCounter.Offers(call),
                AdvProfile = new() { Name = call.Player.AdvName, Gender = call.Player.Gender },
                GachaTickets = [.. call.Player.Items.Where(item => item.ItemType == (int)ItemType.GachaTicket)],
            };
        });
        // Each of the three routes accepts only its own kind of button. One that costs nothing
        // passes on the free route alone, even if its asset type is a ticket.
        On(new GachaExecPost(), (call, wish) => new() { GachaResults = Exec(call, wish.ButtonId, button => button.useAmount > 0 && !IsForTicket(button)) });
        On(new GachaTicketExecPost(), (call, wish) => new() { GachaResults = Exec(call, wish.ButtonId, button => button.useAmount > 0 && IsForTicket(button)) });
        On(new GachaFreeExecPost(), (call, wish) => new() { GachaResults = Exec(call, wish.ButtonId, button => button.useAmount == 0) });
        On(new GachaResultPost(), (call, _) => Fill(call, new GachaResultContents()));
        // Ticket runs before Fill, and both need an open draw; without one, either refuses in the
        // same way.
        On(new GachaTicketResultPost(), (call, _) => Fill(call, new GachaTicketResultContents { GachaTickets = Ticket(call) }));
        On(new GachaFreeResultPost(), (call, _) => Fill(call, new GachaFreeResultContents { GachaTickets = Ticket(call) }));
        On(new GachaFinishPost(), call => { call.Player.Gacha.Open = null; });
        On(new GachaUpperlimitExecPost(), Exchange);
        On(new GachaHistoryGet(), call => new() { GachaHistories = [.. call.Player.Gacha.History.Select(Describe)] });
    }

    private static bool IsForTicket(MstGachaDetails button) => button.useAssetType == (int)ItemType.GachaTicket;

    private static Refusal Over() => new(RvbExceptionCode.GACHA_EXPIRED_CODE, "このガチャは終わりました");

    private static GachaResultData[] Exec(Call call, int buttonId, Func<MstGachaDetails, bool> isMeant)
    {
        var (player, button) = (call.Player, MasterUtil.Find<MstGachaDetails>(buttonId));
        // An unknown button, the tutorial's button, one meant for another route and a closed gacha
        // all get the same refusal. This and the next check come before anything is changed.
        if (button is null || buttonId == GachaCounter.TutorialButton || !isMeant(button) || !GachaCounter.IsOpen(button.mstGachaId, call.Now))
            throw Over();
        if (GachaCounter.StateOf(player, button, call.Now) is not GachaButtonState.Normal)
            throw new Refusal(RvbExceptionCode.GACHA_CONDITION_ERROR, "このガチャは、いまはひけません");

        // Free and paid money are both charged as Money. Only tickets pass an asset id; everything
        // else pays with id 0. Paying comes before drawing, so if Pay throws, no card has been
        // given and no draw is open.
        if (button.useAmount > 0)
            player.Pay((ItemType)button.useAssetType is ItemType.FreeMoney or ItemType.Money ? ItemType.Money : (ItemType)button.useAssetType, IsForTicket(button) ? button.useAssetId : 0, button.useAmount);
        GachaCounter.Count(player, button, call.Now);
        // ToList makes Take run now and once for each card. Left lazy, every later pass over the
        // cards would give them again.
        var cards = GachaRules.Draw(button, call.Desk.Chance).Select(drawn => Take(call, button.mstGachaId, drawn.Card.id)).ToList();
        player.Gacha.Open = new() { GachaId = button.mstGachaId, ButtonId = buttonId, Cards = cards };
        // Counts cards and not draws: ten cards in one draw are ten deeds.
        foreach (var _ in cards)
            player.Do(Deed.DrawCard);
        return Show(call, player.Gacha.Open);
    }

    /// <summary>Gives a card to the player, and notes it in the history.</summary>
    public static DrawnCard Take(Call call, int gachaId, int cardId)
    {
        // The gain is copied into the DrawnCard, because results and history are shown later and
        // need what this very draw brought.
        var gain = call.Player.AddCard(cardId, call.Now);
        var card = new DrawnCard { GachaId = gachaId, MstCardId = cardId, OverLimit = gain.OverLimit, Pieces = gain.Pieces.ItemNum, DrawnAt = call.Now };
        var history = call.Player.Gacha.History;
        history.Insert(0, card);
        // Newest come first, so the cut falls on the oldest. With 101 entries it removes 1 from
        // index 100; with 40 it removes 0 from index 40, which does nothing.
        history.RemoveRange(Math.Min(history.Count, MostHistory), Math.Max(0, history.Count - MostHistory));
        return card;
    }

    /// <summary>
    /// Take has already added the cards, so First finds one for each. Two copies drawn together
    /// lead to the same owned card.
    /// </summary>
    private static GachaResultData[] Show(Call call, OpenDraw draw) => Show(call, draw, drawn => call.Player.Cards.First(card => card.MstCardId == drawn.MstCardId));

    public static GachaResultData[] Show(Call call, OpenDraw draw, Func<DrawnCard, OwnedCard> find)
    {
        var pickups = GachaRules.PickUpsOf(draw.GachaId);
        // Zip pairs by position, so Describe must return the cards in the order in which they were
        // given.
        var cards = call.Player.Describe([.. draw.Cards.Select(find)], call.Now);
        return [.. draw.Cards.Zip(cards, (drawn, card) => new GachaResultData
        {
            CardDetail = card,
            OverLimitItem = PiecesOf(drawn),
            IsPickUp = pickups.Contains(drawn.MstCardId),
            OverLimitNum = drawn.OverLimit,
        })];
    }

    private static Item PiecesOf(DrawnCard drawn) => drawn.Pieces > 0 ? Item.Create(1, (int)ItemType.CardPoint, drawn.Pieces) : new();

    private static OpenDraw OpenDrawOf(Call call) => call.Player.Gacha.Open ?? throw Over();

    private static T Fill<T>(Call call, T result) where T : GachaResultContents
    {
        var open = OpenDrawOf(call);
        result.GachaResults = Show(call, open);
        result.UpperLimitData = GachaCounter.PointsOf(call, open.GachaId);
        // Asks whether the same button could be used again, with the same two checks as Exec. It
        // doesn't look at whether the player can pay.
        result.CanPlay = GachaCounter.IsOpen(open.GachaId, call.Now)
            && GachaCounter.StateOf(call.Player, MasterUtil.Get<MstGachaDetails>(open.ButtonId), call.Now) is GachaButtonState.Normal;
        return result;
    }

    /// <summary>
    /// The count is read after the draw was paid for, so it is what remains. Buttons of other asset
    /// types give null.
    /// </summary>
    private static Item? Ticket(Call call) => MasterUtil.Get<MstGachaDetails>(OpenDrawOf(call).ButtonId) is var button && IsForTicket(button)
        ? Item.Create(button.useAssetId, button.useAssetType, call.Player.Count(ItemType.GachaTicket, button.useAssetId))
        : null;

    /// <summary>The player chooses a card for the points that draws have earned.</summary>
    private static GachaUpperlimitExecContents Exchange(Call call, GachaUpperlimitExecSchemaPost wish)
    {
        if (!GachaCounter.IsOpen(wish.MstGachaId, call.Now))
            throw Over();
        // Points are paid before the card is given, so if PayPoints throws, the player gets no
        // card.
        GachaCounter.PayPoints(call, wish.MstGachaId, wish.MstCardId);
        // This draw only serves to shape the reply. It isn't stored in Open, so the result calls
        // don't know of it.
        var draw = new OpenDraw { GachaId = wish.MstGachaId, Cards = [Take(call, wish.MstGachaId, wish.MstCardId)] };
        return new() { GachaResults = Show(call, draw), UpperLimitData = GachaCounter.PointsOf(call, wish.MstGachaId) };
    }

    private static GachaHistoryData Describe(DrawnCard drawn) => new()
    {
        CardId = drawn.MstCardId,
        OverLimitItem = PiecesOf(drawn),
        GachaTitle = GachaCounter.OfferOf(drawn.GachaId).title,
        ObtainTimeText = $"{drawn.DrawnAt:yyyy年M月d日 H:mm}",
    };
}
