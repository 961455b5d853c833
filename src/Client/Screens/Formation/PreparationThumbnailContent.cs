/*
 * Fills the preview of a waiting stage with either the students who practise there or a concert's
 * best rank and performers. The controller's _Action keeps the linker, picks the background and
 * branches on the stage type; a concert with an event id goes on to the choices, the difficulty
 * and the time left. Two fields remember what was drawn last, so _Action can run again on the same
 * view model, for another formation say, without restarting figures that stay the same. Numbered
 * slots are reached through the string indexer, so member names must match the names composed in
 * the loops.
 */
using Clubroom.Client.Play;
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Stages;
using Clubroom.Protocol.Rules;
using static Define.Card;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

public sealed class PreparationThumbnailContentLinkerModel
{
    public PreparationApiData ApiData = new();
    /// <summary>
    /// Has to be set before _Action runs, which reads Stage.Place straight away; null! only quiets
    /// the compiler.
    /// </summary>
    internal PreparationStage Stage = null!;

    /// <summary>The formation that is shown, from 0.</summary>
    public int FormationIndex;

    /// <summary>How long a concert still waits that has appeared; none for all others.</summary>
    public Func<int>? GetRemainTimeSeconds;

    /// <summary>Told what the player chooses for an event's concert.</summary>
    public Action<int>? SetLevel, SetElement;
}

public sealed class PreparationThumbnailContentViewModel : ViewModelBase
{
    public Asset? StageThumbnail;
    public ViewState RankS_State = ViewState.Invisible, RankA_State = ViewState.Invisible, RankB_State = ViewState.Invisible, RankC_State = ViewState.Invisible;
    public PreparationCharacterContentViewModel CharacterContent01 = new(), CharacterContent02 = new(), CharacterContent03 = new();
    public ViewState CharacterContent01_State = ViewState.Invisible, CharacterContent02_State = ViewState.Invisible, CharacterContent03_State = ViewState.Invisible;

    /// <summary>What the students of the stage say, or what is said without any.</summary>
    public ViewState CharacterLabel = ViewState.Invisible, NoCharacterLabel = ViewState.Invisible;

    // Who waits for a concert: whoever will stand in the middle is in front, and says so.
    public SpineViewModel Performer01 = new(), Performer02 = new(), Performer03 = new();
    public ViewState Performer01_State = ViewState.Invisible, Performer02_State = ViewState.Invisible, Performer03_State = ViewState.Invisible;
    public string PerformerSerifLabel = "";
    public ViewState PerformerSerif_State = ViewState.Invisible;

    /// <summary>In a concert of a chapter others play than those of the formation.</summary>
    public ViewState CastNote_State = ViewState.Invisible;

    // What only the concerts of events have.
    public SelectLevelAndElementContentViewModel SelectLevelAndElementContent = new();
    public ViewState SelectLevelAndElementContent_State = ViewState.Invisible;

    /// <summary>How hard a concert is that can be chosen, and one that has appeared in a raid.</summary>
    public ConcertDifficultIconViewModel ConcertDifficultTop = new(), ConcertDifficultUnder = new();

    /// <summary>The level of a concert that has only one, unless the sign says it.</summary>
    public string ConcertLevelLabel = "";

    public ViewState RemaindTime_State = ViewState.Invisible;
    public string RemaindTimeLabel = "";
}

/// <summary>A student who waits on the stage, and how near her next short talk is.</summary>
public sealed class PreparationCharacterContentViewModel : ViewModelBase
{
    /// <summary>
    /// Rhythm, melody and harmony, in the order in which AttributeIcons.Of returns them.
    /// </summary>
    public ViewState Icon01, Icon02, Icon03;
    public ViewState CurrentLevel_State, CurrentLevelIsMax_State = ViewState.Invisible;
    public SpineViewModel SpineCharacter = new();
    public ViewState MiniTalkIcon_State;
    public RvbMeterViewModel MiniTalkMeter = new();
    public ViewState MiniTalkMeter_State;
}

/// <summary>The stage as it waits: its place with those who will play there, or the best rank of a chapter's concert.</summary>
public sealed class PreparationThumbnailContentController : Controller<PreparationThumbnailContentViewModel, PreparationThumbnailContentLinkerModel>
{
    /// <summary>
    /// Bounds both loops over the numbered members. A higher number needs further CharacterContent
    /// and Performer members, each with its _State.
    /// </summary>
    private const int Slots = 3;

