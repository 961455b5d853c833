using Clubroom.Protocol.Masters;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>What season and hour make of the home screen.</summary>
internal static class HomeScenery
{
    private enum Season { Any, Spring, Summer, Autumn, Winter }

    private enum Hour { Any, Morning, Day, Evening, Night }

    /// <summary>The backgrounds of a season are listed from morning to night.</summary>
    public static int BackgroundAt(DateTime now)
    {
        var backgrounds = MasterUtil.GetTable<MstMypageBackgrounds>()
            .Where(background => (Season)background.seasonId is Season.Any || (Season)background.seasonId == SeasonOf(now)).ToArray();
        return backgrounds.Length == 0 ? 1 : backgrounds[((int)HourOf(now) - 1) * backgrounds.Length / 4].backgroundId;
    }

    /// <summary>A line has the same id here and in MstMypageSerifs, which says it.</summary>
    public static MypageSerifs[] LinesOf(int characterId, DateTime now) =>
        [.. MasterUtil.GetTable<MypageSerifs>().Where(line => line.characterId == characterId
            && ((Season)line.seasonId is Season.Any || (Season)line.seasonId == SeasonOf(now))
            && ((Hour)line.timeGroupId is Hour.Any || (Hour)line.timeGroupId == HourOf(now))
            && Period.Of(line.startAt, line.endAt).Includes(now))];

    private static Season SeasonOf(DateTime now) => now.Month switch
    {
        >= 3 and <= 5 => Season.Spring,
        >= 6 and <= 8 => Season.Summer,
        >= 9 and <= 11 => Season.Autumn,
        _ => Season.Winter,
    };

    private static Hour HourOf(DateTime now) => now.Hour switch
    {
        >= 5 and < 10 => Hour.Morning,
        >= 10 and < 16 => Hour.Day,
        >= 16 and < 19 => Hour.Evening,
        _ => Hour.Night,
    };
}
