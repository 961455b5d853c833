using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>So many of one thing, each for one of another of its kind.</summary>
internal class Offer
{
    public int Slot;
    public ItemType Kind;
    public int Given, Wanted;

    /// <summary>How many were offered, and how many are still there.</summary>
    public int Num, Left;

    /// <summary>Up to when other teachers have come by and taken some.</summary>
    public DateTime VisitedUntil;
}

/// <summary>What a teacher who is made up offers to one player, for some hours.</summary>
internal sealed class TeacherOffer : Offer
{
    public int TeacherId;
    public DateTime Since, Until;
}

/// <summary>One swap, as it is remembered.</summary>
internal sealed class Swap
{
    public int OtherId;
    public ItemType Kind;

    /// <summary>Seen from who made the offer.</summary>
    public int Given, Wanted;

    public int Num;
    public DateTime At;

    /// <summary>The player's own slot from which it was taken; 0 when the player has taken it from somebody else.</summary>
    public int Slot;
}

/// <summary>What a player offers to others, what others offer, and what has been swapped.</summary>
internal sealed class TradeBook
{
    public const int Slots = 3, MostOffered = 999, MostTakenADay = 50;
    private const int KeptHistory = 100;

    /// <summary>The player's own offers; a slot without one is empty.</summary>
    public List<Offer> Own = [];

    /// <summary>Those that are used up stay until their time is over, so that nobody offers without end.</summary>
    public List<TeacherOffer> Others = [];

    /// <summary>The newest first.</summary>
    public List<Swap> History = [];

    public DateOnly LastDay;
    public int TakenOnLastDay;

    /// <summary>A used-up offer waits to be collected.</summary>
    public bool HasUsedUp => Own.Exists(offer => offer.Left == 0);

    public int LeftToday(DateTime now) => MostTakenADay - (LastDay == ClubTime.DayOf(now) ? TakenOnLastDay : 0);

    public void CountTaken(int num, DateTime now) => (TakenOnLastDay, LastDay) = (MostTakenADay - LeftToday(now) + num, ClubTime.DayOf(now));

    /// <summary>The swaps that have taken what is gone of an offer of the player's own: the last ones in its slot.</summary>
    public IEnumerable<Swap> SwapsOf(Offer offer)
    {
        var gone = offer.Num - offer.Left;
        foreach (var swap in History.Where(swap => swap.Slot == offer.Slot))
        {
            if (gone <= 0)
                yield break;
            gone -= swap.Num;
            yield return swap;
        }
    }

    public void Remember(Offer offer, int otherId, int num, DateTime at, bool isOwn)
    {
        History.Insert(0, new() { OtherId = otherId, Kind = offer.Kind, Given = offer.Given, Wanted = offer.Wanted, Num = num, At = at, Slot = isOwn ? offer.Slot : 0 });
        History = [.. History.Take(KeptHistory)];
    }
}
