/*
 * Tests that saving survives a process that is killed at any moment. The test starts its own
 * program again with an environment variable that names a folder; there the module initializer
 * saves in an endless loop and prints each number it has saved. RunAndKill reads those lines,
 * kills the process after a short random time and hands the last number to the next run, which
 * must find at least that much.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;
using Clubroom.Client.Net;
using Clubroom.Engine.Files;

namespace Clubroom.Client.Tests.Storage;

/// <summary>Kills a game again and again while it saves. Each game first looks at what the one before it left behind.</summary>
public sealed class SuddenDeathTests
{
    private const string Folder = "CLUBROOM_SAVES";
    private const string Device = "the only credential";

    /// <summary>
    /// Next to the assembly lies the program that starts it, with .exe on Windows and without an
    /// ending elsewhere; null takes the ending away.
    /// </summary>
    private static string TestProgram =>
        Path.ChangeExtension(typeof(SuddenDeathTests).Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null);

    [Fact]
    public async Task A_hundred_deaths_cost_neither_identity_nor_settings()
    {
        var folders = Enumerable.Range(0, 10).Select(_ => Directory.CreateTempSubdirectory("clubroom-").FullName).ToArray();
        // Ten folders with ten deaths each. Folders run side by side, but the deaths in one go in
        // turn, since each checks what the last one left.
        await Parallel.ForEachAsync(folders, new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, async (folder, _) =>
        {
            var random = new Random(folder.GetHashCode());
            var saved = 0;
            for (var death = 0; death < 10; death++)
                saved = await RunAndKill(folder, saved, random.Next(30));
            Directory.Delete(folder, recursive: true);
        });
    }

    /// <summary>The game that dies: this program, started by the test above, before it begins to test.</summary>
    [ModuleInitializer]
    internal static void SaveUntilKilled()
    {
        // Runs in every process that loads this assembly, so without the variable it must return
        // at once and let the tests begin.
        if (Environment.GetEnvironmentVariable(Folder) is not { } folder)
            return;
        GameFiles.OpenBuiltInTexts();
        AppFolders.Data = folder;
        var data = new LocalDataInterface();
        var (first, second) = (data.Load(LocalDataKeys.AdvRestartPage, 0), data.Load(LocalDataKeys.AdvRestartStoryId, 0));
        // The id is set before the first number is saved, so any number found means that the id
        // must be there too.
        if (first > 0)
            Assert.Equal(Device, IdentityStore.GetUuid());
        // The page is saved before the story id. A death between the two leaves, for example, 8
        // and 7; any other difference means that a save was lost.
        Assert.InRange(first - second, 0, 1);
        // Reports the lower number, the last round that was complete.
        Console.WriteLine($"found {second}");

        // Never ends by itself, so this process never gets to the tests.
        for (var i = first + 1; ; i++)
        {
            IdentityStore.SetUuid(Device);
            data.Save(LocalDataKeys.AdvRestartPage, i);
            data.Save(LocalDataKeys.AdvRestartStoryId, i);
            Console.WriteLine($"saved {i}");
        }
    }

    /// <summary>Returns the last number of which the game said that it was saved.</summary>
    private static async Task<int> RunAndKill(string folder, int savedBefore, int milliseconds)
    {
        using var game = Process.Start(new ProcessStartInfo(TestProgram)
        {
            RedirectStandardOutput = true,
            Environment = { [Folder] = folder },
        })!;
        var output = new List<string>();
        var saved = 0;
        try
        {
            Task? death = null;
            // Ends when the game is dead and its output closed.
            while (await game.StandardOutput.ReadLineAsync() is { } line)
            {
                output.Add(line);
                // More than savedBefore is fine: the game may die after saving but before it says
                // so.
                if (Number(line, "found ") is { } found)
                    Assert.True(found >= savedBefore, $"{savedBefore} was saved, {found} was found.");
                if (Number(line, "saved ") is not { } number)
                    continue;
                saved = number;
                // The clock starts with the first number saved, not with the process, so that a
                // slow start can't use up the time and every run saves something.
                death ??= Task.Delay(milliseconds).ContinueWith(_ => game.Kill(), TaskScheduler.Default);
            }
        }
        finally
        {
            // Without this a failed check would leave a game that saves for ever.
            game.Kill();
        }
        // A game that fails its own checks prints no number, and then its output is the message.
        Assert.True(saved > savedBefore, string.Join('\n', output));
        return saved;
    }

    /// <summary>
    /// Finds the mark anywhere in the line, and gives null if it is missing or if no whole number
    /// follows.
    /// </summary>
    private static int? Number(string line, string mark) =>
        line.IndexOf(mark, StringComparison.Ordinal) is >= 0 and var at && int.TryParse(line[(at + mark.Length)..], out var number) ? number : null;
}
