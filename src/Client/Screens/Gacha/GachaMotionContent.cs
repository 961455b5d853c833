/*
 * Plays the schoolyard part of a draw and hands over to the presentation of the cards. _Action
 * resets the state, sets up the view, starts loading and puts StartAnimationEvent on the linker,
 * so the owner can call that only afterwards. From then on _Phase decides what taps, flicks, long
 * taps and finished animations do, and _PlayAnimation takes the step that belongs to the current
 * phase. The usual end is StartAnimationEvent of the cards' presentation; the skip button goes to
 * its SkipAnimationEvent instead. When the cards are done, the linker's OnCompleteAllAnimation
 * tells the owner.
 */
using Clubroom.Client.Platform;
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Ui.Gestures;
using static MasterModel.GachaMotionDefine;

namespace Clubroom.Client.Screens.Gacha;

public sealed class GachaMotionContentLinker
{
    public GachaResultData[] GachaResults = [];
    public GachaMotionSimulator Simulator = null!;
    public SoundModel TouchSe = null!, SingleBgm = null!, MultipleBgm = null!;
    public Action OnAssetLoaded = () => { };
    public Action OnCompleteAllAnimation = () => { };

    /// <summary>Set by the opening.</summary>
    public Action? StartAnimationEvent;
}

public sealed class GachaMotionContentViewModel : ViewModelBase
{
    public CharaGetMotionController CharaGetMotion = new();
    public AnimModel? GachaMotionAnimationSet;
    public Asset? SchoolyardBackGround;
    public ViewState BackGroundRainbow_State, BackGroundRainbowShort_State, Lens01, Lens02;

    public CharaSchoolyardSilhouetteViewModel Stand01 = new(), Stand02 = new(), Stand03 = new(), Stand04 = new(), Stand05 = new(), Stand06 = new(),
        Stand07 = new(), Stand08 = new(), Stand09 = new(), Stand10 = new(), Stand11 = new();
    public ViewState StandMultiple_State, StandSingle_State;

    public ViewState FirstContent_State, MotionUI_State, TouchContent_State;
    public FlickViewModel Flick = new();
    public ViewState Flick_State;
    public TapAction? ButtonSkip;
    public ViewState ButtonSkip_State = ViewState.Invisible;
    public GachaMotionNoteSeViewModel MultipleFirstNoteSE = new(), MultipleSecondNoteSE = new(), MultipleThirdNoteSE = new(), SingleNoteSE = new();
}

/// <summary>The note that some silhouettes sound: the best of them decides.</summary>
public sealed class GachaMotionNoteSeViewModel : ViewModelBase
{
    public ViewState Silver_State = ViewState.Invisible, Gold_State = ViewState.Invisible, Rainbow_State = ViewState.Invisible;

    public GachaMotionNoteSeViewModel() { }

    /// <summary>
    /// Needs at least one silhouette, as Max throws on an empty sequence of plain values. One gold
    /// among silver ones makes the note gold.
    /// </summary>
    public GachaMotionNoteSeViewModel(IEnumerable<MstGachaMotionSilhouetteLots> silhouettes)
    {
        var best = (SilhouetteColor)silhouettes.Max(silhouette => silhouette.firstColor);
        // Silver also covers every value below it, whereas gold and rainbow must match exactly.
        Silver_State = ViewStateUtil.IsVisible(best <= SilhouetteColor.Silver);
        Gold_State = ViewStateUtil.IsVisible(best is SilhouetteColor.Gold);
        Rainbow_State = ViewStateUtil.IsVisible(best is SilhouetteColor.Rainbow);
    }
}

/// <summary>
/// The schoolyard in which the drawn students wait: the player gives the sign, they come nearer, and the presentation of the
/// cards takes over.
/// </summary>
public sealed class GachaMotionContentController : Controller<GachaMotionContentViewModel, GachaMotionContentLinker>
{
    private const string BackKey = "GachaMotion";
    private const float SOUND_PLAY_DELAY = 0.2f;
    private const float SKIP_WAIT_TIME = 1;

