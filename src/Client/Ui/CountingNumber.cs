using System.Globalization;

namespace Clubroom.Client.Ui;

/// <summary>Has a label count to its next number before the player's eyes. What stands there first is simply there.</summary>
public sealed class CountingNumber : Component
{
    /// <summary>Seconds from one number to the next.</summary>
    public float Time = 0.7f;

    /// <summary>Says what is counted, if that changes. Of something else there are at once as many as there are.</summary>
    public Label? Subject;

    [NotCloned]
    private Label? _label;
    [NotCloned]
    private string _shown = "", _subject = "";
    [NotCloned]
    private int? _from;
    [NotCloned]
    private int _to;
    [NotCloned]
    private float _passed;

    protected override void OnFrame()
    {
        _label ??= Owner.Get<Label>()!;
        if (_label.Text != _shown)
            Begin(_label.Text);
        if (_from is not { } from || _passed >= Time)
            return;
        _passed = Math.Min(Time, _passed + GameClock.FrameTime);
        var share = 1 - MathF.Pow(1 - _passed / Time, 3);
        _label.Text = _shown = Util.String.GetSeparatedNum(from + (int)((_to - (long)from) * share));
    }

    private void Begin(string text)
    {
        var before = _to;
        _shown = text;
        if (!int.TryParse(text, NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out _to))
            return;
        var subject = Subject?.Text ?? "";
        _passed = _from is null || subject != _subject ? Time : 0;
        (_from, _subject) = (before, subject);
    }
}
