/*
 * Combines the values in a CardDetail with the master tables. Parameter does its work in the
 * constructor: it adds the potentials to the base values, looks up the rate of the card's special
 * effect and stores the bonus in one of three groups, which the totals include only on request.
 * The other path leads from a card id to a new CardDetail: CreateCardDetailLvMaxParameter takes
 * the values at the rarity's last level and adds the record sums that CardStatus collects from the
 * prize table. The profile and gacha methods only copy a few fields and read no table.
 */
using System.Diagnostics;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Card;

namespace Util;

/// <summary>Works out how strong a card is, and describes cards that the player may not own.</summary>
public static class Card
{
    /// <summary>What a card's finished record adds to its parameters.</summary>
    public sealed class CardStatus
    {
        /// <summary>
        /// Sums that start at 0 and change only through Apply, once for each prize of the record.
        /// </summary>
        public int RhythmParam { get; private set; }
        public int MelodyParam { get; private set; }
        public int HarmonyParam { get; private set; }

        /// <summary>
        /// A combined attribute gives the full value to each of its parts instead of splitting it:
        /// RhythmMelody with 50 adds 50 to rhythm and 50 to melody. An attribute that none of the
        /// conditions names adds nothing.
        /// </summary>
        public void Apply(AttributeType attribute, int value)
        {
            if (attribute is AttributeType.Rhythm or AttributeType.RhythmMelody or AttributeType.RhythmHarmony or AttributeType.All)
                RhythmParam += value;
            if (attribute is AttributeType.Melody or AttributeType.RhythmMelody or AttributeType.MelodyHarmony or AttributeType.All)
                MelodyParam += value;
            if (attribute is AttributeType.Harmony or AttributeType.RhythmHarmony or AttributeType.MelodyHarmony or AttributeType.All)
                HarmonyParam += value;
        }
    }

    /// <summary>A card's parameters with its potentials and, apart from them, the bonuses of a running event.</summary>
    public sealed class Parameter
    {
        public readonly CardDetail CardDetail;
        public readonly int Rhythm, Melody, Harmony;

        /// <summary>Bonuses of weak effects.</summary>
        public readonly int SpRhythm, SpMelody, SpHarmony;
        public readonly int SpHighRhythm, SpHighMelody, SpHighHarmony;

        /// <summary>Bonuses of cards that an event gives away.</summary>
        public readonly int SpDistributeRhythm, SpDistributeMelody, SpDistributeHarmony;

        /// <param name="eventId">The event whose bonus counts; 0 for the one that the card's effect comes from.</param>
        public Parameter(CardDetail cardDetail, int eventId = 0)
        {
            CardDetail = cardDetail;
            // The potentials enter these sums only; the bonuses below are taken from the
            // parameters without them.
            Rhythm = cardDetail.RhythmParam + cardDetail.RhythmCardAllPotential;
            Melody = cardDetail.MelodyParam + cardDetail.MelodyCardAllPotential;
            Harmony = cardDetail.HarmonyParam + cardDetail.HarmonyCardAllPotential;

            // With any other effect the constructor ends here, so all nine bonus fields stay 0 and
            // the table of effects isn't searched.
            var effect = (SpecialEffectType)cardDetail.SpecialEffectType;
            if (effect is not (SpecialEffectType.High or SpecialEffectType.Weak or SpecialEffectType.Distribute))
                return;

            // The rate is a percentage in which 100 means no bonus. A rate of 150 gives a factor
            // of 0.5, so a parameter of 1001 earns 500.5, floored to 500. The arithmetic is in
            // float; another number type may shift a result by one.
            var factor = (GetRate(cardDetail, effect, eventId) - 100f) / 100f;
            int Bonus(int parameter) => (int)MathF.Floor(factor * parameter);
            var bonus = (Bonus(cardDetail.RhythmParam), Bonus(cardDetail.MelodyParam), Bonus(cardDetail.HarmonyParam));
            if (effect is SpecialEffectType.High)
                (SpHighRhythm, SpHighMelody, SpHighHarmony) = bonus;
            else if (effect is SpecialEffectType.Weak)
                (SpRhythm, SpMelody, SpHarmony) = bonus;
            else
                (SpDistributeRhythm, SpDistributeMelody, SpDistributeHarmony) = bonus;
        }

