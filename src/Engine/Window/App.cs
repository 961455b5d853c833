using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Window;

/// <summary>The program as the system sees it. Without a window its services stay inside the process.</summary>
public static class App
{
    /// <summary>The window gained (true) or lost the keyboard.</summary>
    public static event Action<bool>? FocusChanged;

    /// <summary>The window was minimised (true) or shown again.</summary>
    public static event Action<bool>? PauseChanged;

    /// <summary>The last call before the program ends.</summary>
    public static event Action? Quitting;

    /// <summary>A sound card came or went.</summary>
    internal static event Action? SoundCardsChanged;

    public static bool IsQuitting { get; private set; }

    public static string Clipboard
    {
        get => ReadClipboard?.Invoke() ?? field;
        set
        {
            field = value;
            WriteClipboard?.Invoke(value);
        }
    } = "";

    /// <summary>Whether the screen stays on while nobody touches anything, as during a performance. Another scene ends it.</summary>
    public static bool KeepsAwake
    {
        get;
        set
        {
            field = value;
            Waker?.Invoke(value);
        }
    }

    /// <summary>The system's language in two letters, such as "ja"; empty when it doesn't say. Only some systems do before there is a window.</summary>
    public static string Language { get; set; } =
        (Environment.GetEnvironmentVariable("LC_ALL") ?? Environment.GetEnvironmentVariable("LANG")) is { Length: >= 5 } locale ? locale[..2] : "";

    /// <summary>The last page handed to the system's browser.</summary>
    public static Uri? OpenedPage { get; private set; }

    /// <summary>The last note given to the player through the system.</summary>
    public static (string Title, string Body) Notice { get; private set; }

    internal static Func<string>? ReadClipboard { get; set; }

    internal static Action<string>? WriteClipboard { get; set; }

    /// <summary>Shows a page in the system's browser; false if there is none.</summary>
    public static Func<Uri, bool>? Browser { get; set; }

    internal static Action<string, string>? Notifier { get; set; }

    internal static Action<bool>? Waker { get; set; }

    /// <summary>Only http and https lead to web pages.</summary>
    public static bool IsPage(string address) => Uri.TryCreate(address, UriKind.Absolute, out var page) && page.Scheme is "http" or "https";

    /// <summary>Opens a web page; anything else is refused.</summary>
    /// <returns>Whether the player gets to see it.</returns>
    public static bool OpenPage(string address)
    {
        if (!IsPage(address))
        {
            Log.Warning($"'{address}' is no web page.");
            return false;
        }
        OpenedPage = new(address);
        return Browser?.Invoke(OpenedPage) ?? true;
    }

    /// <summary>Calls the player back to the window, if they look elsewhere.</summary>
    public static void Notify(string title, string body)
    {
        Notice = (title, body);
        Notifier?.Invoke(title, body);
    }

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit()
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        Raise(Quitting);
    }

    public static void ReportFocus(bool hasFocus) => Raise(FocusChanged, hasFocus);

    public static void ReportPause(bool isPaused) => Raise(PauseChanged, isPaused);

    internal static void ReportSoundCards() => Raise(SoundCardsChanged);

    private static void Raise(Delegate? listeners, params object[] arguments)
    {
        foreach (var listener in listeners?.GetInvocationList() ?? [])
        {
            try
            {
                listener.DynamicInvoke(arguments);
            }
            catch (Exception exception)
            {
                Log.Error($"An application event failed: {exception.InnerException?.Message}", exception.InnerException);
            }
        }
    }
}
