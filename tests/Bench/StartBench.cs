using System.Diagnostics;
using System.Globalization;
using Clubroom.Desktop;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Window;
using Clubroom.Server;
using Clubroom.Walks;
using RvAppBase;

namespace Clubroom.Bench;

/// <summary>Times the way from the start of the program to a title that takes taps, and from there to the home, in a real window.</summary>
internal static class StartBench
{
    public const string Once = "start-once";

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("clubroom-bench-").FullName;
        try
        {
            var first = Measure(data);
            Report.Add("first start: first picture", first[0], "s", 0.5);
            Report.Add("first start: the title takes taps", first[1], "s");
            var starts = Enumerable.Range(0, 5).Select(_ => Measure(data)).ToArray();
            Report.Add("second start: first picture", Middle(0), "s", 0.5);
            Report.Add("second start: the title takes taps", Middle(1), "s", 3);
            Report.Add("from the tap on the title to the home", Middle(2), "s", 1.5);

            double Middle(int stage) => starts.Select(start => start[stage]).Order().ElementAt(starts.Length / 2);
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    /// <summary>Plays one start with a player who taps splashes away and goes home, and prints when the stages were reached.</summary>
    public static void StartOnce(string data)
    {
        var seconds = new List<double>();
        GameLoop.FrameBegins += () =>
        {
            if (seconds.Count == 0 && GameClock.Frame > 1)
                seconds.Add(SinceStart());
            if (seconds.Count == 1 && Sight.Sees("TouchToStartImage") && EventSystem.Current is { Module.IsLocked: false })
            {
                seconds.Add(SinceStart());
                Tap();
            }
            else if (seconds.Count == 2 && Sight.Sees("GlobalMainMenuContent") && !LoadingContentBehaviour.IsEnable)
            {
                seconds.Add(SinceStart() - seconds[1]);
                Console.WriteLine(string.Join(' ', seconds.Select(s => s.ToString(CultureInfo.InvariantCulture))));
                App.Quit();
            }
            else if (Sight.Sees("SplashScreenTapButton") && GameClock.Frame % 10 == 0)
            {
                Tap();
            }
        };
        Game.Run(new() { DataFolder = data, Newcomers = PlayerSeed.Returning });
    }

    private static void Tap()
    {
        RawInput.Move(new(200));
        RawInput.Press(MouseButton.Left);
        RawInput.Release(MouseButton.Left);
    }

    private static double[] Measure(string data)
    {
        using var run = Self.Start(Once, data);
        var times = run.StandardOutput.ReadToEnd();
        return [.. times.Split(' ').Select(time => double.Parse(time, CultureInfo.InvariantCulture))];
    }

    private static double SinceStart() => (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;
}
