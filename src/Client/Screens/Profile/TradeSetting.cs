/*
 * Builds a new offer in two popups. TradeSettingPopupController holds the two chosen items and the
 * number; a tap on a side calls Choose, which hands the opener a SettingPopupInfo for
 * TradeItemSelectPopupController. That popup gives its choice back through SetItemAction, after
 * which both panels and the number are redrawn. Both sides must be of one kind, so the item
 * already chosen on one side limits the tabs offered for the other. On Ok, PutUp posts the offer
 * and passes the server's new content to the opener.
 */
using Clubroom.Client.Analytics;
using static Clubroom.Client.Screens.Profile.TradeDefine;

namespace Clubroom.Client.Screens.Profile;

public sealed class TradeSettingPopupLinkerModel : PopupLinkerModelBase
{
    public int SlotNum;
    public Item[] SkillCharacterItems = [], SkillInstrumentItems = [];
    public Action<SettingPopupInfo>? ShowItemSelectPopup;
    public Action<TradeContent>? SettingCompleteAction;
}

/// <summary>What one side of a new offer is to be chosen for.</summary>
public sealed class SettingPopupInfo
{
    public Action<Item>? SetItemAction;
    public Item? InItem, OutItem;
    public SelectItemType SelectItemType;

    /// <summary>Both sides are of one kind: as soon as one is chosen, the other has only that tab.</summary>
    public SelectItemTabType SelectItemTabType;
}

public sealed class TradeSettingPopupViewModel : TradePopupViewModelBase
{
    public InOutItemDetailPanelContentViewModel InItemDetailPanelContent = new(), OutItemDetailPanelContent = new();
    public CounterViewModel TradeCounter = new();
    public ViewState OkButton_State;

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Makes an offer: what the player gives, what for, and how many.</summary>
public sealed class TradeSettingPopupController : PopupControllerBase<TradeSettingPopupViewModel, TradeSettingPopupLinkerModel>
{
    private const int MAX_TRADE_NUM = 999;

    private TradeSettingPopupViewModel _ViewModel = null!;
    private TradeSettingPopupLinkerModel _Linker = null!;
    /// <summary>
    /// null until chosen, and cleared again by _Action. _in is what the player asks for, _out what
    /// the player gives.
    /// </summary>
    private Item? _in, _out;
    private int counter;

    /// <summary>
    /// An offer can't exceed what the player holds of the given thing: 1200 held gives 999, 40
    /// gives 40, and nothing chosen gives 0, which keeps OkButton disabled.
    /// </summary>
    private int Most => Math.Min(MAX_TRADE_NUM, _out?.ItemNum ?? 0);

    protected override void _Action(TradeSettingPopupViewModel viewModel, TradeSettingPopupLinkerModel? args)
    {
        (_ViewModel, _Linker, _in, _out) = (viewModel, args!, null, null);
        viewModel.TradeCounter.ButtonPlusImp.HoldTapAction = () => Count(counter + 1);
        viewModel.TradeCounter.ButtonMinusImp.HoldTapAction = () => Count(counter - 1);
        ShowItems();
        Count(0);
        args!.OnComplete = answer =>
        {
            // Both items are set on Ok, since Count enables OkButton only with two items and a
            // number above 0.
            if (answer == (int)TradeSettingPopupViewModel.PopupState.Ok)
                PutUp(_in!, _out!);
        };
        _ShowPopup(viewModel, args);
    }

    private void ShowItems()
    {
        _ViewModel.InItemDetailPanelContent = Side(_in, () => Choose(SelectItemType.InItem, KindOf(_out), item => _in = item));
        // A new item to give drops the number to 0, as the old one was picked against another
        // stock; a new item to ask for leaves it.
        _ViewModel.OutItemDetailPanelContent = Side(_out, () => Choose(SelectItemType.OutItem, KindOf(_in), item => (_out, counter) = (item, 0)));
    }

    private InOutItemDetailPanelContentViewModel Side(Item? item, TapAction choose)
    {
        var side = item is null ? new() : _ViewModel.Detail(item);
        side.ChangeButton = side.PlaceButton = side.Thumbnail.ThumRoot = choose;
        return side;
    }

