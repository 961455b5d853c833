/*
 * Checks that a device can go on as another player and that neither player is lost by it. The
 * first two tests work on the client's files alone: which texts IdentityStore takes as an
 * identity, and what PlayerChange clears. The last one plays whole rounds against a LocalServer,
 * damages one file between two starts and logs in again. The client's files belong to _files and
 * the server's to _folder, which all rounds share.
 */
using Clubroom.Client.Net;
using Clubroom.Client.Screens.Accounts;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Api;
using Clubroom.Server;
using Clubroom.Server.Tests;

namespace Clubroom.Client.Tests.Net;

/// <summary>Devices that go on as another player, and what may happen to them on the way.</summary>
public sealed class TakeOverTests : IDisposable
{
    private const string Password = "Trumpet-4";

    private readonly GameFiles _files = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("clubroom-server-").FullName;

    public void Dispose()
    {
        _files.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Only_what_is_an_identity_takes_the_place_of_one()
    {
        var (mine, other) = (Guid.NewGuid().ToString(), Guid.NewGuid().ToString());
        IdentityStore.SetUuid(mine);
        Assert.False(IdentityStore.TakeOver(""));
        Assert.False(IdentityStore.TakeOver("{\"status\":\"ERROR\"}"));
        Assert.False(IdentityStore.GoBack());
        Assert.Equal(mine, IdentityStore.GetUuid());

        Assert.True(IdentityStore.TakeOver(other));
        Assert.Equal(other, IdentityStore.GetUuid());
        // The identity that was taken over must outlast a damaged preferences file, and so must
        // the way back to the former one.
        File.WriteAllText(Path.Combine(AppFolders.Data, "preferences.json"), "damaged");
        _files.Restart();
        Assert.Equal(other, IdentityStore.GetUuid());
        Assert.True(IdentityStore.GoBack());
        Assert.Equal(mine, IdentityStore.GetUuid());
    }

    [Fact]
    public void Nothing_of_the_old_player_is_left_for_another()
    {
        PlayerChange.NoteLogin("1");
        var local = new LocalDataInterface();
        LocalDataKeys[] personal =
        [
            LocalDataKeys.AdvIsRestart, LocalDataKeys.AdvRestartStoryType, LocalDataKeys.AdvRestartStoryId, LocalDataKeys.AdvRestartPage, LocalDataKeys.AdvRestartIsVoice,
            LocalDataKeys.AdvRestartFlags, LocalDataKeys.PracticePauseWave, LocalDataKeys.LastSelectStage, LocalDataKeys.OpenNoticeTime,
        ];
        foreach (var key in personal)
            local.Save(key, "old");
        local.Save(LocalDataKeys.SoundVolumeBgm, 0.4f);

        // The same player logs in again, so nothing may be cleared. Only the change from 1 to 2
        // removes the personal keys, and the sound volume stays because it belongs to the device.
        PlayerChange.NoteLogin("1");
        Assert.All(personal, key => Assert.True(local.KeyExists(key)));
        PlayerChange.NoteLogin("2");
        Assert.All(personal, key => Assert.False(local.KeyExists(key)));
        Assert.Equal(0.4f, local.Load(LocalDataKeys.SoundVolumeBgm, 1f));
    }

    /// <summary>The game is killed after it was given the other player's identity and before it has logged in, and a file is damaged.</summary>
    [Fact]
    public async Task Whatever_is_damaged_on_the_way_both_players_are_there()
    {
        var rounds = int.TryParse(Environment.GetEnvironmentVariable("ROUNDS"), out var wanted) ? wanted : 8;
        // The seed is the number of rounds, so a run with the same ROUNDS draws the same numbers
        // again.
        var random = new Random(rounds);
        for (var round = 0; round < rounds; round++)
        {
            var server = await LocalServer.StartAsync(_folder, new TestContent());
            var owner = await TestClient.LogIn(server, $"owner {round}");
            var taken = $"{(await owner.Call(new InheritUpdatePasswordPost().Body(new() { password = Password, confirm_password = Password }))).user_inherit!.user_id}";
            // Without this the round would begin with the identity that the last one left, and not
            // with a player of its own.
            Preferences.Delete(Constant.UuidKey);
            var client = new PlayingClient(server.Address, server.AppKey);
            Assert.True(client.LogIn());
            var (given, identity) = (ApiClient.UserId, IdentityStore.GetUuid());
            var answer = client.Send(new InheritExecutePost().Body(new() { inherit_id = taken, password = Password })).Wait();
            // Next(4) gives 0 to 3, so about one round in four leaves the device with its own
            // identity, as if the game had ended before the takeover.
            if (random.Next(4) > 0)
                Assert.True(IdentityStore.TakeOver(answer.Contents!.registered_uuid));
            // The server is stopped before a file is damaged, so that it can't write over the
            // damage, and the next one has to read it from the same folder.
            await server.DisposeAsync();

            // What may be damaged is a file of either player on the server, or one of the client's
            // preferences files.
            var files = Directory.GetFiles(Path.Combine(_folder, "players"), $"{taken}*").Concat(Directory.GetFiles(Path.Combine(_folder, "players"), $"{given}*"))
                .Concat(Directory.GetFiles(AppFolders.Data, "preferences*")).ToArray();
            File.WriteAllText(files[random.Next(files.Length)], "damaged");
            _files.Restart();

            server = await LocalServer.StartAsync(_folder, new TestContent());
            client = new PlayingClient(server.Address, server.AppKey);
            Assert.True(client.LogIn());
            // Which of the two players comes back depends on the damaged file and on whether the
            // takeover took place; a third one would mean that a player was lost.
            Assert.Contains(ApiClient.UserId, new[] { taken, given });
            Assert.Equal(given, $"{(await new TestClient(server, identity).LogIn()).user_id}");
            var stranger = await TestClient.LogIn(server, $"stranger {round}");
            // A device that knows only the id and the password still finds the taken player, so
            // the password has outlasted the damage as well.
            Assert.Equal(taken, $"{(await stranger.Call(new InheritConfirmPost().Body(new() { inherit_id = taken, password = Password }))).inherit_user_param!.user_id}");
            await server.DisposeAsync();
        }
    }
}
