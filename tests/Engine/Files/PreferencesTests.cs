using System.Text.Json;
using Clubroom.Engine.Files;

namespace Clubroom.Engine.Tests.Files;

public sealed class PreferencesTests : IDisposable
{
    private readonly string _before = AppFolders.Data;
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public PreferencesTests() => AppFolders.Data = _folder;

    public void Dispose()
    {
        AppFolders.Data = _before;
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Texts_outlive_the_program()
    {
        Preferences.Set("id", "春");
        Preferences.Set("gone", "x");
        Preferences.Delete("gone");

        Restart();

        Assert.Equal(("春", ""), (Preferences.Get("id"), Preferences.Get("gone")));
    }

    [Fact]
    public void A_damaged_file_is_reported_and_never_written_over()
    {
        var file = Path.Combine(_folder, "preferences.json");
        File.WriteAllText(file, "{\"id\":");

        Assert.Throws<JsonException>(() => Preferences.Get("id"));
        Assert.Throws<JsonException>(() => Preferences.Set("id", "new"));
        Assert.Equal("{\"id\":", File.ReadAllText(file));
    }

    /// <summary>Texts are read anew when the folder changes.</summary>
    private void Restart()
    {
        AppFolders.Data = Path.GetTempPath();
        Preferences.Get("");
        AppFolders.Data = _folder;
    }
}
