/*
 * Runs the gallery in a window, switches to one of its tabs and leaves it alone while processor
 * time and allocations are counted. A handler at the start of each frame steers this, since
 * Game.Run holds the calling method until the handler quits the app. The results are worked out
 * after that.
 */
using Clubroom.Client.Ui;
using Clubroom.Desktop;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Window;
using Clubroom.Walks;

namespace Clubroom.Bench;

/// <summary>Measures what a screen at rest takes of the processor, in a real window.</summary>
internal static class IdleBench
{
    /// <summary>Seconds until the runtime has compiled what runs in every frame once more, and better.</summary>
    private const double Settling = 20;
    private const double Measuring = 10;

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("clubroom-bench-").FullName;
        var (since, used, garbage) = (0d, TimeSpan.Zero, 0L);
        GameLoop.FrameBegins += () =>
        {
            // The variables mark the stage: since is 0 until the tab is on, and used is zero until
            // the first reading. So the readings follow after 20 seconds and the end after 30.
            if (since == 0 && Sight.Sees("Gallery") && Sight.Find("ScreenTab")?.Get<RvbToggle>() is { } tab && GameClock.Frame % 60 == 0)
                (tab.State, since) = (true, GameClock.RealTime);
            else if (used == TimeSpan.Zero && since > 0 && GameClock.RealTime - since > Settling)
                (used, garbage) = (Environment.CpuUsage.TotalTime, GC.GetTotalAllocatedBytes());
            else if (since > 0 && GameClock.RealTime - since > Settling + Measuring)
                App.Quit();
        };
        Game.Run(new() { DataFolder = data, Scene = "gallery" });
        // Processor time over elapsed time: 0.2 seconds used within 10 give 2 %.
        Report.Add("a screen at rest, of a processor core", (Environment.CpuUsage.TotalTime - used).TotalSeconds / Measuring * 100, "%", 2);
        Report.Add("the garbage that it makes in a second", (GC.GetTotalAllocatedBytes() - garbage) / Measuring / 1024, "KB", 100);
        Directory.Delete(data, recursive: true);
    }
}
