/*
 * Filters and sorts owned cards, gacha cards and card stories. Each Exec has FindCards join its
 * entries with their master data, filters them, picks a key by SortType and returns the original
 * entries in the order of that key. Choose holds the filters that owned and gacha cards share,
 * while stories test only rarity and character. A SortType without a key leaves the filtered
 * entries in the list's order and ignores Order.
 */
using Clubroom.Client.Screens.Cards;
using static Define.Card;
using static Define.SortFilter;

namespace Clubroom.Client.Ui.Sorting;

// Lists of cards, and of stories that belong to cards.
public static partial class SortFilterUtil
{
    /// <summary>Cards that the player owns.</summary>
    /// <param name="includeSpEffect">Whether what a running event adds counts.</param>
    public static CardDetail[] Exec(SortFilterData data, CardDetail[] list, bool includeSpEffect)
    {
        // The sort below runs downwards, so InOrder's flag is true when the player wants the
        // opposite, Ascending. Equal keys are settled by higher rarity, then element, start and
        // id.
        var cards = Choose(data, FindCards(list, card => card));
        return KeyOfOwned(data.SortType, includeSpEffect) is not { } key
            ? [.. cards.Select(card => card.Source)]
            : InOrder(cards.OrderByDescending(key).ThenByDescending(c => c.Master.rarity).ThenBy(c => c.Master.element).ThenBy(c => c.StartAt)
                .ThenBy(c => c.Master.id).Select(c => c.Source), data.Order == Order.Ascending);
    }

    /// <summary>Cards that a gacha offers.</summary>
    public static CardIntroductionThumModel[] Exec(SortFilterData data, CardIntroductionThumModel[] list)
    {
        var cards = Choose(data, FindCards(list, card => card.CardDetail));
        // Dates become ticks so that each key is a long and one delegate type fits them all.
        Func<Card<CardIntroductionThumModel>, long>? key = data.SortType switch
        {
            SortTypes.Rarity => c => c.Master.rarity,
            SortTypes.Member => c => c.Master.mstCharacterId,
            SortTypes.ReleaseAt => c => c.StartAt.Ticks,
            _ => null,
        };
        // Sorts upwards, unlike the owned cards, so here the flag is true for Descending.
        return key is null
            ? [.. cards.Select(card => card.Source)]
            : InOrder(cards.OrderBy(key).ThenByDescending(c => c.Master.rarity).ThenBy(c => c.Master.element).ThenBy(c => c.StartAt)
                .ThenBy(c => c.Master.id).Select(c => c.Source), data.Order == Order.Descending);
    }

    /// <summary>The stories of cards.</summary>
    public static CardStoryData[] Exec(SortFilterData data, CardStoryData[] list)
    {
        // A story brings only its card's id, so the CardDetail made here has no real level or
        // steps. That is why only filters that read the master are tested, and Choose isn't used.
        var stories = FindCards(list, story => new() { MstCardId = story.MstCardId })
            .Where(c => Passes(data.FilterRarity, ValueOf(c.Master.rarity, 4)) && Passes(data.FilterCharacterIds, c.Master.mstCharacterId)).ToList();
        Func<Card<CardStoryData>, long>? key = data.SortType switch
        {
            SortTypes.Rarity => c => c.Master.rarity,
            SortTypes.Member => c => c.Master.mstCharacterId,
            SortTypes.ReleaseStory => c => c.Source.CurrentStoryNum,
            _ => null,
        };
        // Ties go to the earlier start, then to the lower id; rarity plays no part in them here.
        return key is null
            ? [.. stories.Select(story => story.Source)]
            : InOrder(stories.OrderBy(key).ThenBy(c => c.StartAt).ThenBy(c => c.Master.id).Select(c => c.Source), data.Order == Order.Descending);
    }

    /// <summary>Looks up what the masters say of each entry's card; entries whose card or character they don't know are left out.</summary>
    private static IEnumerable<Card<T>> FindCards<T>(T[] list, Func<T, CardDetail> cardOf)
    {
        // As an iterator, this runs only while the result is enumerated, and again on each further
        // pass, error logs included. Callers therefore put the filtered result into a list.
        var masters = ById<MstCards>(card => card.id);
        var characters = ById<MstCharacters>(character => character.id);
        foreach (var entry in list)
        {
            var card = cardOf(entry);
            if (!masters.TryGetValue(card.MstCardId, out var master))
                Log.Error($"カードマスタが取得できませんでした。 --> {card.MstCardId}");
            else if (!characters.ContainsKey(master.mstCharacterId))
                Log.Error($"キャラクターマスタが取得できませんでした。 --> {master.mstCharacterId}");
            else
                yield return new(entry, card, master, Util.Date.Read(master.startAt));
        }
    }

