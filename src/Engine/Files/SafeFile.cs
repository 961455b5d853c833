using System.Diagnostics;

namespace Clubroom.Engine.Files;

/// <summary>
/// Writes a file beside the old one and replaces it only when it is whole and on disk, so that neither a crash nor a
/// full disk costs what was there.
/// </summary>
public static class SafeFile
{
    private const int DiskFull = 28, WindowsDiskFull = 112, WindowsHandleDiskFull = 39;
    private const int LinuxInUse = 11, MacInUse = 35, WindowsInUse = 32, WindowsLocked = 33;

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(1);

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
                Move(path, EarlierOf(path));
            Move(unfinished, path);
        }
        catch
        {
            File.Delete(unfinished);
            throw;
        }
    }

    /// <summary>Moves a file over another one. A folder that lies there instead is moved aside.</summary>
    public static void Move(string file, string place) => Insist(() =>
    {
        if (Directory.Exists(place))
            Directory.Move(place, $"{place}.{Guid.NewGuid():N}");
        File.Move(file, place, overwrite: true);
        return place;
    });

    /// <summary>Tries for a while: virus scanners and backups hold on to a file, but not for long. Windows lets nobody else have it then.</summary>
    public static T Insist<T>(Func<T> access)
    {
        for (var waiting = Stopwatch.StartNew(); ; Thread.Sleep(20))
        {
            try
            {
                return access();
            }
            catch (Exception error) when (waiting.Elapsed < Patience && (IsInUse(error) || (OperatingSystem.IsWindows() && error is UnauthorizedAccessException)))
            {
                // The next try may do.
            }
        }
    }

    public static string EarlierOf(string path) => path + ".old";

    /// <summary>Whether something failed because another program has the file.</summary>
    public static bool IsInUse(Exception error) =>
        error is IOException && (error.HResult & 0xFFFF) is LinuxInUse or MacInUse or WindowsInUse or WindowsLocked;

    /// <summary>Whether something failed because a file or folder can't be read or written.</summary>
    public static bool IsOutOfReach(Exception? error) => error is UnauthorizedAccessException or IOException;

    /// <summary>Whether something failed because there is no room left on the disk.</summary>
    public static bool IsDiskFull(Exception? error) =>
        error is IOException && (error.HResult & 0xFFFF) is var code && (OperatingSystem.IsWindows() ? code is WindowsDiskFull or WindowsHandleDiskFull : code == DiskFull);
}
