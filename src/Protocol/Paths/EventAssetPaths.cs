/*
 * Decides, from the type in an event's master row, whether its paths and top screen use its own id
 * or that of the event it revives. Both factories pass two constructor calls to EventKinds.Create,
 * which reads the row and runs one of them; the new object then reads the same row again and keeps
 * it for its answers. Revivals get a RevivalTicketEvent from either factory, so a change to that
 * class can reach paths and top screen alike.
 */
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Event;

namespace Clubroom.Protocol.Paths;

/// <summary>Where an event's map and concerts lie; a revival uses those of the event that it revives.</summary>
public interface IEventAssetPath
{
    string EventStageMapPath { get; }
    string GetEventConcertTimelinePrefabPath(int memberNum, int stageType);
    string GetEventConcertTimelinePath(int memberNum, int stageType);
}

/// <summary>What sets the top screens of events apart.</summary>
public interface IEventTop
{
    bool IsShowRanking { get; }

    /// <summary>The event whose stories are listed.</summary>
    int JumpStoryTargetId { get; }
}

public sealed class DefaultEventAssetPath(int eventId) : IEventAssetPath
{
    private readonly MstEvents _event = MasterUtil.Get<MstEvents>(eventId);

    public string EventStageMapPath => Rpath.EventStageMap(_event.id);

    public string GetEventConcertTimelinePrefabPath(int memberNum, int stageType) =>
        Rpath.EventConcertTimelinePrefab(_event.id, memberNum, stageType);

    public string GetEventConcertTimelinePath(int memberNum, int stageType) =>
        Rpath.EventConcertTimeline(_event.id, memberNum, stageType);
}

public sealed class DefaultEventTop(int eventId) : IEventTop
{
    private readonly MstEvents _event = MasterUtil.Get<MstEvents>(eventId);

    public bool IsShowRanking => true;
    public int JumpStoryTargetId => _event.id;
}

public sealed class RevivalTicketEvent(int eventId) : IEventTop, IEventAssetPath
{
    /// <summary>
    /// The row is found by the revival's own id. The revived event's row isn't read here, only its
    /// id from revivalEventId.
    /// </summary>
    private readonly MstEvents _event = MasterUtil.Get<MstEvents>(eventId);

    public bool IsShowRanking => false;
    public int JumpStoryTargetId => _event.revivalEventId;
    public string EventStageMapPath => Rpath.EventStageMap(_event.revivalEventId);

    public string GetEventConcertTimelinePrefabPath(int memberNum, int stageType) =>
        Rpath.EventConcertTimelinePrefab(_event.revivalEventId, memberNum, stageType);

    public string GetEventConcertTimelinePath(int memberNum, int stageType) =>
        Rpath.EventConcertTimeline(_event.revivalEventId, memberNum, stageType);
}

public static class IEventAssetPathFactory
{
    /// <summary>
    /// The type argument has to be written out: the two lambdas return different classes, from
    /// which the compiler can't infer the interface.
    /// </summary>
    public static IEventAssetPath CreateEvent(int eventId) =>
        EventKinds.Create<IEventAssetPath>(eventId, id => new DefaultEventAssetPath(id), id => new RevivalTicketEvent(id));
}

public static class IEventTopFactory
{
    public static IEventTop CreateEvent(int eventId) =>
        EventKinds.Create<IEventTop>(eventId, id => new DefaultEventTop(id), id => new RevivalTicketEvent(id));
}

internal static class EventKinds
{
    /// <summary>
    /// Takes functions instead of finished objects so that only the chosen class is built and does
    /// its lookup.
    /// </summary>
    public static T Create<T>(int eventId, Func<int, T> original, Func<int, T> revival)
    {
        // The cast accepts any number, even one without a name in the enum; such a value is
        // stopped by the last arm, which throws.
        var type = (EventTypes)MasterUtil.Get<MstEvents>(eventId).eventType;
        return type switch
        {
            EventTypes.RaidEvent or EventTypes.TicketEvent or EventTypes.AnniversaryEvent => original(eventId),
            EventTypes.RevivalTicketEvent => revival(eventId),
            _ => throw new ArgumentException($"未定義のイベントタイプです ---> {type}"),
        };
    }
}
