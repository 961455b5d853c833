/*
 * Checks rewards for reading stories and the price of releasing them, by calling the server as a
 * client does. Each test takes its stories from the server's own list, repeats calls that must
 * count only once, and compares the player's notes before and after. Calls for closed or foreign
 * stories are mixed in to show that they bring nothing.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Story;

namespace Clubroom.Server.Tests;

/// <summary>What stories bring and cost, however often and in whatever order somebody calls.</summary>
public sealed class StoryTests : GameTests
{
    [Fact]
    public async Task A_story_is_rewarded_once_and_only_if_it_is_open()
    {
        var client = await Come(PlayerSeed.Returning);
        var stories = (await client.Call(new StoryGet())).ChapterList.SelectMany(chapter => chapter.MainStories).Where(story => story.StoryType == (int)StoryType.Main).ToArray();
        // Among main stories 1 marks one that is open and unread, and 0 one that is still locked.
        var (unread, locked) = (stories.First(story => story.Status == 1).MstStoryId, stories.First(story => story.Status == 0).MstStoryId);
        var before = await Notes(client);

        // Reading a locked story is answered without an error but brings no reward, and the last
        // line makes sure that it is not recorded as read either.
        Assert.Empty((await client.Call(Read(locked))).RewardItemList);
        var first = await client.Call(Read(unread));
        Assert.Equal(before + first.RewardItemList.Single().ItemNum, await Notes(client));
        Assert.Empty((await client.Call(Read(unread))).RewardItemList);
        var lessons = MasterUtil.GetTable<MstEventChapterStories>().Select(lesson => lesson.id).ToArray();
        // Sends each lesson twice, together with a main story's id and one that does not exist.
        // The call must get through, and afterwards no lesson has a reward left.
        await client.Call(new StoryEventLessonReadPost().Body(new() { StoryIds = [.. lessons, .. lessons, unread, -1] }));
        Assert.Empty((await client.Call(new StoryEventLessonReadPost().Body(new() { StoryIds = lessons }))).RewardItemList);
        Assert.False(Stored().Stories.HasRead(StoryType.Main, locked));
    }

    [Fact]
    public async Task A_story_is_paid_for_once_and_not_without_its_card()
    {
        var client = await Come(PlayerSeed.Returning);
        var owned = (await client.Call(new StoryGet())).CardStoryList;
        var wish = owned.SelectMany(card => card.CardStories).First(story => story.Status == 0);
        // Takes a story whose card is missing from the player's list, so the release must fail for
        // want of the card and not for want of notes.
        var foreign = MasterUtil.GetTable<MstCardStories>().First(story => owned.All(card => card.MstCardId != story.mstCardId));
        var before = await Notes(client);

        await client.Call(Release(StoryType.Card, wish.MstStoryId));
        // The second release is accepted but must not cost anything: only one price is missing at
        // the end.
        await client.Call(Release(StoryType.Card, wish.MstStoryId));
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(Release(StoryType.Card, foreign.id)));
        // Main stories cannot be released for notes.
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(Release(StoryType.Main, 17)));

        var price = MasterUtil.GetTable<MstReleaseNotesStoryTypes>().Single(type => type.storyType == (int)StoryType.Card).noteUse;
        Assert.Equal(before - price, await Notes(client));
    }

    private static Request<StoryReadSchemaPost, StoryReadSchema> Read(int id) => new StoryReadPost().Body(new() { StoryType = (int)StoryType.Main, StoryId = id });

    private static Request<StoryReleaseSchemaPost, StoryReleaseSchema> Release(StoryType type, int id) =>
        new StoryReleasePost().Body(new() { StoryType = (int)type, StoryId = id });

    /// <summary>
    /// Adds free and paid notes, which the server sends as text, so the comparison holds whichever
    /// of them a price is taken from.
    /// </summary>
    private static async Task<int> Notes(TestClient client)
    {
        var notes = await client.Call(new ZkCommonGet());
        return int.Parse(notes.FreeVirtualMoneyNum) + int.Parse(notes.PaidVirtualMoneyNum);
    }
}
