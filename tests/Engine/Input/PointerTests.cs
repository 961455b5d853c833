/*
 * Checks how mouse and finger input becomes hover, press, click and drag events for components on
 * a Stage. Watcher and DragWatcher write each event with their object's name into the shared _log,
 * and Expect compares that list and empties it, so every Expect covers just what happened since
 * the one before. Gestures mostly go through the Stage; input that must fall within one frame goes
 * to RawInput directly, followed by Run. Locking and dialogs are set on the stage's event module.
 */
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Tests.Ui;

namespace Clubroom.Engine.Tests.Input;

public sealed class PointerTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly List<string> _log = [];

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_click_reaches_the_nearest_handler_in_order()
    {
        var panel = _stage.Add("panel", 100, 100, 300, 300);
        var button = _stage.Add("button", 50, 50, 100, 50, panel);
        // Positions count from the parent, so the icon covers 160 to 180 both ways and lies under
        // the pointer at 165. It has no handler, so its events go up to the button.
        var icon = _stage.Add("icon", 10, 10, 20, 20, button);
        panel.Add<Watcher>().Log = _log;
        button.Add<Watcher>().Log = _log;

        _stage.MoveTo(165, 165);
        // Entering tells every handler up the tree, the innermost first, whereas press and click
        // stop at the button.
        Expect("enter button", "enter panel");
        _stage.Click(165, 165);
        Expect("down button", "up button", "click button");

        icon.Active = false;
        _stage.MoveTo(110, 110);
        Expect("exit button");
        _stage.MoveTo(10, 10);
        Expect("exit panel");
    }

    [Fact]
    public void A_click_needs_press_and_release_on_the_same_handler()
    {
        _stage.Add("left", 0, 0, 100, 100).Add<Watcher>().Log = _log;
        _stage.Add("right", 100, 0, 100, 100).Add<Watcher>().Log = _log;

        _stage.Press(50, 50);
        _stage.MoveTo(150, 50, frames: 3);
        _stage.Release();
        // The release goes to left, where the press began, though the pointer is over right. Since
        // the two differ, there is no click.
        Expect("enter left", "down left", "exit left", "enter right", "up left");

        // Leaving and coming back doesn't spoil the click: what counts is where the pointer is at
        // the release.
        _stage.Press(150, 50);
        _stage.MoveTo(50, 50, frames: 3);
        _stage.MoveTo(150, 50, frames: 3);
        _stage.Release();
        Expect("down right", "exit right", "enter left", "exit left", "enter right", "up right", "click right");
    }

    [Fact]
    public void A_drag_begins_after_ten_pixels_and_takes_the_press_from_a_button_inside()
    {
        var list = _stage.Add("list", 0, 0, 400, 400);
        list.Add<DragWatcher>().Log = _log;
        _stage.Add("button", 0, 0, 400, 100, list).Add<Watcher>().Log = _log;

        _stage.Press(200, 50);
        // The list hears of a possible drag at the press, before the button gets its down.
        Expect("enter button", "prepare list", "down button");
        _stage.MoveTo(200, 58);
        Expect();
        // Twelve pixels from the press, past the ten. The button gets its up without a click, and
        // the list takes over.
        _stage.MoveTo(200, 62);
        Expect("up button", "begin list", "drag list");
        // A frame without movement brings no drag event.
        _stage.Run();
        Expect();
        _stage.MoveTo(200, 50);
        _stage.Release();
        Expect("drag list", "end list");

        // Eight pixels are no drag: the button is clicked.
        _stage.Press(200, 50);
        _stage.MoveTo(200, 58);
        _stage.Release();
        Expect("prepare list", "down button", "up button", "click button");
    }

    [Fact]
    public void A_flick_within_one_frame_is_a_drag()
    {
        _stage.Add("list", 0, 0, 400, 400).Add<DragWatcher>().Log = _log;
        // All four inputs come before any frame runs. Press and release must still be taken apart,
        // with the 200 pixels between them seen as a drag.
        RawInput.Move(new(200, 50));
        RawInput.Press(MouseButton.Left);
        RawInput.Move(new(200, 250));
        RawInput.Release(MouseButton.Left);
        _stage.Run(3);
        Expect("prepare list", "begin list", "drag list", "end list");
    }

    [Fact]
    public void A_finger_leaves_after_its_click_and_a_second_one_does_nothing()
    {
        _stage.Add("left", 0, 0, 100, 100).Add<Watcher>().Log = _log;
        _stage.Add("right", 100, 0, 100, 100).Add<Watcher>().Log = _log;

        RawInput.TouchDown(1, new(50, 50));
        // The second finger lands on right while the first is down, and leaves no event there.
        RawInput.TouchDown(2, new(150, 50));
        _stage.Run();
        RawInput.TouchUp(2, new(150, 50));
        _stage.Run();
        RawInput.TouchUp(1, new(50, 50));
        _stage.Run(2);
        // Unlike a mouse, a lifted finger is nowhere, so the exit follows its click.
        Expect("enter left", "down left", "up left", "click left", "exit left");
        // Ids from 0 up belong to fingers; none may stay behind after lifting.
        Assert.DoesNotContain(_stage.Events.Module.Pointers.Keys, id => id >= 0);
    }

    [Fact]
    public void Locking_ends_what_is_under_way_and_swallows_the_rest()
    {
        var list = _stage.Add("list", 0, 0, 400, 400);
        list.Add<DragWatcher>().Log = _log;
        _stage.Add("button", 0, 0, 400, 100, list).Add<Watcher>().Log = _log;
        var module = _stage.Events.Module;

        _stage.Press(200, 50);
        Expect("enter button", "prepare list", "down button");
        module.IsLocked = true;
        // Setting the lock sends exit and up at once, with no frame in between, and no click.
        Expect("exit button", "up button");
        _stage.Release();
        _stage.Click(200, 50);
        Expect();

        module.IsLocked = false;
        _stage.Press(200, 50);
        _stage.MoveTo(200, 80);
        Expect("enter button", "prepare list", "down button", "up button", "begin list", "drag list");
        module.IsLocked = true;
        // The button had its up when the drag began, so the lock sends it only the exit, while the
        // list gets the end of its drag.
        Expect("exit button", "end list");
        module.IsLocked = false;
        // The mouse button is still held after unlocking, but its press ended with the lock.
        // Moving brings a new enter, and the release brings neither up nor click.
        _stage.MoveTo(200, 50);
        _stage.Release();
        Expect("enter button");
    }

    [Fact]
    public void A_dialog_of_the_system_takes_input_alone_and_also_while_all_else_is_locked()
    {
        _stage.Add("button", 0, 0, 100, 100).Add<Watcher>().Log = _log;
        var dialog = _stage.Add("dialog", 200, 0, 100, 100);
        _stage.Add("yes", 0, 0, 50, 50, dialog).Add<Watcher>().Log = _log;
        var module = _stage.Events.Module;
        (module.IsLocked, module.Dialog) = (true, dialog);
        // The button is locked out, so only the second click, inside the dialog at 200 to 250, is
        // heard.
        _stage.Click(50, 50);
        _stage.Click(220, 20);
        Expect("enter yes", "down yes", "up yes", "click yes");
        // Losing the dialog doesn't lift the lock: the button stays deaf until IsLocked is
        // cleared.
        dialog.Destroy();
        _stage.Click(50, 50);
        Expect();
        module.IsLocked = false;
        _stage.Click(50, 50);
        Expect("enter button", "down button", "up button", "click button");
    }

    [Fact]
    public void Clicks_in_quick_succession_are_counted()
    {
        var counts = new List<int>();
        _stage.Add("button", 0, 0, 100, 100).Add<ClickCounter>().Counts = counts;
        _stage.Click(50, 50);
        _stage.Click(50, 50);
        // The pause of 30 frames ends the series, so the third click counts from 1 again.
        _stage.Run(30);
        _stage.Click(50, 50);
        Assert.Equal([1, 2, 1], counts);
    }

    [Fact]
    public void Disabled_and_destroyed_objects_get_nothing()
    {
        var panel = _stage.Add("panel", 0, 0, 400, 400);
        panel.Add<Watcher>().Log = _log;
        var button = _stage.Add("button", 0, 0, 100, 100, panel);
        var watcher = button.Add<Watcher>();
        watcher.Log = _log;

        // A disabled handler is passed over and its parent gets the events, though the button
        // still lies on top.
        watcher.Enabled = false;
        _stage.Click(50, 50);
        Expect("enter panel", "down panel", "up panel", "click panel");

        // The pointer hasn't left, so the handler gets no late enter, only the down. Once the
        // button is destroyed, the release reaches neither it nor the panel.
        watcher.Enabled = true;
        _stage.Press(50, 50);
        button.Destroy();
        _stage.Release();
        Expect("down button");
    }

    /// <summary>
    /// Compares the order as well as the events; called without arguments, it demands that nothing
    /// has happened.
    /// </summary>
    private void Expect(params string[] events)
    {
        Assert.Equal(events, _log);
        _log.Clear();
    }

    private sealed class Watcher : Component, IHoverHandler, IPressHandler, IClickHandler
    {
        /// <summary>
        /// Tests replace this with the shared list, so that events of several objects keep their
        /// common order.
        /// </summary>
        public List<string> Log = [];

        public void OnPointerEnter(PointerEvent pointer) => Log.Add($"enter {Name}");
        public void OnPointerExit(PointerEvent pointer) => Log.Add($"exit {Name}");
        public void OnPointerDown(PointerEvent pointer) => Log.Add($"down {Name}");
        public void OnPointerUp(PointerEvent pointer) => Log.Add($"up {Name}");
        public void OnPointerClick(PointerEvent pointer) => Log.Add($"click {Name}");
    }

    /// <summary>
    /// Handles drags alone, so hovering over or pressing the list itself leaves no enter or down in
    /// the log.
    /// </summary>
    private sealed class DragWatcher : Component, IDragHandler
    {
        public List<string> Log = [];

        public void OnPrepareDrag(PointerEvent pointer) => Log.Add($"prepare {Name}");
        public void OnBeginDrag(PointerEvent pointer) => Log.Add($"begin {Name}");
        public void OnDrag(PointerEvent pointer) => Log.Add($"drag {Name}");
        public void OnEndDrag(PointerEvent pointer) => Log.Add($"end {Name}");
    }

    private sealed class ClickCounter : Component, IClickHandler
    {
        public List<int> Counts = [];

        public void OnPointerClick(PointerEvent pointer) => Counts.Add(pointer.ClickCount);
    }
}
