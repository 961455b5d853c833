/*
 * Runs the detail popup of a gacha with its three tabs: an introduction page, the cards, and a
 * page of percentages. Opening it builds the toggles and the cards once; after that, Show alone
 * switches what is visible. The cards come as full panels or as a sortable list whose entries open
 * an introduction popup. The view model, the linker and _isList are kept in fields, because the
 * toggles and taps need them after opening.
 */
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Ui.Pages;
using Clubroom.Client.Ui.Sorting;
using static Define.Gacha;

namespace Clubroom.Client.Screens.Gacha;

/// <summary>
/// Init belongs to no toggle: opened with it, the popup has no toggle on and hides the contents of
/// all three tabs.
/// </summary>
public enum GachaDetailToggleState
{
    Init = 0,
    GachaIntroduction = 1,
    CardIntroduction = 2,
    GachaPercentage = 3,
}

public sealed class GachaDetailPopupLinker : PopupLinkerModelBase
{
    public GachaInfoData GachaData = new();
    public MstGachas MstGacha = null!;
    public GachaDetailToggleState FirstSelectToggle = GachaDetailToggleState.CardIntroduction;

    /// <summary>The card that is introduced at once; 0 for none.</summary>
    public int FirstShowCardId;

    /// <summary>
    /// Builds the introductions for both the panels and the list, so it must be set before the
    /// popup opens.
    /// </summary>
    public GachaCardGuide Guide = null!;
}

public sealed class GachaDetailPopupViewModel : PopupViewModelBase
{
    public RvbToggleViewModel Toggle01 = new(), Toggle02 = new(), Toggle03 = new();
    public RvbWebViewModel IntroductionWebView = new(), PercentageWebView = new();
    public ViewState IntroductionWebView_State, PercentageWebView_State, CardIntroduction_State, NoticePercentage_State, NoticeStatusMax_State;

    /// <summary>A few cards are introduced one below the other, many in a list.</summary>
    public RvbScrollViewModel<CardIntroductionPanelViewModel> CardIntroductionScroll = new();
    public ViewState CardIntroductionScroll_State;

    public RvbScrollViewModel<CardThumWithNumViewModel> CardIntroductionListScroll = new();
    public ViewState CardIntroductionListScroll_State, EmptyLabel_State;
    public SortFilterButtonContentController SortFilterButtonContent = new();
    public ViewState SortFilterButtonContent_State;

    public CardIntroductionPopupController CardIntroductionPopup = new();
}

/// <summary>All about a gacha: how it works, which cards it is about, and how often each comes.</summary>
public sealed class GachaDetailPopupController : PopupControllerBase<GachaDetailPopupViewModel, GachaDetailPopupLinker>
{
    private GachaDetailPopupViewModel _ViewModel = null!;
    private GachaDetailPopupLinker _Linker = null!;
    private bool _isList;

    protected override void _Action(GachaDetailPopupViewModel viewModel, GachaDetailPopupLinker? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        viewModel.Toggle01 = Tab(GachaDetailToggleState.GachaIntroduction);
        viewModel.Toggle02 = Tab(GachaDetailToggleState.CardIntroduction);
        viewModel.Toggle03 = Tab(GachaDetailToggleState.GachaPercentage);
        viewModel.NoticePercentage_State = ViewStateUtil.IsVisible(args!.GachaData.GachaPickUpType == (int)GachaPickUpType.None);
        // ShowCards has to run before Show, because it sets _isList, by which Show chooses between
        // the sort button and the status notice.
        ShowCards();
        Show(args.FirstSelectToggle);
        _ShowPopup(viewModel, args);
    }

    private RvbToggleViewModel Tab(GachaDetailToggleState tab) => new()
    {
        IsOn = tab == _Linker.FirstSelectToggle,
        OnValueChange = isOn =>
        {
            // Only the toggle that goes on acts. The one that goes off needs no work, since Show
            // hides whatever doesn't belong to the new tab.
            if (isOn)
                Show(tab);
        },
    };

