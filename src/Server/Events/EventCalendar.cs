using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using MasterModel;
using static Define.Event;

namespace Clubroom.Server.Events;

/// <summary>An event as it stands at some time.</summary>
/// <param name="GoneAt">When nothing speaks of it any longer: the next one opens.</param>
internal sealed record EventTurn(MstEvents Mst, EventState State, Period Period, DateTime GoneAt)
{
    public int Id => Mst.id;

    public EventTypes Type => (EventTypes)Mst.eventType;

    public bool IsOpen => State is EventState.Opend;
}

/// <summary>The events take turns: at most one is open, and between two of them the last one tells its results and the next one is announced.</summary>
internal static class EventCalendar
{
    /// <summary>The events that players hear of: the open one, the announced one and the one that has ended, in this order.</summary>
    public static EventTurn[] At(DateTime now)
    {
        var all = MasterUtil.GetTable<MstEvents>().Select(mst => (Mst: mst, Period: Period.Of(mst.startAt, mst.endAt))).OrderBy(e => e.Period.Start).ToArray();
        var open = Array.FindAll(all, e => e.Period.Includes(now));
        return
        [
            .. open.Select(e => Turn(e, EventState.Opend)),
            .. all.Where(e => now < e.Period.Start && Period.Of(e.Mst.preStartAt, null).Start <= now).Select(e => Turn(e, EventState.Prestart)),
            .. all.Where(e => open.Length == 0 && e.Period.End < now).TakeLast(1).Select(e => Turn(e, EventState.End)),
        ];

        EventTurn Turn((MstEvents Mst, Period Period) e, EventState state) => new(
            e.Mst, state, e.Period, all.Select(other => other.Period.Start).Where(start => start > e.Period.Start).DefaultIfEmpty(e.Period.End).First());
    }

    public static EventTurn? OpenAt(DateTime now) => Array.Find(At(now), e => e.IsOpen);

    /// <summary>The event that a call names.</summary>
    /// <exception cref="Refusal">Nobody speaks of it now.</exception>
    public static EventTurn Find(int eventId, DateTime now) => Array.Find(At(now), e => e.Id == eventId) ?? throw Over();

    public static Refusal Over() => new(RvbExceptionCode.EVENT_EXPIRED, "イベントは終わりました");
}
