using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;

namespace Clubroom.Server.Players;

/// <summary>
/// Keeps every player in a file of their own, which is replaced as a whole when a call has changed them, and their present
/// boxes beside them. When a call has changed several files, one with all of them comes first: if the program ends in
/// between, the next one goes on from there.
/// </summary>
internal sealed class PlayerStore
{
    private readonly string _folder, _together;
    private readonly Dictionary<int, byte[]> _stored = [], _boxes = [];
    private readonly Dictionary<int, Player> _open = [];
    private readonly HashSet<int> _touched = [], _secured = [];

    /// <summary>Whose identities and linked accounts these are, and whose they were.</summary>
    private readonly Dictionary<string, int> _devices = [], _links = [], _ended = [];
    private int _lastId = 100_000_000;
    private int _lost;

    public PlayerStore(string folder)
    {
        (_folder, _together) = (folder, Path.Combine(folder, "together"));
        Directory.CreateDirectory(folder);
        IsNewer = !FolderVersion.Enter(folder, GameVersion.Current);
        if (IsNewer)
        {
            Log.Warning($"The players in {folder} have been with a newer version of the game than this one, {GameVersion.Current}. They are left alone.");
            return;
        }
        FinishTogether();
        // Also a file that was kept aside has an id, which nobody else may get.
        foreach (var id in Directory.GetFiles(folder).Select(file => IdOf(Path.GetFileName(file))).Distinct())
        {
            _lastId = Math.Max(_lastId, id);
            Load(id);
        }
    }

    /// <summary>A newer version of the game has written here. Nothing was read, and nothing may be written.</summary>
    public bool IsNewer { get; }

    /// <summary>Somebody's file makes no sense to the game, though it isn't damaged. It waits for a version that knows it, and nobody may begin anew in the meantime.</summary>
    public bool HasStrangers { get; private set; }

    /// <summary>The player as the call under way sees and changes them.</summary>
    public Player Get(int id)
    {
        _touched.Add(id);
        return _open.TryGetValue(id, out var player) ? player : _open[id] = StoredPlayer.Read(_stored[id], _boxes.GetValueOrDefault(id));
    }

    /// <summary>Everybody who has an account here.</summary>
    public IReadOnlyCollection<int> Ids => _stored.Keys;

    /// <summary>Nobody if there is no such player, or no longer.</summary>
    public Player? Find(int id) => _stored.ContainsKey(id) && Get(id) is { Credentials.IsDeleted: false } player ? player : null;

    /// <summary>The player who logs in with an identity, be it one that was only handed out to them; nobody if it is unknown.</summary>
    /// <param name="device">Its digest.</param>
    public Player? FindByDevice(string device) => _devices.TryGetValue(device, out var id) ? Get(id) : null;

    /// <summary>The player whose identity this was, who has gone on with another one or has gone for good.</summary>
    public Player? FindByEnded(string device) => _ended.TryGetValue(device, out var id) ? Get(id) : null;

    /// <summary>The player to whom an account of the platform's game services leads.</summary>
    public Player? FindByLink(string googlePlayId) => _links.TryGetValue(googlePlayId, out var id) ? Get(id) : null;

    public Player Add(string device)
    {
        _touched.Add(++_lastId);
        return _open[_lastId] = StoredPlayer.Create(_lastId, device);
    }

    /// <summary>Forgets all of a player but that there was one: neither the number nor an identity ever goes to somebody else.</summary>
    public void Delete(Player player)
    {
        var gone = StoredPlayer.Create(player.Id, "");
        gone.Credentials = new() { IsDeleted = true, Ended = [.. player.Credentials.Ended, .. player.Credentials.Issued, player.Device] };
        _open[player.Id] = gone;
        Secure(gone);
    }

    /// <summary>Has the call's end write a player twice: if the file is damaged, the one before must not bring back what no longer holds.</summary>
    public void Secure(Player player) => _secured.Add(player.Id);

    /// <summary>Gives nobody an id up to this one: somebody has had it, even if their file is gone.</summary>
    public void KeepFree(int id) => _lastId = Math.Max(_lastId, id);

    /// <summary>Tells once of players whose files are lost.</summary>
    public bool TakeLoss() => Interlocked.Exchange(ref _lost, 0) > 0;

