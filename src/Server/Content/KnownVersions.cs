using System.Text.Json;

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
            return JsonSerializer.Deserialize<Dictionary<string, long>>(File.ReadAllBytes(_file)) ?? [];
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            return [];
        }
    }

    public void Write(Dictionary<string, long> versions) => PackedFile.Write(_file, JsonSerializer.SerializeToUtf8Bytes(versions));
}
