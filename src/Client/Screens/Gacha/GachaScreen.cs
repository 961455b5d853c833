/*
 * Shows the gachas on offer and opens the popups for drawing, exchange, details and history. The
 * offers are fetched and put on the linker before the screen is set up; setup hands them to the
 * banner drumroll, which reports the chosen gacha back through _ChangeGachaContentView. There the
 * background, the content and the button actions are renewed, and CurrentSelectGacha is set for
 * whatever acts on the gacha later. Arrive then decides from the linker which popup, if any, comes
 * first.
 */
using Clubroom.Client.Platform;
using Clubroom.Client.Screens.Title.Tutorial;
using static Define.Gacha;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Gacha;

public sealed class GachaViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();
    public ViewState Header_State, TutorialHeader_State;
    public GachaBackgroundLoadViewModel GachaBackground = new();
    public GachaContentController GachaContent = new();
    public GachaBannerDrumrollController GachaBannerDrumroll = new();
    public GachaExecPopupRootController GachaExecPopupRoot = new();
    public TapAction? ButtonGachaHistory;
    public ViewState ButtonGachaHistory_State;
    public GachaHistoryPopupController GachaHistoryPopupContent = new();
    public GachaDetailPopupController GachaDetailPopupContent = new();
    public GachaUpperLimitExecPopupRootController GachaUpperLimitExecPopupRoot = new();
    public DefaultPopupContoroller GachaRecoveryErrorPopup = new();
    public TimeLimitOverPopupController GachaTimeOverPopupContent = new(), NoGachaPopup = new();
    public ViewState GachaContent_State;

    public TutorialContentController TutorialContent = new();
    public TutorialGachaPopupController TutorialGachaPopup = new();
    public TutorialGachaDetailPopupController TutorialGachaDetailPopup = new();
    public TutorialGachaCardDetailPopupController TutorialGachaCardDetailPopup = new();
}

/// <summary>The gachas on offer, one banner each; the chosen one fills the screen with its students and its buttons.</summary>
public sealed partial class GachaController : MainContentControllerBase<GachaViewModel, GachaLinker>
{
    private const int BGM_ID = 7;
    private const string GACHA_RECOVERY_SP_TEXT = "[@#ガチャ_ガチャリカバリ：エラーPU（SP）_本文]";

    private GachaViewModel _ViewModel = null!;
    private GachaLinker _Linker = null!;
    /// <summary>
    /// Null until the drumroll reports a banner, and for good when there are no gachas. On arrival
    /// ShowFirst takes null to mean that nothing is on offer.
    /// </summary>
    private GachaInfoData? CurrentSelectGacha;
    /// <summary>
    /// True when Band01 was the last place filled, so that the next band goes to Band02. Images
    /// leave it as it is.
    /// </summary>
    private bool ShowGachaBackground01;

    /// <summary>
    /// The rest of the screen reads linker.Offers without a check, so they must be stored here
    /// first. onComplete goes to Preload instead of being called directly, which makes the screen
    /// wait for its pictures.
    /// </summary>
    protected override void _OnBeforeActionApi(GachaLinker linker, Action onComplete) => _Api(new GachaGet(), (offers, _) =>
    {
        HeaderInfo.SetData(offers.HeaderData);
        linker.Offers = offers;
        linker.Preload(_CreatePreloadAssetPathList(offers), onComplete);
    });

    protected override void _OnAction(GachaViewModel viewModel, GachaLinker linker)
    {
        (_ViewModel, _Linker) = (viewModel, linker);
        _SetBackground?.Invoke(new() { BackgroundImagePath = Rpath.BackGround(1) });
        _SetBgm?.Invoke(BGM_ID);
        _ShowHeader(viewModel.Header, new()
        {
            BackButtonAction = GoBack,
            OnNotesShopPopupCompleted = (_, _) => ShowAgain(),
            OnPresnetPopupCompleted = Restart,
        });
        PrepareTutorial();
        viewModel.ButtonGachaHistory = () => viewModel.GachaHistoryPopupContent.ActionArgs = new();
        // Without gachas the content stays hidden and the drumroll gets no arguments, so
        // CurrentSelectGacha remains null and arrival ends in NoGachaPopup.
        viewModel.GachaContent_State = ViewStateUtil.IsVisible(linker.Offers.GachaDatas.Length > 0);
        if (linker.Offers.GachaDatas.Length > 0)
        {
            viewModel.GachaBannerDrumroll.ActionArgs = new()
            {
                GachaDatas = linker.Offers.GachaDatas,
                FirstSelectGachaId = linker.FirstSelectGachaId,
                OnSelectGachaBanner = _ChangeGachaContentView,
            };
        }
        _ShowContent(viewModel, "page_fade_in", Arrive);
    }

