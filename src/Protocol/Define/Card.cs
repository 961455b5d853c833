namespace Define;

/// <summary>The levels, attributes and settings of cards, as the server and the master tables number them.</summary>
public static class Card
{
    /// <summary>The highest level before any over-limit step.</summary>
    public const int DEFAULT_MAX_LEVEL = 60;
    public const int OVER_LIMIT_ADD_LEVEL_UPPER = 10;
    public const int OVER_LIMIT_MAX_COUNT = 4;
    public const float STATUS_BOUNS_RATE = 0.01f;

    /// <summary>The level from which parameters grow more slowly.</summary>
    public const int THRESHOLD_CARD_LEVEL = 60;
    public const int OVER_LIMIT1_CARD_LEVEL = 70;
    public const int OVER_LIMIT2_CARD_LEVEL = 80;
    public const int OVER_LIMIT3_CARD_LEVEL = 90;
    public const int MAX_CARD_LEVEL = 100;
    public const string SYMBOL_OVERLIMIT = "+";

    public enum AttributeType
    {
        None = 0,
        Rhythm = 1,
        Melody = 2,
        Harmony = 3,
        RhythmMelody = 4,
        RhythmHarmony = 5,
        MelodyHarmony = 6,
        All = 7,
    }

    public enum ThumbnailType
    {
        Normal = 0,
        OverLimit = 1,
    }

    public enum ShaderType
    {
        None = 0,
        OnShader = 1,
    }

    public enum SerifType
    {
        GetCard = 1,
        OverLimit = 2,
        Record = 3,
    }

    /// <summary>Which of a card's two pictures or costumes the player has chosen.</summary>
    public enum SettingType
    {
        BeforeOverLimit = 0,
        AfterOverLimit = 1,
    }

    public enum RecordIconType
    {
        Start = 1,
        Rhythm = 2,
        Melody = 3,
        Harmony = 4,
        SkillUp = 5,
        MyBoardItem = 6,
        Serif = 7,
        PotentialRhythm = 8,
        PotentialMelody = 9,
        PotentialHarmony = 10,
    }

    public enum SpecialEffectType
    {
        None = 0,
        High = 1,
        Weak = 2,
        Distribute = 3,
    }

    public enum RewardType
    {
        Event = 1,
        Gacha = 2,
    }
}

/// <summary>The pages of card enhancement.</summary>
public static class CardEnhance
{
    public enum CardContentsType
    {
        None = 0,
        CardTop = 1,
        EnhanceTop = 2,
        EnhanceDetail = 3,
        FormationTop = 4,
    }

    public enum EnhanceType
    {
        None = 0,
        LevelUp = 1,
        Recode = 2,
        OverLimit = 3,
    }

    /// <summary>What keeps a card from rising further; None is a bit of its own.</summary>
    [Flags]
    public enum LevelUpState
    {
        None = 1,
        LevelMax = 2,
        LevelUpItemLack = 4,
        VirtualCoinLack = 8,
        ProcLevelMax = 16,
        ProcVirtualCoinMax = 32,
        ProcLevelUpItemMax = 64,
        NotEnoughMoney = 128,
        CurrentUseMaxItem = 256,
    }
}

/// <summary>The kinds of card skills.</summary>
public static class CardSkill
{
    public enum TargetType
    {
        Single = 1,
        Group = 2,
    }

    public enum SkillTableType
    {
        Normal = 1,
        Formation = 2,
        RatioScore = 3,
        Support = 4,
        Unison = 5,
    }
}

public static class Rarity
{
    public enum RarityType
    {
        None = 0,
        N = 1,
        R = 2,
        SR = 3,
        SSR = 4,
    }
}
