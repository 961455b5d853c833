using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>What hour it is, and which season where the player lives, make of the home screen.</summary>
internal static class HomeScenery
{
    private enum Hour { Any, Morning, Day, Evening, Night }

    /// <summary>The backgrounds of a season are listed from morning to night.</summary>
    public static int BackgroundOf(Player player, DateTime now)
    {
        var season = SeasonOf(player, now);
        var backgrounds = MasterUtil.GetTable<MstMypageBackgrounds>()
            .Where(background => (Season)background.seasonId is Season.Any || (Season)background.seasonId == season).ToArray();
        return backgrounds.Length == 0 ? 1 : backgrounds[((int)HourOf(now) - 1) * backgrounds.Length / 4].backgroundId;
    }

    /// <summary>A line has the same id here and in MstMypageSerifs, which says it. Those of special days come first.</summary>
    public static MypageSerifs[] LinesOf(Player player, DateTime now)
    {
        var season = SeasonOf(player, now);
        return [.. MasterUtil.GetTable<MypageSerifs>().Where(line => line.characterId == player.Home.CharacterId
            && ((Season)line.seasonId is Season.Any || (Season)line.seasonId == season)
            && ((Hour)line.timeGroupId is Hour.Any || (Hour)line.timeGroupId == HourOf(now))
            && Period.Of(line.startAt, line.endAt).Includes(now))
            .OrderBy(line => MasterUtil.Get<MstMypageSerifs>(line.id).priorityType == 0)];
    }

    private static Season SeasonOf(Player player, DateTime now) => Seasons.At(now, Seasons.RegionOf(player.Settings.AreaId));

    private static Hour HourOf(DateTime now) => now.Hour switch
    {
        >= 5 and < 10 => Hour.Morning,
        >= 10 and < 16 => Hour.Day,
        >= 16 and < 19 => Hour.Evening,
        _ => Hour.Night,
    };
}
