/*
 * Holds the fixed numbers and clip names that the practice scene and its parts share.
 * PracticeController takes the tutorial's ids where it would otherwise draw a student and a voice
 * at random from the arrays, and it passes the clip names to AnimModel.
 */
namespace Clubroom.Client.Play.Practice;

/// <summary>What all practices have in common.</summary>
public static class PracticeDefine
{
    /// <summary>
    /// Goes into the paths of the students' notes; the music of the check comes from the master
    /// data instead.
    /// </summary>
    public const int BGM_ID = 1;

    /// <summary>How long a layer of the music takes to come or go, in sixtieths of a second.</summary>
    public const int BGM_FADE_DURATION = 30;

    /// <summary>How many students speak, and show an emote, in a wave.</summary>
    public const int SERIF_MAX_NUM = 1;
    public const int EMOTE_MAX_NUM = 3;

    public const int TUTORIAL_START_VOICE_ORDER = 4;
    /// <summary>
    /// Student and voice form one path, so change the two together.
    /// </summary>
    public const int TUTORIAL_CHECK_START_CHARA_ID = 3;
    public const int TUTORIAL_CHECK_START_VOICE_ID = 103;
    public const int TUTORIAL_CHECK_RESULT_CHARA_ID = 1;
    public const int TUTORIAL_CHECK_RESULT_VOICE_ID = 105;
    public const int TUTORIAL_RESULT_SD_CHARA_ID = 4;
    /// <summary>
    /// The place of the student who speaks, handed over as SdVoiceIndex. The id above only chooses
    /// the voice file; that both are 4 does not make them interchangeable.
    /// </summary>
    public const int TUTORIAL_RESULT_SD_CHARA_ORDER = 4;
    public const int TUTORIAL_RESULT_SD_VOICE_ID = 109;
    public const int TUTORIAL_RESULT_CARD_CHARA_ID = 1;
    public const int TUTORIAL_RESULT_CARD_VOICE_ID = 111;
    public const int TUTORIAL_RESULT_CLEAR_CHARA_ID = 5;
    public const int TUTORIAL_RESULT_CLEAR_VOICE_ID = 115;

    /// <summary>
    /// Any gives each entry the same chance, here one in two. Repeating an entry raises it: 106
    /// below fills two of five places, so it comes up 40 percent of the time.
    /// </summary>
    public static readonly int[] CHECK_START_VOICE_ID = [102, 103];
    public static readonly int[] CHECK_RESULT_VOICE_ID = [104, 105];

    /// <summary>The first one is heard twice as often.</summary>
    public static readonly int[] RESULT_SD_VOICE = [106, 107, 108, 109, 106];

    public static readonly int[] RESULT_CARD_VOICE_ID = [111, 112];
}

/// <summary>The clips that practice, let's check and results play.</summary>
public static class PracticeAnimationDefine
{
    /// <summary>
    /// The values are looked up as text, so a clip and its value must be renamed together; the
    /// compiler won't notice a mismatch.
    /// </summary>
    public const string HEADER_NEXT_WAVE = "header_next_wave";
    public const string HEADER_FEVER_START = "header_fever_start";
    public const string HEADER_FEVER_END = "header_fever_end";
    public const string HEADER_FEVER_DOWN = "header_fever_down";
    public const string DROP_ITEM_SHOW = "drop_item_show";
    public const string EFFECT_FEVER_START = "practice_effect_fever_start";
    public const string EFFECT_FEVER_END = "practice_effect_fever_end";
    public const string CUTIN_START_PRACTICE = "cutin_start_practice";
    /// <summary>
    /// Covers the screen, and CUTIN_START_FADE_IN uncovers it; the scene exchanges its contents
    /// between the two.
    /// </summary>
    public const string CUTIN_START_FADE_OUT = "cutin_start_fade_out";
    public const string CUTIN_START_FADE_IN = "cutin_start_fade_in";
    public const string CUTIN_FEVER_START = "cutin_fever_start";
    public const string CUTIN_FEVER_END = "cutin_fever_end";
    public const string CUTIN_FADE_OUT = "cutin_fade_out";
    public const string CUTIN_FADE_IN = "cutin_fade_in";
    public const string CUTIN_SKILL = "cutin_skill";
    public const string CUTIN_START_CONCERT = "cutin_start_concert";
    /// <summary>
    /// This and the next two have values that begin with cutin, unlike the other CHECK names, so
    /// search for the clip by value.
    /// </summary>
    public const string CHECK_START = "cutin_start_check";
    public const string CHECK_STORY_START = "cutin_story_start";
    public const string CHECK_STORY_END = "cutin_story_end";
    public const string CHECK_NORMAL = "check_score_normal";
    public const string CHECK_GOOD = "check_score_good";
    public const string CHECK_STAGE_STORY = "check_stage_story";
    public const string CHECK_STAGE_EVENT_GIFT_TALK = "check_stage_event_gift_talk";
    public const string CHECK_HEADER_OUT = "check_header_out";
    public const string CHECK_HEADER_B = "check_header_b";
    public const string CHECK_HEADER_A = "check_header_a";
    public const string CHECK_HEADER_S = "check_header_s";
    public const string CHECK_RESULT_IN = "check_result_in";
    /// <summary>
    /// Results have clips from C to S, the header only for B, A and S.
    /// </summary>
    public const string CHECK_RESULT_C = "check_result_c";
    public const string CHECK_RESULT_B = "check_result_b";
    public const string CHECK_RESULT_A = "check_result_a";
    public const string CHECK_RESULT_S = "check_result_s";
}
