using System.Collections;

namespace Clubroom.Client.Payment;

/// <summary>A way to pay. Whatever it is asked for runs one after another, for each run goes on from where the last one ended.</summary>
public abstract class PurchaseBackEnd
{
    private readonly Queue<(Func<PurchaseResponseModel, IEnumerator> Steps, Action<PurchaseResponseModel> OnFinish)> _Runs = [];
    private Routine? _Work;

    /// <param name="onReady">Told when the game may go on, whether or not anything can be bought.</param>
    public abstract void Init(Action onReady);

    /// <summary>Tells the balance, and sees to the payment that the server names.</summary>
    public abstract void ExecZkCommon(Action<PurchaseResponseModel> onFinish);

    /// <summary>Sees to everything that is left over, and tells the balance.</summary>
    public abstract void ExecZkRecovery(Action<PurchaseResponseModel> onFinish);

    /// <summary>Gives up what is under way; nobody hears of it any more.</summary>
    public void Stop()
    {
        _Work?.Stop();
        _Runs.Clear();
    }

    protected void Start(Func<PurchaseResponseModel, IEnumerator> steps, Action<PurchaseResponseModel> onFinish)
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
