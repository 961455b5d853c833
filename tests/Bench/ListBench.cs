/*
 * Starts the game with the gallery, opens its tab of lists and times every frame while the card
 * list is scrolled slowly, fast and at random. Each timed step moves the list, runs one game frame
 * and draws it to a surface in memory. The three runs use the same list, each going on from where
 * the last one left it.
 */
using System.Diagnostics;
using Clubroom.Client.Ui;
using Clubroom.Client.Ui.Lists;
using Clubroom.Desktop;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Bench;

/// <summary>Scrolls the gallery's 1,000 cards from end to end, drawn by the processor alone.</summary>
internal static class ListBench
{
    private const double Frame = 1000 / 60.0;

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("clubroom-bench-").FullName;
        Game.Start(new() { DataFolder = data, Scene = "gallery" });
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        var renderer = new Renderer();
        var drawn = 0;
        void Draw() => GameLoop.Run(1 / 60.0, () => drawn += renderer.Draw(surface).Count > 0 ? 1 : 0);

        Draw();
        Find("ListsTab").Get<RvbToggle>()!.State = true;
        // The tab gets a second of game time before the list is looked up and timed.
        for (var i = 0; i < 60; i++)
            Draw();

        var list = Find("CardScroll").Get<RvbScroll>()!;
        // The position is a share of the scroll area, so dividing by its height turns 8 units a
        // frame into such a share.
        Time("a list of cards glides", 600, () => list.ScrollPosition += 8 / list.ScrollAreaSize.Y);
        Time("a list of cards is flung", 600, () => list.ScrollPosition += 60 / list.ScrollAreaSize.Y);
        // The fixed seed gives the same jumps in every run, which keeps results comparable.
        var random = new Random(1);
        Time("  all its panels change", 300, () => list.ScrollPosition = random.NextSingle());
        // Counted after the scrolling, so panels made on the way are included.
        Report.Add("  panels for its 1,000 cards", list.Content!.Owner.Children.Count, "");
        Directory.Delete(data, recursive: true);

        void Time(string title, int count, Action move)
        {
            var times = new List<double>();
            drawn = 0;
            for (var i = 0; i < count; i++)
            {
                var start = Stopwatch.GetTimestamp();
                move();
                Draw();
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            Report.AddFrames(title, times, Frame);
        }
    }

    /// <summary>
    /// Roots without such an object are passed over; First throws if none has it.
    /// </summary>
    private static SceneObject Find(string name) => Scene.Active.Roots.Select(root => root.Find(name)).First(found => found is not null)!;
}
