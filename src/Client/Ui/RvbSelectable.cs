using Clubroom.Engine.Input;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui;

/// <summary>A widget that can be touched, as its <see cref="RvbSelectable"/> sees it.</summary>
public interface IRvbSelectable
{
    SceneObject Self { get; }

    bool Interactable { get; set; }

    void OnPointerEnter(PointerEvent pointer);
    void OnPointerExit(PointerEvent pointer);
    void OnPointerDown(PointerEvent pointer);
    void OnPointerUp(PointerEvent pointer);
    void OnPointerClick(PointerEvent pointer);
}

public enum SelectableOption
{
    /// <summary>A press ends where the pointer leaves the widget.</summary>
    Click,

    /// <summary>A press goes on wherever the pointer is, and never makes a click.</summary>
    Drag,
}

/// <summary>
/// What pointers do with a widget, and the effects that show it. The widget asks it about every pointer event;
/// the answer says whether the event counts.
/// </summary>
public sealed class RvbSelectable
{
    private const int ANIM_LAYER_HOVER = 97;
    private const int ANIM_LAYER_PRESS = 98;
    private const int ANIM_LAYER_DISABLE = 99;

    [NotCloned]
    private IRvbSelectable? _Owner;

    public SelectableOption Option;

    /// <summary>What follows the state with its colour.</summary>
    public Graphic[] ColorTransitionGraphics = [];

    public ColourBlock StateColorBlock = new();

    public RvbPartsAnimation HoverInAnimation = new();
    public RvbPartsAnimation HoverOutAnimation = new();
    public RvbPartsAnimation PressDownAnimation = new();
    public RvbPartsAnimation PressUpAnimation = new();
    public RvbPartsAnimation DisableAnimation = new();
    public RvbPartsAnimation EnableAnimation = new();

    /// <summary>Whether the widget takes input.</summary>
    [field: NotCloned]
    public bool IsActive { get; private set; }

    [field: NotCloned]
    public bool IsHover { get; private set; }

    [field: NotCloned]
    public bool IsDown { get; private set; }

    [field: NotCloned]
    private bool IsHoverAnimLooping { get; set; }

    [field: NotCloned]
    private bool IsPressAnimLooping { get; set; }

    private static PointerEvent? Pointer => EventSystem.Current?.Module.GetPointer(PointerEvent.LeftButton);

    private bool CanAct => _Owner is not null && EventSystem.Current is not null;

    public void Init(IRvbSelectable owner)
    {
        _Owner = owner;
        OnActive(owner.Interactable, isInit: true);
    }

    /// <summary>Lets the widget take input, or no more.</summary>
    /// <param name="isInit">Show it at once, even if it is nothing new.</param>
    /// <param name="onlyEffect">Leave the widget's looks as they are.</param>
    public void OnActive(bool isActive, bool isInit = false, bool onlyEffect = false)
    {
        if (!isInit && IsActive == isActive)
            return;
        IsActive = isActive;
        if (_Owner is null)
            return;

        if (!isActive)
            LetGo();
        if (!onlyEffect)
        {
            (isActive ? EnableAnimation : DisableAnimation).Play(isSkip: isInit, layer: ANIM_LAYER_DISABLE);
            _SetColor(isActive ? StateColorBlock.Normal : StateColorBlock.Disabled, atOnce: isInit);
        }
        if (isActive)
            NoticePointer();
    }

    /// <summary>The widget's object was switched on; a pointer may rest there already.</summary>
    public void OnOwnerEnabled()
    {
        if (_Owner is { } owner)
            OnActive(owner.Interactable, isInit: true);
    }

    /// <summary>The widget's object was switched off: whatever a pointer did with it is over.</summary>
    public void OnOwnerDisabled()
    {
        IsHover = IsDown = IsHoverAnimLooping = IsPressAnimLooping = false;
        _SetColor(IsActive ? StateColorBlock.Normal : StateColorBlock.Disabled, atOnce: true);
    }

