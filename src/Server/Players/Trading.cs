using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>Swaps record items with other players and with teachers who are made up.</summary>
internal static class Trading
{
    private const int OffersAtATime = 24;

    /// <summary>What a teacher takes at once; of a large offer it may be a tenth.</summary>
    private const int FewAtOnce = 5;

    private const string Thanks = "とりかえっこの品";

    /// <summary>Lets a teacher take some of each offer for every hour that has passed. A clock that was set back takes nothing back.</summary>
    public static void ServeVisitors(this Player player, DateTime now)
    {
        foreach (var offer in player.Trades.Own)
            Serve(player, offer, now, (visitor, num, at) => player.Trades.Remember(offer, visitor.id, num, at, isOwn: true));
    }

    /// <summary>All that others offer now, accounts of this server and teachers who are made up; the player's friends come first.</summary>
    public static IEnumerable<(int Id, string Name, Offer Offer)> OffersOfOthers(this Player player, People people, DateTime now)
    {
        player.TurnOffers(now);
        var accounts = people.Accounts.Where(account => account.Id != player.Id).SelectMany(account =>
        {
            account.ServeVisitors(now);
            return account.Trades.Own.Select(offer => (account.Id, account.Name, Offer: offer));
        });
        var teachers = player.Trades.Others.Select(offer => (Id: offer.TeacherId, Name: MasterUtil.Get<Teacher>(offer.TeacherId).name, Offer: (Offer)offer));
        return teachers.Concat(accounts).Where(other => other.Offer.Left > 0).OrderByDescending(other => player.Friends.Friends.Contains(other.Id));
    }

    /// <summary>Takes as much of an offer as is wanted and possible.</summary>
    /// <returns>How many were swapped, perhaps none.</returns>
    public static int Take(this Player player, TradeExecSchemaPost wish, People people, DateTime now)
    {
        if (wish.TradeNum < 1 || wish is not { OutItem: { } given, InItem: { } wanted })
            throw new Refusal(RvbExceptionCode.ApiException, "交換できません");
        var (id, _, offer) = player.OffersOfOthers(people, now).FirstOrDefault(other => other.Id == wish.UserId && other.Offer.Slot == wish.SlotNum);
        if (offer is null || ((int)offer.Kind, offer.Given, (int)offer.Kind, offer.Wanted) != (given.ItemType, given.ItemId, wanted.ItemType, wanted.ItemId))
            throw new Refusal(RvbExceptionCode.TRADE_NOT_FOUND_CODE, "この品は、もうありません");

        int[] limits = [wish.TradeNum, offer.Left, player.Trades.LeftToday(now), player.Count(offer.Kind, offer.Wanted), player.RoomFor(offer.Kind, offer.Given)];
        if (limits.Min() is not (> 0 and var num))
            return 0;
        player.Exchange([Item.Create(offer.Wanted, (int)offer.Kind, 1)], [Item.Create(offer.Given, (int)offer.Kind, 1)], now, num);
        offer.Left -= num;
        player.Trades.CountTaken(num, now);
        player.Trades.Remember(offer, id, num, now, isOwn: false);
        if (people.Find(id) is { Teacher: null } owner)
            owner.Player.Trades.Remember(offer, player.Id, num, now, isOwn: true);
        return num;
    }

    /// <summary>Puts an offer into an empty slot; what is offered leaves the player's bag at once.</summary>
    public static void PutUp(this Player player, TradeSettingSchemaPost wish, DateTime now)
    {
        var own = player.Trades.Own;
        if (wish is not { OutItem: { } given, InItem: { } wanted }
            || wish.SlotNum is < 1 or > TradeBook.Slots || own.Exists(offer => offer.Slot == wish.SlotNum)
            || given.ItemType != wanted.ItemType || given.ItemId == wanted.ItemId
            || !Traded((ItemType)given.ItemType).Contains(given.ItemId) || !Traded((ItemType)wanted.ItemType).Contains(wanted.ItemId)
            || own.Exists(offer => ((int)offer.Kind, offer.Given) == (given.ItemType, given.ItemId))
            || wish.TradeNum is < 1 or > TradeBook.MostOffered)
        {
            throw new Refusal(RvbExceptionCode.ApiException, "この品は出せません");
        }
        var kind = (ItemType)given.ItemType;
        player.Pay(kind, given.ItemId, wish.TradeNum);
        own.Add(new() { Slot = wish.SlotNum, Kind = kind, Given = given.ItemId, Wanted = wanted.ItemId, Num = wish.TradeNum, Left = wish.TradeNum, VisitedUntil = now });
    }

