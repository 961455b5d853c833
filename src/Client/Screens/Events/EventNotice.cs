namespace Clubroom.Client.Screens.Events;

public sealed class EventNoticeContentLinkerModel : MainContentLinkerBase
{
    public int EventId;
    public EventNoticeContents? ApiData;

    /// <summary>The notice could not be had.</summary>
    public bool IsEndEventNotice;
}
