using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using MasterModel;
using static Define.Card;

namespace Clubroom.Server.Players;

/// <summary>A card that a player owns, and how far it has grown.</summary>
internal sealed class OwnedCard
{
    public int MstCardId, Exp, OverLimit, SkillStep, SkillStepEx;
    public SettingType IllustType, CostumeType;
    public DateTime CreatedAt;

    public int MaxLevel => DEFAULT_MAX_LEVEL + OverLimit * OVER_LIMIT_ADD_LEVEL_UPPER;

    public int Level => CardGrowth.LevelAt(Exp, Mst.rarity, MaxLevel);

    public MstCards Mst => MasterUtil.Get<MstCards>(MstCardId);
}

/// <summary>What came of getting a card.</summary>
/// <param name="OverLimit">The step that the card has reached; 0 for a new one.</param>
/// <param name="Pieces">The memory pieces that came in place of a further step; otherwise none of them.</param>
internal readonly record struct CardGain(int OverLimit, Item Pieces);

/// <summary>The cards that a player owns, and how strong they have become.</summary>
internal static class CardCase
{
    /// <summary>Memory pieces that a card is worth that can't go beyond its limit any more, by rarity.</summary>
    private static readonly int[] Pieces = [0, 1, 2, 5, 10];

    /// <summary>Adds a card. A further copy takes it a step beyond its limit, and turns into memory pieces after the last one.</summary>
    public static CardGain AddCard(this Player player, int mstCardId, DateTime now)
    {
        var owned = player.Cards.Find(card => card.MstCardId == mstCardId);
        var gain = GainOf(mstCardId, owned?.OverLimit);
        if (owned is null)
            player.Cards.Add(new() { MstCardId = mstCardId, CreatedAt = now });
        else if (gain.Pieces.ItemNum > 0)
            player.GiveOrSend(gain.Pieces, "思い出のピース", now);
        else
            owned.RaiseLimit();
        return gain;
    }

    /// <summary>What would come of getting cards, one after the other.</summary>
    public static CardGain[] GainsOf(this Player player, IEnumerable<int> cards)
    {
        var steps = player.Cards.ToDictionary(card => card.MstCardId, card => (int?)card.OverLimit);
        return [.. cards.Select(id =>
        {
            var gain = GainOf(id, steps.GetValueOrDefault(id));
            steps[id] = gain.OverLimit;
            return gain;
        })];
    }

    /// <summary>A card as somebody has it who has got it several times.</summary>
    public static OwnedCard Make(int mstCardId, int overLimit)
    {
        var card = new OwnedCard { MstCardId = mstCardId };
        for (var step = 0; step < overLimit; step++)
            card.RaiseLimit();
        return card;
    }

    /// <summary>Takes a card one step beyond its limit. The first one shows the card in its new picture and costume.</summary>
    public static void RaiseLimit(this OwnedCard card)
    {
        card.OverLimit++;
        if (card.OverLimit == 1)
            card.IllustType = card.CostumeType = SettingType.AfterOverLimit;
    }

    /// <param name="step">How far beyond its limit the player's card is; none if the player has no such card.</param>
    private static CardGain GainOf(int mstCardId, int? step)
    {
        var mst = MasterUtil.Get<MstCards>(mstCardId);
        return step is not { } reached ? new(0, new())
            : reached < mst.maxOverLimit ? new(reached + 1, new())
            : new(reached, Item.Create(1, (int)ItemType.CardPoint, Pieces[mst.rarity]));
    }

    /// <summary>Gives a card experience, as far as its limit allows, and sends the prizes of the levels that it reaches.</summary>
    /// <returns>The experience that it has really gained.</returns>
    public static int Train(this Player player, OwnedCard card, int exp, DateTime now)
    {
        var before = card.Level;
        var gain = Math.Clamp(CardGrowth.ExpAt(card.MaxLevel, card.Mst.rarity) - card.Exp, 0, exp);
        card.Exp += gain;
        var after = card.Level;
        if (after == before)
            return gain;

        foreach (var prize in MasterUtil.GetTable<MstCardEnhanceLevelPrizes>()
            .Where(prize => prize.mstCardId == card.MstCardId && before < prize.cardLevel && prize.cardLevel <= after))
            player.Send(Item.Create(prize.itemId, prize.itemType, prize.itemNum), $"「{card.Mst.nickname}」がレベル{prize.cardLevel}になりました", now);
        player.Do(Deed.RaiseCardLevel, after);
        return gain;
    }

