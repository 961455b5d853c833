using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>Has most cores draw a picture at once where no graphics card does it: each takes some of its rows.</summary>
internal static class Strips
{
    /// <summary>What lies over several strips is looked at once for each of them: lower ones don't pay.</summary>
    private const int LeastRows = 32;

    // A picture waits for its slowest strip: sound, files and other programs need a core now and then.
    private static readonly int Most = Math.Max(1, Environment.ProcessorCount * 3 / 4);

    /// <summary>What has to be filled before the drawing that is noted down now can be drawn.</summary>
    private static readonly List<(int Top, int Bottom, Action<int, int> Fill)> Awaited = [];
    private static SKCanvas? _noting;

    /// <summary>Has rows filled before a canvas draws them: at once, or together with all others if it only notes down what to draw.</summary>
    /// <param name="fill">Gets the first row of a strip and the one after its last.</param>
    public static void Prepare(SKCanvas canvas, int height, Action<int, int> fill)
    {
        Awaited.AddRange(Cut(0, height).Select(strip => (strip.Top, strip.Bottom, fill)));
        if (canvas != _noting)
            FillAwaited();
    }

    /// <param name="surface">One in the processor's memory.</param>
    /// <param name="draw">Fills the area. It is called once and touches no pixel yet: what it draws with has to last until all is drawn.</param>
    public static void Draw(SKSurface surface, SKRectI area, Action<SKCanvas> draw)
    {
        using var recorder = new SKPictureRecorder();
        draw(_noting = recorder.BeginRecording(area));
        _noting = null;
        using var drawing = recorder.EndRecording();
        FillAwaited();
        // The surface learns that it changes: pictures taken of it before keep what they show.
        surface.Canvas.DrawPoint(area.Left, area.Top, SKColors.Black);
        using var pixels = surface.PeekPixels();
        var strips = Cut(area.Top, area.Bottom);
        Share(strips.Length, i =>
        {
            var (top, bottom) = strips[i];
            var info = pixels.Info.WithSize(area.Width, bottom - top);
            using var strip = SKSurface.Create(info, pixels.GetPixels(area.Left, top), pixels.RowBytes);
            strip.Canvas.Translate(-area.Left, -top);
            strip.Canvas.DrawPicture(drawing);
        });
    }

    private static void FillAwaited()
    {
        Share(Awaited.Count, i => Awaited[i].Fill(Awaited[i].Top, Awaited[i].Bottom));
        Awaited.Clear();
    }

    private static void Share(int strips, Action<int> fill)
    {
        // For a single strip, other threads needn't even be asked.
        if (strips == 1)
            fill(0);
        else if (strips > 1)
            Parallel.For(0, strips, fill);
    }

    private static (int Top, int Bottom)[] Cut(int top, int bottom)
    {
        var rows = Math.Max(LeastRows, (bottom - top + Most - 1) / Most);
        return [.. Enumerable.Range(0, (bottom - top + rows - 1) / rows).Select(i => (top + i * rows, Math.Min(top + (i + 1) * rows, bottom)))];
    }
}
