/*
 * Runs the controllers of two story lists against plain view models, without a stage. Run fills
 * the model and hangs its callbacks on it; the tests then call these as a player's taps would and
 * read the model again. The stories come from Story(), whose ids must match the master tables set
 * in the constructor.
 */
using Clubroom.Client.Screens.Stories;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Tests;
using MasterModel;
using static Clubroom.Client.Story.StoryListDefine;

namespace Clubroom.Client.Tests.Story;

public sealed class StoryListTests
{
    /// <summary>
    /// The tables are static and shared with other test classes, so they are set anew for each test
    /// instance.
    /// </summary>
    public StoryListTests() => MasterUtil.Tables = new TestContent(
        new MstChapters(1, 0, "第1章", "中庭", "", 1),
        new MstMainStories(1, 1, 1, 1, "足音", 0, 0, "-", "-", "階段"), new MstChapterStories(1, 1, 1, "練習", ""));

    [Fact]
    public void Filters_leave_what_is_open_or_unread_and_a_place_to_return_to_counts_once()
    {
        StoryDetail[] stories = [Story(status: 2), Story(status: 1), Story(status: 0)];
        var model = new StorySelectContentViewModel();
        new StorySelectContentController().Run(model, new StorySelectContentLinkerModel
        {
            State = StoryType.MainStorySelect,
            StoryDetailDictionary = new() { [1] = stories, [3] = [] },
            OverrideScrollPos = 0.5f,
        });
        Assert.Equal((3, 0.5f), (model.StorySelectScroll.List.Length, model.StorySelectScroll.ScrollPositon));
        Assert.Equal([ViewState.Invisible, ViewState.Invisible, ViewState.Normal], model.StorySelectScroll.List.Select(panel => panel.Lock_State));

        // The callbacks exist only after Run. A changed filter rebuilds the list and scrolls to 0,
        // so the 0.5 to return to is used once. Filters add up: 3 stories, then 2, then 1.
        model.ReleasedCheckButton.OnValueChange!(true);
        Assert.Equal((2, 0f), (model.StorySelectScroll.List.Length, model.StorySelectScroll.ScrollPositon));
        model.UnreadCheckButton.OnValueChange!(true);
        Assert.Single(model.StorySelectScroll.List);

        Assert.Equal(ViewState.Invisible, model.NoStoryContent_State);
        // The list under key 3 is empty, which brings up the notice that a filtered but filled
        // list did not.
        model.LessonStoryButton.OnValueChange!(true);
        Assert.Equal(ViewState.Normal, model.NoStoryContent_State);
    }

    [Theory]
    [InlineData(0, 0, "")]
    [InlineData(30, 0, "30")]
    [InlineData(31, 2, "30 1")]
    [InlineData(150, 5, "30 30 30 30 30")]
    public void Thirty_stories_fill_a_page(int count, int dots, string pages)
    {
        var model = new PagerStoryContentViewModel();
        new PagerStoryContentController().Run(model, new PagerStoryContentLinkerModel
        {
            State = StoryType.FavoriteSelect,
            StoryDetails = [.. Enumerable.Range(0, count).Select(_ => Story(status: 2))],
        });
        List<int> sizes = [model.StorySlectScroll.List.Length];
        Assert.Equal(ViewState.Invisible, model.NextAllow_State);
        // The pager opens where there is no next page, so the walk goes by PrevAllow alone. With
        // 31 stories it shows 30, then 1 after one press, and the arrow's disappearance ends the
        // loop.
        while (model.PrevAllow_State == ViewState.Normal)
        {
            model.PrevAllow!();
            sizes.Add(model.StorySlectScroll.List.Length);
        }
        // A single page gets no dots: 30 stories give 0, 31 give 2.
        Assert.Equal(dots, model.PageIndicatorContent.MaxPage);
        Assert.Equal(pages, string.Join(' ', sizes.Where(size => size > 0)));
        Assert.Equal(count == 0 ? ViewState.Normal : ViewState.Invisible, model.NoFavoriteStoryContent_State);
    }

    private static StoryDetail Story(int status) => new() { StoryType = 1, MstStoryId = 1, Status = status };
}
