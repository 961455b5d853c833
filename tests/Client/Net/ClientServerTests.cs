/*
 * Sends real calls through Wire, which stands between client and server, records each message and
 * can lose answers or cut the line. InitializeAsync starts the server on a temporary folder and
 * points the wire at it; Start makes a client and logs it in. Tests then clear the recorded
 * messages, cause a fault and count what went over the line. Send returns at once and Wait gives
 * the result, so several calls can be under way together.
 */
using System.Text;
using Clubroom.Client.Net;
using Clubroom.Client.Platform;
using Clubroom.Protocol.Api;
using Clubroom.Server;
using Clubroom.Server.Tests;
using MasterModel;

namespace Clubroom.Client.Tests.Net;

/// <summary>The client against the local server, over a real connection that can fail.</summary>
public sealed class ClientServerTests : IAsyncLifetime
{
    private readonly GameFiles _files = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("clubroom-server-").FullName;
    private LocalServer _server = null!;
    private Wire _wire = null!;

    public async ValueTask InitializeAsync()
    {
        _server = await LocalServer.StartAsync(_folder, new TestContent(new MstUserAchievementNormals(1, "新任の先生", null, 1, 0, null, null, null, null, 0, null)));
        _wire = new(_server.Address);
    }

    /// <summary>
    /// Taken down from the outside in: the wire before the server it leads to, and the folder once
    /// the server has let go of it.
    /// </summary>
    public async ValueTask DisposeAsync()
    {
        _wire.Dispose();
        await _server.DisposeAsync();
        _files.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private PlayingClient Start()
    {
        var client = new PlayingClient(_wire.Address, _server.AppKey);
        Assert.True(client.LogIn());
        return client;
    }

    [Fact]
    public void A_first_start_makes_a_player_who_is_there_again_next_time()
    {
        var client = Start();
        var player = ApiClient.UserId;
        client.Send(new ProfileChangeUserNamePost().Body(new() { ChangeUserName = "ミオ" })).Wait();
        Assert.Equal("ミオ", client.Send(new ProfileGet()).Wait().Contents!.WorkHistoryData!.UserName);

        // The second start must find the player in what the first one stored. A single GET /uuid
        // over both starts shows that no new player was asked for.
        _files.Restart();
        client = Start();
        Assert.Equal(player, ApiClient.UserId);
        Assert.Equal("ミオ", client.Send(new ProfileGet()).Wait().Contents!.WorkHistoryData!.UserName);
        Assert.Equal(1, _wire.Count("GET /uuid"));
    }

    [Fact]
    public void After_the_login_nobody_on_the_way_can_read_along()
    {
        var client = Start();
        // The login is left out, so the two messages are the call and its answer. The name is
        // plain ASCII, which JSON would show letter by letter if the body were readable.
        _wire.Messages.Clear();
        client.Send(new ProfileChangeUserNamePost().Body(new() { ChangeUserName = "Secret" })).Wait();

        Assert.Equal(2, _wire.Messages.Count);
        Assert.All(_wire.Messages, message =>
        {
            Assert.Contains("application/octet-stream", message.Head);
            Assert.DoesNotContain("Secret", Encoding.UTF8.GetString(message.Body));
        });
    }

    [Fact]
    public void When_the_session_ends_one_login_serves_all_calls_and_each_gets_its_own_answer()
    {
        var client = Start();
        _server.EndSessions();
        _wire.Messages.Clear();

        // Both calls are sent before either is waited for, so both meet the ended session. They
        // must share one login, and the known player is kept, without another GET /uuid.
        var name = client.Send(new ProfileChangeUserNamePost().Body(new() { ChangeUserName = "ハル" }));
        var profile = client.Send(new ProfileGet());

        Assert.Null(name.Wait().Error);
        Assert.NotNull(profile.Wait().Contents!.HeaderData);
        Assert.Equal(1, _wire.Count("POST /login"));
        Assert.Equal(0, _wire.Count("GET /uuid"));
        Assert.Equal("ハル", client.Send(new ProfileGet()).Wait().Contents!.WorkHistoryData!.UserName);
    }

    [Fact]
    public void A_server_that_keeps_refusing_is_asked_once_more_and_no_call_waits_for_ever()
    {
        var client = Start();
        _wire.Messages.Clear();
        _server.Conditions.Fault = new() { status = ApiStatus.Authorization };
        // The fault stays, so logging in again can't help. Both calls must come back with the
        // error after one common attempt, counted by its GET /version.
        var calls = new[] { client.Send(new ProfileGet()), client.Send(new ProfileGet()) };
        Assert.All(calls, call => Assert.Equal(ApiStatus.Authorization, call.Wait().Error!.status));
        Assert.Equal(1, _wire.Count("GET /version"));

        _server.Conditions.Fault = null;
        Assert.Null(client.Send(new ProfileGet()).Wait().Error);
    }

    [Fact]
    public void A_lost_answer_is_asked_for_again_without_a_second_effect()
    {
        var client = Start();
        _wire.Messages.Clear();
        // Two answers lost and a third that arrives make the three counted below.
        _wire.LostAnswers = 2;

        Assert.Null(client.Send(new ProfileChangeUserNamePost().Body(new() { ChangeUserName = "リク" })).Wait().Error);

        // Answers are enciphered with a new vector each time: equal bytes are the first answer repeated.
        var answers = _wire.Messages.Where(m => m.Head.StartsWith("HTTP")).Select(m => Convert.ToHexString(m.Body)).ToArray();
        Assert.Equal(3, answers.Length);
        Assert.Single(answers.Distinct());
    }

    [Fact]
    public void A_server_may_be_gone_for_a_moment_but_not_for_good()
    {
        var client = Start();
        _wire.Cut();
        var call = client.Send(new ProfileGet());
        // The cut lasts for more than 0.7 seconds of client time, and the call must still be
        // waiting, not failed.
        PlayingClient.Until(() => Util.Date.FixedTime > Util.Date.ServerTime!.Value.AddSeconds(0.7));
        Assert.Null(call.Error);
        _wire.Mend();
        Assert.NotNull(call.Wait().Contents);

        _wire.Cut();
        Assert.Equal(RvbExceptionCode.ApiException, client.Send(new ProfileGet()).Wait().Error!.code);
        // A call that has failed for good must also leave the count of open calls.
        PlayingClient.Until(() => ApiConnection.GetOpenCount == 0);
    }

    [Fact]
    public void A_call_that_cannot_be_written_holds_up_no_loading_screen()
    {
        // NaN has no form in JSON, so the body can't be written and the call fails before it
        // reaches the line. It must still be taken off the open count.
        Start().Send(new Unwritable());
        PlayingClient.Until(() => ApiConnection.GetOpenCount == 0);
    }

    [Fact]
    public void Maintenance_is_told_from_errors_and_ends()
    {
        var client = Start();
        // The maintenance window is given in the time of UTC+9, from an hour ago to an hour ahead.
        var now = DateTime.UtcNow.AddHours(9);
        _server.Maintenance = new(now.AddHours(-1), now.AddHours(1), "メンテナンス", "少しお待ちください");

        Assert.Equal(ApiStatus.Maintenance, client.Send(new ProfileGet()).Wait().Error!.status);
        Assert.True(FlagManager.IsMaintenance);
        Assert.Equal(ApiStatus.Maintenance, client.GetCatalog().Error!.status);
        // The notice itself has to be answered during maintenance, or the player could not be told
        // about it.
        Assert.Equal("メンテナンス", client.Send(new MaintenanceGet()).Wait().Contents!.message!.PopupTitle);

        _server.Maintenance = null;
        // The first call that succeeds clears the maintenance flag.
        Assert.Null(client.Send(new ProfileGet()).Wait().Error);
        Assert.False(FlagManager.IsMaintenance);
        Assert.Equal(new TestContent().Catalog, client.GetCatalog().Catalog);
    }

    [Fact]
    public void A_warning_reaches_whoever_called()
    {
        var client = Start();
        // Severity, code and message set on the server must all reach the caller unchanged.
        _server.Conditions.Fault = new() { status = ApiStatus.Error, severity = ApiErrorModel.Warning, code = RvbExceptionCode.NG_NAME_CODE, message = "使えない名前です" };
        var error = client.Send(new ProfileGet()).Wait().Error!;
        Assert.Equal((ApiErrorModel.Warning, RvbExceptionCode.NG_NAME_CODE, "使えない名前です"), (error.severity, error.code, error.message));
    }

    private sealed class Unwritable : Request<ResponseSchema<Empty>>
    {
        public Unwritable()
            : base(MethodType.Post, "profile") => RequestBody = new { Value = double.NaN };
    }
}
