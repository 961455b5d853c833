/*
 * Works out which bonuses are due to a player who comes back, and hands them out. Check does the
 * daily work and names what is due; the requests for the single kinds then show the bonuses. The
 * normal, campaign and comeback requests give their rewards while they answer, whereas the two
 * birthday requests merely describe the bonus and LoginBonusPlayedPost takes it. Giving is the one
 * way in which these rewards reach the player.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using static Define.LoginBonus;

namespace Clubroom.Server.Answers;

/// <summary>The colours of a campaign's labels: its days, and from when to when it is there.</summary>
internal sealed record BonusColours(int id, string? text, string? background, string? termText, string? termBackground);

/// <summary>What players get for coming back.</summary>
internal sealed class LoginBonusAnswers : AnswerFamily
{
    public LoginBonusAnswers()
    {
        On(new LoginBonusCheckPost(), Check);
        On(new LoginBonusNormalPost(), call =>
        {
            var (player, bonus) = (call.Player, LoginBonuses.OfType(LoginBonusTypes.Normal)[0]);
            // The bonus is taken before the answer is built, because the order and the day count
            // below are read from what this call leaves behind. No reward for the total number of
            // days comes back as null and is sent as 0.
            var total = player.TakeDaily(bonus, call.Now, Giving(call));
            int[] students = [.. Wardrobe.Students().Select(student => student.id)];
            // Picks neighbours in the list of students and moves on by five for each counted day,
            // wrapping at the end. With 23 students, day 4 shows places 20, 21 and 22, and day 5
            // shows 2, 3 and 4.
            int Student(int place) => students[(player.LoginBonuses.Days * 5 + place) % students.Length];
            return new()
            {
                MstLoginBonusId = bonus,
                GetRewardOrder = player.LoginBonuses.Taken[bonus].Order,
                TotalLoginCount = player.LoginBonuses.Days,
                GetTotalRewardId = total?.id ?? 0,
                CharacterId = Student(0),
                LeftSdCharacterId = Student(1),
                RightSdCharacterId = Student(2),
            };
        });
        // TakeCampaigns returns the bonuses it has taken, and Show then looks up the order of each
        // in Taken.
        On(new LoginBonusCampaignPost(), call => new()
        {
            CampaignLoginBonusData = [.. call.Player.TakeCampaigns(call.Now, Giving(call)).Select(bonus => Show(call.Player, bonus))],
        });
        On(new LoginBonusComebackPost(), call =>
        {
            // The first bonus of this type is used, so the masters must hold at least one; the
            // index throws otherwise. The same holds for the normal bonus and the user's birthday.
            var bonus = LoginBonuses.OfType(LoginBonusTypes.Comeback)[0];
            call.Player.TakeComeback(bonus, call.Now, Giving(call));
            return new() { MstLoginBonusId = bonus, CharacterId = call.Player.Home.CharacterId, SetItemId = 1 };
        });
        On(new LoginBonusCharacterPost(), call =>
        {
            // With no birthday due this is 0, which runs through to an answer without bonus, order
            // or student. If several are due, the first is shown.
            var bonus = call.Player.DueBirthdays(call.Now).FirstOrDefault();
            // A birthday bonus has the student's id plus a fixed offset as its id, so
            // BirthdayBonus + 12 belongs to student 12.
            var student = bonus == 0 ? 0 : bonus - Notebook.BirthdayBonus;
            return new()
            {
                MstLoginBonusId = bonus,
                GetRewardOrder = bonus == 0 ? 0 : 1,
                CharacterId = student,
                MypageCharacterId = call.Player.WhoTellsOfBirthday(student),
            };
        });
        On(new LoginBonusUserPost(), call =>
        {
            // Nothing is given here. The order is 1 while the bonus is among those due and 0
            // otherwise.
            var (player, bonus) = (call.Player, LoginBonuses.OfType(LoginBonusTypes.UserBirthday)[0]);
            return new()
            {
                MstLoginBonusId = bonus,
                GetRewardOrder = player.DueBonuses(call.Now).Contains(bonus) ? 1 : 0,
                CharacterId = player.Home.CharacterId,
                Month = player.BirthMonth,
                Day = player.BirthDay,
                UserName = player.Name,
            };
        });
        On(new LoginBonusPlayedPost(), (call, played) => call.Player.TakeBirthday(played.mst_login_bonus_id, call.Now, Giving(call)));
    }

    /// <summary>Names what is due, which the player is given when it is shown. Once a day it sends what campaigns promise for each login.</summary>
    private static LoginBonusCheckContents Check(Call call)
    {
        var (player, now) = (call.Player, call.Now);
        if (!player.LoginBonuses.Logins.HasCome(now))
        {
            // The login is noted before the gifts go out, so a later Check on the same day skips
            // this block and sends nothing twice.
            player.LoginBonuses.Logins.Note(now);
            player.Do(Deed.LogIn);
            NotesCounter.BringPassNotes(player, now);
            foreach (var campaign in HomeOffers.OpenCampaigns(now).Where(campaign => campaign.itemNum > 0))
                player.Send(Item.Create(campaign.itemId, campaign.itemType, campaign.itemNum), campaign.name ?? "", now);
        }
        // Stands outside the daily block, so it is worked out anew at each check. The player keeps
        // the same value that the client is sent.
        player.LoginBonuses.NextIntroductions = player.DueIntroductions(now);
        return new() { MstLoginBonusIds = player.DueBonuses(now), MstIntroductionId = player.LoginBonuses.NextIntroductions };
    }

    /// <summary>A campaign without colours of its own wears the client's.</summary>
    private static LoginBonusCampaignData Show(Player player, int bonus)
    {
        var colours = MasterUtil.Find<BonusColours>(bonus);
        return new()
        {
            MstLoginBonusId = bonus,
            GetRewardOrder = player.LoginBonuses.Taken[bonus].Order,
            TextColor = colours?.text ?? "",
            TextBgColor = colours?.background ?? "",
            TermTextColor = colours?.termText ?? "",
            TermBgColor = colours?.termBackground ?? "",
        };
    }

    /// <summary>Into the player's hands, or to the present box if they can't hold more.</summary>
    private static Hand Giving(Call call) => (reward, reason) => call.Player.GiveOrSend(reward, reason, call.Now);
}
