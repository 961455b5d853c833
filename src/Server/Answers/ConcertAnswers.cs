/*
 * Plays a concert in two calls. Start checks the wish, takes the Sp, works out the score and keeps
 * everything in player.Concert; Finish takes it from there, notes the score on the stage and hands
 * out goals, drops and cakes. The replay only reads the open concert, so it works between these
 * two calls. A player has one open concert at a time, and a new start replaces it.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using MasterModel;
using static Define.Card;
using static Define.Stage;

namespace Clubroom.Server.Answers;

/// <summary>The concerts that end the chapters: worked out at their start, booked once at their result.</summary>
internal sealed class ConcertAnswers : AnswerFamily
{
    public ConcertAnswers()
    {
        On(new ConcertPlaymstConcertIdPost(), Start);
        On(new ConcertReplayGet(), call =>
        {
            // Reads the open concert without closing it, so a replay can be asked for repeatedly
            // until the result is booked.
            var play = call.Player.Concert?.Play ?? throw Over();
            return new()
            {
                Gender = play.Gender,
                TotalCardParam = play.TotalCardParam,
                UnisonSkills = play.UnisonSkills,
                ResultScore = play.ResultScore,
                CardSkills = play.CardSkills,
                SupportPoint = play.SupportPoint,
            };
        });
        On(new ConcertResultPost(), Finish);
    }

    private static Refusal Over() => new(RvbExceptionCode.ApiException, "終わった合奏です");

    /// <summary>Several plays at once are for those who know the concert.</summary>
    private static ConcertPlaymstConcertIdContents Start(Call call, ConcertPlaymstConcertIdSchemaPost wish)
    {
        var (player, id) = (call.Player, call.Id());
        var stage = PreparationAnswers.Enter(player.Stages.Concerts, id);
        var (concert, runs) = (MasterUtil.Get<MstConcerts>(id), PracticeAnswers.RunsOf(wish.play_num));
        // A BestRank of Non means that no result has been noted yet, so only a single run is
        // allowed.
        if (runs > 1 && stage.BestRank is ConcertRank.Non)
            throw new Refusal(RvbExceptionCode.ApiException, "はじめての合奏は1回ずつです");

        var formation = PracticeAnswers.TeamOf(call, StageType.Concert, wish.deck_id, (AttributeType)concert.element);
        // Taken after the check on runs and the choice of the team. The price grows with the runs:
        // consumeSp 10 and 3 runs take 30.
        player.Spend(player.Sp, concert.consumeSp * runs, PlayerRank.Sp, call.Now);
        player.Formations.LastConcert = wish.deck_id;
        // A 0 means that no number of runs is remembered.
        player.Stages.ConcertRuns = wish.remember_exec_count ? runs : 0;
        // The score is worked out once, here, and holds for all runs of this start.
        var play = new PlayScores(formation, call.Cards(), (AttributeType)concert.element).OfConcert<ConcertPlaymstConcertIdContents>(concert.stageBonus);
        play.Gender = player.Gender;
        // Finish relies on the runs, score and formation stored here, and asks the request for
        // none of them.
        player.Concert = new() { ConcertId = id, Runs = runs, Play = play, Formation = formation };
        return play;
    }

    private static ConcertResultContents Finish(Call call)
    {
        var player = call.Player;
        var open = player.Concert ?? throw Over();
        // Closed before anything is handed out, so a second call for the result finds no concert
        // and is refused instead of booking the rewards again.
        player.Concert = null;
        var (concert, stage, score, runs) = (MasterUtil.Get<MstConcerts>(open.ConcertId), player.Stages.Concerts[open.ConcertId], open.Play.ResultScore, open.Runs);
        // The old bests must be read before Note changes the stage; the answer compares them with
        // the new ones to tell what has improved.
        var (rank, before) = (concert.RankOf(score), (stage.BestScore, stage.BestRank, stage.Goals));
        stage.Note(runs, score, rank);

        // The table has a fourth goal, for which neither answers nor screens have a place.
        var goals = MasterUtil.GetTable<MstConcertAchieves>().Where(goal => goal.mstConcertId == concert.id).Take(3).ToArray();
        var isGoalFull = Gains.TakeGoals(call, goals.Select(goal => Item.Create(goal.itemId, goal.itemType, goal.itemNum)), before.Goals, stage.Goals);
        var finds = StageCampaigns.Multiply(Draw(DropsOf(concert, call.Now), open.Formation, rank, runs, call.Desk.Chance), call.Now);
        // Cakes are looked for once per run, apart from the drops, and are not multiplied by the
        // campaign.
        var cakes = Enumerable.Range(0, runs).SelectMany(_ => StageCampaigns.FindCakes(player, open.Formation, call.Now));
        var (items, isDropFull) = Gains.TakeDrops(call, finds.Concat(cakes));
        player.Do(Deed.PlayConcert, times: runs);
        // Counted once per call, however many runs it had, while PlayConcert above counts each
        // run.
        if (rank >= Releases.Cleared)
            player.Do(Deed.WinChapterConcert);

        var newChapter = Gains.OpenNext(call);
        // Goals are reached in order, so a count is enough to tell them apart. With 1 before and 3
        // now, the first has only IsCleard set, as it was reached earlier, and the other two have
        // IsClear as well, as they are new.
        return new()
        {
            ResultScore = score,
            IsScoreUpdate = score > before.BestScore,
            ResultRank = (int)rank,
            IsRankUpdate = rank > before.BestRank,
            AchieveInfo = [.. goals.Select((goal, i) => new Achieve
            {
                MstAchieveId = goal.id,
                IsClear = before.Goals <= i && i < stage.Goals,
                IsCleard = i < stage.Goals,
            })],
            ReceivedItems = items,
            ReleaseChapter = newChapter,
            ReleaseMainStoryDetails = StoryAnswers.NewMainStories(call),
            AdvName = player.AdvName,
            Gender = player.Gender,
            CampaignIcons = StageCampaigns.Icons(call),
            PlayNum = runs,
            CardFormation = open.Formation,
            SupportPoint = open.Play.SupportPoint,
            ExistPresentItem = isGoalFull || isDropFull,
            ReleaseTutorialMstIds = Gains.NewHelp(player, hadFever: false),
        };
    }

    /// <summary>The better the rank, the more there is to find.</summary>
    private static IEnumerable<Item> Draw(Item[] drops, CardFormation formation, ConcertRank rank, int runs, Random chance)
    {
        var rules = PlayRules.Current;
        // With concertDrops 5, a rank of value 3 and 2 runs, this makes 2 * (5 + 3 - 1) = 14
        // items. They are drawn while the result is being read, so reading it twice would draw
        // anew.
        for (var i = 0; i < runs * (rules.concertDrops + (int)rank - 1); i++)
        {
            // Each row is equally likely, and so is each card below. The concert needs at least
            // one row, as indexing an empty array throws.
            var drop = drops[chance.Next(drops.Length)];
            var card = formation.CardDetails[chance.Next(formation.CardDetails.Length)];
            yield return rules.Make(drop, MasterUtil.Get<MstCards>(card.MstCardId).mstCharacterId);
        }
    }

    /// <summary>
    /// While a limited term runs, its rows replace the usual drops instead of adding to them.
    /// </summary>
    private static Item[] DropsOf(MstConcerts concert, DateTime now) => StageCampaigns.LimitedDrops(now) is > 0 and var term
        ? [.. MasterUtil.GetTable<MstConcertLimitedDrops>().Where(drop => (drop.mstConcertId, drop.limitedDropTermId) == (concert.id, term)).Select(drop => Item.Create(drop.itemId, drop.itemType, 1))]
        : [.. MasterUtil.GetTable<MstConcertDrops>().Where(drop => drop.mstConcertId == concert.id).Select(drop => Item.Create(drop.itemId, drop.itemType, 1))];
}
