namespace Clubroom.Engine.Files;

/// <summary>The folders of the running program, which names them before anything else starts.</summary>
public static class AppFolders
{
    /// <summary>Writable, and kept between runs.</summary>
    public static string Data { get; set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), AppDomain.CurrentDomain.FriendlyName);

    /// <summary>Read-only files that come with the program.</summary>
    public static string BuiltIn { get; set; } = Path.Combine(AppContext.BaseDirectory, "builtin");

    /// <summary>A built-in text by its name without extension; none when there is no such text.</summary>
    public static string? ReadBuiltInText(string name)
    {
        var file = Path.Combine(BuiltIn, name + ".txt");
        return File.Exists(file) ? File.ReadAllText(file) : null;
    }
}
