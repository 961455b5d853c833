/*
 * Gathers the clip names and numbered choices for staging a gacha draw; it holds constants and
 * enums and runs nothing. The lottery records store such choices as plain ints, voiceType in
 * MstGachaMotionViewLots being one of Loading, so renumbering a member changes what stored rows
 * mean. Being static, the class counts as abstract, which keeps it out of MasterTable.Records
 * although it shares the records' namespace. The nested enums stay out because they are not
 * classes.
 */
namespace MasterModel;

/// <summary>The ways to stage a draw that the lottery tables choose from, and the clips that show them.</summary>
public static class GachaMotionDefine
{
    // The clips of the schoolyard.
    public const string ANIM_INIT = "gacha_first_init";
    public const string ANIM_SHOW_GACHA_VIEW = "gacha_first_standby";
    public const string ANIM_BTM_SHOW = "gacha_first_show_button";
    public const string ANIM_LOOP_BTM_WAIT = "gacha_first_ready";
    /// <summary>
    /// The constant says NONE where the clip says blue: the swipe keeps its colour, while the next
    /// one turns to rainbow.
    /// </summary>
    public const string ANIM_BTM_SWIPE_NONE = "gacha_first_swipe_blue";
    public const string ANIM_BTM_SWIPE_TO_RAINBOW = "gacha_first_swipe_rainbow";
    public const string ANIM_BTM_TOUCH = "gacha_first_touch";
    /// <summary>
    /// The value has to keep the spelling soro, as it names a clip; the constant's own spelling
    /// doesn't matter to it.
    /// </summary>
    public const string ANIM_MOVE_SCHOOLYARD_SOLO = "gacha_first_move_schoolyard_soro";
    public const string ANIM_MOVE_SCHOOLYARD = "gacha_first_move_schoolyard";

    // The clips of silhouettes, line-up and zoom.
    public const string ANIM_ALIGNMENT_SILHOUETTE_ZOOM_ZERO = "gacha_alignment_silhouette_zoom_zero";
    public const string ANIM_ALIGNMENT_SILHOUETTE_ZOOM_ONE = "gacha_alignment_silhouette_zoom_one";
    public const string ANIM_ALIGNMENT_SILHOUETTE_ZOOM_TWO = "gacha_alignment_silhouette_zoom_two";
    public const string ANIM_ALIGNMENT_SILHOUETTE_ZOOM_THREE = "gacha_alignment_silhouette_zoom_three";
    public const string ANIM_ALIGNMENT_SILHOUETTE_SOLO_ZOOM_ZERO = "gacha_alignment_silhouette_solo_zoom_zero";
    public const string ANIM_ALIGNMENT_SILHOUETTE_SOLO_ZOOM_ONE = "gacha_alignment_silhouette_solo_zoom_one";
    public const string ANIM_ALIGNMENT_SILHOUETTE_SOLO_ZOOM_TWO = "gacha_alignment_silhouette_solo_zoom_two";
    public const string ANIM_ALIGNMENT_SILHOUETTE_SOLO_ZOOM_THREE = "gacha_alignment_silhouette_solo_zoom_three";
    public const string ANIM_SILHOUETTE_RARE_CHANGE_SILVER = "gacha_second_change_silver";
    public const string ANIM_SILHOUETTE_RARE_CHANGE_GOLD = "gacha_second_change_gold";
    public const string ANIM_SILHOUETTE_RARE_CHANGE_RAINBOW = "gacha_second_change_rainbow";
    public const string ANIM_SILHOUETTE_ZOOM_NONE = "gacha_silhouette_zoom_01";
    public const string ANIM_SILHOUETTE_ZOOM_RARE_CHANGE = "gacha_silhouette_zoom_02";
    public const string ANIM_SILHOUETTE_RARE_CHANGE_NONE = "gacha_third_change_none";
    /// <summary>
    /// The value names just the colour reached, while the three below name both ends. No constant
    /// goes from silver to gold, so a clip can't be had for each pair of colours.
    /// </summary>
    public const string ANIM_SILHOUETTE_RARE_CHANGE_B_TO_G = "gacha_third_change_gold";
    public const string ANIM_SILHOUETTE_RARE_CHANGE_B_TO_R = "gacha_third_change_blue_to_rainbow";
    public const string ANIM_SILHOUETTE_RARE_CHANGE_S_TO_R = "gacha_third_change_silver_to_rainbow";
    public const string ANIM_SILHOUETTE_RARE_CHANGE_G_TO_R = "gacha_third_change_gold_to_rainbow";

