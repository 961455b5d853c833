using System.Numerics;
using System.Text.Json;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Sound;
using SkiaSharp;

namespace Clubroom.Engine.Animation;

/// <summary>
/// Reads the files that move the game. All are JSON; keys of curves are [time, value], and may say how the curve goes on
/// from there: [0, 0, "ease-out"]. Measures are design pixels and degrees, with y pointing up.
///
/// clip       {"length": 0.5, "isLooping": false, "curves": {"Pos:alpha": [[0, 0], [0.5, 1]], "Se:active": [[0, false], [0.2, true]]}}
/// particles  {"sprites": ["note.png"], "duration": 2, "rate": 12, "life": [1, 2], "speed": [50, 90], "size": [[0, 1], [1, 0]]}
/// rig        {"bones": [["root"], ["arm", "root", 12, 30]], "slots": [["arm", "arm"]]}
///            a bone's parent, place and angle; a slot's picture, bone, place and opacity
/// skeleton   {"rig": "small.rig", "animations": {"run": {"length": 1, "curves": {"arm.angle": [[0, 0], [0.5, 20], [1, 0]]}}}}
/// timeline   {"tracks": [{"group": "Character0", "tracks": [{"type": "CharacterTrack", "clips": [{"start": 0, "length": 4, "Position": "P1"}]}]}]}
///            several names in "group" repeat what is inside; there {n} is 1 in "Character0", 2 in "Character1" and so on,
///            and with "step": 0.2 a clip starts by so much later in each
/// material   {"shader": "Wipe", "_MaskRange": 0.5, "_Color": "#FFC23C"}; other texts name pictures
/// movie      {"width": 960, "height": 540, "frameRate": 24, "length": 8, "sound": "m.wav", "template": "m.prefab", "clipName": "play"}
///
/// An atlas is a picture whose asset lists regions: x, y, width and height in pixels, then the place of the upper left
/// corner as seen from the joint; without it, the joint is in the middle.
/// </summary>
public static class AnimationFiles
{
    /// <summary>Has bundles give clips, particles, figures, timelines, sounds and movies.</summary>
    /// <param name="assets">Finds what a file names by path.</param>
    public static void Register(Func<string, Type, object?> assets)
    {
        Add("clip", (file, _) => ReadClip(file.Name, file.Json));
        Add("particles", (file, values) => values.Read<ParticleEffect>(file.Json));
        Add("rig", (file, _) => ReadRig(file.Json));
        Add("skeleton", (file, values) => ReadFigure(file.Json, values));
        Add("timeline", (file, values) => TimelineFiles.Read(file.Name, file.Json, values));
        Add("movie", (file, values) => values.Read<Movie>(file.Json));
        Add("material", (file, values) => ReadMaterial(file.Json, values));
        Bundle.Loaders["audio"] = (bundle, asset, type) => type.IsAssignableFrom(typeof(AudioClip)) ? ReadSound(bundle, asset) : null;
        Bundle.Loaders["atlas"] = (bundle, asset, type) =>
            type.IsAssignableFrom(typeof(FigureAtlas)) ? ReadAtlas(bundle, asset)
            : type == typeof(SpriteAtlas) ? new SpriteAtlas(ReadAtlas(bundle, asset).Pictures.Select(picture => picture.Value.Sprite))
            : null;

        void Add<T>(string kind, Func<(string Name, JsonElement Json), JsonValues, T> read) where T : EngineObject =>
            Bundle.Loaders[kind] = (bundle, asset, type) =>
            {
                if (!type.IsAssignableFrom(typeof(T)))
                    return null;
                var name = Path.GetFileNameWithoutExtension(asset.Path);
                try
                {
                    var loaded = read((name, JsonValues.Parse(bundle.Read(asset))), new((path, wanted) => assets(Beside(asset, path), wanted)));
                    loaded.Name = name;
                    return loaded;
                }
                catch (Exception exception) when (exception is not InvalidDataException)
                {
                    throw new InvalidDataException($"{asset.Path}: {exception.Message}", exception);
                }
            };
    }

    /// <summary>What lies beside the asset goes by its file's name alone.</summary>
    private static string Beside(BundleAsset asset, string path) =>
        path.StartsWith("Assets/") || !Path.HasExtension(path) ? path : $"{asset.Path[..asset.Path.LastIndexOf('/')]}/{path}";

    private static Clip ReadClip(string name, JsonElement json)
    {
        var curves = json.GetProperty("curves").EnumerateObject().Select(curve => ReadClipCurve(curve.Name, curve.Value)).ToArray();
        var length = json.TryGetProperty("length", out var given) ? given.GetSingle() : curves.Max(curve => curve.Length);
        return new(name, length, json.TryGetProperty("isLooping", out var isLooping) && isLooping.GetBoolean(), curves);
    }

