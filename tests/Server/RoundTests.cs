/*
 * Moves the inherited clock by days, weeks and months and checks what starts again and what stays.
 * Each test prepares a returning player, acts through the client, sets Now forward or back and
 * then looks at the answers or the stored player. Changes to Now reach the server of the same
 * test, so the order of clock steps and calls matters.
 */
using System.Globalization;
using System.Text;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using MasterModel;
using static Define.Story;

namespace Clubroom.Server.Tests;

/// <summary>The server goes on for months: what comes back begins anew, and nothing that was earned is lost on the way.</summary>
public sealed class RoundTests : GameTests
{
    private const int PickUp = 2, OnceForEver = 5, OnceForEverButton = 51;

    [Fact]
    public async Task Stories_that_have_all_been_read_count_again_in_every_round()
    {
        var client = await Come(PlayerSeed.Returning, player =>
        {
            foreach (var story in player.Stories.Stories)
                story.IsRead = true;
        });
        // The clock moves 28 days after each pass, so the second pass reads in a new round.
        for (var round = 0; round < 2; round++, Now += TimeSpan.FromDays(28))
        {
            var before = await Read();
            var notes = Stored().FreeNotes;
            var story = Stored().Stories.Stories.First(story => story.Type is StoryType.Main);
            await client.Call(new StoryReadPost().Body(new() { StoryType = (int)story.Type, StoryId = story.Id }));
            // The story was read before, so reading it again brings no notes but still counts for
            // the mission.
            Assert.Equal(notes, Stored().FreeNotes);
            Assert.Equal(before + 1, await Read());
        }

        // Looks for a reading goal with a target above 1, which a single reading does not complete
        // from zero.
        async Task<int> Read() => (await client.Call(new StepupMissionPost())).MissionPageList.SelectMany(page => page.MissionDataList)
            .First(mission => MasterUtil.Get<StepupGoal>(mission.MstMissionDetailId) is { Deed: Deed.ReadMainStory, target: > 1 }).Progress;
    }

    [Fact]
    public async Task Ten_gifts_count_as_ten()
    {
        var client = await Come(PlayerSeed.Returning, player => player.Give(Item.Create(1, (int)ItemType.CharaFamiliarity, 10), Now.DateTime));
        await client.Call(new StudentNotebookmstCharaIdBondsPost().Path(1).Body(new() { BondsItem = Item.Create(1, (int)ItemType.CharaFamiliarity, 10) }));
        // One request with ten gifts must count ten deeds, not one.
        Assert.Equal(10, Stored().Deeds[Deed.GiveToStudent]);
    }

    [Fact]
    public async Task A_gacha_that_comes_back_gives_its_points_again_but_what_is_once_for_ever_stays_away()
    {
        // One day after the gacha's start, keeping the offset of the test's clock.
        Now = new(DateTime.Parse(MasterUtil.Get<MstGachas>(PickUp).startAt!, CultureInfo.InvariantCulture).AddDays(1), Now.Offset);
        // The most points that can be collected in one round: the limit for one card times the
        // number of cards picked up.
        var full = GachaRules.PickUpsOf(PickUp).Count * MasterUtil.Get<MstGachaUpperLimitTypes>(PickUp).limitCount;
        var client = await Come(PlayerSeed.Returning, player =>
        {
            player.FreeNotes = 9_999;
            player.NotePurchases = [new() { Bought = 5_000, Left = 5_000 }];
            GachaCounter.AddPoints(player, PickUp, full);
        });
        var target = (await Points()).TargetCards[0].CardDetail!.MstCardId;
        var wish = new GachaUpperlimitExecPost().Body(new() { MstGachaId = PickUp, MstCardId = target });
        await client.Call(wish);
        await client.Call(new GachaExecPost().Body(new() { ButtonId = 22 }));
        // The exchange took 200 points. The draw added none, because the total had already reached
        // its limit.
        Assert.Equal((full, full - 200), ((await Points()).TotalGetPoint, (await Points()).CurrentPoint));

        Now += TimeSpan.FromDays(56);
        await client.Call(new GachaExecPost().Body(new() { ButtonId = 22 }));
        // In the new round the total starts from zero and shows the 10 points of this draw, while
        // the unspent points stay: full - 200 + 10 is full - 190.
        Assert.Equal((10, full - 190), ((await Points()).TotalGetPoint, (await Points()).CurrentPoint));
        // The same card can be exchanged again, so its limit was renewed as well.
        Assert.Equal(target, (await client.Call(wish)).GachaResults[0].CardDetail!.MstCardId);

        // Goes on week by week until the gacha is offered.
        while (Missing(await client.Call(new GachaGet())))
            Now += TimeSpan.FromDays(7);
        await client.Call(new GachaExecPost().Body(new() { ButtonId = OnceForEverButton }));
        Assert.True(Missing(await client.Call(new GachaGet())));
        // The same 56 days that renewed the other gacha do not bring this one back.
        Now += TimeSpan.FromDays(56);
        Assert.True(Missing(await client.Call(new GachaGet())));

        static bool Missing(GachaContents counter) => Array.TrueForAll(counter.GachaDatas, gacha => gacha.Id != OnceForEver);

        async Task<GachaUpperLimitData> Points() => (await client.Call(new GachaGet())).GachaDatas.First(gacha => gacha.Id == PickUp).UpperLimitData!;
    }

    [Fact]
    public async Task Clocks_that_were_wrong_several_times_in_a_row_cost_no_reward()
    {
        var client = await Come(PlayerSeed.Returning);
        await client.Call(new MissionBulkReceiveRewardPost().Body(new() { MissionTypeId = 1 }));
        await client.Call(new StepupMissionPost());
        var (before, today) = (await State(), Now);
        // Each number counts from the same day and not from the previous step, so the clock jumps
        // forward, back before the start and forward again.
        foreach (var days in new[] { 365, 112, -60, 3 })
        {
            Now = today.AddDays(days);
            Assert.NotEqual(before, await State());
        }
        Now = today;
        Assert.Equal(before, await State());

        async Task<string> State()
        {
            var lists = await client.Call(new MissionGet());
            // The header is taken out so that only the missions are compared.
            lists.HeaderData = null;
            return Encoding.UTF8.GetString(ApiJson.Write(lists)) + Encoding.UTF8.GetString(ApiJson.Write((await client.Call(new StepupMissionPost())).MissionPageList));
        }
    }
}
