using Clubroom.Client.Play;
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Recovery;
using Clubroom.Client.Screens.Stages;
using static Define.Stage;
using static Define.TutorialDefine;

namespace Clubroom.Client.Screens.Formation;

/// <summary>What the popup is opened with by the content around it, which has the popups that it asks for.</summary>
public sealed class PreparationPopupLinkerModel : PopupLinkerModelBase
{
    public PreparationApiData? ApiData;
    public StageType StageType;
    public int MstId;

    /// <summary>0 for the main story.</summary>
    public int EventId;

    /// <summary>All cards of the player, if they are known.</summary>
    public CardDetail[] Cards = [];

    public Action<HeaderLinker>? UpdateHeader;
    public Action<FormationChangePopupLinker>? ShowFormationChangePopup;
    public Action<FormationSettingChangePopupLinker>? ShowFormationSettingPopup;
    public Action<UnisonSkillPopupLinker>? ShowUnisonSkillPopup;
    public Action<PracticeDetailPopupLinkerModel>? ShowPracticeDetailPopup;
    public Action<ConcertDetailPopupLinkerModel>? ShowConcertDetailPopup;

    /// <summary>Told the result as soon as the popup begins to close.</summary>
    public Action<int>? OnHideBefore;

    public bool IsTutorial;
    public TutorialRoot TutorialRoot;

    // What only events have.
    public TicketEventData? TicketEventData;
    public int StageElement;
    public bool IsScenarioMode;

    /// <summary>How many seconds a concert had left, and when that was, in seconds since the program's start.</summary>
    public int EventConcertServerTime, EventConcertClinetTime;

    /// <summary>Whoever has opened this plays the concert, in the scene where it stands.</summary>
    public bool PlaysElsewhere;
    public bool IsParcticeToConcert;
    public Action<EventConcertLinkerModel>? PlayConcert;
    public Action<ulong>? OnExpired;
    public Action<EventConcertRetireLinkerModel>? ShowConcertRetirePopup;
    public Action<EventPointBoostItemUsePopupLinkerModel>? ShowUsePointBoostItemPopup;
    public Action<EventBoostItemUseConfirmPopupLinkerModel>? ShowConfirmPointBoostItemPopup;
    public Action<EventMotivationCheckPopupLinkerModel>? ShowConfirmMotivationPopup;
    public Action<EventPointDetailPopupLinkerModel>? ShowEventPointDetailPopup;
}

public sealed class PreparationPopupViewModel : PopupViewModelBase
{
    public SoundViewModel Voice = new();
    public PreparationTitleContentViewModel TitleContent = new();
    public HeaderUserStatusController BlueBackContent = new();
    public PreparationThumbnailContentController ThumbnailContent = new();

    public RvbPagerViewModel<PreparationFormationViewModel> FormationPager = new();
    public AnimModel? PagerSEAnim;
    public ViewState TeamAlignmentIcon01, TeamAlignmentIcon02, TeamAlignmentIcon03;
    public string TeamNameLabel = "";
    public TapAction? TeamNameChangeButton;
    public TapAction? FormationButton;
    public TapAction? AutoFormationButton;
    public TapAction? SettingButton;
    public ViewState SettingButton_State;

    /// <summary>Points to the setting, as long as the player hasn't read of it.</summary>
    public ViewState SettingNoticeImage_State = ViewState.Invisible;

    public TapAction? UnisonSkillButton;
    public PreparationActiveUnionSkillContentViewModel ActiveUnisonSkillContent01 = new(), ActiveUnisonSkillContent02 = new();
    public ViewState ActiveUnisonSkillContent01_State = ViewState.Invisible, ActiveUnisonSkillContent02_State = ViewState.Invisible;
    public ViewState NoActiveUnisonSkillContent_State = ViewState.Invisible;
    public EvaluateContentController MultiEvaluateContent = new();
    public ViewState TeamNameContent_State;

    /// <summary>How often a concert with a goal is to count.</summary>
    public ViewState BoostButton_State = ViewState.Invisible;
    public RvbToggleViewModel BoostButton01 = new(), BoostButton02 = new(), BoostButton03 = new(), BoostButton04 = new(), BoostButton05 = new();

    public TapAction? RetireButton;
    public ViewState RetireButton_State = ViewState.Invisible;

    /// <summary>Who may play in an anniversary's concerts.</summary>
    public ViewState Cautions_State = ViewState.Invisible;
    public string CautionsLabel = "";

    // How eager the students are, and will be after the concert.
    public ViewState MotivationMeterContent_State = ViewState.Invisible;
    public Asset? CurrentMotivationIcon, AfterMotivationIcon;
    public RvbMeterViewModel CurrentMotivationMeter = new(), AfterMotivationMeter = new();
    public string CurrentMotivationLabel = "", MaxMotivationLabel = "";
    public ViewState MotivationIconContentArrow_State, AfterMotivationIcon_State, MotivationMaxEffect_State = ViewState.Invisible;

    public string DefaultStartButtonLabel = "";
    public ViewState CostStaminaLabel_State = ViewState.Invisible, CostSpLabel_State = ViewState.Invisible;
    public string UseNumLabel = "";
    public TapAction? StartButton;
    public ViewState StartButton_State;
    public TapAction? CancelButton;
    public TapAction? StageDetailButton;
    public ViewState StageDetailButton_State;

