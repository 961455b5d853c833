using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using MasterModel;
using static Define.Card;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Server.Events;

/// <summary>The concerts of a raid appear by themselves: after a wave of every second practice, and once the story is over, the great one after some of them were cleared.</summary>
internal static class RaidConcerts
{
    public const int ConcertsBeforeSpecial = 3;

    private const int PracticesBetween = 2;

    private static readonly TimeSpan Stay = TimeSpan.FromMinutes(30), StayOfSpecial = TimeSpan.FromHours(1);

    /// <summary>A raid's story ends with a concert of its own; after it the players are free to play on.</summary>
    public static bool IsStoryOver(EventRound round) => round.Concerts.ClearedLevels.ContainsKey(Find(round, ConcertType.Scenario).id);

    public static AppearedConcert? OpenAt(EventRound round, DateTime now) =>
        round.Concerts.Appeared.Find(concert => concert.ConcertId == Find(round, ConcertType.Normal).id && concert.IsThere(now));

    /// <summary>Puts a concert behind a wave of a practice, if one is due.</summary>
    public static void Announce(EventTurn turn, EventRound round, PracticeData practice, DateTime now, Random random)
    {
        if (turn.Type is not EventTypes.RaidEvent)
            return;
        var open = OpenAt(round, now);
        (practice.IsAppearanceConcert, practice.ConcertRemainSeconds) = (open is not null, open?.SecondsLeft(now) ?? 0);
        if (++round.Concerts.Practices % PracticesBetween == 0 && open is null)
            practice.Waves[random.Next(1, practice.Waves.Length - 1)].AppearanceConcertId = Find(round, ConcertType.Normal).id;
    }

    /// <summary>
    /// What a practice has to know that goes on after a break. If the time of the concert that waited for it has run out, no
    /// seconds are left, and the client asks for a later wave; after the event's end, none appears any more.
    /// </summary>
    public static void Remind(EventRound round, PracticeData practice, DateTime now)
    {
        if (EventCalendar.OpenAt(now)?.Id != round.EventId)
        {
            practice.IsAppearanceConcert = false;
            Array.ForEach(practice.Waves, each => each.AppearanceConcertId = 0);
            return;
        }
        var waiting = round.Concerts.Appeared.Find(concert => concert.ConcertId == Find(round, ConcertType.Normal).id);
        practice.IsAppearanceConcert &= waiting is not null;
        practice.ConcertRemainSeconds = waiting?.SecondsLeft(now) ?? 0;
    }

    /// <summary>Names a later wave after which a concert appears, once the time of the one that waited is over.</summary>
    public static PracticeConcertLottery[] AnnounceLater(Call call, EventRound round, PracticeData practice, int wave)
    {
        var id = Find(round, ConcertType.Normal).id;
        if (EventCalendar.OpenAt(call.Now)?.Id != round.EventId || round.Concerts.Appeared.Find(concert => concert.ConcertId == id)?.SecondsLeft(call.Now) is not 0)
            return [];
        round.Concerts.Appeared.RemoveAll(concert => concert.ConcertId == id);
        practice.IsAppearanceConcert = false;
        // The first wave is the opening, and after the last one the practice is over.
        if (wave < 0 || wave >= practice.Waves.Length - 2)
            return [];
        var later = call.Desk.Chance.Next(wave + 1, practice.Waves.Length - 1);
        practice.Waves[later].AppearanceConcertId = id;
        return [new() { WaveNum = later, ConcertId = id }];
    }

    /// <summary>The concert that a practice has announced is there, once.</summary>
    /// <returns>Whether a wave had announced one.</returns>
    public static bool Open(Call call, EventRound round, PracticeData practice)
    {
        if (!Array.Exists(practice.Waves, wave => wave.AppearanceConcertId != 0))
            return false;
        Array.ForEach(practice.Waves, wave => wave.AppearanceConcertId = 0);
        Appear(call, round, Find(round, ConcertType.Normal), Stay);
        return practice.IsAppearanceConcert = true;
    }

    /// <returns>The great concert, if this cleared one has brought it. It would stand in the place of the one that ends the story, so that comes first.</returns>
    public static AppearedConcert? CountCleared(Call call, EventRound round) =>
        IsStoryOver(round) && ++round.Concerts.Cleared % ConcertsBeforeSpecial == 0 ? Appear(call, round, Find(round, ConcertType.SP), StayOfSpecial) : null;

    public static MstEventConcerts Find(EventRound round, ConcertType type) =>
        MasterUtil.GetFirst<MstEventConcerts>(concert => concert.mstEventChapterId == EventStages.ChapterOf(round.EventId).id && concert.eventConcertType == (int)type);

    /// <summary>It stays for a while, but no longer than its event.</summary>
    private static AppearedConcert Appear(Call call, EventRound round, MstEventConcerts concert, TimeSpan stay)
    {
        var season = round.Concerts;
        var level = Math.Min(season.ClearedLevels.GetValueOrDefault(concert.id) + 1, EventConcert.Levels(concert, EventTypes.RaidEvent));
        var end = EventRounds.TurnBegun(round.EventId, round.Start, call.Now).Period.End;
        var appeared = new AppearedConcert { ConcertId = concert.id, Level = level, Element = EventElements.Draw(call), Until = ClubTime.Earlier(call.Now + stay, end) };
        season.Appeared.RemoveAll(other => other.ConcertId == concert.id);
        season.Appeared.Add(appeared);
        // The first concert opens SP, and they stay open when it has gone.
        round.Stages.Concerts.TryAdd(concert.id, new() { IsAnnounced = true });
        return appeared;
    }
}

/// <summary>Draws the attributes of concerts.</summary>
internal static class EventElements
{
    public static AttributeType Draw(Call call) => (AttributeType)call.Desk.Chance.Next((int)AttributeType.Rhythm, (int)AttributeType.Harmony + 1);
}
