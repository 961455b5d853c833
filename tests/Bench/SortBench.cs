/*
 * Times SortFilterUtil.Exec on a thousand made-up cards. Run puts its own Tables in place of the
 * master tables, builds cards from the ids found there, and reports the median of 200 runs for
 * each of two settings: one by rarity that lets all rarities through, one by total power that
 * filters for two of them.
 */
using System.Diagnostics;
using Clubroom.Client.Ui.Sorting;
using Clubroom.Desktop;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Content;
using MasterModel;
using static Define.SortFilter;

namespace Clubroom.Bench;

/// <summary>Times sorting and filtering of a thousand cards with the game's own master tables.</summary>
internal static class SortBench
{
    public static void Run()
    {
        // Has to come before the first GetTable, which reads through it.
        MasterUtil.Tables = new Tables();
        var ids = MasterUtil.GetTable<MstCards>().Select(card => card.id).ToArray();
        // Ids start again from the first when there are fewer than a thousand. As 7 and 1000 share
        // no factor, each RhythmParam from 0 to 999 occurs once, out of order: card 142 gets 994
        // and card 143 gets 1.
        var cards = Enumerable.Range(0, 1000)
            .Select(i => new CardDetail { MstCardId = ids[i % ids.Length], CurrentCardLevel = i % 60, MaxCardLevel = 60, RhythmParam = i * 7 % 1000 }).ToArray();
        foreach (var (sortType, filter) in new[] { (SortTypes.Rarity, FilterRarity.All), (SortTypes.TotalPower, FilterRarity.SR | FilterRarity.SSR) })
        {
            var data = new SortFilterData { SortType = sortType, Order = Order.Descending, FilterRarity = filter };
            // Nothing runs yet: the measurements are made when Order goes through them below.
            var times = Enumerable.Range(0, 200).Select(_ =>
            {
                var start = Stopwatch.GetTimestamp();
                SortFilterUtil.Exec(data, cards, includeSpEffect: true);
                return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            });
            Report.Add($"1,000 cards are sorted by {sortType}", times.Order().ElementAt(100), "ms");
        }
    }

    private sealed class Tables : IMasterTables
    {
        private static readonly string Folder = Path.Combine(Game.FindContent(), "tables");
        private readonly Dictionary<Type, Array> _tables = [];

        public T[] GetTable<T>() where T : class
        {
            // A table is read from the CSV file named after its type on first use and kept, so
            // reading burdens at most the first runs and not the median.
            if (!_tables.TryGetValue(typeof(T), out var table))
                _tables[typeof(T)] = table = MasterTable.Read<T>(Table.Read(Path.Combine(Folder, typeof(T).Name + ".csv")).ToBytes(typeof(T)));
            return (T[])table;
        }
    }
}
