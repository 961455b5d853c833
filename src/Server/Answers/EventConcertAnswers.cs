using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Card;
using static Define.Stage;

namespace Clubroom.Server.Answers;

/// <summary>The concerts of events: paid for and worked out at their start, booked once at their result.</summary>
internal sealed class EventConcertAnswers : AnswerFamily
{
    private const int MostBoost = 5;

    public EventConcertAnswers()
    {
        On(new ConcertEventPlayPost(), (call, wish) => Start<ConcertEventPlayContents>(call, new(wish.event_id, wish.concert_id, wish.deck_id) { Boost = wish.boost }));
        On(new TicketEventConcertNormalPlayPost(), (call, wish) => Start<TicketEventConcertNormalPlayContents>(call, new(wish.event_id, wish.concert_id, wish.deck_id)
        {
            Level = wish.concert_level,
            Element = (AttributeType)wish.element,
            Plays = PracticeAnswers.RunsOf(wish.play_count),
            RemembersPlays = wish.remember_exec_count,
        }));
        On(new TicketEventConcertProductionPlayPost(), (call, wish) => Start<TicketEventConcertProductionPlayContents>(call, new(wish.event_id, wish.concert_id, wish.deck_id)
        {
            Level = wish.concert_level,
            Boost = wish.boost,
            BoostItem = wish.point_boost_item_id,
        }));
        On(new AnniversaryEventConcertProductionPlayPost(), (call, wish) => Start<AnniversaryEventConcertProductionPlayContents>(call, new(wish.event_id, wish.concert_id, 1)
        {
            Level = wish.concert_level,
            BoostItem = wish.point_boost_item_id,
        }));
        On(new ConcertEventReplayGet(), call => Begun(call).Concert.Play);
        On(new ConcertEventRetirePost(), (call, wish) =>
        {
            // One that was begun can be given up even when its event is over.
            var begun = call.Player.Events.FindLast(round => round.Concerts.Open?.ConcertId == wish.concert_id);
            var season = (begun ?? call.Player.RoundOf(EventCalendar.OpenAt(call.Now) ?? throw EventCalendar.Over())).Concerts;
            // A team that was put together for an encore isn't meant for what comes after it.
            if (season.Appeared.RemoveAll(concert => concert.ConcertId == wish.concert_id) > 0)
                season.IsOwnTeam = false;
            if (season.Open?.ConcertId == wish.concert_id)
                season.Open = null;
        });

        On(new ConcertEventResultPost(), call =>
        {
            var (result, booking) = Finish<ConcertEventResultContents>(call);
            result.AfterScore = booking.Score;
            (result.IsStoryRelease, result.ReleaseStoryList) = (booking.Stories.Length > 0, booking.Stories);
            return result;
        });
        On(new TicketEventConcertNormalResultPost(), call =>
        {
            var (result, booking) = Finish<TicketEventConcertNormalResultContents>(call);
            (result.ResultScore, result.ResultRank) = (booking.Score, (int)booking.Rank);
            (result.IsScoreUpdate, result.IsRankUpdate) = (booking.IsBestScore, booking.IsBestRank);
            (result.BeforeMotivationExp, result.AfterMotivationExp) = (booking.MotivationBefore, booking.MotivationAfter);
            (result.GainSpecialEffectHighPoint, result.GainSpecialEffectLowPoint) = (result.GainSpecialEffectPoints[0], result.GainSpecialEffectPoints[1]);
            (result.ReleaseMainStoryDetails, result.TicketEventData) = (booking.Stories, EventStageLists.TicketsOf(call, booking.Turn));
            return result;
        });
        On(new TicketEventConcertProductionResultPost(), call =>
        {
            var (result, booking) = Finish<TicketEventConcertProductionResultContents>(call);
            (result.AfterScore, result.MotivationBonusEventPoint, result.IsUseBoostTicket) = (booking.Score, booking.Bonus, booking.HasUsedItem);
            (result.GainSpecialEffectHighPoint, result.GainSpecialEffectLowPoint) = (result.GainSpecialEffectPoints[0], result.GainSpecialEffectPoints[1]);
            (result.ReleaseMainStoryDetails, result.ShowSpecialEffect) = (booking.Stories, EventPreparationAnswers.HasWeakEffects(booking.Turn.Id));
            return result;
        });
        On(new AnniversaryEventConcertProductionResultPost(), call =>
        {
            var (result, booking) = Finish<AnniversaryEventConcertProductionResultContents>(call);
            (result.ResultScore, result.MotivationBonusEventPoint, result.IsUseBoostTicket) = (booking.Score, booking.Bonus, booking.HasUsedItem);
            (result.ReleaseMainStoryDetails, result.ShowSpecialEffect) = (booking.Stories, EventPreparationAnswers.HasWeakEffects(booking.Turn.Id));
            (result.AppearanceConcertElement, result.TicketEventData) = ((int)(booking.Appeared?.Element ?? 0), EventStageLists.TicketsOf(call, booking.Turn));
            return result;
        });
    }

