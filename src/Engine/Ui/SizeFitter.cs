using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Ui;

/// <summary>Keeps a rectangle as wide or as high as its content, around its pivot.</summary>
public class SizeFitter : Arranger
{
    public bool FitWidth { get; set; }

    public bool FitHeight { get; set; }

    protected override bool Arrange()
    {
        var before = Transform.Size;
        if (FitWidth)
            Transform.Size = before with { X = ContentSize(Owner).X };
        // The height of a text follows from its width.
        if (FitHeight)
            Transform.Size = Transform.Size with { Y = ContentSize(Owner).Y };
        return Transform.Size != before;
    }
}
