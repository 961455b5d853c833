using Clubroom.Protocol.Masters;
using MasterModel;

namespace Clubroom.Protocol.Rules;

/// <summary>The seasons by the number that tables and pictures have for them.</summary>
public enum Season { Any, Spring, Summer, Autumn, Winter }

/// <summary>The regions between which players choose, as the table of areas numbers them.</summary>
public enum AreaGroupId
{
    HokkaidoTohoku = 1,
    Kanto = 2,
    Chubu = 3,
    Kinki = 4,
    ChugokuShikoku = 5,
    KyushyuOkinawa = 6,
}

/// <summary>Says which season a region has: winter is long in the north, and short in the south.</summary>
public static class Seasons
{
    public static Season At(DateTime now, AreaGroupId region) =>
        Enumerable.Range(now.Year - 1, 2).SelectMany(year => Begins(year, region)).Last(begin => begin.Day <= now).Season;

    /// <summary>The region in which an area lies; the middle of the country for one that nobody knows.</summary>
    public static AreaGroupId RegionOf(int areaId) => (AreaGroupId)(MasterUtil.GetTable<MstObservatories>().FirstOrDefault(area => area.areaId == areaId)?.areaGroupId ?? (int)AreaGroupId.Kanto);

    private static IEnumerable<(DateTime Day, Season Season)> Begins(int year, AreaGroupId region)
    {
        var (warm, cold) = region switch
        {
            AreaGroupId.HokkaidoTohoku => (21, -21),
            AreaGroupId.KyushyuOkinawa => (-14, 14),
            _ => (0, 0),
        };
        yield return (new DateTime(year, 3, 1).AddDays(warm), Season.Spring);
        yield return (new DateTime(year, 6, 1).AddDays(warm), Season.Summer);
        yield return (new DateTime(year, 9, 1).AddDays(cold), Season.Autumn);
        yield return (new DateTime(year, 12, 1).AddDays(cold), Season.Winter);
    }
}
