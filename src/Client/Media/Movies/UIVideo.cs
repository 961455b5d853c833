/*
 * Plays a model's movie through a MoviePlayer on the same object, which is added when missing.
 * Setting MoviePath only clears the old movie; OnFrame opens the new one once it has loaded, then
 * compares the model's State with the last one followed and acts on a difference. A movie that
 * runs out, is skipped or can't be opened goes through End, which tells the model.
 */
namespace RvAppBase;

/// <summary>Shows a movie on the raw image of its object, and follows the state of its model.</summary>
public sealed class UIVideo : Component
{
    private const float MIN_VOLUME = 0;
    private const float MAX_VOLUME = 3;

    /// <summary>
    /// Shared by all instances and handed to the player in OnFrame, so a change reaches a running
    /// movie too.
    /// </summary>
    private static float _Volume = 1;

    [NotCloned]
    private bool _isInitialized;
    [NotCloned]
    private MovieModel.States _State;

    [field: NotCloned]
    public MovieModel? MoviePath
    {
        get;
        set
        {
            // Compared by reference: a copy of the model starts the same movie over, the same
            // instance does nothing.
            if (field == value)
                return;
            field = value;
            (_isInitialized, Player.Movie) = (false, null);
            Image.Enabled = false;
            if (value is not null && !IsActive)
                Log.Warning("[Rvb] UIVideoコンポーネントが非アクティブ状態です。");
        }
    }

    private MoviePlayer Player => Owner.Get<MoviePlayer>() ?? (MoviePlayer)Owner.Add(new MoviePlayer { PlaysByItself = false });

    private RawImage Image => Owner.GetOrAdd<RawImage>();

    /// <summary>Sets the loudness of all movies, from 0 to 3.</summary>
    public static void SetVolume(float volume) => _Volume = Math.Clamp(volume, MIN_VOLUME, MAX_VOLUME);

    protected override void OnFrame()
    {
        if (!ControllerBase.IsComponentEnabled || MoviePath is not { IsLoading: false } model)
            return;
        if (!_isInitialized)
            Initialize(model);
        (Player.Volume, Player.IsLooping) = (_Volume, model.IsLoop);
        // A state is followed in one frame and checked for the end only in later ones, so a movie
        // just started isn't taken for finished.
        if (model.State != _State)
            Follow(model.State);
        else if (_State == MovieModel.States.Play && !Player.IsPlaying)
            End(model);
    }

    /// <summary>Opens the movie and asks the screen whether to begin. One that can't be opened has ended at once.</summary>
    private void Initialize(MovieModel model)
    {
        Player.Movie = model.Movie;
        Player.Prepare();
        (_isInitialized, _State, Image.Texture) = (true, MovieModel.States.Stop, Player.Texture);
        // Overwrites any State set while loading; only OnInitialized or a later change starts the
        // movie.
        model.State = MovieModel.States.Stop;
        if (model.OnInitialized is not null)
        {
            model.State = model.OnInitialized();
            ViewMono.RefreshAll();
        }
        if (!Player.IsPrepared)
            End(model);
    }

    private void Follow(MovieModel.States state)
    {
        _State = state;
        Player.PlaysByItself = state == MovieModel.States.Play;
        switch (state)
        {
            case MovieModel.States.Play:
                Image.Enabled = true;
                Player.Play();
                break;
            case MovieModel.States.Pause:
                Image.Enabled = true;
                Player.Pause();
                break;
            case MovieModel.States.Skip:
                Player.Stop();
                End(MoviePath!);
                break;
            case MovieModel.States.Stop:
                Image.Enabled = false;
                Player.Stop();
                break;
        }
    }

    private void End(MovieModel model)
    {
        Player.PlaysByItself = false;
        // Both become Pause before the callback, so the end is reported once, and a callback that
        // sets Play starts the movie again.
        _State = model.State = MovieModel.States.Pause;
        model.OnComplete?.Invoke();
        ViewMono.RefreshAll();
    }
}
