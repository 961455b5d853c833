using System.Globalization;
using System.Reflection;

namespace Clubroom.Client.Platform;

/// <summary>
/// Where the game reports what players do and what goes wrong, and what the server pushes news to. On the desktop no
/// such service exists: events go to whoever subscribes, crash reports to the log, and the push token is always the same.
/// </summary>
public static class FirebaseManager
{
    private const string NoPushToken = "desktop";

    private static ControllerBase? _host;
    private static string _registeredToken = "";

    /// <summary>An event's name and its parameters in order: whole numbers, texts or nothing.</summary>
    public static event Action<string, IReadOnlyList<KeyValuePair<string, object?>>>? EventSent;

    /// <summary>The push token that the server knows.</summary>
    public static string Token => _registeredToken;

    public static bool IsInited => _host is not null;

    /// <param name="host">The scene's main host, which speaks to the server from now on.</param>
    public static void Init(ControllerBase host) => _host = host;

    /// <summary>Tells the server the push token, unless it knows it.</summary>
    public static void Regist(Action callback)
    {
        if (_registeredToken == NoPushToken)
        {
            callback();
            return;
        }
        _host!.Api(new PushRegistPost().Body(new() { endpoint = NoPushToken }), (_, _) =>
        {
            _registeredToken = NoPushToken;
            callback();
        }, onError: null);
    }

    public static void SetCrashlyticsUserId(string userId) => Log.Info($"The player is {userId}.");

    public static void SendCustomCrashReport(string name) => Log.Info($"[Crash report] {name}");

    /// <summary>Adds a line to what a crash report would tell.</summary>
    public static void SendCustomCrashReportLog(string text) => Log.Info(text);

    /// <summary>The trace of a call.</summary>
    public static void SendLogEvent(string name, object record) => TrySendAnalyticsData($"trace_{name}", record);

    /// <summary>Sends a record's fields, its own before those of its base.</summary>
    /// <exception cref="NotSupportedException">There are no fields, or one is neither a whole number nor a text. Nothing is sent.</exception>
    public static void TrySendAnalyticsData(string name, object record)
    {
        var parameters = FieldsOf(record.GetType()).Select(f => KeyValuePair.Create(f.Name, ToParameter(f.GetValue(record)))).ToArray();
        if (parameters.Length == 0)
            throw new NotSupportedException($"{record.GetType().Name} has no fields to send.");
        EventSent?.Invoke(name, parameters);
    }

    private static IEnumerable<FieldInfo> FieldsOf(Type? type) =>
        type is null ? [] : type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly).Concat(FieldsOf(type.BaseType));

    /// <summary>Numbers that are kept as text are sent as numbers, enumerations by name.</summary>
    private static object? ToParameter(object? value) => value switch
    {
        null => null,
        short or int or long or string or Enum =>
            long.TryParse(Convert.ToString(value, CultureInfo.InvariantCulture), CultureInfo.InvariantCulture, out var number) ? number : value.ToString(),
        _ => throw new NotSupportedException("KPIでは使用することができない型です"),
    };
}

/// <summary>The id by which advertisers know a device; a desktop has none.</summary>
public static class KpiDeviceIdManager
{
    public static void GetKpiDeviceId(Action<string> callback) => callback("");
}
