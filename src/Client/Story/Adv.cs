/*
 * Plays one story, as a scene or inside another screen, and leads through what comes after it.
 * _Action sets up the player and its callbacks; OnAdvStart uncovers the story and OnAdvComplete
 * takes over at its end. A story inside another screen ends there, while one in its own scene is
 * normally reported to the server, whose answer leads to the next story, the title or the rewards.
 * ShowRewards, ShowStill and End then follow one another, sharing the linker and the results that
 * _Action sets anew for each story.
 */
using System.Text;
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Settings;
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Screens.Title.Tutorial;
using static Define.Story;
using static Define.TutorialDefine;

namespace Clubroom.Client.Story;

public sealed class AdvViewModel : ViewModelBase
{
    public AdvBaseController AdvBase = new();
    public SettingPopupContentController SettingPopupContent = new();

    /// <summary>The screen behind a story that plays inside it.</summary>
    public BlurImageViewModel Surroundings = new();

    /// <summary>Everything that the story shows.</summary>
    public ViewState AdvGUICamera_ViewState = ViewState.Invisible;

    /// <summary>Covers the screen before and after the story.</summary>
    public ViewState FadeContent_ViewState;

    public AnimModel? FadeAnimation;
    public AnimModel? AdvEndSeAnimation;
    public ViewState ToBeContinued_State;
    public AdvCommandCheckViewModel AdvCommandCheck = new();
    public ViewState SimpleLoading_State = ViewState.Invisible;

    // What follows a story; one that plays inside another screen has none of it.
    [Optional] public StoryRewardPopupController StoryRewardPopup = new();
    [Optional] public NextStoryPlayPopupController NextStoryPlayPopup = new();
    [Optional] public NextMainStoryPlayPopupController NextMainStoryPlayPopup = new();
    [Optional] public SpecialStoryStillReleasePopupController SpecialStoryStillReleasePopup = new();
    [Optional] public TutorialSkipPopupController TutorialSkipPopup = new();
    [Optional] public TutorialProgressContentController TutorialProgressContent = new();
    [Optional] public ViewState TutorialProgressContent_State = ViewState.Invisible;
    [Optional] public HelpPopupController HelpPopup = new();
}

/// <summary>Plays a story and what follows it: its report, its rewards, the next story, and the way back.</summary>
public sealed class AdvController : Controller<AdvViewModel, AdvLinker>
{
    private const string Layout = "Assets/App/Scenes/Adv/Resources/adv/Adv.prefab";

    private AdvViewModel _ViewModel = null!;
    private AdvLinker _Linker = null!;
    private AdvBaseLinker _player = null!;
    /// <summary>
    /// Rewards of the whole run of stories, not just the last: PlayNextStory passes the list on and
    /// the next report adds to it, so two items and then three are shown together at the end.
    /// </summary>
    private List<Item> _storyResultItems = [];
    private int _releaseStillId;
    private OpenStoryData? _nextStory;

    /// <summary>The player's step on the tutorial's road.</summary>
    private int TutorialProgress => _Linker.TutorialRoot == TutorialRoot.Normal ? _Linker.StoryId - 1 : _Linker.StoryId;

    /// <summary>Plays a story over the screen that holds the controller.</summary>
    public void PlayInside(AdvLinker story)
    {
        // _Action branches on this flag, so it has to be set before ActionArgs. It is written to
        // the caller's own linker.
        story.IsBuiltInLoad = true;
        (LoadPath, ActionArgs) = (Layout, story);
    }

    protected override void _Action(AdvViewModel viewModel, AdvLinker? args)
    {
        (_ViewModel, _Linker) = (viewModel, args ?? Sample());
        (_storyResultItems, _releaseStillId, _nextStory) = (_Linker.StoryRewardItems ?? RememberedRewards(), 0, null);
        _ViewModel.TutorialProgressContent_State = _ViewModel.ToBeContinued_State = ViewState.Invisible;
        _ViewModel.FadeContent_ViewState = ViewStateUtil.IsVisible(!_Linker.IsBuiltInLoad);
        // Kept in a field because OnAdvComplete reads the player's name back from it and the
        // setting popup calls its ExecuteAdvTextSetting.
        _player = new(_Linker)
        {
            OnAdvStart = OnAdvStart,
            OnAdvComplete = OnAdvComplete,
            FavoriteAction = ChangeFavorite,
            OpenSettingPopup = OpenSettingPopup,
        };
        _ViewModel.AdvBase.ActionArgs = _player;
        if (_Linker.IsBuiltInLoad)
        {
            _ViewModel.SimpleLoading_State = _ViewModel.AdvGUICamera_ViewState = ViewState.Normal;
            // Set before Show, so that the callback is in place whenever the image is ready.
            // EndInside takes LayBehind back with false.
            _ViewModel.Surroundings.OnComplete = () => PopupView.LayBehind(true);
            _ViewModel.Surroundings.Show();
        }
        // Stays locked through a run of stories; EndInside, ShowRewards, Leave and the way back to
        // the title release it. A new way out has to do so too.
        ToastViewModel.Lock = true;
        _ShowScene(() =>
        {
            if (!_Linker.IsBuiltInLoad)
                _Sound.Bgm = null;
        });
    }

