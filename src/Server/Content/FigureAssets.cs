using System.Runtime.InteropServices;
using System.Text;
using Clubroom.Engine.Files;
using Clubroom.Server.Content.Art;
using SkiaSharp;

namespace Clubroom.Server.Content;

/// <summary>The parts of a small figure, each cut to what is drawn and laid side by side.</summary>
/// <param name="Parts">By name: what it is drawn from. 0,0 is its joint.</param>
public sealed record AtlasAsset(string Path, Templates Templates, IReadOnlyDictionary<string, string> Parts, IReadOnlyList<KeyValuePair<string, string>> Values)
    : Asset(Path, "atlas")
{
    private const int Version = 1;
    private const int Width = 1024;

    /// <summary>Large enough for every part of a figure.</summary>
    private static readonly Frame Room = new(-200, -280, 400, 480, 2);

    private Dictionary<string, float[]>? _regions;

    public override string Recipe => $"atlas {Version} {Painter.Version} {string.Join('\n', Drawings.Select(drawing => $"{drawing.Key} {drawing.Value}"))}";

    public override string Key => $"{Path} {Templates.KeyOf(string.Join(' ', Parts.Values), Values)}";

    public override string Ending => ".png";

    public override int GuessedLength => 200_000;

    private IEnumerable<KeyValuePair<string, string>> Drawings => Parts.Select(part => KeyValuePair.Create(part.Key, Templates.Fill(part.Value, Values)));

    public override byte[] Make()
    {
        var parts = Drawings.AsParallel().AsOrdered().Where(drawing => drawing.Value.Contains('<')).Select(drawing => Cut(drawing.Key, drawing.Value)).OrderByDescending(part => part.Area.Height).ToList();
        var places = Arrange(parts);
        using var surface = SKSurface.Create(new SKImageInfo(Width, places.Zip(parts).Max(p => p.First.Y + p.Second.Area.Height) + 1));
        _regions = [];
        foreach (var ((name, picture, area), place) in parts.Zip(places))
        {
            surface.Canvas.DrawImage(picture, area, SKRect.Create(place, area.Size), SKSamplingOptions.Default);
            _regions[name] = [place.X, place.Y, area.Width, area.Height, Room.X + area.Left / Room.Scale, -Room.Y - area.Top / Room.Scale];
            picture.Dispose();
        }
        using var sheet = surface.Snapshot();
        using var png = sheet.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    public override BundleAsset Describe(string file) => base.Describe(file) with
    {
        Scale = Room.Scale,
        Regions = _regions ?? throw new InvalidOperationException($"{Path} must be made by whoever describes it, in a file of its own."),
    };

    private static (string Name, SKImage Picture, SKRectI Area) Cut(string name, string drawing)
    {
        using var surface = Painter.Paint(drawing, Room);
        using var pixels = surface.PeekPixels();
        var area = SKRectI.Empty;
        for (var y = 0; y < pixels.Height; y++)
        {
            var row = MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan().Slice(y * pixels.RowBytes, pixels.RowBytes));
            if (row.IndexOfAnyExcept(0u) is >= 0 and var left)
                area = SKRectI.Union(area.IsEmpty ? new(left, y, left + 1, y + 1) : area, new(left, y, row.LastIndexOfAnyExcept(0u) + 1, y + 1));
        }
        return (name, surface.Snapshot(), area);
    }

    /// <summary>Lays parts in rows, the highest first, with a clear pixel between them.</summary>
    private static List<SKPointI> Arrange(List<(string Name, SKImage Picture, SKRectI Area)> parts)
    {
        var places = new List<SKPointI>();
        var (x, y, height) = (1, 1, 0);
        foreach (var (_, _, area) in parts)
        {
            if (x + area.Width + 1 > Width)
                (x, y, height) = (1, y + height + 1, 0);
            places.Add(new(x, y));
            x += area.Width + 1;
            height = Math.Max(height, area.Height);
        }
        return places;
    }
}

/// <summary>The bones of the small figures with some of their movements.</summary>
/// <param name="Moves">By the name that the game asks for: the movement's name.</param>
/// <param name="Instrument">What the figure holds; none for empty hands.</param>
/// <param name="Lean">How far the head is always turned.</param>
public sealed record SkeletonAsset(string Path, Rig Rig, IReadOnlyDictionary<string, string> Moves, string? Instrument, float Lean)
    : Asset(Path, "skeleton")
{
    public override string Recipe => Rig.ToSkeleton(Moves, Instrument, Lean);

    public override byte[] Make() => Encoding.UTF8.GetBytes(Recipe);
}
