/*
 * Checks what the renderer draws, which areas it draws again and which graphics Pointed.At finds,
 * by building small scenes on a Paper. Places count from the lower left corner, while the areas
 * returned by Draw count their rows from the top. The last test changes a random scene many times
 * and compares the mended picture with one drawn from nothing. AddAny and Change share its one
 * seeded Random, so each run repeats the same steps, and another random call anywhere among them
 * changes all that follow.
 */
using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Tests.Drawing;

public sealed class RendererTests
{
    private const string Red = "#FF0000";
    private const string Green = "#00FF00";
    private const string Black = "#000000";

    [Fact]
    public void Later_siblings_and_higher_canvases_lie_on_top()
    {
        using var paper = new Paper();
        var lower = paper.Add<Image>(0, 0, 10, 10, Red);
        paper.Add<Image>(5, 5, 10, 10, Green);
        paper.Draw();
        Assert.Equal([Red, Green, Green, Black], [paper[2, 2], paper[7, 7], paper[14, 14], paper[20, 5]]);

        // A canvas of its own lifts the first image above its later sibling, in the picture and
        // for pointers alike.
        var raised = lower.Owner.Add<Canvas>();
        (raised.OverridesSorting, raised.SortingOrder) = (true, 1);
        paper.Draw();
        Assert.Equal(Red, paper[7, 7]);
        Assert.Equal([lower], Pointed.At(new(2.5f, 2.5f)));
        Assert.Equal(lower, Pointed.At(new(7.5f, 7.5f)).First());
    }

    [Fact]
    public void Only_what_changed_is_drawn_anew()
    {
        using var paper = new Paper(200, 100);
        var moving = paper.Add<Image>(10, 10, 10, 10, Red);
        var still = paper.Add<Image>(100, 10, 10, 10, Green);
        Assert.Equal([new SKRectI(0, 0, 200, 100)], paper.Draw());
        Assert.Empty(paper.Draw());

        moving.Transform.AnchoredPosition += new Vector2(2, 0);
        // Both the old place, 10 to 20, and the new one, 12 to 22, need drawing. A height of 10 to
        // 20 from below is rows 80 to 90 of 100.
        Assert.Equal([new SKRectI(10, 80, 22, 90)], paper.Draw());
        Assert.Equal([Black, Red], [paper[11, 15], paper[21, 15]]);

        still.Owner.Active = false;
        Assert.Equal([new SKRectI(100, 80, 110, 90)], paper.Draw());
        Assert.Equal(Black, paper[105, 15]);
    }

    [Fact]
    public void Pictures_taken_of_the_screen_keep_what_it_showed()
    {
        using var paper = new Paper(200, 100);
        var image = paper.Add<Image>(0, 0, 200, 100, Red);
        paper.Draw();
        // This picture has to stay red while the surface it was taken from is drawn green.
        using var before = paper.Take();
        image.Colour = Colour.Parse(Green);
        paper.Draw();
        using var after = paper.Take();
        Assert.Equal([Red, Green], [ColourOf(before), ColourOf(after)]);

        static string ColourOf(SKImage picture)
        {
            // Drawn smaller, a picture comes from copies that are found by its number.
            using var small = picture.Resize(20, 10);
            using var pixels = small.PeekPixels();
            // The text is "#aarrggbb"; leaving out three characters drops the sign and the alpha.
            return $"#{pixels.GetPixelColor(5, 5).ToString()[3..].ToUpperInvariant()}";
        }
    }

    [Fact]
    public void A_mask_cuts_drawing_and_hits()
    {
        using var paper = new Paper();
        var window = paper.Add<Image>(10, 5, 10, 10, Green);
        window.Owner.Add<Mask>();
        // Placed from the window's corner, this covers 5 to 15 across, so (8, 8) is in the content
        // but outside the window.
        var content = paper.Add<Image>(-5, 0, 10, 10, Red, window.Owner);
        paper.Draw();
        Assert.Equal([Black, Red, Green], [paper[8, 8], paper[12, 8], paper[17, 8]]);
        Assert.Empty(Pointed.At(new(8, 8)));
        Assert.Equal([content, window], Pointed.At(new(12, 8)));
    }

    [Fact]
    public void A_picture_mended_in_places_equals_one_drawn_anew()
    {
        using var paper = new Paper(160, 120);
        var random = new Random(7);
        var all = new List<SceneObject> { paper.Canvas.Owner };
        for (var i = 0; i < 40; i++)
            all.Add(AddAny(paper, random, all[random.Next(all.Count)]));
        for (var step = 0; step < 300; step++)
        {
            // Makes one to three changes a step. Targets start at 1 to leave the canvas itself
            // alone, though it may still become a parent.
            for (var i = random.Next(3); i >= 0; i--)
                Change(all[random.Next(1, all.Count)], all[random.Next(all.Count)], random);
            // What moves by less than a pixel is drawn between the pixels once, and on them as soon as it rests.
            paper.Draw();
            paper.Draw();
            // Skia rounds slanting edges a little differently inside smaller areas.
            Assert.InRange(paper.DifferenceFromNew(), 0, 63);
        }
    }

    private static SceneObject AddAny(Paper paper, Random random, SceneObject parent)
    {
        var (x, y) = (random.Next(-20, 140), random.Next(-20, 100));
        var colour = $"#{random.Next(0x1000000):X6}";
        Graphic graphic = random.Next(4) == 0
            ? paper.Add<Label>(x, y, 50, 20, colour, parent)
            : paper.Add<Image>(x, y, random.Next(5, 80), random.Next(5, 80), colour, parent);
        (graphic as Label)?.Text = "音楽";
        // Four to seven match no case, so about half of the graphics stay plain.
        switch (random.Next(8))
        {
            case 0:
                graphic.Owner.Add<Mask>().Radius = random.Next(2) * 8;
                break;
            case 1:
                graphic.Owner.Add<CanvasGroup>().Alpha = 0.5f;
                break;
            case 2:
                (graphic as Image)?.Radius = 6;
                break;
            case 3:
                graphic.Owner.Add<Canvas>().SortingOrder = random.Next(4);
                break;
        }
        return graphic.Owner;
    }

    private static void Change(SceneObject target, SceneObject other, Random random)
    {
        var transform = target.Transform;
        switch (random.Next(10))
        {
            case 0:
                target.Active = !target.Active;
                break;
            // An object cannot go below itself or its own descendants, which would close the tree
            // into a ring. When this guard or one of those below fails, the default case moves the
            // target instead.
            case 1 when other != target && !other.IsBelow(target):
                target.MoveTo(other);
                break;
            case 2:
                target.Index = random.Next(5);
                break;
            case 3:
                transform.Angle = random.Next(3) * 25;
                break;
            case 4 when target.Get<Canvas>() is { } canvas:
                canvas.OverridesSorting = !canvas.OverridesSorting;
                break;
            case 5 when target.Get<Mask>() is { } mask:
                mask.Enabled = !mask.Enabled;
                break;
            case 6:
                // Targets come from AddAny, so a Graphic is there.
                target.Get<Graphic>()!.Tint = new(1, random.NextSingle(), 1);
                break;
            case 7:
                transform.SizeDelta = new(random.Next(5, 80), random.Next(5, 80));
                break;
            default:
                // Steps are quarters of a unit, from -10 to 9.75, so many graphics come to lie
                // between pixels.
                transform.AnchoredPosition += new Vector2(random.Next(-40, 40), random.Next(-40, 40)) / 4;
                break;
        }
    }
}
