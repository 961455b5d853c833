using Clubroom.Client.Media.Animation;
using Clubroom.Client.Play.Results;
using Clubroom.Client.Screens.Analytics;
using Clubroom.Client.Screens.Stages;
using Clubroom.Client.Screens.Stories;
using Clubroom.Engine.Window;
using Clubroom.Protocol.Rules;
using static Define.ConcertDefine;

namespace Clubroom.Client.Play.Concert;

public sealed class ConcertViewModel : ViewModelBase
{
    public ConcertTimelineController TimelineContent = new();
    public ConcertCutInController LeftCutIn = new(), RightCutIn = new();

    public TapAction? GUIRootSkipButton;
    public ViewState GUIRootSkipButton_State;

    public UnisonSkillContentController UnisonSkill01 = new(), UnisonSkill02 = new();
    public ViewState UnisonSkill01_State = ViewState.Invisible, UnisonSkill02_State = ViewState.Invisible;
    public ConcertSkillContentController SkillContent = new();
    public ConcertScoreContentController ScoreContent = new();

    public ConcertResultScoreController ResultScore = new();
    public ViewState ResultScore_State = ViewState.Invisible;
    public ConcertResultAchiveController Achive = new();
    public ViewState Achive_State = ViewState.Invisible;

    public TapAction? ScreenTapNext;
    public ViewState ScreenTapNext_State = ViewState.Invisible;

    /// <summary>In the end a button says how to go on.</summary>
    public ViewState ScreenTapMark_State;
    public TapAction? NextButton;
    public ViewState NextButton_State = ViewState.Invisible;

    public DefaultPopupContoroller PresentReceiveOverflowPopup = new();
    public ReleaseStagePopupController ReleaseStagePopup = new();
    public StoryReleasePopupController MainStoryReleasePopup = new();
    public HelpPopupController HelpPopup = new();
    public ViewState Help_State = ViewState.Invisible;
    public TapAction? HelpButton;

    /// <summary>Below the second best rank there is more to learn.</summary>
    public ViewState HelpLabel_State;

    /// <summary>Shows a cut-in's animation at a time; set by the view.</summary>
    public Action<float, CutInType>? CutInAction;
}

public sealed class ConcertView : ViewBase<ConcertViewModel>
{
    private ClipPlayer? _CutInRightAnim, _CutInLeftAnim;

    protected override void _Start() => _ViewModel!.CutInAction = (time, side) =>
    {
        if (side == CutInType.Left)
            _CutInLeftAnim.Sample("cutin_left", time);
        else if (side == CutInType.Right)
            _CutInRightAnim.Sample("cutin_right", time);
    };
}

/// <summary>
/// The scene of a concert. The server has worked it out whole before it begins; the stage plays it back, and at each mark of
/// its timeline the scene shows a cut-in, a skill or the score, which ends where the result begins.
/// </summary>
public sealed partial class ConcertController : Controller<ConcertViewModel, ConcertLinkerModel>
{
    private const string SkipKey = "ConcertSkip";
    private const int CutInVoice = 118;
    private const int UnisonVoice = 127;

    private ConcertViewModel _ViewModel = null!;
    private ConcertLinkerModel _Linker = null!;
    private MstConcerts mstConcert = null!;
    private MstConcertCharacters[] mstConcertCharacters = [];
    private SoundModel bgm = null!, resultVoice = null!;
    private Dictionary<int, SoundModel> cutinVoiceDic = [];
    private UnisonPanel[] _unisonSkills = [];
    private ConcertScoreContentLinkerModel concertScoreContentLinkerModel = null!;
    private ConcertSkillContentLinkerModel? currentSkillLinker;
    private ConcertTimelineLinkerModel concertTimelineLinker = null!;
    private bool isShowSupportPoint, _isSkipped;
    private int currentIndex, _countedSkills;

    protected override void _Action(ConcertViewModel viewModel, ConcertLinkerModel? args)
    {
        _ViewModel = viewModel;
        _Sound.Bgm = null;
        if (args is null)
            ResumeOrStart();
        else
            Begin(args);
    }

    /// <summary>The scene was opened with nothing in hand: it plays again what was broken off, or the first concert.</summary>
    private void ResumeOrStart() => _Api(new StageSelecteventTypemstChapterIdGet().Path(0, 1), (stages, _) =>
    {
        if (stages.ConcertPauseData is { MstId: > 0 } open)
            _Api(new ConcertReplayGet(), (play, _) => _Action(_ViewModel, new() { ConcertId = open.MstId, ReplayApiData = play }));
        else
            _Api(new ConcertPlaymstConcertIdPost().Path(1).Body(new() { deck_id = 1, play_num = 1 }), (play, _) => _Action(_ViewModel, new() { ConcertId = 1, ApiData = play }));
    });

