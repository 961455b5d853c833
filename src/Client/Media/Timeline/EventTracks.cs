namespace RvAppBase.Timeline;

/// <summary>Tells the scene that something happens, once for each entry into a clip.</summary>
public sealed class EventTrack : CustomTrackBase<EventClip, EventMixer>;

public sealed class EventClip : CustomClipBase
{
    public int EventType;

    public override float GetDuration(TimelineCallbacker scene) => 2;
}

public sealed class EventMixer : CustomMixerBase<EventClip>
{
    protected override bool _Initialize(EventClip clip)
    {
        if (Callbacker.OnEvent is not { } tell)
            return true;
        var count = Callbacker.EventCountList.TryGetValue(clip.EventType, out var last) ? last + 1 : 0;
        Callbacker.EventCountList[clip.EventType] = count;
        tell(clip.EventType, count);
        return true;
    }
}

/// <summary>What events were before there were kinds of them; old timelines still have it.</summary>
public sealed class HitTrack : CustomTrackBase<HitClip, HitMixer>
{
    protected override TimelinePiece CreateMixer(TimelinePlayer player)
    {
        foreach (var clip in Clips)
            clip.Length = 0.3f;
        return base.CreateMixer(player);
    }
}

public sealed class HitClip : CustomClipBase
{
    public float ValueRate = 1;
}

public sealed class HitMixer : CustomMixerBase<HitClip>
{
    protected override bool _Initialize(HitClip clip)
    {
        Callbacker.OnHit?.Invoke(clip.ValueRate, ClipIndex);
        return true;
    }
}
