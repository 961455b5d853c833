/*
 * Plays the presentation of one or more cards as a chain of phases. Init loads the art and puts
 * its own methods into the linker, through which the screen starts, taps, skips and finishes.
 * PlayAnimation enters a phase, whose method builds a queue of clips, and the end of that queue
 * leads to the next phase or sets what a tap will start. Clips, voice and timer all report back by
 * callbacks that may come late, so these compare the current card and phase before they act. End
 * tears everything down and then tells the caller.
 */
using System.Collections;
using Clubroom.Client.Media.Animation;
using static Define.Rarity;
using static MasterModel.GachaMotionDefine;

namespace Clubroom.Client.Screens.Cards;

/// <summary>A clip of the presentation, and what happens when it begins and ends.</summary>
internal sealed record GachaAnimModel(string AnimationName, Action? OnStart = null, Action? OnComplete = null);

/// <summary>The clips that are played for a card, one after another.</summary>
internal sealed record GachaAnimQueue(CharaGetMotionModel DataModel)
{
    /// <summary>
    /// Emptied as it plays, so a queue serves for one run. SkipAnimation clears it to drop the
    /// clips to come.
    /// </summary>
    public Queue<GachaAnimModel> Queue { get; } = [];

    public GachaAnimQueue Add(string clip, Action? onStart = null, Action? onComplete = null)
    {
        Queue.Enqueue(new(clip, onStart, onComplete));
        return this;
    }
}

/// <summary>
/// Presents cards one after another: a silhouette whose colour promises how rare the card is, its picture, what the student
/// says, her name. What is seen stands in the clips; this class decides which one plays when, and what waits for what.
/// </summary>
public sealed class CharaGetMotionBehaviour : Component
{
    private readonly SceneObject _Root_Obj = null!, _SilhouetteRoot_Obj = null!, _StillContent_Obj = null!;
    private readonly ClipPlayer _Animation = null!;
    private readonly CharaSilhouetteRootBehaviour _SilhouetteRootBehaviour = null!;
    private readonly GachaMotionStillBehaviour _StillBehaviour = null!;

    [NotCloned]
    private CharaGetMotionLinker? _Linker;
    [NotCloned]
    private CharaGetMotionAsset? _AssetDatas;
    /// <summary>
    /// The card whose phase was entered last; null from Init until the first phase. PlayAnimation
    /// uses it to refuse steps backwards.
    /// </summary>
    [NotCloned]
    private CharaGetMotionModel? _CurrentPlayModel;
    [NotCloned]
    private GachaAnimQueue? _PlayingAnimQueue;
    /// <summary>
    /// Stays set after its clip has ended, so a value here doesn't prove that a clip is running.
    /// </summary>
    [NotCloned]
    private GachaAnimModel? _PlayingAnimation;
    [NotCloned]
    private Routine? _Waiting;
    /// <summary>
    /// _CurrentPlaying is the phase entered last. _TapToPlayAnimation is the phase that the next
    /// tap will enter, and None while a tap should shorten the clip instead.
    /// </summary>
    private CharaGetMotionPhase _CurrentPlaying = CharaGetMotionPhase.None, _TapToPlayAnimation = CharaGetMotionPhase.None;
    /// <summary>
    /// _IsDisposed starts as true, so nothing plays before Init. _CanShortSkip holds back taps
    /// during certain clips, and _IsSkipping lets a skipped card go on without waiting for its
    /// voice.
    /// </summary>
    private bool _IsDisposed = true, _CanShortSkip, _IsSkipping;

    private CharaGetMotionModel[] Cards => _Linker!.GetCharacterModels;

    public void Init(CharaGetMotionLinker linker)
    {
        // Clears away an earlier presentation. It must come before the new linker is set, because
        // Dispose sets _Linker to null.
        Dispose();
        // Input stays locked while the art loads; PlayAnimation opens it on entering the first
        // phase.
        InputInterfaceBase.InputLock = true;
        _Linker = linker;
        for (var i = 0; i < Cards.Length; i++)
            Cards[i].InitAnimationParameter(i);
        (linker.StartAnimationEvent, linker.OnTap, linker.SkipAnimationEvent, linker.FinishAnimationEvent) = (Begin, Tap, SkipToRainbow, Finish);

        (_CurrentPlayModel, _CurrentPlaying, _TapToPlayAnimation) = (null, CharaGetMotionPhase.None, CharaGetMotionPhase.None);
        (_IsDisposed, _CanShortSkip, _IsSkipping) = (false, true, false);
        _Root_Obj.Active = _SilhouetteRoot_Obj.Active = _StillContent_Obj.Active = false;

        // The field is set before loading starts, so OnLoaded can tell by reference whether its
        // assets are still the wanted ones, even if the callback comes at once.
        var assets = _AssetDatas = new();
        assets.LoadAsset(Cards.Select(card => (card.MstCardId, card.OverLimitNum)), () => OnLoaded(assets));
    }

