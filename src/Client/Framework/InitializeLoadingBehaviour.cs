using Clubroom.Client.Platform;
using Clubroom.Engine.Files;

namespace RvAppBase;

/// <summary>The game's loading overlay: a bar, and on the way to another scene a student with a tip.</summary>
public sealed class InitializeLoadingBehaviour : LoadingContentBehaviour
{
    /// <summary>Shares of the bar that it fills in a second; twice as many when the overlay goes.</summary>
    private const float FillSpeed = 8;

    /// <summary>Seconds after which a student comes with a tip, and how long she stays at least: shorter waits show the desk alone.</summary>
    private const float TipDelay = 0.8f;
    private const float TipTime = 2.4f;

    public Image? TipsImage;
    public Label? TipsLabel;

    /// <summary>The part that shows with a tip, and the one without.</summary>
    public SceneObject? NormalContent;
    public SceneObject? ErrorContent;

    /// <summary>Their bars, filled from the left.</summary>
    public Transform? ProgressMeter;
    public Transform? ErrorProgressMeter;

    public RvbPartsAnimation ShowAnimation = new();
    public RvbPartsAnimation HideAnimation = new();

    [NotCloned]
    private float _shown;
    [NotCloned]
    private float _time;
    [NotCloned]
    private bool _hasTip;
    [NotCloned]
    private Action? _whenFull;

    protected override void _Show(SceneId? nextScene, Action onReady)
    {
        Owner.Active = true;
        var tip = nextScene is null ? null : ChooseTip();
        (_time, _hasTip) = (0, tip is not null);
        NormalContent!.Active = false;
        ErrorContent!.Active = !_hasTip;
        if (tip is not null)
        {
            TipsImage!.Sprite = Resources.Load<Sprite>(Rpath.Tips(tip.id));
            TipsLabel!.Text = (tip.message ?? "").Replace("\\n", "\n");
        }
        _whenFull = null;
        ShowProgress(0);
        ShowAnimation.Play(onReady);
    }

    protected override void _Update() => Move(Progress, FillSpeed);

    protected override void _Hide(Action? onComplete) => _whenFull = () => HideAnimation.Play(() =>
    {
        if (IsWanted)
            return;
        Owner.Active = false;
        onComplete?.Invoke();
    });

    protected override void OnFrame()
    {
        base.OnFrame();
        _time += GameClock.UnscaledFrameTime;
        if (_hasTip && _whenFull is null && _time >= TipDelay)
            NormalContent!.Active = true;
        if (_whenFull is not { } finish)
            return;
        Move(1, 2 * FillSpeed);
        if (NormalContent!.Active ? _shown < 1 || _time < TipDelay + TipTime : ErrorContent!.Active && _shown < 1)
            return;
        _whenFull = null;
        finish();
    }

    /// <summary>Tips need their table, which a fresh phone does not have yet.</summary>
    private static MstLoadingTexts? ChooseTip()
    {
        if (FlagManager.IsMaintenance || FlagManager.IsHardMaintenance || ServerVersions.Get() is null)
            return null;
        return MasterManager.GetTable<MstLoadingTexts>() is { Length: > 0 } tips ? tips[Random.Shared.Next(tips.Length)] : null;
    }

    private void Move(float progress, float speed) =>
        ShowProgress(Math.Min(Math.Max(progress, _shown), _shown + speed * GameClock.UnscaledFrameTime));

    private void ShowProgress(float progress)
    {
        _shown = progress;
        foreach (var meter in new[] { ProgressMeter, ErrorProgressMeter })
            meter!.AnchorMax = meter.AnchorMax with { X = progress };
    }
}
