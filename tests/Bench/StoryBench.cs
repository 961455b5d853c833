/*
 * Times how soon a story's first picture shows and how long a frame of its dialogue takes. Run
 * waits at the title, then opens stories one after the other through Open. RunFrame holds the game
 * to sixty frames a second, so that work between frames gets the time it would have on a real
 * screen.
 */
using System.Diagnostics;
using Clubroom.Client.Story;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using Clubroom.Server;
using Clubroom.Walks;
using RvAppBase;
using RvAppBase.Adv;
using static Define.Story;

namespace Clubroom.Bench;

/// <summary>Opens stories as often as a reader does in an evening, and watches two students talk.</summary>
internal static class StoryBench
{
    /// <summary>
    /// In seconds; Visit.Time gives milliseconds.
    /// </summary>
    private const double Frame = 1 / 60.0;

    public static void Run() => Visit.Begin(new() { Newcomers = PlayerSeed.Returning }, () =>
    {
        Until(() => Sight.Sees("TouchToStartImage"));
        for (var seconds = 0.0; seconds < 3; seconds += Frame)
            RunFrame();

        // Not reported: it bears the costs of the first story, so that the next line times another
        // story without them.
        Open(3);
        Report.Add("a story's first picture after the tap, at first", Open(2), "s", 0.7);
        // Opens stories 4 to 8 and takes the third fastest, the middle of five.
        Report.Add("  and when much has been seen already", Enumerable.Range(4, 5).Select(Open).Order().ElementAt(2), "s", 0.7);

        Open(2);
        var player = Scene.Active.GetAll<AdvBehaviour>().First();
        // Asks for the next step once a frame until the page is 3 or later, where the frames are
        // timed.
        Until(() =>
        {
            player.ExecNext(isForce: false);
            return player.CurrentPage >= 3;
        });
        Report.Add("a frame while two students breathe and speak", Report.Median(() => Visit.Time()), "ms", 8);
    });

    /// <returns>Seconds until the story's place shows.</returns>
    private static double Open(int id)
    {
        var start = Stopwatch.GetTimestamp();
        ControllerBase.ChangeScene(R.Scenes.Adv, new AdvLinker { StoryType = (int)StoryType.Main, StoryId = id, AdvId = id, NextSceneData = new(R.Scenes.Title, null) });
        // Either the screen button shows, or the stage does with loading over and the fade less
        // than half opaque. If FadeContent is missing the comparison is false, and the waiting
        // goes on.
        Until(() => Sight.Sees("Gui.ScreenButton") || (Sight.Sees("Stage") && !LoadingContentBehaviour.IsEnable && Scene.Active.Name == R.Scenes.Adv.Name && Sight.Find("FadeContent")?.Get<Image>()?.Colour.A < 0.5f));
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        // One more second of frames after the clock was read, so the story runs on a little before
        // the next is opened.
        for (var passed = 0.0; passed < 1; passed += Frame)
            RunFrame();
        return seconds;
    }

    private static void Until(Func<bool> condition)
    {
        while (!condition())
            RunFrame();
    }

    /// <summary>A frame of a screen that shows sixty a second.</summary>
    private static void RunFrame()
    {
        // A frame that took 6 ms is followed by a sleep of about 10.7 ms; one that took longer
        // than its share by none.
        if (Visit.Time() / 1000 is var used && used < Frame)
            Thread.Sleep(TimeSpan.FromSeconds(Frame - used));
    }
}
