using Clubroom.Engine.Input;

namespace Clubroom.Engine.Ui;

/// <summary>Does something when it is clicked.</summary>
public class Button : Selectable, IClickHandler
{
    /// <summary>Called on each click while the button reacts; setting none removes all listeners.</summary>
    public Action? Clicked { get; set; }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.IsPrimary && CanInteract)
            Clicked?.Invoke();
    }
}
