using Clubroom.Client.Ui.Popups;
using Clubroom.Engine.Animation;

namespace Clubroom.Client.Tests.Ui;

public sealed class PopupTests : IDisposable
{
    private readonly WidgetStage _stage = new("""
        <object name='Question' view='PopupView' controller='DefaultCancelOkPopupController' model='DefaultCancelOkPopupViewModel'>
          <object name='Popup'><Popup/><object name='Yes' size='200x80'><Image/><Button/><PopupButton index='1'/></object></object>
        </object>
        """);

    public void Dispose()
    {
        _stage.Dispose();
        PopupView.ResetPopup();
    }

    [Fact]
    public void Asked_again_while_it_closes_a_popup_gives_each_answer_to_its_own_question()
    {
        var popup = _stage.Get<Popup>();
        var player = popup.Owner.Add<ClipPlayer>();
        player.Clips = [new("out", 0.2f, false)];
        popup.HideAnimation = new() { Animation = player, ClipName = "out" };
        var controller = (DefaultCancelOkPopupController)_stage.Get<ControllerMono>("Question").Controller!.Interface;
        var answers = new List<string>();

        Ask("first");
        _stage.Wait(0.2);
        _stage.Tap("Yes");
        Ask("second");
        _stage.Wait(0.5);
        Assert.Equal(["first 1"], answers);
        Assert.True(PopupView.IsOpenPopup);

        _stage.Tap("Yes");
        _stage.Wait(0.5);
        Assert.Equal(["first 1", "second 1"], answers);
        Assert.False(PopupView.IsOpenPopup || InputInterfaceBase.InputLock);

        void Ask(string question)
        {
            controller.ActionArgs = new() { OnComplete = answer => answers.Add($"{question} {answer}") };
            controller._Awake();
            ViewMono.RefreshAll();
        }
    }
}
