/*
 * Turns the marks of a concert's timeline into what is seen, heard and counted over the stage.
 * ConcertShow gives each panel its linker, and Follow puts its own methods into the stage's
 * linker, so that the timeline drives the panels by index and time. Points go out through the
 * score's linker, whose actions are filled in by ConcertScoreContentController, so that controller
 * must have started before the first mark arrives. A counter and a flag keep repeated marks from
 * counting card skills or the support twice.
 */
using Clubroom.Client.Media.Animation;
using Clubroom.Protocol.Rules;
using static Define.ConcertDefine;

namespace Clubroom.Client.Play.Concert;

/// <summary>What every concert has over its stage.</summary>
public abstract class ConcertShowViewModel : ViewModelBase
{
    public UnisonSkillContentController UnisonSkill01 = new(), UnisonSkill02 = new();
    public ViewState UnisonSkill01_State = ViewState.Invisible, UnisonSkill02_State = ViewState.Invisible;
    public ConcertSkillContentController SkillContent = new();
    public ConcertScoreContentController ScoreContent = new();

    /// <summary>Shows a cut-in's animation at a time; set by the view.</summary>
    public Action<float, CutInType>? CutInAction;
}

public abstract class ConcertShowView<T> : ViewBase<T> where T : ConcertShowViewModel
{
    private ClipPlayer? _CutInRightAnim, _CutInLeftAnim;

    /// <summary>
    /// The caller owns the clock: each call samples one clip at the given time instead of starting
    /// it. Any side but left and right leaves both clips as they are.
    /// </summary>
    protected override void _Start() => _ViewModel!.CutInAction = (time, side) =>
    {
        if (side == CutInType.Left)
            _CutInLeftAnim.Sample("cutin_left", time);
        else if (side == CutInType.Right)
            _CutInRightAnim.Sample("cutin_right", time);
    };
}

/// <summary>
/// Shows over a concert's stage who uses which skill and who stands up together, and counts their points in. The marks of the
/// timeline say when.
/// </summary>
internal sealed class ConcertShow
{
    private const int UnisonVoice = 127;

    private readonly ConcertShowViewModel _view;
    private readonly ConcertContents _data;
    private readonly SoundInterface _sound;
    private readonly ConcertScoreContentLinkerModel _score;
    private readonly UnisonPanel[] _unisonSkills;
    private ConcertSkillContentLinkerModel? _cardSkill;
    /// <summary>
    /// One more than the index of the last skill counted, so 0 means none yet.
    /// </summary>
    private int _countedSkills;
    private bool _isSupported;

    /// <param name="costumeId">What the students wear who stand up together; 0: what their cards do.</param>
    public ConcertShow(ConcertShowViewModel view, ConcertContents data, ConcertTitle title, int stageBonus, int costumeId, SoundInterface sound)
    {
        (_view, _data, _sound) = (view, data, sound);
        view.ScoreContent.ActionArgs = _score = new() { Title = title, InitScore = data.TotalCardParam + stageBonus, EndScore = data.ResultScore };

        // There are panels for two; a place without a skill needs none.
        UnisonSkillContentController[] panels = [view.UnisonSkill01, view.UnisonSkill02];
        // Places are paired with panels before empty ones are dropped, so a skill keeps its place
        // as Index: with the ids 0 and 12, one entry remains, with Index 1 and the second panel.
        // Zip ends at the shorter list, so a third skill would get no panel.
        _unisonSkills = [.. data.UnisonSkills.Zip(panels).Where(skill => skill.First.UnisonSkillId != 0).Select(skill =>
        {
            var (id, students) = (skill.First.UnisonSkillId, ConcertUtil.GetUnisonSkillCharas(skill.First.UnisonSkillId));
            var concert = data as EventConcertContents;
            var linker = new UnisonSkillContentLinkerModel { UnisonSkillId = id, CostumeId = costumeId, Cutins = concert?.Cutins ?? [] };
            // An event's concert may also use skills that aren't its own; only those whose eventId
            // matches load the event's content. The number of students picks the layout in both
            // cases.
            var isOfEvent = concert is not null && MasterUtil.Get<MstUnisonSkills>(id).eventId == concert.EventId;
            skill.Second.LoadPath = isOfEvent ? Rpath.EventUnisonSkillContent(students.Length) : Rpath.UnisonSkillContent(students.Length);
            skill.Second.ActionArgs = linker;
            return new UnisonPanel(skill.First, Array.IndexOf(panels, skill.Second), linker, [.. students.Select(student => Voice(student, UnisonVoice))]);
        })];
    }

