using Clubroom.Protocol.Rules;
using Srvn.Timeline;
using static Define.Card;
using static Define.ConcertDefine;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Client.Play.Concert;

/// <summary>What the scene of an event's concert tells its stage, and the other way round.</summary>
public sealed class EventConcertTimelineLinkerModel : ConcertStageLinkerModel
{
    public int EventId;
    public EventTypes EventType = EventTypes.RaidEvent;
    public ConcertType EventConcertType;
    public EventConcertContents ApiData = new ConcertEventPlayContents();

    /// <summary>Answers whether motivation or an item has helped and is to be shown.</summary>
    public Func<LogType, bool>? OnTicketEventBoost;

    public Item? UseBoostItem;
    public int MotivationLevel;

    /// <summary>What an anniversary's students play depends on both.</summary>
    public int EventPoint, MusicId;

    /// <summary>Called as soon as everything is there that the concert will show.</summary>
    public Action? OnLoaded;

    /// <summary>Whether there is something to cheer about.</summary>
    public bool IsClear;

    // Set by the stage.
    public Action? PlayTimeline, SkipTimeline, ActionEnd;

    /// <summary>Leaves only the formation's students on the stage, beside the place of the result.</summary>
    public Action<Action>? CurtainCall;
}

public sealed class EventConcertTimelineViewModel : ConcertStageViewModel;

/// <summary>The stage of an event's concert: the formation's students and others of the event, in the clothes of their cards.</summary>
public class EventConcertTimelineController : ConcertStageController<EventConcertTimelineViewModel, EventConcertTimelineLinkerModel>
{
    /// <summary>The answer's cut-ins, the best card first: it says what its student wears.</summary>
    private EventConcertCutin[] _cutIns = [];

    private Dictionary<int, int> _stands = [];

    protected override ConcertContents Data => _Linker.ApiData;

    protected override Rank ResultRank => (Rank)Concert.RankOf(_Linker.EventType, _Linker.ApiData.ConcertLevel, _Linker.ApiData.ResultScore);

    protected override void _Action(EventConcertTimelineViewModel viewModel, EventConcertTimelineLinkerModel? args)
    {
        _cutIns = [.. args!.ApiData.Cutins.OrderByDescending(cutIn => cutIn.CardScore)];
        _stands = UnisonSkillContentController.StandsOf(args.ApiData.Cutins);
        base._Action(viewModel, args);
        args.ActionEnd = _ActionEnd;
    }

    protected override void GetReady(PracticeTimelineViewModel timeline)
    {
        (_Linker.PlayTimeline, _Linker.SkipTimeline) = (() => timeline.Play(0, null), timeline.Skip);
        _Linker.CurtainCall = onComplete => timeline.Play(1, onComplete);
        _Linker.OnLoaded?.Invoke();
    }

    protected virtual string TimelinePath(int students, int stageType) => IEventAssetPathFactory.CreateEvent(_Linker.EventId).GetEventConcertTimelinePath(students, stageType);

    protected virtual int CostumeOf(EventConcertChara student)
    {
        if (student.IsStageChara)
            return MasterUtil.Get<MstCards>(StageCharacter(student.MstCharaId).mstCardId).afterSdCostumeId;
        var card = _cutIns.Select(cutIn => (Card: MasterUtil.Get<MstCards>(cutIn.CutinCardId), IsAfter: cutIn.SettingCostumeType != 0))
            .FirstOrDefault(cutIn => cutIn.Card.mstCharacterId == student.MstCharaId);
        return card.Card is null ? 0 : card.IsAfter ? card.Card.afterSdCostumeId : card.Card.beforeSdCostumeId;
    }

    protected virtual int InstrumentOf(int student) =>
        EventInstruments.Of(student, Concert.mstEventChapterId, _Linker.EventType, _Linker.ApiData.Progress) ?? throw new KeyNotFoundException($"Nothing says what {student} plays in event {_Linker.EventId}.");

    /// <summary>Whether everybody is dressed for the high point of the event.</summary>
    protected virtual bool IsSpecialStage => (ConcertStageType)Concert.stageType is ConcertStageType.Special;

