using System.Text.Json;
using Clubroom.Engine.Files;
using Clubroom.Engine.Window;

namespace Clubroom.Client.Platform;

/// <summary>What a platform's game services keep for a player: achievements, scores and one saved text.</summary>
public interface ISocialPlatform
{
    void Initialize();

    /// <param name="callback">Told of success, or of the reason why not.</param>
    void Auth(Action<bool, string> callback);

    void ShowAchievementList(Action<bool> callback);

    void CompleteAchievement(string id, Action<bool> callback);

    void LoadAchievements(Action<bool, string[]?> callback);

    void ShowLeaderboardList(Action<bool> callback);

    void SendLeaderboardScore(string id, int score, Action<bool> callback);

    void Save(string data, Action<bool, string> callback);

    /// <param name="callback">Gets the text and, if there is none, the reason.</param>
    void Load(Action<string, string> callback);
}

/// <summary>
/// Stands for the game services that a desktop doesn't have: it keeps everything in one file of this machine and
/// has no lists of its own to show.
/// </summary>
public sealed class NativeSocialPlatform : ISocialPlatform
{
    private Record? _record;
    private double _savedAt;

    private static string SavePath => Path.Combine(AppFolders.Data, Constant.inherit_data);

    public void Initialize()
    {
    }

    public void Auth(Action<bool, string> callback)
    {
        _record ??= Read();
        callback(true, "");
    }

    public void ShowAchievementList(Action<bool> callback) => callback(false);

    public void CompleteAchievement(string id, Action<bool> callback) => callback(Change(record => record.Achievements.Add(id)));

    public void LoadAchievements(Action<bool, string[]?> callback) => callback(_record is not null, _record?.Achievements.ToArray());

    public void ShowLeaderboardList(Action<bool> callback) => callback(false);

    public void SendLeaderboardScore(string id, int score, Action<bool> callback) =>
        callback(Change(record => record.Scores[id] = Math.Max(score, record.Scores.GetValueOrDefault(id, score))));

    public void Save(string data, Action<bool, string> callback)
    {
        var isSaved = Change(record => record.Data = data);
        callback(isSaved, isSaved ? "" : _record is null ? "Not Login" : "The file could not be written.");
    }

    public void Load(Action<string, string> callback) =>
        callback(_record?.Data ?? "", _record is null ? "Not Login" : _record.Data is null ? "Nothing was saved." : "");

    private static Record Read()
    {
        using var file = new SecureFileStore();
        if (!SecureFileStore.Exists(SavePath) || !file.Open(SavePath, SecureFileStore.OpenMode.Read, isEncrypted: true))
            return new();
        try
        {
            return JsonSerializer.Deserialize<Record>(file.ReadString()) ?? new();
        }
        catch (Exception e) when (e is JsonException or IOException or FormatException or System.Security.Cryptography.CryptographicException)
        {
            Log.Warning($"The saved achievements can't be read: {e.Message}");
            return new();
        }
    }

    /// <summary>Changes the record and keeps it. The time played only grows: of two copies the longer played one counts.</summary>
    private bool Change(Action<Record> change)
    {
        if (_record is null)
            return false;
        change(_record);
        _record.SecondsPlayed += GameClock.RealTime - _savedAt;
        _savedAt = GameClock.RealTime;
        using var file = new SecureFileStore();
        if (!file.Open(SavePath, SecureFileStore.OpenMode.Write, isEncrypted: true))
            return false;
        file.WriteString(JsonSerializer.Serialize(_record));
        return file.Close();
    }

    private sealed class Record
    {
        public HashSet<string> Achievements { get; set; } = [];
        public Dictionary<string, int> Scores { get; set; } = [];
        public string? Data { get; set; }
        public double SecondsPlayed { get; set; }
    }
}

/// <summary>The game services of the platform that the game runs on.</summary>
public static class SocialPlatformManager
{
    public static ISocialPlatform Platform { get; } = new NativeSocialPlatform();

    /// <param name="then">Told which ones the platform has taken, once it has answered for all.</param>
    public static void CompleteAchievements(string[] ids, Action<string[]> then)
    {
        var completed = new List<string>();
        SrvnTask.Start([.. ids.Select(id => new SrvnTask.Action(done => Platform.CompleteAchievement(id, isCompleted =>
        {
            if (isCompleted)
                completed.Add(id);
            done();
        })))], () => then([.. completed]));
    }
}

public static class StoreRequestReviewManager
{
    /// <summary>Opens the game's page in the store.</summary>
    public static void RequestStoreReview() => App.OpenPage(ProjectSetting.GetAppStoreUrl);
}
