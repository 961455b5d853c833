using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Animation;

/// <summary>A colour that changes from 0 to 1, straight between its stops.</summary>
public readonly record struct Gradient
{
    private readonly (float At, Colour Colour)[]? _stops;

    public Gradient(params (float At, Colour Colour)[] stops) => _stops = stops;

    /// <summary>Reads stops such as "#FFFFFF, 0.7 #FFC23C, #FFC23C00"; a first and a last one need no place.</summary>
    public static Gradient Parse(string text)
    {
        var stops = text.Split(',');
        return new([.. stops.Select((stop, i) => ParseStop(stop.Trim(), i == 0 ? 0 : 1))]);
    }

    /// <summary>The colour at a place; white without any stop.</summary>
    public Colour At(float place)
    {
        if (_stops is not [var before, ..])
            return Colour.White;
        foreach (var stop in _stops)
        {
            if (place <= stop.At)
                return stop.At > before.At ? Colour.Lerp(before.Colour, stop.Colour, (place - before.At) / (stop.At - before.At)) : stop.Colour;
            before = stop;
        }
        return before.Colour;
    }

    private static (float, Colour) ParseStop(string stop, float place) => stop.Split(' ') switch
    {
        [var colour] => (place, Colour.Parse(colour)),
        [var at, var colour] => (float.Parse(at, System.Globalization.CultureInfo.InvariantCulture), Colour.Parse(colour)),
        _ => throw new FormatException($"'{stop}' is no stop of a gradient such as '0.7 #FFC23C'."),
    };
}
