using Clubroom.Client.Platform;

namespace Clubroom.Client.Screens.Analytics;

/// <summary>Sends events of the analytics from screens, which go on whatever becomes of them.</summary>
public static class KpiEvents
{
    public static void Send(string name, Func<object> create)
    {
        try
        {
            FirebaseManager.TrySendAnalyticsData(name, create());
        }
        catch (Exception error)
        {
            Log.Error($"KPI : {name} >>> データ形成に失敗\n{error.Message}");
        }
    }
}