    private static List<Card<T>> Choose<T>(SortFilterData data, IEnumerable<Card<T>> cards)
    {
        // Counts the rows of each record type once for the whole list, not once per card.
        var steps = MasterUtil.GetTable<MstCardEnhanceSkillAssets>().CountBy(step => step.recordType).ToDictionary();

        // With 5 rows for a type, 5 released steps count as AllRelease and 4 as NotAllRelease. A
        // type without rows counts as 0, so even step 0 is complete. The result is also tested
        // against FilterRecordEX, which relies on both enums using the same numbers.
        int Record(int recordType, int released) => released >= steps.GetValueOrDefault(recordType) ? (int)FilterRecord.AllRelease : (int)FilterRecord.NotAllRelease;

        // A card must pass each group. Its level counts as Max from MaxCardLevel upwards, while
        // OverLimit must equal OVER_LIMIT_MAX_COUNT exactly.
        bool IsChosen(CardDetail card, MstCards master) =>
            Passes(data.FilterSpecialEffect, EffectOf(card))
            && Passes(data.FilterRarity, ValueOf(master.rarity, 4))
            && Passes(data.FilterCardLevel, card.CurrentCardLevel < card.MaxCardLevel ? (int)FilterCardLevel.NotMax : (int)FilterCardLevel.Max)
            && Passes(data.FilterRecord, Record(master.recordType, card.SkillStep))
            && Passes(data.FilterRecordEX, Record(master.recordExType, card.SkillStepEx))
            && Passes(data.FilterOverLimit, card.OverLimit == OVER_LIMIT_MAX_COUNT ? (int)FilterOverLimit.Max : (int)FilterOverLimit.NotMax)
            && Passes(data.FilterAttribute, ValueOf(master.element, 3))
            && Passes(data.FilterCharacterIds, master.mstCharacterId);

        return [.. cards.Where(card => IsChosen(card.Detail, card.Master))];
    }

    /// <summary>Cards without an effect pass only where nobody asks for one.</summary>
    private static int EffectOf(CardDetail card) => (SpecialEffectType)card.SpecialEffectType switch
    {
        SpecialEffectType.High => (int)SpecialEffect.High,
        SpecialEffectType.Weak => (int)SpecialEffect.Low,
        SpecialEffectType.Distribute => (int)SpecialEffect.Distribute,
        _ => 0,
    };

    /// <summary>
    /// Null means that owned cards have no key for this sort, as with Id or ReleaseAt. withEffect
    /// matters only to the total and the three parameters. LINQ computes a key once per card before
    /// it compares, so the event parameters aren't worked out again at each comparison.
    /// </summary>
    private static Func<Card<CardDetail>, long>? KeyOfOwned(SortTypes sortType, bool withEffect) => sortType switch
    {
        SortTypes.Rarity => c => c.Master.rarity,
        SortTypes.CardLevel => c => c.Detail.CurrentCardLevel,
        SortTypes.Acquisition => c => c.Detail.CreatedAt.Ticks,
        SortTypes.Member => c => c.Master.mstCharacterId,
        SortTypes.TotalPower => c => Util.Event.GetCardParameter(c.Detail).GetTotal(withEffect),
        SortTypes.Rhythm => c => Util.Event.GetCardParameter(c.Detail).GetRhythmTotal(withEffect),
        SortTypes.Melody => c => Util.Event.GetCardParameter(c.Detail).GetMelodyTotal(withEffect),
        SortTypes.Harmony => c => Util.Event.GetCardParameter(c.Detail).GetHarmonyTotal(withEffect),
        SortTypes.RecordProgress => c => c.Detail.SkillStep,
        SortTypes.RecordEXProgress => c => c.Detail.SkillStepEx,
        SortTypes.OverLimit => c => c.Detail.OverLimit,
        SortTypes.SkillLevel => c => c.Detail.SkillLevel,
        _ => null,
    };

    /// <summary>An entry of a list with its card.</summary>
    private sealed record Card<T>(T Source, CardDetail Detail, MstCards Master, DateTime StartAt);
}
