using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Rarity;

namespace Clubroom.Server.Players;

/// <summary>Something that a player can put on a board, as often as they like.</summary>
internal sealed record Decoration(ItemType Type, int Id, DateTime Since);

/// <summary>Finds what a player can decorate boards with: things, photos of cards, and titles.</summary>
internal static class Decorations
{
    private static readonly HashSet<ItemType> Things =
    [
        ItemType.BeforePhoto, ItemType.AfterPhoto, ItemType.BeforePortrait, ItemType.AfterPortrait, ItemType.CharaSticker, ItemType.CostumeSticker, ItemType.Sticker,
        ItemType.Interior, ItemType.Board, ItemType.BoardFrame,
    ];

    public static IEnumerable<Decoration> ListDecorations(this Player player) =>
    [
        .. player.Cards.SelectMany(PhotosOf)
            .Concat(player.Items.Where(item => Things.Contains((ItemType)item.ItemType)).Select(item => new Decoration((ItemType)item.ItemType, item.ItemId, item.Since)))
            .DistinctBy(decoration => (decoration.Type, decoration.Id)),
        .. player.Titles.Owned.Select(owned => new Decoration(owned.Title.Kind, owned.Title.ItemId, owned.Since)),
    ];

    /// <summary>What a first board is made of. Some of it is on sale, too, for nobody need buy what everybody has.</summary>
    public static void GiveFirstDecorations(this Player player, DateTime now)
    {
        (ItemType Type, IEnumerable<IMstItem> Items)[] first =
        [
            (ItemType.Board, MasterUtil.GetTable<MstBoardBodies>().Take(1)), (ItemType.BoardFrame, MasterUtil.GetTable<MstBoardFrames>().Take(1)),
            (ItemType.Interior, MasterUtil.GetTable<MstInteriors>().Take(1)), (ItemType.Sticker, MasterUtil.GetTable<MstStickers>().Take(4)),
        ];
        foreach (var (type, items) in first)
        {
            foreach (var item in items.Where(item => player.Count(type, item.id) == 0))
                player.Give(Protocol.Api.Item.Create(item.id, (int)type, 1), now);
        }
    }

    /// <summary>The plainest cards have a portrait alone; those whose record holds none have it from the start, too.</summary>
    private static IEnumerable<Decoration> PhotosOf(OwnedCard card)
    {
        if (card.Mst.rarity > (int)RarityType.N)
            yield return new(ItemType.BeforePhoto, card.MstCardId, card.CreatedAt);
        if (card.Mst.rarity > (int)RarityType.N && card.OverLimit > 0)
            yield return new(ItemType.AfterPhoto, card.MstCardId, card.CreatedAt);
        if (card.Mst.rarity <= (int)RarityType.R)
            yield return new(ItemType.BeforePortrait, card.MstCardId, card.CreatedAt);
    }
}
