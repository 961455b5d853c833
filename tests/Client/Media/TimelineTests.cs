/*
 * Builds timelines from JSON and checks what their tracks do to a small stage: camera, moved
 * object, events, speed and faders. Create packs the text into a bundle, loads it as a
 * TimelineAsset and ties the model to the view's callbacker. Most tests pause the model and set
 * Time, which applies the tracks at once without a frame; the event test plays through the game
 * loop. Stopping a model must undo what its tracks did.
 */
using System.Globalization;
using System.Numerics;
using System.Text;
using Clubroom.Engine.Animation;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using RvAppBase.Timeline;

namespace Clubroom.Client.Tests.Media;

public sealed class TimelineTests : IDisposable
{
    private readonly SceneObject _stage = new("Stage");
    private readonly TimelineViewMono _view;
    private readonly List<string> _seen = [];

    public TimelineTests()
    {
        _view = _stage.Add<TimelineViewMono>();
        _view.Camera = New("Camera").Add<Camera>();
        (_view.Camera.OrthographicSize, _view.Camera.Transform.Position) = (5, new(0, 0, -10));
        // Left and Right are the targets that clips name by index, 0 and 1. Thing starts at the
        // origin, from which its moves are measured.
        var (left, right, thing) = (New("Left"), New("Right"), New("Thing"));
        (left.Transform.Position, right.Transform.Position) = (new(-4, 0, 0), new(4, 2, 0));
        (_view.Position, _view.Object) = ([left, right], [thing]);
        _stage.MoveTo(Scene.Active);
    }

    private Camera Camera => _view.Camera!;

    private Vector3 Thing => _view.Object[0].Transform.Position;

    public void Dispose()
    {
        _stage.Destroy();
        // The frames carry out what the destruction leaves for later. Tests here count the cameras
        // and search the roots of the scene, so nothing of this stage may linger.
        GameLoop.Run(0.1);
        GameLoop.Run(0.1);
    }

    [Fact]
    public void Scrubbed_to_and_fro_a_timeline_shows_the_same_for_the_same_time_and_leaves_everything_as_it_was()
    {
        var model = Create("""
            { "tracks": [
              { "type": "CameraMoveTrack", "clips": [{ "start": 0, "length": 2, "isFocus": true, "focusTarget": 1, "zoomValue": 1 }] },
              { "type": "CameraMoveTrack", "clips": [{ "start": 1, "length": 2, "zoomValue": 2 }] },
              { "type": "MoveObjectTrack", "clips": [{ "start": 0.5, "length": 1, "endPositionTarget": 0 }, { "start": 2, "length": 1, "endPositionTarget": 1 }] }
            ] }
            """);
        model.State = TimelineModel.States.Pause;
        var at = new Dictionary<float, string>();
        foreach (var time in new[] { 0, 0.5f, 1, 1.25f, 2, 2.5f, 2.9f })
            at[time] = Show(time);
        // Halfway to Right at (4, 2) the camera is at (2, 1), and half of zoom 1 makes size 5 into
        // 4.5. Thing is halfway to Left at (-4, 0).
        Assert.Equal("camera 2 1 of 4.5, thing -2 0", at[1]);
        // The focus clip ended at 2, so the camera is back at 0. The other clip is at three
        // quarters, which takes 1.5 off the size. Thing's second move is halfway from the origin,
        // not from Left, to (4, 2).
        Assert.Equal("camera 0 0 of 3.5, thing 2 1", at[2.5f]);
        // Backwards first, then in jumps: the picture may depend on the time alone, not on the way
        // there.
        foreach (var time in at.Keys.Reverse().Concat([2.9f, 0, 1.25f]))
            Assert.Equal(at[time], Show(time));

        // A camera that somebody else moves meanwhile stays where he has put it.
        Camera.Transform.Position += Vector3.UnitX;
        // At 1.25 the focus clip has moved the camera by (2.5, 1.25). Stopping takes off just
        // that, so the added 1 stays.
        model.State = TimelineModel.States.Stop;
        Assert.Equal("camera 1 0 of 5, thing 0 0", Describe());

        string Show(float time)
        {
            model.Time = time;
            return Describe();
        }
    }

    [Fact]
    public void Events_are_counted_through_timelines_inside_and_the_end_is_told_once()
    {
        var inner = Create("""{ "tracks": [{ "type": "EventTrack", "clips": [{ "start": 0, "length": 1, "eventType": 1 }, { "start": 1, "length": 1, "eventType": 1 }] }] }""").Asset!;
        var model = Create("""
            { "tracks": [
              { "type": "EventTrack", "clips": [{ "start": 0, "length": 0.5, "eventType": 1 }, { "start": 3, "length": 0.5, "eventType": 0 }] },
              { "type": "SubTimelineTrack", "clips": [{ "start": 1, "length": 1, "timelineAsset": "inner" }] }
            ] }
            """, inner);
        model.Callbacker!.OnEvent = (kind, count) => _seen.Add($"{kind}.{count}");
        model.OnCompleted = () => _seen.Add("end");
        model.State = TimelineModel.States.Play;
        Pass(6);
        // The number after the dot counts earlier events of the same kind. The outer timeline
        // gives 1.0, the inner one goes on with 1.1 and 1.2, and kind 0 has a count of its own.
        Assert.Equal(["1.0", "1.1", "1.2", "0.0", "end"], _seen);
        Assert.Equal((TimelineModel.States.Stop, 0), (model.State, model.Time));
        Assert.DoesNotContain(Scene.Active.Roots, root => root.Name.StartsWith("Timeline("));
    }

