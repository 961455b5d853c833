/*
 * Plays missions through a test client: a test seeds a player with Come, sends requests with Call
 * and compares the mission lists, rewards and news that come back. Now is the clock of the game,
 * and moving it starts a new day. Where requests would only be in the way, a test calls Do on the
 * player, which counts a deed and adds news to Toasts. The last test ties the mission table to
 * real requests.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using MasterModel;
using static Define.BeginnerMission;
using static Define.Story;

namespace Clubroom.Server.Tests;

/// <summary>Missions count what players do, and are paid once.</summary>
public sealed class MissionTests : GameTests
{
    [Fact]
    public async Task A_mission_is_claimed_once_and_comes_back_the_next_day()
    {
        var client = await Come(PlayerSeed.Returning);
        var missions = (await client.Call(new MissionGet())).DailyMissionInfo!;
        // The seeded player must already have a daily mission that is done but unclaimed,
        // otherwise First throws.
        var done = missions.MissionDataList.First(mission => mission.IsRewardMission);
        Assert.True(missions.IsShowBadge);

        var claim = new MissionReceiveRewardPost().Body(new() { MissionId = done.MissionId, MissionTypeId = 1 });
        var answer = await client.Call(claim);
        Assert.Equal(done.ItemInfo!.ItemId, Assert.Single(answer.RewardItemList).ItemId);
        Assert.Contains(answer.DailyMissionInfo!.CompletedMissionDataList, mission => mission.MissionId == done.MissionId);
        // The same claim sent again is refused with the code of a reward that has timed out, and
        // not answered with an empty list.
        var refusal = await Assert.ThrowsAsync<RefusedException>(() => client.Call(claim));
        Assert.Equal(RvbExceptionCode.MISSION_REWARD_TIME_OUT, refusal.Error.code);

        // Daily progress belongs to its day: after the step the claimed mission is no longer
        // listed as completed, and the listed ones stand at 0.
        Now += TimeSpan.FromDays(1);
        missions = (await client.Call(new MissionGet())).DailyMissionInfo!;
        Assert.Empty(missions.CompletedMissionDataList);
        Assert.All(missions.MissionDataList, mission => Assert.Equal(0, mission.CurrentAchievementNum));
    }

    [Fact]
    public async Task An_event_that_is_over_has_no_more_rewards()
    {
        var client = await Come(PlayerSeed.Returning);
        // The player comes while the event is running. Its end is read from the event's own
        // record, so the test holds when the calendar changes.
        Outlast(MasterUtil.Get<MstEvents>(Missions.RunningEvent(Now.DateTime)).endAt);
        var refusal = await Assert.ThrowsAsync<RefusedException>(() => client.Call(new MissionReceiveRewardPost().Body(new() { MissionId = 4001, MissionTypeId = 4 })));
        Assert.Equal((RvbExceptionCode.EVENT_EXPIRED, "WARNING"), (refusal.Error.code, refusal.Error.severity));
    }

    [Fact]
    public async Task All_of_a_list_are_claimed_at_once()
    {
        var client = await Come(PlayerSeed.Returning);
        // Counted before the claim, because the answer must hold one reward for each mission that
        // was open at this moment.
        var open = (await client.Call(new MissionGet())).NormalMissionInfo!.MissionDataList.Count(mission => mission.IsRewardMission);

        var answer = await client.Call(new MissionBulkReceiveRewardPost().Body(new() { MissionTypeId = 3 }));

        Assert.Equal(open, answer.RewardItemList.Length);
        Assert.False(answer.NormalMissionInfo!.IsShowBadge);
    }

    [Fact]
    public void Every_mission_asks_for_something_that_counts_and_gives_something_that_exists()
    {
        Assert.All(MasterUtil.GetTable<Mission>(), mission =>
        {
            // An enum can hold a number that has no name, which is why IsDefined is asked before
            // the target.
            Assert.True(Enum.IsDefined(mission.Deed) && mission.target > 0);
            Assert.NotNull(Util.Item.GetMstItem(mission.Reward));
        });
    }

    [Fact]
    public async Task A_full_card_of_stamps_brings_an_ssr_card_once()
    {
        const int comment = 9;
        // All beginner missions except number 9 are marked as received, so that a single deed, the
        // new introduction, fills the card.
        var client = await Come(PlayerSeed.Returning, player =>
            player.ReceivedBeginnerMissions = [.. MasterUtil.GetTable<MstRookieMissions>().Select(mission => mission.id).Except([comment])]);
        var card = (await client.Call(new CampaignSsrGet())).Cards[0].MstCardId;
        var take = new CampaignSsrReceivePost().Body(new() { SsrCampaignType = 2, MstCardId = card });
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(take));

        await client.Call(new ProfileChangeIntroductionPost().Body(new() { ChangeIntroduction = "よろしく" }));
        // The introduction has finished mission 9, which makes it the only one that is not Clear
        // in this answer.
        Assert.Equal((int)Status.Received, Assert.Single((await client.Call(new BeginnerMissionPost())).MissionDataList, mission => mission.Status != (int)Status.Clear).Status);
        Assert.Equal((true, 1), await Button());
        Assert.Equal(card, (await client.Call(take)).CardDetail!.MstCardId);
        Assert.Equal((false, 0), await Button());
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(take));

        async Task<(bool, int)> Button() => (await client.Call(new MypageGet())).MypageDatas is { } home ? (home.IsShowBeginnerMissionButton, home.ShowBeginnerMissionCount) : default;
    }

    /// <param name="talks">How often a player talks to a student at home: each time that an answer has room for news, or as often at once.</param>
    [Theory]
    [InlineData(new[] { 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1 }, new[] { 5, 10 })]
    [InlineData(new[] { 4, 3, 2, 5 }, new[] { 7, 10 })]
    [InlineData(new[] { 12 }, new[] { 10 })]
    public async Task Missions_of_many_steps_tell_of_their_half_and_their_end(int[] talks, int[] told) => await Come(PlayerSeed.New, player =>
    {
        // Deeds done in the tutorial bring no news, so the flag must be off before the first one
        // is counted.
        player.IsTutorial = false;
        // The mission behind this news has ten steps and tells of the half and the end. Talks of
        // 4, 3, 2 and 5 add up to 4, 7, 9 and 14: the second passes the half and tells 7, the last
        // passes the end and tells 10, not 14. A jump of 12 passes both marks at once and tells
        // only of the end.
        Assert.Equal(told, talks.SelectMany(times =>
        {
            player.Toasts.Clear();
            player.Do(Deed.TalkAtHome, times: times);
            return player.Toasts.Select(toast => toast.CurrentNum).ToArray();
        }));

        // Counts add up across calls, and a call without times counts one, hence the 6 in the
        // newest toast.
        player.Do(Deed.RaiseCardLevel, times: 5);
        player.Do(Deed.RaiseCardLevel);
        Assert.Equal(6, player.Toasts[^1].CurrentNum);
    });

    [Fact]
    public async Task Deeds_of_the_tutorial_count_without_a_word()
    {
        var client = await Come(PlayerSeed.New);
        // The deed brings no toast, yet it is not lost: the home shows a count of 1 for it.
        Assert.Empty((await client.Call(new ProfileChangeIntroductionPost().Body(new() { ChangeIntroduction = "よろしく" }))).ToastInfo);
        Assert.Equal(1, (await client.Call(new MypageGet())).MypageDatas!.ShowBeginnerMissionCount);
    }

    [Fact]
    public async Task The_last_stamp_waits_for_the_end_of_the_tutorial()
    {
        var client = await Come(PlayerSeed.Returning, player =>
        {
            player.IsTutorial = true;
            player.ReceivedBeginnerMissions = [];
            // Each deed is done in advance, so the end of the tutorial is what the last mission is
            // still waiting for.
            foreach (var deed in Enum.GetValues<Deed>())
                player.Do(deed, 10);
        });
        Assert.Equal(0, (await client.Call(new BeginnerMissionPost())).MissionDataList[^1].Status);
        // Asking a second time shows that the request itself does not move the last stamp forward.
        Assert.Equal(0, (await client.Call(new BeginnerMissionPost())).MissionDataList[^1].Status);
        await client.Call(new TutorialFinishPost());
        Assert.Equal((int)Status.Received, (await client.Call(new BeginnerMissionPost())).MissionDataList[^1].Status);
    }

    [Fact]
    public async Task Whatever_a_mission_asks_for_counts_when_it_is_done()
    {
        var client = await Come(PlayerSeed.Plenty, player =>
        {
            // Old progress is dropped, since a mission that has already reached its target could
            // show no rise.
            player.Deeds = [];
            player.Missions = new();
            player.RoundOf(EventCalendar.OpenAt(Now.DateTime)!).Points = 50_000;
            // This is the keepsake that the gift to the raid character uses further down.
            player.Give(Item.Create(1, (int)ItemType.EventSpecialItem, 1), Now.DateTime);
        });
        await client.Call(new MypageGet());
        // One card serves the plays for level, over limit and skill, so it must have room to grow
        // in both level and over limit.
        var card = (await client.Call(new CardsListGet())).Cards.First(card => card.OverLimit == 0 && card.CurrentCardLevel < card.MaxCardLevel && MasterUtil.Get<MstCards>(card.MstCardId).maxOverLimit > 0).MstCardId;
        var gift = (await client.Call(new StudentNotebookmstCharaIdBondsItemListGet().Path(2))).BondsUpItems[0];
        var story = Stored().Stories.Stories.First(story => story is { Type: StoryType.Main, IsRead: false }).Id;
        (Deed[] Deeds, RequestParameterBase[] Calls)[] plays =
        [
            ([Deed.GiveToStudent, Deed.RaiseBond], [new StudentNotebookmstCharaIdBondsPost().Path(2).Body(new() { BondsItem = Item.Create(gift.ItemId, gift.ItemType, 1) })]),
            ([Deed.FinishPractice, Deed.ReachRankA, Deed.ReachRankS], [new PracticeStartPost().Body(new() { practice_id = 1, deck_id = 1 }), new PracticeResultPost().Body(new() { practice_id = 1 })]),
            ([Deed.PlayConcert], [new ConcertPlaymstConcertIdPost().Path(1).Body(new() { deck_id = 1 }), new ConcertResultPost()]),
            ([Deed.FinishEventPractice, Deed.GainEventPoint], [new PracticeStartPost().Body(new() { event_type = 1, practice_id = 101, deck_id = 1, exec_count = 1 }), new PracticeResultPost().Body(new() { practice_id = 101 })]),
            ([Deed.PlayConcert, Deed.PlayEventConcert], [new ConcertEventPlayPost().Body(new() { concert_id = 103, event_id = 1, deck_id = 1, boost = 1 }), new ConcertEventResultPost()]),
            ([Deed.GiveKeepsake], [new RaidEventCharacterGiftmstCharaIdGiftPost().Path(1).Body(new() { EventGiftItem = new() { ItemId = 1, ItemType = (int)ItemType.EventSpecialItem, ItemNum = 1 } })]),
            ([Deed.TalkAtHome], [new MypageSerifPost().Body(new() { Serifs = [new() { SerifType = 1, SerifId = 1 }] })]),
            ([Deed.LevelCardUp, Deed.RaiseCardLevel], [new CardsEnhancemstCardIdLevelPost().Path(card).Body(new() { LevelItems = [Item.Create(3, (int)ItemType.CardBuildUp, 5)] })]),
            ([Deed.RaiseOverLimit], [new CardsEnhancemstCardIdOverLimitPost().Path(card).Body(new())]),
            ([Deed.ReleaseRecordStep], [new CardsEnhancemstCardIdSkillPost().Path(card).Body(new() { StepTo = 4 })]),
            ([Deed.SaveFormation, Deed.FormUnisonSkill], [new DeckChangePost().Body(new() { DeckType = 2, DeckNo = 2, MstCardIds = [605, 904, 104, 804, 302] })]),
            ([Deed.DrawCard], [new GachaFreeExecPost().Body(new() { ButtonId = 11 })]),
            ([Deed.ReadStory, Deed.ReadMainStory], [new StoryReadPost().Body(new() { StoryType = (int)StoryType.Main, StoryId = story })]),
            ([Deed.SendLike], [new MyboardGooduserIdSendPost().Path(People.Cast.First().Id)]),
            ([Deed.LogIn], [new LoginBonusCheckPost()]),
        ];
        // Except leaves the deeds that missions ask for and no play covers, so a mission with a
        // new deed needs a row in plays. The reverse fails too: a deed in plays that no listed
        // mission asks for has no key in the dictionaries below.
        Assert.Empty(MasterUtil.GetTable<Mission>().Select(mission => mission.Deed).Except(plays.SelectMany(play => play.Deeds)));

        foreach (var (deeds, calls) in plays)
        {
            // The log-in comes last and on a new day. The clock moves before the first count is
            // taken, so daily missions falling back to 0 stay out of the comparison.
            if (deeds is [Deed.LogIn])
                Now += TimeSpan.FromDays(1);
            var before = await Progress();
            // The calls have different answer types, so the raw answer is read as the base model,
            // which is enough for the status.
            foreach (var call in calls)
                Assert.Equal(ApiStatus.Ok, ApiJson.Read<ApiBaseModel>(await client.Ask(call))!.status);
            var after = await Progress();
            // Cards learn in practices too, but nobody has strengthened them.
            Assert.Equal(deeds.Contains(Deed.LevelCardUp), after[Deed.LevelCardUp] > before[Deed.LevelCardUp]);
            Assert.All(deeds, deed => Assert.True(after[deed] > before[deed], $"{deed} is not counted"));
        }

        async Task<Dictionary<Deed, int>> Progress()
        {
            // Progress in a deed is the sum over five lists. If one mission is full and another
            // goes from 2 to 3, the sum still rises by one.
            var lists = await client.Call(new MissionGet());
            return new[] { lists.DailyMissionInfo!, lists.WeeklyMissionInfo!, lists.NormalMissionInfo!, lists.EventMissionInfo!, lists.CampaignMissionInfo! }.SelectMany(list => list.MissionDataList)
                .GroupBy(mission => MasterUtil.Get<Mission>(mission.MissionId).Deed)
                .ToDictionary(group => group.Key, group => group.Sum(mission => mission.CurrentAchievementNum));
        }
    }
}
