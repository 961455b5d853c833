/*
 * Shows what a player holds on three tabs, and lets the chosen item be used, traded or followed to
 * the screen where it is spent. The list is fetched before the content opens and reaches it
 * through the linker. From then on _ApiData is the working copy: Show filters it into thumbnails,
 * Subtract lowers its counts, and Exchange and LookAgain put fresh data from the server into it.
 * These changes end in Show, which selects the first item again, so that Select and OfferUse
 * refill the details. Both item buttons pass through Check, which looks at the end date and may
 * ask before the action runs.
 */
using Clubroom.Client.Screens.Board;
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Gacha;
using Clubroom.Client.Screens.Recovery;
using static Define.CardEnhance;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Profile;

public sealed class ItemListContentLinkerModel : MainContentLinkerBase
{
    /// <summary>
    /// Filled in _OnBeforeActionApi before onComplete is called, which is why _OnAction may take it
    /// as present.
    /// </summary>
    internal ItemListContents? Response { get; set; }
}

public sealed class ItemListContentViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();
    public RvbToggleViewModel ConsumeItemToggle = new(), ReinforceItemToggle = new(), RewardItemToggle = new();
    public RvbScrollViewModel<ThumbnailViewModelBase> ItemListScroll = new();
    public ViewState NotHaveItemLabel_State, ItemDetailContent_State;

    // The chosen item.
    public ThumbnailViewModelBase ItemDetailContentThumSquare = new();
    public string ItemNameLabel = "", DescriptionLabel = "", LimitedLabel = "";
    public ViewState LimitedContent_State, LimitCautionContent_State, SpReleaseCautionContent_State;
    public TapAction? ItemListButton, ItemTradeButton;
    public ViewState ItemListButton_State, ItemTradeButton_State;
    public string ItemListButtonLabel = "";

    public DefaultCancelOkPopupController OverLimitPopup = new(), OverPossesionPopup = new();
    public ItemUseConfirmPopupController ItemUseConfirmPopup = new();
    public ItemTradePopupController ItemTradePopup = new();
    public RecoveryPopupContentController RecoveryPopupContent = new();
}

/// <summary>Everything that the player owns, on the shelves of the storeroom. What is chosen can be used, or leads to where it is.</summary>
public sealed class ItemListContentController : MainContentControllerBase<ItemListContentViewModel, ItemListContentLinkerModel>
{
    private const int BGM_ID = 2, Desk = 10007;

    /// <summary>Counts of more digits have no room under a picture.</summary>
    private const int LIMIT_DIGIT = 7;

    private ItemListContentViewModel _ViewModel = null!;
    private ItemListContentLinkerModel _Linker = null!;
    /// <summary>
    /// At first the same object as the linker's Response. Its counts and its list are altered in
    /// place, until LookAgain puts a new answer here.
    /// </summary>
    private ItemListContents _ApiData = null!;
    /// <summary>
    /// Kept so that a refresh after use or exchange comes back to the tab on which the player was.
    /// </summary>
    private TabType _SelectTabType;
    /// <summary>
    /// The thumbnail that carries the selection mark. Show sets it to null, because the thumbnails
    /// it builds replace the ones marked before.
    /// </summary>
    private ThumbnailViewModelBase? _selected;

    /// <summary>
    /// The numbers are compared with tabType in the master table, so they can't be renumbered here
    /// alone.
    /// </summary>
    private enum TabType { Consume = 1, Reinforce = 2, Reward = 3 }

    protected override void _OnBeforeActionApi(ItemListContentLinkerModel linker, Action onComplete)
    {
        _SetBackground?.Invoke(new() { BackgroundImagePath = Rpath.BackGround(Desk) });
        _Api(new ItemListGet(), (answer, _) =>
        {
            linker.Response = answer;
            onComplete();
        });
    }

