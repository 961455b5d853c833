/*
 * Shows the trade board with two tabs, the offers of others and the player's own slots.
 * _OnBeforeActionApi loads the board into the linker, then _OnAction keeps it, wires the buttons
 * and opens the offers tab. From then on new content from the server enters through
 * _ChangeTradeContent, which stores it and redraws the chosen tab. For offers the path goes on
 * through Filter, which picks and counts them, to TurnPage, which shows one page. Handlers read
 * the stored content through Board, so it must be replaced before anything is redrawn.
 */
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Screens.Students;
using Clubroom.Client.Ui.Sorting;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Profile;

public sealed class TradeContentLinkerModel : MainContentLinkerBase
{
    /// <summary>
    /// Set by _OnBeforeActionApi before it calls onComplete; _OnAction relies on it being there.
    /// </summary>
    internal TradeContents? Response { get; set; }
}

public sealed class TradeContentViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();

    /// <summary>How many the player may still take today.</summary>
    public string TradeNumLabel = "";

    public RvbToggleViewModel TradeListButton = new(), TradeSettingButton = new();
    public TapAction? FriendButton, HistoryButton;

    /// <summary>An offer of the player's is used up and waits to be collected.</summary>
    public ViewState NotesShopBadge_State;

    public SortFilterButtonContentController SortFilterButtonContent = new();
    public ViewState SortFilterButtonContent_State, TradeListContent_State, TradeSettingListContent_State;
    public RvbScrollViewModel<TradeListPanelViewModel> TradeListScroll = new();
    public ViewState NoTradeListLabel_State, NoFilterLabel_State;
    /// <summary>
    /// Its MaxPage is 0 when all offers fit on one page, not 1.
    /// </summary>
    public StoryPageIndicatorViewModel PageIndicatorContent = new();

    /// <summary>Next leads a page back, Prev a page on.</summary>
    public TapAction? NextAllow, PrevAllow;
    public ViewState NextAllow_State, PrevAllow_State;

    public RvbScrollViewModel<TradeSettingListPanelViewModel> TradeSettingListScroll = new();

    /// <summary>The player's own slots once more, beside the offers of others where the window is wide enough.</summary>
    public RvbScrollViewModel<TradeSettingListPanelViewModel> OwnPlaceScroll = new();

    /// <summary>
    /// The popups belong to the screen's model, and the controller starts a flow by setting
    /// ActionArgs on one of them.
    /// </summary>
    public TradeConfirmPopupController TradeConfirmPopup = new();
    public TradeCompletePopupController TradeCompletePopup = new();
    public TradeSystemMessagePopupController TradeSystemMessagePopup = new();
    public TradeSettingPopupController TradeSettingPopup = new();
    public TradeItemSelectPopupController TradeItemSelectPopup = new();
    public TradeSettingCancelPopupController TradeSettingCancelPopup = new();
    public TradeSettingCancelCompletePopupController TradeSettingCancelCompletePopup = new();
    public TradeStatePopupController TradeStatePopup = new();
    public TradeHistoryPopupController TradeHistoryPopup = new();
    public ItemDetailPopupController ItemDetailPopup = new();

    [Bind(Hierarchy = R.Hierarchies.HelpPopup)]
    public HelpPopupController HelpPopup = new();
}

/// <summary>What somebody else offers: a note on the board, in the colours of whose thing one gets.</summary>
public sealed class TradeListPanelViewModel : ViewModelBase
{
    /// <summary>
    /// Follows the offer's OutItem. For a SkillCharacter item the ItemId serves directly as the
    /// student's id; for other items the instrument's id is looked up and the first student who
    /// plays it is taken.
    /// </summary>
    public StudentColoursModel? Colours;
    public string UserNameLabel = "", RemainNumLabel = "";
    public InOutItemPanelContentViewModel InItemPanelContent = new(), OutItemPanelContent = new();
    public TapAction? ToProfileButton, TradeButton;
    /// <summary>
    /// Depends on the trades left today alone. Having nothing to give shows a notice but does not
    /// disable the button.
    /// </summary>
    public ViewState TradeButton_State;

    /// <summary>The player has none of what the other wants; the offer can be looked at all the same.</summary>
    public ViewState NothingToGive_State;
}

