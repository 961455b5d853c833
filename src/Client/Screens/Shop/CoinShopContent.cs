namespace Clubroom.Client.Screens.Shop;

/// <summary>What a screen hands to the coin shop.</summary>
public sealed class CoinShopContentLinkerModel
{
    /// <summary>Told, once the shop has closed, whether anything has changed there. Frees input.</summary>
    public Action<bool>? OnComplete;
}

public sealed class CoinShopContentViewModel : ViewModelBase;

/// <summary>The school's shop, where the player exchanges coins.</summary>
public sealed class CoinShopContentController : Controller<CoinShopContentViewModel, CoinShopContentLinkerModel>
{
    protected override string _SharedPath => "Assets/App/Scenes/CoinShop/AssetBundles/CoinShop.prefab";

    protected override void _Action(CoinShopContentViewModel viewModel, CoinShopContentLinkerModel? args) => NotReleased.Show();
}
