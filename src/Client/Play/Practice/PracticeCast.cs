using static Define.Event;

namespace Clubroom.Client.Play.Practice;

/// <summary>Who of a practice sits where when all of them play.</summary>
internal static class PracticeCast
{
    /// <summary>
    /// Every student once, stage characters first and whoever conducts before them. Among two cards of a student the better
    /// one counts; a conductor on her own gets the event's stage characters to conduct.
    /// </summary>
    public static PracticeDeckCharacter[] Sort(PracticeData data)
    {
        List<PracticeDeckCharacter> cast = [.. data.Characters.Where(student => student is { IsStageCharacter: true, Score: > 0 })];
        foreach (var student in data.Characters.Where(student => student.Score > 0))
        {
            var known = cast.FindIndex(other => other.CharacterId == student.CharacterId);
            if (known < 0)
                cast.Add(student);
            else if (!cast[known].IsStageCharacter && student.Score > cast[known].Score)
                cast[known] = student;
        }
        if (cast.Find(student => student.IsConductor) is not { } conductor)
            return [.. cast];
        cast.Remove(conductor);
        return [conductor, .. cast.Count > 0 ? cast : EventStageCharacters(data, conductor.CharacterId)];
    }

    /// <summary>The kind of event that a practice belongs to; none for one of the main story.</summary>
    public static EventTypes EventTypeOf(PracticeData data) =>
        (EventTypes)(MasterUtil.Find<MstEvents>(data.EventId)?.eventType ?? 0);

    private static IEnumerable<PracticeDeckCharacter> EventStageCharacters(PracticeData data, int conductorId) => MasterUtil.GetTable<MstEventStageCharacters>()
        .Where(mst => mst.eventId == data.EventId && mst.mstCharacterId != conductorId)
        .Select(mst => new PracticeDeckCharacter
        {
            CharacterId = mst.mstCharacterId,
            CostumeId = mst.costumeId,
            IsStageCharacter = true,
            InstrumentId = EventTypeOf(data) switch
            {
                EventTypes.RaidEvent => Util.Character.GetCharaPlayedMstInstrumentIdForEventProgress(mst.mstCharacterId, mst.mstEventChapterId, data.Progress),
                EventTypes.TicketEvent or EventTypes.AnniversaryEvent or EventTypes.RevivalTicketEvent =>
                    Util.Character.GetCharaPlayedMstInstrumentIdForTicketEvent(mst.mstCharacterId, mst.mstEventChapterId, data.Progress),
                _ => throw new InvalidOperationException("Undefined Event Type"),
            },
        });
}
