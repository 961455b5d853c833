using Clubroom.Engine.Files;
using Clubroom.Engine.Input;

namespace RvAppBase;

/// <summary>The client's pointer module: it also reads the back key and reports taps that no widget took.</summary>
public sealed class RvbInputModule : PointerModule
{
    [NotCloned]
    private SceneObject? _focused;
    [NotCloned]
    private SceneObject? _focusRing;

    /// <summary>The module of the scene's event system.</summary>
    public static RvbInputModule? Current => EventSystem.Current?.Module as RvbInputModule;

    /// <summary>Runs before every input step, locked or not.</summary>
    public event Action? OnProcess;

    public override void UpdatePointers()
    {
        if (!IsLocked && EndedTap() is { Pressed: null, IsClickEligible: true })
            ScreenTapBehaviour.CallClick();
    }

    public override void Process()
    {
        OnProcess?.Invoke();
        InputInterfaceBase.Update();
        RvbKeyInputManager.Process(IsLocked);
        base.Process();
        FrameKeyTarget();
    }

    /// <summary>Frames the control that was chosen with the keyboard.</summary>
    private void FrameKeyTarget()
    {
        if (_focused == KeyTarget)
            return;
        _focused = KeyTarget;
        _focusRing?.Destroy();
        _focusRing = _focused is null ? null : Resources.Load<SceneObject>("FocusRing")?.Clone(_focused);
        // What reaches over the control's edge, such as a badge, stays in front.
        _focusRing?.Index = 0;
    }

    /// <summary>The first finger or the left button, if it is lifted in this frame.</summary>
    private PointerEvent? EndedTap()
    {
        if (RawInput.Touches is [var touch, ..])
            return touch is { Id: 0, Phase: TouchPhase.Ended } ? GetPointer(touch.Id) : null;
        return RawInput.WentUp(MouseButton.Left) ? GetPointer(PointerEvent.LeftButton) : null;
    }
}

/// <summary>Gets the taps that no widget took, anywhere on the screen.</summary>
public sealed class ScreenTapBehaviour : Component, ITappable, IClickHandler, IKeyTarget
{
    private static readonly List<ScreenTapBehaviour> Listening = [];

    [NotCloned]
    private Action? _onClick;

    [field: NotCloned]
    public bool IsTapEnabled { get; set; } = true;

    public bool IsLongTapEnabled { set { } }

    public bool CanBeChosen => IsTapEnabled;

    public bool IsMain => true;

    public static void CallClick()
    {
        foreach (var tap in Listening.ToArray())
        {
            if (tap.IsTapEnabled)
                GameLoop.Guard(tap, () => tap._onClick?.Invoke());
        }
    }

    /// <summary>One that covers the screen with a picture is tapped itself, with the keyboard too.</summary>
    public void OnPointerClick(PointerEvent pointer) => CallClick();

    public void OnSelect() { }

    public void OnDeselect() { }

    public void SetTap(Action handler) => _onClick = handler;

    public void SetLongTap(Action handler) => throw new NotSupportedException($"{Name}: LongTap not supported!");

    protected override void OnActivate() => Listening.Add(this);

    protected override void OnDeactivate() => Listening.Remove(this);
}
