/*
 * Answers the screens of an event. EventCalendar finds the turn of the event, by id or by the
 * present time, and Begun also turns away one that hasn't started. Top and Rank then take the
 * player's points from RoundOf and place them in an EventRanking made for the time of the call.
 * Nothing on the player is set here.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Event;

namespace Clubroom.Server.Answers;

/// <summary>The screens of an event: its notice, where the player stands, and the ranking.</summary>
internal sealed class EventAnswers : AnswerFamily
{
    /// <summary>
    /// MinutesBetweenUpdates is only told to the screens; when the ranking was last updated comes
    /// from EventRanking.
    /// </summary>
    private const int PlacesAtOnce = 20, MinutesBetweenUpdates = 60;

    /// <summary>The gacha for which prizes bring tickets, and the help page on it.</summary>
    private const int TicketGacha = 3, TicketGachaHelp = 24;

    public EventAnswers()
    {
        // This request names no event, so the first one in the calendar at this time is announced;
        // with none, the call ends with EventCalendar.Over.
        On(new EventNoticeGet(), call => Announce(call, EventCalendar.At(call.Now).FirstOrDefault() ?? throw EventCalendar.Over()));
        // Uses Find rather than Begun, since a notice may also be shown before the event starts.
        On(new EventNoticePost(), (call, wish) => Announce(call, EventCalendar.Find(wish.EventId, call.Now)));
        On(new EventTopPost(), (call, wish) => Top(call, Begun(call, wish.EventId)));
        On(new EventRankingPost(), (call, wish) => Rank(call, Begun(call, wish.EventId), wish.ShowRank));
    }

    private static EventNoticeContents Announce(Call call, EventTurn turn) => new()
    {
        AdvProfile = Reader(call),
        GachaId = GachaOf(turn.Id),
        CpGachaId = TicketGacha,
        CpGachaMstTutorialId = TicketGachaHelp,
    };

    /// <summary>
    /// The pattern fails for null as well as for Prestart, so both end in the same refusal.
    /// </summary>
    private static EventTurn Begun(Call call, int eventId) =>
        EventCalendar.Find(eventId, call.Now) is { State: not EventState.Prestart } turn ? turn : throw EventCalendar.Over();

    private static AdvProfile Reader(Call call) => new() { Name = call.Player.AdvName, Gender = call.Player.Gender };

    /// <summary>Where the event's cards can be drawn.</summary>
    private static int GachaOf(int eventId) =>
        MasterUtil.GetTable<MstSpecialEffectCards>().FirstOrDefault(card => card.eventId == eventId && card.mstGachaId != 0)?.mstGachaId ?? 0;

    private static EventTopContents Top(Call call, EventTurn turn)
    {
        // Places, borders and medals go by RankedPoints, while TotalPoint shows Points. These are
        // separate values of the round and must not be swapped.
        var points = call.Player.RoundOf(turn).RankedPoints;
        var ranking = new EventRanking(turn, call.Now);
        // Looked up only while the event is open. Otherwise it is null, IsCharacterGiftEvent is
        // false and the gift is an empty Item instead of null.
        var keepsake = turn.IsOpen ? EventGifts.Running(call.Now) : null;
        // The event must have a chapter row, as First throws without one. A missing gacha or
        // unison skill is no error and gives 0.
        return new()
        {
            EventId = turn.Id,
            TotalPoint = call.Player.RoundOf(turn).Points,
            Ranking = ranking.PlaceOf(points),
            UpdateTime = ApiJson.Date(ranking.UpdatedAt),
            UpdateInterval = MinutesBetweenUpdates,
            PointPrizeBorderList = ranking.Borders(points),
            EventChapterId = MasterUtil.GetTable<MstEventChapters>().First(chapter => chapter.eventId == turn.Id).id,
            AdvProfile = Reader(call),
            MedalRank = ranking.MedalOf(points),
            NextMedalRankPoint = ranking.MissingToNextMedal(points),
            EventState = (int)turn.State,
            EventTerm = $"{turn.Period.LastDay:M月d日}まで",
            ReceivedStoryList = call.Player.StoriesOf(turn.Id),
            EventGachaId = GachaOf(turn.Id),
            EventUnisonSkillId = MasterUtil.GetTable<MstUnisonSkills>().FirstOrDefault(skill => skill.eventId == turn.Id)?.id ?? 0,
            IsExistsEventMission = turn.IsOpen && Array.Exists(MasterUtil.GetTable<Mission>(), mission => mission.Kind is MissionKind.Event),
            CpGachaId = TicketGacha,
            CpGachaMstTutorialId = TicketGachaHelp,
            IsCharacterGiftEvent = keepsake is not null,
            CharacterGiftItem = keepsake is null ? new() : Item.Create(keepsake.id, (int)ItemType.EventSpecialItem, call.Player.Count(ItemType.EventSpecialItem, keepsake.id)),
        };
    }

    private static EventRankingContents Rank(Call call, EventTurn turn, int wanted)
    {
        var points = call.Player.RoundOf(turn).RankedPoints;
        var ranking = new EventRanking(turn, call.Now);
        // Finds the first place of the page that holds the wanted one, by whole division: 45 gives
        // 44 / 20 * 20 + 1 = 41, and 20 gives 1. Zero and negative numbers count as place 1.
        var first = (Math.Max(wanted, 1) - 1) / PlacesAtOnce * PlacesAtOnce + 1;
        // The last page may be shorter: from place 41 of 50 there are 10 left. Past the end the
        // difference turns negative, as with 30 - 41 + 1 = -10, and becomes 0, because
        // Enumerable.Range throws on a negative count.
        var count = Math.Clamp(ranking.CountWith(points) - first + 1, 0, PlacesAtOnce);
        return new()
        {
            EventId = turn.Id,
            TotalPoint = call.Player.RoundOf(turn).Points,
            Ranking = ranking.PlaceOf(points),
            UpdateTime = ApiJson.Date(ranking.UpdatedAt),
            UpdateInterval = MinutesBetweenUpdates,
            PointPrizeBorderList = ranking.Borders(points),
            RankingPlayerNum = ranking.CountWith(points),
            RankingListNum = PlacesAtOnce,
            RankingUserDataList = [.. Enumerable.Range(first, count).Select(place => Row(call, place, ranking.At(place, points)))],
        };
    }

    private static RaidEventRankingUserData Row(Call call, int place, (int Id, int Points) entry)
    {
        // An Id of 0 in the ranking stands for the caller; any other must belong to someone in
        // People.
        var person = entry.Id == 0 ? call.Player : call.Desk.People.Find(entry.Id)!.Player;
        // The answer has room for two titles. If fewer are worn, the free places get an empty
        // record instead of null.
        var titles = Array.ConvertAll(person.Titles.ListWorn(), title => title.Describe());
        return new()
        {
            Point = entry.Points,
            Ranking = place,
            UserId = person.Id,
            UserName = person.Name,
            UserRank = PlayerRank.At(person.Exp).Level,
            Message = person.Comment,
            Achievement01 = titles.ElementAtOrDefault(0) ?? new(),
            Achievement02 = titles.ElementAtOrDefault(1) ?? new(),
            IsSelf = entry.Id == 0,
            Card = person.Describe(person.FavoriteCard!, call.Now),
        };
    }
}
