/*
 * Checks how events follow each other, what points bring and how places are counted, partly on the
 * rule classes themselves and partly through the calls of a client. The tests share the clock Now
 * and the static tables of MasterUtil. Event dates come from tables made for one day, so the test
 * that travels through a whole round sets the clock, opens the tables and only then logs in again.
 * Home calls are not neutral here: the first one after an event's end hands out the result and its
 * presents, and the next one no longer tells it.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Content;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Event;

namespace Clubroom.Server.Tests;

/// <summary>Events come, bring their prizes once, end with a result, and come again.</summary>
public sealed partial class EventTests : GameTests
{
    private DateTime Today => Now.DateTime;

    [Fact]
    public void One_event_after_the_other_is_announced_opens_and_ends()
    {
        var (table, seen) = (Table.Read(Path.Combine(FindContent(), "tables", "MstEvents.csv")), new List<string>());
        // Four events, 14 days apart, make a round of 56 days, so these 112 days show each event
        // twice.
        for (var day = new DateOnly(2026, 3, 30); day < new DateOnly(2026, 3, 30).AddDays(2 * 56); day = day.AddDays(1))
        {
            // The dates in the table depend on the day it is read for, so the shared tables are
            // replaced on each pass before the calendar is asked.
            MasterUtil.Tables = new TestContent([.. MasterTable.Read<MstEvents>(table.On(day).ToBytes(typeof(MstEvents)))]);
            // Half past four and half past five lie on both sides of five o'clock, the hour at
            // which an event starts, so the change shows within one day.
            foreach (var hour in new[] { 4, 5 })
            {
                var turns = EventCalendar.At(day.ToDateTime(new(hour, 30)));
                // Either one event is open and stands alone, or the next one is announced while
                // the one before it has ended. The newer one must come first, because turns[0] is
                // taken as the current event below.
                Assert.True(turns is [{ State: EventState.Opend }] or [{ State: EventState.Prestart }, { State: EventState.End }]);
                Assert.All(turns, turn => Assert.True(turn.GoneAt > day.ToDateTime(new(hour, 30))));
                var now = $"{turns[0].State} {turns[0].Id}";
                // Only changes are kept, so an event that stays open over many samples leaves a
                // single entry.
                if (seen.LastOrDefault() != now)
                    seen.Add(now);
            }
        }
        var round = new[] { 1, 2, 3, 4 }.SelectMany(id => new[] { $"{EventState.Prestart} {id}", $"{EventState.Opend} {id}" }).ToArray();
        // Entries before the first notice of event 1 are skipped. Two rounds of eight entries must
        // follow and then the third notice of event 1, 17 in all; a skipped, doubled or swapped
        // state breaks the comparison.
        Assert.Equal([.. round, .. round, $"{EventState.Prestart} 1"], seen.SkipWhile(turn => turn != round[0]));
    }

    [Fact]
    public void Points_bring_each_prize_once_and_the_next_round_begins_anew()
    {
        var (player, turn) = (new Player(), EventCalendar.OpenAt(Today)!);
        var all = new List<EventReward>();
        // Runs 299 times and ends at 299 * 770 = 230,230 points. No multiple of 5,000 on the way
        // is hit exactly, so the loop prizes have to come from being passed.
        for (var points = 0; points < 230_000; points += 770)
            all.AddRange(player.GainPoints(turn, 770, Today));

        // Practices and concerts in the prize table are left out on both sides: GainPoints must
        // not report them among the prizes it returns.
        var listed = MasterUtil.GetTable<MstEventAchieves>().Where(prize => prize.eventId == turn.Id && (ItemType)prize.itemType is not (ItemType.EventPractice or ItemType.EventScenarioConcert)).ToArray();
        Assert.Equal(listed.Select(prize => prize.point), all.Where(prize => !prize.IsLoop).Select(prize => prize.Point));
        // Past the listed prizes one comes every 5,000 points. The total of 230,230 just passes
        // the sixth of them.
        Assert.Equal([205_000, 210_000, 215_000, 220_000, 225_000, 230_000], all.Where(prize => prize.IsLoop).Select(prize => prize.Point));
        // The sum covers the listed prizes alone, so the loop prizes must not add to this kind of
        // ticket.
        Assert.Equal(listed.Where(prize => prize is { itemType: (int)ItemType.GachaTicket, itemId: 1 }).Sum(prize => prize.itemNum), player.Count(ItemType.GachaTicket, 1));

        // The same event id one round later. Points belong to the period and not to the id alone,
        // so the new round starts at 0 while the old one keeps its 230,230.
        var again = turn with { Period = new(turn.Period.Start.AddDays(56), turn.Period.End.AddDays(56)) };
        Assert.Equal(0, player.RoundOf(again).Points);
        Assert.Equal(230_230, player.RoundOf(turn).Points);
    }

    [Fact]
    public void Everybody_has_a_place_of_their_own_and_points_bring_the_player_forward()
    {
        var turn = EventCalendar.OpenAt(Today)!;
        var ranking = new EventRanking(turn, Today);
        // The best place so far, where a smaller number is better. The largest int lets the first
        // amount above zero pass.
        var last = int.MaxValue;
        // The amounts must rise, since each one above zero has to reach a strictly better place
        // than the one before.
        foreach (var points in new[] { 0, 1, 5_000, 40_000, 400_000, 100_000_000 })
        {
            var count = ranking.CountWith(points);
            var places = Enumerable.Range(1, count).Select(place => ranking.At(place, points)).ToArray();
            Assert.Equal(count, places.DistinctBy(place => place.Id).Count());
            Assert.Equal(places.Select(place => place.Points).OrderDescending(), places.Select(place => place.Points));
            // The player's own row has the id 0, and its index plus one is the place. Without
            // points the place is 0, which means none, and the rows are not searched.
            Assert.Equal(points == 0 ? 0 : Array.FindIndex(places, place => place.Id == 0) + 1, ranking.PlaceOf(points));
            if (points > 0)
                Assert.True(ranking.PlaceOf(points) < last, $"{points} points");
            // The 0 of a player without points is not kept, because no later place could be
            // smaller than that.
            last = points == 0 ? last : ranking.PlaceOf(points);

            var (medal, missing) = (ranking.MedalOf(points), ranking.MissingToNextMedal(points));
            Assert.Equal(medal is EventRanking.Gold, missing == 0);
            // The missing points must be the exact step: with them the medal changes to one that
            // is earned by rank, and with one point fewer it does not yet.
            if (missing > 0)
                Assert.True(ranking.MedalOf(points + missing) is not (EventRanking.NoMedal or EventRanking.Participation) and var next && next != medal && ranking.MedalOf(points + missing - 1) != next);
        }
    }

    [Fact]
    public void A_prize_comes_once_to_who_reaches_its_points_exactly()
    {
        var (player, turn) = (new Player(), EventCalendar.OpenAt(Today)!);
        var last = MasterUtil.GetTable<MstEventAchieves>().Where(prize => prize.eventId == turn.Id).Max(prize => prize.point);
        var loop = EventRules.LoopRewardsAfter(turn.Id, last).First().Point;
        foreach (var point in new[] { last, loop })
        {
            // Stops one point short of the prize. On the second pass the total already stands at
            // last + 1, so only the rest of the way to loop - 1 is gained.
            player.GainPoints(turn, point - 1 - player.RoundOf(turn).Points, Today);
            Assert.Contains(player.GainPoints(turn, 1, Today), prize => prize.Point == point);
            // The total is now one above the prize, which must not come a second time.
            Assert.DoesNotContain(player.GainPoints(turn, 1, Today), prize => prize.Point == point);
        }
    }

    [Fact]
    public async Task The_first_home_after_the_end_tells_the_result_and_sends_its_prizes()
    {
        var client = await Come(PlayerSeed.Returning);
        var open = await client.Call(new EventTopPost().Body(new() { EventId = 1 }));
        Assert.Equal((1, (int)EventState.Opend), (open.EventId, open.EventState));
        Assert.Null((await client.Call(new MypageGet())).MypageDatas!.RankingResult);
        // Counted while the event is still open, so that the presents the result sends can be told
        // from those already there.
        var presents = Stored().Box.Presents.Count;

        Now = Now.AddDays(1);
        var ended = await client.Call(new EventTopPost().Body(new() { EventId = 1 }));
        Assert.Equal(((int)EventState.End, open.TotalPoint), (ended.EventState, ended.TotalPoint));
        // After the end the event page still answers with the final points, but the page for gifts
        // is refused.
        var gift = await Assert.ThrowsAsync<RefusedException>(() => client.Call(new RaidEventCharacterGiftTopGet()));
        Assert.Equal(RvbExceptionCode.EVENT_EXPIRED, gift.Error.code);

        var result = (await client.Call(new MypageGet())).MypageDatas!.RankingResult!;
        Assert.Equal((1, ended.Ranking, ended.MedalRank), (result.EventId, result.Ranking, result.MedalRank));
        // Whoever took part has the event's title, with a medal too.
        Assert.Contains(result.RewardList, prize => (ItemType)prize.ItemType is ItemType.DefaultAchieve && prize.ItemId == 18);
        // Each prize of the result makes one present of its own, and nothing else may arrive in
        // between.
        Assert.Equal(presents + result.RewardList.Length, Stored().Box.Presents.Count);
        Assert.Null((await client.Call(new MypageGet())).MypageDatas!.RankingResult);
        Assert.Equal(result.MedalRank, Stored().Events[^1].Result!.Medal);
    }

    /// <summary>A player goes along with all events, from the notice of the first one until it has come again.</summary>
    [Fact]
    public async Task Events_follow_each_other_for_a_whole_round()
    {
        var firstStart = new DateTime(2026, 3, 30, 5, 0, 0);
        GoTo(firstStart.AddDays(-1));
        // The rounds that the seed brings along are cleared, so every result told later comes from
        // this test's own play.
        var client = await Come(PlayerSeed.Returning, player => player.Events.Clear());
        // Five passes, as the end is included: events 1, 2, 3, 4 and 1 again. The last one proves
        // that a returning event begins at zero.
        for (var (start, before) = (firstStart, 4); start <= firstStart.AddDays(56); start = start.AddDays(14))
        {
            // Starting from 4, 4 % 4 + 1 gives event 1, and 1 % 4 + 1 then gives event 2.
            var id = before % 4 + 1;
            // Twenty hours before the start is nine in the morning of the day before, when the
            // next event is announced and the last one is over.
            await GoOn(start.AddHours(-20));
            Assert.Equal([(id, EventState.Prestart), (before, EventState.End)], await Told());
            Assert.True((await client.Call(new EventNoticePost().Body(new() { EventId = id }))).GachaId > 0);

            await GoOn(start.AddHours(7));
            Assert.Equal([(id, EventState.Opend)], await Told());
            var top = await Top(id);
            Assert.Equal((0, 0, 0), (top.TotalPoint, top.Ranking, top.MedalRank));
            // The page of the ended event is open only until the next event starts.
            await Assert.ThrowsAsync<RefusedException>(() => Top(before));

            var type = MasterUtil.Get<MstEvents>(id).eventType;
            var first = (await client.Call(new StageSelecteventTypemstChapterIdGet().Path(type, id))).PracticeStageList[0];
            await client.Call(new PracticeStartPost().Body(new() { event_type = type, practice_id = first.MstPracticeId, deck_id = 1, exec_count = 1 }));
            var points = (await client.Call(new PracticeResultPost().Body(new()))).GainEventPoint;
            top = await Top(id);
            Assert.True(points > 0);
            Assert.Equal(points, top.TotalPoint);

            // Thirteen days after the start the event has ended. Told is not used before the
            // result is read, because its home call would use the result up.
            await GoOn(start.AddDays(13));
            top = await Top(id);
            Assert.Equal((points, (int)EventState.End), (top.TotalPoint, top.EventState));
            var presents = Stored().Box.Presents.Count;
            var result = (await client.Call(new MypageGet())).MypageDatas!.RankingResult!;
            Assert.Equal((id, top.Ranking, top.MedalRank), (result.EventId, result.Ranking, result.MedalRank));
            Assert.NotEmpty(result.RewardList);
            Assert.Equal(presents + result.RewardList.Length, Stored().Box.Presents.Count);
            Assert.Null((await client.Call(new MypageGet())).MypageDatas!.RankingResult);

            // The page around the player's place and the profile of each rival on it must name the
            // same place for this event.
            foreach (var rival in (await client.Call(new EventRankingPost().Body(new() { EventId = id, ShowRank = top.Ranking, IsJumpRank = true }))).RankingUserDataList.Where(row => !row.IsSelf))
                Assert.Equal(rival.Ranking, (await client.Call(new ProfileuserIdGet().Path(rival.UserId))).UserResultData!.EventResultData.Single(its => its.EventId == id).RankingNum);
            before = id;
        }

        // Sets the clock before the tables are opened, since they are made for the day it shows.
        // It works without a client, which the first use needs.
        void GoTo(DateTime time)
        {
            Now = new(time, Now.Offset);
            OpenTables();
        }

        // The test reads the tables of the same day as the server.
        Task GoOn(DateTime time)
        {
            GoTo(time);
            return client.LogIn();
        }

        async Task<(int, EventState)[]> Told() =>
            [.. (await client.Call(new MypageGet())).HeaderData!.UserStatus!.OpenEvents.Select(its => (its.EventId, (EventState)its.EventStatus))];

        Task<EventTopContents> Top(int id) => client.Call(new EventTopPost().Body(new() { EventId = id }));
    }

    /// <summary>An anniversary has so many boosted cards that two pictures list them.</summary>
    [Fact]
    public void The_pictures_of_an_anniversarys_bonuses_say_what_the_table_does()
    {
        var pictures = File.ReadAllText(Path.Combine(FindContent(), "art", "events.svg"));
        // Only cards boosted by events of the anniversary type are kept, in table order. The
        // pictures must list them in that same order.
        var cards = Array.FindAll(MasterUtil.GetTable<MstSpecialEffectCards>(), card => MasterUtil.Get<MstEvents>(card.eventId).eventType == (int)EventTypes.AnniversaryEvent);
        Assert.Equal(cards.Select(card => $"{card.mstCardId} {Times(card.paramUpRateOverLimit0)} 最大{Times(card.paramUpRateOverLimit4)}"), Listed("bonus-1"));
        Assert.Equal(cards.Select(card => $"{card.mstCardId} +{card.bonusPointOverLimit0}pt 最大+{card.bonusPointOverLimit4}pt"), Listed("bonus-2"));

        // Turns a percentage into a factor without trailing zeros: 150 becomes 1.5倍 and 200
        // becomes 2倍.
        static string Times(int percent) => (percent / 100m).ToString("0.##倍", CultureInfo.InvariantCulture);

        // Cuts out the text from the picture's id up to the next group with an id, so that cards
        // of the other picture are not read as well.
        IEnumerable<string> Listed(string picture) => BonusCard().Matches(pictures.Split($"id=\"{picture}\"")[1].Split("<g id=")[0])
            .Select(card => $"{card.Groups["card"]} {card.Groups["first"]} {card.Groups["last"]}");
    }

    [Fact]
    public async Task The_ranking_is_told_in_pages_of_twenty()
    {
        var client = await Come(PlayerSeed.Returning);
        var top = await client.Call(new EventTopPost().Body(new() { EventId = 1 }));
        // With IsJumpRank the answer is the page that holds ShowRank, here the player's own place.
        var page = await client.Call(new EventRankingPost().Body(new() { EventId = 1, ShowRank = top.Ranking, IsJumpRank = true }));

        Assert.Equal(20, page.RankingUserDataList.Length);
        // Pages begin at the places 1, 21, 41 and so on, which all leave 1 when divided by 20.
        Assert.Equal(1, page.RankingUserDataList[0].Ranking % 20);
        var own = Assert.Single(page.RankingUserDataList, row => row.IsSelf);
        Assert.Equal((top.Ranking, top.TotalPoint), (own.Ranking, own.Point));
        // A place below the first leads to the first page instead of a refusal, while an event
        // that is not running is refused.
        Assert.Equal(1, (await client.Call(new EventRankingPost().Body(new() { EventId = 1, ShowRank = -19 }))).RankingUserDataList[0].Ranking);
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new EventRankingPost().Body(new() { EventId = 2 })));
    }

    /// <summary>
    /// Takes the card number and the next two neighbouring text elements. The dot does not match a
    /// line break, so the first of them must begin on the same line as the number.
    /// </summary>
    [GeneratedRegex("card=(?<card>\\d+) .*?<text[^>]*>(?<first>[^<]*)</text><text[^>]*>(?<last>[^<]*)</text>")]
    private static partial Regex BonusCard();
}
