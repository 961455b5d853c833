using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Event;

namespace Clubroom.Protocol.Rules;

/// <summary>What the students play in an event: as it goes on, some take up another instrument.</summary>
public static class EventInstruments
{
    /// <param name="reached">The progress of a raid event, the points of any other.</param>
    /// <returns>0 before the first; none if nothing says.</returns>
    public static int? Of(int charaId, int eventChapterId, EventTypes eventType, int reached) =>
        LastPlayed(eventType is EventTypes.RaidEvent ? OfRaids(charaId, eventChapterId) : OfTickets(charaId, eventChapterId), reached);

    /// <summary>What a student plays in an anniversary's music with so many points; 0 if nothing says.</summary>
    public static int OfAnniversary(int charaId, int annivMusicId, int eventPoint)
    {
        var chapter = MasterUtil.Get<MstAnnivEventProdConcertMusics>(annivMusicId).instrumentEventChapterId;
        return LastPlayed(OfTickets(charaId, chapter), eventPoint) is > 0 and var instrument
            ? instrument
            : LastPlayed(OfRaids(charaId, chapter), eventPoint) ?? 0;
    }

    private static IEnumerable<(int From, int Instrument)> OfRaids(int charaId, int chapter) =>
        MasterUtil.GetTable<MstEventCharacterPlayedInstruments>()
            .Where(mst => mst.mstCharacterId == charaId && mst.mstEventChapterId == chapter).Select(mst => (mst.progress, mst.mstInstrumentId));

    private static IEnumerable<(int From, int Instrument)> OfTickets(int charaId, int chapter) =>
        MasterUtil.GetTable<MstTicketEventPlayedInstruments>()
            .Where(mst => mst.mstCharacterId == charaId && mst.mstEventChapterId == chapter).Select(mst => (mst.eventPoint, mst.mstInstrumentId));

    /// <summary>The instrument from the highest start up to a value; none if there are no instruments at all.</summary>
    private static int? LastPlayed(IEnumerable<(int From, int Instrument)> instruments, int value)
    {
        var all = instruments.OrderBy(played => played.From).ToArray();
        return all.Length == 0 ? null : all.LastOrDefault(played => played.From <= value).Instrument;
    }
}
