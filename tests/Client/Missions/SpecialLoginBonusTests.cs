/*
 * Plays a login bonus show of three steps, one without animation, one that waits for a tap and one
 * that hands out the reward. Taps come through the static ScreenTapBehaviour.CallClick, and the
 * reward window is replaced by a list of its closing actions.
 */
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Tests.Ui;

namespace Clubroom.Client.Tests.Missions;

public sealed class SpecialLoginBonusTests
{
    private const string Show = """
        <object name="Tap"><ScreenTapBehaviour/></object>
        <object name="Show"><SpecialLoginBonusBehaviour screenTap="Tap"><specialLoginBonusStep>
          <Step animation="None"/><Step animation="lost" isTap="true"/><Step isGetReward="true"/>
        </specialLoginBonusStep></SpecialLoginBonusBehaviour></object>
        """;

    [Fact]
    public void The_show_waits_for_a_tap_and_for_the_reward()
    {
        using var stage = new WidgetStage(Show);
        var show = stage.Get<SpecialLoginBonusBehaviour>();
        var (rewards, isOver) = (new List<Action>(), false);
        show.ShowRewardModal = rewards.Add;

        show.Play(() => isOver = true);
        Assert.Empty(rewards);
        ScreenTapBehaviour.CallClick();
        // The second tap comes while the reward is open and must neither open another nor end the
        // show. Only the action handed to ShowRewardModal does that.
        ScreenTapBehaviour.CallClick();
        var seen = Assert.Single(rewards);
        Assert.False(isOver);
        seen();
        Assert.True(isOver);
    }

    [Fact]
    public void A_stopped_show_does_not_go_on()
    {
        using var stage = new WidgetStage(Show);
        var show = stage.Get<SpecialLoginBonusBehaviour>();
        show.Play(() => Assert.Fail("The show went on."));
        // After Stop, a tap that would have led on must have no effect.
        show.Stop();
        ScreenTapBehaviour.CallClick();
    }
}