    private PreparationThumbnailContentLinkerModel _Linker = null!;
    /// <summary>
    /// Compared by reference, so a change among the students shows only when a new array is handed
    /// over. It starts empty, which fits a view model whose slots all start invisible.
    /// </summary>
    private StageCharacter[] _shown = [];
    /// <summary>
    /// Compared by value, element by element, because WaitingPerformer.Of builds a new array on
    /// each call and a reference would never match.
    /// </summary>
    private WaitingPerformer[] _performers = [];

    protected override void _Action(PreparationThumbnailContentViewModel viewModel, PreparationThumbnailContentLinkerModel? args)
    {
        _Linker = args!;
        var place = _Linker.Stage.Place.backgroundId;
        // The anniversary picture depends on the music as well as the place, so without a music id
        // (0) even an anniversary stage gets the plain picture.
        viewModel.StageThumbnail = _Linker.ApiData.MusicId != 0 && _Linker.Stage.IsAnniversary
            ? Rpath.StagePreparationThumbnailForAnniversary(place, _Linker.ApiData.MusicId)
            : Rpath.StagePreparationThumbnail(place);
        if (_Linker.Stage.Type == StageType.Practice)
            _SetPractice(viewModel);
        else
            _SetConcert(viewModel);
    }

    private void _SetPractice(PreparationThumbnailContentViewModel viewModel)
    {
        var students = _Linker.ApiData.StageCharacters;
        viewModel.CharacterLabel = ViewStateUtil.IsVisible(students.Length > 0);
        viewModel.NoCharacterLabel = ViewStateUtil.IsVisible(students.Length == 0);
        // Another formation changes nothing here: the figures go on moving.
        if (students == _shown)
            return;
        _shown = students;
        // Sorting by id ties the slots to the students and not to the order of the array: ids 12
        // and 5 put 5 into slot 01 and 12 into slot 02, while slot 03 is hidden. Students beyond
        // the third aren't drawn.
        StageCharacter[] inOrder = [.. students.OrderBy(student => student.CharacterId)];
        for (var i = 0; i < Slots; i++)
        {
            viewModel[$"CharacterContent{i + 1:00}_State"] = ViewStateUtil.IsVisible(i < inOrder.Length);
            // A free slot is only hidden; its content stays as it was, since nobody sees it.
            if (i < inOrder.Length)
                viewModel[$"CharacterContent{i + 1:00}"] = Describe(inOrder[i]);
        }
    }

    /// <summary>
    /// Finds the student's row for this chapter and event type first, because two things hang on
    /// it: the skill row that gives her attribute, and the stories whose needNum values mark the
    /// meter.
    /// </summary>
    private PreparationCharacterContentViewModel Describe(StageCharacter student)
    {
        var chapter = _Linker.Stage.Chapter;
        var place = MstStageCharacterCompatible.GetMstPracticeStageCharacter(chapter.id, student.CharacterId, _Linker.Stage.EventType);
        var (rhythm, melody, harmony) = AttributeIcons.Of((AttributeType)MasterUtil.Get<MstStageCharacterSkills>(place.mstStageCharacterSkillId).element);
        // The leading 0 is the meter's start and also keeps Max below from throwing when no story
        // matches. Stories with needNum 10 and 30 give 0, 10, 30; a student without stories gets
        // just 0.
        int[] steps =
        [
            0, .. MasterUtil.GetTable<MstStageCharacterStories>()
                .Where(mst => student.HasStageCharacterStory && mst.mstStageCharacterId == place.id && mst.mstChapterId == chapter.id)
                .Select(mst => mst.needNum),
        ];
        // With steps 0, 10, 30 a proficiency of 12 leaves a talk to come, while 30 is enough for
        // all. Without stories the highest step is 0 and this comes out true as well, which is why
        // both level states below also ask for HasStageCharacterStory.
        var hasHeardAll = steps.Max() <= student.ProficiencyNum;
        return new()
        {
            Icon01 = rhythm,
            Icon02 = melody,
            Icon03 = harmony,
            SpineCharacter = Figure(student, chapter),
            MiniTalkIcon_State = ViewStateUtil.IsVisible(student.HasStageCharacterStory),
            MiniTalkMeter_State = ViewStateUtil.IsVisible(student.HasStageCharacterStory),
            MiniTalkMeter = student.HasStageCharacterStory ? new() { Size = [.. steps], InitValue = student.ProficiencyNum } : new(),
            CurrentLevel_State = ViewStateUtil.IsVisible(student.HasStageCharacterStory && !hasHeardAll),
            CurrentLevelIsMax_State = ViewStateUtil.IsVisible(student.HasStageCharacterStory && hasHeardAll),
        };
    }

