using System.Globalization;
using Clubroom.Engine.Files;
using Clubroom.Engine.Window;

namespace RvAppBase;

public enum Language { None, Ja, En }

/// <summary>
/// Finds the texts that screens name by keys such as "[@#アイテム一覧_所持リスト_アイテム個数表記]": first in the master tables,
/// then among those built in for the time before there are any.
/// </summary>
public static class LocalizeUtil
{
    private static Language _LanguageType;
    private static Dictionary<string, string>? _Cache;

    /// <summary>The player's language; before the server has told it, the system's.</summary>
    public static Language GetLanguageType =>
        _LanguageType != Language.None ? _LanguageType : App.Language == "en" ? Language.En : Language.Ja;

    private static MstUiLocalizeJa[] GetUILocalizeMaster => MasterUtil.GetTable<MstUiLocalizeJa>();

    public static void SetLanguageType(Language value) => _LanguageType = Enum.IsDefined(value) ? value : Language.Ja;

    /// <summary>Takes over all texts that are there by now.</summary>
    public static void UpdateUILocalizeCache()
    {
        using var timer = new DebugTimer.Scope("[Localize] AppLocalizeCache");
        _Cache ??= [];
        foreach (var item in AppLocalizeData.Load()?.Items ?? [])
            _Cache[item.Key] = item.GetText(GetLanguageType);
        if (ControllerBase.NowAuthState != AuthState.Complte)
            return;
        foreach (var record in GetUILocalizeMaster.Concat<IMstLocalize>(MasterUtil.GetTable<MstInitLocalizeJa>()))
            _Cache[record.textId!] = record.text ?? "";
    }

    /// <summary>The text of a key with its values in place; empty when there is no such key.</summary>
    public static string GetUILocalizeText(string? key, params string?[] replaceValues) => GetUILocalizeText(key, replaceValues, []);

    public static string GetUILocalizeText(string? key, string?[] replaceValues, Colour[] replaceColors)
    {
        if (string.IsNullOrEmpty(key))
            return "";
        if (Find(key) is { } text)
            return ReplaceLocalizeText(text, replaceValues, replaceColors);
        Log.Error($"ローカライズマスタが見つかりませんでした！(UI) --> {key}");
        return "";
    }

    /// <summary>Fills "{$value1}" and "{$color1}", and breaks lines where the text says "\n".</summary>
    public static string ReplaceLocalizeText(string text, string?[] values, Colour[] colors)
    {
        foreach (var (i, value) in values.Index())
            text = text.Replace($"{{$value{i + 1}}}", value);
        foreach (var (i, color) in colors.Index())
            text = text.Replace($"{{$color{i + 1}}}", Util.String.GetColorTag(color));
        return Util.String.ToCodeNewLine(text);
    }

    /// <summary>Fills the slots "{0}", "{1}" … of a master text, each in its colour if it has one; the key when that fails.</summary>
    public static string GetUIFormatText(string key, string[] texts, params Colour[] colors)
    {
        if (GetUILocalizeMaster.FirstOrDefault(record => record.textId == key)?.text is not { } format)
        {
            Log.Warning($"対象のKeyが見つかりませんでした： {key}");
            return key;
        }
        var coloured = texts.Select((text, i) => i < colors.Length ? Util.String.GetColorText(text, colors[i]) : text);
        try
        {
            return string.Format(CultureInfo.InvariantCulture, format, [.. coloured]);
        }
        catch (FormatException)
        {
            Log.Error($"文言の指定に誤りがあります。： {format}");
            return key;
        }
    }

    private static string? Find(string key)
    {
        if (_Cache is null)
            UpdateUILocalizeCache();
        if (_Cache!.TryGetValue(key, out var text))
            return text;
        text = GetUILocalizeMaster.FirstOrDefault(record => record.textId == key)?.text;
        if (text is not null)
            _Cache[key] = text;
        return text;
    }
}

/// <summary>The texts that are built in, for errors before any master table is there.</summary>
public sealed class AppLocalizeData
{
    public LocalizeItem[] Items = [];

    public static AppLocalizeData? Load() =>
        Resources.Load<string>(nameof(AppLocalizeData)) is { } json ? ApiJson.Read<AppLocalizeData>(System.Text.Encoding.UTF8.GetBytes(json)) : null;
}

public sealed class LocalizeItem
{
    public string Key = "", Ja = "", En = "";

    public string GetText(Language language) => language switch
    {
        Language.Ja => Ja,
        Language.En => En,
        _ => throw new ArgumentOutOfRangeException(nameof(language), $"未定義の言語タイプ: {language}"),
    };
}

/// <summary>Gives the label on or below its object the text of a key when it is first shown.</summary>
public sealed class LocalizeTMP : Component
{
    public string MstLocalizeKey = "";

    /// <summary>The label shows what the layout says, whatever the key.</summary>
    public bool IsUnUseKey;

    protected override void OnCreate()
    {
        if (IsUnUseKey || MstLocalizeKey.Length == 0)
            return;
        var text = LocalizeUtil.GetUILocalizeText(MstLocalizeKey);
        if (text.Length > 0 && Owner.GetBelow<Label>(withInactive: true).FirstOrDefault() is { } label)
            label.Text = text;
        else
            Log.Error($"[LocalizeTMP] MissingLocalizeKey: {Name}\n{MstLocalizeKey}");
    }
}
