using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>The few rectangles of a picture that have to be drawn anew; none touches another.</summary>
internal sealed class Damage
{
    private const int Most = 8;

    // Drawing a little more in one go is cheaper than another walk over all graphics.
    private const int FreePixels = 4096;

    private readonly List<SKRectI> _areas = [];

    public IReadOnlyList<SKRectI> Areas => _areas;

    public void Clear() => _areas.Clear();

    public void Add(SKRectI area)
    {
        if (area.Area() <= 0)
            return;
        for (var i = _areas.Count - 1; i >= 0; i--)
        {
            var union = SKRectI.Union(_areas[i], area);
            if (!area.Touches(_areas[i]) && union.Area() > _areas[i].Area() + area.Area() + FreePixels)
                continue;
            _areas.RemoveAt(i);
            Add(union);
            return;
        }
        _areas.Add(area);
        if (_areas.Count > Most)
            MergeClosest(area);
    }

    private void MergeClosest(SKRectI area)
    {
        _areas.Remove(area);
        var closest = _areas.MinBy(a => SKRectI.Union(a, area).Area() - a.Area());
        _areas.Remove(closest);
        Add(SKRectI.Union(closest, area));
    }
}