    /// <summary>Writes the players that the call has changed: all of them or, if that fails, none.</summary>
    public void Save()
    {
        FinishTogether();
        var players = _touched.ToDictionary(id => id, id => ApiJson.Write(_open[id]));
        var boxes = _touched.Where(id => _open[id].Box.IsChanged).ToDictionary(id => id, id => ApiJson.Write(_open[id].Box));
        var changed = players.Where(player => boxes.ContainsKey(player.Key) || !player.Value.AsSpan().SequenceEqual(_stored.GetValueOrDefault(player.Key)))
            .Select(player => (Name: NameOf(player.Key), player.Value))
            .Concat(boxes.Select(box => (Name: BoxOf(box.Key), box.Value)))
            .ToDictionary(file => file.Name, file => file.Value);
        if (changed.Count > 1)
            SafeFile.Write(_together, SealedFile.Seal(ApiJson.Write(changed)));
        else
            Write(changed);
        foreach (var (id, content) in players)
        {
            _stored[id] = content;
            Know(_open[id]);
        }
        foreach (var (id, content) in boxes)
        {
            _boxes[id] = content;
            _open[id].Box.IsChanged = false;
        }
        _touched.Clear();
        _secured.Clear();
        TryToFinishTogether();
    }

    /// <summary>Forgets what a refused call has done.</summary>
    public void Revert()
    {
        foreach (var id in _touched)
            _open.Remove(id);
        _touched.Clear();
        _secured.Clear();
    }

    private void Know(Player player)
    {
        foreach (var known in new[] { _devices, _links })
        {
            foreach (var key in known.Where(key => key.Value == player.Id).Select(key => key.Key).ToArray())
                known.Remove(key);
        }
        foreach (var device in player.Credentials.Issued.Append(player.Device).Where(device => device != ""))
            _devices[device] = player.Id;
        if (player.Credentials.GooglePlayId is { Length: > 0 } link)
            _links[link] = player.Id;
        foreach (var device in player.Credentials.Ended)
            _ended[device] = player.Id;
    }

    private void Write(Dictionary<string, byte[]> files, bool isSecured = false)
    {
        foreach (var (name, content) in files)
        {
            SealedFile.Write(FileOf(name), content);
            // Whatever is damaged later, a player and their box have to be of the same save. So the copy of each is as new as itself.
            if (isSecured || _secured.Contains(IdOf(name)) || files.ContainsKey(BoxOf(IdOf(name))))
                SealedFile.Write(FileOf(name), content);
        }
    }

    /// <summary>Gives each part of the last common change its own file.</summary>
    private void FinishTogether()
    {
        if (!File.Exists(_together))
            return;
        if (SealedFile.Open(File.ReadAllBytes(_together)) is { } whole)
            Write(ApiJson.Read<Dictionary<string, byte[]>>(whole)!, isSecured: true);
        File.Delete(_together);
    }

    /// <summary>The change is safe already; what fails now is done before the next one.</summary>
    private void TryToFinishTogether()
    {
        try
        {
            FinishTogether();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{_together} waits for the next call: {e.Message}");
        }
    }

    private void Load(int id)
    {
        if (Read(NameOf(id), content => ApiJson.Read<Player>(content) is { Id: > 0 } player ? Tuple.Create(content, player) : null) is not { } stored)
            return;
        _stored[id] = stored.Item1;
        Know(stored.Item2);
        if (Read(BoxOf(id), content => ApiJson.Read<PresentBox>(content) is null ? null : content) is { } box)
            _boxes[id] = box;
    }

    private T? Read<T>(string name, Func<byte[], T?> read) where T : class
    {
        try
        {
            return SealedFile.Read(FileOf(name), read);
        }
        catch (StrangeFileException e)
        {
            Log.Warning(e.Message);
            HasStrangers = true;
            return null;
        }
        catch (LostFileException e)
        {
            Log.Warning(e.Message);
            _lost++;
            return null;
        }
    }

    private static string NameOf(int id) => $"{id}";

    private static string BoxOf(int id) => $"{id}.box";

    private static int IdOf(string name) => int.TryParse(name.Split('.')[0], out var id) ? id : 0;

    private string FileOf(string name) => Path.Combine(_folder, name + ".json");
}
