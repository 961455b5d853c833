using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Plays;
using MasterModel;
using static Define.Banner;

namespace Clubroom.Server.Players;

/// <summary>The player's rank, strength and purse, as the header shows them on every screen.</summary>
internal static class PlayerStatus
{
    private const int OpenStatus = 1;
    private const int LogosAtHome = 2;

    public static HeaderData Header(Call call) => new() { UserStatus = Of(call.Player, call.Now) };

    /// <summary>SP come with the first concert that can be played.</summary>
    public static bool HasSp(Player player) => player.Stages.Concerts.Count > 0;

    private static UserStatus Of(Player player, DateTime now)
    {
        var rank = PlayerRank.At(player.Exp);
        var status = new UserStatus
        {
            Rank = rank.Level,
            CurrentExp = player.Exp,
            CurrentRankExp = rank.Begin,
            NextRankExp = rank.End,
            CurrentStamina = player.Stamina.At(now, rank.Stamina),
            MaxStamina = rank.Stamina.Full,
            StaminaRecoveryIntervalSec = rank.Stamina.SecondsPerPoint,
            StaminaRecoverySecondTime = player.Stamina.SecondsToNextPoint(now, rank.Stamina),
            CurrentSp = player.Sp.At(now, PlayerRank.Sp),
            MaxSp = PlayerRank.Sp.Full,
            SpRecoveryIntervalSec = PlayerRank.Sp.SecondsPerPoint,
            SpRecoverySecondTime = player.Sp.SecondsToNextPoint(now, PlayerRank.Sp),
            CoinNum = player.Count(ItemType.VirtualCoin),
            MemoryPieceNum = player.Count(ItemType.CardPoint),
            MedalNum = player.Count(ItemType.Medal),
            ShowRosterBadge = Wardrobe.Students().Any(student => player.HasNews(student.id)),
            ShowClubBadge = player.Stages.HasNewStage,
            ShowClubStopBadge = player.Practice is not null || player.Concert is not null,
            ShowStoryBadge = player.Stories.Stories.Exists(story => !story.IsRead),
            ShowItemListBadge = player.Items.Exists(item => item.Until != default && item.Until - now < TimeSpan.FromDays(1)),
            ShowFriendBadge = player.Friends.Received.Count > 0,
            ShowMyboardBadge = player.ListDecorations().Any(decoration => !player.Boards.HasTold(decoration)),
            ShowProfileBadge = player.Titles.HasNew(pinBadges: false) || player.Titles.HasNew(pinBadges: true),
            ShowPresentCount = player.Waiting(now).Length,
            BeginnerMissionStatus = (int)player.BeginnerStatus(),
            IsShowMissionBadge = player.HasMissionReward(now),
            ShowNotesShopBadge = !player.IsTutorial && NotesCounter.LimitedOffers(player, now).Except(player.Purchases.SeenOffers).Any(),
            ShowPossessionStatusBadge = player.LosesNotesSoon(now),
            IsSpRelease = HasSp(player),
            IsTutorialComplete = !player.IsTutorial,
            OpenEvents = [.. Events(player, now).Select(e => new OpenEvents { EventId = e.Id, EventStatus = OpenStatus })],
            OpenBanners = [.. Logos(player, now).Take(LogosAtHome).Select(e => new OpenBanners
            {
                CategoryId = (int)e.Kind,
                Id = e.Id,
                CardId = e.Kind is IconType.Gachas ? GachaCounter.FaceOf(e.Id) : 0,
                BalloonText = e.Kind is IconType.Gachas ? GachaCounter.OfferOf(e.Id).balloon ?? "" : "",
                DateText = ApiJson.Date(e.Period.End),
                Status = OpenStatus,
                LimitSeconds = e.Period.SecondsLeft(now),
            })],
        };
        if (!player.IsTutorial && StepupMissions.Running(now) is { } stepup)
            AddStepupLogo(status, player, stepup, now);
        return status;
    }

    private static void AddStepupLogo(UserStatus status, Player player, MstStepupMissions campaign, DateTime now)
    {
        var period = Period.Of(campaign.startAt, campaign.endAt);
        (status.StepupBannerCategoryId, status.StepupBannerId, status.StepupBannerStatus) = ((int)IconType.StepupMission, campaign.id, OpenStatus);
        (status.StepupBannerDateText, status.StepupBannerLimitSeconds) = (period.EndText, period.SecondsLeft(now));
        status.StepupBannerIsShowBadge = player.HasStepupReward(campaign, now);
    }

    /// <summary>The events that are on; they wait for players who are still learning the game.</summary>
    private static IEnumerable<(int Id, Period Period)> Events(Player player, DateTime now) => player.IsTutorial ? [] :
        MasterUtil.GetTable<MstEvents>()
            .Select(e => (e.id, Period: Period.Of(e.startAt, e.endAt)))
            .Where(e => e.Period.Includes(now));

    /// <summary>What is on for a time: an event, the newest gacha, the other events.</summary>
    private static IEnumerable<(IconType Kind, int Id, Period Period)> Logos(Player player, DateTime now)
    {
        var events = Events(player, now).Select(e => (IconType.Events, e.Id, e.Period)).ToArray();
        var gachas = MasterUtil.GetTable<MstGachas>()
            .Select(gacha => (IconType.Gachas, gacha.id, Period: Period.Of(gacha.startAt, gacha.endAt)))
            .Where(gacha => !player.IsTutorial && gacha.Period.HasEnd && gacha.Period.Includes(now) && GachaCounter.HasDrawLeft(player, gacha.id, now))
            .OrderByDescending(gacha => gacha.Period.Start);
        return [.. events.Take(1), .. gachas.Take(1), .. events.Skip(1)];
    }
}

/// <summary>A rank, the experience with which it begins and ends, and how much stamina it allows.</summary>
internal sealed record PlayerRank(int Level, int Begin, int End, Measure Stamina)
{
    public static readonly Measure Sp = new(10, SecondsPerPoint: 1800);

    private const int SecondsPerStamina = 180;

    /// <summary>The end of the last rank.</summary>
    public static int MostExp => MasterUtil.GetTable<MstUserLvParams>() is [.., var last] ? Of(last).End : int.MaxValue;

    public static PlayerRank At(int exp) =>
        MasterUtil.GetTable<MstUserLvParams>().LastOrDefault(rank => (int)rank.totalExp <= exp) is { } rank
            ? Of(rank)
            : new(1, 0, 100, new(50, SecondsPerStamina));

    /// <summary>The experience with which a rank begins.</summary>
    public static int ExpAt(int level) => (int)MasterUtil.GetFirst<MstUserLvParams>(rank => rank.level == level).totalExp;

    /// <summary>The ranks that lie above one, up to another.</summary>
    public static IEnumerable<PlayerRank> Between(PlayerRank before, PlayerRank after) =>
        MasterUtil.GetTable<MstUserLvParams>().Where(rank => before.Level < rank.level && rank.level <= after.Level).Select(Of);

    private static PlayerRank Of(MstUserLvParams rank) =>
        new(rank.level, (int)rank.totalExp, (int)(rank.totalExp + rank.needExp), new(rank.maxStamina, SecondsPerStamina));
}
