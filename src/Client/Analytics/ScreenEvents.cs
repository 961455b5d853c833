namespace Kpi;

/// <summary>Another screen opened.</summary>
public sealed class ChangeScene : KpiBase
{
    public string scene = "";
}

/// <summary>A step of the tutorial.</summary>
public sealed class Tutorial : KpiBase
{
    public int action_type;
}

/// <summary>What a player says about themselves.</summary>
public sealed class Profile : KpiBase
{
    public int card_id, overlimit;
    public int achieve01_type, achieve01_id, achieve02_type, achieve02_id;
    public int sex, birthday_month, birthday_date;
}

/// <summary>The player has asked, accepted, refused or left a friend.</summary>
public sealed class FriendUpdate : KpiBase
{
    public int action_type, target_user_id;
}

/// <summary>The player offers something to others: what is given, and what for, each with the number that the player holds.</summary>
public class TradePutUp : KpiBase
{
    public int put_up_item_type, put_up_item_id, put_up_item_num;
    public int request_item_type, request_item_id, request_item_num;
}

/// <summary>The player has taken somebody's offer.</summary>
public sealed class TradeComplete : TradePutUp
{
    public int target_user_id, trade_item_num;
}

/// <summary>Another student was asked to the home screen.</summary>
public sealed class MypageSetting : KpiBase
{
    public int character_id, costume_id;
}

/// <summary>The student on the home screen spoke.</summary>
public sealed class MypageVoice : KpiBase
{
    public int character_id, voice_id;
}

/// <summary>The rest of a story was skipped.</summary>
public sealed class StorySkip : KpiBase
{
    public int story_type, story_id, play_situation;
}

/// <summary>A story was chosen from the lists. Heard stories count 1, silent ones 2.</summary>
public sealed class StoryStart : KpiBase
{
    public int story_type, story_id, voice_select, play_situation;
}

/// <summary>New stories were announced: whether one was read at once (1) or not (2), and whether with voices (1) or not (2).</summary>
public sealed class StoryReleasePopup : KpiBase
{
    public int story_type, story_id, read_select, voice_select;
}

/// <summary>A story was released.</summary>
public sealed class StoryRelease : KpiBase
{
    public int story_type, story_id;
}

/// <summary>The settings as they were stored. Volumes are percents, mutes 1 for off and 2 for on.</summary>
public sealed class UserSetting : KpiBase
{
    public int prefecture;
    public int bgm_volume, bgm_mute, se_volume, se_mute, voice_volume, voice_mute;
}

/// <summary>A student's birthday was celebrated.</summary>
public sealed class CharacterBirthday : KpiBase
{
    public int character_id;
}

/// <summary>A student has congratulated the player.</summary>
public sealed class UserBirthday : KpiBase
{
    public int character_id;
}

/// <summary>A student was given an event's keepsake.</summary>
public sealed class PresentEvent : KpiBase
{
    public int event_id, character_id, chara_present_num, chara_total_present_num, remain_item_num;
}

/// <summary>An account outside of the game was chosen: its kind, and whether to take over (0), to link (1) or to cut the link (2).</summary>
public sealed class ThirdPartyAccount : KpiBase
{
    public int type, set_action;
}

/// <summary>A player has gone for good.</summary>
public sealed class AccountDelete : KpiBase
{
    public string time_stamp = "";
}
