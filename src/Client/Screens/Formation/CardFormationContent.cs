/*
 * Runs the page with the player's formations and connects its top view to the popups that edit
 * them. Before the page is built, the deck data is taken from the linker or requested from the
 * server; _OnAction then keeps it in _FormationData and fills header and top view. The popups get
 * their arguments from the delegates in _RefreshFormationTop. Those that change a formation return
 * it through OnExec to Replace, which writes it into _FormationData and has the top view redraw.
 */
using Clubroom.Client.Screens.Cards;
using static Define.Card;
using static Define.CardFormationDefine;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

public sealed class CardFormationContentLinkerModel : MainContentLinkerBase
{
    /// <summary>That of the card screens, if they led here.</summary>
    public CardContentsLinkerModel? TopLinker;

    /// <summary>The player's formations; without them, the server is asked.</summary>
    public DeckContents? DeckResponse;
}

public sealed class CardFormationContentViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();
    public FormationTopController FormationTop = new();
    public FormationChangePopupController FormationChangePopup = new();
    public SurpportMemberPopupController TopSurpportMemberPopup = new();
    public UnisonSkillPopupController TopUnisonSkillPopup = new();
    public FormationAutoChangePopupController TopFormationAutoChangePopup = new();
    public FormationNameChangePopupRootController TopFormationNameChangePopupRoot = new();
    public FormationSettingChangePopupController FormationSettingChangePopup = new();
    public HelpPopupController HelpPopup = new();
}

/// <summary>The player's formations, and the popups that change them. What the server answers takes the old one's place.</summary>
public sealed class CardFormationContentController : MainContentControllerBase<CardFormationContentViewModel, CardFormationContentLinkerModel>
{
    /// <summary>
    /// Used in both directions: forwards when the page appears, backwards when it ends.
    /// </summary>
    public const string FADE_IN_ANIM = "formation_contents_fade_in_out";

    private CardFormationContentViewModel _ViewModel = null!;
    /// <summary>
    /// The same object as the linker's DeckResponse, so a formation replaced here is changed there
    /// as well.
    /// </summary>
    private DeckContents _FormationData = null!;
    /// <summary>
    /// Starts from the server's answer and is then replaced by what the setting popup applies, so
    /// that the popup opens with the latest choice next time.
    /// </summary>
    private FormationSettingModel _SettingData = new();
    private int[] _EventIds = [];
    /// <summary>
    /// Kept so that Replace can reach the RefleshTopView callback on it.
    /// </summary>
    private FormationTopLinkerModel _top = null!;

    protected override void _OnBeforeActionApi(CardFormationContentLinkerModel linker, Action onComplete)
    {
        // onComplete has to be called on both paths, because the page is built only after it.
        if (linker.DeckResponse is not null)
        {
            onComplete();
            return;
        }
        _Api(new DeckGet(), (answer, _) =>
        {
            // Must be stored before onComplete, since _OnAction reads the data from the linker and
            // expects it not to be null.
            linker.DeckResponse = answer;
            onComplete();
        });
    }

    protected override void _OnAction(CardFormationContentViewModel viewModel, CardFormationContentLinkerModel linker)
    {
        (_ViewModel, _FormationData) = (viewModel, linker.DeckResponse!);
        _SettingData = new()
        {
            PracticeGroupSetType = (FormationSetting)_FormationData.PracticeGroupSetType,
            ConcertGroupSetType = (FormationSetting)_FormationData.ConcertGroupSetType,
        };
        // Only events with status 1 count as running; their ids go to the top view and to the
        // popups that show event effects.
        _EventIds = [.. HeaderInfo.UserStatus.OpenEvents.Where(e => e.EventStatus == 1).Select(e => e.EventId)];
        _SetBackground!(new() { BackgroundImagePath = Rpath.BackGround(CardContentsController.Background) });
        _SetBgm!(CardContentsController.BGM_ID);
        // After presents, the page is opened with a new linker that has no DeckResponse, which
        // forces a fresh request; passing the old data on would leave out newly received cards.
        // The back button hands over TopLinker as it is, which is null if the card screens didn't
        // lead here.
        _ShowHeader(viewModel.Header, new()
        {
            BackButtonAction = () => _ChangeContent!((int)SceneDefine.ContentId.CardContents, linker.TopLinker, false),
            // Presents may hold cards.
            OnPresnetPopupCompleted = () => _ChangeContent!((int)SceneDefine.ContentId.CardFormation, new CardFormationContentLinkerModel { TopLinker = linker.TopLinker }, true),
        });
        _RefreshFormationTop();
        _ShowContent(viewModel, FADE_IN_ANIM, ShowNewHelp);
    }

