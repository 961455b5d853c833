using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Clubroom.Engine.Files;

namespace Clubroom.Client.Net;

/// <summary>How developers have calls fail.</summary>
public enum ApiTrouble
{
    None = 0,

    /// <summary>An error that no screen answers.</summary>
    Error = 1,

    /// <summary>A refusal, which the screen may answer itself.</summary>
    Warning = 2,

    Maintenance = 3,
}

/// <summary>
/// Lets developers watch the game's latest calls, hold their answers back and have them fail. Until somebody watches, nothing
/// is kept. What gives access to an account is never shown.
/// </summary>
public static partial class ApiWatch
{
    private const int MaxCalls = 200;
    private const string Hidden = "***";

    private static readonly JsonSerializerOptions Readable = new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    private static readonly List<ApiViewData> _calls = [];

    /// <summary>Something in <see cref="Calls"/> has changed.</summary>
    public static event Action? Changed;

    public static bool IsOn { get; set; }

    /// <summary>New calls are not listed.</summary>
    public static bool IsPaused { get; set; }

    /// <summary>The latest first.</summary>
    public static IReadOnlyList<ApiViewData> Calls => _calls;

    /// <summary>Seconds for which every answer is held back.</summary>
    public static float WaitTime { get; set; }

    /// <summary>
    /// What becomes of the next call to <see cref="TroublePath"/>; all others go their way, or nobody could go on. It doesn't
    /// reach the server, where nothing has happened then.
    /// </summary>
    public static ApiTrouble Trouble { get; set; }

    /// <summary>A part of the path; empty for whatever is called next.</summary>
    public static string TroublePath { get; set; } = "";

    /// <summary>The code of the errors and warnings.</summary>
    public static ulong ErrorCode { get; set; }

    public static void Clear()
    {
        _calls.Clear();
        Changed?.Invoke();
    }

    /// <summary>What the server would answer if it refused this call, should developers want that.</summary>
    internal static ApiErrorBaseModel? FindRefusal(RequestParameterBase call)
    {
        if (Trouble is ApiTrouble.None || !call.RequestPath.Contains(TroublePath, StringComparison.OrdinalIgnoreCase))
            return null;
        var trouble = Trouble;
        Trouble = ApiTrouble.None;
        Changed?.Invoke();
        return trouble is ApiTrouble.Maintenance
            ? new() { status = ApiStatus.Maintenance }
            : new()
            {
                status = ApiStatus.Error,
                errors = new() { code = ErrorCode, message = "開発メニューのエラーです。", severity = trouble is ApiTrouble.Warning ? ApiErrorModel.Warning : "" },
            };
    }

    /// <summary>Lists a call, if somebody watches.</summary>
    internal static ApiViewData? Begin(RequestParameterBase call, string baseUrl)
    {
        if (!IsOn || IsPaused)
            return null;
        var view = new ApiViewData
        {
            MethodType = call.RequestType,
            RequestPath = HideInPath(call.RequestPath),
            RequestFullPath = HideInPath(baseUrl + call.RequestPath),
            RequestDateTime = GameClock.Now.DateTime,
            RequestText = (call.RequestData ?? call.RequestBody) is { } sent ? HideInJson(ApiJson.Write(sent)) : "",
        };
        FindCaller(view);
        _calls.Insert(0, view);
        if (_calls.Count > MaxCalls)
            _calls.RemoveAt(MaxCalls);
        Changed?.Invoke();
        return view;
    }

    /// <summary>Notes what has come back, and after how long.</summary>
    internal static void End(ApiViewData? view, WebRequest web)
    {
        if (view is null)
            return;
        (view.RequestHeaders, view.ResponseHeaders) = (Write(web.Headers), Write(web.AnswerHeaders.Select(header => (header.Key, header.Value))));
        (view.StatusCode, view.ResponseText) = (web.Status, web.Error ?? "");
        End(view, web.Error is null ? ApiViewData.ApiResponseType.Success : ApiViewData.ApiResponseType.HttpError);
    }

    /// <summary>Notes the text of an answer.</summary>
    internal static void Hear(ApiViewData? view, ReadOnlySpan<byte> answer) => view?.ResponseText = HideInJson(answer);

    /// <summary>Notes that the call was refused.</summary>
    internal static void Refuse(ApiViewData? view, string status)
    {
        if (view is null)
            return;
        if (view.ResponseText == "")
            view.ResponseText = status;
        End(view, ApiViewData.ApiResponseType.Error);
    }

    private static void End(ApiViewData view, ApiViewData.ApiResponseType type)
    {
        view.ResponseType = type;
        view.RequestTime = (float)(GameClock.Now.DateTime - view.RequestDateTime).TotalSeconds;
        Changed?.Invoke();
    }

    /// <summary>JSON to read, without what gives access to an account; of anything else, just the size.</summary>
    internal static string HideInJson(ReadOnlySpan<byte> json)
    {
        try
        {
            var reader = new Utf8JsonReader(json);
            var node = JsonNode.Parse(ref reader);
            Hide(node);
            return node?.ToJsonString(Readable) ?? "";
        }
        catch (JsonException)
        {
            return $"{json.Length} bytes";
        }
    }

    private static void Hide(JsonNode? node)
    {
        if (node is JsonArray list)
        {
            foreach (var item in list)
                Hide(item);
        }
        else if (node is JsonObject record)
        {
            foreach (var name in record.Select(field => field.Key).ToArray())
            {
                if (Secret().IsMatch(name))
                    record[name] = Hidden;
                else
                    Hide(record[name]);
            }
        }
    }

    private static string HideInPath(string path) =>
        QueryField().Replace(path, field => Secret().IsMatch(field.Groups["name"].Value) ? $"{field.Groups["name"].Value}={Hidden}" : field.Value);

    private static string Write(IEnumerable<(string Name, string Value)> headers) =>
        string.Join('\n', headers.Select(header => $"{header.Name}: {(Secret().IsMatch(header.Name) ? Hidden : header.Value)}"));

    /// <summary>The nearest method on the way here that isn't plumbing.</summary>
    private static void FindCaller(ApiViewData view)
    {
        foreach (var frame in new StackTrace(fNeedFileInfo: true).GetFrames())
        {
            if (frame.GetMethod() is not { DeclaringType: { } type } method || type.Namespace is nameof(RvAppBase) or "Clubroom.Client.Net" or "Clubroom.Client.Payment" || type.Assembly != typeof(ApiWatch).Assembly)
                continue;
            // A lambda or a routine stands for the method that it is written in.
            var name = WrittenIn().Match(method.Name) is { Success: true } lambda ? lambda : WrittenIn().Match(type.Name);
            while (type.IsDefined(typeof(CompilerGeneratedAttribute), false) && type.DeclaringType is { } outer)
                type = outer;
            (view.ClassName, view.MethodName) = (type.Name, name.Success ? name.Groups["method"].Value : method.Name);
            (view.FilePath, view.FileLineNumber) = (frame.GetFileName() ?? "", frame.GetFileLineNumber());
            return;
        }
    }

    [GeneratedRegex("uuid|password|token|secret|session|cookie|auth_code|(inherit|apple|facebook|twitter|device)_?(user_?)?id$", RegexOptions.IgnoreCase)]
    private static partial Regex Secret();

    [GeneratedRegex("(?<name>[^?&=]+)=[^&]*")]
    private static partial Regex QueryField();

    [GeneratedRegex("^<(?<method>[^>]+)>")]
    private static partial Regex WrittenIn();
}