    private void Choose(SelectItemType side, SelectItemTabType kind, Action<Item> set) => _Linker.ShowItemSelectPopup?.Invoke(new()
    {
        SelectItemType = side,
        SelectItemTabType = kind,
        InItem = _in,
        OutItem = _out,
        SetItemAction = item =>
        {
            set(item);
            ShowItems();
            // The number may be unchanged, but its limit and OkButton depend on the items. With 3
            // of _out set and _in chosen last, this call is what enables the button.
            Count(counter);
        },
    });

    /// <summary>
    /// An item not chosen yet, or of another type, gives Full, so it doesn't limit the other side.
    /// </summary>
    private static SelectItemTabType KindOf(Item? item) => (ItemType?)item?.ItemType switch
    {
        ItemType.SkillCharacter => SelectItemTabType.SkillCharacter,
        ItemType.SkillInstrument => SelectItemTabType.SkillInstrument,
        _ => SelectItemTabType.Full,
    };

    private void Count(int wanted)
    {
        counter = Math.Clamp(wanted, 0, Most);
        _ViewModel.TradeCounter.Show(counter, 0, Most);
        _ViewModel.OkButton_State = ViewStateUtil.IsEnable(counter > 0 && _in is not null && _out is not null);
    }

    private void PutUp(Item wanted, Item given) =>
        _Api(new TradeSettingPost().Body(new() { SlotNum = _Linker.SlotNum, InItem = wanted, OutItem = given, TradeNum = counter }), (answer, _) =>
        {
            // put_up is the thing given, and its item_num is the number held, not the number
            // offered.
            KpiEvents.Send("trade_put_up", () => new Kpi.TradePutUp
            {
                put_up_item_type = given.ItemType, put_up_item_id = given.ItemId, put_up_item_num = given.ItemNum,
                request_item_type = wanted.ItemType, request_item_id = wanted.ItemId, request_item_num = wanted.ItemNum,
            });
            _Linker.SettingCompleteAction?.Invoke(answer.TradeContent!);
        });
}

public sealed class TradeItemSelectPopupLinkerModel : PopupLinkerModelBase
{
    public TradeInfo[] SettingList = [];
    public SettingPopupInfo SettingPopupData = new();
    public Item[] SkillCharacterItems = [], SkillInstrumentItems = [];
}

public sealed class TradeItemSelectPopupViewModel : TradePopupViewModelBase
{
    public ViewState InTradeBodyLabel_State, OutTradeBodyLabel_State;
    public RvbToggleViewModel SkillCharacterButton = new(), InstrumentItemButton = new();
    public ViewState SkillCharacterButton_State, InstrumentItemButton_State;
    public RvbScrollViewModel<ThumbnailViewModelBase> ItemSelectScroll = new();
    public ViewState NoSelectItemContent_State, NoticeInfoContent01_State, NoticeInfoContent02_State, OkButton_State;

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Chooses a thing to give, out of what the player has, or one to ask for, out of all.</summary>
public sealed class TradeItemSelectPopupController : PopupControllerBase<TradeItemSelectPopupViewModel, TradeItemSelectPopupLinkerModel>
{
    private TradeItemSelectPopupViewModel _ViewModel = null!;
    private TradeItemSelectPopupLinkerModel _Linker = null!;
    /// <summary>
    /// Things shown grey that a tap does not select; matched by type and id, not by reference.
    /// </summary>
    private Item[] _taken = [];
    /// <summary>
    /// Keeps the thumbnail beside the item so that Choose can take the mark off it later. While it
    /// is null, OkButton is disabled.
    /// </summary>
    private (Item Item, ThumbnailViewModelBase Thumbnail)? _chosen;

    private SettingPopupInfo Wish => _Linker.SettingPopupData;

    private bool IsGiving => Wish.SelectItemType is SelectItemType.OutItem;

