/*
 * Drives a blackboard whose notes are taken in order, with a student who jumps to each one newly
 * taken. _Action lays out notes, scroll position, chalk meters and student. A tap on a note
 * gathers the untaken ones up to it and opens the release popup, whose callback queues the jumps,
 * the lines and, for a full record, its celebration. Arrival and jumps share _routine, and
 * whichever starts stops the other first. The two subclasses decide which step counter of the card
 * is read and what the student does once the record is full.
 */
using System.Collections;
using Clubroom.Protocol.Rules;
using static Define.Card;
using static RvAppBase.ViewState;

namespace Clubroom.Client.Screens.Cards;

public sealed class SkillTreeBlackBoardContentsViewModel : ViewModelBase
{
    /// <summary>A column for the clef, then one for each note.</summary>
    public RvbScrollViewModel<SkillTreeNotesGroupViewModel> SkillTreeScroll = new();

    public ChalkGraffitMeterViewModel ChalkGraffitUpperGroup = new(), ChalkGraffitLowerGroup = new();
    public ViewState SpineCharacterRoot_State = Invisible;
    public SpineViewModel SpineCharacter = new();
    public ViewState SpineEmotionRoot = Invisible, JumpSE = Invisible, ClearChalkGraffit = Invisible;

    /// <summary>Shown while the student jumps: a tap anywhere hurries her.</summary>
    public TapAction? SpeedUpScreenTap;
    public ViewState SpeedUpScreenTap_State = Invisible;
    /// <summary>
    /// Set by the tap on the screen and cleared when a run of jumps begins, so that the hurry
    /// doesn't carry over to the next run.
    /// </summary>
    public bool IsSpeedUp;

    [Optional]
    public GarlandViewModel GarlandContents = new(), MagnetContents = new();

    /// <summary>Set by the view: has the student jump onto a note, from the one where she stands or from beside it.</summary>
    public Func<SkillTreeNotesData, bool, IEnumerator> ShowJumpMotion = null!;
}

/// <summary>A blackboard with the notes of one record, and the student who stands on the last one taken.</summary>
public abstract class SkillTreeBlackBoardContentsBaseController : Controller<SkillTreeBlackBoardContentsViewModel, SkillTreeBlackBoardContentsLinkerModel>
{
    private const int CLEAR_WAIT_MOTION_NUM = 3, CLEAR_HAPPY_MOTION_RATE = 40;

    /// <summary>How long a note that was taken rings out, also one that has left the screen.</summary>
    private const float RingTime = 0.6f;

    private SkillTreeBlackBoardContentsLinkerModel _Linker = null!;
    /// <summary>
    /// Indexed by step: _notes[Step] must be the note with that step, so the list has to begin at
    /// step 0 and have no gaps.
    /// </summary>
    private SkillTreeNotesData[] _notes = [];
    /// <summary>
    /// Either the student's arrival or her jumps. Each stops the one before, or both would move the
    /// same figure.
    /// </summary>
    private Routine? _routine;

    protected SkillTreeBlackBoardContentsViewModel _ViewModel { get; private set; } = null!;

    private int Step => _GetSkillStep(_Linker.GetCardDetail());

    /// <summary>
    /// Takes the last entry as the highest step, so the list must be in step order and can't be
    /// empty.
    /// </summary>
    private bool IsFull => Step >= _Linker.GetSummaryNotesList()[^1].Step;

    protected abstract int _GetSkillStep(CardDetail card);

    protected abstract bool _IsExtra();

    /// <summary>
    /// Runs at each _Action, after the notes are laid out and before the student is refreshed.
    /// </summary>
    protected virtual void _BlackBoardAction() { }

    /// <summary>After the motion that celebrates a full record.</summary>
    protected abstract void _OnRecordClearComplete();

    protected override void _Action(SkillTreeBlackBoardContentsViewModel viewModel, SkillTreeBlackBoardContentsLinkerModel? linker)
    {
        (_ViewModel, _Linker) = (viewModel, linker!);
        // A routine from an earlier run would go on with notes that _CreateNotes is about to
        // replace.
        StopRoutine();
        _CreateNotes();
        ShowLastTaken();
        _UpdateChalkGraffit(Step, isReset: true);
        viewModel.ClearChalkGraffit = ViewStateUtil.IsVisible(IsFull);
        viewModel.SpeedUpScreenTap_State = Invisible;
        viewModel.SpeedUpScreenTap = () => viewModel.IsSpeedUp = true;
        _Linker.SetActionSetSpineViewState(isShown =>
        {
            viewModel.SpineCharacterRoot_State = ViewStateUtil.IsVisible(isShown);
            ShowLastTaken();
        });
        _Linker.SetActionRefreshSpine(RefreshStudent);
        _BlackBoardAction();
        RefreshStudent();
        OnActionEnd = StopRoutine;
    }

