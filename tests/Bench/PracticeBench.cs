/*
 * Times the opening of a practice and its frames by starting the game directly and drawing each
 * frame into a picture in memory. Run visits the practice once untimed, goes back to the engine
 * scene, and measures the second visit. Until and the measuring loop both advance the game through
 * GameLoop.Run and share one Picture and Renderer. Tell then sorts the times and reports the
 * middle and the slow end.
 */
using System.Diagnostics;
using Clubroom.Desktop;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Masters;
using Clubroom.Server;
using Clubroom.Walks;
using MasterModel;
using RvAppBase;
using SkiaSharp;

namespace Clubroom.Bench;

/// <summary>Opens a practice and times the frames of its waves, drawn by the processor alone.</summary>
internal static class PracticeBench
{
    /// <summary>
    /// In milliseconds, as the stopwatch's times are, whereas GameLoop.Run takes its step in
    /// seconds.
    /// </summary>
    private const double Frame = 1000 / 60.0;

    private static readonly SKSurface Picture = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
    private static readonly Renderer Renderer = new();

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("clubroom-bench-").FullName;
        // The content folder lies outside the data folder, so the deletion at the end leaves it
        // for later runs.
        Game.Start(new() { DataFolder = data, ContentFolder = Path.Combine(Path.GetTempPath(), "clubroom-content"), Scene = R.Scenes.Engine.Name, Newcomers = PlayerSeed.Returning });
        Until("PauseButton");
        // What has to be packed and downloaded first is no part of the way into a practice.
        ControllerBase.ChangeScene(R.Scenes.Practice);
        Until("Header");
        ControllerBase.ChangeScene(R.Scenes.Engine);
        Until("SpeedButton");

        var clock = Stopwatch.StartNew();
        ControllerBase.ChangeScene(R.Scenes.Practice);
        Until("CutinStartAnim");
        Report.Add("a practice opens", clock.Elapsed.TotalSeconds, "s", 1.5);
        Until("Header");

        // Nobody is here to close the page about the first fever.
        Util.HelpPopup.AddDisplayed([.. MasterUtil.GetTable<MstTutorialImages>().Select(page => page.id)], isEvent: false);
        var (times, fever) = (new List<double>(), new List<double>());
        while (!Sight.Sees("CheckHeader"))
        {
            // The same stopwatch has timed the opening, so it starts from zero for each frame.
            clock.Restart();
            // The game moves on by a sixtieth of a second however long the drawing takes, so slow
            // frames don't skip parts of the play.
            GameLoop.Run(1 / 60.0, () => Renderer.Draw(Picture));
            (Sight.Sees("EffectFever") ? fever : times).Add(clock.Elapsed.TotalMilliseconds);
        }
        Tell("a frame of a practice", times);
        Tell("a frame of its fever", fever);
        Directory.Delete(data, recursive: true);
    }

    /// <summary>
    /// Sorts the caller's list in place and needs at least one entry. With 300 times it reports
    /// those at index 150 and 297.
    /// </summary>
    private static void Tell(string what, List<double> times)
    {
        times.Sort();
        Report.Add(what, times[times.Count / 2], "ms", Frame);
        Report.Add("  the slowest 1 in 100", times[times.Count * 99 / 100], "ms", Frame);
    }

    private static void Until(string sight)
    {
        while (!Sight.Sees(sight) || !ControllerBase.IsComponentEnabled)
        {
            Thread.Sleep(1);
            GameLoop.Run(1 / 60.0, () => Renderer.Draw(Picture));
        }
    }
}
