/*
 * Answers the requests of the trading board: showing it, swapping, putting up, collecting and
 * taking back offers, and the history. The rules of trade lie with the player's own methods; the
 * handlers here call them and then describe the result. Handlers that change something do so first
 * and build the Board afterwards, so the answer shows the state after the change.
 */
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>The board on which players pin record items that they would swap.</summary>
internal sealed class TradeAnswers : AnswerFamily
{
    /// <summary>Stands for whoever has deleted their account.</summary>
    private const string Gone = "いなくなった先生";

    public TradeAnswers()
    {
        On(new TradeGet(), call => new() { TradeContent = Board(call) });
        On(new TradeDetailslotNumGet(), call =>
        {
            var offer = call.Player.OwnOffer(call.Id());
            return new()
            {
                TradeInfo = Describe(call.Player, call.Player.Id, call.Player.Name, offer),
                HistoryList = List(call, call.Player.Trades.SwapsOf(offer)),
            };
        });
        On(new TradeHistoryGet(), call => new() { HistoryList = List(call, call.Player.Trades.History) });
        On(new TradeExecPost(), (call, wish) =>
        {
            var num = call.Player.Take(wish, call.Desk.People, call.Now);
            // Fewer swaps than wished for may go through: a wish for 5 of which 3 succeed gives a
            // TradeNum of 3 and IsNotTrade true.
            return new() { IsNotTrade = num < wish.TradeNum, TradeNum = num, TradeContent = Board(call) };
        });
        On(new TradeSettingPost(), (call, wish) =>
        {
            call.Player.PutUp(wish, call.Now);
            return new() { TradeContent = Board(call) };
        });
        On(new TradeCompletePost(), (call, used) =>
        {
            call.Player.Collect(used.SlotNum, call.Now);
            return new() { TradeContent = Board(call) };
        });
        // Initializers run in the order written, so TakeBack comes before Board. Swapped round,
        // the board would be described before the offer is taken back.
        On(new TradeRemovePost(), (call, offer) => new() { RemoveItem = call.Player.TakeBack(offer.SlotNum, call.Now), TradeContent = Board(call) });
    }

    private static TradeContent Board(Call call)
    {
        var player = call.Player;
        // SettingList has an entry for each slot from 1 to TradeBook.Slots, in order. A slot
        // without an offer gets a blank entry with its number and empty items, so the list keeps
        // its length.
        return new()
        {
            TradeList = [.. player.OffersOfOthers(call.Desk.People, call.Now).Select(other => Describe(player, other.Id, other.Name, other.Offer))],
            SettingList = [.. Enumerable.Range(1, TradeBook.Slots).Select(slot => player.Trades.Own.Find(offer => offer.Slot == slot) is { } offer
                ? Describe(player, player.Id, player.Name, offer)
                : new() { UserId = player.Id, UserName = player.Name, SlotNum = slot, InItem = new(), OutItem = new() })],
            SkillCharacterItems = Held(player, ItemType.SkillCharacter),
            SkillInstrumentItems = Held(player, ItemType.SkillInstrument),
            TodayRemainTradeNum = player.Trades.LeftToday(call.Now),
        };
    }

    /// <summary>
    /// The player is the one looking, whereas userId and userName belong to whoever made the offer;
    /// the two differ for offers of others. OutItem is what the maker gives and InItem what the
    /// maker wants, also when somebody else looks.
    /// </summary>
    private static TradeInfo Describe(Player player, int userId, string userName, Offer offer) => new()
    {
        UserId = userId,
        UserName = userName,
        SlotNum = offer.Slot,
        OutItem = Have(player, offer.Kind, offer.Given),
        InItem = Have(player, offer.Kind, offer.Wanted),
        SubmitNum = offer.Num,
        RemainNum = offer.Left,
    };

    private static TradeHistory[] List(Call call, IEnumerable<Swap> swaps)
    {
        // Distinct is needed because ToDictionary throws on a repeated key, and one partner can
        // appear in several swaps. It also means each partner is looked up once. The sequence is
        // walked again below, so it must allow being enumerated twice.
        var names = swaps.Select(swap => swap.OtherId).Distinct().ToDictionary(id => id, id => call.Desk.People.Find(id)?.Player.Name ?? Gone);
        // IsSelf follows from the slot alone: slot 2 gives true, slot 0 gives false.
        return [.. swaps.Select(swap => new TradeHistory
        {
            UserId = swap.OtherId,
            UserName = names[swap.OtherId],
            OutItem = Have(call.Player, swap.Kind, swap.Given),
            InItem = Have(call.Player, swap.Kind, swap.Wanted),
            TradeNum = swap.Num,
            TradeAt = $"{swap.At:yyyy/MM/dd HH:mm}",
            IsSelf = swap.Slot > 0,
        })];
    }

    /// <summary>A thing with the number that the player holds now, whosever offer it is in.</summary>
    private static Item Have(Player player, ItemType kind, int id) => Item.Create(id, (int)kind, player.Count(kind, id));

    /// <summary>
    /// Sorting by id keeps the list in the same order however the items are stored.
    /// </summary>
    private static Item[] Held(Player player, ItemType kind) =>
        [.. player.Items.Where(item => item.ItemType == (int)kind).OrderBy(item => item.ItemId).Select(item => Item.Create(item.ItemId, item.ItemType, item.ItemNum))];
}