    public static SoundModel Voice(int characterId, int voice) => new(Rpath.Voice(characterId, voice)) { MstCharaId = characterId };

    /// <summary>Answers all marks of the stage's timeline that mean the same in every concert.</summary>
    public void Follow(ConcertStageLinkerModel stage, SoundModel music)
    {
        // ConcertStageController copies these actions into its timeline when it starts, so Follow
        // has to run before that. The actions for cut-ins and for completion are left to the
        // caller.
        stage.OnStartPerformance = () =>
        {
            _sound.Bgm = music;
            music.IsLoop = false;
        };
        stage.OnConcertScore = () => _score.ShowScoreContent!();
        stage.OnConcertSkill = UseCardSkill;
        // The index is dropped: the time goes to the panel of the skill that UseCardSkill took up
        // last.
        stage.OnConcertSkillAnim = (_, time) => AnimateCardSkill(time);
        stage.OnUnisonSkill = index => _data.UnisonSkills.ElementAtOrDefault(index);
        stage.OnUnisonSkillAnim = AnimateUnisonSkill;
        stage.OnSupportPoint = (_, _) => AddSupportPoints();
    }

    /// <summary>Clears the view for the result.</summary>
    public void End()
    {
        _score.OnSkip?.Invoke();
        _cardSkill?.OnSkip?.Invoke();
    }

    /// <summary>A skill counts once, however often its clip asks for it.</summary>
    private CardSkill? UseCardSkill(int index)
    {
        if (_data.CardSkills.ElementAtOrDefault(index) is not { } skill)
            return null;
        // Indexes are expected to rise. After skill 2 the counter is 3, so another request for 2,
        // or a first one for 1, gives the skill back without points or a new panel.
        if (index < _countedSkills)
            return skill;
        _countedSkills = index + 1;
        _view.SkillContent.ActionArgs = _cardSkill = new() { SkillData = skill };
        // The two calls share out the work: a support or unison skill gets no points from the
        // first and is put on a stock icon by the second, if it has any to add. Every other kind
        // scores here and is ignored by AddStock.
        _score.AddSkillScore!(skill);
        _score.AddStock!(skill);
        return skill;
    }

    private void AnimateCardSkill(float time)
    {
        // Null until the first skill has been used, and the panel may not have set its action yet.
        _cardSkill?.PlayAnimation?.Invoke(time);
        _score.SkillScoreAnim!(time);
    }

    private void AnimateUnisonSkill(int index, float time)
    {
        if (Array.Find(_unisonSkills, panel => panel.Index == index) is not { } panel)
            return;
        // The mark comes with many times of the same animation, but the voices may start only
        // once.
        if (!panel.IsShown)
        {
            panel.IsShown = true;
            SetUnisonState(index, ViewState.Normal);
            Array.ForEach(panel.Voices, voice => _sound.Voice = voice);
        }
        // The points are counted when the panel reports its end, not when it appears. With an
        // AddNum of 500 and one waiting card of 200 meant for this skill, AddUnisonScore raises
        // the score by 700.
        panel.Linker.PlayAnim?.Invoke(time, () =>
        {
            SetUnisonState(index, ViewState.Invisible);
            _score.ReleaseStock!((int)Define.CardSkill.SkillTableType.Unison, panel.Skill.UnisonSkillId);
            _score.AddUnisonScore!(panel.Skill.AddNum, panel.Skill.UnisonSkillId, _data.CardSkills);
        });
    }

    private void AddSupportPoints()
    {
        if (_isSupported)
            return;
        // Set before anything is counted, as the mark can come again with a later time.
        _isSupported = true;
        var points = _data.SupportPoint;
        if (points > 0)
            _view.SkillContent.ActionArgs = new() { SupportPoint = points };
        // Done even with 0 points: waiting support cards still leave their icons and add their own
        // points. The id 0 has no effect, since icons compare it for unison skills only.
        _score.ReleaseStock!((int)Define.CardSkill.SkillTableType.Support, 0);
        _score.AddSupportScore!(points, _data.CardSkills);
    }

    private void SetUnisonState(int index, ViewState state)
    {
        if (index == 0)
            _view.UnisonSkill01_State = state;
        else
            _view.UnisonSkill02_State = state;
    }

    /// <summary>A unison skill with its panel and the voices of those who play it.</summary>
    private sealed record UnisonPanel(ConcertUnisonSkill Skill, int Index, UnisonSkillContentLinkerModel Linker, SoundModel[] Voices)
    {
        public bool IsShown { get; set; }
    }
}
