/*
 * Shows step by step what a concert has brought, then chooses the next scene. Complete calls
 * ShowResult with the server's answer, which sets the sounds and help texts and fills a queue of
 * steps. Each step is handed a next and has to see that it gets called, from a popup's OnComplete
 * or from a tap, or the queue stands still. Which popups join the queue depends on the result.
 * After the last step Leave opens a story or a menu.
 */
using Clubroom.Client.Platform;
using Clubroom.Client.Play.Results;
using Clubroom.Client.Screens.Stages;
using Clubroom.Client.Story;
using static Define.ConcertDefine;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Play.Concert;

// What the concert has brought, and where the player goes from there.
public sealed partial class ConcertController
{
    private const int ResultBgm = 11;

    /// <summary>
    /// LoadSounds asks for this before the concert plays, with the rank that follows from its
    /// score. Ranks other than S and A share 128.
    /// </summary>
    private static int ResultVoiceOf(Rank rank) => rank switch { Rank.RankS => 130, Rank.RankA => 129, _ => 128 };

    private void ShowResult(ConcertResultContents result)
    {
        var music = new SoundModel(Rpath.Bgm(ResultBgm));
        Define.Sound.SetLoop(music, Define.Sound.BgmType.Normal, ResultBgm);
        (_Sound.Bgm, _Sound.Voice) = (music, resultVoice);
        // The steps below don't wait for the platform. The server hears just of the ids that were
        // taken: if one of two is refused, one is reported, and if none is left there is no call.
        SocialPlatformManager.CompleteAchievements(result.AchievementIds, completed =>
        {
            if (completed.Length > 0)
                _Api(new AccountAchievementCompletePost().Body(new() { AchievementIds = completed }), null);
        });
        ToastViewModel.Lock = false;
        _ViewModel.HelpLabel_State = ViewStateUtil.IsVisible(result.ResultScore < mstConcert.borderA);
        // The pattern looks at the first goal alone. An empty or missing list doesn't match and so
        // counts as not cleared.
        _ViewModel.HelpWords = RankHelp.WordsFor(result.ResultScore, mstConcert.borderB, result.AchieveInfo is [{ IsCleard: true }, ..]);
        _ViewModel.HelpButton = () => _ViewModel.HelpPopup.ActionArgs = new() { ContentId = ContentId.StageResult };

        var steps = new Queue<SrvnQueue.Action>([next => ShowScore(result, next), WaitForTap, next => ShowGoals(result, next)]);
        if (result.ExistPresentItem)
            steps.Enqueue(TellOfOverflow);
        if (result.ReleaseTutorialMstIds.Length > 0)
            steps.Enqueue(next => _ViewModel.HelpPopup.ActionArgs = new() { ContentId = ContentId.StageResult, ForceDisplayMstTutorialIds = result.ReleaseTutorialMstIds, IsForceDisplay = true, OnComplete = _ => next() });
        if (result.ReleaseChapter != 0)
            steps.Enqueue(next => _ViewModel.ReleaseStagePopup.ActionArgs = new() { ReleaseChapter = result.ReleaseChapter, OnComplete = _ => next() });
        // A forced story gets no popup here, for Leave goes straight to it.
        if (!result.IsForcedAdv && result.ReleaseMainStoryDetails.Length > 0)
            steps.Enqueue(next => TellStories(result, next));
        // The last step ends with the button or with a tap on the screen; both call the same next,
        // which leads to Leave.
        steps.Enqueue(next =>
        {
            _ViewModel.ScreenTapMark_State = ViewState.Invisible;
            _ViewModel.NextButton_State = ViewState.Normal;
            _ViewModel.NextButton = () => next();
            WaitForTap(next);
        });
        SrvnQueue.Start(steps, () => Leave(result));
    }

    /// <summary>
    /// The score is set in the callback of the money update, so it appears once that has answered.
    /// </summary>
    private void ShowScore(ConcertResultContents result, Action next) => VirtualMoneyInfo.UpdateVirtualMoneyNum(_ =>
    {
        _ViewModel.ResultScore_State = ViewState.Normal;
        _ViewModel.ResultScore.ActionArgs = new()
        {
            ConcertId = mstConcert.id,
            ResultScore = result.ResultScore,
            IsScoreUpdate = result.IsScoreUpdate,
            OnComplete = next,
        };
    });

    private void ShowGoals(ConcertResultContents result, Action next)
    {
        (_ViewModel.ResultScore_State, _ViewModel.Achive_State, _ViewModel.Help_State) = (ViewState.Invisible, ViewState.Normal, ViewState.Normal);
        _ViewModel.Achive.ActionArgs = new() { ApiData = result, ConcertName = mstConcert.name ?? "", OnComplete = next };
    }

    private void TellStories(ConcertResultContents result, Action next) => _ViewModel.MainStoryReleasePopup.ActionArgs = new()
    {
        StoryDetails = result.ReleaseMainStoryDetails,
        AdvName = result.AdvName,
        Gender = result.Gender,
        NextSceneData = new(R.Scenes.Main, Chapters()),
        OnComplete = _ => next(),
    };

    private void WaitForTap(Action next)
    {
        _Input.Lock = false;
        _ViewModel.ScreenTapNext_State = ViewState.Normal;
        _ViewModel.ScreenTapNext = () =>
        {
            // Hidden before next is called: the following step may wait for a tap too and show
            // this again, which hiding it afterwards would undo.
            _ViewModel.ScreenTapNext_State = ViewState.Invisible;
            next();
        };
    }

    private void TellOfOverflow(Action next) => _ViewModel.PresentReceiveOverflowPopup.ActionArgs = new()
    {
        TitleLabel = LocalizeUtil.GetUILocalizeText("[@#プレゼント_アイテム上限PU（プレゼントを受取した場合）_PU見出し]"),
        BodyLabel = LocalizeUtil.GetUILocalizeText("[@#プレゼント_アイテム上限PU（プレゼントへ送る場合）_説明文言]"),
        OnComplete = _ => next(),
    };

    private static MainLinker Chapters() => new() { ContentId = (int)ContentId.ChapterSelect, ContentLinker = new ChapterSelectContentLinkerModel() };

    /// <summary>
    /// Any released chapter other than 0 leads to the choice of chapters; else the player returns
    /// to the stages of this concert's own chapter.
    /// </summary>
    private MainLinker Stages(ConcertResultContents result) => result.ReleaseChapter != 0
        ? Chapters()
        : new() { ContentId = (int)ContentId.StageSelect, ContentLinker = new StageSelectContentLinkerModel { MstChapterId = mstConcert.mstChapterId } };

    private void Leave(ConcertResultContents result)
    {
        // A first story is needed as well: a forced result with an empty list falls through to the
        // menu.
        if (result is { IsForcedAdv: true, ReleaseMainStoryDetails: [{ } first, ..] })
        {
            // An unknown story id throws here, before the scene changes.
            var story = MasterUtil.Find<MstMainStories>(first.MstStoryId) ?? throw new KeyNotFoundException($"MstMainStories is null --> {first.MstStoryId}");
            _ChangeScene(R.Scenes.Adv, new AdvLinker
            {
                FirstName = result.AdvName,
                Gender = result.Gender,
                StoryType = (int)Define.Story.StoryType.Main,
                StoryId = story.id,
                AdvId = story.advId,
                IsVoiceDownload = true,
                NextSceneData = new(R.Scenes.Main, Chapters()),
            });
        }
        else
        {
            _ChangeScene(R.Scenes.Main, Stages(result));
        }
    }
}
