using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Sound;

namespace Clubroom.Engine.Animation;

/// <summary>A film that is not filmed but played: objects, the clip that moves them, and their sound.</summary>
public sealed class Movie : EngineObject
{
    public required SceneObject Template { get; init; }

    /// <summary>The clip of the template's player that runs through the whole movie.</summary>
    public required string ClipName { get; init; }

    public int Width { get; init; } = 960;

    public int Height { get; init; } = 540;

    public float FrameRate { get; init; } = 24;

    /// <summary>Seconds.</summary>
    public float Length { get; init; }

    public AudioClip? Sound { get; init; }

    /// <summary>The file that the movie was opened from; it closes with it.</summary>
    private Bundle? File { get; set; }

    /// <summary>Opens a file that holds a movie, whatever its name ends in; none if there is no movie in it.</summary>
    public static Movie? Open(string file)
    {
        if (Bundle.Open(file) is not { } bundle)
            return null;
        var movie = bundle.Names.Select(bundle.Load<Movie>).FirstOrDefault(movie => movie is not null);
        if (movie is null)
            bundle.Dispose();
        else
            movie.File = bundle;
        return movie;
    }

    public override void Destroy()
    {
        base.Destroy();
        File?.Dispose();
    }
}

/// <summary>Something whose course can be shown at any instant.</summary>
internal interface IScrubbed
{
    /// <summary>Shows what would be seen this many seconds after the start.</summary>
    void ShowAt(float time);
}

/// <summary>The objects of a movie, drawn picture by picture.</summary>
internal sealed class MovieStage
{
    private readonly SceneObject _objects;

    public MovieStage(Movie movie)
    {
        _objects = movie.Template.CloneTemplate();
        foreach (var player in _objects.GetBelow<ClipPlayer>().Where(p => p.PlaysByItself))
            player.Play();
        _objects.Get<ClipPlayer>()?.Play(movie.ClipName);
    }

    public void Draw(Texture texture, float time)
    {
        foreach (var part in _objects.GetBelow<IScrubbed>(withInactive: true))
            part.ShowAt(time);
        texture.Draw(canvas =>
        {
            canvas.Clear();
            Renderer.Draw(_objects, canvas, new(texture.Width, texture.Height));
        });
    }
}
