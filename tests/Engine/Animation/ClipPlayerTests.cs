/*
 * Checks that clips move the properties their curves name, that layers and weights blend, and that
 * curves give the right value between keys. Create packs a clip's JSON into a bundle in memory,
 * loads it and hands it to a player whose object has one child with a Probe. Tests then either let
 * the game loop play the clip, or set a state's time by hand and call Sample, which applies the
 * values at once.
 */
using System.Numerics;
using System.Text;
using Clubroom.Engine.Animation;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Tests.Animation;

public sealed class ClipPlayerTests
{
    private const string Folder = "Assets/Clips/";

    [Fact]
    public void A_clip_from_a_file_moves_whatever_it_names_and_stays_at_its_end()
    {
        // A curve's name is the object, a colon and the property; nothing before the colon means
        // the player's own object. A component may be named, as in "Probe.Count", or left out, as
        // in "Word".
        var (player, child) = Create("""
            { "length": 1, "curves": {
              ":alpha": [[0, 0], [1, 1]],
              "Child:position": [[0, [0, 10]], [1, [100, 10]]],
              "Child:rotation": [[0, 0], [1, 90]],
              "Child:active": [[0, false], [0.5, true]],
              "Child:Probe.Count": [[0, 1], [1, 3]],
              "Child:Area.width": [[0, 0], [1, 8]],
              "Child:colour": [[0, "#000000"], [1, "#FF0000"]],
              "Child:Word": [[0, "one"], [0.5, "two"]] } }
            """);
        // The position curve gives only x and y, so the 7 in z has to survive.
        child.Transform.LocalPosition = new(0, 0, 7);
        Assert.True(player.Play("move"));
        // Five runs of 0.1 reach the middle of the clip. Numbers lie halfway there, such as a
        // count of 2 between 1 and 3, while the switch and the word change at their keys.
        for (var i = 0; i < 5; i++)
            GameLoop.Run(0.1);

        var probe = child.Get<Probe>()!;
        Assert.Equal(0.5f, player.Owner.Get<CanvasGroup>()!.Alpha, 1e-5);
        Assert.True(Vector3.Distance(new(50, 10, 7), child.Transform.LocalPosition) < 1e-3);
        Assert.Equal(45, child.Transform.Angle, 1e-3);
        Assert.True(child.Active);
        Assert.Equal((2, "two", 4f), (probe.Count, probe.Word, probe.Area.Width));
        Assert.Equal(0.5f, probe.Colour.R, 1e-5);

        // Brings the time to 1.1, past the length of 1, where the last keys hold and the clip
        // ends.
        for (var i = 0; i < 6; i++)
            GameLoop.Run(0.1);
        Assert.False(player.IsPlaying);
        Assert.Equal((3, 100f), (probe.Count, child.Transform.LocalPosition.X));

        // A clip that has ended no longer writes, so a position set afterwards stays.
        child.Transform.LocalPosition = default;
        GameLoop.Run(0.1);
        Assert.Equal(default, child.Transform.LocalPosition);
    }

    [Fact]
    public void The_higher_layer_wins_each_property_and_leaves_lower_ones_what_it_does_not_move()
    {
        var (player, child) = Create("""{ "curves": { "Child:position": [[0, [1, 1]], [1, [1, 1]]] } }""");
        // Moves x alone, so y must keep coming from the lower layer.
        var over = player.Add(new Clip("over", 1, false, new NumberCurve("Child", "position.x", Curve.Constant(5))));
        over.Layer = 97;
        player.Play("move");
        player.Play("over");
        player.Sample();
        Assert.Equal(new Vector3(5, 1, 0), child.Transform.LocalPosition);

        // A weight of 0.25 goes a quarter of the way from the lower layer's value to this one's: 1
        // + (5 - 1) * 0.25 = 2.
        over.Weight = 0.25f;
        player.Sample();
        Assert.Equal(new Vector3(2, 1, 0), child.Transform.LocalPosition);

        player.Stop("over");
        player.Sample();
        Assert.Equal(new Vector3(1, 1, 0), child.Transform.LocalPosition);
    }

