/*
 * Checks how AssetManager fetches, caches, shares and releases assets, with AssetHost as its
 * server. Every test begins with the catalogue that AssetTests offers, where the card and the song
 * both need the shared art. The number of Host.Requests tells whether an asset came from the
 * server or from disk, and Bundle.HolderOf tells whether its bundle is still open. Nothing moves
 * unless a test drives the game loop, which Load, Finish and Run do.
 */
using System.Text;
using Clubroom.Client.Delivery;
using Clubroom.Client.Net;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Window;

namespace Clubroom.Client.Tests.Delivery;

public sealed class AssetManagerTests : AssetTests
{
    [Fact]
    public void Files_are_fetched_once_with_all_they_need_and_kept_for_the_next_start()
    {
        // Four files are involved if the second card is counted, yet only three requests may come:
        // the card, the song and the art they share. They are sorted because their order of
        // arrival is not fixed.
        Assert.Equal(["a card", "a card", "a song"], Load(Card, Card, Song));
        Assert.Equal(["/android/assets/card.1", "/android/assets/shared.1", "/android/assets/song.1"], Host.Requests.Order());
        Assert.NotNull(Bundle.HolderOf(Shared));

        Restart();
        Assert.Equal(["a card"], Load(Card));
        // Still three, as the card and its shared art come from disk after the restart.
        Assert.Equal(3, Host.Requests.Count);

        Host.AddBundle("card.2", (Card, "a better card"));
        Offer(2);
        Restart();
        Assert.Equal(["a better card"], Load(Card));
        // Only the card has a new version, so the shared art is not fetched again: 3 + 1 = 4.
        Assert.Equal(4, Host.Requests.Count);
        Assert.Empty(Errors);
    }

    /// <summary>Nobody may write to the list while another does: that it can be opened alone shows that it was closed.</summary>
    [Fact]
    public void The_list_of_files_stays_open_while_they_come_and_closes_when_the_game_is_put_away()
    {
        Load(Card);
        var list = SecureFileStore.DiskPath(RvAppBaseDefines.GetAssetPath + Constant.CACHE_FILE_NAME);
        Assert.NotEqual(0, new FileInfo(list).Length);
        // Opening with FileShare.None fails as long as any other handle to the file is open, so
        // the exception shows that the list is held.
        Assert.Throws<IOException>(OpenAlone);
        App.ReportPause(true);
        OpenAlone();

        // The pause closed the list, so this load shows that files which come later are still
        // entered: the song is the third request, and after the restart there is no fourth.
        Load(Song);
        Restart();
        Assert.Equal(["a card", "a song"], Load(Card, Song));
        Assert.Equal(3, Host.Requests.Count);

        void OpenAlone() => new FileStream(list, FileMode.Open, FileAccess.ReadWrite, FileShare.None).Dispose();
    }

    [Fact]
    public void A_cleared_cache_waits_for_what_is_on_its_way_and_is_filled_anew()
    {
        Load(Card);
        Restart();
        var (song, isCleared) = ((object?)null, false);
        // The load is started but not waited for, so the clearing is asked for while the song is
        // on its way. Both have to be answered.
        AssetManager.Load(Song, true, asset => song = asset);
        AssetManager.ClearCacheAll(() => isCleared = true);
        Run(() => isCleared && song is not null);

        Assert.Empty(Directory.GetFileSystemEntries(RvAppBaseDefines.GetAssetPath));
        Restart();
        Assert.Equal(["a card", "a song"], Load(Card, Song));
        // The card, the shared art and the song made three requests before the clearing, and each
        // is fetched once more after it.
        Assert.Equal(6, Host.Requests.Count);
        Assert.Empty(Errors);
    }

    [Fact]
    public void What_is_shared_closes_with_its_last_user()
    {
        Load(Card, Song);

        AssetManager.Unload(Card, isForced: true);
        Assert.Null(Bundle.HolderOf(Card));
        Assert.NotNull(Bundle.HolderOf(Shared));

        AssetManager.Unload(Song, isForced: true);
        Assert.Null(Bundle.HolderOf(Shared));
    }

    [Theory]
    [InlineData("not a bundle")]
    [InlineData("")]
    [InlineData("one wrong bit")]
    public void A_damaged_copy_is_fetched_again(string damage)
    {
        Load(Card);
        Restart();
        // The card and the shared art both have version 1 and are both damaged, so two more
        // requests follow the first two. Flipping one bit in the middle keeps the length, so a
        // check of the size alone would not notice it.
        foreach (var file in Directory.GetFiles(AppFolders.Data, "1", SearchOption.AllDirectories))
        {
            var bytes = File.ReadAllBytes(file);
            bytes[bytes.Length / 2] ^= 1;
            File.WriteAllBytes(file, damage == "one wrong bit" ? bytes : Encoding.UTF8.GetBytes(damage));
        }

        Assert.Equal(["a card"], Load(Card));
        Assert.Equal(4, Host.Requests.Count);
        Assert.Equal(0, Failures);
    }

    [Fact]
    public void A_server_in_trouble_is_asked_again_but_not_for_ever()
    {
        // Three errors are outlasted by the fourth try. With four errors the load gives up and
        // answers null. The shared art is already there by then, so all four fall on the card, and
        // the failure is reported once, not once a try.
        Host.Failures = 3;
        Assert.Equal(["shared art"], Load(Shared));

        Host.Failures = 4;
        Assert.Equal([null], Load(Card));
        Assert.Equal(1, Failures);
        Assert.Equal(0, AssetManager.SyncLoadingCount);

        Assert.Equal(["a card"], Load(Card));
    }

