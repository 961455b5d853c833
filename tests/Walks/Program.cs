using System.Diagnostics;
using System.Text;
using Clubroom.Desktop;
using Clubroom.Walks;

// walks [--window | --card] [--out FOLDER] [--clock "2028-02-29 12:00"] [--luck NUMBER] [FILE or part of a name ...]
// walks --run FILE [--log]   one walk in this process, with all that the game says
// walks --trade PURCHASES [--seed NUMBER]   buys notes while everything makes trouble
// walks --survive ROUNDS [--seed NUMBER]   kills the game and damages its files, again and again
// Runs each walk in a process of its own, several at once, and ends with how many passed.
// --window plays in a real window, --card in one that a graphics card draws, even an imitated one, and compares its pictures.
string[] switches = ["--window", "--card", "--log", "--pack"];
string[] withValue = ["--out", "--clock", "--luck", "--run", "--from", "--data", "--device", "--play-on", "--trade", "--survive", "--seed"];
var wanted = new List<string>();
for (var i = 0; i < args.Length; i++)
{
    if (withValue.Contains(args[i]))
        i++;
    else if (!args[i].StartsWith('-'))
        wanted.Add(args[i]);
    else if (!switches.Contains(args[i]))
        return Refuse($"There is no option {args[i]}, only {string.Join(' ', switches.Concat(withValue))}.");
    if (i == args.Length)
        return Refuse($"{args[^1]} needs a value.");
}

var card = args.Contains("--card");
var window = card || args.Contains("--window");
var output = Path.GetFullPath(Option("--out") ?? "out/walks");
// On any day and at any hour walks find the same content, and no new day interrupts them.
WalkRun.SetClock(Option("--clock") ?? "2026-12-30 12:00");

// Chance goes the same way each time, too: a walk that fails fails again.
var luck = int.Parse(Option("--luck") ?? "1");

if (Option("--run") is { } file)
    return new WalkRun(Walk.Read(file).From(int.Parse(Option("--from") ?? "0")), PicturesOf(file), luck, window, card, args.Contains("--log"), Option("--data"), Option("--device") ?? "client").Play() ? 0 : 1;

if (Option("--play-on") is { } data)
    Survival.Play(data);

if (args.Contains("--pack"))
{
    Game.PackContent(new() { DataFolder = WalkRun.ContentFolder, ContentFolder = WalkRun.ContentFolder });
    return 0;
}

var folder = Path.Combine(AppContext.BaseDirectory, "walks");
var walks = Directory.GetFiles(folder, "*.walk", SearchOption.AllDirectories)
    .Where(f => wanted.Count == 0 || wanted.Any(w => Path.GetRelativePath(folder, f).Contains(w) || Path.GetFullPath(w) == f))
    .Order().ToArray();
Directory.CreateDirectory(output);

// Walks share packed content: what is missing is made once, before they start to wait for it.
using (var packing = Process.Start(Game.ForPacking(WalkRun.OwnProcess(["--pack"])))!)
{
    packing.WaitForExit();
    if (packing.ExitCode != 0)
        return packing.ExitCode;
}

if (Option("--survive") is { } rounds)
    return Survival.Test(int.Parse(rounds), int.Parse(Option("--seed") ?? $"{Random.Shared.Next(10000)}")) == 0 ? 0 : 1;

if (Option("--trade") is { } purchases)
    return Trade.Test(int.Parse(purchases), int.Parse(Option("--seed") ?? $"{Random.Shared.Next(10000)}"));

var failed = 0;
var lanes = window ? 1 : Math.Max(1, Environment.ProcessorCount / 2);
Parallel.ForEach(walks, new() { MaxDegreeOfParallelism = lanes }, walk =>
{
    var clock = Stopwatch.StartNew();
    var (isPassed, report) = PlayInOwnProcess(walk);
    if (!isPassed)
        Interlocked.Increment(ref failed);
    lock (walks)
        Console.WriteLine($"{(isPassed ? "passed" : "FAILED")} {Path.GetRelativePath(folder, walk)} ({clock.Elapsed.TotalSeconds:0.0} s){(isPassed ? "" : "\n" + report)}");
});
Console.WriteLine($"{walks.Length - failed} passed, {failed} failed");
return failed == 0 && walks.Length > 0 ? 0 : 1;

int Refuse(string why)
{
    Console.Error.WriteLine(why);
    return 2;
}

// Walks of two folders may have the same name.
string PicturesOf(string walk) => Path.Combine(output, Path.GetFileName(Path.GetDirectoryName(Path.GetFullPath(walk))!));

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

(bool IsPassed, string Report) PlayInOwnProcess(string walk)
{
    var start = WalkRun.OwnProcess(["--run", walk, "--out", output, "--luck", $"{luck}", .. args.Intersect(["--window", "--card"])]);
    (start.RedirectStandardOutput, start.RedirectStandardError) = (true, true);
    using var process = Process.Start(start)!;
    var report = new StringBuilder();
    process.OutputDataReceived += (_, line) => { lock (report) report.AppendLine(line.Data); };
    process.ErrorDataReceived += (_, line) => { lock (report) report.AppendLine(line.Data); };
    process.BeginOutputReadLine();
    process.BeginErrorReadLine();
    if (!process.WaitForExit(TimeSpan.FromMinutes(15)))
    {
        process.Kill(entireProcessTree: true);
        report.AppendLine("It did not end within a quarter of an hour.");
    }
    process.WaitForExit();
    return (process.ExitCode == 0, report.ToString().TrimEnd());
}
