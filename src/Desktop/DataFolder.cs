using System.Diagnostics;
using Clubroom.Engine.Files;

namespace Clubroom.Desktop;

/// <summary>Another game has the data folder.</summary>
internal sealed class AlreadyRunningException() : Exception("The game is running already.");

/// <summary>
/// The folder with all that players have. It is its owner's alone, and one game's alone: two would undo what was played
/// in the other one.
/// </summary>
internal static class DataFolder
{
    /// <summary>Who closes the game and opens it again at once finds the old one still on its way out.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    /// <returns>Keeps other games out until it is disposed, or the program ends in whatever way.</returns>
    public static IDisposable Lock(string folder)
    {
        Open(folder);
        for (var waiting = Stopwatch.StartNew(); ; Thread.Sleep(50))
        {
            try
            {
                return new FileStream(Path.Combine(folder, "running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException e) when (SafeFile.IsInUse(e))
            {
                if (waiting.Elapsed > Patience)
                    throw new AlreadyRunningException();
            }
        }
    }

    /// <summary>Makes the folder if need be, and closes it to other users of the machine.</summary>
    public static void Open(string folder)
    {
        Directory.CreateDirectory(folder);
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }
}
