using System.Diagnostics;
using Clubroom.Desktop;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Server;
using Clubroom.Walks;
using SkiaSharp;

namespace Clubroom.Bench;

/// <summary>Looks at one card after the other: from the tap to its popup.</summary>
internal static class CardBench
{
    private const int Looks = 12;

    private static readonly SKSurface Picture = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
    private static readonly Renderer Renderer = new();

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("clubroom-bench-").FullName;
        Game.Start(new() { DataFolder = data, ContentFolder = Path.Combine(Path.GetTempPath(), "clubroom-content"), Content = RvAppBase.SceneDefine.ContentId.CardEnhance, Newcomers = PlayerSeed.Plenty });
        Until(() => Sight.Sees("CloseHelpButton"));
        Tap("CloseHelpButton");
        Until(() => !Sight.Sees("CloseHelpButton"));
        Tap(" (_ClonePanel_0).ThumRoot");
        Until(() => Sight.Sees("LevelUpContents.MaxButton"));

        var times = new List<double>();
        for (var i = 0; i < Looks; i++)
        {
            var clock = Stopwatch.StartNew();
            Tap("CardThumbnail.ThumRoot");
            Until(() => Sight.Sees("CardDetailPopup.Toggle01"), andFree: false);
            times.Add(clock.Elapsed.TotalSeconds);
            Tap("CardDetailPopup.CloseButton");
            Until(() => !Sight.Sees("CardDetailPopup.Toggle01"));
            Tap("ButtonAllowTriangleRight");
        }
        Report.Add("from a tap on a card to its popup, the first time", times[0], "s", 0.3);
        times.Sort();
        Report.Add("  and usually", times[Looks / 2], "s", 0.3);
        Directory.Delete(data, recursive: true);
    }

    private static void Tap(string path)
    {
        Until(() => Sight.Sees(path));
        RawInput.Move(Sight.PlaceOf(Sight.Find(path)!));
        RawInput.Press(MouseButton.Left);
        RawInput.Release(MouseButton.Left);
    }

    /// <param name="andFree">Nothing moves any more, and the player can go on.</param>
    private static void Until(Func<bool> hasHappened, bool andFree = true)
    {
        do
            GameLoop.Run(1 / 60.0, () => Renderer.Draw(Picture));
        while (!hasHappened() || andFree && EventSystem.Current is { Module.IsLocked: true });
    }
}
