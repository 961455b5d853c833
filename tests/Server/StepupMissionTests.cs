/*
 * Follows a campaign of three mission pages through the server's own calls. Asking for the pages
 * is not a plain read: StepupMissionPost also pays what has been earned and moves the pages on, so
 * the same call gives another answer the second time. The tests therefore depend on the order of
 * calls, and they compare answers with the stored player or move the inherited clock between them.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using MasterModel;
using static Define.StepupMission;

namespace Clubroom.Server.Tests;

/// <summary>Pages of missions open one after another, and everything on them is paid once.</summary>
public sealed class StepupMissionTests : GameTests
{
    [Fact]
    public async Task The_last_mission_of_a_page_completes_it_and_opens_the_next()
    {
        // The returning player has already done enough for eight missions of the first page, and
        // the first call pays them all.
        var client = await Come(PlayerSeed.Returning);
        var first = await client.Call(new StepupMissionPost());
        Assert.Equal([PageStatus.Release, PageStatus.None, PageStatus.None], Statuses(first));
        Assert.Equal(8, first.MissionPageList[0].MissionDataList.Count(mission => mission.RewardItem is not null));

        // Collecting ordinary mission rewards is itself the deed that the first page still lacks.
        // Only the badge in the header tells of it until the pages are asked for again.
        await client.Call(new MissionBulkReceiveRewardPost().Body(new() { MissionTypeId = 3 }));
        var header = (await client.Call(new HeaderGet())).HeaderData!.UserStatus!;
        Assert.True(header.StepupBannerIsShowBadge);

        var second = await client.Call(new StepupMissionPost());
        // Complete is shown in just the one answer that pays for the page. The next answer says
        // Completed, and the third page stays closed throughout.
        Assert.Equal([PageStatus.Complete, PageStatus.Release, PageStatus.None], Statuses(second));
        Assert.Single(second.MissionPageList[0].MissionDataList, mission => mission.Status == (int)PanelStatus.Get);
        Assert.NotEmpty(second.MissionPageList[0].RewardItemList);
        // What had been done while the second page was closed counts on it in the same answer.
        Assert.Contains(second.MissionPageList[1].MissionDataList, mission => mission.Status == (int)PanelStatus.Get);

        // Once everything is paid, a further call must bring no reward, neither in the answer nor
        // in the stored notes.
        var notes = Stored().FreeNotes;
        var third = await client.Call(new StepupMissionPost());
        Assert.Equal([PageStatus.Completed, PageStatus.Release, PageStatus.None], Statuses(third));
        Assert.All(third.MissionPageList, page => Assert.Empty(page.RewardItemList));
        Assert.DoesNotContain(third.MissionPageList.SelectMany(page => page.MissionDataList), mission => mission.RewardItem is not null);
        Assert.Equal(notes, Stored().FreeNotes);
    }

    [Fact]
    public async Task A_reward_that_does_not_fit_waits_on_its_mission()
    {
        // Reads reward and limit from the tables, so the test holds when their numbers change.
        var reward = MasterUtil.Get<MstStepupMissionDetails>(3);
        var limit = Util.Item.GetMstItem(Item.Create(reward.itemId, reward.itemType, 1)).limit;
        var client = await Come(PlayerSeed.Returning, player =>
        {
            // Removing the item first and then giving exactly its limit leaves no room for even
            // one more.
            player.Items.RemoveAll(item => (item.ItemType, item.ItemId) == (reward.itemType, reward.itemId));
            player.Give(Item.Create(reward.itemId, reward.itemType, limit), Now.DateTime);
        });

        var answer = await client.Call(new StepupMissionPost());

        Assert.True(answer.IsItemOverflow);
        var mission = answer.MissionPageList[0].MissionDataList.Single(mission => mission.MstMissionDetailId == reward.id);
        // The mission is fulfilled, with its progress at the maximum, but its status stays 0, so
        // the reward is not lost.
        Assert.Equal((0, mission.ProgressMax), (mission.Status, mission.Progress));
    }

    /// <summary>
    /// The call is refused as expired, while the header still answers and shows no banner, with 0
    /// for its id.
    /// </summary>
    [Fact]
    public async Task After_its_last_day_the_campaign_is_over()
    {
        var client = await Come(PlayerSeed.Returning);
        Outlast(MasterUtil.GetTable<MstStepupMissions>()[0].endAt);
        var refusal = await Assert.ThrowsAsync<RefusedException>(() => client.Call(new StepupMissionPost()));
        Assert.Equal(RvbExceptionCode.EVENT_EXPIRED, refusal.Error.code);
        Assert.Equal(0, (await client.Call(new HeaderGet())).HeaderData!.UserStatus!.StepupBannerId);
    }

    /// <summary>
    /// Checks the tables rather than the server. A goal is found under the id of its mission, so a
    /// new mission needs a goal row with the same id, a known deed and a target above zero, and a
    /// reward that GetMstItem can find.
    /// </summary>
    [Fact]
    public void Every_mission_counts_something_and_fits_its_page() => Assert.All(MasterUtil.GetTable<MstStepupMissionDetails>(), mission =>
    {
        var goal = MasterUtil.Get<StepupGoal>(mission.id);
        Assert.True(Enum.IsDefined(goal.Deed) && goal.target > 0);
        Assert.InRange(mission.stepIndex, 1, 9);
        Assert.NotNull(Util.Item.GetMstItem(Item.Create(mission.itemId, mission.itemType, mission.itemNum)));
    });

    private static PageStatus[] Statuses(StepupMissionContents answer) => [.. answer.MissionPageList.Select(page => (PageStatus)page.Status)];

    /// <summary>
    /// After 28 days the same mission ids return. At least one mission that had been paid must be
    /// below its maximum again, which shows that the old progress no longer counts.
    /// </summary>
    [Fact]
    public async Task A_campaign_that_comes_back_begins_anew()
    {
        var client = await Come(PlayerSeed.Returning);
        // Keeps the ids of the missions paid in the first run, to find them again in the second.
        int[] done = [.. (await client.Call(new StepupMissionPost())).MissionPageList[0].MissionDataList.Where(mission => mission.RewardItem is not null).Select(mission => mission.MstMissionDetailId)];

        Now += TimeSpan.FromDays(28);
        Assert.Contains((await client.Call(new StepupMissionPost())).MissionPageList[0].MissionDataList,
            mission => done.Contains(mission.MstMissionDetailId) && mission.Progress < mission.ProgressMax);
    }
}
