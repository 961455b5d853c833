/*
 * Plays queues of clips through AnimationManager on a door whose x position tells which clip is at
 * work and how far it has got. The constructor builds the door, its player and the clip set, and
 * moves the door into the active scene. Each test starts a queue, changes its State and runs
 * frames with Pass before it looks at the result. Callbacks write into _seen, so the order and
 * number of starts and ends can be compared.
 */
using Clubroom.Client.Media.Animation;
using Clubroom.Engine.Animation;
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Tests.Media;

public sealed class AnimModelTests : IDisposable
{
    private readonly SceneObject _door = new("Door");
    private readonly Particles _dust;
    private readonly AnimationSetData _set;
    private readonly List<string> _seen = [];

    public AnimModelTests()
    {
        var player = _door.Add<ClipPlayer>();
        // Each clip begins where the one before it ends (0 to 1, 1 to 3, 3 to 0), so a finished
        // queue leaves the door at 0 again.
        player.Clips = [Move("open", 0, 1), Move("shake", 1, 3), Move("close", 3, 0)];
        _dust = new SceneObject("Dust", _door).Add<Particles>();
        _dust.Effect = new() { Duration = 10 };
        _dust.Play();
        _set = new([.. player.Clips.Select(clip => new AnimationKey { Key = clip.Name, Player = player })]);
        _door.MoveTo(Scene.Active);
        ControllerBase.IsComponentEnabled = true;
    }

    private float Place => _door.Transform.Position.X;

    /// <summary>
    /// The manager and the component flag are static, so they are put back here or the next test
    /// would inherit them.
    /// </summary>
    public void Dispose()
    {
        _door.Destroy();
        AnimationManager.Reset();
        ControllerBase.IsComponentEnabled = false;
    }

    [Fact]
    public void Animations_follow_one_another_and_a_pause_holds_all_that_moves()
    {
        var queue = Queue();
        Pass(0.5f);
        queue.State = AnimModel.States.Pause;
        // The pause gets a few frames to take hold before place and dust are noted. Only from then
        // on must three seconds change nothing.
        Pass(0.1f);
        var (place, dust) = (Place, _dust.Time);
        Pass(3);
        Assert.InRange(place, 0.3f, 0.7f);
        Assert.Equal((place, dust), (Place, _dust.Time));
        Assert.Equal(["open?"], _seen);

        queue.State = AnimModel.States.Play;
        // About 2.5 seconds of clips are left, so four seconds finish the queue, while the dust
        // runs on and gains more than three.
        Pass(4);
        Assert.Equal(["open?", "open", "shake?", "shake", "close?", "close", "all"], _seen);
        Assert.Equal(0, Place, 0.01);
        Assert.True(_dust.Time > dust + 3);
    }

    [Fact]
    public void Skipped_a_queue_ends_at_once_in_its_last_pose()
    {
        var queue = Queue();
        Pass(0.5f);
        queue.State = AnimModel.States.Skip;
        Pass(0.1f);
        // One skip ends "open" alone: "shake" has started but not ended, so two more skips are
        // needed to reach "all".
        Assert.Equal(["open?", "open", "shake?"], _seen);

        queue.State = AnimModel.States.Skip;
        Pass(0.1f);
        queue.State = AnimModel.States.Skip;
        Pass(0.2f);
        Assert.Equal("all", _seen[^1]);
        Assert.Equal(0, Place, 0.01);
    }

    [Fact]
    public void What_a_skipped_animation_was_to_hide_stays_hidden_while_the_next_one_plays()
    {
        var lamp = new SceneObject("Lamp");
        lamp.MoveTo(Scene.Active);
        var player = lamp.Add<ClipPlayer>();
        player.Clips = [Move("shine", 0, 1), Move("fade", 1, 0)];
        var set = new AnimationSetData([
            new() { Key = "shine", Player = player },
            new() { Key = "fade", Player = player, PlayEndActive = false },
            new() { Key = "open", Player = _door.Get<ClipPlayer>() },
        ]);
        var queue = new AnimModel().Add("shine").Add("fade").Add("open", onStart: () => true);
        AnimationManager.Start(set, queue);
        Pass(0.5f);
        queue.State = AnimModel.States.Skip;
        // "fade" lasts a second, so it could not have ended by playing in this half second. The
        // lamp is off because the skip ran through "fade" as well and applied its PlayEndActive.
        Pass(0.5f);
        Assert.False(lamp.Active);
        lamp.Destroy();
    }

