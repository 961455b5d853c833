using Clubroom.Protocol.Paths;
using Clubroom.Protocol.Rules;
using Srvn.Timeline;
using static Define.Card;
using static Define.ConcertDefine;
using static Define.Event;
using static Define.Stage;
using SkillTableType = Define.CardSkill.SkillTableType;

namespace Clubroom.Client.Play.Concert;

/// <summary>What the scene of an event's concert tells its stage, and the other way round.</summary>
public sealed class EventConcertTimelineLinkerModel
{
    public int ConcertId, EventId;
    public EventTypes EventType = EventTypes.RaidEvent;
    public ConcertType EventConcertType;
    public EventConcertContents ApiData = new ConcertEventPlayContents();

    // What the scene does at the marks of the timeline. Clips go by their numbers.
    public Func<int, int>? GetCutinCharaId;
    public Action<int, CutInType>? OnCutIn;
    public Action<int, float, CutInType>? OnCutinAnim;
    public Action? OnConcertScore;
    public Func<int, CardSkill?>? OnConcertSkill;
    public Action<int, float>? OnConcertSkillAnim;
    public Func<int, ConcertUnisonSkill?>? OnUnisonSkill;
    public Action<int, float>? OnUnisonSkillAnim;
    public Action<float, float>? OnSupportPoint;
    public Action? OnStartPerformance, OnComplete;

    /// <summary>Answers whether motivation or an item has helped and is to be shown.</summary>
    public Func<LogType, bool>? OnTicketEventBoost;

    public Item? UseBoostItem;
    public int MotivationLevel;

    /// <summary>What an anniversary's students play depends on both.</summary>
    public int EventPoint, MusicId;

    /// <summary>Called as soon as everything is there that the concert will show.</summary>
    public Action? OnLoaded;

    // Set by the stage.
    public Action? PlayTimeline, SkipTimeline, ActionEnd;
}

public sealed class EventConcertTimelineViewModel : ViewModelBase
{
    public PracticeTimelineViewModel ConcertTimeline = new();
}

/// <summary>The stage of an event's concert: the formation's students and others of the event, in the clothes of their cards.</summary>
public class EventConcertTimelineController : Controller<EventConcertTimelineViewModel, EventConcertTimelineLinkerModel>
{
    private EventConcertTimelineViewModel _ViewModel = null!;
    private EventConcertTimelineLinkerModel _Linker = null!;
    private HashSet<string> PreloadAssetPaths = [];

    /// <summary>The answer's cut-ins, the best card first: it says what its student wears.</summary>
    private EventConcertCutin[] _cutIns = [];

