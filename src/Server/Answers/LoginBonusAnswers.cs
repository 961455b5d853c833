using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>What players get for coming back. It waits in the present box.</summary>
internal sealed class LoginBonusAnswers : AnswerFamily
{
    public LoginBonusAnswers()
    {
        On(new LoginBonusCheckPost(), call =>
        {
            if (!ClubTime.IsSameDay(call.Player.LoginBonuses.LastOf(LoginBonusBook.Daily), call.Now))
                GiveDailyBonus(call.Player, call.Now);
            return new();
        });
        On(new LoginBonusUserPost(), Congratulate);
    }

    private static void GiveDailyBonus(Player player, DateTime now)
    {
        var day = ++player.LoginBonuses.Days;
        var rewards = MasterUtil.GetTable<MstLoginBonusRewards>().Where(reward => reward.mstLoginBonusId == LoginBonusBook.Daily).ToArray();
        player.LoginBonuses.Taken[LoginBonusBook.Daily] = new() { At = now, Order = (day - 1) % Math.Max(1, rewards.Length) + 1 };
        if (rewards.Length > 0)
            Send(player, rewards[(day - 1) % rewards.Length], "ログインボーナス", now);
        foreach (var total in MasterUtil.GetTable<MstTotalLoginBonusRewards>().Where(total => total.totalDayCount == day))
            player.Send(Item.Create(total.itemId, total.itemType, total.itemNum), $"通算{total.totalDayCount}日ログインボーナス", now);
        foreach (var campaign in HomeOffers.OpenCampaigns(now).Where(campaign => campaign.itemNum > 0))
            player.Send(Item.Create(campaign.itemId, campaign.itemType, campaign.itemNum), campaign.name ?? "", now);
    }

    /// <summary>The student at home congratulates as often as the player likes, and gives a present once a year.</summary>
    private static LoginBonusUserContents Congratulate(Call call)
    {
        var player = call.Player;
        if (player.IsBirthday(call.Now) && player.LoginBonuses.LastOf(LoginBonusBook.Birthday).Year != call.Now.Year)
        {
            player.LoginBonuses.Taken[LoginBonusBook.Birthday] = new() { At = call.Now, Order = 1 };
            foreach (var reward in MasterUtil.GetTable<MstLoginBonusRewards>().Where(reward => reward.mstLoginBonusId == LoginBonusBook.Birthday))
                Send(player, reward, "お誕生日おめでとう！", call.Now);
        }
        return new()
        {
            MstLoginBonusId = LoginBonusBook.Birthday,
            GetRewardOrder = 1,
            CharacterId = player.Home.CharacterId,
            Month = player.BirthMonth,
            Day = player.BirthDay,
            UserName = player.Name,
        };
    }

    private static void Send(Player player, MstLoginBonusRewards reward, string description, DateTime now) =>
        player.Send(Item.Create(reward.itemId, reward.itemType, reward.itemNum), description, now);
}
