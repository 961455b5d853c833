/*
 * Runs the real content through the real local server and lets the client fetch it, first all
 * master tables and then one picture. The server and the client share one process, and the test
 * drives the client's game loop itself with Wait. It needs the app key and address of the started
 * server before anything can be downloaded.
 */
using Clubroom.Client.Delivery;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Paths;
using Clubroom.Server;
using MasterModel;

namespace Clubroom.Client.Tests.Delivery;

/// <summary>The game's own content on its way from the repository to the client, through the local server.</summary>
public sealed class WholeContentTests : IDisposable
{
    private readonly GameFiles _files = new();

    public void Dispose() => _files.Dispose();

    [Fact]
    public async Task The_client_gets_all_tables_and_the_assets_it_asks_for()
    {
        // A fixed day, used for the content and for the list of tables, gives the same result
        // whenever the test runs.
        var day = new DateOnly(2026, 12, 30);
        var serverData = AppFolders.Data + "/server";
        var content = new DeliveredContent(
            new(GameFiles.Content, AppFolders.Data + "/packed", LocalServer.KeyOf(serverData), Constant.DefaultCipher), day);
        // The server is disposed at the end of the method, before Dispose puts away the files it
        // works on.
        await using var server = await LocalServer.StartAsync(serverData, content);

        MasterManager.Init(server.AppKey, server.Address);
        MasterManager.ClearCache();
        var tables = content.MasterListOn(day);
        var errors = new List<DeliveryError>();
        var left = tables.Length;
        foreach (var table in tables)
            MasterManager.Download(table, () => left--, errors.Add);
        // An error ends the wait as well, so the next line shows what went wrong instead of a
        // timeout.
        Wait(() => left == 0 || errors.Count > 0);
        Assert.Empty(errors);
        // After the downloads no stored table may differ from the list.
        Assert.DoesNotContain(tables, MasterManager.NeedsUpdate);
        Assert.Equal(60, MasterManager.GetTable<MstCards>().Length);

        ControllerBase.IsTutorialClear = true;
        AssetManager.Init(() => Assert.Fail("An asset can't be had."));
        using var catalog = Bundle.Open(content.Catalog, offset: 0)!;
        AssetManager.SetAssetInfo(server.Address, catalog, content.RawInfo, () => { });
        Sprite? picture = null;
        AssetManager.Load<Sprite>(Rpath.CharaHeadIcon(1), false, sprite => picture = sprite);
        Wait(() => picture is not null);
        Assert.Equal(new(128, 128), picture!.Size);
        AssetManager.Unload(Rpath.CharaHeadIcon(1), isForced: true);
    }

    private static void Wait(Func<bool> until)
    {
        // Allows 60 seconds of real time, and each round advances the game by one frame.
        for (var end = DateTime.Now.AddSeconds(60); !until(); Thread.Sleep(1))
        {
            Assert.True(DateTime.Now < end, "It takes too long.");
            GameLoop.Run(1 / 60.0);
        }
    }
}
