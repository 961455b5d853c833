using System.Diagnostics;
using Clubroom.Desktop;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using RvAppBase;
using SkiaSharp;

namespace Clubroom.Bench;

/// <summary>
/// Times the way from the program's start to the moment when a tap starts the game, for a player who taps the splashes
/// away. The first start packs content and logs in anew; the second is what players wait for every day.
/// </summary>
internal static class StartBench
{
    private const string Child = "start";
    private const int Patience = 60;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("clubroom-start-").FullName;
        foreach (var start in new[] { "first start", "second start", "third start" })
        {
            var info = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
            if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
                info.ArgumentList.Add(typeof(StartBench).Assembly.Location);
            info.ArgumentList.Add(Child);
            info.ArgumentList.Add(folder);
            using var game = Process.Start(info)!;
            Console.Write($"{start}: {game.StandardOutput.ReadToEnd()}");
            game.WaitForExit();
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Plays one start, if this process was made for it.</summary>
    public static bool RunChild(string[] args)
    {
        if (args is not [Child, var folder])
            return false;
        Log.Written += (level, text, exception) =>
        {
            if (level == LogLevel.Error)
                Console.Error.WriteLine($"{text} {exception}");
        };
        Game.Start(new() { DataFolder = folder });
        var started = SinceStart();
        using var picture = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        var renderer = new Renderer();
        var (title, isTouchable, clock) = (0d, false, Stopwatch.StartNew());
        for (var last = clock.Elapsed; ;)
        {
            var now = clock.Elapsed;
            GameLoop.Run((now - last).TotalSeconds, () => renderer.Draw(picture));
            last = now;
            if (title == 0 && Scene.Active.Name == "title" && !LoadingContentBehaviour.IsEnable)
                title = SinceStart();
            var isShown = Find("TouchToStartImage") is { IsActive: true };
            if (isTouchable && !isShown)
                break;
            if (SinceStart() > Patience)
                throw new TimeoutException("The title did not get ready.");
            isTouchable = isShown;
            Tap(GameClock.Frame);
            Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, 1 / 60d - (clock.Elapsed - now).TotalSeconds)));
        }
        Console.WriteLine($"server and content {started:0.00} s, splashes from {title:0.00} s, a tap starts the game after {SinceStart():0.00} s");
        return true;
    }

    private static double SinceStart() => (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;

    private static SceneObject? Find(string name) =>
        Scene.Active.Roots.Concat(Scene.Persistent.Roots).SelectMany(root => root.Below()).FirstOrDefault(o => o.Name == name);

    /// <summary>An impatient player: a tap every few frames.</summary>
    private static void Tap(int frame)
    {
        RawInput.Move(new(Screen.Width / 2f, Screen.Height / 2f));
        if (frame % 10 == 0)
            RawInput.Press(MouseButton.Left);
        else if (frame % 10 == 3)
            RawInput.Release(MouseButton.Left);
    }
}
