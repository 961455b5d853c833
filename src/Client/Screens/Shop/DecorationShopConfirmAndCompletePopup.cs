/*
 * Shows one popup in two modes for the decoration shop: the question before a purchase and the
 * completion after it. It sends no request. The buy button closes the popup with the answer Buy,
 * and the shop's content controller then makes the purchase and opens the popup anew with
 * Status.Complete. The whole view is built from the linker in a single pass.
 */
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Screens.Shop;

public sealed class DecorationShopConfirmAndCompletePopupLinkerModel : PopupLinkerModelBase
{
    public Status ShowStatus;
    public List<ShopItem> ShopItemList = [];
    public int BeforeMedalNum;

    /// <summary>Known once everything is bought.</summary>
    public int AfterMedalNum;
    /// <summary>
    /// Chooses where the remaining medals come from, while ShowStatus chooses titles and buttons.
    /// Set the two together: true with Confirm, false with Complete.
    /// </summary>
    public bool IsConfirm;

    public enum Status { Confirm = 0, Complete = 1 }
}

public sealed class DecorationShopConfirmAndCompletePopupViewModel : PopupViewModelBase
{
    public ViewState ConfirmTitleLabel_State, CompleteTitleLabel_State, ConfirmDescriptionLabel_State, CompleteDescription_State;

    /// <summary>Tells that a set's stickers lie elsewhere than others.</summary>
    public ViewState DiffSetDescription_State;
    public ViewState PopupChoiceButtonContent_State, CompleteCloseButton_State;
    public RvbScrollViewModel<PurchaseItemPanelViewModel> PurchaseItemScroll = new();
    public TapAction? BuyButton;
    public string BeforeMedalNumLabel = "", AfterMedalNumLabel = "";
    public ViewState ConfirmSE_State = ViewState.Invisible, CompleteSE_State = ViewState.Invisible;
    public ItemDetailPopupController ItemDetailPopup = new();

    public enum PopupState { Cancel = 0, Buy = 1, CompleteClose = 2 }
}

/// <summary>Asks whether the player means it, and shows what was bought.</summary>
public sealed class DecorationShopConfirmAndCompletePopupController : PopupControllerBase<DecorationShopConfirmAndCompletePopupViewModel, DecorationShopConfirmAndCompletePopupLinkerModel>
{
    protected override void _Action(DecorationShopConfirmAndCompletePopupViewModel viewModel, DecorationShopConfirmAndCompletePopupLinkerModel? args)
    {
        var products = args!.ShopItemList.ConvertAll(item => MasterUtil.Get<MstDecorationProducts>(item.MstProductId));
        var isConfirm = args.ShowStatus is DecorationShopConfirmAndCompletePopupLinkerModel.Status.Confirm;
        // Of the sets that the products belong to, the last one found decides, and products
        // without a set are passed over. If the sets in list order have notice types 1 and 0, no
        // note appears. It is shown on the completion alone.
        var hasNote = products.Select(product => MasterUtil.Find<MstDecorationProductSets>(product.setId)).LastOrDefault(set => set is not null) is { purchasedNoticeType: 1 };
        viewModel.BuyButton = () => _ClosePopup(viewModel, DecorationShopConfirmAndCompletePopupViewModel.PopupState.Buy);
        viewModel.PurchaseItemScroll.List = [.. args.ShopItemList.Select(item =>
        {
            var thumbnail = new ThumbnailViewModelBase().SetMyBoardItem(item.Item!);
            // A long press opens the item's details, so each ShopItem needs its Item.
            thumbnail.ThumRoot_Long = () => viewModel.ItemDetailPopup.ActionArgs = new() { Item = item.Item! };
            return new PurchaseItemPanelViewModel { ThumSquare = thumbnail, ItemNameLabel = Util.Item.GetMstItem(item.Item!).name ?? "" };
        })];
        viewModel.PurchaseItemScroll.ScrollPositon = 0;
        viewModel.BeforeMedalNumLabel = Util.String.GetSeparatedNum(args.BeforeMedalNum);
        // The question works the remainder out from the master prices: 1000 medals less 300 and
        // 200 give 500. The completion takes AfterMedalNum, which the caller got from the
        // purchase.
        viewModel.AfterMedalNumLabel = Util.String.GetSeparatedNum(args.IsConfirm ? args.BeforeMedalNum - products.Sum(product => product.price) : args.AfterMedalNum);

        viewModel.PopupChoiceButtonContent_State = viewModel.ConfirmTitleLabel_State = viewModel.ConfirmDescriptionLabel_State = viewModel.ConfirmSE_State = ViewStateUtil.IsVisible(isConfirm);
        viewModel.CompleteCloseButton_State = viewModel.CompleteTitleLabel_State = viewModel.CompleteDescription_State = viewModel.CompleteSE_State = ViewStateUtil.IsVisible(!isConfirm);
        viewModel.DiffSetDescription_State = ViewStateUtil.IsVisible(!isConfirm && hasNote);
        _ShowPopup(viewModel, args);
    }
}
