namespace Clubroom.Client.Net;

/// <summary>The data versions that the client works with, as the server told them first.</summary>
public static class ServerVersions
{
    private static Versions? _versions;

    public static Versions? Get() => _versions;

    /// <summary>Takes versions over; the app's own version stays what it is.</summary>
    public static void Set(Versions? versions)
    {
        if (versions is not null)
            versions.zeph_android_app_version = ProjectSetting.GetAppVersion;
        _versions = versions;
    }

    /// <summary>The version of the master tables that the server has by now.</summary>
    public static string? NewestTables { get; set; }

    /// <summary>From now on the client works with the newest tables.</summary>
    public static void TakeNewestTables()
    {
        if (_versions is not null && !string.IsNullOrEmpty(NewestTables))
            _versions.resource = NewestTables;
    }

    /// <summary>The app's version without what follows "_".</summary>
    public static string GetAppVersion => _versions?.zeph_android_app_version.Split('_')[0] ?? "";
}