    protected override void _OnAction(ItemListContentViewModel viewModel, ItemListContentLinkerModel linker)
    {
        (_ViewModel, _Linker, _ApiData) = (viewModel, linker, linker.Response!);
        _SetBgm?.Invoke(BGM_ID);
        // The header can spend items too, so its recovery goes through Subtract like that of the
        // storeroom. Once presents have been taken, the screen is asked for anew with the same
        // linker, as they may have added items that the local list doesn't know.
        _ShowHeader(viewModel.Header, new()
        {
            OnRecovery = Subtract,
            OnPresnetPopupCompleted = () => _ChangeContent?.Invoke((int)ContentId.ItemList, linker, true),
        });
        SetTab(viewModel.ConsumeItemToggle, TabType.Consume);
        SetTab(viewModel.ReinforceItemToggle, TabType.Reinforce);
        SetTab(viewModel.RewardItemToggle, TabType.Reward);
        // Called directly, so that the first list doesn't depend on whether a toggle reports its
        // starting value.
        Show(TabType.Consume);
        _ShowContent(viewModel, "item_list_fade_in", null);
    }

    protected override void _OnEnd(ItemListContentViewModel viewModel, ItemListContentLinkerModel linker, Action onEnd) =>
        viewModel.FadeAnimation = new AnimModel().Add("item_list_fade_out").OnComplete(onEnd);

    private void SetTab(RvbToggleViewModel toggle, TabType tab)
    {
        toggle.Init = tab is TabType.Consume;
        // The toggle that is switched off reports as well; acting on that would draw the tab being
        // left.
        toggle.OnValueChange = isOn =>
        {
            if (isOn)
                Show(tab);
        };
    }

    /// <summary>
    /// Rebuilds the whole tab from _ApiData, so a change to the data becomes visible by calling
    /// this again. The selection and the scroll position start over.
    /// </summary>
    private void Show(TabType tab)
    {
        (_SelectTabType, _selected) = (tab, null);
        // The key is the item type, so within one tab the table must have a type once;
        // ToDictionary throws on a second row.
        var kinds = MasterUtil.GetTable<MstItemLists>().Where(kind => kind.tabType == (int)tab).ToDictionary(kind => kind.itemType);
        // Items used up stay in _ApiData with a count of 0 and are left out here. The check with
        // ContainsKey also protects the lookup in the sorting below. The sort is stable: items of
        // equal order keep the sequence in which the server sent them.
        ItemListItem[] items = [.. _ApiData.Items
            .Where(entry => entry.Item!.ItemNum > 0 && kinds.ContainsKey(entry.Item.ItemType) && !HasEnded(entry.Item))
            .OrderByDescending(entry => kinds[entry.Item!.ItemType].order)];
        _ViewModel.ItemListScroll.List = [.. items.Select(CreateThumbnail)];
        _ViewModel.ItemListScroll.ScrollPositon = 0;
        _ViewModel.NotHaveItemLabel_State = ViewStateUtil.IsVisible(items.Length == 0);
        _ViewModel.ItemDetailContent_State = ViewStateUtil.IsVisible(items.Length > 0);
        // The thumbnails were made from items in the same sequence, so index 0 means the same item
        // in both. On an empty tab nothing is selected, and the details are hidden with their
        // former texts still in them.
        if (items.Length > 0)
            Select(_ViewModel.ItemListScroll.List[0], items[0]);
    }

    private ThumbnailViewModelBase CreateThumbnail(ItemListItem entry)
    {
        var thumbnail = new ThumbnailViewModelBase(entry.Item!, showCount: true);
        // The thumbnail hands itself to Select, which needs it to move the selection mark.
        thumbnail.ThumRoot = () => Select(thumbnail, entry);
        return thumbnail;
    }

    /// <summary>An item without an end stays.</summary>
    private static bool HasEnded(Item item) => Util.Item.GetMstItem(item).endAt is { Length: > 0 } end && Util.Date.CheckTimeLimit(Util.Date.Read(end));

