using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.LoginBonus;

namespace Clubroom.Server.Players;

/// <summary>Puts a reward where it belongs, with a word on what it is for.</summary>
internal delegate void Hand(Item reward, string reason);

/// <summary>Which login bonuses are due, and what they give. Each is taken once a day, a birthday's once a year.</summary>
/// <remarks>
/// A bonus is a row of MstLoginBonuses with its rewards. The title and words of a campaign stand in MstUiLocalizeJa, its colours
/// in content/server/BonusColours.csv.
/// </remarks>
internal static class LoginBonuses
{
    /// <summary>After this many days a player is greeted as somebody who has come back.</summary>
    private const int LongAbsence = 30;

    private static readonly LoginBonusTypes[] StudentBirthdays =
        [LoginBonusTypes.CharacterBirthday_1st, LoginBonusTypes.CharacterBirthday_2nd, LoginBonusTypes.CharacterBirthday_3rd];

    /// <summary>Remembers a long absence, before the login covers it up. Who had a clock that was behind has been there since.</summary>
    public static void NoticeAbsence(this Player player, DateTime now)
    {
        var month = new Period(now.AddDays(1 - LongAbsence), now);
        if (player.LastLoginAt != default && now - player.LastLoginAt >= TimeSpan.FromDays(LongAbsence) && player.LoginBonuses.Logins.CountIn(month) == 0)
            player.LoginBonuses.AwaySince = player.LastLoginAt;
    }

    /// <summary>In the order in which they are shown.</summary>
    public static int[] DueBonuses(this Player player, DateTime now) =>
    [
        .. OfType(LoginBonusTypes.Normal).Where(bonus => !player.HasTaken(bonus, now)),
        .. DueCampaigns(player, now),
        .. player.LoginBonuses.AwaySince == default ? [] : OfType(LoginBonusTypes.Comeback),
        .. DueBirthdays(player, now),
        .. player.IsBirthday(now) ? OfType(LoginBonusTypes.UserBirthday).Where(bonus => !player.HasTaken(bonus, now)) : [],
    ];

    public static bool HasTaken(this Player player, int bonusId, DateTime now) => player.LoginBonuses.Taken.GetValueOrDefault(bonusId)?.HasCome(now) == true;

    /// <summary>The rewards go round and round; certain numbers of days bring one more.</summary>
    /// <returns>The row of the total that was reached today; none on most days.</returns>
    public static MstTotalLoginBonusRewards? TakeDaily(this Player player, int bonusId, DateTime now, Hand hand)
    {
        var book = player.LoginBonuses;
        var isNew = !player.HasTaken(bonusId, now);
        if (isNew)
        {
            book.Days++;
            player.Take(bonusId, (book.Days - 1) % Math.Max(1, LastOrder(bonusId)) + 1, "ログインボーナス", now, hand);
        }
        var total = Array.Find(MasterUtil.GetTable<MstTotalLoginBonusRewards>(), total => total.totalDayCount == book.Days);
        if (isNew && total is not null)
            hand(Item.Create(total.itemId, total.itemType, total.itemNum), $"通算{total.totalDayCount}日ログインボーナス");
        return total;
    }

    /// <returns>All campaigns that have given something today.</returns>
    public static int[] TakeCampaigns(this Player player, DateTime now, Hand hand)
    {
        foreach (var bonus in DueCampaigns(player, now))
            player.Take(bonus, NextOrder(player, MasterUtil.Get<MstLoginBonuses>(bonus)), "期間限定ログインボーナス", now, hand);
        return [.. Campaigns(now).Select(bonus => bonus.id).Where(bonus => player.HasTaken(bonus, now))];
    }

    public static void TakeComeback(this Player player, int bonusId, DateTime now, Hand hand)
    {
        if (player.LoginBonuses.AwaySince == default)
            return;
        player.LoginBonuses.AwaySince = default;
        player.LoginBonuses.Take(bonusId, order: 1, now);
        foreach (var reward in MasterUtil.GetTable<MstLoginBonusRewards>().Where(reward => reward.mstLoginBonusId == bonusId))
            hand(Item.Create(reward.itemId, reward.itemType, reward.itemNum), "おかえりなさい！");
    }

