using System.Diagnostics;
using System.Globalization;
using Clubroom.Client.Payment;
using Clubroom.Desktop;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Clubroom.Server;
using RvAppBase;

namespace Clubroom.Walks;

/// <summary>
/// Kills the game again and again while the player draws cards and buys notes, and damages a file of its each time. It must
/// always come back to the home, with every card that was there before it died, every card paid for once, and all notes that
/// the store has sold.
/// </summary>
internal static class Survival
{
    private const string Returned = "returned with ", Answered = "answered ";
    private const int Gacha = 1, OneCard = 12, Price = 50;
    private const string FewNotes = "clubroom.notes.60";
    private const int Few = 60;
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(90);

    /// <summary>Of the packed files those that the way home needs.</summary>
    private static readonly string[] Needed = ["built-in", "plan.", "versions", "main.zeph", "Mypage", "00002.wav", "Stand"];

    /// <returns>How many rounds went wrong.</returns>
    public static int Test(int rounds, int seed)
    {
        var random = new Random(seed);
        var data = Directory.CreateTempSubdirectory("clubroom-survival-").FullName;
        LinkContent(Path.Combine(data, "content"));
        var (failed, known, worth) = (0, 0, 0);
        for (var round = 1; round <= rounds; round++)
        {
            var damage = round == 1 ? "nothing" : Damage(data, random);
            var (returned, notes, last) = PlayAndDie(data, random.Next(1500));
            if (round == 1)
                worth = notes + returned * Price;
            // The copy of a player's file is one call older.
            var isFine = returned >= (damage.Contains("players") ? known - 1 : known) && notes + returned * Price == worth;
            Console.WriteLine($"{(isFine ? "passed" : "FAILED")} {round}: {damage} damaged, {known} cards drawn before, {(returned < 0 ? "never came back" : $"came back with {returned}, paid {(worth - notes) / Price}")}");
            failed += isFine ? 0 : 1;
            known = Math.Max(returned, last);
        }
        Console.WriteLine($"{rounds - failed} passed, {failed} failed (seed {seed})");
        Directory.Delete(data, recursive: true);
        return failed;
    }

    /// <summary>Goes home, tells how many cards the player has drawn and how many notes are left, and draws on until somebody ends the program.</summary>
    public static void Play(string data)
    {
        Log.Written += (level, text, _) => Console.WriteLine($"{level}: {text}");
        Game.Start(new() { DataFolder = data, Content = SceneDefine.ContentId.Mypage, Newcomers = PlayerSeed.Plenty });
        Until(() => Sight.Sees("Mypage.ContentRoot"));
        // Every card earns a point.
        var cards = Ask(new GachaGet()).GachaDatas.First(gacha => gacha.Id == Gacha).UpperLimitData!.TotalGetPoint;
        var notes = Ask(new NotesInfoGet());
        Console.WriteLine($"{Returned}{cards} {notes.FreeVirtualMoneyNum + notes.PaidVirtualMoneyNum - Game.Store!.Sold.Count * Few}");
        Game.Store.Answer = true;
        while (true)
        {
            var isBought = false;
            PaymentManager.Purchase(new PurchaseEntryNativeModel(FewNotes, _ => isBought = true));
            Until(() => isBought);
            Ask(new GachaExecPost().Body(new() { ButtonId = OneCard }));
            Console.WriteLine($"{Answered}{++cards}");
            Ask(new GachaResultPost().Body(new() { ButtonId = OneCard }));
            Ask(new GachaFinishPost());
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

    /// <summary>The cards that the game came back with (−1 if it did not), the notes that were not bought, and the cards that it answered last.</summary>
    private static (int Returned, int Notes, int Last) PlayAndDie(string data, int milliseconds)
    {
        var start = WalkRun.OwnProcess(["--play-on", data]);
        start.RedirectStandardOutput = true;
        using var game = Process.Start(start)!;
        var (returned, notes, last) = (-1, 0, 0);
        var log = new List<string>();
        using var isBack = new ManualResetEventSlim();
        game.OutputDataReceived += (_, line) =>
        {
            if (line.Data is not { } text)
                return;
            if (text.StartsWith(Answered))
                last = int.Parse(text[Answered.Length..], CultureInfo.InvariantCulture);
            else if (text.StartsWith(Returned) && Array.ConvertAll(text[Returned.Length..].Split(' '), int.Parse) is [var cards, var left])
                (returned, notes) = (cards, left);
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
        return (returned, notes, last);
    }

    /// <summary>Has one byte, or the end, of a file go wrong.</summary>
    private static string Damage(string data, Random random)
    {
        var files = Directory.GetFiles(data, "*", SearchOption.AllDirectories)
            .Where(file => !file.Contains("/content/") || Needed.Any(file.Contains))
            // The cache has a thousand folders; players' files must have their turn, too.
            .GroupBy(file => string.Join('/', Path.GetRelativePath(data, file).Split(Path.DirectorySeparatorChar).SkipLast(1).Take(2))).ToArray();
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
