/*
 * Moves older counters, which carried no round of their own, into the rounds kept per id and
 * start. Renew reads the file in its old shape and works out the round for each counter: from the
 * tally's own Since for missions, and from the player's last login for cakes and gachas, whose old
 * counts have no time. Counters that fit no such round are left behind.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Answers;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>What players had counted before <see cref="Rounds{T}"/> did. It belongs to the round that ran when they counted it.</summary>
internal sealed class BeforeRounds
{
    public OldMissions Missions = new();
    public OldStages Stages = new();
    public OldGacha Gacha = new();

    public static void Renew(Player player, byte[] file)
    {
        var old = ApiJson.Read<BeforeRounds>(file)!;
        var missions = player.Missions;
        // The round starts at midnight of the day the tally began, not today, so yesterday's
        // progress stays with yesterday. The weekly one goes by its Monday in the same way.
        missions.Days.Of((int)MissionKind.Daily, ClubTime.DayOf(old.Missions.Daily.Since).ToDateTime(default), () => old.Missions.Daily);
        missions.Days.Of((int)MissionKind.Weekly, ClubTime.MondayOf(old.Missions.Weekly.Since).ToDateTime(default), () => old.Missions.Weekly);
        Sort<MstEvents>(old.Missions.Events, missions.Events, row => (row.startAt, row.endAt));
        Sort<MstMissionCampaigns>(old.Missions.Campaigns, missions.Campaigns, row => (row.startAt, row.endAt));
        Sort<MstStepupMissions>(old.Missions.StepUps, missions.StepUps, row => (row.startAt, row.endAt));

        // Only campaigns open at the last login are visited, and one without an old count gets 0.
        foreach (var campaign in HomeOffers.OpenCampaigns(player.LastLoginAt))
            player.Stages.Cakes.Of(campaign.iconId, campaign.startAt).Num = old.Stages.CampaignCakes.GetValueOrDefault(campaign.iconId);
        foreach (var gacha in MasterUtil.GetTable<MstGachas>().Where(gacha => Period.Of(gacha.startAt, gacha.endAt).Includes(player.LastLoginAt)))
        {
            var (gains, price) = (player.Gacha.Gains.Of(gacha.id, gacha.startAt), MasterUtil.Find<MstGachaUpperLimitTypes>(gacha.id)?.limitCount ?? 0);
            gains.Cards = old.Gacha.Exchanged.GetValueOrDefault(gacha.id, []);
            // Points become the total gained, so what was spent on exchanges is added back: 50
            // left and 2 cards at 200 each make 450. Without a limit row the price is 0 and only
            // the remaining points count.
            gains.Points = player.Gacha.Points.GetValueOrDefault(gacha.id) + gains.Cards.Count * price;
        }
    }

    private static void Sort<T>(Dictionary<int, Tally> tallies, Rounds<Tally> rounds, Func<T, (string? StartAt, string? EndAt)> period) where T : class
    {
        foreach (var (id, tally) in tallies)
        {
            // A tally is dropped if its row is gone from the table or if it began outside the
            // row's current period, as when an id has been given new dates.
            if (MasterUtil.Find<T>(id) is { } row && period(row) is var (startAt, endAt) && Period.Of(startAt, endAt).Includes(tally.Since))
                rounds.Of(id, startAt, () => tally);
        }
    }

    public sealed class OldMissions
    {
        public Tally Daily = new(), Weekly = new();
        public Dictionary<int, Tally> Events = [], Campaigns = [], StepUps = [];
    }

    public sealed class OldStages
    {
        public Dictionary<int, int> CampaignCakes = [];
    }

    public sealed class OldGacha
    {
        public Dictionary<int, List<int>> Exchanged = [];
    }
}
