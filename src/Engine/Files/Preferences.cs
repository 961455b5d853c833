using System.Text.Json;

namespace Clubroom.Engine.Files;

/// <summary>A few texts by key that outlive the program; every change is on disk when the call returns.</summary>
public static class Preferences
{
    private static string? _file;
    private static Dictionary<string, string> _texts = [];

    /// <summary>The text under a key; empty when there is none.</summary>
    public static string Get(string key) => Texts.GetValueOrDefault(key, "");

    public static void Set(string key, string text)
    {
        Texts[key] = text;
        Save();
    }

    public static void Delete(string key)
    {
        if (Texts.Remove(key))
            Save();
    }

    private static Dictionary<string, string> Texts
    {
        get
        {
            var file = Path.Combine(AppFolders.Data, "preferences.json");
            if (_file != file)
                (_texts, _file) = (Read(file), file);
            return _texts;
        }
    }

    /// <exception cref="JsonException">The file is damaged. Going on with empty texts would lose them for good.</exception>
    private static Dictionary<string, string> Read(string file) =>
        File.Exists(file) ? JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(file)) ?? [] : [];

    private static void Save() => SafeFile.Write(_file!, JsonSerializer.SerializeToUtf8Bytes(_texts));
}
