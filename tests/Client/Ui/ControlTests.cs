/*
 * Drives buttons and toggles through a stage with simulated presses and passing time, and checks
 * what they report. Each test builds its own small widget tree, hangs callbacks on the control and
 * collects what they tell in a local variable. Time moves only when the stage is told to wait or
 * run, so the moment of each input is under the test's control.
 */
using Clubroom.Client.Ui;
using Clubroom.Engine.Animation;
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Tests.Ui;

public sealed class ControlTests
{
    [Theory]
    [InlineData(true, 0.1, "click")]
    [InlineData(true, 0.5, "")]
    [InlineData(true, 1.3, "long")]
    [InlineData(false, 1.3, "click")]
    public void How_long_a_button_is_held_decides_what_it_does(bool hasLongTap, double seconds, string expected)
    {
        using var stage = new WidgetStage("<object name='Ok' size='100x40'><Image/><RvbButton/></object>");
        var (button, told) = (stage.Get<RvbButton>(), "");
        button.SetTap(() => told += "click");
        if (hasLongTap)
            button.SetLongTap(() => told += "long");
        stage.Press("Ok");
        stage.Wait(seconds);
        stage.Release();
        Assert.Equal(expected, told);
    }

    [Fact]
    public void A_button_that_goes_while_it_is_held_is_free_when_it_comes_back()
    {
        using var stage = new WidgetStage("<object name='Ok' size='100x40'><Image/><RvbButton/></object>");
        var (button, told) = (stage.Get<RvbButton>(), "");
        button.SetTap(() => told += "click");
        button.SetLongTap(() => told += "long");
        stage.Press("Ok");
        // Going inactive has to drop the press. Otherwise the two seconds that follow would count
        // as a long tap, or the release as a click.
        button.Owner.Active = false;
        button.Owner.Active = true;
        stage.Wait(2);
        stage.Release();
        Assert.Equal("", told);

        // The pointer never left the place: the button notices it all the same.
        stage.Tap("Ok");
        Assert.Equal("click", told);
    }

    [Fact]
    public void A_control_that_comes_disabled_looks_so_at_once()
    {
        using var stage = new WidgetStage("<object name='Ok' size='100x40' active='false'><Image/><ClipPlayer/><RvbButton interactable='false'/></object>");
        var (button, player) = (stage.Get<RvbButton>(), stage.Get<ClipPlayer>());
        player.Clips = [new Clip("off", 1, false, new NumberCurve("", "rotation", new Curve([new(0, 0), new(1, 90)])))];
        // The animation is set while the object is still inactive, so it is in place when the
        // button first appears.
        button.RvbSelectable.DisableAnimation = new() { Animation = player, ClipName = "off" };
        button.Owner.Active = true;
        stage.Run();
        // The clip takes a second to turn to 90 degrees, but a single run already shows the full
        // angle: the button jumps to the end of the clip instead of playing it.
        Assert.Equal(90, button.Transform.Angle);
    }

    [Fact]
    public void A_disabled_button_does_nothing_and_an_enabled_one_works_again()
    {
        using var stage = new WidgetStage("<object name='Ok' size='100x40'><Image/><RvbButton interactable='false'/></object>");
        var (button, taps) = (stage.Get<RvbButton>(), 0);
        button.SetTap(() => taps++);
        stage.Tap("Ok");
        Assert.Equal(0, taps);
        button.Interactable = true;
        stage.Tap("Ok");
        Assert.Equal(1, taps);
        // IsTapEnabled is a switch of its own: it stops taps even though Interactable is still
        // true.
        button.IsTapEnabled = false;
        stage.Tap("Ok");
        Assert.Equal(1, taps);
    }

    [Fact]
    public void A_group_switches_the_other_off_unless_the_new_one_is_refused()
    {
        using var stage = new WidgetStage("""
            <object name='Group'><RvbToggleGroup/>
              <object name='A' size='100x40' anchor='left'><Image/><RvbToggle/></object>
              <object name='B' size='100x40' anchor='right'><Image/><RvbToggle/></object>
            </object>
            """);
        var (a, b, told) = (stage.Get<RvbToggle>("A"), stage.Get<RvbToggle>("B"), new List<string>());
        foreach (var toggle in new[] { a, b })
        {
            toggle.Init();
            toggle.OnValueChange = isOn => told.Add($"{toggle.Name} {isOn}");
        }
        // Setting the initial state turns the toggle on without telling OnValueChange.
        a.InitState = true;
        Assert.Empty(told);

        stage.Tap("A");
        Assert.Equal((true, false), (a.State, b.State));
        stage.Tap("B");
        Assert.Equal((false, true), (a.State, b.State));
        // The first tap on A told nothing, since A was already on and a group's active toggle
        // stays on. On the change to B, the one going off is told before the one coming on.
        Assert.Equal(["A False", "B True"], told);

        // Returning false refuses the change before the group acts on it, so B stays on and
        // neither toggle is told.
        a.OnValueChangeWithAfterState = _ => false;
        stage.Tap("A");
        Assert.Equal((false, true), (a.State, b.State));
        Assert.Equal(2, told.Count);
    }

    [Fact]
    public void A_held_button_repeats_faster_and_faster()
    {
        using var stage = new WidgetStage("<object name='Add' size='100x40' view='HoldButtonView'><Image/><RvbButton/></object>");
        var (times, start) = (new List<double>(), 0.0);
        stage.Get<ViewMono>().InstantiateAfterBind(new HoldButtonViewModel { HoldTapAction = () => times.Add(GameClock.Time - start) });
        stage.PointAt("Add");
        // The callback reads this variable when it runs, so setting it just before the press makes
        // the times count from there.
        start = GameClock.Time;
        stage.Press("Add");
        stage.Wait(1.2);
        stage.Release();
        // The press itself acts at 0. Two longer gaps of 0.494 and 0.412 seconds follow, then
        // steady ones of 0.05. Repeats can only fall on frames, hence the tolerance of 0.06.
        double[] expected = [0, 0.494, 0.906, 0.956, 1.006, 1.056, 1.106, 1.156];
        Assert.All(expected, (time, i) => Assert.Equal(time, times[i], 0.06));
        Assert.InRange(times.Count, 7, 9);
    }
}
