/*
 * Fills the popups in which a player picks decorations for a board. The shared base keeps a sort
 * and filter choice for each tab, builds the panels and reports what is picked through the
 * linker's callbacks; the subclasses only decide which tabs there are and which opens first.
 * Photos, stickers and titles are listed as sets, and picking one asks the opener to show
 * DecorationDetailListPopupController with its contents. Other decorations are picked directly.
 * The linker has to be stored before a list is built, since every list depends on its ItemList and
 * SelectItem.
 */
using Clubroom.Client.Screens.Profile;
using Clubroom.Client.Ui.Sorting;
using static Define.MyBoard;
using static Define.SortFilter;
using ItemType = MasterModel.ItemType;

namespace Clubroom.Client.Screens.Board;

public abstract class DecorationListPopupLinkerModelBase : PopupLinkerModelBase
{
    /// <summary>
    /// Must be set by the opener; every tab takes its content from it.
    /// </summary>
    public MyBoardDecorationListData ItemList = null!;

    /// <summary>The player wants to see what is in a set.</summary>
    public Action<MyBoardSetItemBase>? OpenDecorationDetailPopup;

    /// <summary>
    /// Gets a single decoration from a tab without sets. What is picked inside a set comes through
    /// OnDecorationButton of the detail popup instead.
    /// </summary>
    public Action<MyBoardItemBase>? SetDecorationItem;

    /// <summary>What the choice replaces; none if it is added.</summary>
    public Item? SelectItem;

    /// <summary>Board and frame in use.</summary>
    public int SetBoardId, SetBoardFrameId;

    /// <summary>The board is full: sets can't be opened.</summary>
    public bool IsSetDisable;

    /// <summary>Given what closes the popup.</summary>
    public Action<Action>? SetClosePopup;
}

public abstract class DecorationListPopupViewModelBase : PopupViewModelBase
{
    public SortFilterButtonContentController SortFilterButtonContent = new();
    public ViewState SortFilterButtonContent_State;
    public RvbScrollViewModel<DecorationPanelViewModel> DecorationScroll = new();
    /// <summary>
    /// The first two say that the player owns nothing of the kind, the third that the filter has
    /// left nothing over.
    /// </summary>
    public ViewState NonStickerSetLabel_State, NonInteriorLabel_State, NoFilterLabel_State;
    public ItemDetailPopupController ItemDetailPopup = new();

    public enum PopupState { Close = 0 }
}

