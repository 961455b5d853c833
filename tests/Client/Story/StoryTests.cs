/*
 * Checks how master tables and server data become what the story screens show: titles, speech
 * bubbles, and the order and marks of chapters and events. The constructor sets small static
 * tables, with some gaps on purpose, which the looked-up ids have to match. Show runs the category
 * controller for the list tests and hands back the filled model together with the choices its
 * buttons report.
 */
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Story;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Tests;
using MasterModel;
using static Clubroom.Client.Story.StoryListDefine;

namespace Clubroom.Client.Tests.Story;

public sealed class StoryTests
{
    /// <summary>
    /// Story 6 names chapter 9, which has no row, and its first speaker is 0 with a dash for a
    /// line. Chapter 3 exists here but is left out of the server data below.
    /// </summary>
    public StoryTests() => MasterUtil.Tables = new TestContent(
        new MstChapters(1, 0, "第1章", "中庭", "", 1), new MstChapters(2, 0, "第2章", "海", "", 2), new MstChapters(3, 0, "第3章", "音", "", 3),
        new MstMainStories(5, 1, 1, 50, "足音", 1, 1, "はい", "それでね", "階段"), new MstMainStories(6, 1, 9, 60, "迷子", 0, 2, "-", "おーい", ""),
        new MstCharacters(1, 1, "朝凪 こはる", "", "こはる", 1, 1, "", "", "", "", "", "", "", "", "", "", "", "", "", "", "", ""),
        new MstCharacters(2, 1, "笹舟 りつ", "", "りつ", 2, 1, "", "", "", "", "", "", "", "", "", "", "", "", "", "", "", ""));

    [Fact]
    public void A_story_is_named_by_its_type_and_id()
    {
        Assert.Equal(new StoryTitle("足音", "階段"), StoryUtil.StoryTitle(1, 5));
        // Types without a title differ: 12 gives two empty strings, while 10 gives the id and a
        // note with the type number. Neither throws, but GetAdvId does throw for 12.
        Assert.Equal(new StoryTitle("", ""), StoryUtil.StoryTitle(12, 5));
        Assert.Equal(new StoryTitle("5", "10(未定義のType)"), StoryUtil.StoryTitle(10, 5));
        Assert.Equal(50, StoryUtil.GetAdvId(1, 5));
        Assert.Equal("MstChapters not Found --> 9", Assert.Throws<KeyNotFoundException>(() => StoryUtil.StoryTitle(1, 6)).Message);
        Assert.Throws<ArgumentException>(() => StoryUtil.GetAdvId(12, 5));
    }

    [Fact]
    public void Who_goes_on_speaking_needs_no_second_head_and_a_dash_is_no_line()
    {
        var (alone, other) = (new StoryUtil.ReleaseStoryData(5, 1), new StoryUtil.ReleaseStoryData(6, 1));
        Assert.Equal(("こはる", "はい"), (StoryReleaseSerifViewModel.First(alone)!.Left.HeadLabel, StoryReleaseSerifViewModel.First(alone)!.Left.SerifLabel));
        // Story 5 has character 1 speak twice, so the second bubble stays on the left and only its
        // head is hidden. In story 6 the first line is a dash, so First is null and character 2
        // answers from the right with a head.
        Assert.Equal((ViewState.Invisible, "それでね"), (StoryReleaseSerifViewModel.Second(alone)!.Left.Head_State, StoryReleaseSerifViewModel.Second(alone)!.Left.SerifLabel));
        Assert.Null(StoryReleaseSerifViewModel.First(other));
        Assert.Equal((ViewState.Invisible, "りつ"), (StoryReleaseSerifViewModel.Second(other)!.Left_State, StoryReleaseSerifViewModel.Second(other)!.Right.HeadLabel));
    }

    [Fact]
    public void The_last_chapter_comes_first_and_only_the_very_last_is_marked()
    {
        var model = Show(StoryType.MainStory, new()
        {
            ChapterList = [new() { MstChapterId = 1, Status = 2 }, new() { MstChapterId = 2, LessonStories = [new() { Status = 1 }] }],
        }, out var chosen);
        Assert.Equal(["海", "中庭"], model.MainStoryScroll.List.Select(panel => panel.ChapterTitle));
        // Chapter 2 is the last one in the data, yet it is not marked, because the tables still
        // hold chapter 3.
        Assert.All(model.MainStoryScroll.List, panel => Assert.Equal(ViewState.Invisible, panel.LatestChapter_State));
        // Chapter 2 has no status of its own and so is locked, but its lesson story with status 1
        // is enough for the new icon.
        Assert.Equal([ViewState.Normal, ViewState.Invisible], model.MainStoryScroll.List.Select(panel => panel.NewIcon_State));
        Assert.Equal([ViewState.Normal, ViewState.Invisible], model.MainStoryScroll.List.Select(panel => panel.Lock_State));

        // Index 1 is chapter 1, since the list runs backwards; the choice must carry the chapter's
        // id and not its place.
        model.MainStoryScroll.List[1].MainStoryButton!();
        Assert.Equal((StoryType.MainStorySelect, 1), (chosen[0].State, chosen[0].TargetMstId));
    }

    [Fact]
    public void Open_events_come_before_those_that_can_still_be_read()
    {
        EventStoryData[] events =
        [
            new() { EventId = 1, Status = 0 }, new() { EventId = 2, Status = 2 }, new() { EventId = 3, Status = 0, IsOpen = true },
            new() { EventId = 4, Status = 1 }, new() { EventId = 5, Status = 1, IsOpen = true },
        ];
        var model = Show(StoryType.EventStory, new() { EventStoryList = events }, out var chosen);
        // Pressing the panels from top to bottom turns the shown order into a list of ids. Events
        // 3 and 5 lead because IsOpen outranks status; among the rest, 2 and 4 come before 1,
        // whose status is 0.
        foreach (var panel in model.EventStoryScroll.List)
            panel.EventStoryButton!();
        Assert.Equal([3, 5, 2, 4, 1], chosen.Select(choice => choice.TargetMstId));
        // An unknown status such as 7 is refused with an exception while the list is built.
        Assert.Throws<ArgumentException>(() => Show(StoryType.EventStory, new() { EventStoryList = [new() { Status = 7 }, new()] }, out _));
    }

    /// <summary>
    /// The returned list of choices is live: it is filled later, as the test presses buttons on the
    /// model.
    /// </summary>
    private static CategoryContentViewModel Show(StoryType category, StoryContents stories, out List<StoryContentLinkerModel> chosen)
    {
        var (model, choices) = (new CategoryContentViewModel(), new List<StoryContentLinkerModel>());
        new CategoryContentController().Run(model, new CategoryContentLinkerModel { State = category, ApiData = stories, ChangeSelectAction = choices.Add });
        chosen = choices;
        return model;
    }
}
