/*
 * Holds three popups that surround the product list: thanks after a purchase, the details of a
 * product and a legal notice. Each controller copies what its linker brings into the view model
 * and then calls _ShowPopup. The details and the notice also show a web page, which gets its
 * address only in the callback given to _ShowPopup and loses it again in OnHideBefore. The linkers
 * are the only input, so whoever opens a popup must fill them first.
 */
using Clubroom.Client.Ui.Pages;
using static Define.NotesShop;

namespace Clubroom.Client.Screens.Shop;

// The small popups around the list of products.

public sealed class NotesShopBuyPopupLinkerModel : PopupLinkerModelBase
{
    public ProductType ProductType;
    public string ProductName = "";

    /// <summary>The days that a pass adds.</summary>
    public int AdditionNum;
}

public sealed class NotesShopBuyPopupViewModel : PopupViewModelBase
{
    public ViewState GeneralProductContents_ViewState;
    public string GeneralProductLabel = "";
    public ViewState SpecialProductContents_ViewState;
    public string SpecialProductLabel = "";
    public string SpecialProductAdditionLabel = "";

    public enum PopupState { Close = 0 }
}

/// <summary>Thanks for a purchase.</summary>
public sealed class NotesShopBuyPopupController : PopupControllerBase<NotesShopBuyPopupViewModel, NotesShopBuyPopupLinkerModel>
{
    protected override void _Action(NotesShopBuyPopupViewModel viewModel, NotesShopBuyPopupLinkerModel? args)
    {
        // Exactly one of the two content groups is visible. A ProductType that isn't SpecialPass,
        // whether notes or a set, gets the general one.
        var isPass = args!.ProductType is ProductType.SpecialPass;
        viewModel.GeneralProductContents_ViewState = ViewStateUtil.IsVisible(!isPass);
        viewModel.SpecialProductContents_ViewState = ViewStateUtil.IsVisible(isPass);
        // Both labels get the same sentence with the product's name, since the visible group
        // decides which of them is seen.
        viewModel.GeneralProductLabel = viewModel.SpecialProductLabel = LocalizeUtil.GetUILocalizeText("[@#ノーツショップ_購入完了PU_購入完了文言]", args.ProductName);
        viewModel.SpecialProductAdditionLabel = LocalizeUtil.GetUILocalizeText("[@#ノーツショップ_購入完了PU_優待チケット購入完了文言]", args.ProductName, $"{args.AdditionNum}");
        _ShowPopup(viewModel, args);
    }
}

public sealed class NotesShopProductDetailPopupLinkerModel : PopupLinkerModelBase
{
    public ProductData Product = new();
    /// <summary>
    /// The opener decides about the buy button; the purchase history, for instance, passes
    /// Invisible because it shows things already bought.
    /// </summary>
    public ViewState BuyButtonViewState;

    /// <summary>Set by the popup.</summary>
    public Action? CloseProductDetaipPopup;
}

public sealed class NotesShopProductDetailPopupViewModel : PopupViewModelBase
{
    public string ProductName = "";
    public ThumbnailViewModelBase ProductThumSquare = new();
    public ViewState ProductDetailWebView_ViewState = ViewState.Invisible;
    public RvbWebViewModel ProductDetailWebView = new();

    [Optional]
    public ViewState BuyButtonViewState;
    public ViewState BuyButton_ViewState;

    public enum PopupState { Close = 0, Buy = 1 }
}

/// <summary>Everything about a set or a pass, on a page of its own.</summary>
public sealed class NotesShopProductDetailPopupController : PopupControllerBase<NotesShopProductDetailPopupViewModel, NotesShopProductDetailPopupLinkerModel>
{
    protected override string _SharedPath => "Assets/App/Scenes/NotesShop/AssetBundles/ProductDetail.prefab";

    protected override void _Action(NotesShopProductDetailPopupViewModel viewModel, NotesShopProductDetailPopupLinkerModel? args)
    {
        // Gives the opener a way to close this popup from outside. It is null until the popup has
        // opened.
        args!.CloseProductDetaipPopup = () => _ClosePopup(viewModel);
        viewModel.ProductName = args.Product.Name;
        // Uses the same thumbnail as the purchase history, so a product looks alike in both
        // places.
        viewModel.ProductThumSquare = PurchaseHistory.ThumbnailOf(args.Product.AssetId);
        viewModel.BuyButton_ViewState = args.BuyButtonViewState;
        // The lambda looks up ProductDetailWebView when it runs, so it clears the model that the
        // callback below has put there, not the empty one present now. Hiding the view and
        // dropping the address together leaves no old page for the next opening.
        viewModel.OnHideBefore = _ => (viewModel.ProductDetailWebView.Url, viewModel.ProductDetailWebView_ViewState) = (null, ViewState.Invisible);
        _ShowPopup(viewModel, args, () =>
        {
            // A new model replaces the old one and has its address before the view becomes
            // visible.
            viewModel.ProductDetailWebView = new() { Url = args.Product.ProductDetailUrl, IsApiUrl = true };
            viewModel.ProductDetailWebView_ViewState = ViewState.Normal;
        });
    }
}

public sealed class NotesShopLawPopupLinkerModel : PopupLinkerModelBase
{
    public LawType LawType;

    /// <summary>A page of the game server.</summary>
    public string LawUrl = "";
}

public sealed class NotesShopLawPopupViewModel : PopupViewModelBase
{
    public ViewState LawTitleLabel_01_ViewState, LawTitleLabel_02_ViewState;
    public ViewState WebView_ViewState = ViewState.Invisible;
    public RvbWebViewModel WebView = new();

    public enum PopupState { Close = 0 }
}

/// <summary>A legal notice.</summary>
public sealed class NotesShopLawPopupController : PopupControllerBase<NotesShopLawPopupViewModel, NotesShopLawPopupLinkerModel>
{
    protected override void _Action(NotesShopLawPopupViewModel viewModel, NotesShopLawPopupLinkerModel? args)
    {
        // One title for each of the two laws. With any other LawType both would stay hidden, so a
        // new kind of notice needs a title here.
        viewModel.LawTitleLabel_01_ViewState = ViewStateUtil.IsVisible(args!.LawType is LawType.PaymentService);
        viewModel.LawTitleLabel_02_ViewState = ViewStateUtil.IsVisible(args.LawType is LawType.SpecifiedCommercialTransactions);
        // Works as in the product details: the address goes and the view is hidden before the
        // popup disappears.
        viewModel.OnHideBefore = _ => (viewModel.WebView.Url, viewModel.WebView_ViewState) = (null, ViewState.Invisible);
        _ShowPopup(viewModel, args, () =>
        {
            // Unlike the product page, this one also sets IsIdLink.
            viewModel.WebView = new() { Url = args.LawUrl, IsApiUrl = true, IsIdLink = true };
            viewModel.WebView_ViewState = ViewState.Normal;
        });
    }
}
