/*
 * Checks that a particle effect depends only on its seed and its time, and that living particles
 * finish after new ones stop. Create loads an effect from a bundle in memory, with a white square
 * as its sprite, and returns it stopped on a Paper. Tests reach a moment either by JumpTo or
 * through the game loop and then compare what is drawn.
 */
using System.Numerics;
using System.Text;
using Clubroom.Engine.Animation;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Tests.Drawing;
using SkiaSharp;

namespace Clubroom.Engine.Tests.Animation;

public sealed class ParticlesTests
{
    private const string Notes = """
        { "sprites": "dot.png", "duration": 1, "rate": 8, "burst": 2, "life": [0.5, 1], "speed": [20, 40], "angle": [0, 180],
          "gravity": -20, "sway": 3, "spin": [-90, 90], "size": [[0, 1], [1, 0.5]], "colour": "#FFC94D, #7FD6B4" }
        """;

    [Fact]
    public void A_time_always_gives_the_same_picture_however_it_is_reached()
    {
        using var paper = new Paper(120, 120);
        var particles = Create(paper, Notes);
        particles.Seed = 100;
        var forwards = new[] { 0.1f, 0.6f, 1.2f }.Select(time => Show(paper, particles, time)).ToArray();
        // The three pictures have to differ, or the comparisons that follow would prove nothing.
        // Those then jump backwards in time.
        Assert.Equal(3, forwards.Distinct().Count());
        Assert.Equal(forwards[1], Show(paper, particles, 0.6f));
        Assert.Equal(forwards[0], Show(paper, particles, 0.1f));

        particles.Stop();
        var empty = Snapshot(paper);
        particles.Play();
        // Twelve runs of 0.1 must show the same picture as a jump to 1.2.
        for (var i = 0; i < 12; i++)
            GameLoop.Run(0.1);
        Assert.Equal(forwards[2], Snapshot(paper));
        // Nine more runs reach 2.1. Particles appear for 1 second and live at most 1 more, so the
        // effect is over and the paper empty.
        for (var i = 0; i < 9; i++)
            GameLoop.Run(0.1);
        Assert.False(particles.IsPlaying);
        Assert.Equal(empty, Snapshot(paper));

        particles.Seed = 101;
        Assert.NotEqual(forwards[1], Show(paper, particles, 0.6f));
    }

    [Fact]
    public void Without_new_particles_the_living_go_on_to_their_end()
    {
        using var paper = new Paper(40, 40);
        // Without speed or gravity the particles all stay on one spot, so a single pixel tells
        // whether any is alive.
        var particles = Create(paper, """{ "sprites": "dot.png", "isLooping": true, "duration": 1, "rate": 10, "life": 0.5, "scale": 4 }""");
        particles.Play();
        GameLoop.Run(0.3);
        paper.Draw();
        Assert.Equal("#FFFFFF", paper[20, 20]);
        particles.IsEmitting = false;
        GameLoop.Run(0.1);
        paper.Draw();
        Assert.Equal("#FFFFFF", paper[20, 20]);
        // With the 0.1 before, 0.6 seconds have passed since the last particle could appear, more
        // than the life of 0.5.
        GameLoop.Run(0.3);
        GameLoop.Run(0.2);
        paper.Draw();
        Assert.Equal("#000000", paper[20, 20]);
        particles.IsEmitting = true;
        // At 10 a second a new particle is due every 0.1, so 0.15 is long enough for one.
        GameLoop.Run(0.15);
        paper.Draw();
        Assert.Equal("#FFFFFF", paper[20, 20]);
    }

    private static string Show(Paper paper, Particles particles, float time)
    {
        particles.JumpTo(time);
        return Snapshot(paper);
    }

    private static string Snapshot(Paper paper)
    {
        paper.Draw();
        var picture = new StringBuilder();
        // Takes every seventh pixel of a paper of 120 x 120. As 120 is no multiple of 7, the
        // columns shift by one from row to row, so no column is left out.
        for (var i = 0; i < 120 * 120; i += 7)
            picture.Append(paper[i % 120, i / 120]);
        return picture.ToString();
    }

    private static Particles Create(Paper paper, string effect)
    {
        using var surface = SKSurface.Create(new SKImageInfo(8, 8));
        surface.Canvas.Clear(SKColors.White);
        var dot = new Sprite(surface.Snapshot());
        // The effect says "dot.png", but the request carries the folder of the effect in front, so
        // only that full path is answered.
        AnimationFiles.Register((path, _) => path == "Assets/dot.png" ? dot : null);
        using var bundle = Bundle.Open(Bundle.Write(
            new([], [new("Assets/notes.particles", "particles", "0")]), new Dictionary<string, byte[]> { ["0"] = Encoding.UTF8.GetBytes(effect) }))!;
        var particles = paper.Add<Particles>(20, 20, 0, 0);
        particles.Transform.LocalScale = new Vector3(WorldGraphic.PixelsPerUnit);
        particles.Effect = bundle.Load<ParticleEffect>("Assets/notes.particles")!;
        // Starts from a stopped effect, so a test can set the seed or the time before anything
        // plays.
        particles.Stop();
        return particles;
    }
}
