/*
 * Holds what a player has chosen for one list, and the fixed table of what each list offers.
 * SortFilterData keeps the sort, the order and a set of bits for each filter group; its indexer
 * finds the group's field by the type of the enum value, through a map built once by reflection.
 * SortFilterDefine.Get looks a list up by its ContentKeys, and the constructor that takes a key
 * uses it for the starting sort and order. Filters start empty, so a new choice leaves nothing
 * out.
 */
using System.Globalization;
using System.Reflection;
using static Define.SortFilter;

namespace Clubroom.Client.Ui.Sorting;

/// <summary>How the player sorts and filters one list. Stored as JSON with exactly these members.</summary>
public sealed class SortFilterData
{
    /// <summary>The members that hold a group of filters, by the type of its values.</summary>
    private static readonly Dictionary<Type, FieldInfo> Groups = typeof(SortFilterData).GetFields()
        .Where(field => field.Name.StartsWith("Filter", StringComparison.Ordinal) && field.FieldType.IsEnum).ToDictionary(field => field.FieldType);

    /// <summary>
    /// Order and SortType stay out of Groups because their names don't start with "Filter", so they
    /// never count as a filter.
    /// </summary>
    public Order Order;
    public SortTypes SortType;
    /// <summary>
    /// An enum field whose name starts with "Filter" becomes a group. No two may share an enum
    /// type: the type is the key, and a duplicate would make ToDictionary throw when the class is
    /// first used. The fields must also stay public, since GetFields() returns only public ones.
    /// </summary>
    public SpecialEffect FilterSpecialEffect;
    public FilterRarity FilterRarity;
    public FilterCardLevel FilterCardLevel;
    public FilterRecord FilterRecord;
    public FilterRecordEX FilterRecordEX;
    public FilterOverLimit FilterOverLimit;
    public FilterAttribute FilterAttribute;
    public FilterCategory FilterCategory;
    /// <summary>
    /// Found by its type, FilterGetPlace, like the other groups. Its name matters only for the
    /// "Filter" prefix and for the stored JSON.
    /// </summary>
    public FilterGetPlace FilterPlace;
    public FilterAchieveType FilterAchieveType;
    public FilterAchieveHaveState FilterAchieveHaveState;

    /// <summary>The chosen instruments; none lets all pass.</summary>
    public List<int> FilterInstrumentIds = [];

    /// <summary>The chosen characters; none lets all pass.</summary>
    public List<int> FilterCharacterIds = [];

    /// <summary>
    /// Leaves the enum fields at zero and both id lists empty, so IsEnableFilter is false. Only the
    /// other constructor sets a list's starting sort.
    /// </summary>
    public SortFilterData() { }

    /// <summary>What a player finds who has never chosen anything.</summary>
    public SortFilterData(ContentKeys contentKey)
    {
        // Throws for a key without an entry, so no choice can be made for an undefined list.
        var define = SortFilterDefine.Get(contentKey);
        (SortType, Order) = (define.InitSortType, define.InitOrderType);
    }

    /// <summary>Whether the list leaves anything out.</summary>
    public bool IsEnableFilter => Groups.Keys.Any(group => Read(group) != 0) || FilterInstrumentIds.Count > 0 || FilterCharacterIds.Count > 0;

    /// <summary>Whether a value is chosen in its group, such as <see cref="Define.SortFilter.FilterRarity.SR"/>.</summary>
    public bool this[Enum filter]
    {
        // With 5 stored, asking for 4 gives 5 & 4 = 4, so true, and asking for 2 gives 0, so
        // false. A value whose number is 0 has no bit and reads as false.
        get => (Read(filter.GetType()) & NumberOf(filter)) != 0;
        set
        {
            // The runtime type of the value picks the field. Here as in the getter, an enum type
            // that has no group throws KeyNotFoundException.
            var (group, number) = (filter.GetType(), NumberOf(filter));
            // The group's other bits are kept: from 5, switching 2 on gives 7, and switching 4 off
            // gives 1. Enum.ToObject turns the number back into the group's enum before reflection
            // writes it to the field.
            Groups[group].SetValue(this, Enum.ToObject(group, value ? Read(group) | number : Read(group) & ~number));
        }
    }

    /// <summary>
    /// The bit operations work on int, so the enum values must fit in one; Convert throws
    /// OverflowException for a larger value.
    /// </summary>
    private static int NumberOf(object value) => Convert.ToInt32(value, CultureInfo.InvariantCulture);

