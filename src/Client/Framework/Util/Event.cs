using Clubroom.Client.Screens.Events;
using static Define.Event;

namespace Util;

/// <summary>What screens want of events: the way there, and what a running one adds to cards.</summary>
public static class Event
{
    /// <summary>Switches to the event that the server names first: to its notice as long as it is only announced. Without any, the event's screen says so.</summary>
    public static void ChangeSceneToEvent(Action<int, MainContentLinkerBase?, bool>? changeContent)
    {
        var first = HeaderInfo.UserStatus.OpenEvents.FirstOrDefault();
        if (first is { EventStatus: (int)EventState.Prestart })
            changeContent?.Invoke((int)SceneDefine.ContentId.EventNotice, new EventNoticeContentLinkerModel { EventId = first.EventId }, true);
        else
            changeContent?.Invoke((int)SceneDefine.ContentId.RaidEvent, new RaidEventLinker { EventId = first?.EventId ?? 0 }, true);
    }

    /// <summary>The event of which most is to be seen now, among those in one of these states; 0 for none.</summary>
    public static int GetCurrent(params EventState[] states) =>
        Array.Find(HeaderInfo.UserStatus.OpenEvents, e => states.Contains((EventState)e.EventStatus))?.EventId ?? 0;

    /// <summary>The first event that is open or announced; 0 for none.</summary>
    public static int GetOpenEventIdFirst(OpenEvents[] events) =>
        Array.Find(events, e => (EventState)e.EventStatus is EventState.Opend or EventState.Prestart)?.EventId ?? 0;

    /// <summary>Whether a prize is a story that the player has already.</summary>
    public static bool IsContainsReceivedStory(Clubroom.Protocol.Api.Item target, Clubroom.Protocol.Api.Item[] receivedStorys) =>
        (ItemType)target.ItemType is ItemType.EventMainStoryOpen or ItemType.EventExtraStoryOpen or ItemType.EventLessonStoryOpen
        && Array.Exists(receivedStorys, story => story.ItemId == target.ItemId && story.ItemType == target.ItemType);

    public static bool IsRunning(MstEvents mst) => Date.Read(mst.startAt) <= Date.FixedTime && Date.FixedTime <= Date.Read(mst.endAt);

    /// <summary>The event that runs now; 0 for none.</summary>
    public static int GetRunningId() => MasterUtil.GetTable<MstEvents>().FirstOrDefault(IsRunning)?.id ?? 0;

    /// <summary>A card's parameters with the bonus of the event that runs now, whatever others have promised for it.</summary>
    public static Card.Parameter GetCardParameter(CardDetail card) =>
        Card.GetParameterInEvent(card, card.SpecialEffectType == 0 ? 0 : GetRunningEventOf(card.MstCardId));

    private static int GetRunningEventOf(int mstCardId) =>
        MasterUtil.GetTable<MstSpecialEffectCards>().FirstOrDefault(row => row.mstCardId == mstCardId && MasterUtil.Find<MstEvents>(row.eventId) is { } its && IsRunning(its))?.eventId ?? 0;
}
