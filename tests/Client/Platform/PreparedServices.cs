/*
 * Plays the game services for tests without any network or files. Calls are answered before they
 * return, apart from a sign-in without SignsIn, whose callback is kept for the test to call later.
 * Saved holds the one text that Save and Load share, and a test can fill it beforehand.
 */
using Clubroom.Client.Platform;

namespace Clubroom.Client.Tests.Platform;

/// <summary>Game services that do as a test tells them.</summary>
internal sealed class PreparedServices : ISocialPlatform
{
    /// <summary>How a sign-in ends at once; none has it wait for <see cref="Answer"/>.</summary>
    public bool? SignsIn { get; init; }

    public Action<bool, string>? Answer { get; private set; }

    public string Saved { get; set; } = "";

    public string UserId => "somebody";

    public void Initialize() { }

    public void Auth(Action<bool, string> callback)
    {
        // Kept even if SignsIn answers at once; a later Auth replaces it, so a test that wants to
        // answer an earlier sign-in must do so before.
        Answer = callback;
        if (SignsIn is { } isSignedIn)
            callback(isSignedIn, "");
    }

    public void ShowAchievementList(Action<bool> callback) => callback(false);

    public void CompleteAchievement(string id, Action<bool> callback) => callback(false);

    public void LoadAchievements(Action<bool, string[]?> callback) => callback(false, null);

    public void ShowLeaderboardList(Action<bool> callback) => callback(false);

    public void SendLeaderboardScore(string id, int score, Action<bool> callback) => callback(false);

    public void Save(string data, Action<bool, string> callback)
    {
        Saved = data;
        callback(true, "");
    }

    public void Load(Action<string, string> callback) => callback(Saved, "");
}
