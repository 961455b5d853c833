using System.Numerics;

namespace Clubroom.Client.Ui.Fitting;

/// <summary>
/// Fits a scene to any screen: cameras show at least the design's area, and the interface keeps away from cut-outs and from
/// the far ends of very wide or very high screens.
/// </summary>
public sealed class ResponsiveScaler : Component
{
    public enum SafeAreaModes
    {
        /// <summary>The interface stays in the screen's safe area.</summary>
        Auto = 0,

        /// <summary>It keeps the distances <see cref="SafeAreaMin"/> and <see cref="SafeAreaMax"/>, where the screen has an unsafe part.</summary>
        Manual = 1,

        AutoAndManual = 2,
    }

    public enum ScalingModes
    {
        Width = 0,
        Height = 1,

        /// <summary>By whichever side of the screen is shorter than the design's.</summary>
        Flexible = 2,
    }

    public Vector2 BaseResolution = new(1136, 640);

    /// <summary>The widest and the highest screen that the interface fills.</summary>
    public Vector2 MaxResolutionWidth = new(2688, 1242);
    public Vector2 MaxResolutionHeight = new(1242, 2688);

    /// <summary>Added to the size of all parallel cameras.</summary>
    public float ZoomRate { get; set; }

    public SafeAreaModes SafeAreaMode;

    /// <summary>Distances from the left and the lower side, in units of the canvas.</summary>
    public Vector2 SafeAreaMin;

    /// <summary>Distances from the right and the upper side.</summary>
    public Vector2 SafeAreaMax;

    public Camera[] Camera3DList = [];

    /// <summary>What the cameras show on a screen of the design's proportions: half the height of parallel ones, the angle of the others.</summary>
    public float[] OrthographicSize = [];
    public float[] FieldOfView = [];

    public CanvasScaler[] CanvasList = [];
    public Transform[] GUIRootList = [];
    public ScalingModes ScalingMode = ScalingModes.Flexible;

    [NotCloned]
    private float _BeforeZoomRate;

    private static float Aspect => Screen.Width / (float)Screen.Height;

    private float BaseAspect => BaseResolution.X / BaseResolution.Y;

    public void ApplyAll()
    {
        ApplySafeArea();
        ApplyCameraSize(ScalingMode);
        ApplyCanvasScaler(ScalingMode);
    }

    protected override void OnActivate()
    {
        Screen.Changed += ApplyAll;
        ApplyAll();
    }

    protected override void OnLateFrame()
    {
        if (ZoomRate != _BeforeZoomRate)
            ApplyCameraSize(ScalingMode);
    }

    protected override void OnDeactivate() => Screen.Changed -= ApplyAll;

    private void ApplyCameraSize(ScalingModes mode)
    {
        _BeforeZoomRate = ZoomRate;
        var factor = mode == ScalingModes.Width || (mode == ScalingModes.Flexible && Aspect < BaseAspect) ? BaseAspect / Aspect : 1;
        foreach (var (i, camera) in Camera3DList.Index())
        {
            if (!camera.IsAlive())
                continue;
            if (camera.IsOrthographic && i < OrthographicSize.Length)
                camera.OrthographicSize = factor * (OrthographicSize[i] + ZoomRate);
            else if (!camera.IsOrthographic && i < FieldOfView.Length)
                camera.FieldOfView = factor * FieldOfView[i];
        }
    }

    private void ApplyCanvasScaler(ScalingModes mode)
    {
        foreach (var scaler in CanvasList)
            scaler.Match = mode switch { ScalingModes.Width => 0, ScalingModes.Height => 1, _ => null };
    }

    private void ApplySafeArea()
    {
        var screen = new Vector2(Screen.Width, Screen.Height);
        var (safe, isLimited) = LimitedArea(screen);
        var (min, max) = (safe.Position, screen - safe.Position - safe.Size);
        var isFull = min + max == Vector2.Zero;
        foreach (var root in GUIRootList)
        {
            if (root.Owner.Parent?.GetAbove<Canvas>() is not { } canvas)
                continue;
            var scale = isFull ? Vector2.Zero : canvas.Transform.Size / screen;
            (root.OffsetMin, root.OffsetMax) = (
                new(Inset(min.X, max.X, scale.X, SafeAreaMin.X, isLimited.X), Inset(min.Y, max.Y, scale.Y, SafeAreaMin.Y, isLimited.Y)),
                -new Vector2(Inset(max.X, min.X, scale.X, SafeAreaMax.X, isLimited.X), Inset(max.Y, min.Y, scale.Y, SafeAreaMax.Y, isLimited.Y)));
        }
    }

    /// <summary>How far the interface keeps away from a side, given how many pixels are unsafe there and opposite.</summary>
    /// <param name="scale">Units of the canvas to a pixel; 0 on a screen without unsafe parts.</param>
    private float Inset(float pixels, float opposite, float scale, float manual, bool isLimited) => SafeAreaMode switch
    {
        _ when scale == 0 => 0,
        SafeAreaModes.AutoAndManual => pixels * scale + manual,
        SafeAreaModes.Manual when !isLimited => pixels + opposite > 0 ? manual : 0,
        _ => pixels * scale,
    };

    /// <summary>The safe area, no wider and no higher than the interface may be.</summary>
    private (Rect Area, (bool X, bool Y) IsLimited) LimitedArea(Vector2 screen)
    {
        var safe = Screen.SafeArea;
        var width = screen.Y * MaxResolutionWidth.X / MaxResolutionWidth.Y;
        var height = screen.X * MaxResolutionHeight.Y / MaxResolutionHeight.X;
        if (Aspect > BaseAspect && width < safe.Width)
            return (new((screen.X - width) / 2, safe.Bottom, width, safe.Height), (true, false));
        if (Aspect < BaseAspect && height < safe.Height)
            return (new(safe.Left, (screen.Y - height) / 2, safe.Width, height), (false, true));
        return (safe, (false, false));
    }
}

/// <summary>Keeps an object in the middle of its outermost canvas and as large as it, wherever it stands.</summary>
public sealed class CanvasStretcher : Component
{
    /// <summary>The object keeps its own size.</summary>
    public bool NoFixScale;

    public void Apply()
    {
        var canvas = Owner.Parent!.GetAbove<Canvas>()?.Root.Transform;
        if (canvas is null)
            return;
        Transform.AnchorMin = Transform.AnchorMax = new(0.5f);
        if (!NoFixScale)
            Transform.SizeDelta = canvas.Size;
        Transform.Position = canvas.ToWorld(new(canvas.Rect.Center, 0));
    }

    protected override void OnActivate() => Apply();

    protected override void OnLateFrame() => Apply();
}
