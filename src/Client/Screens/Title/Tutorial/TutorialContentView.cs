using System.Collections;
using System.Numerics;
using Clubroom.Client.Screens.Analytics;
using Clubroom.Client.Story;
using TutorialContentScenarioScript;
using static Clubroom.Client.Screens.Title.Tutorial.TutorialBehavior;
using static Clubroom.Client.Screens.Title.Tutorial.TutorialDefine;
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

    private IEnumerable<SceneObject> Panels =>
        new[] { _MaskImageTop, _MaskImageBottom, _MaskImageRight, _MaskImageLeft }.OfType<SceneObject>();

    private IEnumerable<SceneObject> Overlay => Panels.Concat(new[] { _FingerObject, _MaskShaderObject, _DieCutFormObject, _InputMask }.OfType<SceneObject>());

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { IsStart: true } model)
            return;
        Hide();
        model.TutorialContentBehavior?.Destroy();
        model.TutorialContentBehavior = AttachScript(model.TutorialType, model.TutorialRoot);
        Equip(_Mono.Owner.GetOrAdd<TutorialBehavior>(), model);
        (model.IsInit, model.IsStart, model.IsChange) = (true, false, false);
        if (!model._PreSetNext || model.TutorialContentBehavior is null)
            return;
        model._PreSetNext = false;
        model.Advance();
    }

    /// <summary>How far the finger stands from a target's pivot along one axis.</summary>
    internal static float FingerOffset(float size, float pivot, float own, float rate) =>
        (0.5f - pivot) * size + size * 0.5f * rate + own * 0.5f * (rate < 0 ? -1 : 1);

    private void Equip(TutorialBehavior behavior, TutorialContentViewModel model)
    {
        behavior.TutorialInterruptAction = model.TutorialInterruptAction;
        behavior.SceneChangeAction = model.SceneChangeAction;
        behavior.SetTargetFocusAction = (target, onTap) =>
        {
            Show(true, _InputMask, _MaskShaderObject);
            _focusing?.Stop();
            ViewMono.RefreshAll(() => _focusing = Routines.Start(Focus(behavior, target, onTap)));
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
            default:
                return null;
        }
    }

    private void PlayStory(int id, Action onComplete)
    {
        _ViewModel!.Adv.OnActionEnd = () =>
        {
            _Input.Lock = false;
            onComplete();
            ViewMono.RefreshAll();
        };
        Show(false, _InputMask);
        _Input.Lock = true;
        _ViewModel.Adv.PlayInside(new()
        {
            AdvId = id,
            StoryType = (int)Define.Story.StoryType.Tutorial,
            IsVoiceDownload = true,
            IsHideMenu = true,
            OnStart = () => _Input.Lock = false,
            OnComplete = () => _Input.Lock = true,
        });
        ViewMono.RefreshAll();
    }

    private IEnumerator Focus(TutorialBehavior behavior, string name, Action<Action>? onTap)
    {
        var end = GameClock.RealTime + Patience;
        SceneObject? target;
        while ((target = behavior.GetTargetObject(name)) is not { IsActive: true })
        {
            if (GameClock.RealTime > end)
            {
                Log.Error($"ターゲットのオブジェクトが設定されていません: {name}");
                Stop();
                yield break;
            }
            yield return null;
        }

        var settings = behavior.Find(name)!;
        PlaceFinger(target.Transform, settings.FingerPosition, behavior.FocusMargin);
        PlaceFrame(target.Transform, settings, behavior.FocusMargin);
        PlacePanels(target.Transform);
        ShowSteps(_ViewModel!.TutorialType is TutorialType.StorySelect or TutorialType.ChapterSelect or TutorialType.StageSelect);
        _ViewModel.FocusAnimationSet = new AnimModel().Add("focus_animation", onStart: () =>
        {
            Show(true, _DieCutFormObject, _FingerObject);
            _Input.Lock = true;
            return true;
        }).OnComplete(() =>
        {
            _Input.Lock = false;
            if (onTap is null)
                Show(false, _InputMask);
            else
                onTap(() => Show(false, _InputMask));
        });
        ViewMono.RefreshAll();
    }

    private void PlaceFinger(Transform target, FingerPosition position, Vector2 margin)
    {
        if (_FingerObject is null)
            return;
        var (angle, rate) = position switch
        {
            FingerPosition.RightUp => (90, new Vector2(0.3f, 0.1f)),
            FingerPosition.RightDown => (0, new Vector2(0.3f, -0.1f)),
            FingerPosition.LeftUp => (-180, new Vector2(-0.3f, 1)),
            _ => (270, new Vector2(-0.3f, -1)),
        };
        if (_FingerObject.Find("Finger") is { } finger)
            finger.Transform.Angle = angle;
        var (own, size, pivot) = (_FingerObject.Transform, target.Size + margin, target.Pivot);
        own.Position = target.Position;
        own.AnchoredPosition += new Vector2(
            FingerOffset(size.X, pivot.X, own.Size.X, rate.X), FingerOffset(size.Y, pivot.Y, own.Size.Y, rate.Y));
    }

    private void PlaceFrame(Transform target, TargetObjectDictionary settings, Vector2 margin)
    {
        if (_DieCutFormObject?.Transform is not { } frame)
            return;
        var wider = settings.SpecilMargin;
        frame.Position = target.Position;
        frame.AnchoredPosition += target.Size * (new Vector2(0.5f) - target.Pivot)
            + new Vector2(wider.Right - wider.Left, wider.Top - wider.Bottom) / 2;
        frame.Size = target.Size + margin + wider.Size;
    }

    /// <summary>Four dark panels leave the target free.</summary>
    private void PlacePanels(Transform target)
    {
        Place(_MaskImageTop, new(0, target.Size.Y * (1 - target.Pivot.Y)));
        Place(_MaskImageBottom, new(0, -target.Size.Y * target.Pivot.Y));
        Place(_MaskImageRight, new(target.Size.X * (1 - target.Pivot.X), 0));
        Place(_MaskImageLeft, new(-target.Size.X * target.Pivot.X, 0));

        void Place(SceneObject? panel, Vector2 offset)
        {
            if (panel is null)
                return;
            panel.Transform.Position = target.Position;
            panel.Transform.AnchoredPosition += offset;
            panel.Active = true;
        }
    }

    private void Stop()
    {
        _focusing?.Stop();
        Hide();
        ShowSteps(false);
        _Input.Lock = false;
        ViewMono.RefreshAll();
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