    private GachaMotionContentViewModel _ViewModel = null!;
    private GachaMotionContentLinker _Linker = null!;
    private CharaGetMotionLinker _GetMotionLinker = null!;
    private AnimPhase _Phase;
    /// <summary>
    /// All are reset for each draw. _IsSkip stops _PlayAnimation, _CanSkip blocks a further skip
    /// for a while, _IsDispose silences a late touch sound, and the last two allow one flick and
    /// one vibration per draw.
    /// </summary>
    private bool _CanSkip, _IsSkip, _IsDispose, _hasFlicked, _hasVibrated;
    /// <summary>
    /// Counts only taps made in Ready or Play; earlier ones return before the increment.
    /// </summary>
    private int _taps;

    /// <summary>
    /// The usual path is StandBy, Ready, Play, CharaMotionPlay. Flick is a detour that starts from
    /// Ready and returns to it.
    /// </summary>
    private enum AnimPhase
    {
        StandBy = 0,
        Ready = 1,
        Flick = 2,
        Play = 3,
        CharaMotionPlay = 4,
    }

    private bool IsSingle => _Linker.GachaResults.Length == 1;

    protected override void _Action(GachaMotionContentViewModel viewModel, GachaMotionContentLinker? args)
    {
        (_ViewModel, _Linker, _Phase, _CanSkip) = (viewModel, args!, AnimPhase.StandBy, true);
        (_IsSkip, _IsDispose, _hasFlicked, _hasVibrated, _taps) = (false, false, false, false, 0);
        _InitView();
        viewModel.GachaMotionAnimationSet = new AnimModel().Add(ANIM_INIT);
        viewModel.Flick = new() { OnTap = Tap, OnFlick = Flick, OnLongTap = Vibrate };
        viewModel.ButtonSkip = _SkipGachaMotion;
        // Until the touch animation has played, the back key acts as a tap; after that it skips.
        AnswerBackKey(Tap);

        string[] background = [Rpath.GachaMotionBackGround(_Linker.Simulator.GachaMotionResult.backgroundType)];
        SrvnTask.Start([done => AssetManager.LoadList(background, true, done), PrepareCards], () => _Linker.OnAssetLoaded());
        OnActionEnd = () => AssetManager.Unload(background[0]);
        _Linker.StartAnimationEvent = () =>
        {
            _Sound.Bgm = null;
            // Stays locked while the view appears; the completion of ANIM_BTM_SHOW unlocks it and
            // moves the phase to Ready.
            _Input.Lock = true;
            _PlayAnimation();
        };
    }

    /// <summary>Comes before whatever answered the key during an earlier draw.</summary>
    private void AnswerBackKey(Action action)
    {
        // Removing the old entry first keeps one action under this key, so Tap and
        // _SkipGachaMotion replace each other instead of piling up.
        if (_OSEvent.AndroidBackKey.Has(BackKey))
            _OSEvent.AndroidBackKey.Pop(BackKey);
        _OSEvent.AndroidBackKey.Push(action, BackKey);
    }

    /// <summary>
    /// Zip pairs cards and silhouettes by position, so both arrays must be in the same order.
    /// </summary>
    private void PrepareCards(Action onLoaded) => _ViewModel.CharaGetMotion.ActionArgs = _GetMotionLinker = new()
    {
        GetCharacterModels = [.. _Linker.GachaResults.Zip(_Linker.Simulator.CharaSilhouetteResults, (result, silhouette) =>
            new CharaGetMotionModel(result.CardDetail!.MstCardId, result.OverLimitNum, result.OverLimitItem, silhouette))],
        Simulator = _Linker.Simulator,
        IsAllowAndroidBack = true,
        OnAssetLoaded = onLoaded,
        OnCompleteAllAnimation = () =>
        {
            // Set before the owner is told, so that a touch sound still waiting on its timer stays
            // silent afterwards.
            _IsDispose = true;
            _Linker.OnCompleteAllAnimation();
        },
    };

