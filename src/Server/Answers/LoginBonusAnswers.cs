using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>What players get for coming back. It waits in the present box.</summary>
internal sealed class LoginBonusAnswers : AnswerFamily
{
    private const int DailyBonus = 1;

    public LoginBonusAnswers() => On(new LoginBonusCheckPost(), call =>
    {
        if (!ClubTime.IsSameDay(call.Player.BonusDay, call.Now))
            GiveDailyBonus(call.Player, call.Now);
        return new();
    });

    private static void GiveDailyBonus(Player player, DateTime now)
    {
        (player.BonusDay, player.BonusCount) = (now, player.BonusCount + 1);
        var rewards = MasterUtil.GetTable<MstLoginBonusRewards>().Where(reward => reward.mstLoginBonusId == DailyBonus).ToArray();
        if (rewards.Length > 0)
        {
            var today = rewards[(player.BonusCount - 1) % rewards.Length];
            player.Send(Item.Create(today.itemId, today.itemType, today.itemNum), "ログインボーナス", now);
        }
        foreach (var total in MasterUtil.GetTable<MstTotalLoginBonusRewards>().Where(total => total.totalDayCount == player.BonusCount))
            player.Send(Item.Create(total.itemId, total.itemType, total.itemNum), $"通算{total.totalDayCount}日ログインボーナス", now);
        foreach (var campaign in HomeOffers.OpenCampaigns(now).Where(campaign => campaign.itemNum > 0))
            player.Send(Item.Create(campaign.itemId, campaign.itemType, campaign.itemNum), campaign.name ?? "", now);
    }
}
