/*
 * Passes pointer, interactable and activation changes to the engine's button first and then to one
 * RvbSelectable, whose answer to a press, release or exit decides whether OnPressed or OnLetGo
 * runs.
 */
using Clubroom.Engine.Input;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui;

/// <summary>Base of buttons and toggles: its <see cref="RvbSelectable"/> decides which pointer events count.</summary>
public abstract class TappedWidget : Button, IRvbSelectable
{
    public RvbSelectable RvbSelectable = new();

    public SceneObject Self => Owner;

    public override bool Interactable
    {
        get => base.Interactable;
        set
        {
            // Every assignment gets here, even of the value already set, so OnActive hears repeats
            // too.
            base.Interactable = value;
            RvbSelectable.OnActive(value);
        }
    }

    public override void OnPointerEnter(PointerEvent pointer)
    {
        base.OnPointerEnter(pointer);
        RvbSelectable.OnPointerEnter();
    }

    public override void OnPointerExit(PointerEvent pointer)
    {
        base.OnPointerExit(pointer);
        if (RvbSelectable.OnPointerExit())
            OnLetGo();
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        // The base has already handled the event, so a refusal here holds back only OnPressed.
        if (RvbSelectable.OnPointerDown(pointer))
            OnPressed();
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        if (RvbSelectable.OnPointerUp(pointer))
            OnLetGo();
    }

    protected virtual void OnPressed() { }

    /// <summary>
    /// Runs on pointer exit as well as pointer up, so a call doesn't prove a completed tap.
    /// </summary>
    protected virtual void OnLetGo() { }

    protected override void OnActivate()
    {
        base.OnActivate();
        RvbSelectable.OnOwnerEnabled();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        RvbSelectable.OnOwnerDisabled();
    }
}
