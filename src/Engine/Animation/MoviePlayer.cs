using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Sound;

namespace Clubroom.Engine.Animation;

/// <summary>Plays a movie into a texture, together with its sound.</summary>
public sealed class MoviePlayer : Component
{
    /// <summary>How far sound and pictures may drift apart before the sound follows.</summary>
    private const float Tolerance = 0.1f;

    [NotCloned]
    private readonly AudioSource _sound = new();
    [NotCloned]
    private Movie? _open;
    [NotCloned]
    private MovieStage? _stage;
    [NotCloned]
    private Texture? _ownTexture;
    [NotCloned]
    private float _time;

    /// <summary>The movie is open, and its first picture stands in the texture.</summary>
    public event Action<MoviePlayer>? Prepared;

    public Movie? Movie { get; set => Choose(ref field, value); }

    /// <summary>The file that holds the movie, if it is not at hand.</summary>
    public string? Address { get; set => Choose(ref field, value); }

    /// <summary>Whether the movie starts with the component.</summary>
    public bool PlaysByItself { get; set; } = true;

    public bool IsLooping { get; set; }

    /// <summary>Whether the movie runs or is about to; it no longer does once it has ended.</summary>
    [field: NotCloned]
    public bool IsPlaying { get; private set; }

    public bool IsPrepared => _stage is not null;

    /// <summary>The loudness, from 0 to 3.</summary>
    public float Volume
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 3);
            _sound.Volume = field;
        }
    } = 1;

    /// <summary>Takes the pictures in place of the player's own texture.</summary>
    public Texture? Target { get; set; }

    /// <summary>What shows the pictures; none before the first.</summary>
    public Texture? Texture => IsPrepared ? Target.OrNull() ?? _ownTexture : null;

    public float Length => _open?.Length ?? 0;

    /// <summary>Seconds since the movie's start.</summary>
    public float Time
    {
        get => _time;
        set
        {
            _time = Math.Clamp(value, 0, Length);
            _sound.Time = _time;
            Show();
        }
    }

    /// <summary>The number of the picture that shows, from 0; -1 before the first.</summary>
    public int Picture
    {
        get => _open is null ? -1 : (int)(_time * _open.FrameRate + 1e-3f);
        set => Time = _open is null ? 0 : value / _open.FrameRate;
    }

    /// <summary>Opens the movie and shows its first picture.</summary>
    public void Prepare()
    {
        if (IsPrepared)
            return;
        _open = Movie.OrNull() ?? (Address is null ? null : Movie.Open(Address));
        if (_open is null)
        {
            Log.Error($"{Name} has no movie to play: {Address ?? "none is set"}.");
            IsPlaying = false;
            return;
        }
        _stage = new(_open);
        _ownTexture = new(_open.Width, _open.Height);
        (_sound.Clip, _sound.Volume) = (_open.Sound, Volume);
        Show();
        Prepared?.Invoke(this);
    }

    public void Play()
    {
        IsPlaying = true;
        if (IsPrepared)
            _sound.Play();
    }

    public void Pause()
    {
        IsPlaying = false;
        _sound.Pause();
    }

    /// <summary>Stops and goes back to the first picture.</summary>
    public void Stop()
    {
        Pause();
        Time = 0;
    }

    protected internal override void OnActivate()
    {
        if (PlaysByItself)
            Play();
    }

    protected internal override void OnDeactivate() => Pause();

    protected internal override void OnDestroy() => Close();

    protected internal override void OnAnimate()
    {
        if (!IsPlaying)
            return;
        if (IsPrepared)
        {
            Advance(GameClock.FrameTime);
            return;
        }
        Prepare();
        if (IsPlaying)
            _sound.Play();
    }

    private void Advance(float seconds)
    {
        var picture = Picture;
        _time += seconds;
        if (_time >= Length && !IsLooping)
        {
            _time = Length;
            Pause();
            return;
        }
        if (_time >= Length)
        {
            Time = Length > 0 ? _time % Length : 0;
            _sound.Play();
        }
        else if (_sound.IsPlaying && MathF.Abs(_sound.Time - _time) > Tolerance)
        {
            _sound.Time = _time;
        }
        if (Picture != picture)
            Show();
    }

    private void Show()
    {
        if (Texture is { } texture)
            _stage!.Draw(texture, _time);
    }

    private void Choose<T>(ref T? field, T? value) where T : class
    {
        if (Equals(field, value))
            return;
        Close();
        field = value;
    }

    private void Close()
    {
        _sound.Stop();
        _ownTexture?.Destroy();
        if (_open != Movie)
            _open?.Destroy();
        (_open, _stage, _ownTexture, _time) = (null, null, null, 0);
    }
}
