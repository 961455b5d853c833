using System.Globalization;
using System.Reflection;
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Platform;

/// <summary>
/// Where the game reports what players do and what goes wrong. On the desktop no service listens: events go to whoever
/// subscribes, crash reports to the log.
/// </summary>
public static partial class FirebaseManager
{
    /// <summary>An event's name and its parameters in order: whole numbers, texts or nothing.</summary>
    public static event Action<string, IReadOnlyList<KeyValuePair<string, object?>>>? EventSent;

    public static void SendCustomCrashReport(string name) => Log.Info($"[Crash report] {name}");

    /// <summary>Adds a line to what a crash report would tell.</summary>
    public static void SendCustomCrashReportLog(string text) => Log.Info(text);

    /// <summary>The trace of a call.</summary>
    public static void SendLogEvent(string name, object record) => TrySendAnalyticsData($"trace_{name}", record);

    /// <summary>Sends a record's fields, its own before those of its base.</summary>
    /// <exception cref="NotSupportedException">A field is neither a whole number nor a text. Nothing is sent.</exception>
    public static void TrySendAnalyticsData(string name, object record)
    {
        var parameters = FieldsOf(record.GetType()).Select(f => KeyValuePair.Create(f.Name, Parameter(f, record))).ToArray();
        EventSent?.Invoke(name, parameters);
    }

    private static IEnumerable<FieldInfo> FieldsOf(Type? type) =>
        type is null ? [] : type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly).Concat(FieldsOf(type.BaseType));

    private static object? Parameter(FieldInfo field, object record)
    {
        var value = field.GetValue(record);
        if (value is not (null or short or int or long or string or Enum))
            throw new NotSupportedException("KPIでは使用することができない型です");
        var text = Convert.ToString(value, CultureInfo.InvariantCulture);
        return long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : value is null ? null : text;
    }
}
