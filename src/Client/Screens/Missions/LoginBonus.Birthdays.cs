/*
 * Runs the birthday steps of the login queue. The answer comes from the server or, for the
 * player's own birthday, from the linker if it is there already. A screen starts only if the
 * answer names the same bonus as the step; otherwise a warning is logged and next is called, so
 * that the queue goes on. The debug way enters at the same two methods with made-up answers and
 * asks no server.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Students;
using static Define.LoginBonus;

namespace Clubroom.Client.Screens.Missions;

/// <summary>The birthdays: the students' and the player's own.</summary>
public sealed partial class LoginBonusController
{
    private void _CharacterBirthday(MstLoginBonuses bonus, Action next) => _Api(new LoginBonusCharacterPost(), (answer, _) =>
    {
        KpiEvents.Send("character_birthday", () => new Kpi.CharacterBirthday { character_id = answer.CharacterId });
        if (answer.MstLoginBonusId == bonus.id)
        {
            Celebrate(bonus, new() { ApiData = answer }, next);
            return;
        }
        Log.Warning($"loginbonus/characterを実行する時には終了していた --> {bonus.id}");
        next();
    });

    /// <summary>
    /// Does not compare ids itself, unlike Congratulate, so the caller has to pass a bonus that
    /// fits the answer. The type only picks the screen, and whatever is neither 1st nor 2nd gets
    /// the third.
    /// </summary>
    private void Celebrate(MstLoginBonuses bonus, CharacterBirthdayLinkerModel linker, Action next)
    {
        switch ((LoginBonusTypes)bonus.bonusType)
        {
            case LoginBonusTypes.CharacterBirthday_1st:
                Start(_ViewModel.CharacterBirthday01, linker, bonus, next);
                break;
            case LoginBonusTypes.CharacterBirthday_2nd:
                Start(_ViewModel.CharacterBirthday02, linker, bonus, next);
                break;
            default:
                Start(_ViewModel.CharacterBirthday03, linker, bonus, next);
                break;
        }
    }

    /// <summary>The home has asked the server already if it was its button that led here.</summary>
    private void _UserBirthday(MstLoginBonuses bonus, Action next)
    {
        // On this way neither the request nor the KPI event is sent from here.
        if (_Linker.UserApiData is { } told)
        {
            Congratulate(bonus, new() { ApiData = told }, next);
            return;
        }
        _Api(new LoginBonusUserPost(), (answer, _) =>
        {
            KpiEvents.Send("user_birthday", () => new Kpi.UserBirthday { character_id = answer.CharacterId });
            Congratulate(bonus, new() { ApiData = answer }, next);
        });
    }

    private void Congratulate(MstLoginBonuses bonus, UserBirthdayLinkerModel linker, Action next)
    {
        // Checked here and not in the request's callback, so that it also covers an answer brought
        // by the linker.
        if (linker.ApiData.MstLoginBonusId != bonus.id)
        {
            Log.Warning($"loginbonus/userを実行する時には終了していた --> {bonus.id}");
            next();
            return;
        }
        // The animation belongs to this scene's view model, so the screen can only set it through
        // this callback.
        linker.SetUserBirthdayAnim = animation => _ViewModel.UserBirthday_Anim = animation;
        _ViewModel.UserBirthday.LoadPath = Rpath.LoginBonus("UserBirthday");
        Start(_ViewModel.UserBirthday, linker, bonus, next);
    }

    /// <summary>A birthday with a student for whoever works on it, on any day of the year.</summary>
    private void TryBirthday(int student, Action next)
    {
        // The student flag wins if both are set. The made-up answer takes its id from the bonus
        // just found, so the check in Congratulate passes.
        if (_Linker.IsDebugCharacter)
        {
            var bonus = MasterUtil.GetFirst<MstLoginBonuses>(mst => mst.bonusType == (int)LoginBonusTypes.CharacterBirthday_1st);
            Celebrate(bonus, new() { IsDebug = true, ApiData = new() { MstLoginBonusId = bonus.id, GetRewardOrder = 1, CharacterId = student, MypageCharacterId = 1 } }, next);
        }
        else
        {
            var bonus = MasterUtil.GetFirst<MstLoginBonuses>(mst => mst.bonusType == (int)LoginBonusTypes.UserBirthday);
            Congratulate(bonus, new()
            {
                IsDebug = true,
                ApiData = new() { MstLoginBonusId = bonus.id, GetRewardOrder = 1, CharacterId = student, Month = 1, Day = 1, UserName = "デバッグ" },
            }, next);
        }
    }
}
