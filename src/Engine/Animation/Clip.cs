using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Animation;

/// <summary>A named movement: curves for properties of an object and of those below it.</summary>
public sealed class Clip : EngineObject
{
    public Clip(string name, float length, bool isLooping, params ClipCurve[] curves)
    {
        Name = name;
        Length = length;
        IsLooping = isLooping;
        Curves = curves;
    }

    public float Length { get; }

    public bool IsLooping { get; }

    public IReadOnlyList<ClipCurve> Curves { get; }
}

/// <summary>One animated property.</summary>
/// <param name="Path">The names from the player's object down to the one that is moved; empty for the player's own.</param>
/// <param name="Property">
/// "active", "position", "at", "size", "rotation", "scale", "colour", "alpha", "sprite", or a public member of a
/// component ("Value", "Meter.Value"); a part of it may follow ("position.x").
/// </param>
public abstract record ClipCurve(string Path, string Property)
{
    /// <summary>The time of the last key.</summary>
    public abstract float Length { get; }
}

/// <summary>A property made of numbers, with a curve for each of them; colours, vectors and switches are such.</summary>
public sealed record NumberCurve(string Path, string Property, params Curve[] Channels) : ClipCurve(Path, Property)
{
    public override float Length => Channels.Max(channel => channel.Length);
}

/// <summary>A property that changes at once: a text, or an asset such as a sprite.</summary>
public sealed record StepCurve(string Path, string Property, params (float Time, object Value)[] Steps) : ClipCurve(Path, Property)
{
    public override float Length => Steps[^1].Time;

    /// <summary>The value of the last step up to a time; before the first, that of the first.</summary>
    public object At(float time)
    {
        var value = Steps[0].Value;
        foreach (var step in Steps)
        {
            if (step.Time > time)
                break;
            value = step.Value;
        }
        return value;
    }
}
