using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Card;
using static Define.Rarity;

namespace Clubroom.Protocol.Rules;

/// <summary>How cards grow with experience and level. The server decides by these rules, the client forecasts with them.</summary>
public static class CardGrowth
{
    /// <summary>A parameter before the bonuses of the card's record; it lies on straight lines between a few levels.</summary>
    public static int ParameterAt(this MstCardParameters card, RarityType rarity, int level, AttributeType attribute)
    {
        (int Level, int Value)[] points = (rarity, attribute) switch
        {
            (RarityType.SSR, _) when level > MAX_CARD_LEVEL => [(level, 0), (level + 1, 0)],
            (RarityType.SSR, AttributeType.Rhythm) =>
                [(1, card.rhythmParamLv1), (60, card.rhythmParamLv60), (70, card.rhythmParamLv70), (80, card.rhythmParamLv80),
                    (90, card.rhythmParamLv90), (100, card.rhythmParamLv100)],
            (RarityType.SSR, AttributeType.Melody) =>
                [(1, card.melodyParamLv1), (60, card.melodyParamLv60), (70, card.melodyParamLv70), (80, card.melodyParamLv80),
                    (90, card.melodyParamLv90), (100, card.melodyParamLv100)],
            (RarityType.SSR, AttributeType.Harmony) =>
                [(1, card.harmonyParamLv1), (60, card.harmonyParamLv60), (70, card.harmonyParamLv70), (80, card.harmonyParamLv80),
                    (90, card.harmonyParamLv90), (100, card.harmonyParamLv100)],
            (RarityType.SSR, _) => throw new ArgumentException("未定義のelementです。 ---> element"),
            (not (RarityType.N or RarityType.R or RarityType.SR), _) =>
                throw new ArgumentException("未定義のrarityです。 ---> mstCard.rarity"),
            (_, AttributeType.Rhythm) => [(1, card.rhythmParamLv1), (60, card.rhythmParamLv60), (100, card.rhythmParamLv100)],
            (_, AttributeType.Melody) => [(1, card.melodyParamLv1), (60, card.melodyParamLv60), (100, card.melodyParamLv100)],
            (_, AttributeType.Harmony) => [(1, card.harmonyParamLv1), (60, card.harmonyParamLv60), (100, card.harmonyParamLv100)],
            _ => throw new ArgumentException("未定義のelementです。 ---> element"),
        };
        var end = Array.FindIndex(points, 1, point => level <= point.Level);
        var (from, to) = end < 0 ? (points[^2], points[^1]) : (points[end - 1], points[end]);
        return from.Value + (level - from.Level) * (to.Value - from.Value) / (to.Level - from.Level);
    }

    /// <summary>The level that a card's experience has reached, up to the level that its over-limit allows.</summary>
    public static int LevelAt(int exp, int rarity, int maxLevel) => MasterUtil.GetTable<MstCardExpParameters>()
        .Where(mst => mst.rarity == rarity && mst.level <= maxLevel && mst.totalExp <= exp)
        .Max(mst => mst.level);

    /// <summary>The experience at which a card of the rarity reaches a level.</summary>
    public static int ExpAt(int level, int rarity) =>
        MasterUtil.GetFirst<MstCardExpParameters>(mst => mst.rarity == rarity && mst.level == level).totalExp;

    /// <summary>A card as it will be with more experience, which ends at its highest level.</summary>
    public static CardDetail Forecast(CardDetail card, int gain)
    {
        var rarity = MasterUtil.Get<MstCards>(card.MstCardId).rarity;
        var parameters = MasterUtil.GetFirst<MstCardParameters>(mst => mst.mstCardId == card.MstCardId);
        var exp = Math.Min(card.CurrentExp + gain, ExpAt(card.MaxCardLevel, rarity));
        var level = LevelAt(exp, rarity, card.MaxCardLevel);

        // What the card has beyond its level's parameters stays as it is.
        int Rise(AttributeType attribute) =>
            parameters.ParameterAt((RarityType)rarity, level, attribute) - parameters.ParameterAt((RarityType)rarity, card.CurrentCardLevel, attribute);
        var risen = card.CopyInstance();
        (risen.CurrentExp, risen.CurrentCardLevel) = (exp, level);
        risen.RhythmParam += Rise(AttributeType.Rhythm);
        risen.MelodyParam += Rise(AttributeType.Melody);
        risen.HarmonyParam += Rise(AttributeType.Harmony);
        return risen;
    }
}
