/*
 * Checks how toasts follow one another, and how taps, swipes, a lock and a popup change that. Each
 * test fills the static queue of ToastViewModel, lets the stage's time pass and reads with Shown
 * which toast is on the screen. The stage holds a Toast with its panel and, beside it, a popup
 * that is hidden until a test shows it. Queue, lock and popup state outlive a test, so Dispose
 * resets them.
 */
using Clubroom.Client.Screens.Frame;
using Clubroom.Client.Tests.Ui;
using Clubroom.Client.Ui.Popups;
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Tests.Home;

public sealed class ToastTests : IDisposable
{
    /// <summary>
    /// The replacement gives the label a bind list, so that the meter, content and icon state of
    /// the panel's model have an object to go to as well.
    /// </summary>
    private readonly WidgetStage _stage = new("""
        <object name='Toasts' size='400x80'><Toast panel='Panel' outAnimation='out' lastAnimation='last'/>
          <object name='Panel' size='400x80' model='ToastPanelViewModel'><HitArea/><text name='TitleLabel'/></object>
        </object>
        <object name='Notice' view='PopupView' model='DefaultCancelOkPopupViewModel'><object name='Popup'><Popup/></object></object>
        """.Replace("<text name='TitleLabel'/>", "<object name='TitleLabel' bind='ProgressMeter ProgressContent ClearIcon_State'><Label/></object>"));

    /// <summary>
    /// The static state is cleared before the stage goes, since a toast left in the queue would
    /// turn up in the next test.
    /// </summary>
    public void Dispose()
    {
        ToastViewModel.Queue.Clear();
        ToastViewModel.Lock = false;
        PopupView.ResetPopup();
        _stage.Dispose();
    }

    [Fact]
    public void Toasts_come_one_by_one_and_a_tapped_one_leaves_the_next_its_full_time()
    {
        Add("A", "B", "C");
        _stage.Wait(1.5);
        Assert.Equal("A", Shown());
        _stage.Tap("Panel");
        _stage.Run(2);
        Assert.Equal("B", Shown());
        // B came early through the tap on A. It is still there after 1.7 and gone after 2.2 in
        // all, so its time is counted from its own start and not from the rest of A's.
        _stage.Wait(1.7);
        Assert.Equal("B", Shown());
        _stage.Wait(0.5);
        Assert.Equal("C", Shown());
        _stage.Wait(2.2);
        Assert.Equal("", Shown());
    }

    /// <summary>
    /// The panel is 400 wide. A pull of 200 to the left brings the next toast, one of 120 is too
    /// short and A stays. Upwards, 70 is enough to clear the screen, and B does not come although
    /// it was queued.
    /// </summary>
    [Theory]
    [InlineData(-200, 0, "B")]
    [InlineData(-120, 0, "A")]
    [InlineData(0, 70, "")]
    public void A_swipe_to_the_left_brings_the_next_and_one_upwards_none(float x, float y, string shown)
    {
        Add("A", "B");
        _stage.Run(3);
        _stage.Drag("Panel", new(x, y), 0.2);
        _stage.Wait(0.6);
        Assert.Equal(shown, Shown());
    }

    /// <summary>
    /// The lock holds the queue back without emptying it: A, added while locked, appears once the
    /// lock is gone.
    /// </summary>
    [Fact]
    public void While_toasts_are_locked_none_begins()
    {
        ToastViewModel.Lock = true;
        Add("A");
        _stage.Run(5);
        Assert.Equal("", Shown());
        ToastViewModel.Lock = false;
        _stage.Run(5);
        Assert.Equal("A", Shown());
    }

    [Fact]
    public void A_popup_drives_a_toast_away_and_the_toast_comes_back_after_it()
    {
        var notice = new DefaultCancelOkPopupViewModel();
        _stage.Get<ViewMono>("Notice").InstantiateAfterBind(notice);
        Add("A");
        _stage.Wait(0.5);
        Assert.Equal("A", Shown());
        notice.IsShow = true;
        ViewMono.RefreshAll();
        // Longer than a toast stays by itself, so this also shows that none begins while the popup
        // is open. That A returns afterwards means it was not used up when it was driven away.
        _stage.Wait(3);
        Assert.Equal("", Shown());
        notice.IsShow = false;
        ViewMono.RefreshAll();
        _stage.Wait(0.5);
        Assert.Equal("A", Shown());
    }

    private static void Add(params string[] titles)
    {
        foreach (var title in titles)
            ToastViewModel.Queue.Enqueue(new() { TitleLabel = title });
    }

    /// <summary>
    /// Reads active views only, so a panel that has been put away counts as nothing. Two toasts at
    /// once would give "A, B" and fail every comparison here.
    /// </summary>
    private static string Shown() => string.Join(", ", Scene.Active.GetAll<ViewMono>(withInactive: false).Select(v => v.View?.Model).OfType<ToastPanelViewModel>().Select(t => t.TitleLabel));
}
