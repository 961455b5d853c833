/*
 * Times the frames of a practice, a concert, an event's concert and a draw, each played through
 * Visit.Begin. Open goes into a scene once untimed, returns to the engine scene and times the
 * second entry, then hands over to the part's own steps; Finale does its own setup instead. The
 * steps drive the game themselves: each Visit.Time runs one frame and returns its milliseconds, so
 * nothing moves on unless a loop such as Until or Watch calls it. The collected times go to
 * Report.AddFrames, which sorts the list in place and needs at least one entry.
 */
using System.Diagnostics;
using Clubroom.Client.Play;
using Clubroom.Desktop;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server;
using Clubroom.Walks;
using MasterModel;
using RvAppBase;
using static Define.Event;

namespace Clubroom.Bench;

/// <summary>Opens a practice, a concert or a draw and times its frames, drawn by the processor alone.</summary>
internal static class PlayBench
{
    /// <summary>
    /// Milliseconds of one frame at sixty a second, about 16.7, which serves as the aim.
    /// </summary>
    private const double Frame = 1000 / 60.0;

    public static void Practice() => Open(R.Scenes.Practice, "Header", "CutinStartAnim", "a practice", () =>
    {
        Until("Header");
        // Nobody is here to close the page about the first fever.
        Util.HelpPopup.AddDisplayed([.. MasterUtil.GetTable<MstTutorialImages>().Select(page => page.id)], isEvent: false);
        var (times, fever) = (new List<double>(), new List<double>());
        // The sight is checked before the frame runs, so a frame counts as fever if the effect was
        // there when it began. Fever is kept apart because its frames have a line of their own in
        // the report.
        while (!Sight.Sees("CheckHeader"))
            (Sight.Sees("EffectFever") ? fever : times).Add(Visit.Time());
        Report.AddFrames("a frame of a practice", times, Frame);
        Report.AddFrames("a frame of its fever", fever, Frame);
    });

    public static void Concert() => Open(R.Scenes.Concert, "GUIRootSkipButton", "GUIRootSkipButton", "a concert", () =>
    {
        Report.AddFrames("a frame of a concert", Watch(() => !Sight.Sees("ScreenTapNext")), Frame);
        ControllerBase.ChangeScene(R.Scenes.Engine);
        Until("SpeedButton");
        // The size changes while the engine scene shows, so the concert is opened anew at the
        // larger one. Its aim below is two frames, about 33 ms.
        Screen.Set(1920, 1080);
        ControllerBase.ChangeScene(R.Scenes.Concert);
        Until("GUIRootSkipButton");
        Report.AddFrames("a frame of a concert, 1920 x 1080", Watch(() => !Sight.Sees("ScreenTapNext")), 2 * Frame);
    });

    /// <summary>An event's great concert: ten students in two rows, beams of light and an audience that waves.</summary>
    public static void Finale()
    {
        const int TicketEvent = 2, Finale = 202;
        var day = new DateTimeOffset(2026, 4, 16, 12, 0, 0, TimeSpan.FromHours(9));
        // The game's clock starts at noon of a fixed day and runs on with GameClock.RealTime. That
        // day lies after the event's Start given to the server below, whatever the machine's own
        // date.
        GameClock.Device = () => day.AddSeconds(GameClock.RealTime);
        Visit.Begin(new() { Scene = R.Scenes.Engine.Name, Newcomers = PlayerSeed.Returning }, () =>
        {
            Game.Server!.Conditions.FirstParts = $$"""{"Events":[{"EventId":{{TicketEvent}},"Start":"2026-04-13 05:00:00","Points":100000}]}""";
            Until("PauseButton");
            EventConcertLinkerModel? concert = null;
            ControllerBase._ApiBase!.Send(
                new TicketEventConcertProductionPlayPost().Body(new() { event_id = TicketEvent, concert_id = Finale, deck_id = 1, concert_level = 1, boost = 1 }),
                (TicketEventConcertProductionPlaySchema answer) => concert = new() { ConcertId = Finale, EventType = EventTypes.TicketEvent, StageElement = 1, TicketSpApiData = answer.contents! },
                error => throw new InvalidOperationException(error.message));
            // The answer comes through a callback while frames run, so waiting without running
            // them would not end. An error throws out of its callback instead of leaving this loop
            // to wait.
            while (concert is null)
                Visit.Time();
            ControllerBase.ChangeScene(R.Scenes.Practice, new PracticeLinker { EventConcertLinker = concert });
            Until("EventConcert.SkipButton");
            Report.AddFrames("a frame of an event's great concert", Watch(() => Sight.Sees("EventConcert.SkipButton")), Frame);
        });
    }

