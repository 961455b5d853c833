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

    /// <exception cref="LostFileException">The texts are lost. The next time they begin anew.</exception>
    private static Dictionary<string, string> Read(string file) =>
        SealedFile.Read(file, content => JsonSerializer.Deserialize<Dictionary<string, string>>(content)) ?? [];

    private static void Save() => SealedFile.Write(_file!, JsonSerializer.SerializeToUtf8Bytes(_texts));
}
