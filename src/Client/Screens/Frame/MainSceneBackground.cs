/*
 * Shows the background of the main scene on two layers and crossfades between them. _Action
 * compares the wanted path with _CurrentImagePath and then hides, replaces or fades. Fade swaps
 * the layers, loads the new background and starts the animation only once loading is done. Its
 * callbacks compare their path with _CurrentImagePath again, because another request may have come
 * in meanwhile.
 */
namespace Clubroom.Client.Screens.Frame;

/// <summary>What the main scene shows behind its contents.</summary>
public sealed class MainSceneBackgroundLinkerModel
{
    public string? BackgroundImagePath;

    /// <summary>Replace the old one at once.</summary>
    public bool IsSkipFadeAnimation;

    /// <summary>The path names an object of the scene, not a picture.</summary>
    public bool IsBackgroundPrefab;

    public bool IsDisableBackground;
    /// <summary>
    /// Called at once for an unchanged or empty path, after loading for a replacement, and for a
    /// fade at its end or when the next request arrives.
    /// </summary>
    public Action? OnComplete;
}

public sealed class MainSceneBackgroundViewModel : ViewModelBase
{
    public Asset? Background01;
    public Asset? BackgroundPrefab01;
    public ViewState BackgroundGroup01_State;
    public Asset? Background02;
    public Asset? BackgroundPrefab02;
    public ViewState BackgroundGroup02_State;
    public AnimModel? BackgroundAnim;

    internal void Clear(int layer)
    {
        if (layer == 1)
            (Background01, BackgroundPrefab01) = (Asset.Define.Unload, Asset.Define.Unload);
        else
            (Background02, BackgroundPrefab02) = (Asset.Define.Unload, Asset.Define.Unload);
    }

    /// <summary>
    /// Clears the layer first, so that a picture does not stay beside a prefab when the kind
    /// changes.
    /// </summary>
    internal void Show(int layer, Asset background, bool isPrefab)
    {
        Clear(layer);
        switch (layer, isPrefab)
        {
            case (1, false): Background01 = background; break;
            case (1, true): BackgroundPrefab01 = background; break;
            case (_, false): Background02 = background; break;
            default: BackgroundPrefab02 = background; break;
        }
    }
}

/// <summary>Fades from one background to the next: the new one always loads into the layer that is not seen.</summary>
public sealed class MainSceneBackgroundController : Controller<MainSceneBackgroundViewModel, MainSceneBackgroundLinkerModel>
{
    public const string FADE_ANIM_NAME = "bg_fade_in";

    /// <summary>
    /// True while layer 2 is the target. After Replace shows A on layer 1, B fades into 2 and C
    /// into 1.
    /// </summary>
    private bool _IsShowOverLayer;
    private string _CurrentImagePath = "";
    private Action? _waiting;

    protected override void _Action(MainSceneBackgroundViewModel viewModel, MainSceneBackgroundLinkerModel? args)
    {
        // Whoever still waits for the background before this one will not see it any more.
        TellWaiting();
        if (args!.IsDisableBackground)
        {
            // Both layers keep their assets here, unlike with an empty path, and OnComplete is not
            // called.
            Hide(viewModel);
            return;
        }
        var path = args.BackgroundImagePath ?? "";
        if (path == _CurrentImagePath)
        {
            args.OnComplete?.Invoke();
            return;
        }
        // With nothing shown before, there is nothing to fade from.
        var isFirst = _CurrentImagePath == "";
        _CurrentImagePath = path;
        if (path == "")
        {
            Hide(viewModel);
            viewModel.Clear(1);
            viewModel.Clear(2);
            args.OnComplete?.Invoke();
        }
        else if (isFirst || args.IsSkipFadeAnimation)
        {
            Replace(viewModel, args, path);
        }
        else
        {
            Fade(viewModel, args, path);
        }
    }

    /// <summary>What comes after an empty screen starts afresh, whatever was shown before.</summary>
    private void Hide(MainSceneBackgroundViewModel viewModel)
    {
        (viewModel.BackgroundGroup01_State, viewModel.BackgroundGroup02_State) = (ViewState.Invisible, ViewState.Invisible);
        (_CurrentImagePath, _IsShowOverLayer) = ("", false);
    }

    private void Replace(MainSceneBackgroundViewModel viewModel, MainSceneBackgroundLinkerModel args, string path)
    {
        _IsShowOverLayer = false;
        viewModel.Show(1, new Asset(path) { OnLoadComplete = args.OnComplete }, args.IsBackgroundPrefab);
        viewModel.Clear(2);
        (viewModel.BackgroundGroup01_State, viewModel.BackgroundGroup02_State) = (ViewState.Normal, ViewState.Invisible);
    }

    private void Fade(MainSceneBackgroundViewModel viewModel, MainSceneBackgroundLinkerModel args, string path)
    {
        _IsShowOverLayer = !_IsShowOverLayer;
        var (layer, old) = _IsShowOverLayer ? (2, 1) : (1, 2);
        _waiting = args.OnComplete;
        var background = new Asset(path) { OnLoadComplete = StartFade };
        // The layer may show it still, from before the last one; loading tells nothing then.
        background.Reload();
        viewModel.Show(layer, background, args.IsBackgroundPrefab);

        void StartFade()
        {
            if (path != _CurrentImagePath)
                return;
            // One clip serves both directions: forwards it brings layer 2 in, backwards it takes
            // layer 2 away and uncovers layer 1.
            viewModel.BackgroundAnim = new AnimModel().Add(FADE_ANIM_NAME, timeScale: layer == 2 ? 1 : -1, onStart: () =>
            {
                (viewModel.BackgroundGroup01_State, viewModel.BackgroundGroup02_State) = (ViewState.Normal, ViewState.Normal);
                return true;
            }).OnComplete(() =>
            {
                // A newer request may already be loading into the old layer; clearing it now would
                // unload that background.
                if (path != _CurrentImagePath)
                    return;
                viewModel.Clear(old);
                if (layer == 1)
                    viewModel.BackgroundGroup02_State = ViewState.Invisible;
                TellWaiting();
            });
        }
    }

    private void TellWaiting()
    {
        var waiting = _waiting;
        // Emptied before the call, so that a callback that requests another background is not
        // called a second time.
        _waiting = null;
        waiting?.Invoke();
    }
}
