using System.Collections;
using System.Numerics;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>Something that draws into its object's rectangle.</summary>
public abstract class Graphic : Component
{
    private static long _lastStamp;

    [NotCloned]
    private long _stamp = ++_lastStamp;
    [NotCloned]
    private Routine? _fade;

    public Colour Colour { get; set => SetVisible(ref field, value); } = Colour.White;

    /// <summary>Multiplies with the colour; controls show their state with it.</summary>
    public Colour Tint { get; set => SetVisible(ref field, value); } = Colour.White;

    public Material? Material { get; set => SetVisible(ref field, value); }

    /// <summary>Whether pointers hit the rectangle, drawn or not.</summary>
    public bool IsHitTarget { get; set; } = true;

    /// <summary>The size at which the content shows in its natural measures.</summary>
    public virtual Vector2 PreferredSize => Vector2.Zero;

    /// <summary>Grows with every change of what is drawn.</summary>
    protected internal virtual long Stamp => Math.Max(_stamp, Material?.Stamp ?? 0);

    /// <summary>The rectangle that the content is laid out in, around the object's pivot.</summary>
    protected internal virtual Rect Area => Transform.Rect;

    /// <summary>All that drawing may touch, around the object's pivot; wider than the area where something sticks out.</summary>
    protected internal virtual Rect Reach => Area;

    /// <summary>Whether the whole area is covered with opaque colour, so that nothing below needs drawing.</summary>
    protected internal virtual bool IsSolid => false;

    /// <summary>Fades the tint to another one.</summary>
    /// <param name="ignoresSpeed">Take this long whatever the game's speed is.</param>
    /// <param name="withAlpha">Fade the opacity too.</param>
    public void CrossFade(Colour tint, float seconds, bool ignoresSpeed = true, bool withAlpha = true)
    {
        _fade?.Stop();
        if (!withAlpha)
            tint = tint with { A = Tint.A };
        if (seconds > 0 && IsActive && tint != Tint)
            _fade = Routines.Start(Fade(Tint, tint, seconds, ignoresSpeed));
        else
            Tint = tint;
    }

    /// <summary>
    /// Draws the content; the canvas has y pointing down and its origin at the area's upper left corner. Whoever clips it
    /// or saves a layer has to restore it, its matrix may stay changed.
    /// </summary>
    /// <param name="colour">The graphic's colour with its tint and the opacity of all groups above it.</param>
    protected internal abstract void Draw(SKCanvas canvas, SKSize size, Colour colour);

    /// <summary>Whether a pointer at this point, measured from the pivot, hits the graphic.</summary>
    protected internal virtual bool IsHitAt(Vector2 point) => Area.Contains(point);

    /// <summary>Sets a property that shows; a new value marks the picture stale.</summary>
    protected void SetVisible<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkStale();
    }

    /// <summary>Has the graphic drawn anew.</summary>
    protected internal void MarkStale()
    {
        _stamp = ++_lastStamp;
        Visuals.Mark();
    }

    internal static long NextStamp() => ++_lastStamp;

    private IEnumerator Fade(Colour from, Colour to, float seconds, bool ignoresSpeed)
    {
        for (var time = 0f; time < seconds && IsActive; time += ignoresSpeed ? GameClock.UnscaledFrameTime : GameClock.FrameTime)
        {
            Tint = Colour.Lerp(from, to, time / seconds);
            yield return null;
        }
        Tint = to;
    }
}
