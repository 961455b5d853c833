/*
 * Runs the client's login against a small HTTP server on the loopback address whose answers the
 * tests script. Script queues answers for a path; Answer notes the path that was asked and gives
 * the next queued answer, or a default once none is left. The Client property builds a new
 * PlayingClient at each use, which stands for a new start of the game, so tests that stay within
 * one start keep it in a variable. The stored identity is static and passes from one start to the
 * next.
 */
using System.Net;
using Clubroom.Client.Net;
using Clubroom.Client.Platform;
using Clubroom.Protocol.Api;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;

namespace Clubroom.Client.Tests.Net;

/// <summary>The way into the game with a server that says odd things.</summary>
public sealed class LoginTests : IAsyncLifetime
{
    private const string Deleted = """{"status":"ERROR","errors":{"code":502,"message":"deleted"}}""";
    private const string Moved = """{"status":"ERROR","errors":{"code":503,"message":"moved"}}""";
    private const string Player = """{"status":"OK","contents":{"user_id":7,"language_type":1}}""";
    private const string Expired = """{"status":"ERROR_AUTHORIZATION","errors":{}}""";

    private readonly GameFiles _files = new();
    private readonly List<string> _asked = [];
    private readonly Dictionary<string, Queue<string>> _answers = [];
    private readonly WebApplication _server;
    /// <summary>
    /// Counts the ids that the default answer has handed out, so the first is id-1. A scripted uuid
    /// answer doesn't raise it.
    /// </summary>
    private int _lastId;

