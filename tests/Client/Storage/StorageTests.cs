/*
 * Checks what the game keeps on the player's disk: the file store, the settings built on it and
 * the device's id. GameFiles gives the tests a data folder, and its Restart stands for the end and
 * new start of the game, so what is read after it must come from disk. Values in a file have no
 * names; a reader has to ask for them in the order and with the types in which they were written.
 */
using Clubroom.Client.Net;
using Clubroom.Client.Screens.Settings;
using Clubroom.Engine.Files;
using static Clubroom.Client.Net.SecureFileStore;

namespace Clubroom.Client.Tests.Storage;

public sealed class StorageTests : IDisposable
{
    private readonly GameFiles _files = new();

    private static string Shelf => AppFolders.Data + "/shelf/";

    public void Dispose() => _files.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Values_come_back_in_their_order(bool isEncrypted)
    {
        using var file = new SecureFileStore();
        Assert.True(file.Open(Shelf + "songs.dat", OpenMode.Write, isEncrypted));
        file.WriteInt(-7);
        file.WriteFloat(0.5f);
        file.WriteBool(true);
        file.WriteString("春の歌");
        file.WriteBytes([1, 2, 3]);
        file.WriteRawBytes([9]);
        Assert.True(file.Close());

        Assert.True(file.Open(Shelf + "songs.dat", OpenMode.Read, isEncrypted));
        Assert.Equal((-7, 0.5f, true, "春の歌"), (file.ReadInt(), file.ReadFloat(), file.ReadBool(), file.ReadString()));
        // Only the first three bytes are compared, so the array may come back longer than it was
        // written.
        Assert.Equal([1, 2, 3], file.ReadBytes()[..3]);
        // The raw byte written last hasn't been read yet.
        Assert.True(file.HasMore);

        // A single file also means that nothing temporary is left behind by writing. Its name is
        // hashed, only the ending stays.
        var onDisk = Assert.Single(Directory.GetFiles(Shelf));
        Assert.DoesNotContain("songs", onDisk);
        Assert.EndsWith(".dat", onDisk);
    }

    [Fact]
    public void A_write_that_fails_on_the_way_leaves_the_old_file()
    {
        using (var file = new SecureFileStore())
        {
            file.Open(Shelf + "a.dat", OpenMode.Write, isEncrypted: false);
            file.WriteInt(1);
            file.Close();
            // This second write is never closed, only disposed of at the end of the block. Close
            // alone may put new content in place of the old, so the reader below must find 1.
            file.Open(Shelf + "a.dat", OpenMode.Write, isEncrypted: false);
            file.WriteInt(2);
        }

        using var reader = new SecureFileStore();
        Assert.True(reader.Open(Shelf + "a.dat", OpenMode.Read, isEncrypted: false));
        Assert.Equal(1, reader.ReadInt());
    }

    [Fact]
    public void Hashed_names_stay_what_they_are_in_players_folders()
    {
        // Computed with another PBKDF2 implementation.
        Assert.Equal("NHUXIj99RNGl4ru_fQhBZimdZnfoZG9uwtAc0PxRZnc.dat", HashFileName("local.dat", "salt"));
        // Chance alone would put "ad" in about 20 of these names: 42 pairs of letters in each, and
        // one pair in 1024 fits. So the hashing has to avoid it on purpose, whatever the case of
        // the letters.
        Assert.DoesNotContain(Enumerable.Range(0, 500), i => HashFileName(i.ToString(), "salt").Contains("ad", StringComparison.OrdinalIgnoreCase));
    }

    [Fact]
    public void Deletes_folders_only_below_the_data_folder()
    {
        // The slash at the end marks a folder, for Delete as for Exists.
        var outside = Directory.CreateTempSubdirectory().FullName + "/";
        Directory.CreateDirectory(Shelf + "inner");

        SecureFileStore.Delete(Shelf);
        SecureFileStore.Delete(outside);
        // Begins with the data folder's path but climbs out to the folder next to it, so comparing
        // the beginning of the text wouldn't be enough.
        SecureFileStore.Delete(Shelf + "../../" + Path.GetFileName(outside.TrimEnd('/')) + "/");
        // The data folder itself isn't below the data folder, and must stay.
        SecureFileStore.Delete(AppFolders.Data + "/");

        Assert.False(Exists(Shelf));
        Assert.True(Exists(outside));
        Assert.True(Exists(AppFolders.Data + "/"));
        Directory.Delete(outside);
    }

