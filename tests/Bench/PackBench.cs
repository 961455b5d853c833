/*
 * Times packing all content into an empty temporary folder, and then opening what was packed. Run
 * starts this program once more with Once and the folder, and Program hands that process to
 * PackOnce, so packing is timed with the start of its process. Both sides build their settings
 * through Settings, so folder, key and cipher agree between packing and opening.
 */
using System.Diagnostics;
using Clubroom.Desktop;
using Clubroom.Protocol.Ciphers;
using Clubroom.Server;
using Clubroom.Server.Content;

namespace Clubroom.Bench;

/// <summary>Packs all content from nothing, and opens it once more.</summary>
internal static class PackBench
{
    public const string Once = "pack-once";

    public static void Run()
    {
        var cache = Directory.CreateTempSubdirectory("clubroom-bench-").FullName;
        var settings = Settings(cache);
        Report.Add("all content is packed from nothing", Time(PackInOwnProcess), "s", 30);
        // Opened once without a report, so that one-time costs such as compiling don't count in
        // the next line.
        Time(() => _ = new DeliveredContent(settings, new(2030, 4, 1)).BuiltIn);
        Report.Add("unchanged content is opened again", Time(() => _ = new DeliveredContent(settings, new(2030, 4, 1)).BuiltIn), "s", 1);
        Report.Add("  the next day", Time(() => _ = new DeliveredContent(settings, new(2030, 4, 2)).BuiltIn), "s", 1);
        Directory.Delete(cache, recursive: true);

        void PackInOwnProcess()
        {
            using var packing = Process.Start(Game.ForPacking(Self.Describe(Once, cache)))!;
            packing.WaitForExit();
            // A failed child would otherwise be reported as a quick packing.
            if (packing.ExitCode != 0)
                throw new InvalidOperationException("Packing failed.");
        }
    }

    public static void PackOnce(string cache) => new ContentPack(Settings(cache)).PackAll(Environment.ProcessorCount);

    private static ContentSettings Settings(string cache) => new(Game.FindContent(), cache, "0123456789abcdef", new DataCipher("bench"));

    private static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }
}
