/*
 * Measures round trips to the game's own server by starting the game on an empty scene, logging a
 * client in and reporting the median of repeated calls. Both entry points pass through Measure,
 * which sets up the data folder, the game and the login, then hands the client to the given
 * measurements and deletes the folder. Waiting means running game frames until a flag is set.
 */
using Clubroom.Client.Net;
using Clubroom.Desktop;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Clubroom.Server;
using RvAppBase;

namespace Clubroom.Bench;

/// <summary>Times calls to the server in this process against a bare request that brings as little as possible.</summary>
internal static class CallBench
{
    public static void Run() => Measure(PlayerSeed.New, client =>
    {
        var bare = Report.Median(() =>
        {
            using var request = new WebRequest(ProjectSetting.GetApiUrl + "version").Send();
            Until(() => request.IsDone);
        });
        var call = TimeOf(client, () => new ProfileGet());
        Report.Add("a bare request to the server in the program", bare, "ms");
        Report.Add("a call there and back", call, "ms");
        // This is the difference of the two medians: 5 ms for the call and 3 ms for the bare
        // request give 2 ms.
        Report.Add("what packing, rules and reading add", call - bare, "ms", 2);
    });

    /// <summary>What three years at the club leave behind must not be felt.</summary>
    public static void RunForVeteran() => Measure(PlayerSeed.Veteran, client =>
    {
        var name = 0;
        Report.Add("a veteran's call that changes nothing", TimeOf(client, () => new ProfileGet()), "ms", 3);
        // The last digit runs from 1 to 9, then 0, so no call sends the same name as the one
        // before.
        Report.Add("a veteran's call that changes something", TimeOf(client, () => new ProfileChangeUserNamePost().Body(new() { ChangeUserName = $"ミオ{++name % 10}" })), "ms", 3);
    });

    private static void Measure(PlayerSeed player, Action<ApiClient> measure)
    {
        var data = Directory.CreateTempSubdirectory("clubroom-bench-").FullName;
        var options = new GameOptions { DataFolder = data, Scene = "empty", Newcomers = player };
        // The server must not pack its content while it is timed.
        Game.PackBeginning(options);
        Game.Start(options);
        ProjectSetting.Init(() => { });
        var client = new ApiClient(ProjectSetting.GetAppKey, ProjectSetting.GetApiUrl);
        var isIn = false;
        // The handler has to be in place before Auth starts the login that it reports.
        client.OnLoginComplete = () => isIn = true;
        client.Auth(new LoadingStage("AuthLogin"));
        Until(() => isIn);
        measure(client);
        Directory.Delete(data, recursive: true);
    }

    private static double TimeOf<T>(ApiClient client, Func<IRequest<T>> call) => Report.Median(() =>
    {
        var isDone = false;
        // An error throws, because it would never set the flag that the loop below waits for.
        client.Send(call(), (T _) => isDone = true, error => throw new InvalidOperationException(error.message));
        Until(() => isDone);
    });

    private static void Until(Func<bool> hasHappened)
    {
        while (!hasHappened())
            GameLoop.Run(1 / 60.0);
    }
}
