using System.Collections;
using System.Numerics;
using Clubroom.Client.Media.Animation;
using RvAppBase.Adv;

namespace Clubroom.Client.Story.Commands;

/// <summary>Changes the scene by a clip that no tap cuts short.</summary>
[AdvCommand("CameraAnim", Description = "場面切り替えを再生します。タップではとばせません。")]
public sealed class CameraAnimationCommand(string clipName) : AdvCommandBase
{
    [AdvHierarchyItem]
    public ClipPlayer CameraAnim = null!;

    public override string ToString() => clipName;

    protected override IEnumerator _Exec(AdvBehaviour behaviour) => PlayToEnd(CameraAnim, clipName);

    protected override void _Complete(AdvBehaviour behaviour) => ShowEnd(CameraAnim, clipName);
}

/// <summary>Fades the scene by a clip; a tap shows its end.</summary>
[AdvCommand("FadeAnim", Description = "場面切り替えを再生します。タップでとばせます。")]
public sealed class FadeAnimationCommand(string clipName) : AdvCommandBase
{
    [AdvHierarchyItem]
    public ClipPlayer FadeAnim = null!;

    protected internal override bool _CanSkip => true;

    public override string ToString() => clipName;

    protected override IEnumerator _Exec(AdvBehaviour behaviour) => PlayToEnd(FadeAnim, clipName);

    protected override void _Complete(AdvBehaviour behaviour) => ShowEnd(FadeAnim, clipName);
}

/// <summary>Moves and enlarges the stage, to look at somebody or something.</summary>
/// <param name="time">In tenths of a second.</param>
[AdvCommand("Focus", Description = "画面の一部を大きく見せます。時間は0.1秒単位です。")]
public sealed class FocusCommand(float x, float y, float scale, float time) : AdvCommandBase
{
    [AdvHierarchyItem]
    public Transform FocusTransform = null!;

    private readonly float _time = time * 0.1f;

    protected internal override bool _CanSkip => true;

    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        var (place, size) = (FocusTransform.AnchoredPosition, FocusTransform.LocalScale.X);
        for (var passed = GameClock.FrameTime; passed < _time; passed += GameClock.FrameTime)
        {
            Show(Vector2.Lerp(place, new(x, y), passed / _time), float.Lerp(size, scale, passed / _time));
            yield return null;
        }
    }

    protected override void _Complete(AdvBehaviour behaviour) => Show(new(x, y), scale);

    private void Show(Vector2 place, float size) => (FocusTransform.AnchoredPosition, FocusTransform.LocalScale) = (place, new(size, size, 1));
}

/// <summary>Plays a clip of the story player's own object; backwards below a speed of 0.</summary>
[AdvCommand("SceneAnim", Description = "シーン全体のアニメーションを再生します。")]
public sealed class SceneAnimationCommand(string animName, float timeScale) : AdvCommandBase
{
    public override string ToString() => $"{animName} (x{timeScale})";

    protected override IEnumerator _Exec(AdvBehaviour behaviour) => PlayToEnd(behaviour.Owner.Get<ClipPlayer>(), animName, timeScale);

    protected override void _Complete(AdvBehaviour behaviour) => ShowEnd(behaviour.Owner.Get<ClipPlayer>(), animName, isReverse: timeScale <= 0);
}

/// <summary>The effects that lie over the stage or over all of the screen, each an object that is switched on.</summary>
internal static class ScreenEffects
{
    private const string BACK_STRING = "_Back";
    private const string Fog = "Fog";
    private const int ScreenAnimationDepth = 12;

    public static SceneObject Effect(this SceneObject effects, string motionName) =>
        effects.Children.LastOrDefault(effect => effect.Name == motionName) ?? throw new KeyNotFoundException($"モーションが取得できませんでした。 ({motionName})");

