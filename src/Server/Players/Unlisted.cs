using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Events;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>
/// What a player has that no master table lists. Rows that somebody may hold end, they are never deleted; should one be
/// missing all the same, no room gets to see it, and it comes back with its row.
/// </summary>
internal sealed class Unlisted
{
    public List<OwnedCard> Cards = [];
    public List<OwnedItem> Items = [], EndedItems = [];
    public List<OwnedTitle> Titles = [];
    public List<EventRound> Events = [];
    public List<DrawnCard> Draws = [];
    public List<Offer> Offers = [];
    public List<Swap> Swaps = [];

    /// <summary>Parts what the tables list from what they don't. It is done once, when a player's file is read.</summary>
    public static void PutAside(Player player)
    {
        // Where the tables themselves are missing, they say nothing.
        if (MasterUtil.GetTable<MstCards>() is [])
            return;
        var aside = player.Unlisted;
        Part(ref player.Cards, ref aside.Cards, card => Lists<MstCards>(card.MstCardId));
        Part(ref player.Items, ref aside.Items, Util.Item.IsListed);
        Part(ref player.EndedItems, ref aside.EndedItems, Util.Item.IsListed);
        Part(ref player.Titles.Owned, ref aside.Titles, owned => Lists(owned.Title));
        Part(ref player.Events, ref aside.Events, round => Lists<MstEvents>(round.EventId));
        Part(ref player.Gacha.History, ref aside.Draws, draw => Lists<MstCards>(draw.MstCardId));
        Part(ref player.Trades.Own, ref aside.Offers, offer => Lists(offer.Kind, offer.Given, offer.Wanted));
        player.Trades.Others.RemoveAll(offer => !Lists(offer.Kind, offer.Given, offer.Wanted));
        Part(ref player.Trades.History, ref aside.Swaps, swap => Lists(swap.Kind, swap.Given, swap.Wanted));
        player.Box.IsChanged |= Part(ref player.Box.Presents, ref player.Box.UnlistedPresents, present => Util.Item.IsListed(present.Item))
            | Part(ref player.Box.History, ref player.Box.UnlistedHistory, present => Util.Item.IsListed(present.Item));
        player.Titles.Worn = [.. player.Titles.Worn.Where(Lists).DefaultIfEmpty(Title.First)];
    }

    /// <returns>Whether anything has changed places.</returns>
    private static bool Part<T>(ref List<T> held, ref List<T> aside, Predicate<T> isListed)
    {
        if (held.TrueForAll(isListed) && !aside.Exists(isListed))
            return false;
        var all = held.Concat(aside).ToLookup(thing => isListed(thing));
        (held, aside) = ([.. all[true]], [.. all[false]]);
        return true;
    }

    private static bool Lists<T>(int id) where T : class => MasterUtil.Find<T>(id) is not null;

    private static bool Lists(Title title) => Lists(title.Kind, title.ItemId);

    private static bool Lists(ItemType kind, params int[] ids) => Array.TrueForAll(ids, id => Util.Item.IsListed(Item.Create(id, (int)kind, 1)));
}
