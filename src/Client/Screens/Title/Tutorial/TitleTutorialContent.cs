/*
 * Turns the stored tutorial progress into the scene where the player goes on. _Action rounds the
 * number down to a defined step with StepOf, and Resume maps the step to a scene, a story, a
 * server request or a popup. BeginNewPlayer calls Resume again with a later step. Most paths end
 * in a scene change; a cancelled download ends the action instead and gives control back to the
 * owner. The linker is kept in a field because callbacks and PlayStory need the name and gender
 * later.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Play;
using Clubroom.Client.Screens.Gacha;
using Clubroom.Client.Story;
using static Define.TutorialDefine;
using static Define.TutorialDefine.TutorialProgressType;

namespace Clubroom.Client.Screens.Title.Tutorial;

public sealed class TitleTutorialContentViewModel : ViewModelBase
{
    public TutorialStartPopupController TutorialStartPopup = new();
    public BulkDownLoadContentController BulkDownLoadContent = new();
}

/// <summary>How far the player has come, as the server knows it.</summary>
public sealed class TitleTutorialContentLinkerModel
{
    public TutorialProgressType TutorialProgess;
    public string AdvName = "";
    public int Gender;
}

/// <summary>Leads a player who is still in the tutorial to the screen where they left it.</summary>
public sealed class TitleTutorialContentController : Controller<TitleTutorialContentViewModel, TitleTutorialContentLinkerModel>
{
    private TitleTutorialContentViewModel _ViewModel = null!;
    private TitleTutorialContentLinkerModel _Linker = null!;

    /// <summary>The step to resume: a number between two steps belongs to the one before.</summary>
    public static TutorialProgressType StepOf(TutorialProgressType progress) =>
        Enum.GetValues<TutorialProgressType>().Where(step => step <= progress).DefaultIfEmpty(None).Max();

    protected override void _Action(TitleTutorialContentViewModel viewModel, TitleTutorialContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        _LocalData.Save(LocalDataKeys.AdvIsRestart, false);
        // A progress lying between NormalStory_2 and the next defined step resumes at
        // NormalStory_2. A progress below the lowest step gives None, so Max does not meet an
        // empty sequence.
        Resume(StepOf(_Linker.TutorialProgess));
    }

    private void Resume(TutorialProgressType step)
    {
        // The route is read from the order of the enum: steps from GachaRoot upward belong to the
        // gacha route. A new step must therefore be numbered on the right side of GachaRoot.
        var root = step >= GachaRoot ? TutorialRoot.Gacha : TutorialRoot.Normal;
        // There is no default, so a newly defined step needs a case here: StepOf can return it,
        // and without a case no scene would follow.
        switch (step)
        {
            case None or NewPlay:
                BeginNewPlayer(step);
                break;
            case Terms or PrologueSkip:
                _ChangeScene(R.Scenes.OpeningMovie, new OpeningMovieLinker());
                break;
            case GachaPriorityConfirm:
                ChooseRoute();
                break;
            case NormalRoot or GachaResult:
                _ChangeScene(TutorialScenes.StoryList(root));
                break;
            case NormalStory_1:
                PlayStory(1, root);
                break;
            case NormalUserInfo or GachaUserInfo:
                // Must come before the story starts, because it sets the stored page from which
                // the restarted story is to go on.
                PassRegistration();
                PlayStory(1, root, isRestart: true);
                break;
            case >= NormalStory_2 and <= NormalStory_5:
                // The difference of two enum values is a number: NormalStory_2 gives 0 + 2 = 2,
                // and the value one higher gives story 3. This holds only while these steps are
                // numbered without gaps.
                PlayStory(step - NormalStory_2 + 2, root);
                break;
            case >= GachaStory_2 and <= GachaStory_5:
                PlayStory(step - GachaStory_2 + 2, root);
                break;
            case NormalStageSelect or GachaStageSelect:
                _ChangeScene(TutorialScenes.ChapterSelect(root));
                break;
            case NormalPracticeFinish or GachaPracticeFinish:
                StartPractice(root);
                break;
            case NormalStory_6:
                // Story 6 names its next scene itself; otherwise PlayStory would lead to the
                // chapter selection. On this route the gacha follows, on the other one home.
                PlayStory(6, root, next: TutorialScenes.Gacha(root));
                break;
            case GachaStory_6:
                PlayStory(6, root, next: TutorialScenes.Home(root));
                break;
            case NormalGacha or GachaRoot:
                _ChangeScene(TutorialScenes.Gacha(root));
                break;
            case NormalGachaExec or GachaExec:
                ShowDraw(root);
                break;
            case NormalBeginnerMission or GachaBeginnerMission:
                _ChangeScene(TutorialScenes.Home(root));
                break;
            case NormalTutorialFinish or GachaTutorialFinish:
                // Passes End instead of the route, since both routes are finished here.
                _ChangeScene(TutorialScenes.Home(TutorialRoot.End));
                break;
        }
    }

    private void BeginNewPlayer(TutorialProgressType step)
    {
        // Only None clears the device's stored choices and reports the game start. NewPlay skips
        // that, but both go on to the opening movie by way of PrologueSkip.
        if (step == None)
        {
            // What somebody else chose on this device.
            foreach (var choice in new[] { LocalDataKeys.SortFilterChapterSelect, LocalDataKeys.SortFilterStageSelect, LocalDataKeys.LastSelectStage })
                _LocalData.Save(choice, "");
            _LocalData.Save(LocalDataKeys.AdvRestartPage, 0);
            KpiEvents.Send("game_start", () => new Kpi.KpiBase());
        }
        TutorialSteps.Send(Define.Analytics.TutorialId.CreateUserData);
        Resume(PrologueSkip);
    }

    /// <summary>Who has registered goes on behind it, if not further on.</summary>
    private void PassRegistration()
    {
        // A missing page counts as 0. A player already at or beyond the page after registration
        // keeps both page and flags; for others the page is raised and the flags are emptied with
        // it.
        if (_LocalData.Load(LocalDataKeys.AdvRestartPage, 0) >= PAGE_AFTER_REGISTRATION)
            return;
        _LocalData.Save(LocalDataKeys.AdvRestartPage, PAGE_AFTER_REGISTRATION);
        _LocalData.Save(LocalDataKeys.AdvRestartFlags, "");
    }

    private void ChooseRoute()
    {
        // Elsewhere than on iOS and in the editor no download is offered, and the choice of route
        // appears at once.
        if (!Util.Platform.IsIos && !Util.Platform.IsEditor)
        {
            ShowRoutes();
            return;
        }
        _ViewModel.BulkDownLoadContent.ActionArgs = new BulkDownLoadContentLinkerModel
        {
            OnComplete = isCancel =>
            {
                if (!isCancel)
                {
                    ShowRoutes();
                    return;
                }
                // Cancelling chooses no route: the action ends, and the title's OnActionEnd takes
                // the player back to "touch to start".
                _ActionEnd();
            },
        };
    }

    private void ShowRoutes() => _ViewModel.TutorialStartPopup.ActionArgs = new TutorialStartPopupLinkerModel
    {
        SelectTutorialRoot = root => _ChangeScene(root == TutorialRoot.Gacha ? TutorialScenes.Gacha(root) : TutorialScenes.StoryList(root)),
    };

    /// <param name="number">1 to 6; the main story before them is the prologue.</param>
    private void PlayStory(int number, TutorialRoot root, bool isRestart = false, NextSceneData? next = null)
    {
        // The prologue takes the first place among the main stories, so numbers shift by one:
        // story 1 is entry 2, story 6 is entry 7.
        var story = MasterUtil.Get<MstMainStories>(number + 1);
        _ChangeScene(new(R.Scenes.Adv, new AdvLinker
        {
            StoryType = (int)Define.Story.StoryType.Main,
            StoryId = story.id,
            AdvId = story.advId,
            FirstName = _Linker.AdvName,
            Gender = _Linker.Gender,
            IsTutorial = true,
            TutorialRoot = root,
            IsVoiceDownload = true,
            Restart = isRestart,
            IsSave = true,
            NextSceneData = next ?? TutorialScenes.ChapterSelect(root),
        }));
    }

    /// <summary>
    /// The client time is taken when the answer arrives, together with the practice data, not when
    /// the request is sent.
    /// </summary>
    private void StartPractice(TutorialRoot root) =>
        _Api(new PracticeStartPost().Body(new() { practice_id = PRACTICE_ID, deck_id = DECK_ID }), (practice, _) => _ChangeScene(new(R.Scenes.Practice, new PracticeLinker
        {
            ApiData = practice.Data,
            ApiClinentTime = (float)GameClock.RealTime,
            IsTutorial = true,
            TutorialRoot = root,
        })));

    /// <summary>
    /// Fetches the results of the tutorial draw from the server and goes to the motion scene with
    /// its animation skipped.
    /// </summary>
    private void ShowDraw(TutorialRoot root) => _Api(new TutorialGachaResultGet(), (drawn, _) =>
    {
        var draw = GachaMotionLinker.Tutorial(drawn.GachaResults, drawn.MstGachaId, drawn.MstGachaDetailId, root);
        draw.IsSkipAnimation = true;
        _ChangeScene(new(R.Scenes.GachaMotion, draw));
    });
}