    public bool OnPointerEnter()
    {
        if (!CanAct || !IsActive || IsHover)
            return false;
        IsHover = true;
        if (IsDown)
            return false;
        if (!IsHoverAnimLooping)
        {
            IsHoverAnimLooping = HoverInAnimation is { IsLoop: true, CanPlay: true };
            HoverInAnimation.Play(RepeatHover, layer: ANIM_LAYER_HOVER);
        }
        _SetColor(StateColorBlock.Highlighted);
        return true;
    }

    public bool OnPointerExit()
    {
        if (!CanAct || !IsHover)
            return false;
        IsHover = false;
        if (IsDown)
        {
            if (Option == SelectableOption.Drag)
                return false;
            IsDown = false;
            EndPressAnimation();
        }
        EndHoverAnimation();
        _SetColor(StateColorBlock.Normal);
        return true;
    }

    public bool OnPointerDown(PointerEvent pointer)
    {
        if (!CanAct || !pointer.IsPrimary || !IsActive || !IsHover || IsDown)
            return false;
        IsDown = true;
        if (!IsPressAnimLooping)
        {
            IsPressAnimLooping = PressDownAnimation is { IsLoop: true, CanPlay: true };
            PressDownAnimation.Play(RepeatPress, layer: ANIM_LAYER_PRESS);
        }
        _SetColor(StateColorBlock.Pressed);
        return true;
    }

    public bool OnPointerUp(PointerEvent pointer)
    {
        if (!CanAct || !pointer.IsPrimary || !IsActive || !IsDown)
            return false;
        IsDown = false;
        if (!IsHover)
            EndHoverAnimation();
        EndPressAnimation();
        _SetColor(IsHover ? StateColorBlock.Highlighted : StateColorBlock.Normal);
        return true;
    }

    public bool OnPointerClick(PointerEvent pointer)
    {
        if (!CanAct || !pointer.IsPrimary || !IsActive || !IsHover || Option == SelectableOption.Drag)
            return false;
        IsDown = false;
        return true;
    }

    private void LetGo()
    {
        if (Pointer is { } pointer)
        {
            _Owner!.OnPointerExit(pointer);
            _Owner.OnPointerUp(pointer);
        }
        IsHover = IsDown = false;
    }

    /// <summary>No pointer enters a widget that appears, or begins to react, below it.</summary>
    private void NoticePointer()
    {
        if (!IsHover && Pointer is { } pointer && pointer.Hovered.Contains(_Owner!.Self))
            _Owner.OnPointerEnter(pointer);
    }

    private void RepeatHover()
    {
        if (!IsHoverAnimLooping)
            return;
        if (IsHover && HoverInAnimation.CanPlay)
        {
            HoverInAnimation.Play(RepeatHover, layer: ANIM_LAYER_HOVER);
            return;
        }
        IsHoverAnimLooping = false;
        HoverOutAnimation.Play(layer: ANIM_LAYER_HOVER);
    }

    private void RepeatPress()
    {
        if (!IsPressAnimLooping)
            return;
        if (IsDown && PressDownAnimation.CanPlay)
        {
            PressDownAnimation.Play(RepeatPress, layer: ANIM_LAYER_PRESS);
            return;
        }
        IsPressAnimLooping = false;
        PressUpAnimation.Play(layer: ANIM_LAYER_PRESS);
    }

    /// <summary>An effect that repeats ends by itself, at the end of its round.</summary>
    private void EndHoverAnimation()
    {
        if (!HoverInAnimation.IsLoop)
            HoverOutAnimation.Play(layer: ANIM_LAYER_HOVER);
    }

    private void EndPressAnimation()
    {
        if (!PressDownAnimation.IsLoop)
            PressUpAnimation.Play(layer: ANIM_LAYER_PRESS);
    }

    private void _SetColor(Colour colour, bool atOnce = false)
    {
        foreach (var graphic in ColorTransitionGraphics)
        {
            if (graphic.IsAlive())
                graphic.CrossFade(colour, atOnce ? 0 : StateColorBlock.FadeTime);
        }
    }
}
