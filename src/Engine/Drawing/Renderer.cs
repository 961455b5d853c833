/*
 * Keeps a picture up to date by repainting only its damaged rectangles. FindChanges follows the
 * graphics of the display list, compares them with their last state and fills _damage; the Draw
 * overloads then paint those areas, so FindChanges has to run first. A renderer that lives on
 * remembers size, background and order between frames. Cameras that draw into textures have a
 * nested renderer each, while the static methods use a fresh one, for which everything is new.
 */
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>Draws what the cameras and canvases show, and of a picture that stands already only what has changed.</summary>
public sealed class Renderer
{
    private readonly DisplayList _list;
    private readonly Damage _damage = new();
    private readonly Dictionary<Camera, Renderer> _targets = [];
    private SKSurface? _surface;
    /// <summary>
    /// The picture that FindChanges saw last. Left empty by Forget, it differs from one that has a
    /// size, so all of it is damaged.
    /// </summary>
    private SKRectI _picture;
    private Colour? _background;

    /// <summary>Draws the screen.</summary>
    public Renderer() : this(DisplayList.OfScreen()) { }

    private Renderer(DisplayList list) => _list = list;

    /// <summary>Brings the picture of the screen up to date.</summary>
    /// <param name="surface">A surface of the screen's size that still holds what was drawn last; another one is drawn anew.</param>
    /// <returns>The rectangles that were drawn.</returns>
    public IReadOnlyList<SKRectI> Draw(SKSurface surface)
    {
        // Comes before FindChanges: it gives new stamps to sprites that waited for their image,
        // and these have to be noticed in this frame.
        SpritePainter.Tidy(isByCard: surface.Context is not null);
        DrawTargets();
        // The damage only tells what differs from the last drawing, which another surface does not
        // hold.
        if (_surface != surface)
            Forget();
        _surface = surface;
        FindChanges(new(Screen.Width, Screen.Height), _list.Background ?? Colour.Black);
        if (surface.Context is null)
            DrawInStrips(surface);
        else
            Draw(surface.Canvas);
        return _damage.Areas;
    }

    /// <summary>Has the whole picture drawn anew the next time.</summary>
    public void Forget() => _picture = default;

    /// <summary>Draws all that the screen shows; textures that cameras draw into stay as they are.</summary>
    internal static void DrawScreen(SKCanvas canvas)
    {
        var renderer = new Renderer();
        renderer.FindChanges(new(Screen.Width, Screen.Height), renderer._list.Background ?? Colour.Black);
        renderer.Draw(canvas);
    }

    /// <summary>Draws an object and all below it, its rectangle filling the canvas.</summary>
    internal static void Draw(SceneObject target, SKCanvas canvas, SKSizeI pixels)
    {
        var renderer = new Renderer(new DisplayList(() => [target], () => [View.Of(target, pixels)]));
        renderer.FindChanges(pixels, null);
        renderer.Draw(canvas);
    }

    /// <summary>Brings the textures up to date that cameras draw into.</summary>
    private void DrawTargets()
    {
        // A camera that comes back later gets a new renderer, and with it a texture drawn anew in
        // full.
        foreach (var gone in _targets.Keys.Where(c => !c.IsActive || c.Target.OrNull() is null).ToArray())
            _targets.Remove(gone);
        foreach (var camera in Camera.All)
        {
            if (camera.Target.OrNull() is not { } texture)
                continue;
            if (!_targets.TryGetValue(camera, out var renderer))
            {
                var list = new DisplayList(() => Scene.Active.Roots.Concat(Scene.Persistent.Roots), () => [View.Through(camera)]);
                _targets[camera] = renderer = new Renderer(list);
            }
            renderer.FindChanges(new(texture.Width, texture.Height), camera.Background);
            if (renderer._damage.Areas.Count > 0)
                texture.Draw(renderer.Draw);
        }
    }

