using Clubroom.Protocol.Rules;
using Srvn.Timeline;
using static Define.ConcertDefine;
using SkillTableType = Define.CardSkill.SkillTableType;

namespace Clubroom.Client.Play.Concert;

/// <summary>What a concert's scene does at the marks of the timeline on its stage. Clips go by their numbers.</summary>
public abstract class ConcertStageLinkerModel
{
    public int ConcertId;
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
}

public abstract class ConcertStageViewModel : ViewModelBase
{
    public PracticeTimelineViewModel ConcertTimeline = new();
}

/// <summary>The stage of a concert, loaded with all that its timeline will show. Each kind of concert says who stands on it.</summary>
/// <remarks>
/// Stages are made by content/assets.xml and templates/concert.xml; what stands behind the great ones is a row of
/// art/finales.json and a group of art/scenes/special-stage.svg.
/// </remarks>
public abstract class ConcertStageController<T, TLinker> : Controller<T, TLinker> where T : ConcertStageViewModel where TLinker : ConcertStageLinkerModel
{
    private T _ViewModel = null!;
    private HashSet<string> _PreloadAssetPaths = [];

    protected TLinker _Linker { get; private set; } = null!;

    protected abstract ConcertContents Data { get; }

    protected override void _Action(T viewModel, TLinker? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        var timeline = viewModel.ConcertTimeline = CreateTimeline();
        _PreloadAssetPaths = [.. SharedAssets(), .. OwnAssets()];
        _PreloadAssetPaths.Remove("");
        OnActionEnd = Release;
        SrvnTask.Start([done => AssetManager.LoadList(_PreloadAssetPaths, true, done), timeline.Load], () => GetReady(timeline));
    }

    /// <summary>Everything is there: the scene may begin.</summary>
    protected abstract void GetReady(PracticeTimelineViewModel timeline);

    protected abstract PracticeTimelineData Cast();

    protected abstract Rank ResultRank { get; }

    /// <summary>What the timeline may show of those who play, beside their small figures.</summary>
    protected abstract IEnumerable<string> OwnAssets();

    /// <summary>What a student wears who stands up with others.</summary>
    protected abstract int UnisonStandOf(int student);

    protected virtual PracticeTimelineViewModel CreateTimeline() => new()
    {
        TimelineData = [Cast()],
        ResultRank = ResultRank,
        GetCutinCharaId = _Linker.GetCutinCharaId,
        OnCutIn = _Linker.OnCutIn,
        OnCutinAnim = _Linker.OnCutinAnim,
        OnConcertScore = _Linker.OnConcertScore,
        OnConcertSkill = _Linker.OnConcertSkill,
        OnConcertSkillAnim = _Linker.OnConcertSkillAnim,
        OnUnisonSkill = _Linker.OnUnisonSkill,
        OnUnisonSkillAnim = _Linker.OnUnisonSkillAnim,
        OnSupportPoint = _Linker.OnSupportPoint,
        OnStartPerformance = _Linker.OnStartPerformance,
        OnComplete = _Linker.OnComplete,
        GetConcertCardSkills = () => Data.CardSkills,
    };

    private IEnumerable<string> SharedAssets()
    {
        MstUnisonSkills[] unisonSkills = [.. Data.UnisonSkills.Select(skill => MasterUtil.Find<MstUnisonSkills>(skill.UnisonSkillId)).OfType<MstUnisonSkills>()];
        var cardSkills = Array.ConvertAll(Data.CardSkills, skill => Util.CardSkill.GetSkillData(skill.MstCardId));
        return
        [
            Rpath.SpineCharacterCommonAnimation(), Rpath.SpineTeacher(Data.Gender), Rpath.SpineConductor(), Rpath.SpineConductorAnimation(),
            .. unisonSkills.Select(skill => Rpath.UnisonSkillEffect(skill.element, skill.animationType)),
            .. unisonSkills.SelectMany(skill => ConcertUtil.GetUnisonSkillCharas(skill.id)).Select(student => Rpath.StandChara(student, UnisonStandOf(student))),
            .. cardSkills.Select(Rpath.ConcertSkillEffect),
            .. cardSkills.Select(Rpath.ConcertSkillBuffAllEffect),
            .. Data.CardSkills.Select(skill => Rpath.CardThumbnail(skill.MstCardId, 0)),
            Rpath.ConcertStockSkillEffect(SkillTableType.Support), Rpath.ConcertStockSkillEffect(SkillTableType.Unison), Rpath.ConcertAdditionalSkillEffect(),
        ];
    }

    private void Release()
    {
        _ViewModel.ConcertTimeline.Unload();
        foreach (var path in _PreloadAssetPaths)
            AssetManager.Unload(path);
        _PreloadAssetPaths = [];
    }
}
