/*
 * Checks what happens to a players' folder whose files are newer, damaged or senseless. The server
 * tests let one server fill the folder, stop it, plant files by hand and start another on the same
 * folder; the rest call FolderVersion.Enter directly. Contents records names and bytes before and
 * after, so that a refusal is also shown to have written nothing.
 */
using System.Text;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Api;
using Clubroom.Server.Players;

namespace Clubroom.Server.Tests;

/// <summary>Players' files that another version of the game has written.</summary>
public sealed class VersionTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("clubroom").FullName;

    private string Players => Path.Combine(_folder, "players");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Players_from_the_future_are_left_alone_and_every_call_says_why()
    {
        await using (var today = await Start())
            await TestClient.LogIn(today);
        // What a program that was killed has left, an unknown deed, and a damaged copy: all of it invites to write.
        Write("together", SealedFile.Seal(ApiJson.Write(new Dictionary<string, byte[]> { ["100000001"] = [1], ["100000001.box"] = [2] })));
        Write("100000001.json", SealedFile.Seal("""{"Id":100000001,"Deeds":{"Juggle":3}}"""u8));
        Write("100000001.json.old", [7]);
        Write("version", SealedFile.Seal("1.10.0"u8));
        var before = Contents();

        await using (var server = await Start())
        {
            foreach (var call in new RequestParameterBase[] { new VersionGet(), new MaintenanceGet(), new UuidGet(), new PtgLoginPost().Body(new() { token = "a device" }), new MypageGet() })
                Assert.Equal(RvbExceptionCode.APP_VERSION_UPDATE, ApiJson.Read<ApiErrorBaseModel>(await new TestClient(server).Ask(call))!.errors!.code);
        }
        // Compared only after the server is disposed, so that anything it writes while closing
        // would show as well.
        Assert.Equal(before, Contents());
    }

    [Theory]
    [InlineData("", "", true)]
    [InlineData("1.9.0", "1.9.0", true)]
    [InlineData("1.10.0", "1.10.0", true)]
    [InlineData("1.10.1", "1.10.1", false)]
    [InlineData("1.11.0", "damaged", false)]
    [InlineData("damaged", "1.11.0", false)]
    [InlineData("damaged", "1.9.0", true)]
    [InlineData("the tenth", "the tenth", false)]
    public void A_folder_opens_only_to_versions_as_new_as_its_own(string named, string copy, bool isOpen)
    {
        // Enter is asked as version 1.10.0. A folder of 1.9.0 must open although "1.9.0" sorts
        // after "1.10.0" as text, so the parts have to be compared as numbers. A readable 1.11.0
        // in either file refuses, even when the other one is damaged.
        Directory.CreateDirectory(Players);
        foreach (var (file, text) in new[] { ("version", named), ("version.old", copy) }.Where(file => file.Item2 != ""))
            Write(file, text == "damaged" ? [1, 2] : SealedFile.Seal(Encoding.ASCII.GetBytes(text)));
        Assert.Equal(isOpen, FolderVersion.Enter(Players, new(1, 10, 0)));
        // Opening also stamps the folder with 1.10.0, and a refusal must not, so one comparison
        // covers both outcomes.
        Assert.Equal(isOpen, SealedFile.Open(File.ReadAllBytes(Path.Combine(Players, "version"))) is { } name && name.SequenceEqual("1.10.0"u8.ToArray()));
    }

    [Fact]
    public void A_folder_in_the_place_of_a_file_keeps_nobody_out()
    {
        // The inner folder keeps the obstacle from being empty. File.Exists is false for a folder,
        // so the last check passes only once a file has taken its place.
        Directory.CreateDirectory(Path.Combine(Players, "version", "something"));
        Assert.True(FolderVersion.Enter(Players, new(1, 10, 0)));
        Assert.True(File.Exists(Path.Combine(Players, "version")));
    }

    [Fact]
    public async Task A_whole_file_that_makes_no_sense_is_kept_and_nobody_begins_anew_for_it()
    {
        await using (var today = await Start())
        {
            var client = await TestClient.LogIn(today);
            await client.Call(new ProfileChangeGenderPost().Body(new() { ChangeGender = 1 }));
        }
        var strange = SealedFile.Seal("""{"Id":{"Club":1,"Player":100000001}}"""u8);
        // Only the main file is replaced here; a .old copy stays as the first server left it, and
        // the login still yields the player's number. Further down both are replaced, and then the
        // login is refused.
        Write("100000001.json", strange);
        await using (var server = await Start())
            Assert.Equal(100_000_001, (await new TestClient(server).LogIn()).user_id);
        Assert.Contains(Directory.GetFiles(Players), file => File.ReadAllBytes(file).SequenceEqual(strange));

        Write("100000001.json", strange);
        Write("100000001.json.old", strange);
        var before = Contents();
        await using (var server = await Start())
        {
            // The repeated device shows that a refusal holds at the next try, the other one that a
            // new device does not get round it.
            foreach (var device in new[] { "a device", "a device", "another device" })
                Assert.Equal(RvbExceptionCode.PlayerDataStrangeException, (await Assert.ThrowsAsync<RefusedException>(() => TestClient.LogIn(server, device))).Error.code);
        }
        Assert.Equal(before, Contents());
    }

    private Task<LocalServer> Start() => LocalServer.StartAsync(_folder, new TestContent());

    private void Write(string name, byte[] content) => File.WriteAllBytes(Path.Combine(Players, name), content);

    private SortedDictionary<string, string> Contents() => new(Directory.GetFiles(Players).ToDictionary(file => file, file => Convert.ToHexString(File.ReadAllBytes(file))));
}
