using System.Collections;
using System.Numerics;
using Clubroom.Client.Media.Animation;
using Clubroom.Engine.Input;

namespace Clubroom.Client.Screens.Frame;

public sealed class ToastContentLinkerModel
{
    public ToastInfo[] Infos = [];
    public bool IsPlayLock;
}

public sealed class ToastPanelViewModel : ViewModelBase
{
    public string TitleLabel = "";
    public RvbMeterViewModel ProgressMeter = new();
    public ViewState ProgressContent;
    public ViewState ClearIcon_State;

    public bool IsClear => ClearIcon_State == ViewState.Normal;
}

/// <summary>The toasts that wait. All screens share them, so that none is lost between two.</summary>
public sealed class ToastViewModel : ViewModelBase
{
    public static Queue<ToastPanelViewModel> Queue { get; } = [];

    /// <summary>Holds the queue back while a screen has something to present first, at most until its content ends.</summary>
    public static bool Lock { get; set; }

    /// <summary>Whether the next one may come. On the way to a screen nobody would read it, and a popup has the word alone.</summary>
    internal static bool IsDue => Queue.Count > 0 && !Lock && !PopupView.IsOpenPopup && !MainController.IsChanging && !LoadingContentBehaviour.IsEnable;
}

public sealed class ToastContentViewModel : ViewModelBase;

/// <summary>Takes in news about missions. Those in an answer of the server come here by themselves.</summary>
public sealed class ToastContentController : Controller<ToastContentViewModel, ToastContentLinkerModel>
{
    private enum ToastType { Meter = 0, NotMeter = 1 }

    protected override void _Action(ToastContentViewModel viewModel, ToastContentLinkerModel? args)
    {
        if (args is not { Infos.Length: > 0 })
            return;
        ToastViewModel.Lock = args.IsPlayLock;
        Add(args.Infos);
    }

    internal static void Add(ToastInfo[] infos)
    {
        foreach (var info in infos)
            ToastViewModel.Queue.Enqueue(Panel(info));
    }

    private static ToastPanelViewModel Panel(ToastInfo info) => new()
    {
        TitleLabel = info.Title,
        ProgressMeter = { Size = [0, Math.Max(1, info.MaxNum)], InitValue = info.CurrentNum },
        ProgressContent = ViewStateUtil.IsVisible(info.ToastType == (int)ToastType.Meter),
        ClearIcon_State = ViewStateUtil.IsVisible(info.CurrentNum >= info.MaxNum),
    };
}

/// <summary>
/// Shows the waiting toasts one after the other. A tap or a swipe to the left brings the next one, a swipe upwards sends all
/// of them away. One that a popup drives away comes back after it.
/// </summary>
public sealed class Toast : Component, IPressHandler, IDragHandler
{
    /// <summary>The share of a swipe below which nothing follows the pointer.</summary>
    private const float DeadZone = 0.1f;

    /// <summary>The share from which the toast goes on by itself.</summary>
    private const float Commitment = 0.6f;

    public SceneObject Panel = null!;
    public float WaitTime = 2;

    /// <summary>The distances that count as a whole swipe.</summary>
    public Vector2 DragSensitivity = new(300, 100);

    public string FirstAnimation = "";
    public string FirstMissionClearAnimation = "";
    public string InAnimation = "";
    public string InMissionClearAnimation = "";
    public string OutAnimation = "";
    public string LastAnimation = "";

    [NotCloned]
    private Routine? _showing;
    [NotCloned]
    private ClipPlayer? _Animation;
    [NotCloned]
    private Vector2 _DownPos;
    [NotCloned]
    private bool _IsWaiting, _IsDragging, _IsMoving, _IsDragEnd, _IsNext;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (pointer.IsPrimary)
            (_IsDragging, _IsDragEnd, _DownPos) = (true, false, pointer.Position);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!pointer.IsPrimary)
            return;
        _IsDragEnd = true;
        if (!_IsWaiting || _IsMoving)
            return;
        var (clip, share) = SwipeTo(pointer.Position);
        Pose(clip, share);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (!pointer.IsPrimary || !_IsDragging)
            return;
        _IsDragging = false;
        if (!_IsDragEnd)
            _IsNext = true;
        else if (_IsWaiting && !_IsMoving)
            Routines.Start(FinishSwipe(pointer.Position));
    }

    protected override void OnCreate() => Panel.Active = false;

    protected override void OnFrame()
    {
        if (_showing is not { IsDone: false } && ToastViewModel.IsDue)
            _showing = Routines.Start(ShowAll());
    }

    protected override void OnDestroy() => _showing?.Stop();

    private IEnumerator ShowAll()
    {
        for (var isFirst = true; ToastViewModel.IsDue && ToastViewModel.Queue.TryPeek(out var toast); isFirst = false)
        {
            var panel = Panel.Clone(Owner);
            panel.Active = true;
            panel.Get<ViewMono>()?.InstantiateAfterBind(toast);
            (_Animation, _IsNext) = (panel.Get<ClipPlayer>(), false);

            yield return Play((isFirst, toast.IsClear) switch
            {
                (true, true) => FirstMissionClearAnimation,
                (true, false) => FirstAnimation,
                (false, true) => InMissionClearAnimation,
                (false, false) => InAnimation,
            });
            yield return WaitForPlayer();
            if (!PopupView.IsOpenPopup)
                ToastViewModel.Queue.TryDequeue(out _);
            yield return Play(ToastViewModel.IsDue ? OutAnimation : LastAnimation);

            panel.Get<ViewMono>()?.Unload();
            panel.Destroy();
        }
    }

    /// <summary>Plays to the end, unless the player wants to go on.</summary>
    private IEnumerator Play(string clip)
    {
        var isOver = false;
        if (!_IsNext)
            _Animation.Play(clip, callback: () => isOver = true);
        while (!isOver && !_IsNext)
            yield return null;
    }

    private IEnumerator WaitForPlayer()
    {
        _IsWaiting = true;
        for (var waited = 0f; !_IsNext && !PopupView.IsOpenPopup && waited < WaitTime; waited = _IsDragging || _IsMoving ? 0 : waited + GameClock.FrameTime)
            yield return null;
        _IsWaiting = false;
    }

    /// <summary>Lets the toast go where it was pushed, or spring back.</summary>
    private IEnumerator FinishSwipe(Vector2 position)
    {
        var (clip, share) = SwipeTo(position);
        if (clip == "")
            yield break;
        _IsMoving = true;
        var goesOn = share > Commitment;
        while (share > 0 && share < 1)
        {
            share += goesOn ? GameClock.FrameTime : -GameClock.FrameTime;
            Pose(clip, share);
            yield return null;
        }
        if (goesOn && clip == LastAnimation)
            ToastViewModel.Queue.Clear();
        (_IsMoving, _IsNext) = (false, goesOn);
    }

    /// <summary>The clip that the pointer pushes the toast along, and how far.</summary>
    private (string Clip, float Share) SwipeTo(Vector2 position)
    {
        var (left, up) = ((_DownPos.X - position.X) / DragSensitivity.X, (position.Y - _DownPos.Y) / DragSensitivity.Y);
        return left > DeadZone ? (OutAnimation, left) : up > DeadZone ? (LastAnimation, up) : ("", 0);
    }

    private void Pose(string clip, float share) =>
        _Animation.Sample(clip, Math.Clamp((share - DeadZone) * (_Animation.GetStateSafe(clip)?.Length ?? 0), 0, 1));
}
