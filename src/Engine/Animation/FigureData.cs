using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Animation;

/// <summary>A joint of a figure: its place and turn as seen from the bone that it hangs on.</summary>
/// <param name="Parent">The index of that bone, which stands before it; -1 for none.</param>
public sealed record FigureBone(string Name, int Parent, Vector2 Place, float Angle = 0);

/// <summary>A place for a picture on a bone.</summary>
/// <param name="Name">The name of the picture that belongs here.</param>
/// <param name="Alpha">How much it shows unless an animation says otherwise.</param>
public sealed record FigureSlot(string Name, int Bone, Vector2 Place = default, float Alpha = 1);

/// <summary>The bones of a figure and its slots from back to front. Measures are design pixels, with y pointing up.</summary>
public sealed class FigureRig(IReadOnlyList<FigureBone> bones, IReadOnlyList<FigureSlot> slots) : EngineObject
{
    public IReadOnlyList<FigureBone> Bones { get; } = bones;

    public IReadOnlyList<FigureSlot> Slots { get; } = slots;
}

/// <summary>A rig with animations for it. They find their bones by name, so that they move other rigs too.</summary>
public sealed class FigureData(FigureRig rig, IReadOnlyList<FigureAnimation> animations) : EngineObject
{
    public FigureRig Rig { get; } = rig;

    public IReadOnlyList<FigureAnimation> Animations { get; } = animations;

    public FigureAnimation? Find(string name)
    {
        foreach (var animation in Animations)
        {
            if (animation.Name == name)
                return animation;
        }
        return null;
    }
}

public sealed record FigureAnimation(string Name, float Length, params FigureCurve[] Curves);

/// <summary>Moves one property of a bone, or shows and hides the slots of a name.</summary>
public sealed record FigureCurve(string Target, FigureProperty Property, Curve Curve);

public enum FigureProperty
{
    /// <summary>Added to the bone's place.</summary>
    X,
    Y,
    /// <summary>Added to the bone's angle.</summary>
    Angle,
    ScaleX,
    ScaleY,
    /// <summary>A slot's.</summary>
    Alpha,
}

/// <summary>The pictures of a costume.</summary>
public sealed class FigureAtlas(IReadOnlyDictionary<string, FigurePicture> pictures) : EngineObject
{
    public IReadOnlyDictionary<string, FigurePicture> Pictures { get; } = pictures;

    /// <summary>What the pictures are drawn with; a figure can take another one in its place, for these pictures alone.</summary>
    public Material Material { get; init; } = new(Effects.Plain);
}

/// <summary>A picture and the place of its upper left corner, as seen from its joint.</summary>
public sealed record FigurePicture(Sprite Sprite, Vector2 Corner);

/// <summary>Which picture each slot shows.</summary>
public sealed class FigureLook : EngineObject
{
    private readonly Dictionary<string, (FigurePicture, Material)> _pictures = [];

    /// <summary>Gives each slot the atlas's picture of its name, in place of what it showed.</summary>
    public FigureLook Put(FigureAtlas atlas)
    {
        foreach (var (name, picture) in atlas.Pictures)
            _pictures[name] = (picture, atlas.Material);
        return this;
    }

    public FigureLook Copy()
    {
        var copy = new FigureLook { Name = Name };
        foreach (var (name, picture) in _pictures)
            copy._pictures[name] = picture;
        return copy;
    }

    internal (FigurePicture? Picture, Material? Material) Find(string slot) => _pictures.GetValueOrDefault(slot);
}
