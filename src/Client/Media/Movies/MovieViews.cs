using System.Collections;
using Clubroom.Engine.Files;

namespace RvAppBase;

/// <summary>A movie that a screen names by its path and shows wherever it likes.</summary>
public sealed class MovieManagerViewModel : ViewModelBase
{
    [Optional]
    public string? LoadPath;

    /// <summary>Given the movie when it has been loaded, and again whenever it is to be played anew.</summary>
    public Action<MovieModel>? OnLoaded;
}

public sealed class MovieManagerView : ViewBase<MovieManagerViewModel>
{
    private string _LoadedPath = "";
    private MovieModel? _MovieModel;

    public override void Unload()
    {
        _MovieModel?.State = MovieModel.States.Stop;
        if (_LoadedPath != "")
            AssetManager.Unload(_LoadedPath);
        (_MovieModel, _LoadedPath) = (null, "");
    }

    protected override void _OnValueChange()
    {
        var path = _ViewModel!.LoadPath ?? "";
        if (path != _LoadedPath)
        {
            Unload();
            _LoadedPath = path;
            if (path != "")
                AssetManager.Load<Movie>(path, true, movie => Take(path, movie));
        }
        else if (_MovieModel is { } shown)
        {
            var again = new MovieModel(shown);
            shown.State = MovieModel.States.Stop;
            Hand(again);
        }
        RefreshFieldData();
    }

    private void Take(string path, Movie? movie)
    {
        if (path != _LoadedPath || movie is null)
            return;
        Hand(new(movie));
        ViewMono.RefreshAll();
    }

    private void Hand(MovieModel movie)
    {
        _MovieModel = movie;
        _ViewModel!.OnLoaded?.Invoke(movie);
    }
}

/// <summary>A movie that is played from an address.</summary>
public sealed class StreamingVideoViewModel : ViewModelBase
{
    [Optional]
    public string? url;
    public Action? OnCompleted;
    public MovieModel.States State;
}

/// <summary>Fetches the movie at the model's address, and has the <see cref="UIVideo"/> of its object play it.</summary>
public sealed class StreamingVideoView : ViewBase<StreamingVideoViewModel>
{
    private string? _url;
    private MovieModel? _shown;
    private Movie? _movie;

    public override void Unload()
    {
        _movie?.Destroy();
        (_url, _shown, _movie) = (null, null, null);
    }

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { url: { } url } model)
            return;
        _shown?.State = model.State;
        if (url == _url)
            return;
        Unload();
        _url = url;
        Routines.Start(Fetch(url));
    }

    private IEnumerator Fetch(string url)
    {
        var file = Path.GetTempFileName();
        using var request = new WebRequest(url) { SaveTo = file };
        yield return request.Send();
        var movie = request.Error is null ? Movie.Open(file) : null;
        File.Delete(file);
        if (url == _url && _Mono.Owner.Get<UIVideo>() is { } video)
            Show(video, movie);
        else
            movie?.Destroy();
    }

    private void Show(UIVideo video, Movie? movie)
    {
        _movie = movie;
        _shown = new(movie) { OnInitialized = () => _ViewModel!.State, OnComplete = () => _ViewModel!.OnCompleted?.Invoke() };
        video.MoviePath = _shown;
    }
}

public sealed class MovieInterruptionLinkerModel : PopupLinkerModelBase;

/// <summary>Shown when a movie has been interrupted.</summary>
public sealed class MovieInterruptionController : PlainPopupController<MovieInterruptionViewModel, MovieInterruptionLinkerModel>
{
    /// <summary>Halts a movie, and has the player say whether it goes on or comes to its end.</summary>
    public void Interrupt(MovieModel movie)
    {
        movie.State = MovieModel.States.Pause;
        ActionArgs = new() { OnComplete = answer => movie.State = answer == 1 ? MovieModel.States.Skip : MovieModel.States.Play };
    }
}

public sealed class MovieInterruptionViewModel : PopupViewModelBase;
