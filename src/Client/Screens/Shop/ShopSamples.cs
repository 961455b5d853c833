namespace Clubroom.Client.Screens.Shop;

public sealed class ShopSamplesViewModel : ViewModelBase
{
    public NotesPossessionSampleController NotesSamples = new();
    public DecorationShopSampleController DecorationSamples = new();
}

/// <summary>Shows the parts of shops to which no screen leads yet.</summary>
public sealed class ShopSamplesController : Controller<ShopSamplesViewModel>
{
    protected override void _Action(ShopSamplesViewModel viewModel)
    {
        viewModel.NotesSamples.ActionArgs = viewModel.DecorationSamples.ActionArgs = ControllerAction.Start;
        _ShowScene();
    }
}

public sealed class DecorationShopSampleViewModel : ViewModelBase
{
    public TapAction? OpenShopButton;
    public DecorationShopPopupContentController DecorationShopContent = new();
}

/// <summary>Opens the decoration shop without the board that leads there.</summary>
public sealed class DecorationShopSampleController : Controller<DecorationShopSampleViewModel>
{
    protected override void _Action(DecorationShopSampleViewModel viewModel) => viewModel.OpenShopButton = () => viewModel.DecorationShopContent.ActionArgs = new();
}
