using Clubroom.Desktop;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Window;

// clubroom [--scene NAME] [--data FOLDER] [--server ADDRESS --key KEY] [--processor]
string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

Log.Written += (level, text, exception) =>
{
    if (level != LogLevel.Info)
        Console.Error.WriteLine(exception is null ? text : $"{text}\n{exception}");
};

var options = new GameOptions();
try
{
    Game.Run(options with
    {
        PacksAhead = true,
        Scene = Option("--scene") ?? options.Scene,
        DataFolder = Option("--data") ?? options.DataFolder,
        Server = Option("--server"),
        AppKey = Option("--key") ?? options.AppKey,
        MayUseGraphicsCard = !args.Contains("--processor"),
    });
    return 0;
}
catch (NoWindowException exception)
{
    Console.Error.WriteLine(exception.Message);
    return 1;
}
