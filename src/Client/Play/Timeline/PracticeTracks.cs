using Define;
using RvAppBase.Timeline;

namespace Srvn.Timeline;

/// <summary>What a clip of a practice or a concert is to do.</summary>
public abstract class PracticeClipBase : TimelineSettings
{
    /// <summary>How long the clip is if it has a length of its own; otherwise its timeline says.</summary>
    public virtual float? GetDuration(PracticeTimeline scene) => null;

    /// <summary>Loads what the clip needs beside its timeline.</summary>
    /// <param name="charaData">The student whose track it is.</param>
    /// <param name="onComplete">To be called once.</param>
    public virtual void LoadAdditionalAsset(PracticeTimelineData timelineData, PracticeCharacterModel? charaData, Action onComplete) => onComplete();
}

/// <summary>A track of a practice or a concert. A new kind of track is a clip, a mixer and one line for the track.</summary>
public abstract class PracticeTrackBase<TClip, TMixer> : TimelineTrack
    where TClip : PracticeClipBase where TMixer : PracticeMixerBase<TClip>, new()
{
    protected override TimelinePiece CreateMixer(TimelinePlayer player)
    {
        var scene = player.Owner.Get<PracticeTimeline>() ?? throw new InvalidOperationException($"{player.Name} is no stage for a {GetType().Name}.");
        foreach (var clip in Clips)
            clip.Length = LengthOf((TClip)clip.Settings!, scene.StudentOf(this)) ?? ((TClip)clip.Settings!).GetDuration(scene) ?? clip.Length;
        return new TMixer { Clips = [.. Clips.Select(clip => (TClip)clip.Settings!)], Track = this, _ViewModel = scene };
    }

    /// <summary>How long a clip is if that depends on the student whose track it is.</summary>
    protected virtual float? LengthOf(TClip clip, PracticeCharacterModel? student) => null;
}

/// <summary>Does a track's work on the stage: with its student if it stands in a student's group, or with the whole scene.</summary>
public abstract class PracticeMixerBase<T> : ClipMixer<T> where T : PracticeClipBase
{
    /// <summary>How far before the students their moods and lines hang.</summary>
    protected const float EmoteDepth = 4, BalloonDepth = 4.5f;

    /// <summary>The stage, with all that tracks may show, move and tell.</summary>
    public PracticeTimeline _ViewModel { get; init; } = null!;

    public TimelineTrack Track { get; init; } = null!;

    /// <summary>The student whose track it is; none on the stage's own tracks.</summary>
    protected PracticeCharacterModel? _CharacterData => field ??= _ViewModel.StudentOf(Track);

    protected TeacherModel? _TeacherData => _ViewModel.GetTeacherData();

    /// <summary>A sheet before the timeline's camera, on which things of the interface stand among the students.</summary>
    /// <param name="depth">How far before the students' plane it hangs; less than 0 is behind them.</param>
    protected SceneObject CreateCanvas(string name, float depth)
    {
        var canvas = new SceneObject(name, _ViewModel.TimelineObjectsRoot!);
        canvas.Add<Canvas>().Camera = _ViewModel.TimelineCamera;
        canvas.Get<Canvas>()!.Distance = _ViewModel.TimelineObjectsRoot!.Transform.Position.Z - _ViewModel.TimelineCamera!.Transform.Position.Z - depth;
        if (_ViewModel.TimelineUICanvasScaler is { } scaler)
            (canvas.Add<CanvasScaler>().ReferenceSize, canvas.Get<CanvasScaler>()!.Match) = (scaler.ReferenceSize, scaler.Match);
        return canvas;
    }
}

/// <summary>How a clip's time becomes the time of an animation.</summary>
public sealed class AnimationParameters
{
    /// <summary>The share of the animation at which it begins; from 1 on it stands in its last pose.</summary>
    public float StartTime;

    public float Speed = 1;
    public bool IsLoop;
    public bool IsReverse;

    /// <summary>The time to pose; past the end it means the last pose.</summary>
    public float GetSampleTime(float time, float duration)
    {
        if (StartTime >= 1)
            return duration;
        if (Speed <= 0)
            return 0;
        var sampled = StartTime * duration + Speed * time;
        if (IsLoop && sampled > duration && duration > 0)
            sampled %= duration;
        return IsReverse ? duration - sampled : sampled;
    }
}

/// <summary>For which results and difficulties a clip plays.</summary>
public sealed class ClipTermsParameter
{
    /// <summary>Whether anything is asked at all.</summary>
    public bool Enable;

    public bool RankC, RankB, RankA, RankS;
    public bool Easy, Normal, Hard, Special;

    public bool Check(ConcertDefine.Rank resultRank, Stage.ConcertType difficulty) => !Enable || (IsRank(resultRank) && IsDifficulty(difficulty));

    private bool IsRank(ConcertDefine.Rank rank) => rank switch
    {
        ConcertDefine.Rank.RankC => RankC,
        ConcertDefine.Rank.RankB => RankB,
        ConcertDefine.Rank.RankA => RankA,
        ConcertDefine.Rank.RankS => RankS,
        _ => false,
    };

    private bool IsDifficulty(Stage.ConcertType difficulty) => difficulty switch
    {
        Stage.ConcertType.R => Easy,
        Stage.ConcertType.SR => Normal,
        Stage.ConcertType.SSR => Hard,
        Stage.ConcertType.SP or Stage.ConcertType.Scenario => Special,
        _ => false,
    };
}
