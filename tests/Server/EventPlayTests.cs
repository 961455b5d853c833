/*
 * Plays the practices and concerts of events through the server's calls and compares what a
 * preparation promises with what the result pays, and which wishes are refused. Each test begins
 * with ComeTo, which sets the clock, opens the tables of that day and equips a returning player.
 * Turn follows the clock, so tests that outlast an event keep its id in a variable first. Start,
 * Practise, Play and Recover hold the steps that repeat, Check compares the parts of a score, and
 * Refused expects a certain error code. Stored shows what the server has kept of the player.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Card;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Server.Tests;

/// <summary>The practices and concerts of all kinds of events, from the preparation to the result.</summary>
public sealed class EventPlayTests : GameTests
{
    /// <summary>
    /// Enough of an item that no test runs out of it by accident.
    /// </summary>
    private const int Plenty = 90;

    /// <summary>
    /// Looked up anew at each use, so it changes as soon as Now does. An event has to be open at
    /// that moment, as the result is used without a test for null.
    /// </summary>
    private EventTurn Turn => EventCalendar.OpenAt(Now.DateTime)!;

    [Theory]
    [InlineData(EventTypes.RaidEvent, "2026-04-02")]
    [InlineData(EventTypes.TicketEvent, "2026-04-16")]
    [InlineData(EventTypes.AnniversaryEvent, "2026-04-30")]
    [InlineData(EventTypes.RevivalTicketEvent, "2026-05-14")]
    public async Task What_a_preparation_predicts_is_what_the_result_pays(EventTypes type, string day)
    {
        var client = await ComeTo(day, invitations: Plenty);
        // Guards the dates above: if the calendar moved, the test would otherwise check another
        // kind of event without a word.
        Assert.Equal(type, Turn.Type);
        var map = await client.Call(new StageSelecteventTypemstChapterIdGet().Path((int)type, Turn.Id));
        Assert.All(map.PracticeStageList, stage => Assert.NotEqual((int)PracticeState.Lock, stage.Status));
        await Practise(client, map.PracticeStageList[2].MstPracticeId);

        // A fixed seed makes the same choices of cards, levels and boosts in each run, so a
        // failure can be repeated.
        var random = new Random(7);
        for (var round = 0; round < 12; round++)
        {
            // Asked for again in each round, since a concert just played may change what is on
            // offer. An id of 0 means that there is none, and it is skipped.
            map = await client.Call(new StageSelecteventTypemstChapterIdGet().Path((int)type, Turn.Id));
            if (map.SpConcertStage!.MstConcertId != 0)
                await Play(client, map.SpConcertStage.MstConcertId, random);
            if (map.ConcertStage!.MstConcertId != 0)
                await Play(client, map.ConcertStage.MstConcertId, random);
        }
    }

    [Fact]
    public async Task A_raids_concert_appears_between_waves_waits_and_goes()
    {
        // Runs last in ComeTo, so it also drops the points that were given there: this player has
        // no history in the event.
        var client = await ComeTo("2026-04-02", prepare: player => (player.Stages, player.Events) = (new(), []));
        var practice = MasterUtil.GetTable<MstEventPractices>().First(practice => practice.mstEventChapterId == Turn.Id).id;
        var first = await Start(client, practice);
        // The first practice brings no concert, so the header has nothing special to announce
        // either.
        Assert.All(first.Waves, wave => Assert.Equal(0, wave.AppearanceConcertId));
        Assert.False(await HasSp());
        await client.Call(new PracticeResultPost().Body(new()));

        var second = await Start(client, practice);
        // Index counts waves from zero and the call takes the next number: a concert in the wave
        // with index 2 is reported with practice_wave 3. Single also makes sure that just one wave
        // brings a concert.
        var (number, wave) = second.Waves.Index().Single(wave => wave.Item.AppearanceConcertId != 0);
        await client.Call(new PracticePausePost().Body(new() { event_id = Turn.Id, practice_wave = number + 1, isAppearanceConcert = true }));
        var prepared = await client.Call(new RaidPreparationstageTypemstStageIdGet().Path((int)StageType.Concert, wave.AppearanceConcertId));
        // The concert starts at level 1 and waits for 1,800 seconds, which is half an hour.
        Assert.Equal((1, 1_800), (prepared.ConcertLevel, prepared.ConcertRemainSeconds));
        Assert.True(await HasSp());

        await client.Call(new ConcertEventPlayPost().Body(new() { event_id = Turn.Id, concert_id = wave.AppearanceConcertId, deck_id = 1, boost = 1 }));
        // Forty minutes are more than the thirty it waits. It can't be prepared any more, but as
        // it was started in time, it can still be replayed and finished.
        Now = Now.AddMinutes(40);
        await Refused(RvbExceptionCode.STAGE_EXPIRED, client.Call(new RaidPreparationstageTypemstStageIdGet().Path((int)StageType.Concert, wave.AppearanceConcertId)));
        var again = await client.Call(new ConcertEventReplayGet());
        // The result takes the score that the replay shows, and the second call finds nothing left
        // to pay.
        Assert.Equal(again.ResultScore, (await client.Call(new ConcertEventResultPost())).AfterScore);
        await Refused(RvbExceptionCode.STAGE_EXPIRED, client.Call(new ConcertEventResultPost()));

        // It was cleared: neither the same wave nor a later one brings another.
        Assert.Equal(0, (await client.Call(new PracticePausePost().Body(new() { event_id = Turn.Id, practice_wave = number + 1, isAppearanceConcert = true }))).IsConcertAppearance);
        // Drawing the waves again from the first one brings no concert either.
        Assert.Empty((await client.Call(new PracticeRelotteryPost().Body(new() { event_id = Turn.Id, practice_wave = 1 }))).AppearanceConcertIds);
        Assert.Equal(0, (await client.Call(new StageSelecteventTypemstChapterIdGet().Path(1, Turn.Id))).ConcertStage!.MstConcertId);

        async Task<bool> HasSp() => (await client.Call(new HeaderGet())).HeaderData!.UserStatus!.IsSpRelease;
    }

    [Theory]
    [InlineData(false, ConcertType.Scenario)]
    [InlineData(true, ConcertType.SP)]
    public async Task The_third_concert_of_a_raid_brings_the_great_one_once_the_story_is_over(bool isStoryOver, ConcertType waits)
    {
        // Only placeholders: the ids can be looked up once the tables of the day are open, which
        // is when the callback below runs.
        var (small, end) = (1, 1);
        var client = await ComeTo("2026-04-02", prepare: player =>
        {
            var round = player.RoundOf(Turn);
            (small, end) = (RaidConcerts.Find(round, ConcertType.Normal).id, RaidConcerts.Find(round, ConcertType.Scenario).id);
            // One short of the number that brings the great concert, so the small one played below
            // completes it.
            round.Concerts.Cleared = RaidConcerts.ConcertsBeforeSpecial - 1;
            // Put there as if a practice had brought it, with an hour left to play it.
            round.Concerts.Appeared.Add(new() { ConcertId = small, Level = 1, Element = AttributeType.Rhythm, Until = Now.DateTime.AddHours(1) });
            if (isStoryOver)
                round.Concerts.ClearedLevels[end] = 1;
        });
        var map = await client.Call(new StageSelecteventTypemstChapterIdGet().Path(1, Turn.Id));
        // While the story goes on, its last concert holds the special place. Once it is over, that
        // place is empty and the condition names the small concert to clear.
        Assert.Equal((!isStoryOver, isStoryOver ? 0 : end), (map.IsScenarioMode, map.SpConcertStage!.MstConcertId));
        Assert.Equal(isStoryOver, map.SpConcertStage.Condition.Contains(MasterUtil.Get<MstEventConcerts>(small).name!));
        Assert.Equal(isStoryOver, (await Start(client, 101)).IsFreeMode);

        await client.Call(new ConcertEventPlayPost().Body(new() { event_id = Turn.Id, concert_id = small, deck_id = 1, boost = 1 }));
        // The score must reach what the concert needs, or it wouldn't count as cleared and the
        // next check would say nothing.
        Assert.True((await client.Call(new ConcertEventResultPost())).AfterScore >= MasterUtil.GetFirst<MstEventConcertLevels>(level => level.mstEventConcertId == small).needTotalScore);
        map = await client.Call(new StageSelecteventTypemstChapterIdGet().Path(1, Turn.Id));
        // The count alone isn't enough: with the story unfinished, its last concert keeps the
        // place.
        Assert.Equal((int)waits, MasterUtil.Get<MstEventConcerts>(map.SpConcertStage!.MstConcertId).eventConcertType);
    }

    [Fact]
    public async Task A_practice_that_goes_on_knows_what_became_of_the_concert_it_has_brought()
    {
        var client = await ComeTo("2026-04-02");
        // A whole practice comes first, because the concert is looked for in the second one.
        await Start(client, 101);
        await client.Call(new PracticeResultPost().Body(new()));
        var wave = Array.FindIndex((await Start(client, 101)).Waves, wave => wave.AppearanceConcertId != 0);
        await client.Call(new PracticePausePost().Body(new() { event_id = Turn.Id, practice_wave = wave, isAppearanceConcert = true }));
        // This second pause doesn't mention the concert. The practice must remember it
        // nevertheless.
        await client.Call(new PracticePausePost().Body(new() { event_id = Turn.Id, practice_wave = 1 }));
        Now = Now.AddMinutes(10);
        // Ten of the thirty minutes have gone, so 1,200 seconds remain.
        Assert.Equal((true, 1_200), await Waiting());
        Now = Now.AddMinutes(30);
        // After forty minutes the time stops at 0 and doesn't go below, while the practice still
        // says that a concert had appeared.
        Assert.Equal((true, 0), await Waiting());

        // With the old concert expired, a new draw brings exactly one. It stands in the wave that
        // the answer names, and counts as not yet met.
        var later = Assert.Single((await client.Call(new PracticeRelotteryPost().Body(new() { event_id = Turn.Id, practice_wave = 1 }))).AppearanceConcertIds);
        Assert.Equal(101, later.ConcertId);
        Assert.Equal(101, (await client.Call(new PracticeeventIdProgressDataGet().Path(Turn.Id))).Data!.Waves[later.WaveNum].AppearanceConcertId);
        Assert.Equal((false, 0), await Waiting());

        // Long after the event, the saved practice must have lost its concerts. The event is given
        // as a plain 1, since Turn would by now look at another day.
        Now = Now.AddDays(20);
        await client.LogIn();
        Assert.All((await client.Call(new PracticeeventIdProgressDataGet().Path(1))).Data!.Waves, wave => Assert.Equal(0, wave.AppearanceConcertId));

        async Task<(bool, int)> Waiting()
        {
            var data = (await client.Call(new PracticeeventIdProgressDataGet().Path(Turn.Id))).Data!;
            return (data.IsAppearanceConcert, data.ConcertRemainSeconds);
        }
    }

    [Fact]
    public async Task A_raids_story_ends_once()
    {
        var client = await ComeTo("2026-04-02");
        // The item of the special prize is used as the id of the concert that ends the story.
        var last = EventStages.SpecialPrizeOf(Turn.Id).itemId;
        await client.Call(new ConcertEventPlayPost().Body(new() { event_id = Turn.Id, concert_id = last, deck_id = 1, boost = 5 }));
        Assert.True((await client.Call(new ConcertEventResultPost())).GainEventPoint > 0);
        // The same call as before is refused now, so the end of the story can't be played for
        // points again.
        await Refused(RvbExceptionCode.STAGE_EXPIRED, client.Call(new ConcertEventPlayPost().Body(new() { event_id = Turn.Id, concert_id = last, deck_id = 1, boost = 5 })));
    }

    [Fact]
    public async Task A_cleared_concert_of_a_raid_pays_for_special_cards()
    {
        var client = await ComeTo("2026-04-02");
        var last = EventStages.SpecialPrizeOf(Turn.Id).itemId;
        // Descending order puts true before false, so the cards with a special effect come first
        // and the five taken below are those, as far as there are any.
        var cards = (await client.Call(new PreparationCardsGet())).Cards.OrderByDescending(card => card.SpecialEffectType != 0);
        await client.Call(new DeckChangePost().Body(new() { DeckType = 2, DeckNo = 3, MstCardIds = [.. cards.Take(5).Select(card => card.MstCardId)] }));
        // Decks are numbered from 1 and the array from 0, so deck 3 is at index 2.
        var promised = (await client.Call(new RaidPreparationstageTypemstStageIdGet().Path(2, last))).FormationDataArray[2].SpBonusPoint;
        // Without this, a bonus of 0 on both sides would pass.
        Assert.True(promised > 0);
        await client.Call(new ConcertEventPlayPost().Body(new() { event_id = Turn.Id, concert_id = last, deck_id = 3, boost = 5 }));
        Assert.Equal(promised, (await client.Call(new ConcertEventResultPost())).GainSpecialEffectPoints.Sum());
    }

    /// <summary>Each wish is one that no screen makes. All are refused, and cost and bring nothing.</summary>
    [Fact]
    public async Task Who_asks_for_more_than_there_is_gets_nothing()
    {
        var client = await ComeTo("2026-04-16", invitations: Plenty);
        var map = await client.Call(new StageSelecteventTypemstChapterIdGet().Path((int)Turn.Type, Turn.Id));
        var (normal, great) = (map.ConcertStage!.MstConcertId, map.SpConcertStage!.MstConcertId);
        // A boost item that exists but belongs to another event.
        var foreign = MasterUtil.GetFirst<MstItemEventPointBoosts>(item => item.eventId != Turn.Id).id;
        // Taken before the wishes and compared after them, so that a refusal which still costs
        // something is noticed.
        var before = Things();

        // Great and Normal make a new and valid wish at each call, so the one change made to it is
        // what gets it refused.
        TicketEventConcertProductionPlaySchemaPost Great() => new() { event_id = Turn.Id, concert_id = great, deck_id = 1, concert_level = 1, boost = 1 };
        TicketEventConcertNormalPlaySchemaPost Normal() => new() { event_id = Turn.Id, concert_id = normal, deck_id = 1, concert_level = 1, element = 1, play_count = 1 };
        // Each entry spoils one thing: a boost outside 1 to 5, a level not open, a foreign or
        // impossible item, another event, an unknown concert or a deck below zero. int.MaxValue
        // would show a cost that overflows.
        Action<TicketEventConcertProductionPlaySchemaPost>[] greedy =
        [
            wish => wish.boost = 0, wish => wish.boost = -1, wish => wish.boost = 6, wish => wish.boost = int.MaxValue, wish => wish.concert_level = 0, wish => wish.concert_level = 2,
            wish => wish.point_boost_item_id = foreign, wish => wish.point_boost_item_id = -1, wish => wish.event_id = 1, wish => wish.concert_id = 101, wish => wish.deck_id = -1,
        ];
        foreach (var change in greedy)
        {
            var wish = Great();
            change(wish);
            await Assert.ThrowsAsync<RefusedException>(() => client.Call(new TicketEventConcertProductionPlayPost().Body(wish)));
        }
        // The first entry asks for the great concert through the call for normal ones, ten times
        // at once.
        Action<TicketEventConcertNormalPlaySchemaPost>[] often =
        [
            wish => (wish.concert_id, wish.play_count) = (great, 10), wish => wish.play_count = int.MaxValue, wish => wish.play_count = -1, wish => wish.element = 4, wish => wish.concert_level = 1_000,
        ];
        foreach (var change in often)
        {
            var wish = Normal();
            change(wish);
            await Assert.ThrowsAsync<RefusedException>(() => client.Call(new TicketEventConcertNormalPlayPost().Body(wish)));
        }
        // No concert has begun, so there is none to finish or to replay.
        await Refused(RvbExceptionCode.STAGE_EXPIRED, client.Call(new TicketEventConcertProductionResultPost()));
        await Refused(RvbExceptionCode.STAGE_EXPIRED, client.Call(new ConcertEventReplayGet()));
        // Purchases are refused until this list has been asked for. Without the call, the counts
        // below would be turned down for that reason and not for their size.
        await client.Call(new TicketEventRecoveryConcertPlayCountItemListPost().Body(new() { event_id = Turn.Id }));
        foreach (var count in new[] { 0, -1, 99, int.MaxValue })
            await Assert.ThrowsAsync<RefusedException>(() => Recover(client, count));
        Assert.Equal(before, Things());

        // Killed after the start, the concert is still there, and pays once.
        var play = await client.Call(new TicketEventConcertProductionPlayPost().Body(Great()));
        // The client is replaced between start and result, so the concert has to come from what
        // the server has kept.
        client = await ComeAgain();
        Assert.Equal(play.ResultScore, (await client.Call(new ConcertEventReplayGet())).ResultScore);
        var gain = (await client.Call(new TicketEventConcertProductionResultPost())).GainEventPoint;
        await Refused(RvbExceptionCode.STAGE_EXPIRED, client.Call(new TicketEventConcertProductionResultPost()));
        // The refused second result must not have added the points again.
        Assert.Equal(before.Points + gain, Things().Points);

        (int Points, int Notes, int Sp, int Plays, int Things) Things()
        {
            // Points, notes, special stamina, plays left and the sum of all items: whatever a wish
            // could cost or bring.
            var player = Stored();
            return (player.RoundOf(Turn).Points, player.FreeNotes, player.Sp.At(Now.DateTime, PlayerRank.Sp), player.PlaysLeft(Turn, Now.DateTime), player.Items.Sum(item => item.ItemNum));
        }
    }

    [Fact]
    public async Task Nobody_plays_twice_a_day_at_an_anniversary_but_in_the_encore()
    {
        var client = await ComeTo("2026-04-30", invitations: Plenty);
        var great = EventStages.SpecialPrizeOf(Turn.Id).itemId;
        var team = await TeamFor(great);
        // Goes through the raid's call, see Play below, and must not count as the play of the day.
        await Assert.ThrowsAsync<RefusedException>(() => Play(great, boost: 5));
        await Play(great);
        await Assert.ThrowsAsync<RefusedException>(() => Play(great));
        // The result of the day's concert brings the encore and its id.
        var encore = (await client.Call(new AnniversaryEventConcertProductionResultPost())).AppearanceConcertId;

        // The team is the best for the encore's own attribute, until the player puts another together.
        var best = (await Prepare(encore)).FormationDataArray[0].EvaluationPredictionValue;
        Assert.Equal(best, await Propose(TeamAim.EventBonus));
        Assert.True(best >= await Propose(TeamAim.Strength));
        // The first three of the old team, chosen by the player. The preparation asks for a team
        // to be put together, yet has to leave this one as it is.
        await client.Call(new AnniversaryDeckChangePost().Body(new() { MstCardIds = team[..3] }));
        Assert.Equal(team[..3], await TeamFor(encore));
        await Play(encore);
        await client.Call(new AnniversaryEventConcertProductionResultPost());
        // The encore doesn't open the great concert for a second time on the same day.
        await Assert.ThrowsAsync<RefusedException>(() => Play(great));
        // Who has played today rests, so the next team shares nobody with the first.
        var others = await TeamFor(great);
        Assert.Empty(others.Intersect(team));
        // On the next day those who rested are free again, which changes the best team.
        Now = Now.AddDays(1);
        Assert.NotEqual(others, await TeamFor(great));
        await Play(great);

        // Those who have played may come back for the encore.
        async Task<int> Propose(TeamAim aim)
        {
            // Asks for a team by one aim, then returns what the preparation predicts for the
            // encore with it. The team must include somebody who has already played.
            var formation = (await client.Call(new AnniversaryDeckAutoPost().Body(new() { StatusType = (int)aim, EventId = Turn.Id }))).Formation!;
            Assert.NotEmpty(formation.CardDetails.Select(card => card.MstCardId).Intersect(team));
            return (await Prepare(encore)).FormationDataArray[0].EvaluationPredictionValue;
        }

        async Task<int[]> TeamFor(int id) => [.. (await Prepare(id)).FormationDataArray[0].CardFormations!.CardDetails.Select(card => card.MstCardId)];

        Task<AnniversaryPreparationContents> Prepare(int id) => client.Call(new AnniversaryPreparationPost().Body(new() { stage_type = 2, mst_stage_id = id, exec_auto_formation = true }));

        // The raid's call would let everything count five times.
        Task Play(int id, int boost = 1) => boost > 1
            ? client.Call(new ConcertEventPlayPost().Body(new() { event_id = Turn.Id, concert_id = id, deck_id = 1, boost = boost }))
            : client.Call(new AnniversaryEventConcertProductionPlayPost().Body(new() { event_id = Turn.Id, concert_id = id, concert_level = id == great ? 1 : 0 }));
    }

    /// <summary>Its students have played today, and there is a practice with the encore's number.</summary>
    [Fact]
    public async Task A_team_for_an_encore_stands_until_that_is_played_or_given_up()
    {
        // Numbers of the three concerts that the test compares. 303 is the number of a practice,
        // too.
        const int small = 301, great = 302, encore = 303;
        int[] team = [];
        var client = await ComeTo("2026-04-30", prepare: player =>
        {
            // Three cards of three different students, since a team counts its students and not
            // only its cards.
            var (season, cards) = (player.RoundOf(Turn).Concerts, player.Cards.DistinctBy(card => card.Mst.mstCharacterId).Take(3).ToArray());
            team = Array.ConvertAll(cards, card => card.MstCardId);
            (season.TeamPlayedOn, season.PlayedStudents) = (ClubTime.DayOf(Now.DateTime), [.. cards.Select(card => card.Mst.mstCharacterId)]);
            // The encore has appeared and is still to be played, which is what lets the tired team
            // stand.
            season.Appeared.Add(new() { ConcertId = encore, Level = 1, Element = AttributeType.Rhythm });
        });
        await client.Call(new AnniversaryDeckChangePost().Body(new() { MstCardIds = team }));
        // A practice with the encore's number must not be taken for the encore: its level stays 0.
        // Nobody counts as resting while the encore is open.
        Assert.Equal((0, 0), await Prepare(StageType.Practice, encore));
        Assert.Equal((0, 0), await Prepare(StageType.Concert, small));
        // A small concert between the two must not disturb the team.
        await client.Call(new TicketEventConcertNormalPlayPost().Body(new() { event_id = Turn.Id, concert_id = small, deck_id = 1, concert_level = 1, element = 1, play_count = 1 }));
        await client.Call(new TicketEventConcertNormalResultPost());
        // Asked for as a concert, the same number gives the encore with its level 1.
        Assert.Equal((1, 0), await Prepare(StageType.Concert, encore));
        Assert.Equal(team, Stored().RoundOf(Turn).Concerts.Team);

        // Giving the encore up ends its hold on the team, so the next day's preparation puts
        // another together.
        await client.Call(new ConcertEventRetirePost().Body(new() { concert_id = encore }));
        Now = Now.AddDays(1);
        Assert.Equal((0, 0), await Prepare(StageType.Concert, great));
        Assert.NotEqual(team, Stored().RoundOf(Turn).Concerts.Team);

        async Task<(int Level, int Resting)> Prepare(StageType type, int id)
        {
            var answer = await client.Call(new AnniversaryPreparationPost().Body(new() { stage_type = (int)type, mst_stage_id = id, exec_auto_formation = true }));
            return (answer.NowChallengeProductionConcertLevel, answer.PlayedMemberIds.Length);
        }
    }

    [Fact]
    public async Task What_brings_more_points_is_used_up()
    {
        var client = await ComeTo("2026-04-16");
        var item = MasterUtil.GetFirst<MstItemEventPointBoosts>(item => item.eventId == Turn.Id).id;
        var before = Stored().Count(ItemType.EventPointboost, item);
        await client.Call(new TicketEventConcertProductionPlayPost().Body(new() { event_id = Turn.Id, concert_id = EventStages.SpecialPrizeOf(Turn.Id).itemId, deck_id = 1, concert_level = 1, boost = 1, point_boost_item_id = item }));
        // One is gone as soon as the concert starts; no result has been asked for.
        Assert.Equal(before - 1, Stored().Count(ItemType.EventPointboost, item));
    }

    [Fact]
    public async Task Three_plays_a_day_are_free_and_more_cost_notes_at_the_price_of_the_day()
    {
        // Without invitations there are just the three plays of the day.
        var client = await ComeTo("2026-04-16", invitations: 0);
        var special = EventStages.SpecialPrizeOf(Turn.Id).itemId;
        for (var play = 0; play < 3; play++)
            await Play(client, special, new(play));
        // The fourth play of the day finds neither a free play nor an item to pay with.
        await Refused(RvbExceptionCode.NOT_HAVE_ITEM_USED_CODE, Play(client, special, new(1)));

        // The same purchase fails here and succeeds below. In between, the list has been asked
        // for, which sets the price that the player sees.
        await Refused(RvbExceptionCode.EVENT_RECOVERY_COUNT_RESET, Recover(client, 4));
        Assert.Equal(0, (await client.Call(new TicketEventRecoveryConcertPlayCountItemListPost().Body(new() { event_id = Turn.Id }))).NowChallengeNum);
        var bought = await Recover(client, 4);
        // The price rises with each play and stays at 100 from the third on, so four cost 325
        // notes.
        Assert.Equal((50 + 75 + 100 + 100, 4), (bought.UsedNum, bought.RecoveryAfterNum));
        await Play(client, special, new(2));

        Now = Now.AddDays(1);
        // One of the four bought plays has been used. The other three are kept overnight and join
        // the three free ones.
        Assert.Equal(3 + 3, await Left());
        // Yesterday's list no longer holds, so the player must look at the prices again.
        await Refused(RvbExceptionCode.EVENT_RECOVERY_COUNT_RESET, Recover(client, 1));
        await Play(client, special, new(2));
        // Back on the first day the three bought plays are still there, so the play in between was
        // one of the free ones.
        Now = Now.AddDays(-1);
        Assert.Equal(3, await Left());

        async Task<int> Left() => (await client.Call(new StageSelecteventTypemstChapterIdGet().Path(2, Turn.Id))).TicketEventData!.ConcertChallengeRemain;
    }

    [Fact]
    public async Task A_practice_that_outlives_its_event_still_brings_points_but_no_rank()
    {
        var client = await ComeTo("2026-04-10");
        // Kept because Turn means a different event after the clock has moved.
        var turn = Turn;
        await Start(client, 101);
        // Ten days on, when that event has closed while its practice is still running.
        Now = new(2026, 4, 20, 12, 0, 0, Now.Offset);
        await client.LogIn();
        // Asked for no particular event, the map still points to the broken-off practice and names
        // where it belongs.
        Assert.Equal(turn.Id, (await client.Call(new StageSelecteventTypemstChapterIdGet().Path(0, 1))).PracticePauseData!.EventId);
        Assert.True((await client.Call(new PracticeResultPost().Body(new()))).GainEventPoint > 0);
        var round = Stored().Events.Find(round => round.EventId == turn.Id)!;
        // Late points count in the sum but not in the ranking, and are kept on their own: they are
        // the difference of the two.
        Assert.Equal(round.Points - round.RankedPoints, round.LatePoints);
        Assert.True(round.LatePoints > 0);
        // The practice may be finished, but the map of the closed event no longer opens.
        await Refused(RvbExceptionCode.EVENT_EXPIRED, client.Call(new StageSelecteventTypemstChapterIdGet().Path(1, turn.Id)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_concert_that_outlives_its_event_is_finished_or_given_up(bool isGivenUp)
    {
        var client = await ComeTo("2026-04-24");
        var (turn, great) = (Turn, EventStages.SpecialPrizeOf(Turn.Id).itemId);
        var play = await client.Call(new TicketEventConcertProductionPlayPost().Body(new() { event_id = turn.Id, concert_id = great, deck_id = 1, concert_level = 1, boost = 1 }));
        // Two days later the event is over and the concert has neither been finished nor given up.
        Now = Now.AddDays(2);
        await client.LogIn();
        var left = (await client.Call(new StageSelecteventTypemstChapterIdGet().Path(0, 1))).ConcertPauseData!;
        Assert.Equal((turn.Id, great), (left.EventId, left.MstId));
        // The replay must show the score from the start, however late it is asked for.
        Assert.Equal(play.ResultScore, (await client.Call(new ConcertEventReplayGet())).ResultScore);
        var gain = 0;
        if (isGivenUp)
            await client.Call(new ConcertEventRetirePost().Body(new() { concert_id = great }));
        else
            gain = (await client.Call(new TicketEventConcertProductionResultPost())).GainEventPoint;
        // Giving up brings nothing, and finishing brings something.
        Assert.Equal(isGivenUp, gain == 0);
        // Either way the concert is gone: it can't be finished again, nor given up.
        await Refused(RvbExceptionCode.STAGE_EXPIRED, client.Call(new TicketEventConcertProductionResultPost()));
        await Refused(RvbExceptionCode.EVENT_EXPIRED, client.Call(new ConcertEventRetirePost().Body(new() { concert_id = great })));
        var round = Stored().Events.Find(round => round.EventId == turn.Id)!;
        // The player began with 50,000 points, which stay the ranked ones. What came late is added
        // to the sum alone.
        Assert.Equal((50_000 + gain, 50_000), (round.Points, round.RankedPoints));
    }

    [Fact]
    public async Task Of_two_concerts_that_were_broken_off_the_last_one_goes_on_first()
    {
        // The next event's round is made beforehand with its points, since ComeTo equips just the
        // event of the first day.
        var client = await ComeTo("2026-04-24", prepare: player => player.Events.Add(new() { EventId = 3, Start = new(2026, 4, 27, 5, 0, 0), Points = 50_000 }));
        var first = EventStages.SpecialPrizeOf(Turn.Id).itemId;
        await client.Call(new TicketEventConcertProductionPlayPost().Body(new() { event_id = Turn.Id, concert_id = first, deck_id = 1, concert_level = 1, boost = 1 }));
        Now = Now.AddDays(4);
        // The tables move with the day, so they are opened again for the new event.
        OpenTables();
        await client.LogIn();
        Assert.Equal(first, await Offered());

        // Turn now means the next event, so this is another concert than the first.
        var second = EventStages.SpecialPrizeOf(Turn.Id).itemId;
        // An anniversary concert is played by the team that the preparation puts together, so this
        // has to come before the play.
        await client.Call(new AnniversaryPreparationPost().Body(new() { stage_type = (int)StageType.Concert, mst_stage_id = second, exec_auto_formation = true }));
        await client.Call(new AnniversaryEventConcertProductionPlayPost().Body(new() { event_id = Turn.Id, concert_id = second, concert_level = 1 }));
        // While the second concert runs, the first one isn't offered. It comes back when the
        // second is finished.
        Assert.Equal(0, await Offered());
        await client.Call(new AnniversaryEventConcertProductionResultPost());
        Assert.Equal(first, await Offered());

        async Task<int> Offered() => (await client.Call(new StageSelecteventTypemstChapterIdGet().Path(0, 1))).ConcertPauseData!.MstId;
    }

    [Fact]
    public async Task No_concert_of_a_raid_waits_longer_than_the_raid()
    {
        var client = await ComeTo("2026-04-10", prepare: player =>
        {
            // A practice is already counted and two conditions for the great concert are met: the
            // story is over, and one more cleared concert completes the number.
            var round = player.RoundOf(Turn);
            (round.Concerts.Practices, round.Concerts.Cleared) = (1, RaidConcerts.ConcertsBeforeSpecial - 1);
            round.Concerts.ClearedLevels[RaidConcerts.Find(round, ConcertType.Scenario).id] = 1;
        });
        var (id, end) = (Turn.Id, Turn.Period.End);
        // Five minutes before the end, so the concert can't have its usual half hour: 300 seconds
        // remain.
        Now = new(end.AddMinutes(-5), Now.Offset);
        var concert = (await Start(client, 101)).Waves.Single(wave => wave.AppearanceConcertId != 0).AppearanceConcertId;
        await client.Call(new PracticePausePost().Body(new() { event_id = id, practice_wave = 1, isAppearanceConcert = true }));
        Assert.Equal(300, (await client.Call(new RaidPreparationstageTypemstStageIdGet().Path((int)StageType.Concert, concert))).ConcertRemainSeconds);

        // This third one would bring the great one.
        await client.Call(new ConcertEventPlayPost().Body(new() { event_id = id, concert_id = concert, deck_id = 1, boost = 5 }));
        // Five minutes after the end. The concert was started in time and still pays, but a great
        // one that nobody could play must not appear.
        Now = Now.AddMinutes(10);
        await client.LogIn();
        var result = await client.Call(new ConcertEventResultPost());
        Assert.Equal((true, 0), (result.GainEventPoint > 0, result.AppearanceConcertId));
    }

    [Fact]
    public async Task Who_has_been_given_enough_thanks_in_her_next_practice_once()
    {
        var client = await ComeTo("2026-04-02");
        // The student has to be one who takes part in this practice, so that she can say her
        // thanks in the next.
        var student = (await Start(client, 101)).Characters.First(character => character.IsStageCharacter).CharacterId;
        await client.Call(new PracticeResultPost().Body(new()));
        var keepsake = EventGifts.Running(Now.DateTime)!;
        // Twice what is needed, in one gift.
        await client.Call(new RaidEventCharacterGiftmstCharaIdGiftPost().Path(student).Body(new() { EventGiftItem = new() { ItemId = keepsake.id, ItemType = (int)ItemType.EventSpecialItem, ItemNum = 2 * EventGifts.Needed } }));

        await Start(client, 101);
        // Single: one student has something to tell, and tells it once.
        var talk = Assert.Single((await client.Call(new PracticeResultPost().Body(new()))).ReleaseGiftTalkCharacters);
        Assert.Equal((student, "音符"), (talk.CharacterId, Util.Item.GetMstItem(talk.RewardItem!).name));
        // What she has said is kept by its id, and the next practice stays silent.
        Assert.Contains(talk.MstId, Stored().HeardEventLines);
        Assert.NotEmpty(Util.Item.GetMstItem(talk.RewardItem!).name!);
        await Start(client, 101);
        Assert.Empty((await client.Call(new PracticeResultPost().Body(new()))).ReleaseGiftTalkCharacters);
    }

    /// <summary>Not async, so that the test goes on with the tables of that day.</summary>
    /// <param name="invitations">For special concerts, beside the three plays of the day.</param>
    private Task<TestClient> ComeTo(string day, int invitations = 0, Action<Player>? prepare = null)
    {
        // Noon of the day, clear of the change of days at five in the morning, with the offset
        // that the clock had before.
        Now = new(DateTime.Parse(day).AddHours(12), Now.Offset);
        // Must come before Come: its callback looks up items and the round in these tables.
        OpenTables();
        return Come(PlayerSeed.Returning, player =>
        {
            (player.RoundOf(Turn).Points, player.FreeNotes) = (50_000, 1_000);
            // The seed may already hold some of these. Taking them away makes the number of plays
            // exactly the three of the day and the invitations asked for.
            player.Items.RemoveAll(item => item.ItemType == (int)ItemType.EventChallengeRecovery);
            // Events without an invitation of their own give no id above 0 and are passed over.
            if (EventPlays.InvitationOf(Turn) is > 0 and var invitation && invitations > 0)
                player.Give(Item.Create(invitation, (int)ItemType.EventChallengeRecovery, invitations), Now.DateTime);
            (player.Stamina.Value, player.Sp.Value) = (9_999, 9_999);
            foreach (var thing in new[] { ItemType.EventConcertTicket, ItemType.EventPointboost, ItemType.EventSpecialItem }.SelectMany(ThingsOf))
                player.Give(thing, Now.DateTime);
            // Last, so that a test can change or remove whatever was given above.
            prepare?.Invoke(player);
        });
    }

    /// <summary>
    /// Items belong to one event, so they are filtered by the current one. A kind that the event
    /// doesn't have gives an empty list.
    /// </summary>
    private IEnumerable<Item> ThingsOf(ItemType type) => type switch
    {
        ItemType.EventConcertTicket => MasterUtil.GetTable<MstItemEventConcertExecTickets>().Where(item => item.eventId == Turn.Id).Select(item => Item.Create(item.id, (int)type, Plenty)),
        ItemType.EventPointboost => MasterUtil.GetTable<MstItemEventPointBoosts>().Where(item => item.eventId == Turn.Id).Select(item => Item.Create(item.id, (int)type, Plenty)),
        _ => MasterUtil.GetTable<MstItemEventValentineChocolates>().Where(item => item.eventId == Turn.Id).Select(item => Item.Create(item.id, (int)type, Plenty)),
    };

    /// <summary>
    /// Deck 2 is used, which is index 1 of the formations that Practise reads.
    /// </summary>
    private async Task<PracticeData> Start(TestClient client, int practice) =>
        (await client.Call(new PracticeStartPost().Body(new() { event_type = (int)Turn.Type, practice_id = practice, deck_id = 2, exec_count = 1 }))).Data!;

    private async Task Practise(TestClient client, int id)
    {
        var data = await Start(client, id);
        // Each kind of event has a preparation of its own. The cast gives the branches their
        // common type, and both kinds of ticket events take the last one.
        var prepared = Turn.Type switch
        {
            EventTypes.RaidEvent => await client.Call(new RaidPreparationstageTypemstStageIdGet().Path(1, id)),
            EventTypes.AnniversaryEvent => await client.Call(new AnniversaryPreparationPost().Body(new() { stage_type = 1, mst_stage_id = id })),
            _ => (EventPreparationContents)await client.Call(new TicketPreparationstageTypemstStageIdelementGet().Path(1, id, 1)),
        };
        // The deck's prediction and the scores of the students on the stage together must be the
        // sum that the practice shows.
        var score = prepared.FormationDataArray[1].EvaluationPredictionValue + prepared.StageCharacters.Sum(student => student.Score);
        Assert.Equal(score, data.Characters.Sum(character => character.Score));
        // A student may be there more than once, but then wears the same costume.
        Assert.All(data.Characters.GroupBy(character => character.CharacterId), same => Assert.Single(same.DistinctBy(character => character.CostumeId)));
        var row = MasterUtil.Get<MstEventPractices>(id);
        Assert.Equal(row.PointsFor(row.RankOf(score)), (await client.Call(new PracticeResultPost().Body(new()))).GainEventPoint);
    }

    /// <summary>Plays a concert with anybody, at any level, and compares what the player was promised.</summary>
    private async Task Play(TestClient client, int id, Random random)
    {
        var mst = MasterUtil.Get<MstEventConcerts>(id);
        // The upper bound of Next is exclusive, so the element is 1, 2 or 3.
        var (type, element) = ((ConcertType)mst.eventConcertType, random.Next(1, 4));
        // Five cards in random order go into deck 3, the one that the calls below play with.
        // Anniversaries skip this, as their team comes from the preparation.
        if (type is not (ConcertType.Anniversary or ConcertType.AnniversaryEncore))
            await client.Call(new DeckChangePost().Body(new() { DeckType = 2, DeckNo = 3, MstCardIds = [.. (await client.Call(new PreparationCardsGet())).Cards.Select(card => card.MstCardId).OrderBy(_ => random.Next()).Take(5)] }));
        if (Turn.Type is EventTypes.RaidEvent)
        {
            var raid = await client.Call(new RaidPreparationstageTypemstStageIdGet().Path(2, id));
            // A boost from 1 to 5.
            var boost = random.Next(1, 6);
            var play = await client.Call(new ConcertEventPlayPost().Body(new() { event_id = Turn.Id, concert_id = id, deck_id = 3, boost = boost }));
            Check(play, boost, mst, raid.FormationDataArray[2].EvaluationPredictionValue);
            var result = await client.Call(new ConcertEventResultPost());
            Assert.Equal(play.ResultScore, result.AfterScore);
            return;
        }
        if (type is ConcertType.Anniversary or ConcertType.AnniversaryEncore)
        {
            var prepared = await client.Call(new AnniversaryPreparationPost().Body(new() { stage_type = 2, mst_stage_id = id, exec_auto_formation = true }));
            // An encore comes with a level of its own, which has to be played. Where the
            // preparation gives 0, any level up to the highest open one will do.
            var level = prepared.NowChallengeProductionConcertLevel is > 0 and var encore ? encore : random.Next(1, prepared.ReleaseProductionConcertMaxLevel + 1);
            var play = await client.Call(new AnniversaryEventConcertProductionPlayPost().Body(new() { event_id = Turn.Id, concert_id = id, concert_level = level, point_boost_item_id = prepared.EventPointBoostItems[0].ItemId }));
            var team = prepared.FormationDataArray.Single();
            Check(play, 1, mst, team.EvaluationPredictionValue);
            Assert.Equal(12, play.Characters.Length);
            var row = MasterUtil.GetFirst<MstAnnivEventProdConcertLevels>(row => row.mstEventConcertId == id && row.level == level);
            var rank = row.RankOf(play.ResultScore);
            // Four parts: points for the rank, more for the motivation at that rank, those of the
            // boost item, and the bonus of the team's special cards.
            var points = row.PointsFor(rank) + row.MotivationPoints(rank, prepared.NowMotivationLevel) + MasterUtil.Get<MstItemEventPointBoosts>(prepared.EventPointBoostItems[0].ItemId).MotivationPoints(prepared.NowMotivationLevel) + team.SpBonusPoint;
            Assert.Equal(points, (await client.Call(new AnniversaryEventConcertProductionResultPost())).GainEventPoint);
            return;
        }

        var ticket = await client.Call(new TicketPreparationstageTypemstStageIdelementGet().Path(2, id, element));
        var formation = ticket.FormationDataArray[2];
        // One of the levels at random, each with its own prediction for this deck and element.
        var chosen = formation.TicketEventEvaluationPredictionValues[random.Next(formation.TicketEventEvaluationPredictionValues.Length)];
        if (type is ConcertType.SP)
        {
            var boost = random.Next(1, 6);
            var play = await client.Call(new TicketEventConcertProductionPlayPost().Body(new() { event_id = Turn.Id, concert_id = id, deck_id = 3, concert_level = chosen.StageLevel, boost = boost }));
            Check(play, boost, mst, chosen.EvaluationPredictionValue);
            Assert.Equal(10, play.Characters.Length);
            var row = MasterUtil.GetFirst<MstTicketEventProdConcertLevels>(row => row.mstEventConcertId == id && row.level == chosen.StageLevel);
            // Below the score that the level needs, everything is lost, the bonus included.
            var points = play.ResultScore < row.needTotalScore ? 0 : row.acquiredPoint + row.MotivationPoints(ticket.NowMotivationLevel) + formation.SpBonusPoint;
            Assert.Equal(points, (await client.Call(new TicketEventConcertProductionResultPost())).GainEventPoint);
        }
        else
        {
            // One to three plays in a single call. The deeds are read before it, and are 0 if
            // there are none yet.
            var (plays, before) = (random.Next(1, 4), Stored().Deeds.GetValueOrDefault(Deed.PlayEventConcert));
            var play = await client.Call(new TicketEventConcertNormalPlayPost().Body(new() { event_id = Turn.Id, concert_id = id, deck_id = 3, concert_level = chosen.StageLevel, element = element, play_count = plays }));
            Check(play, 1, mst, chosen.EvaluationPredictionValue);
            var row = EventRules.TicketConcertLevels(Turn.Id).First(row => row.level == chosen.StageLevel);
            var result = await client.Call(new TicketEventConcertNormalResultPost());
            // Each play pays the rank and the bonus, so three plays bring three times the sum.
            Assert.Equal((row.PointsFor(row.RankOf(play.ResultScore)) + formation.SpBonusPoint) * plays, result.GainEventPoint);
            // Motivation grows with the plays as well but stops at 1,500: 1,450 and two plays of
            // 40 would make 1,530 and give 1,500.
            Assert.Equal(Math.Min(1_500, ticket.NowMotivationExp + row.MotivationExpFor(row.RankOf(play.ResultScore)) * plays), result.AfterMotivationExp);
            // Counts the plays and not the calls.
            Assert.Equal(before + plays, Stored().Deeds[Deed.PlayEventConcert]);
        }
    }

    /// <summary>The running score begins with the cards, grows by all that is shown, and ends exactly at the result.</summary>
    private static void Check(EventConcertContents play, int boost, MstEventConcerts concert, int predicted)
    {
        // The boost multiplies the cards and the stage bonus together: 10,000 predicted, a bonus
        // of 500 and a boost of 3 give 31,500.
        Assert.Equal(boost * (predicted + concert.stageBonus), play.ResultScore);
        // Only the stage bonus is multiplied here, so the cards, the support and the skills must
        // already be shown with the boost in them.
        Assert.Equal(play.ResultScore, play.TotalCardParam + boost * concert.stageBonus + play.SupportPoint + play.UnisonSkills.Sum(skill => skill.AddNum) + play.CardSkills.Sum(skill => skill.AddNum));
        Assert.True(play.UnisonSkills.Length <= 2);
    }

    /// <summary>
    /// Works only after the list of prices has been asked for on the same day, as the test of the
    /// three free plays shows.
    /// </summary>
    private static Task<TicketEventRecoveryConcertPlayCountNotesContents> Recover(TestClient client, int count) =>
        client.Call(new TicketEventRecoveryConcertPlayCountNotesPost().Body(new() { challenge_recovery_count = count }));

    /// <summary>
    /// The call has already begun when it is handed over, and is awaited here. ThrowsAsync wants
    /// exactly this type of exception, and the code then tells the reason, so a refusal for another
    /// cause fails the test.
    /// </summary>
    private static async Task Refused(ulong code, Task call) => Assert.Equal(code, (await Assert.ThrowsAsync<RefusedException>(() => call)).Error.code);
}
