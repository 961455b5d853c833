/*
 * Joins the coin shop's main popup to the popups that open from it. The main popup only gets
 * callbacks, most of which start another popup by filling its ActionArgs, and so doesn't know the
 * others. It reports changes through SetUpdateFlag, and the last value reported is passed to
 * OnComplete when it closes.
 */
using Clubroom.Client.Screens.Cards;

namespace Clubroom.Client.Screens.Shop;

/// <summary>What a screen hands to the coin shop.</summary>
public sealed class CoinShopContentLinkerModel
{
    /// <summary>Told, once the shop has closed, whether anything has changed there. Frees input.</summary>
    public Action<bool>? OnComplete;
}

public sealed class CoinShopContentViewModel : ViewModelBase
{
    public CoinShopPopupController CoinShopPopup = new();
    public CoinShopConfirmAndCompletePopupController CoinShopConfirmAndCompletePopup = new();
    public CoinShopResetPopupController CoinShopResetPopup = new();
    public DefaultPopupContoroller CoinShopLimitPopup = new();
    public CoinShopNotEnoughPopupController CoinShopNotEnoughPopup = new();
    public CharaGetMotionController CharaGetMotion = new();
}

/// <summary>The school's shop, where the player exchanges coins.</summary>
public sealed class CoinShopContentController : Controller<CoinShopContentViewModel, CoinShopContentLinkerModel>
{
    private bool _IsUpdate;

    protected override string _SharedPath => "Assets/App/Scenes/CoinShop/AssetBundles/CoinShop.prefab";

    protected override void _Action(CoinShopContentViewModel viewModel, CoinShopContentLinkerModel? args)
    {
        // A second visit must not report what the first one changed.
        _IsUpdate = false;
        viewModel.CoinShopPopup.ActionArgs = new()
        {
            ShowConfirmAndCompletePopup = linker =>
            {
                // ShowCards is added here because the main popup, which builds the linker, has no
                // access to CharaGetMotion; it must be set before the linker starts the popup on
                // the next line.
                linker.ShowCards = cards => viewModel.CharaGetMotion.ActionArgs = cards;
                viewModel.CoinShopConfirmAndCompletePopup.ActionArgs = linker;
            },
            ShowResetPopup = linker => viewModel.CoinShopResetPopup.ActionArgs = linker,
            ShowLimitPopup = linker => viewModel.CoinShopLimitPopup.ActionArgs = linker,
            ShowNotEnoughPopup = linker => viewModel.CoinShopNotEnoughPopup.ActionArgs = linker,
            SetUpdateFlag = isUpdate => _IsUpdate = isUpdate,
            OnComplete = _ => args?.OnComplete?.Invoke(_IsUpdate),
        };
    }
}
