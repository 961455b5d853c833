using Clubroom.Protocol.Masters;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>What the students of an event have been given of its keepsake, and what they do in return.</summary>
internal static class EventGifts
{
    /// <summary>After so many a student thanks the player in a scene of its own; after twice as many she has more to tell.</summary>
    public const int Needed = 10;

    /// <summary>The keepsake that can be given away now; none while no event runs.</summary>
    public static MstItemEventValentineChocolates? Running(DateTime now)
    {
        var running = Missions.RunningEvent(now);
        return Array.Find(MasterUtil.GetTable<MstItemEventValentineChocolates>(), item => item.eventId == running);
    }

    /// <summary>Those who have something to say to it.</summary>
    public static int[] StudentsOf(int eventId) =>
        [.. MasterUtil.GetTable<MstEventCharacterGiftSerifs>().Where(line => line.eventId == eventId).Select(line => line.mstCharacterId).Distinct()];

    public static int CountOf(this Player player, int eventId, int student) => player.EventGifts.GetValueOrDefault(eventId)?.GetValueOrDefault(student) ?? 0;

    /// <summary>Whether the gifts have brought a line, the first of a student's or the second.</summary>
    public static bool HasHeard(this Player player, MstEventCharacterGiftSerifs line)
    {
        var isFirst = MasterUtil.GetFirst<MstEventCharacterGiftSerifs>(other => other.eventId == line.eventId && other.mstCharacterId == line.mstCharacterId).id == line.id;
        return player.CountOf(line.eventId, line.mstCharacterId) >= (isFirst ? Needed : 2 * Needed);
    }

    /// <returns>Whether this has been enough for the first time.</returns>
    public static bool GiveKeepsakes(this Player player, int eventId, int student, int count)
    {
        var before = player.CountOf(eventId, student);
        player.EventGifts.TryAdd(eventId, []);
        player.EventGifts[eventId][student] = before + count;
        return before < Needed && before + count >= Needed;
    }
}
