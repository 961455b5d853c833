using System.Collections;
using Clubroom.Client.Media.Animation;
using RvAppBase.Adv;

namespace Clubroom.Client.Story.Commands;

/// <summary>Shows a movie over the whole screen. A tap or the back key interrupts it, and asks whether it is to end.</summary>
[AdvCommand("Movie", Description = "ムービーを再生します。")]
public sealed class MovieCommand(int movieId) : AdvCommandBase
{
    private const string ACTION_KEY = "Movie";
    private const string CLIP = "fade_in_black";

    /// <summary>Shows the movie.</summary>
    [AdvHierarchyItem]
    public SceneObject MovieObject = null!;

    [AdvHierarchyItem]
    public ClipPlayer FadeAnim = null!;

    /// <summary>Takes taps while the movie runs.</summary>
    [AdvHierarchyItem]
    public RvbButton ScreenButton = null!;

    private readonly string _path = Rpath.ScenarioMovie(movieId);
    private MovieModel? _MovieModel;

    protected internal override bool _CanSkip => true;

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<Movie>(_path);

    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        CommandManager.PlayAnimation(behaviour);
        var isOver = false;
        var movie = _MovieModel = new(behaviour.GetPrepareAsset<Movie>(_path))
        {
            OnInitialized = () =>
            {
                FadeAnim.Play(CLIP, 1, null);
                return MovieModel.States.Play;
            },
        };
        movie.OnComplete = () => isOver = true;
        MovieObject.Active = ScreenButton.Owner.Active = true;
        MovieObject.GetBelow<UIVideo>(withInactive: true).First().MoviePath = movie;

        void Interrupt()
        {
            movie.State = MovieModel.States.Pause;
            behaviour.GetArgumentData<MovieCommandData>(nameof(MovieCommandData)).ShowMovieEndPopup(() => movie.State = MovieModel.States.Play, () => isOver = true);
        }
        behaviour.GetArgumentData<AndroidBackData>(nameof(AndroidBackData)).SetAndroidBack?.Invoke(Interrupt, ACTION_KEY);
        ScreenButton.SetTap(Interrupt);
        while (!isOver)
            yield return null;
    }

    protected override void _Complete(AdvBehaviour behaviour)
    {
        behaviour.GetArgumentData<AndroidBackData>(nameof(AndroidBackData)).DeleteAndroidBack?.Invoke(ACTION_KEY);
        ShowEnd(FadeAnim, CLIP);
        _MovieModel?.State = MovieModel.States.Skip;
        MovieObject.Active = ScreenButton.Owner.Active = false;
        CommandManager.EndAnimation(behaviour);
    }

    /// <param name="ShowMovieEndPopup">Asks whether the movie is to end, and does the first if it goes on, the second if it ends.</param>
    public sealed record MovieCommandData(Action<Action, Action> ShowMovieEndPopup);
}
