/*
 * Checks the arithmetic of events: ranks, motivation, loop rewards, recovery prices and the
 * weighted lottery. Ranks and point boosts are asked of a single record, while EventRules reads
 * the static MasterUtil.Tables, which those tests fill first. Rows of a second event are mixed in
 * where the event's id has to filter them out.
 */
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Tests.Masters;
using MasterModel;

namespace Clubroom.Server.Tests.Rules;

public class EventRulesTests
{
    /// <summary>
    /// A border belongs to the rank above it: 3000 earns the 400 points of the top rank, 2999 only
    /// 300. Below the lowest border there are still 100 points.
    /// </summary>
    [Theory]
    [InlineData(3000, 400)]
    [InlineData(2999, 300)]
    [InlineData(2000, 300)]
    [InlineData(1999, 200)]
    [InlineData(999, 100)]
    public void A_score_equal_to_a_border_has_its_rank(int score, int points)
    {
        var practice = new MstEventPractices(1, 1, 1, 1, 10, borderB: 1000, borderA: 2000, borderS: 3000, 400, 300, 200, 100);
        Assert.Equal(points, practice.PointsFor(practice.RankOf(score)));
    }

    /// <summary>
    /// The level is the highest one whose experience has been reached, so 99 stays at 1, 100 gives
    /// 2, and 5000 stays at the top level 3.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(99, 1)]
    [InlineData(100, 2)]
    [InlineData(5000, 3)]
    public void Motivation_grows_with_experience_up_to_its_top(int exp, int level)
    {
        MasterUtil.Tables = new Rows(
            new MstTicketEventMotivationLevels(1, 1, 0), new MstTicketEventMotivationLevels(2, 2, 100), new MstTicketEventMotivationLevels(3, 3, 300));
        Assert.Equal(level, EventRules.MotivationLevel(exp));
    }

    /// <summary>
    /// Levels outside 1 to 5 give 0 instead of failing.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 10)]
    [InlineData(5, 50)]
    [InlineData(6, 0)]
    public void Only_the_five_motivation_levels_add_points(int level, int points)
    {
        var boost = new MstItemEventPointBoosts(1, "", 1, 10, 20, 30, 40, 50, 1, "", 9, "", "");
        Assert.Equal(points, boost.MotivationPoints(level));
    }

    /// <summary>
    /// Loop rewards start from the highest fixed reward, 1000, and not from the player's points.
    /// Sorted, the steps are 100, 250 and 500, and each round begins where the last ended: 1100,
    /// 1250, 1500, then 1600. Only rewards above the player's points are given, so 1500 itself is
    /// left out for a player with 1500.
    /// </summary>
    [Theory]
    [InlineData(500, new[] { 1100, 1250, 1500, 1600, 1750 })]
    [InlineData(1500, new[] { 1600, 1750, 2000, 2100, 2250 })]
    [InlineData(1620, new[] { 1750, 2000, 2100, 2250, 2500 })]
    public void Loop_rewards_go_round_after_the_last_fixed_one(int points, int[] next)
    {
        MasterUtil.Tables = new Rows(
            new MstEventAchieves(1, 1000, 14, 1, 1), new MstEventAchieves(1, 300, 14, 1, 1), new MstEventAchieves(2, 9000, 14, 1, 1),
            new MstEventLoopAchieves(1, 500, 14, 1, 3), new MstEventLoopAchieves(1, 100, 14, 1, 1), new MstEventLoopAchieves(1, 250, 14, 1, 2),
            new MstEventLoopAchieves(2, 70, 14, 1, 1));
        Assert.Equal(next, EventRules.LoopRewardsAfter(1, points).Take(5).Select(reward => reward.Point));
    }

    [Fact]
    public void An_event_without_loop_rewards_has_none()
    {
        MasterUtil.Tables = new Rows();
        Assert.Empty(EventRules.LoopRewardsAfter(1, 100));
    }

    /// <summary>
    /// Sums the prices of the next recoveries after those already made. Four from the start cost 10
    /// + 20 + 30 + 30 = 90, and two after seven cost 30 + 30.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 10)]
    [InlineData(0, 4, 90)]
    [InlineData(1, 3, 80)]
    [InlineData(7, 2, 60)]
    public void The_last_price_counts_for_every_later_recovery(int made, int count, int notes)
    {
        MstVirtualEventChallengeRecoveries Step(int eventId, int step, int price) => new(0, "", eventId, step, price, 1, 1, "", "", "");
        // Step 3 is there twice, and the first row, with 30, is the one that counts.
        MasterUtil.Tables = new Rows(Step(1, 1, 10), Step(2, 1, 99), Step(1, 2, 20), Step(1, 3, 30), Step(1, 3, 99));
        Assert.Equal(notes, EventRules.RecoveryPrice(1, made, count));
    }

    [Fact]
    public void A_lottery_follows_the_weights()
    {
        int[] weights = [70, 0, 30];
        // The fixed seed makes the draws repeatable. Of 10,000 draws about 7,000 should fall on
        // the weight of 70, and the range leaves 200 on either side.
        var random = new Random(1);
        var draws = Enumerable.Range(0, 10_000).Select(_ => Lottery.Draw([0, 1, 2], row => weights[row], random)).CountBy(row => row).ToDictionary();

        Assert.False(draws.ContainsKey(1));
        Assert.InRange(draws[0], 6_800, 7_200);
        // When no row has any weight, the first row is drawn.
        Assert.Equal(7, Lottery.Draw([7, 8], _ => 0, random));
    }
}
