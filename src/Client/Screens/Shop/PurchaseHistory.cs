/*
 * Fetches the player's purchases and shows them in a list that can be turned round.
 * PurchaseHistory makes the server requests and links the popups by filling their ActionArgs: from
 * a row to the product details, and from the history's closing result to the paid notes that are
 * left. The history controller only sorts and displays what its linker holds, and it reports taps
 * on a row through the linker's callback.
 */
using static Define.NotesShop;
using static Define.SortFilter;
using static Define.Thumbnail;

namespace Clubroom.Client.Screens.Shop;

/// <summary>Leads from what was bought to the details of a set or pass, and to the notes that are left of each purchase.</summary>
public sealed class PurchaseHistory(
    NotesShopHistoryPopupController history, NotesShopProductDetailPopupController detail, UnUsedPaidNotesPurchaseHistoryPopupController notes)
{
    /// <summary>
    /// Shared by the history rows and the product details. An id of 0, which the history uses for
    /// an unreadable one, is passed on like any other.
    /// </summary>
    public static ThumbnailViewModelBase ThumbnailOf(int assetId) =>
        new() { ThumbnailImage = Rpath.ShopDetailThumbnail(assetId), Data = new() { Type = ThumbnailType.ItemImageOnly } };

    /// <summary>
    /// The popup gets its arguments only in the answer to the request, so it has its rows from the
    /// start.
    /// </summary>
    public void Open() => ControllerBase.Main.Api(new NotesShopHistoryGet(), (answer, _) => history.ActionArgs = new()
    {
        PurchaseHistoryList = answer.PurchaseHistoryList,
        OpenProductDetailPopup = product => detail.ActionArgs = new() { Product = product, BuyButtonViewState = ViewState.Invisible },
        OnComplete = answer =>
        {
            // This inner answer is the number of the popup's result and hides the server's answer
            // of the same name. Only PaidNotesPopupButton leads on; Close ends here.
            if (answer == (int)NotesShopHistoryPopupViewModel.PopupState.PaidNotesPopupButton)
                OpenNotes(notes);
        },
    }, null);

    /// <summary>
    /// Static and given its popup, so that it can be called without a PurchaseHistory.
    /// </summary>
    public static void OpenNotes(UnUsedPaidNotesPurchaseHistoryPopupController popup) => ControllerBase.Main.Api(new NotesHistoryGet(), (answer, _) =>
    {
        // The balance just received is passed on before the popup opens with the same two numbers,
        // so that both agree.
        VirtualMoneyInfo.SetVirtualMoneyNum(answer.PaidVirtualMoneyNum, answer.FreeVirtualMoneyNum);
        popup.ActionArgs = new()
        {
            PaidVirtualMoneyNum = answer.PaidVirtualMoneyNum,
            FreeVirtualMoneyNum = answer.FreeVirtualMoneyNum,
            PaidNotesHistoryList = answer.PaidNotesHistoryList,
        };
    }, null);
}

public sealed class NotesShopHistoryPopupLinkerModel : PopupLinkerModelBase
{
    public NotesShopHistoryPurchaseHistoryList[] PurchaseHistoryList = [];
    public Action<ProductData>? OpenProductDetailPopup;
}

public sealed class NotesShopHistoryPopupViewModel : PopupViewModelBase
{
    public TapAction? OrderButton;
    public ViewState AscendingLabel_State = ViewState.Invisible, DescendingLabel_State = ViewState.Invisible;
    public ViewState AscendingIcon_State = ViewState.Invisible, DescendingIcon_State = ViewState.Invisible;
    public RvbScrollViewModel<HistoryProductPanelViewModel> HistoryListScroll = new();
    public ViewState HistoryListNoneLabel_ViewState;

    /// <summary>
    /// PurchaseHistory.Open compares the popup's result with PaidNotesPopupButton to decide whether
    /// the notes follow.
    /// </summary>
    public enum PopupState { Close = 0, PaidNotesPopupButton = 1 }
}

/// <summary>Something that the player has bought.</summary>
public sealed class HistoryProductPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase HistoryThumSquare = new();
    public string ProductNameLabel = "";
    public string ProductDetailLabel = "";
    public string BuyDateLabel = "";
    public ViewState ProductDetailButton_ViewState;
    public TapAction? ProductDetailButton;
}

/// <summary>All purchases, the latest first unless the player turns the list.</summary>
public sealed class NotesShopHistoryPopupController : PopupControllerBase<NotesShopHistoryPopupViewModel, NotesShopHistoryPopupLinkerModel>
{
    protected override string _SharedPath => "Assets/App/Scenes/NotesShop/AssetBundles/History.prefab";

    protected override void _Action(NotesShopHistoryPopupViewModel viewModel, NotesShopHistoryPopupLinkerModel? args)
    {
        // The times are compared as texts, which gives the order of time only while they are
        // written year first with fixed widths: "2024/01/09" sorts before "2024/01/10". ToArray
        // makes a separate array, so turning it below leaves the linker's own untouched.
        var rows = args!.PurchaseHistoryList.OrderByDescending(row => row.PurchaseDateTime, StringComparer.Ordinal).ToArray();
        var order = Order.Descending;
        viewModel.HistoryListNoneLabel_ViewState = ViewStateUtil.IsVisible(rows.Length == 0);
        viewModel.OrderButton = () =>
        {
            // The order and the rows must change together, since the labels follow the one and the
            // list the other. Reversing twice brings back the first arrangement, even among equal
            // times.
            order = order is Order.Descending ? Order.Ascending : Order.Descending;
            Array.Reverse(rows);
            Show();
        };
        // Fills the list before the popup appears; later calls come from the order button.
        Show();
        _ShowPopup(viewModel, args);

        // Captures order and rows, so it displays their state at the time of the call. It builds
        // the row models anew and returns to the start of the list.
        void Show()
        {
            viewModel.AscendingLabel_State = viewModel.AscendingIcon_State = ViewStateUtil.IsVisible(order is Order.Ascending);
            viewModel.DescendingLabel_State = viewModel.DescendingIcon_State = ViewStateUtil.IsVisible(order is Order.Descending);
            viewModel.HistoryListScroll.List = Array.ConvertAll(rows, row => Describe(row, args));
            viewModel.HistoryListScroll.ScrollPositon = 0;
        }
    }

    private static HistoryProductPanelViewModel Describe(NotesShopHistoryPurchaseHistoryList row, NotesShopHistoryPopupLinkerModel linker)
    {
        // The id comes as text; null or anything that isn't a number becomes 0 instead of
        // throwing.
        var assetId = int.TryParse(row.AssetId, out var number) ? number : 0;
        // Plain notes have no details button. For the others, the product handed on carries just
        // four values, among them the name, picture and page that the details popup reads; its
        // remaining fields keep their defaults.
        return new()
        {
            HistoryThumSquare = PurchaseHistory.ThumbnailOf(assetId),
            ProductNameLabel = row.Name,
            ProductDetailLabel = row.Description,
            BuyDateLabel = Util.String.GetDateTimeSecTextSeparateShash(row.PurchaseDateTime),
            ProductDetailButton_ViewState = ViewStateUtil.IsVisible((ProductType)row.ProductType is not ProductType.Notes),
            ProductDetailButton = () => linker.OpenProductDetailPopup?.Invoke(new() { Id = row.Id, AssetId = assetId, Name = row.Name, ProductDetailUrl = row.ProductDetailUrl }),
        };
    }
}
