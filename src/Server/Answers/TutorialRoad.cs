using Clubroom.Protocol.Api;
using Clubroom.Server.Players;
using static Define.Story;
using static Define.TutorialDefine;
using static Define.TutorialDefine.TutorialProgressType;

namespace Clubroom.Server.Answers;

/// <summary>
/// How far a new player has come on one of the two roads through the tutorial: stories first, or the gacha first. The
/// client opens the screen that belongs to the step.
/// </summary>
internal static class TutorialRoad
{
    /// <summary>The main story that opens the game.</summary>
    public const int Prologue = 1;

    /// <summary>The main stories that are read in a row, from the one with the registration on.</summary>
    public const int FirstStory = 2, LastStoryInRow = 6;

    /// <summary>All calls of the tutorial that reach a step, with its name on either road.</summary>
    private static readonly (TutorialProgressType StoriesFirst, TutorialProgressType GachaFirst, RequestParameterBase Call)[] Steps =
    [
        (GachaPriorityConfirm, GachaPriorityConfirm, Read(Prologue)),
        (GachaPriorityConfirm, GachaPriorityConfirm, new TutorialProgressPost().Body(new() { TutorialProgress = (int)GachaPriorityConfirm })),
        (NormalUserInfo, GachaUserInfo, new ProfileChangeGenderPost().Body(new() { ChangeGender = 1 })),
        (NormalUserInfo, GachaUserInfo, new TutorialRegisterUserDataPost().Body(new() { UserName = "ハル", AdvName = "ハル" })),
        .. Enumerable.Range(FirstStory, LastStoryInRow - FirstStory + 1).Select(story => (After(NormalStory_2, story), After(GachaStory_2, story), Read(story))),
        (NormalPracticeFinish, GachaPracticeFinish, new PracticeStartPost().Body(new() { practice_id = 1, deck_id = 1 })),
        (NormalStory_6, GachaStory_6, new PracticeResultPost().Body(new() { practice_id = 1 })),
        (NormalGacha, GachaBeginnerMission, Read(Releases.TutorialStories)),
        (NormalGachaExec, GachaExec, new TutorialGachaPlayPost()),
        (NormalBeginnerMission, GachaResult, new TutorialGachaResultStoragePost()),
        (NormalTutorialFinish, GachaTutorialFinish, new BeginnerMissionPost()),
    ];

    /// <summary>Notes a step by its name on either road; a step back, and one after the tutorial, changes nothing.</summary>
    public static void Reach(Player player, TutorialProgressType storiesFirst, TutorialProgressType gachaFirst)
    {
        var step = player.TutorialProgress >= GachaRoot ? gachaFirst : storiesFirst;
        if (player.IsTutorial && step > player.TutorialProgress)
            player.TutorialProgress = step;
    }

    /// <summary>Notes which road a new player has chosen, by the first screen that it leads to.</summary>
    public static void Choose(Player player, TutorialProgressType road)
    {
        if (player is { IsTutorial: true, TutorialProgress: GachaPriorityConfirm })
            player.TutorialProgress = road;
    }

    /// <summary>Notes what a story that has just been read leads to.</summary>
    public static void ReachAfter(Player player, int story)
    {
        if (story is >= FirstStory and <= LastStoryInRow)
            Reach(player, After(NormalStory_2, story), After(GachaStory_2, story));
        else if (story == Releases.TutorialStories)
            Reach(player, NormalGacha, GachaBeginnerMission);
    }

    /// <summary>Brings a new player to a later step, by the calls that others have made when they come there.</summary>
    public static void Lead(Player player, TutorialProgressType step, Action<RequestParameterBase> call)
    {
        foreach (var (_, request) in Steps
            .Select(reached => (Step: step >= GachaRoot ? reached.GachaFirst : reached.StoriesFirst, reached.Call))
            .Where(reached => reached.Step <= step)
            .OrderBy(reached => reached.Step))
        {
            call(request);
        }
        player.TutorialProgress = step;
    }

    /// <summary>The first story in the row leads to the second one; the last leads to the club.</summary>
    private static TutorialProgressType After(TutorialProgressType second, int story) => second + (story - FirstStory);

    private static RequestParameterBase Read(int story) => new StoryReadPost().Body(new() { StoryType = (int)StoryType.Main, StoryId = story });
}
