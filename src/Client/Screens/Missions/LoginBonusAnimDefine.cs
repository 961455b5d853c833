/*
 * Names the clips that view models pass to AnimModel.Add, so code and layouts meet on these exact
 * strings, and a value changed here must be changed in the layouts too. LoginBonusDays picks the
 * panel clips by comparing a day with today: with today at 3, days 1 and 2 open on PANEL_GET_INIT
 * and day 3 onwards on PANEL_INIT. The stamp then plays PANEL_GET on day 3, and PANEL_NEXT points
 * to day 4.
 */
namespace Clubroom.Client.Screens.Missions;

/// <summary>What the layouts between the title and the home know how to play.</summary>
public static class LoginBonusAnimDefine
{
    public const string NORMAL_FADE_IN = "loginbonus_fade_in";
    public const string NORMAL_LOGIN_BONUS_FADE_IN = "normal_loginbonus_fade_in";
    public const string NORMAL_LOGIN_BONUS_FADE_OUT = "normal_loginbonus_fade_out";
    public const string TOTAL_LOGIN_BONUS_FADE_IN = "total_loginbonus_fade_in";
    public const string TOTAL_LOGIN_BONUS_FADE_OUT = "total_loginbonus_fade_out";
    public const string NORMAL_SERIF_SHOW = "loginbonus_serif_show";
    public const string NORMAL_TOTAL_IN = "loginbonus_total_in";
    public const string NORMAL_TOTAL_OUT = "loginbonus_total_out";
    public const string PANEL_INIT = "loginbonus_init";
    public const string PANEL_NEXT = "loginbonus_next";
    public const string PANEL_GET = "loginbonus_get";
    public const string PANEL_GET_INIT = "loginbonus_get_init";
    public const string PANEL_GET_TOTAL = "loginbonus_get_total";
    public const string INTRODUCTION_EVENT = "introduction_event";
    public const string INTRODUCTION_GACHA = "introduction_gacha";
    public const string INTRODUCTION_BIRTHDAY = "introduction_birthday";
    public const string INTRODUCTION_BIRTHDAY_SECOND = "introduction_birthday_second";
    public const string INTRODUCTION_ALL = "introduction_all";
    public const string INTRODUCTION_INTERLUDE = "introduction_interlude";
    public const string INTRODUCTION_OTHER = "introduction_other";
}
