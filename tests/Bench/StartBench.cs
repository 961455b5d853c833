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

    /// <summary>How long a player looks at the title on the first day. Meanwhile the game packs what the next start shows.</summary>
    private const double FirstVisit = 10;

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("clubroom-bench-").FullName;
        try
        {
            // As ./play does.
            Game.PackBeginning(new() { DataFolder = data });
            var first = Measure(data, "first");
            Report.Add("first start: first picture", first[0], "s", 0.5);
            Report.Add("first start: the title takes taps", first[1], "s", 3.5);
            Add("second start", Measure(data));
            var later = Enumerable.Range(0, 5).Select(_ => Measure(data)).ToArray();
            Add("later starts", [.. Enumerable.Range(0, 3).Select(stage => later.Select(start => start[stage]).Order().ElementAt(later.Length / 2))]);
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }

        void Add(string name, double[] times)
        {
            Report.Add($"{name}: first picture", times[0], "s", 0.5);
            Report.Add($"{name}: the title takes taps", times[1], "s", 2.3);
            Report.Add($"{name}: from the tap to the home", times[2], "s", 1.5);
        }
    }

    /// <summary>Plays one start with a player who taps splashes away and goes home, and prints when the stages were reached.</summary>
    /// <param name="more">The data folder; after it "first" for who has enough of the title.</param>
    public static void StartOnce(string[] more)
    {
        var seconds = new List<double>();
        GameLoop.FrameBegins += () =>
        {
            if (seconds.Count == 0 && GameClock.Frame > 1)
            {
                seconds.Add(SinceStart());
            }
            else if (seconds.Count == 1 && Sight.Sees("TouchToStartImage") && EventSystem.Current is { Module.IsLocked: false })
            {
                seconds.Add(SinceStart());
                if (more.Length == 1)
                    Tap();
            }
            else if (seconds.Count == 2 && (more.Length > 1 ? SinceStart() > seconds[1] + FirstVisit : IsHome()))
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
        Game.Run(new() { DataFolder = more[0], Newcomers = PlayerSeed.Returning, PacksAhead = true });

        static bool IsHome() => Sight.Sees("GlobalMainMenuContent") && !LoadingContentBehaviour.IsEnable;
    }

    private static void Tap()
    {
        RawInput.Move(new(200));
        RawInput.Press(MouseButton.Left);
        RawInput.Release(MouseButton.Left);
    }

    private static double[] Measure(params string[] more)
    {
        using var run = Self.Start([Once, .. more]);
        var times = run.StandardOutput.ReadToEnd();
        return [.. times.Split(' ').Select(time => double.Parse(time, CultureInfo.InvariantCulture))];
    }

    private static double SinceStart() => (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;
}
