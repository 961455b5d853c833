using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Ui;

/// <summary>Base of all controls: knows what pointers do with it, and shows that in its face and on what lies on it.</summary>
public class Selectable : Component, IHoverHandler, IPressHandler, IKeyTarget
{
    // A copy of a disabled control looks disabled, and has to find its way back.
    private Sprite? _normalSprite;
    private Sprite? _stateSprite;
    private List<Label> _greyed = [];
    private List<Colour> _greyedFrom = [];

    private enum State
    {
        Normal,
        Highlighted,
        Pressed,
        Selected,
        Disabled,
    }

    public virtual bool Interactable
    {
        get;
        set
        {
            field = value;
            ShowState();
        }
    } = true;

    /// <summary>The graphic that shows the state, by a sprite of its own or else by a tint; none: it does not show.</summary>
    public Graphic? Face { get; set; }

    public ColourBlock Colours { get; set; } = new();

    public Sprite? HighlightedSprite { get; set; }

    public Sprite? PressedSprite { get; set; }

    public Sprite? DisabledSprite { get; set; }

    /// <summary>How far everything on the control moves while it is pressed.</summary>
    public Vector2 PressedOffset { get; set; }

    /// <summary>The colour of all labels on the control while it is disabled; none: they keep theirs.</summary>
    public Colour? DisabledLabelColour { get; set; }

    /// <summary>Whether the control reacts: it is active and neither itself nor a group around it says otherwise.</summary>
    public bool CanInteract => IsActive && Interactable && GroupsAllowInput;

    /// <summary>Set on what is to be done first where there is no main button, or none yet.</summary>
    public bool IsDefault { get; set; }

    /// <summary>Whether it is what its screen or popup is about: Enter presses it while nothing else is chosen.</summary>
    public virtual bool IsMain => IsDefault;

    public virtual bool IsAside => false;

    bool IKeyTarget.CanBeChosen => CanInteract;

    [field: NotCloned]
    protected bool IsHovered { get; private set; }

    [field: NotCloned]
    protected bool IsPressed { get; private set; }

    [field: NotCloned]
    protected bool IsSelected { get; private set; }

    /// <summary>A press that left the control shows no more; what follows the pointer anywhere stays pressed.</summary>
    protected virtual bool ShowsPressed => IsPressed && IsHovered;

    public virtual void OnPointerEnter(PointerEvent pointer) => Change(() => IsHovered = true);

    public virtual void OnPointerExit(PointerEvent pointer) => Change(() => IsHovered = false);

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        if (pointer.IsPrimary)
            Change(() => IsPressed = true);
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        if (pointer.IsPrimary)
            Change(() => IsPressed = false);
    }

    public virtual void OnSelect() => Change(() => IsSelected = true);

    public virtual void OnDeselect() => Change(() => IsSelected = false);

    protected internal override void OnActivate() => ShowState(atOnce: true);

    protected internal override void OnDeactivate()
    {
        IsHovered = IsPressed = IsSelected = false;
        ShowState(atOnce: true);
    }

    private bool GroupsAllowInput
    {
        get
        {
            for (var at = Owner; at is not null; at = at.Parent)
            {
                if (at.Get<CanvasGroup>() is not { Enabled: true } group)
                    continue;
                if (!group.IsInteractable)
                    return false;
                if (group.IgnoresParents)
                    break;
            }
            return true;
        }
    }

    private void Change(Action change)
    {
        change();
        ShowState();
    }

    private void ShowState(bool atOnce = false)
    {
        if (Owner is null)
            return;
        var state = !Interactable ? State.Disabled
            : ShowsPressed ? State.Pressed
            : IsHovered ? State.Highlighted
            : IsSelected ? State.Selected
            : State.Normal;

        ShowFace(state, atOnce);
        GreyLabels(state == State.Disabled);
        if (PressedOffset != Vector2.Zero)
            Transform.ContentOffset = state == State.Pressed ? PressedOffset : Vector2.Zero;
    }

    private void ShowFace(State state, bool atOnce)
    {
        if (!Face.IsAlive())
            return;
        var sprite = state switch
        {
            State.Highlighted => HighlightedSprite,
            State.Pressed => PressedSprite,
            State.Disabled => DisabledSprite,
            _ => null,
        };
        if (Face is Image image)
            ShowSprite(image, sprite.OrNull());

        var tint = sprite.IsAlive() ? Colours.Normal : state switch
        {
            State.Highlighted => Colours.Highlighted,
            State.Pressed => Colours.Pressed,
            State.Selected => Colours.Selected,
            State.Disabled => Colours.Disabled,
            _ => Colours.Normal,
        };
        var (multiplier, seconds) = (Colours.Multiplier, atOnce || sprite.IsAlive() ? 0 : Colours.FadeTime);
        Face.CrossFade(new(tint.R * multiplier, tint.G * multiplier, tint.B * multiplier, tint.A), seconds);
    }

    /// <summary>Lays a state's sprite over the normal one; a sprite that the game has set meanwhile stays.</summary>
    private void ShowSprite(Image image, Sprite? sprite)
    {
        if (_stateSprite is null || image.Sprite != _stateSprite)
            _normalSprite = image.Sprite;
        _stateSprite = sprite;
        image.Sprite = sprite ?? _normalSprite;
    }

    private void GreyLabels(bool isDisabled)
    {
        if (!isDisabled)
        {
            for (var i = 0; i < _greyed.Count; i++)
                _greyed[i].Colour = _greyedFrom[i];
            (_greyed, _greyedFrom) = ([], []);
        }
        else if (DisabledLabelColour is { } grey && _greyed.Count == 0)
        {
            _greyed = [.. Owner.GetBelow<Label>(withInactive: true)];
            _greyedFrom = _greyed.ConvertAll(label => label.Colour);
            _greyed.ForEach(label => label.Colour = grey);
        }
    }
}