    [Fact]
    public void What_fails_on_the_way_holds_up_no_loading_screen()
    {
        IReadOnlyCollection<AssetInfo.InfoItem>? files = null;
        AssetManager.GetDownloadSize([Shared], (_, items) => files = items);
        Run(() => files is not null);
        var folder = new DirectoryInfo(Path.GetDirectoryName(AssetDownloader.GetCachePath(files!.Single()))!);
        // A plain file is put where the folder of the cached copy belongs, so the folder can't be
        // made and the download can't be stored. The item from GetDownloadSize is needed only to
        // learn that path.
        folder.Parent!.Create();
        File.WriteAllText(folder.FullName, "in the way");
        Assert.Equal([null], Load(Shared));
        File.Delete(folder.FullName);
        Assert.Equal(["shared art"], Load(Shared));

        // The callback throws after the asset has arrived. The count of loads must fall to zero
        // all the same, or Run gives up after its time limit.
        AssetManager.Load(Shared, true, _ => throw new InvalidOperationException("The screen that asked fails."));
        Run(() => AssetManager.SyncLoadingCount == 0);
    }

    [Fact]
    public void An_asset_given_back_too_early_never_arrives()
    {
        Host.Gate = new();
        // Starts as a text, so that the null of a load given up can be told from no answer at all.
        object? answer = "none";
        AssetManager.Load(Card, true, asset => answer = asset);
        // Both the card and its shared art have been asked for and are held at the gate, so the
        // load can't have ended yet.
        Run(() => Host.Requests.Count == 2);
        Assert.Equal(1, AssetManager.SyncLoadingCount);

        AssetManager.Unload(Card);
        // The gate is still closed here: the null and the lower count come from the unloading, not
        // from the server.
        Run(() => answer is null && AssetManager.SyncLoadingCount == 0);
        Host.Gate.SetResult();
        Host.Gate = null;

        Assert.Equal(["a card"], Load(Card));
    }

    [Fact]
    public void Scene_changes_leave_nothing_behind_but_what_is_pinned_or_plays()
    {
        AssetManager.Pin(Song);
        AssetManager.IsPlaying = asset => asset is "a card";
        // Each of the three has its own outcome to prove: the song is pinned, the card plays, and
        // the shared art is needed by both.
        Load(Shared, Song, Card);
        for (var change = 0; change < 20; change++)
        {
            // Lets 601 seconds of game time pass before every change, so that age alone must not
            // release what is in use.
            GameLoop.Run(601);
            Finish(AssetManager.UnloadAll(isReboot: false, "Assets/next.zeph"));
            Assert.All([Song, Card, Shared], path => Assert.NotNull(Bundle.HolderOf(path)));
        }

        AssetManager.Unpin(Song);
        AssetManager.IsPlaying = _ => false;
        Finish(AssetManager.UnloadAll(isReboot: false, "Assets/next.zeph"));
        // With neither reason left, a single change closes all three, the shared art included.
        Assert.All([Song, Card, Shared], path => Assert.Null(Bundle.HolderOf(path)));
    }

    [Fact]
    public void A_batch_tells_what_it_could_not_get()
    {
        // The catalogue still lists the song, so it is found and asked for, and the host answers
        // 404.
        Host.Files.TryRemove("/android/assets/song.1", out _);
        IReadOnlyCollection<AssetInfo.InfoItem>? found = null, failed = null;
        AssetManager.GetDownloadSize(["Assets/card", "Assets/song"], (size, items) => found = items);
        Run(() => found is not null);
        // The paths are given without their extension, and the shared art is listed although only
        // its users were named.
        Assert.Equal([Card, Shared, Song], found!.Select(item => item.Asset).Order());

        AssetManager.DownloadOnly(found!, missing => failed = missing);
        Run(() => failed is not null);
        Assert.Equal([Song], failed!.Select(item => item.Asset));
        // The failed song counts as dealt with too, so the progress reaches 1 and the count 3.
        Assert.Equal((1, 3), (AssetManager.GetDownloadProgress(), AssetManager.GetDownloadCompleteCount()));

        // No frame is run before the check, so the answer has to come before the call returns. The
        // card is no longer listed, while the shared art still is, beside the song that needs it.
        AssetManager.GetDownloadSize(["Assets/card", "Assets/song"], (size, items) => found = items);
        Assert.Equal([Shared, Song], found!.Select(item => item.Asset).Order());
    }

    [Fact]
    public void A_thousand_cached_assets_load_in_two_seconds()
    {
        var paths = Enumerable.Range(0, 1000).Select(i => $"Assets/{i}.txt").ToArray();
        foreach (var path in paths)
            Host.AddBundle(Path.GetFileNameWithoutExtension(path) + ".1", (path, path));
        SetCatalog(paths.Select(path => (Path.GetFileNameWithoutExtension(path), 1L, path, Array.Empty<string>())));
        // The first load fills the cache from the host. The clock starts after the restart, so
        // only loading from disk is measured.
        Load(paths);
        Restart();

        var clock = System.Diagnostics.Stopwatch.StartNew();
        Assert.Equal(paths, Load(paths));
        Assert.InRange(clock.Elapsed.TotalSeconds, 0, 2);
    }
}
