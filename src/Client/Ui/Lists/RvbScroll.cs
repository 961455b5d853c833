using System.Collections;
using System.Numerics;
using Clubroom.Client.Media.Animation;
using Clubroom.Engine.Input;

namespace Clubroom.Client.Ui.Lists;

/// <summary>A list of equal panels in lines, of any length.</summary>
public sealed class RvbScroll : PanelList
{
    /// <summary>The wheel counts fully again after this many frames.</summary>
    private const float NEAR_FRAME = 20;

    public ScrollDirectionType ScrollDirection;

    /// <summary>Pose each panel's clip by its place: the beginning where it enters at the list's start, the end at the other side.</summary>
    public bool IsPlayPanelAnimation;

    public string PanelAnimationName = "";

    /// <summary>How many lines a notch of the wheel moves.</summary>
    public float WheelSensitivity = 0.5f;

    /// <summary>Lines run upwards.</summary>
    public bool IsVerticalFlip;

    /// <summary>Columns run leftwards.</summary>
    public bool IsHorizontalFlip;

    /// <summary>How many panels stand side by side in a line.</summary>
    public int PanelNum = 1;

    public Vector2 Spacing;
    public float TopPadding;
    public float BottomPadding;
    public float RightPadding;
    public float LeftPadding;

    /// <summary>Panels that don't fill the list stand in its middle.</summary>
    public bool CentresFew;

    [NotCloned]
    private readonly Queue<int> _InstantiateQueue = [];
    [NotCloned]
    private Routine? _InstantiateRoutine;
    [NotCloned]
    private int _PanelCount;
    [NotCloned]
    private int _BeforeWheelFrame;

    public enum ScrollDirectionType
    {
        Vertical,
        Horizontal,
    }

    /// <summary>Told the new <see cref="ScrollPosition"/>.</summary>
    public Action<float>? OnChangeScroll { get; set; }

    /// <summary>From 0, the top or left side, to 1.</summary>
    public float ScrollPosition
    {
        get => IsVertical ? 1 - VerticalPosition : HorizontalPosition;
        set
        {
            if (IsVertical)
                VerticalPosition = 1 - value;
            else
                HorizontalPosition = value;
        }
    }

    /// <summary>How far the content can move.</summary>
    public Vector2 ScrollAreaSize => Content!.Size - Viewport!.Size;

    private bool IsVertical => ScrollDirection switch
    {
        ScrollDirectionType.Vertical => true,
        ScrollDirectionType.Horizontal => false,
        _ => throw new InvalidOperationException("スクロール方向設定が不正です。"),
    };

    /// <summary>The axis along which the list scrolls.</summary>
    private int Axis => IsVertical ? 1 : 0;

    private Vector2 Step => StepWith(Spacing);

    private int LineCount => (_PanelCount + PanelNum - 1) / PanelNum;

    /// <summary>The panels by the number of their entry, none where there is no panel.</summary>
    public override SceneObject?[] GetPanels()
    {
        var panels = new SceneObject?[_Panels.Count == 0 ? 0 : _Panels.Keys.Last() + 1];
        foreach (var (index, panel) in _Panels)
            panels[index] = panel;
        return panels;
    }

    /// <summary>Shows a new list.</summary>
    public void Init(int panelNum, float scrollPos)
    {
        if (IsError)
            throw new InvalidOperationException("[Scroll]インスペクタの設定を確認してください");
        PanelTemplate!.Active = false;
        ValueChanged = _ => _SetPos();
        HideAll();
        _PanelCount = panelNum;
        _RefreshContent();
        ScrollPosition = scrollPos;
        _SetPos();
    }

    public override void OnWheel(PointerEvent pointer)
    {
        var frames = GameClock.Frame - _BeforeWheelFrame;
        if (frames < 2 || IsError || ScrollAreaSize[Axis] is var hidden && hidden <= 0)
            return;
        _BeforeWheelFrame = GameClock.Frame;

        // Turning up or left goes back.
        var notches = IsVertical || Math.Abs(pointer.Wheel.Y) > Math.Abs(pointer.Wheel.X) ? -pointer.Wheel.Y : pointer.Wheel.X;
        var lines = Math.Clamp(frames / NEAR_FRAME, 0.5f, 1) * Math.Clamp(AtLeastOne(notches), -3, 3) * WheelSensitivity;
        ScrollPosition = Math.Clamp(ScrollPosition + lines * Step[Axis] / hidden, 0, 1);
    }