    private void FindChanges(SKSizeI size, Colour? background)
    {
        var picture = SKRectI.Create(size);
        // Has to be worked out before the next line overwrites what it compares with.
        var isNew = _picture != picture || _background != background;
        (_picture, _background) = (picture, background);
        _damage.Clear();

        var isReordered = _list.Refresh();
        // These are no longer in the list, so the loop below would miss the places that they leave
        // empty.
        foreach (var gone in _list.TakeGone())
            _damage.Add(gone.Bounds.Within(picture));
        var lastIndex = -1;
        var isUnsettled = false;
        for (var i = 0; i < _list.Graphics.Count; i++)
        {
            var shown = _list.Graphics[i];
            // Read before HasChanged, which moves the bounds: both the old and the new place need
            // painting.
            var bounds = shown.Bounds;
            // Graphics that count as unmoved keep their order among themselves. If 0, 1, 2 become
            // 2, 0, 1, the first sets lastIndex to 2, and the other two, being lower, count as
            // moved.
            var hasMoved = isReordered && shown.LastIndex < lastIndex;
            if (!hasMoved)
                lastIndex = shown.LastIndex;
            // HasChanged stands first so that it runs even for a new picture: drawing needs the
            // matrix, size and bounds that it refreshes.
            if ((HasChanged(shown, picture) || hasMoved) && !isNew)
            {
                _damage.Add(bounds);
                _damage.Add(shown.Bounds);
            }
            isUnsettled |= shown.IsUnsettled;
            shown.LastIndex = i;
        }

        if (isNew)
            _damage.Add(picture);
        // Asks for another frame, in which what has come to rest is drawn sharply.
        if (isUnsettled)
            Visuals.Mark();
    }

    private static bool HasChanged(ShownGraphic shown, SKRectI picture)
    {
        try
        {
            return shown.Refresh(picture);
        }
        catch (Exception exception)
        {
            // A graphic that fails counts as unchanged, and the others are still followed.
            Log.Error($"{shown.Graphic} cannot tell where it is: {exception.Message}", exception);
            return false;
        }
    }

    private void DrawInStrips(SKSurface surface)
    {
        foreach (var area in _damage.Areas)
            Strips.Draw(surface, area, canvas => Draw(canvas, area));
    }

    private void Draw(SKCanvas canvas)
    {
        foreach (var area in _damage.Areas)
        {
            var unchanged = canvas.Save();
            // Areas are in pixels of the picture, so the clip must not pass through a matrix that
            // the canvas brought along.
            canvas.ResetMatrix();
            canvas.ClipRect(area);
            Draw(canvas, area);
            canvas.RestoreToCount(unchanged);
        }
    }

    private void Draw(SKCanvas canvas, SKRectI area)
    {
        var first = FindLowestVisible(area);
        // Nothing covers the area, so what was there has to go; without a background it becomes
        // transparent.
        if (first < 0)
            canvas.Clear(_background?.ToSkia() ?? default);
        ShownMask? mask = null;
        for (var i = Math.Max(0, first); i < _list.Graphics.Count; i++)
        {
            var shown = _list.Graphics[i];
            if (!shown.Bounds.Touches(area))
                continue;
            SwitchMask(canvas, mask, shown.Mask);
            mask = shown.Mask;
            Draw(canvas, shown);
        }
        // Leaves the masks that are still open: each holds a saved canvas state, and one shaped by
        // a graphic is only applied on leaving.
        SwitchMask(canvas, mask, null);
    }

    /// <summary>What lies below the topmost graphic that covers the area need not be drawn.</summary>
    private int FindLowestVisible(SKRectI area)
    {
        for (var i = _list.Graphics.Count - 1; i >= 0; i--)
        {
            if (_list.Graphics[i].Covers(area))
                return i;
        }
        return -1;
    }

    /// <summary>
    /// Leaves and enters masks one at a time, innermost out first, until both sides meet at a
    /// common parent or at none. From B to C, both within A, it leaves B and enters C, while A
    /// stays open.
    /// </summary>
    private static void SwitchMask(SKCanvas canvas, ShownMask? from, ShownMask? to)
    {
        if (from == to)
            return;
        if (from is not null && (to is null || from.Depth >= to.Depth))
        {
            from.Leave(canvas);
            SwitchMask(canvas, from.Parent, to);
        }
        else
        {
            SwitchMask(canvas, from, to!.Parent);
            to.Enter(canvas);
        }
    }

    private static void Draw(SKCanvas canvas, ShownGraphic shown)
    {
        // A graphic that throws may leave saved states behind; unless they are undone, leaving the
        // mask would restore the wrong one.
        var level = canvas.SaveCount;
        try
        {
            canvas.SetMatrix(shown.Matrix);
            if (shown.Graphic.Material.OrNull() is { } material)
                Effects.Draw(canvas, shown.LocalReach, material, c => shown.Graphic.Draw(c, shown.Size, shown.Colour));
            else
                shown.Graphic.Draw(canvas, shown.Size, shown.Colour);
        }
        catch (Exception exception)
        {
            Log.Error($"{shown.Graphic} could not be drawn: {exception.Message}", exception);
            canvas.RestoreToCount(level);
        }
    }
}