    public LoginTests()
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        // Port 0 lets the system pick a free one, so the real address is in Urls only after
        // InitializeAsync has started the server.
        builder.WebHost.UseKestrelCore().ConfigureKestrel(options => options.Listen(IPAddress.Loopback, port: 0));
        _server = builder.Build();
        _server.Run(Answer);
    }

    public async ValueTask InitializeAsync() => await _server.StartAsync();

    public async ValueTask DisposeAsync()
    {
        await _server.DisposeAsync();
        _files.Dispose();
    }

    private PlayingClient Client => new(_server.Urls.Single() + "/", "0123456789abcdef");

    [Fact]
    public void A_deleted_account_is_replaced_once_in_a_start()
    {
        IdentityStore.SetUuid("old");
        Script("login", Deleted, Player);
        Assert.True(Client.LogIn());
        Assert.Equal(("id-1", "7"), (IdentityStore.GetUuid(), ApiClient.UserId));

        // The first Deleted fetches a second id, the next one ends the login, and Player stays in
        // the queue. With the request of the first start, uuid was asked twice.
        Script("login", Deleted, Deleted, Player);
        Assert.False(Client.LogIn());
        Assert.Equal(2, _asked.Count(path => path == "uuid"));
    }

    [Fact]
    public void Who_has_moved_is_told_once_and_who_is_deleted_is_not()
    {
        IdentityStore.SetUuid("old");
        Script("login", Deleted, Player);
        Assert.True(Client.LogIn());
        Assert.False(MoveNotice.Take());

        // The first login used up id-1, so the move brings id-2. The notice must outlast the
        // restart and be given out by one Take only.
        Script("login", Moved, Player);
        Assert.True(Client.LogIn());
        Assert.Equal("id-2", IdentityStore.GetUuid());
        _files.Restart();
        Assert.Equal((true, false), (MoveNotice.Take(), MoveNotice.Take()));

        // They have read it in the game, and closed it then.
        MoveNotice.MarkRead();
        _files.Restart();
        Script("login", Moved, Player);
        Assert.True(Client.LogIn());
        Assert.False(MoveNotice.Take());
    }

    [Fact]
    public void The_old_id_stays_until_the_new_one_is_there()
    {
        IdentityStore.SetUuid("old");
        Script("login", Deleted);
        // The server refuses a new id, so a client that dropped the old one beforehand would be
        // left with none.
        Script("uuid", """{"status":"ERROR","errors":{"code":1}}""");
        Assert.False(Client.LogIn());
        Assert.Equal("old", IdentityStore.GetUuid());
    }

    [Fact]
    public void A_player_never_becomes_another_one_in_the_middle_of_the_game()
    {
        var client = Client;
        Assert.True(client.LogIn());
        var id = IdentityStore.GetUuid();
        // The expired session makes the client log in again, and that renewal meets Deleted. Here
        // the refusal reaches the caller as an error, where a new start would have fetched a new
        // id.
        Script("profile", Expired);
        Script("login", Deleted);

        Assert.Equal(RvbExceptionCode.ACCOUNT_DELETE_CODE, client.Send(new ProfileGet()).Wait().Error!.code);
        Assert.Equal(id, IdentityStore.GetUuid());
    }

    [Fact]
    public void A_new_start_takes_the_place_of_a_renewal_and_serves_who_waited_for_it()
    {
        var client = Client;
        Assert.True(client.LogIn());
        Script("profile", Expired);
        var waiting = client.Send(new ProfileGet());
        // The first login asked for version once, so the second time shows that the renewal is
        // under way before CountLogins begins a new login.
        PlayingClient.Until(() => _asked.Contains("profile") && _asked.Count(path => path == "version") == 2);

        Assert.Equal(1, client.CountLogins());
        Assert.Null(waiting.Wait().Error);
        Assert.Null(client.Send(new ProfileGet()).Wait().Error);
    }

    [Fact]
    public void An_id_that_cannot_be_read_is_never_replaced()
    {
        Clubroom.Engine.Files.Preferences.Set(Constant.UuidKey, "damaged");
        Assert.False(Client.LogIn());
        Assert.DoesNotContain("uuid", _asked);
        Assert.DoesNotContain("login", _asked);
    }

    [Theory]
    [InlineData("http://elsewhere.example/")]
    [InlineData("elsewhere")]
    public void Credentials_go_to_no_host_that_anyone_could_listen_to(string host)
    {
        var client = Client;
        var before = ApiClient.BaseUrl;
        Script("entrypath", $$$"""{"status":"OK","contents":{"is_review":true,"api_path":"{{{host}}}","resource_path":"{{{host}}}"}}""");
        Assert.True(client.LogIn());
        // The login goes through, but nothing of the answer is taken: it said that is_review is
        // true, and IsReview is still false.
        Assert.Equal((before, false), (ApiClient.BaseUrl, FlagManager.IsReview));
    }

    [Fact]
    public void An_answer_that_cannot_be_read_is_an_error_and_not_the_end()
    {
        var client = Client;
        Assert.True(client.LogIn());
        Script("profile", "<html>Bad gateway</html>", "");
        Assert.Equal(RvbExceptionCode.ClientException, client.Send(new ProfileGet()).Wait().Error!.code);
        Assert.Equal(RvbExceptionCode.ClientException, client.Send(new ProfileGet()).Wait().Error!.code);
        Assert.Null(client.Send(new ProfileGet()).Wait().Error);
    }

    private void Script(string path, params string[] answers) => _answers[path] = new(answers);

    private Task Answer(HttpContext http)
    {
        var path = http.Request.Path.Value!.TrimStart('/');
        _asked.Add(path);
        http.Response.ContentType = "application/json; charset=utf-8";
        // The last default carries empty contents rather than none, because Answer.Wait takes null
        // contents for an answer that is still to come.
        return http.Response.WriteAsync(_answers.GetValueOrDefault(path)?.TryDequeue(out var answer) == true ? answer : path switch
        {
            "uuid" => $$$"""{"status":"OK","contents":{"uuid":"id-{{{++_lastId}}}"}}""",
            "login" => Player,
            _ => """{"status":"OK","server_time":"2026-04-01 12:00:00","contents":{}}""",
        });
    }
}
