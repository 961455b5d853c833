using Clubroom.Protocol.Paths;

namespace Clubroom.Server.Content;

/// <summary>The first story, which is played before anything has been downloaded: all that it shows is built in.</summary>
internal sealed class Prologue(IReadOnlyList<(Asset Asset, string? Bundle)> assets)
{
    public const string Script = "/Scenarios/Main/00001.txt";

    private readonly Dictionary<string, Asset> _byPath = assets.ToDictionary(a => a.Asset.Path, a => a.Asset);
    private readonly ILookup<string, Asset> _byFile = assets.ToLookup(a => a.Bundle ?? a.Asset.Path, a => a.Asset);
    private readonly Dictionary<string, string> _fileOf = assets.ToDictionary(a => a.Asset.Path, a => a.Bundle ?? a.Asset.Path);

    /// <summary>What the script names, where the client looks for it.</summary>
    public IEnumerable<Asset> Copies => Named.Select(asset => asset with { Path = PathBase.ResourcesAdvAsset(asset.Path) });

    /// <summary>The pictures of what it names, with all that travels with them: a face brings the others.</summary>
    public IEnumerable<Asset> Parts => Named.SelectMany(asset => asset.Links)
        .Where(link => _fileOf.ContainsKey(link.Path)).SelectMany(link => _byFile[_fileOf[link.Path]]).DistinctBy(part => part.Path);

    private IEnumerable<Asset> Named => assets.FirstOrDefault(a => a.Asset.Path.EndsWith(Script, StringComparison.Ordinal)).Asset is not ScriptAsset script ? []
        : ScriptReader.AssetsOf(script).Where(_byPath.ContainsKey).Select(path => _byPath[path]);
}
