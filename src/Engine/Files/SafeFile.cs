namespace Clubroom.Engine.Files;

/// <summary>
/// Writes a file beside the old one and replaces it only when it is whole and on disk, so that neither a crash nor a
/// full disk costs what was there.
/// </summary>
public static class SafeFile
{
    private const int DiskFull = 28, WindowsDiskFull = 112, WindowsHandleDiskFull = 39;

    /// <param name="keepsEarlier">The file that was there stays as <see cref="EarlierOf"/>.</param>
    /// <param name="isShared">Several programs may write the same file at once; the last one stays.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool keepsEarlier = false, bool isShared = false)
    {
        path = Path.GetFullPath(path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var unfinished = isShared ? $"{path}.{Guid.NewGuid():N}.new" : path + ".new";
        try
        {
            using (var file = new FileStream(unfinished, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0))
            {
                file.Write(content);
                file.Flush(flushToDisk: true);
            }
            if (keepsEarlier && File.Exists(path))
                File.Move(path, EarlierOf(path), overwrite: true);
            File.Move(unfinished, path, overwrite: true);
        }
        catch
        {
            File.Delete(unfinished);
            throw;
        }
    }

    public static string EarlierOf(string path) => path + ".old";

    /// <summary>Whether something failed because there is no room left on the disk.</summary>
    public static bool IsDiskFull(Exception? error) =>
        error is IOException && (error.HResult & 0xFFFF) is var code && (OperatingSystem.IsWindows() ? code is WindowsDiskFull or WindowsHandleDiskFull : code == DiskFull);
}