    [Fact]
    public void Settings_outlive_the_game()
    {
        var data = new LocalDataInterface();
        Assert.Equal(0.1f, data.Load(LocalDataKeys.SoundVolumeBgm, 0.1f));
        data.Save(LocalDataKeys.SoundVolumeBgm, 0.7f);
        data.Save(LocalDataKeys.TutorialClear, true);
        data.Save(LocalDataKeys.CharacterFeedSpeed, 3);
        data.Save(LocalDataKeys.PracticePauseWave, "第1波");
        // Saving null leaves no entry, as KeyExists shows after the restart.
        data.Save(LocalDataKeys.AssetVer, null);

        _files.Restart();
        data = new();

        Assert.Equal(0.7f, data.Load(LocalDataKeys.SoundVolumeBgm, 0.1f));
        Assert.True(data.Load(LocalDataKeys.TutorialClear, false));
        Assert.Equal(3, data.Load(LocalDataKeys.CharacterFeedSpeed, 4));
        Assert.Equal("第1波", data.Load(LocalDataKeys.PracticePauseWave, ""));
        Assert.False(data.KeyExists(LocalDataKeys.AssetVer));
        // The stored value is a float and an int is asked for, so the default comes back instead
        // of a converted 0.
        Assert.Equal(9, data.Load(LocalDataKeys.SoundVolumeBgm, 9));
    }

    [Fact]
    public void The_settings_screen_edits_a_copy_until_it_saves()
    {
        // The one entry, of type 1, turns on the notice of birthdays; the notice of events has
        // none and is off.
        var settings = new UserSettingData(13, [new() { PushType = 1, IsEnable = 1 }]);
        var copy = settings.DeepCopy();
        (copy.SoundConfig.Bgm.Volume, copy.CharacterFeedSpeed) = (0.9f, 2);
        Assert.Equal((true, false, 13), (settings.IsNoticeBirthday, settings.IsNoticeEvent, settings.AreaId));
        Assert.Equal((0.5f, 4), (settings.SoundConfig.Bgm.Volume, settings.CharacterFeedSpeed));

        copy.Save();
        _files.Restart();
        // Neither argument carries volume or speed, so both must come from the saved file.
        settings = new(0, []);
        Assert.Equal((0.9f, 2), (settings.SoundConfig.Bgm.Volume, settings.CharacterFeedSpeed));
    }

    [Fact]
    public void An_entry_of_a_later_version_costs_no_other()
    {
        using (var file = new SecureFileStore())
        {
            file.Open(LocalDataInterface.GetLocalDataPath, OpenMode.Write, isEncrypted: true);
            // The file holds the number of entries, then key, kind and value of each. The first
            // has an unknown key and an unknown kind, and the reader must still find where the
            // next one begins.
            file.WriteInt(2);
            file.WriteInt(12345);
            file.WriteInt(9);
            file.WriteString("a kind of value that this version doesn't know");
            file.WriteInt((int)LocalDataKeys.TutorialClear);
            file.WriteInt(4);
            file.WriteBool(true);
            file.Close();
        }

        Assert.True(new LocalDataInterface().Load(LocalDataKeys.TutorialClear, false));
    }

    [Fact]
    public void Damaged_settings_are_put_aside_and_what_is_whole_is_kept()
    {
        new LocalDataInterface().Save(LocalDataKeys.TutorialClear, true);
        // Saved second, so it lies at the end of the file, which is cut off below. Swapping these
        // two lines would lose the other entry.
        new LocalDataInterface().Save(LocalDataKeys.PracticePauseWave, "lost");
        var file = DiskPath(LocalDataInterface.GetLocalDataPath);
        var damaged = File.ReadAllBytes(file)[..^5];
        File.WriteAllBytes(file, damaged);
        _files.Restart();

        Assert.True(new LocalDataInterface().Load(LocalDataKeys.TutorialClear, false));
        Assert.False(new LocalDataInterface().KeyExists(LocalDataKeys.PracticePauseWave));
        // The damaged bytes are kept unchanged beside the file. The restart below shows that the
        // file itself is readable again and isn't repaired anew with a loss.
        Assert.Equal(damaged, File.ReadAllBytes(DiskPath(LocalDataInterface.GetLocalDataPath) + ".damaged"));
        _files.Restart();
        Assert.True(new LocalDataInterface().Load(LocalDataKeys.TutorialClear, false));
    }

    [Fact]
    public void The_device_keeps_its_id_enciphered_and_never_loses_it_to_an_empty_one()
    {
        Assert.Equal("", IdentityStore.GetUuid());
        IdentityStore.SetUuid("a-device");
        Assert.Throws<ArgumentException>(() => IdentityStore.SetUuid(""));
        _files.Restart();
        Assert.Equal("a-device", IdentityStore.GetUuid());
        Assert.DoesNotContain("a-device", File.ReadAllText(AppFolders.Data + "/preferences.json"));

        // An id that can't be deciphered must throw: an empty answer would look like a device that
        // never had one.
        Preferences.Set(Constant.UuidKey, "no cipher text");
        Assert.Throws<InvalidDataException>(IdentityStore.GetUuid);
    }
}