/// <summary>One of the player's own slots.</summary>
public sealed class TradeSettingListPanelViewModel : ViewModelBase
{
    public string ProductNumLabel = "", RemainNumLabel = "";
    /// <summary>
    /// Filled straight from the slot's InItem and OutItem, while the panels for the offers of
    /// others swap the two. An empty slot gets panels without an item.
    /// </summary>
    public InOutItemPanelContentViewModel InItemPanelContent = new(), OutItemPanelContent = new();
    public TapAction? TradeStateButton, CancelButton, SettingButton, CompleteButton;
    public ViewState TradeStateButton_State, CancelButton_State, SettingButton_State, CompleteButton_State, NotesShopBadge_State;
}

/// <summary>The board on which teachers pin what they would swap, and the player's own slots on it.</summary>
public sealed partial class TradeContentController : MainContentControllerBase<TradeContentViewModel, TradeContentLinkerModel>
{
    /// <summary>
    /// PAGE_MAX_PANEL serves for the page count, the arrows and the cut of the list alike, so the
    /// three stay in step when it changes.
    /// </summary>
    private const int BGM_ID = 2, PAGE_MAX_PANEL = 10, MusicRoom = 10016;

    private TradeContentViewModel _ViewModel = null!;
    /// <summary>
    /// The same object as the linker's Response. Later answers replace the TradeContent inside it,
    /// not the object itself.
    /// </summary>
    private TradeContents _Response = null!;
    /// <summary>
    /// The offers left after sorting and filtering, over all pages. Paging counts these and not
    /// Board.TradeList.
    /// </summary>
    private TradeInfo[] _offers = [];
    /// <summary>
    /// The page shown, counted from 0.
    /// </summary>
    private int nowIndex;

    public enum State { TradeList = 0, TradeSetting = 1 }

    /// <summary>
    /// Looked up anew at each use, so a handler wired at the start still sees the content stored
    /// last.
    /// </summary>
    private TradeContent Board => _Response.TradeContent!;

    /// <summary>
    /// The screen goes on through onComplete, which is called after the answer has been stored, so
    /// _OnAction finds its data.
    /// </summary>
    protected override void _OnBeforeActionApi(TradeContentLinkerModel linker, Action onComplete)
    {
        _SetBackground?.Invoke(new() { BackgroundImagePath = Rpath.BackGround(MusicRoom) });
        _Api(new TradeGet(), (answer, _) =>
        {
            linker.Response = answer;
            onComplete();
        });
    }

    /// <summary>
    /// The two fields come first, because the handlers and _ChangeTradeContent below work on them.
    /// The first tab is filled before the fade-in starts, and ShowHelp is passed along with it.
    /// </summary>
    protected override void _OnAction(TradeContentViewModel viewModel, TradeContentLinkerModel linker)
    {
        (_ViewModel, _Response) = (viewModel, linker.Response!);
        _SetBgm?.Invoke(BGM_ID);
        _ShowHeader(viewModel.Header, new() { OnPresnetPopupCompleted = () => _ChangeContent?.Invoke((int)ContentId.Trade, null, true) });
        viewModel.FriendButton = () => _ChangeContent?.Invoke((int)ContentId.Friend, null, false);
        viewModel.HistoryButton = ShowHistory;
        SetTab(viewModel.TradeListButton, State.TradeList);
        SetTab(viewModel.TradeSettingButton, State.TradeSetting);
        viewModel.NextAllow = () => TurnPage(nowIndex - 1);
        viewModel.PrevAllow = () => TurnPage(nowIndex + 1);
        viewModel.SortFilterButtonContent.ActionArgs = new()
        {
            ContensKey = Define.SortFilter.ContentKeys.Trade,
            SortAndFilter = choice =>
            {
                Filter(choice);
                return null;
            },
        };
        _ChangeTradeContent(State.TradeList, Board);
        _ShowContent(viewModel, "trade_fade_in", ShowHelp);
    }

    protected override void _OnEnd(TradeContentViewModel viewModel, TradeContentLinkerModel linker, Action onEnd) =>
        viewModel.FadeAnimation = new AnimModel().Add("trade_fade_out").OnComplete(onEnd);

