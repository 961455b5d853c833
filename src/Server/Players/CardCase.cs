using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using MasterModel;
using static Define.Card;
using static Define.Rarity;

namespace Clubroom.Server.Players;

/// <summary>The cards that a player owns, and how strong they have become.</summary>
internal static class CardCase
{
    /// <summary>Memory pieces that a card is worth that the player has already, by rarity.</summary>
    private static readonly int[] Pieces = [0, 1, 2, 5, 10];

    private const int SsrPiece = 2, OtherPiece = 1;

    /// <summary>Adds a card; one that the player has becomes memory pieces instead, which are returned.</summary>
    public static Item? AddCard(this Player player, int mstCardId, DateTime now)
    {
        if (player.Cards.All(card => card.MstCardId != mstCardId))
        {
            player.Cards.Add(new() { MstCardId = mstCardId, CreatedAt = now });
            return null;
        }

        var rarity = MasterUtil.Get<MstCards>(mstCardId).rarity;
        var pieces = Item.Create(rarity == (int)RarityType.SSR ? SsrPiece : OtherPiece, (int)ItemType.CardPoint, Pieces[rarity]);
        player.Give(pieces, now);
        return pieces;
    }

    public static CardDetail Describe(this OwnedCard card)
    {
        var mst = MasterUtil.Get<MstCards>(card.MstCardId);
        var parameters = MasterUtil.GetFirst<MstCardParameters>(mst => mst.mstCardId == card.MstCardId);
        var maxLevel = DEFAULT_MAX_LEVEL + card.OverLimit * OVER_LIMIT_ADD_LEVEL_UPPER;
        var level = CardGrowth.LevelAt(card.Exp, mst.rarity, maxLevel);
        var record = ReachedPrizes(mst, card).ToLookup(prize => (ItemType)prize.itemType);
        var bonus = new Util.Card.CardStatus();
        foreach (var prize in record[ItemType.CardParameter])
            bonus.Apply((AttributeType)prize.itemId, prize.itemNum);

        int Parameter(AttributeType attribute) => parameters.ParameterAt((RarityType)mst.rarity, level, attribute);
        return new()
        {
            MstCardId = card.MstCardId,
            CurrentCardLevel = level,
            MaxCardLevel = maxLevel,
            CurrentExp = card.Exp,
            OverLimit = card.OverLimit,
            RhythmParam = Parameter(AttributeType.Rhythm) + bonus.RhythmParam,
            MelodyParam = Parameter(AttributeType.Melody) + bonus.MelodyParam,
            HarmonyParam = Parameter(AttributeType.Harmony) + bonus.HarmonyParam,
            SkillLevel = 1 + record[ItemType.SkillLevel].Sum(prize => prize.itemNum),
            SettingIllustType = card.IllustType,
            SettingCostumeType = card.CostumeType,
            CreatedAt = card.CreatedAt,
            SkillStep = card.SkillStep,
            SkillStepEx = card.SkillStepEx,
        };
    }

    private static IEnumerable<MstCardEnhanceSkillPrizes> ReachedPrizes(MstCards mst, OwnedCard card) =>
        MasterUtil.GetTable<MstCardEnhanceSkillPrizes>().Where(prize =>
            prize.recordType == mst.recordType && prize.skillStep <= card.SkillStep
            || prize.recordType == mst.recordExType && prize.skillStep <= card.SkillStepEx);
}
