namespace Clubroom.Engine.Files;

/// <summary>The folders of the running program, which names them before anything else starts.</summary>
public static class AppFolders
{
    /// <summary>Writable, and kept between runs.</summary>
    public static string Data { get; set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), AppDomain.CurrentDomain.FriendlyName);
}
