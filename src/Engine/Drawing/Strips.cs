using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>Has most cores draw a picture at once where no graphics card does it: each takes some of its rows.</summary>
internal static class Strips
{
    /// <summary>What lies over several strips is looked at once for each of them: lower ones don't pay.</summary>
    private const int LeastRows = 32;

    // A picture waits for its slowest strip: sound, files and other programs need a core now and then.
    private static readonly int Most = Math.Max(1, Environment.ProcessorCount * 3 / 4);

    /// <summary>Shares out rows.</summary>
    /// <param name="draw">Gets the first row of a strip and the one after its last.</param>
    public static void Share(int top, int bottom, Action<int, int> draw)
    {
        var rows = Math.Max(LeastRows, (bottom - top + Most - 1) / Most);
        if (bottom - top <= rows)
            draw(top, bottom);
        else
            Parallel.For(0, (bottom - top + rows - 1) / rows, i => draw(top + i * rows, Math.Min(top + (i + 1) * rows, bottom)));
    }

    /// <param name="surface">One in the processor's memory.</param>
    /// <param name="draw">Fills the area. It is called once and touches no pixel yet: what it draws with has to last until all is drawn.</param>
    public static void Draw(SKSurface surface, SKRectI area, Action<SKCanvas> draw)
    {
        using var recorder = new SKPictureRecorder();
        draw(recorder.BeginRecording(area));
        using var drawing = recorder.EndRecording();
        // The surface learns that it changes: pictures taken of it before keep what they show.
        surface.Canvas.DrawPoint(area.Left, area.Top, SKColors.Black);
        using var pixels = surface.PeekPixels();
        Share(area.Top, area.Bottom, (top, bottom) =>
        {
            var info = pixels.Info.WithSize(area.Width, bottom - top);
            using var strip = SKSurface.Create(info, pixels.GetPixels(area.Left, top), pixels.RowBytes);
            strip.Canvas.Translate(-area.Left, -top);
            strip.Canvas.DrawPicture(drawing);
        });
    }
}
