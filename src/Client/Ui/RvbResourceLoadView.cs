namespace Clubroom.Client.Ui;

/// <summary>A download that a screen asks for ahead of need. All sizes are MiB.</summary>
public sealed class RvbResourceLoadViewModel : ViewModelBase
{
    /// <summary>Every asset whose path begins with one of these is to be here.</summary>
    public string[]? Paths;

    /// <summary>Told how much is missing, and given the way to start the download or to give it up.</summary>
    public Action<float, Action<bool>>? OnStart;

    /// <summary>Told how much is here, and how much there will be.</summary>
    public Action<float, float>? OnProgress;

    public Action? OnComplete;

    /// <summary>
    /// Told that something could not be had; setting <see cref="Paths"/> tries again. Without it the player is told, and led to the title.
    /// </summary>
    public Action? OnError;
}

/// <summary>Downloads what a screen names, once the player agrees.</summary>
public sealed class RvbResourceLoadView : ViewBase<RvbResourceLoadViewModel>
{
    private bool _IsLoading;
    private bool _isDownloading;
    private float _TotalSize;
    private float _DownloadProgress;

    protected override void _OnValueChange()
    {
        if (!_IsLoading && _ViewModel is { Paths.Length: > 0 } model)
            Ask(model);
    }

    protected override void _OnUpdate()
    {
        if (!_isDownloading || AssetManager.GetDownloadProgress() is var progress && progress == _DownloadProgress)
            return;
        _DownloadProgress = progress;
        Report(progress);
    }

    private void Ask(RvbResourceLoadViewModel model)
    {
        _IsLoading = true;
        DebugTimer.Start("GetDownloadSize");
        AssetManager.GetDownloadSize(model.Paths!, (size, items) =>
        {
            DebugTimer.End("GetDownloadSize");
            (_TotalSize, _DownloadProgress) = (size, 0);
            if (model.OnStart is not { } ask)
            {
                _IsLoading = false;
                return;
            }
            ask(size, isWanted =>
            {
                if (isWanted)
                    Download(model, items);
                else
                    _IsLoading = false;
                ViewMono.RefreshAll();
            });
        });
    }

    private void Download(RvbResourceLoadViewModel model, IReadOnlyCollection<AssetInfo.InfoItem> items)
    {
        _isDownloading = true;
        AssetManager.DownloadOnly(items, missing =>
        {
            _IsLoading = _isDownloading = false;
            if (!_Mono.IsAlive())
                return;
            if (missing.Count > 0)
            {
                Log.Warning($"{missing.Count} of {items.Count} files could not be downloaded.");
                if (model.OnError is { } tell)
                    tell();
                else
                    RvbExceptionManager.ThrowException(
                        RvbExceptionCode.AssetLoadException, RvbExceptionMessage.ASSET_LOAD_ERROR_MESSAGE, RvbExceptionManager.CreateDebugModel("アセットの取得に失敗しました"));
            }
            else
            {
                Report(1);
                model.OnComplete?.Invoke();
            }
        });
    }

    private void Report(float progress)
    {
        if (_TotalSize == 0 || _ViewModel?.OnProgress is not { } tell)
            return;
        tell(progress * _TotalSize, _TotalSize);
        ViewMono.RefreshAll();
    }
}
