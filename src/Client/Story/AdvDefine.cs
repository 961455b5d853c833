namespace Clubroom.Client.Story;

/// <summary>The names by which the parts of a story's scene find each other.</summary>
public static class AdvDefine
{
    public const string ADV_MENU_IN = "adv_menu_in";
    public const string ADV_GUI_IN = "adv_gui_in";
    public const string ADV_GUI_OUT = "adv_gui_out";
    public const string ADV_BASE_FADE_IN = "adv_base_fade_in";
    public const string ADV_BASE_FADE_OUT = "adv_base_fade_out";
    public const string ADV_NORMAL_TITLE_IN = "adv_normal_title_in";
    public const string ADV_NORMAL_TITLE_OUT = "adv_normal_title_out";
    public const string ADV_EVENT_TITLE_IN = "adv_event_title_in";
    public const string ADV_EVENT_TITLE_OUT = "adv_event_title_out";
    public const string ADV_CHOICES_ON = "adv_choices_on";
    public const string ADV_CHOICES_IN = "adv_choices_in";
    public const string ADV_CHOICES_OUT = "adv_choices_out";
    public const string ADV_END_SE = "adv_end_se";
    public const string ADV_SCREEN_STILL = "show_still";

    // Words that scripts put into what is said, and flags that pages ask for.
    public const string ADV_LAST_NAME = "LastName";
    public const string ADV_FIRST_NAME = "FirstName";
    public const string ADV_KANA_FIRST_NAME = "KanaFirstName";
    public const string ADV_MAN = "Man";
    public const string ADV_WOMEN = "Women";
    public const string ADV_NAMED = "Named";
    public const string ADV_NO_NAME = "NoName";
    public const string ADV_TRIAL_READING = "Trial";

    /// <summary>Stands for everybody, or everything of a kind.</summary>
    public const string ADV_TARGET_ALL = "ALL";

    public const string ADV_SHADER_CLEAR = "Clear";
    public const string ADV_CANVAS_LAYER_NAME = "AdvCanvas";
    public const float DEFULT_AUTO_MODE_WAIT_TIME = 1;
    public const int DEFULT_CHARACTER_FEED_SPEED = 4;
    public const string ADV_BACK_KEY_LABEL = "AdvBackKey";
}
