using System.Globalization;
using System.Numerics;

namespace Clubroom.Engine.Ui;

/// <summary>Room kept free along the sides of a rectangle, in whole units.</summary>
public readonly record struct Padding(int Left, int Top, int Right, int Bottom)
{
    public Vector2 Size => new(Left + Right, Top + Bottom);

    /// <summary>Reads one number for all sides, two for the sides and for top and bottom, or all four.</summary>
    public static Padding Parse(string text)
    {
        var sides = Array.ConvertAll(text.Split(' ', StringSplitOptions.RemoveEmptyEntries), n => int.Parse(n, CultureInfo.InvariantCulture));
        return sides switch
        {
            [var all] => new(all, all, all, all),
            [var x, var y] => new(x, y, x, y),
            [var left, var top, var right, var bottom] => new(left, top, right, bottom),
            _ => throw new FormatException("Padding takes 1, 2 or 4 whole numbers: left, top, right, bottom."),
        };
    }
}
