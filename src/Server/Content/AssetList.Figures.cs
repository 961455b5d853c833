/*
 * Turns atlas and skeleton elements into assets for Make, which records a number that cannot be
 * read as a problem and goes on.
 */
using System.Globalization;
using System.Xml.Linq;

namespace Clubroom.Server.Content;

// The elements that make small figures.
internal sealed partial class AssetList
{
    private AtlasAsset Atlas(XElement element, string path, Values values)
    {
        var art = (string?)element.Attribute("art");
        var parts = values.Fill((string?)element.Attribute("parts") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // The last piece names the group: "head=nape" puts nape under the key head, a plain "head"
        // is both.
        return new(path, templates, parts.Select(part => part.Split('=')).ToDictionary(part => part[0], part => $"{{{{>{art}#{part[^1]}}}}}"), ArtValues(values));
    }

    private SkeletonAsset Skeleton(XElement element, string path, Values values)
    {
        var moves = ((string?)element.Attribute("moves") ?? "").Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries).Select(move => move.Split('='));
        var lean = values.Fill((string?)element.Attribute("lean") ?? "0");
        // New names, left of the equals sign, must not repeat; without holds, the instrument is
        // null.
        return new(path, templates.Rig, moves.ToDictionary(move => move[0], move => move[1]),
            (string?)element.Attribute("holds") is { } instrument ? values.Fill(instrument) : null, float.Parse(lean, CultureInfo.InvariantCulture));
    }
}
