using Clubroom.Protocol.Api;
using Clubroom.Server.Players;
using static Define.Story;

namespace Clubroom.Server.Answers;

/// <summary>
/// How far a new player has come on one of the two roads through the tutorial: stories first, or the gacha first. The
/// client opens the screen that belongs to the step.
/// </summary>
internal static class TutorialRoad
{
    /// <summary>The step at which the player chooses a road.</summary>
    public const int Crossroads = 4;

    /// <summary>The main stories that are read in a row, from the one with the registration on.</summary>
    public const int FirstStory = 2, LastStoryInRow = 6;

    private const int GachaFirst = 200;

    /// <summary>All calls of the tutorial that reach a step, with its number on either road.</summary>
    private static readonly (int StoriesFirst, int GachaFirst, RequestParameterBase Call)[] Steps =
    [
        (Crossroads, Crossroads, Read(1)),
        (Crossroads, Crossroads, new TutorialProgressPost().Body(new() { TutorialProgress = Crossroads })),
        (102, 203, new ProfileChangeGenderPost().Body(new() { ChangeGender = 1 })),
        (102, 203, new TutorialRegisterUserDataPost().Body(new() { UserName = "ハル", AdvName = "ハル" })),
        .. Enumerable.Range(FirstStory, LastStoryInRow - FirstStory + 1).Select(story => (101 + story, 202 + story, Read(story))),
        (109, 210, new PracticeStartPost().Body(new() { practice_id = 1, deck_id = 1 })),
        (111, 212, new PracticeResultPost().Body(new() { practice_id = 1 })),
        (112, 213, Read(Releases.TutorialStories)),
        (113, 201, new TutorialGachaPlayPost()),
        (114, 202, new TutorialGachaResultStoragePost()),
        (115, 214, new BeginnerMissionPost()),
    ];

    /// <summary>Notes a step in its number on either road; a step back, and one after the tutorial, changes nothing.</summary>
    public static void Reach(Player player, int storiesFirst, int gachaFirst)
    {
        if (player.IsTutorial)
            player.TutorialProgress = Math.Max(player.TutorialProgress, player.TutorialProgress >= GachaFirst ? gachaFirst : storiesFirst);
    }

    /// <summary>Notes what a story that has just been read leads to.</summary>
    public static void ReachAfter(Player player, int story)
    {
        if (story is >= FirstStory and <= LastStoryInRow)
            Reach(player, 101 + story, 202 + story);
        else if (story == Releases.TutorialStories)
            Reach(player, 112, 213);
    }

    /// <summary>Brings a new player to a later step, by the calls that others have made when they come there.</summary>
    public static void Lead(Player player, int step, Action<RequestParameterBase> call)
    {
        foreach (var (_, request) in Steps
            .Select(reached => (Step: step >= GachaFirst ? reached.GachaFirst : reached.StoriesFirst, reached.Call))
            .Where(reached => reached.Step <= step)
            .OrderBy(reached => reached.Step))
        {
            call(request);
        }
        player.TutorialProgress = step;
    }

    private static RequestParameterBase Read(int story) => new StoryReadPost().Body(new() { StoryType = (int)StoryType.Main, StoryId = story });
}