    private void _InitView()
    {
        var (view, silhouettes) = (_Linker.Simulator.GachaMotionResult, _Linker.Simulator.CharaSilhouetteResults);
        (_ViewModel.MotionUI_State, _ViewModel.ButtonSkip_State) = (ViewState.Normal, ViewState.Invisible);
        _SwitchGachaMotionView(isFirst: true);
        _ViewModel.SchoolyardBackGround = Rpath.GachaMotionBackGround(view.backgroundType);
        _ViewModel.BackGroundRainbow_State = ViewStateUtil.IsVisible((BackGround)view.backgroundType is BackGround.BlueSkyAndRainbow);
        // Hidden even for BlueSkyAfterRainbow, where the tap that starts the draw brings it out.
        _ViewModel.BackGroundRainbowShort_State = ViewState.Invisible;
        (_ViewModel.Lens01, _ViewModel.Lens02) = (ViewStateUtil.IsVisible((Lensflare)view.lensflareType is Lensflare.TypeA), ViewStateUtil.IsVisible((Lensflare)view.lensflareType is Lensflare.TypeB));

        (_ViewModel.StandSingle_State, _ViewModel.StandMultiple_State) = (ViewStateUtil.IsVisible(IsSingle), ViewStateUtil.IsVisible(!IsSingle));
        // A single card stands in a place of its own, Stand11. Otherwise the first card takes
        // Stand01 and so on, and as Zip ends with the shortest sequence, no more than ten are
        // placed.
        CharaSchoolyardSilhouetteViewModel[] places = IsSingle ? [_ViewModel.Stand11]
            : [_ViewModel.Stand01, _ViewModel.Stand02, _ViewModel.Stand03, _ViewModel.Stand04, _ViewModel.Stand05, _ViewModel.Stand06, _ViewModel.Stand07, _ViewModel.Stand08, _ViewModel.Stand09, _ViewModel.Stand10];
        foreach (var (place, result, silhouette) in places.Zip(_Linker.GachaResults, silhouettes))
            place.Show(MasterUtil.Get<MstCards>(result.CardDetail!.MstCardId).mstCharacterId, (SilhouetteColor)silhouette.firstColor);
        // The last silhouette sounds alone. In a draw of ten that is the tenth, which the groups 1
        // to 3, 4 to 6 and 7 to 9 below leave out; in a single draw it is the only one.
        _ViewModel.SingleNoteSE = new(silhouettes.TakeLast(1));
        if (IsSingle)
            return;
        (_ViewModel.MultipleFirstNoteSE, _ViewModel.MultipleSecondNoteSE, _ViewModel.MultipleThirdNoteSE) = (new(silhouettes.Take(3)), new(silhouettes.Skip(3).Take(3)), new(silhouettes.Skip(6).Take(3)));
    }

    /// <summary>The presentation of the cards shows and hides itself.</summary>
    private void _SwitchGachaMotionView(bool isFirst) =>
        _ViewModel.FirstContent_State = _ViewModel.TouchContent_State = _ViewModel.Flick_State = ViewStateUtil.IsVisible(isFirst);

    /// <summary>
    /// Called by the start event, by a tap in Ready and by the end of the schoolyard animation.
    /// Flick and CharaMotionPlay have no case, so a call in those phases does nothing.
    /// </summary>
    private void _PlayAnimation()
    {
        if (_IsSkip)
            return;
        switch (_Phase)
        {
            case AnimPhase.StandBy:
                _ViewModel.GachaMotionAnimationSet = new AnimModel().Add(ANIM_SHOW_GACHA_VIEW).Add(ANIM_BTM_SHOW, onComplete: () =>
                {
                    (_Input.Lock, _Phase) = (false, AnimPhase.Ready);
                    return AnimModel.States.Play;
                }).Add(ANIM_LOOP_BTM_WAIT);
                break;
            case AnimPhase.Ready:
                // Changed before the draw starts, so that the next tap hurries the animation along
                // instead of starting the draw twice.
                _Phase = AnimPhase.Play;
                StartDraw();
                break;
            case AnimPhase.Play:
                _Phase = AnimPhase.CharaMotionPlay;
                _SwitchGachaMotionView(isFirst: false);
                _GetMotionLinker.StartAnimationEvent!();
                break;
        }
    }

