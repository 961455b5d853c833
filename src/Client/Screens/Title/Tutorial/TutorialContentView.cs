/*
 * Draws the tutorial's overlay and runs the script of the current screen. When the model says
 * IsStart, _OnValueChange clears the old overlay, attaches the script for the type and root, sets
 * the handlers in Equip and makes up for an advance that came too early. The script's wishes come
 * back through those handlers, mainly PlayStory, Focus and Stop. Focus waits for a target by name,
 * frames it and points at it, and _OnUpdate keeps the frame on it. What Focus has taken hold of is
 * given back by LetGo.
 */
using System.Collections;
using System.Numerics;
using Clubroom.Client.Analytics;
using Clubroom.Engine.Ui;
using TutorialContentScenarioScript;
using static Clubroom.Client.Screens.Title.Tutorial.TutorialBehavior;
using static Define.TutorialDefine;
using TutorialId = Define.Analytics.TutorialId;

namespace Clubroom.Client.Screens.Title.Tutorial;

/// <summary>Darkens all of a screen but the one thing to touch, points at it, and runs the screen's script.</summary>
public sealed class TutorialContentView : ViewBase<TutorialContentViewModel>
{
    /// <summary>After so many seconds without its target, the tutorial lets the player go on alone.</summary>
    private const double Patience = 10;

    private readonly SceneObject? _FingerObject, _MaskShaderObject, _DieCutFormObject, _InputMask;
    private readonly SceneObject? _MaskImageTop, _MaskImageBottom, _MaskImageRight, _MaskImageLeft;
    private Routine? _focusing;

    /// <summary>The name of what the finger points at.</summary>
    private string? _focused;

    /// <summary>
    /// True from the end of the focus animation until LetGo. Meanwhile _OnUpdate sets the finger's
    /// visibility from the input lock.
    /// </summary>
    private bool _isPointing;

    private HeldList? _heldList;

    /// <summary>What the finger points at; Enter presses it too.</summary>
    private RvbButton? _pointedButton;

    private TutorialBehavior Behavior => _Mono.Owner.GetOrAdd<TutorialBehavior>();

    private IEnumerable<SceneObject> Panels =>
        new[] { _MaskImageTop, _MaskImageBottom, _MaskImageRight, _MaskImageLeft }.OfType<SceneObject>();

    /// <summary>
    /// Leaves out the parts that are null, so Hide also works on a scene without some of them.
    /// </summary>
    private IEnumerable<SceneObject> Overlay => Panels.Concat(new[] { _FingerObject, _MaskShaderObject, _DieCutFormObject, _InputMask }.OfType<SceneObject>());

    protected override void _OnValueChange()
    {
        // IsStart is cleared below, so later value changes don't attach a second script.
        if (_ViewModel is not { IsStart: true } model)
            return;
        // Hiding alone would not be enough: with _isPointing still set, _OnUpdate would show the
        // finger again.
        LetGo();
        Hide();
        model.TutorialContentBehavior?.Destroy();
        model.TutorialContentBehavior = AttachScript(model.TutorialType, model.TutorialRoot);
        // The handlers have to be there before Advance, since a script may ask for a story or a
        // focus at once. IsStart is then cleared ahead of IsChange, because its setter raises
        // IsChange.
        Equip(model);
        (model.IsInit, model.IsStart, model.IsChange) = (true, false, false);
        if (!model._PreSetNext || model.TutorialContentBehavior is null)
            return;
        model._PreSetNext = false;
        model.Advance();
    }

    /// <summary>What the finger points at may move: a window changes its size, a list fills.</summary>
    protected override void _OnUpdate()
    {
        // If the target is missing or inactive for a moment, the frame keeps its last place.
        if (_focused is { } name && Behavior.GetTargetObject(name) is { IsActive: true } target)
            Surround(target.Transform, name);
        // Who has followed it need not be told again while the tap is dealt with.
        if (_isPointing)
            Show(!InputInterfaceBase.InputLock, _FingerObject);
    }

    /// <summary>How far the finger stands from the middle of a target along one axis.</summary>
    internal static float FingerOffset(float size, float own, float rate) => size * 0.5f * rate + own * 0.5f * (rate < 0 ? -1 : 1);

