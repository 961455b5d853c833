using static Define.ConcertDefine;
using static Define.Stage;
using SkillTableType = Define.CardSkill.SkillTableType;

namespace Srvn.Timeline;

/// <summary>From which side a cut-in shows whoever stands at an anchor.</summary>
public sealed class CutinData
{
    public Transform? Pos;
    public CutInType CutInType;
}

/// <summary>
/// The stage on which a timeline of a practice or a concert plays. The scene holds one as a template; each play runs on a
/// new one, which its tracks know as their whole world: anchors, cameras, students, and the way to the screen.
/// </summary>
/// <remarks>
/// The waves of practices are the files in GameResources/ja/Timeline/Practice. Their clips name the anchors of
/// BuildScenes/practice.xml; what stands in the group "Character0" is about the student on the first seat. Her clips follow
/// each other without a gap, only who plays has an <see cref="InteractiveMusicTrack"/>, and notes have landed and the log has had
/// its say before the <see cref="NextWaveTrack"/>. The server draws the order of the waves.
/// </remarks>
public sealed class PracticeTimeline : Component
{
    /// <summary>The end is told so many seconds early, so that the next thing can begin without a gap.</summary>
    private const float AheadTime = 1 / 6f;

    private const float FrameTime = 1 / 60f;

    // What the scene sets.

    /// <summary>Takes what the tracks make; it stands in the students' plane.</summary>
    public SceneObject? TimelineObjectsRoot;

    public Camera? TimelineCamera;
    public CanvasScaler? TimelineUICanvasScaler;
    public SceneObject? SkillCutinEffect_Front, SkillCutinEffect_Back;

    /// <summary>What comes out of an instrument that is heard.</summary>
    public SceneObject? InstrumentEffect;

    /// <summary>The balloon.</summary>
    public SceneObject? SerifBox;

    /// <summary>The anchors, found by their names.</summary>
    public List<Transform> Positions = [];

    /// <summary>What tracks can move by clips, found by their names.</summary>
    public List<ClipPlayer> ObjectAnimation = [];

    public Camera? CutInCamera;

    /// <summary>Takes a ride where a concert has no skill to show.</summary>
    public Camera? NoUnisonSkillCamera;

    public Transform? ScreenEffectPos, FinishEffectPos, AudienceContent, TeacherPosition;
    public List<CutinData> ConcertCutinList = [];

    /// <summary>The students of plays that bring none.</summary>
    public List<PracticeCharacterModel> CharacterModelPresets = [];

    // What the view sets for a play.
    public EventTypeState EventType;
    public ConcertType Difficulty;
    public Rank ResultRank = Rank.RankC;

    /// <summary>Told a student's place; answers whether her turn is over.</summary>
    public Func<int, bool>? OnSkillCutin;

    public Action? OnCompleteWave;

    /// <summary>Answers whether the screen has taken notice.</summary>
    public Func<bool>? OnDropItem;

    public Action<int>? OnPlayInstrument, OnStopInstrument;
    public Func<int, int>? GetCutinCharaId;
    public Action<int, CutInType>? OnCutin;
    public Action<int, float, CutInType>? OnCutinAnim;
    public Action<float, float>? OnSupportPoint;
    public Func<int, CardSkill?>? OnConcertSkill;
    public Action<int, float>? OnConcertSkillAnim;
    public Func<LogType, bool>? OnTicketEventBoost;
    public Func<CardSkill[]?>? GetConcertCardSkills;
    public Func<int, ConcertUnisonSkill?>? OnUnisonSkill;
    public Action<int, float>? OnUnisonSkillAnim;
    public Action? OnConcertScore, OnStartPerformance;

    [NotCloned]
    private List<PracticeCharacterModel> _CharacterModels = [];
    [NotCloned]
    private TeacherModel _TeacherModel = new();

    public enum EventTypeState
    {
        Normal = 0,
        Event = 1,
    }

    /// <summary>Where a play stands.</summary>
    public enum States
    {
        Playing = 0,

        /// <summary>The second half has begun.</summary>
        PlayingHarf = 1,

        /// <summary>The end is near enough to go on.</summary>
        AheadComplete = 2,

        Complete = 3,
    }

    /// <summary>Set by tracks that are there.</summary>
    public bool HasDropItemClip { get; set; }

    public bool HasNextWaveClip { get; set; }

    /// <summary>What tracks have to do for the scene to stand as after the whole timeline.</summary>
    [field: NotCloned]
    public List<Action> TimelineSkipActionList { get; private set; } = [];

    private TimelinePlayer _Director => Owner.GetOrAdd<TimelinePlayer>();

