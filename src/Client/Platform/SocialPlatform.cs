using System.Security.Cryptography;
using System.Text.Json;
using Clubroom.Client.Ui.Pages;
using Clubroom.Engine.Files;

namespace Clubroom.Client.Platform;

/// <summary>What a platform's game services keep for a player: achievements, scores and one saved text.</summary>
public interface ISocialPlatform
{
    /// <summary>The account that is signed in; empty if none is.</summary>
    string UserId { get; }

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
/// Stands for the game services that a desktop doesn't have. What it keeps lies beside the folders of client and server, where
/// other devices of the same server find it, and one whose folder was lost.
/// </summary>
public sealed class NativeSocialPlatform : ISocialPlatform
{
    private Record? _record;
    private double _savedAt;

    /// <summary>Shows the achievements by the ids of those that are done. It does so once, for its screen goes.</summary>
    public static Action<string[]>? AchievementList { get; set; }

    /// <summary>Shows the best scores by their leaderboards, once as well.</summary>
    public static Action<IReadOnlyDictionary<string, int>>? LeaderboardList { get; set; }

    public string UserId => _record?.UserId ?? "";

    private static string SavePath => Path.Combine(Path.GetDirectoryName(AppFolders.Data)!, "services");

    private static string EarlierPath => Path.Combine(AppFolders.Data, Constant.inherit_data);

    public void Initialize()
    {
    }

    public void Auth(Action<bool, string> callback)
    {
        _record ??= Read();
        callback(true, "");
    }

    public void ShowAchievementList(Action<bool> callback)
    {
        var show = AchievementList;
        AchievementList = null;
        show?.Invoke([.. _record?.Achievements ?? []]);
        callback(_record is not null && show is not null);
    }

    public void CompleteAchievement(string id, Action<bool> callback) => callback(Change(record => record.Achievements.Add(id)));

    public void LoadAchievements(Action<bool, string[]?> callback) => callback(_record is not null, _record?.Achievements.ToArray());

    public void ShowLeaderboardList(Action<bool> callback)
    {
        var show = LeaderboardList;
        LeaderboardList = null;
        show?.Invoke(_record?.Scores ?? []);
        callback(_record is not null && show is not null);
    }

    public void SendLeaderboardScore(string id, int score, Action<bool> callback) =>
        callback(Change(record => record.Scores[id] = Math.Max(score, record.Scores.GetValueOrDefault(id, score))));

    public void Save(string data, Action<bool, string> callback)
    {
        // Twice: a damaged file must not bring back the key to the game before.
        var isSaved = Change(record => record.Data = data) && Change(_ => { });
        callback(isSaved, isSaved ? "" : _record is null ? "Not Login" : "The file could not be written.");
    }

    public void Load(Action<string, string> callback)
    {
        // Another device may have saved since.
        if (_record is not null)
            _record = Read();
        callback(_record?.Data ?? "", _record is null ? "Not Login" : _record.Data is null ? "Nothing was saved." : "");
    }

    /// <summary>An account that can't be read is a new one: what it led to can still be had by password.</summary>
    private static Record Read()
    {
        try
        {
            var record = SealedFile.Read(SavePath, content => JsonSerializer.Deserialize<Record>(content)) ?? ReadEarlier();
            if (record.UserId == "")
            {
                record.UserId = Guid.NewGuid().ToString("N");
                SealedFile.Write(SavePath, JsonSerializer.SerializeToUtf8Bytes(record));
            }
            return record;
        }
        catch (Exception e) when (e is LostFileException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The account of the game services can't be kept: {e.Message}");
            return new() { UserId = Guid.NewGuid().ToString("N") };
        }
    }

