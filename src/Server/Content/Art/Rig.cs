using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Clubroom.Server.Content.Art;

/// <summary>The bones of the small figures and how they move: for pictures of a pose, and for figures that are alive.</summary>
public sealed partial class Rig
{
    public required Bone[] Bones { get; init; }

    /// <summary>Parts from back to front.</summary>
    public required Slot[] Slots { get; init; }

    /// <summary>Per instrument: bone name to x, y and turn, added to the animation.</summary>
    public required Dictionary<string, Dictionary<string, float[]>> Holds { get; init; }

    public required Dictionary<string, Animation> Animations { get; init; }

    public sealed record Bone(string Name, string? Parent, float X, float Y);

    /// <param name="IsStill">Whether the part belongs into pictures too.</param>
    public sealed record Slot(string Part, string Bone, bool IsStill = true);

    /// <summary>Keys per bone are time, x, y and turn, and may have a width and a height; the last key leads back to the first.</summary>
    /// <param name="Once">The movement ends where its last keys are.</param>
    /// <param name="Closed">From when to when the eyes are closed.</param>
    public sealed record Animation(float Length, bool Chair, bool Hold, Dictionary<string, float[][]> Bones, bool Once = false, float[][]? Closed = null);

    public static Rig Read(string path) =>
        JsonSerializer.Deserialize<Rig>(File.ReadAllText(path), JsonSerializerOptions.Web)!;

    public string Pose(string animationName, float time, string instrument)
    {
        var animation = Animations[animationName];
        var hold = animation.Hold ? Holds[instrument] : [];
        var places = new Dictionary<string, string>();
        foreach (var bone in Bones)
        {
            var (x, y, turn) = animation.Bones.TryGetValue(bone.Name, out var keys)
                ? At(keys, time % animation.Length, animation.Length)
                : default;
            if (hold.TryGetValue(bone.Name, out var held))
                (x, y, turn) = (x + held[0], y + held[1], turn + held[2]);
            var place = string.Create(CultureInfo.InvariantCulture,
                $"translate({bone.X + x:0.##} {bone.Y + y:0.##}) rotate({turn:0.##})");
            places[bone.Name] = bone.Parent is null ? place : $"{places[bone.Parent]} {place}";
        }

        var figure = new StringBuilder();
        foreach (var slot in Slots)
        {
            if (!slot.IsStill || (slot.Part == "chair" && !animation.Chair) || (slot.Part == "instrument" && !animation.Hold))
                continue;
            figure.Append($"<g transform=\"{places[slot.Bone]}\">{{{{>small/parts.svg#{slot.Part}}}}}</g>");
        }
        return figure.ToString();
    }

    private static (float X, float Y, float Turn) At(float[][] keys, float time, float length)
    {
        var next = Array.FindIndex(keys, key => key[0] > time);
        var from = keys[next < 0 ? ^1 : Math.Max(next - 1, 0)];
        var to = next < 0 ? keys[0] : keys[next];
        var span = (next < 0 ? length : to[0]) - from[0];
        var part = span > 0 ? (time - from[0]) / span : 0;
        part = part * part * (3 - 2 * part);
        float Mix(int i) => from[i] + (to[i] - from[i]) * part;
        return (Mix(1), Mix(2), Mix(3));
    }
}
