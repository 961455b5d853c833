using Clubroom.Engine.Input;
using Clubroom.Engine.Sound;

namespace Clubroom.Client.Ui;

/// <summary>Is on or off, and changes with every tap; in a group, switching one on switches the others off.</summary>
public class RvbToggle : TappedWidget
{
    public RvbPartsAnimation SwitchOnAnim = new();
    public RvbPartsAnimation SwitchOffAnim = new();
    public AudioClip? SwitchSE;

    /// <summary>The group around the toggle, unless a layout names another.</summary>
    public RvbToggleGroup? GroupParent;

    private bool _State;

    /// <summary>Told the new state after a change; <see cref="State"/> is still the old one then.</summary>
    public Action<bool>? OnValueChange { get; set; }

    /// <summary>Asked before a change: given the wanted state, it answers the one to take.</summary>
    public Func<bool, bool>? OnValueChangeWithAfterState { get; set; }

    public bool State { get => _State; set => _State = _SetState(value, isSkip: false); }

    /// <summary>Takes a state without effects, and without telling anybody.</summary>
    public bool InitState { set => _State = _SetState(value, isSkip: true); }

    /// <summary>Lets the toggle take input.</summary>
    public void Init() => RvbSelectable.Init(this);

    public override void OnPointerClick(PointerEvent pointer)
    {
        if (!RvbSelectable.OnPointerClick(pointer) || !CanInteract)
            return;
        InputInterfaceBase.LockForNow();
        State = !State;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (GroupParent.OrNull() ?? Owner.Parent?.GetAbove<RvbToggleGroup>())?.AddChildToggle(this);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        InitState = _State;
    }

    protected override void OnDestroy() => GroupParent?.DeleteChildToggle(this);

    /// <summary>Works out which state the toggle takes, and shows it.</summary>
    private bool _SetState(bool state, bool isSkip)
    {
        if (GroupParent is { } group)
            state = group.Allows(this, state);
        // Whoever may refuse is asked before the group switches another toggle off.
        if (!isSkip && state != _State && OnValueChangeWithAfterState is { } decide)
            state = decide(state);
        state = GroupParent?.ChangeToggle(this, state, isSkip) ?? state;

        return Show(state, isSkip);
    }

    /// <summary>Another toggle of the group was switched on; there is nothing to ask.</summary>
    internal void GiveWay(bool isSkip) => _State = Show(false, isSkip);

    private bool Show(bool state, bool isSkip)
    {
        isSkip |= state == _State;
        if (!isSkip && SwitchSE.IsAlive())
            SoundManager.Play(new SoundModel(null, SwitchSE, isPlayForce: false), SoundManager.Types.SE);
        (state ? SwitchOnAnim : SwitchOffAnim).Play(isSkip: isSkip);
        if (!isSkip)
            OnValueChange?.Invoke(state);
        return state;
    }
}

/// <summary>Keeps at most one of its toggles on.</summary>
public sealed class RvbToggleGroup : Component
{
    /// <summary>The toggle that is on may be switched off, which leaves none.</summary>
    public bool AllowSwitchOff;

    public List<RvbToggle> ChildToggles = [];

    [field: NotCloned]
    public RvbToggle? ActiveToggle { get; private set; }

    public void AddChildToggle(RvbToggle toggle)
    {
        toggle.GroupParent = this;
        if (!ChildToggles.Contains(toggle))
            ChildToggles.Add(toggle);
        if (toggle.State)
            ActiveToggle ??= toggle;
    }

    public void DeleteChildToggle(RvbToggle toggle)
    {
        if (!ChildToggles.Remove(toggle))
            return;
        toggle.GroupParent = null;
        if (ActiveToggle == toggle)
            ActiveToggle = null;
    }

    /// <summary>The state that a toggle may take when it asks for one.</summary>
    public bool Allows(RvbToggle toggle, bool state) => state || (ActiveToggle == toggle && !AllowSwitchOff);

    /// <summary>Gives a toggle the state that it asks for, if the group allows it; the toggle that was on goes off.</summary>
    public bool ChangeToggle(RvbToggle toggle, bool state, bool isSkip)
    {
        if (!ChildToggles.Contains(toggle))
            return state;
        if (!Allows(toggle, state))
        {
            if (ActiveToggle == toggle)
                ActiveToggle = null;
            return false;
        }

        var before = ActiveToggle;
        ActiveToggle = toggle;
        if (before != toggle)
            before?.GiveWay(isSkip);
        return true;
    }
}