    /// <summary>What the scene plays when nobody has said so.</summary>
    private static AdvLinker Sample() => new()
    {
        LastName = "音無",
        FirstName = "音無",
        KanaFirstName = "おとなし",
        Gender = 1,
        StoryType = (int)StoryType.Main,
        StoryId = 1,
        AdvId = 99999,
        NextSceneData = new(R.Scenes.Main, new MainLinker { ContentId = (int)SceneDefine.ContentId.StoryList }),
    };

    /// <summary>What was earned before the game was closed between two stories.</summary>
    private List<Item> RememberedRewards()
    {
        // Stored rewards count when the story is saved and is either a restart or part of the
        // tutorial; another story starts with none. An empty text means that nothing is stored.
        var text = _Linker.IsSave && (_Linker.Restart || _Linker.IsTutorial) ? _LocalData.Load(LocalDataKeys.AdvRestartRewards, "") : "";
        return string.IsNullOrEmpty(text) ? [] : [.. ApiJson.Read<Item[]>(Encoding.UTF8.GetBytes(text)) ?? []];
    }

    /// <summary>
    /// Writes over what was stored, so it needs the sum of the rewards so far and not just the new
    /// ones; an empty list clears the entry.
    /// </summary>
    private void RememberRewards(List<Item> items)
    {
        if (_Linker.IsSave)
            _LocalData.Save(LocalDataKeys.AdvRestartRewards, items.Count == 0 ? "" : Encoding.UTF8.GetString(ApiJson.Write(items.ToArray())));
    }

    private void OnAdvStart()
    {
        _ViewModel.AdvGUICamera_ViewState = ViewState.Normal;
        _ViewModel.SimpleLoading_State = ViewState.Invisible;
        if (_Linker.IsBuiltInLoad)
        {
            _Linker.OnStart?.Invoke();
            _ViewModel.FadeAnimation = new AnimModel().Add("blur_image_in").OnComplete(() => _Input.Lock = false);
            return;
        }
        _ViewModel.FadeAnimation = new AnimModel().Add(AdvDefine.ADV_BASE_FADE_IN).OnComplete(() =>
        {
            _ViewModel.FadeContent_ViewState = ViewState.Invisible;
            _Input.Lock = false;
        });
        if (_Linker.IsTutorial)
            TutorialSteps.Track(global::Analytics.TutorialProgressEventModel.GetPrologueProgressType(_Linker.StoryType, _Linker.AdvId));
    }

    /// <summary>
    /// The help opens after the server has answered, but not in forced auto mode or without pages
    /// to show. In those cases neither onStart nor onComplete runs, so a caller can expect
    /// onComplete just after onStart has come.
    /// </summary>
    private void ChangeFavorite(Action onStart, Action onComplete, bool isForceAuto) =>
        _Api(new StoryFavoritePost().Body(new() { StoryType = _Linker.StoryType, StoryId = _Linker.StoryId }), (_, _) =>
        {
            var pages = Util.HelpPopup.GetReleaseTutorialIds(Util.TutorialReleaseType.FavoriteButton);
            if (isForceAuto || pages.Length == 0)
                return;
            onStart();
            _ViewModel.HelpPopup.ActionArgs = new()
            {
                ContentId = SceneDefine.ContentId.StoryList,
                IsForceDisplay = true,
                ForceDisplayMstTutorialIds = pages,
                OnComplete = _ => onComplete(),
            };
        });

