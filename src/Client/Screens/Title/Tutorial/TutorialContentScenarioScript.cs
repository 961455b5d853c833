/*
 * Holds the scripts for the tutorial's screens, which the view's AttachScript picks and
 * NextTutorial drives with a progress number that starts at 0. A number without a case starts no
 * story and no focus. Stories, focuses and the steps from TakeStep report their end through
 * callbacks, so what must come later is nested in the callback of what comes before.
 */
using Clubroom.Client.Screens.Title.Tutorial;

// What the tutorial does on each screen.
namespace TutorialContentScenarioScript;

public sealed class NormalStorySelect : TutorialContentBaseBehavior
{
    public override void NextTutorial(int progress)
    {
        if (progress == 0)
            Focus("StorySelectPanel");
    }
}

public sealed class NormalChapterSelect : TutorialContentBaseBehavior
{
    public override void NextTutorial(int progress)
    {
        if (progress == 0)
            Focus("ChapterSelectPanel");
    }
}

public sealed class NormalStageSelect : TutorialContentBaseBehavior
{
    public override void NextTutorial(int progress)
    {
        switch (progress)
        {
            case 0:
                PlayStory(2, () => Focus("StageSelectPanel"));
                break;
            case 1:
                PlayStory(3, () =>
                {
                    // The view frees the input just before it runs a story's callback, so it is
                    // locked again before the screen's step starts.
                    LockInput();
                    // StartButton gets the focus in the step's own callback, so the step must call
                    // it for the tutorial to go on.
                    TakeStep()(() => Focus("StartButton"));
                });
                break;
        }
    }
}

public sealed class NormalBeginnerMission : TutorialContentBaseBehavior
{
    public override void NextTutorial(int progress)
    {
        if (progress == 0)
            Focus("ButtonBack");
    }
}

public sealed class NormalGacha : TutorialContentBaseBehavior
{
    public override void NextTutorial(int progress)
    {
        if (progress != 0)
            return;
        var explain = TakeStep();
        PlayStory(4, () => explain(() => { }));
    }
}

public sealed class GachaGacha : TutorialContentBaseBehavior
{
    public override void NextTutorial(int progress)
    {
        if (progress == 0)
            TakeStep()(() => { });
    }
}

public sealed class NormalMypage : TutorialContentBaseBehavior
{
    public override void NextTutorial(int progress)
    {
        var openMissions = TakeStep();
        if (progress != 0)
            return;
        LockInput();
        PlayStory(5, () =>
        {
            LockInput();
            // The step is passed as onTap, which the view runs when the focus animation has ended.
            Focus("BegginerMissonButton", openMissions);
        });
    }
}

/// <summary>The end: the last story, then the home's three steps one after another.</summary>
public sealed class EndMypage : TutorialContentBaseBehavior
{
    public override void NextTutorial(int progress)
    {
        if (progress != 0)
            return;
        LockInput();
        PlayStory(6, () =>
        {
            // Taken in the order in which they run below; the screen has to queue them the same
            // way.
            var (help, reward, loginBonus) = (TakeStep(), TakeStep(), TakeStep());
            LockInput();
            help(() => reward(() => loginBonus(() => Log.Info("チュートリアル終わり"))));
        });
    }
}
