/*
 * Plays two full-screen scenes in which one student speaks a line taken from a row of
 * MstEventCharacterGiftSerifs. The first scene looks its row up by event and student, and runs on
 * one animation chain that pauses at the spoken line until the player taps or presses back. The
 * second is handed its row and runs a queue of steps, where each step calls the next once it is
 * done, with a popup for returned items if there are any. Both keep the view model in a field for
 * their helper methods, hide their layers at the end and only then call OnComplete.
 */
using Clubroom.Client.Media.Students;
using Clubroom.Client.Screens.Profile;
using Clubroom.Client.Screens.Students;
using Clubroom.Client.Ui.Texts;
using static Define.Character;

namespace Clubroom.Client.Screens.Events;

public sealed class EventGiftDirectionLinkerModel
{
    public int EventId, MstCharaId;
    public Action? OnComplete;
}

public sealed class EventGiftDirectionViewModel : ViewModelBase
{
    public ViewState TapFilter_State = ViewState.Invisible, AnimationObject_State = ViewState.Invisible;
    public Asset? Background;
    public StandCharaViewModel StandChara = new();
    public AnimModel? Anim;
    public SceneObject? Label;
    public SoundViewModel EventGiftVoice = new();
    public TapAction? EventGiftDirectionButton;
    public ViewState EventGiftDirectionButton_State = ViewState.Invisible;
}

/// <summary>A student thanks the player for all the keepsakes of an event.</summary>
public sealed class EventGiftDirectionController : Controller<EventGiftDirectionViewModel, EventGiftDirectionLinkerModel>
{
    private const string EVENT_GIFT_DIRECTION = "event_gift_direction";
    private const int BackgroundId = 10016;

    /// <summary>
    /// Set at the start of _Action, because Speak and Leave run later from callbacks and reach the
    /// view through it.
    /// </summary>
    private EventGiftDirectionViewModel _ViewModel = null!;

    protected override void _Action(EventGiftDirectionViewModel viewModel, EventGiftDirectionLinkerModel? args)
    {
        _ViewModel = viewModel;
        _HideApiLoading();
        // Both ids have to match; the figure, face, text and voice of the scene all come from this
        // one row.
        var line = MasterUtil.GetFirst<MstEventCharacterGiftSerifs>(line => line.eventId == args!.EventId && line.mstCharacterId == args.MstCharaId);
        viewModel.Background = Rpath.BackGround(BackgroundId);
        viewModel.StandChara = new() { AssetPath = Rpath.StandChara(line.mstCharacterId, Define.Character.SCHOOL_UNIFORM), MstCharaId = line.mstCharacterId };
        viewModel.Label!.Get<RubyText>()!.Text = "";
        viewModel.TapFilter_State = viewModel.AnimationObject_State = ViewState.Normal;
        // The value each callback returns decides how the chain goes on. After the first clip the
        // face changes and Play moves straight to the second; after that one Speak starts the line
        // and Pause holds the chain, so the closing clip waits until Leave sets the state back to
        // Play.
        viewModel.Anim = new AnimModel()
            .Add("event_gift_direction_in_01", onComplete: () =>
            {
                viewModel.StandChara.FaceId = (FaceType)line.faceId;
                return AnimModel.States.Play;
            })
            .Add("event_gift_direction_in_02", onComplete: () =>
            {
                Speak(line);
                return AnimModel.States.Pause;
            })
            .Add("event_gift_direction_out").OnComplete(() =>
            {
                viewModel.TapFilter_State = viewModel.AnimationObject_State = ViewState.Invisible;
                // Called after the layers are hidden, so whatever the caller opens next doesn't
                // start beneath this scene.
                args!.OnComplete?.Invoke();
            });
    }

    /// <summary>
    /// The ways out are set up only in the last callback, so the scene can't be left before
    /// SpokenLine reports back. The back key and the button share Leave, and the input lock is
    /// released last, when both are ready.
    /// </summary>
    private void Speak(MstEventCharacterGiftSerifs line) => SpokenLine.Play(
        line.mstCharacterId, line.serif ?? "", line.voiceId, _ViewModel.Label!.Get<RubyText>()!, sound => _ViewModel.EventGiftVoice = sound, () =>
        {
            _OSEvent.AndroidBackKey.Push(Leave, EVENT_GIFT_DIRECTION);
            _ViewModel.EventGiftDirectionButton = Leave;
            _ViewModel.EventGiftDirectionButton_State = ViewState.Normal;
            _Input.Lock = false;
        });

    /// <summary>
    /// Undoes what Speak set up before resuming the paused chain: with the key popped and the
    /// button hidden, a second tap or press can't reach it during the closing clip.
    /// </summary>
    private void Leave()
    {
        _OSEvent.AndroidBackKey.Pop(EVENT_GIFT_DIRECTION);
        _ViewModel.EventGiftDirectionButton_State = ViewState.Invisible;
        _ViewModel.Anim!.State = AnimModel.States.Play;
    }
}