/// <summary>Lists what the player can put on the board: photos, stickers and titles by sets, all else one by one.</summary>
public abstract class DecorationListPopupControllerBase<T, ARGS> : PopupControllerBase<T, ARGS>
    where T : DecorationListPopupViewModelBase where ARGS : DecorationListPopupLinkerModelBase, new()
{
    /// <summary>
    /// Choices made since the popup was opened, by tab. A tab that is missing here is loaded from
    /// the saved settings when it is first shown.
    /// </summary>
    private readonly Dictionary<DecorationListTabType, SortFilterData> _SortFilterData = [];

    protected T _ViewModel { get; private set; } = null!;

    protected ARGS _Linker { get; private set; } = null!;

    protected MyBoardDecorationListData _ItemList => _Linker.ItemList;

    /// <summary>
    /// The order matters: the fields come first because _OnAction and the lists read them, and old
    /// choices are dropped so that saved ones are loaded afresh. The popup is shown last, with its
    /// first list already filled.
    /// </summary>
    protected override void _Action(T viewModel, ARGS? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        _SortFilterData.Clear();
        args!.SetClosePopup?.Invoke(() => _ClosePopup(viewModel));
        _OnAction();
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// Has to open a tab, through SetTabs or OpenTab, or the list stays unfilled.
    /// </summary>
    protected abstract void _OnAction();

    /// <summary>Names the tabs in their order, and opens one.</summary>
    protected void SetTabs(DecorationListTabType open, params (RvbToggleViewModel Toggle, DecorationListTabType Tab)[] tabs)
    {
        foreach (var (toggle, tab) in tabs)
        {
            toggle.Init = tab == open;
            // A change of tab can report both the toggle that goes off and the one that goes on.
            // Only the latter may open its list, or the tab just left could come back.
            toggle.OnValueChange = isOn =>
            {
                if (isOn)
                    OpenTab(tab);
            };
        }
        // Fills the first list directly instead of relying on Init to raise a change.
        OpenTab(open);
    }

    /// <summary>
    /// Titles get no sort button here, because they are sorted inside their sets. The list is
    /// filled before the button is set up, so it doesn't wait for the button to call back.
    /// </summary>
    protected virtual void OpenTab(DecorationListTabType tab)
    {
        ShowList(tab);
        _ViewModel.SortFilterButtonContent_State = ViewStateUtil.IsVisible(tab is not DecorationListTabType.Achieve);
        if (tab is not DecorationListTabType.Achieve)
            _ViewModel.SortFilterButtonContent.ActionArgs = new()
            {
                ContensKey = KeyOf(tab),
                SortAndFilter = data =>
                {
                    // Stored first, because ShowList reads the choice from the dictionary and not
                    // from an argument.
                    _SortFilterData[tab] = data;
                    ShowList(tab);
                    return null;
                },
            };
    }

    /// <summary>
    /// Each tab saves its choice under its own key. A tab without a case throws, and as ShowList
    /// calls this too, it couldn't be shown at all.
    /// </summary>
    private static ContentKeys KeyOf(DecorationListTabType tab) => tab switch
    {
        DecorationListTabType.Photo => ContentKeys.MyBoardPhoto,
        DecorationListTabType.Sticker => ContentKeys.MyBoardSticker,
        DecorationListTabType.Achieve => ContentKeys.MyBoardUserAchieveSet,
        DecorationListTabType.Interior => ContentKeys.MyBoardInterior,
        DecorationListTabType.Board => ContentKeys.MyBoardBoard,
        DecorationListTabType.BoardFrame => ContentKeys.MyBoardBoardFrame,
        _ => throw new InvalidOperationException($"設定できないタイプです ---> {tab}"),
    };

    private void ShowList(DecorationListTabType tab)
    {
        // Takes the choice made in this popup, or else loads the saved one and remembers it in the
        // same step.
        var choice = _SortFilterData.TryGetValue(tab, out var chosen) ? chosen : _SortFilterData[tab] = SortFilterUtil.LoadSortFilterData(KeyOf(tab));
        // A tab has either sets or single items; if ItemList gives neither, it throws. The count
        // is taken before filtering, so that an empty collection can be told from a filter that
        // leaves nothing.
        var (all, panels) = _ItemList.SetsOf(tab) is { } sets ? (sets.Count, Panels(sets, choice))
            : _ItemList.ItemsOf(tab) is { } items ? (items.Count, Panels(items, choice))
            : throw new InvalidOperationException($"未定義のタイプです ---> {tab}");
        _ViewModel.NonStickerSetLabel_State = ViewStateUtil.IsVisible(tab is DecorationListTabType.Sticker && all == 0);
        _ViewModel.NonInteriorLabel_State = ViewStateUtil.IsVisible(tab is DecorationListTabType.Interior && all == 0);
        // With 5 items and a filter that matches none, this label shows; with 0 items it stays
        // hidden. It also stays hidden if the thing to be replaced is in this tab, since that is
        // listed regardless of the filter.
        _ViewModel.NoFilterLabel_State = ViewStateUtil.IsVisible(all > 0 && panels.Length == 0);
        (_ViewModel.DecorationScroll.List, _ViewModel.DecorationScroll.ScrollPositon) = (panels, 0);
    }

    /// <summary>What is replaced comes first, even if the filter would leave it out.</summary>
    private DecorationPanelViewModel[] Panels(List<MyBoardSetItemBase> sets, SortFilterData choice)
    {
        var selected = sets.Find(set => set.IsSelectFromChild(_Linker.SelectItem));
        // The selected set is taken out here so that it isn't listed twice. If the filter gives A,
        // B, C and B is selected, the list reads B, A, C; if it gives only A and C, the list is
        // the same. Exec gets a fresh array, so the shared list keeps its order.
        IEnumerable<MyBoardSetItemBase> others = SortFilterUtil.Exec(choice, [.. sets]).Where(set => set != selected);
        return [.. (selected is null ? others : others.Prepend(selected))
            .Select(set => new DecorationPanelViewModel(set, new(IsSelect: set == selected, Disable: _Linker.IsSetDisable), OpenSet))];
    }

    private DecorationPanelViewModel[] Panels(List<MyBoardItemBase> items, SortFilterData choice)
    {
        // Compared by IsSame, since SelectItem comes from the opener and needn't be the same
        // object as the one in the list.
        var selected = items.Find(item => MyBoardItemBase.IsSame(item.ItemData, _Linker.SelectItem));
        IEnumerable<MyBoardItemBase> others = SortFilterUtil.Exec(choice, [.. items]).Where(item => item != selected);
        return [.. (selected is null ? others : others.Prepend(selected))
            .Select(item => new DecorationPanelViewModel(item, new(IsSelect: item == selected, IsUsed: IsUsed(item.ItemData)), chosen => _Linker.SetDecorationItem?.Invoke(chosen), ShowDetail))];
    }

    /// <summary>
    /// Only board and frame are marked as in use, because only their ids come with the linker.
    /// Anything else counts as unused.
    /// </summary>
    private bool IsUsed(Item item) => (ItemType)item.ItemType switch
    {
        ItemType.Board => item.ItemId == _Linker.SetBoardId,
        ItemType.BoardFrame => item.ItemId == _Linker.SetBoardFrameId,
        _ => false,
    };

    private void OpenSet(MyBoardSetItemBase set)
    {
        // The panels are already told that they are disabled, but the rule is also kept here, so a
        // press can't open a set on a full board.
        if (!_Linker.IsSetDisable)
            _Linker.OpenDecorationDetailPopup?.Invoke(set);
    }

    private void ShowDetail(MyBoardItemBase item) => _ViewModel.ItemDetailPopup.ActionArgs = new() { Item = item.ItemData };
}

public sealed class DecorationListPopupLinkerModel : DecorationListPopupLinkerModelBase;

public sealed class DecorationListPopupViewModel : DecorationListPopupViewModelBase
{
    public RvbToggleViewModel TabButton01 = new(), TabButton02 = new(), TabButton03 = new(), TabButton04 = new(), TabButton05 = new(), TabButton06 = new();
    public ViewState TabNoticeIcon01_State, TabNoticeIcon02_State, TabNoticeIcon03_State, TabNoticeIcon04_State, TabNoticeIcon05_State, TabNoticeIcon06_State;
}

/// <summary>All that the player can decorate with. It opens on the tab that was left last.</summary>
public sealed class DecorationListPopupController : DecorationListPopupControllerBase<DecorationListPopupViewModel, DecorationListPopupLinkerModel>
{
    /// <summary>
    /// Lives in the controller and not in the view model or linker, so the tab is remembered for as
    /// long as the same controller is used again.
    /// </summary>
    private DecorationListTabType _Tab = DecorationListTabType.Photo;

    protected override void _OnAction()
    {
        _ViewModel.TabNoticeIcon01_State = ViewStateUtil.IsVisible(_ItemList.IsNewPhoto);
        _ViewModel.TabNoticeIcon02_State = ViewStateUtil.IsVisible(_ItemList.IsNewSticker);
        _ViewModel.TabNoticeIcon03_State = ViewStateUtil.IsVisible(_ItemList.IsNewAchieve);
        _ViewModel.TabNoticeIcon04_State = ViewStateUtil.IsVisible(_ItemList.IsNewInterior);
        _ViewModel.TabNoticeIcon05_State = ViewStateUtil.IsVisible(_ItemList.IsNewBoard);
        _ViewModel.TabNoticeIcon06_State = ViewStateUtil.IsVisible(_ItemList.IsNewBoardFrame);
        // The numbers of buttons and notice icons follow the same order of tabs; moving a tab
        // means moving both.
        SetTabs(
            _Tab,
            (_ViewModel.TabButton01, DecorationListTabType.Photo),
            (_ViewModel.TabButton02, DecorationListTabType.Sticker),
            (_ViewModel.TabButton03, DecorationListTabType.Achieve),
            (_ViewModel.TabButton04, DecorationListTabType.Interior),
            (_ViewModel.TabButton05, DecorationListTabType.Board),
            (_ViewModel.TabButton06, DecorationListTabType.BoardFrame));
    }

    /// <summary>
    /// SetTabs calls this as well, for the first tab and for each later change, so the memory is
    /// always up to date.
    /// </summary>
    protected override void OpenTab(DecorationListTabType tab)
    {
        _Tab = tab;
        base.OpenTab(tab);
    }
}

public sealed class DecorationChangePopupLinkerModel : DecorationListPopupLinkerModelBase;

public sealed class DecorationChangePopupViewModel : DecorationListPopupViewModelBase
{
    public RvbToggleViewModel TabButton01 = new(), TabButton02 = new(), TabButton03 = new();
    public ViewState TabNoticeIcon01_State, TabNoticeIcon02_State, TabNoticeIcon03_State;
}

/// <summary>What can take the place of something on the board; it opens on the tab where that is.</summary>
public sealed class DecorationChangePopupController : DecorationListPopupControllerBase<DecorationChangePopupViewModel, DecorationChangePopupLinkerModel>
{
    protected override void _OnAction()
    {
        _ViewModel.TabNoticeIcon01_State = ViewStateUtil.IsVisible(_ItemList.IsNewPhoto);
        _ViewModel.TabNoticeIcon02_State = ViewStateUtil.IsVisible(_ItemList.IsNewSticker);
        _ViewModel.TabNoticeIcon03_State = ViewStateUtil.IsVisible(_ItemList.IsNewAchieve);
        // SelectItem is required here, unlike in the full list: without it there is no tab to
        // open. Interiors, boards and frames have no tab in this popup.
        SetTabs(
            TabOf(_Linker.SelectItem!),
            (_ViewModel.TabButton01, DecorationListTabType.Photo), (_ViewModel.TabButton02, DecorationListTabType.Sticker), (_ViewModel.TabButton03, DecorationListTabType.Achieve));
    }

    /// <summary>
    /// Several types share a tab, such as the three kinds of sticker. A type outside these three
    /// groups throws before the popup is shown.
    /// </summary>
    private static DecorationListTabType TabOf(Item item) => (DecorationItemType)item.ItemType switch
    {
        DecorationItemType.BeforePhoto or DecorationItemType.AfterPhoto or DecorationItemType.BeforePortrait or DecorationItemType.AfterPortrait => DecorationListTabType.Photo,
        DecorationItemType.CharaSticker or DecorationItemType.Sticker or DecorationItemType.CostumeSticker => DecorationListTabType.Sticker,
        DecorationItemType.Achieve or DecorationItemType.CharaAchieve or DecorationItemType.CardAchieve => DecorationListTabType.Achieve,
        _ => throw new InvalidOperationException($"未定義のタイプです ---> {item.ItemType}"),
    };
}

public sealed class TemplateDecorationChangePopupLinkerModel : DecorationListPopupLinkerModelBase
{
    /// <summary>
    /// Chosen by the opener. It must be one of the types in Named, or opening throws.
    /// </summary>
    public DecorationListTabType TabType;
}

public sealed class TemplateDecorationChangePopupViewModel : DecorationListPopupViewModelBase
{
    public string TitleLabel = "";
}

/// <summary>What fits a place of a template.</summary>
public sealed class TemplateDecorationChangePopupController : DecorationListPopupControllerBase<TemplateDecorationChangePopupViewModel, TemplateDecorationChangePopupLinkerModel>
{
    /// <summary>
    /// The order is fixed by the numbers in the text keys, which are the places in this array plus
    /// 1. Putting a new type anywhere but at the end would rename those after it.
    /// </summary>
    private static readonly DecorationListTabType[] Named =
    [
        DecorationListTabType.Photo, DecorationListTabType.Sticker, DecorationListTabType.Achieve, DecorationListTabType.Interior, DecorationListTabType.Board, DecorationListTabType.BoardFrame,
    ];

    protected override void _OnAction()
    {
        // Interior is at place 3 and so gets the name with number 4. A type that isn't found gives
        // -1, fails the pattern and throws.
        var name = Array.IndexOf(Named, _Linker.TabType) is >= 0 and var place ? place + 1 : throw new InvalidOperationException($"未定義のタイプです ---> {_Linker.TabType}");
        _ViewModel.TitleLabel = LocalizeUtil.GetUILocalizeText($"[@#テンプレート配置_配置物選択PU_└装飾名{name}]") + LocalizeUtil.GetUILocalizeText("[@#テンプレート配置_配置物選択PU_PU見出し]");
        // There are no toggles, so the only tab is opened directly; sorting and the empty labels
        // still work as in the other lists.
        OpenTab(_Linker.TabType);
    }
}

public sealed class DecorationDetailListPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// The set whose contents are listed; the opener must give one.
    /// </summary>
    public MyBoardSetItemBase SetItem = null!;
    public Action<MyBoardItemBase>? OnDecorationButton;
    public Item? SelectItem;
    public Action<Action>? SetClosePopup;
}