    /// <summary>
    /// Runs from 0 to 1: step 5 of 20 notes gives 0.25. Steps count from 0, so the last of 20 would
    /// give just 0.95; a full record is therefore set to 1.
    /// </summary>
    private void ShowLastTaken() => _ViewModel.SkillTreeScroll.ScrollPositon = IsFull ? 1 : (float)Step / _notes.Length;

    /// <summary>The student waits, and is glad from time to time.</summary>
    protected void _StartClearSpineWaitMotion() => Celebrate(SpineAnimationDefine.COMMON_HAPPY_L, 0);

    /// <summary>
    /// Starts itself again as each motion ends. A glad motion is followed by three waiting ones;
    /// after the third, and after each further one, the chance of being glad again is 40 in 100,
    /// and the count then starts over.
    /// </summary>
    private void Celebrate(string motion, int waits) => _ViewModel.SpineCharacter.AnimModel = new SpineAnimModel().Add(motion, onComplete: () =>
    {
        if (waits >= CLEAR_WAIT_MOTION_NUM && Random.Shared.Next(100) < CLEAR_HAPPY_MOTION_RATE)
            Celebrate(SpineAnimationDefine.COMMON_HAPPY_L, 0);
        else
            Celebrate(SpineAnimationDefine.CHARA_WAIT_L, waits + 1);
    });

    private void StopRoutine() => _routine?.Stop();

    /// <summary>The student comes as her card shows her. Once her first record is full she has gone on to the other board.</summary>
    private void RefreshStudent()
    {
        var (card, figure) = (_Linker.GetCardDetail(), _ViewModel.SpineCharacter);
        var mst = MasterUtil.Get<MstCards>(card.MstCardId);
        var costume = card.SettingCostumeType == 0 ? mst.beforeSdCostumeId : mst.afterSdCostumeId;
        string[] atlases = [Rpath.SpineCostumeSet(mst.mstCharacterId, costume, Util.Character.GetDefaultSdInstrumentId(mst.mstCharacterId))];
        // Hidden until Appear brings her onto her note. On a first board that is full she stays
        // hidden.
        _ViewModel.SpineCharacterRoot_State = Invisible;
        if (IsFull && !_IsExtra())
            return;
        // With the same clothes there is nothing to load, so Appear is called at once instead of
        // from OnEndLoad. A figure without paths yet counts as different and is loaded.
        if (figure.AtlasPathList?.SequenceEqual(atlases) == true)
        {
            Appear();
            return;
        }
        (figure.IsFlip, figure.AtlasPathList) = (true, atlases);
        figure.AnimationPathList = [Rpath.SpineCharacterAnimation(mst.mstCharacterId), Rpath.SpineCharacterCommonAnimation()];
        figure.OnEndLoad = Appear;
    }

    private void Appear()
    {
        _routine?.Stop();
        _routine = Routines.Start(Come());

        IEnumerator Come()
        {
            yield return null;
            _ViewModel.SpineCharacterRoot_State = Normal;
            ViewMono.RefreshAll();
            // She isn't standing on a note yet, so true has her come from beside it.
            yield return _ViewModel.ShowJumpMotion(_notes[Step], true);
            if (IsFull)
                _StartClearSpineWaitMotion();
        }
    }

    private void _CreateNotes()
    {
        var (card, reach, highest) = (_Linker.GetCardDetail(), _Linker.GetCanGetStep(), 0);
        _notes = Array.ConvertAll(_Linker.GetSummaryNotesList(), note =>
        {
            // Marks a required level only where it rises above that of all notes before: 10, 10,
            // 20, 20 marks the first and the third. This relies on the notes being converted in
            // order.
            var isHigher = note.NeedCardLevel > highest;
            highest = Math.Max(highest, note.NeedCardLevel);
            return new SkillTreeNotesData(note, card, reach, _IsExtra()) { IsNeedLevelView = isHigher, IsStandChara = note.Step == Step };
        });
        // The clef takes column 0, so the note of step n stands in column n + 1. _ShowJumpMotion
        // counts on this when it plays a note's animation.
        _ViewModel.SkillTreeScroll.List = [new(), .. _notes.Select(note => new SkillTreeNotesGroupViewModel(note, _OnNotesTap))];
    }

