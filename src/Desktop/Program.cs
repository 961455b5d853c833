using Clubroom.Client.Screens.Frame;
using Clubroom.Desktop;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Window;
using RvAppBase;

// clubroom [--scene NAME | --content NAME] [--data FOLDER] [--server ADDRESS --key KEY] [--processor]
// clubroom --pack | --pack-beginning [--data FOLDER]   packs all content beside the program, or what the first start shows
string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

NativeMemory.KeepSmall();
var options = new GameOptions();
options = options with { DataFolder = Option("--data") ?? options.DataFolder };
var journal = new Journal(options.DataFolder);
Log.Written += journal.Add;

if (args.Contains("--pack"))
{
    Game.ShipContent(options);
    return 0;
}
if (args.Contains("--pack-beginning"))
{
    Game.PackBeginning(options);
    return 0;
}
SceneDefine.ContentId? wanted = null;
if (Option("--content") is { } name)
{
    var contents = MainContents.Of(typeof(MainViewModel)).Select(content => content.Id).ToArray();
    if (!Enum.TryParse<SceneDefine.ContentId>(name, ignoreCase: true, out var content) || !contents.Contains(content))
    {
        Console.Error.WriteLine($"There is no content '{name}'. There are: {string.Join(", ", contents)}.");
        return 1;
    }
    wanted = content;
}
try
{
    return Game.Run(options with
    {
        PacksAhead = true,
        Scene = Option("--scene") ?? options.Scene,
        Content = wanted ?? options.Content,
        Server = Option("--server"),
        AppKey = Option("--key") ?? options.AppKey,
        MayUseGraphicsCard = !args.Contains("--processor"),
    }) ? 0 : 1;
}
catch (Exception exception)
{
    Log.Error(exception.Message, exception is NoWindowException ? null : exception);
    // Linux has a box of its own for this, which can't show Japanese.
    GameWindow.ShowMessage("Clubroom", $"ゲームを開けませんでした。\nくわしいことは、このファイルに書いてあります。\nThe game could not be opened. This file says why:\n{journal.File}");
    return 1;
}
