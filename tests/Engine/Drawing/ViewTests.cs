/*
 * Checks how canvases, cameras, masks, groups and sprite images decide what reaches the screen,
 * mostly by reading pixels of a Paper. A change shows in those pixels only after the next Draw, so
 * tests change, draw and then read. Camera and Stand put cameras and plain sprites into the world,
 * Hold makes an empty rectangle to carry a mask or a group, and PackRed supplies a sprite from a
 * bundle. Some tests also ask Pointed.At, since pointers have to agree with the picture.
 */
using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Layouts;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Tests.Drawing;

public sealed class ViewTests
{
    private const string Red = "#FF0000";
    private const string Green = "#00FF00";
    private const string Blue = "#0000FF";
    private const string Black = "#000000";

    [Fact]
    public void A_canvas_covers_the_screen_in_units_of_its_reference_size()
    {
        using var paper = new Paper(200, 100);
        var scaler = paper.Canvas.Owner.Add<CanvasScaler>();
        scaler.ReferenceSize = new(100, 100);
        Assert.Equal(new Vector2(200, 100), paper.Canvas.Transform.Size);
        // 0 fits the width: 200 / 100 = 2 pixels a unit, so 100 by 50 units. 1 fits the height:
        // 100 / 100 = 1, so 200 by 100.
        scaler.Match = 0;
        Assert.Equal(new Vector2(100, 50), paper.Canvas.Transform.Size);
        scaler.Match = 1;
        Assert.Equal(new Vector2(200, 100), paper.Canvas.Transform.Size);

        Screen.Set(400, 200);
        Assert.Equal(2, paper.Canvas.ScaleFactor);
        Assert.Equal([Vector3.Zero, new(400, 200, 0)], new[] { 0, 2 }.Select(i => paper.Canvas.Transform.WorldCorners()[i]));
        scaler.Enabled = false;
        Assert.Equal(new Vector2(400, 200), paper.Canvas.Transform.Size);
    }

