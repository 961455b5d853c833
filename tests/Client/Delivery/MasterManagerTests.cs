/*
 * Checks how MasterManager fetches tables, stores them and reads them back. Offer packs rows with
 * the app key, puts the file on the host and returns the entry that describes it. Download drives
 * the game loop until there is an answer: null stands for success, anything else is the error.
 * Tables once read stay in memory until ClearCache, so tests call it wherever the stored file is
 * to be read anew.
 */
using Clubroom.Client.Delivery;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Ciphers;
using Clubroom.Protocol.Masters;
using MasterModel;

namespace Clubroom.Client.Tests.Delivery;

public sealed class MasterManagerTests : IDisposable
{
    private const string Key = "app key";

    private readonly GameFiles _files = new();
    private readonly AssetHost _host = new();

    public MasterManagerTests()
    {
        // Tables in memory are static and may come from an earlier test.
        MasterManager.ClearCache();
        MasterManager.Init(Key, _host.Url + "/");
    }

    public void Dispose()
    {
        _host.Dispose();
        _files.Dispose();
    }

    [Fact]
    public void A_table_is_fetched_when_it_changed_and_read_once_a_scene()
    {
        var old = Offer(new MstPlaces(1, "音楽室", 1));
        Assert.True(MasterManager.NeedsUpdate(old));
        Assert.Null(Download(old));
        Assert.False(MasterManager.NeedsUpdate(old));
        var table = MasterManager.GetTable<MstPlaces>();
        Assert.Equal([new(1, "音楽室", 1)], table);

        var changed = Offer(new MstPlaces(1, "音楽室", 1), new MstPlaces(2, "屋上", 2));
        Assert.True(MasterManager.NeedsUpdate(changed));
        Assert.Null(Download(changed));
        // A download replaces the stored file but not the table already read, so code that holds
        // the table sees the same rows until the cache is cleared.
        Assert.Same(table, MasterManager.GetTable<MstPlaces>());
        MasterManager.ClearCache();
        Assert.Equal("屋上", MasterUtil.Get<MstPlaces>(2).name);
    }

    [Fact]
    public void A_missing_or_damaged_table_reads_as_empty_and_is_fetched_again()
    {
        Assert.Empty(MasterManager.GetTable<MstPlaces>());
        var table = Offer(new MstPlaces(1, "音楽室", 1));
        Assert.Null(Download(table));
        // Cuts every stored file down to its first 20 bytes. The range would throw on a shorter
        // file.
        foreach (var file in Directory.GetFiles(AppFolders.Data, "*", SearchOption.AllDirectories))
            File.WriteAllBytes(file, File.ReadAllBytes(file)[..20]);

        MasterManager.ClearCache();
        Assert.Empty(MasterManager.GetTable<MstPlaces>());
        Assert.True(MasterManager.NeedsUpdate(table));
    }

    [Fact]
    public void Whatever_goes_wrong_is_told_once()
    {
        var table = Offer(new MstPlaces(1, "音楽室", 1));
        // Nothing is offered under this md5, so the host answers 404 and the message names the
        // address.
        Assert.Contains("LoadingUrl", Download(new() { name = "mstPlaces", md5 = "gone" })!.Api.debug!.input_message);

        // Three bytes can't be decrypted. The next case is encrypted with the right key but holds
        // no archive, so it gets past that step and fails at the one after, with a different
        // error.
        _host.Files[Address(table)] = [1, 2, 3];
        Assert.Equal("Masterdata Decrypt Error", Download(table)!.Api.debug!.input_message);

        _host.Files[Address(table)] = new DataCipher(Key).Encrypt("not zipped"u8.ToArray(), keyBase: "")!;
        Assert.Equal(RvbExceptionCode.MasterLoadException, Download(table)!.Code);

        var outside = new MasterInfoItem { name = "../../outside", md5 = "1" };
        // The content is packed properly for this name, so only the name can be the reason for the
        // error.
        _host.Files[Address(outside)] = MasterTableFile.Pack(outside.name, MasterTable.Write<MstPlaces>([]), Key).Content;
        Assert.NotNull(Download(outside));
        Assert.False(File.Exists(Path.Combine(AppFolders.Data, "..", "outside")));
    }

    /// <summary>
    /// The client asks for the keyed hash of the table's name followed by the md5 of its content,
    /// so changed rows lead to a new address.
    /// </summary>
    private static string Address(MasterInfoItem table) => $"/data/masterdata/ja/{DataCipher.HmacHex(table.name, Key)}.{table.md5}";

    private MasterInfoItem Offer(params MstPlaces[] rows)
    {
        var file = MasterTableFile.Pack("mstPlaces", MasterTable.Write(rows), Key);
        _host.Files["/data/masterdata/ja/" + file.Name] = file.Content;
        return new() { name = "mstPlaces", md5 = file.Md5 };
    }

    private static DeliveryError? Download(MasterInfoItem table)
    {
        var answers = new List<DeliveryError?>();
        MasterManager.Download(table, () => answers.Add(null), answers.Add);
        // The loop also ends quietly after 20 seconds. Assert.Single then fails for want of an
        // answer, as it does when both callbacks or one of them twice have answered.
        for (var end = DateTime.Now.AddSeconds(20); answers.Count == 0 && DateTime.Now < end; Thread.Sleep(1))
            GameLoop.Run(1 / 60.0);
        return Assert.Single(answers);
    }
}
