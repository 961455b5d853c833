/*
 * Shows the story list's four categories in the gallery, with sample progress made from the master
 * tables instead of a server's answer. After both initialisations one sample set is built, and the
 * handlers of all four toggles share it. A toggle that turns on hands the set and its category to
 * CategoryContent through new ActionArgs. A choice made there comes back through Choose, which
 * writes it to the label.
 */
using Clubroom.Client.Screens.Stories;
using static Clubroom.Client.Story.StoryListDefine;

namespace Clubroom.Client.Screens.Gallery;

public sealed class StoriesPageViewModel : ViewModelBase
{
    public RvbToggleViewModel MainToggle = new() { Init = true };
    public RvbToggleViewModel CharacterToggle = new();
    public RvbToggleViewModel CardToggle = new();
    public RvbToggleViewModel EventToggle = new();
    public CategoryContentController CategoryContent = new();
    public string ChosenLabel = "";
}

/// <summary>The categories of the story list, with all that the master tables know in every state.</summary>
public sealed class StoriesPageController : Controller<StoriesPageViewModel>
{
    protected override void _Action(StoriesPageViewModel viewModel) => _InitGame(() => _InitMaster(() =>
    {
        var stories = Samples();
        viewModel.MainToggle.OnValueChange = Show(StoryType.MainStory);
        viewModel.CharacterToggle.OnValueChange = Show(StoryType.CharacterStory);
        viewModel.CardToggle.OnValueChange = Show(StoryType.CardStory);
        viewModel.EventToggle.OnValueChange = Show(StoryType.EventStory);
        // Called by hand so that the main stories are there before the scene shows, without
        // relying on a toggle to report a change.
        Show(StoryType.MainStory)(true);
        _ShowScene();

        // Builds one handler per category. It ignores isOn false, so the toggle being left cannot
        // put its own category back over the new one.
        Action<bool> Show(StoryType category) => isOn =>
        {
            if (isOn)
                viewModel.CategoryContent.ActionArgs = new() { State = category, ApiData = stories, ChangeSelectAction = Choose };
        };
        void Choose(StoryContentLinkerModel chosen) => viewModel.ChosenLabel = $"{chosen.State} {chosen.TargetMstId}";
    }));

    /// <summary>
    /// Each state comes from the row's index, so row order decides which samples appear. Chapter
    /// index 2 gets status 2, story 4 of 6 and a main story of status 1; from index 3 chapters have
    /// status 0. Only event index 2 is open. The character table needs at least 12 rows, or the
    /// slice throws.
    /// </summary>
    private static StoryContents Samples() => new()
    {
        ChapterList = Make<MstChapters, ChapterStoryData>((chapter, i) => new()
        {
            MstChapterId = chapter.id, Status = i < 3 ? 2 : 0, CurrentStoryNum = 6 - i, MaxStoryNum = 6, MainStories = [new() { Status = i == 2 ? 1 : 2 }],
        }),
        CharacterList = Make<MstCharacters, CharacterStoryData>((character, i) => new()
        {
            MstCharacterId = character.id, Status = i % 4 == 0 ? 1 : 2, CurrentStoryNum = i % 5, MaxStoryNum = 5,
        })[..12],
        CardStoryList = Make<MstCardStories, CardStoryData>((story, i) => new() { MstCardId = story.mstCardId, Status = i % 5 == 0 ? 1 : 2, CurrentStoryNum = i % 2, MaxStoryNum = 2 }),
        EventStoryList = Make<MstEvents, EventStoryData>((story, i) => new() { EventId = story.id, Status = i == 0 ? 0 : 2, IsOpen = i == 2, CurrentStoryNum = i, MaxStoryNum = 8 }),
    };

    private static TResult[] Make<T, TResult>(Func<T, int, TResult> make) where T : class => [.. MasterUtil.GetTable<T>().Select(make)];
}
