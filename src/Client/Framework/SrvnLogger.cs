using Clubroom.Client.Platform;

namespace Srvn;

/// <summary>Reports what went wrong without stopping the game.</summary>
public static class SrvnException
{
    public static void Throw(string message) => FirebaseManager.SendCustomCrashReport(message);
}

public static class SrvnLogger
{
    /// <summary>Handles buttons whose feature does not exist.</summary>
    public static void UnimplementedLog() => Log.Warning("mizisso dayo!\nComing soon");
}
