/*
 * Runs one story from its linker to its end. Each _Action resets the flags, builds the AdvModel
 * with its words, flags, arguments and callbacks, and wires the menu; then the model calls back
 * into Start, SavePage and Complete, while buttons and script commands reach the other methods.
 * _isAuto holds the mode that is switched on and _story.IsAuto whether pages turn right now, so
 * popups clear only the latter and GoOn copies the former back. _isForceAuto marks a passage that
 * reads itself, during which neither mode nor page is stored. The view clears the scene once per
 * story, on IsInit.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Screens.Title.Registration;
using Clubroom.Client.Story.Commands;
using RvAppBase.Adv;
using static Define.Story;
using static Define.TutorialDefine;

namespace Clubroom.Client.Story;

public sealed class AdvBaseViewModel : ViewModelBase
{
    /// <summary>A new story begins: what the last one has left on the scene is to go.</summary>
    public bool IsInit;

    public AdvModel? AdvRoot;
    public ViewState ScreenButton_ViewState;

    /// <summary>Takes taps anywhere on the screen.</summary>
    public TapAction? ScreenButton;

    public ViewState AdvRoot_State;

    /// <summary>Lies over the screen while messages and menu are hidden.</summary>
    public ViewState GuiPanel_ViewState = ViewState.Invisible;

    public AnimModel? GuiAnimation;
    public ViewState AutoCancelButton_ViewState;
    public TapAction? AutoCancelButton;
    public ViewState AutoAdvEffect_State;
    public AnimModel? AutoAdvEffectAnim;
    public ViewState MenuContent_ViewState;
    public ViewState MenuButtonContent_ViewState = ViewState.Invisible;
    public RvbToggleViewModel MenuToggleButton = new();
    public TapAction? MenuButtonSkip;
    public RvbToggleViewModel MenuButtonAuto = new();
    public ViewState MenuButtonAuto_State;
    public TapAction? MenuButtonLog;
    public ViewState MenuButtonLog_State;
    public TapAction? MenuButtonHidden;
    public ViewState MenuButtonHidden_State;
    public RvbToggleViewModel MenuButtonFavorite = new();
    public ViewState MenuButtonFavorite_State;
    public TapAction? MenuButtonSetting;
    public ViewState MenuButtonSetting_State;
    public AnimModel? MenuContentAnimation;
    [Optional]
    public ViewState TopBand_State, BottomBand_State;
    /// <summary>
    /// The popups from here on are opened by giving them new ActionArgs, which carry the callbacks
    /// for the player's answer.
    /// </summary>
    public SkipStoryPopupContentController SkipStoryPopupContent = new();
    public LogStoryPopupContentController LogStoryPopupContent = new();
    public PlayerInfoRegistContentController PlayerInfoRegistContent = new();
    public MovieInterruptionController MovieInterruptionPopup = new();
}

/// <summary>
/// Has a story played: gives the player of stories its script, its words and what its commands ask for, and answers the
/// menu. It remembers the page, so that a story that was left can be gone on with.
/// </summary>
public sealed class AdvBaseController : Controller<AdvBaseViewModel, AdvBaseLinker>
{
    /// <summary>
    /// Holds one entry for each push under a key, so a key pushed twice is listed twice and each
    /// Pop is matched by one Remove.
    /// </summary>
    private readonly List<string> _backKeys = [];
    private AdvBaseViewModel _ViewModel = null!;
    private AdvBaseLinker _Linker = null!;
    private AdvModel _story = null!;
    /// <summary>
    /// Kept for the length of one story, so that a second request for the names finds the same
    /// object again; _Action sets it back to null.
    /// </summary>
    private PlayerInfoRegistContentLinkerModel? _registration;

    /// <summary>The player wants pages to turn by themselves.</summary>
    private bool _isAuto;

    /// <summary>
    /// While this is set, ChangeAutoMode doesn't store the mode, SavePage doesn't save and Skip
    /// lets pages go on turning. SetAutoMode and UnAutoMode must change it before they call
    /// SetAuto, which depends on it.
    /// </summary>
    private bool _isForceAuto;
    /// <summary>
    /// Becomes true only when the fade-out has ended and false only when the fade-in has, so it
    /// tells what a tap means and not which animation is running.
    /// </summary>
    private bool _isHidden;
    private bool _isComplete;
    /// <summary>
    /// Set when a story of the tutorial is skipped, so that Complete doesn't also report it as
    /// finished.
    /// </summary>
    private bool _isSkipAdv;

    /// <summary>The player has wanted to skip the story, whatever came of it.</summary>
    private bool _isShowSkipPopup;

    /// <summary>
    /// Unlike _isShowSkipPopup this is cleared on cancel. SetAndroidBack reads it to close the
    /// popup when something else takes the back key.
    /// </summary>
    private bool _isSkipPopupOpen;

    private bool IsShortPrologue => _Linker is { StoryType: (int)StoryType.Tutorial, AdvId: PROLOGUE_SKIP_ADV };

    protected override void _Action(AdvBaseViewModel viewModel, AdvBaseLinker? args)
    {
        (_ViewModel, _Linker, _registration) = (viewModel, args!, null);
        _isForceAuto = _isHidden = _isComplete = _isSkipAdv = _isShowSkipPopup = _isSkipPopupOpen = false;
        // Stories of the tutorial start with auto mode off, whatever is stored; the others start
        // as the player last left it.
        _isAuto = _Linker.StoryType != (int)StoryType.Tutorial && _LocalData.Load(LocalDataKeys.AdvAutoMode, false);
        _ViewModel.IsInit = true;
        // Until the story can be seen, the back key waits.
        SetAndroidBack(null, AdvDefine.ADV_BACK_KEY_LABEL);
        // Has to come before PrepareMenu, whose buttons work on _story.
        PrepareStory();
        PrepareMenu();
    }

    private void PrepareStory()
    {
        // A written script is played only if both flags are set. Otherwise the script is found by
        // story type and AdvId; StoryId plays no part in it.
        _story = _Linker is { IsDebugMode: true, IsScriptMode: true }
            ? AdvModel.OfScript(_Linker.ScriptText)
            : (AdvModel)Rpath.ScenarioScript(_Linker.StoryType, _Linker.AdvId);
        _story.IsAuto = _isAuto;
        // The delegate takes an int and a float, so this hands out the overload with two
        // parameters. The call below it is the other overload, which loads the stored speeds.
        _Linker.ExecuteAdvTextSetting = SetReadingSpeed;
        SetReadingSpeed();
        _story.ReplaceKeywords[AdvDefine.ADV_LAST_NAME] = WordOf(_Linker.LastName);
        // The marks are escaped before GetAdvName sees the name. EndRegistration repeats this step
        // when the name changes, so the two must stay alike.
        _story.ReplaceKeywords[AdvDefine.ADV_FIRST_NAME] = StoryUtil.GetAdvName(WordOf(_Linker.FirstName));
        _story.ReplaceKeywords[AdvDefine.ADV_KANA_FIRST_NAME] = WordOf(_Linker.KanaFirstName);
        _story.FlagKeywords.AddRange(FlagsOf(_Linker));
        if (_Linker.IsTrialReading)
            _story.FlagKeywords.Add(AdvDefine.ADV_TRIAL_READING);
        if (_Linker.Restart || IsTutorialInterrupted())
        {
            // Page and flags are restored together, because the flags hold the choices that led to
            // that page. With nothing stored the story starts at page 1 without extra flags, as
            // empty entries are dropped.
            _story.StartPageNum = _LocalData.Load(LocalDataKeys.AdvRestartPage, 1);
            _story.FlagKeywords.AddRange((_LocalData.Load(LocalDataKeys.AdvRestartFlags, "") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries));
        }
        // Must follow the restoring of the page, since AddArguments compares StartPageNum with
        // PAGE_AFTER_REGISTRATION to decide whether names are still to be asked for.
        AddArguments();
        (_story.OnStart, _story.OnNextPage, _story.OnComplete) = (Start, SavePage, Complete);
        // Handed to the view model last, when words, flags, arguments and callbacks are all in
        // place.
        _ViewModel.AdvRoot = _story;
    }

    /// <summary>Whoever closed the game in a story of the tutorial goes on there without being asked.</summary>
    private bool IsTutorialInterrupted() => _Linker is { IsTutorial: true, IsSave: true } && _LocalData.Load(LocalDataKeys.AdvRestartPage, 0) > 0
        && (_LocalData.Load(LocalDataKeys.AdvRestartStoryType, 0), _LocalData.Load(LocalDataKeys.AdvRestartStoryId, 0)) == (_Linker.StoryType, _Linker.StoryId);

    private void AddArguments()
    {
        // The key is the bare type name, without the enclosing class:
        // MainTitleCommand.ScenarioTitleInfo lies under "ScenarioTitleInfo". Renaming a record
        // changes its key, and a second record of the same name would replace the first.
        void Add(object record) => _story.Arguments[record.GetType().Name] = record;

        var (title, isAutoMode) = (StoryUtil.StoryTitle(_Linker.StoryType, _Linker.StoryId), _isAuto);
        Add(new AndroidBackData { SetAndroidBack = SetAndroidBack, DeleteAndroidBack = DeleteAndroidBack });
        Add(new MainTitleCommand.ScenarioTitleInfo(_Linker.StoryType, title.Title, title.SubTitle, () => ShowScreenButton(false), () => ShowScreenButton(true)));
        Add(StoryUtil.ScenarioInfo(_Linker.StoryType, _Linker.StoryId));
        Add(new ScenarioVoicePlayCommand.ScenarioVoiceInfo(_Linker.IsVoiceDownload, _Linker.StoryType, _Linker.AdvId));
        // Both actions share the local isAutoMode: the first stores whether pages were turning and
        // stops them, the second puts that back. _isAuto stays untouched. If the first hasn't run,
        // the second uses the mode the story began with.
        Add(new HighTouchInfo(
            () =>
            {
                (isAutoMode, _story.IsAuto) = (_story.IsAuto, false);
                ShowScreenButton(false);
            },
            () =>
            {
                _story.IsAuto = isAutoMode;
                ShowScreenButton(true);
            }));
        Add(new CharacterNameCommand.CharacterMasterInfo(MasterUtil.GetTable<MstCharacters>()));
        // Names are asked for only in the tutorial and only if the story starts before the page
        // that follows registration, so whoever goes on after it isn't asked again.
        Add(new SelfIntroductionCommand.SelfIntroductionData(_Linker.IsTutorial && _story.StartPageNum < PAGE_AFTER_REGISTRATION, Register, TurnPage));
        Add(new MovieCommand.MovieCommandData(AskToEndMovie));
        Add(new ForceAutoInfo(SetAutoMode, UnAutoMode));
    }

    private void PrepareMenu()
    {
        _ViewModel.ScreenButton_ViewState = _ViewModel.AutoAdvEffect_State = _ViewModel.MenuContent_ViewState = _ViewModel.MenuButtonContent_ViewState = ViewState.Invisible;
        // The prologue's short script shows its bands from the beginning. For other stories they
        // wait for Start, which shows them together with the menu.
        _ViewModel.TopBand_State = _ViewModel.BottomBand_State = ViewStateUtil.IsVisible(_Linker.AdvId == PROLOGUE_SKIP_ADV);
        _ViewModel.GuiPanel_ViewState = ViewState.Invisible;
        _ViewModel.AutoCancelButton_ViewState = ViewStateUtil.IsVisible(_isAuto);
        _ViewModel.MenuButtonFavorite_State = ViewStateUtil.IsVisible(!_Linker.IsTrialReading && _Linker is not { IsTutorial: true, StoryId: 1 });
        (_ViewModel.MenuToggleButton.Init, _ViewModel.MenuButtonAuto.Init, _ViewModel.MenuButtonFavorite.Init) = (false, _isAuto, _Linker.IsFavorite);

        _ViewModel.ScreenButton = TapScreen;
        _ViewModel.MenuToggleButton.OnValueChange = OpenMenu;
        _ViewModel.MenuButtonSkip = Skip;
        _ViewModel.MenuButtonAuto.OnValueChange = ChangeAutoMode;
        _ViewModel.AutoCancelButton = () => SetAuto(false);
        _ViewModel.MenuButtonLog = OpenLog;
        _ViewModel.MenuButtonHidden = HideInterface;
        // The new value of the toggle is ignored; FavoriteAction gets only how to hide and show
        // the screen button, and whether the passage reads itself.
        _ViewModel.MenuButtonFavorite.OnValueChange = _ =>
        {
            InputInterfaceBase.LockForNow();
            _Linker.FavoriteAction?.Invoke(() => ShowScreenButton(false), () => ShowScreenButton(true), _isForceAuto);
        };
        _ViewModel.MenuButtonSetting = () =>
        {
            Interrupt();
            _Linker.OpenSettingPopup?.Invoke(GoOn);
        };
    }

    private void Start()
    {
        // These values tell a later start which story was left. IsTutorialInterrupted compares
        // type and id with them, so they must be written before a page is of any use.
        if (_Linker.IsSave)
        {
            // Nobody asks for it in the tutorial, which goes on by itself.
            _LocalData.Save(LocalDataKeys.AdvIsRestart, !_Linker.IsTutorial);
            _LocalData.Save(LocalDataKeys.AdvRestartStoryType, _Linker.StoryType);
            _LocalData.Save(LocalDataKeys.AdvRestartStoryId, _Linker.StoryId);
            _LocalData.Save(LocalDataKeys.AdvRestartIsVoice, _Linker.IsVoiceDownload);
        }
        _Linker.OnAdvStart?.Invoke();
        _ViewModel.ScreenButton_ViewState = ViewState.Normal;
        if (!_Linker.IsHideMenu)
            _ViewModel.MenuContent_ViewState = _ViewModel.TopBand_State = _ViewModel.BottomBand_State = ViewState.Normal;
        // Takes away the empty entry that _Action pushed under the same key, then pushes the real
        // one. A story without a menu can't be skipped by the back key either, so it gets null
        // again.
        DeleteAndroidBack(AdvDefine.ADV_BACK_KEY_LABEL);
        SetAndroidBack(_Linker.IsHideMenu ? null : Skip, AdvDefine.ADV_BACK_KEY_LABEL);
    }

    /// <summary>Remembers the page, with the choices that lead to it. Pages that are passed by have been remembered already.</summary>
    private void SavePage(int page)
    {
        // Pages of a passage that reads itself aren't stored one by one; UnAutoMode saves the page
        // reached once the passage is over.
        if (!_Linker.IsSave || _isForceAuto || page < _story.StartPageNum)
            return;
        _LocalData.Save(LocalDataKeys.AdvRestartPage, page);
        // Flags for gender and name are left out because PrepareStory works them out afresh. With
        // Man, Named and A as keywords and B chosen, "A,B" is stored. Except also drops
        // duplicates.
        _LocalData.Save(LocalDataKeys.AdvRestartFlags, string.Join(',', _story.FlagKeywords.Concat(_story.ChosenFlags).Except(FlagsOf(_Linker))));
    }

    private void Complete()
    {
        _story.IsAuto = false;
        // Pages are stopped on each call, but the rest happens once: a second call must not report
        // the end or pop the back key again.
        if (_isComplete)
            return;
        _isComplete = true;
        _ViewModel.ScreenButton_ViewState = ViewState.Invisible;
        _story.DisposeInstanceManager();
        DeleteAndroidBack(AdvDefine.ADV_BACK_KEY_LABEL);
        _Input.Lock = true;
        if (_Linker.IsTutorial && !_isSkipAdv)
            TrackPrologue(isSkip: false, isFinish: true);
        // Passes _isAuto, since _story.IsAuto has just been cleared and would always say false.
        _Linker.OnAdvComplete?.Invoke(_isAuto);
    }

    private void TapScreen()
    {
        if (!_isHidden)
        {
            // The next page may lock it again, to let choices appear.
            _Input.Lock = false;
            _story.Next();
            return;
        }
        // With the interface hidden, a tap only brings it back and doesn't turn the page.
        ShowInterface();
    }

    private void ShowInterface()
    {
        // A further tap during the fade-in comes here again; the key is then no longer listed, so
        // nothing more is popped.
        DeleteAndroidBack(nameof(HideInterface));
        _ViewModel.GuiAnimation = new AnimModel().Add(AdvDefine.ADV_GUI_IN).OnComplete(() =>
        {
            _ViewModel.GuiPanel_ViewState = ViewState.Invisible;
            _isHidden = false;
            _story.IsAuto = _isAuto;
        });
    }

    private void HideInterface()
    {
        // Only the model is stopped. _isAuto keeps the mode, and ShowInterface restores it when
        // the fade-in has ended.
        _story.IsAuto = false;
        _ViewModel.GuiAnimation = new AnimModel().Add(AdvDefine.ADV_GUI_OUT).OnComplete(() =>
        {
            _ViewModel.GuiPanel_ViewState = ViewState.Normal;
            _isHidden = true;
            SetAndroidBack(ShowInterface, nameof(HideInterface));
        });
    }

    private void OpenMenu(bool isOpen)
    {
        // Opening the menu really ends auto mode, and ChangeAutoMode stores that; closing the menu
        // doesn't bring it back. In a passage that reads itself the mode is left alone.
        if (isOpen && !_isForceAuto)
            SetAuto(false);
        InputInterfaceBase.LockForNow();
        if (isOpen)
            _ViewModel.MenuButtonContent_ViewState = ViewState.Normal;
        // One clip serves both ways and runs backwards on closing. The buttons are therefore shown
        // before it starts on opening, but hidden only after it ends on closing.
        _ViewModel.MenuContentAnimation = new AnimModel().Add(AdvDefine.ADV_MENU_IN, timeScale: isOpen ? 1 : -1)
            .OnComplete(() => _ViewModel.MenuButtonContent_ViewState = ViewStateUtil.IsVisible(isOpen));
    }

    private void ChangeAutoMode(bool isOn)
    {
        // Only switching on resets the menu's toggle. If switching off did so too, OpenMenu, which
        // calls SetAuto(false), would undo its own opening.
        if (isOn && !_isForceAuto)
            _ViewModel.MenuToggleButton.IsOn = false;
        _isAuto = isOn;
        // In a passage that reads itself the player gets no button to cancel, and the stored mode
        // is left as it was, so that UnAutoMode can load it afterwards.
        _ViewModel.AutoCancelButton_ViewState = ViewStateUtil.IsVisible(isOn && !_isForceAuto);
        if (!_isForceAuto)
            _LocalData.Save(LocalDataKeys.AdvAutoMode, isOn);
        _story.IsAuto = isOn;
    }

    /// <summary>Switches auto mode as if the player had done it.</summary>
    private void SetAuto(bool isOn)
    {
        // Sets what the toggle shows; the change itself is made by the direct call that follows.
        _ViewModel.MenuButtonAuto.Init = isOn;
        ChangeAutoMode(isOn);
    }

    private void Skip()
    {
        ShowScreenButton(false);
        // A passage that reads itself goes on behind the popup. For that reason cancelling doesn't
        // call GoOn there, and the screen button stays hidden until UnAutoMode shows it.
        if (!_isForceAuto)
            _story.IsAuto = false;
        _isShowSkipPopup = _isSkipPopupOpen = true;
        _ViewModel.SkipStoryPopupContent.ActionArgs = new()
        {
            OnSkipStory = SkipStory,
            OnSkipCancel = () =>
            {
                _isSkipPopupOpen = false;
                if (!_isForceAuto)
                    GoOn();
            },
        };
    }

    private void SkipStory()
    {
        KpiEvents.Send("story_skip", () => new Kpi.StorySkip
        {
            story_type = _Linker.StoryType,
            story_id = _Linker.StoryId,
            play_situation = (int)_Linker.PlaySituation,
        });
        // Outside the tutorial the story just ends. In the tutorial the progress is fetched first:
        // GachaResult, GachaPriorityConfirm and NormalRoot lead to the short prologue, any other
        // progress ends the story.
        if (!_Linker.IsTutorial)
        {
            _story.End();
            return;
        }
        _Api(new TutorialGet(), (tutorial, _) =>
        {
            TrackPrologue(isSkip: true, isFinish: false);
            _isSkipAdv = true;
            if ((TutorialProgressType)tutorial.TutorialProgress is TutorialProgressType.GachaResult or TutorialProgressType.GachaPriorityConfirm or TutorialProgressType.NormalRoot)
                PlayShortPrologue();
            else
                _story.End();
        });
    }

    /// <summary>Who skips the first story still has to say who they are.</summary>
    private void PlayShortPrologue() => _ChangeScene(R.Scenes.Adv, new AdvLinker
    {
        AdvId = PROLOGUE_SKIP_ADV,
        StoryType = (int)StoryType.Main,
        StoryId = 2,
        IsTutorial = _Linker.IsTutorial,
        TutorialRoot = _Linker.TutorialRoot,
        IsVoiceDownload = true,
        IsHideMenu = true,
        NextSceneData = _Linker.NextSceneData,
    });

    private void OpenLog()
    {
        // Stops the pages until the log is closed, when GoOn resumes them. A story without a log
        // gives an empty list.
        Interrupt();
        _ViewModel.LogStoryPopupContent.ActionArgs = new() { AdvLogModels = [.. _story.GetLogModel() ?? []], OnPopupClose = GoOn };
    }

    /// <summary>Nothing goes on while a popup is open.</summary>
    private void Interrupt()
    {
        ShowScreenButton(false);
        _story.IsAuto = false;
    }

    private void GoOn()
    {
        ShowScreenButton(true);
        _story.IsAuto = _isAuto;
    }

    private void ShowScreenButton(bool isShown)
    {
        // Once the story is complete the button stays hidden, even if a popup or command that
        // closes late asks for it.
        _ViewModel.ScreenButton_ViewState = ViewStateUtil.IsVisible(isShown && !_isComplete);
        ViewMono.RefreshAll();
    }

    private void TurnPage()
    {
        // In auto mode the page turns by itself, and a call to Next would turn it twice.
        if (!_story.IsAuto)
            _story.Next();
    }

    /// <summary>Asks new players for their names where the students do.</summary>
    private void Register(Action onComplete)
    {
        // Reading stops until the form is answered. Then EndRegistration puts the new name and
        // flags into the story before the command is told that it can finish.
        Interrupt();
        _registration ??= new() { AdvName = _Linker.FirstName, Gender = _Linker.Gender };
        _registration.OnComplete = () =>
        {
            EndRegistration(_registration);
            onComplete();
        };
        _ViewModel.PlayerInfoRegistContent.ActionArgs = _registration;
    }

    private void EndRegistration(PlayerInfoRegistContentLinkerModel player)
    {
        _ViewModel.MenuContent_ViewState = ViewStateUtil.IsVisible(!_Linker.IsHideMenu && !IsShortPrologue);
        GoOn();
        // The old flags must go before the linker changes, as FlagsOf reads them from it. A player
        // with gender 0 who enters 1 loses Man and gains Women; leaving Man in would let pages for
        // both match.
        Array.ForEach(FlagsOf(_Linker), flag => _story.FlagKeywords.Remove(flag));
        (_Linker.FirstName, _Linker.Gender) = (player.AdvName, player.Gender);
        _story.FlagKeywords.AddRange(FlagsOf(_Linker));
        _story.ReplaceKeywords[AdvDefine.ADV_FIRST_NAME] = StoryUtil.GetAdvName(WordOf(_Linker.FirstName));
        if (IsShortPrologue)
            _Api(new TutorialPrologueSkipPost(), (_, _) => VirtualMoneyInfo.UpdateVirtualMoneyNum());
        // Comes after GoOn, which has restored _story.IsAuto, so TurnPage can tell whether the
        // page needs turning by hand.
        TurnPage();
    }

    /// <summary>
    /// Only the answer 1 ends the movie; any other lets it go on.
    /// </summary>
    private void AskToEndMovie(Action goOn, Action end) =>
        _ViewModel.MovieInterruptionPopup.ActionArgs = new() { OnComplete = answer => (answer == 1 ? end : goOn)() };

    private void SetAutoMode(int characterFeedSpeed, float autoModeWaitTime)
    {
        // The effect starts only when the passage begins. A further call within it changes the
        // speed without playing the effect again.
        if (!_isForceAuto)
        {
            _ViewModel.AutoAdvEffect_State = ViewState.Normal;
            _ViewModel.AutoAdvEffectAnim = new AnimModel().Add("auto_adv_start");
        }
        // Must be set before SetAuto(true) below, or ChangeAutoMode would store auto mode as the
        // player's own choice and show the cancel button.
        _isForceAuto = true;
        SetReadingSpeed(characterFeedSpeed, autoModeWaitTime);
        SetMenuState(ViewState.Disable);
        ShowScreenButton(false);
        SetAuto(true);
    }

    private void UnAutoMode(int currentPage)
    {
        // Cleared first, because SetAuto and SavePage below are to work as usual again: both would
        // otherwise leave storage untouched.
        _isForceAuto = false;
        SetReadingSpeed();
        SetMenuState(ViewState.Normal);
        ShowScreenButton(true);
        // Who has wanted to skip meanwhile doesn't want to wait for pages.
        var isAuto = !_isShowSkipPopup && _LocalData.Load(LocalDataKeys.AdvAutoMode, false);
        _ViewModel.AutoAdvEffectAnim = new AnimModel().Add("auto_adv_end").OnComplete(() => _ViewModel.AutoAdvEffect_State = ViewState.Invisible);
        // This also stores the mode. If auto mode was stored as on but the skip popup was opened
        // at any time in this story, it is switched off here and stored as off.
        SetAuto(isAuto);
        SavePage(currentPage);
    }

    /// <summary>
    /// Log, hiding, settings and auto mode are switched together; skipping and the favourite mark
    /// stay as they are, so a passage that reads itself can still be skipped.
    /// </summary>
    private void SetMenuState(ViewState state) =>
        _ViewModel.MenuButtonLog_State = _ViewModel.MenuButtonHidden_State = _ViewModel.MenuButtonSetting_State = _ViewModel.MenuButtonAuto_State = state;

    /// <summary>Reads as fast as the player has set it.</summary>
    private void SetReadingSpeed() => SetReadingSpeed(
        _LocalData.Load(LocalDataKeys.CharacterFeedSpeed, AdvDefine.DEFULT_CHARACTER_FEED_SPEED),
        _LocalData.Load(LocalDataKeys.AutoModeWaitTime, AdvDefine.DEFULT_AUTO_MODE_WAIT_TIME));

    private void SetReadingSpeed(int characterFeedSpeed, float autoModeWaitTime) =>
        (_story.CharacterFeedSpeed, _story.AutoModeWaitTime) = (characterFeedSpeed, autoModeWaitTime);

    private void SetAndroidBack(Action? action, string key)
    {
        _backKeys.Add(key);
        _OSEvent.AndroidBackKey.Push(action, key);
        // Whatever takes the back key while the skip popup is open closes that popup, so that the
        // two don't compete for the key.
        if (_isSkipPopupOpen)
            _ViewModel.SkipStoryPopupContent.ActionArgs = new() { IsClosed = true };
    }

    /// <summary>A command that was passed by has not taken the back key, and must not give away another's.</summary>
    private void DeleteAndroidBack(string key)
    {
        if (_backKeys.Remove(key))
            _OSEvent.AndroidBackKey.Pop(key);
    }

    private void TrackPrologue(bool isSkip, bool isFinish) =>
        TutorialSteps.Track(global::Analytics.TutorialProgressEventModel.GetPrologueProgressType(_Linker.StoryType, _Linker.AdvId, isSkip, isFinish));

    /// <summary>What stories know about the player beside the name.</summary>
    private static string[] FlagsOf(AdvStory story) =>
        [story.Gender != 0 ? AdvDefine.ADV_WOMEN : AdvDefine.ADV_MAN, story.FirstName == "" ? AdvDefine.ADV_NO_NAME : AdvDefine.ADV_NAMED];

    /// <summary>Players choose their names freely, also with characters that are marks in what is said.</summary>
    private static string WordOf(string name) => string.Concat(name.Select(letter => letter switch
    {
        '[' or ']' or ':' or '\\' => $"\\{letter}",
        '<' => "＜",
        _ => letter.ToString(),
    }));
}

/// <summary>Clears the scene when a new story begins.</summary>
public sealed class AdvBaseView : ViewBase<AdvBaseViewModel>
{
    /// <summary>
    /// May be missing; the fields are then refreshed but nothing is cleared.
    /// </summary>
    private readonly AdvInitBehaviour? _AdvInitBehaviour;

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { IsInit: true } model)
            return;
        // Lowered before the work is done, so that later changes to the view model don't clear the
        // scene in the middle of the story.
        model.IsInit = false;
        RefreshFieldData();
        _AdvInitBehaviour?.Exec();
    }
}