    public void Dispose()
    {
        _Waiting?.Stop();
        (_Waiting, _Linker) = (null, null);
        _SilhouetteRootBehaviour.Dispose();
        _StillBehaviour.Dispose();
        // Assets still loading are not unloaded here. OnLoaded finds that they no longer match the
        // field and unloads them then.
        if (_AssetDatas is { IsPreloadFinished: true })
            _AssetDatas.UnloadAsset();
        _AssetDatas = null;
    }

    /// <summary>Brings the clip under way to its end and passes over those that would follow.</summary>
    public void SkipAnimation()
    {
        if (_PlayingAnimation is null)
            return;
        _IsSkipping = true;
        // The clip's callback then finds an empty queue and runs the queue's completion. The
        // running clip's OnComplete still fires, but the dropped clips run neither of their
        // actions.
        _PlayingAnimQueue!.Queue.Clear();
        _Animation.SetLast(_PlayingAnimation.AnimationName);
    }

    private void OnLoaded(CharaGetMotionAsset assets)
    {
        if (assets != _AssetDatas)
        {
            // The presentation has ended, or another one has begun, before everything was there.
            assets.UnloadAsset();
            return;
        }
        _Linker!.OnAssetLoaded?.Invoke();
        // The pattern also covers a null linker, as OnAssetLoaded may have ended the presentation.
        // Without IsAutoStart the caller begins it through StartAnimationEvent.
        if (_Linker is { IsAutoStart: true })
            Begin();
    }

    private void Begin()
    {
        // A start requested before the art is there is ignored, not remembered. From here on at
        // least one card is needed.
        if (_IsDisposed || _AssetDatas is not { IsPreloadFinished: true })
            return;
        SetAnimationView(Cards[0]);
        PlayAnimation(_Linker!.FirstPlayAnimation, Cards[0]);
    }

    private void SetAnimationView(CharaGetMotionModel card)
    {
        _Root_Obj.Active = true;
        // The line-up is set once, with the first card. Without a Simulator the three focus ids
        // are 0.
        if (card.AnimationIndex == 0)
        {
            var staging = _Linker!.Simulator;
            _SilhouetteRootBehaviour.SetAlignmentSihouetteView(
                Cards, _AssetDatas!, staging?.FirstFocusCharaId ?? 0, staging?.SecondFocusCharaId ?? 0, staging?.ThirdFocusCharaId ?? 0);
        }
        // The line-up stays in view until the first card has come out of it.
        if (card.AnimationIndex > 0 || _Linker!.FirstPlayAnimation != CharaGetMotionPhase.ShowSilhouette)
            _SilhouetteRootBehaviour.SetSihouetteZoomView(card, _AssetDatas!, SilhouetteType.Second);
        // This callback is one of two signals that end the dark; the other is the timer set in
        // AddOpenStillAnimation.
        _StillBehaviour.SetStillView(card, _AssetDatas!, () =>
        {
            card.IsNewVoicePlayed = true;
            PlayBlackoutHideAnimation(card);
        });
    }

