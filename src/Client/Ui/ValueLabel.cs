using System.Globalization;

namespace Clubroom.Client.Ui;

public enum LowDigitType
{
    RoundDown,
    RoundUp,
    Round,
}

/// <summary>How a slider or a meter writes one of its numbers.</summary>
public abstract class ValueLabel
{
    public Label? Label;
    public string Prefix = "";
    public string Suffix = "";

    /// <summary>How many decimals are shown.</summary>
    public int Digit;

    /// <summary>Set off thousands.</summary>
    public bool HasSeparators;

    /// <summary>What becomes of the decimals that are not.</summary>
    public LowDigitType LowDigit;

    /// <summary>Write <see cref="MaxLabel"/> once the highest value is reached.</summary>
    public bool UseMaxText;

    public string MaxLabel = "";

    /// <summary>What stands there below the highest value, for a label without a number.</summary>
    public string NormalLabel = "";

    /// <param name="number">None for a label that only has texts.</param>
    protected void Show(double? number, bool isMax)
    {
        if (!Label.IsAlive())
            return;
        Label.Text = number is not { } value ? (isMax ? MaxLabel : NormalLabel)
            : isMax && UseMaxText ? MaxLabel
            : Prefix + Round(value).ToString($"{(HasSeparators ? 'N' : 'F')}{Digit}", CultureInfo.InvariantCulture) + Suffix;
    }

    private double Round(double value)
    {
        var factor = Math.Pow(10, Digit);
        return LowDigit switch
        {
            LowDigitType.RoundDown => Math.Floor(value * factor),
            LowDigitType.RoundUp => Math.Ceiling(value * factor),
            _ => Math.Round(value * factor, MidpointRounding.ToEven),
        } / factor;
    }
}
