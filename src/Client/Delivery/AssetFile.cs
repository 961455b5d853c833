using System.Collections;
using Clubroom.Client.Platform;
using Clubroom.Engine.Files;

namespace Clubroom.Client.Delivery;

/// <summary>
/// A file of the catalogue from the moment when an asset in it, or in a file that needs it, is asked for until the last
/// of them is given back.
/// </summary>
internal sealed class AssetFile(AssetInfo.InfoItem item, string address)
{
    private int _users;

    public AssetInfo.InfoItem Item => item;

    public string Address => address;

    public Bundle? Bundle { get; private set; }

    public bool IsOpening { get; private set; }

    /// <summary>Whether it can be read: as an open bundle, or from the cache if it is an ordinary file.</summary>
    public bool IsOpen { get; private set; }

    public void Take() => _users++;

    /// <summary>Begins to fetch and open the file if it is not there; also when an earlier try failed.</summary>
    public void Open()
    {
        if (!IsOpen && !IsOpening)
            Routines.Start(FetchAndRead());
    }

    /// <returns>Whether nobody is left and the file has closed.</returns>
    public bool GiveBack()
    {
        if (--_users > 0)
            return false;
        Close();
        return true;
    }

    private IEnumerator FetchAndRead()
    {
        IsOpening = true;
        try
        {
            // A broken copy is fetched once more.
            for (var copies = 0; copies < 2 && !IsOpen && _users > 0; copies++)
            {
                var download = AssetDownloader.Download(item, address);
                while (!download.IsDone && _users > 0)
                    yield return null;
                if (!download.IsDone)
                    download.Leave();
                if (!download.IsDone || download.IsFailed)
                    break;
                yield return Read();
            }
        }
        finally
        {
            IsOpening = false;
        }
    }

    private IEnumerator Read()
    {
        if (!item.IsRaw)
        {
            var reading = Task.Run(() => Bundle.Open(AssetDownloader.GetCachePath(item)));
            while (!reading.IsCompleted)
                yield return null;
            Bundle = reading.Result;
        }
        IsOpen = item.IsRaw || Bundle is not null;
        if (_users == 0)
        {
            Close();
        }
        else if (!IsOpen)
        {
            Log.Error($"The downloaded copy of {address} is broken.");
            FirebaseManager.SendCustomCrashReport("[AssetManager] AssetBundle is null");
            AssetDownloader.ClearCache(item);
        }
    }

    private void Close()
    {
        Bundle?.Dispose();
        (Bundle, IsOpen) = (null, false);
    }
}
