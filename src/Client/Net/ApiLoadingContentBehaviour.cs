namespace Clubroom.Client.Net;

/// <summary>Shows that the game waits for the server. Answers that come quickly show nothing.</summary>
public sealed class ApiLoadingContentBehaviour : Component
{
    private const float Patience = 0.4f;

    private float _waited;
    private bool _isForced;

    /// <summary>Shows the indicator at once, calls or not, until it is hidden again.</summary>
    public void ShowForceLoading()
    {
        _isForced = true;
        Owner.Active = true;
    }

    public void HideLoading() => _isForced = false;

    protected override void OnActivate()
    {
        _waited = 0;
        Show(_isForced);
    }

    protected override void OnFrame()
    {
        if (!_isForced && ApiConnection.GetOpenCount == 0)
            Owner.Active = false;
        else if ((_waited += GameClock.FrameTime) > Patience)
            Show(true);
    }

    private void Show(bool isVisible) => Owner.GetOrAdd<CanvasGroup>().Alpha = isVisible ? 1 : 0;
}
