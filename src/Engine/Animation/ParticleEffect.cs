using System.Globalization;
using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Animation;

/// <summary>Values between two limits, from which each particle draws its own.</summary>
public readonly record struct Spread(float From, float To)
{
    public static implicit operator Spread(float value) => new(value, value);

    /// <summary>Reads one number or two.</summary>
    public static Spread Parse(string text)
    {
        var numbers = Array.ConvertAll(text.Split(' ', StringSplitOptions.RemoveEmptyEntries), n => float.Parse(n, CultureInfo.InvariantCulture));
        return numbers.Length is 1 or 2 ? new(numbers[0], numbers[^1]) : throw new FormatException($"'{text}' is neither one number nor two.");
    }

    public float At(float share) => From + (To - From) * share;
}

/// <summary>How particles come, move and go. Measures are design pixels, seconds and degrees, with y pointing up.</summary>
public sealed class ParticleEffect : EngineObject
{
    private const float SwayTime = 1.5f;

    /// <summary>Each particle shows one of these.</summary>
    public IReadOnlyList<Sprite> Sprites { get; init; } = [];

    /// <summary>How long new particles come.</summary>
    public float Duration { get; init; } = 1;

    /// <summary>Whether they go on coming after that.</summary>
    public bool IsLooping { get; init; }

    /// <summary>New particles a second.</summary>
    public float Rate { get; init; }

    /// <summary>How many come at once at the beginning.</summary>
    public int Burst { get; init; }

    public Spread Life { get; init; } = 1;

    public Spread Speed { get; init; }

    /// <summary>The direction of the speed; 90 is up.</summary>
    public Spread Angle { get; init; } = 90;

    /// <summary>The upward change of speed in each second.</summary>
    public float Gravity { get; init; }

    /// <summary>How far particles swing to both sides, once every second and a half.</summary>
    public Spread Sway { get; init; }

    /// <summary>The size of the area that particles come from.</summary>
    public Vector2 Area { get; init; }

    public Spread Turn { get; init; }

    /// <summary>Degrees a second.</summary>
    public Spread Spin { get; init; }

    public Spread Scale { get; init; } = 1;

    /// <summary>What the scale is multiplied with in the course of a life, from 0 to 1.</summary>
    public Curve Size { get; init; } = Curve.Constant(1);

    /// <summary>The colour in the course of a life.</summary>
    public Gradient Colour { get; init; }

    /// <summary>How many particles come in a duration.</summary>
    private int Count => Burst + (int)MathF.Ceiling(Rate * Duration - 1e-3f);

    /// <summary>When a particle comes, if ever.</summary>
    internal float BirthOf(int number)
    {
        if (Count <= 0 || (number >= Count && !IsLooping))
            return float.PositiveInfinity;
        return number / Count * Duration + (number % Count < Burst ? 0 : (number % Count - Burst) / Rate);
    }

    /// <summary>A number before which no particle comes later than a time.</summary>
    internal int FirstSince(float time) => IsLooping && time > 0 ? (int)(time / Duration) * Count : 0;

    /// <summary>A particle at an age, or at its end if it does not live so long.</summary>
    /// <param name="rest">What remains of its life; below 0 the time since its end.</param>
    internal Particle Create(int seed, int number, float age, Vector2 origin, out float rest)
    {
        var chance = new Chance(seed, number);
        var life = Life.At(chance.Next());
        rest = life - age;
        age = Math.Min(age, life);

        var start = origin + Area * new Vector2(chance.Next() - 0.5f, chance.Next() - 0.5f);
        var (up, right) = MathF.SinCos(Angle.At(chance.Next()) * MathF.PI / 180);
        var speed = Speed.At(chance.Next());
        var sway = Sway.At(chance.Next()) * MathF.Sin(age * MathF.Tau / SwayTime);
        var place = start + speed * age * new Vector2(right, up) + new Vector2(sway, Gravity * age * age / 2);
        var turn = Turn.At(chance.Next()) + Spin.At(chance.Next()) * age;
        var scale = Scale.At(chance.Next()) * Size.At(age / life);
        var sprite = Sprites[(int)(chance.Next() * Sprites.Count)];
        return new(seed, number, sprite, place, turn, scale, Colour.At(age / life));
    }

    /// <summary>Numbers from 0 to just below 1 that follow from a seed and a particle's number.</summary>
    private struct Chance(int seed, int number)
    {
        private uint _state = (uint)seed * 747796405 + (uint)number * 2891336453 + 1;

        public float Next()
        {
            _state = _state * 747796405 + 2891336453;
            var word = ((_state >> (int)((_state >> 28) + 4)) ^ _state) * 277803737;
            return (((word >> 22) ^ word) >> 8) / 16777216f;
        }
    }
}
