using System.Numerics;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Drawing;

/// <summary>
/// A character as a label shows it. What is changed here shows after <see cref="Label.ApplyGlyphs"/>, until the label lays
/// its text out anew.
/// </summary>
public sealed class Glyph
{
    private readonly Vector2 _place;

    internal Glyph(int index, int letter, bool isVisible, Vector2 place, float alpha) =>
        (Index, Letter, IsVisible, _place, Alpha) = (index, letter, isVisible, place, alpha);

    /// <summary>Where the character stands in the label's text.</summary>
    public int Index { get; }

    /// <summary>Its number among all letters of the layout.</summary>
    internal int Letter { get; }

    /// <summary>False for spaces and line ends.</summary>
    public bool IsVisible { get; }

    /// <summary>The middle of the character, measured from the object's pivot; 0,0 for one that is not visible.</summary>
    public Vector2 Center => IsVisible ? _place + Offset : default;

    /// <summary>How far the character is moved from where the layout put it.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>The colour instead of the text's own.</summary>
    public Colour? Colour { get; set; }

    public float Alpha { get; set; }
}