    /// <summary>Takes over what the scene has set.</summary>
    public void Paste(PracticeTimeline source)
    {
        (TimelineObjectsRoot, TimelineCamera, TimelineUICanvasScaler) = (source.TimelineObjectsRoot, source.TimelineCamera, source.TimelineUICanvasScaler);
        (SkillCutinEffect_Front, SkillCutinEffect_Back) = (source.SkillCutinEffect_Front, source.SkillCutinEffect_Back);
        (InstrumentEffect, SerifBox) = (source.InstrumentEffect, source.SerifBox);
        (Positions, ObjectAnimation) = (source.Positions, source.ObjectAnimation);
        (CutInCamera, NoUnisonSkillCamera) = (source.CutInCamera, source.NoUnisonSkillCamera);
        (ScreenEffectPos, FinishEffectPos) = (source.ScreenEffectPos, source.FinishEffectPos);
        (AudienceContent, TeacherPosition) = (source.AudienceContent, source.TeacherPosition);
        (CharacterModelPresets, ConcertCutinList) = (source.CharacterModelPresets, source.ConcertCutinList);
    }

    /// <summary>Brings students, teacher and timeline on the stage.</summary>
    public void Attach(PracticeCharacterModel[]? characterModels, TimelineAsset asset, TeacherModel? teacherModel)
    {
        _CharacterModels = characterModels is null ? CharacterModelPresets : [.. characterModels];
        _TeacherModel = teacherModel ?? _TeacherModel;
        TimelineSkipActionList = [];
        CentreSeats();
        (_Director.IsManual, _Director.GoesOnAtEnd, _Director.Asset) = (true, true, asset);
        _Director.Rebuild();
    }

    /// <summary>Moves the row of seats so that those taken stand in the middle of the stage.</summary>
    private void CentreSeats()
    {
        Transform[] taken = [.. _CharacterModels.Select(student => GetPosition($"P{student.Order}")).OfType<Transform>()];
        if (taken is [{ Owner.Parent.Transform: { } row }, ..])
            row.LocalPosition = row.LocalPosition with { X = -taken.Average(seat => seat.LocalPosition.X) * row.LocalScale.X };
    }

    /// <summary>Shows the timeline at a time. Past its end, those who play go on with what they did last.</summary>
    public States Evaluate(float time)
    {
        var (director, left) = (_Director, _Director.Length - time);
        director.Time = time;
        director.Evaluate();
        return left <= 0 ? States.Complete
            : left <= AheadTime ? States.AheadComplete
            : time >= director.Length * 0.5f ? States.PlayingHarf
            : States.Playing;
    }

    /// <summary>The last instant worth showing, for plays that are skipped.</summary>
    public float GetTimelineDuration() => _Director.Length - FrameTime;

    /// <summary>Ends the play and removes everything that it has brought into the scene.</summary>
    public void End()
    {
        _Director.Asset = null;
        _CharacterModels.ForEach(student => student.DestroySkeleton());
        _TeacherModel.DestroySkeleton();
        Owner.Destroy();
    }

    /// <summary>The student at a place, from 1.</summary>
    public PracticeCharacterModel? GetCharacterData(int index) => _CharacterModels.Find(student => student.Order == index);

    /// <summary>The student in whose group a track stands.</summary>
    public PracticeCharacterModel? StudentOf(TimelineTrack track) =>
        GetCharacterData(RvAppBase.Timeline.TimelineUtils.GetCharacterIndex(RvAppBase.Timeline.TimelineUtils.GetGroupTracks(track)));

    public PracticeCharacterModel? GetCharacterDataById(int charaId) => _CharacterModels.Find(student => student.CharacterId == charaId);

    public TeacherModel GetTeacherData() => _TeacherModel;

    public ClipPlayer? GetAnimation(string objName) => ObjectAnimation.Find(player => player.IsAlive() && player.Name == objName);

    /// <summary>Whether a card of the concert has a skill of a kind.</summary>
    public bool HasSkill(SkillTableType type) =>
        GetConcertCardSkills?.Invoke()?.Any(skill => Util.CardSkill.GetSkillData(skill.MstCardId).SkillType == (int)type) ?? false;

    /// <summary>Shows that skills which have waited count now; it ends with the stage.</summary>
    public SceneObject? ShowStockEffect(SkillTableType type) =>
        AssetManager.GetLoaded<SceneObject>(Rpath.ConcertStockSkillEffect(type))?.Clone(ScreenEffectPos?.Owner);

    public Transform? GetPosition(string objName) => Positions.Find(place => place.IsAlive() && place.Name == objName);
}