    /// <summary>What earlier versions kept in the client's own folder.</summary>
    private static Record ReadEarlier()
    {
        using var file = new SecureFileStore();
        if (!SecureFileStore.Exists(EarlierPath) || !file.Open(EarlierPath, SecureFileStore.OpenMode.Read, isEncrypted: true))
            return new();
        try
        {
            return JsonSerializer.Deserialize<Record>(file.ReadString()) ?? new();
        }
        catch (Exception e) when (e is JsonException or IOException or FormatException or CryptographicException)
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
        _record = Read();
        change(_record);
        _record.SecondsPlayed += GameClock.RealTime - _savedAt;
        _savedAt = GameClock.RealTime;
        try
        {
            SealedFile.Write(SavePath, JsonSerializer.SerializeToUtf8Bytes(_record));
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    private sealed class Record
    {
        public string UserId { get; set; } = "";
        public HashSet<string> Achievements { get; set; } = [];
        public Dictionary<string, int> Scores { get; set; } = [];
        public string? Data { get; set; }
        public double SecondsPlayed { get; set; }
    }
}

/// <summary>Achievements with which the game services are tried out.</summary>
public static class AchievementIds
{
    public const string achievement_achievement_rvbtest_test01 = "clubroom_try_out_1", achievement_achievement_rvbtest_test02 = "clubroom_try_out_2";
}

public static class LeaderboardIds
{
    public const string leaderboard_leaderbord_rvbtest_test01 = "clubroom_best_try";
}

/// <summary>The game services of the platform that the game runs on, and the server's calls that link players with them.</summary>
public static class SocialPlatformManager
{
    /// <summary>So many seconds a sign-in may take. An answer that comes later is nobody's any more.</summary>
    private const int MaxSignInSeconds = 30;

    public static ISocialPlatform Platform { get; set; } = new NativeSocialPlatform();

    /// <param name="callback">Told once: of success, or of the reason why not.</param>
    public static void Auth(Action<bool, string> callback)
    {
        var isOver = false;
        TimerModel? patience = null;
        patience = new(MaxSignInSeconds, _ => End(false, "Error : time out"));
        ControllerBase.ShowForceApiLoading();
        ViewMono.TimerList.Add(patience);
        ViewMono.RefreshAll();
        Platform.Auth(End);

        void End(bool isSignedIn, string reason)
        {
            if (isOver)
                return;
            (isOver, patience!.IsActive) = (true, false);
            ControllerBase.HideApiLoading();
            if (!isSignedIn)
                Log.Warning($"Login Failed : {reason}");
            callback(isSignedIn, reason);
            ViewMono.RefreshAll();
        }
    }

    /// <summary>Has the services keep a text that nobody else can read.</summary>
    public static void Save(string text, Action<bool, string> callback) => Platform.Save(Constant.DefaultCipher.EncryptString(text), callback);

    /// <param name="callback">Gets the text; if there is none, or it makes no sense, an empty one and the reason.</param>
    public static void Load(Action<string, string> callback) => Platform.Load((data, reason) =>
    {
        var text = "";
        try
        {
            if (reason == "")
                text = Constant.DefaultCipher.DecryptString(data);
        }
        catch (Exception e) when (e is FormatException or CryptographicException or JsonException)
        {
            reason = $"The saved text is damaged: {e.Message}";
        }
        callback(text, reason);
    });

    /// <summary>Asks to whom an account leads: the given one, or the one that is signed in.</summary>
    public static void InheritIndexApi(string userId, Action<string, InheritUserParam, InheritUserParam> onSuccess, Action onFailure) => ControllerBase.Main.Api(
        new InheritGooglePlayIndexPost().Body(new() { google_play_id = userId == "" ? Platform.UserId : userId }),
        (found, _) => onSuccess(found.google_play_id, found.inherit_user_param!, found.user_param!),
        _ => onFailure());

    /// <summary>Links the account that is signed in with the player.</summary>
    public static void IntegrateApi(Action onSuccess, Action onFailure) => ControllerBase.Main.Api(
        new UserIntegrateGooglePlayAccountPost().Body(new() { google_play_id = Platform.UserId }),
        (links, _) => (links.user_third_parties_account!.google_play_id == "" ? onFailure : onSuccess)(),
        _ => onFailure());

    public static void SegregateApi(int userId, Action onSuccess, Action onFailure) => ControllerBase.Main.Api(
        new UserSegregateGooglePlayAccountPost().Body(new() { user_id = userId }),
        (links, _) => (links.user_third_parties_account!.google_play_id == "" ? onSuccess : onFailure)(),
        _ => onFailure());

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
    public static void RequestStoreReview() => WebBrowserManager.VersionUp();
}
