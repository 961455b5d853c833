namespace Clubroom.Engine.Files;

/// <summary>
/// Writes a file beside the old one and replaces it only when it is whole and on disk, so that neither a crash nor a
/// full disk costs what was there.
/// </summary>
public sealed class SafeFile : IDisposable
{
    private readonly string _path;
    private readonly string _temporary;

    public SafeFile(string path)
    {
        _path = Path.GetFullPath(path);
        _temporary = _path + ".new";
        Directory.CreateDirectory(Path.GetDirectoryName(_path)!);
        Stream = File.Create(_temporary);
    }

    public FileStream Stream { get; }

    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        using var file = new SafeFile(path);
        file.Stream.Write(content);
        file.Commit();
    }

    /// <summary>Puts the new file into the old one's place.</summary>
    public void Commit()
    {
        Stream.Flush(flushToDisk: true);
        Stream.Dispose();
        File.Move(_temporary, _path, overwrite: true);
    }

    /// <summary>Drops what was not committed.</summary>
    public void Dispose()
    {
        Stream.Dispose();
        File.Delete(_temporary);
    }
}
