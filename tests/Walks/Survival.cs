using System.Diagnostics;
using System.Globalization;
using Clubroom.Desktop;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Clubroom.Server;
using RvAppBase;

namespace Clubroom.Walks;

/// <summary>
/// Kills the game again and again while it saves, and damages a file of its each time. It must always come back to the
/// home, and know all that it had answered before it died.
/// </summary>
internal static class Survival
{
    private const string Returned = "returned with ", Answered = "answered ";
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(90);

    /// <summary>Of the packed files those that the way home needs.</summary>
    private static readonly string[] Needed = ["built-in", "plan.", "versions", "main.zeph", "Mypage", "00002.wav", "Stand"];

    /// <returns>How many rounds went wrong.</returns>
    public static int Test(int rounds, int seed)
    {
        var random = new Random(seed);
        var data = Directory.CreateTempSubdirectory("clubroom-survival-").FullName;
        LinkContent(Path.Combine(data, "content"));
        var (failed, known) = (0, 0);
        for (var round = 1; round <= rounds; round++)
        {
            var damage = round == 1 ? "nothing" : Damage(data, random);
            var (returned, last) = PlayAndDie(data, random.Next(1500));
            // The copy of a player's file is one call older.
            var isFine = returned >= (damage.Contains("players") ? known - 1 : known);
            Console.WriteLine($"{(isFine ? "passed" : "FAILED")} {round}: {damage} damaged, {known} answered before, {(returned < 0 ? "never came back" : $"came back with {returned}")}");
            failed += isFine ? 0 : 1;
            known = Math.Max(returned, last);
        }
        Console.WriteLine($"{rounds - failed} passed, {failed} failed (seed {seed})");
        Directory.Delete(data, recursive: true);
        return failed;
    }

    /// <summary>Goes home, tells what the player had written last, and writes on until somebody ends the program.</summary>
    public static void Play(string data)
    {
        Log.Written += (level, text, _) => Console.WriteLine($"{level}: {text}");
        Game.Start(new() { DataFolder = data, Content = SceneDefine.ContentId.Mypage, Newcomers = PlayerSeed.Returning });
        Until(() => Sight.Sees("Mypage.ContentRoot"));
        var written = Ask(new ProfileGet()).WorkHistoryData!.UserComment;
        var number = int.TryParse(written, CultureInfo.InvariantCulture, out var last) ? last : 0;
        Console.WriteLine(Returned + number);
        while (true)
        {
            Ask(new ProfileChangeIntroductionPost().Body(new() { ChangeIntroduction = $"{++number}" }));
            Console.WriteLine(Answered + number);
        }
    }

    private static T Ask<T>(IRequest<ResponseSchema<T>> request) where T : class
    {
        T? answer = null;
        ControllerBase.Main.Api(request, (contents, _) => answer = contents, onError: null);
        Until(() => answer is not null);
        return answer!;
    }

    private static void Until(Func<bool> condition)
    {
        while (!condition())
        {
            GameLoop.Run(1 / 60.0);
            Thread.Sleep(2);
        }
    }

    /// <summary>What the game came back with, −1 if it did not, and what it answered last.</summary>
    private static (int Returned, int Last) PlayAndDie(string data, int milliseconds)
    {
        var start = WalkRun.OwnProcess(["--play-on", data]);
        start.RedirectStandardOutput = true;
        using var game = Process.Start(start)!;
        var (returned, last) = (-1, 0);
        var log = new List<string>();
        using var isBack = new ManualResetEventSlim();
        game.OutputDataReceived += (_, line) =>
        {
            if (line.Data is not { } text)
                return;
            if (text.StartsWith(Answered))
                last = int.Parse(text[Answered.Length..], CultureInfo.InvariantCulture);
            else if (text.StartsWith(Returned))
                returned = int.Parse(text[Returned.Length..], CultureInfo.InvariantCulture);
            else
                log.Add(text);
            if (returned >= 0)
                isBack.Set();
        };
        game.BeginOutputReadLine();
        if (isBack.Wait(Patience))
            Thread.Sleep(milliseconds);
        game.Kill();
        game.WaitForExit();
        if (returned < 0)
            log.TakeLast(12).ToList().ForEach(Console.WriteLine);
        return (returned, last);
    }

    /// <summary>Has one byte, or the end, of a file go wrong.</summary>
    private static string Damage(string data, Random random)
    {
        var files = Directory.GetFiles(data, "*", SearchOption.AllDirectories)
            .Where(file => !file.Contains("/content/") || Needed.Any(file.Contains))
            .GroupBy(Path.GetDirectoryName).ToArray();
        var folder = files[random.Next(files.Length)].ToArray();
        var file = folder[random.Next(folder.Length)];
        var bytes = File.ReadAllBytes(file);
        if (bytes.Length == 0)
            return "nothing";
        if (random.Next(3) == 0)
            bytes = bytes[..random.Next(bytes.Length)];
        else
            bytes[random.Next(bytes.Length)] ^= (byte)(1 << random.Next(8));
        // Packed content is a link to that of all walks, which must stay as it is.
        File.Delete(file);
        File.WriteAllBytes(file, bytes);
        return Path.GetRelativePath(data, file);
    }

    /// <summary>What was packed before files had checksums is left out: the game packs it anew.</summary>
    private static void LinkContent(string folder)
    {
        Directory.CreateDirectory(folder);
        foreach (var file in Directory.GetFiles(WalkRun.ContentFolder).Where(HasChecksum))
            File.CreateSymbolicLink(Path.Combine(folder, Path.GetFileName(file)), file);
    }

    private static bool HasChecksum(string file)
    {
        using var stream = File.OpenRead(file);
        var end = new byte[16];
        stream.Seek(-Math.Min(stream.Length, end.Length), SeekOrigin.End);
        return stream.ReadAtLeast(end, end.Length, throwOnEndOfStream: false) == end.Length && end.All(letter => char.IsAsciiHexDigitLower((char)letter));
    }
}