    private void OpenSettingPopup(Action goOn)
    {
        _ViewModel.SettingPopupContent.ActionArgs = new()
        {
            IsShowOtherSetting = false,
            OnCompleteSettingPopup = () =>
            {
                // The two settings are read back from local data, with defaults for values never
                // stored, and reach the player before the story goes on. A cancel goes on without
                // reading them.
                _player.ExecuteAdvTextSetting?.Invoke(
                    _LocalData.Load(LocalDataKeys.CharacterFeedSpeed, AdvDefine.DEFULT_CHARACTER_FEED_SPEED),
                    _LocalData.Load(LocalDataKeys.AutoModeWaitTime, AdvDefine.DEFULT_AUTO_MODE_WAIT_TIME));
                goOn();
            },
            OnCancelPopup = goOn,
        };
    }

    /// <summary>
    /// The names go back into the linker before any branch, because PlayNextStory copies the linker
    /// for the next story. Stories inside another screen, debug runs and trial reading end without
    /// a report to the server.
    /// </summary>
    private void OnAdvComplete(bool isAuto)
    {
        // The story may have asked for the player's name.
        (_Linker.LastName, _Linker.FirstName, _Linker.KanaFirstName, _Linker.Gender) = (_player.LastName, _player.FirstName, _player.KanaFirstName, _player.Gender);
        if (_Linker.IsBuiltInLoad)
        {
            EndInside();
            return;
        }
        if (_Linker.IsDebugMode || _Linker.IsTrialReading)
        {
            Leave();
            return;
        }
        _ViewModel.FadeContent_ViewState = ViewState.Normal;
        _ViewModel.FadeAnimation = new AnimModel().Add(AdvDefine.ADV_BASE_FADE_OUT).Add("content_init").OnComplete(() =>
        {
            // Decided once the fade is over: this one story leaves with no report and no rewards,
            // the others are reported behind the cover.
            if (_Linker is { StoryType: (int)StoryType.Tutorial, AdvId: PROLOGUE_SKIP_ADV })
                Leave();
            else
                ReportStory();
        });
    }

    /// <summary>
    /// Takes back what _Action set up for playing inside, and calls the host's OnComplete before
    /// the controller's own action ends.
    /// </summary>
    private void EndInside()
    {
        ToastViewModel.Lock = false;
        PopupView.LayBehind(false);
        _ViewModel.AdvGUICamera_ViewState = ViewState.Invisible;
        _Input.Lock = false;
        _Linker.OnComplete?.Invoke();
        _ActionEnd();
    }

    private void ReportStory()
    {
        _ViewModel.ToBeContinued_State = ViewState.Normal;
        _Api(new StoryReadPost().Body(new() { StoryType = _Linker.StoryType, StoryId = _Linker.StoryId }), (answer, _) =>
        {
            // The page is forgotten and the rewards are stored as soon as the answer is in, before
            // any popup, so that rewards survive if the game is closed between two stories.
            ForgetPage();
            _storyResultItems.AddRange(answer.RewardItemList ?? []);
            RememberRewards(_storyResultItems);
            if (answer.ReleaseStoryStillId != 0)
                _releaseStillId = answer.ReleaseStoryStillId;
            _nextStory = answer.IsNextStory ? answer.NextStory : null;
            // On the way back to the title the rewards stay stored, since ShowRewards, which
            // clears them, is not reached.
            if (answer.IsTitleBack)
            {
                ToastViewModel.Lock = false;
                _ChangeScene(R.Scenes.Title);
            }
            else if (_nextStory is not null && (!_Linker.Restart || _Linker.IsTutorial))
            {
                OfferNextStory(_nextStory);
            }
            else
            {
                // Reached without a next story, and also after a restarted story outside the
                // tutorial, even if the answer names a next one.
                ShowRewards();
            }
        });
    }

    /// <summary>Until the server knows that the story was read, it can be gone on with.</summary>
    private void ForgetPage()
    {
        if (!_Linker.IsSave)
            return;
        _LocalData.Save(LocalDataKeys.AdvIsRestart, false);
        _LocalData.Save(LocalDataKeys.AdvRestartPage, 0);
        _LocalData.Save(LocalDataKeys.AdvRestartFlags, "");
    }