    protected override void OnDestroy() => _InstantiateRoutine?.Stop();

    protected override void Arrange(int index, Transform panel)
    {
        var (line, place) = (index / PanelNum, index % PanelNum);
        var (column, row) = IsVertical ? (place, line) : (line, place);
        panel.AnchorMin = panel.AnchorMax = panel.Pivot = new(IsHorizontalFlip ? 1 : 0, IsVerticalFlip ? 0 : 1);
        panel.AnchoredPosition = new(
            IsHorizontalFlip ? -RightPadding - Step.X * column : LeftPadding + Step.X * column,
            IsVerticalFlip ? BottomPadding + Step.Y * row : -TopPadding - Step.Y * row);
    }

    private static float AtLeastOne(float notches) => notches == 0 ? 0 : Math.Max(1, Math.Abs(notches)) * Math.Sign(notches);

    private void _RefreshContent()
    {
        var grid = IsVertical ? new Vector2(PanelNum, LineCount) : new Vector2(LineCount, PanelNum);
        (Horizontal, Vertical) = (!IsVertical, IsVertical);
        Content!.AnchorMin = Content.AnchorMax = Content.Pivot =
            IsVertical ? new(0.5f, IsVerticalFlip ? 0 : 1) : new(IsHorizontalFlip ? 1 : 0, 0.5f);
        Content.SizeDelta = new Vector2(LeftPadding + RightPadding, TopPadding + BottomPadding) - Spacing + grid * Step;
        if (CentresFew && ScrollAreaSize[Axis] < 0)
            Content.AnchorMin = Content.AnchorMax = Content.Pivot = new(0.5f);
        Content.AnchoredPosition = Vector2.Zero;
        StopMovement();
    }

    /// <summary>What can be seen, measured along the list from its first line.</summary>
    private (float Start, float End) Window()
    {
        var isFlipped = IsVertical ? IsVerticalFlip : IsHorizontalFlip;
        var position = NormalizedPosition[Axis];
        var padding = IsVertical ? (isFlipped ? BottomPadding : TopPadding) : isFlipped ? RightPadding : LeftPadding;
        var start = ScrollAreaSize[Axis] * (IsVertical == isFlipped ? position : 1 - position) - padding;
        return (start, start + Viewport!.Size[Axis]);
    }

    /// <summary>Brings the panels in line with what can be seen.</summary>
    private void _SetPos()
    {
        OnChangeScroll?.Invoke(ScrollPosition);
        var (start, end) = Window();
        var first = Math.Max(0, (int)MathF.Floor(start / Step[Axis]) * PanelNum);
        var last = Math.Min(_PanelCount, (int)MathF.Ceiling(end / Step[Axis]) * PanelNum) - 1;
        HideOutside(first, last);
        for (var index = first; index <= last; index++)
        {
            if (!_Panels.ContainsKey(index))
                ShowSoon(index);
        }
        PosePanels();
    }

    /// <summary>Panels that are there show at once; new ones are made one a frame.</summary>
    private void ShowSoon(int index)
    {
        if (_ReservedPanels.Count > 0)
        {
            Show(index);
            return;
        }
        _Panels[index] = null;
        _InstantiateQueue.Enqueue(index);
        if (_InstantiateRoutine is not { IsDone: false })
            _InstantiateRoutine = Routines.Start(_PanelInstantiate());
    }

    private IEnumerator _PanelInstantiate()
    {
        while (_InstantiateQueue.TryDequeue(out var index) && !IsError)
        {
            // It may have gone out of sight meanwhile, or come back and found a panel.
            if (!_Panels.TryGetValue(index, out var panel) || panel is not null)
                continue;
            Show(index);
            PosePanels();
            yield return null;
        }
    }

    private void PosePanels()
    {
        if (!IsPlayPanelAnimation)
            return;
        var (start, end) = Window();
        start -= Step[Axis];
        foreach (var (index, panel) in _Panels)
        {
            var place = (Step[Axis] * (index / PanelNum) - start) / (end - start);
            if (panel?.Get<ClipPlayer>() is { } player && player.GetStateSafe(PanelAnimationName) is { } clip)
                player.Sample(PanelAnimationName, place * clip.Length);
        }
    }
}
