/*
 * Runs the presentations of a story that need more than a picture: a first entrance, the question
 * who the player is, and a high touch spread over several commands. Commands driven by a clip set
 * up the scene and play it in _Exec, then tidy up in _Complete. CharaIntroCommand works on a clone
 * that it destroys itself, while the high touch commands work on standing scene objects and hand
 * them on to each other. HighTouchCommand leaves raised hands and buttons in place,
 * HighTouchEndCommand swaps the waiting clips for the ending ones, and a fade-out command clears
 * up. Until then the marker's old place is kept in the static InitMoveEndPosition.
 */
using System.Collections;
using System.Numerics;
using Clubroom.Client.Media.Animation;
using RvAppBase.Adv;

namespace Clubroom.Client.Story.Commands;

/// <summary>Introduces somebody who stands on the stage: she walks onto a page of her own.</summary>
/// <param name="showChara">1: afterwards she stands on the stage again.</param>
[AdvCommand("CharaIntro", Description = "キャラクターの初登場を見せます。")]
public sealed class CharaIntroCommand(string key, int charaId, int showChara) : AdvCommandBase
{
    private const string CLIP = "character_intro";

    /// <summary>What makes room for the presentation.</summary>
    [AdvHierarchyItem]
    public CanvasGroup[] CanvasGroups = [];

    [AdvHierarchyItem]
    public Transform CharaIntroRoot = null!;

    /// <summary>
    /// Serves both as the key under which the asset is requested and as the one under which _Exec
    /// fetches it, so the two must stay the same. The 1 is the costume.
    /// </summary>
    private readonly string _standPath = Rpath.StandChara(charaId, 1);
    private readonly string _charaIntroPath = Rpath.CharacterIntro(charaId);
    /// <summary>
    /// The clone made by _Exec, kept so that _Complete can destroy it; null before _Exec has made
    /// it and again after _Complete.
    /// </summary>
    private SceneObject? _presentation;

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => new Dictionary<string, Type>
    {
        [_standPath] = typeof(SceneObject),
        [_charaIntroPath] = typeof(SceneObject),
    };

    /// <summary>
    /// Plays the entrance with a copy of the character inside a cloned presentation, and ends when
    /// the clip does.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        CommandManager.PlayAnimation(behaviour);
        // She has to be on the stage under this key already: the ! checks nothing at run time,
        // whereas _Complete allows for nobody being found.
        var character = behaviour.GetInstanceManager<CharacterInstanceManager>().GetCharacter(key)!;
        _presentation = behaviour.GetPrepareAsset<SceneObject>(_charaIntroPath)!.Clone(CharaIntroRoot.Owner);
        _presentation.Get<AdvUICanvasAlpha>()!.syncCanvasGroupArray = CanvasGroups;
        var place = _presentation.Find("StandPos")!;
        var stand = character.CopyStand(behaviour.GetPrepareAsset<SceneObject>(_standPath)!, place);
        // The marker is placed by the copied stand, so the copy has to exist first; Init comes
        // after both, in the same order as in HighTouchCommand.
        Presentations.LiftToFace(_presentation.Find("CharacterMoveEndPosition")!.Transform, stand);
        place.Get<AdvCharaStandMove>()!.Init();
        // The copy takes her place; with the original still active she would be there twice.
        character.StandObject.Active = false;
        yield return PlayToEnd(_presentation.Get<ClipPlayer>(), CLIP);
    }

    /// <summary>
    /// Copes with a missing character and with a presentation that was not built. Only a showChara
    /// of 1 brings the original back; 0 or 2 leaves it hidden.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour)
    {
        behaviour.GetInstanceManager<CharacterInstanceManager>().GetCharacter(key)?.StandObject.Active = showChara == 1;
        _presentation?.Destroy();
        _presentation = null;
        // These groups were lent to the presentation's canvas alpha, so they are set back to fully
        // visible and active whatever state the clip left them in.
        foreach (var group in CanvasGroups)
            (group.Alpha, group.Owner.Active) = (1, true);
        CommandManager.EndAnimation(behaviour);
    }
}