    private void OfferNextStory(OpenStoryData story)
    {
        // A no means different things: in the tutorial it asks whether to skip, elsewhere it ends
        // the run with the rewards.
        void Answer(int answer)
        {
            _ViewModel.TutorialProgressContent_State = ViewState.Invisible;
            if (answer == (int)NextStoryPlayPopupViewModel.PopupState.Ok)
                PlayNextStory(story);
            else if (_Linker.IsTutorial)
                AskToSkipTutorial(story);
            else
                ShowRewards();
        }

        if ((StoryType)story.StoryType is not (StoryType.Main or StoryType.EventMain))
        {
            _ViewModel.NextStoryPlayPopup.ActionArgs = new()
            {
                StoryType = (StoryType)story.StoryType,
                StoryId = story.MstStoryId,
                IsVoiceDownload = _Linker.IsVoiceDownload,
                IsTutorial = _Linker.IsTutorial,
                OnComplete = Answer,
            };
            return;
        }
        _ViewModel.NextMainStoryPlayPopup.ActionArgs = new()
        {
            StoryType = story.StoryType,
            StoryId = story.MstStoryId,
            OnShow = () =>
            {
                // On the Normal road the place is StoryId less one, on the Gacha road StoryId
                // itself, because a gacha step comes first there: StoryId 4 gives place 3 or 4,
                // and both are story 3 in the row.
                _ViewModel.TutorialProgressContent_State = ViewStateUtil.IsVisible(_Linker.TutorialRoot != TutorialRoot.None);
                _ViewModel.TutorialProgressContent.ActionArgs = new() { TutorialRoot = _Linker.TutorialRoot, NowProgress = TutorialProgress };
            },
            OnComplete = Answer,
        };
    }

    private void PlayNextStory(OpenStoryData story)
    {
        // The copy keeps the road, the save flag and the scene to go to afterwards. Restart is
        // cleared so that the end of the next story can offer another one outside the tutorial
        // too.
        var next = _Linker with
        {
            StoryType = story.StoryType,
            StoryId = story.MstStoryId,
            AdvId = story.AdvId,
            IsFavorite = story.IsFavorite,
            StoryRewardItems = _storyResultItems,
            Restart = false,
            IsHideMenu = false,
            OnStart = null,
            OnComplete = null,
        };
        ForceAutoHelp.Explain(next, _ViewModel.AdvCommandCheck, _ViewModel.HelpPopup, () => Restart(next));
    }

    private void Restart(AdvLinker next)
    {
        _ViewModel.SimpleLoading_State = ViewState.Normal;
        _Linker.RestartAdv?.Invoke(next);
    }

    private void ShowRewards()
    {
        ToastViewModel.Lock = false;
        // Cleared before the popup opens, so that the same rewards do not come up again after a
        // restart. The popup uses the list in memory.
        RememberRewards([]);
        if (_storyResultItems.Count == 0)
        {
            ShowStill();
            return;
        }
        _ViewModel.StoryRewardPopup.ActionArgs = new() { ItemList = [.. Util.Item.MergeItemList(_storyResultItems)], OnComplete = _ => ShowStill() };
    }

    private void ShowStill()
    {
        if (_releaseStillId == 0)
        {
            End();
            return;
        }
        _ViewModel.SpecialStoryStillReleasePopup.ActionArgs = new() { StoryStillId = _releaseStillId, OnComplete = _ => End() };
    }

    /// <summary>
    /// Leaving waits for the update of the virtual money. Without NextSceneData there is no scene
    /// to change to, so the controller just ends its action.
    /// </summary>
    private void End() => VirtualMoneyInfo.UpdateVirtualMoneyNum(_ =>
    {
        if (_Linker.NextSceneData is null)
            _ActionEnd();
        else
            Leave();
    });

    /// <summary>
    /// Needs NextSceneData: End checks for it, while debug runs, trial reading and the skipped
    /// prologue count on the linker to have it.
    /// </summary>
    private void Leave()
    {
        ToastViewModel.Lock = false;
        _ChangeScene(_Linker.NextSceneData!);
    }

    private void AskToSkipTutorial(OpenStoryData story) => _ViewModel.TutorialSkipPopup.ActionArgs = new()
    {
        TutorialRoot = _Linker.TutorialRoot,
        TutorialSkip = TutorialSkip.Story,
        NowProgress = TutorialProgress,
        OnComplete = answer =>
        {
            if (answer != (int)TutorialSkipPopupViewModel.PopupState.Ok)
            {
                // A no brings back the offer of the next story, so the two popups take turns until
                // one of them gets a yes.
                OfferNextStory(story);
                return;
            }
            TutorialSteps.Send(Define.Analytics.TutorialId.PrologueContinusPlaySkip);
            _Api(new TutorialPrologueSkipPost(), (_, _) => VirtualMoneyInfo.UpdateVirtualMoneyNum(_ => ShowRewards()));
        },
    };
}