    /// <summary>Phases only move forward.</summary>
    private void PlayAnimation(CharaGetMotionPhase phase, CharaGetMotionModel card)
    {
        // Compares the card's index first, then the phase by its enum value, so the order of
        // CharaGetMotionPhase matters. Once card 0 is at ShowStillName, a zoom for card 0 is
        // dropped, but a zoom for card 1 is accepted.
        if (_IsDisposed || (_CurrentPlayModel is { } current
            && (card.AnimationIndex < current.AnimationIndex || (card.AnimationIndex == current.AnimationIndex && _CurrentPlaying >= phase))))
            return;
        (_CurrentPlayModel, _CurrentPlaying, _TapToPlayAnimation) = (card, phase, CharaGetMotionPhase.None);
        (_CanShortSkip, _IsSkipping) = (true, false);
        InputInterfaceBase.InputLock = false;
        switch (phase)
        {
            case CharaGetMotionPhase.ShowSilhouette:
                ShowSilhouette(card);
                break;
            case CharaGetMotionPhase.SihouetteZoom:
                ZoomSilhouette(card);
                break;
            case CharaGetMotionPhase.CardEnhance:
                // Starts with the third colour and no zoom clip, so the queue holds just what
                // opens the picture.
                _SilhouetteRootBehaviour.SetSihouetteZoomView(card, _AssetDatas!, SilhouetteType.Third);
                PlayUntilStill(AddOpenStillAnimation(new(card), phase));
                break;
            case CharaGetMotionPhase.ShowStillSerif:
                ShowStillSerif(card);
                break;
            case CharaGetMotionPhase.ShowStillName:
                ShowStillName(card);
                break;
            case CharaGetMotionPhase.StillTapWait:
                ShowNextCard(card);
                break;
        }
    }

    private void ShowSilhouette(CharaGetMotionModel card)
    {
        _SilhouetteRootBehaviour.PlayFirstColorChangeAnimation(Cards);
        string[] clips = Cards.Length > 1
            ? [ANIM_ALIGNMENT_SILHOUETTE_ZOOM_ZERO, ANIM_ALIGNMENT_SILHOUETTE_ZOOM_ONE, ANIM_ALIGNMENT_SILHOUETTE_ZOOM_TWO, ANIM_ALIGNMENT_SILHOUETTE_ZOOM_THREE]
            : [ANIM_ALIGNMENT_SILHOUETTE_SOLO_ZOOM_ZERO, ANIM_ALIGNMENT_SILHOUETTE_SOLO_ZOOM_ONE, ANIM_ALIGNMENT_SILHOUETTE_SOLO_ZOOM_TWO, ANIM_ALIGNMENT_SILHOUETTE_SOLO_ZOOM_THREE];
        // The highest rise of all cards picks the clip, so rises of 0, 2 and 1 play the TWO clip.
        // RiseInLine must stay within 0 to 3, the length of the array.
        var rise = Cards.Max(CharaSilhouetteBehaviour.RiseInLine);
        PlayUntilStill(AddOpenStillAnimation(new GachaAnimQueue(card).Add(clips[rise]), CharaGetMotionPhase.ShowSilhouette));
    }

    private void ZoomSilhouette(CharaGetMotionModel card)
    {
        _SilhouetteRootBehaviour.PlaySecondColorChangeAnimation([card]);
        var queue = new GachaAnimQueue(card);
        // A second colour below the third means that the silhouette still has to change, and a tap
        // can't cut that clip short. Equal colours, or no colour data, play the plain zoom.
        if (card.CharaSilhouetteData is { } colours && colours.secondColor < colours.thirdColor)
            queue.Add(ANIM_SILHOUETTE_ZOOM_RARE_CHANGE, () => _CanShortSkip = false, () => _CanShortSkip = true);
        else
            queue.Add(ANIM_SILHOUETTE_ZOOM_NONE);
        PlayUntilStill(AddOpenStillAnimation(queue, CharaGetMotionPhase.SihouetteZoom));
    }

    private GachaAnimQueue AddOpenStillAnimation(GachaAnimQueue queue, CharaGetMotionPhase phase)
    {
        var card = queue.DataModel;
        if (card.IsOverLimit)
        {
            // CardEnhance goes without the lead-in clip; the other phases put it before the
            // over-limit clip.
            if (phase != CharaGetMotionPhase.CardEnhance)
                queue.Add(ANIM_STILL_OVERLIMIT_BEFORE);
            return queue.Add(card.OverLimitItem is { ItemNum: > 0 } ? ANIM_STILL_OVERLIMIT_MAX : ANIM_STILL_OVERLIMIT);
        }
        switch ((RarityType)card.MstCard!.rarity)
        {
            case RarityType.N or RarityType.R:
                return queue.Add(ANIM_STILL_OPEN_SILVER);
            case RarityType.SR:
                return queue.Add(ANIM_STILL_OPEN_GOLD);
            case RarityType.SSR:
                // Set while the queue is built, not when the clip starts, so PlayUntilStill knows
                // of the voice even if the clip is skipped before its turn.
                card.IsPlayVoice = true;
                // The timer starts with the clip, and its end is the second signal that
                // PlayBlackoutHideAnimation waits for.
                return queue.Add(ANIM_STILL_SHOW_BEFORE_BLACKOUT_SERIF, () => WaitTime(TIME_STILL_SHOW_BEFORE_BLACKOUT_WAIT, () =>
                {
                    card.IsTimerFinished = true;
                    PlayBlackoutHideAnimation(card);
                }));
            default:
                throw new InvalidOperationException(
                    $"CharaGetMotionController_GetOpenStillAnimationName mstCard.rarity:{card.MstCard.rarity}  motionModel.OverLimitNum:{card.OverLimitNum}");
        }
    }