    private static T Start<T>(Call call, Wish wish) where T : EventConcertContents
    {
        var player = call.Player;
        if (EventCalendar.OpenAt(call.Now) is not { } turn || turn.Id != wish.EventId)
            throw EventCalendar.Over();
        var (concert, season) = (EventConcert.Enter(call, turn, wish.ConcertId, wish.Level, wish.Element), player.RoundOf(turn).Concerts);
        if (wish.Boost is < 1 or > MostBoost || wish.Boost > 1 && !concert.TakesBoost || wish.Plays > 1 && !concert.TakesTickets)
            throw new Refusal(RvbExceptionCode.ApiException, "その倍率はえらべません");
        if (concert.Type is ConcertType.Anniversary)
            AnniversaryTeam.NotePlayed(call, season);

        var formation = concert.IsAnniversary ? AnniversaryTeam.Describe(call, turn, concert.Element) : PracticeAnswers.TeamOf(call, StageType.Concert, wish.DeckId, concert.Element, turn.Id);
        if (formation.CardDetails.Length == 0)
            throw new Refusal(RvbExceptionCode.ApiException, "編成がありません");
        var sp = concert.Mst.consumeSp * wish.Boost * wish.Plays;
        player.Spend(player.Sp, sp, PlayerRank.Sp, call.Now);
        if (concert.TakesTickets)
            player.Pay(ItemType.EventConcertTicket, TicketOf(concert), concert.Tickets * wish.Plays);
        if (concert.TakesPlay)
            player.TakePlay(turn, call.Now);

        var play = EventConcertWriter.Write(call, concert, formation, wish.Boost, wish.BoostItem);
        TakeBoostItem(player, concert, play.ResultScore, wish.BoostItem);
        Remember(player, concert, season, wish);
        season.Open = new()
        {
            ConcertId = concert.Mst.id,
            Level = concert.Level,
            Element = concert.Element,
            Sp = sp,
            Boost = wish.Boost,
            Plays = wish.Plays,
            SpecialPoints = EventConcertWriter.SpecialPoints(formation, turn.Id),
            Formation = formation,
            Play = play,
        };
        return ApiJson.Read<T>(ApiJson.Write(play))!;
    }

    private static int TicketOf(EventConcert concert) =>
        MasterUtil.GetFirst<MstItemEventConcertExecTickets>(ticket => ticket.eventId == concert.Turn.Id && ticket.element == (int)concert.Element).id;

    /// <summary>The item must be there; a special concert that isn't cleared leaves it to the player.</summary>
    private static void TakeBoostItem(Player player, EventConcert concert, int score, int id)
    {
        if (id == 0)
            return;
        if (concert.TakesTickets || MasterUtil.Find<MstItemEventPointBoosts>(id)?.eventId != concert.Turn.Id || player.Count(ItemType.EventPointboost, id) == 0)
            throw new Refusal(RvbExceptionCode.NOT_HAVE_ITEM_USED_CODE, "そのアイテムは使えません");
        if (concert.IsAnniversary || concert.IsCleared(score))
            player.Pay(ItemType.EventPointboost, id, 1);
    }

    private static void Remember(Player player, EventConcert concert, ConcertSeason season, Wish wish)
    {
        if (concert.TakesTickets)
            player.RoundOf(concert.Turn).Stages.ConcertRuns = wish.RemembersPlays ? wish.Plays : 0;
        else
            (season.LastLevel, season.LastBoostItem) = (concert.Level, wish.BoostItem);
        if (!concert.IsAnniversary)
            player.Formations.LastConcert = wish.DeckId;
    }

    /// <summary>The concert that was begun last, be its event over or not.</summary>
    private static (EventTurn Turn, OpenEventConcert Concert) Begun(Call call) => call.Player.Events.FindLast(round => round.Concerts.Open is not null) is { } round
        ? (EventRounds.TurnBegun(round.EventId, round.Start, call.Now), round.Concerts.Open!)
        : throw new Refusal(RvbExceptionCode.STAGE_EXPIRED, "終わった合奏です");

