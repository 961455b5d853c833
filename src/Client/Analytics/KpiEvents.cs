using Clubroom.Client.Platform;

namespace Clubroom.Client.Analytics;

/// <summary>Sends events of the analytics from screens and calls, which go on whatever becomes of them.</summary>
public static class KpiEvents
{
    /// <summary>The time by the device's own clock.</summary>
    public static string TimeStamp => ApiJson.Date(GameClock.Now.DateTime);

    public static void Send(string name, Func<object> create) => Try(name, () => FirebaseManager.TrySendAnalyticsData(name, create()));

    /// <summary>Sends the trace of a call.</summary>
    public static void Trace(string name, Func<object> create) => Try(name, () => FirebaseManager.SendLogEvent(name, create()));

    private static void Try(string name, Action send)
    {
        try
        {
            send();
        }
        catch (Exception error)
        {
            Log.Error($"KPI : {name} >>> データ形成に失敗\n{error.Message}");
        }
    }
}