    /// <summary>Celebrates a birthday, a student's or the player's own, if it is today and has not been celebrated yet.</summary>
    public static void TakeBirthday(this Player player, int bonusId, DateTime now, Hand hand)
    {
        var type = (LoginBonusTypes)(MasterUtil.Find<MstLoginBonuses>(bonusId)?.bonusType ?? 0);
        if ((type is LoginBonusTypes.UserBirthday || StudentBirthdays.Contains(type)) && player.DueBonuses(now).Contains(bonusId))
            player.Take(bonusId, 1, type is LoginBonusTypes.UserBirthday ? "お誕生日おめでとう！" : "お誕生日のおすそわけ", now, hand);
    }

    /// <summary>Takes all that is due at once, and has seen what is new.</summary>
    public static void TakeBonuses(this Player player, DateTime now, Hand hand)
    {
        player.TakeDaily(OfType(LoginBonusTypes.Normal)[0], now, hand);
        foreach (var bonus in player.DueBonuses(now))
            player.TakeBirthday(bonus, now, hand);
        player.TakeCampaigns(now, hand);
        player.TakeComeback(OfType(LoginBonusTypes.Comeback)[0], now, hand);
        player.LoginBonuses.Introductions = [.. MasterUtil.GetTable<MstEventMovies>().Select(movie => movie.id)];
    }

    public static int[] OfType(LoginBonusTypes type) => [.. MasterUtil.GetTable<MstLoginBonuses>().Where(bonus => bonus.bonusType == (int)type).Select(bonus => bonus.id)];

    public static int[] DueBirthdays(this Player player, DateTime now) =>
    [
        .. MasterUtil.GetTable<MstLoginBonuses>()
            .Where(bonus => StudentBirthdays.Contains((LoginBonusTypes)bonus.bonusType) && Period.Of(bonus.startAt, bonus.endAt).Includes(now) && !player.HasTaken(bonus.id, now))
            .Select(bonus => bonus.id),
    ];

    private static IEnumerable<MstLoginBonuses> Campaigns(DateTime now) => MasterUtil.GetTable<MstLoginBonuses>().Where(bonus =>
        (LoginBonusTypes)bonus.bonusType is not (LoginBonusTypes.Normal or LoginBonusTypes.UserBirthday or LoginBonusTypes.Comeback) && !StudentBirthdays.Contains((LoginBonusTypes)bonus.bonusType) && Period.Of(bonus.startAt, bonus.endAt).Includes(now));

    private static int[] DueCampaigns(Player player, DateTime now) =>
        [.. Campaigns(now).Where(bonus => !player.HasTaken(bonus.id, now) && NextOrder(player, bonus) <= LastOrder(bonus.id)).Select(bonus => bonus.id)];

    /// <summary>What was taken before a campaign began, or after its end, belongs to another one.</summary>
    private static int NextOrder(Player player, MstLoginBonuses bonus) =>
        1 + (player.LoginBonuses.Taken.GetValueOrDefault(bonus.id)?.CountIn(Period.Of(bonus.startAt, bonus.endAt)) ?? 0);

    private static int LastOrder(int bonusId) =>
        MasterUtil.GetTable<MstLoginBonusRewards>().Where(reward => reward.mstLoginBonusId == bonusId).Select(reward => reward.order).DefaultIfEmpty().Max();

    private static void Take(this Player player, int bonusId, int order, string reason, DateTime now, Hand hand)
    {
        player.LoginBonuses.Take(bonusId, order, now);
        foreach (var reward in MasterUtil.GetTable<MstLoginBonusRewards>().Where(reward => reward.mstLoginBonusId == bonusId && reward.order == order))
            hand(Item.Create(reward.itemId, reward.itemType, reward.itemNum), reason);
    }
}