        /// <param name="includeSp">Whether the bonuses of the running event count.</param>
        public int GetTotal(bool includeSp) => GetRhythmTotal(includeSp) + GetMelodyTotal(includeSp) + GetHarmonyTotal(includeSp);

        public int GetRhythmTotal(bool includeSp) => Rhythm + (includeSp ? SpRhythm + SpHighRhythm + SpDistributeRhythm : 0);

        public int GetMelodyTotal(bool includeSp) => Melody + (includeSp ? SpMelody + SpHighMelody + SpDistributeMelody : 0);

        public int GetHarmonyTotal(bool includeSp) =>
            Harmony + (includeSp ? SpHarmony + SpHighHarmony + SpDistributeHarmony : 0);

        /// <summary>What counts on a stage of an attribute; without a single one, the card's best.</summary>
        public int GetEffectiveParameter(AttributeType effective, bool includeSp) => effective switch
        {
            AttributeType.Rhythm => GetRhythmTotal(includeSp),
            AttributeType.Melody => GetMelodyTotal(includeSp),
            AttributeType.Harmony => GetHarmonyTotal(includeSp),
            _ => Math.Max(GetRhythmTotal(includeSp), Math.Max(GetMelodyTotal(includeSp), GetHarmonyTotal(includeSp))),
        };

        /// <summary>
        /// Rows of the requested event sort first because true ranks above false in descending
        /// order. The sort is stable, so without such a row the first one in table order counts,
        /// even if it belongs to another event. The exception comes only when the card has no row
        /// at all for this effect.
        /// </summary>
        private static int GetRate(CardDetail card, SpecialEffectType effect, int eventId)
        {
            var row = MasterUtil.GetTable<MstSpecialEffectCards>()
                .Where(mst => mst.mstCardId == card.MstCardId && mst.specialEffectType == (int)effect)
                .OrderByDescending(mst => mst.eventId == eventId)
                .FirstOrDefault()
                ?? throw new KeyNotFoundException(
                    $"MstSpecialEffectCards not found --> cardId: {card.MstCardId}, type: {effect}");
            switch (card.OverLimit)
            {
                case 0: return row.paramUpRateOverLimit0;
                case 1: return row.paramUpRateOverLimit1;
                case 2: return row.paramUpRateOverLimit2;
                case 3: return row.paramUpRateOverLimit3;
                case 4: return row.paramUpRateOverLimit4;
                // Any count outside 0 to 4 is logged and gets the rate of 4, so the calculation
                // still yields a result.
                default:
                    Trace.TraceError($"[Card.Parameter] OverLimit Over --> {card.OverLimit}");
                    return row.paramUpRateOverLimit4;
            }
        }
    }

    public static Parameter GetParameter(CardDetail cardDetail) => new(cardDetail);

    /// <summary>With the bonus that an event gives.</summary>
    public static Parameter GetParameterInEvent(CardDetail cardDetail, int eventId) => new(cardDetail, eventId);

    /// <summary>
    /// Skills start at level 1, and every SkillLevel prize of the record and the extra record
    /// raises that by its itemNum: prizes of 1 and 1 in the record and 2 in the extra one make 5.
    /// </summary>
    public static int GetMaxSkillLevel(int mstCardId)
    {
        var card = MasterUtil.Get<MstCards>(mstCardId);
        int Sum(int recordType) => Prizes(recordType, ItemType.SkillLevel).Sum(prize => prize.itemNum);
        return 1 + Sum(card.recordType) + Sum(card.recordExType);
    }

    /// <summary>The bonuses of the whole record; the extra record doesn't count.</summary>
    public static CardStatus GetRecordStatusData(int mstCardId)
    {
        var status = new CardStatus();
        // For a CardParameter prize, itemId holds the attribute and itemNum the amount to add.
        foreach (var prize in Prizes(MasterUtil.Get<MstCards>(mstCardId).recordType, ItemType.CardParameter))
            status.Apply((AttributeType)prize.itemId, prize.itemNum);
        return status;
    }