    protected MstEventStageCharacters StageCharacter(int student) =>
        MasterUtil.GetFirst<MstEventStageCharacters>(mst => mst.eventId == _Linker.EventId && mst.mstCharacterId == student);

    private MstEventConcerts Concert => MasterUtil.Get<MstEventConcerts>(_Linker.ConcertId);

    protected override PracticeTimelineViewModel CreateTimeline()
    {
        var timeline = base.CreateTimeline();
        (timeline.EventType, timeline.Difficulty, timeline.OnTicketEventBoost) = (PracticeTimeline.EventTypeState.Event, _Linker.EventConcertType, _Linker.OnTicketEventBoost);
        var curtainCall = Cast();
        curtainCall.TimelinePath = Rpath.CurtainCallTimeline(_Linker.ApiData.Characters.Length, _Linker.IsClear);
        timeline.TimelineData = [.. timeline.TimelineData, curtainCall];
        return timeline;
    }

    protected override PracticeTimelineData Cast() => new()
    {
        TimelinePath = TimelinePath(_Linker.ApiData.Characters.Length, Concert.stageType),
        CharacterData = Array.ConvertAll(_Linker.ApiData.Characters, Performer),
        TeacherData = new() { Gender = _Linker.ApiData.Gender, ConductorAssetId = TeacherAsset(IsSpecialStage) },
    };

    protected override IEnumerable<string> OwnAssets() =>
    [
        .. _cutIns.SelectMany(cutIn => IsSpecialStage ? [EventConcertCutInController.StandOf(cutIn)] : new[]
        {
            Rpath.ConcertCutin(cutIn.CutinCardId, CutInType.Left, (SettingType)cutIn.SettingIllustType),
            Rpath.ConcertCutin(cutIn.CutinCardId, CutInType.Right, (SettingType)cutIn.SettingIllustType),
        }),
        Rpath.ConcertBoostEffect(LogType.Motivation), Rpath.ConcertBoostEffect(LogType.BoostItem),
        _Linker.MotivationLevel > 0 ? Rpath.EventMotivationIcon(_Linker.EventId, _Linker.MotivationLevel) : "",
        _Linker.UseBoostItem is { } item ? Rpath.ItemThumbnail(item.ItemId, item.ItemType) : "",
    ];

    protected override int UnisonStandOf(int student) => IsSpecialStage ? Define.Character.STAGE_COSTUME : _stands.GetValueOrDefault(student, 1);

    private PracticeCharacterModel Performer(EventConcertChara student) => new()
    {
        Order = student.PositionId,
        CharacterId = student.MstCharaId,
        // Nobody is without clothes, and nobody comes to the high point of an event in her uniform.
        CostumeId = Math.Max(CostumeOf(student), IsSpecialStage ? Define.Character.STAGE_COSTUME : Define.Character.SCHOOL_UNIFORM),
        InstrumentId = InstrumentOf(student.MstCharaId),
        ConductorAssetId = student.IsConductor
            ? MasterUtil.GetFirst<MstEventConductors>(mst => mst.eventId == _Linker.EventId && mst.mstCharacterId == student.MstCharaId).conductorAssetId
            : 0,
    };

    /// <summary>What the teacher wears in this event; 0 for what he or she always wears.</summary>
    private int TeacherAsset(bool isSpecial)
    {
        var mst = MasterUtil.GetFirst<MstEventConductors>(mst => mst.eventId == _Linker.EventId);
        var isMan = _Linker.ApiData.Gender == 0;
        return isSpecial ? isMan ? mst.spConcertManAssetId : mst.spConcertWomanAssetId
            : isMan ? mst.normalConcertManAssetId : mst.normalConcertWomanAssetId;
    }
}

/// <summary>The stage of an anniversary, where the whole club plays a music of its own.</summary>
public sealed class AnnivConcertTimelineController : EventConcertTimelineController
{
    protected override bool IsSpecialStage => true;

    protected override string TimelinePath(int students, int stageType) => Rpath.AnnivEventConcertTimeline(_Linker.EventId, students, stageType);

    protected override int CostumeOf(EventConcertChara student) => StageCharacter(student.MstCharaId).costumeId;

    protected override int InstrumentOf(int student) => EventInstruments.OfAnniversary(student, _Linker.MusicId, _Linker.EventPoint);
}
