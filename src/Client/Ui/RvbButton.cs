using Clubroom.Engine.Files;
using Clubroom.Engine.Input;

namespace Clubroom.Client.Ui;

/// <summary>
/// The game's button: its taps are handled by view models. Held for a while it makes a long tap, if anybody listens for
/// one; a ring shows how long is left.
/// </summary>
public class RvbButton : TappedWidget, ITappable
{
    private const string LONG_TAP_RESOURCE = "LongTapLoading";

    public RvbPartsAnimation ClickAnim = new();
    public RvbPartsAnimation LongClickAnim = new();

    /// <summary>As layouts name it: main, quiet or plain.</summary>
    public string Kind = "";

    [NotCloned]
    private bool _IsInitAnim;
    [NotCloned]
    private bool _IsPointerDown;
    [NotCloned]
    private bool _IsStartLongTap;
    [NotCloned]
    private float _LongTapTimer;
    [NotCloned]
    private SceneObject? _LongTapLoading;

    public override bool IsMain => base.IsMain || Kind == "main";

    /// <summary>What can only be held tells more about something; it is nothing to press on the way.</summary>
    public override bool IsAside => Clicked is null && OnLongTap is not null;

    /// <summary>Called once the button has been held long enough; a press without a listener can only be a click.</summary>
    public Action? OnLongTap { get; set; }

    /// <summary>Whether clicks show. With neither clicks nor long taps the button takes no input.</summary>
    public bool EnableClickAnim { get => ClickAnim.Enabled; set => Enable(ClickAnim, value, LongClickAnim); }

    public bool EnableLongClickAnim { get => LongClickAnim.Enabled; set => Enable(LongClickAnim, value, ClickAnim); }

    public bool IsTapEnabled
    {
        get;
        set
        {
            field = value;
            EnableClickAnim = value;
        }
    } = true;

    public bool IsLongTapEnabled
    {
        get;
        set
        {
            field = value;
            EnableLongClickAnim = value;
        }
    } = true;

    public void SetTap(Action handler) => Clicked = handler;

    public void SetLongTap(Action handler) => OnLongTap = handler;

    public override void OnPointerClick(PointerEvent pointer)
    {
        if (!RvbSelectable.OnPointerClick(pointer) || _IsStartLongTap || !IsTapEnabled)
            return;
        base.OnPointerClick(pointer);
        ClickAnim.Play();
    }

    protected override void OnPressed()
    {
        (_IsStartLongTap, _LongTapTimer) = (false, 0);
        _IsPointerDown = OnLongTap is not null && IsLongTapEnabled;
    }

    protected override void OnLetGo() => _LongTapEnd();

    protected override void OnCreate()
    {
        base.OnCreate();
        RvbSelectable.Init(this);
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        _IsInitAnim = true;
    }

    protected override void OnFrame()
    {
        if (_IsInitAnim)
            InitAnim();
        if (_IsPointerDown)
            TimeLongTap();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        _LongTapEnd();
        // The press under way is no click, even if the button is back for the release.
        _IsStartLongTap = true;
        ClickAnim.Play(isSkip: true);
    }

    private void Enable(RvbPartsAnimation effect, bool isEnabled, RvbPartsAnimation other)
    {
        effect.Enabled = isEnabled;
        if (isEnabled || !other.Enabled)
            RvbSelectable.OnActive(isEnabled, onlyEffect: true);
    }

    /// <summary>Poses all effects as they stand when nothing happens.</summary>
    private void InitAnim()
    {
        _IsInitAnim = false;
        ClickAnim.Play(isSkip: true);
        if (!RvbSelectable.IsHover)
            RvbSelectable.HoverOutAnimation.Play(isSkip: true);
        if (!RvbSelectable.IsDown)
            RvbSelectable.PressUpAnimation.Play(isSkip: true);
    }

    private void TimeLongTap()
    {
        _LongTapTimer += GameClock.FrameTime;
        if (!_IsStartLongTap && _LongTapTimer > ProjectSetting.GetLongTapStartTime)
        {
            _IsStartLongTap = true;
            _LongTapLoading = Resources.Load<SceneObject>(LONG_TAP_RESOURCE)?.Clone(Owner);
        }
        else if (_LongTapTimer > ProjectSetting.GetLongTapEndTime)
        {
            _IsStartLongTap = true;
            _LongTapEnd();
            OnPointerUp(new PointerEvent());
            OnLongTap?.Invoke();
            LongClickAnim.Play();
        }
    }

    private void _LongTapEnd()
    {
        _IsPointerDown = false;
        _LongTapLoading?.Destroy();
        _LongTapLoading = null;
    }
}
