using System.Diagnostics;
using Clubroom.Bench;
using Clubroom.Engine.Objects;

// bench [PART ...]
// Measures the parts named, or all, each in a process of its own, and prints aims and results.
//
// Players have the program compiled ahead, which the start feels most. To measure that, publish first:
// dotnet publish tests/Bench -c Release -o out/bench --self-contained false -p:PublishReadyToRun=true -p:WithContent=false
var parts = new Dictionary<string, Action>
{
    ["start"] = StartBench.Run,
    ["idle"] = IdleBench.Run,
    ["drawing"] = DrawingBench.Run,
    ["figures"] = FigureBench.Run,
    ["lists"] = ListBench.Run,
    ["cards"] = CardBench.Run,
    ["notebook"] = NotebookBench.Run,
    ["board"] = BoardBench.Run,
    ["views"] = ViewBench.Run,
    ["sorting"] = SortBench.Run,
    ["calls"] = CallBench.Run,
    ["veteran"] = CallBench.RunForVeteran,
    ["tables"] = TableBench.Run,
    ["scenes"] = SceneBench.Run,
    ["stories"] = StoryBench.Run,
    ["practice"] = PlayBench.Practice,
    ["concert"] = PlayBench.Concert,
    ["finale"] = PlayBench.Finale,
    ["draw"] = PlayBench.Draw,
    ["packing"] = PackBench.Run,
};

// A play that has met with an error would go on for ever.
Log.Written += (level, text, exception) =>
{
    if (level != LogLevel.Error)
        return;
    Console.WriteLine($"{text}\n{exception}");
    Environment.Exit(1);
};

if (args is ["--run", var one, .. var more])
{
    if (one == StartBench.Once)
        StartBench.StartOnce(more);
    else if (one == PackBench.Once)
        PackBench.PackOnce(more[0]);
    else
        parts[one]();
    return;
}

Console.WriteLine($"{"",-52}{"measured",12}{"aim",18}");
foreach (var part in args.Length > 0 ? args : [.. parts.Keys])
{
    using var run = Self.Start(part);
    run.WaitForExit();
    if (run.ExitCode != 0)
        Console.WriteLine($"{part} failed.");
}

/// <summary>This program once more, for what needs a process of its own.</summary>
internal static class Self
{
    public static Process Start(params string[] part) => Process.Start(Describe(part))!;

    public static ProcessStartInfo Describe(params string[] part)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = part[0] == StartBench.Once };
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
            start.ArgumentList.Add(typeof(Self).Assembly.Location);
        foreach (var word in part.Prepend("--run"))
            start.ArgumentList.Add(word);
        return start;
    }
}
