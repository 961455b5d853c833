/*
 * Shows one-second movies on a UIVideo and follows them from loading to their end. Show hands a
 * model to the video and runs three frames; the tests then set the model's State, run more frames
 * with Pass and read _seen, where OnComplete notes each end.
 */
using Clubroom.Engine.Animation;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Tests.Media;

public sealed class MovieTests : IDisposable
{
    private readonly SceneObject _screen = new("Screen");
    private readonly UIVideo _video;
    private readonly List<string> _seen = [];

    public MovieTests()
    {
        ControllerBase.IsComponentEnabled = true;
        _video = _screen.Add<UIVideo>();
        _screen.MoveTo(Scene.Active);
    }

    /// <summary>
    /// Nothing here adds the RawImage, so it has to come with UIVideo.
    /// </summary>
    private bool IsSeen => _screen.Get<RawImage>()!.Enabled;

    public void Dispose()
    {
        _screen.Destroy();
        // This frame runs before the components are disabled, so that anything the destruction
        // leaves for later is still done with them enabled.
        GameLoop.Run(0.02);
        ControllerBase.IsComponentEnabled = false;
    }

    [Fact]
    public void A_movie_waits_unseen_until_the_screen_plays_it_and_tells_its_end()
    {
        var movie = Show(OneSecond());
        Assert.Equal((MovieModel.States.Stop, false), (movie.State, IsSeen));
        movie.State = MovieModel.States.Play;
        Pass(0.5f);
        Assert.True(IsSeen);
        movie.State = MovieModel.States.Pause;
        Pass(3);
        // Switching the object off and on must neither end a paused movie nor set it going.
        _screen.Active = false;
        _screen.Active = true;
        Assert.Empty(_seen);

        movie.State = MovieModel.States.Play;
        // 0.5 and 0.4 seconds make 0.9 of the one second, so no end yet; the next 0.3 carry it
        // past.
        Pass(0.4f);
        Assert.Empty(_seen);
        Pass(0.3f);
        Assert.Equal(["end"], _seen);
        Assert.Equal(MovieModel.States.Pause, movie.State);

        movie = Show(OneSecond());
        movie.OnInitialized = () => MovieModel.States.Play;
        // Skipping must bring the end within 0.1 seconds, although the movie has hardly begun and
        // OnInitialized asks for Play.
        movie.State = MovieModel.States.Skip;
        Pass(0.1f);
        Assert.Equal(["end", "end"], _seen);
    }

    [Fact]
    public void A_movie_that_cannot_be_had_has_ended_at_once()
    {
        // With no movie to play, the end has to come within the three frames that Show runs.
        Show(null);
        Assert.Equal(["end"], _seen);
    }

    private static Movie OneSecond()
    {
        var template = new SceneObject("Film");
        template.Add<ClipPlayer>().Clips = [new("play", 1, false)];
        return new() { Template = template, ClipName = "play", Width = 8, Height = 8, Length = 1 };
    }

    private static void Pass(float seconds)
    {
        for (var passed = 0f; passed < seconds - 0.01f; passed += 0.02f)
            GameLoop.Run(0.02);
    }

    private MovieModel Show(Movie? movie)
    {
        var model = new MovieModel(movie) { OnComplete = () => _seen.Add("end") };
        _video.MoviePath = model;
        Pass(0.06f);
        return model;
    }
}