    private void Equip(TutorialContentViewModel model)
    {
        var behavior = Behavior;
        behavior.TutorialInterruptAction = model.TutorialInterruptAction;
        behavior.SceneChangeAction = model.SceneChangeAction;
        behavior.SetTargetFocusAction = (target, onTap) =>
        {
            // The input mask stays up while the target is still being looked for. LetGo stops an
            // earlier Focus, so that two of them don't move the same parts.
            Show(true, _InputMask, _MaskShaderObject);
            LetGo();
            ViewMono.RefreshAll(() => _focusing = Routines.Start(Focus(target, onTap)));
        };
        behavior.ShowAdvActon = PlayStory;
        behavior.StopTutorialAction = Stop;
        behavior.OtherInputLockAction = isLocked => Show(isLocked, _InputMask);
    }

    private TutorialContentBaseBehavior? AttachScript(TutorialType type, TutorialRoot root)
    {
        var owner = _Mono.Owner;
        switch (type, root)
        {
            case (TutorialType.Mypage, TutorialRoot.Normal or TutorialRoot.Gacha):
                TutorialSteps.Send(TutorialId.PassingGamePart);
                return owner.Add<NormalMypage>();
            case (TutorialType.Mypage, TutorialRoot.End):
                return owner.Add<EndMypage>();
            case (TutorialType.StorySelect, _):
                return owner.Add<NormalStorySelect>();
            case (TutorialType.ChapterSelect, _):
                TutorialSteps.Send(TutorialId.PassingStoryPart);
                return owner.Add<NormalChapterSelect>();
            case (TutorialType.StageSelect, _):
                return owner.Add<NormalStageSelect>();
            case (TutorialType.GachaSelect, TutorialRoot.Gacha):
                return owner.Add<GachaGacha>();
            case (TutorialType.GachaSelect, TutorialRoot.Normal):
                return owner.Add<NormalGacha>();
            case (TutorialType.BeginnerMission, _):
                TutorialSteps.Send(TutorialId.TransitionBegginerMission);
                return owner.Add<NormalBeginnerMission>();
            // Other pairs have no script, for example GachaSelect with End. _OnValueChange then
            // skips the early advance, and a later Advance throws.
            default:
                return null;
        }
    }

    private void PlayStory(int id, Action onComplete)
    {
        // The lock is released before the callback and not after it, so that a lock set by the
        // callback holds.
        _ViewModel!.Adv.OnActionEnd = () =>
        {
            _Input.Lock = false;
            onComplete();
            ViewMono.RefreshAll();
        };
        // Whoever unlocks the input now doesn't know that a story is on its way.
        Show(true, _InputMask);
        _Input.Lock = true;
        // The input is locked while the story loads, free from OnStart, locked again at OnComplete
        // and freed by OnActionEnd.
        _ViewModel.Adv.PlayInside(new()
        {
            AdvId = id,
            StoryType = (int)Define.Story.StoryType.Tutorial,
            IsVoiceDownload = true,
            IsHideMenu = true,
            OnStart = () =>
            {
                Show(false, _InputMask);
                _Input.Lock = false;
            },
            OnComplete = () => _Input.Lock = true,
        });
    }

    private IEnumerator Focus(string name, Action<Action>? onTap)
    {
        // Uses real time: a search that begins at second 100 gives up at the first check after
        // second 110. Then Stop clears the overlay and the input lock is released.
        var end = GameClock.RealTime + Patience;
        SceneObject? target;
        while ((target = Behavior.GetTargetObject(name)) is not { IsActive: true })
        {
            if (GameClock.RealTime > end)
            {
                Log.Error($"ターゲットのオブジェクトが設定されていません: {name}");
                Stop();
                _Input.Lock = false;
                yield break;
            }
            yield return null;
        }

        _focused = name;
        // For a target in a scroll view, the viewport gets a HeldList that LetGo destroys.
        // Elsewhere this is null.
        _heldList = target.GetAbove<ScrollView>()?.Viewport?.Owner.Add<HeldList>();
        // The first button at or below the target becomes the default button until LetGo; without
        // one, nothing is marked.
        _pointedButton = target.GetBelow<RvbButton>().FirstOrDefault();
        _pointedButton?.IsDefault = true;
        Surround(target.Transform, name);
        Show(true, [.. Panels]);
        ShowSteps(_ViewModel!.TutorialType is TutorialType.StorySelect or TutorialType.ChapterSelect or TutorialType.StageSelect);
        // The input is locked for the length of the animation. Its end frees it and lets _OnUpdate
        // take over the finger.
        _ViewModel.FocusAnimationSet = new AnimModel().Add("focus_animation", onStart: () =>
        {
            Show(true, _DieCutFormObject, _FingerObject);
            _Input.Lock = true;
            return true;
        }).OnComplete(() =>
        {
            (_Input.Lock, _isPointing) = (false, true);
            // Despite its name, onTap runs here, at the end of the animation. The input mask then
            // stays until onTap calls its callback; without onTap it goes at once.
            if (onTap is null)
                Show(false, _InputMask);
            else
                onTap(() => Show(false, _InputMask));
        });
        ViewMono.RefreshAll();
    }

