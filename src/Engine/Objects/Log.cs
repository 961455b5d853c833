namespace Clubroom.Engine.Objects;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

/// <summary>Where the engine and the game say what happened.</summary>
public static class Log
{
    /// <summary>Every line, with its exception if it has one. Subscribers may be called on any thread.</summary>
    public static event Action<LogLevel, string, Exception?>? Written;

    public static void Info(string text) => Written?.Invoke(LogLevel.Info, text, null);

    public static void Warning(string text) => Written?.Invoke(LogLevel.Warning, text, null);

    public static void Error(string text, Exception? exception = null) => Written?.Invoke(LogLevel.Error, text, exception);
}
