/*
 * Puts figures on the stage of a practice and poses them by the time of their clips. A mixer's
 * _Initialize finds the animation and makes the figure, or returns false if something is missing;
 * _Update places and poses it, and _Destroy takes it away. Students and other figures go along a
 * StageWay, while the teacher keeps her place. Place and pose are worked out afresh from Progress
 * and LocalTime, not added up from frame to frame, so a jump in time leaves no error behind.
 */
using System.Numerics;

namespace Srvn.Timeline;

/// <summary>Shows the student of its group: where she stands or runs to, and what she does.</summary>
public sealed class CharacterTrack : PracticeTrackBase<CharacterClip, CharacterTrackMixer>;

/// <summary>Shows who conducts.</summary>
public sealed class TeacherTrack : PracticeTrackBase<TeacherClip, TeacherTrackMixer>;

/// <summary>Shows any other figure.</summary>
public sealed class SpineObjectTrack : PracticeTrackBase<SpineObjectClip, SpineObjectTrackMixer>;

public sealed class CharacterClip : PracticeClipBase
{
    /// <summary>The anchor where the student stands, or sets off.</summary>
    public string Position = "";

    /// <summary>
    /// Without this, MovePosition is ignored and she stays at Position.
    /// </summary>
    public bool IsMove;
    public string MovePosition = "";

    /// <summary>How far she has come in the course of the clip.</summary>
    public Curve SpeedCurve = Curve.Linear;

    /// <summary>Fast runners arrive early, slow ones don't arrive.</summary>
    public bool IsMoveSpeedFromMaster;

    /// <summary>Every student moves at a speed of her own.</summary>
    public bool IsAnimSpeedFromMaster;

    public bool Flip;

    /// <summary>The clip brings its own figure.</summary>
    public bool UseItemAnimation;

    /// <summary>
    /// Used only with UseItemAnimation, as is AtlasAsset. AnimationName is then looked up in this
    /// figure instead of among the student's own animations.
    /// </summary>
    public FigureData? AnimationAsset;
    public FigureAtlas? AtlasAsset;
    public string AnimationName = "";

    /// <summary>An animation on top of the first.</summary>
    public string MixAnimationName = "";

    public AnimationParameters AnimationParameters = new();
}

public sealed class TeacherClip : PracticeClipBase
{
    public string AnimationName = "";
    public AnimationParameters AnimationParameters = new();
}

public sealed class SpineObjectClip : PracticeClipBase
{
    public FigureData? SkeletonAsset;
    public FigureAtlas[] AtlasAssets = [];
    public string Position = "";
    public string MovePos = "";
    public Curve Speed = Curve.Linear;
    public bool IsFlip;
    public string AnimName = "";
    public AnimationParameters AnimationParameters = new();

    /// <summary>
    /// Null without a figure or without an animation of that name; the mixer then makes nothing.
    /// </summary>
    internal FigureAnimation? Animation => SkeletonAsset?.Find(AnimName);

    /// <summary>
    /// A looping animation can go on for as long as its clip, so it names no length; nor does a
    /// clip without an animation.
    /// </summary>
    public override float? GetDuration(PracticeTimeline scene) => AnimationParameters.IsLoop ? null : Animation?.Length;
}

/// <summary>A way between two anchors of the stage. An anchor's scale is that of whoever stands there.</summary>
internal struct StageWay()
{
    /// <summary>
    /// Until an anchor is found, both ends are the origin at scale one, so a figure with unknown
    /// anchors stands there in its plain size.
    /// </summary>
    private (Vector3 Position, Vector3 Scale) _from = (Vector3.Zero, Vector3.One);
    private (Vector3 Position, Vector3 Scale) _to = (Vector3.Zero, Vector3.One);

    /// <summary>Takes the way from one anchor to another; without the second it leads nowhere, and one that is missing changes nothing.</summary>
    public void Set(PracticeTimeline scene, string from, string to)
    {
        // The start sets both ends, and only then may the second anchor replace the far one; the
        // other way round, the end would be lost. From x = 2 without an end, Place gives 2 at
        // whatever progress; with an end at x = 6, a progress of 0.25 gives 3.
        if (scene.GetPosition(from) is { } start)
            _from = _to = (start.Position, start.LocalScale);
        if (scene.GetPosition(to) is { } end)
            _to = (end.Position, end.LocalScale);
    }

    public readonly void Place(Transform target, float progress)
    {
        // A fast runner's progress can pass 1; held at 1, she waits at the end instead of running
        // beyond it.
        progress = Math.Clamp(progress, 0, 1);
        target.Position = Vector3.Lerp(_from.Position, _to.Position, progress);
        target.LocalScale = Vector3.Lerp(_from.Scale, _to.Scale, progress);
    }
}

internal static class FigurePoses
{
    /// <summary>Has a figure stand in an animation as its clip's time says; by itself it doesn't move.</summary>
    public static void Pose(this Figure figure, int track, FigureAnimation animation, float time, AnimationParameters parameters)
    {
        var entry = figure.Tracks[track];
        // Sets the animation only when the track holds another one, as setting it on every update
        // would begin a new entry each time.
        if (entry?.Animation != animation)
            entry = figure.SetAnimation(track, animation, isLooping: false);
        // The entry doesn't run by itself: its time is written from the clip's, and advancing by 0
        // applies the pose without letting time pass.
        entry.Speed = 0;
        entry.Time = parameters.GetSampleTime(time, entry.End);
        figure.Advance(0);
    }
}

