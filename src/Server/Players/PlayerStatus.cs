/*
 * Builds the header's snapshot of a player at one moment and works out ranks from experience. Of
 * finds the rank first, measures stamina and SP against it and the given time, then adds purse,
 * badges, open events and logos; a running step-up campaign is written into the finished status
 * last. Nothing is cached, so whatever changes the player afterwards is missing from a header
 * already built. PlayerRank reads its steps from MstUserLvParams and depends on their order. Other
 * code uses it too, such as the profile that friends see.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Events;
using Clubroom.Server.Plays;
using MasterModel;
using static Define.Banner;

namespace Clubroom.Server.Players;

/// <summary>The player's rank, strength and purse, as the header shows them on every screen.</summary>
internal static class PlayerStatus
{
    /// <summary>
    /// Sent with gachas and the step-up campaign. Events send the state of their turn instead.
    /// </summary>
    private const int OpenStatus = 1;
    /// <summary>
    /// Events are put before gachas, so two open events leave no room for a gacha, while one event
    /// leaves room for the newest gacha only.
    /// </summary>
    private const int LogosAtHome = 2;

    public static HeaderData Header(Call call) => Header(call.Player, call.Now);

    /// <summary>
    /// Takes the time as an argument so that gauges, badges and countdowns all refer to the same
    /// moment.
    /// </summary>
    public static HeaderData Header(Player player, DateTime now) => new() { UserStatus = Of(player, now) };

    /// <summary>SP come with the first concert that can be played.</summary>
    public static bool HasSp(Player player) => player.Stages.Concerts.Count > 0 || player.Events.Exists(round => round.Stages.Concerts.Count > 0);

    private static UserStatus Of(Player player, DateTime now)
    {
        // Has to come before the status: how much stamina the player can have depends on the rank,
        // whereas the measure of SP is the same for all.
        var rank = PlayerRank.At(player.Exp);
        // The three experience values are totals: in a rank that begins at 100 and ends at 250, a
        // player with 180 has done 80 of 150. An item without an end has the default date and must
        // be left out of the item badge, or it would seem to have ended long ago; one with 23
        // hours left shows the badge, one with exactly 24 doesn't. IsTutorialComplete follows the
        // beginner missions, not IsTutorial. The roster badge may go through the notebooks of all
        // students before it finds no news.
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
            ShowTradeBadge = player.Trades.HasUsedUp,
            ShowFriendBadge = player.Friends.Received.Count > 0,
            ShowMyboardBadge = player.ListDecorations().Any(player.Boards.IsNew),
            ShowProfileBadge = player.Titles.HasNew(pinBadges: false) || player.Titles.HasNew(pinBadges: true),
            ShowPresentCount = player.Waiting(now).Length,
            BeginnerMissionStatus = (int)player.BeginnerStatus(),
            IsShowMissionBadge = player.HasMissionReward(now),
            ShowNotesShopBadge = !player.IsTutorial && NotesCounter.LimitedOffers(player, now).Except(player.Purchases.SeenOffers).Any(),
            ShowPossessionStatusBadge = player.LosesNotesSoon(now),
            IsSpRelease = HasSp(player),
            ShowDataLinkBadge = !player.IsTutorial && !player.Credentials.IsSecured,
            IsTutorialComplete = player.BeginnerStatus() is Define.BeginnerMission.Status.Received,
            OpenEvents = [.. Events(player, now).Select(turn => new OpenEvents { EventId = turn.Id, EventStatus = (int)turn.State })],
            OpenBanners = [.. Events(player, now).Select(turn => Logo(turn, now)).Concat(Gachas(player, now).Select(gacha => Logo(gacha, now))).Take(LogosAtHome)],
        };
        // Without a running campaign, or during the tutorial, the step-up fields keep their
        // default values.
        if (!player.IsTutorial && StepupMissions.Running(now) is { } stepup)
            AddStepupLogo(status, player, stepup, now);
        return status;
    }

    /// <summary>
    /// Fills the status that Of has already made, so it returns nothing.
    /// </summary>
    private static void AddStepupLogo(UserStatus status, Player player, MstStepupMissions campaign, DateTime now)
    {
        // End text and countdown come from one period, so they can't contradict each other.
        var period = Period.Of(campaign.startAt, campaign.endAt);
        (status.StepupBannerCategoryId, status.StepupBannerId, status.StepupBannerStatus) = ((int)IconType.StepupMission, campaign.id, OpenStatus);
        (status.StepupBannerDateText, status.StepupBannerLimitSeconds) = (period.EndText, period.SecondsLeft(now));
        status.StepupBannerIsShowBadge = player.HasStepupReward(campaign, now);
    }

    /// <summary>Events wait for players who are still learning the game.</summary>
    private static EventTurn[] Events(Player player, DateTime now) => player.IsTutorial ? [] : EventCalendar.At(now);

    /// <summary>What can be drawn for a time, the newest first.</summary>
    private static IEnumerable<MstGachas> Gachas(Player player, DateTime now) => MasterUtil.GetTable<MstGachas>()
        .Where(gacha => !player.IsTutorial && PeriodOf(gacha) is { HasEnd: true } period && period.Includes(now) && GachaCounter.HasDrawLeft(player, gacha.id, now))
        .OrderByDescending(gacha => PeriodOf(gacha).Start).ThenByDescending(gacha => gacha.id);

    /// <summary>
    /// Filter, order and logo all get their dates here. A gacha without an end fails the HasEnd
    /// test and gets no logo.
    /// </summary>
    private static Period PeriodOf(MstGachas gacha) => Period.Of(gacha.startAt, gacha.endAt);

    /// <summary>
    /// The date shown is the end of the period, but the countdown runs to GoneAt, so the two
    /// needn't meet. Fractions of a second are cut off: 90.7 becomes 90.
    /// </summary>
    private static OpenBanners Logo(EventTurn turn, DateTime now) => new()
    {
        CategoryId = (int)IconType.Events,
        Id = turn.Id,
        DateText = ApiJson.Date(turn.Period.End),
        Status = (int)turn.State,
        LimitSeconds = (int)(turn.GoneAt - now).TotalSeconds,
    };

    /// <summary>
    /// Unlike an event, a gacha brings a card and a balloon text; a missing text is sent as an
    /// empty one.
    /// </summary>
    private static OpenBanners Logo(MstGachas gacha, DateTime now) => new()
    {
        CategoryId = (int)IconType.Gachas,
        Id = gacha.id,
        CardId = GachaCounter.FaceOf(gacha.id),
        BalloonText = GachaCounter.OfferOf(gacha.id).balloon ?? "",
        DateText = PeriodOf(gacha).EndText,
        Status = OpenStatus,
        LimitSeconds = PeriodOf(gacha).SecondsLeft(now),
    };
}

/// <summary>A rank, the experience with which it begins and ends, and how much stamina it allows.</summary>
internal sealed record PlayerRank(int Level, int Begin, int End, Measure Stamina)
{
    /// <summary>
    /// Ten points at 1800 seconds each: from empty to full takes 18,000 seconds, or five hours.
    /// </summary>
    public static readonly Measure Sp = new(10, SecondsPerPoint: 1800);

    /// <summary>
    /// The pace is the same in every rank, so a higher limit takes longer to fill: 50 points need
    /// 9000 seconds, or two and a half hours.
    /// </summary>
    private const int SecondsPerStamina = 180;

    /// <summary>The end of the last rank.</summary>
    public static int MostExp => MasterUtil.GetTable<MstUserLvParams>() is [.., var last] ? Of(last).End : int.MaxValue;

    /// <summary>
    /// Takes the last row whose start has been reached, so the rows must be in ascending order of
    /// totalExp. With starts at 0, 100 and 250, both 100 and 180 give the second row, and anything
    /// from 250 on stays in the third. If no row fits, as with an empty table, a first rank from 0
    /// to 100 with 50 stamina stands in.
    /// </summary>
    public static PlayerRank At(int exp) =>
        MasterUtil.GetTable<MstUserLvParams>().LastOrDefault(rank => (int)rank.totalExp <= exp) is { } rank
            ? Of(rank)
            : new(1, 0, 100, new(50, SecondsPerStamina));

    /// <summary>The experience with which a rank begins.</summary>
    public static int ExpAt(int level) => (int)MasterUtil.GetFirst<MstUserLvParams>(rank => rank.level == level).totalExp;

    /// <summary>The ranks that lie above one, up to another.</summary>
    public static IEnumerable<PlayerRank> Between(PlayerRank before, PlayerRank after) =>
        MasterUtil.GetTable<MstUserLvParams>().Where(rank => before.Level < rank.level && rank.level <= after.Level).Select(Of);

    /// <summary>
    /// The table holds the start and the length of a rank, so the end is their sum: 100 and 150
    /// give 250, which already belongs to the next rank if that begins there.
    /// </summary>
    private static PlayerRank Of(MstUserLvParams rank) =>
        new(rank.level, (int)rank.totalExp, (int)(rank.totalExp + rank.needExp), new(rank.maxStamina, SecondsPerStamina));
}
