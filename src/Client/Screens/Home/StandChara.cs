/*
 * Shows the student on the home screen and decides what she says. _Action puts callbacks into the
 * linker, then takes one of three ways: it shows the end of a talk, stays silent if the line data
 * is unusable, or collects the lines and lets her speak. Collect must run before Speak, as it
 * fills the two queues and the lottery from which Speak draws in that order. The lists of lines
 * already said are static, so they outlast a single controller.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Media.Students;
using static Define.Character;

namespace Clubroom.Client.Screens.Home;

/// <summary>The student on the home screen. The home sets the data, the controller the actions.</summary>
public sealed class StandCharaContentLinker
{
    public MypageStandCharaData? MypageStandCharaData;

    /// <summary>Let the student speak at once.</summary>
    public bool IsPlayVoice;

    /// <summary>The talk whose end is shown; 0 for none.</summary>
    public int MypageAdvId;

    /// <summary>Begins that talk: a tap on the student does, too.</summary>
    public Action? Talk;

    /// <summary>Shows or hides the line.</summary>
    public Action<bool>? VisibleStandCharaSerif;

    /// <summary>Lets the student speak.</summary>
    public Action<bool>? PlayVoice;

    /// <summary>Lets another student, or the same in other clothes, come and speak.</summary>
    public Action<MypageStandCharaData, bool>? ShowStandChara;

    public Action? HideStandChara;

    /// <summary>Shows how a talk has ended.</summary>
    public Action<FaceType, string>? ShowMypageAdvResult;
}

public sealed class StandCharaContentViewModel : ViewModelBase
{
    public ViewState StandChara_ViewState;
    public StandCharaViewModel StandChara = new();
    public ViewState CharaSerif_ViewState;
    public CharaLabelViewModel CharaSerif = new();

    /// <summary>The student herself: she answers to taps.</summary>
    public TapAction? VoicePlayButton;

    public SoundViewModel? Sound;
}

/// <summary>
/// Lets the student on the home screen speak: first what the server wants to be said, then lines that are said once a
/// day, visit or start, then all others by turns.
/// </summary>
public sealed class StandCharaContentController : Controller<StandCharaContentViewModel, StandCharaContentLinker>
{
    /// <summary>
    /// The two line types that Find can look up, each in its own master table.
    /// </summary>
    private const int MypageSerif = 1;
    private const int BondSerif = 2;

    private StandCharaContentViewModel _ViewModel = null!;
    private StandCharaContentLinker _Linker = null!;
    /// <summary>
    /// What the server wants said first. Speak empties this queue before it touches the others, and
    /// reports each line back.
    /// </summary>
    private Queue<Line> _SerifPriorities = [];
    /// <summary>
    /// Lines limited to once a day, visit or start that have not been said yet.
    /// </summary>
    private Queue<MstMypageSerifs> _SerifsResetType = [];
    /// <summary>
    /// The full set of lines, kept to refill the lottery when a round is used up.
    /// </summary>
    private Line[] _LotterySerifsAll = [];
    private List<Line> _CurrentLotterySerifs = [];
    /// <summary>
    /// The last line from any of the three rounds, so that Draw can avoid repeating it.
    /// </summary>
    private Line _PreviousSerif;

    /// <summary>The lines that were said today.</summary>
    public static List<int> PlaySerifListDay { get; set; } = [];

    /// <summary>The lines that were said since the player came home.</summary>
    public static List<int> PlaySerifListMypage { get; set; } = [];

    /// <summary>The lines that were said since the game started.</summary>
    public static List<int> PlaySerifListGameStart { get; set; } = [];

    protected override void _Action(StandCharaContentViewModel viewModel, StandCharaContentLinker? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        // Stays hidden until ShowLine has something to show.
        _ViewModel.CharaSerif_ViewState = ViewState.Invisible;
        _Linker.ShowMypageAdvResult = ShowResult;
        _Linker.HideStandChara = Hide;
        _Linker.ShowStandChara = (student, _) => Change(student);
        _Linker.VisibleStandCharaSerif = isVisible => _ViewModel.CharaSerif_ViewState = ViewStateUtil.IsVisible(isVisible);
        ShowStudent();

        // The end of a talk is shown without voice, and a tap starts the talk instead of a line.
        // BeSilent comes first because it sets the button too, and would otherwise undo the tap
        // action.
        if (MypageAdvContentController.Find(_Linker.MypageAdvId) is { } talk)
        {
            ShowLine(talk.faceId, talk.serif, hasVoice: false);
            BeSilent();
            _ViewModel.VoicePlayButton = () => _Linker.Talk?.Invoke();
        }
        else if (_Linker.MypageStandCharaData!.Serifs is not [{ SerifId: not 0, SerifType: not 0 }, ..])
        {
            // Reached when the list is empty or its first entry has 0 as id or type; later entries
            // are not checked. The student stays visible, but neither a tap nor the home can make
            // her speak.
            Log.Warning("セリフ情報がおかしいので、セリフは非表示");
            BeSilent();
        }
        else
        {
            // Collects the lines, without which Speak would have nothing to take.
            LetSpeak();
            if (_Linker.IsPlayVoice)
                Speak();
        }
    }

    private void ShowStudent()
    {
        var student = _Linker.MypageStandCharaData!;
        _ViewModel.StandChara_ViewState = ViewState.Normal;
        _ViewModel.StandChara.AssetPath = Rpath.StandChara(student.CharaId, student.CostumeId);
        _ViewModel.StandChara.MstCharaId = student.CharaId;
        _ViewModel.CharaSerif.MstChara = MasterUtil.Get<MstCharacters>(student.CharaId);
        _ViewModel.CharaSerif.NameLabel = _ViewModel.CharaSerif.MstChara.name ?? "";
    }

    /// <summary>
    /// The new data must be in the linker first, since both ShowStudent and Collect read it from
    /// there.
    /// </summary>
    private void Change(MypageStandCharaData student)
    {
        _Linker.MypageStandCharaData = student;
        ShowStudent();
        LetSpeak();
        Speak();
    }

    /// <summary>
    /// Collects anew each time, so lines remembered since the last call drop out of the once-only
    /// queue.
    /// </summary>
    private void LetSpeak()
    {
        Collect();
        _Linker.PlayVoice = _ => Speak();
        _ViewModel.VoicePlayButton = Speak;
    }

    /// <summary>
    /// Stops the voice as well, so that nobody is heard from an empty screen.
    /// </summary>
    private void Hide()
    {
        _ViewModel.StandChara_ViewState = ViewState.Invisible;
        _ViewModel.Sound?.State = SoundModel.States.Stop;
        BeSilent();
    }

    /// <summary>
    /// Makes the student visible again in case Hide was called before. She does not speak by
    /// herself here, but from now on a tap brings a line.
    /// </summary>
    private void ShowResult(FaceType face, string text)
    {
        ShowLine((int)face, text, hasVoice: false);
        _ViewModel.StandChara_ViewState = ViewState.Normal;
        LetSpeak();
    }

    /// <summary>
    /// PlayVoice becomes null, so callers must allow for that; the button gets an action that does
    /// nothing.
    /// </summary>
    private void BeSilent()
    {
        _Linker.PlayVoice = null;
        _ViewModel.VoicePlayButton = () => { };
    }

    /// <summary>Sorts what the student can say into the three rounds.</summary>
    private void Collect()
    {
        var student = _Linker.MypageStandCharaData!;
        var lines = student.Serifs.Select(serif => new Line(serif.SerifType, serif.SerifId)).ToArray();
        // Id 0 means that nothing has been said yet, so the first draw is not held back.
        _PreviousSerif = new(MypageSerif, 0);
        _SerifPriorities = new(student.SerifPriorities.Select(serif => new Line(serif.SerifType, serif.SerifId)));

        var first = _SerifPriorities.Where(line => line.Type == MypageSerif).Select(line => line.Id).ToHashSet();
        var offered = lines.Where(line => line.Type == MypageSerif).Select(line => line.Id).ToHashSet();
        // The server's wishes count as said already, or the same line would also wait in the
        // once-only queue.
        var said = PlaySerifListDay.Concat(PlaySerifListMypage).Concat(PlaySerifListGameStart).Concat(first).ToHashSet();
        // Only lines that were offered and not yet said get in, with those of the day (1) before
        // the visit (2) and the start (3). Priority type 0 has no limit and is left to the
        // lottery.
        _SerifsResetType = new(MasterUtil.GetTable<MstMypageSerifs>()
            .Where(mst => mst.priorityType != 0 && offered.Contains(mst.id) && !said.Contains(mst.id))
            .OrderBy(mst => mst.priorityType));

        Random.Shared.Shuffle(lines);
        _LotterySerifsAll = lines;
        _CurrentLotterySerifs = [.. lines.Where(line => !first.Contains(line.Id) && _SerifsResetType.All(mst => mst.id != line.Id))];
    }

    /// <summary>
    /// Takes one line per call: a server wish if any is left, then a once-only line, then a draw.
    /// </summary>
    private void Speak()
    {
        if (_SerifPriorities.TryDequeue(out var wanted))
        {
            // A wish may also be a once-only line, so it is noted to keep later calls of Collect
            // from queueing it.
            if (wanted.Type == MypageSerif)
                Remember(MasterUtil.Get<MstMypageSerifs>(wanted.Id));
            var said = new MypageSerifSerifsPost { SerifType = wanted.Type, SerifId = wanted.Id };
            // No callback is given: the line is played without waiting for the answer.
            _Api(new MypageSerifPost().Body(new() { Serifs = [said] }), null);
            _PlayVoice(wanted);
            return;
        }
        if (_SerifsResetType.TryDequeue(out var once))
        {
            Remember(once);
            _PlayVoice(new(MypageSerif, once.id));
            return;
        }
        _PlayVoice(Draw());
    }

    /// <summary>Takes a line that has not been said in this round, and never the same twice running.</summary>
    private Line Draw()
    {
        // Only an empty round is refilled, so each entry is used before any comes back. The full
        // set must hold at least one line.
        if (_CurrentLotterySerifs.Count == 0)
        {
            Random.Shared.Shuffle(_LotterySerifsAll);
            _CurrentLotterySerifs.AddRange(_LotterySerifsAll);
        }
        var next = _CurrentLotterySerifs.Count > 1 && _CurrentLotterySerifs[0] == _PreviousSerif ? 1 : 0;
        var line = _CurrentLotterySerifs[next];
        _CurrentLotterySerifs.RemoveAt(next);
        return line;
    }

    private static void Remember(MstMypageSerifs line)
    {
        // Other priority types have no list and are not remembered, so they may come again at any
        // time.
        var said = line.priorityType switch { 1 => PlaySerifListDay, 2 => PlaySerifListMypage, 3 => PlaySerifListGameStart, _ => null };
        said?.Add(line.id);
    }

    private void _PlayVoice(Line line)
    {
        // Set for all three rounds, so a draw does not repeat a wish or once-only line said just
        // before.
        _PreviousSerif = line;
        var student = _Linker.MypageStandCharaData!.CharaId;
        var (voiceId, faceId, text) = Find(line);
        KpiEvents.Send("mypage_voice", () => new Kpi.MypageVoice { character_id = student, voice_id = voiceId });
        ShowLine(faceId, text, hasVoice: voiceId != 0);
        // A line without voice must stop the sound still playing, or the old voice would run on
        // under the new text. The stop comes before the reference is dropped.
        if (voiceId == 0)
        {
            _ViewModel.Sound?.State = SoundModel.States.Stop;
            _ViewModel.Sound = null;
            return;
        }
        _ViewModel.Sound = new()
        {
            Type = SoundManager.Types.Voice,
            LoadPath = Rpath.Voice(student, voiceId),
            IsReplay = true,
            MstCharaId = student,
        };
    }

    private void ShowLine(int faceId, string? text, bool hasVoice)
    {
        // Face 0 in the data means none was chosen, and becomes the normal face.
        _ViewModel.StandChara.FaceId = faceId == 0 ? FaceType.Normal : (FaceType)faceId;
        _ViewModel.CharaSerif_ViewState = ViewState.Normal;
        _ViewModel.CharaSerif.MessageLabel = text ?? "";
        _ViewModel.CharaSerif.VoiceIcon = ViewStateUtil.IsVisible(hasVoice);
    }

    private static (int VoiceId, int FaceId, string? Text) Find(Line line)
    {
        switch (line.Type)
        {
            case MypageSerif:
                var serif = MasterUtil.Get<MstMypageSerifs>(line.Id);
                return (serif.voiceId, serif.faceId, serif.serif);
            case BondSerif:
                var bond = MasterUtil.Get<MstCharacterBondSerifs>(line.Id);
                return (bond.voiceId, bond.faceId, bond.serif);
            default:
                // An unknown type gives an empty line without voice instead of an error.
                return (0, 0, "");
        }
    }

    /// <summary>
    /// Compared by value, type and id together, which the check against the previous line in Draw
    /// relies on.
    /// </summary>
    private readonly record struct Line(int Type, int Id);
}
