/*
 * Checks how interfaces and cameras adapt to screen shapes, cut-outs and nesting. The constructor
 * builds a canvas with a root that fills it, and each test adds the component it needs, changes
 * the global Screen and measures the offsets or corners that result. Canvas and Screen both
 * outlive a test, so Dispose has to undo them.
 */
using System.Numerics;
using Clubroom.Client.Ui.Fitting;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Tests.Ui;

public sealed class FittingTests : IDisposable
{
    private readonly SceneObject _canvas = new("Canvas");
    private readonly SceneObject _root;

    public FittingTests()
    {
        _canvas.Add<Canvas>();
        _canvas.Add<CanvasScaler>();
        // In the persistent scene the canvas is not removed by a scene change, so Dispose destroys
        // it by hand.
        _canvas.MoveTo(Scene.Persistent);
        _root = new("Root", _canvas);
        _root.Transform.Fill();
    }

    public void Dispose()
    {
        _canvas.Destroy();
        Screen.Set(1136, 640);
    }

    [Theory]
    [InlineData(1920, 1080, 1, 1, 0, 0)]
    [InlineData(1536, 2048, 2.3666f, 1, 0, 0)]
    [InlineData(3440, 1440, 1, 1, 72, 0)]
    [InlineData(1000, 3000, 5.325f, 1, 0, 475)]
    public void Any_screen_shows_the_whole_design_and_no_endless_interface(int width, int height, float factor, float zoom, float side, float top)
    {
        var camera = new SceneObject("Camera", _canvas) { Active = false }.Add<Camera>();
        var fit = _root.Add<ResponsiveScaler>();
        (fit.Camera3DList, fit.OrthographicSize, fit.GUIRootList) = ([camera], [3.2f], [_root.Transform]);
        fit.ZoomRate = zoom;
        Screen.Set(width, height);

        // The size of 3.2 plus a zoom of 1 gives 4.2. On screens narrower than the 1136 by 640
        // design the camera sees more, to keep the full width: 1.775 / (1536 / 2048) is about
        // 2.367. Wider screens keep a factor of 1.
        Assert.Equal(factor * 4.2f, camera.OrthographicSize, 0.01f);
        // Only extreme shapes get margins, equal on both sides: the very wide screen left and
        // right, the very tall one above and below.
        Assert.Equal(new Vector2(side, top), Round(_root.Transform.OffsetMin));
        Assert.Equal(new Vector2(-side, -top), Round(_root.Transform.OffsetMax));
        Assert.True(_canvas.Transform.Size is { X: >= 1135.9f, Y: >= 639.9f });
    }

    [Theory]
    [InlineData(ResponsiveScaler.SafeAreaModes.Auto, 100, 0, 0)]
    [InlineData(ResponsiveScaler.SafeAreaModes.Manual, 10, 30, 0)]
    [InlineData(ResponsiveScaler.SafeAreaModes.AutoAndManual, 110, 30, 20)]
    public void Interfaces_keep_away_from_cut_outs(ResponsiveScaler.SafeAreaModes mode, float left, float right, float bottom)
    {
        var fit = _root.Add<ResponsiveScaler>();
        (fit.SafeAreaMode, fit.SafeAreaMin, fit.SafeAreaMax, fit.GUIRootList) = (mode, new(10, 20), new(30, 40), [_root.Transform]);
        Screen.Set(1136, 640, safeArea: new Rect(100, 0, 1036, 640));
        // The cut-out takes 100 on the left. Auto uses just that, Manual the set margins of 10 and
        // 30 but none at the bottom, and both together add up: 100 + 10 is 110, with 20 at the
        // bottom.
        Assert.Equal((left, right, bottom), (_root.Transform.OffsetMin.X, -_root.Transform.OffsetMax.X, _root.Transform.OffsetMin.Y));
        Screen.Set(1136, 640);
        // On a screen without cut-outs the set margins go as well, in each of the three modes.
        Assert.Equal(Vector2.Zero, _root.Transform.OffsetMin);
    }

    [Fact]
    public void A_stretched_object_covers_the_screen_from_anywhere()
    {
        var inner = new SceneObject("Inner", _root);
        inner.Transform.Size = new(300, 100);
        inner.Transform.AnchoredPosition = new(-200, 150);
        var popup = new SceneObject("Popup", inner);
        popup.Add<CanvasStretcher>();
        // The stretcher gets one short run of the loop before it is measured. Its parent is small
        // and off centre, so only corners in world space can show that it covers the canvas.
        GameLoop.Run(0.02);
        Assert.Equal(_canvas.Transform.WorldCorners().Select(Round), popup.Transform.WorldCorners().Select(Round));
    }

    /// <summary>
    /// Whole units keep tiny floating-point differences from failing an exact comparison.
    /// </summary>
    private static Vector2 Round(Vector2 value) => new(MathF.Round(value.X), MathF.Round(value.Y));

    private static Vector2 Round(Vector3 value) => Round(new Vector2(value.X, value.Y));
}
