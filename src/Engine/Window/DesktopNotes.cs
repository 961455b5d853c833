using Tmds.DBus.Protocol;

namespace Clubroom.Engine.Window;

/// <summary>Shows notes on desktops that have a service for them: those that share a D-Bus, as on Linux.</summary>
public static class DesktopNotes
{
    private const string Notes = "org.freedesktop.Notifications";

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    /// <summary>Where the player's session has its bus; none on systems without. The library doesn't look into the session's folder.</summary>
    private static string Address => Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS")
        ?? (Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { } folder ? $"unix:path={folder}/bus" : "");

    /// <summary>Shows a note without keeping the game waiting.</summary>
    public static void Show(string application, string title, string body) => _ = Task.Run(() => Send(Address, application, title, body));

    /// <returns>Whether somebody shows the note.</returns>
    public static async Task<bool> Send(string address, string application, string title, string body)
    {
        if (address == "")
            return false;
        using var bus = new DBusConnection(address);
        try
        {
            await bus.ConnectAsync().AsTask().WaitAsync(Patience);
            await bus.CallMethodAsync(Write(bus, application, title, body)).WaitAsync(Patience);
            return true;
        }
        catch (Exception error) when (error is DBusExceptionBase or TimeoutException)
        {
            return false;
        }
    }

    private static MessageBuffer Write(DBusConnection bus, string application, string title, string body)
    {
        const int noNoteBefore = 0, usualTime = -1;
        using var note = bus.GetMessageWriter();
        note.WriteMethodCallHeader(Notes, "/org/freedesktop/Notifications", Notes, "Notify", "susssasa{sv}i");
        note.WriteString(application);
        note.WriteUInt32(noNoteBefore);
        note.WriteString("");
        note.WriteString(title);
        note.WriteString(body);
        note.WriteArray(Array.Empty<string>());
        note.WriteDictionary(Array.Empty<KeyValuePair<string, VariantValue>>());
        note.WriteInt32(usualTime);
        return note.CreateMessage();
    }
}
