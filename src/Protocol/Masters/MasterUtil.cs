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

    /// <summary>The first matching record of the table.</summary>
    /// <exception cref="KeyNotFoundException">There is none.</exception>
    public static T GetFirst<T>(Func<T, bool> condition) where T : class => First(GetTable<T>(), condition);

    /// <summary>The first matching element; of plain numbers 0 when none matches.</summary>
    /// <exception cref="KeyNotFoundException">No record matches.</exception>
    public static T First<T>(IEnumerable<T> records, Func<T, bool> condition) =>
        records.FirstOrDefault(condition)
        ?? throw new KeyNotFoundException($"マスタが取得できませんでした ---> {typeof(T).FullName}");
}
