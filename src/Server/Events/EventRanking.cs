using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Event;

namespace Clubroom.Server.Events;

/// <summary>
/// Who stands where in an event's ranking. The player has some twelve thousand rivals, of whom nothing is stored: who they
/// are and how many points they have follows from the event, its round and the hour.
/// </summary>
internal sealed class EventRanking
{
    /// <summary>The numbers of <see cref="MstEventRankingBorders.medalRank"/>.</summary>
    public const int NoMedal = 0, Gold = 3, Participation = 99;

    /// <summary>Neighbours are mixed within groups, so that each event has other names in the same places. There are more ids than places.</summary>
    private const int GroupOfPlaces = 100, GroupOfIds = 151;

    private const double MostPoints = 4_000_000;

    private readonly MstEventRankingBorders[] _bands;
    private readonly int _rivals, _step, _shift;
    private readonly double _share;

    public EventRanking(EventTurn turn, DateTime now)
    {
        _bands = Array.FindAll(MasterUtil.GetTable<MstEventRankingBorders>(), band => band.eventId == turn.Id);
        UpdatedAt = now > turn.Period.End ? turn.Period.End : turn.Period.Start.AddHours(Math.Floor((now - turn.Period.Start).TotalHours));
        var dice = People.Dice(turn.Id, turn.Period.Start, "ranking");
        _rivals = turn.Type is EventTypes.RevivalTicketEvent ? 0 : dice.Next(11_500, 12_900);
        (_step, _shift) = (dice.Next(1, GroupOfIds), dice.Next(GroupOfIds));
        // Many begin at once, and the last days decide.
        var time = ((UpdatedAt - turn.Period.Start).TotalHours + 1) / ((turn.Period.End - turn.Period.Start).TotalHours + 1);
        _share = 0.8 * time + 0.2 * Math.Pow(time, 3);
    }

    /// <summary>The others' points are told anew every hour; the player's own count at once.</summary>
    public DateTime UpdatedAt { get; }

    /// <summary>Events that come back have none.</summary>
    public bool IsHeld => _rivals > 0;

    /// <summary>All who have points.</summary>
    public int CountWith(int points) => _rivals + (points > 0 && _rivals > 0 ? 1 : 0);

    /// <summary>The place that these points bring; 0 for none, and where there is no ranking.</summary>
    public int PlaceOf(int points)
    {
        if (points == 0 || _rivals == 0)
            return 0;
        var (first, last) = (1, _rivals + 1);
        while (first < last)
        {
            var middle = (first + last) / 2;
            if (PointsOfRival(middle) > points)
                first = middle + 1;
            else
                last = middle;
        }
        return first;
    }

    /// <summary>Who has a place while the player has these points; 0 for the player.</summary>
    public (int Id, int Points) At(int place, int points)
    {
        var own = PlaceOf(points);
        if (place == own)
            return (0, points);
        var rival = own > 0 && place > own ? place - 1 : place;
        var (group, number) = ((rival - 1) / GroupOfPlaces, (rival - 1) % GroupOfPlaces);
        return (RankingCrowd.FirstId + group * GroupOfIds + (number * _step + _shift) % GroupOfIds, PointsOfRival(rival));
    }

    /// <summary>The place of one of the crowd while the player has these points; 0 for who takes no part this time.</summary>
    public int PlaceOfRival(int id, int points)
    {
        var (group, seat) = Math.DivRem(id - RankingCrowd.FirstId, GroupOfIds);
        var rival = group * GroupOfPlaces + 1 + Enumerable.Range(0, GroupOfPlaces).FirstOrDefault(number => (number * _step + _shift) % GroupOfIds == seat, _rivals);
        if (rival > _rivals)
            return 0;
        return PlaceOf(points) is > 0 and var own && rival >= own ? rival + 1 : rival;
    }

    public EventResult ResultAt(int place) => IsHeld ? new(place, BandAt(place)?.medalRank ?? NoMedal) : new(0, Participation);

    /// <summary>The band to which points belong; none without points.</summary>
    public MstEventRankingBorders? BandOf(int points) => points == 0 ? null : BandAt(PlaceOf(points));

    public MstEventRankingBorders? BandAt(int place) =>
        Array.Find(_bands, band => band.firstRank > 0 && band.firstRank <= place && place <= band.lastRank) ?? Array.Find(_bands, band => band.medalRank == Participation);

    public int MedalOf(int points) => BandOf(points)?.medalRank ?? NoMedal;

    /// <summary>How many points are missing to the next medal; 0 if there is none.</summary>
    public int MissingToNextMedal(int points)
    {
        var medal = MedalOf(points);
        var next = _bands.Where(band => band.firstRank > 0 && band.medalRank > (medal is Participation ? NoMedal : medal)).MaxBy(band => band.lastRank);
        return next is null ? 0 : Math.Max(1, PointsOfRival(next.lastRank) - points);
    }

    /// <summary>The points with which each band begins.</summary>
    public RaidEventPointPrizeBorder[] Borders(int points) => Array.ConvertAll(_bands, band => new RaidEventPointPrizeBorder
    {
        MstRankingBorderId = band.id,
        BorderPoint = band.lastRank == 0 ? 1 : At(band.lastRank, points).Points,
    });

    private int PointsOfRival(int place) => Math.Max(1, (int)(_share * MostPoints / Math.Pow(place + 9, 0.6) * Math.Sqrt(1 - place / (_rivals + 1.0))));
}
