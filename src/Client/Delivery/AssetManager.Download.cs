using System.Collections;
using System.Diagnostics;

namespace Clubroom.Client.Delivery;

// Downloading many files ahead of their use, after the player has seen how large they are.
public static partial class AssetManager
{
    /// <summary>One place stays free for what a screen needs meanwhile.</summary>
    private const int MaxBatchDownloads = 10;

    private static readonly List<(AssetInfo.InfoItem Item, AssetDownloader Download)> Batch = [];
    private static int _batchSize;

    /// <summary>How far the latest <see cref="GetDownloadSize"/> is, from 0 to 1.</summary>
    public static float SizeProgress { get; private set; } = 1;

    /// <summary>How far the latest batch is, from 0 to 1.</summary>
    public static float GetDownloadProgress() => _batchSize == 0 ? 1 : Batch.Sum(part => part.Download.Progress) / _batchSize;

    /// <summary>How many files the latest batch has.</summary>
    public static int GetDownloadingCount() => _batchSize;

    /// <summary>How many files of the latest batch are through, be they here or not to be had.</summary>
    public static int GetDownloadCompleteCount() => Batch.Count(part => part.Download.IsDone);

    /// <summary>Finds the files of all assets whose paths begin so and that are not here yet, with all that they need.</summary>
    /// <param name="callback">Given the size in MiB and the files.</param>
    public static void GetDownloadSize(IReadOnlyCollection<string> prefixes, Action<float, IReadOnlyCollection<AssetInfo.InfoItem>> callback) =>
        Routines.Start(CollectDownloadItems(prefixes, items => callback(items.Sum(item => item.Size), items)));

    /// <summary>Downloads files without opening them.</summary>
    /// <param name="callback">Given the files that could not be had.</param>
    public static void DownloadOnly(IReadOnlyCollection<AssetInfo.InfoItem> items, Action<IReadOnlyCollection<AssetInfo.InfoItem>> callback) =>
        Routines.Start(DownloadAll(items, callback));

    /// <summary>Deletes everything that was downloaded.</summary>
    public static void ClearCacheAll(Action callback) => AssetDownloader.ClearCacheAll(callback);

    private static IEnumerator CollectDownloadItems(IReadOnlyCollection<string> prefixes, Action<IReadOnlyCollection<AssetInfo.InfoItem>> callback)
    {
        var found = new HashSet<AssetInfo.InfoItem>();
        var slice = Stopwatch.StartNew();
        for (var i = 0; i < _info.Items.Count; i++)
        {
            var item = _info.Items[i];
            if (item.Asset is { } path && prefixes.Any(prefix => path.StartsWith(prefix, StringComparison.Ordinal)) && !AssetDownloader.IsFileCache(item))
                found.UnionWith(_info.GetDependentList(item).Prepend(item));
            if (slice.ElapsedMilliseconds > 25)
            {
                SizeProgress = i / (float)_info.Items.Count;
                yield return null;
                slice.Restart();
            }
        }
        SizeProgress = 1;
        callback([.. found.DistinctBy(item => item.Url)]);
        ViewMono.RefreshAll();
    }

    private static IEnumerator DownloadAll(IReadOnlyCollection<AssetInfo.InfoItem> items, Action<IReadOnlyCollection<AssetInfo.InfoItem>> callback)
    {
        var pending = _pending;
        pending.Count++;
        Batch.Clear();
        _batchSize = items.Count;
        foreach (var item in items)
        {
            while (Batch.Count(IsUnderWay) >= MaxBatchDownloads)
                yield return null;
            Batch.Add((item, AssetDownloader.Download(item, GetUrl(item))));
        }
        while (Batch.Any(IsUnderWay))
            yield return null;
        pending.Count--;
        callback([.. Batch.Where(part => part.Download.IsFailed).Select(part => part.Item)]);
        ViewMono.RefreshAll();

        static bool IsUnderWay((AssetInfo.InfoItem, AssetDownloader Download) part) => !part.Download.IsDone;
    }
}
