/*
 * Holds the texts by which animations of small figures are asked for, and picks a conductor's by
 * the beats in a bar. Such a text can be queued in a SpineAnimModel, whose SpineModel searches the
 * loaded figure data and takes the first match. A text that no data knows shows up only at run
 * time: the queue logs an error and goes on without that animation. GetConductorPlayRhythm throws
 * instead, for any count but 2, 3 or 4.
 */
namespace RvAppBase;

/// <summary>What small figures can do, by the names that practices and concerts ask for.</summary>
public static class SpineAnimationDefine
{
    public const string PLAY_START_SIT_L_01 = "play_start_sit_L_01";
    public const string PLAY_SIT_L_01 = "play_sit_L_01";
    public const string PLAY_SIT_L_02 = "play_sit_L_02";
    public const string PLAY_SIT_R_01 = "play_sit_R_01";
    public const string PLAY_SIT_R_02 = "play_sit_R_02";
    public const string PLAY_STAND_L_01 = "play_stand_L_01";
    public const string PLAY_FINISH_STAND_L = "play_finish_stand_L";
    public const string PLAY_FINISH_NORMAL_L = "play_finish_normal_L";
    public const string PLAY_FINISH_SMILE_L = "play_finish_smile_L";
    public const string PLAY_FINISH_GUTS_L = "play_finish_guts_L";
    public const string PLAY_FINISH_HAPPY_L = "play_finish_happy_L";
    public const string PLAY_FINISH_HAPPY_R = "play_finish_happy_R";
    public const string COMMON_GUTS = "common_guts";
    public const string COMMON_HAPPY_L = "common_happy_L";
    public const string COMMON_HAPPY_R = "common_happy_R";
    /// <summary>
    /// The six jump texts say "jamp" where the constants say JUMP; a search goes by the text.
    /// </summary>
    public const string COMMON_JUMP_PREPARATION = "common_jamp_preparation";
    public const string COMMON_JUMP_STAY = "common_jamp_stay";
    public const string COMMON_JUMP_LANDING = "common_jamp_landing";
    public const string COMMON_JUMP_PREPARATION_HARD = "common_jamp_preparation_hard";
    public const string COMMON_JUMP_STAY_HARD = "common_jamp_stay_hard";
    public const string COMMON_JUMP_LANDING_HARD = "common_jamp_landing_hard";
    public const string CHARA_WAIT_L = "chara_wait_L";
    /// <summary>
    /// Begins with "common_", unlike CHARA_WAIT_L, so the text can't be derived from the constant's
    /// name.
    /// </summary>
    public const string CHARA_RUN = "common_run";
    public const string CONDUCTOR_PLAY_ORCHESTRATE_START = "play_orchestrate_start";
    public const string CONDUCTOR_PLAY_ORCHESTRATE_END = "play_orchestrate_end";
    /// <summary>
    /// Chosen for 4 beats; a 3 gives "play_rhythm_three".
    /// </summary>
    public const string CONDUCTOR_PLAY_RHYTHM_FOUR = "play_rhythm_four";
    public const string CONDUCTOR_PLAY_RHYTHM_THREE = "play_rhythm_three";
    public const string CONDUCTOR_PLAY_RHYTHM_TWO = "play_rhythm_two";
    public const string CONDUCTOR_PLAY_WAIT = "play_wait";

    /// <summary>How a conductor beats a bar.</summary>
    public static string GetConductorPlayRhythm(int beats) => beats switch
    {
        2 => CONDUCTOR_PLAY_RHYTHM_TWO,
        3 => CONDUCTOR_PLAY_RHYTHM_THREE,
        4 => CONDUCTOR_PLAY_RHYTHM_FOUR,
        _ => throw new ArgumentOutOfRangeException(nameof(beats), $"指定拍のモーションはありません ---> {beats}"),
    };
}
