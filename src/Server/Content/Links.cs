using System.Text.RegularExpressions;

namespace Clubroom.Server.Content;

/// <summary>What an asset refers to.</summary>
/// <param name="IsBeside">It was named as a file beside the asset, and travels with it.</param>
public sealed record Link(string Path, bool IsBeside)
{
    /// <summary>The path under which the client asks for a file of content/.</summary>
    public static string Served(string file) => System.IO.Path.GetExtension(file) switch
    {
        ".xml" => file[..^4] + ".prefab",
        ".webp" => file[..^5] + ".png",
        _ => file,
    };
}

/// <summary>
/// Finds references in a text: values with an ending, and lists of them. "Assets/App/…/Panel.prefab" names any asset, "Panel.xml" a file
/// beside the one that names it. What the client has built in goes by its bare name, such as "icons/back".
/// </summary>
internal static partial class Links
{
    public static IReadOnlyList<Link> In(string text, string path) =>
        [.. Value().Matches(text).SelectMany(match => match.Groups[1].Captures).Select(reference => Read(reference.Value, path)).Distinct()];

    private static Link Read(string reference, string path) =>
        reference.StartsWith("Assets/") ? new(reference, false) : new(Link.Served($"{path[..path.LastIndexOf('/')]}/{reference}"), true);

    [GeneratedRegex(@"""(?:((?:[\w.-]+/)*[\w.-]+\.(?:xml|prefab|png|wav|txt|clip|particles|material|playable|asset))(?:, ?)?)+""")]
    private static partial Regex Value();
}
