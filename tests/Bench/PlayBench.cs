using System.Diagnostics;
using Clubroom.Desktop;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Masters;
using Clubroom.Server;
using Clubroom.Walks;
using MasterModel;
using RvAppBase;
using SkiaSharp;

namespace Clubroom.Bench;

/// <summary>Opens a practice, a concert or a draw and times its frames, drawn by the processor alone.</summary>
internal static class PlayBench
{
    private const double Frame = 1000 / 60.0;

    private static readonly Stopwatch Clock = new();
    private static readonly Renderer Renderer = new();
    private static SKSurface _picture = Sheet();

    public static void Practice() => Open(R.Scenes.Practice, "Header", "CutinStartAnim", "a practice", () =>
    {
        Until("Header");
        // Nobody is here to close the page about the first fever.
        Util.HelpPopup.AddDisplayed([.. MasterUtil.GetTable<MstTutorialImages>().Select(page => page.id)], isEvent: false);
        var (times, fever) = (new List<double>(), new List<double>());
        while (!Sight.Sees("CheckHeader"))
            (Sight.Sees("EffectFever") ? fever : times).Add(Time());
        Tell("a frame of a practice", times, Frame);
        Tell("a frame of its fever", fever, Frame);
    });

    public static void Concert() => Open(R.Scenes.Concert, "GUIRootSkipButton", "GUIRootSkipButton", "a concert", () =>
    {
        Tell("a frame of a concert", Watch(() => !Sight.Sees("ScreenTapNext")), Frame);
        ControllerBase.ChangeScene(R.Scenes.Engine);
        Until("SpeedButton");
        Screen.Set(1920, 1080);
        _picture = Sheet();
        ControllerBase.ChangeScene(R.Scenes.Concert);
        Until("GUIRootSkipButton");
        Tell("a frame of a concert, 1920 x 1080", Watch(() => !Sight.Sees("ScreenTapNext")), 2 * Frame);
    });

    public static void Draw() => Open(R.Scenes.GachaMotion, "Bell", "Bell", "a draw", () =>
    {
        Tell("a frame of the schoolyard, students come", Watch(() => EventSystem.Current?.Module.IsLocked == true), Frame);
        Tap("Flick");
        Tell("a frame of the schoolyard, they walk on", Watch(() => !Sight.Sees("Line.Figures")), Frame);
        Tell("a frame of the line of students", Watch(() => !Sight.Sees("StandardFlavour")), Frame);
    });

    private static void Open(SceneId scene, string whole, string first, string name, Action then)
    {
        var data = Directory.CreateTempSubdirectory("clubroom-bench-").FullName;
        Game.Start(new() { DataFolder = data, ContentFolder = Path.Combine(Path.GetTempPath(), "clubroom-content"), Scene = R.Scenes.Engine.Name, Newcomers = PlayerSeed.Returning });
        Until("PauseButton");
        // What has to be packed and downloaded first is no part of the way into a play.
        ControllerBase.ChangeScene(scene);
        Until(whole);
        ControllerBase.ChangeScene(R.Scenes.Engine);
        Until("SpeedButton");

        Clock.Restart();
        ControllerBase.ChangeScene(scene);
        Until(first);
        Report.Add($"{name} opens", Clock.Elapsed.TotalSeconds, "s", 1.5);
        then();
        Directory.Delete(data, recursive: true);
    }

    private static List<double> Watch(Func<bool> goesOn)
    {
        var times = new List<double>();
        while (goesOn())
            times.Add(Time());
        return times;
    }

    private static void Tap(string sight)
    {
        var hand = new Hand();
        hand.MoveTo(Sight.PlaceOf(Sight.Find(sight)!));
        hand.Press();
        Time();
        hand.Release();
        Time();
    }

    private static double Time()
    {
        Clock.Restart();
        GameLoop.Run(1 / 60.0, () => Renderer.Draw(_picture));
        return Clock.Elapsed.TotalMilliseconds;
    }

    private static void Tell(string what, List<double> times, double aim)
    {
        times.Sort();
        Report.Add(what, times[times.Count / 2], "ms", aim);
        Report.Add("  the slowest 1 in 100", times[times.Count * 99 / 100], "ms", aim);
    }

    private static void Until(string sight)
    {
        while (!Sight.Sees(sight) || !ControllerBase.IsComponentEnabled)
        {
            Thread.Sleep(1);
            GameLoop.Run(1 / 60.0, () => Renderer.Draw(_picture));
        }
    }

    private static SKSurface Sheet() => SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
}
