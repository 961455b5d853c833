/*
 * Checks how arrows, Tab and Enter choose and press controls on a Stage. The constructor lays out
 * two buttons in an upper row and one below and between them; y grows upwards. Press sends a key
 * through RawInput and runs the frames, after which tests read Chosen, the name of the module's
 * key target, and _clicked, to which each button adds its name. Keys that must stay held go to
 * RawInput directly.
 */
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Tests.Ui;
using Clubroom.Engine.Ui;

namespace Clubroom.Engine.Tests.Input;

public sealed class KeyNavigationTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly List<string> _clicked = [];

    public KeyNavigationTests()
    {
        AddButton("upper left", 0, 200);
        AddButton("upper right", 200, 200);
        AddButton("lower", 100, 0);
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Arrows_begin_in_the_middle_and_lead_to_the_nearest_control_and_tab_goes_through_all()
    {
        Press(Key.Down);
        Assert.Equal("upper right", Chosen);
        Press(Key.Left);
        Assert.Equal("upper left", Chosen);
        Press(Key.Right);
        Assert.Equal("upper right", Chosen);
        Press(Key.Down);
        Assert.Equal("lower", Chosen);
        // Nothing lies further down, so the choice stays. Arrows stop at the edge, while Tab wraps
        // from the last control to the first.
        Press(Key.Down);
        Assert.Equal("lower", Chosen);
        Press(Key.Tab);
        Assert.Equal("upper left", Chosen);
        // Shift stays down through the next Tab, which therefore goes backwards and wraps from the
        // first control to the last.
        RawInput.Press(Key.Shift);
        Press(Key.Tab);
        Assert.Equal("lower", Chosen);
    }

    [Fact]
    public void Arrows_to_the_side_keep_to_their_row_however_far_the_next_control_is()
    {
        AddButton("far right", 900, 200);
        // This one spans 140 to 190 in height and so misses the row from 200 to 250, though it is
        // far closer than the button at 900. Right and Left both pass over it.
        AddButton("near, but lower", 330, 140);
        Press(Key.Down);
        Press(Key.Right);
        Assert.Equal("far right", Chosen);
        Press(Key.Left);
        Assert.Equal("upper right", Chosen);
    }

    [Fact]
    public void Arrows_go_past_what_stands_aside_but_tab_does_not()
    {
        // The picture fills the gap between the upper buttons. Right skips it, but Tab, which
        // follows the order of adding, reaches it last, after lower.
        _stage.Add("picture", 120, 200, 60, 50).Add<AsideButton>();
        Press(Key.Tab);
        Press(Key.Right);
        Assert.Equal("upper right", Chosen);
        Press(Key.Tab);
        Press(Key.Tab);
        Assert.Equal("picture", Chosen);
    }

    [Fact]
    public void The_arrows_along_a_slider_move_it_and_the_others_lead_on()
    {
        var slider = _stage.Add("slider", 0, 100, 300, 50).Add<Slider>();
        Press(Key.Tab);
        Press(Key.Down);
        // Two steps right and one left leave a single step, 0.05. Down isn't along the slider, so
        // it moves the choice on instead.
        Press(Key.Right);
        Press(Key.Right);
        Press(Key.Left);
        Assert.Equal(("slider", 0.05f), (Chosen, slider.Value));
        Press(Key.Down);
        Assert.Equal("lower", Chosen);
    }

    [Fact]
    public void A_held_arrow_repeats_after_half_a_second()
    {
        for (var i = 0; i < 12; i++)
            AddButton($"{i}", 40 * i, 400, 30);
        Press(Key.Tab);
        // Up starts from upper left, whose centre is at x 50. Button "1" has its centre at 55,
        // closer than "0" at 15 or "2" at 95.
        Press(Key.Up);
        Assert.Equal("1", Chosen);
        RawInput.Press(Key.Right);
        // Within 28 frames only the press itself counts, one step from 1 to 2. The next 30 frames
        // pass the half second and bring five repeats, up to 7.
        _stage.Run(28);
        Assert.Equal("2", Chosen);
        _stage.Run(30);
        Assert.Equal("7", Chosen);
    }

    [Fact]
    public void Enter_clicks_what_was_chosen_with_the_keyboard_and_nothing_else()
    {
        // A mouse click on upper right is no choice by keyboard, so Enter must not press that
        // button again.
        _stage.Click(250, 210);
        _clicked.Clear();
        Press(Key.Enter);
        Assert.Empty(_clicked);
        Press(Key.Left);
        Press(Key.Enter);
        Assert.Equal(["upper left"], _clicked);

        // A lock ends the press, and what a popup covers can't be reached.
        RawInput.Press(Key.Enter);
        _stage.Run();
        _stage.Events.Module.IsLocked = true;
        _stage.Run();
        _stage.Events.Module.IsLocked = false;
        RawInput.Release(Key.Enter);
        _stage.Run();
        // Covers heights 150 to 550 and with them both upper buttons. Enter no longer reaches the
        // chosen one, and lower is all that is left for the arrows.
        _stage.Add("popup", 0, 150, 1000, 400);
        Press(Key.Enter);
        Assert.Equal(["upper left"], _clicked);
        Press(Key.Up);
        Assert.Equal("lower", Chosen);
    }

    [Fact]
    public void A_popup_that_a_key_has_opened_shows_at_once_what_enter_would_press()
    {
        AddMain("yes", 300, 400);
        AddButton("no", 100, 400);
        // No key has been used yet, so beginning anew offers nothing. After Enter the same call
        // puts the choice on the main control.
        _stage.Events.Module.BeginAnew();
        _stage.Run();
        Assert.Null(Chosen);

        Press(Key.Enter);
        _stage.Events.Module.BeginAnew();
        _stage.Run();
        Assert.Equal("yes", Chosen);
        Press(Key.Left);
        Assert.Equal("no", Chosen);
    }

    [Fact]
    public void Enter_presses_the_main_control_while_nothing_is_chosen_and_a_popup_offers_its_own()
    {
        AddMain("start", 0, 400);
        Press(Key.Enter);
        Assert.Equal(["start"], _clicked);
        // Enter pressed the main control without choosing it.
        Assert.Null(Chosen);

        Press(Key.Tab);
        Assert.Equal("upper left", Chosen);
        var popup = _stage.Add("veil", 0, 0, 1000, 1000);
        // Added after the veil, so it lies on top and is the one control within reach.
        var yes = AddMain("yes", 300, 300);
        _stage.Run();
        Assert.Equal("yes", Chosen);

        // Once it has closed, the choice is as before.
        popup.Active = yes.Active = false;
        _stage.Run();
        Assert.Equal("upper left", Chosen);
    }

    [Fact]
    public void What_was_only_offered_goes_on_to_the_next_main_control_and_what_was_chosen_stays()
    {
        Press(Key.Tab);
        AddMain("first", 0, 400);
        _stage.Events.Module.BeginAnew();
        _stage.Run();
        Assert.Equal("first", Chosen);
        // The choice of first was only an offer, so it moves to second and back again when second
        // goes away.
        var second = AddMain("second", 200, 400);
        _stage.Run(10);
        Assert.Equal("second", Chosen);
        second.Active = false;
        _stage.Run(10);
        Assert.Equal("first", Chosen);

        // An arrow turns the offer into a real choice: upper left stays chosen even when second
        // returns.
        Press(Key.Down);
        second.Active = true;
        _stage.Run(10);
        Assert.Equal("upper left", Chosen);
    }

    [Fact]
    public void A_line_of_text_keeps_its_keys_but_for_those_that_lead_out_of_it()
    {
        var field = _stage.Add("field", 0, 400, 100, 50).Add<InputField>();
        foreach (var way in new[] { Key.Tab, Key.Down })
        {
            field.Focus();
            // Left belongs to the text while the field has the focus. Tab and Down leave it, and
            // both end at upper left: Tab by wrapping round, Down because that button lies below.
            Press(Key.Left);
            Assert.True(field.IsFocused);
            Press(way);
            Assert.Equal("upper left", Chosen);
            Assert.False(field.IsFocused);
            // A click on an empty spot, so that the second round doesn't begin with the choice of
            // the first.
            _stage.Click(900, 900);
        }

        AddMain("done", 200, 400);
        field.Focus();
        // Enter leaves the field for the main control but doesn't press it in the same stroke.
        Press(Key.Enter);
        Assert.Equal("done", Chosen);
        Assert.Empty(_clicked);
    }

    [Fact]
    public void The_mouse_goes_on_with_the_button_that_enter_has_pressed()
    {
        // The mouse rests on the very button that Tab chooses, so both kinds of input work on one
        // control. The later click counts as usual and takes the choice away.
        _stage.MoveTo(50, 210);
        Press(Key.Tab);
        Press(Key.Enter);
        _stage.Click(50, 210);
        Assert.Equal(["upper left", "upper left"], _clicked);
        Assert.Null(Chosen);
    }

    private string? Chosen => _stage.Events.Module.KeyTarget?.Name;

    private void AddButton(string name, float x, float y, float width = 100) =>
        _stage.Add(name, x, y, width, 50).Add<Button>().Clicked = () => _clicked.Add(name);

    private SceneObject AddMain(string name, float x, float y)
    {
        var button = _stage.Add(name, x, y, 100, 50);
        button.Add<MainButton>().Clicked = () => _clicked.Add(name);
        return button;
    }

    /// <summary>
    /// One frame sees the key go down and another sees it come up; a control pressed with Enter
    /// needs both.
    /// </summary>
    private void Press(Key key)
    {
        RawInput.Press(key);
        _stage.Run();
        RawInput.Release(key);
        _stage.Run();
    }

    private sealed class AsideButton : Button
    {
        public override bool IsAside => true;
    }

    private sealed class MainButton : Button
    {
        public override bool IsMain => true;
    }
}
