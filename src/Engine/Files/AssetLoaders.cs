/*
 * Connects bundles, layouts, animations and scenes at start-up. Register fills the loader table
 * that Bundle.Load consults, and a kind without an entry there loads as nothing, so it has to run
 * before the first such load. Bundle keeps what a loader returns, by path and type, so the readers
 * here keep nothing themselves. Layouts and animation files get Find to resolve the paths they
 * mention.
 */
using System.Numerics;
using System.Text;
using Clubroom.Engine.Animation;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Layouts;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Files;

/// <summary>Makes the engine's objects out of what bundles hold.</summary>
public static class AssetLoaders
{
    /// <summary>Has bundles give all that the engine can show, play and move; layouts are read by the given reader.</summary>
    public static void Register(LayoutReader layouts)
    {
        layouts.Assets = Find;
        AnimationFiles.Register(Find);
        // A request for a base type such as object gets the sprite; a texture must be asked for by
        // exactly its type.
        Bundle.Loaders["sprite"] = (bundle, asset, type) =>
            type.IsAssignableFrom(typeof(Sprite)) ? ReadSprite(bundle, asset)
            : type == typeof(Texture) ? new Texture(ReadPicture(bundle, asset))
            : null;
        Bundle.Loaders["text"] = (bundle, asset, type) => type.IsAssignableFrom(typeof(string)) ? ReadText(bundle, asset) : null;
        Bundle.Loaders["template"] = (bundle, asset, type) =>
            type.IsAssignableFrom(typeof(SceneObject)) ? layouts.Read(ReadText(bundle, asset), asset.Path) : null;
        // The bundle is looked up at once, but its text is read only when the returned function
        // runs, so it must still be open then.
        Scene.AddSource(name => Bundle.HolderOfScene(name) is not { } bundle ? null : scene =>
        {
            var asset = bundle.Find(bundle.Scenes.First(s => s.Name == name).Path)!;
            foreach (var root in layouts.ReadScene(ReadText(bundle, asset), asset.Path))
                root.MoveTo(scene, keepPlace: false);
        });
    }

    /// <summary>An asset that is built in or lies in an open bundle.</summary>
    private static object? Find(string path, Type type)
    {
        // Built-in resources win over bundles. Only the first open bundle with the path is asked,
        // even if its asset is of another type.
        var found = Resources.Load(path, type) ?? Bundle.HolderOf(path)?.Load(path, type);
        if (found is null)
            Log.Error($"There is no {type.Name} '{path}'.");
        return found;
    }

    private static string ReadText(Bundle bundle, BundleAsset asset) => Encoding.UTF8.GetString(bundle.Read(asset));

    private static Sprite ReadSprite(Bundle bundle, BundleAsset asset)
    {
        // Fewer than four numbers count as no border; [4, 4, 6, 6, 12] gives the border 4, 4, 6, 6
        // and, below, a Belt of 12.
        var border = asset.Border is [var left, var top, var right, var bottom, ..] ? new Vector4(left, top, right, bottom) : default;
        var sprite = Pictures.DecodeLater(bundle.Read(asset), asset.Scale ?? 1, border) ?? throw new InvalidDataException($"{asset.Path} is no picture.");
        sprite.Name = Path.GetFileNameWithoutExtension(asset.Path);
        sprite.Belt = asset.Border?.ElementAtOrDefault(4) ?? 0;
        return sprite;
    }

    private static SKImage ReadPicture(Bundle bundle, BundleAsset asset) =>
        Pictures.Decode(bundle.Read(asset)) ?? throw new InvalidDataException($"{asset.Path} is no picture.");
}
