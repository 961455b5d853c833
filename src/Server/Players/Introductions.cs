using Clubroom.Protocol.Masters;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>Which films and pictures introduce what has begun, each of them once.</summary>
internal static class Introductions
{
    private const int AtOnce = 2;

    /// <summary>What runs now and was never introduced. Whoever comes from the tutorial has been told enough for one day.</summary>
    public static int[] DueIntroductions(this Player player, DateTime now)
    {
        if (player.LoginBonuses.Days == 0)
            return [];

        var shown = player.LoginBonuses.Introductions.Select(MasterUtil.Find<MstEventMovies>).OfType<MstEventMovies>().Select(Subject).ToHashSet();
        return
        [
            .. MasterUtil.GetTable<MstEventMovies>()
                .Where(movie => !shown.Contains(Subject(movie)) && Runs(movie, now))
                .DistinctBy(Subject).Select(movie => movie.id).Take(AtOnce),
        ];
    }

    public static void NoteIntroductions(this Player player)
    {
        player.LoginBonuses.Introductions.AddRange(player.LoginBonuses.NextIntroductions);
        player.LoginBonuses.NextIntroductions = [];
    }

    /// <summary>An event may have several introductions; one is enough.</summary>
    private static (int Event, int Gacha) Subject(MstEventMovies movie) => (movie.eventId, movie.gachaId);

    private static bool Runs(MstEventMovies movie, DateTime now) =>
        (MasterUtil.Find<MstEvents>(movie.eventId) is { } running && Period.Of(running.startAt, running.endAt).Includes(now))
        || (MasterUtil.Find<MstGachas>(movie.gachaId) is { } gacha && Period.Of(gacha.startAt, gacha.endAt).Includes(now));
}