/// <summary>Asks new players who they are.</summary>
[AdvCommand("SelfIntroduction", Description = "プレイヤーの名前などを登録します。")]
public sealed class SelfIntroductionCommand : AdvCommandBase
{
    private const string ACTION_KEY = "SelfIntroduction";

    /// <summary>
    /// Ends at once if the player is not to be asked; _Complete then turns the page instead.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        var (back, data) = (behaviour.GetArgumentData<AndroidBackData>(nameof(AndroidBackData)), behaviour.GetArgumentData<SelfIntroductionData>(nameof(SelfIntroductionData)));
        if (!data.IsPlay)
            yield break;
        // Set before the popup opens and deleted only in the callback given to the popup, so the
        // entry lasts as long as the question does.
        back.SetAndroidBack?.Invoke(null, ACTION_KEY);
        data.ShowSelfIntroductionPopupAction(() => back.DeleteAndroidBack?.Invoke(ACTION_KEY));
    }

    /// <summary>
    /// Three cases: a player who is asked goes on through the popup, a recovered page needs no
    /// turning, and only what remains, not asked and not recovering, starts GoOn.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour)
    {
        var data = behaviour.GetArgumentData<SelfIntroductionData>(nameof(SelfIntroductionData));
        if (!data.IsPlay && !behaviour.IsRecovery)
            behaviour.GetInstanceManager<CoroutineInstanceManager>().StartPlay(GoOn(data));
    }

    private static IEnumerator GoOn(SelfIntroductionData data)
    {
        // Lets a frame pass, so that the page is not turned from within _Complete itself.
        yield return null;
        data.NextClickAction();
    }

    /// <param name="IsPlay">Whether the player is to be asked, and not just known from before.</param>
    /// <param name="ShowSelfIntroductionPopupAction">Asks, and then does what it is given.</param>
    /// <param name="NextClickAction">Turns the page, unless it turns by itself.</param>
    public sealed record SelfIntroductionData(bool IsPlay, Action<Action> ShowSelfIntroductionPopupAction, Action NextClickAction);
}

/// <summary>Has somebody hold up her hands, until the player touches one of them.</summary>
[AdvCommand("HighTouch", Description = "ハイタッチを始めます。")]
public sealed class HighTouchCommand(string key, int charaId) : AdvCommandBase
{
    public const string TOUCH_WAIT = "touch_wait";
    /// <summary>
    /// Public because the back entry outlives this command: HighTouchFadeOutCommand deletes it by
    /// the same key.
    /// </summary>
    public const string ACTION_KEY = "HighTouch";

    /// <summary>The costume whose picture holds up its hands.</summary>
    private const int RaisedHands = 7;

    /// <summary>The whole presentation.</summary>
    [AdvHierarchyItem]
    public ClipPlayer HighTouchAnimation = null!;

    /// <summary>
    /// StandPos takes the copy in the usual costume and HighTouchStandPos the one with raised
    /// hands; MoveEndPosition is the marker that is lifted to the face.
    /// </summary>
    [AdvHierarchyItem]
    public Transform StandPos = null!, HighTouchStandPos = null!, MoveEndPosition = null!;

    [AdvHierarchyItem]
    public SceneObject EffectLeft = null!, EffectRight = null!;

    [AdvHierarchyItem]
    public ClipPlayer RingParticleLeft = null!, RingParticleRight = null!;

    [AdvHierarchyItem]
    public RvbButton TouchButtonLeft = null!, TouchButtonRight = null!;

    private readonly string _path = Rpath.StandChara(charaId, 1);
    private readonly string _touchPath = Rpath.StandChara(charaId, RaisedHands);

    /// <summary>Where the marker of the face belongs, while a high touch has moved it.</summary>
    internal static Vector3? InitMoveEndPosition { get; set; }

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => new Dictionary<string, Type>
    {
        [_path] = typeof(SceneObject),
        [_touchPath] = typeof(SceneObject),
    };

