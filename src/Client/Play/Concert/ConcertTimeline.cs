using Clubroom.Protocol.Rules;
using Srvn.Timeline;
using static Define.Card;
using static Define.ConcertDefine;
using SkillTableType = Define.CardSkill.SkillTableType;

namespace Clubroom.Client.Play.Concert;

/// <summary>What a concert's scene tells its stage, and the other way round.</summary>
public sealed class ConcertTimelineLinkerModel
{
    public int ConcertId;
    public ConcertContents ApiData = new();

    // What the scene does at the marks of the timeline. Clips go by their numbers.
    public Func<int, int>? GetCutinCharaId;
    public Action<int, CutInType>? OnCutIn;
    public Action<int, float, CutInType>? OnCutinAnim;
    public Action? OnConcertScore;
    public Func<int, CardSkill?>? OnConcertSkill;
    public Action<int, float>? OnConcertSkillAnim;
    public Func<int, ConcertUnisonSkill?>? OnUnisonSkill;
    public Action<float, float>? OnSupportPoint;
    public Action<int, float>? OnUnisonSkillAnim;
    public Action? OnStartPerformance, OnComplete;

    /// <summary>Begins the concert; set as soon as everything is there that it will show.</summary>
    public Action? OnShowScene;

    /// <summary>Goes to the end at once.</summary>
    public Action? OnSkip;
}

public sealed class ConcertTimelineViewModel : ViewModelBase
{
    public PracticeTimelineViewModel ConcertTimeline = new();
}

/// <summary>The stage of a concert, loaded with all that its timeline will show.</summary>
public sealed class ConcertTimelineController : Controller<ConcertTimelineViewModel, ConcertTimelineLinkerModel>
{
    private ConcertTimelineViewModel _ViewModel = null!;
    private ConcertTimelineLinkerModel _Linker = null!;
    private HashSet<string> _PreloadAssetPaths = [];

    protected override void _Action(ConcertTimelineViewModel viewModel, ConcertTimelineLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        _PreloadAssetPaths = _GetPreloadAssetPathList(_Linker.ConcertId, _Linker.ApiData);
        var timeline = _ViewModel.ConcertTimeline = CreateTimeline(_Linker);
        OnActionEnd = Release;
        SrvnTask.Start([done => AssetManager.LoadList(_PreloadAssetPaths, true, done), timeline.Load], () =>
        {
            _Linker.OnShowScene = () => timeline.Play(0, null);
            _Linker.OnSkip = timeline.Skip;
        });
    }

    private static PracticeTimelineViewModel CreateTimeline(ConcertTimelineLinkerModel linker) => new()
    {
        TimelineData =
        [
            new()
            {
                TimelinePath = Rpath.ConcertTimeline(linker.ConcertId),
                CharacterData = CastOf(MasterUtil.Get<MstConcerts>(linker.ConcertId)),
                TeacherData = new() { Gender = linker.ApiData.Gender },
            },
        ],
        ResultRank = (Rank)ConcertUtil.GetResultRank(linker.ConcertId, linker.ApiData.ResultScore),
        GetCutinCharaId = linker.GetCutinCharaId,
        OnCutIn = linker.OnCutIn,
        OnCutinAnim = linker.OnCutinAnim,
        OnUnisonSkill = linker.OnUnisonSkill,
        OnUnisonSkillAnim = linker.OnUnisonSkillAnim,
        OnStartPerformance = linker.OnStartPerformance,
        OnConcertScore = linker.OnConcertScore,
        OnSupportPoint = linker.OnSupportPoint,
        OnConcertSkill = linker.OnConcertSkill,
        OnConcertSkillAnim = linker.OnConcertSkillAnim,
        OnComplete = linker.OnComplete,
        GetConcertCardSkills = () => linker.ApiData.CardSkills,
    };

    /// <summary>The concert has a cast of its own, whoever is in the formation.</summary>
    private static PracticeCharacterModel[] CastOf(MstConcerts concert)
    {
        var musicId = MasterUtil.Get<MstChapters>(concert.mstChapterId).mstMusicId;
        return [.. MasterUtil.GetTable<MstConcertCharacters>().Where(mst => mst.mstConcertId == concert.id).Select((mst, place) => new PracticeCharacterModel
        {
            Order = place + 1,
            CharacterId = mst.mstCharacterId,
            CostumeId = concert.costumeId,
            InstrumentId = MasterUtil.GetFirst<MstCharacterPlayedInstruments>(played => played.mstCharacterId == mst.mstCharacterId && played.mstMusicId == musicId).mstInstrumentId,
        })];
    }

    /// <summary>Everything beside the students on stage that the timeline may show.</summary>
    private static HashSet<string> _GetPreloadAssetPathList(int concertId, ConcertContents data)
    {
        var costumeId = MasterUtil.Get<MstConcerts>(concertId).costumeId;
        MstUnisonSkills[] unisonSkills = [.. data.UnisonSkills.Select(skill => MasterUtil.Find<MstUnisonSkills>(skill.UnisonSkillId)).OfType<MstUnisonSkills>()];
        var cardSkills = Array.ConvertAll(data.CardSkills, skill => Util.CardSkill.GetSkillData(skill.MstCardId));
        HashSet<string> paths =
        [
            Rpath.SpineCharacterCommonAnimation(), Rpath.SpineTeacher(data.Gender), Rpath.SpineConductor(), Rpath.SpineConductorAnimation(),
            .. unisonSkills.Select(skill => Rpath.UnisonSkillEffect(skill.element, skill.animationType)),
            .. unisonSkills.SelectMany(skill => ConcertUtil.GetUnisonSkillCharas(skill.id)).Select(student => Rpath.StandChara(student, costumeId)),
            .. MasterUtil.GetTable<MstConcertCharacters>().Where(student => student.mstConcertId == concertId).SelectMany(student => new[]
            {
                Rpath.ConcertCutin(student.catInCardId, CutInType.Left, SettingType.BeforeOverLimit),
                Rpath.ConcertCutin(student.catInCardId, CutInType.Right, SettingType.BeforeOverLimit),
            }),
            .. cardSkills.Select(Rpath.ConcertSkillEffect),
            .. cardSkills.Select(Rpath.ConcertSkillBuffAllEffect),
            .. data.CardSkills.Select(skill => Rpath.CardThumbnail(skill.MstCardId, 0)),
            Rpath.ConcertStockSkillEffect(SkillTableType.Support), Rpath.ConcertStockSkillEffect(SkillTableType.Unison), Rpath.ConcertAdditionalSkillEffect(),
        ];
        paths.Remove("");
        return paths;
    }

    private void Release()
    {
        _ViewModel.ConcertTimeline.Unload();
        foreach (var path in _PreloadAssetPaths)
            AssetManager.Unload(path);
        _PreloadAssetPaths = [];
    }
}
