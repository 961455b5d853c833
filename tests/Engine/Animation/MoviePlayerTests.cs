/*
 * Checks a player for movies whose file holds no pictures but a description that names a template
 * object, a clip and a sound. The test writes such a bundle to a temporary file, because the
 * player opens it by its address. The template's red square moves across the picture, so the
 * colour at one pixel tells which moment is shown.
 */
using System.Text;
using Clubroom.Engine.Animation;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Sound;

namespace Clubroom.Engine.Tests.Animation;

public sealed class MoviePlayerTests
{
    [Fact]
    public void A_movie_file_plays_with_its_sound_jumps_to_any_picture_and_ends()
    {
        var file = Path.GetTempFileName();
        try
        {
            // Answers a request for a scene object with the template and any other with one second
            // of silence.
            AnimationFiles.Register((path, type) => type == typeof(SceneObject) ? CreateTemplate() : new AudioClip(path, new short[44100], 1, 44100));
            File.WriteAllBytes(file, Bundle.Write(
                new([], [new("Assets/m.mp4", "movie", "0")]),
                new Dictionary<string, byte[]>
                {
                    ["0"] = Encoding.UTF8.GetBytes("""{ "width": 40, "height": 20, "frameRate": 10, "length": 1, "sound": "m.wav", "template": "m.prefab", "clipName": "play" }"""),
                }));
            var ready = 0;
            var player = Create(file);
            player.Prepared += _ => ready++;
            // Until the first run of the loop the player counts as playing but has no texture, and
            // its picture is -1.
            Assert.True(player.IsPlaying);
            Assert.Null(player.Texture);
            Assert.Equal(-1, player.Picture);

            // The first run only prepares the movie and shows picture 0. The time counts from
            // there, so two runs of 0.25 make 0.5, which is picture 5 at 10 a second.
            GameLoop.Run(0.1);
            Assert.Equal((1, 0, "red"), (ready, player.Picture, Colour(player, 5)));
            GameLoop.Run(0.25);
            GameLoop.Run(0.25);
            Assert.Equal((5, "red"), (player.Picture, Colour(player, 25)));

            // Picture 9 and then 0 show that jumps work forwards and backwards without the loop
            // running.
            player.Picture = 9;
            Assert.Equal("black", Colour(player, 5));
            player.Picture = 0;
            Assert.Equal("red", Colour(player, 5));

            // Goes from 0.9 past the length of 1, which ends the movie. Play then has to begin
            // again near 0.
            player.Time = 0.9f;
            GameLoop.Run(0.2);
            Assert.False(player.IsPlaying);
            player.IsLooping = true;
            player.Play();
            GameLoop.Run(0.1);
            Assert.True(player is { IsPlaying: true, Time: < 0.2f });
            player.Owner.Destroy();
        }
        finally
        {
            File.Delete(file);
        }
    }

    [Fact]
    public void A_file_without_a_movie_ends_at_once()
    {
        var player = Create("/nowhere/movie.mp4");
        GameLoop.Run(0.1);
        Assert.False(player.IsPlaying);
    }

    /// <summary>A red square that crosses the picture in a second.</summary>
    private static SceneObject CreateTemplate()
    {
        var template = new SceneObject("Movie");
        template.Transform.Size = new(400, 200);
        var square = new SceneObject("Square", template);
        square.Transform.Size = new(100, 200);
        square.Add<Image>().Colour = Engine.Objects.Colour.Parse("#FF0000");
        // The template is ten times the size of the movie. The square's middle starts at -150,
        // which covers pixels 0 to 10, and halfway it is at 50, which covers 20 to 30.
        template.Add<ClipPlayer>().Clips = [new Clip("play", 1, false, new NumberCurve("Square", "at.x", Curve.Lines((0, -150), (1, 250))))];
        return template;
    }

    private static MoviePlayer Create(string file)
    {
        var target = new SceneObject("Player");
        target.MoveTo(Scene.Active);
        var player = target.Add<MoviePlayer>();
        player.Address = file;
        return player;
    }

    /// <summary>
    /// Looks at one pixel of row 10, halfway down the picture, and calls anything without strong
    /// red black.
    /// </summary>
    private static string Colour(MoviePlayer player, int x)
    {
        using var pixels = player.Texture!.Image.PeekPixels();
        return pixels.GetPixelColor(x, 10).Red > 200 ? "red" : "black";
    }
}
