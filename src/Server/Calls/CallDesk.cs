/*
 * Carries a call from the HTTP request through its rule to a packed reply. Answer reads the body
 * and asks the remembered answers first; only a call not found there goes on to Do, which holds
 * the lock while it dates the tables and runs the private Perform. That one checks the door, runs
 * the rule, saves the players and wraps the contents in an envelope, while any exception reverts
 * the players and becomes an error envelope. The public Perform serves calls made inside another
 * one, such as the tutorial's, and leaves locking and saving to its caller.
 */
using System.Security.Cryptography;
using System.Text;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Ciphers;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Answers;
using Clubroom.Server.Players;
using MasterModel;
using Microsoft.AspNetCore.Http;

namespace Clubroom.Server.Calls;

/// <summary>
/// Takes every call from the wire to the rule that answers it, and back. One call is done at a time, because a rule may
/// touch several players.
/// </summary>
internal sealed class CallDesk
{
    /// <summary>Master tables are the same for everyone, and so is their key.</summary>
    private const string MasterTableKey = "";

    private readonly Func<DateTimeOffset> _clock;
    private readonly Mail _mail;
    /// <summary>
    /// Starts at the default date, so the first call finds a different day and loads the tables.
    /// The tables and versions below belong to this day and change together with it.
    /// </summary>
    private DateOnly _day;
    private IMasterTables? _tables;
    private Versions? _versions;
    private readonly AnswerBook _rules;
    private readonly AnsweredCalls _answered = new();
    /// <summary>
    /// Guards the players, the tables and the day's versions. Whatever enters from outside and
    /// touches them takes it first.
    /// </summary>
    private readonly Lock _desk = new();

    public CallDesk(PlayerStore players, AnswerBook rules, PlayerSeed newcomers, IContentPack content, IStoreLedger store, Func<DateTimeOffset> clock, string appKey)
    {
        (Players, People, _rules, Newcomers, Content, Store, _clock) = (players, new(players), rules, newcomers, content, store, clock);
        // Must be set before the mail is made, which looks up its keys here.
        Sessions = new(new SessionTokenCipher(appKey));
        _mail = new(appKey, Sessions);
    }

    public PlayerStore Players { get; }

    /// <summary>Everybody whom a player can meet.</summary>
    public People People { get; }

    /// <summary>How players begin who were never here before.</summary>
    public PlayerSeed Newcomers { get; }

    public TestConditions Conditions { get; } = new();

    public Random Chance => Conditions.Chance;

    public IContentPack Content { get; }

    public IStoreLedger Store { get; }

    public Sessions Sessions { get; }

    public PasswordLock PasswordLock { get; } = new();

    public SignIns SignIns { get; } = new();

    /// <summary>Keeps what players post to others.</summary>
    public string PostFolder { get; init; } = "";

    public Maintenance? Maintenance { get; set; }

    /// <summary>
    /// Reads the clock anew at each use; a rule should take the time from its Call, which stays
    /// fixed.
    /// </summary>
    public DateTime Now => ClubTime.At(_clock());

    public async Task Answer(HttpContext http)
    {
        // Read before the lock is taken, so a slow upload holds up nobody else.
        var body = await Mail.Receive(http.Request);
        var id = http.Request.Headers[ApiDefine.X_VRQ_REQUEST_ID].ToString();
        await Mail.Send(http.Response, _answered.Once(id, () => Do(http.Request, body)));
    }

    /// <summary>Does a call for a player whose client has not made it.</summary>
    public void Perform(RequestParameterBase request, Player player) =>
        _rules.Answer(Endpoint.All[request.GetType()], new(this, player, []), request.RequestBody is { } body ? ApiJson.Write(body) : []);

    /// <summary>Links the social network's made-up account with whoever has come to its sign-in page.</summary>
    /// <returns>Whether the token was good.</returns>
    public bool SignIn(string token)
    {
        const string everybodys = "音楽部の掲示板";
        lock (_desk)
        {
            // Taking the token uses it up, so a second visit with the same one returns false.
            if (SignIns.Take(token) is not { } playerId)
                return false;
            Players.Get(playerId).SocialName = everybodys;
            Players.Save();
            return true;
        }
    }

    /// <summary>Has a player go on with a device that nobody sees here.</summary>
    public void MoveAway(int playerId)
    {
        lock (_desk)
        {
            // The login below may read master tables, and no client's call has dated them here.
            OpenDay(ClubTime.DayOf(Now));
            var identity = Players.Get(playerId).IssueIdentity();
            Players.Save();
            new Call(this, null, []).LogIn(identity);
            Players.Save();
        }
    }

    private Reply Do(HttpRequest request, byte[] body)
    {
        lock (_desk)
        {
            OpenDay(ClubTime.DayOf(Now));
            try
            {
                return Perform(request, body);
            }
            catch (Exception e)
            {
                // Undoes what the rule had changed before the error is written, for a deliberate
                // refusal as much as for a crash.
                Players.Revert();
                return Refuse(request, (e as Refusal)?.Error ?? Crash(request, e));
            }
        }
    }

    /// <summary>The first call of a day finds the tables dated anew, and tells clients so.</summary>
    private void OpenDay(DateOnly day)
    {
        // Days turn at five: a call at 04:59 on the 2nd still gets the tables of the 1st, one at
        // 05:00 gets new ones. The versions are dropped too, since they hash the day's master
        // list.
        if (day != _day)
            (_day, _tables, _versions) = (day, Content.TablesOn(day), null);
        MasterUtil.Tables = _tables!;
    }

