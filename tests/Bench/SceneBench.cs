using Clubroom.Desktop;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using Clubroom.Server;
using Clubroom.Walks;
using RvAppBase;
using SkiaSharp;

namespace Clubroom.Bench;

/// <summary>Goes back and forth between scenes full of pictures, and looks at what stays in memory.</summary>
internal static class SceneBench
{
    private const int Changes = 20;

    private static readonly SKSurface Picture = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
    private static readonly Renderer Renderer = new();

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("clubroom-bench-").FullName;
        Game.Start(new() { DataFolder = data, ContentFolder = Path.Combine(Path.GetTempPath(), "clubroom-content"), Scene = R.Scenes.Engine.Name, Newcomers = PlayerSeed.Returning });
        Until("PauseButton");
        for (var i = 0; i < 16; i++)
            Change(i);
        var before = Measure();
        for (var i = 0; i < Changes; i++)
            Change(i);
        var after = Measure();
        Report.Add($"memory of objects after {Changes} changes of scene", after.Heap - before.Heap, "MB more", 2);
        Report.Add("the whole program's", after.All - before.All, "MB more", 40);
        Report.Add("  and what it takes in all", after.All, "MB");
        Directory.Delete(data, recursive: true);
    }

    private static void Change(int number)
    {
        var isTitle = number % 2 == 0;
        ControllerBase.ChangeScene(isTitle ? R.Scenes.Title : R.Scenes.Engine);
        Until(isTitle ? "TouchToStartImage" : "PauseButton");
    }

    private static void Until(string sight)
    {
        for (var left = 60; left > 0; left -= Sight.Sees(sight) && !LoadingContentBehaviour.IsEnable ? 1 : 0)
        {
            Thread.Sleep(1);
            GameLoop.Run(1 / 60.0, () => Renderer.Draw(Picture));
        }
    }

    private static (double Heap, double All) Measure() => (GC.GetTotalMemory(forceFullCollection: true) / 1048576.0, Environment.WorkingSet / 1048576.0);
}
