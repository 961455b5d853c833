/*
 * Checks animated figures: when tracks report their end, how they pose the parts, how cameras see
 * them and how a look is replaced. Load builds the skeleton and its pictures from a small JSON
 * text and a painted strip, so each part has a colour of its own. Tests set animations on numbered
 * tracks and call Advance, which moves the time and takes up the pose. The drawing tests then look
 * for the parts' colours at single pixels of a Paper.
 */
using System.Text;
using Clubroom.Engine.Animation;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Tests.Drawing;
using SkiaSharp;

namespace Clubroom.Engine.Tests.Animation;

public sealed class FigureTests
{
    /// <summary>
    /// The curves of "bow" are plain numbers, which hold at any time, so its pose is complete at
    /// time 0.
    /// </summary>
    private const string Data = """
        { "rig": { "bones": [["root"], ["arm", "root", 0, 10]], "slots": [["body", "root"], ["hand", "arm"], ["hat", "arm", 0, 0, 0]] },
          "animations": {
            "wave": { "length": 1, "curves": { "arm.angle": [[0, 0], [1, 90]], "root.x": [[0, 0], [1, 10]] } },
            "bow": { "length": 0.5, "curves": { "arm.angle": 180, "hat.alpha": 1 } } } }
        """;

    [Fact]
    public void Completion_is_reported_at_each_end_whoever_moves_the_time()
    {
        var figure = new SceneObject("Figure").Add<Figure>();
        var data = Load().Data;
        figure.Data = data;
        var ends = new List<string>();

        var once = figure.SetAnimation(0, data.Find("wave")!, isLooping: false);
        var loop = figure.SetAnimation(3, data.Find("bow")!, isLooping: true);
        once.Completed += track => ends.Add($"{track.Animation.Name} {track.Index}");
        loop.Completed += track => ends.Add($"{track.Animation.Name} {track.Index}");
        // At 0.75 only "bow" has passed an end, at 0.5. The next call reaches 1.5: "wave" ends at
        // 1, and "bow" passes both 1 and 1.5, so it reports twice in one call, after the lower
        // track.
        figure.Advance(0.75f);
        Assert.Equal(["bow 3"], ends);
        figure.Advance(0.75f);
        Assert.Equal(["bow 3", "wave 0", "bow 3", "bow 3"], ends);
        // A finished animation that doesn't loop must not report again as time goes on.
        figure.Advance(0.1f);
        Assert.Equal(4, ends.Count);

        figure.Tracks.Clear(3);
        // With a speed of 0 the test moves the time itself. Going back to 0.5 arms the report
        // again; reaching 1 then reports once, but only at an Advance of more than 0.
        once.Speed = 0;
        once.Time = 0.5f;
        figure.Advance(0.1f);
        once.Time = 1;
        figure.Advance(0);
        Assert.Equal(4, ends.Count);
        figure.Advance(0.1f);
        figure.Advance(0.1f);
        Assert.Equal("wave 0", Assert.Single(ends.Skip(4)));
        Assert.Null(data.Find("run"));
    }

    /// <summary>
    /// Runs with and without a material, and both must give the same pixels.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Tracks_pose_the_parts_and_higher_ones_overrule_only_what_they_move(bool withMaterial)
    {
        using var paper = new Paper(80, 80);
        var (data, look) = Load(withMaterial ? new Material(Effects.Tint) : null);
        var figure = paper.Add<Figure>(20, 20, 0, 0);
        // Undoes the division by pixels per unit, so the figure's units and the paper's pixels
        // agree.
        figure.Transform.LocalScale = new(WorldGraphic.PixelsPerUnit, WorldGraphic.PixelsPerUnit, 1);
        (figure.Data, figure.DefaultLook, figure.IsManual) = (data, look, true);

        // The body reaches 8 from the root in each direction; the hand 8 to the right of the arm's joint, 10 above.
        paper.Draw();
        Assert.Equal(("#FF0000", "#FF0000", "#00FF00", "#000000"), (paper[14, 14], paper[26, 20], paper[26, 31], paper[20, 44]));

        figure.SetAnimation(0, data.Find("wave")!, isLooping: false).Time = 1;
        // An Advance of 0 takes up the pose at the time just set without moving it on.
        figure.Advance(0);
        paper.Draw();
        Assert.Equal(("#00FF00", "#000000"), (paper[30, 36], paper[37, 31]));

        // Track 5 turns the arm to 180 in place of the 90 from track 0, but the root keeps the
        // shift of 10 from "wave", since "bow" doesn't move it.
        figure.SetAnimation(5, data.Find("bow")!, isLooping: false);
        figure.Advance(0);
        paper.Draw();
        Assert.Equal(("#00FF00", "#0000FF", "#000000"), (paper[18, 30], paper[30, 25], paper[36, 30]));

        // Mirroring turns the shift of 10 to the left as well, so the body now lies around x = 10.
        // Half alpha over black halves its red to 80.
        figure.IsMirrored = true;
        figure.Colour = Colour.White with { A = 0.5f };
        paper.Draw();
        Assert.Equal("#000000", paper[30, 30]);
        Assert.Equal("#800000", paper[10, 14]);

        // A rebuild also empties the tracks, so animations have to be set again after it.
        figure.Rebuild();
        Assert.Equal(0, figure.Tracks.Count);
    }

