using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using Clubroom.Desktop;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Server;
using Clubroom.Walks;
using RvAppBase;
using SkiaSharp;

namespace Clubroom.Bench;

/// <summary>Plays the game as a player does, drawn by the processor alone.</summary>
internal static class Visit
{
    /// <summary>What takes longer will never come: a screen has changed, and the measurement has to change with it.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    private static readonly Renderer Renderer = new();
    private static SKSurface? _picture;

    /// <summary>Starts the game with an empty data folder.</summary>
    public static void Begin(GameOptions options, Action then)
    {
        var data = Directory.CreateTempSubdirectory("clubroom-bench-").FullName;
        Game.Start(options with { DataFolder = data, ContentFolder = Path.Combine(Path.GetTempPath(), "clubroom-content") });
        then();
        Directory.Delete(data, recursive: true);
    }

    /// <summary>Opens a content of the main scene and closes its help.</summary>
    public static void Open(SceneDefine.ContentId content, PlayerSeed player, Action then) => Begin(new() { Content = content, Newcomers = player }, () =>
    {
        Until(() => Sight.Sees("CloseHelpButton"));
        Tap("CloseHelpButton");
        Until(() => !Sight.Sees("CloseHelpButton"));
        then();
    });

    public static void Tap(string path)
    {
        SceneObject? target = null;
        Until(() => Sight.Sees(path) && (target = Sight.FindForTap(path)) is not null && Sight.IsPartOf(Sight.WhatIsAt(Sight.PlaceOf(target)), target), condition: path);
        Tap(Sight.PlaceOf(target!));
    }

    public static void Tap(Vector2 place)
    {
        RawInput.Move(place);
        RawInput.Press(MouseButton.Left);
        RawInput.Release(MouseButton.Left);
        // Only then does what the tap has begun lock the next one out.
        Time();
        Time();
    }

    /// <param name="andFree">Nothing moves any more, and the player can go on.</param>
    public static void Until(Func<bool> hasHappened, bool andFree = true, [CallerArgumentExpression(nameof(hasHappened))] string condition = "")
    {
        var clock = Stopwatch.StartNew();
        do
        {
            if (clock.Elapsed > Patience)
                throw new TimeoutException($"Waited in vain for {condition}\n{Sight.Describe()}");
            Time();
        }
        while (!hasHappened() || andFree && EventSystem.Current is { Module.IsLocked: true });
    }

    /// <summary>Runs one frame.</summary>
    /// <returns>The milliseconds that it has taken.</returns>
    public static double Time()
    {
        if (_picture?.Canvas.DeviceClipBounds.Size != new SKSizeI(Screen.Width, Screen.Height))
            _picture = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        var start = Stopwatch.GetTimestamp();
        GameLoop.Run(1 / 60.0, () => Renderer.Draw(_picture));
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