    /// <summary>The dark ends when the student has spoken, and not before its time.</summary>
    private void PlayBlackoutHideAnimation(CharaGetMotionModel card)
    {
        // Voice and timer both call this, and the later one gets through. If the timer ends first,
        // its call fails on IsNewVoicePlayed and the voice's call starts the clips. After
        // LeaveSilhouette, CanPlayVoiceAfterAnimation is false and late calls do nothing.
        if (_IsDisposed || (_CurrentPlayModel ?? card) != card || card is not { IsNewVoicePlayed: true, IsTimerFinished: true, CanPlayVoiceAfterAnimation: true })
            return;
        var queue = new GachaAnimQueue(card).Add(ANIM_STILL_HIDE_BEFORE_BLACKOUT_SERIF).Add(ANIM_STILL_OPEN_RAINBOW);
        PlayAnimationQueue(queue, () => LeaveSilhouette(card));
    }

    private void PlayUntilStill(GachaAnimQueue queue) => PlayAnimationQueue(queue, () =>
    {
        // A card with a voice stays in the dark here, and PlayBlackoutHideAnimation takes it
        // further. When skipped it goes on at once.
        if (!queue.DataModel.IsPlayVoice || _IsSkipping)
            LeaveSilhouette(queue.DataModel);
    });

    private void LeaveSilhouette(CharaGetMotionModel card)
    {
        // A skip and a late callback may both arrive here. The second finds the phase already
        // beyond CardEnhance, or another card, and is dropped.
        if (_IsDisposed || card != _CurrentPlayModel || _CurrentPlaying > CharaGetMotionPhase.CardEnhance)
            return;
        card.CanPlayVoiceAfterAnimation = false;
        PlayAnimation(HasLineAfterStill(card) ? CharaGetMotionPhase.ShowStillSerif : CharaGetMotionPhase.ShowStillName, card);
    }

    /// <summary>A new SSR card has had its line before.</summary>
    private static bool HasLineAfterStill(CharaGetMotionModel card) =>
        card.MstSerifs is not null && (card.IsOverLimit || (RarityType)card.MstCard!.rarity != RarityType.SSR);

    private void ShowStillSerif(CharaGetMotionModel card)
    {
        _StillBehaviour.ShowTouchImage(false);
        PlayAnimationQueue(new GachaAnimQueue(card).Add(ANIM_STILL_AFTER_SERIF_SHOW), () =>
        {
            // The player may have moved on before the clip's callback comes; setting the tap's
            // target then would disturb the later phase.
            if (card == _CurrentPlayModel && _CurrentPlaying == CharaGetMotionPhase.ShowStillSerif)
                _TapToPlayAnimation = CharaGetMotionPhase.ShowStillName;
        });
    }

    private void ShowStillName(CharaGetMotionModel card)
    {
        var queue = new GachaAnimQueue(card);
        // The line shown in the phase before has to be taken away first, and a tap can't shorten
        // that clip.
        if (HasLineAfterStill(card))
            queue.Add(ANIM_STILL_AFTER_SERIF_HIDE, () => _CanShortSkip = false, () => _CanShortSkip = true);
        // A rarity without a name clip adds nothing. If the queue is empty, its completion runs at
        // once and the card waits for a tap.
        if (NameClipOf(card) is { } clip)
            queue.Add(clip);
        PlayAnimationQueue(queue, () =>
        {
            if (card != _CurrentPlayModel || _CurrentPlaying != CharaGetMotionPhase.ShowStillName)
                return;
            _StillBehaviour.ShowTouchImage(true);
            _TapToPlayAnimation = CharaGetMotionPhase.StillTapWait;
        });
    }