    /// <summary>Frames the target, points at it, and leaves it free between four panels that catch what misses it.</summary>
    private void Surround(Transform target, string name)
    {
        // The finger and the frame reckon with the margin, the panels don't. An area from x = -50
        // to 50 puts the left and right panels at -50 and 50, whatever the margin is.
        var (area, margin) = (AreaOf(target), Behavior.FocusMargin);
        PlaceFinger(area.Center, area.Size + margin, Behavior.GetFingerPosition(name));
        PlaceFrame(area, margin, Behavior.GetTargetSpecilMargin(name));
        Put(_MaskImageTop, new(area.Center.X, area.Top));
        Put(_MaskImageBottom, new(area.Center.X, area.Bottom));
        Put(_MaskImageRight, new(area.Right, area.Center.Y));
        Put(_MaskImageLeft, new(area.Left, area.Center.Y));
    }

    /// <summary>Where the target lies on the overlay.</summary>
    private Rect AreaOf(Transform target)
    {
        // The corners are turned into the overlay's own coordinates first, because the target may
        // lie under another parent with another scale. Corners from (10, 20) to (110, 60) give the
        // place (10, 20) and the size (100, 40); a rotated target gets the upright box around it.
        var corners = Array.ConvertAll(target.WorldCorners(), corner => _Mono.Owner.Transform.ToLocal(corner));
        var (low, high) = (corners.Aggregate(Vector3.Min), corners.Aggregate(Vector3.Max));
        return new(new(low.X, low.Y), new(high.X - low.X, high.Y - low.Y));
    }

    private void PlaceFinger(Vector2 middle, Vector2 size, FingerPosition position)
    {
        if (_FingerObject is null)
            return;
        // The rate says how far from the middle the finger goes: 1 is the edge of the target, 0.3
        // a good way inside, and the sign is the side.
        var (angle, rate) = position switch
        {
            FingerPosition.RightUp => (90, new Vector2(0.3f, 0.1f)),
            FingerPosition.RightDown => (0, new Vector2(0.3f, -0.1f)),
            FingerPosition.LeftUp => (-180, new Vector2(-0.3f, 1)),
            _ => (270, new Vector2(-0.3f, -1)),
        };
        if (_FingerObject.Find("Finger") is { } finger)
            finger.Transform.Angle = angle;
        var own = _FingerObject.Transform.Size;
        // FingerOffset adds half of the finger's own size on the side of the rate. For RightUp, a
        // target of 200 by 100 with margin and a finger of 60 by 60, x is 100 * 0.3 + 30 = 60 and
        // y is 50 * 0.1 + 30 = 35.
        Put(_FingerObject, middle + new Vector2(FingerOffset(size.X, own.X, rate.X), FingerOffset(size.Y, own.Y, rate.Y)));
    }

    private void PlaceFrame(Rect area, Vector2 margin, Padding wider)
    {
        if (_DieCutFormObject is null)
            return;
        // Unequal sides move the middle by half their difference: Right 30 and Left 10 shift the
        // frame by 10 to the right, so that more of the extra width falls there.
        Put(_DieCutFormObject, area.Center + new Vector2(wider.Right - wider.Left, wider.Top - wider.Bottom) / 2);
        _DieCutFormObject.Transform.Size = area.Size + margin + wider.Size;
    }

    private static void Put(SceneObject? part, Vector2 place)
    {
        if (part is not null)
            part.Transform.LocalPosition = new(place, 0);
    }

    private void Stop()
    {
        LetGo();
        Hide();
        ShowSteps(false);
        ViewMono.RefreshAll();
    }

    /// <summary>
    /// Ends the focus without hiding anything; callers hide the parts themselves where they need
    /// to. It may be called with nothing in focus.
    /// </summary>
    private void LetGo()
    {
        _focusing?.Stop();
        (_focused, _isPointing) = (null, false);
        _heldList?.Destroy();
        _pointedButton?.IsDefault = false;
        _pointedButton = null;
    }

    private void ShowSteps(bool areShown) =>
        _ViewModel!.SkipButton_State = _ViewModel.TutorialProgressContent_State = ViewStateUtil.IsVisible(areShown);

    private void Hide()
    {
        foreach (var part in Overlay)
            part.Active = false;
    }

    private static void Show(bool isShown, params SceneObject?[] parts)
    {
        foreach (var part in parts.OfType<SceneObject>())
            part.Active = isShown;
    }
}
