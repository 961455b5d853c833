/*
 * Compares the engine's drawing of a busy screen with the same picture made by direct Skia calls,
 * then times small changes to that screen. The constructor builds a scene of one background and
 * 150 cells; Run changes it in different ways through Time, which runs a game frame and draws it
 * for each sample. TimeByHand repeats the layout and the swaying without scene objects. Both ways
 * paint on the same surface, so the renderer has to forget its state after the hand-written
 * drawing.
 */
using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Drawing.Text;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Bench;

/// <summary>
/// Times an ordinary screen of 600 objects, drawn by the processor alone, against the same picture drawn by hand:
/// pictures ready in their final size and texts ready as glyphs, copied one after the other.
/// </summary>
internal sealed class DrawingBench
{
    /// <summary>
    /// 15 columns by 10 rows make 150 cells, and each holds a panel, an icon, a bar and a label:
    /// 600 objects. The cells end at 1118 by 626, which leaves room for the sway within 1136 by
    /// 640.
    /// </summary>
    private const int Columns = 15;
    private const int Rows = 10;
    private const int CellWidth = 74;
    private const int CellHeight = 62;

    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
    private readonly Renderer _renderer = new();
    private readonly List<Transform> _cells = [];
    private readonly Sprite _background = Sketch(1136, 640, (canvas, paint) =>
    {
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, 640), [new(0xFFF6F0E4), new(0xFFF4D9B5)], SKShaderTileMode.Clamp);
        canvas.DrawPaint(paint);
    });
    private readonly Sprite _panel = Sketch(64, 64, (canvas, paint) =>
    {
        paint.Color = new(0xFFE4D8C5);
        canvas.DrawRoundRect(0, 0, 64, 64, 18, 18, paint);
        paint.Color = new(0xFFFFFDF8);
        canvas.DrawRoundRect(2, 2, 60, 56, 16, 16, paint);
    }, new Vector4(24));
    private readonly Sprite _icon = Sketch(32, 32, (canvas, paint) =>
    {
        paint.Color = new(0xFFFFC23C);
        canvas.DrawCircle(16, 16, 15, paint);
        paint.Color = new(0xFF2B2746);
        canvas.DrawCircle(16, 16, 6, paint);
    });

    private DrawingBench()
    {
        // The scene must be loaded first, since the canvas is moved into the active one.
        Scene.Load("empty");
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        canvas.MoveTo(Scene.Active);
        Add<Image>(canvas, 0, 0, 1136, 640).Sprite = _background;
        for (var i = 0; i < Columns * Rows; i++)
            AddCell(canvas, i);
    }

    public static void Run()
    {
        var bench = new DrawingBench();
        var (moving, _) = bench.Time(() => bench.Sway());
        Report.Add("all 600 objects of a screen move", moving, "ms", 1000 / 60.0);
        Report.Add("the same drawn by hand-written calls", bench.TimeByHand(), "ms");
        Report.Add("the engine's time by that", moving / bench.TimeByHand(), "x", 1.3);
        // Cell 40 stands for any cell. The text runs through 100 to 999, so it keeps three digits
        // and differs from the one before in each sample.
        var label = bench._cells[40].Owner.Find("Label")!.Get<Label>()!;
        var count = 0;
        Report.Add("one text changes", bench.Time(() => label.Text = $"{++count % 900 + 100}").Milliseconds, "ms", 1);
        // The counter goes on from the texts; its remainder by 2 switches the third part of the
        // tint between 0 and 1, so each sample brings a real change.
        Report.Add("one panel is tinted", bench.Time(() => bench._cells[40].Owner.Get<Image>()!.Tint = new(1, 1, ++count % 2)).Milliseconds, "ms", 1);
        // The icon is the panel's first child because AddCell adds it before the bar and the
        // label.
        var icon = bench._cells[40].Owner.Children[0];
        Report.Add("one icon comes and goes", bench.Time(() => icon.Active = !icon.Active).Milliseconds, "ms", 1);
        // An empty change still runs whole frames, so this shows what the loop and the renderer
        // cost when the scene stays as it is.
        var (still, drawn) = bench.Time(() => { });
        Report.Add("nothing changes", still, "ms", 0.1);
        Report.Add("pictures drawn meanwhile", drawn, "", 1);
    }

    /// <summary>
    /// Draws in the given units on a surface of twice the size: a sketch of 64 by 64 becomes 128 by
    /// 128 pixels. The 2 passed to the sprite tells it of that scale. The border keeps to the units
    /// of the sketch.
    /// </summary>
    private static Sprite Sketch(int width, int height, Action<SKCanvas, SKPaint> draw, Vector4 border = default)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width * 2, height * 2));
        using var paint = new SKPaint { IsAntialias = true };
        surface.Canvas.Scale(2);
        draw(surface.Canvas, paint);
        return new Sprite(surface.Snapshot(), new(0, 0, width * 2, height * 2), 2, border);
    }

    /// <summary>
    /// Anchors and pivot all sit at the parent's upper left corner. Callers count y downwards while
    /// the engine counts it upwards, hence the minus sign.
    /// </summary>
    private static T Add<T>(SceneObject parent, float x, float y, float width, float height) where T : Graphic, new()
    {
        var target = new SceneObject(typeof(T).Name, parent);
        (target.Transform.AnchorMin, target.Transform.AnchorMax, target.Transform.Pivot) = (new(0, 1), new(0, 1), new(0, 1));
        (target.Transform.AnchoredPosition, target.Transform.SizeDelta) = (new(x, -y), new(width, height));
        return target.Add<T>();
    }

    /// <summary>
    /// Offsets, sizes, colours and numbers here are repeated in TimeByHand; a change to one side
    /// alone would make the comparison uneven.
    /// </summary>
    private void AddCell(SceneObject canvas, int index)
    {
        var place = PlaceOf(index);
        var panel = Add<Image>(canvas, place.X, place.Y, CellWidth - 4, CellHeight - 4);
        (panel.Sprite, panel.Type) = (_panel, ImageType.Sliced);
        Add<Image>(panel.Owner, 6, 8, 16, 16).Sprite = _icon;
        Add<Image>(panel.Owner, 8, 44, 50, 6).Colour = Colour.Parse("#4CC2A0");
        var label = Add<Label>(panel.Owner, 26, 6, 40, 24);
        (label.Text, label.FontSize, label.IsBold, label.Colour) = ($"{index + 100}", 16, true, Colour.Parse("#2B2746"));
        _cells.Add(panel.Transform);
    }

    /// <summary>
    /// Cells fill row by row: index 17 is column 2 of row 1, at 12 + 2 * 74 = 160 and 10 + 62 = 72.
    /// </summary>
    private static Vector2 PlaceOf(int index) => new(12 + index % Columns * CellWidth, 10 + index / Columns * CellHeight);

    /// <summary>
    /// To the right the offset climbs from 0 to 10 and falls back within 20 frames: 9 at frame 9,
    /// 10 at frame 10, 9 at frame 11. Downwards it switches between 0 and 2. So two successive
    /// frames never show a cell in the same place.
    /// </summary>
    private Vector2 PlaceNow(int index, int frame) => PlaceOf(index) + new Vector2(frame % 20 < 10 ? frame % 10 : 10 - frame % 10, frame % 2 * 2);

    private void Sway()
    {
        for (var i = 0; i < _cells.Count; i++)
        {
            // Each place is worked out anew from the frame number instead of being added to the
            // last one, so the cells can't drift.
            var place = PlaceNow(i, GameClock.Frame);
            _cells[i].AnchoredPosition = new(place.X, -place.Y);
        }
    }

    /// <summary>
    /// Returns the median time of a change together with its frame, and the number of samples in
    /// which Draw returned anything. That number adds up over all samples and is not a median.
    /// </summary>
    private (double Milliseconds, int Drawn) Time(Action change)
    {
        var drawn = 0;
        var time = Report.Median(() =>
        {
            change();
            GameLoop.Run(1 / 60.0, () => drawn += _renderer.Draw(_surface).Count > 0 ? 1 : 0);
        });
        return (time, drawn);
    }

    private double TimeByHand()
    {
        // Everything up to the loop is prepared outside the timing: pictures are scaled, the panel
        // is stretched and the texts are turned into glyphs.
        using var background = Shrink(_background);
        using var icon = Shrink(_icon);
        using var panel = SKSurface.Create(new SKImageInfo(CellWidth - 4, CellHeight - 4));
        panel.Canvas.Scale(0.5f);
        // The middle patch is given in pixels of the doubled sketch: a border of 24 becomes 48,
        // and 128 - 48 = 80. The target is doubled too, and the canvas scale of 0.5 brings it back
        // to 70 by 58.
        panel.Canvas.DrawImageNinePatch(_panel.Image, new(48, 48, 80, 80), new(0, 0, (CellWidth - 4) * 2, (CellHeight - 4) * 2), SKFilterMode.Linear);
        using var panelPicture = panel.Snapshot();
        using var font = new SKFont(Fonts.Own(isBold: true), 16) { Subpixel = true };
        var texts = Enumerable.Range(0, _cells.Count).Select(i => SKTextBlob.Create($"{i + 100}", font)!).ToArray();
        using var ink = new SKPaint { Color = new(0xFF2B2746), IsAntialias = true };
        using var green = new SKPaint { Color = new(0xFF4CC2A0) };

        var canvas = _surface.Canvas;
        var frame = 0;
        var time = Report.Median(() =>
        {
            frame++;
            canvas.DrawImage(background, 0, 0, SKSamplingOptions.Default);
            for (var i = 0; i < texts.Length; i++)
            {
                var place = PlaceNow(i, frame);
                var (x, y) = (place.X, place.Y);
                canvas.DrawImage(panelPicture, x, y, SKSamplingOptions.Default);
                canvas.DrawImage(icon, x + 6, y + 8, SKSamplingOptions.Default);
                canvas.DrawRect(x + 8, y + 44, 50, 6, green);
                // Skia takes y as the baseline of the text, not as its upper edge.
                canvas.DrawText(texts[i], x + 26, y + 23, ink);
            }
        });
        // The calls above have painted over the surface that the renderer draws on too, so what it
        // remembers of the picture no longer holds.
        _renderer.Forget();
        return time;
    }

    private static SKImage Shrink(Sprite sprite) => sprite.Image.Resize((int)sprite.Size.X, (int)sprite.Size.Y);
}
