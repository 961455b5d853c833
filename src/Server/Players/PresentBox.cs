using Clubroom.Protocol.Api;

namespace Clubroom.Server.Players;

/// <summary>The box in which presents wait until the player takes them out.</summary>
internal static class PresentBox
{
    private const int KeptHistory = 100;

    /// <summary>Presents that have run out are only hidden at first: the clock may have been wrong for a day or a year.</summary>
    private static readonly TimeSpan KeptHidden = TimeSpan.FromDays(3 * 365);

    public static void Send(this Player player, Item item, string description, DateTime now, TimeSpan? keptFor = null) => player.Presents.Add(new()
    {
        Id = ++player.LastPresentId,
        Item = item,
        Description = description,
        SentAt = now,
        ExpiresAt = keptFor is { } time ? now + time : default,
    });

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
        player.Presents.RemoveAll(present => present.ExpiresAt != default && present.ExpiresAt + KeptHidden <= now);
        return [.. player.Presents.Where(present => present.ExpiresAt == default || present.ExpiresAt > now)];
    }

    /// <summary>Takes a present out; it stays when the player can't hold any more of its kind.</summary>
    public static bool Take(this Player player, Present present, DateTime now)
    {
        if (!player.Give(present.Item, now))
            return false;

        player.Presents.Remove(present);
        player.PresentHistory.Insert(0, new()
        {
            Item = present.Item,
            Description = present.Description,
            SentAt = present.SentAt,
            ReceivedAt = now,
        });
        player.PresentHistory = [.. player.PresentHistory.Take(KeptHistory)];
        return true;
    }
}
