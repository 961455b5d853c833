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

public sealed class DecorationShopPopupContentViewModel : ViewModelBase;

/// <summary>The shop where medals buy what decorates the board.</summary>
public sealed class DecorationShopPopupContentController : Controller<DecorationShopPopupContentViewModel, DecorationShopPopupContentLinkerModel>
{
    protected override string _SharedPath => "Assets/App/Scenes/DecorationShop/AssetBundles/DecorationShop.prefab";

    protected override void _Action(DecorationShopPopupContentViewModel viewModel, DecorationShopPopupContentLinkerModel? args) => NotReleased.Show();
}
