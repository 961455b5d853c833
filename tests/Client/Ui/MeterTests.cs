/*
 * Drives RvbMeter in small markup scenes, directly or through a bound RvbMeterViewModel, and
 * checks the callbacks, labels and bar width that a change brings. ChangeValue with isSkip false
 * starts a run that goes on while the stage's time passes. A full Bar is 100 wide, so its width
 * reads as the percentage reached within the current level.
 */
using Clubroom.Client.Ui;
using Clubroom.Engine.Drawing;

namespace Clubroom.Client.Tests.Ui;

public sealed class MeterTests
{
    private const string Meter = """
        <object name='Meter' size='100x10'>
          <RvbMeter fill='Bar' playFrame='30' playSpeedCurve='0 0, 1 1'>
            <labels><Label type='level'/><Label label='State' type='none' maxLabel='MAX' normalLabel='...'/><Label label='Rest' type='interval' prefix='あと' digit='1'/></labels>
          </RvbMeter>
          <object name='Bar' fill='0'><Image/></object>
          <object name='State'><Label/></object><object name='Rest'><Label/></object>
        </object>
        """;

    [Fact]
    public void A_change_takes_its_steps_by_levels_and_tells_of_each()
    {
        using var stage = new WidgetStage(Meter);
        var meter = stage.Get<RvbMeter>();
        var (steps, levels, ends) = (new List<double>(), new List<(int Step, int Level)>(), new List<string>());
        // Four bounds make three levels: 0 to 100, 100 to 300 and 300 to 600.
        meter.Size = [0, 100, 300, 600];
        meter.ChangeValue(50, isSkip: true);
        meter.OnChangeValue = steps.Add;
        meter.OnChangeLevel = level => levels.Add((steps.Count, level));
        meter.OnMaxLevel = () => ends.Add("max");
        meter.OnComplete = (value, level) => ends.Add($"{value} {level}");

        meter.ChangeValue(450, isSkip: false);
        stage.Wait(2);
        // The numbers fit 60 even steps from 50 to 450, playFrame 30 for each of two levels: 100
        // is passed after 7.5 steps and 300 after 37.5.
        Assert.Equal([(8, 1), (38, 2)], levels);
        Assert.Equal(61, steps.Count);
        Assert.Equal(["450 2"], ends);
        // 450 is halfway from 300 to 600, which leaves 150 to go and half a bar.
        Assert.Equal(("...", "あと150.0"), (stage.Get<Label>("State").Text, stage.Get<Label>("Rest").Text));
        Assert.Equal(50, stage.Get<Image>("Bar").Transform.Size.X, 0.01);

        meter.ChangeValue(9000, isSkip: false);
        stage.Wait(2);
        // 9000 is cut to the last bound, 600, and the level stays at 2.
        Assert.Equal(["450 2", "max", "600 2"], ends);
        Assert.Equal("MAX", stage.Get<Label>("State").Text);
    }

    [Fact]
    public void A_meter_hidden_while_it_moves_stands_at_its_target()
    {
        using var stage = new WidgetStage(Meter);
        var meter = stage.Get<RvbMeter>();
        meter.ChangeValue(80, isSkip: false);
        stage.Run(3);
        meter.Owner.Active = false;
        stage.Wait(1);
        meter.Owner.Active = true;
        Assert.Equal(80, stage.Get<Image>("Bar").Transform.Size.X, 0.01);

        // With both bounds at 80 the level has no width, and the bar is expected to be full.
        meter.Size = [80, 80];
        Assert.Equal(100, stage.Get<Image>("Bar").Transform.Size.X, 0.01);
    }

    [Fact]
    public void What_a_listener_asks_for_while_the_meter_moves_is_done()
    {
        using var stage = new WidgetStage("""
            <object name='Meter' size='100x10' view='RvbMeterView'>
              <RvbMeter fill='Bar' playFrame='10' playSpeedCurve='0 0, 1 1'/><object name='Bar' fill='0'><Image/></object>
            </object>
            """);
        var model = new RvbMeterViewModel { Size = [0, 100], Value = 50 };
        var isAsked = false;
        model.OnValueChange = value =>
        {
            // The tuple assigns isAsked before model.Value, so a callback raised by that
            // assignment does not ask again.
            if (value > 20 && !isAsked)
                (isAsked, model.Value) = (true, 90);
        };
        stage.Get<ViewMono>().InstantiateAfterBind(model);
        stage.Wait(2);
        Assert.Equal(90, model.InitValue);
        Assert.Equal(90, stage.Get<Image>("Bar").Transform.Size.X, 0.01);
    }
}