    private SpineViewModel Figure(StageCharacter student, MstChapterCompatible chapter)
    {
        // Outside events she holds what she plays in the chapter's music, which needs a row for
        // that student and music. In an event her own instrument from MstCharacters is taken, and
        // the music isn't asked.
        var instrument = _Linker.Stage.EventType is EventTypes.None
            ? MasterUtil.GetFirst<MstCharacterPlayedInstruments>(mst => mst.mstCharacterId == student.CharacterId && mst.mstMusicId == chapter.mstMusicId).mstInstrumentId
            : MasterUtil.Get<MstCharacters>(student.CharacterId).instrumentId;
        // The costume's atlas is found by the instrument's imageId, not by its id, hence the
        // further lookup in MstInstruments.
        return new()
        {
            AtlasPathList = [Rpath.SpineCostumeSet(student.CharacterId, student.CostumeId, MasterUtil.Get<MstInstruments>(instrument).imageId)],
            AnimationPathList = [Rpath.SpineCharacterAnimation(student.CharacterId), Rpath.SpineCharacterCommonAnimation()],
            AnimModel = new SpineAnimModel().Add("chara_wait_L", isLoop: true),
        };
    }

    private void _SetConcert(PreparationThumbnailContentViewModel viewModel)
    {
        // Ranks count upwards from C: 1 is C, 2 is B, 3 is A and 4 is S. At most one sign shows,
        // and rank 0 matches none of them.
        ViewState[] ranks = [.. Enumerable.Range(1, 4).Select(rank => ViewStateUtil.IsVisible(rank == _Linker.ApiData.Rank))];
        (viewModel.RankC_State, viewModel.RankB_State, viewModel.RankA_State, viewModel.RankS_State) = (ranks[0], ranks[1], ranks[2], ranks[3]);
        viewModel.CastNote_State = ViewStateUtil.IsVisible(_Linker.Stage.EventId == 0);
        // Rank 0 leaves the place without a sign, and only then are the performers drawn.
        if (_Linker.ApiData.Rank == 0)
            ShowPerformers(viewModel);
        if (_Linker.Stage.EventId == 0)
            return;
        // From here on the concert belongs to an event; a chapter's concert has returned above and
        // keeps these parts as they were.
        ShowChoices(viewModel);
        ShowDifficulty(viewModel);
        ShowTimeLeft(viewModel);
    }

    private void ShowPerformers(PreparationThumbnailContentViewModel viewModel)
    {
        // The formation is read even for a chapter's concert, where the concert's own cast then
        // takes the team's place. FormationIndex must therefore be in range and CardFormations set
        // in both cases.
        var performers = WaitingPerformer.Of(_Linker.Stage, _Linker.ApiData.FormationDataArray[_Linker.FormationIndex].CardFormations!.CardDetails);
        // Records are equal when student, costume, instrument and middle place are, so changing to
        // a formation that puts the same figures on the stage lets their animations run on.
        if (performers.SequenceEqual(_performers))
            return;
        _performers = performers;
        for (var i = 0; i < Slots; i++)
        {
            viewModel[$"Performer{i + 1:00}_State"] = ViewStateUtil.IsVisible(i < performers.Length);
            // WaitingPerformer.Of sorts whoever has the middle place to the front, so index 0 is
            // the one who gets the happy animation.
            if (i < performers.Length)
                viewModel[$"Performer{i + 1:00}"] = Figure(performers[i], isInFront: i == 0);
        }
        // The line is empty unless the first performer has the middle place. On a small stage,
        // where the middle is place 3, a team of two has nobody there, so the bubble is hidden;
        // the same goes for an empty team.
        viewModel.PerformerSerifLabel = performers.FirstOrDefault()?.Line ?? "";
        viewModel.PerformerSerif_State = ViewStateUtil.IsVisible(viewModel.PerformerSerifLabel != "");
    }

    /// <summary>
    /// The performer already carries the picture number of her instrument, so unlike the figure for
    /// practice this needs no master data.
    /// </summary>
    private static SpineViewModel Figure(WaitingPerformer performer, bool isInFront) => new()
    {
        AtlasPathList = [Rpath.SpineCostumeSet(performer.Student, performer.Costume, performer.Instrument)],
        AnimationPathList = [Rpath.SpineInstrumentAnimation(performer.Instrument), Rpath.SpineCharacterAnimation(performer.Student), Rpath.SpineCharacterCommonAnimation()],
        AnimModel = new SpineAnimModel().Add(isInFront ? SpineAnimationDefine.COMMON_HAPPY_L : SpineAnimationDefine.PLAY_STAND_L_01, isLoop: true),
    };

