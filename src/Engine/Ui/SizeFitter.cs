using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Ui;

/// <summary>Keeps a rectangle as wide or as high as its content, around its pivot.</summary>
public class SizeFitter : Arranger
{
    public bool FitWidth { get; set; }

    public bool FitHeight { get; set; }

    /// <summary>A text that is wider goes on in further lines of about the same length; 0 for any width.</summary>
    public float MaxWidth { get; set; }

    protected override bool Arrange()
    {
        var before = Transform.Size;
        if (FitWidth)
            Transform.Size = before with { X = Limit(ContentSize(Owner).X) };
        // The height of a text follows from its width.
        if (FitHeight)
            Transform.Size = Transform.Size with { Y = ContentSize(Owner).Y };
        return Transform.Size != before;
    }

    private float Limit(float width)
    {
        if (MaxWidth <= 0 || width <= MaxWidth)
            return width;
        // Lines don't break at every letter: they need a little room.
        const float room = 1.1f;
        return Math.Min(MaxWidth, width / MathF.Ceiling(width / MaxWidth) * room);
    }
}