    private void _UpdateChalkGraffit(int step, bool isReset)
    {
        // Keeps the lower meter one ahead of the upper without running past the last note: with 10
        // notes, step 3 gives 3 and 4, while step 9, the last, gives 8 and 9, as step 8 does.
        var upper = step >= _notes.Length - 1 ? step - 1 : step;
        _ViewModel.ChalkGraffitUpperGroup.Set(upper, _notes.Length, isReset);
        _ViewModel.ChalkGraffitLowerGroup.Set(upper + 1, _notes.Length + 1, isReset);
    }

    private void _OnNotesTap(SkillTreeNotesData target)
    {
        // A note brings all untaken ones before it along: at step 4, a tap on 7 gathers 5, 6 and
        // 7. A tap on a note already taken gathers none.
        SkillTreeSummaryNotes[] taken = [.. _Linker.GetSummaryNotesList().Where(note => note.Step > Step && note.Step <= target.Step)];
        _Linker.OpenReleasePopup(taken, target.Step, (skips, before) => ShowRelease(taken, skips, before));
    }

    private void ShowRelease(SkillTreeSummaryNotes[] taken, bool skips, CardDetail before)
    {
        var steps = SrvnQueue.GetQueue();
        // Each step is handed next and must call it when it is over, or the queue doesn't go on
        // and input isn't given back.
        steps.Enqueue(next =>
        {
            _routine?.Stop();
            _routine = Routines.Start(_ShowJumpMotion(taken, skips, before, next));
        });
        SkillTreeSummaryNotes[] lines = [.. taken.Where(note => note.IconType == RecordIconType.Serif)];
        if (lines.Length > 0 && !skips)
            steps.Enqueue(next => _Linker.ShowGrowUpSerifMotion(lines, next));
        // Asks for the present card and not for before, so the release must already have reached
        // that card for its record to count as full.
        if (IsFull)
        {
            steps.Enqueue(next =>
            {
                _Input.Lock = true;
                _Linker.ShowRecordClearMotion(next);
            });
            steps.Enqueue(next =>
            {
                _OnRecordClearComplete();
                _ViewModel.ClearChalkGraffit = Normal;
                next();
            });
        }
        SrvnQueue.Start(steps, () =>
        {
            // Rebuilt only now, because new notes would show as taken from the start, ahead of the
            // jumps. Tap block and input lock, both left on by the jumps, are lifted last.
            _CreateNotes();
            _Linker.UpdateCardEnhanceContents();
            _Linker.RefreshTapBlock(Invisible);
            _Input.Lock = false;
        });
    }

    /// <summary>The student jumps from note to note, or right to the last one, and each landing shows what it brings.</summary>
    private IEnumerator _ShowJumpMotion(SkillTreeSummaryNotes[] taken, bool skips, CardDetail before, Action then)
    {
        _Linker.RefreshTapBlock(Normal);
        (_ViewModel.IsSpeedUp, _ViewModel.SpeedUpScreenTap_State) = (false, Normal);
        // Stays pushed while she jumps and is popped after the last landing; the two calls must
        // remain a pair.
        _OSEvent.AndroidBackKey.Push(null);
        // Opened so that the tap that hurries her gets through. It is locked again before the next
        // step of the queue.
        _Input.Lock = false;
        // The copy grows with each landing, so the numbers shown rise step by step while before
        // stays as it was.
        var (card, isShowing, isFirst, ringsUntil) = (before.CopyInstance(), false, true, 0.0);
        var groups = _ViewModel.SkillTreeScroll.List;
        // Three notes make three landings of one note each, or a single landing with all three
        // when skipping.
        foreach (var landing in skips ? [taken] : taken.Chunk(1))
        {
            _UpdateChalkGraffit(landing[^1].Step, isReset: false);
            yield return _ViewModel.ShowJumpMotion(_notes[landing[^1].Step], skips);
            // The jump may run while the gains of the landing before are still on view, but new
            // ones must wait until those are gone.
            while (isShowing)
                yield return null;

            foreach (var note in landing)
                groups[note.Step + 1].PlayGetAnimation();
            ringsUntil = GameClock.Time + RingTime;
            // Add raises card as well as summing up. The motion therefore gets a copy made
            // afterwards, which the next landing doesn't change.
            var gains = Add(landing, card);
            // Raised before the motion starts: if that ended at once, raising it afterwards would
            // leave the loops waiting for good.
            isShowing = true;
            (gains.Card, gains.IsFirst, gains.OnComplete) = (card.CopyInstance(), isFirst, () => isShowing = false);
            // Stays true until a landing has brought values, so one that brings none doesn't use
            // up the first showing.
            isFirst &= !gains.HasValues;
            _Linker.ShowExecRecordMotion(gains);
            ViewMono.RefreshAll();
        }
        // Both must be over: gains that vanish early still leave the last notes their 0.6 seconds
        // to ring.
        while (isShowing || GameClock.Time < ringsUntil)
            yield return null;
        _OSEvent.AndroidBackKey.Pop();
        _ViewModel.SpeedUpScreenTap_State = Invisible;
        _Input.Lock = true;
        then();
        ViewMono.RefreshAll();
    }

