/*
 * Runs campaigns whose missions are grouped into pages. Each mission is paired by id with a
 * `StepupGoal`, and progress comes from a tally that holds the player's counts and the ids of
 * missions already rewarded. A page is done once all its missions are in `Received`, and only then
 * does the next one open. `HasStepupReward` merely looks for something to take, while
 * `TakeStepupRewards` hands it out and builds the pages to show. Both walk the pages through the
 * lazy `OpenPages`, which reads the tally as it goes.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.StepupMission;

namespace Clubroom.Server.Players;

/// <summary>What a step-up mission counts, and how often it is to be done. Its text and its reward stand in the master table.</summary>
/// <param name="deed">A <see cref="Players.Deed"/>.</param>
internal sealed record StepupGoal(int id, string deed, int target)
{
    /// <summary>
    /// Parses the name from the table at each read; a name that `Deed` lacks throws an
    /// `ArgumentException`.
    /// </summary>
    public Deed Deed => Enum.Parse<Deed>(deed);
}

/// <summary>Follows the missions of a campaign whose pages open one after another.</summary>
internal static class StepupMissions
{
    /// <summary>
    /// If periods overlap, the first row of the table wins; null means that no campaign is running.
    /// </summary>
    public static MstStepupMissions? Running(DateTime now) =>
        MasterUtil.GetTable<MstStepupMissions>().FirstOrDefault(campaign => Period.Of(campaign.startAt, campaign.endAt).Includes(now));

    /// <summary>What the player has done since the campaign began, on pages that are still closed too.</summary>
    public static Tally StepupTally(this Player player, MstStepupMissions campaign, DateTime now) =>
        player.TallyOf(player.Missions.StepUps, campaign.id, campaign.startAt, now);

    /// <summary>
    /// Pages that are done have nothing left to take, so in effect this asks about the first page
    /// that isn't. Goals reached on later pages don't count yet.
    /// </summary>
    public static bool HasStepupReward(this Player player, MstStepupMissions campaign, DateTime now)
    {
        var tally = player.StepupTally(campaign, now);
        return OpenPages(campaign, tally, now).SelectMany(MissionsOf).Any(mission => !tally.Received.Contains(mission.id) && player.HasReached(mission, tally));
    }

    /// <summary>Gives the rewards of all that has been reached on open pages, and shows every page as it is then.</summary>
    public static (StepupMissionMissionPageData[] Pages, bool IsOverLimit) TakeStepupRewards(this Player player, MstStepupMissions campaign, DateTime now)
    {
        var tally = player.StepupTally(campaign, now);
        var isOverLimit = false;
        var pages = new List<StepupMissionMissionPageData>();
        // Don't turn `OpenPages` into a list first: it checks whether a page is done only after
        // this body has run, so one call can finish page 1 and go on to page 2.
        foreach (var page in OpenPages(campaign, tally, now))
        {
            // Has to be read before the rewards are taken, as it tells a page finished earlier
            // from one finished in this call.
            var wasDone = IsDone(page, tally);
            // `ToArray` makes the taking happen here; left lazy, the status below would be judged
            // on the old tally.
            var missions = MissionsOf(page).Select(TakeReward).ToArray();
            // Completed was done before, Complete has become done just now, and Release still has
            // missions left. Page rewards hang on Complete alone, so they are given once.
            var status = wasDone ? PageStatus.Completed : IsDone(page, tally) ? PageStatus.Complete : PageStatus.Release;
            pages.Add(Show(page, status, missions, status is PageStatus.Complete ? TakePageRewards(page) : []));
        }
        // The open pages are a prefix of the same ordered list, so skipping as many leaves the
        // closed ones: with 5 pages and 2 open, the last 3 follow. Their missions show progress
        // but give nothing.
        pages.AddRange(PagesOf(campaign).Skip(pages.Count).Select(page => Show(page, PageStatus.None, MissionsOf(page).Select(mission => player.Show(mission, tally)), [])));
        return ([.. pages], isOverLimit);

        StepupMissionMissionData TakeReward(MstStepupMissionDetails mission)
        {
            if (tally.Received.Contains(mission.id) || !player.HasReached(mission, tally))
                return player.Show(mission, tally);
            var reward = Item.Create(mission.itemId, mission.itemType, mission.itemNum);
            // A reward that can't be given leaves the mission out of `Received`. It can be taken
            // in a later call, and until then the page isn't done and the next stays closed.
            if (!player.Give(reward, now))
            {
                isOverLimit = true;
                return player.Show(mission, tally);
            }
            tally.Received.Add(mission.id);
            return player.Show(mission, tally, reward);
        }

        Item[] TakePageRewards(MstStepupMissionSteps page)
        {
            var rewards = MasterUtil.GetTable<MstStepupMissionClearRewards>()
                .Where(reward => reward.mstStepupMissionId == page.mstStepupMissionId && reward.step == page.step)
                .Select(reward => Item.Create(reward.itemId, reward.itemType, reward.itemNum))
                .ToArray();
            // Unlike the mission rewards, these don't affect `isOverLimit`.
            foreach (var reward in rewards)
                player.GiveOrSend(reward, $"特別課題の{page.step}ページをクリアしたごほうび", now);
            return rewards;
        }
    }

    private static IEnumerable<MstStepupMissionSteps> PagesOf(MstStepupMissions campaign) =>
        MasterUtil.GetTable<MstStepupMissionSteps>().Where(page => page.mstStepupMissionId == campaign.id).OrderBy(page => page.step);

    /// <summary>The pages up to the first that isn't done. Rewards taken from one while this goes on open the next.</summary>
    private static IEnumerable<MstStepupMissionSteps> OpenPages(MstStepupMissions campaign, Tally tally, DateTime now)
    {
        // A page whose own start is still to come ends the walk, even if all before it are done.
        foreach (var page in PagesOf(campaign).TakeWhile(page => Period.Of(page.startAt, campaign.endAt).Includes(now)))
        {
            yield return page;
            if (!IsDone(page, tally))
                yield break;
        }
    }

    /// <summary>
    /// Missions are tied to a page by campaign and step, not by the page's id.
    /// </summary>
    private static IEnumerable<MstStepupMissionDetails> MissionsOf(MstStepupMissionSteps page) => MasterUtil.GetTable<MstStepupMissionDetails>()
        .Where(mission => mission.mstStepupMissionId == page.mstStepupMissionId && mission.step == page.step)
        .OrderBy(mission => mission.stepIndex);

    /// <summary>
    /// Reaching the goals isn't enough; the rewards must have been received. A page without
    /// missions counts as done.
    /// </summary>
    private static bool IsDone(MstStepupMissionSteps page, Tally tally) => MissionsOf(page).All(mission => tally.Received.Contains(mission.id));

    private static bool HasReached(this Player player, MstStepupMissionDetails mission, Tally tally)
    {
        var goal = MasterUtil.Get<StepupGoal>(mission.id);
        return tally.Count(goal.Deed, player.Deeds) >= goal.target;
    }

    private static StepupMissionMissionPageData Show(MstStepupMissionSteps page, PageStatus status, IEnumerable<StepupMissionMissionData> missions, Item[] rewards) => new()
    {
        MstMissionPageId = page.id,
        Status = (int)status,
        MissionDataList = [.. missions],
        RewardItemList = rewards,
    };

    /// <param name="reward">What the player has received for it just now.</param>
    private static StepupMissionMissionData Show(this Player player, MstStepupMissionDetails mission, Tally tally, Item? reward = null)
    {
        // A mission rewarded just now is already in `Received`, so the status looks at `reward`
        // first. Received missions show the full target; others are clamped, so a count of 8 for a
        // target of 5 shows 5.
        var (goal, isReceived) = (MasterUtil.Get<StepupGoal>(mission.id), tally.Received.Contains(mission.id));
        return new()
        {
            MstMissionDetailId = mission.id,
            Status = (int)(reward is not null ? PanelStatus.Get : isReceived ? PanelStatus.Geted : PanelStatus.None),
            Progress = isReceived ? goal.target : Math.Clamp(tally.Count(goal.Deed, player.Deeds), 0, goal.target),
            ProgressMax = goal.target,
            RewardItem = reward,
        };
    }
}
