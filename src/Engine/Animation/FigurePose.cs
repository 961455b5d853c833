/*
 * Turns the animations on a figure's tracks into one matrix for each bone and one alpha for each
 * slot. Apply starts from the resting values, lets the curves of the tracks write over them and
 * rebuilds the matrices only if the result differs from the last one. AlphaOf and PlaceOf read
 * that result; PlaceOf needs an earlier Apply, since the matrices start out as zeros.
 */
using System.Numerics;

namespace Clubroom.Engine.Animation;

/// <summary>Where the bones of one figure are now. Measures are design pixels, here with y pointing down as pictures are drawn.</summary>
internal sealed class FigurePose
{
    /// <summary>
    /// For each bone x, y, angle and two scales, in this order; the alphas of the slots follow
    /// after the last bone.
    /// </summary>
    private const int BoneValues = 5;

    private readonly FigureRig _rig;
    private readonly float[] _rest;
    private readonly float[] _values;
    private readonly float[] _shown;
    private readonly Matrix3x2[] _bones;
    private readonly Dictionary<FigureAnimation, Binding[]> _bindings = new(ReferenceEqualityComparer.Instance);

    public FigurePose(FigureRig rig)
    {
        _rig = rig;
        _bones = new Matrix3x2[rig.Bones.Count];
        _rest =
        [
            .. rig.Bones.SelectMany(bone => new[] { bone.Place.X, bone.Place.Y, bone.Angle, 1, 1 }),
            .. rig.Slots.Select(slot => slot.Alpha),
        ];
        _values = [.. _rest];
        _shown = new float[_rest.Length];
    }

    /// <summary>Takes the pose that the tracks make.</summary>
    /// <returns>Whether it is another one than before.</returns>
    public bool Apply(FigureTracks tracks)
    {
        _rest.CopyTo(_values, 0);
        for (var i = 0; i < tracks.Count; i++)
        {
            if (tracks[i] is not { } track)
                continue;
            // Tracks go from low to high and a write replaces the one before, so the higher track
            // wins where both move a value.
            foreach (ref readonly var binding in Bind(track.Animation).AsSpan())
                _values[binding.Index] = binding.Origin + binding.Curve.At(track.PoseTime);
        }
        if (_values.AsSpan().SequenceEqual(_shown))
            return false;
        _values.CopyTo(_shown, 0);
        PlaceBones();
        return true;
    }

    public float AlphaOf(int slot) => _values[_bones.Length * BoneValues + slot];

    /// <summary>Leads from a picture's pixels to the figure's root.</summary>
    public Matrix3x2 PlaceOf(int slot, FigurePicture picture)
    {
        var place = _rig.Slots[slot].Place + picture.Corner;
        return new Matrix3x2(1 / picture.Sprite.PixelsPerUnit, 0, 0, 1 / picture.Sprite.PixelsPerUnit, place.X, -place.Y)
            * _bones[_rig.Slots[slot].Bone];
    }

    private void PlaceBones()
    {
        for (var i = 0; i < _bones.Length; i++)
        {
            var bone = _values.AsSpan(i * BoneValues, BoneValues);
            // The rig has y pointing up, pictures have it down: 90 degrees give a sine of -1,
            // which sends the x axis to (0, -1), upwards on screen.
            var (sin, cos) = MathF.SinCos(-bone[2] * MathF.PI / 180);
            var place = new Matrix3x2(bone[3] * cos, bone[3] * sin, -bone[4] * sin, bone[4] * cos, bone[0], -bone[1]);
            var parent = _rig.Bones[i].Parent;
            // A parent has to stand before its children in the rig, or they would take its matrix
            // from the pose before.
            _bones[i] = parent < 0 ? place : place * _bones[parent];
        }
    }

    private Binding[] Bind(FigureAnimation animation)
    {
        if (!_bindings.TryGetValue(animation, out var bindings))
            _bindings[animation] = bindings = [.. animation.Curves.SelectMany(Bind)];
        return bindings;
    }

    private IEnumerable<Binding> Bind(FigureCurve curve)
    {
        if (curve.Property == FigureProperty.Alpha)
        {
            return from slot in Enumerable.Range(0, _rig.Slots.Count)
                   where _rig.Slots[slot].Name == curve.Target
                   select new Binding(_bones.Length * BoneValues + slot, 0, curve.Curve);
        }
        // The property's number is the offset within the bone: number 2 of bone 3 is value 17, its
        // angle. Position and angle add to the rest, so 10 on a resting 30 gives 40; scales
        // replace it. A name that no bone has binds nothing.
        return from bone in Enumerable.Range(0, _bones.Length)
               where _rig.Bones[bone].Name == curve.Target
               let index = bone * BoneValues + (int)curve.Property
               select new Binding(index, curve.Property <= FigureProperty.Angle ? _rest[index] : 0, curve.Curve);
    }

    /// <summary>A curve tied to the value that it sets, which may count from the resting pose.</summary>
    private readonly record struct Binding(int Index, float Origin, Curve Curve);
}
