using Clubroom.Client.Net;
using Clubroom.Desktop;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using RvAppBase;

namespace Clubroom.Bench;

/// <summary>Times calls to the server in this process against a bare request that brings as little as possible.</summary>
internal static class CallBench
{
    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("clubroom-bench-").FullName;
        Game.Start(new() { DataFolder = data, Scene = "empty" });
        ProjectSetting.Init(() => { });
        var client = new ApiClient(ProjectSetting.GetAppKey, ProjectSetting.GetApiUrl);
        var isIn = false;
        client.OnLoginComplete = () => isIn = true;
        client.Auth(new LoadingStage("AuthLogin"));
        Until(() => isIn);

        var bare = Report.Median(() =>
        {
            using var request = new WebRequest(ProjectSetting.GetApiUrl + "version").Send();
            Until(() => request.IsDone);
        });
        var call = Report.Median(() =>
        {
            var isDone = false;
            client.Send(new ProfileGet(), (ProfileSchema _) => isDone = true, error => throw new InvalidOperationException(error.message));
            Until(() => isDone);
        });
        Report.Add("a bare request to the server in the program", bare, "ms");
        Report.Add("a call there and back", call, "ms");
        Report.Add("what packing, rules and reading add", call - bare, "ms", 2);
        Directory.Delete(data, recursive: true);
    }

    private static void Until(Func<bool> hasHappened)
    {
        while (!hasHappened())
            GameLoop.Run(1 / 60.0);
    }
}
