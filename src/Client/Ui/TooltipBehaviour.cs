/*
 * Adds up frame time while the primary pointer is down and shows the hint once per press; release
 * and deactivation both end the press and go through Hide, which does nothing unless the hint is
 * shown.
 */
using Clubroom.Engine.Input;

namespace Clubroom.Client.Ui;

/// <summary>Shows a hint while its object is pressed long enough.</summary>
public sealed class TooltipBehaviour : Component, IPressHandler
{
    public SceneObject? TooltipObject;
    public RvbPartsAnimation ShowAnimation = new();
    public RvbPartsAnimation HideAnimation = new();

    /// <summary>How many seconds the press must last.</summary>
    public float LongTapTime = 1;

    [NotCloned]
    private float _TimeCount;

    [field: NotCloned]
    public bool IsDown { get; private set; }

    [field: NotCloned]
    public bool IsShow { get; private set; }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (pointer.IsPrimary)
            (IsDown, _TimeCount) = (true, 0);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (!pointer.IsPrimary)
            return;
        IsDown = false;
        Hide();
    }

    protected override void OnFrame()
    {
        // The time must be exceeded, not just reached: at 0.25 seconds a frame and a LongTapTime
        // of 1, the hint comes with the fifth frame.
        if (!IsDown || IsShow || (_TimeCount += GameClock.FrameTime) <= LongTapTime || !TooltipObject.IsAlive())
            return;
        IsShow = TooltipObject.Active = true;
        ShowAnimation.Play();
    }

    protected override void OnDeactivate()
    {
        IsDown = false;
        Hide();
    }

    private void Hide()
    {
        if (!IsShow)
            return;
        IsShow = false;
        HideAnimation.Play(() =>
        {
            // A new press may have shown the hint again before the animation ends; then it must
            // stay active.
            if (!IsShow && TooltipObject.IsAlive())
                TooltipObject.Active = false;
        });
    }
}
