using System.Globalization;

namespace Clubroom.Client.Ui.Texts;

/// <summary>Shows a number that clips can move like any other value.</summary>
public sealed class UINumeric : Label
{
    public float Value { get; set; }

    protected override void OnFrame() => Text = Value.ToString("G7", CultureInfo.InvariantCulture);
}
