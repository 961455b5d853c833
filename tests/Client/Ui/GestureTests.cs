/*
 * Plays swipes and pinches on a stage and checks what the gesture components report and where they
 * leave their target. Swipes go through the stage's own drag, while the pinch test sends raw
 * touches one by one, as it needs two fingers at once. Where a view is bound, its model is both
 * the way to give orders and the place to read results.
 */
using System.Numerics;
using Clubroom.Client.Ui.Gestures;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Tests.Ui;

public sealed class GestureTests
{
    [Theory]
    [InlineData("horizontal", -180, 60, 0.3, "Left")]
    [InlineData("horizontal", 90, 200, 0.3, "")]
    [InlineData("vertical", 90, 200, 0.3, "Up")]
    [InlineData("flexible", 200, -100, 0.9, "Right")]
    [InlineData("flexible", 200, -100, 1.3, "")]
    public void A_swipe_is_long_and_quick_along_an_allowed_axis(string direction, float x, float y, double seconds, string expected)
    {
        using var stage = new WidgetStage($"<object name='Area' size='600x500'><HitArea/><Swipe direction='{direction}'/></object>");
        var told = "";
        stage.Get<Swipe>().OnSwipe = swiped => told += swiped;
        stage.Drag("Area", new(x, y), seconds);
        Assert.Equal(expected, told);
    }

    [Fact]
    public void A_swipe_that_leads_to_nothing_frees_the_input()
    {
        using var stage = new WidgetStage("<object name='Area' size='600x500' view='SwipeView'><HitArea/><Swipe/></object>");
        var swipes = 0;
        stage.Get<ViewMono>().InstantiateAfterBind(new SwipeViewModel { OnSwipe = _ => swipes++ });
        stage.Drag("Area", new(-200, 0), 0.2);
        stage.Wait(0.2);
        stage.Drag("Area", new(-200, 0), 0.2);
        // The handler opens nothing that could free the input later, so the second swipe arrives
        // only if the first has released it.
        Assert.Equal(2, swipes);
    }

    [Fact]
    public void What_two_fingers_have_zoomed_follows_the_one_that_is_left_and_stays_there()
    {
        using var stage = new WidgetStage("""
            <object name='Map' size='600x400' view='PinchInOutView'><HitArea/><RvbMultiTouchInput/>
              <RvbPinchInOut targetObj='Target' dragLimit='200 -200 200 -200' pinchLimit='1 3'/><object name='Target' size='600x400'/>
            </object>
            """);
        var (model, target) = (new PinchInOutViewModel(), stage.Get<Transform>("Target"));
        stage.Get<ViewMono>().InstantiateAfterBind(model);
        // Each touch gets a run of its own, so the component sees the changes one after another.
        void Do(Action input)
        {
            input();
            stage.Run();
        }

        Do(() => RawInput.TouchDown(1, new(450, 300)));
        Do(() => RawInput.TouchDown(2, new(550, 300)));
        // The fingers were 100 apart and are now 333, a growth of 233.
        Do(() => RawInput.TouchMove(2, new(783, 300)));
        // A fifth of the screen's diagonal more is a scale of 1 more.
        Assert.Equal(2, target.LocalScale.X, 0.01);
        Do(() => RawInput.TouchUp(1, new(450, 300)));
        Assert.Equal(Vector3.Zero, target.LocalPosition);
        Do(() => RawInput.TouchMove(2, new(683, 320)));
        // The remaining finger moved by -100 and 20, and the target follows one to one, within the
        // drag limit of 200. Lifting the first finger alone must not make it jump.
        Assert.Equal(new Vector3(-100, 20, 0), target.LocalPosition);
        stage.Wait(1);
        Do(() => RawInput.TouchUp(2, new(683, 320)));
        stage.Wait(1);
        ViewMono.RefreshAll();
        stage.Wait(1);
        Assert.Equal(0, Vector3.Distance(target.LocalPosition, new(-100, 20, 0)), 1f);
        // Zoom is the place between the pinch limits: a scale of 2 between 1 and 3 is (2 - 1) / (3
        // - 1), or 0.5.
        Assert.Equal(0.5f, model.Zoom, 0.01f);

        // The reset is an order given through the model: it reaches the view with the refresh and
        // has a second to finish.
        model.IsReset = true;
        ViewMono.RefreshAll();
        stage.Wait(1);
        Assert.Equal((Vector3.Zero, Vector3.One), (target.LocalPosition, target.LocalScale));
    }
}
