using System.Numerics;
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
        var icon = _stage.Add("icon", 10, 10, 20, 20, button);
        Watch(panel);
        Watch(button);

        _stage.MoveTo(165, 165);
        Assert.Equal(["enter button", "enter panel"], Taken());
        _stage.Click(165, 165);
        Assert.Equal(["down button", "up button", "click button"], Taken());

        icon.Active = false;
        _stage.MoveTo(110, 110);
        Assert.Equal(["exit button"], Taken());
        _stage.MoveTo(10, 10);
        Assert.Equal(["exit panel"], Taken());
    }

    private List<string> Taken()
    {
        var taken = _log.ToList();
        _log.Clear();
        return taken;
    }

    private void Watch(SceneObject target) => target.Add<Watcher>().Log = _log;

    private sealed class Watcher : Component, IHoverHandler, IPressHandler, IClickHandler
    {
        public List<string> Log = [];

        public void OnPointerEnter(PointerEvent pointer) => Log.Add($"enter {Name}");
        public void OnPointerExit(PointerEvent pointer) => Log.Add($"exit {Name}");
        public void OnPointerDown(PointerEvent pointer) => Log.Add($"down {Name}");
        public void OnPointerUp(PointerEvent pointer) => Log.Add($"up {Name}");
        public void OnPointerClick(PointerEvent pointer) => Log.Add($"click {Name}");
    }
}
