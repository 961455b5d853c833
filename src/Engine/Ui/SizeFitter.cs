using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Ui;

/// <summary>Keeps a rectangle as wide or as high as its content, around its pivot.</summary>
public class SizeFitter : Arranger
{
    public bool FitWidth { get; set; }

    public bool FitHeight { get; set; }

    /// <summary>A text that is wider goes on in further lines; 0 for any width.</summary>
    public float MaxWidth { get; set; }

    /// <summary>A text with a greatest width may take more lines up to this height, if they end better.</summary>
    public float MaxHeight { get; set; }

    protected override bool Arrange()
    {
        var before = Transform.Size;
        if (FitWidth)
            Transform.Size = before with { X = MaxWidth > 0 && Owner.Get<Label>() is { } label ? label.WidthWithin(MaxWidth, MaxHeight) : ContentSize(Owner).X };
        // The height of a text follows from its width.
        if (FitHeight)
            Transform.Size = Transform.Size with { Y = ContentSize(Owner).Y };
        return Transform.Size != before;
    }
}