    /// <summary>Level and attribute, as far as they can be chosen.</summary>
    private void ShowChoices(PreparationThumbnailContentViewModel viewModel)
    {
        var (stage, data, choices) = (_Linker.Stage, _Linker.ApiData, viewModel.SelectLevelAndElementContent);
        // The button actions below capture these copies. Each tap counts from the level and
        // element of this run, so a second plus asks for the same level again until _Action has
        // run with the new stage.
        var (level, element) = (stage.Level, (int)stage.Element);
        // Concerts that take tickets go up to the number of levels listed for their chapter, the
        // others up to the highest level released for the player.
        var highest = stage.TakesTickets ? EventRules.TicketConcertLevels(stage.Chapter.id).Length : data.ReleaseProductionConcertMaxLevel;
        viewModel.SelectLevelAndElementContent_State = ViewState.Normal;
        (choices.SelectAlignmentIcon01, choices.SelectAlignmentIcon02, choices.SelectAlignmentIcon03) = AttributeIcons.Of(stage.Element);
        // Only concerts that take tickets let the attribute change. The arrows go round through 1
        // to 3: left from 1 asks for 3, and right from 3 asks for 1.
        choices.ChangeElementArrowButtonContent_State = ViewStateUtil.IsVisible(stage.TakesTickets);
        (choices.ButtonChangeElementLeft, choices.ButtonChangeElementRight) = (() => _Linker.SetElement?.Invoke(element > 1 ? element - 1 : 3), () => _Linker.SetElement?.Invoke(element < 3 ? element + 1 : 1));

        choices.LevelContent_State = ViewStateUtil.IsVisible(!stage.HasFixedLevel);
        choices.SelectLevelLabel = $"Lv{level}";
        (choices.ButtonPlusLevel.HoldTapAction, choices.ButtonMinusLevel.HoldTapAction) = (() => _Linker.SetLevel?.Invoke(Math.Min(highest, level + 1)), () => _Linker.SetLevel?.Invoke(Math.Max(1, level - 1)));
        // The actions clamp too: with 5 as the highest level, plus is disabled at 5 and its action
        // would still ask for Min(5, 6) = 5.
        choices.ButtonPlusLevel_State = ViewStateUtil.IsEnable(level < highest);
        choices.ButtonMinusLevel_State = ViewStateUtil.IsEnable(level > 1);
    }

    private void ShowDifficulty(PreparationThumbnailContentViewModel viewModel)
    {
        // Only concerts of events come here, and their Concert must be set.
        var (stage, type) = (_Linker.Stage, _Linker.Stage.Concert!.concertType);
        if (stage.EventType is EventTypes.RaidEvent)
            viewModel.ConcertDifficultUnder.SetState(type, 0, dontShowLevel: false);
        else
            viewModel.ConcertDifficultTop.SetState(type, stage.Level, dontShowLevel: false);
        // Asked after SetState, since the upper sign decides whether the level still has to be
        // written. A fixed level 7 that the sign doesn't tell gives "Lv7"; a level that can be
        // chosen already stands between the plus and minus buttons.
        viewModel.ConcertLevelLabel = stage.HasFixedLevel && type is not ConcertType.Scenario && !viewModel.ConcertDifficultTop.TellsLevel ? $"Lv{stage.Level}" : "";
    }

    private void ShowTimeLeft(PreparationThumbnailContentViewModel viewModel)
    {
        // Whether the function is there decides, not the time it returns, so a concert with 0
        // seconds left still shows its label.
        viewModel.RemaindTime_State = ViewStateUtil.IsVisible(_Linker.GetRemainTimeSeconds is not null);
        if (_Linker.GetRemainTimeSeconds is null)
            return;
        // Written once at once, so the label needn't wait for the timer's first tick.
        viewModel.RemaindTimeLabel = Util.String.SecondToHourMinuteSecond(_Linker.GetRemainTimeSeconds());
        // The timer reads _Linker anew at each tick, and a later _Action may have put one there
        // without the function; the time then falls back to 0 instead of throwing.
        _Timer = TimerModel.EverySecond(() => viewModel.RemaindTimeLabel = Util.String.SecondToHourMinuteSecond(_Linker.GetRemainTimeSeconds?.Invoke() ?? 0));
    }
}
