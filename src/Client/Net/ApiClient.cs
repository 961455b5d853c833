using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using Clubroom.Client.Platform;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Ciphers;

namespace Clubroom.Client.Net;

/// <summary>
/// The client of the game server. It logs the device in, sends every screen's calls and reads their answers. When the
/// server no longer knows the session, it logs in again, once, and repeats the calls that were refused.
/// </summary>
public sealed class ApiClient
{
    private readonly DataCipher _cipher;
    private readonly SessionTokenCipher _tokens;

    private Login? _login;

    /// <summary>Calls that wait for the new session; none while there is no login under way.</summary>
    private List<Call>? _waiting;
    private Session? _session;

    public ApiClient(string appKey, string baseUrl)
    {
        Log.Info($"【LOG】:アクセスURL{baseUrl}");
        (BaseUrl, ResourcePath) = (baseUrl, "");
        _cipher = new(appKey);
        _tokens = new(appKey);
    }

    /// <summary>Every call's address is this and its path.</summary>
    public static string BaseUrl { get; internal set; } = "";

    /// <summary>The asset host of the version under store review.</summary>
    public static string ResourcePath { get; internal set; } = "";

    /// <summary>The player's id; empty before the first login.</summary>
    public static string UserId { get; internal set; } = "";

    /// <summary>The id by which the analytics know the device.</summary>
    public string KpiDeviceId { get; internal set; } = "";

    /// <summary>Runs when <see cref="Auth"/> has logged in.</summary>
    public Action? OnLoginComplete { get; set; }

    /// <summary>Logs the device in for this run, in place of any login under way. A failure goes to the error screen.</summary>
    public void Auth(LoadingStage stage) => NewLogin(
        stage,
        () => OnLoginComplete?.Invoke(),
        error => RvbExceptionManager.ThrowException(RvbExceptionCode.ApiException, RvbExceptionMessage.API_ERROR_MESSAGE, error)).Start();

    /// <summary>Sends a call. One of the handlers runs in a later frame; time-outs go to the error screen instead.</summary>
    public void Send<TAnswer>(IRequest<TAnswer> request, Action<TAnswer> onSuccess, Action<ApiErrorModel> onError) =>
        Send(new Call(request.Parameters, answer => onSuccess((TAnswer)answer), error =>
        {
            if (error.code == RvbExceptionCode.TimeOutException)
                RvbExceptionManager.ThrowException(error.code, error.message, error);
            else
                onError(error);
        }));

    /// <summary>Requests that bypass the API exist only where a browser carries them.</summary>
    public static void MakeRequest(RequestParameterBase request, Action<object> callback) => RvbExceptionManager.ThrowException(
        RvbExceptionCode.ApiNativeMakeRequestException, RvbExceptionMessage.API_ERROR_MESSAGE,
        new ApiErrorModel { message = $"{request.RequestPath}: this build has no such requests." });

    internal void Send(Call call)
    {
        if (_waiting is not null && !call.IsLogin)
        {
            _waiting.Add(call);
            return;
        }
        var connection = new ApiConnection(_session, _cipher);
        if (!call.IsLogin && ApiWatch.FindRefusal(call.Request) is { } refusal)
            Routines.Start(connection.RefuseRoutine(() => Take(call, null, refusal)));
        else
            Routines.Start(connection.SendRoutine(BaseUrl, call.Request, answer => Handle(call, connection.Session, answer)));
    }

    private void Handle(Call call, Session? session, WebRequest web)
    {
        Log.Info($"{call.Request.RequestType} {call.Request.RequestPath}: {web.Status}, {web.Data.Length} bytes");
        ApiWatch.End(call.View, web);
        if (web.Error is not null)
        {
            call.OnError(Describe(web));
            return;
        }

        object answer;
        try
        {
            answer = Read(call, TakeSession(web) ?? session, web);
        }
        catch (Exception e) when (e is JsonException or FormatException or CryptographicException or InvalidDataException)
        {
            Log.Error($"responseText json error! {call.Request.RequestPath}: {e.Message}");
            call.OnError(new() { code = RvbExceptionCode.ClientException, message = RvbExceptionMessage.CRITICAL_MESSAGE });
            return;
        }
        Take(call, session, answer);
    }

    private void Take(Call call, Session? session, object answer)
    {
        var status = (answer as ApiErrorBaseModel)?.status;
        if (status is not null)
            ApiWatch.Refuse(call.View, status);
        FlagManager.SetMaintenanceFlag(status == ApiStatus.Maintenance);
        FlagManager.SetHardMaintenanceFlag(status == ApiStatus.HardMaintenance);
        if (answer is not ApiErrorBaseModel refusal)
            call.OnSuccess(answer);
        else if (status == ApiStatus.Authorization && !call.IsRepeated && !call.IsLogin)
            Repeat(call, session);
        else
            call.OnError(refusal.errors ?? new() { status = refusal.status });
    }