    /// <summary>What the gachas look like, so that turning from one to the next never waits.</summary>
    private static HashSet<string> _CreatePreloadAssetPathList(GachaContents offers) => [.. offers.GachaDatas.SelectMany(IEnumerable<string> (gacha) =>
    {
        var mst = MasterUtil.Get<MstGachas>(gacha.Id);
        // These cases go with those of _SetGachaBackground: a type added there needs its pictures
        // listed here too, or they are not loaded ahead.
        string[] background = (BgType)mst.bgType switch
        {
            BgType.BandPrefab => [Rpath.GachaBackGroundPrefab(mst.id), .. GachaBandBgData.Of(mst).CardIds.Select(card => Rpath.GachaCardBand(mst.id, card))],
            BgType.Image => [Rpath.GachaBackGround(mst.id)],
            _ => [],
        };
        var tickets = new[] { gacha.GachaNormalTicketId, gacha.GachaSrTicketId, gacha.GachaSsrTicketId }.Where(id => id != 0);
        // A band of four cards with one kind of ticket gives 1 + 4 background paths, 1 banner and
        // 2 ticket icons, 8 in all. Tickets shared by several gachas count once, as the result is
        // a set.
        return [.. background, Rpath.Banner(Define.Banner.IconType.Gachas, gacha.Id, isInfoSize: false), .. tickets.SelectMany(id => new[] { Rpath.GachaTicketIcon(id), Rpath.GachaTicketButtonIcon(id) })];
    })];

    private void GoBack() => _ChangeContent?.Invoke((int)_Linker.BackContent, _Linker.BackContentLinker, false);

    /// <summary>Presents may have brought tickets.</summary>
    private void Restart()
    {
        // The same linker is used again, so it has to name the gacha to start with; 0 when none
        // was chosen.
        _Linker.FirstSelectGachaId = CurrentSelectGacha?.Id ?? 0;
        _ChangeContent?.Invoke((int)ContentId.Gacha, _Linker, true);
    }

    private void Arrive()
    {
        var offers = _Linker.Offers;
        // Only the achievements that the platform hands back as completed are posted to the
        // server.
        if (offers.AchievementIds.Length > 0)
        {
            SocialPlatformManager.CompleteAchievements(offers.AchievementIds, completed =>
                _Api(new AccountAchievementCompletePost().Body(new() { AchievementIds = completed }), null));
        }
        _ViewModel.TutorialContent.SetTutorialNext();
        // Restart passes this linker on again. Without the reset that follows, the popup meant for
        // a returning player would open a second time.
        ShowFirst(_Linker.FirstShowGachaView, _Linker.FirstShowCardId);
        (_Linker.FirstShowGachaView, _Linker.FirstShowCardId) = (GachaViewState.Top, 0);
    }

    /// <summary>Players who come back from a story find the gacha open as they left it, unless it has ended.</summary>
    private void ShowFirst(GachaViewState view, int cardId)
    {
        // The order matters. Null goes first, since later cases read the gacha. An ended gacha
        // shows in that another one is selected: if the linker asks for 12 and the drumroll
        // settles on 15, the popup of 12 must not open for 15. The recovery error waits for a
        // plain visit, when no other popup is due.
        if (CurrentSelectGacha is not { } gacha)
            _ViewModel.NoGachaPopup.ActionArgs = new() { OnComplete = _ => GoBack() };
        else if (view is not GachaViewState.Top && gacha.Id != _Linker.FirstSelectGachaId)
            _ViewModel.GachaTimeOverPopupContent.ActionArgs = new() { OnComplete = _ => _ChangeScene(R.Scenes.Main, new MainLinker { ContentId = (int)ContentId.Gacha }) };
        else if (view is GachaViewState.GachaUpperLimitIntroduction)
            OpenExchange(gacha, cardId);
        else if (view is not GachaViewState.Top)
            OpenDetails(gacha, cardId);
        else if (_Linker.Offers.IsGachaRecoveryError)
            _ViewModel.GachaRecoveryErrorPopup.ActionArgs = new() { BodyLabel = LocalizeUtil.GetUILocalizeText(GACHA_RECOVERY_SP_TEXT) };
    }