public sealed class DecorationDetailListPopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "";
    public SortFilterButtonContentController SortFilterButtonContent = new();
    public ViewState SortFilterButtonContent_State, NoFilterLabel_State;
    public RvbScrollViewModel<DecorationPanelViewModel> DecorationScroll = new();
    public ItemDetailPopupController ItemDetailPopup = new();

    public enum PopupState { Close = 0 }
}

/// <summary>What is in a set. Only titles are so many that they can be sorted.</summary>
public sealed class DecorationDetailListPopupController : PopupControllerBase<DecorationDetailListPopupViewModel, DecorationDetailListPopupLinkerModel>
{
    private DecorationDetailListPopupViewModel _ViewModel = null!;
    private DecorationDetailListPopupLinkerModel _Linker = null!;

    protected override void _Action(DecorationDetailListPopupViewModel viewModel, DecorationDetailListPopupLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        args!.SetClosePopup?.Invoke(() => _ClosePopup(viewModel));
        viewModel.TitleLabel = args.SetItem.SetName;
        var areTitles = args.SetItem is MyBoardSetItemAchieve;
        viewModel.SortFilterButtonContent_State = ViewStateUtil.IsVisible(areTitles);
        // Titles start with their saved choice, under a different key from the one for sets of
        // titles. Other sets are listed with null for a choice, and their sort button stays
        // hidden.
        ShowList(areTitles ? SortFilterUtil.LoadSortFilterData(ContentKeys.MyBoardUserAchieve) : null);
        if (areTitles)
            viewModel.SortFilterButtonContent.ActionArgs = new()
            {
                ContensKey = ContentKeys.MyBoardUserAchieve,
                SortAndFilter = data =>
                {
                    // The choice isn't kept in a field, because there is only one list and each
                    // call brings the full choice along.
                    ShowList(data);
                    return null;
                },
            };
        _ShowPopup(viewModel, args);
    }

