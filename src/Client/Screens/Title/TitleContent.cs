/*
 * Runs the title scene from the splashes to the hand-over into login bonus, home or tutorial.
 * _Action wires up callbacks and animation; then two strands run independently: animation, voices
 * and taps push _TitleTransitionNum forward, while Initialise loads services, tables and the
 * tutorial state. Their results meet in private fields, and GoOnWhenReady, called from several
 * callbacks, goes on only when its conditions hold together. From there a queue leads through
 * terms and bulk download to GameStart. Refusing the terms, or the end of the tutorial content,
 * leads back to "touch to start" through ReturnToTouch.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Accounts;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Settings;
using Clubroom.Client.Screens.Title.Tutorial;
using Clubroom.Engine.Window;
using static Define.TutorialDefine;

namespace Clubroom.Client.Screens.Title;

public sealed class TitleContentViewModel : ViewModelBase
{
    public AnimModel? TitleAnimModel;
    [Optional]
    public ViewState TouchImage2_State = ViewState.Invisible;
    public TapAction? SplashScreenTapButton;
    public ViewState SplashScreenTapButton_State = ViewState.Invisible;
    public ViewState TitleMainContents_State = ViewState.Invisible;
    public Asset? TitleMainPrefab;
    public TapAction? MainScreenTapButton;
    public ViewState MainScreenTapButton_State = ViewState.Invisible;
    public ViewState TouchToStartImage_State = ViewState.Invisible;
    public string VersionLabel = "";
    public ViewState VersionLabelContents = ViewState.Invisible;
    public string UserIdLabel = "";
    public ViewState UserIdLabelContents = ViewState.Invisible;
    public TapAction? TitleMenuButton;
    public TitleTutorialContentController TitleTutorialContent = new();
    /// <summary>
    /// Used in two places: by the menu and by DownloadAll before the game starts. Both assign
    /// OnActionEnd anew before the args; otherwise the callback of the earlier use would run at the
    /// end.
    /// </summary>
    public BulkDownLoadContentController BulkDownLoadContent = new();
    public TitleMenuPopupController TitleMenuPopup = new();
    public ViewState TitleMenuPopup_State;
    public TermsOfUsePopupController TermsOfUsePopup = new();
    public AndroidApplicationQuitPopupController AndroidApplicationQuitPopup = new();
    public NoticePopupController NoticePopup = new();
    public GameHelpPopupController GameHelpPopup = new();
    public CacheClearContentController CacheClearContent = new();
    public InheritContentController InheritContent = new();
    public SupportPopupContentController SupportPopupContent = new();
    public InquiryConfirmPopupController InquiryConfirmPopup = new();
    public DefaultPopupContoroller MovedPopup = new();
}

/// <summary>How far the title has come.</summary>
public enum TitleTransitionEnum
{
    /// <summary>
    /// The numbers are an order, compared with &lt; and &lt;=, so a new stage needs a number that
    /// fits between its neighbours.
    /// </summary>
    FirstSplashAnim = 0,
    SecondSplashAnim = 1,
    PtgLogoAnim = 2,
    PtgLogoVoice = 3,
    MainVoice = 4,
    GameStart = 5,
    /// <summary>
    /// Lies above the other stages, so a voice or animation that ends after the starting tap cannot
    /// pull the stage back: 99 &lt;= 4 is false in the title voice's callback.
    /// </summary>
    SceneChange = 99,
}

/// <summary>
/// Plays the way from the splashes to "touch to start" while the client brings services, tables and the player's state
/// up to date, then leads the player into the game.
/// </summary>
public sealed class TitleContentController : Controller<TitleContentViewModel, TitleContentLinkerModel>
{
    private const string TITLE_ATTENTION1_FADE_IN_ANIM = "splash1_title_02";
    private const string TITLE_ATTENTION1_FADE_OUT_ANIM = "splash1_title_02_fadeout";
    private const string TITLE_ATTENTION2_FADE_IN_ANIM = "splash2_title_02";
    private const string TITLE_ATTENTION2_FADE_OUT_ANIM = "splash2_title_02_fadeout";
    private const string TITLE_LOGO_ANIM = "Title";

    private TitleContentLinkerModel _Linker = null!;
    /// <summary>
    /// -1 lies before the first stage, so a tap before the first splash has begun matches no case
    /// in TapSplash.
    /// </summary>
    private TitleTransitionEnum _TitleTransitionNum = (TitleTransitionEnum)(-1);
    /// <summary>
    /// Null until TutorialGet has answered, and TapTitle starts nothing before that. ReturnToTouch
    /// keeps it, so a second start uses the same answer.
    /// </summary>
    private TutorialContents? _TutorialApiData;
    /// <summary>
    /// Null until LoginBonusCheckPost has answered. It stays null for a player in the tutorial, for
    /// whom no request is sent; GoOnWhenReady allows for that.
    /// </summary>
    private LoginBonusCheckContents? _LoginBonusApiData;

    /// <summary>Tables and the player's state are here.</summary>
    private bool _IsInitComplete;

    /// <summary>The title picture stood before that.</summary>
    private bool _IsWaitInit;

    /// <summary>
    /// While it is set, ShowTitle and TapSplash keep the title's tap button hidden, so that the
    /// button does not appear under the open quit popup.
    /// </summary>
    private bool _IsAndroidAppQuitPopup;
    private bool _IsStartVoicePlayed;
    /// <summary>
    /// Set once the closing queue has started, so that a further call of GoOnWhenReady cannot start
    /// it twice. ReturnToTouch clears it for the next attempt.
    /// </summary>
    private bool _IsHandingOver;

    private TitleContentViewModel _ViewModel = null!;

    protected override void _Action(TitleContentViewModel viewModel, TitleContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        _Sound.Bgm = null;
        viewModel.TitleMainPrefab = _Linker.TitleAssetPath;
        _ShowForceApiLoading();
        _OSEvent.AndroidBackKey.Push(AskToQuit);
        ListenToVoices();
        // Only handed over here: loading begins when the linker's OnShowScene is invoked, by which
        // time the rest of this method should have set up taps and animation.
        _Linker.OnShowScene = Initialise;
        _ScrrenTapAction();
        _InitAnim();
        _TitleMenuAction();
    }

    private void ListenToVoices()
    {
        // The brand voice may end before or after its logo clip. If it ends at PtgLogoAnim (2),
        // the stage jumps to MainVoice (4), and the clip's later End(PtgLogoVoice) leaves it
        // there, since 4 < 3 is false.
        _Linker.BrandVoiceModel!.OnComplete = () =>
        {
            _ViewModel.TitleAnimModel!.State = AnimModel.States.Play;
            if (_TitleTransitionNum <= TitleTransitionEnum.PtgLogoVoice)
                _TitleTransitionNum = TitleTransitionEnum.MainVoice;
        };
        // From GameStart on, a tap counts as invited even if the "touch to start" picture is not
        // showing.
        _Linker.TitleVoiceModel!.OnComplete = () =>
        {
            if (_TitleTransitionNum <= TitleTransitionEnum.MainVoice)
                _TitleTransitionNum = TitleTransitionEnum.GameStart;
        };
        _Linker.StartVoiceModel!.OnComplete = () =>
        {
            _IsStartVoicePlayed = true;
            GoOnWhenReady();
        };
    }

    /// <summary>
    /// The clips report their stages partly at the start and partly at the end: the first splash
    /// when it fades in, the second once it has faded in, and the logo stages once the fade-out and
    /// the logo clip are over. A tap can set the same stages earlier.
    /// </summary>
    private void _InitAnim() => _ViewModel.TitleAnimModel = new AnimModel()
        .Add(TITLE_ATTENTION1_FADE_IN_ANIM, onStart: () =>
        {
            _ViewModel.SplashScreenTapButton_State = ViewState.Normal;
            return Begin(TitleTransitionEnum.FirstSplashAnim);
        })
        .Add(TITLE_ATTENTION1_FADE_OUT_ANIM)
        .Add(TITLE_ATTENTION2_FADE_IN_ANIM, onComplete: () => End(TitleTransitionEnum.SecondSplashAnim))
        .Add(TITLE_ATTENTION2_FADE_OUT_ANIM, onStart: () => true, onComplete: () => End(TitleTransitionEnum.PtgLogoAnim))
        .Add(TITLE_LOGO_ANIM, onStart: () =>
        {
            _Sound.Voice = _Linker.BrandVoiceModel;
            return true;
        }, onComplete: () => End(TitleTransitionEnum.PtgLogoVoice))
        .OnComplete(ShowTitle);

    /// <summary>
    /// Sets the stage without comparing, unlike End, which only raises it.
    /// </summary>
    private bool Begin(TitleTransitionEnum stage)
    {
        _TitleTransitionNum = stage;
        return true;
    }

    /// <summary>A short voice may have taken the title further already.</summary>
    private AnimModel.States End(TitleTransitionEnum stage)
    {
        if (_TitleTransitionNum < stage)
            _TitleTransitionNum = stage;
        return AnimModel.States.Play;
    }

    private void ShowTitle()
    {
        // What the player achieves is handed to the platform at home.
        Util.Achievement.AuthTitle();
        _ViewModel.TitleMainContents_State = ViewState.Normal;
        _ViewModel.SplashScreenTapButton_State = ViewState.Invisible;
        // If the quit popup is open just now, the button stays hidden; the popup's OnComplete
        // brings it back.
        _ViewModel.MainScreenTapButton_State = ViewStateUtil.IsVisible(!_IsAndroidAppQuitPopup);
        // Whichever comes second invites the player: if loading is finished, that happens here at
        // once, otherwise the flag leaves it to CompleteInitialisation.
        _IsWaitInit = !_IsInitComplete;
        if (_IsInitComplete)
            InvitePlayer();
        _Sound.Bgm = _Linker.TitleBgmModel;
        _Sound.Voice = _Linker.TitleVoiceModel;
    }

    private void InvitePlayer()
    {
        _ViewModel.TouchToStartImage_State = ViewState.Normal;
        if (MoveNotice.Take())
        {
            _ViewModel.MovedPopup.ActionArgs = new()
            {
                TitleLabel = LocalizeUtil.GetUILocalizeText("[@#エラーポップアップ_3.ゲーム内共通_多重接続タイトル]"),
                BodyLabel = LocalizeUtil.GetUILocalizeText("[@#エラーポップアップ_3.ゲーム内共通_多重接続本文]"),
            };
        }
    }

    /// <summary>Runs behind the splashes: services, then tables and the player's state side by side.</summary>
    private void Initialise()
    {
        // Stays locked until CompleteInitialisation, except where the quit popup lifts the lock so
        // that it can be answered.
        _Input.Lock = true;
        _InitGame(() =>
        {
            _ViewModel.VersionLabel = ServerVersions.GetAppVersion;
            _ViewModel.VersionLabelContents = ViewStateUtil.IsVisible(_ViewModel.VersionLabel != "");
            // CompleteInitialisation follows when both tasks have called their done. A path
            // through either of them that does not call it would leave the input locked and the
            // loading display up.
            SrvnTask.Start([UpdateTables, AskForPlayer], CompleteInitialisation);
        });
    }

    /// <summary>
    /// The text cache is renewed before done is called. InvitePlayer runs only after
    /// initialisation, so the texts it looks up come from the renewed cache.
    /// </summary>
    private void UpdateTables(Action done) => _InitMaster(() =>
    {
        LocalizeUtil.UpdateUILocalizeCache();
        done();
    });

    private void AskForPlayer(Action done)
    {
        if (!_Linker.IsSkipTitleApi)
        {
            AskForTutorial(done);
            return;
        }
        _Api(new TitleGet(), (title, _) =>
        {
            TitleController.TakeOver(title);
            _Linker.TakeOver(title);
            AskForTutorial(done);
        });
    }

    private void AskForTutorial(Action done)
    {
        // A user id of 0 counts as none: the label is then empty and its surroundings hidden.
        _ViewModel.UserIdLabel = _Linker.UserId == 0 ? "" : $"{_Linker.UserId}";
        _ViewModel.UserIdLabelContents = ViewStateUtil.IsVisible(_Linker.UserId != 0);
        _Api(new TutorialGet(), (tutorial, _) =>
        {
            _TutorialApiData = tutorial;
            done();
        });
    }

    private void CompleteInitialisation()
    {
        // Must be set before GoOnWhenReady is called below, which returns as long as it is false.
        // That call matters when the player has tapped and the start voice has ended while the
        // tables were still loading.
        _IsInitComplete = true;
        _Input.Lock = false;
        _HideApiLoading();
        if (_IsWaitInit)
            InvitePlayer();
        GoOnWhenReady();
    }

    private void _ScrrenTapAction()
    {
        _ViewModel.SplashScreenTapButton = () =>
        {
            TapSplash();
            // Puts the lock back to what loading demands, because the quit popup may have lifted
            // it in the meantime: still loading means locked, finished means open.
            _Input.Lock = !_IsInitComplete;
        };
        _ViewModel.MainScreenTapButton = TapTitle;
    }

    /// <summary>
    /// Moves the stage on by itself instead of waiting for the clip to end. During the two splashes
    /// it also skips the running clip; at PtgLogoAnim only the number changes and the logo plays
    /// on. Stages without a case, such as PtgLogoVoice, ignore the tap.
    /// </summary>
    private void TapSplash()
    {
        switch (_TitleTransitionNum)
        {
            case TitleTransitionEnum.FirstSplashAnim:
                _ViewModel.TitleAnimModel!.State = AnimModel.States.Skip;
                _TitleTransitionNum = TitleTransitionEnum.SecondSplashAnim;
                break;
            case TitleTransitionEnum.SecondSplashAnim:
                _Sound.Se = _Linker.SeModel;
                _ViewModel.TitleAnimModel!.State = AnimModel.States.Skip;
                _TitleTransitionNum = TitleTransitionEnum.PtgLogoAnim;
                break;
            case TitleTransitionEnum.PtgLogoAnim:
                _TitleTransitionNum = TitleTransitionEnum.PtgLogoVoice;
                break;
            case TitleTransitionEnum.MainVoice:
                _ViewModel.MainScreenTapButton_State = ViewStateUtil.IsVisible(!_IsAndroidAppQuitPopup);
                _ViewModel.TouchToStartImage_State = ViewState.Normal;
                break;
        }
    }

    private void TapTitle()
    {
        var isInvited = _ViewModel.TouchToStartImage_State == ViewState.Normal || _TitleTransitionNum == TitleTransitionEnum.GameStart;
        // StartGame sets this stage first of all, so a double tap sends no second login bonus
        // request and does not restart the voice.
        if (_TitleTransitionNum == TitleTransitionEnum.SceneChange)
            return;
        // Who is invited to tap need not wait for a voice. Who closed the quit popup can tap before the player's state is here.
        if (isInvited && _TutorialApiData is { } tutorial)
        {
            StartGame(tutorial);
            return;
        }
        // A tap during the title voice that could not start the game shows the picture instead.
        // The next tap then counts as invited and starts the game, provided the tutorial state has
        // arrived.
        if (_TitleTransitionNum == TitleTransitionEnum.MainVoice)
            _ViewModel.TouchToStartImage_State = ViewState.Normal;
        _Input.Lock = !_IsInitComplete;
    }

    private void StartGame(TutorialContents tutorial)
    {
        _TitleTransitionNum = TitleTransitionEnum.SceneChange;
        _ViewModel.TouchToStartImage_State = ViewState.Invisible;
        _Sound.Se = _Linker.SeModel;
        _Sound.Voice = _Linker.StartVoiceModel;
        DebugTimer.Start("[Title] Preload");
        // Nothing waits for this preload; its callback only stops the timer, and the way into the
        // game does not depend on it.
        AssetManager.LoadList(
            [R.Scenes.LoginBonus.Path, R.Scenes.Main.Path, MainController.GetScenePath((int)SceneDefine.ContentId.Mypage)], false, () => DebugTimer.End("[Title] Preload"));
        // A player in the tutorial gets no login bonus check. For them the end of the start voice
        // or of initialisation leads on.
        if (tutorial.IsTutorial)
            return;
        _Api(new LoginBonusCheckPost(), (bonuses, _) =>
        {
            Util.Date.CheckLoginBonus();
            _LoginBonusApiData = bonuses;
            GoOnWhenReady();
        });
    }

    /// <summary>Whoever comes last of start voice, initialisation and login bonus leads on.</summary>
    private void GoOnWhenReady()
    {
        // Example for a player past the tutorial: the start voice ends while the bonus request is
        // under way, so the call returns at the missing bonus data; the request's callback then
        // calls again and passes.
        if (_IsHandingOver || !_IsStartVoicePlayed || !_IsInitComplete
            || _TutorialApiData is not { } tutorial || (!tutorial.IsTutorial && _LoginBonusApiData is null))
            return;
        _IsHandingOver = true;
        _ViewModel.MainScreenTapButton_State = ViewState.Invisible;
        _LocalData.Save(LocalDataKeys.TutorialClear, !tutorial.IsTutorial);
        // A step goes on only by calling its next. If the terms are refused, next is not called,
        // so neither DownloadAll nor GameStart runs, and the next start builds a new queue.
        SrvnQueue.Start(new([ShowTerms, DownloadAll]), () => GameStart(tutorial));
    }

    private void ShowTerms(Action next)
    {
        if (!_Linker.IsTermsServiceUpdate)
        {
            next();
            return;
        }
        _ViewModel.TermsOfUsePopup.ActionArgs = new TermsOfUsePopupLinkerModel
        {
            TermsServiceType = _Linker.TermsServiceType,
            OnComplete = answer =>
            {
                if (answer == 0)
                {
                    ReturnToTouch();
                    return;
                }
                // Remembers the consent in the linker, so a player who comes back from the
                // tutorial content and taps again is not asked a second time.
                _Linker.IsTermsServiceUpdate = false;
                next();
            },
        };
    }

    /// <summary>After an account moved here, its data may follow at once.</summary>
    private void DownloadAll(Action next)
    {
        // A missing entry counts as false, so without a stored request the queue goes straight on.
        if (!_LocalData.Load(LocalDataKeys.ShowDownLoadPopup, false))
        {
            next();
            return;
        }
        if (Util.Platform.IsIos || Util.Platform.IsEditor)
            _LocalData.Save(LocalDataKeys.ShowDownLoadPopup, false);
        // The queue continues when the download content ends its action, so GameStart does not run
        // before that.
        _ViewModel.BulkDownLoadContent.OnActionEnd = next;
        _ViewModel.BulkDownLoadContent.ActionArgs = new() { IsShowDownLoadConfirmPopup = true, IsDataInherit = true };
    }

    private void GameStart(TutorialContents tutorial)
    {
        if (tutorial.IsTutorial)
        {
            // The tutorial starts only after the update of the virtual money has called back. The
            // back key handler is kept on this path, because the player may still return to "touch
            // to start".
            VirtualMoneyInfo.UpdateVirtualMoneyNum(_ => StartTutorial(tutorial));
            return;
        }
        _OSEvent.AndroidBackKey.ClearScene();
        // The pattern [_, ..] matches a list with at least one entry; null and empty lists fail.
        // One filled list is enough: no login bonus but one introduction id still opens the
        // LoginBonus scene, while two empty lists lead to Main.
        if (_LoginBonusApiData is { MstLoginBonusIds: [_, ..] } or { MstIntroductionId: [_, ..] })
        {
            _ChangeScene(R.Scenes.LoginBonus, new LoginBonusLinkerModel
            {
                LoginBonusIds = _LoginBonusApiData.MstLoginBonusIds,
                IntroductionIds = _LoginBonusApiData.MstIntroductionId,
            });
            return;
        }
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene { scene = nameof(SceneDefine.ContentId.Mypage) });
        _ChangeScene(R.Scenes.Main, new MainLinker { ContentId = (int)SceneDefine.ContentId.Mypage });
    }

    private void StartTutorial(TutorialContents tutorial)
    {
        // Set before the args, so that it is in place once they set the content going. The content
        // ends its action when the player cancels the download offered before the choice of route.
        _ViewModel.TitleTutorialContent.OnActionEnd = ReturnToTouch;
        _ViewModel.TitleTutorialContent.ActionArgs = new TitleTutorialContentLinkerModel
        {
            TutorialProgess = (TutorialProgressType)tutorial.TutorialProgress,
            AdvName = tutorial.AdvName,
            Gender = tutorial.Gender,
        };
    }

    /// <summary>Back at "touch to start": the next tap begins anew, with a fresh login bonus.</summary>
    private void ReturnToTouch()
    {
        (_IsStartVoicePlayed, _IsHandingOver, _LoginBonusApiData) = (false, false, null);
        // Lowers the stage from SceneChange again; without this, TapTitle would ignore further
        // taps.
        _TitleTransitionNum = TitleTransitionEnum.GameStart;
        _ViewModel.MainScreenTapButton_State = ViewState.Normal;
        _ViewModel.TouchToStartImage_State = ViewState.Normal;
    }

    private void AskToQuit()
    {
        _ViewModel.AndroidApplicationQuitPopup.ActionArgs = new()
        {
            OnShow = () =>
            {
                _IsAndroidAppQuitPopup = true;
                _ViewModel.MainScreenTapButton_State = ViewState.Invisible;
                // The popup can open while loading holds the lock; without lifting it the player
                // could not answer.
                _Input.Lock = false;
            },
            OnComplete = answer =>
            {
                if (answer == 1)
                {
                    App.Quit();
                    return;
                }
                _IsAndroidAppQuitPopup = false;
                _ViewModel.MainScreenTapButton_State = ViewState.Normal;
                // Leaves the input open even if loading still runs; the next tap on splash or
                // title sets the lock anew from _IsInitComplete.
                _Input.Lock = false;
            },
        };
    }

    private void _TitleMenuAction() => _ViewModel.TitleMenuButton = () =>
    {
        // Keeps a tap beside the menu from starting the game. The button comes back in the menu's
        // OnComplete, not when the menu is merely hidden by HideMenu.
        _ViewModel.MainScreenTapButton_State = ViewState.Invisible;
        _ViewModel.TitleMenuPopup.ActionArgs = new TitleMenuPopupLinkerModel
        {
            ShowNoticePopupAction = () => _ViewModel.NoticePopup.ActionArgs = new(),
            SupportPopupContentAction = ShowSupport,
            ShowInheritPopupAction = ShowInheritance,
            CacheClearContentAction = ShowCacheClear,
            BulkDownLoadContentAction = ShowBulkDownload,
            OnComplete = _ => _ViewModel.MainScreenTapButton_State = ViewState.Normal,
        };
    };

    private void ShowSupport()
    {
        _ViewModel.SupportPopupContent.OnActionEnd = ShowMenu;
        _ViewModel.SupportPopupContent.ActionArgs = new()
        {
            IsTitleScene = true,
            OnShowAction = HideMenu,
            ShowGameHelpPopup = help => _ViewModel.GameHelpPopup.ActionArgs = help,
            ShowInquiryConfirmPopup = inquiry => _ViewModel.InquiryConfirmPopup.ActionArgs = inquiry,
        };
    }

    /// <summary>
    /// Asks the server first whether the player is still in the tutorial, since the content needs
    /// the answer in its args. The menu stays visible until the answer is here.
    /// </summary>
    private void ShowInheritance() => _Api(new DataInheritIsTutorialGet(), (answer, _) =>
    {
        HideMenu();
        _ViewModel.InheritContent.ActionArgs = new()
        {
            ContentId = SceneDefine.ContentId.Title,
            IsTutorial = answer.IsTutorial,
            ShowInquiryPoopupActtion = inquiry => _ViewModel.InquiryConfirmPopup.ActionArgs = inquiry,
            OnClosePopup = _ => ShowMenu(),
        };
    });

    private void ShowBulkDownload()
    {
        _ViewModel.BulkDownLoadContent.OnActionEnd = ShowMenu;
        _ViewModel.BulkDownLoadContent.ActionArgs = new() { IsShowDownLoadConfirmPopup = true, OnShowAction = HideMenu };
    }

    private void ShowCacheClear()
    {
        _ViewModel.CacheClearContent.OnActionEnd = ShowMenu;
        _ViewModel.CacheClearContent.ActionArgs = new() { OnShowAction = HideMenu };
    }

    /// <summary>
    /// Only changes the visibility. The menu popup keeps its args and callbacks while another
    /// content covers for it, so it need not be set up again.
    /// </summary>
    private void ShowMenu() => _ViewModel.TitleMenuPopup_State = ViewState.Normal;

    private void HideMenu() => _ViewModel.TitleMenuPopup_State = ViewState.Invisible;
}
