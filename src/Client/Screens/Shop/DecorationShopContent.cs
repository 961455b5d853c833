/*
 * Runs the decoration shop from loading to purchase. Open fetches the contents and shows the
 * shelves; the player's choice comes back through ShowBuyPopup to Confirm, and the answer Buy
 * leads on to Purchase. A purchase replaces currentShopModel, shows the completion and has the
 * shelves refilled behind it. A failed one shows a notice, closes the shelves and opens them again
 * with freshly fetched contents. Popups are opened by giving them new ActionArgs.
 */
namespace Clubroom.Client.Screens.Shop;

/// <summary>What the board hands to the decoration shop.</summary>
public sealed class DecorationShopPopupContentLinkerModel
{
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;

    /// <summary>Called each time the shop has opened.</summary>
    public Action? OnShowShopPopup;

    /// <summary>Called when medals were spent: the header tells how many are left.</summary>
    public Action? OnUpdateMedal;
}

public sealed class DecorationShopPopupContentViewModel : ViewModelBase
{
    public DecorationShopPopupController DecorationShopPopup = new();
    public DecorationShopConfirmAndCompletePopupController DecorationShopConfirmAndCompletePopup = new();
    public DefaultPopupContoroller ProductTimeLimitPopup = new();
    public NotEnoughMedalPopupController NotEnoughMedalPopup = new();
}

/// <summary>The shop where medals buy what decorates the board: it opens, sells, and opens anew when something has changed behind the player's back.</summary>
public sealed class DecorationShopPopupContentController : Controller<DecorationShopPopupContentViewModel, DecorationShopPopupContentLinkerModel>
{
    private DecorationShopPopupContentViewModel _ViewModel = null!;
    private DecorationShopPopupContentLinkerModel _Linker = null!;
    /// <summary>
    /// Kept after opening because the shelves put CloseAction and Refill into this very object, and
    /// Purchase needs them later.
    /// </summary>
    private DecorationShopPopupLinkerModel? decorationShopPopupLinkerModel;
    /// <summary>
    /// The contents last received, by loading or by purchase. Its MedalNum is the amount from which
    /// the next purchase starts.
    /// </summary>
    private MyboardShopContents currentShopModel = new();

    /// <summary>The shop is closing only to open with what it really has.</summary>
    private bool isError;

    protected override string _SharedPath => "Assets/App/Scenes/DecorationShop/AssetBundles/DecorationShop.prefab";

    protected override void _Action(DecorationShopPopupContentViewModel viewModel, DecorationShopPopupContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args ?? new());
        Open();
    }

    private void Open()
    {
        // Cleared on each opening, or a later ordinary close would open the shop again.
        isError = false;
        _Api(new MyboardShopGet(), (shop, _) =>
        {
            currentShopModel = shop;
            showDecorationShop();
        });
    }

    private void showDecorationShop() => _ViewModel.DecorationShopPopup.ActionArgs = decorationShopPopupLinkerModel = new()
    {
        MyboardShopContents = currentShopModel,
        ChangeContent = _Linker.ChangeContent,
        ShowBuyPopup = Confirm,
        ShowNotEnoughPopup = linker => _ViewModel.NotEnoughMedalPopup.ActionArgs = linker,
        OnShow = () => _Linker.OnShowShopPopup?.Invoke(),
        OnComplete = _ =>
        {
            if (isError)
                Open();
        },
    };

    /// <summary>
    /// Any answer but Buy ends here, and the shelves keep the player's choice.
    /// </summary>
    private void Confirm(List<ShopItem> products) => _ViewModel.DecorationShopConfirmAndCompletePopup.ActionArgs = new()
    {
        ShowStatus = DecorationShopConfirmAndCompletePopupLinkerModel.Status.Confirm,
        ShopItemList = products,
        IsConfirm = true,
        BeforeMedalNum = currentShopModel.MedalNum,
        OnComplete = answer =>
        {
            if (answer == (int)DecorationShopConfirmAndCompletePopupViewModel.PopupState.Buy)
                Purchase(products);
        },
    };

    private void Purchase(List<ShopItem> products) =>
        _Api(new MyboardShopPurchasePost().Body(new() { ProductIds = [.. products.Select(product => product.MstProductId)] }), (shop, _) =>
        {
            // Read before currentShopModel is replaced, since the completion shows both amounts,
            // such as 1000 before and 700 after.
            var before = currentShopModel.MedalNum;
            currentShopModel = new() { Stickers = shop.Stickers, Interiors = shop.Interiors, Boards = shop.Boards, BoardFrames = shop.BoardFrames, MedalNum = shop.MedalNum };
            // The header's number is set first, so that OnUpdateMedal finds the new one when it is
            // called.
            HeaderInfo.UserStatus.MedalNum = shop.MedalNum;
            _Linker.OnUpdateMedal?.Invoke();
            _ViewModel.DecorationShopConfirmAndCompletePopup.ActionArgs = new()
            {
                ShowStatus = DecorationShopConfirmAndCompletePopupLinkerModel.Status.Complete,
                ShopItemList = products,
                BeforeMedalNum = before,
                AfterMedalNum = shop.MedalNum,
                // The shop behind it already shows what is left.
                OnShow = () => decorationShopPopupLinkerModel!.Refill!(currentShopModel),
            };
        }, _ => _ViewModel.ProductTimeLimitPopup.ActionArgs = new()
        {
            TitleLabel = "品ぞろえが変わりました",
            BodyLabel = "この品は、いまは買えません。\n新しい品ぞろえをお見せします。",
            OnComplete = _ =>
            {
                // Has to be set before CloseAction: closing leads to the shelves' OnComplete,
                // which opens the shop again just when it finds the flag set.
                isError = true;
                decorationShopPopupLinkerModel!.CloseAction!();
            },
        });
}