    /// <summary>
    /// Describes a card at the last level of its rarity with its record finished. It throws
    /// KeyNotFoundException if the card, its parameters, its rarity's levels or its skill are
    /// missing from the tables.
    /// </summary>
    public static CardDetail CreateCardDetailLvMaxParameter(int mstCardId, SettingType overlimitType)
    {
        var card = MasterUtil.Find<MstCards>(mstCardId) ?? throw NotFound<MstCards>();
        var parameters = Find<MstCardParameters>(mst => mst.mstCardId == mstCardId);
        // MaxBy returns null when the rarity has no levels, which leads to the exception.
        var last = MasterUtil.GetTable<MstCardExpParameters>().Where(mst => mst.rarity == card.rarity).MaxBy(mst => mst.level)
            ?? throw NotFound<MstCardExpParameters>();
        // Only the existence of the skill matters here; the row itself isn't used.
        _ = MasterUtil.Find<MstCardSkills>(card.skillId) ?? throw NotFound<MstCardSkills>();

        var record = GetRecordStatusData(mstCardId);
        // There are two sets of values to choose from: a rarity whose levels reach MAX_CARD_LEVEL
        // takes the Lv100 set, and one that ends anywhere below takes the Lv80 set.
        var (rhythm, melody, harmony) = last.level >= MAX_CARD_LEVEL
            ? (parameters.rhythmParamLv100, parameters.melodyParamLv100, parameters.harmonyParamLv100)
            : (parameters.rhythmParamLv80, parameters.melodyParamLv80, parameters.harmonyParamLv80);
        // The record's bonuses go straight into the parameters, so they count towards whatever is
        // later computed from RhythmParam and its siblings. Potentials and special effect are not
        // set.
        return new()
        {
            MstCardId = mstCardId,
            CurrentCardLevel = last.level,
            MaxCardLevel = last.level,
            CurrentExp = last.totalExp,
            SettingIllustType = (int)overlimitType,
            OverLimit = overlimitType is SettingType.AfterOverLimit ? OVER_LIMIT_MAX_COUNT : 0,
            RhythmParam = rhythm + record.RhythmParam,
            MelodyParam = melody + record.MelodyParam,
            HarmonyParam = harmony + record.HarmonyParam,
            SkillLevel = GetMaxSkillLevel(mstCardId),
        };
    }

    /// <summary>
    /// Carries over what identifies the card and its picture, but no level or parameters, so the
    /// result doesn't tell the card's strength.
    /// </summary>
    public static CardDetail GetProfileCard(UserProfile profile) => new()
    {
        MstCardId = profile.MstCardId,
        SettingIllustType = profile.CardSettingIllustType,
        OverLimit = profile.CardOverLimit,
    };

    /// <summary>
    /// The CardDetail of the argument must be present; only its card id is kept.
    /// </summary>
    public static CardDetail GetGachaUpperLimitCard(GachaUpperLimitCard card) => new() { MstCardId = card.CardDetail!.MstCardId };

    public static CardDetail GetGachaMotionPlayDummyCard(int mstCardId, int overLimitNum) =>
        new() { MstCardId = mstCardId, OverLimit = overLimitNum };

    /// <summary>The cards among an event's rewards.</summary>
    public static IEnumerable<CardDetail> GetEventRewardCardList(EventReward[] eventRewards) =>
        eventRewards.Select(reward => reward.CardDetail).OfType<CardDetail>().Where(card => card.MstCardId > 0);

    private static IEnumerable<MstCardEnhanceSkillPrizes> Prizes(int recordType, ItemType itemType) =>
        MasterUtil.GetTable<MstCardEnhanceSkillPrizes>()
            .Where(mst => mst.recordType == recordType && mst.itemType == (int)itemType);

    private static T Find<T>(Func<T, bool> condition) where T : class =>
        MasterUtil.GetTable<T>().FirstOrDefault(condition) ?? throw NotFound<T>();

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can write it after ?? throw.
    /// The message names the table's type.
    /// </summary>
    private static KeyNotFoundException NotFound<T>() => new($"マスタが取得できませんでした ---> {typeof(T).Name}");
}
