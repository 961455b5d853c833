/*
 * Checks how a card's parameters come out by level, with an event's bonus and at the card's
 * highest state. The rows are made by hand, and the expected numbers pin down where fractions are
 * cut. Tests that look records up first replace the static MasterUtil.Tables, so the rows must be
 * set before Util.Card is called.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Tests.Masters;
using MasterModel;
using static Define.Card;
using static Define.Rarity;

namespace Clubroom.Server.Tests.Rules;

public class CardTests
{
    /// <summary>
    /// Gives each level a triple with only the first value filled. The lv80 value fills two triples
    /// in a row.
    /// </summary>
    private static MstCardParameters Rhythm(int lv1, int lv60, int lv70, int lv80, int lv100) =>
        new(1, lv1, 0, 0, lv60, 0, 0, lv70, 0, 0, lv80, 0, 0, lv80, 0, 0, lv100, 0, 0);

    /// <summary>
    /// SR runs straight from level 60 to 100 and beyond: level 61 gives 3000 + 2000 * 1 / 40 =
    /// 3050, level 110 gives 5500. SSR bends at 70 and 80 too, so level 73 gives 3333 + 367 * 3 /
    /// 10 = 3443, and level 101 gives 0.
    /// </summary>
    [Theory]
    [InlineData(RarityType.SR, 1, 1000)]
    [InlineData(RarityType.SR, 30, 1983)]
    [InlineData(RarityType.SR, 61, 3050)]
    [InlineData(RarityType.SR, 110, 5500)]
    [InlineData(RarityType.SSR, 61, 3033)]
    [InlineData(RarityType.SSR, 73, 3443)]
    [InlineData(RarityType.SSR, 100, 5000)]
    [InlineData(RarityType.SSR, 101, 0)]
    public void Parameters_grow_on_straight_lines_between_a_few_levels(RarityType rarity, int level, int expected) =>
        Assert.Equal(expected, Rhythm(1000, 3000, 3333, 3700, 5000).ParameterAt(rarity, level, AttributeType.Rhythm));

    /// <summary>
    /// The change is cut, not the sum: -2000 * 29 / 59 = -983.05 becomes -983 and leaves 2017,
    /// while cutting 2016.95 would leave 2016.
    /// </summary>
    [Fact]
    public void A_falling_parameter_is_rounded_towards_zero() =>
        Assert.Equal(2017, Rhythm(3000, 1000, 0, 0, 0).ParameterAt(RarityType.R, 30, AttributeType.Rhythm));

    /// <summary>
    /// The product is cut before the base is taken away: 101 * 0.95 = 95.95 becomes 95, and 95 -
    /// 101 = -6. Over limit 4 uses the rate of 200, which doubles 101. The potential of 500 is
    /// added but not multiplied.
    /// </summary>
    [Theory]
    [InlineData(SpecialEffectType.Weak, 0, 113, 1800, 233)] // 233.99… in single precision
    [InlineData(SpecialEffectType.High, 0, 95, 101, -6)]
    [InlineData(SpecialEffectType.High, 4, 95, 101, 101)]
    [InlineData(SpecialEffectType.None, 0, 150, 1000, 0)]
    public void An_events_bonus_counts_without_potentials(SpecialEffectType effect, int overLimit, int rate, int rhythm, int bonus)
    {
        MasterUtil.Tables = new Rows(new MstSpecialEffectCards(1, 7, (int)effect, 0, rate, 1, 1, 1, 200, 0, 0, 0, 0, 0));
        var card = new CardDetail
        {
            MstCardId = 7, OverLimit = overLimit, SpecialEffectType = (int)effect, RhythmParam = rhythm, RhythmCardAllPotential = 500,
        };

        var parameter = Util.Card.GetParameter(card);
        Assert.Equal(rhythm + 500, parameter.GetTotal(false));
        Assert.Equal(rhythm + 500 + bonus, parameter.GetTotal(true));
        Assert.Equal(rhythm + 500 + bonus, parameter.GetEffectiveParameter(AttributeType.All, true));
    }

    [Fact]
    public void A_card_at_its_best_has_the_bonuses_of_its_record()
    {
        // The prizes of groups 41 and 141 add 2 + 3 = 5 to each parameter, so rhythm is 100 + 5.
        // The amounts 99 and 50 must not show up in any result.
        MasterUtil.Tables = new Rows(
            new MstCards(7, 1, "", "", "", 4, 1, 3, "", 41, 141, 4, 1, 2, 1, 2, "", ""),
            Rhythm(1, 60, 70, 80, 100) with { mstCardId = 7 },
            new MstCardExpParameters(4, 100, 9000), new MstCardExpParameters(4, 1, 0), new MstCardExpParameters(3, 101, 1),
            new MstCardSkills(3, 4, 1, "", 1),
            new MstCardEnhanceSkillPrizes(41, 1, 59, 7, 5), new MstCardEnhanceSkillPrizes(41, 2, 60, 0, 2),
            new MstCardEnhanceSkillPrizes(141, 1, 60, 0, 3), new MstCardEnhanceSkillPrizes(141, 2, 59, 1, 99),
            new MstCardEnhanceSkillPrizes(42, 1, 60, 0, 50));

        var card = Util.Card.CreateCardDetailLvMaxParameter(7, SettingType.AfterOverLimit);
        Assert.Equal((100, 9000, 4, 6), (card.MaxCardLevel, card.CurrentExp, card.OverLimit, card.SkillLevel));
        Assert.Equal((105, 5, 5), (card.RhythmParam, card.MelodyParam, card.HarmonyParam));
    }
}
