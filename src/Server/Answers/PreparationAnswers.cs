/*
 * Answers what is shown before a stage is played: the cards, or one stage with its formations and
 * their predicted scores. PreparePractice and PrepareConcert first pass Enter, which refuses a
 * stage that isn't open to the player. They then score each formation by the rules of their kind
 * and hand over to Prepare, which adds the goals, campaigns and remembered choices common to both.
 * Nothing is played or paid for here.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Card;
using static Define.CardFormationDefine;
using static Define.Stage;

namespace Clubroom.Server.Answers;

/// <summary>What a player sees of a stage before it is played: the formations, and how well each would do.</summary>
internal sealed class PreparationAnswers : AnswerFamily
{
    public PreparationAnswers()
    {
        On(new PreparationCardsGet(), call => new() { Cards = call.Cards() });
        // The first id of the address is the type of stage, the second the stage. Whatever isn't a
        // concert is prepared as a practice.
        On(new PreparationstageTypemstStageIdGet(), call =>
            (StageType)call.Id() is StageType.Concert ? PrepareConcert(call, call.Id(1)) : PreparePractice(call, call.Id(1)));
    }

    /// <summary>A practice or concert that the player may play.</summary>
    public static OpenStage Enter(Dictionary<int, OpenStage> stages, int id) =>
        stages.GetValueOrDefault(id) ?? throw new Refusal(RvbExceptionCode.STAGE_EXPIRED, "まだひらいていないステージです");

    private static PreparationstageTypemstStageIdContents PreparePractice(Call call, int id)
    {
        var (player, stage) = (call.Player, Enter(call.Player.Stages.Practices, id));
        var (cards, element) = (call.Cards(), (AttributeType)MasterUtil.Get<MstPractices>(id).element);
        // The prediction is the sum of the scores from OfPractice. Remembered runs of 0 count as
        // one for the students, while ExecCount below passes the 0 on.
        return Prepare(
            call, StageType.Practice, stage, element,
            player.Describe(StageType.Practice, cards, element).Select(formation => (formation, new PlayScores(formation, cards, element).OfPractice().Sum())),
            StageStudents.At(player, id, Math.Max(1, player.Stages.PracticeRuns)));
    }

    private static PreparationstageTypemstStageIdContents PrepareConcert(Call call, int id)
    {
        var (player, stage, concert) = (call.Player, Enter(call.Player.Stages.Concerts, id), MasterUtil.Get<MstConcerts>(id));
        var (cards, element) = (call.Cards(), (AttributeType)concert.element);
        // The prediction is reckoned with a stage bonus of 0. Concerts have no stage students,
        // hence the empty list.
        return Prepare(
            call, StageType.Concert, stage, element,
            player.Describe(StageType.Concert, cards, element)
                .Select(formation => (formation, new PlayScores(formation, cards, element).OfConcert<ConcertPlaymstConcertIdContents>(stageBonus: 0).ResultScore)),
            []);
    }

    /// <summary>
    /// The formations arrive as a lazy query, so the scores are worked out only when
    /// FormationDataArray is filled; it should be run through just once.
    /// </summary>
    private static PreparationstageTypemstStageIdContents Prepare(
        Call call, StageType type, OpenStage stage, AttributeType element, IEnumerable<(CardFormation Formation, int Score)> formations, StageCharacter[] students)
    {
        var (player, book) = (call.Player, call.Player.Formations);
        var (last, setting, runs) = type is StageType.Concert
            ? (book.LastConcert, book.ConcertSetting, player.Stages.ConcertRuns)
            : (book.LastPractice, book.PracticeSetting, player.Stages.PracticeRuns);
        // Goals are reached in order: 2 goals set Achieve1 and Achieve2 but not Achieve3. If the
        // attribute is 3 and formation 5 was used last, FormationSetting.Element selects 3 and
        // other settings 5; IsDifferentFormationId is true either way.
        return new()
        {
            PracticeGroupSetType = (int)book.PracticeSetting,
            ConcertGroupSetType = (int)book.ConcertSetting,
            FormationDataArray = [.. formations.Select(team => new PreparationFormationData { CardFormations = team.Formation, EvaluationPredictionValue = team.Score })],
            StageCharacters = students,
            Achieve1 = stage.Goals >= 1,
            Achieve2 = stage.Goals >= 2,
            Achieve3 = stage.Goals >= 3,
            ExecCount = runs,
            CampaignIcons = StageCampaigns.Icons(call),
            LimitedDropTermId = StageCampaigns.LimitedDrops(call.Now),
            // The formations for an attribute bear its number.
            SelectFormationId = setting is FormationSetting.Element ? (int)element : last,
            IsDifferentFormationId = last != (int)element,
            Rank = (int)stage.BestRank,
        };
    }
}
