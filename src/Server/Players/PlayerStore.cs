using System.Security.Cryptography;
using System.Text;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;

namespace Clubroom.Server.Players;

/// <summary>Keeps every player in a file of their own, which is replaced as a whole when a call has changed them.</summary>
internal sealed class PlayerStore
{
    private readonly string _folder;
    private readonly Dictionary<int, byte[]> _stored = [];
    private readonly Dictionary<int, string> _devices = [];
    private readonly Dictionary<int, Player> _open = [];
    private readonly HashSet<int> _touched = [];
    private int _lastId = 100_000_000;
    private int _lost;

    public PlayerStore(string folder)
    {
        _folder = folder;
        Directory.CreateDirectory(folder);
        // Also a file that was kept aside has an id, which nobody else may get.
        foreach (var id in Directory.GetFiles(folder).Select(file => int.TryParse(Path.GetFileName(file).Split('.')[0], out var id) ? id : 0).Distinct())
        {
            _lastId = Math.Max(_lastId, id);
            Load(id);
        }
    }

    /// <summary>The player as the call under way sees and changes them.</summary>
    public Player Get(int id)
    {
        _touched.Add(id);
        return _open.TryGetValue(id, out var player) ? player : _open[id] = StoredPlayer.Read(_stored[id]);
    }

    public Player? Find(int id) => _stored.ContainsKey(id) ? Get(id) : null;

    /// <summary>The player of a device, whose identity is the account's only credential; nobody if it is unknown.</summary>
    public Player? Find(string device)
    {
        var digest = Digest(device);
        return _devices.FirstOrDefault(known => known.Value == digest) is { Key: > 0 } known ? Get(known.Key) : null;
    }

    public Player Add(string device)
    {
        _touched.Add(++_lastId);
        return _open[_lastId] = new() { Id = _lastId, Device = Digest(device) };
    }

    /// <summary>Tells once of players whose files are lost.</summary>
    public bool TakeLoss() => Interlocked.Exchange(ref _lost, 0) > 0;

    /// <summary>Writes the players that the call has changed.</summary>
    public void Save()
    {
        foreach (var id in _touched)
        {
            var player = _open[id];
            var content = ApiJson.Write(player);
            if (_stored.TryGetValue(id, out var stored) && content.AsSpan().SequenceEqual(stored))
                continue;

            SealedFile.Write(FileOf(id), content);
            (_stored[id], _devices[id]) = (content, player.Device);
        }
        _touched.Clear();
    }

    /// <summary>Forgets what a refused call has done.</summary>
    public void Revert()
    {
        foreach (var id in _touched)
            _open.Remove(id);
        _touched.Clear();
    }

    private void Load(int id)
    {
        try
        {
            var stored = SealedFile.Read(FileOf(id), content => ApiJson.Read<Player>(content) is { Id: > 0 } player ? Tuple.Create(content, player.Device) : null);
            if (stored is not null)
                (_stored[id], _devices[id]) = stored;
        }
        catch (LostFileException e)
        {
            Log.Warning(e.Message);
            _lost++;
        }
    }

    private string FileOf(int id) => Path.Combine(_folder, $"{id}.json");

    private static string Digest(string device) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(device)));
}