    [Fact]
    public void Cameras_show_the_world_by_layer_order_and_distance()
    {
        using var paper = new Paper(100, 100);
        var camera = Camera("Main", 0);
        // This is half the height in world units, so 100 pixels show 1 unit. The red sprite covers
        // pixels 40 to 60 and the green one, 0.1 to the right, 50 to 70.
        camera.OrthographicSize = 0.5f;
        var near = Stand(Red, 0, 0);
        var far = Stand(Green, 0.1f, 5);
        paper.Draw();
        Assert.Equal([Red, Green, Black], [paper[50, 50], paper[65, 50], paper[75, 50]]);

        far.SortingOrder = 1;
        paper.Draw();
        Assert.Equal(Green, paper[50, 50]);

        far.Owner.Layer = "Stage";
        camera.Layers = ["Stage"];
        paper.Draw();
        Assert.Equal([Green, Black], [paper[50, 50], paper[41, 50]]);

        near.Owner.Layer = "Front";
        // Without a background this camera leaves what the one before it drew, so the green sprite
        // still shows beside the red.
        var front = Camera("Front", 1);
        (front.Layers, front.Background, front.OrthographicSize) = (["Front"], null, 0.5f);
        paper.Draw();
        Assert.Equal([Red, Green], [paper[50, 50], paper[65, 50]]);
        // The full name is needed because the Camera method of this class hides the type.
        Assert.Same(front, Clubroom.Engine.Drawing.Camera.Find("Front"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Points_lead_through_a_camera_and_back(bool isOrthographic)
    {
        using var paper = new Paper(200, 100);
        var camera = Camera("Main", 0);
        (camera.IsOrthographic, camera.FieldOfView, camera.OrthographicSize) = (isOrthographic, 90, 5);
        camera.Transform.Angles = new(0, 20, 0);
        // 150 and 30 are pixels and 4 is the depth; all three have to survive the way back.
        var world = camera.ToWorld(new(150, 30, 4));
        var screen = camera.ToScreen(world);
        Assert.Equal(0, Vector3.Distance(new(150, 30, 4), screen), 0.01f);

        // The canvas follows the camera, turned by 20 degrees, so its units still match the
        // screen's pixels.
        paper.Canvas.Camera = camera;
        var image = paper.Add<Image>(50, 20, 10, 10, Red);
        paper.Draw();
        Assert.Equal([Red, Black], [paper[55, 25], paper[65, 25]]);
        Assert.Equal([image], Pointed.At(new(55, 25)));
    }

    [Fact]
    public void What_is_put_in_the_world_stays_there_however_late_the_camera_moves()
    {
        using var paper = new Paper(100, 100);
        var camera = Camera("Main", 0);
        camera.OrthographicSize = 0.5f;
        paper.Canvas.Camera = camera;
        var balloon = paper.Add<Image>(0, 0, 10, 10, Red);
        // No draw comes between these two moves. The canvas must already have followed the camera
        // when the balloon gets its place, or the next draw would carry the balloon along. World
        // 0.3 is then the middle of the picture, and the balloon covers 50 to 60.
        camera.Transform.Position += new Vector3(0.3f, 0, 0);
        balloon.Transform.Position = new(0.3f, 0, balloon.Transform.Position.Z);
        paper.Draw();
        Assert.Equal([Red, Black], [paper[52, 52], paper[45, 52]]);

        // 0.3 + 0.2 = 0.5; the canvas gives its new place and height without a draw.
        camera.Transform.Position += new Vector3(0.2f, 0, 0);
        camera.OrthographicSize = 1;
        Assert.Equal(0.5f, paper.Canvas.Transform.Position.X, 0.001f);
        Assert.Equal(2, paper.Canvas.Transform.WorldCorners()[2].Y * 2, 0.001f);
    }

    [Fact]
    public void Reverse_masks_cut_what_follows_in_the_mask_around_them()
    {
        using var paper = new Paper();
        var window = Hold(paper, 0, 0, 40, 20).Add<Mask>().Owner;
        var before = paper.Add<Image>(0, 0, 40, 5, Red, window);
        // The hole covers 10 to 20 across. The three bands come before it, inside it and after it,
        // and reach across the whole window.
        var hole = Hold(paper, 10, 0, 10, 20, window).Add<Mask>();
        hole.IsReverse = true;
        var inside = paper.Add<Image>(-10, 5, 40, 5, Green, hole.Owner);
        var after = paper.Add<Image>(0, 10, 40, 5, Blue, window);
        paper.Draw();
        Assert.Equal([Red, Black, Blue], [paper[15, 2], paper[15, 7], paper[15, 12]]);
        Assert.Equal([Red, Green, Blue], [paper[5, 2], paper[5, 7], paper[5, 12]]);
        Assert.Empty(Pointed.At(new(15, 7)));

        // Now the hole also cuts the sibling after it, but still not the one before it.
        hole.OnlyForChildren = false;
        paper.Draw();
        Assert.Equal([Red, Black, Black], [paper[15, 2], paper[15, 7], paper[15, 12]]);
    }

    [Fact]
    public void Things_stick_out_of_a_mask_as_far_as_its_margin()
    {
        using var paper = new Paper();
        var window = Hold(paper, 10, 0, 10, 20).Add<Mask>();
        // The window runs from 10 to 20, so with the margin things show from 5 to 25; the points
        // read lie just inside and outside those edges.
        window.Margin = 5;
        paper.Add<Image>(-10, 0, 40, 20, Red, window.Owner);
        paper.Draw();
        Assert.Equal([Black, Red, Red, Black], [paper[4, 10], paper[6, 10], paper[24, 10], paper[26, 10]]);
    }

    [Fact]
    public void A_mask_can_have_the_shape_of_a_picture()
    {
        using var paper = new Paper();
        var disc = paper.Add<Image>(0, 0, 20, 20);
        // Half the side as radius makes the square a disc, so its corner at (1, 1) is outside the
        // mask.
        disc.Radius = 10;
        var mask = disc.Owner.Add<Mask>();
        (mask.Shape, mask.ShowsGraphic) = (MaskShape.Graphic, false);
        paper.Add<Image>(0, 0, 40, 20, Red, disc.Owner);
        paper.Add<Image>(30, 0, 10, 20, Green);
        paper.Draw();
        Assert.Equal([Black, Red, Black, Green], [paper[1, 1], paper[10, 10], paper[25, 10], paper[35, 10]]);
    }

    [Fact]
    public void Groups_fade_and_shut_out_pointers()
    {
        using var paper = new Paper();
        var group = Hold(paper, 0, 0, 40, 20).Add<CanvasGroup>();
        var image = paper.Add<Image>(0, 0, 10, 10, Red, group.Owner);
        image.Owner.Add<CanvasGroup>().Alpha = 0.5f;
        // Nested groups multiply: 0.5 × 0.5 × 255 is about 64, which is 40 in hexadecimal.
        group.Alpha = 0.5f;
        paper.Draw();
        Assert.Equal("#400000", paper[5, 5]);
        Assert.Equal([image], Pointed.At(new(5, 5)));
        group.IsHitTarget = false;
        Assert.Empty(Pointed.At(new(5, 5)));
    }

    [Fact]
    public void A_camera_can_draw_into_a_texture_that_others_show()
    {
        using var paper = new Paper(100, 100);
        var camera = Camera("Film", 0);
        (camera.Target, camera.OrthographicSize, camera.Layers) = (new Texture(10, 10), 0.1f, ["Film"]);
        // The camera sees a height of 0.2 units, as much as the sprite measures, so red fills the
        // texture.
        var actor = Stand(Red, 0, 0);
        actor.Owner.Layer = "Film";
        var wall = paper.Add<RawImage>(50, 50, 10, 10);
        wall.Texture = camera.Target;
        paper.Draw();
        Assert.Equal([Red, Black], [paper[55, 55], paper[45, 45]]);

        actor.Colour = Colour.Parse(Green);
        paper.Draw();
        Assert.Equal(Green, paper[55, 55]);
        Assert.Empty(paper.Draw());
    }

    [Fact]
    public void The_screen_can_be_captured_blurred_and_written()
    {
        using var paper = new Paper(40, 20);
        paper.Add<Image>(0, 0, 20, 20, Red);
        using var small = Screen.Capture().Image.Resize(20, 10);
        using var read = Pictures.Decode(small.ToPng())!;
        Assert.Equal((20, 10), (read.Width, read.Height));
        Assert.Equal(small.ToPng(), read.ToPng());

        var blur = new Material(Effects.Blur);
        blur["_Parameter"] = 2;
        var target = new Texture(40, 20);
        Screen.Capture().CopyTo(target, blur, pass: 2);
        using var pixels = target.Image.PeekPixels();
        // Just right of the edge at 20, red has spread into the black; far from the edge it stays
        // almost full.
        Assert.InRange(pixels.GetPixelColor(21, 10).Red, 60, 160);
        Assert.InRange(pixels.GetPixelColor(2, 10).Red, 250, 255);
    }

    [Fact]
    public void An_image_that_is_out_of_use_comes_back_when_another_size_is_wanted()
    {
        using var bundle = PackRed();
        var sprite = bundle.Load<Sprite>("Assets/a.png")!;
        using var paper = new Paper(100, 100);
        var image = paper.Add<Image>(0, 0, 50, 50);
        image.Sprite = sprite;
        var before = sprite.Image;
        // Moved about, it gets a copy, which another thread makes; then the image is put aside.
        for (var i = 0; i < 40; i++)
        {
            image.Transform.AnchoredPosition += new Vector2(i % 2 == 0 ? 1 : -1, 0);
            GameLoop.Run(0.3);
            paper.Draw();
            // The copy is made on another thread, which needs real time and not just game time.
            Thread.Sleep(10);
        }
        // A copy made for 50 is too small for 80, so the image is read again from the bundle,
        // which has to be open still.
        image.Transform.Size = new(80, 80);
        paper.Draw();
        Assert.Equal([Red, Black], [paper[75, 75], paper[85, 85]]);
        Assert.NotSame(before, sprite.Image);
        Assert.NotEmpty(paper.Draw());
        Assert.Equal([Red, Black], [paper[75, 75], paper[85, 85]]);
    }

    [Fact]
    public void An_image_stays_while_it_shows_and_comes_back_when_it_shows_again()
    {
        using var bundle = PackRed();
        var sprite = bundle.Load<Sprite>("Assets/a.png")!;
        using var paper = new Paper(100, 100);
        var image = paper.Add<Image>(0, 0, 50, 50);
        image.Sprite = sprite;
        // Its moves give each draw something to do without touching the other image.
        var beside = paper.Add<Image>(60, 60, 10, 10, Red);
        paper.Draw();
        var before = sprite.Image;
        // 40 steps of 0.3 make 12 seconds of game time in which the image shows but lies outside
        // the areas drawn.
        PassWithoutIt();
        Assert.Same(before, sprite.Image);

        // Out of sight for the same time, the image is put aside, and another one has to be there
        // by the first draw after it returns.
        image.Enabled = false;
        PassWithoutIt();
        Assert.Equal(Black, paper[25, 25]);
        image.Enabled = true;
        paper.Draw();
        Assert.Equal(Red, paper[25, 25]);
        Assert.NotSame(before, sprite.Image);

        void PassWithoutIt()
        {
            for (var i = 0; i < 40; i++)
            {
                beside.Transform.AnchoredPosition += new Vector2(i % 2 == 0 ? 1 : -1, 0);
                GameLoop.Run(0.3);
                paper.Draw();
            }
        }
    }

    [Fact]
    public void A_picture_fills_its_place_when_that_is_too_large_for_a_copy()
    {
        using var paper = new Paper();
        using var surface = SKSurface.Create(new SKImageInfo(8, 8));
        surface.Canvas.Clear(SKColors.Red);
        // The picture of 8 by 8 is stretched to 2000 by 2000, of which only the lower left corner
        // falls on the paper.
        paper.Add<Image>(0, 0, 2000, 2000).Sprite = new Sprite(surface.Snapshot());
        paper.Draw();
        Assert.Equal(Red, paper[20, 10]);
    }

    /// <summary>A large red picture, as the game gets its pictures.</summary>
    private static Bundle PackRed()
    {
        using var surface = SKSurface.Create(new SKImageInfo(1000, 1000));
        surface.Canvas.Clear(SKColor.Parse(Red));
        AssetLoaders.Register(new LayoutReader());
        return Bundle.Open(Bundle.Write(new([], [new("Assets/a.png", "sprite", "0.png")]), new Dictionary<string, byte[]> { ["0.png"] = surface.Snapshot().ToPng() }))!;
    }

    private static Camera Camera(string name, int order)
    {
        var camera = Paper.New(name).Add<Camera>();
        camera.Order = order;
        // Cameras look along Z from -10, so a sprite at 0 is nearer than one at 5.
        camera.Transform.Position = new(0, 0, -10);
        return camera;
    }

    /// <summary>Puts a plain picture of 20 by 20 design pixels into the world.</summary>
    private static WorldSprite Stand(string colour, float x, float distance)
    {
        using var surface = SKSurface.Create(new SKImageInfo(20, 20));
        surface.Canvas.Clear(SKColors.White);
        var sprite = Paper.New("Sprite").Add<WorldSprite>();
        (sprite.Sprite, sprite.Colour) = (new Sprite(surface.Snapshot()), Colour.Parse(colour));
        sprite.Transform.Position = new(x, 0, distance);
        return sprite;
    }

    /// <summary>
    /// Makes a rectangle without a graphic, for masks and groups that should show nothing
    /// themselves. Anchors and pivot at zero put its lower left corner at (x, y) from that of the
    /// parent.
    /// </summary>
    private static SceneObject Hold(Paper paper, float x, float y, float width, float height, SceneObject? parent = null)
    {
        var target = new SceneObject("Holder", parent ?? paper.Canvas.Owner);
        (target.Transform.AnchorMin, target.Transform.AnchorMax, target.Transform.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (target.Transform.AnchoredPosition, target.Transform.SizeDelta) = (new(x, y), new(width, height));
        return target;
    }
}
