using System.Globalization;
using System.Text;
using System.Text.Json;
using static Define.SortFilter;

namespace Clubroom.Client.Ui.Sorting;

/// <summary>Remembers how the player sorts and filters each list, and applies it. Lists that are given stay as they are.</summary>
public static partial class SortFilterUtil
{
    /// <summary>The player's last choice for a list, or how it begins.</summary>
    public static SortFilterData LoadSortFilterData(ContentKeys contentKey)
    {
        var stored = new LocalDataInterface().Load(SortFilterDefine.Get(contentKey).LocalDataKey, (string?)null);
        if (string.IsNullOrEmpty(stored))
            return new(contentKey);
        try
        {
            return ApiJson.Read<SortFilterData>(Encoding.UTF8.GetBytes(stored)) ?? new(contentKey);
        }
        catch (JsonException exception)
        {
            Log.Warning($"The stored sorting of {contentKey} is damaged: {exception.Message}");
            return new(contentKey);
        }
    }

    public static void SaveSortFilterData(ContentKeys contentKey, SortFilterData data) =>
        new LocalDataInterface().Save(SortFilterDefine.Get(contentKey).LocalDataKey, Encoding.UTF8.GetString(ApiJson.Write(data)));

    /// <summary>Forgets the player's choice for a list.</summary>
    public static void InitSortFilterData(ContentKeys contentKey) => SaveSortFilterData(contentKey, new(contentKey));

    /// <summary>Whether a group of filters lets a value pass: none of its values is chosen, or this one is.</summary>
    private static bool Passes(Enum filter, int value)
    {
        var chosen = Convert.ToInt32(filter, CultureInfo.InvariantCulture);
        return chosen == 0 || (chosen & value) != 0;
    }

    private static bool Passes(List<int> chosen, int id) => chosen.Count == 0 || chosen.Contains(id);

    /// <summary>The filter value of something numbered from 1; what stands outside of the numbers passes any filter.</summary>
    private static int ValueOf(int number, int count) => number >= 1 && number <= count ? 1 << (number - 1) : ~0;

    private static T[] InOrder<T>(IEnumerable<T> sorted, bool isReversed) => isReversed ? [.. sorted.Reverse()] : [.. sorted];

    /// <summary>The records of a table by their id; of several with the same, the first.</summary>
    private static Dictionary<int, T> ById<T>(Func<T, int> id) where T : class
    {
        var records = new Dictionary<int, T>();
        foreach (var record in MasterUtil.GetTable<T>())
            records.TryAdd(id(record), record);
        return records;
    }
}
