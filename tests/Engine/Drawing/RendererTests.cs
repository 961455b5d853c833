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

        moving.Transform.AnchoredPosition += new System.Numerics.Vector2(2, 0);
        Assert.Equal([new SKRectI(10, 80, 22, 90)], paper.Draw());
        Assert.Equal([Black, Red], [paper[11, 15], paper[21, 15]]);

        still.Owner.Active = false;
        Assert.Equal([new SKRectI(100, 80, 110, 90)], paper.Draw());
        Assert.Equal(Black, paper[105, 15]);
    }

    [Fact]
    public void A_mask_cuts_drawing_and_hits()
    {
        using var paper = new Paper();
        var window = paper.Add<Image>(10, 5, 10, 10, Green);
        window.Owner.Add<Mask>();
        var content = paper.Add<Image>(-5, 0, 10, 10, Red, window.Owner);
        paper.Draw();
        Assert.Equal([Black, Red, Green], [paper[8, 8], paper[12, 8], paper[17, 8]]);
        Assert.Empty(Pointed.At(new(8, 8)));
        Assert.Equal([content, window], Pointed.At(new(12, 8)));
    }
}
