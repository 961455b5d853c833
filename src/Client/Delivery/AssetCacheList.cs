using System.Collections;
using Clubroom.Client.Platform;

namespace Clubroom.Client.Delivery;

/// <summary>
/// Remembers which files are in the cache, and where. A place ends with the file's version, so an outdated copy counts
/// as missing. The list is a file of its own that grows by one record a download; while many come, it stays open.
/// </summary>
public static class AssetCacheList
{
    private const float FILE_CLOSE_TIME = 10;

    private static readonly Dictionary<string, string> Places = [];
    private static readonly SecureFileStore _FileManager = new();
    private static Routine? _closing;

    private static string ListFile => RvAppBaseDefines.GetAssetPath + Constant.CACHE_FILE_NAME;

    /// <summary>Reads the list and writes it back without records that later ones replaced.</summary>
    public static void Init()
    {
        CloseFile();
        OnApplicationManager.Remove(AppEvent.Pause, ApplicationPause);
        OnApplicationManager.AddCallback(AppEvent.Pause, ApplicationPause);
        Places.Clear();
        try
        {
            using (var file = new SecureFileStore())
            {
                if (!file.Open(ListFile, SecureFileStore.OpenMode.Read, false))
                    return;
                ReadPlaces(file);
            }
            using var compact = new SecureFileStore();
            compact.Open(ListFile, SecureFileStore.OpenMode.Write, false);
            foreach (var (url, place) in Places)
                Write(compact, url, place);
            compact.Close();
        }
        catch (Exception error) when (error is IOException or FormatException)
        {
            Log.Error("The list of cached files can't be read: they are fetched again.", error);
            ClearAll();
        }
    }

    /// <summary>The game may have ended in the middle of the last record: all before it count.</summary>
    private static void ReadPlaces(SecureFileStore file)
    {
        try
        {
            while (file.HasMore)
            {
                var url = file.ReadString();
                Places[url] = file.ReadString();
            }
        }
        catch (EndOfStreamException)
        {
            Log.Warning("The list of cached files ends in the middle of a record.");
        }
    }

    public static bool IsFileExists(AssetInfo.InfoItem item, string place) => Places.GetValueOrDefault(item.Url) == place;

    /// <summary>Notes a file that has arrived whole.</summary>
    public static void WriteDownloadFile(AssetInfo.InfoItem item, string place)
    {
        Places[item.Url] = place;
        if (_closing is null)
        {
            if (!_FileManager.Open(ListFile, SecureFileStore.OpenMode.Append, false))
                return;
            _closing = Routines.Start(CloseLater());
        }
        Write(_FileManager, item.Url, place);
        _FileManager.Flush();
    }

    /// <summary>Forgets a file until the next start at most, when the copy that replaced it counts.</summary>
    public static void Remove(AssetInfo.InfoItem item) => Places.Remove(item.Url);

    public static void ClearAll()
    {
        CloseFile();
        Places.Clear();
        SecureFileStore.Delete(ListFile);
    }

    private static IEnumerator CloseLater()
    {
        for (var end = GameClock.RealTime + FILE_CLOSE_TIME; GameClock.RealTime < end;)
            yield return null;
        CloseFile();
    }

    /// <summary>A game that was put away may never come back.</summary>
    private static void ApplicationPause(AppStatus status)
    {
        if (status == AppStatus.Stop)
            CloseFile();
    }

    private static void CloseFile()
    {
        _closing?.Stop();
        _closing = null;
        _FileManager.Close();
    }

    private static void Write(SecureFileStore file, string url, string place)
    {
        file.WriteString(url);
        file.WriteString(place);
    }
}
