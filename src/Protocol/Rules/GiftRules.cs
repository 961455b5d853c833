using Clubroom.Protocol.Api;
using MasterModel;

namespace Clubroom.Protocol.Rules;

/// <summary>How much a gift means to a student.</summary>
public static class GiftRules
{
    /// <summary>The points that a gift adds to a bond: half as many again for whoever likes it best.</summary>
    public static int PointsOf(Item gift, int characterId)
    {
        var (point, favourite) = Look(gift);
        var points = (long)Math.Max(1, point) * gift.ItemNum;
        return (int)Math.Min(int.MaxValue, favourite == characterId ? points * 3 / 2 : points);
    }

    public static bool IsFavourite(Item gift, int characterId) => Look(gift).Favourite == characterId;

    private static (int Point, int Favourite) Look(Item gift) => Util.Item.GetMstItem(gift) switch
    {
        MstItemBonds item => (item.bondPoint, item.mstCharacterId),
        MstItemCakes cake => (cake.bondPoint, cake.mstCharacterId),
        _ => throw new ArgumentException($"{(ItemType)gift.ItemType} {gift.ItemId} is no gift."),
    };
}