    /// <summary>
    /// Builds both copies, fits marker, rings and buttons to the raised hands, and ends with the
    /// waiting clip running. The touch itself arrives later, through the buttons.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        CommandManager.PlayAnimation(behaviour);
        behaviour.GetArgumentData<AndroidBackData>(nameof(AndroidBackData)).SetAndroidBack?.Invoke(null, ACTION_KEY);
        behaviour.GetArgumentData<HighTouchInfo>(nameof(HighTouchInfo)).BefoerAction();
        HighTouchAnimation.Owner.Get<AdvUICanvasAlpha>()?.Enabled = true;
        HighTouchAnimation.Owner.Active = true;
        // Both start switched off, because ShowRing lights only the side whose hand it finds.
        EffectLeft.Active = EffectRight.Active = false;

        var character = behaviour.GetInstanceManager<CharacterInstanceManager>().GetCharacter(key)!;
        // Emptied first, as here copies are removed only by the fade-out; a second high touch
        // before it would otherwise stack them.
        StandPos.Owner.DestroyChildren();
        character.CopyStand(behaviour.GetPrepareAsset<SceneObject>(_path)!, StandPos.Owner);
        HighTouchStandPos.Owner.DestroyChildren();
        var raised = character.CopyStand(behaviour.GetPrepareAsset<SceneObject>(_touchPath)!, HighTouchStandPos.Owner, staysThere: true);
        raised.Add<AdvCharaStandFaceMotion>().Init(charaId);
        character.StandObject.Active = false;
        // Has to come before LiftToFace moves the marker. Because of ??= the first value wins:
        // with the marker at height 0 and lifted to 300, a second high touch before the fade-out
        // still keeps 0, not 300.
        InitMoveEndPosition ??= MoveEndPosition.LocalPosition;
        Presentations.LiftToFace(MoveEndPosition, raised);
        // Takes only the height from the lifted marker: a stand at (120, 0, 5) with the marker at
        // height 40 goes to (120, 40, 5). The hands move along, so rings and buttons are placed
        // after this.
        raised.Transform.Position = raised.Transform.Position with { Y = MoveEndPosition.Position.Y };

        ShowRing(raised.Find("LeftHand"), EffectLeft, RingParticleLeft);
        ShowRing(raised.Find("RightHand"), EffectRight, RingParticleRight);
        StandPos.Owner.Get<AdvCharaStandMove>()!.Init();
        // The buttons are set up only after this clip, so they cannot call Touch while it is still
        // playing.
        yield return PlayToEnd(HighTouchAnimation, "hight_touch_start");

        // Shared by both buttons through Touch. If left and right are tapped almost together, the
        // second call finds it true and the story moves on by one step, not two.
        var isTouched = false;
        void Touch()
        {
            TouchButtonLeft.Owner.Active = TouchButtonRight.Owner.Active = false;
            if (!isTouched)
                behaviour.ExecNext(isForce: false);
            isTouched = true;
        }
        ShowButton(raised.Find("LeftHand"), TouchButtonLeft, Touch);
        ShowButton(raised.Find("RightHand"), TouchButtonRight, Touch);
        // Not waited for, since this clip goes round for ever; _Exec ends here with the hands
        // still raised.
        HighTouchAnimation.Play("hight_touch_wait", 1, null);
    }

    /// <summary>
    /// Leaves copies, rings and the back entry alone on purpose: the commands that follow still
    /// need them.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour) => CommandManager.EndAnimation(behaviour);

    /// <summary>
    /// Puts the effect on the hand and starts its waiting ring. A picture without that hand keeps
    /// the effect switched off.
    /// </summary>
    private static void ShowRing(SceneObject? hand, SceneObject effect, ClipPlayer ring)
    {
        if (hand is null)
            return;
        effect.Transform.Position = hand.Transform.Position;
        effect.Active = true;
        ring.Play(TOUCH_WAIT);
    }

    /// <summary>
    /// Moves the button onto the hand before showing it; without a hand the button is left as it
    /// was.
    /// </summary>
    private static void ShowButton(SceneObject? hand, RvbButton button, Action touch)
    {
        if (hand is null)
            return;
        button.Transform.Position = hand.Transform.Position;
        button.Owner.Active = true;
        button.SetTap(touch);
    }
}

