namespace Clubroom.Client.Screens.Events;

public sealed class EventPointBoostItemUsePopupLinkerModel : PopupLinkerModelBase
{
    public IEnumerable<Item> ItemList = [];

    /// <summary>The one that is switched on; none if nothing is.</summary>
    public Item? UseCheckItem;

    /// <summary>Takes the item that the player has chosen, or none.</summary>
    public Action<Item?>? UseItemCallback;
}

public sealed class EventPointBoostItemUsePopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<UseItemOnOffPanelViewModel> UseItemScroll = new();
}

/// <summary>An item that helps in an event for as long as it is switched on.</summary>
public sealed class UseItemOnOffPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThumbnail = new();
    public string ItemName = "";
    public string ItemInfo = "";
    public string DeadLineLabel = "";
    public RvbToggleViewModel ButtonOnOff = new();
    public ViewState ButtonOnOff_State;

    public UseItemOnOffPanelViewModel() { }

    public UseItemOnOffPanelViewModel(Item item) => SetItemInfo(item);

    public void SetItemInfo(Item item)
    {
        var record = Util.Item.GetMstItem(item);
        ItemThumbnail = new(item, showCount: true);
        (ItemName, ItemInfo, DeadLineLabel) = (record.name ?? "", record.description ?? "", Util.Date.Until(record.endAt));
        ButtonOnOff_State = ViewStateUtil.IsVisible(item.ItemNum != 0);
    }
}

/// <summary>Lets the player choose an item that brings more points in an event's great concert.</summary>
public sealed class EventPointBoostItemUsePopupController : PopupControllerBase<EventPointBoostItemUsePopupViewModel, EventPointBoostItemUsePopupLinkerModel>
{
    protected override void _Action(EventPointBoostItemUsePopupViewModel viewModel, EventPointBoostItemUsePopupLinkerModel? args)
    {
        viewModel.UseItemScroll.List = [.. args!.ItemList.Select(item =>
        {
            var panel = new UseItemOnOffPanelViewModel(item);
            panel.ButtonOnOff = new()
            {
                IsInit = true,
                IsOn = args.UseCheckItem?.ItemId == item.ItemId,
                OnValueChange = isOn =>
                {
                    args.UseItemCallback?.Invoke(isOn ? item : null);
                    _ClosePopup(viewModel);
                },
            };
            return panel;
        })];
        _ShowPopup(viewModel, args);
    }
}

public sealed class EventBoostItemUseConfirmPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>Takes the item when it is switched on, and none when it is switched off again.</summary>
    public Action<Item?>? UseItemCallback;

    public Item SelectedItem = new();
    public int EventId;
}

public sealed class EventBoostItemUseConfirmPopupViewModel : PopupViewModelBase
{
    public string BodyLabel = "";
    public UseItemOnOffPanelViewModel UseItemOnOffPanel = new();
    public RvbToggleViewModel ButtonNoNextShow = new();

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Reminds a player who holds such an item of using it, unless told not to for this event.</summary>
public sealed class EventBoostItemUseConfirmPopupController : PopupControllerBase<EventBoostItemUseConfirmPopupViewModel, EventBoostItemUseConfirmPopupLinkerModel>
{
    protected override void _Action(EventBoostItemUseConfirmPopupViewModel viewModel, EventBoostItemUseConfirmPopupLinkerModel? args)
    {
        viewModel.UseItemOnOffPanel = new(args!.SelectedItem) { ButtonOnOff = new() { IsInit = true, OnValueChange = isOn => args.UseItemCallback?.Invoke(isOn ? args.SelectedItem : null) } };
        viewModel.BodyLabel = LocalizeUtil.GetUILocalizeText("[@新イベント_アイテム使用確認PU2_説明文]", Util.Item.GetMstItem(args.SelectedItem).name ?? "");
        viewModel.ButtonNoNextShow = new() { IsInit = true, OnValueChange = isOn => _LocalData.Save(LocalDataKeys.EventBoostItemUseConfirmCheckBox, isOn ? args.EventId : 0) };
        _ShowPopup(viewModel, args);
    }
}
