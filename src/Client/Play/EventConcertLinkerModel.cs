using Clubroom.Client.Play.Concert;
using static Define.Event;

namespace Clubroom.Client.Play;

/// <summary>What an event's concert is played with, whatever its kind.</summary>
public sealed class EventConcertLinkerModel
{
    public int ConcertId;
    public EventConcertContents ApiData = new ConcertEventPlayContents();
    public EventTypes EventType = EventTypes.RaidEvent;

    /// <summary>The concert has appeared between two waves of a practice, which goes on afterwards.</summary>
    public bool IsPrevPractice;

    public int MotivationLevel, EventPoint, MusicId;
    public Item? UseBoostItem;
    public TicketEventData? TicketEventData;
    public int StageElement, CurrentScore, ConsumeSp, BoostRate = 1;

    /// <summary>The concerts that were cleared or given up: the practice has to know that they don't wait any more.</summary>
    public HashSet<int> ClearConcertIds = [];

    // Set by the practice's scene, which lends the concert its stages.
    public EventConcertTimelineController? ConcertTimeline;
    public AnnivConcertTimelineController? AnniversaryConcertTimeline;

    /// <summary>Called as soon as everything is there that the concert will show.</summary>
    public Action? OnLoaded;

    /// <summary>Goes back to the practice.</summary>
    public Action? BackPractice;

    /// <summary>Plays another concert in place of this one.</summary>
    public Action<EventConcertLinkerModel>? ReplayConcert;

    // Set by the concert.
    public Action? PlayConcert, ActionEnd;

    // The answers to the different calls that begin a concert.

    public ConcertEventReplayContents ReplayApiData
    {
        set => (ApiData, MotivationLevel, UseBoostItem, EventPoint, MusicId) = (value, value.MotivationLevel, value.EventPointBoostItems.FirstOrDefault(), value.EventPoint, value.MusicId);
    }

    public TicketEventConcertNormalPlayContents TicketNormalApiData { set => (ApiData, EventPoint) = (value, value.EventPoint); }

    public TicketEventConcertProductionPlayContents TicketSpApiData
    {
        set => (ApiData, MotivationLevel, UseBoostItem, EventPoint) = (value, value.MotivationLevel, value.EventPointBoostItems.FirstOrDefault(), value.EventPoint);
    }

    public AnniversaryEventConcertProductionPlayContents AnniversaryApiData
    {
        set => (ApiData, MotivationLevel, UseBoostItem, EventPoint, MusicId) = (value, value.MotivationLevel, value.EventPointBoostItems.FirstOrDefault(), value.EventPoint, value.MusicId);
    }
}
