/*
 * Checks that OnApplicationManager passes focus and pause events on to the callbacks of that
 * event, and that both ways of removing them work.
 */
using Clubroom.Client.Platform;
using Clubroom.Engine.Window;

namespace Clubroom.Client.Tests.Platform;

public sealed class OnApplicationManagerTests : IDisposable
{
    private readonly List<string> _told = [];

    /// <summary>
    /// The callbacks are static and would otherwise hear the events of later tests.
    /// </summary>
    public void Dispose() => OnApplicationManager.RemoveAll();

    [Fact]
    public void Callbacks_are_told_of_their_event_until_they_are_removed()
    {
        void Note(AppStatus status) => _told.Add($"note {status}");
        OnApplicationManager.AddCallback(AppEvent.Focus, status => _told.Add($"focus {status}"));
        OnApplicationManager.AddCallback(AppEvent.Pause, Note);
        OnApplicationManager.AddCallback(AppEvent.Pause, Note);

        App.ReportFocus(false);
        App.ReportFocus(true);
        App.ReportPause(true);
        // Note was added twice and is told twice of the first pause. This takes away one of the
        // two, so the next event is noted once; the Remove without a callback takes the rest.
        OnApplicationManager.Remove(AppEvent.Pause, Note);
        App.ReportPause(false);
        OnApplicationManager.Remove(AppEvent.Pause);
        App.ReportPause(true);
        Assert.Equal(["focus Stop", "focus Play", "note Stop", "note Stop", "note Play"], _told);
    }
}
