/*
 * Moves the clock through days and checks which login bonuses fall due, what they give and that
 * asking twice gives nothing more. Each test takes a client from Come, sets or advances Now, which
 * the server's answers follow, and posts as the game would. Results are read from the answers or,
 * through Stored, from the saved player. A day starts at five in the morning in Japan, so the hour
 * matters wherever a test sets the time itself.
 */
using Clubroom.Protocol.Api;
using Clubroom.Server.Players;

namespace Clubroom.Server.Tests;

/// <summary>Every day brings each of its bonuses once.</summary>
public sealed class LoginBonusTests : GameTests
{
    [Fact]
    public async Task Thirty_days_bring_thirty_bonuses_and_a_milestone_now_and_then()
    {
        var client = await Come(PlayerSeed.Returning);
        // The player has logged in before, so the loop counts on from this answer and not from
        // zero.
        var first = await client.Call(new LoginBonusNormalPost());
        var milestones = 0;
        for (var day = 1; day <= 30; day++)
        {
            Now += TimeSpan.FromDays(1);
            var bonus = await client.Call(new LoginBonusNormalPost());
            // Rewards go round in sevens. If the first answer had order 3, day 4 gives (3 + 4 - 1)
            // % 7 + 1 = 7 and day 5 starts again at 1.
            Assert.Equal((first.TotalLoginCount + day, (first.GetRewardOrder + day - 1) % 7 + 1), (bonus.TotalLoginCount, bonus.GetRewardOrder));
            milestones += bonus.GetTotalRewardId > 0 ? 1 : 0;

            // Read between two posts of the same day: the second must raise neither the login
            // count nor the coins.
            var notes = (await client.Call(new HeaderGet())).HeaderData;
            Assert.Equal(bonus.TotalLoginCount, (await client.Call(new LoginBonusNormalPost())).TotalLoginCount);
            Assert.Equal(Assert.IsType<HeaderData>(notes).UserStatus!.CoinNum, (await client.Call(new HeaderGet())).HeaderData!.UserStatus!.CoinNum);
        }
        Assert.InRange(milestones, 1, 10);
    }

    [Fact]
    public async Task Birthdays_are_celebrated_once_a_year()
    {
        var client = await Come(PlayerSeed.Returning);
        // Six in the morning is past the start of the day at five, so the date is the birthday by
        // the game's reckoning too.
        Now = new(2026, 4, 12, 6, 0, 0, TimeSpan.FromHours(9));

        var birthday = await client.Call(new LoginBonusCharacterPost());
        Assert.Equal((101, 1, 1), (birthday.MstLoginBonusId, birthday.GetRewardOrder, birthday.CharacterId));
        // The bonus is reported as played before the next request, which then answers 0 for none.
        // The celebration also stays in the student's notebook as a memory.
        await client.Call(new LoginBonusPlayedPost().Body(new() { mst_login_bonus_id = birthday.MstLoginBonusId }));
        Assert.Equal(0, (await client.Call(new LoginBonusCharacterPost())).MstLoginBonusId);
        Assert.Contains((await client.Call(new StudentNotebookmstCharaIdMemoriesGet().Path(1))).MemoryList, memory => memory is { Type: 2, State: > 0, MstId: 101 });

        // The player's own birthday works alike: 0 before the day, 1 on it, and 0 again once bonus
        // 5 is reported as played.
        Assert.Equal(0, (await client.Call(new LoginBonusUserPost())).GetRewardOrder);
        Now = new(2026, 6, 21, 6, 0, 0, TimeSpan.FromHours(9));
        Assert.Equal(1, (await client.Call(new LoginBonusUserPost())).GetRewardOrder);
        await client.Call(new LoginBonusPlayedPost().Body(new() { mst_login_bonus_id = 5 }));
        Assert.Equal(0, (await client.Call(new LoginBonusUserPost())).GetRewardOrder);
    }

    [Fact]
    public async Task Who_was_away_for_a_month_is_welcomed_back()
    {
        await Come(PlayerSeed.Returning);
        Now += TimeSpan.FromDays(31);
        // The gap is noticed when the player comes again, so the old client will not do.
        var client = await ComeAgain();

        Assert.Contains(9, Stored().DueBonuses(ClubTime.At(Now)));
        Assert.Equal(9, (await client.Call(new LoginBonusComebackPost())).MstLoginBonusId);
        // Bonus 9 was fetched above and the daily bonus 1 is fetched here, so neither may be due
        // any longer.
        await client.Call(new LoginBonusNormalPost());
        Assert.DoesNotContain(9, Stored().DueBonuses(ClubTime.At(Now)));
        Assert.DoesNotContain(1, Stored().DueBonuses(ClubTime.At(Now)));
    }

    [Fact]
    public async Task Each_day_from_five_on_names_what_is_due_and_gives_it_once()
    {
        var client = await Come(PlayerSeed.Returning);
        Now = new(2026, 4, 11, 4, 59, 0, TimeSpan.FromHours(9));
        Assert.Empty((await client.Call(new LoginBonusCheckPost())).MstLoginBonusIds);
        // The step from 4:59 to 5:00 starts the new day and makes both bonuses due.
        Now += TimeSpan.FromMinutes(1);
        var due = await client.Call(new LoginBonusCheckPost());
        Assert.Equal([1, 2], due.MstLoginBonusIds);

        var campaign = Assert.Single((await client.Call(new LoginBonusCampaignPost())).CampaignLoginBonusData);
        Assert.Equal((2, 2), (campaign.MstLoginBonusId, campaign.GetRewardOrder));
        // Counted after the first post. The repeated post names the same reward again but must add
        // no items.
        var owned = Stored().Items.Sum(item => item.ItemNum);
        Assert.Equal(2, Assert.Single((await client.Call(new LoginBonusCampaignPost())).CampaignLoginBonusData).GetRewardOrder);
        Assert.Equal(owned, Stored().Items.Sum(item => item.ItemNum));
        due = await client.Call(new LoginBonusCheckPost());
        // The daily bonus has not been fetched yet, so it alone remains.
        Assert.Equal([1], due.MstLoginBonusIds);
    }

    [Fact]
    public async Task A_campaign_goes_on_after_a_clock_that_was_in_its_next_round()
    {
        var client = await Come(PlayerSeed.Returning);
        var orders = new List<int>();
        // Counted from the start, the clock stands at day 1, 393, 2 and 3. The leap ahead begins a
        // new round at 1, but back on day 2 the campaign goes on with 3, as if the leap had not
        // been.
        foreach (var days in new[] { 1, 7 * 56, 1 - 7 * 56, 1 })
        {
            Now += TimeSpan.FromDays(days);
            orders.Add(Assert.Single((await client.Call(new LoginBonusCampaignPost())).CampaignLoginBonusData).GetRewardOrder);
        }
        Assert.Equal([2, 1, 3, 4], orders);
    }

    [Fact]
    public async Task What_is_new_is_introduced_until_the_player_has_come_home()
    {
        // With the list emptied, the player counts as not having been introduced to anything.
        var client = await Come(PlayerSeed.Returning, player => player.LoginBonuses.Introductions.Clear());
        var first = (await client.Call(new LoginBonusCheckPost())).MstIntroductionId;
        Assert.Equal(2, first.Length);
        // Asking does not use the introductions up; the MypageGet below does.
        Assert.Equal(first, (await client.Call(new LoginBonusCheckPost())).MstIntroductionId);
        await client.Call(new MypageGet());
        // Others may follow, so only the two already shown must be gone.
        Assert.Empty(first.Intersect((await client.Call(new LoginBonusCheckPost())).MstIntroductionId));
    }
}
