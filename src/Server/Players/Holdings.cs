using Clubroom.Protocol.Api;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>What a player owns, whatever kind of thing it is.</summary>
internal static class Holdings
{
    /// <summary>How many the player has of one item, or of a whole type.</summary>
    public static int Count(this Player player, ItemType type, int id = 0) =>
        player.Items.Where(item => item.ItemType == (int)type && (id == 0 || item.ItemId == id)).Sum(item => item.ItemNum);
}
