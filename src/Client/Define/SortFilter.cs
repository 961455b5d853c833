using System.Numerics;
using static Define.Thumbnail;

namespace Define;

/// <summary>How players sort and filter lists. The numbers stand in players' files.</summary>
public static class SortFilter
{
    /// <summary>The lists that remember how the player sorts them.</summary>
    public enum ContentKeys
    {
        None = 0,
        CardEnhance = 1,
        Formation = 2,
        Profile = 3,
        StoryList = 4,
        Friend = 5,
        MyPage = 6,
        StudentRosterMember = 7,
        StudentRosterCardList = 8,
        MyBoardPhoto = 9,
        MyBoardSticker = 10,
        MyBoardInterior = 12,
        MyBoardBoard = 13,
        MyBoardBoardFrame = 14,
        FavoriteCard = 15,
        UserAchieveList = 16,
        UserAchieveSet = 17,
        MyBoardUserAchieve = 18,
        MyBoardUserAchieveSet = 19,
        Trade = 20,
        ChapterSelect = 21,
        StageSelect = 22,
        GachaPickupCardList = 23,
        GachaIntroductionCardList = 24,
    }

    public enum Order
    {
        Ascending = 0,
        Descending = 1,
    }

    /// <summary>What a list goes by: one of these, or all that a list offers.</summary>
    [Flags]
    public enum SortTypes
    {
        None = 0,
        Rarity = 1,
        CardLevel = 2,
        Acquisition = 4,
        Member = 8,
        ReleaseStory = 16,
        TotalPower = 32,
        Rhythm = 64,
        Melody = 128,
        Harmony = 256,
        RecordProgress = 512,
        RecordEXProgress = 1024,
        OverLimit = 2048,
        SkillLevel = 4096,
        UserName = 8192,
        UserLevel = 16384,
        LatestLogin = 32768,
        Id = 65536,
        UserAchieveMenber = 131072,
        ReleaseAt = 262144,
    }

    /// <summary>The groups of filters that a list offers.</summary>
    [Flags]
    public enum FilterTypes
    {
        None = 0,
        SpecialEffect = 1,
        Rarity = 2,
        CardLevel = 4,
        Attribute = 8,
        Category = 16,
        Grade = 32,
        Instrument = 64,
        Character = 128,
        Record = 256,
        RecordEX = 512,
        OverLimit = 1024,
        UserAchieveMenber = 2048,
        AcquisitionPlace = 4096,
        AchievementType = 8192,
        HeveStatus = 16384,

        /// <summary>Without the lowest rarity, which no gacha has.</summary>
        RarityForGacha = 32768,
    }

    // In each group the chosen values are alternatives; none chosen lets everything pass.

    [Flags]
    public enum SpecialEffect { All = 0, High = 1, Low = 2, Distribute = 4 }

    [Flags]
    public enum FilterRarity { All = 0, N = 1, R = 2, SR = 4, SSR = 8 }

    [Flags]
    public enum FilterAttribute { All = 0, Rhythm = 1, Melody = 2, Harmony = 4 }

    [Flags]
    public enum FilterCardLevel { All = 0, Max = 1, NotMax = 2 }

    [Flags]
    public enum FilterRecord { All = 0, AllRelease = 1, NotAllRelease = 2 }

    [Flags]
    public enum FilterRecordEX { All = 0, AllRelease = 1, NotRelease = 2 }

    [Flags]
    public enum FilterOverLimit { All = 0, Max = 1, NotMax = 2 }

    [Flags]
    public enum FilterCategory { All = 0, Member = 1, Other = 2 }

    [Flags]
    public enum FilterGetPlace { All = 0, Normal = 1, Event = 2 }

    [Flags]
    public enum FilterAchieveType { All = 0, Card = 1, Other = 2 }

    [Flags]
    public enum FilterAchieveHaveState { All = 0, Have = 1, NotHave = 2 }

    /// <summary>The values that can stand under a card's thumbnail, as bits numbered like <see cref="Under"/>.</summary>
    [Flags]
    public enum ThumViewFlags
    {
        None = 0,
        CardLevel = 2,
        TotalPower = 4,
        Rhythm = 8,
        Melody = 16,
        Harmony = 32,
        Record = 64,
        RecordEx = 128,
        SkillLevel = 256,
    }

    /// <summary>The name of what a list is sorted by.</summary>
    public static string GetSortName(SortTypes sortType)
    {
        if (sortType == SortTypes.None)
            return "";
        if (!BitOperations.IsPow2((int)sortType) || !Enum.IsDefined(sortType))
            throw new ArgumentOutOfRangeException(nameof(sortType), $"{sortType} is no single sort type.");
        return Text($"ソート・フィルタ詳細表示_ソートボタン{BitOperations.Log2((uint)sortType) + 1}");
    }

    public static string GetFilterName(bool isFiltering) => Text($"ボタン表示_ソートフィルタボタン{(isFiltering ? 2 : 1)}");

    public static string GetInstrumentName(int instrumentId) => Text($"ソート・フィルタ詳細表示_楽器フィルタボタン{instrumentId}");

    /// <summary>What stands under a thumbnail while its list is sorted by a value.</summary>
    public static Under GetThumUnderType(SortTypes sortType) => sortType switch
    {
        SortTypes.Rarity or SortTypes.CardLevel or SortTypes.Acquisition or SortTypes.Member or SortTypes.OverLimit => Under.CardLevel,
        SortTypes.TotalPower => Under.TotalPower,
        SortTypes.Rhythm => Under.Rhythm,
        SortTypes.Melody => Under.Melody,
        SortTypes.Harmony => Under.Harmony,
        SortTypes.RecordProgress => Under.RecordProgress,
        SortTypes.RecordEXProgress => Under.RecordEXProgress,
        SortTypes.SkillLevel => Under.SkillLevel,
        _ => Under.None,
    };

    /// <summary>The name of what stands under thumbnails.</summary>
    public static string GetUnderName(Under under) => under switch
    {
        Under.None => "",
        Under.CardLevel => GetSortName(SortTypes.CardLevel),
        _ => GetSortName(Enum.GetValues<SortTypes>().First(sort => GetThumUnderType(sort) == under)),
    };

    private static string Text(string key) => LocalizeUtil.GetUILocalizeText($"[@#並べ替え・絞り込み・表示切替_{key}]");
}
