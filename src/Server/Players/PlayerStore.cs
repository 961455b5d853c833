using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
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
    private int _lastId = 100_000_000;

    public PlayerStore(string folder)
    {
        _folder = folder;
        Directory.CreateDirectory(folder);
        foreach (var file in Directory.GetFiles(folder))
        {
            if (!int.TryParse(Path.GetFileName(file).Split('.')[0], out var id))
                continue;
            // Also a file that was kept aside has an id, which nobody else may get.
            _lastId = Math.Max(_lastId, id);
            if (file.EndsWith(".json"))
                Load(file);
        }
    }

    /// <summary>The player as the call under way sees and changes them.</summary>
    public Player Get(int id) =>
        _open.TryGetValue(id, out var player) ? player : _open[id] = StoredPlayer.Read(_stored[id]);

    public Player? Find(int id) => _stored.ContainsKey(id) ? Get(id) : null;

    /// <summary>The player of a device, whose identity is the account's only credential; nobody if it is unknown.</summary>
    public Player? Find(string device)
    {
        var digest = Digest(device);
        return _devices.FirstOrDefault(known => known.Value == digest) is { Key: > 0 } known ? Get(known.Key) : null;
    }

    public Player Add(string device) => _open[++_lastId] = new() { Id = _lastId, Device = Digest(device) };

    /// <summary>Writes the players that the call has changed.</summary>
    public void Save()
    {
        foreach (var (id, player) in _open)
        {
            var content = ApiJson.Write(player);
            if (_stored.TryGetValue(id, out var stored) && content.AsSpan().SequenceEqual(stored))
                continue;

            SafeFile.Write(Path.Combine(_folder, $"{id}.json"), content);
            (_stored[id], _devices[id]) = (content, player.Device);
        }
    }

    /// <summary>Forgets what a refused call has done.</summary>
    public void Revert() => _open.Clear();

    private void Load(string file)
    {
        try
        {
            var content = File.ReadAllBytes(file);
            var player = ApiJson.Read<Player>(content)!;
            (_stored[player.Id], _devices[player.Id]) = (content, player.Device);
        }
        catch (JsonException e)
        {
            Log.Error($"{file} is no player. It is kept aside.", e);
            File.Move(file, file + ".damaged", overwrite: true);
        }
    }

    private static string Digest(string device) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(device)));
}
