/*
 * Passes the moments of a practice's timeline on to the screen through callbacks on _ViewModel,
 * and shows the effects that belong to skills and instruments. The mixers differ in when a moment
 * counts as done. The end of a wave is done once its callback is called, drops and skills only
 * when theirs returns true, and the start of the performance at its first clip, heard or not. Only
 * the skill's flag is cleared for a new clip.
 */
using System.Numerics;
using Clubroom.Client.Media.Animation;

namespace Srvn.Timeline;

/// <summary>Tells the screen, once, that the wave is over.</summary>
public sealed class NextWaveTrack : PracticeTrackBase<NextWaveClip, NextWaveTrackMixer>;

/// <summary>Has the screen show what the wave brought.</summary>
public sealed class DropItemTrack : PracticeTrackBase<DropItemClip, DropItemTrackMixer>;

/// <summary>Gives the group's student the chance to use her skill, and lights her up when she does.</summary>
public sealed class SkillTimingTrack : PracticeTrackBase<SkillTimingClip, SkillTimingTrackMixer>;

/// <summary>Lets the group's student be heard in the music for as long as its clips last.</summary>
public sealed class InteractiveMusicTrack : PracticeTrackBase<InteractiveMusicClip, InteractiveMusicTrackMixer>;

/// <summary>Tells the screen, once, that the music begins.</summary>
public sealed class StartPerformanceTrack : PracticeTrackBase<StartPerformanceClip, StartPerformanceTrackMixer>;

/// <summary>Marks what could be repeated; nothing happens there.</summary>
public sealed class LoopTrack : PracticeTrackBase<LoopClip, LoopTrackMixer>;

public sealed class NextWaveClip : PracticeClipBase;

public sealed class DropItemClip : PracticeClipBase;

public sealed class SkillTimingClip : PracticeClipBase
{
    public override float? GetDuration(PracticeTimeline scene) => 1;
}

public sealed class InteractiveMusicClip : PracticeClipBase;

public sealed class StartPerformanceClip : PracticeClipBase;

public sealed class LoopClip : PracticeClipBase;

public sealed class NextWaveTrackMixer : PracticeMixerBase<NextWaveClip>
{
    private bool _IsExcuted;

    /// <summary>
    /// Set in _Awake, so it is known before a clip of this track begins.
    /// </summary>
    protected override void _Awake() => _ViewModel.HasNextWaveClip = true;

    protected override bool _Initialize(NextWaveClip clip) => true;

    protected override void _Update(NextWaveClip clip)
    {
        // While nobody listens, nothing is marked as done, and the next update tries again.
        if (_IsExcuted || _ViewModel.OnCompleteWave is not { } complete)
            return;
        // Marked before the call, so an update that complete itself might set off can't report the
        // wave twice.
        _IsExcuted = true;
        complete();
        ViewMono.RefreshAll();
    }
}

public sealed class DropItemTrackMixer : PracticeMixerBase<DropItemClip>
{
    private bool _IsExcuted;

    protected override void _Awake() => _ViewModel.HasDropItemClip = true;

    protected override bool _Initialize(DropItemClip clip) => true;

    protected override void _Update(DropItemClip clip)
    {
        if (_IsExcuted || _ViewModel.OnDropItem is not { } drop)
            return;
        // False means that the screen didn't take the drops yet: the next update asks again. The
        // views are refreshed after either answer.
        _IsExcuted = drop();
        ViewMono.RefreshAll();
    }
}

public sealed class SkillTimingTrackMixer : PracticeMixerBase<SkillTimingClip>
{
    private const float Depth = 0.1f;

    private SceneObject? _CanvasFront, _CanvasBack;
    private bool _IsExecuted;

    protected override bool _Initialize(SkillTimingClip clip)
    {
        // Gives the student a new chance with each clip, even if she used her skill in the last
        // one.
        _IsExecuted = false;
        return _CharacterData is not null;
    }

    protected override void _Update(SkillTimingClip clip)
    {
        if (_IsExecuted || _ViewModel.OnSkillCutin is not { } cutIn)
            return;
        _IsExecuted = cutIn(_CharacterData!.Order);
        // Once cutIn has returned true it isn't asked again in this clip, even if she doesn't use
        // her skill or has no skeleton, and so no effect appears.
        if (!_IsExecuted || !_CharacterData.UseSkill || _CharacterData.Skeleton is not { } student)
            return;
        // The effects stay where she stood.
        var place = student.Transform.Position;
        _CanvasFront = Show(_ViewModel.SkillCutinEffect_Front, "SkillCutinTiming(Front)", place, Depth);
        _CanvasBack = Show(_ViewModel.SkillCutinEffect_Back, "SkillCutinTiming(Back)", place, -Depth);
    }

    protected override void _Destroy()
    {
        // Forgotten once destroyed, as a later clip may end without having made canvases of its
        // own.
        _CanvasFront?.Destroy();
        _CanvasBack?.Destroy();
        (_CanvasFront, _CanvasBack) = (null, null);
    }

    /// <summary>
    /// The canvas gets the effect's Z with its sign turned. For a student at Z = 2 and a depth of
    /// 0.1, the canvas takes -1.9 and the effect stands at 1.9; a depth of -0.1 puts it at 2.1,
    /// behind her. The canvas is returned even without an effect, so that _Destroy can remove it.
    /// </summary>
    private SceneObject Show(SceneObject? effect, string name, Vector3 place, float depth)
    {
        var canvas = CreateCanvas(name, depth - place.Z);
        if (effect?.Clone(canvas) is { } shown)
            (shown.Active, shown.Transform.Position) = (true, place with { Z = place.Z - depth });
        return canvas;
    }
}

public sealed class InteractiveMusicTrackMixer : PracticeMixerBase<InteractiveMusicClip>
{
    /// <summary>
    /// Kept from the start of the clip, so that the instrument stopped is the one that was started.
    /// </summary>
    private int _PlayInstrument;
    private SceneObject? _notes;
    private PlayableInstance? _sample;

    protected override bool _Initialize(InteractiveMusicClip clip)
    {
        if (_CharacterData is null)
            return false;
        _PlayInstrument = _CharacterData.InstrumentId;
        _ViewModel.OnPlayInstrument?.Invoke(_PlayInstrument);
        // The effect is optional; without it the instrument is still heard, and there is nothing
        // to sample.
        _notes = _ViewModel.InstrumentEffect?.Clone(_ViewModel.TimelineObjectsRoot, notes => notes.Active = true);
        _sample = _notes is null ? null : new(_notes, null, _CharacterData.Order);
        return true;
    }

    /// <summary>What is heard is also seen.</summary>
    protected override void _Update(InteractiveMusicClip clip)
    {
        // The notes follow her while she has a skeleton, and otherwise stay where they were.
        if (_CharacterData!.Skeleton is { } student)
            _notes?.Transform.Position = student.Transform.Position;
        _sample?.Sample(LocalTime);
    }

    protected override void _Destroy()
    {
        _ViewModel.OnStopInstrument?.Invoke(_PlayInstrument);
        _notes?.Destroy();
    }
}

public sealed class StartPerformanceTrackMixer : PracticeMixerBase<StartPerformanceClip>
{
    private bool _IsInit;

    protected override bool _Initialize(StartPerformanceClip clip)
    {
        // Later clips on this track find the flag set and don't announce the music again.
        if (!_IsInit)
            _ViewModel.OnStartPerformance?.Invoke();
        return _IsInit = true;
    }
}

public sealed class LoopTrackMixer : PracticeMixerBase<LoopClip>
{
    protected override bool _Initialize(LoopClip clip) => true;
}