    public static void Draw() => Open(R.Scenes.GachaMotion, "Bell", "Bell", "a draw", () =>
    {
        // Without a current event system the comparison with true yields false, and the watch
        // ends.
        Report.AddFrames("a frame of the schoolyard, students come", Watch(() => EventSystem.Current?.Module.IsLocked == true), Frame);
        Tap("Flick");
        Report.AddFrames("a frame of the schoolyard, they walk on", Watch(() => !Sight.Sees("Line.Figures")), Frame);
        Report.AddFrames("a frame of the line of students", Watch(() => !Sight.Sees("StandardFlavour")), Frame);
        // The third card is a rare one.
        var times = new List<double>();
        // The frame runs in the loop's last clause, after the tap and the count. When the third
        // card's touch sight is seen, cards becomes 3, one more frame is timed, and the loop ends.
        for (var cards = 0; cards < 3; times.Add(Visit.Time()))
        {
            var isNamed = Sight.Sees("Still.Touch");
            cards += isNamed ? 1 : 0;
            if (isNamed || Sight.Sees("StandardFlavour"))
                Tap("TapPoint");
        }
        Report.AddFrames("a frame of the cards that arrive", times, Frame);
    });

    /// <summary>
    /// Takes two sights: whole tells that the untimed first visit is complete, first is where the
    /// clock stops on the second. For a practice they differ, since its cut-in comes before the
    /// header, and then() has to wait for the header itself.
    /// </summary>
    private static void Open(SceneId scene, string whole, string first, string name, Action then) => Visit.Begin(new() { Scene = R.Scenes.Engine.Name, Newcomers = PlayerSeed.Returning }, () =>
    {
        Until("PauseButton");
        // What has to be packed and downloaded first is no part of the way into a play.
        ControllerBase.ChangeScene(scene);
        Until(whole);
        ControllerBase.ChangeScene(R.Scenes.Engine);
        Until("SpeedButton");

        var start = Stopwatch.GetTimestamp();
        ControllerBase.ChangeScene(scene);
        Until(first);
        Report.Add($"{name} opens", Stopwatch.GetElapsedTime(start).TotalSeconds, "s", 1.5);
        then();
    });

    /// <summary>
    /// Asks before each frame, so a condition that is false at once gives an empty list, which
    /// Report.AddFrames can't take.
    /// </summary>
    private static List<double> Watch(Func<bool> goesOn)
    {
        var times = new List<double>();
        while (goesOn())
            times.Add(Visit.Time());
        return times;
    }

    /// <summary>
    /// Press and release each get a frame of their own, so the game meets the button held down in
    /// one and let go in the next. The sight has to be there already, as Find's result is used
    /// unchecked.
    /// </summary>
    private static void Tap(string sight)
    {
        var hand = new Hand();
        hand.MoveTo(Sight.PlaceOf(Sight.Find(sight)!));
        hand.Press();
        Visit.Time();
        hand.Release();
        Visit.Time();
    }

    /// <summary>
    /// Waits for the sight and for enabled components, as a scene can show its parts before it
    /// takes input. There is no time limit: an error that stops the game from getting there ends
    /// the process through Program's log handler.
    /// </summary>
    private static void Until(string sight)
    {
        while (!Sight.Sees(sight) || !ControllerBase.IsComponentEnabled)
        {
            // Leaves the processor to other threads for a moment, as loading may go on beside the
            // frames.
            Thread.Sleep(1);
            Visit.Time();
        }
    }
}
