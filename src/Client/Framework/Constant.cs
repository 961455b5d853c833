using System.Runtime.CompilerServices;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Ciphers;

namespace RvAppBase;

/// <summary>
/// Texts that a build can change without touching code, from the built-in tables "constpj" and "constrvab": lines of
/// KEY,VALUE. The first line of a key counts; lines without a comma are remarks.
/// </summary>
/// <remarks>The names of headers stand in <see cref="Clubroom.Protocol.Api.ApiDefine"/>, where the server finds them too.</remarks>
public static class Constant
{
    private static readonly string[] Tables = ["constpj", "constrvab"];
    private static Dictionary<string, string>? _texts;

    public static string ANDROID_REVIEW_SALT => Required();

    /// <summary>Where the club tells its news outside of the game; below the asset host unless it is a whole address.</summary>
    public static string SOCIAL_MEDIA_URL => Text();

    public static string CryptDefaultSecretKey => Required();
    public static string CryptDefaultKeyBase => Required();
    public static string FileNameSaltKey => Required();

    public static string UuidKey => Required();
    public static string ReviewUuidKey => Required();

    public static string CRITICAL_MESSAGE => Text();
    public static string API_ERROR_MESSAGE => Text();
    public static string ASSET_LOAD_ERROR_MESSAGE => Text();
    public static string TIMEOUT_ERROR_MESSAGE => Text();
    public static string PAYMENT_ERROR_MESSAGE => Text();
    public static string NETWORK_ERROR_MESSAGE => Text();

    public static string CACHE_FILE_NAME => Required();
    public static string SCREENSHOT_FILE_NAME => Required();
    public static string FILE_FORMAT => Text();
    public static string inherit_data => Required();

    public static string HIDE_STYLE => Text();
    public static string CLONE_PANEL_NAME => Text();
    public static string LAYERNAME => Text();
    public static string ANIM_LOADING_START => Text();
    public static string ANIM_LOADING_END => Text();

    public static string OnLoadActionName => Text();
    public static string OnCloseActionName => Text();
    public static string ArgName => Text();

    public static string PAUSE => Text();
    public static string WAIT => Text();
    public static string ERROR => Text();
    public static string WARNING => Text();
    public static string MAINTENANCE => Text();
    public static string SEARCH_TEXT => Text();
    public static string CLEAR => Text();
    public static string WAIT_TIME => Text();
    public static string ERROR_CODE => Text();

    public static string IAP_DEBUG_PREFIX => Text();

    /// <summary>The cipher of everything that is stored on this machine.</summary>
    public static DataCipher DefaultCipher => new(CryptDefaultSecretKey, CryptDefaultKeyBase);

    /// <summary>Takes the tables from a folder, for whoever needs a constant before the built-in resources are packed.</summary>
    public static void Read(string folder) =>
        _texts = Parse(Tables.Select(name => File.ReadAllText(Path.Combine(folder, name + ".txt"))));

    public static string? Get(string key)
    {
        _texts ??= Parse(Tables.Select(Resources.Load<string>));
        if (_texts.TryGetValue(key, out var text))
            return text;
        Log.Error($"key={key}が見つかりませんでした。");
        return null;
    }

    internal static Dictionary<string, string> Parse(IEnumerable<string?> tables)
    {
        var texts = new Dictionary<string, string>();
        foreach (var line in tables.SelectMany(table => (table ?? "").Replace("\r", "").Split('\n')))
        {
            if (line.Split(',') is [var key, var text, ..])
                texts.TryAdd(key, text);
        }
        return texts;
    }

    private static string Text([CallerMemberName] string key = "") => Get(key) ?? "";

    /// <summary>Secrets and names of files must not silently become empty.</summary>
    private static string Required([CallerMemberName] string key = "") =>
        Get(key) is { Length: > 0 } text ? text : throw new InvalidOperationException($"The constant {key} is missing.");
}