    /// <summary>Finds an effect of the stage and puts it before the characters, or behind them if its name says so.</summary>
    public static SceneObject Place(Canvas effects, string motionName, AdvBehaviour behaviour)
    {
        var name = motionName.Replace(BACK_STRING, "");
        var effect = effects.Owner.Effect(name);
        effects.SortingOrder = name != motionName || name == Fog ? behaviour.GetInstanceManager<CharacterInstanceManager>().GetMinDepthNum() : ScreenAnimationDepth;
        return effect;
    }

    public static void Show(this SceneObject effect, float timeScale = 1)
    {
        effect.Active = true;
        effect.Get<Particles>()?.Speed = timeScale;
        if (effect.Get<ClipPlayer>() is { DefaultState: { } clip } player)
            player.Play(clip.Name, timeScale, null);
    }

    public static void HideAll(SceneObject effects)
    {
        foreach (var effect in effects.Children)
            effect.Active = false;
    }
}

/// <summary>Lays an effect over the stage, such as rain or petals.</summary>
[AdvCommand("ScreenAnim", Description = "画面効果を表示します。名前のあとに_Backをつけると、キャラクターのうしろになります。")]
public sealed class ScreenAnimationCommand(string motionName) : AdvCommandBase
{
    [AdvHierarchyItem]
    public Canvas ScreenAnimation = null!;

    public override string ToString() => motionName;

    protected override void _Complete(AdvBehaviour behaviour) => ScreenEffects.Place(ScreenAnimation, motionName, behaviour).Show();
}

/// <summary>Lays an effect over the stage, faster or slower than usual.</summary>
[AdvCommand("ScreenAnimTimeScale", Description = "速さを決めて画面効果を表示します。")]
public sealed class ScreenAnimationTimeScaleCommand(string motionName, float timeScale) : AdvCommandBase
{
    [AdvHierarchyItem]
    public Canvas ScreenAnimation = null!;

    public override string ToString() => motionName;

    protected override void _Complete(AdvBehaviour behaviour) => ScreenEffects.Place(ScreenAnimation, motionName, behaviour).Show(timeScale);
}

/// <summary>Lays an effect over everything, messages included.</summary>
[AdvCommand("GuiScreenAnim", Description = "メッセージより手前に画面効果を表示します。")]
public sealed class GuiScreenAnimationCommand(string motionName) : AdvCommandBase
{
    [AdvHierarchyItem]
    public SceneObject ScreenAnimation = null!;

    public override string ToString() => motionName;

    protected override void _Complete(AdvBehaviour behaviour) => ScreenAnimation.Effect(motionName).Show();
}

/// <summary>Lays an effect over everything, faster or slower than usual.</summary>
[AdvCommand("GuiScreenAnimTimeScale", Description = "速さを決めて、メッセージより手前に画面効果を表示します。")]
public sealed class GuiScreenAnimationTimeScaleCommand(string motionName, float timeScale) : AdvCommandBase
{
    [AdvHierarchyItem]
    public SceneObject ScreenAnimation = null!;

    public override string ToString() => motionName;

    protected override void _Complete(AdvBehaviour behaviour) => ScreenAnimation.Effect(motionName).Show(timeScale);
}

/// <summary>Ends the effects that lie over the stage.</summary>
[AdvCommand("ClearScreenAnim", Description = "画面効果を消します。")]
public sealed class ClearScreenAnimationCommand : AdvCommandBase
{
    [AdvHierarchyItem]
    public SceneObject ScreenAnimation = null!;

    protected override void _Complete(AdvBehaviour behaviour) => ScreenEffects.HideAll(ScreenAnimation);
}

/// <summary>Ends the effects that lie over everything.</summary>
[AdvCommand("ClearGuiScreenAnim", Description = "メッセージより手前の画面効果を消します。")]
public sealed class ClearGuiScreenAnimationCommand : AdvCommandBase
{
    [AdvHierarchyItem]
    public SceneObject ScreenAnimation = null!;

    protected override void _Complete(AdvBehaviour behaviour) => ScreenEffects.HideAll(ScreenAnimation);
}
