using System.Text;
using Clubroom.Client.Platform;
using Clubroom.Engine.Objects;
using RvAppBase;

namespace Clubroom.Walks;

/// <summary>Hears all that the game logs and reports, and reads all that it stores: what is secret stands nowhere there.</summary>
internal sealed class Eavesdropper
{
    private readonly StringBuilder _heard = new();

    public Eavesdropper()
    {
        Log.Written += (_, text, exception) => Note($"{text} {exception}");
        FirebaseManager.EventSent += (name, fields) => Note($"{name} {string.Join(' ', fields)}");
        AnalyticsManager.EventSent += (name, fields) => Note($"{name} {string.Join(' ', fields)}");
    }

    /// <summary>The places at which one of the texts can be read.</summary>
    /// <param name="folder">What the game and its server store.</param>
    public IEnumerable<string> Find(string[] secrets, string folder)
    {
        string heard;
        lock (_heard)
            heard = _heard.ToString();
        var files = Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories);
        return files.Select(file => (Place: file, Text: Encoding.Latin1.GetString(File.ReadAllBytes(file)))).Prepend((Place: "log and events", Text: heard))
            .Where(found => Array.Exists(secrets, found.Text.Contains)).Select(found => found.Place);
    }

    private void Note(string text)
    {
        // The server logs on its own threads.
        lock (_heard)
            _heard.AppendLine(text);
    }
}
