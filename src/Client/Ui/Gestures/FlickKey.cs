using Clubroom.Engine.Input;

namespace Clubroom.Client.Ui.Gestures;

/// <summary>Lets Enter touch an area that otherwise waits for a finger. Who listens to its presses hears of this one too.</summary>
public sealed class FlickKey : Component, IKeyTarget, IClickHandler
{
    bool IKeyTarget.CanBeChosen => true;

    bool IKeyTarget.IsMain => true;

    void IClickHandler.OnPointerClick(PointerEvent pointer) { }

    void ISelectHandler.OnSelect() { }

    void ISelectHandler.OnDeselect() { }
}