    /// <summary>
    /// Moves the mark to this thumbnail and fills the detail side from the item and its master
    /// record.
    /// </summary>
    private void Select(ThumbnailViewModelBase thumbnail, ItemListItem entry)
    {
        // The old mark goes before the new one is set. In the other order, a second tap on the
        // same item would leave it without a mark.
        if (_selected is { } before)
            before.SelectImageState = false;
        (_selected, thumbnail.SelectImageState) = (thumbnail, true);

        var (item, record) = (entry.Item!, Util.Item.GetMstItem(entry.Item!));
        var count = Util.String.GetSeparatedNum(item.ItemNum);
        // Digits are counted without separators: 9999999 has seven and fits, 10000000 has eight
        // and doesn't. In the second case the picture goes without a count and the description
        // below carries it.
        var hasRoom = $"{item.ItemNum}".Length <= LIMIT_DIGIT;
        _ViewModel.ItemDetailContentThumSquare = new(item, showCount: hasRoom);
        _ViewModel.ItemNameLabel = record.name ?? "";
        _ViewModel.DescriptionLabel = hasRoom ? record.description ?? "" : $"{record.description}×{count}";
        // A limit of 0 gives no caution. With a limit of 99, a count of 98 shows none and 99 does,
        // so reaching the limit is enough.
        _ViewModel.LimitCautionContent_State = ViewStateUtil.IsVisible(record.limit > 0 && item.ItemNum >= record.limit);
        _ViewModel.LimitedContent_State = ViewStateUtil.IsVisible(entry.LimitedTime != "");
        _ViewModel.LimitedLabel = LocalizeUtil.GetUILocalizeText("[@#アイテム一覧_選択中アイテム情報_有効期限]", Util.Date.LastDay(entry.LimitedTime, "yyyy/MM/dd"));
        OfferUse(item);
    }

    /// <summary>
    /// Sets the use button and the trade button for the chosen item. UseOf supplies the action, and
    /// Check is put in front of it.
    /// </summary>
    private void OfferUse(Item item)
    {
        var (button, act) = UseOf(item);
        // The "or" belongs to the pattern and binds before the &&, so the release status counts
        // for both types. Other types are not locked.
        var isLocked = (ItemType)item.ItemType is ItemType.SPRecovery or ItemType.LimitedStagePoint && !HeaderInfo.UserStatus.IsSpRelease;
        _ViewModel.SpReleaseCautionContent_State = ViewStateUtil.IsVisible(isLocked);
        // Three outcomes: an item without an action has no button, a locked one has a disabled
        // button, and the rest can be tapped.
        _ViewModel.ItemListButton_State = act is null ? ViewState.Invisible : ViewStateUtil.IsEnable(!isLocked);
        _ViewModel.ItemListButtonLabel = act is null ? "" : LocalizeUtil.GetUILocalizeText($"[@#アイテム一覧_選択中アイテム情報_ボタン{button}]");
        // The action is null just where the button has been made invisible above.
        _ViewModel.ItemListButton = () => Check(item, act!);
        // This type has two ways to go: the button above leads to card enhancement, this one
        // trades the item for another.
        _ViewModel.ItemTradeButton_State = ViewStateUtil.IsVisible((ItemType)item.ItemType is ItemType.EventSkillCharacter);
        _ViewModel.ItemTradeButton = () => Check(item, () => OfferExchange(item));
    }

    /// <returns>The number of the button's text, and what it does.</returns>
    private (int Button, Action? Act) UseOf(Item item) => (ItemType)item.ItemType switch
    {
        ItemType.CardPoint or ItemType.CardBuildUp or ItemType.SkillElement or ItemType.SkillCharacter or ItemType.SkillInstrument or ItemType.EventSkillCharacter =>
            (3, () => Go(ContentId.CardEnhance, new CardEnhanceContentLinkerModel { CardContentsType = CardContentsType.EnhanceTop })),
        ItemType.CharaFamiliarity or ItemType.CharaFamiliarityBirthDay => (4, () => Go(ContentId.StudentNoteBook)),
        ItemType.Medal => (1, () => Go(ContentId.MyBoard, new MyBoardContentLinkerModel { IsShowDecorationShop = true })),
        ItemType.SPRecovery or ItemType.StaminaRecovery or ItemType.LimitedStagePoint or ItemType.LimitedStamina or ItemType.EventWhiteDayPresent => (2, () => Recover(item)),
        ItemType.GachaTicket => (5, () => Go(ContentId.Gacha, new GachaLinker { BackContent = ContentId.ItemList, FirstSelectGachaId = MasterUtil.Find<MstItemGachaTickets>(item.ItemId)?.mstGachaId ?? 0 })),
        ItemType.EventSpecialItem => (6, () => Util.Event.ChangeSceneToEvent(_ChangeContent)),
        ItemType.EventPointboost or ItemType.EventChallengeRecovery or ItemType.EventConcertTicket => (7, () => Util.Event.ChangeSceneToEvent(_ChangeContent)),
        ItemType.CardExchangeTicket => (2, () => Go(ContentId.Mypage)),
        _ => (0, null),
    };