    private Reply Perform(HttpRequest request, byte[] body)
    {
        var path = request.Path.Value!.TrimStart('/');
        var endpoint = Endpoint.Find(request.Method, path) ?? throw Refusal.Unreadable("The API has no such call.");
        var session = Sessions.Find(request.Headers[ApiDefine.X_VRQ_SESSION].ToString());
        // A player has one device at a time. A login with another identity changes it, and
        // sessions opened by the former one stop matching.
        var isLeft = session is not null && Players.Get(session.PlayerId).Device != session.Device;
        CheckDoor(endpoint, session, isLeft);
        // The catalog is a file: it skips the rule, the saving and the JSON envelope.
        if (endpoint.Request == typeof(AssetInfoGet))
            return _mail.PackBundle(request, Content.Catalog);

        // A session left behind counts as nobody, so a call open to strangers still works with it
        // but can't reach the player.
        var player = session is null || isLeft ? null : Players.Get(session.PlayerId);
        var call = new Call(this, player, endpoint.ReadPath(path), session);
        player?.BeginCall(call.Now);
        var contents = _rules.Answer(endpoint, call, _mail.Unpack(request, body));
        if (player is not null)
        {
            // Titles and achievements come after the rule, so that they can count what it has just
            // changed, and before the save that keeps them.
            player.EarnTitles(call.Now);
            player.EarnAchievements();
            Enclosures.Add(contents, call);
        }
        // Saves even without a player: a login starts with none and may have added one.
        Players.Save();
        var answer = Write(new ResponseSchema<object> { contents = contents }, ApiStatus.Ok, new Errors(), player?.Changes);
        return endpoint.Request == typeof(DataMasterdatanameGet)
            ? _mail.Encipher(answer, MasterTableKey)
            : _mail.Pack(request, answer, call.NewSession);
    }

    /// <param name="isLeft">The player has gone on with another device since.</param>
    private void CheckDoor(Endpoint endpoint, Session? session, bool isLeft)
    {
        if (Players.IsNewer)
            throw Refusal.Final(RvbExceptionCode.APP_VERSION_UPDATE, "The players have been with a newer version of the game.");
        // Let through before the next check, so that clients can still ask about maintenance while
        // it lasts.
        if (endpoint.Request == typeof(MaintenanceGet))
            return;
        if (Maintenance?.IsUnderWay(Now) == true)
            throw Refusal.AtTheDoor(ApiStatus.Maintenance, Maintenance.Message);
        if (Conditions.Fault is { } fault)
            throw new Refusal(fault);
        // Must stand before the session checks, or nobody could log in without already having a
        // session.
        if (_rules.IsOpenToStrangers(endpoint))
            return;
        if (session is null)
            throw Refusal.AtTheDoor(ApiStatus.Authorization, "The session is over.");
        if (isLeft)
            throw Refusal.Final(RvbExceptionCode.MULTIPLE_ACTIVATION_CODE, "The player has gone on with another device.");
    }

    /// <summary>
    /// Only a status other than Error marks a refusal, which is then forgotten and may be tried
    /// again under the same id. Errors from rules and crashes are remembered, and a repeated call
    /// gets the same error back.
    /// </summary>
    private Reply Refuse(HttpRequest request, ApiErrorModel error) =>
        _mail.Pack(request, Write(new ApiErrorBaseModel(), error.status, error)) with { IsRefusal = error.status != ApiStatus.Error };

    private static ApiErrorModel Crash(HttpRequest request, Exception e)
    {
        Log.Error($"The server failed at {request.Method} {request.Path}.", e);
        return new()
        {
            status = ApiStatus.Error,
            severity = "ERROR",
            code = SafeFile.IsDiskFull(e) ? RvbExceptionCode.InsufficientStorageException : SafeFile.IsOutOfReach(e) ? RvbExceptionCode.DataFolderException : RvbExceptionCode.ApiException,
            message = "The server failed.",
            debug = new() { endpoint = request.Path.Value! },
        };
    }

    /// <param name="changes">What the call has changed of the player's holdings.</param>
    private byte[] Write<TErrors>(Envelope<TErrors> answer, string status, TErrors errors, Dictionary<(ItemType Type, int Id), int>? changes = null) where TErrors : class
    {
        // Taken once, so that both time fields and the maintenance notice agree.
        var now = Now;
        (answer.status, answer.errors, answer.versions) = (status, errors, _versions ??= ReadVersions());
        (answer.timestamp, answer.server_time) = (ClubTime.ToUnixSeconds(now), ApiJson.Date(now));
        // Holdings whose change comes to 0 are left out: changes of +50 and 0 give one item.
        answer.common = new()
        {
            now = answer.server_time,
            recent_maintenance = Maintenance?.Announce(now) ?? new(),
            kpi_items = [.. (changes ?? []).Where(change => change.Value != 0)
                .Select(change => new KpiItems { item_type = (int)change.Key.Type, item_id = change.Key.Id, change_num = change.Value })],
        };
        return ApiJson.Write(answer);
    }

    /// <summary>
    /// Worked out at the first answer after the day changes, then kept, because it hashes whole
    /// files.
    /// </summary>
    private Versions ReadVersions() => new()
    {
        server = "1",
        resource = VersionOf(ApiJson.Write(Content.MasterListOn(_day))),
        zeph_android_app_version = $"{GameVersion.Current}",
        zeph_android_asset_version = VersionOf(Content.Catalog),
        zeph_raw_version = VersionOf(Encoding.UTF8.GetBytes(Content.RawInfo)),
    };

    /// <summary>
    /// Equal bytes give an equal version of 32 hex digits, so a version changes when its content
    /// does.
    /// </summary>
    private static string VersionOf(byte[] content) => Convert.ToHexStringLower(MD5.HashData(content));
}