public sealed class CharacterTrackMixer : PracticeMixerBase<CharacterClip>
{
    /// <summary>
    /// The place in this list is the number of the figure's track: the main animation is 0, the
    /// mixed one 1.
    /// </summary>
    private readonly List<FigureAnimation> _AnimList = [];
    private SrvnSkeletonAnimation _Skeleton = null!;
    private StageWay _way = new();

    protected override bool _Initialize(CharacterClip clip)
    {
        if (_CharacterData is not { } student)
            return false;
        var (data, animation) = clip.UseItemAnimation
            ? (clip.AnimationAsset, clip.AnimationAsset?.Find(clip.AnimationName))
            : student.GetAnimation(clip.AnimationName);
        // Leaves before anything is listed or created, so a clip that can't be shown has nothing
        // to undo.
        if (data is null || animation is null)
            return false;
        _AnimList.Add(animation);
        if (clip.MixAnimationName != "" && student.GetAnimation(clip.MixAnimationName).Animation is { } mixed)
            _AnimList.Add(mixed);
        _Skeleton = student.CreateSkeleton(data, clip.UseItemAnimation ? [clip.AtlasAsset] : []);
        // Mirrored animations choose their pictures when they are set.
        foreach (var (i, set) in _AnimList.Index())
            _Skeleton.SetAnimation(i, set, isLooping: false);
        _Skeleton.Flip(clip.Flip);
        // CutInTimingTrackMixer compares this name with its cut-in places to choose the card's
        // side. It stays the starting anchor even while she moves.
        student.CurrentPos = clip.Position;
        _way.Set(_ViewModel, clip.Position, clip.IsMove ? clip.MovePosition : "");
        _way.Place(_Skeleton.Transform, 0);
        return true;
    }

    protected override void _Update(CharacterClip clip)
    {
        var id = _CharacterData!.CharacterId;
        _way.Place(_Skeleton.Transform, clip.SpeedCurve.At(Progress * (clip.IsMoveSpeedFromMaster ? SpeedOf(id) : 1)));
        // The pace comes from the id itself, not from a table: id 15 gives 15 / 30 + 1 = 1.5, so
        // her animation runs half as fast again as the clip.
        var time = LocalTime * (clip.IsAnimSpeedFromMaster ? id / 30f + 1 : 1);
        foreach (var (i, animation) in _AnimList.Index())
            _Skeleton.Figure.Pose(i, animation, time, clip.AnimationParameters);
    }

    /// <summary>
    /// The student made the skeleton, so she also removes it. The list must be emptied, or the next
    /// clip's animations would land on higher tracks.
    /// </summary>
    protected override void _Destroy()
    {
        _CharacterData!.DestroySkeleton();
        _AnimList.Clear();
    }

    /// <summary>
    /// The table holds hundredths, and a character without a row runs at 1. On a straight curve,
    /// 125 gives 1.25 and arrives after 0.8 of the clip, while 80 has covered only 0.8 of the way
    /// at its end.
    /// </summary>
    private static float SpeedOf(int characterId) =>
        MasterUtil.GetTable<MstRunningSpeedCharacters>().FirstOrDefault(mst => mst.mstCharacterId == characterId)?.speed / 100f ?? 1;
}

public sealed class TeacherTrackMixer : PracticeMixerBase<TeacherClip>
{
    private Figure _Skeleton = null!;
    private FigureAnimation _Animation = null!;

    protected override bool _Initialize(TeacherClip clip)
    {
        // Both the figure's data and the animation must be there before a skeleton is made.
        if (_TeacherData is not { } teacher || teacher.GetAnimation(clip.AnimationName) is not ({ } data, { } animation))
            return false;
        (_Skeleton, _Animation) = (teacher.CreateSkeleton(data), animation);
        _Skeleton.IsManual = true;
        // Position and scale are taken over first, then kept through the move to the new owner.
        // Without a TeacherPosition the figure stays where it was created.
        if (_ViewModel.TeacherPosition is { } place)
        {
            (_Skeleton.Transform.Position, _Skeleton.Transform.LocalScale) = (place.Position, place.LocalScale);
            _Skeleton.Owner.MoveTo(place.Owner, keepPlace: true);
            _Skeleton.Owner.Layer = place.Owner.Layer;
        }
        return true;
    }

    protected override void _Update(TeacherClip clip) => _Skeleton.Pose(0, _Animation, LocalTime, clip.AnimationParameters);

    protected override void _Destroy() => _TeacherData?.DestroySkeleton();
}

public sealed class SpineObjectTrackMixer : PracticeMixerBase<SpineObjectClip>
{
    private Figure _Spine = null!;
    private FigureAnimation _Animation = null!;
    private StageWay _way = new();

    protected override bool _Initialize(SpineObjectClip clip)
    {
        if (clip.Animation is not { } animation)
            return false;
        var made = new SceneObject(nameof(SpineObjectTrack));
        (_Spine, _Animation) = (made.Add<Figure>(), animation);
        (_Spine.Data, _Spine.IsManual, _Spine.IsMirrored) = (clip.SkeletonAsset, true, clip.IsFlip);
        _Spine.Look = new();
        foreach (var atlas in clip.AtlasAssets)
            _Spine.Look.Put(atlas);
        made.MoveTo(Scene.Active, keepPlace: false);
        _way.Set(_ViewModel, clip.Position, clip.MovePos);
        return true;
    }

    protected override void _Update(SpineObjectClip clip)
    {
        _way.Place(_Spine.Transform, clip.Speed.At(Progress));
        _Spine.Pose(0, _Animation, LocalTime, clip.AnimationParameters);
    }

    /// <summary>
    /// This mixer made the object itself, so it destroys it here; students and teacher have theirs
    /// removed through their data.
    /// </summary>
    protected override void _Destroy() => _Spine.Owner.Destroy();
}
