using Clubroom.Protocol.Api;

namespace Clubroom.Server.Players;

/// <summary>Paid notes that came together, and end together.</summary>
internal sealed class NotePurchase
{
    public int Bought, Left;
    public DateTime BoughtAt;

    /// <summary>The latest login that there had ever been by then. If the clock was behind when they were bought, they last from there.</summary>
    public DateTime LatestLoginThen;

    /// <summary>The warning that the home gave last: so many days before the end, or 0 after it.</summary>
    public int WarnedAt = int.MaxValue;

    public DateTime EndsAt => BoughtAt == default ? DateTime.MaxValue : ClubTime.Later(BoughtAt, LatestLoginThen) + NotePurchases.Lifetime;
}

/// <summary>Paid notes last for a while, and the home tells in time when some of them end.</summary>
internal static class NotePurchases
{
    public static readonly TimeSpan Lifetime = TimeSpan.FromDays(180);

    /// <summary>The home warns so many days before the end, and tells when it has come.</summary>
    private static readonly int[] Warnings = [30, 10, 0];

    /// <summary>What has ended lies aside, for the clock may have been wrong for a day. Then the warnings come again, too.</summary>
    public static void PutEndedNotesAside(this Player player, DateTime now)
    {
        var all = player.NotePurchases.Concat(player.EndedNotePurchases).ToLookup(purchase => purchase.EndsAt <= now);
        foreach (var purchase in all[false].Where(purchase => purchase.WarnedAt < StageOf(purchase, now)))
            purchase.WarnedAt = int.MaxValue;
        (player.NotePurchases, player.EndedNotePurchases) = ([.. all[false]], [.. all[true]]);
    }

    /// <summary>Whether the player would have as many more notes if some had not ended, of which nobody has told yet.</summary>
    public static bool HasJustLostNotes(this Player player, int num) =>
        player.EndedNotePurchases.Where(purchase => purchase.WarnedAt > 0).Sum(purchase => purchase.Left) >= num;

    /// <summary>Whether notes end within ten days.</summary>
    public static bool LosesNotesSoon(this Player player, DateTime now) =>
        player.NotePurchases.Exists(purchase => purchase.Left > 0 && StageOf(purchase, now) <= Warnings[1]);

    /// <summary>The purchases of which notes are left, as the client shows them.</summary>
    public static PaidNotesHistory[] NoteHistory(this Player player, DateTime now) =>
        [.. player.NotePurchases.Where(purchase => purchase.Left > 0).OrderBy(purchase => purchase.EndsAt).Select(purchase => Describe(purchase, now))];

    /// <summary>What the home has to tell of at one of the warnings; of each purchase only once.</summary>
    public static PaidNotesHistory[] TakeWarnings(this Player player, int warning, DateTime now)
    {
        var due = player.NotePurchases.Concat(player.EndedNotePurchases)
            .Where(purchase => purchase.Left > 0 && StageOf(purchase, now) == warning && purchase.WarnedAt > warning).OrderBy(purchase => purchase.EndsAt).ToArray();
        foreach (var purchase in due)
            purchase.WarnedAt = warning;
        return [.. due.Select(purchase => Describe(purchase, now))];
    }

    /// <summary>The last warning whose time has come.</summary>
    private static int StageOf(NotePurchase purchase, DateTime now) =>
        Warnings.Where(days => (purchase.EndsAt - now).TotalDays <= days).DefaultIfEmpty(int.MaxValue).Min();

    private static PaidNotesHistory Describe(NotePurchase purchase, DateTime now) => new()
    {
        RemainingNotesNum = purchase.Left,
        TotalNotesNum = purchase.Bought,
        PurchaseDateTime = ApiJson.Date(purchase.BoughtAt),
        ExpirationDateTime = ApiJson.Date(purchase.EndsAt),
        LimitSeconds = Math.Max(0, (int)(purchase.EndsAt - now).TotalSeconds),
        IsExpired = purchase.EndsAt <= now,
    };
}