    /// <summary>Sums up what notes bring, and gives it to the card as it is shown meanwhile.</summary>
    private static SkillTreeEnhanceAnimParam Add(SkillTreeSummaryNotes[] notes, CardDetail card)
    {
        var gains = new SkillTreeEnhanceAnimParam { Card = card };
        foreach (var note in notes)
        {
            // Read before the kind is looked at, so each note needs a prize, even one of a kind
            // that the switch passes over.
            var num = note.Prizes!.ItemNum;
            switch (note.IconType)
            {
                case RecordIconType.Rhythm:
                    (gains.AddRhythmParam, card.RhythmParam) = (gains.AddRhythmParam + num, card.RhythmParam + num);
                    break;
                case RecordIconType.Melody:
                    (gains.AddMelodyParam, card.MelodyParam) = (gains.AddMelodyParam + num, card.MelodyParam + num);
                    break;
                case RecordIconType.Harmony:
                    (gains.AddHarmonyParam, card.HarmonyParam) = (gains.AddHarmonyParam + num, card.HarmonyParam + num);
                    break;
                case RecordIconType.SkillUp:
                    (gains.AddSkillLevel, card.SkillLevel) = (gains.AddSkillLevel + num, card.SkillLevel + num);
                    break;
                // Potential has its own field on the card but is shown as part of the same gain:
                // 50 rhythm and 20 potential rhythm in one landing show 70, while the fields rise
                // by 50 and by 20.
                case RecordIconType.PotentialRhythm:
                    (gains.AddRhythmParam, card.RhythmCardAllPotential) = (gains.AddRhythmParam + num, card.RhythmCardAllPotential + num);
                    break;
                case RecordIconType.PotentialMelody:
                    (gains.AddMelodyParam, card.MelodyCardAllPotential) = (gains.AddMelodyParam + num, card.MelodyCardAllPotential + num);
                    break;
                case RecordIconType.PotentialHarmony:
                    (gains.AddHarmonyParam, card.HarmonyCardAllPotential) = (gains.AddHarmonyParam + num, card.HarmonyCardAllPotential + num);
                    break;
            }
        }
        return gains;
    }
}

public sealed class SkillTreeBlackBoardContentsController : SkillTreeBlackBoardContentsBaseController
{
    protected override int _GetSkillStep(CardDetail card) => card.SkillStep;

    protected override bool _IsExtra() => false;

    /// <summary>
    /// Matches RefreshStudent, which also keeps her off this board once it is full.
    /// </summary>
    protected override void _OnRecordClearComplete() => _ViewModel.SpineCharacterRoot_State = Invisible;
}

public sealed class SkillTreeBlackBoardExtraContentsController : SkillTreeBlackBoardContentsBaseController
{
    /// <summary>
    /// Counted apart from SkillStep, so each board fills on its own.
    /// </summary>
    protected override int _GetSkillStep(CardDetail card) => card.SkillStepEx;

    protected override bool _IsExtra() => true;

    protected override void _BlackBoardAction() => _ViewModel.GarlandContents.IsRefresh = _ViewModel.MagnetContents.IsRefresh = true;

    /// <summary>
    /// She stays on this board when it is full and starts the same cycle of glad and waiting
    /// motions that Appear gives her on a later visit.
    /// </summary>
    protected override void _OnRecordClearComplete() => _StartClearSpineWaitMotion();
}
