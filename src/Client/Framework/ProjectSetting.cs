using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Ciphers;

namespace RvAppBase;

/// <summary>
/// Which server this client talks to, and the values that tune it. The program writes them, enciphered, before the
/// first scene starts; the key is itself enciphered and built in as "psf".
/// </summary>
public sealed class ProjectSetting
{
    private const string ASSET_NAME = "psf";
    private const string FILE_NAME = "psf.bytes";

    private static ProjectSetting? _loaded;
    private static ProjectSetting? _written;
    private static Regex[] _rawDirs = [];
    private static Regex[] _mouthMotionDirs = [];

    public string EnvName = "", ApiUrl = "", AppKey = "", AssetUrl = "", AppVersion = "";
    public bool IsApiEncrypt = true;

    /// <summary>Patterns of the assets that are files of their own instead of parts of bundles.</summary>
    public List<string> RawResourceDir = [];

    public float SoundBgmCrossFadeTime = 0.5f, SoundBgmStopFadeTime = 0.5f, SoundSeStopFadeTime = 0.25f, SoundVoiceStopFadeTime = 0.25f;
    public float LongTapStartTime = 0.2f, LongTapEndTime = 1;
    public string AndroidBackSoundPath = "";

    /// <summary>Below this loudness of a voice the mouth is closed.</summary>
    public float MouthMotionThreshold = 0.0001f;

    /// <summary>Patterns of the voices that have data for the mouth.</summary>
    public List<string> MouthMotionVoiceDir = [];

    public string AnalyticsAppsflyerDevKey = "", AnalyticsAppId = "";
    public string AppStoreUrlGooglePlay = "";

    public static string GetEnvName => Loaded.EnvName;
    public static string GetApiUrl => Loaded.ApiUrl;
    public static string GetAppKey => Loaded.AppKey;
    public static string GetAssetUrl => Loaded.AssetUrl;
    public static string GetAppVersion => Loaded.AppVersion;
    public static bool GetIsApiEncrypt => Loaded.IsApiEncrypt;
    public static float GetSoundBgmCrossFadeTime => Loaded.SoundBgmCrossFadeTime;
    public static float GetSoundBgmStopFadeTime => Loaded.SoundBgmStopFadeTime;
    public static float GetSoundSeStopFadeTime => Loaded.SoundSeStopFadeTime;
    public static float GetSoundVoiceStopFadeTime => Loaded.SoundVoiceStopFadeTime;
    public static float GetLongTapStartTime => Loaded.LongTapStartTime;
    public static float GetLongTapEndTime => Loaded.LongTapEndTime;
    public static string GetAndroidBackSoundPath => Loaded.AndroidBackSoundPath;
    public static float GetMouthMotionThreshold => Loaded.MouthMotionThreshold;
    public static string GetAnalyticsAppsflyerDevKey => Loaded.AnalyticsAppsflyerDevKey;
    public static string GetAnalyticsAppId => Loaded.AnalyticsAppId;
    public static string GetAppStoreUrl => Loaded.AppStoreUrlGooglePlay;

    /// <summary>Whether new versions come from a store. If not, players get them where they got the game.</summary>
    public static bool HasAppStore => GetAppStoreUrl != "";

    private static ProjectSetting Loaded => _loaded ?? throw new InvalidOperationException("The project settings are not loaded yet.");

    private static string FilePath => Path.Combine(AppFolders.Data, FILE_NAME);

    public static bool IsRawDir(string path) => _rawDirs.Any(dir => dir.IsMatch(path));

    public static bool IsMouthMotionDir(string path) => _mouthMotionDirs.Any(dir => dir.IsMatch(path));

    /// <summary>Reads the settings, once; then calls back.</summary>
    /// <exception cref="InvalidDataException">The file is missing or damaged. It is written anew if this program wrote it, and the next call tries again.</exception>
    public static void Init(Action callback)
    {
        if (_loaded is null)
        {
            using var timer = new DebugTimer.Scope("ProjectSetting.Init");
            _loaded = Read();
            _rawDirs = [.. _loaded.RawResourceDir.Select(dir => new Regex(dir))];
            _mouthMotionDirs = [.. _loaded.MouthMotionVoiceDir.Select(dir => new Regex(dir))];
        }
        callback();
    }

    /// <summary>Writes the settings of this installation: what is built in as "settings", the program's version, and the server to talk to.</summary>
    /// <param name="address">Ends in a slash; paths are appended to it.</param>
    public static void Install(string address, string appKey)
    {
        var settings = ApiJson.Read<ProjectSetting>(Encoding.UTF8.GetBytes(Resources.Load<string>("settings")!))!;
        (settings.AppVersion, settings.ApiUrl, settings.AssetUrl, settings.AppKey) = ($"{GameVersion.Current}", address, address, appKey);
        settings.Save();
    }

    /// <summary>Keeps the settings for the next <see cref="Init"/>.</summary>
    public void Save()
    {
        SafeFile.Write(FilePath, Encoding.ASCII.GetBytes(FileCipher().EncryptString(Encoding.UTF8.GetString(ApiJson.Write(this)))));
        (_loaded, _written) = (null, this);
    }

    private static ProjectSetting Read()
    {
        try
        {
            return ApiJson.Read<ProjectSetting>(Encoding.UTF8.GetBytes(FileCipher().DecryptString(File.ReadAllText(FilePath))))!;
        }
        catch (Exception e) when (e is IOException or FormatException or CryptographicException or System.Text.Json.JsonException)
        {
            _written?.Save();
            throw new InvalidDataException($"{e.Message}\n{FilePath}", e);
        }
    }

    private static DataCipher FileCipher()
    {
        var key = Resources.Load<string>(ASSET_NAME) ?? throw new InvalidDataException($"The built-in {ASSET_NAME} is missing.");
        return new(Constant.DefaultCipher.DecryptString(key.Trim()), Constant.CryptDefaultKeyBase);
    }
}
