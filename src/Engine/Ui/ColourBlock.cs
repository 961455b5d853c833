using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Ui;

/// <summary>The tints that show the states of a control.</summary>
public record struct ColourBlock
{
    public ColourBlock() { }

    public Colour Normal { get; set; } = Colour.White;

    public Colour Highlighted { get; set; } = new(0.96f, 0.96f, 0.96f);

    public Colour Pressed { get; set; } = new(0.78f, 0.78f, 0.78f);

    public Colour Selected { get; set; } = new(0.96f, 0.96f, 0.96f);

    public Colour Disabled { get; set; } = new(0.78f, 0.78f, 0.78f, 0.5f);

    public float Multiplier { get; set; } = 1;

    /// <summary>How long a change of tint takes, in seconds.</summary>
    public float FadeTime { get; set; } = 0.1f;
}