    private void Begin(ConcertLinkerModel linker)
    {
        _Linker = linker;
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene { scene = SceneDefine.ContentId.Concert.ToString() });
        mstConcert = MasterUtil.Get<MstConcerts>(linker.ConcertId);
        mstConcertCharacters = [.. MasterUtil.GetTable<MstConcertCharacters>().Where(mst => mst.mstConcertId == linker.ConcertId)];
        LoadSounds();
        SetUpScore();
        SetUpUnisonSkills();
        (isShowSupportPoint, _isSkipped, currentSkillLinker, currentIndex, _countedSkills) = (false, false, null, -1, 0);

        App.KeepsAwake = true;
        OnActionEnd = () => App.KeepsAwake = false;
        concertTimelineLinker = TimelineLinker();
        _ViewModel.TimelineContent.LoadPath = Rpath.ConcertTimelinePrefab(linker.ConcertId);
        _ViewModel.TimelineContent.ActionArgs = concertTimelineLinker;
        _ViewModel.GUIRootSkipButton_State = ViewState.Invisible;
        _ViewModel.GUIRootSkipButton = Skip;
        _ShowScene(Play, isSync: true, () => concertTimelineLinker.OnShowScene is null);
    }

    private void LoadSounds()
    {
        bgm = new(Rpath.Bgm(MasterUtil.Get<MstMusics>(MasterUtil.Get<MstChapters>(mstConcert.mstChapterId).mstMusicId).concertBgmId));
        cutinVoiceDic = mstConcertCharacters.Select(mst => mst.mstCharacterId).Distinct().ToDictionary(id => id, id => Voice(id, CutInVoice));
        var speaker = mstConcertCharacters[GameRandom.Source.Next(mstConcertCharacters.Length)].mstCharacterId;
        resultVoice = Voice(speaker, ResultVoiceOf((Rank)ConcertUtil.GetResultRank(mstConcert.id, _Linker.ApiData.ResultScore)));
    }

    private static SoundModel Voice(int characterId, int voice) => new(Rpath.Voice(characterId, voice)) { MstCharaId = characterId };

    private void SetUpScore() => _ViewModel.ScoreContent.ActionArgs = concertScoreContentLinkerModel = new()
    {
        ConcertName = mstConcert.name ?? "",
        InitScore = _Linker.ApiData.TotalCardParam + mstConcert.stageBonus,
        EndScore = _Linker.ApiData.ResultScore,
    };

    /// <summary>There are panels for two; a place without a skill needs none.</summary>
    private void SetUpUnisonSkills()
    {
        UnisonSkillContentController[] panels = [_ViewModel.UnisonSkill01, _ViewModel.UnisonSkill02];
        _unisonSkills = [.. _Linker.ApiData.UnisonSkills.Zip(panels).Where(skill => skill.First.UnisonSkillId != 0).Select(skill =>
        {
            var students = ConcertUtil.GetUnisonSkillCharas(skill.First.UnisonSkillId);
            var linker = new UnisonSkillContentLinkerModel { UnisonSkillId = skill.First.UnisonSkillId, CostumeId = mstConcert.costumeId };
            skill.Second.LoadPath = Rpath.UnisonSkillContent(students.Length);
            skill.Second.ActionArgs = linker;
            return new UnisonPanel(skill.First, Array.IndexOf(panels, skill.Second), linker, [.. students.Select(id => Voice(id, UnisonVoice))]);
        })];
    }

    private ConcertTimelineLinkerModel TimelineLinker() => new()
    {
        ConcertId = _Linker.ConcertId,
        ApiData = _Linker.ApiData,
        GetCutinCharaId = index => mstConcertCharacters.ElementAtOrDefault(index)?.mstCharacterId ?? 0,
        OnCutIn = ShowCutIn,
        OnCutinAnim = (_, time, side) => _ViewModel.CutInAction?.Invoke(time, side),
        OnUnisonSkill = index => _Linker.ApiData.UnisonSkills.ElementAtOrDefault(index),
        OnUnisonSkillAnim = PlayUnisonSkill,
        OnConcertScore = () => concertScoreContentLinkerModel.ShowScoreContent!(),
        OnConcertSkill = ShowCardSkill,
        OnConcertSkillAnim = (_, time) =>
        {
            currentSkillLinker?.PlayAnimation?.Invoke(time);
            concertScoreContentLinkerModel.SkillScoreAnim!(time);
        },
        OnSupportPoint = (_, _) => AddSupportPoints(),
        OnStartPerformance = () =>
        {
            _Sound.Bgm = bgm;
            bgm.IsLoop = false;
        },
        OnComplete = Complete,
    };

    private void Play()
    {
        _OSEvent.AndroidBackKey.Push(Skip, SkipKey);
        _ViewModel.GUIRootSkipButton_State = ViewState.Normal;
        concertTimelineLinker.OnShowScene!();
    }

    private void Skip()
    {
        _isSkipped = true;
        _OSEvent.AndroidBackKey.Pop(SkipKey);
        bgm.State = SoundModel.States.Stop;
        concertTimelineLinker.OnSkip!();
    }

    private void ShowCutIn(int index, CutInType side)
    {
        if (index >= mstConcertCharacters.Length || index == currentIndex)
            return;
        currentIndex = index;
        var student = mstConcertCharacters[index];
        var cutIn = side switch { CutInType.Right => _ViewModel.RightCutIn, CutInType.Left => _ViewModel.LeftCutIn, _ => null };
        cutIn?.ActionArgs = new() { CardId = student.catInCardId, CardSettingType = Define.Card.SettingType.BeforeOverLimit, CutInType = side };
        _Sound.Voice = cutinVoiceDic[student.mstCharacterId];
    }

    /// <summary>A skill counts once, however often its clip asks for it.</summary>
    private CardSkill? ShowCardSkill(int index)
    {
        if (_Linker.ApiData.CardSkills.ElementAtOrDefault(index) is not { } skill)
            return null;
        if (index < _countedSkills)
            return skill;
        _countedSkills = index + 1;
        _ViewModel.SkillContent.ActionArgs = currentSkillLinker = new() { SkillData = skill };
        concertScoreContentLinkerModel.AddSkillScore!(skill);
        concertScoreContentLinkerModel.AddStock!(skill);
        return skill;
    }

    private void PlayUnisonSkill(int index, float time)
    {
        if (Array.Find(_unisonSkills, panel => panel.Index == index) is not { } panel)
            return;
        if (!panel.IsShown)
        {
            panel.IsShown = true;
            SetUnisonState(index, ViewState.Normal);
            Array.ForEach(panel.Voices, voice => _Sound.Voice = voice);
        }
        panel.Linker.PlayAnim?.Invoke(time, () =>
        {
            SetUnisonState(index, ViewState.Invisible);
            concertScoreContentLinkerModel.ReleaseStock!((int)Define.CardSkill.SkillTableType.Unison, panel.Skill.UnisonSkillId);
            concertScoreContentLinkerModel.AddUnisonScore!(panel.Skill.AddNum, panel.Skill.UnisonSkillId, _Linker.ApiData.CardSkills);
        });
    }

    private void SetUnisonState(int index, ViewState state)
    {
        if (index == 0)
            _ViewModel.UnisonSkill01_State = state;
        else
            _ViewModel.UnisonSkill02_State = state;
    }

    private void AddSupportPoints()
    {
        if (isShowSupportPoint)
            return;
        isShowSupportPoint = true;
        var points = _Linker.ApiData.SupportPoint;
        if (points > 0)
            _ViewModel.SkillContent.ActionArgs = new() { SupportPoint = points };
        concertScoreContentLinkerModel.ReleaseStock!((int)Define.CardSkill.SkillTableType.Support, 0);
        concertScoreContentLinkerModel.AddSupportScore!(points, _Linker.ApiData.CardSkills);
    }

    private void Complete()
    {
        App.KeepsAwake = false;
        _OSEvent.AndroidBackKey.Pop(SkipKey);
        _ViewModel.GUIRootSkipButton_State = ViewState.Invisible;
        concertScoreContentLinkerModel.OnSkip!();
        currentSkillLinker?.OnSkip?.Invoke();
        _Api(new ConcertResultPost(), (result, _) =>
        {
            KpiEvents.Send("concert_result", () => new Kpi.ConcertResult(_Linker, result, _isSkipped));
            ShowResult(result);
        });
    }

    /// <summary>A unison skill with its panel and the voices of those who play it.</summary>
    private sealed record UnisonPanel(ConcertUnisonSkill Skill, int Index, UnisonSkillContentLinkerModel Linker, SoundModel[] Voices)
    {
        public bool IsShown { get; set; }
    }
}