    private static ApiErrorModel Describe(WebRequest web)
    {
        var isTimeout = web.Error == WebRequest.TimedOut;
        return new()
        {
            code = isTimeout ? RvbExceptionCode.TimeOutException : RvbExceptionCode.ApiException,
            status = web.Status.ToString(),
            message = isTimeout ? RvbExceptionMessage.TIMEOUT_ERROR_MESSAGE : RvbExceptionMessage.API_ERROR_MESSAGE,
            debug = new() { endpoint = web.Url, input_message = isTimeout ? "Apiリクエストタイムアウト" : $"ApiError: {web.Error}" },
        };
    }

    /// <summary>An answer may begin a new session, in which it is enciphered itself.</summary>
    private Session? TakeSession(WebRequest web) =>
        web.AnswerHeaders.TryGetValue(ApiDefine.X_VRQ_SESSION, out var id) ? _session = new(id, _tokens.Decrypt(id)) : null;

    /// <summary>The answer as the call's record, or an <see cref="ApiErrorBaseModel"/>.</summary>
    private object Read(Call call, Session? session, WebRequest web)
    {
        var type = call.Request.ResponseType;
        var body = Unpack(web, type == typeof(DataMasterdatanameSchema) ? "" : session?.Key ?? "");
        ApiWatch.Hear(call.View, body);
        if (type == typeof(AssetInfoSchema) && !body.StartsWith("{"u8))
            return new AssetInfoSchema { status = ApiStatus.Ok, Catalog = body.ToArray() };

        var envelope = ApiJson.Read<ApiBaseModel>(body) ?? throw new JsonException("The answer is empty.");
        if (DateTime.TryParse(envelope.server_time, CultureInfo.InvariantCulture, out var time))
            Util.Date.SaveServerTime(time);
        return ApiJson.Read(body, envelope.status == ApiStatus.Ok ? type : typeof(ApiErrorBaseModel))!;
    }

    private ReadOnlySpan<byte> Unpack(WebRequest web, string key)
    {
        var mediaType = web.AnswerHeaders.GetValueOrDefault(ApiDefine.CONTENT_TYPE, "").Split(';')[0].Trim();
        if (!mediaType.Equals(ApiDefine.APPLICATION_OCTET_STREAM, StringComparison.OrdinalIgnoreCase))
            return web.Data;

        var kind = new ResponseMetaData(int.TryParse(web.AnswerHeaders.GetValueOrDefault(ApiDefine.X_VRQ_RESPONSE), out var code)
            ? code
            : ResponseMetaData.CompressedJsonAes);
        var body = web.Data;
        if (kind.IsAesEncrypted)
            body = _cipher.Decrypt(body, key) ?? throw new CryptographicException("The answer is enciphered with another key.");
        return kind.IsCompressed ? GzipCodec.Decompress(body) : body.AsSpan().TrimEnd((byte)0);
    }

    /// <summary>Repeats a refused call in a new session, for which it logs in unless another call has done so.</summary>
    private void Repeat(Call call, Session? refused)
    {
        call.IsRepeated = true;
        FirebaseManager.SendCustomCrashReportLog($"The session expired. It will be repeated: {call.Request.RequestPath}");
        if (_waiting is not null || _session != refused)
        {
            Send(call);
            return;
        }

        _waiting = [call];
        _session = null;
        NewLogin(new("Renewal"), () => { }, _ => { }).Renew();
    }

    /// <summary>Takes the place of a login under way. All other calls wait for its end.</summary>
    private Login NewLogin(LoadingStage stage, Action onDone, Action<ApiErrorModel> onError)
    {
        _waiting ??= [];
        _login?.GiveUp();
        return _login = new(this, stage, () =>
        {
            TakeWaiting().ForEach(Send);
            onDone();
        }, error =>
        {
            onError(error);
            TakeWaiting().ForEach(waiting => waiting.OnError(error));
        });
    }

    private List<Call> TakeWaiting()
    {
        var calls = _waiting ?? [];
        _waiting = null;
        return calls;
    }

    /// <summary>A call with those who wait for its answer.</summary>
    internal sealed record Call(RequestParameterBase Request, Action<object> OnSuccess, Action<ApiErrorModel> OnError)
    {
        /// <summary>How developers see the call; none if nobody watches.</summary>
        public ApiViewData? View { get; } = ApiWatch.Begin(Request, BaseUrl);

        /// <summary>Part of a login, which must not wait for one.</summary>
        public bool IsLogin { get; init; }

        /// <summary>Refused once already: a second refusal is final.</summary>
        public bool IsRepeated { get; set; }
    }
}