    /// <summary>
    /// Switching tabs sends no request; the tab is drawn from the content stored last.
    /// </summary>
    private void SetTab(RvbToggleViewModel tab, State state)
    {
        tab.Init = state is State.TradeList;
        tab.OnValueChange = isOn =>
        {
            // The tab being left reports a change too, with false. Without this check it would
            // draw itself over the one just chosen.
            if (isOn)
                _ChangeTradeContent(state, Board);
        };
    }

    private void ShowHelp()
    {
        // The pattern fails for null as well as for an empty list, so the help opens only if there
        // are pages to show.
        if (Util.HelpPopup.GetReleaseTutorialIds(ContentId.Trade) is { Length: > 0 } pages)
            _ViewModel.HelpPopup.ActionArgs = new() { ContentId = ContentId.Trade, IsForceDisplay = true, ForceDisplayMstTutorialIds = pages };
    }

    /// <summary>Shows a tab with what the server has said last.</summary>
    private void _ChangeTradeContent(State state, TradeContent content)
    {
        // Stored first, since Filter and TurnPage read Board and would otherwise draw the old
        // offers. Only the lists of the given tab are refilled; the other tab keeps its rows until
        // it is chosen and this method runs for it.
        _Response.TradeContent = content;
        var left = content.TodayRemainTradeNum;
        _ViewModel.TradeNumLabel = Util.String.GetColorText($"{left}", left == 0 ? ColorPalette.Red : ColorPalette.Default);
        // Counted from the player's own slots on either tab, so the badge also shows while the
        // offers are in view.
        _ViewModel.NotesShopBadge_State = ViewStateUtil.IsVisible(Array.Exists(content.SettingList, IsUsedUp));
        _ViewModel.TradeListContent_State = _ViewModel.SortFilterButtonContent_State = ViewStateUtil.IsVisible(state is State.TradeList);
        _ViewModel.TradeSettingListContent_State = ViewStateUtil.IsVisible(state is State.TradeSetting);
        // What began beside the offers may end among the player's own.
        (state is State.TradeList ? _ViewModel.TradeListButton : _ViewModel.TradeSettingButton).IsOn = true;
        (state is State.TradeList ? _ViewModel.OwnPlaceScroll : _ViewModel.TradeSettingListScroll).List = [.. content.SettingList.Select(Describe)];
        // The saved choice is applied again to the new content, which also leads back to the first
        // page, for example after a trade.
        if (state is State.TradeList)
            Filter(SortFilterUtil.LoadSortFilterData(Define.SortFilter.ContentKeys.Trade));
    }

    /// <summary>
    /// A slot counts as empty as soon as one side has item type 0. Both items must be present as
    /// objects, even in an empty slot.
    /// </summary>
    private static bool IsEmpty(TradeInfo slot) => slot.InItem!.ItemType == 0 || slot.OutItem!.ItemType == 0;

    /// <summary>
    /// The first test keeps an empty slot with 0 remaining from passing as used up, which would
    /// light the badge and offer something to collect.
    /// </summary>
    private static bool IsUsedUp(TradeInfo slot) => !IsEmpty(slot) && slot.RemainNum == 0;

    private void Filter(SortFilterData choice)
    {
        // Starts from the whole board each time, so one choice does not narrow the result of the
        // one before.
        _offers = SortFilterUtil.Exec(choice, Board.TradeList);
        // Rounds up: 11 offers give (11 + 9) / 10 = 2 pages and 25 give 3, while 10 or fewer give
        // 0. It is set before TurnPage tells the indicator which page to show.
        _ViewModel.PageIndicatorContent.MaxPage = _offers.Length <= PAGE_MAX_PANEL ? 0 : (_offers.Length + PAGE_MAX_PANEL - 1) / PAGE_MAX_PANEL;
        TurnPage(0);
    }

