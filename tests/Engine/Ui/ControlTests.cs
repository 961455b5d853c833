/*
 * Drives buttons and sliders with simulated pointer input and checks their callbacks and looks.
 * Tests add controls to the Stage at window positions, then press, move and release there. A
 * button's looks come either from a sprite for each state or from tints that fade over frames, and
 * both ways are tested. NewSlider builds the track, fill and handle that the slider tests share.
 */
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Ui;
using SkiaSharp;

namespace Clubroom.Engine.Tests.Ui;

public sealed class ControlTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_button_clicks_only_while_it_may()
    {
        var clicks = 0;
        var button = _stage.Add("Button", 0, 0, 100, 50).Add<Button>();
        button.Clicked += () => clicks++;
        _stage.Click(50, 25);
        Assert.Equal(1, clicks);

        button.Interactable = false;
        _stage.Click(50, 25);
        button.Interactable = true;
        // A group on the root blocks the button below it, though the button itself is interactable
        // again.
        var group = _stage.Root.Add<CanvasGroup>();
        group.IsInteractable = false;
        _stage.Click(50, 25);
        Assert.Equal(1, clicks);

        group.IsInteractable = true;
        button.Clicked = null;
        _stage.Click(50, 25);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_button_looks_pressed_while_the_pointer_is_down_on_it()
    {
        var (normal, pressed, disabled) = (NewSprite(), NewSprite(), NewSprite());
        var target = _stage.Add("Button", 0, 0, 100, 50);
        var face = target.Get<Image>()!;
        face.Sprite = normal;
        var label = new SceneObject("Label", target).Add<Label>();
        label.Colour = Colour.Black;
        var button = target.Add<Button>();
        (button.Face, button.PressedSprite, button.DisabledSprite) = (face, pressed, disabled);
        (button.PressedOffset, button.DisabledLabelColour) = (new(0, -4), Colour.Parse("#6B6377"));
        var height = label.Transform.Position.Y;

        _stage.Press(50, 25);
        Assert.Equal((pressed, height - 4), (face.Sprite, label.Transform.Position.Y));
        // Still held, the pointer brings back the normal look by leaving, and the pressed one by
        // returning.
        _stage.MoveTo(500, 25);
        Assert.Equal((normal, height), (face.Sprite, label.Transform.Position.Y));
        _stage.MoveTo(50, 25);
        Assert.Equal(pressed, face.Sprite);
        _stage.Release();
        Assert.Equal(normal, face.Sprite);

        button.Interactable = false;
        Assert.Equal((disabled, "#6B6377"), (face.Sprite, Hex(label.Colour)));
        // Copied while disabled, the button has to bring its normal looks along; otherwise the
        // copy would take the disabled sprite and colour for its normal ones.
        var copy = target.Clone(_stage.Root).Get<Button>()!;
        copy.Interactable = true;
        Assert.Equal((normal, "#000000"), (copy.Owner.Get<Image>()!.Sprite, Hex(copy.Owner.Find("Label")!.Get<Label>()!.Colour)));
        copy.Owner.Destroy();

        var other = NewSprite();
        // A sprite set from outside while the button is disabled becomes the new normal one, so
        // enabling does not bring back the old.
        face.Sprite = other;
        button.Interactable = true;
        Assert.Equal((other, "#000000"), (face.Sprite, Hex(label.Colour)));

        // Hidden while it is pressed, it is at rest when it shows again.
        _stage.Press(50, 25);
        target.Active = false;
        target.Active = true;
        Assert.Equal((other, height), (face.Sprite, label.Transform.Position.Y));
        _stage.Release();
    }

    [Fact]
    public void Without_pictures_of_their_own_states_are_tints()
    {
        var button = _stage.Add("Button", 0, 0, 100, 50).Add<Button>();
        button.Face = button.Owner.Get<Image>();
        _stage.Press(50, 25);
        _stage.Run(3);
        Assert.InRange(button.Face!.Tint.R, 0.8f, 0.95f);
        _stage.Run(10);
        Assert.Equal(button.Colours.Pressed, button.Face.Tint);
        // The pointer is still down here, so this also shows that the disabled tint goes before
        // the pressed one.
        button.Interactable = false;
        _stage.Run(10);
        Assert.Equal(button.Colours.Disabled, button.Face.Tint);
        _stage.Release();
    }

    [Fact]
    public void A_slider_jumps_to_a_press_and_follows_the_drag()
    {
        var slider = NewSlider(out var fill, out var handle);
        var values = new List<float>();
        slider.ValueChanged = values.Add;

        // The press at 150 is 50 of 200 along the track, which gives 25, and 250 gives 75. A
        // height of 500 is far off the track, but a drag goes on following x.
        _stage.Press(150, 10);
        _stage.MoveTo(250, 500);
        Assert.Equal([25, 75], values);
        Assert.Equal((150, 250), (fill.Size.X, handle.Position.X));

        // Beyond the end the value is held at 100, and after the release moves no longer count.
        _stage.MoveTo(900, 10);
        _stage.Release();
        _stage.MoveTo(150, 10);
        Assert.Equal(100, slider.Value);

        // The handle is taken where it is touched.
        slider.Value = 50;
        values.Clear();
        // The handle spans 190 to 210. Taken 8 to the right of its centre, it keeps that distance,
        // so a move of 20 adds 10 and gives 60, not 64.
        _stage.Press(208, 10);
        Assert.Empty(values);
        _stage.MoveTo(228, 10);
        Assert.Equal(60, slider.Value, 0.01f);
        _stage.Release();
    }

    [Theory]
    [InlineData(SliderDirection.LeftToRight, 150, 10, 25)]
    [InlineData(SliderDirection.RightToLeft, 150, 10, 75)]
    [InlineData(SliderDirection.BottomToTop, 110, 5, 25)]
    [InlineData(SliderDirection.TopToBottom, 110, 5, 75)]
    public void A_slider_runs_in_its_direction(SliderDirection direction, float x, float y, float value)
    {
        var slider = NewSlider(out _, out _);
        slider.Direction = direction;
        // Without a handle no press can take hold of one, so the value comes from the point alone:
        // 5 of 20 upwards is 25, and counted from the top 75.
        slider.Handle = null;
        _stage.Press(x, y);
        Assert.Equal(value, slider.Value);
        _stage.Release();
    }

    [Fact]
    public void A_range_bounds_the_value_without_a_report()
    {
        var slider = NewSlider(out _, out _);
        slider.Value = 80;
        slider.ValueChanged = _ => Assert.Fail("The range is no new value.");
        // Lowering the limit cuts 80 to 50, and raising it again does not bring the 80 back.
        slider.Max = 50;
        Assert.Equal(50, slider.Value);
        slider.Max = 100;
        Assert.Equal(50, slider.Value);

        var filled = _stage.Add("Filled", 0, 100, 100, 20).Get<Image>()!;
        filled.Type = ImageType.Filled;
        slider.Fill = filled.Transform;
        Assert.Equal(0.5f, filled.FillAmount);
        slider.Fill = null;
        slider.ValueChanged = null;
        slider.Value = 10;
        Assert.Equal(0.5f, filled.FillAmount);
    }

    /// <summary>A slider from 0 to 100 whose track lies from 100 to 300.</summary>
    private Slider NewSlider(out Transform fill, out Transform handle)
    {
        var track = _stage.Add("Slider", 100, 0, 200, 20);
        fill = _stage.Add("Fill", 0, 0, 0, 0, track).Transform;
        fill.Fill();
        handle = _stage.Add("Handle", 0, 0, 20, 20, track).Transform;
        // With the pivot in the middle across, Position.X is the handle's centre.
        handle.Pivot = new(0.5f, 0);
        var slider = track.Add<Slider>();
        (slider.Max, slider.Fill, slider.Handle) = (100, fill, handle);
        return slider;
    }

    private static Sprite NewSprite() => new(SKImage.Create(new SKImageInfo(4, 4)));

    /// <summary>
    /// Adding 0.5 rounds to the nearest step; a channel a hair under 107 / 255 would otherwise be
    /// cut to 106.
    /// </summary>
    private static string Hex(Colour colour) => $"#{(int)(colour.R * 255 + 0.5f):X2}{(int)(colour.G * 255 + 0.5f):X2}{(int)(colour.B * 255 + 0.5f):X2}";
}
