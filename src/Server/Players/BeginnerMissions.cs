using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.BeginnerMission;
using static Define.Campaign;

namespace Clubroom.Server.Players;

/// <summary>Counts what a player does, and holds it against the beginner missions.</summary>
internal static class BeginnerMissions
{
    /// <summary>What each mission of the master table asks for, and how often.</summary>
    private static readonly Dictionary<int, (Deed Deed, int Times)> Asked = new()
    {
        [1] = (Deed.FinishPractice, 1),
        [2] = (Deed.FinishPractice, 5),
        [3] = (Deed.PlayConcert, 1),
        [4] = (Deed.RaiseCardLevel, 10),
        [5] = (Deed.TalkAtHome, 10),
        [6] = (Deed.ChooseHomeStudent, 1),
        [7] = (Deed.SaveBoard, 1),
        [8] = (Deed.OpenProfile, 1),
        [9] = (Deed.WriteComment, 1),
        [10] = (Deed.CheckSettings, 1),
        [11] = (Deed.SecureData, 1),
        [12] = (Deed.WinChapterConcert, 1),
    };

    /// <summary>
    /// Has the next answer with room for it tell of the missions that a deed has brought past their half or to their end, once
    /// the tutorial has led to them. What still waits to be told says how far a mission has come since.
    /// </summary>
    /// <param name="before">How often it had been done before.</param>
    public static void TellOf(this Player player, Deed deed, int before)
    {
        if (player.IsTutorial)
            return;
        foreach (var mission in MasterUtil.GetTable<MstRookieMissions>().Where(mission => Asked.TryGetValue(mission.id, out var asked) && asked.Deed == deed && before < asked.Times))
        {
            var state = player.StateOf(mission);
            var toast = new ToastInfo { Title = mission.text ?? "", CurrentNum = state.Progress, MaxNum = state.Needed, IsMissionClear = state.IsClear };
            if (player.Toasts.FindIndex(waiting => waiting.Title == toast.Title) is >= 0 and var waiting)
                player.Toasts[waiting] = toast;
            else if (2 * state.Progress / state.Needed > 2 * before / state.Needed)
                player.Toasts.Add(toast);
        }
    }

    public static MissionState StateOf(this Player player, MstRookieMissions mission)
    {
        var (deed, times) = Asked.GetValueOrDefault(mission.id, (default, 1));
        return new(Math.Min(player.Deeds.GetValueOrDefault(deed), times), times, player.ReceivedBeginnerMissions.Contains(mission.id));
    }

    /// <summary>How often these missions still want a deed to be done.</summary>
    public static int CountMissing(this Player player, Deed deed) =>
        Math.Max(0, Asked.Values.Where(asked => asked.Deed == deed).Max(asked => asked.Times) - player.Deeds.GetValueOrDefault(deed));

    /// <summary>How many cleared missions still have a reward for the player; once all are done, the SSR card is the last one.</summary>
    public static int CountRewards(this Player player) => player.BeginnerStatus() is Status.Clear ? 1
        : MasterUtil.GetTable<MstRookieMissions>().Count(mission => player.StateOf(mission) is { IsClear: true, IsReceived: false });

    /// <summary>How the missions stand as a whole: they are over when the SSR card for them has been taken.</summary>
    public static Status BeginnerStatus(this Player player) =>
        player.TakenCampaigns.Contains(SsrCampaignType.Mission) ? Status.Received
        : player.CountOpen() == 0 ? Status.Clear
        : Status.InProgress;

    /// <summary>Whether a mission's reward is to be given now. During the tutorial one stays open: the last one leads on to the SSR card.</summary>
    public static bool IsRewardDue(this Player player, MissionState state) =>
        state is { IsClear: true, IsReceived: false } && !(player.IsTutorial && player.CountOpen() == 1);

    private static int CountOpen(this Player player) =>
        MasterUtil.GetTable<MstRookieMissions>().Count(mission => !player.ReceivedBeginnerMissions.Contains(mission.id));
}

internal readonly record struct MissionState(int Progress, int Needed, bool IsReceived)
{
    public bool IsClear => Progress >= Needed;
}