    // The clips of the card's picture, its line and its name.
    public const string ANIM_STILL_OPEN_SILVER = "gacha_still_open_01";
    public const string ANIM_STILL_OPEN_GOLD = "gacha_still_open_02";
    public const string ANIM_STILL_OPEN_RAINBOW = "gacha_still_open_03";
    public const string ANIM_STILL_SHOW_NAME_SILVER = "gacha_still_name_show_01";
    public const string ANIM_STILL_SHOW_NAME_GOLD = "gacha_still_name_show_02";
    public const string ANIM_STILL_SHOW_NAME_RAINBOW = "gacha_still_name_show_03";
    public const string ANIM_STILL_SHOW_BEFORE_BLACKOUT_SERIF = "gacha_blackout_serif_show";
    public const string ANIM_STILL_HIDE_BEFORE_BLACKOUT_SERIF = "gacha_blackout_serif_hide";
    /// <summary>
    /// A length of time among clip names. As a const it is copied into assemblies that use it, so
    /// they must be rebuilt when it changes.
    /// </summary>
    public const float TIME_STILL_SHOW_BEFORE_BLACKOUT_WAIT = 4;
    public const string ANIM_STILL_AFTER_SERIF_SHOW = "gacha_still_serif_show";
    public const string ANIM_STILL_AFTER_SERIF_HIDE = "gacha_still_serif_hide";
    public const string ANIM_STILL_OVERLIMIT_BEFORE = "gacha_still_open_limit_before";
    public const string ANIM_STILL_OVERLIMIT = "gacha_still_open_limit";
    public const string ANIM_STILL_OVERLIMIT_MAX = "gacha_still_open_limit_max";
    public const string ANIM_STILL_OVERLIMIT_SHOW_NAME_SILVER = "gacha_still_name_show_limit_01";
    public const string ANIM_STILL_OVERLIMIT_SHOW_NAME_GOLD = "gacha_still_name_show_limit_02";
    public const string ANIM_STILL_OVERLIMIT_SHOW_NAME_RAINBOW = "gacha_still_name_show_limit_03";

    // The clips of the results.
    public const string ANIM_RESULT_UI_INIT = "init_gacha_result_ui";
    public const string ANIM_RESULT_UI_SHOW = "show_gacha_result_ui";
    public const string ANIM_RESULT_INIT_CARD = "init_gacha_result_item";
    public const string ANIM_RESULT_OPEN_CARD = "appear_card";
    public const string ANIM_LOOP_CHANGE_MEMORY_PIECE = "change_memory_piece";
    public const string ANIM_SHOW_NEW_ICON = "icon_new_start";
    public const string ANIM_LOOP_NEW_ICON = "icon_new_loop";
    public const string ANIM_SHOW_OVERLIMIT_ICON = "icon_limit_start";
    public const string ANIM_LOOP_OVERLIMIT_ICON = "icon_limit_loop";

    /// <summary>The voice of a card that is new to the player.</summary>
    public const int NEW_VOICE_ID = 1;

    /// <summary>
    /// Starts at 1, so the 0 that MasterTable.Read gives for a member that a row lacks is no
    /// colour.
    /// </summary>
    public enum SilhouetteColor
    {
        Blue = 1,
        Silver = 2,
        Gold = 3,
        Rainbow = 4,
    }

    /// <summary>Which of a silhouette's three colours shows.</summary>
    public enum SilhouetteType
    {
        First = 1,
        Second = 2,
        Third = 3,
    }

    /// <summary>
    /// Here 0 is a real choice, so a missing value can't be told from Normal.
    /// </summary>
    public enum CardType
    {
        Normal = 0,
        PickUp = 1,
    }

    /// <summary>
    /// By the names, the scale ends at two: draws with two and with five SSR cards both give 2.
    /// </summary>
    public enum ViewSSRGetNum
    {
        Zero = 0,
        One = 1,
        HigherTwo = 2,
    }

    /// <summary>
    /// Splits the count at three instead: none, one or two give 1, three or more give 2. Values
    /// can't be carried over from ViewSSRGetNum, where 1 is exactly one.
    /// </summary>
    public enum ButtonSSRGetNum
    {
        LessThree = 1,
        HigherThree = 2,
    }

    /// <summary>
    /// The finest of the three scales: counts up to two keep their own number. Three SSR cards give
    /// 3 here but 2 in both other enums.
    /// </summary>
    public enum ViverationSSRGetNum
    {
        Zero = 0,
        One = 1,
        Two = 2,
        HigherThree = 3,
    }

    /// <summary>
    /// C# doesn't check a cast from int, so a voiceType of 0 becomes a Loading without a name; a
    /// switch over it needs an arm for that.
    /// </summary>
    public enum Loading
    {
        Normal = 1,
        PlayVoice = 2,
    }

    public enum BackGround
    {
        BlueSky = 1,
        Sunset = 2,
        BlueSkyAndRainbow = 3,
        BlueSkyAfterRainbow = 4,
    }

    public enum Lensflare
    {
        TypeA = 1,
        TypeB = 2,
    }

    /// <summary>
    /// Numbered from 1, like Loading, BackGround and Lensflare, so default(TapMotion) is none of
    /// its members.
    /// </summary>
    public enum TapMotion
    {
        Normal = 1,
        DelaySE = 2,
        SkipFirstTap = 3,
    }
}
