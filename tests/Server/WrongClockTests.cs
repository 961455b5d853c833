/*
 * Moves Now ahead or back, lets a player act at the wrong time, sets the clock right and checks
 * what the player ends up with. The long test and the free-draw test go through _client and read
 * the outcome from the answers or from Stored; the food and day-count tests work on Player and
 * DayCounts directly. Each step starts from the Now that the last one left, so the order of the
 * steps matters.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Tests;

/// <summary>Players whose clocks were wrong for a while end as others do, or better, and get nothing twice.</summary>
public sealed class WrongClockTests : GameTests
{
    private const int DaysOfPass = 30, NotesOfPass = 600;

    private readonly Books _books = new();
    private TestClient _client = null!;

    /// <param name="daysOff">How far the clock is ahead.</param>
    /// <param name="times">How often it is wrong and then right again, within an afternoon.</param>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(-200, 1)]
    [InlineData(400, 1)]
    [InlineData(-200, 3)]
    [InlineData(400, 3)]
    public async Task A_clock_that_was_wrong_takes_nothing_and_gives_nothing_twice(int daysOff, int times)
    {
        _store = _books;
        Now = new(2026, 4, 2, 12, 0, 0, Now.Offset);
        OpenTables();
        var friend = MasterUtil.GetTable<Teacher>().First(teacher => teacher.isBanned == 0 && teacher.friendNum < FriendBook.MaxFriends).id;
        // Purchases, box, friends and trades are emptied so that what is found there later stems
        // from this test. The 30 items given here cover the trade of 30 offered below.
        _client = await Come(PlayerSeed.Returning, player =>
        {
            (player.NotePurchases, player.Box, player.Friends, player.Trades) = ([], new(), new(), new());
            player.RoundOf(EventCalendar.OpenAt(Now.DateTime)!).Points = 50_000;
            player.Give(Item.Create(1, (int)ItemType.SkillCharacter, 30), Now.DateTime);
        });
        var (id, days, places) = (Stored().Id, Stored().LoginBonuses.Days, new List<int>());
        for (var time = 0; time < times; time++)
        {
            Now = Now.AddDays(daysOff);
            await Visit();
            // Done once, in the first round, so that in the rows with a wrong clock the purchases,
            // the request and the trade begin at a time far from the visits that follow.
            if (time == 0)
            {
                await Buy("clubroom.notes.300", "clubroom.pass.30");
                await _client.Call(new FriendRequestuserIdPost().Path(friend));
                await _client.Call(new TradeSettingPost().Body(new() { SlotNum = 1, OutItem = Key(1), InItem = Key(2), TradeNum = 30 }));
            }
            // Each round gains just 30 minutes: three rounds lead from 12:00 to 13:30 on 2 April,
            // so the right date and the wrong one stay the same throughout.
            Now = Now.AddDays(-daysOff).AddMinutes(30);
            await Visit();
            await Practise();
        }

        Now = Now.AddDays(3);
        await Visit();
        Assert.Contains(friend, Stored().Friends.Friends);
        Assert.NotEmpty(Stored().Friends.Received);
        Assert.Equal(0, Stored().Trades.Own.Single().Left);

        // The event has ended, and the ranking is the last one.
        Now = new(2026, 4, 12, 12, 0, 0, Now.Offset);
        await Visit();
        var turn = EventRounds.TurnBegun(1, new(2026, 3, 30, 5, 0, 0), Now.DateTime);
        var points = Stored().RoundOf(turn).RankedPoints;
        Assert.Equal(new EventRanking(turn, Now.DateTime).PlaceOf(points), places[^1]);
        // Had the ranking been settled for good while the clock was wrong, the points that
        // Practise earned afterwards would be missing from RankedPoints.
        Assert.Equal(Stored().RoundOf(turn).Points, points);
        // Several places may have been seen by now. For each item the largest prize among them is
        // expected, not the sum: 100 for one place and 300 for another make 300. Sent adds up the
        // presents, so a prize delivered twice would fail here.
        Assert.Equal(BestPrizes(new EventRanking(turn, Now.DateTime)), Sent("時計塔のオルガン"));

        Now = Now.AddDays(DaysOfPass);
        await Visit();
        Assert.Equal([(ItemType.FreeMoney, NotesOfPass)], Sent("部室フリーパス"));
        Assert.Equal(0, Plays.NotesCounter.DaysOfPassLeft(Stored(), Now.DateTime));

        // The visits after 2 April fall on 5 April, 12 April, 12 May and 28 September, which makes
        // the 4 bonus days expected below. A wrong clock adds one more, 14 September 2025 or 7 May
        // 2027, however often it returns there.
        Now = new(2026, 9, 28, 12, 0, 0, Now.Offset);
        await Visit();
        Assert.Equal(280 + 300, Stored().PaidNotes);
        // Each day that anybody could see on the calendar has had its bonus once.
        Assert.Equal(days + (daysOff == 0 ? 4 : 5), Stored().LoginBonuses.Days);

        async Task Visit()
        {
            await _client.LogIn();
            await _client.Call(new LoginBonusCheckPost());
            await _client.Call(new LoginBonusNormalPost());
            await _client.Call(new FriendGet());
            if ((await _client.Call(new MypageGet())).MypageDatas!.RankingResult is { EventId: 1 } result)
                places.Add(result.Ranking);
        }

        async Task Buy(params string[] products)
        {
            // The purchases are dated by the clock as it stands, wrong or not, and belong to the
            // id read from Stored before the first round.
            _books.Purchases.AddRange(products.Select(product => new PaidPurchase(product, product, 1, id, "", Now, IsConfirmed: true)));
            await _client.Call(new ZkCommonGet());
        }

        (ItemType, int)[] BestPrizes(EventRanking ranking) =>
        [
            .. places.SelectMany(place => MasterUtil.GetTable<MstEventRankingAchieves>().Where(prize => prize.eventId == 1 && prize.mstEventRankingBorderId == ranking.BandAt(place)!.id))
                .GroupBy(prize => (prize.itemType, prize.itemId)).Select(same => ((ItemType)same.Key.itemType, same.Max(prize => prize.itemNum))).Order(),
        ];
    }

    /// <summary>Neither what comes in meanwhile nor what had ended before takes the rest along, nor does it go by itself.</summary>
    [Theory]
    [InlineData(-30, 50)]
    [InlineData(-200, 50)]
    [InlineData(400, 50)]
    [InlineData(-30, 0)]
    [InlineData(-200, 0)]
    [InlineData(400, 0)]
    public void An_events_food_outlasts_a_clock_that_was_wrong(int daysOff, int held)
    {
        const ItemType food = ItemType.LimitedStamina;
        // The ended 20 ran out 20 days before Now, so at -30 or -200 days the clock stands before
        // that end again. The final check asks for at least held + 1, which is 51 or 1, and so
        // leaves open whether those 20 come back.
        var player = new Player { LatestLoginAt = Now.DateTime, EndedItems = [new() { ItemType = (int)food, ItemId = 1, ItemNum = 20, Until = Now.DateTime.AddDays(-20) }] };
        if (held > 0)
            player.Give(Item.Create(1, (int)food, held), Now.DateTime);
        SetClock(daysOff);
        player.Give(Item.Create(1, (int)food, 1), Now.DateTime);
        SetClock(-daysOff);
        Assert.True(player.Count(food, 1) >= held + 1);

        void SetClock(int days)
        {
            Now = Now.AddDays(days);
            OpenTables();
            player.BeginCall(Now.DateTime);
        }
    }

    [Fact]
    public async Task A_clock_that_is_set_to_and_fro_brings_no_second_free_draw_and_welcomes_nobody_back()
    {
        _client = await Come(PlayerSeed.Returning);
        // Counted from 10 April, these are 10 April, 11 April and 1 March. The first loop takes
        // the free draw on each date; the second goes through the same dates again, starting with
        // a leap of 40 days that could pass for a long absence.
        int[] days = [0, 1, -40];
        foreach (var day in days)
        {
            await Visit(day);
            await _client.Call(new GachaFreeExecPost().Body(new() { ButtonId = 11 }));
        }
        foreach (var day in days)
        {
            Assert.Empty((await Visit(day)).Intersect(LoginBonuses.OfType(Define.LoginBonus.LoginBonusTypes.Comeback)));
            await Assert.ThrowsAsync<RefusedException>(() => _client.Call(new GachaFreeExecPost().Body(new() { ButtonId = 11 })));
        }

        async Task<int[]> Visit(int day)
        {
            Now = new(2026, 4, 10, 12, 0, 0, Now.Offset);
            Now = Now.AddDays(day);
            await _client.LogIn();
            return (await _client.Call(new LoginBonusCheckPost())).MstLoginBonusIds;
        }
    }

    [Fact]
    public void Each_of_the_last_days_keeps_its_count()
    {
        var counts = new DayCounts();
        for (var time = 0; time < 40; time++)
            counts.Note(Now.DateTime);
        counts.Note(Now.DateTime.AddDays(400));
        Assert.Equal((40, 1, 0), (counts.On(Now.DateTime), counts.On(Now.DateTime.AddDays(400)), counts.On(Now.DateTime.AddDays(1))));
        // Today's count gives way after 31 other days have been noted, although its date is later
        // than these thirty. Yesterday's, with 29 noted after it, must still be there.
        for (var day = 1; day <= 30; day++)
            counts.Note(Now.DateTime.AddDays(-day));
        Assert.Equal((0, 1), (counts.On(Now.DateTime), counts.On(Now.DateTime.AddDays(-1))));
    }

    private async Task Practise()
    {
        await _client.Call(new PracticeStartPost().Body(new() { event_type = 1, practice_id = 101, deck_id = 1, exec_count = 1 }));
        Assert.True((await _client.Call(new PracticeResultPost().Body(new()))).GainEventPoint > 0);
    }

    /// <summary>All that presents with a word in their description have brought.</summary>
    private (ItemType, int)[] Sent(string word) =>
    [
        .. Stored().Box.Presents.Where(present => present.Description.Contains(word) && present.Description.Contains(word == "部室フリーパス" ? "音符" : "順位"))
            .GroupBy(present => (present.Item.ItemType, present.Item.ItemId)).Select(same => ((ItemType)same.Key.ItemType, same.Sum(present => present.Item.ItemNum))).Order(),
    ];

    private static Item Key(int id) => Item.Create(id, (int)ItemType.SkillCharacter, 0);
}
