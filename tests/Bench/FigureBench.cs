/*
 * Fills a scene with animated figures made in code, so that no game files are needed, and reports
 * the median time of a frame. Run places the figures, which share one set of data and one look,
 * and starts each at another time. CreateData builds the bones, slots and animation, CreateLook
 * the pictures. Both read the table of parts, whose bone numbers must fit the order of the bones
 * and whose names tie slots to pictures.
 */
using System.Numerics;
using Clubroom.Engine.Animation;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Bench;

/// <summary>Times thirty small figures that all move, drawn by the processor alone.</summary>
internal static class FigureBench
{
    private const int Count = 30;

    /// <summary>The parts of a student from back to front: bone, size and place of the upper left corner seen from the joint.</summary>
    private static readonly (string Name, int Bone, Vector2 Size, Vector2 Corner)[] Parts =
    [
        ("shadow", 0, new(132, 22), new(-66, 11)),
        ("hair", 2, new(197, 180), new(-98, 174)),
        ("shin", 5, new(38, 56), new(-19, 7)),
        ("leg", 4, new(29, 58), new(-14, 7)),
        ("shin", 7, new(38, 56), new(-19, 7)),
        ("leg", 6, new(29, 58), new(-14, 7)),
        ("body", 1, new(116, 122), new(-58, 93)),
        ("head", 2, new(185, 181), new(-92, 171)),
        ("face", 2, new(122, 79), new(-61, 93)),
        ("arm", 3, new(25, 53), new(-12, 12)),
        ("forearm", 8, new(23, 53), new(-11, 10)),
    ];

    public static void Run()
    {
        Scene.Load("empty");
        var camera = New("Camera");
        camera.Transform.Position = new(0, 0, -10);
        camera.Add<Camera>().Background = Colour.Parse("#8CC8F5");
        var (data, look) = (CreateData(), CreateLook());
        for (var i = 0; i < Count; i++)
        {
            var figure = New($"Figure {i}");
            // Ten figures stand in a row, from -5.1 to about 5.07, and the rows lie at 1.2, -0.9
            // and -3.
            figure.Transform.Position = new(-5.1f + i % 10 * 1.13f, 1.2f - i / 10 * 2.1f, 0);
            figure.Transform.LocalScale = new(0.6f, 0.6f, 1);
            var shown = figure.Add<Figure>();
            (shown.Data, shown.DefaultLook) = (data, look);
            // Starting times are 0.1 seconds apart, so neighbours show different poses. The sway
            // lasts 1.2 seconds, so figure 12 is back in step with figure 0.
            shown.SetAnimation(0, data.Animations[0], isLooping: true).Time = i * 0.1f;
        }

        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        var renderer = new Renderer();
        var time = Report.Median(() => GameLoop.Run(1 / 60.0, () => renderer.Draw(surface)));
        Report.Add($"{Count} small figures move", time, "ms", 1000 / 60.0);
    }

    private static SceneObject New(string name)
    {
        var made = new SceneObject(name);
        made.MoveTo(Scene.Active);
        return made;
    }

    private static FigureData CreateData()
    {
        // Each bone names its parent by its index in this list, with -1 for none, and parents come
        // before their children. The parts use the same indices: the forearm is bone 8 and hangs
        // on bone 3, the arm. Inserting a bone shifts all numbers after it.
        var rig = new FigureRig(
            [
                new("root", -1, default), new("chest", 0, new(0, 92)), new("head", 1, new(0, 88)), new("arm", 1, new(-34, 76)),
                new("legL", 1, new(-17, -4)), new("shinL", 4, new(0, -42)), new("legR", 1, new(17, -4)), new("shinR", 6, new(0, -42)),
                new("forearm", 3, new(0, -32)),
            ],
            [.. Parts.Select(part => new FigureSlot(part.Name, part.Bone))]);
        // The curve ends at the -4 it began with, so the loop closes without a jump.
        var sway = Curve.Parse("0 -4 ease-in-out, 0.6 4 ease-in-out, 1.2 -4");
        // The root is skipped and stays still; every other bone gets the same curve.
        return new(rig, [new("sway", 1.2f, [.. rig.Bones.Skip(1).Select(bone => new FigureCurve(bone.Name, FigureProperty.Angle, sway))])]);
    }

    /// <summary>Draws the parts at twice their size, as real ones are.</summary>
    private static FigureLook CreateLook() => new FigureLook().Put(new(Parts.DistinctBy(part => part.Name).ToDictionary(part => part.Name, part =>
    {
        // Legs and shins occur twice under one name; they share a picture, and without DistinctBy
        // the dictionary would throw on the second.
        using var surface = SKSurface.Create(new SKImageInfo((int)part.Size.X * 2, (int)part.Size.Y * 2));
        // The hash of a string differs from one process to the next, so the colours change between
        // runs, but not the sizes. The mask makes them opaque.
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor((uint)part.Name.GetHashCode() | 0xFF000000) };
        // The part's size is the centre of the doubled surface. Radii smaller by 2 leave a margin
        // for the smooth edge: an arm of 25 by 53 gets radii of 23 and 51.
        surface.Canvas.DrawOval(part.Size.X, part.Size.Y, part.Size.X - 2, part.Size.Y - 2, paint);
        return new FigurePicture(new Sprite(surface.Snapshot(), 2), part.Corner);
    })));
}
