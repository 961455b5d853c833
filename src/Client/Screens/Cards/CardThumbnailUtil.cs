using static Define.Rarity;

namespace Clubroom.Client.Screens.Cards;

/// <summary>What a card's frame shows.</summary>
public static class CardThumbnailUtil
{
    /// <summary>The paths of a card's art, to load before it is shown.</summary>
    /// <param name="overLimit">The over-limit count whose art is meant.</param>
    public static List<string> GetAssetPaths(int mstCardId, int overLimit)
    {
        var card = MasterUtil.Find<MstCards>(mstCardId) ?? throw new KeyNotFoundException("カードマスタが存在しません");
        if ((RarityType)card.rarity != RarityType.SSR)
            return [Rpath.CardImage(card.id, overLimit)];

        var sign = Rpath.CardSign(card.mstCharacterId);
        return card.maxOverLimit > 0 && overLimit == card.maxOverLimit
            ? [Rpath.ShaderCardImage(card.id), Rpath.ShaderCardOverImage(card.id), sign]
            : [Rpath.CardImage(card.id, overLimit), Rpath.OverCardImage(card.id, overLimit), sign];
    }

    /// <summary>The paths of a card's art and name plate with the types that they are loaded as.</summary>
    public static Dictionary<string, Type> GetAssetPathDictionary(int mstCardId, int overLimit)
    {
        var card = MasterUtil.Get<MstCards>(mstCardId);
        return GetAssetPaths(mstCardId, overLimit)
            .Append(Rpath.CardName(card.mstCharacterId, card.rarity))
            .ToDictionary(path => path, AssetManager.GetTypeByExtension);
    }
}
