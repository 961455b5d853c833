using System.Diagnostics;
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
    private const int Calls = 300;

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

        var bare = Median(() =>
        {
            using var request = new WebRequest(ProjectSetting.GetApiUrl + "version").Send();
            Until(() => request.IsDone);
        });
        var call = Median(() =>
        {
            var isDone = false;
            client.Send(new ProfileGet(), (ProfileSchema _) => isDone = true, error => throw new InvalidOperationException(error.message));
            Until(() => isDone);
        });
        Console.WriteLine($"a bare request            {bare:0.00} ms");
        Console.WriteLine($"a call to the server      {call:0.00} ms, so packing, rules and reading take {call - bare:0.00} ms");
        Directory.Delete(data, recursive: true);
    }

    private static void Until(Func<bool> hasHappened)
    {
        while (!hasHappened())
            GameLoop.Run(1 / 60.0);
    }

    private static double Median(Action work)
    {
        var times = new double[Calls];
        for (var i = 0; i < Calls; i++)
        {
            var start = Stopwatch.GetTimestamp();
            work();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        return times.Order().ElementAt(Calls / 2);
    }
}
