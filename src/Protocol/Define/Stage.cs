/*
 * Names the numbers and string keys of practices and concerts, without logic or state; a cast from
 * int to these enums checks nothing, so an unlisted value passes silently.
 */
namespace Define;

/// <summary>The kinds and states of stages, as the server and the master tables number them.</summary>
public static class Stage
{
    public const string STAGE_MAP_ACTIVE = "stage_map_panel_active";
    public const string STAGE_MAP_UNLOCK = "stage_map_panel_un_lock";
    public const string STAGE_MAP_CONCERT_ACTIVE = "stage_map_concert_panel_active";
    public const string STAGE_MAP_CONCERT_UNLOCK = "stage_map_concert_panel_un_lock";
    public const string STAGE_MAP_SP_CONCERT_ACTIVE = "stage_map_sp_concert_panel_active";
    public const string STAGE_MAP_SP_CONCERT_UNLOCK = "stage_map_sp_concert_panel_un_lock";
    public const string STAGE_MAP_SP_CONCEER_CALENDER = "stage_calender_paper_out";
    public const string STAGE_MAP_SP_ELEMENT_LOTTERY = "element_lottery_animation";
    public const string EVENT_CONCERT_KEY = "[@新イベント_ステージ選択_イベント合奏]";

    /// <summary>How many plays can be chosen in one go.</summary>
    public const int MAX_STAGE_CHALLENGE_NUM = 10;

    public enum PracticeState
    {
        Lock = 0,
        New = 1,
        Release = 2,
        Clear = 3,
        Complete = 4,
    }

    /// <summary>
    /// Ranks rise with their numbers, so they can be compared directly: A (3) is above B (2), and
    /// Non lies below C.
    /// </summary>
    public enum ConcertRank
    {
        Non = 0,
        C = 1,
        B = 2,
        A = 3,
        S = 4,
    }

    public enum StageType
    {
        Practice = 1,
        Concert = 2,
    }

    public enum ConcertType
    {
        Normal = 0,
        R = 1,
        SR = 2,
        SSR = 3,
        SP = 4,
        Scenario = 5,
        Anniversary = 6,
        AnniversaryEncore = 7,
    }

    /// <summary>
    /// Not interchangeable with ConcertType: Normal is 1 here but 0 there, and 2 is Special here
    /// but SR there.
    /// </summary>
    public enum ConcertStageType
    {
        None = 0,
        Normal = 1,
        Special = 2,
    }

    /// <summary>
    /// Each kind has its own bit, so kinds combine with |: SkillCharacter and SkillInstruments give
    /// 1 + 4 = 5. A new kind needs an unused power of two.
    /// </summary>
    [Flags]
    public enum DropInfoBit
    {
        None = 0,
        SkillCharacter = 1,
        CharaFamiliarity = 2,
        SkillInstruments = 4,
    }
}
