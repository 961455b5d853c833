/*
 * Opens popups through their controllers on a WidgetStage and checks who gets which answer and
 * which popup stands on top. The stage holds Shop with Dawn and Product nested inside its popup,
 * all starting from the same sorting order. Ask plays the part of a screen that puts a question.
 * PopupView keeps static state that outlives a stage, so Dispose resets it after every test.
 */
using Clubroom.Client.Ui.Popups;
using Clubroom.Engine.Animation;
using Clubroom.Engine.Drawing;

namespace Clubroom.Client.Tests.Ui;

public sealed class PopupTests : IDisposable
{
    private readonly WidgetStage _stage = new(Question("Shop", Question("Dawn") + Question("Product")));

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
        // Closing takes 0.2 seconds with this clip, which leaves time to ask again before the
        // popup is gone.
        player.Clips = [new("out", 0.2f, false)];
        popup.HideAnimation = new() { Animation = player, ClipName = "out" };
        var answers = new List<string>();

        Ask("Shop", answer => answers.Add($"first {answer}"));
        _stage.Wait(0.2);
        _stage.Tap("ShopYes");
        // No time passes between the tap and this call, so the second question arrives while the
        // first popup is still closing.
        Ask("Shop", answer => answers.Add($"second {answer}"));
        _stage.Wait(0.5);
        Assert.Equal(["first 1"], answers);
        Assert.True(PopupView.IsOpenPopup);

        _stage.Tap("ShopYes");
        _stage.Wait(0.5);
        Assert.Equal(["first 1", "second 1"], answers);
        Assert.False(PopupView.IsOpenPopup || InputInterfaceBase.InputLock);
    }

    [Fact]
    public void The_popup_that_opens_last_stands_above_all_others_wherever_it_lies_in_their_layouts()
    {
        // Product opens before Dawn although it comes after it in the layout, so layout order
        // alone would give the wrong result.
        string[] opened = ["Shop", "Product", "Dawn"];
        foreach (var name in opened)
        {
            Ask(name);
            _stage.Wait(0.2);
        }
        int[] orders = [.. opened.Select(name => _stage.Get<Canvas>($"{name}Popup").SortingOrder)];
        // Equal only if the orders rise strictly: sorting exposes a wrong sequence, and Distinct
        // shortens the list on a tie.
        Assert.Equal(orders.Order().Distinct(), orders);
    }

    private static string Question(string name, string inside = "") => $"""
        <object name='{name}' view='PopupView' controller='DefaultCancelOkPopupController' model='DefaultCancelOkPopupViewModel'>
          <object name='{name}Popup'><Canvas overridesSorting='true' sortingOrder='100'/><Popup/>
            <object name='{name}Yes' size='200x80'><Image/><Button/><PopupButton index='1'/></object>{inside}
          </object>
        </object>
        """;

    /// <summary>
    /// The arguments are set before _Awake starts the controller, and RefreshAll then brings the
    /// views up to date. Without onComplete the answer is dropped.
    /// </summary>
    private void Ask(string name, Action<int>? onComplete = null)
    {
        var controller = (DefaultCancelOkPopupController)_stage.Get<ControllerMono>(name).Controller!.Interface;
        controller.ActionArgs = new() { OnComplete = onComplete ?? (_ => { }) };
        controller._Awake();
        ViewMono.RefreshAll();
    }
}