public sealed class EventGiftTalkLinkerModel
{
    /// <summary>
    /// Has to be set by the caller; unlike the scene above, this one doesn't search for a row
    /// itself.
    /// </summary>
    public MstEventCharacterGiftSerifs? MstEventCharaGiftSerif;

    /// <summary>What she gives in return; none for a memory.</summary>
    public Item[] ItemList = [];

    public Action? OnComplete;
}

public sealed class EventGiftTalkViewModel : ViewModelBase
{
    public ViewState TapMask_State = ViewState.Invisible, EventGiftTalkSerifContents_State = ViewState.Invisible;
    public Asset? BackGround;
    public StandCharaViewModel GiftTalkSerifStandChara = new();
    public AnimModel? GiftTalkAnimModel;
    public SceneObject? GiftTalkSerifLabel;
    public SoundViewModel Voice = new();
    public TapAction? GiftTalkSerifScreenTap;
    public ViewState GiftTalkSerifScreenTap_State = ViewState.Invisible;
    public ItemReceiveModalController ItemReceiveModal = new();
}

/// <summary>A student who has been given many keepsakes has more to tell.</summary>
public sealed class EventGiftTalkController : Controller<EventGiftTalkViewModel, EventGiftTalkLinkerModel>
{
    private const string ANIMATION_SERIF_IN = "gift_talk_serif_in", ANIMATION_SERIF_OUT = "gift_talk_serif_out", BackKey = "";
    private const int BackgroundId = 10017;

    private EventGiftTalkViewModel _ViewModel = null!;

    protected override string _SharedPath => "Assets/App/Scenes/EventGift/AssetBundles/EventGiftTalk.prefab";

    protected override void _Action(EventGiftTalkViewModel viewModel, EventGiftTalkLinkerModel? args)
    {
        _ViewModel = viewModel;
        var line = args!.MstEventCharaGiftSerif!;
        viewModel.GiftTalkSerifLabel!.Get<RubyText>()!.Text = "";
        viewModel.BackGround = Rpath.BackGround(BackgroundId);
        viewModel.GiftTalkSerifScreenTap_State = ViewState.Invisible;
        viewModel.TapMask_State = viewModel.EventGiftTalkSerifContents_State = ViewState.Normal;
        // Input stays locked through loading, the entry clip and the spoken line, until AwaitTap
        // opens it.
        _Input.Lock = true;
        // Nothing leads back out of it but its end.
        _OSEvent.AndroidBackKey.Push(null, BackKey);
        // The figure has to be loaded before the entry clip shows it, so its OnLoaded is what
        // starts the second step. The item popup is a step only when there are items: an empty
        // ItemList gives five steps, any other six, and the closing clip then waits for the
        // popup's OnComplete.
        SrvnQueue.Start(new(
        [
            loaded => viewModel.GiftTalkSerifStandChara = new()
            {
                AssetPath = Rpath.StandChara(line.mstCharacterId, Define.Character.SCHOOL_UNIFORM),
                MstCharaId = line.mstCharacterId,
                FaceId = (FaceType)line.faceId,
                OnLoaded = loaded,
            },
            next => Play(ANIMATION_SERIF_IN, next),
            next => SpokenLine.Play(line.mstCharacterId, line.serif ?? "", line.voiceId, viewModel.GiftTalkSerifLabel!.Get<RubyText>()!, sound => viewModel.Voice = sound, next),
            AwaitTap,
            .. args.ItemList.Length == 0 ? [] : new SrvnQueue.Action[] { next => viewModel.ItemReceiveModal.ActionArgs = new() { ItemList = args.ItemList, OnComplete = _ => next() } },
            next => Play(ANIMATION_SERIF_OUT, next),
        ]), () =>
        {
            _OSEvent.AndroidBackKey.Pop(BackKey);
            viewModel.TapMask_State = viewModel.EventGiftTalkSerifContents_State = ViewState.Invisible;
            args.OnComplete?.Invoke();
        });
    }

    private void Play(string key, Action next) => _ViewModel.GiftTalkAnimModel = new AnimModel().Add(key).OnComplete(next);

    /// <summary>
    /// Ends its step only on a tap. The tap area is hidden before the next step starts, so tapping
    /// again can't advance the queue twice.
    /// </summary>
    private void AwaitTap(Action next)
    {
        _Input.Lock = false;
        _ViewModel.GiftTalkSerifScreenTap_State = ViewState.Normal;
        _ViewModel.GiftTalkSerifScreenTap = () =>
        {
            _ViewModel.GiftTalkSerifScreenTap_State = ViewState.Invisible;
            next();
        };
    }
}