    public CardDetailPopupController CardDetailPopup = new();
    public FormationAutoChangePopupController FormationAutoChangePopup = new();
    public FormationNameChangePopupRootController FormationNameChangePopupRoot = new();

    [Bind(Hierarchy = R.Hierarchies.RecoveryPopup)]
    public RecoveryPopupContentController RecoveryPopupContent = new();

    [Bind(Hierarchy = R.Hierarchies.HelpPopup)]
    public HelpPopupController HelpPopup = new();

    public enum PopupState { Cancel = 0, Retire = 1, Expired = 2, Start = 3, StartEventConcert = 4 }
}

/// <summary>The name of the stage, its attribute, and which of its goals are reached.</summary>
public sealed class PreparationTitleContentViewModel : ViewModelBase
{
    public string PracticeTitleLabel = "";
    public ViewState Icon01, Icon02, Icon03;
    public ViewState AchieveIcon01_State = ViewState.Invisible, AchieveIcon02_State = ViewState.Invisible, AchieveIcon03_State = ViewState.Invisible;
}

/// <summary>A page with the five cards of a formation.</summary>
public sealed class PreparationFormationViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ThumSquare1 = new(), ThumSquare2 = new(), ThumSquare3 = new(), ThumSquare4 = new(), ThumSquare5 = new();
}

/// <summary>The last look before a play: who goes, how well it will go, how often, and what it takes.</summary>
public sealed partial class PreparationPopupController : PopupControllerBase<PreparationPopupViewModel, PreparationPopupLinkerModel>
{
    private PreparationPopupViewModel _ViewModel = null!;
    private PreparationPopupLinkerModel _Linker = null!;
    private PreparationApiData _ApiData = null!;
    private PreparationStage _Stage = null!;
    private CardDetail[]? _CardListCache;

    /// <summary>The formation that is shown, from 0.</summary>
    private int _FormationIndex;

    private int _ChallengeCount;
    private bool _RememberChallengeCount;

    private PreparationFormationData Formation => _ApiData.FormationDataArray[_FormationIndex];

    protected override void _Action(PreparationPopupViewModel viewModel, PreparationPopupLinkerModel? args)
    {
        (_ViewModel, _Linker, _CardListCache) = (viewModel, args!, null);
        _Stage = new(_Linker.StageType, _Linker.MstId, _Linker.EventId);
        BeginEvent();
        viewModel.CancelButton = () => _AndroidBack(viewModel);
        viewModel.OnHideBefore = _Linker.OnHideBefore;
        Fetch(_Linker.ApiData, () =>
        {
            _FormationIndex = Math.Clamp(_ApiData.SelectFormationId - 1, 0, _ApiData.FormationDataArray.Length - 1);
            (_ChallengeCount, _RememberChallengeCount) = _Stage.CanRepeat(_ApiData) ? (_ApiData.ExecCount, _ApiData.RememberExecCount) : (1, false);
            _CurrentUseBoostItem = _ApiData.LastSelectBoostItem;
            ChooseLevel();
            _UpdateView();
            _ShowPopup(viewModel, args, ShowNewHelp, notAndroidBack: _Linker.IsTutorial);
        });
    }

    protected override void _AndroidBack(PreparationPopupViewModel viewModel) => _ClosePopup(viewModel, PreparationPopupViewModel.PopupState.Cancel);

    /// <param name="known">An answer that was fetched before.</param>
    private void Fetch(PreparationApiData? known, Action then)
    {
        if (known is not null)
            Take(known);
        else if (_Linker.EventId != 0)
            FetchEvent(Take);
        else
            _Api(new PreparationstageTypemstStageIdGet().Path((int)_Linker.StageType, _Linker.MstId), (answer, _) => Take(new(answer)));

        void Take(PreparationApiData data)
        {
            _ApiData = data;
            TakeEvent(data);
            then();
        }
    }

    /// <summary>Shows the stage anew after a formation was changed, or another attribute chosen.</summary>
    private void _UpdateApiData(Action? onComplete) => Fetch(null, () =>
    {
        _FormationIndex = Math.Clamp(_FormationIndex, 0, _ApiData.FormationDataArray.Length - 1);
        _UpdateView();
        onComplete?.Invoke();
    });

    private void _GetCardData(Action<CardDetail[]> callback)
    {
        if (_CardListCache is not null)
        {
            callback(_CardListCache);
            return;
        }
        _Api(new PreparationCardsGet(), (answer, _) => callback(_CardListCache = answer.Cards));
    }

    private void ShowNewHelp()
    {
        int[] pages = _Linker.IsTutorial ? []
            : _Linker.EventId == 0 ? Util.HelpPopup.GetReleaseTutorialIds(Util.TutorialReleaseType.PreparationPopup)
            : Util.HelpPopup.GetReleaseTutorialIds(EventHelp(), _Linker.EventId);
        if (pages.Length == 0)
            return;
        _ViewModel.HelpPopup.ActionArgs = new()
        {
            ContentId = _Linker.EventId == 0 ? SceneDefine.ContentId.StageSelect : SceneDefine.ContentId.RaidEvent,
            EventId = _Linker.EventId,
            IsForceDisplay = true,
            ForceDisplayMstTutorialIds = pages,
        };
    }
}
