using System.Numerics;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>One way of looking at the world: through a camera, or straight at the canvases that lie over everything.</summary>
internal sealed class View(Camera? camera, Func<Matrix4x4> toPixels, bool showsWorld = true)
{
    private Matrix4x4 _toPixels;

    public Camera? Camera { get; } = camera;

    /// <summary>Whether things are seen that stand in the world by themselves.</summary>
    public bool ShowsWorld { get; } = showsWorld;

    public static View Through(Camera camera) => new(camera, camera.WorldToPixels);

    /// <summary>World positions are the screen's pixels, counted from its lower left corner.</summary>
    public static View OfScreen() => new(null, () => Matrix4x4.CreateScale(1, -1, 1) * Matrix4x4.CreateTranslation(0, Screen.Height, 0), showsWorld: false);

    /// <summary>Looks at an object's rectangle so that it fills a picture.</summary>
    public static View Of(SceneObject target, SKSizeI pixels) => new(null, () =>
    {
        var rect = target.Transform.Rect;
        Matrix4x4.Invert(target.Transform.LocalToWorld, out var toLocal);
        return toLocal * Matrix4x4.CreateTranslation(-rect.Left, -rect.Top, 0)
            * Matrix4x4.CreateScale(pixels.Width / rect.Width, -pixels.Height / rect.Height, 1);
    });

    /// <summary>Follows the camera to where it is now.</summary>
    public void Refresh() => _toPixels = toPixels();

    public bool Sees(string layer) => Camera?.Sees(layer) ?? layer != Camera.HiddenLayer;

    /// <summary>A camera that names its layers sees the canvases of other cameras too.</summary>
    public bool Sees(Canvas canvas) => canvas.Camera.OrNull() is { } own ? own == Camera || Camera?.Layers is not null : Camera is null;

    public float DistanceTo(Transform transform) => Vector4.Transform(new Vector4(transform.Position, 1), _toPixels).Z;

    /// <summary>Leads from an area, with y pointing down from its upper left corner, to pixels.</summary>
    public SKMatrix ToPixels(Transform transform, Rect area)
    {
        var m = transform.LocalToWorld * _toPixels;
        // What was turned and turned back stands upright, and is drawn much faster so.
        if (MathF.Abs(m.M12) + MathF.Abs(m.M21) < 1e-5f)
            m.M12 = m.M21 = 0;
        return new(
            m.M11, -m.M21, area.Left * m.M11 + area.Top * m.M21 + m.M41,
            m.M12, -m.M22, area.Left * m.M12 + area.Top * m.M22 + m.M42,
            m.M14, -m.M24, area.Left * m.M14 + area.Top * m.M24 + m.M44);
    }
}
