using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Campaign;

namespace Clubroom.Server.Answers;

/// <summary>When practices and concerts bring what the tables of limited drops have.</summary>
internal sealed record LimitedDropTerm(int id, string? startAt, string? endAt);

/// <summary>The campaigns that act on practices and concerts, and what they add to them.</summary>
internal static class StageCampaigns
{
    public static CampaignIcon[] Icons(Call call) => [.. Open(call.Now).Select(campaign => new CampaignIcon
    {
        IconId = campaign.iconId,
        RemainTime = Period.Of(campaign.startAt, campaign.endAt).SecondsLeft(call.Now),
        Type = campaign.type,
        CurrentNum = CakesOf(call.Player, campaign).Num,
        MaxNum = campaign.maxNum,
        TargetId = campaign.targetId,
    })];

    /// <summary>What a play really brings of the items that were found in it.</summary>
    public static IEnumerable<Item> Multiply(IEnumerable<Item> drops, DateTime now)
    {
        var rate = Open(now).Any(campaign => campaign.type == (int)CampaignType.DoubleDrop) ? 2 : 1;
        return drops.Select(item => Item.Create(item.ItemId, item.ItemType, item.ItemNum * rate));
    }

    /// <summary>The term whose limited drops take the place of the usual ones; 0 for none.</summary>
    public static int LimitedDrops(DateTime now) =>
        MasterUtil.GetTable<LimitedDropTerm>().FirstOrDefault(term => Period.Of(term.startAt, term.endAt).Includes(now))?.id ?? 0;

    /// <summary>The cakes that a formation finds in one run. They are counted, for there are only so many.</summary>
    public static Item[] FindCakes(Player player, CardFormation formation, DateTime now)
    {
        var cakes = new List<Item>();
        foreach (var campaign in Open(now).Where(campaign => formation.CardDetails.Any(card => card.MstCardId == campaign.targetId)))
        {
            var taken = CakesOf(player, campaign);
            var student = MasterUtil.Get<MstCards>(campaign.targetId).mstCharacterId;
            if (taken.Num >= campaign.maxNum || Array.Find(MasterUtil.GetTable<MstItemCakes>(), cake => cake.mstCharacterId == student) is not { } cake)
                continue;
            taken.Num++;
            cakes.Add(Item.Create(cake.id, (int)ItemType.CharaFamiliarityBirthDay, 1));
        }
        return [.. cakes];
    }

    private static Counter CakesOf(Player player, Campaign campaign) => player.Stages.Cakes.Of(campaign.iconId, campaign.startAt);

    private static IEnumerable<Campaign> Open(DateTime now) => HomeOffers.OpenCampaigns(now).Where(campaign => campaign.type != 0);
}
