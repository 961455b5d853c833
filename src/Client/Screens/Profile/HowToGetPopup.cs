/*
 * Lists items the player lacks, each with a button to the content where it can be had.
 * HowToGetPopupController keeps only items with a route, and each panel reads that route and any
 * event from the master tables. A tap comes back to Go, which either reports that the event is
 * over and rebuilds the list, or changes the content. The popup doesn't close itself on the way:
 * it puts ClosePopup on the linker for whoever changes the content.
 */
using System.Globalization;
using Clubroom.Client.Screens.Events;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Profile;

public sealed class HowToGetPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// Items without a route are left out of the list without notice.
    /// </summary>
    public List<NotEnoughItemData> NotEnoughItemList = [];

    /// <summary>Switches the main scene's content. Whoever sets it calls <see cref="ClosePopup"/> afterwards.</summary>
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;

    /// <summary>Takes the place of <see cref="ChangeContent"/>.</summary>
    public Action<int>? SpecialChangeContent;

    /// <summary>Set by the popup: closes it once the content has changed.</summary>
    public Action? ClosePopup;
}

public sealed class HowToGetPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<HowToGetPanelViewModel> HowToGetScroll = new();

    [Bind(Hierarchy = R.Hierarchies.EventExpired)]
    public EventExpiredPopupController EventExpiredPopup = new();

    /// <summary>
    /// ChangeScene is the result when the popup closes through the linker's ClosePopup.
    /// </summary>
    public enum PopupState { Close = 0, ChangeScene = 1 }
}

/// <summary>An item that the player lacks, where it can be had, and the way there.</summary>
public sealed class HowToGetPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThum = new();
    public string ItemNameLabel = "";
    public string DescriptionLabel = "";
    public string NotEnoughNumLabel = "";
    public TapAction? ContentButton;
    public ViewState ContentButton_State;
    public string ContentLabel = "";

    public HowToGetPanelViewModel() { }

    /// <param name="go">Given the content that the item comes from, and whether the item's event is over.</param>
    public HowToGetPanelViewModel(NotEnoughItemData missing, Action<ContentId, bool> go)
    {
        // Takes the first route for the item's type, not for the single item; the controller has
        // already dropped types without one.
        var route = MasterUtil.GetFirst<MstGetItemScenes>(mst => mst.itemType == missing.Item.ItemType);
        ItemThum.SetItem(missing.Item, showCount: false);
        ItemNameLabel = Util.Item.GetMstItem(missing.Item).name ?? "";
        NotEnoughNumLabel = Util.String.GetSeparatedNum(missing.NotEnoughNum);
        // Must be set before ShowEvent, which appends its lines to this text.
        DescriptionLabel = Util.String.GetColorText(route.description ?? "", ColorPalette.Default);
        ContentLabel = NameOf((ContentId)route.sceneId);
        var source = FindEvent(missing.Item);
        if (source is not null)
            ShowEvent(source);
        // The event's end is checked again at the tap, so one that runs out while the popup is
        // open is noticed. Items without an event are never over.
        ContentButton = () => go((ContentId)route.sceneId, source is not null && IsOver(source));
    }

    /// <summary>The records of some cards' skills come from one event alone.</summary>
    private static MstEvents? FindEvent(Item item) => (ItemType)item.ItemType == ItemType.EventSkillCharacter
        ? MasterUtil.Get<MstEvents>(MasterUtil.Get<MstItemCardSkillEventCards>(item.ItemId).eventId)
        : null;

    /// <summary>
    /// The end itself counts as over: with an end at 12:00, 11:59 is still in time and 12:00 is
    /// not. A missing or unreadable date throws.
    /// </summary>
    private static bool IsOver(MstEvents source) => Util.Date.FixedTime >= DateTime.Parse(source.endAt!, CultureInfo.InvariantCulture);

    /// <summary>
    /// A content without a button text throws, so a new route in the tables also needs a
    /// HowToGetButton key in MainContents.
    /// </summary>
    private static string NameOf(ContentId content) => MainContents.Describe(content) is { HowToGetButton: { Length: > 0 } key }
        ? Text(key)
        : throw new InvalidOperationException($"未登録のコンテンツです:{(int)content}");

    private static string Text(string key, params string?[] values) => LocalizeUtil.GetUILocalizeText($"[@入手方法確認PU_入手方法確認PU_{key}]", values);

    /// <summary>
    /// Adds the event's name, and a red notice once it is over. The button is visible only while
    /// the event runs; for items without an event this method isn't called and the state keeps its
    /// default.
    /// </summary>
    private void ShowEvent(MstEvents source)
    {
        DescriptionLabel += "\n" + Util.String.GetColorText(Text("イベント名", source.name), ColorPalette.Default);
        ContentButton_State = ViewStateUtil.IsVisible(!IsOver(source));
        if (IsOver(source))
            DescriptionLabel += "\n" + Util.String.GetColorText(Text("注意文言：イベント期間外"), ColorPalette.Red);
    }
}

/// <summary>Tells where to get what the player lacks, and leads there.</summary>
public sealed class HowToGetPopupController : PopupControllerBase<HowToGetPopupViewModel, HowToGetPopupLinkerModel>
{
    private HowToGetPopupViewModel _ViewModel = null!;
    private HowToGetPopupLinkerModel _Linker = null!;

    protected override void _Action(HowToGetPopupViewModel viewModel, HowToGetPopupLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        // Set before the popup is shown, so it is ready by the time a tap can change the content.
        _Linker.ClosePopup = () => _ClosePopup(viewModel, HowToGetPopupViewModel.PopupState.ChangeScene);
        ShowItems();
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// Runs at opening and again after the notice of an expired event; the new panels then check
    /// the dates anew.
    /// </summary>
    private void ShowItems()
    {
        _ViewModel.HowToGetScroll.List = [.. _Linker.NotEnoughItemList.Where(HasWay).Select(missing => new HowToGetPanelViewModel(missing, Go))];
        _ViewModel.HowToGetScroll.ScrollPositon = 0;
    }

    /// <summary>
    /// False both when the type has no row and when its row has scene 0.
    /// </summary>
    private static bool HasWay(NotEnoughItemData missing) =>
        Array.Find(MasterUtil.GetTable<MstGetItemScenes>(), mst => mst.itemType == missing.Item.ItemType) is { sceneId: not 0 };

    /// <summary>
    /// The order matters: an expired event stops the move, then SpecialChangeContent goes before
    /// ChangeContent. Having neither throws, but only at the tap. RaidEvent goes through Util.Event
    /// instead of being opened directly by its number.
    /// </summary>
    private void Go(ContentId content, bool isOver)
    {
        if (isOver)
            // Whatever comes from an event that is over has lost its button.
            _ViewModel.EventExpiredPopup.ActionArgs = new() { OnComplete = _ => ShowItems() };
        else if (_Linker.SpecialChangeContent is { } change)
            change((int)content);
        else if (_Linker.ChangeContent is null)
            throw new InvalidOperationException("コンテンツ遷移のアクションが設定されていません");
        else if (content == ContentId.RaidEvent)
            Util.Event.ChangeSceneToEvent(_Linker.ChangeContent);
        else
            _Linker.ChangeContent((int)content, null, true);
    }
}
