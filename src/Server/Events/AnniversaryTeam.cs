using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Card;
using static Define.CardFormationDefine;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Server.Events;

/// <summary>The one formation for an anniversary's concert. Until everybody has played in one on a day, nobody plays twice.</summary>
internal static class AnniversaryTeam
{
    /// <summary>The piece of the day.</summary>
    public static int MusicOf(EventTurn turn, DateTime now)
    {
        var pieces = MasterUtil.GetTable<MstAnnivEventProdConcertMusics>().Where(piece => piece.eventId == turn.Id).ToArray();
        return pieces.Length == 0 ? 0 : pieces[ClubTime.DayOf(now).DayNumber % pieces.Length].id;
    }

    public static CardFormation Describe(Call call, EventTurn turn, AttributeType element)
    {
        var cards = call.Cards();
        var formation = new CardFormation
        {
            FormationId = 1,
            TeamName = "記念合奏チーム",
            CardDetails = [.. call.Player.RoundOf(turn).Concerts.Team.SelectMany(id => cards.Where(card => card.MstCardId == id))],
        };
        formation.ActiveUnisonSkillIds = [.. CardFormationUtil.GetActiveUnisonSkills(formation, element, [turn.Id], MusicOf(turn, call.Now)).Select(skill => skill.Data.id)];
        return formation;
    }

    /// <summary>Puts a formation together unless the player has, of those who may still play. An encore is for everybody.</summary>
    public static void Complete(Call call, EventTurn turn, bool isEncore)
    {
        var season = call.Player.RoundOf(turn).Concerts;
        if (!season.IsOwnTeam || !isEncore && HasPlayed(call, season))
            (season.Team, season.IsOwnTeam) = ([.. Propose(call, turn, TeamAim.EventBonus)], false);
    }

    /// <summary>The best cards for the concert that waits: of those who may still play, or of the whole club if it is an encore.</summary>
    public static int[] Propose(Call call, EventTurn turn, TeamAim aim)
    {
        var season = call.Player.RoundOf(turn).Concerts;
        var encore = season.Appeared.Find(concert => concert.IsThere(call.Now));
        int[] resting = encore is null ? PlayedToday(call, season) : [];
        var cards = Array.FindAll(call.Cards(), card => !resting.Contains(StudentOf(card.MstCardId)));
        return [.. Teams.Strongest(cards, aim, encore?.Element ?? season.Element, turn.Id).DistinctBy(StudentOf)];
    }

    /// <summary>Anybody may be in it, for it may be meant for an encore; a concert looks at who has played when it begins.</summary>
    /// <exception cref="Refusal">They are no such formation.</exception>
    public static void Change(Call call, EventTurn turn, int[] cards)
    {
        if (cards.Length is < ANNIVERSARY_FORMATION_NUM_MIN or > FORMATION_NUM_MIN || !cards.All(call.Player.Owns) || cards.Select(StudentOf).Distinct().Count() != cards.Length)
            throw new Refusal(RvbExceptionCode.ApiException, "その編成では演奏できません");
        var season = call.Player.RoundOf(turn).Concerts;
        (season.Team, season.IsOwnTeam) = ([.. cards], true);
    }

    /// <summary>Before it was noted who had put a team together, it may have been the player: it stays until the next concert.</summary>
    public static void TakeOver(Player player)
    {
        foreach (var round in player.Events)
            round.Concerts.IsOwnTeam = round.Concerts.Team.Count > 0;
    }

    /// <summary>Who has played since the morning; nobody once all have.</summary>
    public static int[] PlayedToday(Call call, ConcertSeason season) =>
        season.TeamPlayedOn == ClubTime.DayOf(call.Now) && call.Player.Cards.Exists(card => !season.PlayedStudents.Contains(StudentOf(card.MstCardId))) ? [.. season.PlayedStudents] : [];

    /// <exception cref="Refusal">Somebody in the formation has played already.</exception>
    public static void NotePlayed(Call call, ConcertSeason season)
    {
        if (HasPlayed(call, season))
            throw new Refusal(RvbExceptionCode.ApiException, "今日演奏した部員がいます");
        if (PlayedToday(call, season).Length == 0)
            season.PlayedStudents = [];
        season.TeamPlayedOn = ClubTime.DayOf(call.Now);
        season.PlayedStudents.UnionWith(StudentsOf(call, season.Team));
    }

    /// <summary>A cleared concert brings its encore, each time a level higher.</summary>
    public static AppearedConcert CallForEncore(Call call, EventRound round)
    {
        var encore = RaidConcerts.Find(round, ConcertType.AnniversaryEncore);
        var appeared = new AppearedConcert
        {
            ConcertId = encore.id,
            Level = Math.Min(++round.Concerts.Cleared, EventConcert.Levels(encore, EventTypes.AnniversaryEvent)),
            Element = EventElements.Draw(call),
        };
        round.Concerts.Appeared = [appeared];
        return appeared;
    }

    private static bool HasPlayed(Call call, ConcertSeason season) => PlayedToday(call, season).Intersect(StudentsOf(call, season.Team)).Any();

    private static IEnumerable<int> StudentsOf(Call call, List<int> team) => team.Where(call.Player.Owns).Select(StudentOf);

    private static int StudentOf(int cardId) => MasterUtil.Get<MstCards>(cardId).mstCharacterId;
}
