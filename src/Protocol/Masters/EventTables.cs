/*
 * Serves lookups that differ between the main story and events: Choose runs one of two functions
 * by event type, and Find and Select fetch rows from MasterUtil's tables.
 */
using static Define.Event;

namespace Clubroom.Protocol.Masters;

/// <summary>Chooses between the tables of the main story and those of events, for the records that join both.</summary>
internal static class EventTables
{
    /// <summary>
    /// Both lookups come as functions so that just the chosen one runs; the other could throw for
    /// want of a row.
    /// </summary>
    public static T Choose<T>(EventTypes eventType, Func<T> mainStory, Func<T> events, string kind) => eventType switch
    {
        EventTypes.None => mainStory(),
        EventTypes.RaidEvent or EventTypes.TicketEvent or EventTypes.AnniversaryEvent or EventTypes.RevivalTicketEvent =>
            events(),
        _ => throw Unknown(kind, eventType),
    };

    public static T Find<T>(int id, string message) where T : class => MasterUtil.Find<T>(id) ?? throw new KeyNotFoundException(message);

    /// <summary>
    /// When several rows fit, the first in table order wins.
    /// </summary>
    public static T Find<T>(Func<T, bool> condition, string message) where T : class =>
        MasterUtil.GetTable<T>().FirstOrDefault(condition) ?? throw new KeyNotFoundException(message);

    /// <summary>
    /// No match gives an empty array, where Find throws.
    /// </summary>
    public static TView[] Select<T, TView>(Func<T, bool> condition, Func<T, TView> view) where T : class =>
        [.. MasterUtil.GetTable<T>().Where(condition).Select(view)];

    /// <summary>
    /// Returns the exception so that Choose can throw it inside a switch expression.
    /// </summary>
    public static ArgumentException Unknown(string kind, EventTypes eventType) =>
        new($"{kind}が不正です -->  {(int)eventType}");
}