    /// <summary>Reads what moves "path:property".</summary>
    private static ClipCurve ReadClipCurve(string target, JsonElement value)
    {
        var colon = target.LastIndexOf(':');
        var (path, property) = (target[..Math.Max(0, colon)], target[(colon + 1)..]);
        if (value.ValueKind == JsonValueKind.Number || value[0][1].ValueKind == JsonValueKind.Number)
            return new NumberCurve(path, property, JsonValues.ReadCurve(value));
        var keys = value.EnumerateArray().ToArray();
        if (keys[0][1] is { ValueKind: JsonValueKind.String } text && !text.GetString()!.StartsWith('#'))
            return new StepCurve(path, property, [.. keys.Select(key => (key[0].GetSingle(), (object)key[1].GetString()!))]);

        var channels = Array.ConvertAll(Numbers(keys[0][1]), _ => new CurveBuilder());
        foreach (var key in keys)
        {
            var ease = key[1].ValueKind is JsonValueKind.True or JsonValueKind.False ? Ease.Hold : JsonValues.ReadEase(key);
            foreach (var (channel, number) in channels.Zip(Numbers(key[1])))
                channel.Add(key[0].GetSingle(), number, ease);
        }
        return new NumberCurve(path, property, Array.ConvertAll(channels, channel => channel.Build()));
    }

    private static float[] Numbers(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.True => [1],
        JsonValueKind.False => [0],
        JsonValueKind.String when Colour.Parse(value.GetString()!) is var colour => [colour.R, colour.G, colour.B, colour.A],
        _ => [.. value.EnumerateArray().Select(number => number.GetSingle())],
    };

    private static Material ReadMaterial(JsonElement json, JsonValues values)
    {
        var material = new Material(json.GetProperty("shader").GetString()!);
        foreach (var value in json.EnumerateObject().Where(value => value.Name != "shader"))
        {
            if (value.Value.ValueKind == JsonValueKind.String && !value.Value.GetString()!.StartsWith('#'))
            {
                material.SetPicture(value.Name, values.Read<Sprite>(value.Value));
                continue;
            }
            Span<float> numbers = [0, 0, 0, 0];
            (value.Value.ValueKind == JsonValueKind.Number ? [value.Value.GetSingle()] : Numbers(value.Value)).CopyTo(numbers);
            material.SetVector(value.Name, new(numbers));
        }
        return material;
    }

    private static FigureRig ReadRig(JsonElement json)
    {
        var names = json.GetProperty("bones").EnumerateArray().Select(bone => bone[0].GetString()).ToList();
        return new(
            [.. json.GetProperty("bones").EnumerateArray().Select(bone => new FigureBone(
                bone[0].GetString()!, Bone(Text(bone, 1)), new(Number(bone, 2), Number(bone, 3)), Number(bone, 4)))],
            [.. json.GetProperty("slots").EnumerateArray().Select(slot => new FigureSlot(
                slot[0].GetString()!, Bone(Text(slot, 1)), new(Number(slot, 2), Number(slot, 3)), Number(slot, 4, otherwise: 1)))]);

        int Bone(string? name) => name is null || names.Contains(name) ? names.IndexOf(name) : throw new FormatException($"There is no bone '{name}'.");
        static string? Text(JsonElement values, int index) => index < values.GetArrayLength() ? values[index].GetString() : null;
        static float Number(JsonElement values, int index, float otherwise = 0) => index < values.GetArrayLength() ? values[index].GetSingle() : otherwise;
    }

    private static FigureData ReadFigure(JsonElement json, JsonValues values)
    {
        var rig = json.GetProperty("rig");
        return new(
            rig.ValueKind == JsonValueKind.String ? values.Read<FigureRig>(rig) : ReadRig(rig),
            [.. json.GetProperty("animations").EnumerateObject().Select(animation => new FigureAnimation(
                animation.Name,
                animation.Value.GetProperty("length").GetSingle(),
                [.. animation.Value.GetProperty("curves").EnumerateObject().Select(ReadFigureCurve)]))]);
    }

    /// <summary>Reads what moves "bone.property".</summary>
    private static FigureCurve ReadFigureCurve(JsonProperty curve)
    {
        var dot = curve.Name.LastIndexOf('.');
        return new(curve.Name[..dot], Enum.Parse<FigureProperty>(curve.Name[(dot + 1)..], ignoreCase: true), JsonValues.ReadCurve(curve.Value));
    }

    private static FigureAtlas ReadAtlas(Bundle bundle, BundleAsset asset)
    {
        var picture = Pictures.Decode(bundle.Read(asset)) ?? throw new InvalidDataException($"{asset.Path} is no picture.");
        return new((asset.Regions ?? []).ToDictionary(region => region.Key, region => ReadRegion(picture, region.Key, region.Value, asset.Scale ?? 1)))
        {
            Name = Path.GetFileNameWithoutExtension(asset.Path),
        };
    }

    private static FigurePicture ReadRegion(SKImage picture, string name, float[] region, float scale) => new(
        new(picture, SKRectI.Create((int)region[0], (int)region[1], (int)region[2], (int)region[3]), scale) { Name = name },
        region.Length > 5 ? new(region[4], region[5]) : new Vector2(-region[2], region[3]) / scale / 2);

    private static AudioClip ReadSound(Bundle bundle, BundleAsset asset)
    {
        var clip = AudioClip.Read(Path.GetFileNameWithoutExtension(asset.Path), bundle.Read(asset));
        (clip.LoopStart, clip.LoopEnd) = asset.Loop is [var start, var end] ? (start, end) : (0, clip.Samples);
        return clip;
    }
}
