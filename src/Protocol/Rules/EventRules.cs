using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Protocol.Rules;

/// <summary>
/// What the event tables say about ranks, points, levels and prices. The server decides by these rules; the client
/// forecasts and explains with the same ones.
/// </summary>
public static class EventRules
{
    /// <summary>The best rank whose border the score reaches.</summary>
    public static ConcertRank RankOf(int score, int borderS, int borderA, int borderB) =>
        score >= borderS ? ConcertRank.S
        : score >= borderA ? ConcertRank.A
        : score >= borderB ? ConcertRank.B
        : ConcertRank.C;

    public static ConcertRank RankOf(this MstEventPractices practice, int score) =>
        RankOf(score, practice.borderS, practice.borderA, practice.borderB);

    public static ConcertRank RankOf(this MstTicketEventNormalConcertLevels level, int score) =>
        RankOf(score, level.borderSScore, level.borderAScore, level.borderBScore);

    public static ConcertRank RankOf(this MstAnnivEventProdConcertLevels level, int score) =>
        RankOf(score, level.borderSScore, level.borderAScore, level.borderBScore);

    /// <summary>The rank of an event's concert. One that asks for a score knows only the best rank and the last.</summary>
    public static ConcertRank RankOf(this MstEventConcerts concert, EventTypes eventType, int level, int score) => (eventType, (ConcertType)concert.eventConcertType) switch
    {
        (not EventTypes.RaidEvent, ConcertType.Anniversary or ConcertType.AnniversaryEncore) =>
            MasterUtil.GetFirst<MstAnnivEventProdConcertLevels>(mst => mst.mstEventConcertId == concert.id && mst.level == level).RankOf(score),
        (EventTypes.RaidEvent, _) or (_, ConcertType.SP) => score >= concert.ScoreToClear(eventType, level) ? ConcertRank.S : ConcertRank.C,
        _ => MasterUtil.First(TicketConcertLevels(concert.mstEventChapterId), mst => mst.level == level).RankOf(score),
    };

    /// <summary>The score that clears an event's concert; 0 for one that only asks to be played.</summary>
    public static int ScoreToClear(this MstEventConcerts concert, EventTypes eventType, int level) => (eventType, (ConcertType)concert.eventConcertType) switch
    {
        (EventTypes.RaidEvent, _) => MasterUtil.GetFirst<MstEventConcertLevels>(mst => mst.mstEventConcertId == concert.id && mst.level == level).needTotalScore,
        (_, ConcertType.Anniversary or ConcertType.AnniversaryEncore) =>
            MasterUtil.GetFirst<MstAnnivEventProdConcertLevels>(mst => mst.mstEventConcertId == concert.id && mst.level == level).clearScore,
        (_, ConcertType.SP) => MasterUtil.GetFirst<MstTicketEventProdConcertLevels>(mst => mst.mstEventConcertId == concert.id && mst.level == level).needTotalScore,
        _ => 0,
    };

    public static int PointsFor(this MstEventPractices practice, ConcertRank rank) =>
        Pick(rank, practice.addEventPointC, practice.addEventPointB, practice.addEventPointA, practice.addEventPointS);

    public static int PointsFor(this MstTicketEventNormalConcertLevels level, ConcertRank rank) =>
        Pick(rank, level.acquiredPointC, level.acquiredPointB, level.acquiredPointA, level.acquiredPointS);

    public static int PointsFor(this MstAnnivEventProdConcertLevels level, ConcertRank rank) =>
        Pick(rank, level.acquiredPointC, level.acquiredPointB, level.acquiredPointA, level.acquiredPointS);

    public static int MotivationExpFor(this MstTicketEventNormalConcertLevels level, ConcertRank rank) =>
        Pick(
            rank, level.acquiredMotivationExpC, level.acquiredMotivationExpB, level.acquiredMotivationExpA,
            level.acquiredMotivationExpS);

    /// <summary>Extra event points for a cleared concert; none for a level outside 1 to 5.</summary>
    public static int MotivationPoints(this MstTicketEventProdConcertLevels level, int motivationLevel) =>
        AtLevel(
            motivationLevel, level.addPointMotivationLv1, level.addPointMotivationLv2, level.addPointMotivationLv3,
            level.addPointMotivationLv4, level.addPointMotivationLv5);

