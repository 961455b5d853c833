/*
 * Runs the tracks that close a concert: the score, the finish effect for a normal or an event
 * concert, and the boost effect of a ticket event. Each track pairs a clip, which holds the assets
 * and says how long it lasts, with a mixer that works on the shared PracticeTimeline. The finish
 * mixers clone the effect that their clip picks for the result rank, sample it by local time and
 * destroy it when the clip ends. The score mixer only calls the screen, and the boost mixer asks
 * the screen before it clones its effect.
 */
using Clubroom.Client.Media.Animation;
using static Define.ConcertDefine;

namespace Srvn.Timeline;

/// <summary>Has the screen show the score.</summary>
public sealed class ConcertScoreTimingTrack : PracticeTrackBase<ConcertScoreTimingClip, ConcertScoreTimingTrackMixer>;

/// <summary>Ends a concert as splendidly as it went.</summary>
public sealed class FinishEffectTrack : PracticeTrackBase<FinishEffectClip, FinishEffectTrackMixer>;

/// <summary>Ends an event's concert: reached or not.</summary>
public sealed class EventFinishEffectTrack : PracticeTrackBase<EventFinishEffectClip, EventFinishEffectTrackMixer>;

/// <summary>Shows what has helped in an event's concert.</summary>
public sealed class TicketEventConcertBoostTrack : PracticeTrackBase<TicketEventConcertBoostClip, TicketEventConcertBoostTrackMixer>;

public sealed class ConcertScoreTimingClip : PracticeClipBase
{
    public Clip? ConcertScoreAnim;

    /// <summary>
    /// Without an animation this gives 1, not null, so CreateMixer never falls back to the length
    /// stored with the clip.
    /// </summary>
    public override float? GetDuration(PracticeTimeline scene) => ConcertScoreAnim?.Length ?? 1;
}

/// <summary>A clip that ends a concert with an effect.</summary>
public abstract class FinishClip : PracticeClipBase
{
    public AnimationParameters AnimationParameters = new();

    public abstract SceneObject? GetEffect(Rank rank);
}

public sealed class FinishEffectClip : FinishClip
{
    public SceneObject? EffectS, EffectA, EffectB, EffectC;

    /// <summary>
    /// RankC and any rank not listed fall through to EffectC. An effect that isn't set gives null,
    /// and the mixer then doesn't start.
    /// </summary>
    public override SceneObject? GetEffect(Rank rank) => rank switch
    {
        Rank.RankS => EffectS,
        Rank.RankA => EffectA,
        Rank.RankB => EffectB,
        _ => EffectC,
    };
}

public sealed class EventFinishEffectClip : FinishClip
{
    public SceneObject? Clear, UnClear;

    /// <summary>
    /// Only RankS counts as reached; RankA, RankB and RankC all give UnClear.
    /// </summary>
    public override SceneObject? GetEffect(Rank rank) => rank == Rank.RankS ? Clear : UnClear;
}

public sealed class TicketEventConcertBoostClip : PracticeClipBase
{
    public LogType LogType;
    public Clip? LogAnim;

    public override float? GetDuration(PracticeTimeline scene) => LogAnim?.Length ?? 1;
}

public sealed class ConcertScoreTimingTrackMixer : PracticeMixerBase<ConcertScoreTimingClip>
{
    protected override bool _Initialize(ConcertScoreTimingClip clip)
    {
        _ViewModel.OnConcertScore?.Invoke();
        return true;
    }
}

public abstract class FinishMixer<T> : PracticeMixerBase<T> where T : FinishClip
{
    private SceneObject? _Prefab;
    private PlayableInstance _sample = null!;

    protected override bool _Initialize(T clip)
    {
        _Prefab = clip.GetEffect(_ViewModel.ResultRank)?.Clone(_ViewModel.FinishEffectPos?.Owner);
        if (_Prefab is null)
            return false;
        // Local time passes through GetSampleTime: with StartTime 0.25, Speed 2 and an animation
        // of 4 seconds, 1 second into the clip poses 0.25 * 4 + 2 * 1 = 3 seconds.
        _sample = new(_Prefab, clip.AnimationParameters.GetSampleTime);
        return true;
    }

    protected override void _Update(T clip) => _sample.Sample(LocalTime);

    protected override void _Destroy() => _Prefab?.Destroy();
}

public sealed class FinishEffectTrackMixer : FinishMixer<FinishEffectClip>;

public sealed class EventFinishEffectTrackMixer : FinishMixer<EventFinishEffectClip>;

public sealed class TicketEventConcertBoostTrackMixer : PracticeMixerBase<TicketEventConcertBoostClip>
{
    private SceneObject? _Prefab;

    /// <summary>Asks until the screen has something to show. The effect plays by itself.</summary>
    protected override bool _Initialize(TicketEventConcertBoostClip clip)
    {
        // Only an explicit false holds the effect back. With no handler the call yields null,
        // which is not false, so the effect is shown.
        if (_ViewModel.OnTicketEventBoost?.Invoke(clip.LogType) is false)
            return false;
        // An effect that isn't found still counts as started; the clip then runs with nothing to
        // show.
        _Prefab = AssetManager.GetLoaded<SceneObject>(Rpath.ConcertBoostEffect(clip.LogType))?.Clone();
        _Prefab?.Transform.LocalScale = new(0.5f);
        return true;
    }

    protected override void _Destroy() => _Prefab?.Destroy();
}