/// <summary>Shows that a hand has been touched.</summary>
[AdvCommand("HighTouchEnd", Description = "ハイタッチの演出を再生します。")]
public sealed class HighTouchEndCommand : AdvCommandBase
{
    public const string TOUCH_END = "touch_end";

    private const string CLIP = "hight_touch_end";

    [AdvHierarchyItem]
    public ClipPlayer HighTouchAnimation = null!, RingParticleLeft = null!, RingParticleRight = null!;

    /// <summary>
    /// Has no yield of its own, so the waiting clips are stopped and the rings started as soon as
    /// it is called. Only the main clip is waited for, not the rings.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        CommandManager.PlayAnimation(behaviour);
        behaviour.GetArgumentData<HighTouchInfo>(nameof(HighTouchInfo)).AfterAction();
        // What waits for the touch goes round for ever.
        foreach (var waiting in (ClipPlayer[])[HighTouchAnimation, RingParticleLeft, RingParticleRight])
            waiting.StopSafe();
        RingParticleLeft.Play(TOUCH_END);
        RingParticleRight.Play(TOUCH_END);
        return PlayToEnd(HighTouchAnimation, CLIP);
    }

    protected override void _Complete(AdvBehaviour behaviour)
    {
        ShowEnd(HighTouchAnimation, CLIP);
        // Switched off once the end is shown; the fade-out switches it on again before its own
        // clip.
        HighTouchAnimation.Owner.Get<AdvUICanvasAlpha>()?.Enabled = false;
        CommandManager.EndAnimation(behaviour);
    }
}

/// <summary>Ends a high touch; who raised her hands stands on the stage again.</summary>
[AdvCommand("HighTouchFadeOut", Description = "ハイタッチを終えます。キャラクターは残ります。")]
public class HighTouchFadeOutCommand(string key) : AdvCommandBase
{
    [AdvHierarchyItem]
    public ClipPlayer HighTouchAnimation = null!;

    [AdvHierarchyItem]
    public Transform StandPos = null!, HighTouchStandPos = null!, MoveEndPosition = null!;

    [AdvHierarchyItem]
    public SceneObject EffectLeft = null!, EffectRight = null!;

    /// <summary>
    /// Decides two things that must agree: which clip fades out and whether the original character
    /// is active afterwards.
    /// </summary>
    protected virtual bool _IsCharaShown => true;

    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        CommandManager.PlayAnimation(behaviour);
        HighTouchAnimation.Owner.Get<AdvUICanvasAlpha>()?.Enabled = true;
        return PlayToEnd(HighTouchAnimation, _IsCharaShown ? "hight_touch_fadeout" : "hight_touch_fadeout_non_chara");
    }

    /// <summary>
    /// Undoes what HighTouchCommand set up, back entry and copies included, and so needs nothing
    /// from this command's own _Exec.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour)
    {
        behaviour.GetArgumentData<AndroidBackData>(nameof(AndroidBackData)).DeleteAndroidBack?.Invoke(HighTouchCommand.ACTION_KEY);
        behaviour.GetInstanceManager<CharacterInstanceManager>().GetCharacter(key)?.StandObject.Active = _IsCharaShown;
        HighTouchAnimation.Owner.Active = EffectLeft.Active = EffectRight.Active = false;
        StandPos.Owner.DestroyChildren();
        HighTouchStandPos.Owner.DestroyChildren();
        // Moves the marker back only if a high touch has saved its place. The value is cleared
        // afterwards, or the ??= of the next high touch would keep an outdated one.
        if (HighTouchCommand.InitMoveEndPosition is { } place)
            MoveEndPosition.LocalPosition = place;
        HighTouchCommand.InitMoveEndPosition = null;
        CommandManager.EndAnimation(behaviour);
    }
}

/// <summary>Ends a high touch; who raised her hands has gone.</summary>
[AdvCommand("HighTouchFadeOutNonChara", Description = "ハイタッチを終えます。キャラクターは残りません。")]
public sealed class HighTouchFadeOutInvisibleCharaCommand(string key) : HighTouchFadeOutCommand(key)
{
    protected override bool _IsCharaShown => false;
}