    protected override void _Action(EventConcertTimelineViewModel viewModel, EventConcertTimelineLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        _cutIns = [.. args!.ApiData.Cutins.OrderByDescending(cutIn => cutIn.CardScore)];
        var timeline = viewModel.ConcertTimeline = CreateTimeline(args);
        (args.PlayTimeline, args.SkipTimeline, args.ActionEnd) = (() => timeline.Play(0, null), timeline.Skip, _ActionEnd);
        OnActionEnd = Release;
        PreloadAssetPaths = GetPreloadAssetPaths();
        SrvnTask.Start([done => AssetManager.LoadList(PreloadAssetPaths, true, done), timeline.Load], () => args.OnLoaded?.Invoke());
        ViewMono.RefreshAll();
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

    /// <summary>Whether the teacher is dressed for the high point of the event.</summary>
    protected virtual bool IsSpecialStage => (ConcertStageType)Concert.stageType is ConcertStageType.Special;

    protected EventConcertTimelineLinkerModel Linker => _Linker;

    protected MstEventStageCharacters StageCharacter(int student) =>
        MasterUtil.GetFirst<MstEventStageCharacters>(mst => mst.eventId == _Linker.EventId && mst.mstCharacterId == student);

    private MstEventConcerts Concert => MasterUtil.Get<MstEventConcerts>(_Linker.ConcertId);

    private PracticeTimelineViewModel CreateTimeline(EventConcertTimelineLinkerModel linker) => new()
    {
        TimelineData =
        [
            new()
            {
                TimelinePath = TimelinePath(linker.ApiData.Characters.Length, Concert.stageType),
                CharacterData = Array.ConvertAll(linker.ApiData.Characters, Performer),
                TeacherData = new() { Gender = linker.ApiData.Gender, ConductorAssetId = TeacherAsset(IsSpecialStage) },
            },
        ],
        EventType = PracticeTimeline.EventTypeState.Event,
        ResultRank = (Rank)Concert.RankOf(linker.EventType, linker.ApiData.ConcertLevel, linker.ApiData.ResultScore),
        Difficulty = linker.EventConcertType,
        GetCutinCharaId = linker.GetCutinCharaId,
        OnTicketEventBoost = linker.OnTicketEventBoost,
        OnCutIn = linker.OnCutIn,
        OnCutinAnim = linker.OnCutinAnim,
        OnConcertScore = linker.OnConcertScore,
        OnConcertSkill = linker.OnConcertSkill,
        OnConcertSkillAnim = linker.OnConcertSkillAnim,
        OnUnisonSkill = linker.OnUnisonSkill,
        OnUnisonSkillAnim = linker.OnUnisonSkillAnim,
        OnSupportPoint = linker.OnSupportPoint,
        OnStartPerformance = linker.OnStartPerformance,
        OnComplete = linker.OnComplete,
        GetConcertCardSkills = () => linker.ApiData.CardSkills,
    };

    private PracticeCharacterModel Performer(EventConcertChara student) => new()
    {
        Order = student.PositionId,
        CharacterId = student.MstCharaId,
        // There is no picture of somebody without clothes of her own.
        CostumeId = Math.Max(CostumeOf(student), 1),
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

    /// <summary>Everything beside the students on stage that the timeline may show.</summary>
    private HashSet<string> GetPreloadAssetPaths()
    {
        var data = _Linker.ApiData;
        MstUnisonSkills[] unisonSkills = [.. data.UnisonSkills.Select(skill => MasterUtil.Find<MstUnisonSkills>(skill.UnisonSkillId)).OfType<MstUnisonSkills>()];
        var cardSkills = Array.ConvertAll(data.CardSkills, skill => Util.CardSkill.GetSkillData(skill.MstCardId));
        var stands = UnisonSkillContentController.StandsOf(data.Cutins);
        HashSet<string> paths =
        [
            Rpath.SpineCharacterCommonAnimation(), Rpath.SpineTeacher(data.Gender), Rpath.SpineConductor(), Rpath.SpineConductorAnimation(),
            .. unisonSkills.Select(skill => Rpath.UnisonSkillEffect(skill.element, skill.animationType)),
            .. unisonSkills.SelectMany(skill => ConcertUtil.GetUnisonSkillCharas(skill.id)).Select(student => Rpath.StandChara(student, stands.GetValueOrDefault(student, 1))),
            .. data.Cutins.SelectMany(cutIn => (ConcertStageType)Concert.stageType is ConcertStageType.Special ? [EventConcertCutInController.StandOf(cutIn)] : new[]
            {
                Rpath.ConcertCutin(cutIn.CutinCardId, CutInType.Left, (SettingType)cutIn.SettingIllustType),
                Rpath.ConcertCutin(cutIn.CutinCardId, CutInType.Right, (SettingType)cutIn.SettingIllustType),
            }),
            .. cardSkills.Select(Rpath.ConcertSkillEffect),
            .. cardSkills.Select(Rpath.ConcertSkillBuffAllEffect),
            .. data.CardSkills.Select(skill => Rpath.CardThumbnail(skill.MstCardId, 0)),
            Rpath.ConcertStockSkillEffect(SkillTableType.Support), Rpath.ConcertStockSkillEffect(SkillTableType.Unison), Rpath.ConcertAdditionalSkillEffect(),
            Rpath.ConcertBoostEffect(LogType.Motivation), Rpath.ConcertBoostEffect(LogType.BoostItem),
            _Linker.MotivationLevel > 0 ? Rpath.EventMotivationIcon(_Linker.EventId, _Linker.MotivationLevel) : "",
            _Linker.UseBoostItem is { } item ? Rpath.ItemThumbnail(item.ItemId, item.ItemType) : "",
        ];
        paths.Remove("");
        return paths;
    }

    private void Release()
    {
        _ViewModel.ConcertTimeline.Unload();
        foreach (var path in PreloadAssetPaths)
            AssetManager.Unload(path);
        PreloadAssetPaths = [];
    }
}

/// <summary>The stage of an anniversary, where the whole club plays a music of its own.</summary>
public sealed class AnnivConcertTimelineController : EventConcertTimelineController
{
    protected override bool IsSpecialStage => true;

    protected override string TimelinePath(int students, int stageType) => Rpath.AnnivEventConcertTimeline(Linker.EventId, students, stageType);

    protected override int CostumeOf(EventConcertChara student) => StageCharacter(student.MstCharaId).costumeId;

    protected override int InstrumentOf(int student) => EventInstruments.OfAnniversary(student, Linker.MusicId, Linker.EventPoint);
}
