using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;
using Clubroom.Engine.Files;

namespace Clubroom.Client.Delivery;

/// <summary>Brings one file of the catalogue into the cache. All who need it at the same time share one download.</summary>
public sealed partial class AssetDownloader
{
    private const int MaxRunning = 11;
    private const int MaxSends = 4;
    private const int StorageMarginMiB = 100;

    private static readonly Dictionary<string, AssetDownloader> UnderWay = [];
    private static int _running;
    private static int _lastPart;

    private readonly AssetInfo.InfoItem _item;
    private readonly string _address;
    private int _users;

    private AssetDownloader(AssetInfo.InfoItem item, string address) => (_item, _address) = (item, address);

    public bool IsDone { get; private set; }

    public bool IsFailed { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; private set; }

    public static bool IsFileCache(AssetInfo.InfoItem item) => AssetCacheList.IsFileExists(item, GetCachePath(item));

    /// <summary>Where the file lies once it is here: a folder for the item, in it a file named by its version.</summary>
    public static string GetCachePath(AssetInfo.InfoItem item)
    {
        // A player can only tell by its ending what kind of film a file holds.
        var ending = item is { IsRaw: true, Asset: { } asset } ? Path.GetExtension(asset) : "";
        return $"{GetCacheFolder(item)}{item.Version}{ending}";
    }

    /// <summary>Whether a name from a server stays inside the cache when it becomes a folder.</summary>
    public static bool IsSafe(string url)
    {
        foreach (var part in url.AsSpan().Split('/'))
        {
            if (url.AsSpan(part) is "." or "..")
                return false;
        }
        return SafeName().IsMatch(url);
    }

    /// <summary>Starts a download, or joins the one under way. Everyone who stops waiting early says so to <see cref="Leave"/>.</summary>
    public static AssetDownloader Download(AssetInfo.InfoItem item, string address)
    {
        if (UnderWay.TryGetValue(address, out var download))
        {
            download._users++;
            return download;
        }
        download = new(item, address) { _users = 1 };
        UnderWay[address] = download;
        Routines.Start(download.Run());
        return download;
    }

    /// <summary>Nobody waits for the download any longer: it ends.</summary>
    public void Leave() => _users--;

    /// <summary>Deletes an item's file, so that the next one who needs it fetches it again.</summary>
    public static void ClearCache(AssetInfo.InfoItem item)
    {
        AssetCacheList.Remove(item);
        if (Directory.Exists(GetCacheFolder(item)))
            Directory.Delete(GetCacheFolder(item), recursive: true);
    }

    /// <summary>Deletes everything that was downloaded.</summary>
    public static void ClearCacheAll(Action callback) => Routines.Start(Clear(callback));

    private static IEnumerator Clear(Action callback)
    {
        // What is on its way would come into a folder that goes away.
        while (UnderWay.Count > 0)
            yield return null;
        AssetCacheList.ClearAll();
        var clearing = Task.Run(() => Delete(new DirectoryInfo(RvAppBaseDefines.GetAssetPath)));
        while (!clearing.IsCompleted)
            yield return null;
        callback();
    }

    /// <summary>Deletes all that can be deleted. The list has forgotten the rest: it is fetched again, too.</summary>
    private static void Delete(DirectoryInfo folder)
    {
        foreach (var entry in folder.Exists ? folder.GetFileSystemInfos() : [])
        {
            if (entry is DirectoryInfo { LinkTarget: null } inner)
                Delete(inner);
            try
            {
                entry.Delete();
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"{entry.FullName} can't be deleted: {error.Message}");
            }
        }
    }

    private static string GetCacheFolder(AssetInfo.InfoItem item) => $"{RvAppBaseDefines.GetAssetPath}{Prefix(item.Url)}/{item.Url.Replace('/', '_')}/";

    /// <summary>Spreads the items' folders: the first three characters of the name's hash.</summary>
    private static string Prefix(string url)
    {
        var (even, odd) = (5381, 5381);
        for (var i = 0; i < url.Length; i += 2)
        {
            even = (even * 33) ^ url[i];
            if (i + 1 < url.Length)
                odd = (odd * 33) ^ url[i + 1];
        }
        var hash = (even + odd * 1566083941).ToString(CultureInfo.InvariantCulture);
        return hash[..Math.Min(3, hash.Length)];
    }

    private IEnumerator Run()
    {
        try
        {
            if (!IsFileCache(_item))
                yield return FetchInTurn();
        }
        finally
        {
            // Whatever went wrong: others wait for the end.
            UnderWay.Remove(_address);
            Progress = 1;
            IsDone = true;
        }
    }

    private IEnumerator FetchInTurn()
    {
        while (_running >= MaxRunning && _users > 0)
            yield return null;
        _running++;
        try
        {
            yield return Fetch();
        }
        finally
        {
            _running--;
        }
    }

    private IEnumerator Fetch()
    {
        IsFailed = true;
        if (IsStorageFull())
            yield break;

        // A folder that can't be written says so itself, before the download would count as lost.
        Directory.CreateDirectory(GetCacheFolder(_item));
        File.Create($"{GetCachePath(_item)}.try", 1, FileOptions.DeleteOnClose).Dispose();
        for (var sends = 1; sends <= MaxSends && _users > 0; sends++)
        {
            using var request = new WebRequest(_address) { SaveTo = $"{GetCachePath(_item)}.part{++_lastPart}", Patience = AssetManager.Patience };
            request.Send();
            while (!request.IsDone && _users > 0)
            {
                Progress = request.Progress;
                yield return null;
            }
            if (!request.IsDone)
                yield break;
            if (request.Error is null)
            {
                Keep(request.SaveTo);
                IsFailed = false;
                yield break;
            }
            Log.Warning($"{_address} can't be downloaded: {request.Error}");
            if (request.Status == 403)
                yield break;
        }
    }

    /// <summary>Only a whole file gets its name and its record; outdated copies go.</summary>
    private void Keep(string part)
    {
        var place = GetCachePath(_item);
        SafeFile.Move(part, place);
        foreach (var other in Directory.GetFiles(GetCacheFolder(_item)).Where(file => Path.GetFileName(file) != Path.GetFileName(place)))
            File.Delete(other);
        AssetCacheList.WriteDownloadFile(_item, place);
    }

    private bool IsStorageFull()
    {
        var free = new DriveInfo(Path.GetFullPath(AppFolders.Data)).AvailableFreeSpace / 1048576;
        if (_item.Size * 2 + StorageMarginMiB <= free)
            return false;
        RvbExceptionManager.ThrowException(
            RvbExceptionCode.InsufficientStorageException,
            RvbExceptionMessage.ASSET_LOAD_ERROR_MESSAGE,
            RvbExceptionManager.CreateDebugModel("空き容量が無いためアセットの取得に失敗しました"));
        return true;
    }

    [GeneratedRegex(@"\A[A-Za-z0-9._/-]+\z")]
    private static partial Regex SafeName();
}
