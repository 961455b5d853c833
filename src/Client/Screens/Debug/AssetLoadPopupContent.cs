/*
 * Shows or plays a single story asset in a popup, chosen by its kind and path. The content
 * controller only passes both on to AssetLoadPopupController, which fills the place for that kind.
 * Sounds play at once through _Sound, while a film is started by a callback given to _ShowPopup
 * and mutes the music until it ends or the popup is hidden.
 */
namespace Clubroom.Client.Screens.Debug;

/// <summary>An asset, and what kind it is of: the name of the folder that such assets lie in.</summary>
public sealed class AssetLoadPopupContentLinkerModel
{
    public string AssetCategory = "", AssetPath = "";
}

public sealed class AssetLoadPopupContentViewModel : ViewModelBase
{
    public AssetLoadPopupController AssetLoadPopup = new();
}

public sealed class AssetLoadPopupLinker : PopupLinkerModelBase
{
    public string AssetCategory = "", AssetPath = "";
}

public sealed class AssetLoadPopupViewModel : PopupViewModelBase
{
    public string AssetPathLabel = "", AssetBodyLabel = "";
    public ViewState Character_ViewState, Background_ViewState, Still_ViewState, StillPrefab_ViewState, IllustrationBox_ViewState, Emotion_ViewState, Movie_State;
    public Asset? Character, Background, Still, StillPrefab, IllustrationBox, Emotion;
    public MovieManagerViewModel MovieManager = new();
    public MovieModel? Movie;
    public TapAction? InstanceEmotionButton, ReplaySoundButton;
    public ViewState InstanceEmotionButton_ViewState, ReplaySoundButton_ViewState;

    public enum PopupState { Close = 0, Background = 1 }
}

/// <summary>Shows or plays any one asset of a story.</summary>
public sealed class AssetLoadPopupContentController : Controller<AssetLoadPopupContentViewModel, AssetLoadPopupContentLinkerModel>
{
    protected override void _Action(AssetLoadPopupContentViewModel viewModel, AssetLoadPopupContentLinkerModel? args) =>
        viewModel.AssetLoadPopup.ActionArgs = new() { AssetCategory = args!.AssetCategory, AssetPath = args.AssetPath };
}

/// <summary>One place for each kind of asset; only that of the kind in question is shown.</summary>
public sealed class AssetLoadPopupController : PopupControllerBase<AssetLoadPopupViewModel, AssetLoadPopupLinker>
{
    private AssetLoadPopupViewModel _ViewModel = null!;

    protected override void _Action(AssetLoadPopupViewModel viewModel, AssetLoadPopupLinker? args)
    {
        _ViewModel = viewModel;
        var (kind, path) = (args!.AssetCategory, args.AssetPath);
        viewModel.AssetPathLabel = path;
        // A still is either a picture or a prefab, told apart by the path's ending. The comparison
        // heeds case, so only a lower-case ending leads to StillPrefab.
        var place = kind is "Still" && path.EndsWith(".prefab", StringComparison.Ordinal) ? "StillPrefab" : kind;
        // These names also find the view model's members through its indexer. Each needs a member
        // of the same name and one ending in _ViewState, and renaming either gives no compile
        // error here.
        foreach (var other in (string[])["Character", "Background", "Still", "StillPrefab", "IllustrationBox", "Emotion"])
        {
            viewModel[$"{other}_ViewState"] = ViewStateUtil.IsVisible(other == place);
            viewModel[other] = other == place ? (Asset)path : null;
        }
        viewModel.InstanceEmotionButton_ViewState = viewModel.Emotion_ViewState;
        // Emotion is set whenever this button is visible, as both follow from the same kind.
        viewModel.InstanceEmotionButton = () => viewModel.Emotion!.Reload();
        ShowSound(kind, path);
        viewModel.Movie_State = ViewStateUtil.IsVisible(kind is "Movie");
        _ShowPopup(viewModel, args, kind is "Movie" ? () => PlayMovie(path) : null);
    }

    private void ShowSound(string kind, string path)
    {
        var isSound = kind is "Bgm" or "Se" or "Voice";
        _ViewModel.AssetBodyLabel = isSound ? $"{kind.ToUpperInvariant()}を再生しています。" : "";
        _ViewModel.ReplaySoundButton_ViewState = ViewStateUtil.IsVisible(isSound);
        _ViewModel.ReplaySoundButton = Play;
        if (isSound)
            Play();

        // Serves the first play and the replay button alike; assigning the path is what starts the
        // sound. The default case means Voice, because the button and the check above admit only
        // the three sound kinds.
        void Play()
        {
            switch (kind)
            {
                case "Bgm": _Sound.Bgm = path; break;
                case "Se": _Sound.Se = path; break;
                default: _Sound.Voice = path; break;
            }
        }
    }

    /// <summary>The music is silent meanwhile.</summary>
    private void PlayMovie(string path)
    {
        // Read before the film mutes the music; read in End it would already be 0.
        var volume = _Sound.Volume.Bgm;
        // Hiding the popup early has to end the film too. End may thus run twice, after completion
        // and on hiding, and then sets the same state and volume again.
        _ViewModel.OnHideBefore = _ => End();
        _ViewModel.MovieManager = new()
        {
            LoadPath = path,
            OnLoaded = movie =>
            {
                _ViewModel.Movie = movie;
                movie.OnComplete = End;
                movie.OnInitialized = () =>
                {
                    // Muted only once the film is initialized, so the music plays on while it
                    // loads.
                    _Sound.Volume.Bgm = 0;
                    return MovieModel.States.Play;
                };
            },
        };

        void End()
        {
            // Movie is still null if the popup is hidden before loading has finished; then only
            // the volume is set, to the value it had.
            _ViewModel.Movie?.State = MovieModel.States.Stop;
            _Sound.Volume.Bgm = volume;
        }
    }
}
