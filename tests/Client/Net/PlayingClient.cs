/*
 * Drives an ApiClient from a test by running game frames by hand until something has happened. The
 * constructor writes the settings before it builds the client; after that LogIn or CountLogins
 * starts a login, and Send starts a request. Send returns at once with an empty Answer, which the
 * callbacks fill while Until runs frames.
 */
using Clubroom.Client.Net;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;

namespace Clubroom.Client.Tests.Net;

/// <summary>The API client as a running game has it: frames go by while it waits for answers.</summary>
internal sealed class PlayingClient
{
    private readonly ApiClient _client;

    public PlayingClient(string address, string appKey)
    {
        new ProjectSetting { ApiUrl = address, AssetUrl = address, AppKey = appKey, AppVersion = $"{GameVersion.Current}" }.Save();
        ProjectSetting.Init(() => { });
        ServerVersions.Set(null);
        _client = new(ProjectSetting.GetAppKey, ProjectSetting.GetApiUrl);
    }

    /// <summary>Lets frames go by until something has happened.</summary>
    public static void Until(Func<bool> hasHappened)
    {
        var end = Environment.TickCount64 + 30_000;
        // The condition is checked before the first frame, so nothing runs if it holds already.
        // The limit is 30 seconds of real time, while each frame moves the game on by a sixtieth
        // of a second.
        while (!hasHappened())
        {
            Assert.True(Environment.TickCount64 < end, "It never happened.");
            GameLoop.Run(1 / 60.0);
            Thread.Sleep(1);
        }
    }

    public bool LogIn()
    {
        var isIn = false;
        _client.OnLoginComplete = () => isIn = true;
        _client.Auth(new LoadingStage("AuthLogin"));
        // No callback here tells of a failure, so a login counts as failed once no connection is
        // open and isIn is still false.
        Until(() => isIn || ApiConnection.GetOpenCount == 0);
        return isIn;
    }

    /// <summary>Logs in and waits until nothing more happens.</summary>
    public int CountLogins()
    {
        var logins = 0;
        _client.OnLoginComplete = () => logins++;
        _client.Auth(new LoadingStage("AuthLogin"));
        // Doesn't stop at the first completion, so a second one would be counted too.
        Until(() => ApiConnection.GetOpenCount == 0);
        return logins;
    }

    public Answer<T> Send<T>(IRequest<ResponseSchema<T>> request) where T : class
    {
        var answer = new Answer<T>();
        _client.Send(request, success => answer.Contents = success.contents, error => answer.Error = error);
        return answer;
    }

    /// <summary>The catalog's bundle, or what the server says instead.</summary>
    public (byte[]? Catalog, ApiErrorModel? Error) GetCatalog()
    {
        (byte[]? Catalog, ApiErrorModel? Error) result = default;
        _client.Send(new AssetInfoGet(), (AssetInfoSchema answer) => result.Catalog = answer.Catalog, error => result.Error = error);
        // An answer without a catalog leaves both parts null and would run into the time limit.
        Until(() => result != default);
        return result;
    }

    public sealed class Answer<T> where T : class
    {
        public T? Contents { get; set; }

        public ApiErrorModel? Error { get; set; }

        public Answer<T> Wait()
        {
            Until(() => Contents is not null || Error is not null);
            return this;
        }
    }
}
