using Clubroom.Bench;

// bench [part of a name ...]
if (StartBench.RunChild(args))
    return;
var all = new Dictionary<string, Action>
{
    ["start"] = StartBench.Run,
    ["drawing"] = DrawingBench.Run,
    ["figures"] = FigureBench.Run,
    ["lists"] = ListBench.Run,
    ["views"] = ViewBench.Run,
    ["sorting"] = SortBench.Run,
    ["calls"] = CallBench.Run,
};
foreach (var (name, run) in all)
{
    if (args.Length == 0 || args.Any(name.Contains))
        run();
}
