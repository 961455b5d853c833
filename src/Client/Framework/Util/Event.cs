namespace Util;

/// <summary>What screens want of events: the way there, and what a running one adds to cards.</summary>
public static class Event
{
    /// <summary>Switches to the screen of the event that is open.</summary>
    public static void ChangeSceneToEvent(Action<int, MainContentLinkerBase?, bool>? changeContent) =>
        changeContent?.Invoke((int)SceneDefine.ContentId.RaidEvent, null, true);

    public static bool IsRunning(MstEvents mst) => Date.Read(mst.startAt) <= Date.FixedTime && Date.FixedTime <= Date.Read(mst.endAt);

    /// <summary>A card's parameters with the bonus of the event that runs now, whatever others have promised for it.</summary>
    public static Card.Parameter GetCardParameter(CardDetail card) =>
        Card.GetParameterInEvent(card, card.SpecialEffectType == 0 ? 0 : GetRunningEventOf(card.MstCardId));

    private static int GetRunningEventOf(int mstCardId) =>
        MasterUtil.GetTable<MstSpecialEffectCards>().FirstOrDefault(row => row.mstCardId == mstCardId && MasterUtil.Find<MstEvents>(row.eventId) is { } its && IsRunning(its))?.eventId ?? 0;
}