    protected override void _OnEnd(CardFormationContentViewModel viewModel, CardFormationContentLinkerModel linker, Action onEnd) =>
        viewModel.FadeAnimation = new AnimModel().Add(FADE_IN_ANIM, timeScale: -1).OnComplete(onEnd);

    private void ShowNewHelp()
    {
        // An empty or missing list of pages opens nothing.
        if (Util.HelpPopup.GetReleaseTutorialIds(SceneDefine.ContentId.CardFormation) is { Length: > 0 } pages)
            _ViewModel.HelpPopup.ActionArgs = new() { ContentId = SceneDefine.ContentId.CardFormation, IsForceDisplay = true, ForceDisplayMstTutorialIds = pages };
    }

    /// <summary>
    /// The delegates read the fields when they are called, so a popup sees the current cards and
    /// settings. The support and unison popups get no OnExec, so nothing comes back from them. The
    /// automatic popup leaves IsApplyImmediately at true, so its result carries the formation that
    /// the server stored, and Replace can use it directly.
    /// </summary>
    private void _RefreshFormationTop() => _ViewModel.FormationTop.ActionArgs = _top = new()
    {
        Data = _FormationData,
        EventIds = _EventIds,
        ShowFormationChangePopup = (type, formation, place) => _ViewModel.FormationChangePopup.ActionArgs = new()
        {
            Formation = formation,
            FirstSelectCardIndex = place,
            StageType = type,
            FormationType = type == StageType.Concert ? FormationType.Concert : FormationType.Practice,
            ShowSpEffect = true,
            EventIds = _EventIds,
            Cards = _FormationData.Cards,
            EfectiveAttribute = (AttributeType)formation.FormationElement,
            OnExec = saved => Replace(type, saved),
        },
        ShowSurpportMemberPopup = (type, formation) => _ViewModel.TopSurpportMemberPopup.ActionArgs = new()
        {
            ShowSpEffect = true,
            StageType = type,
            Formation = formation,
            EventIds = _EventIds,
            Cards = _FormationData.Cards,
            EfectiveAttribute = (AttributeType)formation.FormationElement,
        },
        ShowUnisonSkillPopup = (_, formation) => _ViewModel.TopUnisonSkillPopup.ActionArgs = new()
        {
            Formation = formation,
            EventIds = _EventIds,
            EfectiveAttribute = (AttributeType)formation.FormationElement,
        },
        ShowFormationAutoChangePopup = (type, formation) => _ViewModel.TopFormationAutoChangePopup.ActionArgs = new()
        {
            Formation = formation,
            StageType = type,
            Cards = _FormationData.Cards,
            ShowSpEffect = true,
            EfectiveAttribute = (AttributeType)formation.FormationElement,
            OnExec = result => Replace(type, result.Formation),
        },
        ShowFormationNameChangePopup = (type, formation) => _ViewModel.TopFormationNameChangePopupRoot.ActionArgs = new()
        {
            Formation = formation,
            StageType = type,
            OnExec = renamed => Replace(type, renamed),
        },
        ShowFormationSettingChangePopup = () => _ViewModel.FormationSettingChangePopup.ActionArgs = new()
        {
            InitSetting = _SettingData,
            OnApplySetting = setting => _SettingData = setting,
        },
    };

    private void Replace(StageType type, CardFormation formation)
    {
        // Comes before the refresh, so that the top view draws from data that already holds the
        // new formation.
        _ReplaceFormationData(_FormationData, type, formation);
        // Does nothing as long as no view has set the callback.
        _top.RefleshTopView?.Invoke(_FormationData);
    }

    /// <summary>
    /// Formation ids count from 1, so id 3 lands at index 2; an id of 0 would be out of range.
    /// FormationsOf has to return the collection that data itself holds, since a write into a copy
    /// would be lost.
    /// </summary>
    private static void _ReplaceFormationData(DeckContents data, StageType type, CardFormation formation) =>
        FormationTopController.FormationsOf(data, type)[formation.FormationId - 1] = formation;
}