    public static CardDetail Describe(this Player player, OwnedCard card, DateTime now) => player.Describe([card], now)[0];

    /// <summary>Cards with all that adds to them: their records, the other cards of their students, and events.</summary>
    public static CardDetail[] Describe(this Player player, IReadOnlyList<OwnedCard> cards, DateTime now)
    {
        var potentials = player.Cards.Union(cards).ToLookup(card => card.Mst.mstCharacterId, PotentialOf);
        var events = MasterUtil.GetTable<MstEvents>().Where(e => Period.Of(e.startAt, e.endAt).Includes(now)).Select(e => e.id).ToHashSet();
        var effects = MasterUtil.GetTable<MstSpecialEffectCards>().Where(effect => events.Contains(effect.eventId)).ToLookup(effect => effect.mstCardId);
        return [.. cards.Select(card => Describe(card, potentials[card.Mst.mstCharacterId], effects[card.MstCardId].FirstOrDefault()))];
    }

    /// <summary>What a card's record gives to every card of its student.</summary>
    public static Util.Card.CardStatus PotentialOf(OwnedCard card) => Sum(card, ItemType.CharacterParameter);

    private static CardDetail Describe(OwnedCard card, IEnumerable<Util.Card.CardStatus> potentials, MstSpecialEffectCards? effect)
    {
        var mst = card.Mst;
        var parameters = MasterUtil.GetFirst<MstCardParameters>(row => row.mstCardId == card.MstCardId);
        var (level, bonus, potential) = (card.Level, Sum(card, ItemType.CardParameter), PotentialOf(card));

        int Parameter(AttributeType attribute) => parameters.ParameterAt((Define.Rarity.RarityType)mst.rarity, level, attribute);
        return new()
        {
            MstCardId = card.MstCardId,
            CurrentCardLevel = level,
            MaxCardLevel = card.MaxLevel,
            CurrentExp = card.Exp,
            OverLimit = card.OverLimit,
            SpecialEffectType = effect?.specialEffectType ?? 0,
            RhythmParam = Parameter(AttributeType.Rhythm) + bonus.RhythmParam,
            RhythmCardPotential = potential.RhythmParam,
            RhythmCardAllPotential = potentials.Sum(status => status.RhythmParam),
            MelodyParam = Parameter(AttributeType.Melody) + bonus.MelodyParam,
            MelodyCardPotential = potential.MelodyParam,
            MelodyCardAllPotential = potentials.Sum(status => status.MelodyParam),
            HarmonyParam = Parameter(AttributeType.Harmony) + bonus.HarmonyParam,
            HarmonyCardPotential = potential.HarmonyParam,
            HarmonyCardAllPotential = potentials.Sum(status => status.HarmonyParam),
            SkillLevel = 1 + ReachedPrizes(card, ItemType.SkillLevel).Sum(prize => prize.itemNum),
            SettingIllustType = (int)card.IllustType,
            SettingCostumeType = (int)card.CostumeType,
            CreatedAt = card.CreatedAt,
            SkillStep = card.SkillStep,
            SkillStepEx = card.SkillStepEx,
        };
    }

    private static Util.Card.CardStatus Sum(OwnedCard card, ItemType kind)
    {
        var sum = new Util.Card.CardStatus();
        foreach (var prize in ReachedPrizes(card, kind))
            sum.Apply((AttributeType)prize.itemId, prize.itemNum);
        return sum;
    }

    private static IEnumerable<MstCardEnhanceSkillPrizes> ReachedPrizes(OwnedCard card, ItemType kind)
    {
        if (card is { SkillStep: 0, SkillStepEx: 0 })
            return [];
        var mst = card.Mst;
        return MasterUtil.GetTable<MstCardEnhanceSkillPrizes>().Where(prize => prize.itemType == (int)kind
            && (prize.recordType == mst.recordType && prize.skillStep <= card.SkillStep
                || prize.recordType == mst.recordExType && prize.skillStep <= card.SkillStepEx));
    }
}
