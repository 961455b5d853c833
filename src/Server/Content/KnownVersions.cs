using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Clubroom.Server.Content;

/// <summary>
/// Remembers which version every file had when the content was last read. Working them out takes a second; as long as
/// nobody has touched content/ or the packer, they are the same.
/// </summary>
internal sealed class KnownVersions
{
    private readonly string _file;
    private readonly string _key;

    public KnownVersions(string contentFolder, string cacheFolder, DateOnly day)
    {
        _file = Path.Combine(cacheFolder, "versions.json");
        _key = Hash(contentFolder, day);
    }

    public Dictionary<string, long>? Read()
    {
        try
        {
            return JsonSerializer.Deserialize<Memory>(File.ReadAllBytes(_file)) is { } memory && memory.Key == _key ? memory.Versions : null;
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            return null;
        }
    }

    public void Write(Dictionary<string, long> versions)
    {
        var unfinished = $"{_file}.{Environment.ProcessId}";
        File.WriteAllBytes(unfinished, JsonSerializer.SerializeToUtf8Bytes(new Memory(_key, versions)));
        File.Move(unfinished, _file, overwrite: true);
    }

    private static string Hash(string folder, DateOnly day)
    {
        var files = Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal).AsParallel().AsOrdered()
            .Select(file => SHA256.HashData([.. Encoding.UTF8.GetBytes(file), .. File.ReadAllBytes(file)]));
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes($"{typeof(KnownVersions).Module.ModuleVersionId} {day:O}"));
        foreach (var file in files)
            hash.AppendData(file);
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }

    private sealed record Memory(string Key, Dictionary<string, long> Versions);
}
