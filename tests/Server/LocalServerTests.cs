/*
 * Runs a LocalServer over a temporary folder and checks, through TestClient calls and plain HTTP,
 * who is answered, what outlives a restart and how failures are told. xUnit makes a new instance
 * for each test case, so folder, content and server belong to one case: InitializeAsync starts the
 * server before the test body, DisposeAsync stops it and removes the folder afterwards. A test
 * that needs a restart disposes the server first and puts the new one into _server, where later
 * calls and the teardown find it.
 */
using Clubroom.Protocol.Api;
using static Define.Support;

namespace Clubroom.Server.Tests;

public sealed class LocalServerTests : IAsyncLifetime
{
    private readonly string _folder = Directory.CreateTempSubdirectory("clubroom").FullName;
    /// <summary>
    /// Null only until InitializeAsync has run, which xUnit awaits before the test body.
    /// </summary>
    private LocalServer _server = null!;

    public async ValueTask InitializeAsync() => _server = await Start();

    public async ValueTask DisposeAsync()
    {
        // The server stops first, so that it is not using files in the folder while they are
        // deleted.
        await _server.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// The running server holds this same object, so a test can edit a page here and see the effect
    /// without a restart.
    /// </summary>
    private readonly TestContent _content = new();

    private Task<LocalServer> Start() => LocalServer.StartAsync(_folder, _content);

    /// <summary>
    /// The second key has half the length. The third has the full 32 characters, 31 hex digits and
    /// one that is none, so checking the length alone would let it pass.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("0123456789abcdef")]
    [InlineData("0123456789abcdef0123456789abcde\uFFFD")]
    public void A_damaged_key_is_replaced_for_good(string damaged)
    {
        // A folder of its own, because a server is already running on _folder.
        var folder = Directory.CreateTempSubdirectory("clubroom").FullName;
        File.WriteAllText(Path.Combine(folder, "key"), damaged);
        var key = LocalServer.KeyOf(folder);
        Assert.Matches("^[0-9a-f]{32}$", key);
        // The second call must find the same key, which shows that the replacement was written
        // down and not just made up for one answer.
        Assert.Equal(key, LocalServer.KeyOf(folder));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task A_stranger_may_only_come_in()
    {
        var stranger = new TestClient(_server);
        await stranger.Call(new VersionGet());
        // Without a given id, two equal calls count as two and bring two different uuids.
        Assert.NotEqual((await stranger.Call(new UuidGet())).uuid, (await stranger.Call(new UuidGet())).uuid);
        var refusal = await Assert.ThrowsAsync<RefusedException>(() => stranger.Call(new MypageGet()));
        Assert.Equal(ApiStatus.Authorization, refusal.Status);
        await Assert.ThrowsAsync<RefusedException>(() => stranger.Call(new PtgLoginPost().Body(new())));
    }

    [Fact]
    public async Task Only_the_pages_that_have_changed_are_to_be_agreed_to_again()
    {
        (_content.Pages["terms/service/android"], _content.Pages["terms/privacy/sp"]) = ("be kind", "we keep your name");
        var client = await TestClient.LogIn(_server);
        // Nothing has been agreed to yet, so both pages are asked for at once.
        await Expect(TermsServiceType.TermsAndPrivacyPolicy);
        _content.Pages["terms/privacy/sp"] = "we keep your name and your birthday";
        await Expect(TermsServiceType.PrivacyPolicy);
        _content.Pages["terms/service/android"] = "be kind to students";
        await Expect(TermsServiceType.Terms);

        // Checks that exactly the given pages are reported, agrees to them and checks that nothing
        // is left open. The agreement is the starting point of the next Expect, which therefore
        // sees only the page edited in between.
        async Task Expect(TermsServiceType pages)
        {
            var title = await client.Call(new TitleGet());
            Assert.Equal((true, pages), (title.IsTermsServiceUpdate, (TermsServiceType)title.TermsServiceType));
            await client.Call(new TitleTermsAgreePost().Body(new() { TermsServiceAgreeType = (int)pages }));
            Assert.False((await client.Call(new TitleGet())).IsTermsServiceUpdate);
        }
    }

    [Fact]
    public async Task A_session_lasts_until_the_server_ends_it_and_a_new_login_may_still_use_its_key()
    {
        var client = await TestClient.LogIn(_server);
        // Kept from the first login, because the second login gives the client another key.
        var (session, key) = (client.Session, client.Key);
        await client.LogIn();
        Assert.NotEqual(key, client.Key);
        await client.Call(new TutorialProgressPost().Body(new() { TutorialProgress = 102 }));
        (client.Session, client.Key) = (session, key);
        // The progress was sent under the second login and is read with the first one's session
        // and key. Both lead to the same player, and the first still works.
        Assert.Equal(102, (await client.Call(new TutorialGet())).TutorialProgress);

        _server.EndSessions();
        var refusal = await Assert.ThrowsAsync<RefusedException>(() => client.Call(new TutorialGet()));
        Assert.Equal(ApiStatus.Authorization, refusal.Status);
        // The client still holds the key of the ended session when it logs in again. Ending
        // sessions leaves the player as it was, so the progress is still 102.
        await client.LogIn();
        Assert.Equal(102, (await client.Call(new TutorialGet())).TutorialProgress);
    }

    [Fact]
    public async Task A_call_sent_again_is_answered_again_but_done_once()
    {
        var client = new TestClient(_server);
        // Eight calls at once under one id, so repeats may arrive while the first is still being
        // worked on. A uuid differs each time it is made, so equal answers show that the call was
        // done once.
        var answers = await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => client.Ask(new UuidGet(), id: "one")));
        Assert.All(answers, answer => Assert.Equal(answers[0], answer));
        Assert.NotEqual(answers[0], await client.Ask(new UuidGet(), id: "two"));

        // A refused call was not done: it may come again under its id.
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new TutorialGet(), id: "three"));
        await client.LogIn();
        await client.Call(new TutorialGet(), id: "three");
    }

    [Fact]
    public async Task Players_outlive_the_server_and_a_file_that_is_none()
    {
        var client = await TestClient.LogIn(_server, "first device");
        await client.Call(new ProfileChangeGenderPost().Body(new() { ChangeGender = 1 }));
        var other = await TestClient.LogIn(_server, "second device");
        // Logging in again returns the id of the same player, which names the player's file.
        var id = (await other.LogIn()).user_id;
        await _server.DisposeAsync();

        var file = Path.Combine(_folder, "players", $"{id}.json");
        // The device name must not be readable in the stored file.
        Assert.DoesNotContain("second device", File.ReadAllText(file));
        // JSON that breaks off, in the main file alone. The player must come back under the same
        // id from the copy that ends in .old.
        File.WriteAllText(file, "{\"Id\":");
        // A stray file among the players must not keep the server from starting.
        File.WriteAllText(Path.Combine(_folder, "players", ".DS_Store"), "left by somebody who looked in");
        _server = await Start();
        Assert.Equal(1, (await (await TestClient.LogIn(_server, "first device")).Call(new TutorialGet())).Gender);
        Assert.Equal(id, (await (await TestClient.LogIn(_server, "second device")).LogIn()).user_id);
        await _server.DisposeAsync();

        // Only when the copy is damaged too is the player lost, which is told once.
        File.WriteAllText(file, "{\"Id\":");
        File.WriteAllText(file + ".old", "");
        _server = await Start();
        var loss = await Assert.ThrowsAsync<RefusedException>(() => TestClient.LogIn(_server, "second device"));
        Assert.Equal(RvbExceptionCode.PlayerDataLostException, loss.Error.code);
        // The loss was told at the login before, so this one succeeds with a new player under
        // another id.
        Assert.NotEqual(id, (await (await TestClient.LogIn(_server, "second device")).LogIn()).user_id);
        // The unreadable file is kept under another name with its content unchanged.
        Assert.Equal("{\"Id\":", File.ReadAllText(file + ".damaged"));
    }

    [Fact]
    public async Task A_folder_that_can_no_longer_be_written_is_told_as_such()
    {
        var client = await TestClient.LogIn(_server);
        var players = Path.Combine(_folder, "players");
        // A plain file now has the directory's name, so player files cannot be written below it
        // and the directory cannot be made anew.
        Directory.Delete(players, recursive: true);
        File.WriteAllText(players, "in the way");
        var failure = await Assert.ThrowsAsync<RefusedException>(() => client.Call(new ProfileChangeGenderPost().Body(new() { ChangeGender = 1 })));
        Assert.Equal(RvbExceptionCode.DataFolderException, failure.Error.code);
    }

    [Fact]
    public async Task Maintenance_is_announced_then_refuses_everyone_and_ends()
    {
        // 03:59 UTC is 12:59 in Japan, the time in which the server reports now and in which the
        // maintenance below is given.
        DateTimeOffset now = new(2026, 4, 1, 3, 59, 0, TimeSpan.Zero);
        await _server.DisposeAsync();
        // The lambda reads the variable at each call, so adding to now moves the running server's
        // clock.
        _server = await LocalServer.StartAsync(_folder, new TestContent(), () => now);
        _server.Maintenance = new(new(2026, 4, 1, 13, 0, 0), new(2026, 4, 1, 15, 0, 0), "メンテナンス", "楽器をみがいています");
        var client = new TestClient(_server);

        var news = ApiJson.Read<VersionSchema>(await client.Ask(new VersionGet()))!.common!;
        Assert.Equal("2026-04-01 12:59:00", news.now);
        Assert.True(news.recent_maintenance!.is_maintenance_coming);

        // It is now exactly 13:00, and the first moment already counts as maintenance.
        // MaintenanceGet is still answered, so that a client can learn when it ends.
        now += TimeSpan.FromMinutes(1);
        Assert.Equal(ApiStatus.Maintenance, (await Assert.ThrowsAsync<RefusedException>(() => client.Call(new VersionGet()))).Status);
        Assert.Equal("2026/04/01 15:00", (await client.Call(new MaintenanceGet())).message!.EndAt);

        // It is now exactly 15:00, and the end no longer belongs to the maintenance.
        now += TimeSpan.FromHours(2);
        await client.Call(new VersionGet());
    }

    [Fact]
    public async Task What_could_not_be_stored_has_not_happened()
    {
        var client = await TestClient.LogIn(_server);
        await client.Call(new ProfileChangeGenderPost().Body(new() { ChangeGender = 1 }));
        // A directory of this name blocks the file that a change is first written to. The name
        // relies on the first player of an empty folder getting the id 100000001.
        var inTheWay = Directory.CreateDirectory(Path.Combine(_folder, "players", "100000001.json.new"));
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new ProfileChangeGenderPost().Body(new() { ChangeGender = 0 })));
        // The refused change must not linger in memory either: reading still gives 1, the value
        // last stored.
        Assert.Equal(1, (await client.Call(new TutorialGet())).Gender);

        inTheWay.Delete();
        await client.Call(new ProfileChangeGenderPost().Body(new() { ChangeGender = 0 }));
        Assert.Equal(0, (await client.Call(new TutorialGet())).Gender);
    }

    [Fact]
    public async Task Achievements_are_offered_until_the_platform_has_taken_them()
    {
        _server.Conditions.FirstNewChapter = 2;
        var client = await TestClient.LogIn(_server);
        var earned = (await client.Call(new AccountAchievementFailureAchievementListGet())).AchievementIds;
        // Two empty lists would be equal as well, so the comparison below needs something to have
        // been earned.
        Assert.NotEmpty(earned);
        // A report that names no achievements takes nothing off the list; only the ids named
        // further down do.
        await client.Call(new AccountAchievementCompletePost().Body(new()));
        Assert.Equal(earned, (await client.Call(new AccountAchievementFailureAchievementListGet())).AchievementIds);
        await client.Call(new AccountAchievementCompletePost().Body(new() { AchievementIds = earned }));
        Assert.Empty((await client.Call(new AccountAchievementFailureAchievementListGet())).AchievementIds);
    }

    [Fact]
    public async Task Only_the_game_itself_is_answered()
    {
        using var http = new HttpClient();
        // Posts an empty JSON object and returns the status. Spaces pad it to the wanted length,
        // so a long body is still valid JSON and only its size can be the reason for a refusal. An
        // empty name adds no header.
        async Task<int> Ask(string name, string value, int length = 2)
        {
            using var call = new HttpRequestMessage(HttpMethod.Post, _server.Address + "login") { Content = new StringContent("{}".PadRight(length)) };
            // The client sends its headers first and waits before sending the body, so a refusal
            // can arrive without the connection breaking in the middle of the upload.
            call.Headers.ExpectContinue = true;
            if (name != "")
                call.Headers.Add(name, value);
            using var answer = await http.SendAsync(call, TestContext.Current.CancellationToken);
            return (int)answer.StatusCode;
        }

        Assert.Equal(200, await Ask("", ""));
        Assert.Equal(403, await Ask("Origin", "https://elsewhere.example"));
        Assert.Equal(403, await Ask("Host", "elsewhere.example"));
        // 2 << 20 is 2,097,152 bytes.
        Assert.Equal(413, await Ask("", "", length: 2 << 20));
        var client = await TestClient.LogIn(_server);
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new ProfileChangeIntroductionPost().Body(new() { ChangeIntroduction = new('a', 2 << 20) })));
    }

    /// <summary>
    /// Eight characters pass and nine do not. The 29th of February is taken, since no year is asked
    /// for, and the 30th is not. Month and day may both be 0, but a day without a month is refused,
    /// as is a name made of a wide space alone.
    /// </summary>
    [Theory]
    [InlineData("12345678", "ミオ", 2, 29, true)]
    [InlineData("", "", 0, 0, true)]
    [InlineData("123456789", "ミオ", 1, 1, false)]
    [InlineData("ミオ", "<b>", 1, 1, false)]
    [InlineData("　", "ミオ", 1, 1, false)]
    [InlineData("ミオ", "ミオ", 2, 30, false)]
    [InlineData("ミオ", "ミオ", 0, 7, false)]
    public async Task Players_register_only_with_what_the_form_lets_through(string name, string advName, int month, int day, bool isTaken)
    {
        var client = await TestClient.LogIn(_server);
        // Only started here. One of the two branches below awaits it, so a refusal surfaces where
        // it is expected.
        var call = client.Call(new TutorialRegisterUserDataPost().Body(new() { UserName = name, AdvName = advName, BirthMonth = month, BirthDay = day }));
        if (isTaken)
            await call;
        else
            await Assert.ThrowsAsync<RefusedException>(() => call);
    }

    [Fact]
    public async Task A_fault_is_everyones_until_it_is_mended()
    {
        var client = await TestClient.LogIn(_server);
        _server.Conditions.Fault = new() { status = ApiStatus.Error, code = RvbExceptionCode.APP_VERSION_UPDATE };
        var refusal = await Assert.ThrowsAsync<RefusedException>(() => client.Call(new TutorialGet()));
        Assert.Equal(RvbExceptionCode.APP_VERSION_UPDATE, refusal.Error.code);
        // Clearing the fault is enough: the same session goes on without a new login.
        _server.Conditions.Fault = null;
        await client.Call(new TutorialGet());
    }

    [Fact]
    public async Task Plain_clients_and_files_are_served_too()
    {
        var plain = new TestClient(_server) { IsEncrypted = false };
        await plain.LogIn();
        Assert.True((await plain.Call(new TutorialGet())).IsTutorial);

        using var http = new HttpClient();
        // Files come by a plain GET, without a login or a TestClient.
        Assert.Equal([1, 2, 3], await http.GetByteArrayAsync(_server.Address + "android/assets/ui/common.1", TestContext.Current.CancellationToken));
    }
}