    /// <summary>
    /// The linker stays null where the target needs nothing handed over.
    /// </summary>
    private void Go(ContentId content, MainContentLinkerBase? linker = null) => _ChangeContent?.Invoke((int)content, linker, true);

    /// <summary>Acts unless the item has run out meanwhile, and asks first where it is eaten whole.</summary>
    private void Check(Item item, Action act)
    {
        // Show has already left out what had ended, but time runs on while the list is open, so
        // the date is read again at the tap.
        if (HasEnded(item))
            _ViewModel.OverLimitPopup.ActionArgs = new() { OnComplete = _ => LookAgain() };
        else if (MasterUtil.GetFirst<MstItemLists>(kind => kind.itemType == item.ItemType).showPopupType == 1)
            _ViewModel.ItemUseConfirmPopup.ActionArgs = new()
            {
                Item = item,
                OnComplete = answer =>
                {
                    // With any other answer nothing is used and the list stays as it is.
                    if (answer == (int)ItemUseConfirmPopupViewModel.PopupState.Ok)
                        act();
                },
            };
        else
            act();
    }

    /// <summary>
    /// Fetches the list again after an item has ended. Show then filters by the present time and
    /// stays on the same tab.
    /// </summary>
    private void LookAgain() => _Api(new ItemListGet(), (answer, _) =>
    {
        _ApiData = answer;
        Show(_SelectTabType);
    });

    private void Recover(Item item)
    {
        // Belongs to this one opening of the popup. OnRecovery fills it and OnComplete reads it,
        // so if nothing was reported it is still null and Subtract leaves the counts alone.
        Item? used = null;
        _ViewModel.RecoveryPopupContent.ActionArgs = new()
        {
            IsRecoveryStamina = (ItemType)item.ItemType is ItemType.StaminaRecovery or ItemType.LimitedStamina or ItemType.EventWhiteDayPresent,
            DirectUseItem = item,
            OnRecovery = its => used = its,
            OnComplete = () => Subtract(used),
        };
    }

    /// <param name="used">None when notes were paid instead; what isn't on the shelves has no place here either.</param>
    private void Subtract(Item? used)
    {
        // Type and id are compared together, because the item reported need not be the same object
        // as the one in the list.
        if (used is null || Array.Find(_ApiData.Items, entry => (entry.Item!.ItemType, entry.Item.ItemId) == (used.ItemType, used.ItemId)) is not { } entry)
            return;
        // The count of the used item is the amount spent, not what remains: 5 held and 2 used
        // leaves 3. At 0 the entry stays in the data, and Show takes it off the shelf.
        entry.Item!.ItemNum -= used.ItemNum;
        Show(_SelectTabType);
    }

    /// <summary>
    /// The id of the given item leads to a record that names a character, and that character's id
    /// is the id of the item received.
    /// </summary>
    private void OfferExchange(Item keys)
    {
        var record = MasterUtil.Get<MstItemCardSkillEventCards>(keys.ItemId);
        // Looks through the whole list, not just the open tab. A player who has none of it yet
        // starts from 0.
        var held = Array.Find(_ApiData.Items, entry => (entry.Item!.ItemType, entry.Item.ItemId) == ((int)ItemType.SkillCharacter, record.mstCharacterId))?.Item?.ItemNum ?? 0;
        _ViewModel.ItemTradePopup.ActionArgs = new()
        {
            OutItem = keys,
            OutItemName = record.name ?? "",
            InItem = Item.Create(record.mstCharacterId, (int)ItemType.SkillCharacter, held),
            InItemName = MasterUtil.Get<MstItemCardSkillCharacters>(record.mstCharacterId).name ?? "",
            ExchangeItemAction = Exchange,
        };
    }

    /// <summary>
    /// Sends the exchange and takes the item list from the answer, so no counts are worked out
    /// here. The note about too many possessions comes after the list has been renewed.
    /// </summary>
    private void Exchange(Item keys, int count) => _Api(new ItemListExchangePost().Body(new() { ItemId = keys.ItemId, ItemType = keys.ItemType, ExchangeNum = count }), (answer, _) =>
    {
        _ApiData.Items = answer.Items;
        Show(_SelectTabType);
        if (answer.IsPossessionOver)
            _ViewModel.OverPossesionPopup.ActionArgs = new();
    });
}
