using Clubroom.Engine.Objects;

namespace Clubroom.Desktop;

/// <summary>Writes down what went wrong, for whoever is asked to help: nobody reads what a program with a window prints.</summary>
internal sealed class Journal(string dataFolder)
{
    private const int MostBytes = 1 << 20;

    private readonly Lock _writing = new();

    public string File { get; } = Path.Combine(dataFolder, "log.txt");

    public void Add(LogLevel level, string text, Exception? exception)
    {
        if (level == LogLevel.Info)
            return;
        var entry = exception is null ? text : $"{text}\n{exception}";
        Console.Error.WriteLine(entry);
        lock (_writing)
        {
            try
            {
                DataFolder.Open(dataFolder);
                if (new FileInfo(File) is { Exists: true, Length: > MostBytes } full)
                    full.Delete();
                System.IO.File.AppendAllText(File, $"{DateTime.Now:yyyy-MM-dd HH:mm:ss} {entry}\n");
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // The disk may be what went wrong.
            }
        }
    }
}
