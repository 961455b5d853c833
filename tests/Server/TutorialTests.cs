/*
 * Leads new players through the tutorial by its calls and checks the progress number that the
 * server keeps. Road lists the calls once with their steps on both roads, and the first test sorts
 * them by the road it tries. The other tests cover single parts: the opening chapter, the first
 * practice, the calls that skip, and accounts that start in the middle. Ask is used where a
 * refusal is allowed, as it hands over the answer whatever it says, while Call throws if refused.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Story;
using static Define.TutorialDefine;

namespace Clubroom.Server.Tests;

/// <summary>New players on the two roads of the tutorial.</summary>
public sealed class TutorialTests : GameTests
{
    /// <summary>What the game calls on its way, with the steps of the road with the stories first, and of the one with the gacha first.</summary>
    private static readonly (int StoriesFirst, int GachaFirst, RequestParameterBase Call)[] Road =
    [
        (102, 203, new TutorialRegisterUserDataPost().Body(new() { UserName = "みさき", AdvName = "みさき" })),
        (103, 204, Read(2)), (104, 205, Read(3)), (105, 206, Read(4)), (106, 207, Read(5)), (107, 208, Read(6)),
        (109, 210, new PracticeStartPost().Body(new() { practice_id = 1, deck_id = 1 })),
        (111, 212, new PracticeResultPost().Body(new() { practice_id = 1 })),
        (112, 213, Read(7)),
        (113, 201, new TutorialGachaPlayPost()),
        (114, 202, new TutorialGachaResultStoragePost()),
        (115, 214, new BeginnerMissionPost()),
    ];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Whoever_ends_the_program_at_any_step_goes_on_there_and_has_everything_once(bool isGachaFirst)
    {
        var client = await Come(PlayerSeed.New);
        await client.Ask(Read(1));
        // Brings the player to the point where the two roads part.
        await client.Call(new TutorialProgressPost().Body(new() { TutorialProgress = 4 }));
        // Sorting by the step gives the order of the road. With the stories first it is the order
        // of the list, 102 to 115. With the gacha first the draw has 201 and 202 and so comes
        // before the name with 203, and the mission is last on both.
        foreach (var (step, call) in Road.Select(step => (isGachaFirst ? step.GachaFirst : step.StoriesFirst, step.Call)).OrderBy(step => step.Item1))
        {
            await client.Ask(call);
            // A new login after each call stands for a restart of the game: the step has to come
            // from what the server stored.
            client = await ComeAgain();
            Assert.Equal(step, (await client.Call(new TutorialGet())).TutorialProgress);
            // The next start may have to do it once more.
            await client.Ask(call);
            // Doing a call twice must neither move the progress on nor set it back.
            Assert.Equal(step, (await client.Call(new TutorialGet())).TutorialProgress);
        }
        // Counted before the end, so that the comparison below shows whether finishing adds cards.
        var draw = Stored().Cards.Count;
        await client.Call(new TutorialFinishPost());
        client = await ComeAgain();
        // Finishing twice must not bring the welcome presents a second time.
        await client.Call(new TutorialFinishPost());

        var player = Stored();
        // The road reads the six stories 2 to 7, each worth 20 notes, which makes 120 although
        // each was read twice. Missions and practice goals add what the two functions below work
        // out.
        Assert.Equal((false, "みさき", draw, 6 * 20 + MissionNotes() + GoalNotes()), (player.IsTutorial, player.AdvName, player.Cards.Count, player.FreeNotes));
        Assert.Equal(3, player.Box.Presents.Count(present => present.Description.Contains("ようこそ")));
        // The practice was started and ended twice but counts as one run.
        Assert.Equal(1, player.Stages.Practices[1].Runs);
        Assert.All(Enumerable.Range(1, 7), story => Assert.True(player.Stories.HasRead(StoryType.Main, story)));
        var rarest = player.Cards.Max(card => RarityOf(card.MstCardId));
        // Each formation must hold a card as rare as the rarest one owned, so the cards of the
        // draw have been put to use in them.
        Assert.All(player.Formations.Practice.Concat(player.Formations.Concert), formation => Assert.Equal(rarest, formation.CardIds.Max(RarityOf)));

        static int RarityOf(int card) => MasterUtil.Get<MstCards>(card).rarity;

        // Both sums follow what the player really got: the missions received, and the first goals
        // of practice 1 up to the number reached. Rewards that are not free notes are left out, as
        // they don't belong to the total.
        int MissionNotes() => MasterUtil.GetTable<MstRookieMissions>()
            .Where(mission => player.ReceivedBeginnerMissions.Contains(mission.id) && (ItemType)mission.itemType is ItemType.FreeMoney).Sum(mission => mission.itemNum);

        // Good cards from the first draw may reach more than the first goal.
        int GoalNotes() => MstPracticeAchievesCompatible.Get(1, 0).Take(player.Stages.Practices[1].Goals)
            .Where(goal => (ItemType)goal.itemType is ItemType.FreeMoney).Sum(goal => goal.itemNum);
    }

    /// <summary>No second draw for free, no other birthday.</summary>
    [Fact]
    public async Task Nobody_begins_anew_after_the_tutorial()
    {
        var client = await Come(PlayerSeed.Returning);
        var before = Stored();
        // The remainder makes the month a valid one that differs from the present one: 5 becomes
        // 6, and 12 becomes 1.
        await client.Ask(new TutorialRegisterUserDataPost().Body(new() { UserName = "べつの人", BirthMonth = before.BirthMonth % 12 + 1, BirthDay = 1 }));
        foreach (RequestParameterBase call in new RequestParameterBase[]
            { new TutorialPrologueSkipPost(), new TutorialPracticeSkipPost(), new TutorialGachaPlayPost(), new TutorialGachaResultStoragePost(), new TutorialFinishPost() })
        {
            // Whether such a call is refused or answered does not matter here. What counts is the
            // comparison afterwards.
            await client.Ask(call);
        }
        var after = Stored();
        Assert.Equal((before.Name, before.BirthMonth, before.Cards.Count, before.FreeNotes, before.Box.Presents.Count, before.TutorialProgress),
            (after.Name, after.BirthMonth, after.Cards.Count, after.FreeNotes, after.Box.Presents.Count, after.TutorialProgress));
    }

    [Fact]
    public async Task The_first_chapter_has_one_story_to_read_and_five_follow_each_other()
    {
        var client = await Come(PlayerSeed.New, firstStep: 4);
        var chapter = Assert.Single((await client.Call(new StoryGet())).ChapterList);
        Assert.Equal(0, chapter.MstChapterId);
        // Status 2 is a story that was read, 1 one that is open and unread. Stories further on are
        // not listed yet.
        Assert.Equal([(1, 2), (2, 1)], chapter.MainStories.Select(story => (story.MstStoryId, story.Status)));
        for (var story = 2; story <= 6; story++)
        {
            var answer = await client.Call(Read(story));
            // After story 6 the next id is 0, because story 7 opens with the result of the first
            // practice. A missing NextStory would fail here, since null is not equal to 0.
            Assert.Equal(story < 6 ? story + 1 : 0, answer.NextStory?.MstStoryId);
            Assert.Single(answer.RewardItemList);
        }
    }

    [Fact]
    public async Task The_first_practice_leads_to_the_sixth_story_and_tells_nothing_else()
    {
        var client = await Come(PlayerSeed.New, firstStep: 107);
        var chapters = await client.Call(new ChapterSelectGet());
        // The opening practice may not yet announce chapters, albums, stages or the like.
        Assert.False(chapters.IsChapterRelease || chapters.IsAlbumRelease);
        var stages = await client.Call(new StageSelecteventTypemstChapterIdGet().Path(0, 1));
        Assert.False(stages.IsStageRelease || stages.IsCharacterRelease || stages.IsStoryRelease);

        var start = (await client.Call(new PracticeStartPost().Body(new() { practice_id = 1, deck_id = 1 }))).Data!;
        // The five students of the deck come in their order. Those who belong to the stage are
        // left out of the comparison.
        Assert.Equal([1, 2, 3, 4, 5], start.Characters.Where(student => !student.IsStageCharacter).Select(student => student.CharacterId));
        var result = await client.Call(new PracticeResultPost().Body(new() { practice_id = 1 }));
        // The result announces story 7 and no chapter. Having been told here, it must not be told
        // again by the home screen.
        Assert.Equal([7], result.ReleaseMainStoryDetails.Select(story => story.MstStoryId));
        Assert.Equal(0, result.ReleaseChapter);
        Assert.Empty((await client.Call(new MypageGet())).MypageDatas!.ReleaseMainStoryDetails);
    }

    [Theory]
    [InlineData(4, 107, 112)]
    [InlineData(202, 208, 213)]
    public async Task Skipped_stories_wait_unread_with_their_rewards(int firstStep, int afterStories, int afterClub)
    {
        var client = await Come(PlayerSeed.New, firstStep);
        await client.Call(new TutorialPrologueSkipPost());
        Assert.Equal(afterStories, (await client.Call(new TutorialGet())).TutorialProgress);
        await client.Call(new TutorialPracticeSkipPost());
        Assert.Equal(afterClub, (await client.Call(new TutorialGet())).TutorialProgress);
        await client.Call(new TutorialFinishPost());

        // Skipping opens the stories without reading them: the first has status 2, the six others
        // 1. Reading one later must still bring its reward.
        var stories = (await client.Call(new StoryGet())).ChapterList.SelectMany(chapter => chapter.MainStories).Take(7);
        Assert.Equal([2, 1, 1, 1, 1, 1, 1], stories.Select(story => story.Status));
        Assert.NotEmpty((await client.Call(Read(4))).RewardItemList);
    }

    /// <summary>Earlier versions led new players home past the stories and the club.</summary>
    [Theory]
    [InlineData(102)]
    [InlineData(107)]
    [InlineData(113)]
    [InlineData(114)]
    [InlineData(115)]
    public async Task Who_was_led_past_the_tutorial_has_a_whole_account(int progress)
    {
        var client = await Come(PlayerSeed.New, player =>
        {
            (player.Name, player.AdvName, player.TutorialProgress) = ("みさき", "みさき", (TutorialProgressType)progress);
            // The story has to be opened before Find can return it to be marked as read.
            player.Stories.Open(StoryType.Main, 1);
            player.Stories.Find(StoryType.Main, 1)!.IsRead = true;
        });
        // Each start runs through just the parts still ahead. From 102 both skips and the draw are
        // needed, from 107 the second skip and the draw, from 113 the draw alone, and from 114 on
        // none of them.
        if (progress < 107)
            await client.Call(new TutorialPrologueSkipPost());
        if (progress < 112)
            await client.Call(new TutorialPracticeSkipPost());
        if (progress < 114)
        {
            // Ten results must be waiting although this test does not send the call that draws.
            Assert.Equal(10, (await client.Call(new TutorialGachaResultGet())).GachaResults.Length);
            await client.Call(new TutorialGachaResultStoragePost());
        }
        await client.Call(new BeginnerMissionPost());
        await client.Call(new TutorialFinishPost());

        Assert.False((await client.Call(new TutorialGet())).IsTutorial);
        Assert.Equal([2, 1, 1, 1, 1, 1, 1], (await client.Call(new StoryGet())).ChapterList.SelectMany(chapter => chapter.MainStories).Take(7).Select(story => story.Status));
        // A practice can be started, so the account has a deck to play with, from whichever step
        // it came.
        Assert.NotNull((await client.Call(new PracticeStartPost().Body(new() { practice_id = 1, deck_id = 1 }))).Data);
    }

    private static Request<StoryReadSchemaPost, StoryReadSchema> Read(int story) =>
        new StoryReadPost().Body(new() { StoryType = (int)StoryType.Main, StoryId = story });
}
