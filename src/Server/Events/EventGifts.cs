using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Events;

/// <summary>What the students of an event have been given of its keepsake, and what they do in return.</summary>
internal static class EventGifts
{
    /// <summary>After so many a student thanks the player in a scene of its own; after twice as many she has more to tell.</summary>
    public const int Needed = 10;

    public static int NextGoal(int given) => given < Needed ? Needed : 2 * Needed;

    /// <summary>The keepsake that can be given away now; none while no event runs.</summary>
    public static MstItemEventValentineChocolates? Running(DateTime now)
    {
        var running = EventCalendar.OpenAt(now)?.Id;
        return Array.Find(MasterUtil.GetTable<MstItemEventValentineChocolates>(), item => item.eventId == running);
    }

    /// <summary>Those who have something to say to it.</summary>
    public static int[] StudentsOf(int eventId) =>
        [.. MasterUtil.GetTable<MstEventCharacterGiftSerifs>().Where(line => line.eventId == eventId).Select(line => line.mstCharacterId).Distinct()];

    /// <summary>Whether a student has said this line to the player, in whichever round of the event. The notebook knows it for good.</summary>
    public static bool HasHeard(this Player player, MstEventCharacterGiftSerifs line) => player.HeardEventLines.Contains(line.id);

    /// <returns>Whether this has been enough for the first time, which brings her first line.</returns>
    public static bool GiveKeepsakes(this Player player, EventTurn turn, int student, int count)
    {
        var gifts = player.RoundOf(turn).Gifts;
        var before = gifts.GetValueOrDefault(student);
        gifts[student] = before + count;
        player.Do(Deed.GiveKeepsake, player.Deeds.GetValueOrDefault(Deed.GiveKeepsake) + count);
        if (before >= Needed || before + count < Needed)
            return false;
        player.HeardEventLines.Add(LinesOf(turn.Id, student)[0].id);
        return true;
    }

    /// <summary>Those who have been given enough for their second line and have not told it yet.</summary>
    public static int[] WaitingTalks(this Player player, EventTurn turn) =>
    [
        .. player.RoundOf(turn).Gifts
            .Where(gift => gift.Value >= 2 * Needed && LinesOf(turn.Id, gift.Key) is [_, var second, ..] && !player.HasHeard(second))
            .Select(gift => gift.Key),
    ];

    /// <summary>Those of some students who have had a second line waiting tell it now.</summary>
    public static MstEventCharacterGiftSerifs[] HearTalks(this Player player, EventTurn turn, IEnumerable<int> students)
    {
        var lines = player.WaitingTalks(turn).Intersect(students).Select(student => LinesOf(turn.Id, student)[1]).ToArray();
        player.HeardEventLines.UnionWith(lines.Select(line => line.id));
        return lines;
    }

    /// <summary>Once, the gifts of all rounds were counted together, and the lines followed from their number.</summary>
    public static void TakeOver(Player player, byte[] content)
    {
        foreach (var (eventId, gifts) in ApiJson.Read<FirstGifts>(content)!.EventGifts)
        {
            foreach (var (student, count) in gifts)
                player.HeardEventLines.UnionWith(LinesOf(eventId, student).Take(count / Needed).Select(line => line.id));
            if (EventCalendar.OpenAt(player.LastLoginAt) is { } turn && turn.Id == eventId)
                player.RoundOf(turn).Gifts = gifts;
        }
    }

    private static MstEventCharacterGiftSerifs[] LinesOf(int eventId, int student) =>
        Array.FindAll(MasterUtil.GetTable<MstEventCharacterGiftSerifs>(), line => line.eventId == eventId && line.mstCharacterId == student);

    private sealed class FirstGifts
    {
        public Dictionary<int, Dictionary<int, int>> EventGifts { get; set; } = [];
    }
}
