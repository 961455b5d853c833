using TimeType = Util.TimeType;

namespace Clubroom.Client.Screens.Frame;

/// <summary>What is left of an offer, in its largest whole unit: days, hours or minutes.</summary>
public readonly record struct RemainingTime(int Number, TimeType Unit)
{
    public string Text => $"{Number}";

    /// <summary>"3 days left" in one text.</summary>
    public string LabelText => Part("あと") + SpanText;

    /// <summary>"3 days".</summary>
    public string SpanText => Text + Part(Unit switch
    {
        TimeType.Day => "日",
        TimeType.Hours => "時間",
        _ => "分",
    });

    /// <param name="maxDays">More days than this are not told apart.</param>
    public static RemainingTime Of(int seconds, int maxDays = int.MaxValue) => Util.Date.ConvertDayHrMinSec(Math.Max(0, seconds)) switch
    {
        (var days, TimeType.Day) => new(Math.Min(days, maxDays), TimeType.Day),
        (_, TimeType.Seconds) => new(0, TimeType.Minutes),
        var (number, unit) => new(number, unit),
    };

    /// <summary>Whether the label of a unit shows beside the number.</summary>
    public ViewState Shows(TimeType unit) => ViewStateUtil.IsVisible(Unit == unit);

    private static string Part(string key) => LocalizeUtil.GetUILocalizeText($"[@#マイページバナー_開催中のキャンペーンPU_期限：{key}]");
}
