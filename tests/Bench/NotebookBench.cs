using Clubroom.Server;
using Clubroom.Walks;
using RvAppBase;

namespace Clubroom.Bench;

/// <summary>Leafs through the student notebook: the roster, each student's own page, and what is left of them afterwards.</summary>
internal static class NotebookBench
{
    private const double Frame = 1000 / 60.0;
    private const int Students = 12, Rounds = 3;

    /// <summary>How many frames it takes to turn to the next student.</summary>
    private const int Turn = 30;

    public static void Run() => Visit.Open(SceneDefine.ContentId.StudentNoteBook, PlayerSeed.Returning, () =>
    {
        // The first round downloads what the others show.
        Leaf("PagerAllowPrevAllow");
        Report.AddFrames("a frame while the roster turns", Leaf("PagerAllowPrevAllow"), Frame);
        Report.Add("  the slowest after a while of looking", TurnAfterRest(), "ms", 2 * Frame);
        Visit.Tap("StudentNotebookTopDrumroll");
        Visit.Until(() => Sight.Sees("GiftGiveButton"));
        Leaf("ButtonAllowTriangleRight");
        Report.AddFrames("a frame while a student's page turns", Leaf("ButtonAllowTriangleRight"), Frame);

        // What is kept for a while fills up first.
        var before = VisitAgain();
        Report.Add($"memory after {Rounds} more visits to all students", VisitAgain() - before, "MB more", 40);
    });

    /// <returns>The slowest frame of a usual turn.</returns>
    private static double TurnAfterRest()
    {
        const int restingFrames = 420, turns = 5;
        var slowest = new List<double>();
        for (var i = 0; i < turns; i++)
        {
            for (var frame = 0; frame < restingFrames; frame++)
                Visit.Time();
            Visit.Tap("PagerAllowPrevAllow");
            slowest.Add(Enumerable.Range(0, Turn).Max(_ => Visit.Time()));
        }
        slowest.Sort();
        return slowest[turns / 2];
    }

    /// <returns>The least that was in use after a visit: what is kept for a while comes and goes.</returns>
    private static double VisitAgain()
    {
        var least = double.MaxValue;
        for (var i = 0; i < Rounds; i++)
        {
            GoTo(SceneDefine.ContentId.StudentNoteBook);
            Visit.Tap("StudentNotebookTopDrumroll");
            Visit.Until(() => Sight.Sees("GiftGiveButton"));
            Leaf("ButtonAllowTriangleRight");
            GoTo(SceneDefine.ContentId.Mypage);
            least = Math.Min(least, Measure());
        }
        return least;
    }

    private static void GoTo(SceneDefine.ContentId content)
    {
        MainController.ChangeContent((int)content, null, isInitScene: true);
        Visit.Until(() => !MainController.IsChanging && Sight.Sees($"{content}.ContentRoot"));
    }

    /// <returns>How long each frame has taken.</returns>
    private static List<double> Leaf(string arrow)
    {
        var times = new List<double>();
        for (var i = 0; i < Students; i++)
        {
            Visit.Tap(arrow);
            for (var frames = 0; frames < Turn; frames++)
            {
                times.Add(Visit.Time());
                // Pictures are read meanwhile, as they are on a screen.
                Thread.Sleep(TimeSpan.FromMilliseconds(Math.Max(0, Frame - times[^1])));
            }
        }
        return times;
    }

    private static double Measure()
    {
        // Pictures go with their finalizers.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        return Environment.WorkingSet / 1048576.0;
    }
}
