namespace Clubroom.Client.Media.Animation;

/// <summary>What a key stands for: a clip of a player, and whether the player's object shows before, while and after it plays.</summary>
public sealed class AnimationKey
{
    public string Key = "";

    /// <summary>The clip; without a name, the one called like the key.</summary>
    public string? Clip;

    public ClipPlayer? Player;

    /// <summary>Whether the object shows before anything has played.</summary>
    public bool StartActive = true;

    public bool PlayStartActive = true;

    public bool PlayEndActive = true;

    /// <summary>Whether the clip's first pose returns when it has ended.</summary>
    public bool PlayRevert;

    public string ClipName => Clip ?? Key;
}

/// <summary>The animations that a part of the screen can play, by key.</summary>
public sealed class AnimationSetData(params AnimationKey[] keys)
{
    /// <summary>The clip that each player played last and that has to be taken back before the next.</summary>
    internal Dictionary<ClipPlayer, string> PlayLog { get; } = [];

    internal IEnumerable<ClipPlayer> Players => keys.Select(k => k.Player).OfType<ClipPlayer>().Where(p => p.IsAlive()).Distinct();

    internal AnimationKey Find(string key) =>
        Array.Find(keys, k => k.Key == key) ?? throw new KeyNotFoundException($"AnimationSet key={key} not found! {Players.FirstOrDefault()?.Name} has: {string.Join(", ", keys.Select(k => k.Key))}");
}

/// <summary>Holds the animations of its object.</summary>
public sealed class AnimationSet : Component
{
    public AnimationKey[] Keys = [];

    [NotCloned]
    private AnimationSetData? _data;

    public AnimationSetData Data => _data ??= new(Keys);

    protected override void OnCreate()
    {
        // One key that wants its object hidden is enough.
        foreach (var keys in Keys.Where(k => k.Player is not null).GroupBy(k => k.Player!.Owner))
            keys.Key.Active = keys.All(k => k.StartActive);
    }
}
