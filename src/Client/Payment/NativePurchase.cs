using System.Collections;

namespace Clubroom.Client.Payment;

/// <summary>Buys through the device's store, one run after another.</summary>
public sealed class NativePurchase
{
    private readonly Queue<(Func<PurchaseResponseModel, IEnumerator> Steps, Action<PurchaseResponseModel> OnFinish)> _Runs = [];
    private Routine? _Work;

    public BillingSystem Billing { get; } = new();

    /// <param name="onInitComplete">Told how the store has opened, if it has.</param>
    public void Init(Action<IAPEvent> onInitComplete) => _GetProductMasterData(products => Billing.Init(products, onInitComplete));

    public void EntryPurchase(string productId, Action<PurchaseResponseModel> onFinish) => Start(result => Billing.Purchase(productId, result), onFinish);

    public void ExecZkCommon(Action<PurchaseResponseModel> onFinish) => Start(Billing.ExecZkCommon, onFinish);

    public void ExecZkRecovery(Action<PurchaseResponseModel> onFinish) => Start(Billing.ExecZkRecovery, onFinish);

    /// <summary>Gives up what is under way; nobody hears of it any more.</summary>
    public void Stop()
    {
        _Work?.Stop();
        _Runs.Clear();
    }

    /// <summary>The store has to know everything that was ever sold: it may have some of it left to hand over.</summary>
    private static void _GetProductMasterData(Action<IEnumerable<IAPProduct>> callback) => ControllerBase.Main.Api(
        new NotesShopListGet(),
        (shop, _) => callback(shop.ProductList.Select(product => new IAPProduct(IAPProduct.Type.Consumable, product.PlatformId))),
        onError: null);

    private void Start(Func<PurchaseResponseModel, IEnumerator> steps, Action<PurchaseResponseModel> onFinish)
    {
        _Runs.Enqueue((steps, onFinish));
        if (_Work is not { IsDone: false })
            _Work = Routines.Start(Work());
    }

    private IEnumerator Work()
    {
        while (_Runs.TryDequeue(out var run))
        {
            var result = new PurchaseResponseModel();
            yield return run.Steps(result);
            GameLoop.Guard(ControllerBase.Main.View!, () => run.OnFinish(result));
            ViewMono.RefreshAll();
        }
    }
}