    [Fact]
    public void Overlapping_changes_of_speed_leave_the_speed_as_it_was()
    {
        var model = Create("""
            { "tracks": [
              { "type": "TimeScaleTrack", "clips": [{ "start": 0, "length": 2, "timeScale": 0.5 }] },
              { "type": "TimeScaleTrack", "clips": [{ "start": 1, "length": 2, "timeScale": 0.5 }] }
            ] }
            """);
        model.State = TimelineModel.States.Pause;
        // Overlapping factors multiply: at 1.5 both clips apply, 0.5 * 0.5 = 0.25. At 3, the very
        // end, the paused model still holds 0.5, and only Stop brings back 1.
        foreach (var (time, speed) in new[] { (0.5f, 0.5f), (1.5f, 0.25f), (2.5f, 0.5f), (3f, 0.5f) })
        {
            model.Time = time;
            Assert.Equal(speed, TimelineManager.TimeScale);
        }
        model.State = TimelineModel.States.Stop;
        Assert.Equal(1, TimelineManager.TimeScale);
    }

    [Fact]
    public void A_fader_covers_all_but_what_is_to_stay_visible()
    {
        var cover = new SceneObject("Cover");
        cover.Add<ClipPlayer>().Clips =
        [
            new("in", 1, false, new NumberCurve("", "scale", Curve.Linear)),
            new("out", 1, false, new NumberCurve("", "scale", Curve.Lines((0, 1), (1, 0)))),
        ];
        // A showTargets of 2 picks the second entry, Thing, and leaves the first on its layer.
        _view.ObjectList = [_view.Position[0], _view.Object[0]];
        var model = Create("""
            { "tracks": [{ "type": "FaderTrack", "clips": [
              { "start": 0, "length": 4, "faderPrefab": "cover", "startAnimationName": "in", "endAnimationName": "out", "showTargets": 2 }
            ] }] }
            """, cover);
        model.State = TimelineModel.States.Pause;
        // "in" grows from 0 during the first second and "out" shrinks during the last: at 3.75 it
        // has run for 0.75, which leaves 0.25. In between the cover stays at full size.
        foreach (var (time, size) in new[] { (0.5f, 0.5f), (2f, 1f), (3.75f, 0.25f) })
        {
            model.Time = time;
            var shown = Scene.Active.Roots.Last(root => root.Name.StartsWith("FaderMixer ") && root.IsAlive());
            Assert.Equal(size, shown.Transform.LocalScale.X, 0.001f);
            Assert.Equal(("Default", Constant.LAYERNAME, Constant.LAYERNAME), (_view.Position[0].Layer, _view.Object[0].Layer, shown.Layer));
        }
        // The fader brings a second camera, which must be gone one frame after the stop.
        Assert.Equal(2, Camera.All.Count);
        model.State = TimelineModel.States.Stop;
        GameLoop.Run(0.1);
        Assert.Equal("Default", _view.Object[0].Layer);
        Assert.Single(Camera.All);
    }

    [Fact]
    public void What_tracks_add_is_shared_by_its_key_and_stays_above_faders_until_it_goes()
    {
        var (scene, template, fader) = (_view.CreateCallbacker(), new SceneObject("Mark"), New("Fader").Add<Camera>());
        // Without a template nothing can be made; once the key exists, the template is no longer
        // needed and the same object comes back.
        Assert.Null(scene.InstantiateGameObject("mark", null));
        var mark = scene.InstantiateGameObject("mark", template)!;
        Assert.Same(mark, scene.InstantiateGameObject("mark", null));
        Assert.Equal("mark (Timeline)", mark.Name);

        TimelineCullingMaskManager.StartFader(fader, this);
        // While a fader runs, the mark is on the one layer that the fader's camera draws.
        Assert.Equal(fader.Layers!.Single(), mark.Layer);
        Assert.Contains("\t mark (Timeline) ---> 1", TimelineCullingMaskManager.DebugString);
        scene.DestroyGameObject("mark");
        TimelineCullingMaskManager.EndFader(this);
        Assert.DoesNotContain("\t mark (Timeline) ---> 1", TimelineCullingMaskManager.DebugString);

        var another = scene.InstantiateGameObject("mark", template);
        Assert.NotSame(mark, another);
        // Disposing the callbacker also removes objects whose key was never destroyed, though it
        // takes a frame.
        scene.Dispose();
        GameLoop.Run(0.1);
        Assert.False(another.IsAlive());
    }

    private static void Pass(float seconds)
    {
        // Float error may add a frame, which does no harm here: the six seconds asked for go well
        // beyond the 3.5 of the timeline.
        for (var passed = 0f; passed < seconds; passed += 0.1f)
            GameLoop.Run(0.1);
    }

    private SceneObject New(string name) => new(name, _stage);

    /// <summary>
    /// Two decimals hide float noise, and the invariant culture keeps the decimal point on every
    /// machine.
    /// </summary>
    private string Describe() => string.Create(CultureInfo.InvariantCulture,
        $"camera {Camera.Transform.Position.X:0.##} {Camera.Transform.Position.Y:0.##} of {Camera.OrthographicSize:0.##}, thing {Thing.X:0.##} {Thing.Y:0.##}");

    /// <param name="asset">What the timeline names, whatever the name.</param>
    private TimelineModel Create(string timeline, EngineObject? asset = null)
    {
        AnimationFiles.Register((_, _) => asset);
        using var bundle = Bundle.Open(Bundle.Write(new([], [new("t.playable", "timeline", "0")]), new Dictionary<string, byte[]> { ["0"] = Encoding.UTF8.GetBytes(timeline) }))!;
        // The asset is loaded before the bundle closes at the end of the method, and the model
        // works with it afterwards.
        return new(bundle.Load<TimelineAsset>("t.playable")!) { Callbacker = _view.CreateCallbacker() };
    }
}