    private static string? NameClipOf(CharaGetMotionModel card) => ((RarityType)card.MstCard!.rarity, card.IsOverLimit) switch
    {
        (RarityType.N or RarityType.R, false) => ANIM_STILL_SHOW_NAME_SILVER,
        (RarityType.N or RarityType.R, true) => ANIM_STILL_OVERLIMIT_SHOW_NAME_SILVER,
        (RarityType.SR, false) => ANIM_STILL_SHOW_NAME_GOLD,
        (RarityType.SR, true) => ANIM_STILL_OVERLIMIT_SHOW_NAME_GOLD,
        (RarityType.SSR, false) => ANIM_STILL_SHOW_NAME_RAINBOW,
        (RarityType.SSR, true) => ANIM_STILL_OVERLIMIT_SHOW_NAME_RAINBOW,
        _ => null,
    };

    private void ShowNextCard(CharaGetMotionModel card)
    {
        // With three cards, index 2 is the last and ends the presentation.
        if (card.AnimationIndex + 1 == Cards.Length)
            End();
        else
            ShowFromZoom(Cards[card.AnimationIndex + 1]);
    }

    private void ShowFromZoom(CharaGetMotionModel card)
    {
        // The view must be set before the zoom clip starts, so that it shows the new card's
        // silhouette and picture.
        SetAnimationView(card);
        PlayAnimation(CharaGetMotionPhase.SihouetteZoom, card);
    }

    private void Tap()
    {
        // Nobody has to wait for what the last tap has started.
        InputInterfaceBase.InputLock = false;
        // A waiting phase comes before skipping. The _IsSkipping check keeps a second tap from
        // skipping the same phase again.
        if (_TapToPlayAnimation != CharaGetMotionPhase.None)
            PlayAnimation(_TapToPlayAnimation, _CurrentPlayModel!);
        else if (_CanShortSkip && !_IsSkipping)
            SkipAnimation();
    }

    /// <summary>Goes on to the next new card that ends in rainbow colours.</summary>
    private void SkipToRainbow()
    {
        if (_IsDisposed)
            return;
        SkipAnimation();
        // Searches after the current card: at index 2 it starts from 3, and before the first phase
        // from 0. Cards passed over are not shown at all, and if no rainbow card is left the
        // presentation ends.
        var next = Cards.Skip((_CurrentPlayModel?.AnimationIndex ?? -1) + 1)
            .FirstOrDefault(card => !card.IsOverLimit && card.CharaSilhouetteData?.thirdColor == (int)SilhouetteColor.Rainbow);
        if (next is null)
            End();
        else
            ShowFromZoom(next);
    }

    private void Finish()
    {
        SkipAnimation();
        End();
    }

    private void End()
    {
        if (_IsDisposed)
        {
            Log.Warning("CharaGetMotion is Already IsDisposed!");
            return;
        }
        // Set before anything is torn down, so callbacks that still arrive from clips, voice or
        // timer return early.
        _IsDisposed = true;
        _Root_Obj.Active = false;
        // Whoever hears of the end may begin anew.
        var onComplete = _Linker!.OnCompleteAllAnimation;
        // Dispose sets _Linker to null, which is why the callback is fetched above. It is called
        // last, because an Init made from it would otherwise be torn down again.
        Dispose();
        onComplete?.Invoke();
    }

    private void PlayAnimationQueue(GachaAnimQueue queue, Action onComplete)
    {
        // An empty queue completes at once, in the same call. This is both the normal end and the
        // way out after a skip.
        if (!queue.Queue.TryDequeue(out var next))
        {
            onComplete();
            return;
        }
        (_PlayingAnimQueue, _PlayingAnimation) = (queue, next);
        // Each callback plays the rest of its own queue, which it holds itself, so it doesn't
        // depend on _PlayingAnimQueue having stayed the same.
        _Animation.Play(next.AnimationName, callback: () =>
        {
            next.OnComplete?.Invoke();
            PlayAnimationQueue(queue, onComplete);
        });
        // Runs after Play, so an OnStart action finds its clip already begun.
        next.OnStart?.Invoke();
    }

    private void WaitTime(float seconds, Action action)
    {
        if (_IsDisposed)
            return;
        // There is one wait at a time: a new one stops the one before, and its action is then not
        // run. Dispose stops it in the same way.
        _Waiting?.Stop();
        _Waiting = Routines.Start(Wait());

        IEnumerator Wait()
        {
            yield return Engine.Objects.Wait.Seconds(seconds);
            action();
        }
    }
}
