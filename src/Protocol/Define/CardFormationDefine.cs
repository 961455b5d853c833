namespace Define;

/// <summary>How many take part in a formation, and how formations are chosen.</summary>
public static class CardFormationDefine
{
    public const int FORMATION_NUM_MIN = 5;
    public const int ANNIVERSARY_FORMATION_NUM_MIN = 1;
    public const int ACTIVE_UNISON_SKILL_NUM_MAX = 2;

    /// <summary>Longer names are cut in the tabs.</summary>
    public const int FORMATION_NAME_CHR_SHOW_MAX = 6;

    /// <summary>What a formation gains of its support members' parameters.</summary>
    public const float SURPOORT_MEMBER_STATUS_PERCENTAGE = 0.15f;

    public enum FormationType
    {
        Practice = 1,
        Concert = 2,
        AnniversaryConcert = 3,
    }

    /// <summary>Which formation is offered first: the last one, or the one made for the stage's attribute.</summary>
    public enum FormationSetting
    {
        LastTime = 1,
        Element = 2,
    }

    public static int GetFormationMemberNum(FormationType type) =>
        type is FormationType.AnniversaryConcert ? ANNIVERSARY_FORMATION_NUM_MIN : FORMATION_NUM_MIN;
}