    private void ShowCards()
    {
        var cards = Array.ConvertAll(_Linker.GachaData.GachaPickUpCards, card => new CardIntroductionThumModel { CardDetail = card.CardDetail!, CardNum = card.CardNum });
        // List is the only type that gives a list; every other value falls back to panels.
        _isList = (CardIntroductionType)_Linker.MstGacha.cardIntroductionType is CardIntroductionType.List;
        (_ViewModel.CardIntroductionScroll_State, _ViewModel.CardIntroductionListScroll_State) = (ViewStateUtil.IsVisible(!_isList), ViewStateUtil.IsVisible(_isList));
        // Panels have no notice for an empty list. In list form, GachaCardList sets this again
        // after each sorting.
        _ViewModel.EmptyLabel_State = ViewState.Invisible;
        if (_isList)
            ShowList(cards);
        else
            ShowPanels(cards);
    }

    private void ShowPanels(CardIntroductionThumModel[] cards)
    {
        _ViewModel.CardIntroductionScroll.List = Array.ConvertAll(cards, card =>
        {
            var panel = new CardIntroductionPanelViewModel();
            // A panel holds the introduction itself, so the way back from a story is the
            // GachaDetail view. The list passes GachaDetailIntroduction, whose introduction lies
            // in a popup of its own.
            panel.Introduce(_Linker.Guide.Introduce(card, GachaViewState.GachaDetail), story => _ChangeScene(R.Scenes.Adv, story));
            return panel;
        });
        var first = Array.FindIndex(cards, IsFirst);
        // Scales the index to a position from 0 to 1: the third of five cards gives 2 / 4 = 0.5.
        // The first card and a missing one (-1) give 0, which also avoids dividing by zero when
        // there is a single card.
        _ViewModel.CardIntroductionScroll.ScrollPositon = first > 0 ? first / (cards.Length - 1f) : 0;
    }

    private void ShowList(CardIntroductionThumModel[] cards)
    {
        // Introduce is passed twice, so a tap and a long tap do the same here.
        GachaCardList.Show(Define.SortFilter.ContentKeys.GachaIntroductionCardList, cards, _ViewModel.CardIntroductionListScroll, _ViewModel.SortFilterButtonContent,
            isEmpty => _ViewModel.EmptyLabel_State = isEmpty, Introduce, Introduce);
        // The popup isn't up yet at this point, so the introduction waits for OnShow, which must
        // be set before _ShowPopup is called.
        if (Array.Find(cards, IsFirst) is { } first)
            _Linker.OnShow = () => Introduce(first);

        void Introduce(CardIntroductionThumModel card) =>
            _ViewModel.CardIntroductionPopup.ActionArgs = _Linker.Guide.Introduce(card, GachaViewState.GachaDetailIntroduction);
    }

    private bool IsFirst(CardIntroductionThumModel card) => card.CardDetail.MstCardId == _Linker.FirstShowCardId;

    /// <summary>A page that isn't looked at is closed.</summary>
    private void Show(GachaDetailToggleState tab)
    {
        // Both web views are replaced with each switch, and a null Url goes to the one out of
        // sight. Coming back to a tab sets its Url again.
        _ViewModel.IntroductionWebView = new() { Url = tab is GachaDetailToggleState.GachaIntroduction ? _Linker.GachaData.GachaIntroductionUrl : null, IsApiUrl = true };
        _ViewModel.PercentageWebView = new() { Url = tab is GachaDetailToggleState.GachaPercentage ? _Linker.GachaData.GachaPercentageUrl : null, IsApiUrl = true };
        _ViewModel.IntroductionWebView_State = ViewStateUtil.IsVisible(tab is GachaDetailToggleState.GachaIntroduction);
        _ViewModel.CardIntroduction_State = ViewStateUtil.IsVisible(tab is GachaDetailToggleState.CardIntroduction);
        _ViewModel.PercentageWebView_State = ViewStateUtil.IsVisible(tab is GachaDetailToggleState.GachaPercentage);
        // The sort button goes with the list and the status notice with the panels, and both only
        // with the card tab.
        _ViewModel.SortFilterButtonContent_State = ViewStateUtil.IsVisible(tab is GachaDetailToggleState.CardIntroduction && _isList);
        _ViewModel.NoticeStatusMax_State = ViewStateUtil.IsVisible(tab is GachaDetailToggleState.CardIntroduction && !_isList);
    }
}
