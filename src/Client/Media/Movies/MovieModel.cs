using Clubroom.Client.Media;

namespace RvAppBase;

/// <summary>A movie that a screen wants to show. The screen steers it by <see cref="State"/>.</summary>
public sealed class MovieModel : IElementModel, IUnloadable
{
    private static readonly LoadCounter Loading = new();

    private readonly LoadedMovie _movie = new();
    private string? _loadedPath;

    /// <summary>Loads the movie at an asset path.</summary>
    public MovieModel(string path)
    {
        (_loadedPath, _movie.IsLoading) = (path, true);
        var done = Loading.Begin();
        AssetManager.Load<Movie>(path, true, movie =>
        {
            (_movie.Movie, _movie.IsLoading) = (movie, false);
            done();
        });
    }

    /// <summary>Takes a movie that is there already; whoever loaded it releases it.</summary>
    public MovieModel(Movie? movie) => _movie.Movie = movie;

    /// <summary>The same movie once more.</summary>
    public MovieModel(MovieModel other) =>
        (_movie, OnComplete, State, IsLoop) = (other._movie, other.OnComplete, other.State, other.IsLoop);

    public enum States
    {
        Play = 0,
        Pause = 1,
        Skip = 2,
        Stop = 3,
    }

    /// <summary>How many movies the scene waits for.</summary>
    public static int LoadingCount => Loading.Count;

    /// <summary>What is asked of the movie; what it does once it has come to its end.</summary>
    public States State { get; set; }

    public bool IsLoop { get; set; }

    /// <summary>Asked when the movie could begin; says whether it does. Without it the movie waits, unseen, to be played.</summary>
    public Func<States>? OnInitialized { get; set; }

    /// <summary>Called when the movie has come to its end or was skipped.</summary>
    public Action? OnComplete { get; set; }

    internal bool IsLoading => _movie.IsLoading;

    /// <summary>None if it can't be had.</summary>
    internal Movie? Movie => _movie.Movie.OrNull();

    public static implicit operator MovieModel(string path) => new(path);

    public static void ResetLoadingCount() => Loading.Reset();

    public void Unload()
    {
        if (_loadedPath is not null)
            AssetManager.Unload(_loadedPath);
        _loadedPath = null;
    }

    void IElementModel.Show(SceneObject target, bool isChanged, bool isSync) => target.Get<UIVideo>()?.MoviePath = this;

    /// <summary>The movie itself, which all copies of a model share.</summary>
    private sealed class LoadedMovie
    {
        public Movie? Movie;
        public bool IsLoading;
    }
}
