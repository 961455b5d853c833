/*
 * Checks that saved texts survive a restart, a damaged file and a file held for a moment. Each
 * test works in a temporary folder that the constructor puts into the static AppFolders.Data;
 * Dispose restores the old value before deleting it. Restart makes later reads come from disk
 * instead of memory.
 */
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
    public void The_copy_of_a_damaged_file_counts_and_without_one_the_loss_is_told_once()
    {
        var file = Path.Combine(_folder, "preferences.json");
        Preferences.Set("id", "春");
        Preferences.Set("mood", "sunny");
        // The swapped word leaves the JSON readable and its length the same, so neither betrays
        // the damage. The copy is one write behind: it has id but not yet mood.
        var damaged = File.ReadAllText(file).Replace("sunny", "funny");
        File.WriteAllText(file, damaged);
        Restart();
        Assert.Equal(("春", ""), (Preferences.Get("id"), Preferences.Get("mood")));

        File.WriteAllText(file, damaged);
        // With the copy cut short as well, the first read throws and the second starts empty.
        File.WriteAllText(SafeFile.EarlierOf(file), "{\"id\":");
        Restart();
        Assert.Throws<LostFileException>(() => Preferences.Get("id"));
        Assert.Equal(damaged, File.ReadAllText(file + ".damaged"));
        Assert.Equal("", Preferences.Get("id"));
    }

    [Fact]
    public void What_a_virus_scanner_holds_is_waited_for()
    {
        Preferences.Set("id", "春");
        Scan();
        Preferences.Set("id", "夏");
        Scan();
        Restart();
        Assert.Equal("夏", Preferences.Get("id"));

        void Scan()
        {
            // FileShare.None shuts others out for about 200 ms, so the next access has to wait.
            var held = new FileStream(Path.Combine(_folder, "preferences.json"), FileMode.Open, FileAccess.Read, FileShare.None);
            Task.Delay(200).ContinueWith(_ => held.Dispose());
        }
    }

    /// <summary>Texts are read anew when the folder changes.</summary>
    private void Restart()
    {
        AppFolders.Data = Path.GetTempPath();
        // Reading while the other folder is set makes the next read in _folder meet a change.
        Preferences.Get("");
        AppFolders.Data = _folder;
    }
}
