using Clubroom.Client.Story;

namespace Clubroom.Client.Screens.Stories;

/// <summary>One side of a quoted line: who says it, and what.</summary>
public sealed class StoryReleaseSerifPanelViewModel : ViewModelBase
{
    public ViewState Head_State = ViewState.Invisible;
    public Asset? HeadIcon;
    public string HeadLabel = "";
    public string SerifLabel = "";

    public StoryReleaseSerifPanelViewModel() { }

    /// <param name="speaker">None for a line that nobody is shown with.</param>
    public StoryReleaseSerifPanelViewModel(string? line, MstCharacters? speaker)
    {
        SerifLabel = line ?? "";
        if (speaker is null)
            return;
        Head_State = ViewState.Normal;
        (HeadIcon, HeadLabel) = (Rpath.HeadIcon(speaker.id), speaker.givenName ?? "");
    }
}

/// <summary>A line that announces a story. Two speakers stand on two sides.</summary>
public sealed class StoryReleaseSerifViewModel : ViewModelBase
{
    private const string NoLine = "-";

    public ViewState Left_State = ViewState.Invisible;
    public ViewState Right_State = ViewState.Invisible;
    public StoryReleaseSerifPanelViewModel Left = new();
    public StoryReleaseSerifPanelViewModel Right = new();

    /// <summary>The first line; none if the story has none.</summary>
    public static StoryReleaseSerifViewModel? First(StoryUtil.ReleaseStoryData story) => Find(story.serifCharacterId1) is var speaker
        && (speaker is not null || story.serif1 != NoLine) ? OnLeft(story.serif1, speaker) : null;

    /// <summary>The second line; who goes on speaking needs no second head.</summary>
    public static StoryReleaseSerifViewModel? Second(StoryUtil.ReleaseStoryData story)
    {
        var speaker = Find(story.serifCharacterId2);
        if (speaker is null && story.serif2 == NoLine)
            return null;
        return speaker is not null && story.serifCharacterId1 == story.serifCharacterId2
            ? OnLeft(story.serif2, null)
            : new() { Right_State = ViewState.Normal, Right = new(story.serif2, speaker) };
    }

    private static StoryReleaseSerifViewModel OnLeft(string? line, MstCharacters? speaker) => new() { Left_State = ViewState.Normal, Left = new(line, speaker) };

    private static MstCharacters? Find(int characterId) => MasterUtil.Find<MstCharacters>(characterId);
}
