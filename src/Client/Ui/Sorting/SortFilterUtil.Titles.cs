using static Define.SortFilter;

namespace Clubroom.Client.Ui.Sorting;

// The titles that players earn: of their own, of characters and of cards.
public static partial class SortFilterUtil
{
    /// <summary>Stands for the character of titles that belong to none, so that they come last.</summary>
    private const int NoCharacter = 999;

    public static UserAchievement[] Exec(SortFilterData data, UserAchievement[] list)
    {
        // One time for all: it must not tell titles apart that are equal otherwise.
        var titles = FindTitles(list, Util.Date.FixedTime).Where(title => Passes(data, title)).ToList();
        Func<Title, long>? key = data.SortType switch
        {
            SortTypes.Acquisition => t => t.Source.CreatedAt.Ticks,
            SortTypes.Member => t => t.CharacterId ?? 0,
            SortTypes.Id => t => t.Source.ItemType,
            _ => null,
        };
        return key is null
            ? [.. titles.Select(title => title.Source)]
            : InOrder(titles.OrderBy(key).ThenBy(t => t.StartAt).ThenBy(t => t.CardStartAt).ThenBy(t => t.Source.ItemId).Select(t => t.Source),
                data.Order == Order.Descending);
    }

    private static bool Passes(SortFilterData data, Title title) =>
        Passes(data.FilterPlace, ValueOf(title.GettingFrom, 2))
        && (title.CharacterId is null || Passes(data.FilterCharacterIds, title.CharacterId.Value))
        && Passes(data.FilterAchieveType, title.Source.ItemType == (int)ItemType.CardAchieve ? (int)FilterAchieveType.Card : (int)FilterAchieveType.Other)
        && Passes(data.FilterAchieveHaveState, title.Source.IsHaving ? (int)FilterAchieveHaveState.Have : (int)FilterAchieveHaveState.NotHave);

    /// <summary>Looks up what the masters say of each title; those that they don't know are left out.</summary>
    private static IEnumerable<Title> FindTitles(UserAchievement[] list, DateTime now)
    {
        var masters = ReadTitles();
        var cards = ById<MstCards>(card => card.id);
        foreach (var entry in list)
        {
            var type = (ItemType)entry.ItemType;
            var card = type == ItemType.CardAchieve ? cards.GetValueOrDefault(entry.OptionId) : null;
            if (type is not (ItemType.DefaultAchieve or ItemType.CharaAchieve or ItemType.CardAchieve))
                yield return new(entry, 0, null, now, now);
            else if (!masters.TryGetValue((type, entry.ItemId), out var master))
                Log.Error($"称号マスタが取得できませんでした。 --> {type} {entry.ItemId}");
            else if (type == ItemType.CardAchieve && card is null)
                Log.Error($"カードマスタが取得できませんでした。 --> {entry.OptionId}");
            else
                yield return new(entry, master.GettingFrom, card?.mstCharacterId ?? (type == ItemType.CharaAchieve ? entry.OptionId : NoCharacter),
                    Util.Date.Read(master.StartAt), card is null ? now : Util.Date.Read(card.startAt));
        }
    }

    private static Dictionary<(ItemType Type, int Id), (int GettingFrom, string? StartAt)> ReadTitles()
    {
        var titles = new Dictionary<(ItemType, int), (int, string?)>();
        foreach (var title in MasterUtil.GetTable<MstUserAchievementNormals>())
            titles.TryAdd((ItemType.DefaultAchieve, title.id), (title.gettingFrom, title.startAt));
        foreach (var title in MasterUtil.GetTable<MstUserAchievementCharacters>())
            titles.TryAdd((ItemType.CharaAchieve, title.id), (title.gettingFrom, title.startAt));
        foreach (var title in MasterUtil.GetTable<MstUserAchievementCards>())
            titles.TryAdd((ItemType.CardAchieve, title.id), (title.gettingFrom, title.startAt));
        return titles;
    }

    /// <param name="CharacterId">None: the title is of an unknown kind, which no character filter concerns.</param>
    private sealed record Title(UserAchievement Source, int GettingFrom, int? CharacterId, DateTime StartAt, DateTime CardStartAt);
}