    [Fact]
    public void A_clip_driven_by_hand_counts_as_playing_and_shows_its_end_at_its_length_even_if_it_loops()
    {
        var (player, child) = Create("""{ "isLooping": true, "curves": { "Child:position.x": [[0, 0], [2, 20]] } }""");
        // With a speed of 0 the time stays where it is put. Progress 1 is the end of the clip,
        // where x must be 20 and not wrap round to the 0 of the start; Sample works even while the
        // object is inactive.
        var state = player["move"]!;
        (state.IsOn, state.Speed, state.Progress) = (true, 0, 1);
        player.Owner.Active = false;
        player.Sample();
        Assert.True(player.IsPlaying);
        Assert.Equal(20, child.Transform.LocalPosition.X);

        // Running backwards from 0.1 for 0.2 seconds passes the start and wraps to 1.9 of a length
        // of 2, where x is 19. The length comes from the last key, as the clip states none.
        player.Owner.Active = true;
        (state.Speed, state.Time) = (-1, 0.1f);
        GameLoop.Run(0.2);
        Assert.Equal(19, child.Transform.LocalPosition.X, 1e-3);
    }

    [Fact]
    public void A_clip_finds_objects_that_appear_later_and_a_running_one_allocates_nothing()
    {
        var (player, child) = Create("""
            { "isLooping": true, "curves": { "Late:position.x": [[0, 1], [1, 2]], "Child:scale": [[0, 0.9, "overshoot"], [1, 1]], "Child:Count": [[0, 0], [1, 9]] } }
            """);
        player.Play();
        GameLoop.Run(0.01);
        // The clip is already running when its target appears, so a failed search for it must not
        // be final.
        var late = new SceneObject("Late", player.Owner);
        GameLoop.Run(0.01);
        Assert.InRange(late.Transform.LocalPosition.X, 1, 2);

        // The compiler allocates too while it is still at work on what runs for the first time.
        var least = long.MaxValue;
        // Takes the least of up to 50 samples and stops at the first that allocates nothing.
        // Progress changes every time, so new values are really worked out.
        for (var i = 0; i < 50 && least > 0; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            player["move"]!.Progress = i / 50f;
            player.Sample();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, least);
        Assert.Equal(1, child.Transform.LocalScale.Z);
    }

    /// <summary>
    /// The word after a key rules the stretch up to the next one: "hold" keeps 0 until time 1, and
    /// "ease-out" is at 7.5 halfway to 10. Before the first key and after the last, the curve keeps
    /// the value of that key.
    /// </summary>
    [Theory]
    [InlineData("0 0, 1 10", 0.25, 2.5)]
    [InlineData("0 0 hold, 1 10", 0.99, 0)]
    [InlineData("0 0 ease-out, 1 10", 0.5, 7.5)]
    [InlineData("0 0 ease-in-out, 1 10", 0.5, 5)]
    [InlineData("0 0, 1 10, 2 4", 1.5, 7)]
    [InlineData("1 3, 2 4", -5, 3)]
    [InlineData("1 3, 2 4", 9, 4)]
    public void A_curve_goes_from_key_to_key_as_each_says(string keys, float time, float value) =>
        Assert.Equal(value, Curve.Parse(keys).At(time), 1e-5);

    private static (ClipPlayer Player, SceneObject Child) Create(string clip)
    {
        AnimationFiles.Register((_, _) => null);
        var bundle = Bundle.Open(Bundle.Write(
            new([], [new(Folder + "move.clip", "clip", "0.clip")]), new Dictionary<string, byte[]> { ["0.clip"] = Encoding.UTF8.GetBytes(clip) }))!;
        var root = new SceneObject("Root");
        root.Add<CanvasGroup>();
        var child = new SceneObject("Child", root);
        child.Add<Probe>();
        var player = root.Add<ClipPlayer>();
        player.Clips = [bundle.Load<Clip>(Folder + "move.clip")!];
        // The clip goes on being used after its bundle is closed, so it must hold all it needs by
        // then.
        bundle.Dispose();
        root.MoveTo(Scene.Active);
        return (player, child);
    }

    /// <summary>
    /// Offers a number, a rectangle, a word and a colour to the curves. The count starts at -1,
    /// outside the 1 to 3 of the clip, so an untouched value shows.
    /// </summary>
    private sealed class Probe : Component
    {
        public int Count { get; set; } = -1;
        public Rect Area { get; set; } = new(1, 1, 1, 1);
        public string Word { get; set; } = "";
        public Colour Colour { get; set; }
    }
}
