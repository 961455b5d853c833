/*
 * Lists missions by kind and pays their rewards, for one mission or for a whole kind. Both sorts
 * of claim meet in Claim, which lets the player take the rewards and then has ShowLists fill the
 * five lists, so the answer shows the state after the claim. Step-up and beginner missions don't
 * pass through Claim and have answers of their own.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.BeginnerMission;
using static Define.TutorialDefine.TutorialProgressType;

namespace Clubroom.Server.Answers;

/// <summary>What players are asked to do, and what they get for it.</summary>
internal sealed class MissionAnswers : AnswerFamily
{
    public MissionAnswers()
    {
        On(new BeginnerMissionPost(), ShowBeginnerMissions);
        // RunningEvent gives 0 when no event is on, and the event tab is then hidden.
        On(new MissionGet(), call => ShowLists(call, new MissionContents
        {
            IsShowEventTab = Missions.RunningEvent(call.Now) != 0,
            ShowEventId = Missions.RunningEvent(call.Now),
            ShowCampaignId = Missions.RunningCampaign(call.Now),
        }));
        On(new StepupMissionPost(), call =>
        {
            // Running gives null outside a campaign, and the request is then refused as expired
            // before any reward is looked at.
            var campaign = StepupMissions.Running(call.Now) ?? throw new Refusal(RvbExceptionCode.EVENT_EXPIRED, "特別課題は終わりました");
            var (pages, isOverLimit) = call.Player.TakeStepupRewards(campaign, call.Now);
            return new() { MstStepupMissionId = campaign.id, MissionPageList = pages, IsItemOverflow = isOverLimit };
        });
        On(new MissionReceiveRewardPost(), (call, claim) =>
        {
            var (player, now, kind) = (call.Player, call.Now, (MissionKind)claim.MissionTypeId);
            // The claim is checked against the missions as they are listed now, not against what
            // the client believes. An id that isn't in this kind's list, or a mission without the
            // reward flag, leaves the array empty and is refused.
            var mission = Array.FindAll(player.ListMissions(kind, now).MissionDataList, mission => mission.MissionId == claim.MissionId && mission.IsRewardMission);
            if (mission.Length == 0)
            {
                // A claim for an event that has ended gets its own code, so the client can tell it
                // from a reward that can't be claimed for another reason.
                throw kind is MissionKind.Event && Missions.RunningEvent(now) == 0
                    ? new Refusal(RvbExceptionCode.EVENT_EXPIRED, "イベントは終わりました")
                    : new Refusal(RvbExceptionCode.MISSION_REWARD_TIME_OUT, "その課題のごほうびは受け取れません");
            }
            return Claim<MissionReceiveRewardContents>(call, kind, mission);
        });
        On(new MissionBulkReceiveRewardPost(), (call, claim) =>
        {
            // The whole list goes to Claim unfiltered, so it is up to Player.Claim which of these
            // missions pay. Unlike the single claim, a list with nothing to take isn't refused
            // here.
            var kind = (MissionKind)claim.MissionTypeId;
            return Claim<MissionBulkReceiveRewardContents>(call, kind, call.Player.ListMissions(kind, call.Now).MissionDataList);
        });
    }

    private static T Claim<T>(Call call, MissionKind kind, MissionData[] missions) where T : MissionRewardContents, new()
    {
        // This must come before ShowLists, or the lists would show the missions as they were
        // before the claim.
        var (given, isOverLimit) = call.Player.Claim(kind, missions, call.Now);
        return ShowLists(call, new T { RewardItemList = given, IsOverLimitItem = isOverLimit, ChallengeCountInfo = new() });
    }

    /// <summary>
    /// Fills the part that the answers have in common and returns the same object, so callers set
    /// their own fields first.
    /// </summary>
    private static T ShowLists<T>(Call call, T contents) where T : MissionListContents
    {
        contents.DailyMissionInfo = List(MissionKind.Daily);
        contents.WeeklyMissionInfo = List(MissionKind.Weekly);
        contents.NormalMissionInfo = List(MissionKind.Normal);
        contents.EventMissionInfo = List(MissionKind.Event);
        contents.CampaignMissionInfo = List(MissionKind.Campaign);
        return contents;

        MissionInfo List(MissionKind kind) => call.Player.ListMissions(kind, call.Now);
    }

    /// <summary>Looking at the beginner missions hands out the rewards of those that have been cleared since.</summary>
    private static BeginnerMissionContents ShowBeginnerMissions(Call call)
    {
        // These tutorial steps are reached before the list is built, so the states worked out
        // below already take them into account.
        TutorialRoad.Reach(call.Player, NormalTutorialFinish, GachaTutorialFinish);
        return new()
        {
            MissionDataList = [.. MasterUtil.GetTable<MstRookieMissions>().Select(mission => Show(call, mission))],
        };
    }

    private static BeginnerMissionData Show(Call call, MstRookieMissions mission)
    {
        var state = call.Player.StateOf(mission);
        // Decided before the mission is added to the received ones, and kept for the status below.
        // The added id is what marks the reward as given for later calls.
        var isNew = call.Player.IsRewardDue(state);
        if (isNew)
        {
            call.Player.ReceivedBeginnerMissions.Add(mission.id);
            call.Player.GiveOrSend(Item.Create(mission.itemId, mission.itemType, mission.itemNum), "新任課題のごほうび", call.Now);
        }
        // Received stands for a reward handed out by this very call, and Clear for one that was
        // received earlier. A mission that pays now is thus sent as Received, and as Clear the
        // next time.
        return new()
        {
            MstMissionId = mission.id,
            Status = (int)(isNew ? Status.Received : state.IsReceived ? Status.Clear : Status.InProgress),
            Progress = state.Progress,
            ProgressMax = state.Needed,
        };
    }
}
