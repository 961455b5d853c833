using System.Text.Json.Serialization;
using Clubroom.Protocol.Api;

namespace Clubroom.Server.Players;

/// <summary>The box in which presents wait until the player takes them out.</summary>
internal sealed class PresentBox
{
    public List<Present> Presents = [];
    public List<ReceivedPresent> History = [];

    /// <summary>What <see cref="Unlisted"/> keeps of both.</summary>
    public List<Present> UnlistedPresents = [];
    public List<ReceivedPresent> UnlistedHistory = [];

    /// <summary>Whether it differs from its file.</summary>
    [JsonIgnore]
    public bool IsChanged = true;
}

/// <summary>Something that waits in the box until the player takes it out.</summary>
internal sealed class Present
{
    public int Id;
    public Item Item = new();
    public string Description = "";
    public DateTime SentAt;

    /// <summary>No date for a present that stays.</summary>
    public DateTime ExpiresAt;
}

internal sealed class ReceivedPresent
{
    public Item Item = new();
    public string Description = "";
    public DateTime SentAt, ReceivedAt;
}

/// <summary>Puts presents into a player's box, and takes them out.</summary>
internal static class PresentBoxes
{
    private const int KeptHistory = 100;

    /// <summary>Presents that have run out are only hidden at first: the clock may have been wrong for a day or a year.</summary>
    private static readonly TimeSpan KeptHidden = TimeSpan.FromDays(3 * 365);

    public static void Send(this Player player, Item item, string description, DateTime now, TimeSpan? keptFor = null)
    {
        player.Box.Presents.Add(new()
        {
            Id = ++player.LastPresentId,
            Item = item,
            Description = description,
            SentAt = now,
            ExpiresAt = keptFor is { } time ? now + time : default,
        });
        player.Box.IsChanged = true;
    }

    /// <summary>Gives a reward, and keeps in the box what the player can't hold now.</summary>
    /// <returns>Whether the player holds it.</returns>
    public static bool GiveOrSend(this Player player, Item reward, string description, DateTime now)
    {
        if (player.Give(reward, now))
            return true;
        player.Send(reward, description, now);
        return false;
    }

    /// <summary>The presents that can be taken out now.</summary>
    public static Present[] Waiting(this Player player, DateTime now)
    {
        player.Box.IsChanged |= player.Box.Presents.RemoveAll(present => present.ExpiresAt != default && present.ExpiresAt + KeptHidden <= now) > 0;
        return [.. player.Box.Presents.Where(present => present.ExpiresAt == default || present.ExpiresAt > now)];
    }

    /// <summary>Takes a present out; it stays when the player can't hold any more of its kind.</summary>
    public static bool Take(this Player player, Present present, DateTime now)
    {
        if (!player.Give(present.Item, now))
            return false;

        player.Box.Presents.Remove(present);
        player.Box.History.Insert(0, new()
        {
            Item = present.Item,
            Description = present.Description,
            SentAt = present.SentAt,
            ReceivedAt = now,
        });
        player.Box.History = [.. player.Box.History.Take(KeptHistory)];
        player.Box.IsChanged = true;
        return true;
    }
}