    /// <summary>Collects what has come for an offer that is used up.</summary>
    public static void Collect(this Player player, int slot, DateTime now)
    {
        var offer = player.OwnOffer(slot);
        if (offer.Left > 0)
            throw new Refusal(RvbExceptionCode.ApiException, "まだ受け取れません");
        player.End(offer, now);
    }

    /// <summary>Takes an offer back, with all that has come for it.</summary>
    /// <returns>What is left of it.</returns>
    public static Item TakeBack(this Player player, int slot, DateTime now)
    {
        var offer = player.OwnOffer(slot);
        if (offer.Left == 0)
            throw new Refusal(RvbExceptionCode.TRADE_NOT_UNDO_CODE, "もう交換が終わっています");
        player.End(offer, now);
        return Item.Create(offer.Given, (int)offer.Kind, offer.Left);
    }

    public static Offer OwnOffer(this Player player, int slot) =>
        player.Trades.Own.Find(offer => offer.Slot == slot) ?? throw new Refusal(RvbExceptionCode.ApiException, "品を出していません");

    private static void End(this Player player, Offer offer, DateTime now)
    {
        player.Trades.Own.Remove(offer);
        foreach (var (id, num) in new[] { (offer.Given, offer.Left), (offer.Wanted, offer.Num - offer.Left) })
        {
            if (num > 0)
                player.GiveOrSend(Item.Create(id, (int)offer.Kind, num), Thanks, now);
        }
    }

    /// <summary>Takes down what has had its time, and lets others offer something in its place.</summary>
    private static void TurnOffers(this Player player, DateTime now)
    {
        var offers = player.Trades.Others;
        offers.RemoveAll(offer => now < offer.Since || now >= offer.Until || MasterUtil.Find<Teacher>(offer.TeacherId) is not { isBanned: 0 });
        foreach (var offer in offers)
            Serve(player, offer, now);

        var dice = People.Dice(player.Id, now, "offers");
        var teachers = MasterUtil.GetTable<Teacher>().Where(teacher => teacher.isBanned == 0 && !offers.Exists(offer => offer.TeacherId == teacher.id)).Select(teacher => teacher.id).ToArray();
        dice.Shuffle(teachers);
        foreach (var teacher in teachers.OrderByDescending(player.Friends.Friends.Contains).Take(OffersAtATime - offers.Count).ToArray())
            offers.Add(player.Imagine(teacher, dice, now));
    }

    /// <summary>Most ask for what the player has plenty of, some for what the player lacks.</summary>
    private static TeacherOffer Imagine(this Player player, int teacher, Random dice, DateTime now)
    {
        var kind = dice.Next(2) == 0 ? ItemType.SkillCharacter : ItemType.SkillInstrument;
        int[] things = [.. Traded(kind).OrderByDescending(id => player.Count(kind, id))];
        var wanted = dice.Next(4) > 0 ? dice.Next(things.Length / 2) : dice.Next(things.Length / 2, things.Length);
        var given = (wanted + dice.Next(1, things.Length)) % things.Length;
        var num = dice.Next(5, 31);
        return new()
        {
            TeacherId = teacher, Slot = dice.Next(1, TradeBook.Slots + 1), Kind = kind, Given = things[given], Wanted = things[wanted],
            Num = num, Left = num, Since = now, VisitedUntil = now, Until = now.AddMinutes(dice.Next(2 * 60, 10 * 60)),
        };
    }

    private static void Serve(Player player, Offer offer, DateTime now, Action<Teacher, int, DateTime>? remember = null)
    {
        while (offer.Left > 0 && offer.VisitedUntil.AddHours(1) <= now)
        {
            offer.VisitedUntil = offer.VisitedUntil.AddHours(1);
            var dice = People.Dice(player.Id, offer.VisitedUntil, $"visitor of {offer.Slot} {offer.Kind} {offer.Given}");
            var num = Math.Min(offer.Left, dice.Next(1, Math.Max(FewAtOnce, offer.Num / 10) + 1));
            offer.Left -= num;
            Teacher[] visitors = [.. MasterUtil.GetTable<Teacher>().Where(teacher => teacher.isBanned == 0)];
            remember?.Invoke(visitors[dice.Next(visitors.Length)], num, offer.VisitedUntil);
        }
    }

    /// <summary>The things of a kind that are swapped; none of a kind that isn't.</summary>
    private static IEnumerable<int> Traded(ItemType kind) => kind switch
    {
        ItemType.SkillCharacter => MasterUtil.GetTable<MstItemCardSkillCharacters>().Select(item => item.id),
        ItemType.SkillInstrument => MasterUtil.GetTable<MstItemCardSkillInstruments>().Select(item => item.id),
        _ => [],
    };
}