    /// <inheritdoc cref="MotivationPoints(MstTicketEventProdConcertLevels, int)"/>
    public static int MotivationPoints(this MstAnnivEventProdConcertLevels level, ConcertRank rank, int motivationLevel) =>
        rank switch
        {
            ConcertRank.S => AtLevel(
                motivationLevel, level.addPointMotivationSLv1, level.addPointMotivationSLv2, level.addPointMotivationSLv3,
                level.addPointMotivationSLv4, level.addPointMotivationSLv5),
            ConcertRank.A => AtLevel(
                motivationLevel, level.addPointMotivationALv1, level.addPointMotivationALv2, level.addPointMotivationALv3,
                level.addPointMotivationALv4, level.addPointMotivationALv5),
            ConcertRank.B => AtLevel(
                motivationLevel, level.addPointMotivationBLv1, level.addPointMotivationBLv2, level.addPointMotivationBLv3,
                level.addPointMotivationBLv4, level.addPointMotivationBLv5),
            _ => AtLevel(
                motivationLevel, level.addPointMotivationCLv1, level.addPointMotivationCLv2, level.addPointMotivationCLv3,
                level.addPointMotivationCLv4, level.addPointMotivationCLv5),
        };

    /// <inheritdoc cref="MotivationPoints(MstTicketEventProdConcertLevels, int)"/>
    public static int MotivationPoints(this MstItemEventPointBoosts boost, int motivationLevel) =>
        AtLevel(motivationLevel, boost.value1, boost.value2, boost.value3, boost.value4, boost.value5);

    /// <summary>The motivation level that the experience has reached, from 1.</summary>
    public static int MotivationLevel(int exp) =>
        MasterUtil.GetTable<MstTicketEventMotivationLevels>().Last(level => level.needTotalExp <= exp).level;

    /// <summary>
    /// The levels of an event's ordinary ticket concerts, in table order. They belong to the event's chapter, not to a
    /// single concert: each names the concert that is played at it.
    /// </summary>
    public static MstTicketEventNormalConcertLevels[] TicketConcertLevels(int chapterId)
    {
        var concerts = MasterUtil.GetTable<MstEventConcerts>()
            .Where(concert => concert.mstEventChapterId == chapterId)
            .Select(concert => concert.id)
            .ToHashSet();
        return [.. MasterUtil.GetTable<MstTicketEventNormalConcertLevels>().Where(level => concerts.Contains(level.mstEventConcertId))];
    }

    /// <summary>
    /// The repeating rewards that the points have not reached yet, nearest first, with the points at which each comes. They
    /// begin after the event's last fixed reward and never end.
    /// </summary>
    public static IEnumerable<(int Point, MstEventLoopAchieves Reward)> LoopRewardsAfter(int eventId, int points)
    {
        var fixedEnd = MasterUtil.GetTable<MstEventAchieves>()
            .Where(reward => reward.eventId == eventId)
            .Select(reward => reward.point)
            .DefaultIfEmpty()
            .Max();
        var round = MasterUtil.GetTable<MstEventLoopAchieves>()
            .Where(reward => reward.eventId == eventId && reward.additionPoint > 0)
            .OrderBy(reward => reward.additionPoint)
            .ToArray();
        if (round.Length == 0)
            yield break;

        var length = round[^1].additionPoint;
        for (var start = fixedEnd + Math.Max(0, points - fixedEnd) / length * length; ; start += length)
        {
            foreach (var reward in round.Where(reward => start + reward.additionPoint > points))
                yield return (start + reward.additionPoint, reward);
        }
    }

    /// <summary>What the next recoveries of an event's tries cost in notes.</summary>
    /// <param name="made">The recoveries that the player has paid for before.</param>
    public static int RecoveryPrice(int eventId, int made, int count)
    {
        var steps = MasterUtil.GetTable<MstVirtualEventChallengeRecoveries>().Where(row => row.eventId == eventId).ToArray();
        var last = steps.Max(row => row.step);
        return Enumerable.Range(made + 1, count)
            .Sum(step => MasterUtil.First(steps, row => row.step == Math.Min(step, last)).noteUse);
    }

    private static int Pick(ConcertRank rank, int c, int b, int a, int s) =>
        rank switch { ConcertRank.S => s, ConcertRank.A => a, ConcertRank.B => b, _ => c };

    private static int AtLevel(int level, params ReadOnlySpan<int> values) =>
        level >= 1 && level <= values.Length ? values[level - 1] : 0;
}