    /// <summary>
    /// The boxed value can't be null, because the fields in Groups are plain enums.
    /// </summary>
    private int Read(Type group) => NumberOf(Groups[group].GetValue(this)!);
}

/// <summary>What a list offers to sort and filter by, how it begins, and where the player's choice is kept.</summary>
/// <param name="ThumViews">What the player can have shown under the list's thumbnails.</param>
public sealed record SortFilterDefine(
    LocalDataKeys LocalDataKey, SortTypes SortTypes, FilterTypes FilterTypes, SortTypes InitSortType, Order InitOrderType,
    ThumViewFlags ThumViews = ThumViewFlags.None)
{
    private const SortTypes Parameters = SortTypes.TotalPower | SortTypes.Rhythm | SortTypes.Melody | SortTypes.Harmony;
    /// <summary>
    /// Used by Profile and FavoriteCard directly and, through AllOfCards, by CardEnhance and
    /// Formation; a change here shows in all four.
    /// </summary>
    private const SortTypes OwnedCards = SortTypes.Rarity | SortTypes.CardLevel | SortTypes.Acquisition | SortTypes.Member | SortTypes.OverLimit;
    private const SortTypes AllOfCards = OwnedCards | Parameters | SortTypes.RecordProgress | SortTypes.RecordEXProgress | SortTypes.SkillLevel;
    private const SortTypes GachaCards = SortTypes.Rarity | SortTypes.Member | SortTypes.ReleaseAt;
    private const SortTypes BoardParts = SortTypes.Acquisition | SortTypes.Id;
    private const SortTypes Titles = BoardParts | SortTypes.Member;

    private const FilterTypes Members = FilterTypes.Grade | FilterTypes.Character;
    private const FilterTypes CardFilters = FilterTypes.Rarity | FilterTypes.Attribute | Members;
    private const FilterTypes StrengthFilters = CardFilters | FilterTypes.SpecialEffect | FilterTypes.CardLevel;
    /// <summary>
    /// Takes RarityForGacha in place of Rarity: both bring up the popup's rarity section, but this
    /// one hides its N toggle.
    /// </summary>
    private const FilterTypes GachaFilters = FilterTypes.SpecialEffect | FilterTypes.Attribute | FilterTypes.Character | FilterTypes.RarityForGacha;
    private const FilterTypes TitleFilters = Members | FilterTypes.AcquisitionPlace | FilterTypes.AchievementType;

    /// <summary>
    /// Offered alone in StudentRosterCardList and as part of AllViews in CardEnhance and Formation.
    /// </summary>
    private const ThumViewFlags ParameterViews =
        ThumViewFlags.CardLevel | ThumViewFlags.TotalPower | ThumViewFlags.Rhythm | ThumViewFlags.Melody | ThumViewFlags.Harmony;
    private const ThumViewFlags AllViews = ParameterViews | ThumViewFlags.Record | ThumViewFlags.RecordEx | ThumViewFlags.SkillLevel;

    /// <summary>
    /// The initial sort must be among the offered ones, or the popup would select a hidden button;
    /// lists that offer no sort start with SortTypes.None. Each list needs its own LocalDataKeys
    /// value, or two lists would share one stored choice. A key entered twice raises no error: the
    /// later entry replaces the earlier.
    /// </summary>
    private static readonly Dictionary<ContentKeys, SortFilterDefine> Lists = new()
    {
        [ContentKeys.CardEnhance] = new(LocalDataKeys.SortFilterCardEnhance, AllOfCards,
            StrengthFilters | FilterTypes.Record | FilterTypes.RecordEX | FilterTypes.OverLimit, SortTypes.Rarity, Order.Descending, AllViews),
        [ContentKeys.Formation] = new(LocalDataKeys.SortFilterFormation, AllOfCards, StrengthFilters, SortTypes.Rarity, Order.Descending, AllViews),
        [ContentKeys.Profile] = new(LocalDataKeys.SortFilterProfile, OwnedCards, CardFilters, SortTypes.Rarity, Order.Descending),
        [ContentKeys.StoryList] = new(LocalDataKeys.SortFilterStoryList, SortTypes.Member | SortTypes.ReleaseStory, Members, SortTypes.Member, Order.Ascending),
        [ContentKeys.Friend] = new(LocalDataKeys.SortFilterFriend, SortTypes.UserName | SortTypes.UserLevel | SortTypes.LatestLogin, FilterTypes.None,
            SortTypes.LatestLogin, Order.Descending),
        [ContentKeys.MyPage] = new(LocalDataKeys.SortFilterMypage, SortTypes.None, Members, SortTypes.None, Order.Descending),
        [ContentKeys.StudentRosterMember] = new(LocalDataKeys.SortFilterStudentRosterMember, SortTypes.None, Members, SortTypes.None, Order.Ascending),
        [ContentKeys.StudentRosterCardList] = new(LocalDataKeys.SortFilterStudentRosterCardList,
            SortTypes.Rarity | SortTypes.CardLevel | SortTypes.Acquisition | Parameters, FilterTypes.Rarity, SortTypes.Rarity, Order.Descending, ParameterViews),
        [ContentKeys.MyBoardPhoto] = new(LocalDataKeys.SortFilterMyBoardPhoto, SortTypes.Rarity | SortTypes.Acquisition | SortTypes.Member,
            Members | FilterTypes.Rarity, SortTypes.Rarity, Order.Descending),
        [ContentKeys.MyBoardSticker] = new(LocalDataKeys.SortFilterMyBoardSticker, SortTypes.Acquisition | SortTypes.Member, Members,
            SortTypes.Acquisition, Order.Descending),
        [ContentKeys.MyBoardInterior] = new(LocalDataKeys.SortFilterMyBoardInterior, BoardParts, FilterTypes.None, SortTypes.Id, Order.Ascending),
        [ContentKeys.MyBoardBoard] = new(LocalDataKeys.SortFilterMyBoardBoard, BoardParts, FilterTypes.None, SortTypes.Id, Order.Ascending),
        [ContentKeys.MyBoardBoardFrame] = new(LocalDataKeys.SortFilterMyBoardBoardFrame, BoardParts, FilterTypes.None, SortTypes.Id, Order.Ascending),
        [ContentKeys.FavoriteCard] = new(LocalDataKeys.SortFilterFavoriteCard, OwnedCards, CardFilters, SortTypes.Rarity, Order.Descending),
        [ContentKeys.UserAchieveList] = new(LocalDataKeys.SortFilterUserAchieveList, Titles, TitleFilters | FilterTypes.HeveStatus, SortTypes.Id, Order.Ascending),
        [ContentKeys.UserAchieveSet] = new(LocalDataKeys.SortFilterUserAchieveSet, Titles, TitleFilters, SortTypes.Id, Order.Ascending),
        [ContentKeys.MyBoardUserAchieve] = new(LocalDataKeys.SortFilterMyBoardUserAchieve, Titles, TitleFilters, SortTypes.Id, Order.Ascending),
        [ContentKeys.MyBoardUserAchieveSet] = new(LocalDataKeys.SortFilterMyBoardUserAchieveSet, BoardParts, FilterTypes.None, SortTypes.Id, Order.Ascending),
        [ContentKeys.Trade] = new(LocalDataKeys.SortFilterTradeList, SortTypes.None, Members, SortTypes.None, Order.Descending),
        [ContentKeys.ChapterSelect] = new(LocalDataKeys.SortFilterChapterSelect, SortTypes.Id, FilterTypes.None, SortTypes.Id, Order.Ascending),
        [ContentKeys.StageSelect] = new(LocalDataKeys.SortFilterStageSelect, SortTypes.Id, FilterTypes.None, SortTypes.Id, Order.Ascending),
        [ContentKeys.GachaPickupCardList] = new(LocalDataKeys.SortFilterGachaPickupCardList, GachaCards, GachaFilters, SortTypes.ReleaseAt, Order.Ascending),
        [ContentKeys.GachaIntroductionCardList] = new(
            LocalDataKeys.SortFilterGachaIntroductionCardList, GachaCards, GachaFilters, SortTypes.ReleaseAt, Order.Ascending),
    };

    /// <summary>
    /// GetValueOrDefault gives null for a key without an entry, which becomes the exception, so
    /// callers needn't check for null.
    /// </summary>
    public static SortFilterDefine Get(ContentKeys contentKey) =>
        Lists.GetValueOrDefault(contentKey) ?? throw new InvalidOperationException($"未定義のタイプです ---> {contentKey}");
}
