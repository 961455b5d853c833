namespace RvAppBase;

/// <summary>Plays the clip at "BgEffect/Pos" now and then, so that a background has a life of its own.</summary>
public sealed class RandomAnimationComponent : Component
{
    /// <summary>The latest time for the first play, in seconds.</summary>
    public float FirstPlayRandomTime = 30;

    public float MinIntervalTime = 60;
    public float MaxIntervalTime = 90;

    [NotCloned]
    private ClipPlayer _BgEffectAnimation = null!;
    [NotCloned]
    private float _Timer;

    protected override void OnCreate()
    {
        _BgEffectAnimation = Owner.Find("BgEffect/Pos")?.Get<ClipPlayer>() ?? throw new InvalidOperationException($"{Name} has no clip at 'BgEffect/Pos'.");
        var length = _BgEffectAnimation.DefaultState?.Length ?? 0;
        MinIntervalTime = Math.Max(MinIntervalTime, FirstPlayRandomTime + length);
        MaxIntervalTime = Math.Max(MaxIntervalTime, MinIntervalTime + length);
        _Timer = Between(0, FirstPlayRandomTime);
    }

    protected override void OnFrame()
    {
        _Timer -= GameClock.FrameTime;
        if (_Timer > 0)
            return;
        _BgEffectAnimation.Play();
        _Timer = Between(MinIntervalTime, MaxIntervalTime);
    }

    private static float Between(float from, float to) => from + Random.Shared.NextSingle() * (to - from);
}