    private void ShowList(SortFilterData? choice)
    {
        var all = _Linker.SetItem.Decorations;
        // Searched in the whole set, before the filter, so that the decoration to be replaced is
        // found even if the filter hides it.
        var selected = Array.Find(all, item => MyBoardItemBase.IsSame(item.ItemData, _Linker.SelectItem));
        var others = SortFilterUtil.Exec(choice, all).Where(item => item != selected);
        _ViewModel.DecorationScroll.List = [.. (selected is null ? others : others.Prepend(selected))
            .Select(item => new DecorationPanelViewModel(item, new(IsSelect: item == selected), Choose, chosen => _ViewModel.ItemDetailPopup.ActionArgs = new() { Item = chosen.ItemData }))];
        _ViewModel.DecorationScroll.ScrollPositon = 0;
        // Counts the finished list, so the label also shows for a set that is empty from the
        // start, but not while the replaced decoration is listed.
        _ViewModel.NoFilterLabel_State = ViewStateUtil.IsVisible(_ViewModel.DecorationScroll.List.Length == 0);
    }

    private void Choose(MyBoardItemBase item)
    {
        // Picking what is already in place does nothing, so the opener is never asked to replace a
        // decoration with itself.
        if (!MyBoardItemBase.IsSame(item.ItemData, _Linker.SelectItem))
            _Linker.OnDecorationButton?.Invoke(item);
    }
}
