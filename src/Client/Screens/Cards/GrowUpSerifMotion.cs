/*
 * Plays a student's lines one after another, each with her picture, a background and a voice.
 * Setting MstSerifs on the view model starts it: the view locks input, loads what is missing,
 * calls OnStart and then takes each line through entering, speaking and leaving. A tap moves a
 * line on from speaking to leaving. After the last line the view clears MstSerifs and calls
 * OnComplete. Loaded assets are kept for later sequences until Unload.
 */
using Clubroom.Client.Media.Students;
using Clubroom.Client.Ui.Texts;
using static Define.Character;

namespace Clubroom.Client.Screens.Cards;

public sealed class GrowUpSerifMotionViewModel : ViewModelBase
{
    public AnimModel? GrowUpAnimModel;
    public StandCharaViewModel GrowUpSerifStandChara = new();
    public SoundViewModel Voice = new();
    public TapAction? GrowUpScreenTap;
    public ViewState GrowUpScreenTap_State;
    public ViewState GlitterEffects_State, SphereEffects_State;
    public Asset? BackGround;

    /// <summary>White until the next line begins.</summary>
    public ViewState WhilteBackGround = ViewState.Invisible;

    /// <summary>Set to hear these lines, one after another.</summary>
    public MstSerifs[]? MstSerifs;

    /// <summary>
    /// OnStart runs once loading is done, OnComplete after the last line has left. An empty array
    /// calls one right after the other.
    /// </summary>
    public Action? OnStart, OnComplete;
}

/// <summary>Has a student step forward and say the lines that her card's record has opened.</summary>
public sealed class GrowUpSerifMotionView : ViewBase<GrowUpSerifMotionViewModel>
{
    private const float SERIF_FEED_DELAY_TIME = 5;
    private const string ANIMATION_SERIF_IN = "grow_up_serif_in";
    private const string ANIMATION_SERIF_OUT = "grow_up_serif_out";

    /// <summary>What students utter with all lines of this kind.</summary>
    private const int VoiceNumber = 152;

    private readonly RubyText _SerifLabel = null!;
    /// <summary>
    /// Serves as both the filter for loading and the list for unloading. Add returns true just for
    /// a new path, so a student who has two lines in the same costume is loaded once.
    /// </summary>
    private readonly HashSet<string> _LoadAssetPathList = [];
    /// <summary>
    /// The sequence now being played, or null between sequences.
    /// </summary>
    private MstSerifs[]? _MstSerifs;

    /// <summary>
    /// The list is cleared too, so that the next sequence loads its assets again instead of taking
    /// them to be there.
    /// </summary>
    public override void Unload()
    {
        foreach (var path in _LoadAssetPathList)
            AssetManager.Unload(path);
        _LoadAssetPathList.Clear();
    }

    protected override void _OnValueChange()
    {
        // Compares references, so changes to other fields of the model while lines are playing
        // don't start the sequence over.
        if (_ViewModel is not { } model || model.MstSerifs == _MstSerifs)
            return;
        _MstSerifs = model.MstSerifs;
        if (_MstSerifs is not { } lines)
            return;
        // The framework doesn't see what is loaded ahead.
        _Input.Lock = true;
        // What an earlier sequence has loaded is still there.
        string[] missing = [.. lines.SelectMany(PathsOf).Where(_LoadAssetPathList.Add)];
        AssetManager.LoadList(missing, true, () =>
        {
            // Unlocked before the lines begin, because they wait for taps.
            _Input.Lock = false;
            model.OnStart?.Invoke();
            _ContinuousPlayMotion(0, lines, () =>
            {
                // Both are cleared before OnComplete, so that it can set a new sequence, even the
                // same array, and have it noticed. Clearing afterwards would wipe out what it has
                // set.
                _MstSerifs = model.MstSerifs = null;
                model.OnComplete?.Invoke();
            });
        });
    }

    private static int StudentOf(MstSerifs line) => MasterUtil.Get<MstCards>(line.mstCardId).mstCharacterId;

