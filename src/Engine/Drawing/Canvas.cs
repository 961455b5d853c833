using System.Numerics;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Drawing;

/// <summary>Anything with a place of its own in the drawing order.</summary>
public interface ISorted
{
    /// <summary>Higher ones are drawn over lower ones.</summary>
    int SortingOrder { get; set; }
}

/// <summary>
/// A sheet of interface that covers the screen. In one without a camera, world positions are pixels of the screen
/// counted from its lower left corner. A canvas below another one is a part of it that can have an order of its own.
/// </summary>
public sealed class Canvas : Component, ISorted
{
    /// <summary>The camera before which the canvas hangs; none: it lies over everything.</summary>
    public Camera? Camera
    {
        get;
        set
        {
            if (field == value)
                return;
            Unhang();
            Set(ref field, value);
            Hang();
        }
    }

    /// <summary>How far before its camera the canvas hangs, in world units.</summary>
    public float Distance { get; set => Set(ref field, value); } = 100;

    /// <summary>Whether a canvas below another one leaves its place in the hierarchy for its own order.</summary>
    public bool OverridesSorting { get; set => Set(ref field, value); }

    public int SortingOrder { get; set => Set(ref field, value); }

    /// <summary>The outermost canvas around this one.</summary>
    public Canvas Root => Owner.Parent?.GetAbove<Canvas>()?.Root ?? this;

    public bool IsRoot => Root == this;

    /// <summary>How many pixels a unit of the canvas takes.</summary>
    public float ScaleFactor => Owner.Get<CanvasScaler>() is { Enabled: true } scaler ? scaler.ScaleFactor : 1;

    private Camera? LiveCamera => Camera.OrNull();

    /// <summary>Lays an outermost canvas over the screen, or over the view of its camera.</summary>
    public void Fit()
    {
        if (!IsRoot)
            return;
        var camera = LiveCamera;
        var pixels = camera?.PixelSize ?? new Vector2(Screen.Width, Screen.Height);
        var scale = ScaleFactor;
        var unitsPerPixel = camera?.UnitsPerPixel(Distance) ?? 1;

        Transform.Size = pixels / scale;
        Transform.Scale = new Vector3(scale * unitsPerPixel);
        Transform.Angles = camera?.Transform.Angles ?? Vector3.Zero;
        var middle = camera is null
            ? new Vector3(pixels / 2, 0)
            : camera.Transform.Position + camera.Forward * Distance;
        Transform.Position += middle - Transform.ToWorld(new(Transform.Rect.Center, 0));
    }

    protected internal override void OnActivate()
    {
        Screen.Changed += Fit;
        Hang();
        Fit();
    }

    protected internal override void OnDeactivate()
    {
        Screen.Changed -= Fit;
        Unhang();
    }

    /// <summary>Stays before the camera wherever it goes.</summary>
    private void Hang()
    {
        if (IsActive && LiveCamera is { } camera)
            Transform.Follow(camera.Transform, Fit);
    }

    private void Unhang()
    {
        if (Camera is { } camera)
            Transform.Leave(camera.Transform);
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Visuals.MarkStructure();
        if (IsActive)
            Fit();
    }
}

/// <summary>Scales the canvas on its object so that the reference size fits the screen's width or height.</summary>
public sealed class CanvasScaler : Component
{
    public Vector2 ReferenceSize { get; set => Set(ref field, value); } = new(1136, 640);

    /// <summary>0 fits the width, 1 the height; none: both, so that the whole reference size shows on any screen.</summary>
    public float? Match { get; set => Set(ref field, value); }

    public float ScaleFactor
    {
        get
        {
            var pixels = Owner.Get<Canvas>()?.Camera.OrNull()?.PixelSize ?? new Vector2(Screen.Width, Screen.Height);
            var ratio = pixels / ReferenceSize;
            return Match is { } match ? MathF.Pow(ratio.X, 1 - match) * MathF.Pow(ratio.Y, match) : Math.Min(ratio.X, ratio.Y);
        }
    }

    protected internal override void OnActivate() => Fit();

    protected internal override void OnDeactivate() => Fit();

    private void Fit()
    {
        if (Owner.Get<Canvas>() is { IsActive: true } canvas)
            canvas.Fit();
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (IsActive)
            Fit();
    }
}
