using System.Collections;
using System.Security.Cryptography;
using System.Text;
using Clubroom.Client.Analytics;
using Clubroom.Client.Platform;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Ciphers;
using Kpi;

namespace Clubroom.Client.Net;

/// <summary>Names a player to the server, and enciphers what both tell each other.</summary>
public sealed record Session(string Id, string Key);

/// <summary>
/// Carries one call over the network. If the network fails it sends the call again, under the same id, so that the
/// server does it only once.
/// </summary>
public sealed class ApiConnection
{
    private const int MaxSends = 4;
    private const float SecondsBetweenSends = 0.5f;
    private const string EngineVersion = "2020";

    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(50);
    private static readonly string[] PassingErrors =
        [WebRequest.TimedOut, WebRequest.HostUnknown, WebRequest.HostUnreachable, WebRequest.AnswerBroken, WebRequest.InsecureHost];

    private static readonly List<ApiConnection> Open = [];

    private readonly DataCipher _cipher;

    public ApiConnection(Session? session, DataCipher cipher)
    {
        (Session, _cipher) = (session, cipher);
        SessionId = session?.Id;
        Open.Add(this);
    }

    /// <summary>How many calls are under way; loading indicators wait for none.</summary>
    public static int GetOpenCount => Open.Count;

    /// <summary>The session of the latest call, for web pages of the game.</summary>
    public static string? SessionId { get; private set; }

    public static string GetDeviceHeaderValue => ApiDefine.VRQ_DEVICE_ANDROID;

    /// <summary>The session in which the call is made, and its answer enciphered, whatever happens meanwhile.</summary>
    public Session? Session { get; }

    /// <param name="onDone">Gets the request with its answer or its last failure, and must read it before it returns.</param>
    public IEnumerator SendRoutine(string baseUrl, RequestParameterBase call, Action<WebRequest> onDone)
    {
        try
        {
            var id = Guid.NewGuid().ToString("N");
            for (var sends = 1; ; sends++)
            {
                KpiEvents.Trace("api_start", () => new MultipleApiRequest { x_vrq_request_id = id, api_path = call.RequestPath });
                using var request = BuildRequest(baseUrl, call, id);
                DebugTimer.Start($"ApiManager._Connect: {call.GetType().Name}");
                yield return request.Send();
                DebugTimer.End($"ApiManager._Connect: {call.GetType().Name}");
                if (ApiWatch.WaitTime > 0)
                    yield return Wait.RealSeconds(ApiWatch.WaitTime);

                if (request.IsNetworkError)
                    Report(request, call);
                if (sends == MaxSends || !request.IsNetworkError || !PassingErrors.Contains(request.Error))
                {
                    onDone(request);
                    yield break;
                }
                Log.Warning($"Apiのリトライを行います。{request.Url}");
                KpiEvents.Trace("api_retry", () => new MultipleApiRequest { x_vrq_request_id = id, api_path = call.RequestPath });
                yield return Wait.RealSeconds(SecondsBetweenSends);
            }
        }
        finally
        {
            // Also after an exception: loading screens wait until no call is open.
            Close();
        }
    }

    /// <summary>Has a call fail without the server, after as long as an answer would take.</summary>
    public IEnumerator RefuseRoutine(Action onDone)
    {
        try
        {
            yield return Wait.RealSeconds(ApiWatch.WaitTime);
            onDone();
        }
        finally
        {
            Close();
        }
    }

    internal WebRequest BuildRequest(string baseUrl, RequestParameterBase call, string id)
    {
        var request = new WebRequest(baseUrl + call.RequestPath, call.RequestType.ToString().ToUpperInvariant()) { Timeout = Timeout };
        if (Session is { } session)
        {
            request.AddHeader(ApiDefine.COOKIE, $"{ApiDefine.VRQ_SESSION}={session.Id}");
            request.AddHeader(ApiDefine.X_VRQ_SESSION, session.Id);
            request.AddHeader(ApiDefine.X_VRQ_SESSION_NAME, ApiDefine.VRQ_SESSION);
        }
        request.AddHeader(ApiDefine.X_VRQ_REQUEST_ID, id);
        request.AddHeader(ApiDefine.ENGINE_VERSION, EngineVersion);
        request.AddHeader(ApiDefine.X_VRQ_DEVICE, GetDeviceHeaderValue);
        request.AddHeader("User-Agent", "Android");
        if (!ProjectSetting.GetIsApiEncrypt)
            request.AddHeader(ApiDefine.X_VRQ_NO_ENCRYPT, "True");
        AddVersions(request);
        AddBody(request, call);
        return request;
    }

    private static void AddVersions(WebRequest request)
    {
        void Add(string header, string? version)
        {
            if (!string.IsNullOrEmpty(version))
                request.AddHeader(header, Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(version))));
        }

        var versions = ServerVersions.Get();
        Add(ApiDefine.X_VRQ_APP_VERSION, versions?.zeph_android_app_version);
        Add(ApiDefine.X_VRQ_ASSET_VERSION, versions?.zeph_android_asset_version);
        Add(ApiDefine.X_VRQ_RAW_VERSION, versions?.zeph_raw_version);
        Add(ApiDefine.X_VRQ_MASTER_VERSION, versions?.resource);
    }

    private void AddBody(WebRequest request, RequestParameterBase call)
    {
        var isPacked = call.RequestBody is not null && Session is not null && ProjectSetting.GetIsApiEncrypt;
        request.AddHeader(ApiDefine.CONTENT_TYPE, isPacked ? ApiDefine.APPLICATION_OCTET_STREAM : ApiDefine.APPLICATION_JSON);
        if (call.RequestData is { } fields)
            request.Body = Encoding.UTF8.GetBytes(string.Join('&', fields.Select(f => $"{Uri.EscapeDataString(f.Key)}={Uri.EscapeDataString(f.Value)}")));
        else if (call.RequestBody is { } body)
            request.Body = isPacked ? _cipher.Encrypt(GzipCodec.Compress(ApiJson.Write(body)), keyBase: Session!.Key) : ApiJson.Write(body);
    }

    /// <summary>The call stops counting as open with the next frame, when its answer is shown.</summary>
    private void Close()
    {
        IEnumerator CloseLater()
        {
            yield return null;
            Open.Remove(this);
        }
        Routines.Start(CloseLater());
    }

    private static void Report(WebRequest request, RequestParameterBase call)
    {
        var error = request.Error!;
        FirebaseManager.SendCustomCrashReportLog($"ネットワークエラー : request.error : {error}");
        if (FirebaseManager.IsInited)
        {
            KpiEvents.Send("network_error", () => new NetworkError
            {
                url = request.Url,
                method_type = call.RequestType.ToString(),
                response_type = call.ResponseType.FullName!,
                error = error[..Math.Min(error.Length, 100)],
                time_stamp = KpiEvents.TimeStamp,
            });
        }
    }
}