    [Fact]
    public void Each_camera_sees_the_figure_from_its_own_place_in_every_pose()
    {
        using var paper = new Paper(100, 100);
        var (data, look) = Load();
        var figure = Paper.New("Figure").Add<Figure>();
        (figure.Data, figure.DefaultLook, figure.IsManual) = (data, look, true);
        figure.SetAnimation(0, data.Find("wave")!, isLooping: false);
        // The right one is twice as close.
        foreach (var (x, size) in new[] { (0.25f, 0.5f), (-0.125f, 0.25f) })
        {
            var camera = Paper.New("Camera").Add<Camera>();
            (camera.Transform.Position, camera.OrthographicSize) = (new(x, 0, -10), size);
        }

        // The root appears at x = 25 for the first camera and at 75 for the second, where
        // distances are doubled. Times go 0, 1, 0, so a pose kept from the frame before would be
        // noticed in either direction.
        foreach (var (time, right, up) in new[] { (0, 6, 11), (1, 10, 16), (0, 6, 11) })
        {
            figure.Tracks[0]!.Time = time;
            figure.Advance(0);
            GameLoop.Run(0.1);
            paper.Draw();
            Assert.Equal(("#00FF00", "#00FF00"), (paper[25 + right, 50 + up], paper[75 + 2 * right, 50 + 2 * up]));
        }
    }

    [Fact]
    public void A_costume_covers_a_copy_of_the_default_look_and_is_put_on_again_after_a_rebuild()
    {
        var (data, look) = Load();
        var figure = new SceneObject("Figure").Add<Figure>();
        (figure.Data, figure.DefaultLook) = (data, look);
        var costume = look.Copy().Put(new FigureAtlas(new Dictionary<string, FigurePicture>()));
        // A rebuild first goes back to the default look and then raises the event. The handler
        // sees that look and puts the costume on, which must still be there afterwards.
        figure.Rebuilt += f =>
        {
            Assert.Same(look, f.Look);
            f.Look = costume;
        };
        figure.Rebuild();
        Assert.Same(costume, figure.Look);
    }

    private static (FigureData Data, FigureLook Look) Load(Material? material = null)
    {
        AnimationFiles.Register((_, _) => null);
        // A strip with red, lime and blue squares side by side; the regions of body, hand and hat
        // start at 0, 16 and 32 in it.
        using var surface = SKSurface.Create(new SKImageInfo(64, 16));
        Fill(0, SKColors.Red);
        Fill(16, SKColors.Lime);
        Fill(32, SKColors.Blue);
        // Drawn at twice its size: 16 pixels are 8 units.
        var regions = new Dictionary<string, float[]>
        {
            ["body"] = [0, 0, 16, 16, -8, 8],
            ["hand"] = [16, 0, 16, 4, 0, 2],
            ["hat"] = [32, 0, 8, 16, -2, 8],
        };
        using var bundle = Bundle.Open(Bundle.Write(
            new([], [new("f.asset", "skeleton", "0"), new("a.png", "atlas", "1") { Regions = regions, Scale = 1 }]),
            new Dictionary<string, byte[]> { ["0"] = Encoding.UTF8.GetBytes(Data), ["1"] = surface.Snapshot().ToPng() }))!;
        var atlas = bundle.Load<FigureAtlas>("a.png")!;
        // A new atlas with the same pictures lets the test choose the material; without one, the
        // loaded material is kept.
        return (bundle.Load<FigureData>("f.asset")!, new FigureLook().Put(new FigureAtlas(atlas.Pictures) { Material = material ?? atlas.Material }));

        void Fill(int x, SKColor colour)
        {
            using var paint = new SKPaint { Color = colour };
            surface.Canvas.DrawRect(x, 0, 16, 16, paint);
        }
    }
}
