using System.Runtime.CompilerServices;

namespace Clubroom.Protocol.Masters;

/// <summary>Looks up master records, in the tables that count for the code that asks.</summary>
public static class MasterUtil
{
    private static readonly AsyncLocal<IMasterTables?> Current = new();

    /// <summary>
    /// The tables of the running flow of control. The client sets them once on its main thread, the server in every
    /// request it answers, a test for itself: all three may run in one process and never see each other's.
    /// </summary>
    public static IMasterTables Tables
    {
        get => Current.Value ?? throw new InvalidOperationException("No master tables are set here.");
        set => Current.Value = value;
    }

    public static T[] GetTable<T>() where T : class => Tables.GetTable<T>();

    /// <summary>The record with this id.</summary>
    /// <exception cref="KeyNotFoundException">There is none.</exception>
    public static T Get<T>(int id) where T : class => Find<T>(id) ?? throw Missing<T>();

    /// <summary>The record with this id, if the table has it.</summary>
    public static T? Find<T>(int id) where T : class => Index<T>.Of(GetTable<T>()).GetValueOrDefault(id);

    /// <summary>The first matching record of the table. By its id, <see cref="Get"/> finds it sooner.</summary>
    /// <exception cref="KeyNotFoundException">There is none.</exception>
    public static T GetFirst<T>(Func<T, bool> condition) where T : class => First(GetTable<T>(), condition);

    /// <summary>The first matching element; of plain numbers 0 when none matches.</summary>
    /// <exception cref="KeyNotFoundException">No record matches.</exception>
    public static T First<T>(IEnumerable<T> records, Func<T, bool> condition) =>
        records.FirstOrDefault(condition) ?? throw Missing<T>();

    private static KeyNotFoundException Missing<T>() => new($"マスタが取得できませんでした ---> {typeof(T).FullName}");

    /// <summary>The records of each table by id, as long as somebody holds the table. Of two with one id the first counts.</summary>
    private static class Index<T> where T : class
    {
        private static readonly Func<T, int> IdOf = typeof(T).GetProperty("id")!.GetMethod!.CreateDelegate<Func<T, int>>();
        private static readonly ConditionalWeakTable<T[], Dictionary<int, T>> Known = [];

        public static Dictionary<int, T> Of(T[] table) => Known.GetValue(table, static rows =>
        {
            var index = new Dictionary<int, T>(rows.Length);
            foreach (var row in rows)
                index.TryAdd(IdOf(row), row);
            return index;
        });
    }
}
