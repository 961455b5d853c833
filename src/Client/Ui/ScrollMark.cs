using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui;

/// <summary>Stands at the side of what scrolls up and down, as long and as high as the part that is seen.</summary>
public sealed class ScrollMark : Component
{
    private const float Shortest = 32;

    private ScrollView _scroll = null!;
    private Transform _mark = null!;

    protected override void OnLateFrame()
    {
        var (all, seen, way) = (_scroll.Content!.Size.Y, _scroll.Viewport!.Size.Y, Transform.Size.Y);
        _mark.Owner.Active = all > seen + 1;
        if (!_mark.Owner.Active)
            return;
        var length = Math.Max(Shortest, way * seen / all);
        _mark.Size = _mark.Size with { Y = length };
        _mark.AnchoredPosition = _mark.AnchoredPosition with { Y = (way - length) * (Math.Clamp(_scroll.VerticalPosition, 0, 1) - 1) };
    }
}
