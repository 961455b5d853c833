/*
 * Carries a practice from its start to its booking, with player.Practice as the state that ties
 * the calls together. Start checks stage, run count and formation, takes the stamina and keeps
 * there what PracticeWriter has worked out. Pause notes the wave reached, and Resume hands the
 * kept data back. Finish empties player.Practice and books its runs: goals, drops, cards, bonds,
 * rank and, for an event, points. Pause, Resume and Finish therefore have something to work on
 * only after a Start.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using MasterModel;
using static Define.Card;
using static Define.Stage;
using static Define.Story;
using static Define.TutorialDefine.TutorialProgressType;

namespace Clubroom.Server.Answers;

/// <summary>What a student says after a practice.</summary>
/// <param name="rank">2 for everything below A, else the rank.</param>
internal sealed record ResultLine(int characterId, int rank, string text);

/// <summary>Practices: paid for and worked out at their start, booked once at their result.</summary>
internal sealed class PracticeAnswers : AnswerFamily
{
    /// <summary>What a student gives who thanks for an event's keepsakes.</summary>
    private const int NotesForTalk = 10;

    public PracticeAnswers()
    {
        On(new PracticeStartPost(), Start);
        On(new PracticePausePost(), Pause);
        On(new PracticeeventIdProgressDataGet(), call => new() { Data = Resume(call) });
        // Without an open practice, or with one outside an event, there is no round in which a
        // concert could be announced, and the answer stays empty.
        On(new PracticeRelotteryPost(), (call, wish) => call.Player.Practice is { Data: var data } open && RoundOf(call, open) is { } round
            ? new() { AppearanceConcertIds = RaidConcerts.AnnounceLater(call, round, data, wish.practice_wave) }
            : new());
        // The posted body is ignored: score, drops and number of runs come from the practice kept
        // since Start, so nothing sent here can change the result.
        On(new PracticeResultPost(), (call, _) => Finish(call));
    }

    /// <summary>How many runs can be started at once, and are remembered if the player wants it.</summary>
    public static int RunsOf(int asked) =>
        asked is >= 0 and <= MAX_STAGE_CHALLENGE_NUM ? Math.Max(1, asked) : throw new Refusal(RvbExceptionCode.ApiException, "その回数はえらべません");

    /// <summary>A formation with all its five cards.</summary>
    /// <param name="eventId">The event whose unison skills count.</param>
    public static CardFormation TeamOf(Call call, StageType type, int number, AttributeType stage, int eventId = 0)
    {
        var formation = call.Player.Describe(type, DeckAnswers.NumberOf(number), call.Cards(), stage, eventId);
        // An incomplete formation is refused here, which for Start is before any stamina is taken.
        return formation.CardDetails.Length == Define.CardFormationDefine.FORMATION_NUM_MIN
            ? formation
            : throw new Refusal(RvbExceptionCode.ApiException, "編成には5枚のカードが必要です");
    }

    /// <summary>
    /// EventId 0 marks a practice outside events, which has no round. Otherwise the event start
    /// kept with the practice goes into the lookup, so that the turn is found in which the practice
    /// began, not merely the one open now.
    /// </summary>
    private static EventRound? RoundOf(Call call, OpenPractice practice) =>
        practice.Data.EventId == 0 ? null : call.Player.RoundOf(EventRounds.TurnBegun(practice.Data.EventId, practice.EventStart, call.Now));

    private static PracticePauseContents Pause(Call call, PracticePauseSchemaPost pause)
    {
        // A pause without an open practice gets an empty answer, not a refusal.
        if (call.Player.Practice is not { } practice)
            return new();
        // The client's wave is forced into the range of the waves: with 5 waves, 7 becomes 4 and
        // -1 becomes 0. There has to be at least one wave, for Math.Clamp throws when its upper
        // limit is below the lower one.
        practice.Data.CurrentWave = Math.Clamp(pause.practice_wave, 0, practice.Data.Waves.Length - 1);
        if (!pause.isAppearanceConcert || RoundOf(call, practice) is not { } round)
            return new();
        // A practice may be finished after its event has closed, but a concert can't be opened any
        // more. The wave is already noted when this refuses.
        if (EventCalendar.OpenAt(call.Now)?.Id != round.EventId)
            throw EventCalendar.Over();
        return new() { IsConcertAppearance = RaidConcerts.Open(call, round, practice.Data) ? 1 : 0 };
    }

    private static PracticeData Resume(Call call)
    {
        if (call.Player.Practice is not { } practice)
            return new();
        // Remind gets the same data object that is returned below, so it has to run first for its
        // effect to be in the answer.
        if (RoundOf(call, practice) is { } round)
            RaidConcerts.Remind(round, practice.Data, call.Now);
        return practice.Data;
    }

    private static PracticeStartContents Start(Call call, PracticeStartSchemaPost wish)
    {
        var player = call.Player;
        // The tutorial begins anew after a break, but the practice is paid for.
        if (player is { IsTutorial: true, Practice: { } open })
            return new() { Data = open.Data };

        // All that can refuse the wish by stage, count or formation comes before Spend, so a
        // refused start costs nothing. A count of 0 is taken as one run.
        var (stage, runs) = (PracticeStage.Enter(call, wish.event_type, wish.practice_id), RunsOf(wish.exec_count));
        var formation = TeamOf(call, StageType.Practice, wish.deck_id, (AttributeType)stage.Mst.element, stage.Turn?.Id ?? 0);
        // The runs are paid for together: a stage of 10 stamina started 3 times costs 30.
        player.Spend(player.Stamina, stage.Mst.consumeStamina * runs, PlayerRank.At(player.Exp).Stamina, call.Now);
        player.Formations.LastPractice = wish.deck_id;
        // 0 stands for no remembered count; the number of runs of this practice isn't affected by
        // it.
        stage.Book.PracticeRuns = wish.remember_exec_count ? runs : 0;
        // Takes the place of a practice that is still open outside the tutorial, so only the
        // newest one can be finished.
        player.Practice = PracticeWriter.Write(call, stage, formation, runs);
        TutorialRoad.Reach(player, NormalPracticeFinish, GachaPracticeFinish);
        if (player.IsTutorial)
            player.SeenHelp.Add(Define.TutorialDefine.PRACTICE_HELP_ID);
        return new() { Data = player.Practice.Data };
    }

    /// <summary>
    /// Books the open practice. The order matters throughout: values from before are read first,
    /// then the bookings change the player, and the answer is put together from both.
    /// </summary>
    private static PracticeResultContents Finish(Call call)
    {
        var player = call.Player;
        // The practice is taken away before anything is booked, so a repeated call ends in this
        // refusal and doesn't hand out the rewards again.
        var open = player.Practice ?? throw new Refusal(RvbExceptionCode.ApiException, "終わった曲練です");
        player.Practice = null;
        var turn = open.Data.EventId == 0 ? null : EventRounds.TurnBegun(open.Data.EventId, open.EventStart, call.Now);
        // The stage is built from the kept id and turn without PracticeStage.Enter, which Start
        // has already passed. The number of runs is that of the kept runs, not one sent by the
        // client.
        var (stage, rules, runs) = (new PracticeStage(player, open.Data.StageId, turn), PlayRules.Current, open.Runs.Count);
        // One total over the characters, and so one rank, stands for all the runs.
        var score = open.Data.Characters.Sum(character => character.Score);
        // Goals and progress have to be read before Note changes the record. The stamina is that
        // of all runs and is the measure for card, bond and player experience: 10 stamina and 3
        // runs give 30 times each rule's value.
        var (rank, stamina, goalsBefore, progressBefore) = (stage.RankOf(score), stage.Mst.consumeStamina * runs, stage.Record.Goals, stage.Progress);
        stage.Note(runs, score);
        (stage.Chapter.Fever, stage.Chapter.FeverWaves) = (open.Data.AfterFever, open.Data.AfterFeverWaveNum);

        var cards = RaiseCards(call, open.Formation, rules.cardExp * stamina, rules.bondPoints * stamina);
        var goals = MstPracticeAchievesCompatible.Get(stage.Mst.id, stage.EventType);
        // The goals before and after Note tell which rewards are new. The flag returned goes into
        // ExistPresentItem, together with that of the drops.
        var isGoalFull = Gains.TakeGoals(call, goals.Select(goal => Item.Create(goal.itemId, goal.itemType, goal.itemNum)), goalsBefore, stage.Record.Goals);
        // Cakes are added to each run before the drops are taken, so they are both booked and
        // listed in the details of their run.
        foreach (var run in open.Runs)
            run.DropItems = [.. run.DropItems, .. StageCampaigns.FindCakes(player, open.Formation, call.Now)];
        var (drops, isDropFull) = Gains.TakeDrops(call, open.Runs.SelectMany(run => run.DropItems));
        // IsClear means reached just now, IsCleard reached at all. With 1 goal before and 3 after,
        // the first is only IsCleard, while the second and third are both.
        PracticeAchieve[] achieves = [.. goals.Take(3).Select((goal, i) => new PracticeAchieve
        {
            MstAchieveId = goal.id,
            IsClear = goalsBefore <= i && i < stage.Record.Goals,
            IsCleard = i < stage.Record.Goals,
        })];
        CountRuns(player, runs, rank, isOfEvent: turn is not null);

        var (userRank, newChapter) = (Gains.RaiseRank(call, rules.userExp * stamina), Gains.OpenNext(call));
        TellMiniTalks(player, open.Data);
        TutorialRoad.Reach(player, NormalStory_6, GachaStory_6);
        // Built after the bookings, so what is read here shows the new state. Details per run are
        // given only for several runs; the first carries the goals reached now, the others copies
        // without IsClear.
        var result = new PracticeResultContents
        {
            ReleaseMainStoryDetails = StoryAnswers.NewMainStories(call),
            ProgressBefore = progressBefore,
            ProgressAfter = stage.Progress,
            ReleaseChapter = newChapter,
            ResultCharacters = Speakers(open, rank),
            UserRank = userRank,
            Cards = cards,
            DropItems = drops,
            Achieves = achieves,
            CampaignIcons = StageCampaigns.Icons(call),
            StageCharacters = stage.Students(runs: 1),
            CardFormation = open.Formation,
            SupportPoint = open.SupportPoint,
            ExistPresentItem = isGoalFull || isDropFull,
            ReleaseTutorialMstIds = Gains.NewHelp(player, hadFever: open.Runs[0].ActiveFeverWaveNum > 0),
            ResultDetails = runs == 1 ? [] : [.. open.Runs.Select((run, i) => Describe(run, i == 0 ? achieves : [.. achieves.Select(Again)]))],
        };
        // Has to follow the building of the result, for it overwrites ProgressAfter and
        // ReleaseMainStoryDetails with the values of the event.
        if (turn is not null)
            TakeEventPoints(call, turn, open, rank, result);
        return result;
    }

    /// <summary>An event's practice brings points, and lets students talk who have been given enough for it.</summary>
    private static void TakeEventPoints(Call call, EventTurn turn, OpenPractice open, ConcertRank rank, PracticeResultContents result)
    {
        var player = call.Player;
        // Read before GainPoints, so it is the total without this practice's points.
        result.CurrentEventPoint = player.RoundOf(turn).Points;
        // The points for the rank count once per run: 200 points and 3 runs give 600.
        result.GainEventPoint = MasterUtil.Get<MstEventPractices>(open.Data.StageId).PointsFor(rank) * open.Runs.Count;
        result.GainSpecialEffectPoints = [0, 0, 0];
        result.EventRewardDatas = player.GainPoints(turn, result.GainEventPoint, call.Now);
        // Read after GainPoints, so the percentage includes the new points.
        result.ProgressAfter = EventProgress.PercentOf(player.RoundOf(turn));
        result.ReleaseMainStoryDetails = StoryAnswers.NewEventStories(call, EventStages.StoriesOf(turn.Id));
        result.ReleaseGiftTalkCharacters = Array.ConvertAll(player.HearTalks(turn, open.Data.Characters.Select(character => character.CharacterId)), line =>
        {
            var reward = Item.Create(1, (int)ItemType.FreeMoney, NotesForTalk);
            player.GiveOrSend(reward, "お礼のことば", call.Now);
            return new PracticeReleaseGiftTalkCharacter { CharacterId = line.mstCharacterId, MstId = line.id, RewardItem = reward };
        });
    }

    /// <summary>Raises the five cards, and once for each of their students the bond with her.</summary>
    private static PracticeCardInfo[] RaiseCards(Call call, CardFormation formation, int exp, int points)
    {
        var player = call.Player;
        // Finds the player's own cards behind the formation kept at the start. First throws if one
        // of them is no longer there.
        var owned = Array.ConvertAll(formation.CardDetails, card => player.Cards.First(own => own.MstCardId == card.MstCardId));
        // Distinct gives a student with several cards a single entry, so five cards of four
        // students deepen four bonds, each once. Rank and points are noted here because Deepen
        // changes them below.
        var bonds = owned.Select(card => card.Mst.mstCharacterId).Distinct().ToDictionary(id => id, id => (Rank: player.BondLevelOf(id), player.BondWith(id).Points));
        // Has to come before Train, which adds to Exp; the answer shows the old experience beside
        // the gain.
        var before = Array.ConvertAll(owned, card => card.Exp);
        var gains = Array.ConvertAll(owned, card => player.Train(card, exp, call.Now));
        foreach (var student in bonds.Keys)
        {
            player.Deepen(student, points, call.Now);
            // Asked after Deepen, so the deed is told the new bond level.
            player.Do(Deed.RaiseBond, player.BondLevelOf(student));
        }
        // Describes the cards as they are after training, so Level is new while LevelExp and the
        // bond values are old. The index ties each card to its place in owned, before and gains.
        return [.. player.Describe(owned, call.Now).Select((card, i) => new PracticeCardInfo
        {
            CardDetail = card,
            Level = card.CurrentCardLevel,
            LevelExp = before[i],
            GainLevelExp = gains[i],
            BondsRank = bonds[owned[i].Mst.mstCharacterId].Rank,
            BondsExp = bonds[owned[i].Mst.mstCharacterId].Points,
            GainBondsExp = points,
        })];
    }

    /// <summary>
    /// All runs share one rank, so each deed is counted for the full number of runs. The tests for
    /// A and S are separate, so that an S can count for both.
    /// </summary>
    private static void CountRuns(Player player, int runs, ConcertRank rank, bool isOfEvent)
    {
        player.Do(Deed.FinishPractice, times: runs);
        if (isOfEvent)
            player.Do(Deed.FinishEventPractice, times: runs);
        if (rank >= ConcertRank.A)
            player.Do(Deed.ReachRankA, times: runs);
        if (rank is ConcertRank.S)
            player.Do(Deed.ReachRankS, times: runs);
    }

    /// <summary>The practice itself shows the talks that it has released.</summary>
    private static void TellMiniTalks(Player player, PracticeData data)
    {
        // A ReleaseStoryId of 0 means that no talk was released. A talk missing among the player's
        // stories is passed over.
        foreach (var character in data.Characters.Where(character => character.ReleaseStoryId != 0))
            player.Stories.Find(StoryType.MiniTalk, character.ReleaseStoryId)?.IsAnnounced = true;
    }

    /// <summary>One student of the formation, and one of the things that she may say. The same practice has the same answer.</summary>
    private static PracticeResultCharacter[] Speakers(OpenPractice open, ConcertRank rank)
    {
        // The seed is made of the first four bytes of the practice's id, and a seeded Random
        // repeats its numbers. The student is drawn first and the line second; another order would
        // change the answers.
        var dice = new Random(BitConverter.ToInt32(Guid.Parse(open.Data.UuId).ToByteArray()));
        // Characters of the stage itself don't speak, and Distinct keeps a student with several
        // cards from being likelier. At least one has to remain, or the indexing below throws.
        int[] students = [.. open.Data.Characters.Where(character => !character.IsStageCharacter).Select(character => character.CharacterId).Distinct()];
        var speaker = students[dice.Next(students.Length)];
        // Lower ranks are lifted to B, since the table has no lines of their own for them. Each
        // student needs at least one line for each rank from B up.
        var lines = Array.FindAll(MasterUtil.GetTable<ResultLine>(), line => line.characterId == speaker && line.rank == Math.Max((int)ConcertRank.B, (int)rank));
        return [new() { CharacterId = speaker, CostumeId = Define.Character.SCHOOL_UNIFORM, Serif = lines[dice.Next(lines.Length)].text }];
    }

    /// <summary>
    /// Changes the kept run itself and returns the same object, not a copy.
    /// </summary>
    private static PracticeResultDetail Describe(PracticeResultDetail run, PracticeAchieve[] achieves)
    {
        run.Achieves = achieves;
        return run;
    }

    /// <summary>Only the first run can reach a goal for the first time.</summary>
    private static PracticeAchieve Again(PracticeAchieve goal) => new() { MstAchieveId = goal.MstAchieveId, IsCleard = goal.IsCleard };
}
