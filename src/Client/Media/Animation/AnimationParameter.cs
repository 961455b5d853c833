namespace Clubroom.Client.Media.Animation;

/// <summary>How a timeline's time becomes the time of an animation.</summary>
public sealed class AnimationParameter
{
    public float PlaySpeed = 1;

    /// <summary>The share that is left out at the beginning.</summary>
    public float SkipTime;

    public bool IsReverse;
    public bool IsLoop;

    /// <summary>How long an animation of this length takes.</summary>
    public float GetPlayTime(float duration) => PlaySpeed > 0 ? duration / PlaySpeed * (1 - SkipTime) : 0;

    public float GetSampleTime(float time, float duration)
    {
        if (SkipTime >= 1)
            return duration;
        if (PlaySpeed <= 0)
            return 0;
        var skipped = SkipTime * duration;
        var rest = duration - skipped;
        time *= PlaySpeed;
        if (IsLoop && rest > 0)
            time -= MathF.Floor(time / rest) * rest;
        return IsReverse ? duration - skipped - time : skipped + time;
    }
}

/// <summary>Shows clips and particles at any instant. The same time always gives the same picture.</summary>
public sealed class PlayableInstance
{
    private const int Seed = 100;

    private readonly ClipPlayer[] _animations;
    private readonly Particles[] _particles;
    private readonly Func<float, float, float>? _sampleTime;

    /// <summary>Takes everything that moves on an object and below it.</summary>
    /// <param name="sampleTime">Leads from the time and a clip's length to the clip's time; without it clips are left alone.</param>
    /// <param name="seed">Makes particles fall otherwise.</param>
    public PlayableInstance(SceneObject target, Func<float, float, float>? sampleTime, int seed = Seed)
    {
        _sampleTime = sampleTime;
        _animations = sampleTime is null ? [] : [.. target.GetBelow<ClipPlayer>(withInactive: true)];
        _particles = [.. target.GetBelow<Particles>(withInactive: true)];
        foreach (var player in _animations)
        {
            player.PlaysByItself = false;
            player.Stop();
        }
        foreach (var source in _particles)
            source.Seed ??= seed;
    }

    public void Sample(float time)
    {
        foreach (var player in _animations)
        {
            if (player.IsAlive() && player.DefaultState is { } clip)
                player.Sample(clip.Name, _sampleTime!(time, clip.Length));
        }
        foreach (var source in _particles)
        {
            if (source.IsAlive())
                source.JumpTo(time, withBelow: false);
        }
    }
}

/// <summary>Finds, for a clip's name, the player that has it: the object's own or one of its children's.</summary>
public sealed class BlendAnimation
{
    private readonly Dictionary<string, ClipPlayer> _AnimationClipMap;

    public BlendAnimation(SceneObject root) => _AnimationClipMap = root.Children.Prepend(root)
        .Select(part => part.Get<ClipPlayer>()).OfType<ClipPlayer>()
        .SelectMany(player => player.Clips.Select(clip => (clip.Name, player)))
        .ToDictionary(clip => clip.Name, clip => clip.player);

    public void Play(string clipName, float timeScale = 1, Action? onComplete = null) => GetAnimation(clipName).Play(clipName, timeScale, onComplete);

    public void SetLast(string clipName) => GetAnimation(clipName).SetLast(clipName);

    public bool IsPlaying(string clipName) => GetAnimation(clipName).IsPlaying;

    public ClipPlayer GetAnimation(string clipName) => _AnimationClipMap[clipName];
}
