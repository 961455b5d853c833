using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Events;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>Something that players are asked to do a number of times, and what they get for it.</summary>
/// <param name="kind">A <see cref="MissionKind"/>.</param>
/// <param name="contents">Where it is done, in words, with the colour of its icon.</param>
/// <param name="deed">A <see cref="Deed"/>.</param>
/// <param name="sceneId">The content that leads there; 0 for none.</param>
internal sealed record Mission(
    int id, string kind, string? text, string? contents, int icon, string deed, int target, int sceneId, int itemType, int itemId, int itemNum)
{
    public MissionKind Kind => Enum.Parse<MissionKind>(kind);

    public Deed Deed => Enum.Parse<Deed>(deed);

    public Item Reward => Item.Create(itemId, itemType, itemNum);
}

/// <summary>The lists of missions, as claims name them.</summary>
internal enum MissionKind
{
    Daily = 1,
    Weekly = 2,
    Normal = 3,
    Event = 4,
    Campaign = 6,
}

/// <summary>Follows the missions of all lists, each since it began.</summary>
internal static class Missions
{
    /// <summary>Begins to count for all lists that have begun.</summary>
    public static void TurnMissions(this Player player, DateTime now)
    {
        foreach (var kind in Enum.GetValues<MissionKind>())
            player.TallyOf(kind, now);
        if (StepupMissions.Running(now) is { } stepup)
            player.StepupTally(stepup, now);
    }

    /// <summary>What was done in this round of a campaign or event, since the player first came in it.</summary>
    public static Tally TallyOf(this Player player, Rounds<Tally> tallies, int id, string? startAt, DateTime now) =>
        tallies.Of(id, startAt, () => Tally.From(now, player.Deeds));

    public static int RunningEvent(DateTime now) => EventCalendar.OpenAt(now)?.Id ?? 0;

    public static int RunningCampaign(DateTime now) =>
        MasterUtil.GetTable<MstMissionCampaigns>().Where(c => Period.Of(c.startAt, c.endAt).Includes(now)).Select(c => c.id).FirstOrDefault();

    /// <summary>A list with the missions to claim first and those that are done last.</summary>
    public static MissionInfo ListMissions(this Player player, MissionKind kind, DateTime now)
    {
        if (player.TallyOf(kind, now) is not { } tally)
            return new();
        var missions = MasterUtil.GetTable<Mission>().Where(mission => mission.Kind == kind).ToLookup(mission => tally.Received.Contains(mission.id), mission => player.Describe(mission, tally));
        return new()
        {
            IsShowBadge = missions[false].Any(mission => mission.IsRewardMission),
            MissionDataList = [.. missions[false].OrderByDescending(mission => mission.IsRewardMission)],
            CompletedMissionDataList = [.. missions[true]],
        };
    }

    public static bool HasMissionReward(this Player player, DateTime now) => Enum.GetValues<MissionKind>().Any(kind => player.ListMissions(kind, now).IsShowBadge);

    /// <summary>Gives the rewards of missions that are done. Those that the player can't hold stay to be claimed.</summary>
    public static (Item[] Given, bool IsOverLimit) Claim(this Player player, MissionKind kind, IEnumerable<MissionData> missions, DateTime now)
    {
        var (given, isOverLimit) = (new List<Item>(), false);
        foreach (var mission in missions.Where(mission => mission.IsRewardMission))
        {
            if (!player.Give(mission.ItemInfo!, now))
            {
                isOverLimit = true;
                continue;
            }
            player.TallyOf(kind, now)!.Received.Add(mission.MissionId);
            player.Do(Deed.TakeMissionReward);
            given.Add(mission.ItemInfo!);
        }
        return ([.. given], isOverLimit);
    }

    /// <summary>How often missions of any kind still want a deed to be done.</summary>
    public static int CountMissing(this Player player, Deed deed, DateTime now) => MasterUtil.GetTable<Mission>()
        .Where(mission => mission.Deed == deed)
        .Select(mission => player.TallyOf(mission.Kind, now) is { } tally ? mission.target - tally.Count(deed, player.Deeds) : 0)
        .Append(player.CountMissing(deed)).Max();

    public static Tally? TallyOf(this Player player, MissionKind kind, DateTime now)
    {
        var book = player.Missions;
        return kind switch
        {
            MissionKind.Daily => Since(ClubTime.DayOf(now)),
            MissionKind.Weekly => Since(ClubTime.MondayOf(now)),
            MissionKind.Normal => book.Always,
            MissionKind.Event => MasterUtil.Find<MstEvents>(RunningEvent(now)) is { } running ? player.TallyOf(book.Events, running.id, running.startAt, now) : null,
            _ => MasterUtil.Find<MstMissionCampaigns>(RunningCampaign(now)) is { } running ? player.TallyOf(book.Campaigns, running.id, running.startAt, now) : null,
        };

        Tally Since(DateOnly day) => book.Days.Of((int)kind, day.ToDateTime(default), () => Tally.From(now, player.Deeds));
    }

    private static MissionData Describe(this Player player, Mission mission, Tally tally)
    {
        var done = Math.Clamp(tally.Count(mission.Deed, player.Deeds), 0, mission.target);
        return new()
        {
            MissionId = mission.id,
            ItemInfo = mission.Reward,
            ContentsName = mission.contents ?? "",
            ContentsIconType = mission.icon,
            CurrentAchievementNum = tally.Received.Contains(mission.id) ? mission.target : done,
            NeedAchievementNum = mission.target,
            MissionDescription = mission.text ?? "",
            ChangeSceneId = mission.sceneId,
            IsRewardMission = done >= mission.target && !tally.Received.Contains(mission.id),
        };
    }
}