    [Fact]
    public void Skipped_a_clip_that_goes_round_leaves_its_object_to_whatever_comes_next()
    {
        var player = _door.Get<ClipPlayer>()!;
        player.Clips = [.. player.Clips, new("sway", 1, true, new NumberCurve("", "position.x", Curve.Lines((0, 1), (1, 2)))), Move("leave", 5, 9)];
        var set = new AnimationSetData([.. player.Clips.Select(clip => new AnimationKey { Key = clip.Name, Player = player })]);
        // At 0.5 the skip falls into "open", with the looping "sway" still to come; at 1.5 it
        // falls into "sway" itself. Either way the queue must complete within 0.1 seconds, and
        // "leave" must reach 9 without "sway" pulling the door back between 1 and 2.
        foreach (var skipAfter in new[] { 0.5f, 1.5f })
        {
            var skipped = new AnimModel().Add("open").Add("sway").OnComplete(() => Note("skipped"));
            AnimationManager.Start(set, skipped);
            Pass(skipAfter);
            skipped.State = AnimModel.States.Skip;
            Pass(0.1f);
            AnimationManager.Start(set, new AnimModel().Add("leave"));
            Pass(1.2f);
            Assert.Equal(9, Place, 0.01);
        }
        Assert.Equal(["skipped", "skipped"], _seen);
    }

    [Fact]
    public void What_replays_itself_for_ever_keeps_no_tap_waiting()
    {
        var queue = new AnimModel().Add("open", onComplete: () => AnimModel.States.Replay);
        AnimationManager.Start(_set, queue);
        Pass(0.5f);
        var (tap, firstRun) = (GameClock.Frame, queue.InstanceId);
        // Twenty refreshes last two seconds, so the one-second clip comes round after the tap,
        // which the changed InstanceId proves.
        for (var refresh = 0; refresh < 20; refresh++)
        {
            Pass(0.1f);
            AnimationManager.Start(_set, queue);
        }
        Assert.NotEqual(firstRun, queue.InstanceId);
        Assert.False(AnimationManager.IsAwaitedSince(tap));
    }

    [Fact]
    public void What_plays_for_ever_keeps_not_even_the_tap_waiting_that_began_it()
    {
        var (tap, turns) = (GameClock.Frame, 0);
        var queue = AnimModel.Endless("open", () => turns++);
        // Starting the same queue again must not restart its clip. If it did, a one-second clip
        // started anew every 0.1 seconds would never end and turns would stay 0.
        for (var refresh = 0; refresh < 30; refresh++)
        {
            AnimationManager.Start(_set, queue);
            Assert.False(AnimationManager.IsAwaitedSince(tap));
            Pass(0.1f);
        }
        Assert.InRange(turns, 2, 3);
    }

    private static Clip Move(string name, float from, float to) =>
        new(name, 1, false, new NumberCurve("", "position.x", Curve.Lines((0, from), (1, to))));

    private static void Pass(float seconds)
    {
        // The margin of 0.01 absorbs float error in the sum: Pass(0.1f) runs six frames, not a
        // seventh.
        for (var passed = 0f; passed < seconds - 0.01f; passed += 1 / 60f)
            GameLoop.Run(1 / 60.0);
    }

    private AnimModel Queue()
    {
        var queue = new AnimModel();
        // Note returns true, so each onComplete records its key and answers Play in one
        // expression. A key with a question mark is a start, one without is an end.
        foreach (var key in new[] { "open", "shake", "close" })
            queue.Add(key, onStart: () => Note($"{key}?"), onComplete: () => Note(key) ? AnimModel.States.Play : default);
        queue.OnComplete(() => Note("all"));
        AnimationManager.Start(_set, queue);
        return queue;
    }

    private bool Note(string what)
    {
        _seen.Add(what);
        return true;
    }
}
