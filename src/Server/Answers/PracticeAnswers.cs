using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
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
    public PracticeAnswers()
    {
        On(new PracticeStartPost(), Start);
        On(new PracticePausePost(), (call, pause) =>
        {
            if (call.Player.Practice is { } practice)
                practice.Data.CurrentWave = pause.practice_wave;
            return new();
        });
        On(new PracticeeventIdProgressDataGet(), call => new() { Data = call.Player.Practice?.Data ?? new() });
        On(new PracticeRelotteryPost(), (_, _) => new());
        On(new PracticeResultPost(), (call, _) => Finish(call));
    }

    /// <summary>How many runs can be started at once, and are remembered if the player wants it.</summary>
    public static int RunsOf(int asked) =>
        asked is >= 0 and <= MAX_STAGE_CHALLENGE_NUM ? Math.Max(1, asked) : throw new Refusal(RvbExceptionCode.ApiException, "その回数はえらべません");

    /// <summary>A formation with all its five cards.</summary>
    public static CardFormation TeamOf(Call call, StageType type, int number, AttributeType stage)
    {
        var formation = call.Player.Describe(type, DeckAnswers.NumberOf(number), call.Cards(), stage);
        return formation.CardDetails.Length == Define.CardFormationDefine.FORMATION_NUM_MIN
            ? formation
            : throw new Refusal(RvbExceptionCode.ApiException, "編成には5枚のカードが必要です");
    }

    private static PracticeStartContents Start(Call call, PracticeStartSchemaPost wish)
    {
        var player = call.Player;
        // The tutorial begins anew after a break, but the practice is paid for.
        if (player is { IsTutorial: true, Practice: { } open })
            return new() { Data = open.Data };

        if (wish.event_type != 0)
            throw new Refusal(RvbExceptionCode.EVENT_EXPIRED, "そのステージはひらいていません");
        PreparationAnswers.Enter(player.Stages.Practices, wish.practice_id);
        var (practice, runs) = (MasterUtil.Get<MstPractices>(wish.practice_id), RunsOf(wish.exec_count));
        var formation = TeamOf(call, StageType.Practice, wish.deck_id, (AttributeType)practice.element);
        player.Spend(player.Stamina, practice.consumeStamina * runs, PlayerRank.At(player.Exp).Stamina, call.Now);
        player.Formations.LastPractice = wish.deck_id;
        player.Stages.PracticeRuns = wish.remember_exec_count ? runs : 0;
        player.Practice = PracticeWriter.Write(call, practice, formation, runs);
        TutorialRoad.Reach(player, NormalPracticeFinish, GachaPracticeFinish);
        return new() { Data = player.Practice.Data };
    }

    private static PracticeResultContents Finish(Call call)
    {
        var player = call.Player;
        var open = player.Practice ?? throw new Refusal(RvbExceptionCode.ApiException, "終わった曲練です");
        player.Practice = null;
        var (practice, rules, runs) = (MasterUtil.Get<MstPractices>(open.Data.StageId), PlayRules.Current, open.Runs.Count);
        var (chapter, stage) = (player.Stages.Chapters[practice.mstChapterId], player.Stages.Practices[practice.id]);
        var score = open.Data.Characters.Sum(character => character.Score);
        var (rank, stamina, goalsBefore, progressBefore) = (practice.RankOf(score), practice.consumeStamina * runs, stage.Goals, chapter.Progress);

        stage.Note(runs, score, rank);
        chapter.Progress = Math.Min(100, chapter.Progress + PlayRules.ProgressFor(rank) * runs);
        (chapter.Fever, chapter.FeverWaves) = (open.Data.AfterFever, open.Data.AfterFeverWaveNum);
        foreach (var student in StageStudents.JoinedAt(player, practice.id))
            player.Stages.Students[student.id].Proficiency += runs;

        var cards = RaiseCards(call, open.Formation, rules.cardExp * stamina, rules.bondPoints * stamina);
        var goals = MstPracticeAchievesCompatible.Get(practice.id, 0);
        var isGoalFull = Gains.TakeGoals(call, goals.Select(goal => Item.Create(goal.itemId, goal.itemType, goal.itemNum)), goalsBefore, stage.Goals);
        var (drops, isDropFull) = Gains.TakeDrops(call, open.Runs.SelectMany(run => run.DropItems), open.Formation, runs);
        PracticeAchieve[] achieves = [.. goals.Take(3).Select((goal, i) => new PracticeAchieve
        {
            MstAchieveId = goal.id,
            IsClear = goalsBefore <= i && i < stage.Goals,
            IsCleard = i < stage.Goals,
        })];
        CountRuns(player, runs, rank);

        var (userRank, newChapter) = (Gains.RaiseRank(call, rules.userExp * stamina), Gains.OpenNext(call));
        TellMiniTalks(player, open.Data);
        TutorialRoad.Reach(player, NormalStory_6, GachaStory_6);
        return new()
        {
            ReleaseMainStoryDetails = StoryAnswers.NewMainStories(call),
            ProgressBefore = progressBefore,
            ProgressAfter = chapter.Progress,
            ReleaseChapter = newChapter,
            ResultCharacters = Speakers(open, rank),
            UserRank = userRank,
            Cards = cards,
            DropItems = drops,
            Achieves = achieves,
            CampaignIcons = StageCampaigns.Icons(call),
            StageCharacters = StageStudents.At(player, practice.id, runs: 1),
            CardFormation = open.Formation,
            SupportPoint = open.SupportPoint,
            ExistPresentItem = isGoalFull || isDropFull,
            ReleaseTutorialMstIds = Gains.NewHelp(player, hadFever: open.Runs[0].ActiveFeverWaveNum > 0),
            ResultDetails = runs == 1 ? [] : [.. open.Runs.Select((run, i) => Describe(run, i == 0 ? achieves : [.. achieves.Select(Again)]))],
        };
    }

    /// <summary>Raises the five cards, and once for each of their students the bond with her.</summary>
    private static PracticeCardInfo[] RaiseCards(Call call, CardFormation formation, int exp, int points)
    {
        var player = call.Player;
        var owned = Array.ConvertAll(formation.CardDetails, card => player.Cards.First(own => own.MstCardId == card.MstCardId));
        var bonds = owned.Select(card => card.Mst.mstCharacterId).Distinct().ToDictionary(id => id, id => (Rank: player.BondLevelOf(id), player.BondWith(id).Points));
        var before = Array.ConvertAll(owned, card => card.Exp);
        var gains = Array.ConvertAll(owned, card => player.Train(card, exp, call.Now));
        foreach (var student in bonds.Keys)
        {
            player.Deepen(student, points, call.Now);
            player.Do(Deed.RaiseBond, player.BondLevelOf(student));
        }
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

    private static void CountRuns(Player player, int runs, ConcertRank rank)
    {
        player.Do(Deed.FinishPractice, times: runs);
        if (rank >= ConcertRank.A)
            player.Do(Deed.ReachRankA, times: runs);
        if (rank is ConcertRank.S)
            player.Do(Deed.ReachRankS, times: runs);
    }

    /// <summary>The practice itself shows the talks that it has released.</summary>
    private static void TellMiniTalks(Player player, PracticeData data)
    {
        foreach (var character in data.Characters.Where(character => character.ReleaseStoryId != 0))
            player.Stories.Find(StoryType.MiniTalk, character.ReleaseStoryId)?.IsAnnounced = true;
    }

    /// <summary>Two students of the formation, of whom the strongest speaks first.</summary>
    private static PracticeResultCharacter[] Speakers(OpenPractice open, ConcertRank rank)
    {
        var lines = MasterUtil.GetTable<ResultLine>().Where(line => line.rank == Math.Max(2, (int)rank)).ToArray();
        return
        [
            .. open.Data.Characters.Where(character => !character.IsStageCharacter)
                .OrderByDescending(character => character.Score)
                .DistinctBy(character => character.CharacterId)
                .Take(2)
                .Select(character => new PracticeResultCharacter
                {
                    CharacterId = character.CharacterId,
                    CostumeId = Define.Character.SCHOOL_UNIFORM,
                    Serif = Array.Find(lines, line => line.characterId == character.CharacterId)?.text ?? "",
                }),
        ];
    }

    private static PracticeResultDetail Describe(PracticeResultDetail run, PracticeAchieve[] achieves)
    {
        run.Achieves = achieves;
        return run;
    }

    /// <summary>Only the first run can reach a goal for the first time.</summary>
    private static PracticeAchieve Again(PracticeAchieve goal) => new() { MstAchieveId = goal.MstAchieveId, IsCleard = goal.IsCleard };
}
