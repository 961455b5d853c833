/*
 * Plays the opening film over the menu, with the music silenced. PlayMovie prepares the way out
 * and starts loading, the film's own callbacks start playback, and EndMovie undoes the changes on
 * completion.
 */
namespace Clubroom.Client.Screens.Frame;

// The opening film, to be seen again.
public sealed partial class GlobalMenuController
{
    private const string MovieKey = "GlobalMenuMovie";

    private float _bgmVolume;

    private void PlayMovie()
    {
        // Until the film is there, nothing can interrupt it.
        _Input.Lock = true;
        // Read before OnInitialized sets the volume to 0, since EndMovie restores exactly this
        // value.
        _bgmVolume = _Sound.Volume.Bgm;
        _OSEvent.AndroidBackKey.Push(InterruptMovie, MovieKey);
        _ViewModel.MovieVideoButton = InterruptMovie;
        _ViewModel.MovieManager = new()
        {
            LoadPath = Rpath.OpeningMovie(),
            OnLoaded = movie =>
            {
                _ViewModel.MovieVideo = movie;
                movie.OnInitialized = () =>
                {
                    _Input.Lock = false;
                    _Sound.Volume.Bgm = 0;
                    _ViewModel.MovieBgBlack = ViewState.Normal;
                    return MovieModel.States.Play;
                };
                movie.OnComplete = EndMovie;
            },
        };
    }

    /// <summary>
    /// Needs a loaded film; the input lock in PlayMovie keeps taps away until MovieVideo is set.
    /// </summary>
    private void InterruptMovie() => _ViewModel.MovieInterruptionPopup.Interrupt(_ViewModel.MovieVideo!);

    private void EndMovie()
    {
        _OSEvent.AndroidBackKey.Pop(MovieKey);
        _ViewModel.MovieVideo!.State = MovieModel.States.Stop;
        _ViewModel.MovieBgBlack = ViewState.Invisible;
        _Sound.Volume.Bgm = _bgmVolume;
    }
}