    /// <summary>The player has given the sign.</summary>
    private void StartDraw()
    {
        _Sound.Bgm = IsSingle ? _Linker.SingleBgm : _Linker.MultipleBgm;
        // With DelaySE the touch sound comes 0.2 seconds after the tap, otherwise at once.
        if ((TapMotion)_Linker.Simulator.GachaButtonResult.tapType is TapMotion.DelaySE)
            _Timer = new(SOUND_PLAY_DELAY, _ => PlayTouch());
        else
            PlayTouch();
        _ViewModel.GachaMotionAnimationSet = new AnimModel()
            .Add(ANIM_BTM_TOUCH, () => !_IsSkip, () =>
            {
                _Input.Lock = false;
                (_ViewModel.ButtonSkip_State, _ViewModel.TouchContent_State) = (ViewState.Normal, ViewState.Invisible);
                // From here the back key does the same as the skip button that has just appeared.
                AnswerBackKey(_SkipGachaMotion);
                // Returns the state the set has now, not a fixed Play, so that a Skip written by a
                // tap is passed on.
                return _ViewModel.GachaMotionAnimationSet!.State;
            })
            .Add(IsSingle ? ANIM_MOVE_SCHOOLYARD_SOLO : ANIM_MOVE_SCHOOLYARD, () => !_IsSkip)
            .OnComplete(_PlayAnimation);
    }

    private void PlayTouch()
    {
        if (!_IsDispose)
            _Sound.Se = _Linker.TouchSe;
    }

    private void Tap()
    {
        // Nobody has to wait for what the last tap has started.
        _Input.Lock = false;
        // With SkipFirstTap the first tap makes the count 1 and is swallowed, and the second makes
        // it 2 and goes through. With other tap types the first one already counts.
        if (_Phase is not (AnimPhase.Ready or AnimPhase.Play) || (++_taps == 1 && (TapMotion)_Linker.Simulator.GachaButtonResult.tapType is TapMotion.SkipFirstTap))
            return;
        if (_Phase is AnimPhase.Play)
        {
            // Skips only the schoolyard animation; its completion calls _PlayAnimation, which then
            // starts the cards as usual.
            _ViewModel.GachaMotionAnimationSet!.State = AnimModel.States.Skip;
            return;
        }
        if ((BackGround)_Linker.Simulator.GachaMotionResult.backgroundType is BackGround.BlueSkyAfterRainbow)
            _ViewModel.BackGroundRainbowShort_State = ViewState.Normal;
        _PlayAnimation();
    }

    private void Flick(FlickViewModel.Direction direction)
    {
        // Only a sideways flick counts, once per draw, with several cards and before the sign is
        // given.
        if (direction is FlickViewModel.Direction.Up or FlickViewModel.Direction.Down || IsSingle || _Phase is not AnimPhase.Ready || _hasFlicked)
            return;
        (_Phase, _hasFlicked) = (AnimPhase.Flick, true);
        // While this plays the phase is Flick, which Tap ignores; the draw can start again once
        // the completion restores Ready.
        _ViewModel.GachaMotionAnimationSet = new AnimModel().Add(_Linker.Simulator.IsSwipeToRainbow ? ANIM_BTM_SWIPE_TO_RAINBOW : ANIM_BTM_SWIPE_NONE, onComplete: () =>
        {
            _Phase = AnimPhase.Ready;
            return AnimModel.States.Play;
        }).Add(ANIM_LOOP_BTM_WAIT);
    }

    private void Vibrate()
    {
        if (_Phase is not AnimPhase.Play || _hasVibrated)
            return;
        _hasVibrated = true;
        // A result that matches none of the cases gives no vibration, yet the one attempt is used
        // up.
        switch (_Linker.Simulator.GachaMotionVibrationResult)
        {
            case ViverationSSRGetNum.One: MobileVibration.PlayVibrationWeak(); break;
            case ViverationSSRGetNum.Two: MobileVibration.PlayVibrationTwice(); break;
            case ViverationSSRGetNum.HigherThree: MobileVibration.PlayVibrationStrong(); break;
        }
    }

    private void _SkipGachaMotion()
    {
        // Unlocks even when the skip itself is refused below.
        _Input.Lock = false;
        if (!_CanSkip)
            return;
        (_IsSkip, _CanSkip) = (true, false);
        _SwitchGachaMotionView(isFirst: false);
        // _IsSkip is already true here, so if this completes the animation, _PlayAnimation returns
        // at once and the cards are not started on top of being skipped.
        _ViewModel.GachaMotionAnimationSet?.State = AnimModel.States.Skip;
        _GetMotionLinker.SkipAnimationEvent!();
        // Another skip is accepted after one second: a press at 0.5 seconds is ignored, one at 1.2
        // reaches SkipAnimationEvent again.
        _Timer = new(SKIP_WAIT_TIME, _ => _CanSkip = true);
    }
}
