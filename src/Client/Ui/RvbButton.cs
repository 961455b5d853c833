using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui;

/// <summary>The game's button: its taps are handled by view models.</summary>
public class RvbButton : Button, ITappable
{
    public bool IsTapEnabled { get; set; } = true;

    public bool IsLongTapEnabled { get; set; } = true;

    public void SetTap(Action handler) => Clicked = () =>
    {
        if (IsTapEnabled)
            handler();
    };

    public virtual void SetLongTap(Action handler) { }
}
