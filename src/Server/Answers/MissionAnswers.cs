using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.BeginnerMission;

namespace Clubroom.Server.Answers;

/// <summary>What players are asked to do, and what they get for it.</summary>
internal sealed class MissionAnswers : AnswerFamily
{
    public MissionAnswers() => On(new BeginnerMissionPost(), ShowBeginnerMissions);

    /// <summary>Looking at the beginner missions hands out the rewards of those that have been cleared since.</summary>
    private static BeginnerMissionContents ShowBeginnerMissions(Call call)
    {
        TutorialRoad.Reach(call.Player, 115, 214);
        return new()
        {
            MissionDataList = [.. MasterUtil.GetTable<MstRookieMissions>().Select(mission => Show(call, mission))],
            HeaderData = PlayerStatus.Header(call),
        };
    }

    private static BeginnerMissionData Show(Call call, MstRookieMissions mission)
    {
        var state = call.Player.StateOf(mission);
        var isNew = state is { IsClear: true, IsReceived: false };
        if (isNew)
        {
            call.Player.ReceivedBeginnerMissions.Add(mission.id);
            call.Player.GiveOrSend(Item.Create(mission.itemId, mission.itemType, mission.itemNum), "新任課題のごほうび", call.Now);
        }
        return new()
        {
            MstMissionId = mission.id,
            Status = (int)(isNew ? Status.Received : state.IsReceived ? Status.Clear : Status.InProgress),
            Progress = state.Progress,
            ProgressMax = state.Needed,
        };
    }
}