    /// <summary>
    /// The page is not checked here. The arrows keep it in range, as each is visible only where
    /// there is a page to go to, and Filter passes 0, which gives an empty list if nothing is left.
    /// </summary>
    private void TurnPage(int page)
    {
        nowIndex = page;
        _ViewModel.PageIndicatorContent.ChangePageAction?.Invoke(page);
        _ViewModel.NextAllow_State = ViewStateUtil.IsVisible(page > 0);
        // Asks whether any offer lies beyond this page. With 23 offers, page 1 gives 20 < 23 and
        // shows the arrow; page 2 gives 30 < 23, hides it and lists the last 3.
        _ViewModel.PrevAllow_State = ViewStateUtil.IsVisible((page + 1) * PAGE_MAX_PANEL < _offers.Length);
        _ViewModel.TradeListScroll.List = [.. _offers.Skip(page * PAGE_MAX_PANEL).Take(PAGE_MAX_PANEL).Select(Offer)];
        _ViewModel.TradeListScroll.ScrollPositon = 0;
        // At most one of the two labels shows: this one if the board has no offers at all, the
        // next if it has some but the filter leaves none.
        _ViewModel.NoTradeListLabel_State = ViewStateUtil.IsVisible(Board.TradeList.Length == 0);
        _ViewModel.NoFilterLabel_State = ViewStateUtil.IsVisible(Board.TradeList.Length > 0 && _offers.Length == 0);
    }

    /// <summary>What the other gives is what the player gets.</summary>
    private TradeListPanelViewModel Offer(TradeInfo offer) => new()
    {
        Colours = new(OwnerOf(offer.OutItem!)),
        UserNameLabel = offer.UserName,
        RemainNumLabel = $"{offer.RemainNum}",
        InItemPanelContent = Show(offer.OutItem!, isOther: true),
        OutItemPanelContent = Show(offer.InItem!, isOther: true),
        NothingToGive_State = ViewStateUtil.IsVisible(offer.InItem!.ItemNum == 0),
        TradeButton_State = ViewStateUtil.IsEnable(Board.TodayRemainTradeNum > 0),
        TradeButton = () => Take(offer),
        ToProfileButton = () => _ChangeContent?.Invoke((int)ContentId.Profile, new ProfileLinkerModel
        {
            UserId = offer.UserId,
            BackAction = () => _ChangeContent?.Invoke((int)ContentId.Trade, null, false),
        }, false),
    };

    /// <summary>Whose key it is, or who plays the instrument.</summary>
    private static int OwnerOf(Item item) => (ItemType)item.ItemType is ItemType.SkillCharacter ? item.ItemId
        : MasterUtil.GetFirst<MstCharacters>(student => student.instrumentId == MasterUtil.Get<MstItemCardSkillInstruments>(item.ItemId).mstInstrumentId).id;

    /// <summary>
    /// Builds the row for both places where own slots appear. The handlers keep the slot they were
    /// built with, so the rows must be rebuilt when new content arrives.
    /// </summary>
    private TradeSettingListPanelViewModel Describe(TradeInfo slot)
    {
        // The two are never both true, which leaves three cases: an empty slot can be filled, one
        // with some remaining can be viewed or taken back, and a used-up one can be collected and
        // carries the badge. With 5 put up and 2 remaining, the state and cancel buttons show.
        var (isEmpty, isUsedUp) = (IsEmpty(slot), IsUsedUp(slot));
        return new()
        {
            ProductNumLabel = isEmpty ? "" : $"{slot.SubmitNum}",
            RemainNumLabel = isEmpty ? "" : $"{slot.RemainNum}",
            InItemPanelContent = isEmpty ? new(isOther: false) : Show(slot.InItem!, isOther: false),
            OutItemPanelContent = isEmpty ? new(isOther: false) : Show(slot.OutItem!, isOther: false),
            SettingButton = () => PutUp(slot.SlotNum),
            SettingButton_State = ViewStateUtil.IsVisible(isEmpty),
            TradeStateButton = () => ShowState(slot, isComplete: false),
            TradeStateButton_State = ViewStateUtil.IsVisible(!isEmpty && !isUsedUp),
            CancelButton = () => TakeBack(slot),
            CancelButton_State = ViewStateUtil.IsVisible(!isEmpty && !isUsedUp),
            CompleteButton = () => ShowState(slot, isComplete: true),
            CompleteButton_State = ViewStateUtil.IsVisible(isUsedUp),
            NotesShopBadge_State = ViewStateUtil.IsVisible(isUsedUp),
        };
    }

    /// <summary>
    /// Used for offers and own slots alike; the last argument opens the details of the very item
    /// shown, and isOther tells the panel whose side it is on.
    /// </summary>
    private InOutItemPanelContentViewModel Show(Item item, bool isOther) => new(item, isOther, () => _ViewModel.ItemDetailPopup.ActionArgs = new() { Item = item });
}