    private static (T Result, Booking Booking) Finish<T>(Call call) where T : EventConcertResultContents, new()
    {
        var player = call.Player;
        var (turn, open) = Begun(call);
        var (round, score) = (player.RoundOf(turn), open.Play.ResultScore);
        var (season, concert) = (round.Concerts, new EventConcert(turn, MasterUtil.Get<MstEventConcerts>(open.ConcertId), open.Level, open.Element));
        // The next concert of an anniversary has another attribute, and others may play in it.
        (season.Open, season.IsOwnTeam) = (null, season.IsOwnTeam && !concert.IsAnniversary);

        var item = open.Play.EventPointBoostItems is [{ } used] ? MasterUtil.Get<MstItemEventPointBoosts>(used.ItemId) : null;
        var (points, bonus) = concert.PointsFor(score, open.Play.MotivationLevel, item);
        var special = Array.ConvertAll(open.SpecialPoints, point => points == 0 ? 0 : point * open.Plays);
        var (gain, before, motivation) = (points * open.Plays + bonus + special.Sum(), round.Points, season.MotivationExp);
        var (isBestScore, isBestRank) = Note(round, concert, score, open.Plays);
        season.MotivationExp = Math.Min(motivation + concert.MotivationFor(score) * open.Plays, MasterUtil.GetTable<MstTicketEventMotivationLevels>().Max(level => level.needTotalExp));
        var appeared = MoveOn(call, round, concert, concert.IsCleared(score));
        player.Do(Deed.PlayConcert, times: open.Plays);
        player.Do(Deed.PlayEventConcert, times: open.Plays);

        var result = new T
        {
            GainEventPoint = gain,
            GainSpecialEffectPoints = special,
            CurrentEventPoint = before,
            EventRewardDatas = player.GainPoints(turn, gain, call.Now),
            ConcertLevel = appeared?.Level ?? concert.Level,
            AppearanceConcertId = appeared?.ConcertId ?? 0,
            AppearanceConcertLevel = appeared?.Level ?? 0,
            AdvName = player.AdvName,
            Gender = player.Gender,
            CardFormation = open.Formation,
            SupportPoint = open.Play.SupportPoint,
        };
        return (result, new(turn, score, concert.RankOf(score), isBestScore, isBestRank, motivation, season.MotivationExp, bonus, item is not null && (concert.IsAnniversary || points > 0), appeared, StoryAnswers.NewEventStories(call, EventStages.StoriesOf(turn.Id))));
    }

    private static (bool IsBestScore, bool IsBestRank) Note(EventRound round, EventConcert concert, int score, int plays)
    {
        if (!round.Stages.Concerts.TryGetValue(concert.Mst.id, out var stage))
            round.Stages.Concerts[concert.Mst.id] = stage = new() { IsAnnounced = true };
        var (best, rank) = (stage.BestScore, stage.BestRank);
        stage.Note(plays, score, concert.RankOf(score));
        return (score > best, concert.RankOf(score) > rank);
    }

    /// <summary>What comes after a concert: higher levels, another attribute, and concerts that only appear when one was cleared.</summary>
    private static AppearedConcert? MoveOn(Call call, EventRound round, EventConcert concert, bool isCleared)
    {
        var season = round.Concerts;
        if (isCleared || concert.Type is ConcertType.AnniversaryEncore)
            season.Appeared.RemoveAll(other => other.ConcertId == concert.Mst.id);
        if (!isCleared || concert.TakesTickets)
            return null;

        season.ClearedLevels[concert.Mst.id] = Math.Max(season.ClearedLevels.GetValueOrDefault(concert.Mst.id), concert.Level);
        if (concert.TakesPlay)
            (season.Element, season.IsElementTold) = (EventElements.Draw(call), false);
        // Nobody could play what comes after the event's end.
        if (!concert.Turn.IsOpen)
            return null;
        return concert.Type switch
        {
            ConcertType.Normal => RaidConcerts.CountCleared(call, round),
            ConcertType.Anniversary => AnniversaryTeam.CallForEncore(call, round),
            _ => null,
        };
    }

    /// <summary>What a player asks for, whatever the kind of the event.</summary>
    private sealed record Wish(int EventId, int ConcertId, int DeckId)
    {
        public int Level { get; init; } = 1;
        public AttributeType Element { get; init; }
        public int Boost { get; init; } = 1;
        public int Plays { get; init; } = 1;
        public bool RemembersPlays { get; init; }
        public int BoostItem { get; init; }
    }

    /// <summary>What a concert has brought beside what all results tell.</summary>
    private sealed record Booking(
        EventTurn Turn, int Score, ConcertRank Rank, bool IsBestScore, bool IsBestRank, int MotivationBefore, int MotivationAfter, int Bonus, bool HasUsedItem, AppearedConcert? Appeared, StoryDetail[] Stories);
}