    protected override void _Action(TradeItemSelectPopupViewModel viewModel, TradeItemSelectPopupLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        viewModel.OutTradeBodyLabel_State = ViewStateUtil.IsVisible(IsGiving);
        viewModel.InTradeBodyLabel_State = ViewStateUtil.IsVisible(!IsGiving);
        // What lies in another slot can't be given twice, and nothing is swapped for itself.
        Item?[] taken = IsGiving ? [.. args!.SettingList.Select(slot => slot.OutItem), Wish.InItem] : [Wish.OutItem];
        // OfType drops the nulls that a side not chosen yet or a slot without an OutItem leaves.
        _taken = [.. taken.OfType<Item>()];

        // Full starts with instruments as well; only a fixed SkillCharacter starts with
        // characters.
        var first = Wish.SelectItemTabType is SelectItemTabType.SkillCharacter ? ItemType.SkillCharacter : ItemType.SkillInstrument;
        SetTab(viewModel.SkillCharacterButton, ItemType.SkillCharacter, first);
        SetTab(viewModel.InstrumentItemButton, ItemType.SkillInstrument, first);
        viewModel.SkillCharacterButton_State = ViewStateUtil.IsEnable(Wish.SelectItemTabType is not SelectItemTabType.SkillInstrument);
        viewModel.InstrumentItemButton_State = ViewStateUtil.IsEnable(Wish.SelectItemTabType is not SelectItemTabType.SkillCharacter);
        Show(first);
        args!.OnComplete = answer =>
        {
            // _chosen is set on Ok: Show clears it and disables the button together, and Choose
            // sets it and enables the button.
            if (answer == (int)TradeItemSelectPopupViewModel.PopupState.Ok)
                Wish.SetItemAction?.Invoke(_chosen!.Value.Item);
        };
        _ShowPopup(viewModel, args);
    }

    private void SetTab(RvbToggleViewModel tab, ItemType kind, ItemType first)
    {
        tab.Init = kind == first;
        tab.OnValueChange = isOn =>
        {
            if (isOn)
                Show(kind);
        };
    }

    /// <summary>Each tab begins without a choice.</summary>
    private void Show(ItemType kind)
    {
        // The thumbnails are about to be replaced, so a kept choice would point at one no longer
        // in the list.
        _chosen = null;
        _ViewModel.OkButton_State = ViewState.Disable;
        var held = kind is ItemType.SkillCharacter ? _Linker.SkillCharacterItems : _Linker.SkillInstrumentItems;
        Item[] items = IsGiving ? held : [.. All(kind, held)];
        _ViewModel.ItemSelectScroll.List = [.. items.Select(Describe)];
        _ViewModel.ItemSelectScroll.ScrollPositon = 0;
        _ViewModel.NoSelectItemContent_State = ViewStateUtil.IsVisible(items.Length == 0);
    }

    /// <summary>
    /// Makes an item of each row in the kind's master table except id 0. ItemNum is taken from
    /// held: with 3 held of id 12, id 12 gets 3, and an id not held gets 0. Matching by id alone
    /// relies on Show passing the array that belongs to the kind.
    /// </summary>
    private static IEnumerable<Item> All(ItemType kind, Item[] held)
    {
        IEnumerable<IMstItem> all = kind is ItemType.SkillCharacter ? MasterUtil.GetTable<MstItemCardSkillCharacters>() : MasterUtil.GetTable<MstItemCardSkillInstruments>();
        return all.Where(item => item.id != 0).Select(item => Item.Create(item.id, (int)kind, Array.Find(held, its => its.ItemId == item.id)?.ItemNum ?? 0));
    }

    private ThumbnailViewModelBase Describe(Item item)
    {
        // The type is compared too, as characters and instruments come from separate tables whose
        // ids may coincide.
        var isTaken = Array.Exists(_taken, other => (other.ItemType, other.ItemId) == (item.ItemType, item.ItemId));
        var thumbnail = new ThumbnailViewModelBase(item, showCount: true) { GrayOutImageState = isTaken };
        thumbnail.ThumRoot_Long = () => _ViewModel.ItemDetailPopup.ActionArgs = new() { Item = item };
        thumbnail.ThumRoot = () =>
        {
            if (!isTaken)
                Choose(item, thumbnail);
        };
        return thumbnail;
    }

    private void Choose(Item item, ThumbnailViewModelBase thumbnail)
    {
        // The old mark goes first: if the same thing is tapped again, it is cleared and then set,
        // so it stays chosen.
        if (_chosen is { } before)
            before.Thumbnail.SelectImageState = false;
        thumbnail.SelectImageState = true;
        _chosen = (item, thumbnail);
        _ViewModel.OkButton_State = ViewState.Normal;
    }
}
