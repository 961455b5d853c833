/*
 * Changes between the title and the engine scene and reports how much memory stays behind. Run
 * first makes unmeasured changes so that what is loaded once is there already, then measures
 * before and after a further round. Change picks the scene by the number's parity, and Until lets
 * it settle.
 */
using Clubroom.Server;
using Clubroom.Walks;
using RvAppBase;

namespace Clubroom.Bench;

/// <summary>Goes back and forth between scenes full of pictures, and looks at what stays in memory.</summary>
internal static class SceneBench
{
    /// <summary>
    /// Even, like the 16 changes before, so both measurements are taken in the engine scene and
    /// compare like with like.
    /// </summary>
    private const int Changes = 20;

    public static void Run() => Visit.Begin(new() { Scene = R.Scenes.Engine.Name, Newcomers = PlayerSeed.Returning }, () =>
    {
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
    });

    private static void Change(int number)
    {
        var isTitle = number % 2 == 0;
        ControllerBase.ChangeScene(isTitle ? R.Scenes.Title : R.Scenes.Engine);
        Until(isTitle ? "TouchToStartImage" : "PauseButton");
    }

    private static void Until(string sight)
    {
        // Counts 60 frames in which the sight shows and no loading screen does. Other frames don't
        // count, but they don't start the count again either.
        for (var left = 60; left > 0; left -= Sight.Sees(sight) && !LoadingContentBehaviour.IsEnable ? 1 : 0)
        {
            Thread.Sleep(1);
            Visit.Time();
        }
    }

    /// <summary>
    /// Collects garbage first, so the heap figure holds what is still referenced. Both are bytes
    /// divided by 1024 * 1024.
    /// </summary>
    private static (double Heap, double All) Measure() => (GC.GetTotalMemory(forceFullCollection: true) / 1048576.0, Environment.WorkingSet / 1048576.0);
}
