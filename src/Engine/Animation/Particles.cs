using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Animation;

/// <summary>
/// A source of particles. Where each of them is follows from the seed, its number and the time alone, so that
/// any instant can be shown at once and always looks the same.
/// </summary>
public sealed class Particles : WorldGraphic, IScrubbed
{
    [NotCloned]
    private readonly List<(float From, float To)> _breaks = [];
    [NotCloned]
    private readonly List<Particle> _living = [];
    [NotCloned]
    private int _seed;
    [NotCloned]
    private bool _isStarted;

    public ParticleEffect? Effect { get; set => SetVisible(ref field, value); }

    /// <summary>Decides how the particles fall; none: another number for every start.</summary>
    public int? Seed { get; set; }

    public float Speed { get; set; } = 1;

    /// <summary>Whether the effect starts with the component.</summary>
    public bool PlaysByItself { get; set; } = true;

    /// <summary>Sources that show their effect wherever a particle of this one ends, and do nothing else.</summary>
    public Particles[] Followers { get; set; } = [];

    [field: NotCloned]
    public bool IsPlaying { get; private set; }

    /// <summary>Seconds since the start.</summary>
    [field: NotCloned]
    public float Time { get; private set; }

    /// <summary>Whether new particles come; those that live go on either way.</summary>
    public bool IsEmitting
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (!value)
                _breaks.Add((Time, float.PositiveInfinity));
            else if (_breaks.Count > 0)
                _breaks[^1] = _breaks[^1] with { To = Time };
        }
    } = true;

    /// <summary>When the last particle of an effect that does not loop is gone.</summary>
    public float End => Effect is { IsLooping: true } ? float.PositiveInfinity : (Effect?.Duration + Effect?.Life.To ?? 0) + FollowersEnd;

    protected internal override Rect Area => default;

    protected internal override Rect Reach
    {
        get
        {
            var (min, max) = (Vector2.Zero, Vector2.Zero);
            foreach (var particle in _living)
            {
                var radius = new Vector2(particle.Sprite.Size.Length() / 2 * particle.Scale);
                (min, max) = (Vector2.Min(min, particle.Place - radius), Vector2.Max(max, particle.Place + radius));
            }
            return new(min / PixelsPerUnit, (max - min) / PixelsPerUnit);
        }
    }

    private float FollowersEnd
    {
        get
        {
            var end = 0f;
            foreach (var follower in Followers)
                end = Math.Max(end, follower.End);
            return end;
        }
    }

    /// <summary>Starts the effect, or goes on after a pause.</summary>
    /// <param name="withBelow">Do the same to all sources below this one.</param>
    public void Play(bool withBelow = true) => ForEach(withBelow, p =>
    {
        p.Begin();
        p.IsPlaying = true;
    });

    public void Pause(bool withBelow = true) => ForEach(withBelow, p => p.IsPlaying = false);

    /// <summary>Ends the effect and removes its particles.</summary>
    public void Stop(bool withBelow = true) => ForEach(withBelow, p =>
    {
        (p.IsPlaying, p._isStarted) = (false, false);
        p.Show();
    });

    /// <summary>Shows the effect at a time after its start, and pauses there.</summary>
    public void JumpTo(float time, bool withBelow = true) => ForEach(withBelow, p =>
    {
        p.Begin();
        (p.IsPlaying, p.Time, p._seed) = (false, time, p.Seed ?? p._seed);
        p.Show();
    });

    protected internal override void OnActivate()
    {
        if (PlaysByItself)
            Play(withBelow: false);
    }

    protected internal override void OnDeactivate() => Stop(withBelow: false);

    protected internal override void OnAnimate()
    {
        if (!IsPlaying)
            return;
        Time += GameClock.FrameTime * Speed;
        if (Time >= End)
            Stop(withBelow: false);
        else
            Show();
    }

    protected internal override void Draw(SKCanvas canvas, SKSize size, Colour colour)
    {
        canvas.Scale(1 / PixelsPerUnit);
        foreach (var particle in _living)
            particle.Draw(canvas, colour);
    }

    void IScrubbed.ShowAt(float time)
    {
        if (PlaysByItself)
            JumpTo(time, withBelow: false);
    }

    private void ForEach(bool withBelow, Action<Particles> act)
    {
        if (!withBelow)
        {
            act(this);
            return;
        }
        var sources = Owner.GetBelow<Particles>(withInactive: true).ToArray();
        foreach (var source in sources.Except(sources.SelectMany(s => s.Followers)))
            act(source);
    }

    private void Begin()
    {
        if (_isStarted)
            return;
        (_isStarted, Time) = (true, 0);
        _seed = Seed ?? Random.Shared.Next();
        _breaks.Clear();
        if (!IsEmitting)
            _breaks.Add((0, float.PositiveInfinity));
    }

    /// <summary>Works out what lives at this time.</summary>
    private void Show()
    {
        if (_living.Count > 0)
            MarkStale();
        _living.Clear();
        if (_isStarted)
            Collect(_living, _seed, Time, Vector2.Zero);
        if (_living.Count > 0)
            MarkStale();
    }

    /// <summary>Adds what lives at a time after the source's start.</summary>
    private void Collect(List<Particle> living, int seed, float time, Vector2 origin)
    {
        if (Effect.OrNull() is not { Sprites.Count: > 0 } effect)
            return;
        var longest = effect.Life.To + FollowersEnd;
        for (var number = effect.FirstSince(time - longest); effect.BirthOf(number) is var birth && birth <= time; number++)
        {
            if (IsInBreak(birth))
                continue;
            var particle = effect.Create(seed, number, time - birth, origin, out var rest);
            if (rest > 0)
                living.Add(particle);
            else
                Follow(living, particle, -rest);
        }
    }

    private bool IsInBreak(float time)
    {
        foreach (var (from, to) in _breaks)
        {
            if (time >= from && time < to)
                return true;
        }
        return false;
    }

    private void Follow(List<Particle> living, Particle ended, float time)
    {
        foreach (var follower in Followers)
            follower.Collect(living, ended.Seed * 31 + ended.Number + 1, time, ended.Place);
    }
}

/// <summary>A particle as it is at one instant; place and size are design pixels, with y pointing up.</summary>
internal readonly record struct Particle(int Seed, int Number, Sprite Sprite, Vector2 Place, float Turn, float Scale, Colour Colour)
{
    public void Draw(SKCanvas canvas, Colour tint)
    {
        using var paint = Pictures.PaintIn(Colour * tint);
        var size = Sprite.Size * Scale;
        var unchanged = canvas.Save();
        canvas.Translate(Place.X, -Place.Y);
        canvas.RotateDegrees(-Turn);
        canvas.DrawImage(Sprite.Picture, SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y), Pictures.Smooth, paint);
        canvas.RestoreToCount(unchanged);
    }
}
