using System.Text.Json;
using Clubroom.Engine.Files;

namespace Clubroom.Server.Content;

/// <summary>
/// Remembers from one start to the next which version files have. Working out a version fills every template that a
/// file is drawn from; whether it can have changed shows much sooner.
/// </summary>
internal sealed class KnownVersions(string cacheFolder)
{
    private readonly string _file = Path.Combine(cacheFolder, "versions.json");

    /// <summary>Versions by the keys of the files that had them.</summary>
    public Dictionary<string, long> Read()
    {
        try
        {
            return SealedFile.Open(File.ReadAllBytes(_file)) is { } content ? JsonSerializer.Deserialize<Dictionary<string, long>>(content) ?? [] : [];
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            return [];
        }
    }

    public void Write(Dictionary<string, long> versions) => PackedFile.Write(_file, SealedFile.Seal(JsonSerializer.SerializeToUtf8Bytes(versions)));
}
