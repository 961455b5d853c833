using System.Text.Json;

namespace Clubroom.Server.Content.Art;

// The rig as the engine reads it: y and turns point the other way there, and curves are closed by a last key.
public sealed partial class Rig
{
    private static readonly string[] Hidden = ["chair", "instrument", "blink"];

    /// <param name="moves">By the name that they get: the movements. Those with "_R" in it are seen from the other side.</param>
    /// <param name="instrument">What is held in those that hold something.</param>
    /// <param name="lean">Degrees by which the head is always turned.</param>
    public string ToSkeleton(IReadOnlyDictionary<string, string> moves, string? instrument, float lean) => JsonSerializer.Serialize(new
    {
        rig = new
        {
            bones = Bones.Select(bone => bone.Parent is null ? new object[] { bone.Name } : [bone.Name, bone.Parent, bone.X, -bone.Y]),
            slots = Slots.Select(slot => Hidden.Contains(slot.Part) ? new object[] { slot.Part, slot.Bone, 0, 0, 0 } : [slot.Part, slot.Bone]),
        },
        animations = moves.ToDictionary(move => move.Key, move => Convert(Animations[move.Value], instrument, lean, isMirrored: move.Key.Contains("_R"))),
    });

    private object Convert(Animation animation, string? instrument, float lean, bool isMirrored)
    {
        var curves = new Dictionary<string, object>();
        var hold = animation.Hold && instrument is not null ? Holds[instrument] : [];
        foreach (var bone in Bones.Where(bone => animation.Bones.ContainsKey(bone.Name) || hold.ContainsKey(bone.Name) || bone.Name is "head" or "root"))
        {
            var side = isMirrored && bone.Name == "root" ? -1 : 1;
            var keys = animation.Bones.GetValueOrDefault(bone.Name) ?? [[0, 0, 0, 0]];
            var held = hold.GetValueOrDefault(bone.Name) ?? [0, 0, bone.Name == "head" ? lean : 0];
            Add("x", 0, key => key[1] + held[0]);
            Add("y", 0, key => -key[2] - held[1]);
            Add("angle", 0, key => -key[3] - held[2]);
            Add("scaleX", 1, key => side * (key.Length > 4 ? key[4] : 1));
            Add("scaleY", 1, key => key.Length > 5 ? key[5] : 1);

            void Add(string property, float rest, Func<float[], float> value)
            {
                if (keys.Any(key => value(key) != rest))
                    curves[$"{bone.Name}.{property}"] = Curve(keys.Select(key => (key[0], value(key))), animation);
            }
        }
        if (animation.Chair)
            curves["chair.alpha"] = 1;
        if (animation.Hold)
            curves["instrument.alpha"] = 1;
        if (animation.Closed is { } closed)
        {
            curves["blink.alpha"] = Switch(closed, on: 1);
            curves["face.alpha"] = Switch(closed, on: 0);
        }
        return new { length = animation.Length, curves };
    }

    private static object[][] Curve(IEnumerable<(float Time, float Value)> keys, Animation animation)
    {
        var points = keys.ToList();
        if (!animation.Once)
            points.Add((animation.Length, points[0].Value));
        return [.. points.Select(point => new object[] { point.Time, point.Value, "ease-in-out" })];
    }

    /// <summary>A curve that has one value during the intervals and the other around them.</summary>
    private static object[][] Switch(float[][] intervals, int on) =>
    [
        .. intervals[0][0] > 0 ? [[0, 1 - on, "hold"]] : Array.Empty<object[]>(),
        .. intervals.SelectMany(interval => new object[][] { [interval[0], on, "hold"], [interval[1], 1 - on, "hold"] }),
    ];
}