    private void ShowAgain()
    {
        if (CurrentSelectGacha is { } gacha)
            _ChangeGachaContentView(gacha);
    }

    private void _ChangeGachaContentView(GachaInfoData gacha)
    {
        var mst = MasterUtil.Get<MstGachas>(gacha.Id);
        // ShowAgain passes the gacha already on screen. Its background must stay, or the same band
        // would move to the other place; so CurrentSelectGacha may change only after this
        // comparison.
        if (CurrentSelectGacha != gacha)
            _SetGachaBackground(mst);
        CurrentSelectGacha = gacha;
        // The actions hold on to this gacha and its master row, so they are built anew for each
        // selection. The draw popup gets a ticket only if the button is paid with gacha tickets,
        // otherwise null. In the tutorial, drawing and details take their own paths.
        _ViewModel.GachaContent.ActionArgs = new()
        {
            GachaData = gacha,
            MstGacha = mst,
            GachaTickets = _Linker.Offers.GachaTickets,
            OpenGachaExecPopupEvent = _Linker.IsTutorial ? DrawFirst : button => _ViewModel.GachaExecPopupRoot.ActionArgs = new()
            {
                MstGacha = mst,
                MstGachaDetail = button,
                Ticket = button.useAssetType == (int)ItemType.GachaTicket ? Array.Find(_Linker.Offers.GachaTickets, ticket => ticket.ItemId == button.useAssetId) : null,
                UpperLimitData = gacha.UpperLimitData,
                OnNotesShopPopupCompleted = ShowAgain,
            },
            OpenUpperLimitGachaExecPopupEvent = () => OpenExchange(gacha),
            OpenGachaDetailPopupEvent = _Linker.IsTutorial ? ShowTutorialCards : () => OpenDetails(gacha),
        };
    }

    private GachaCardGuide GuideOf(GachaInfoData gacha) => new(gacha.Id, _Linker.Offers.AdvProfile, _Linker);

    private void OpenDetails(GachaInfoData gacha, int cardId = 0) => _ViewModel.GachaDetailPopupContent.ActionArgs = new()
    {
        GachaData = gacha,
        MstGacha = MasterUtil.Get<MstGachas>(gacha.Id),
        FirstShowCardId = cardId,
        Guide = GuideOf(gacha),
    };

    private void OpenExchange(GachaInfoData gacha, int cardId = 0) => _ViewModel.GachaUpperLimitExecPopupRoot.ActionArgs = new()
    {
        GachaData = gacha,
        MstGacha = MasterUtil.Get<MstGachas>(gacha.Id),
        FirstShowCardId = cardId,
        Guide = GuideOf(gacha),
    };

    /// <summary>Bands take turns in two places, so that one can go while the next comes.</summary>
    private void _SetGachaBackground(MstGachas gacha)
    {
        var background = _ViewModel.GachaBackground;
        // Hiding all three places first means that a type without a case leaves just the general
        // background set in _OnAction.
        background.Image01_State = background.Band01_State = background.Band02_State = ViewState.Invisible;
        switch ((BgType)gacha.bgType)
        {
            case BgType.Image:
                (background.Image01, background.Image01_State) = (Rpath.GachaBackGround(gacha.id), ViewState.Normal);
                break;
            case BgType.BandPrefab:
                // Three bands in a row take Band01, Band02, Band01. The band that leaves keeps its
                // path and arguments while it goes.
                var band = ShowGachaBackground01 ? background.Band02 : background.Band01;
                band.LoadPath = Rpath.GachaBackGroundPrefab(gacha.id);
                band.ActionArgs = new() { MstGacha = gacha };
                if (ShowGachaBackground01)
                    background.Band02_State = ViewState.Normal;
                else
                    background.Band01_State = ViewState.Normal;
                ShowGachaBackground01 = !ShowGachaBackground01;
                break;
        }
    }
}