    /// <summary>
    /// These paths must stay the same as those that Show and Speak build; one that differs would be
    /// neither loaded ahead nor unloaded here.
    /// </summary>
    private static string[] PathsOf(MstSerifs line) =>
        [Rpath.StandChara(StudentOf(line), line.costumeId), Rpath.BackGround(line.backgroundId), Rpath.Voice(StudentOf(line), VoiceNumber)];

    /// <summary>
    /// Calls itself from the callback of each line. With three lines, isWhiteBack is true for the
    /// first two and false for the last.
    /// </summary>
    private void _ContinuousPlayMotion(int index, MstSerifs[] lines, Action onComplete)
    {
        if (index < lines.Length)
            _PlaySerifMotion(lines[index], index < lines.Length - 1, () => _ContinuousPlayMotion(index + 1, lines, onComplete));
        else
            onComplete();
    }

    private void _PlaySerifMotion(MstSerifs line, bool isWhiteBack, Action onComplete)
    {
        // Clears the last line and takes taps away while the student comes in.
        _SerifLabel.Text = "";
        _ViewModel!.GrowUpScreenTap_State = ViewState.Invisible;
        // Each step must call its next exactly once: without the call the sequence stands still.
        Srvn.SrvnQueue.Start(new([next => Show(line, isWhiteBack, next), next => Speak(line, next), Leave]), onComplete);
    }

    /// <summary>
    /// The effects grow with the line's order: none at 1, glitter at 2, glitter and spheres from 3.
    /// </summary>
    private void Show(MstSerifs line, bool isWhiteBack, Action next)
    {
        var (model, student) = (_ViewModel!, StudentOf(line));
        (model.GrowUpSerifStandChara.AssetPath, model.GrowUpSerifStandChara.FaceId, model.GrowUpSerifStandChara.MstCharaId) =
            (Rpath.StandChara(student, line.costumeId), (FaceType)line.faceId, student);
        model.BackGround = Rpath.BackGround(line.backgroundId);
        (model.GlitterEffects_State, model.SphereEffects_State) = (ViewStateUtil.IsVisible(line.order > 1), ViewStateUtil.IsVisible(line.order > 2));
        model.GrowUpAnimModel = new AnimModel().Add(ANIMATION_SERIF_IN, onComplete: () =>
        {
            // Changes just as an entry ends. With three lines, white appears after the first entry
            // and goes after the third.
            model.WhilteBackGround = ViewStateUtil.IsVisible(isWhiteBack);
            next();
            return AnimModel.States.Play;
        });
        ViewMono.RefreshAll();
    }

    /// <summary>The first tap shows the whole line, the next one goes on.</summary>
    private void Speak(MstSerifs line, Action next)
    {
        // Shared by the tap and the end of the feed, and new for each line.
        var (model, student, isWhole) = (_ViewModel!, StudentOf(line), false);
        model.GrowUpScreenTap = () =>
        {
            if (isWhole)
            {
                // Taps end before next is called, so that another one can't move the queue on
                // twice.
                model.GrowUpScreenTap_State = ViewState.Invisible;
                next();
                return;
            }
            _SerifLabel.Skip();
            isWhole = true;
        };
        model.GrowUpScreenTap_State = ViewState.Normal;
        (model.Voice.Type, model.Voice.LoadPath, model.Voice.MstCharaId) = (SoundManager.Types.Voice, Rpath.Voice(student, VoiceNumber), student);
        (model.Voice.IsLoop, model.Voice.IsReplay, model.Voice.State) = (false, true, SoundModel.States.Play);
        _SerifLabel.Text = line.serif ?? "";
        // Needs the text set above, as the last index comes from its length: three characters give
        // 0 to 2. Once the feed has run out by itself, a single tap goes on.
        _SerifLabel.PlayFeed(0, _SerifLabel.Text.Length - 1, SERIF_FEED_DELAY_TIME, () => isWhole = true);
    }

    /// <summary>
    /// Stops the voice even in mid-speech, and waits for the clip to end before the next line may
    /// begin.
    /// </summary>
    private void Leave(Action next)
    {
        _ViewModel!.Voice.State = SoundModel.States.Stop;
        _ViewModel.GrowUpAnimModel = new AnimModel().Add(ANIMATION_SERIF_OUT, onComplete: () =>
        {
            next();
            return AnimModel.States.Play;
        });
    }
}
