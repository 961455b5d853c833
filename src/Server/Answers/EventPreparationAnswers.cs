using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using MasterModel;
using static Define.Card;
using static Define.CardFormationDefine;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Server.Answers;

/// <summary>What a player sees of an event's stage before it is played: the formations, and how well each would do at every level.</summary>
internal sealed class EventPreparationAnswers : AnswerFamily
{
    private const int Boosts = 5;

    public EventPreparationAnswers()
    {
        On(new RaidPreparationstageTypemstStageIdGet(), call => Prepare(call, new RaidPreparationstageTypemstStageIdContents(), call.Id(), call.Id(1), element: 0));
        On(new TicketPreparationstageTypemstStageIdelementGet(), call =>
        {
            var contents = Prepare(call, new TicketPreparationstageTypemstStageIdelementContents(), call.Id(), call.Id(1), call.Id(2));
            var season = call.Player.RoundOf(Open(call)).Concerts;
            (contents.NowMotivationLevel, contents.NowMotivationExp) = (EventRules.MotivationLevel(season.MotivationExp), season.MotivationExp);
            contents.ReleaseProductionConcertMaxLevel = HighestLevel(call, call.Id(), call.Id(1));
            (contents.EventPointBoostItems, contents.LastSelectBoostItems) = BoostItems(call);
            contents.ShowSpecialEffect = HasWeakEffects(Open(call).Id);
            return contents;
        });
        On(new AnniversaryPreparationPost(), (call, wish) =>
        {
            var (turn, type) = (Open(call), TypeOf(wish));
            var (season, isGreat, isEncore) = (call.Player.RoundOf(turn).Concerts, type is ConcertType.Anniversary, type is ConcertType.AnniversaryEncore);
            if (wish.exec_auto_formation && (isGreat || isEncore))
                AnniversaryTeam.Complete(call, turn, isEncore);
            var contents = Prepare(call, new AnniversaryPreparationContents(), wish.stage_type, wish.mst_stage_id, wish.element);
            (contents.NowMotivationLevel, contents.NowMotivationExp) = (EventRules.MotivationLevel(season.MotivationExp), season.MotivationExp);
            contents.ReleaseProductionConcertMaxLevel = HighestLevel(call, wish.stage_type, wish.mst_stage_id);
            (contents.EventPointBoostItems, contents.LastSelectBoostItems) = BoostItems(call);
            contents.NowChallengeProductionConcertLevel = isEncore ? contents.ConcertLevel : 0;
            contents.LastChallengeLevel = Math.Min(season.LastLevel, contents.ReleaseProductionConcertMaxLevel);
            contents.PlayedMemberIds = isGreat ? AnniversaryTeam.PlayedToday(call, season) : [];
            contents.MstMusicId = isGreat || isEncore ? AnniversaryTeam.MusicOf(turn, call.Now) : 0;
            return contents;
        });
    }

    /// <summary>Whether some of an event's cards add a little more, which has a sign of its own.</summary>
    public static bool HasWeakEffects(int eventId) =>
        Array.Exists(MasterUtil.GetTable<MstSpecialEffectCards>(), card => card.eventId == eventId && card.specialEffectType == (int)SpecialEffectType.Weak);

    /// <summary>The formations that can play a concert.</summary>
    public static CardFormation[] TeamsFor(Call call, EventConcert concert, CardDetail[] cards) => concert.IsAnniversary
        ? [AnniversaryTeam.Describe(call, concert.Turn, concert.Element)]
        : call.Player.Describe(StageType.Concert, cards, concert.Element, concert.Turn.Id);

    private static EventTurn Open(Call call) => EventCalendar.OpenAt(call.Now) ?? throw EventCalendar.Over();

    /// <summary>The kind of the concert that a player prepares at an anniversary. Small ones and practices have other formations, and a practice may have a concert's id.</summary>
    private static ConcertType? TypeOf(AnniversaryPreparationSchemaPost wish) =>
        (StageType)wish.stage_type is StageType.Concert ? (ConcertType?)MasterUtil.Find<MstEventConcerts>(wish.mst_stage_id)?.eventConcertType : null;

    private static T Prepare<T>(Call call, T contents, int stageType, int id, int element) where T : EventPreparationContents
    {
        var (turn, book) = (Open(call), call.Player.Formations);
        (contents.PracticeGroupSetType, contents.ConcertGroupSetType) = ((int)book.PracticeSetting, (int)book.ConcertSetting);
        contents.CampaignIcons = StageCampaigns.Icons(call);
        if ((StageType)stageType is StageType.Concert)
            PrepareConcert(call, contents, turn, id, element);
        else
            PreparePractice(call, contents, turn, id);
        return contents;
    }

    private static void PreparePractice(Call call, EventPreparationContents contents, EventTurn turn, int id)
    {
        var (stage, cards, book) = (PracticeStage.Enter(call, (int)turn.Type, id), call.Cards(), call.Player.Formations);
        var element = (AttributeType)stage.Mst.element;
        contents.FormationDataArray =
        [
            .. call.Player.Describe(StageType.Practice, cards, element, turn.Id).Select(formation => new PreparationFormationData
            {
                CardFormations = formation,
                EvaluationPredictionValue = new PlayScores(formation, cards, element, turn.Id).OfPractice().Sum(),
            }),
        ];
        contents.StageCharacters = stage.Students(Math.Max(1, stage.Book.PracticeRuns));
        (contents.Achieve1, contents.Achieve2, contents.Achieve3) = (stage.Record.Goals >= 1, stage.Record.Goals >= 2, stage.Record.Goals >= 3);
        contents.ExecCount = stage.Book.PracticeRuns;
        contents.BeforeFormationId = book.PracticeSetting is FormationSetting.Element ? (int)element : book.LastPractice;
    }

    private static void PrepareConcert(Call call, EventPreparationContents contents, EventTurn turn, int id, int element)
    {
        var (season, cards, book) = (call.Player.RoundOf(turn).Concerts, call.Cards(), call.Player.Formations);
        var concert = EventConcert.Enter(call, turn, id, level: 1, element == 0 ? AttributeType.Rhythm : (AttributeType)element);
        var isFixed = concert.Turn.Type is EventTypes.RaidEvent || concert.Type is ConcertType.AnniversaryEncore;
        int[] levels = isFixed ? [concert.Level] : [.. Enumerable.Range(1, concert.HighestLevel(season))];
        contents.FormationDataArray = Array.ConvertAll(TeamsFor(call, concert, cards), formation =>
        {
            var score = EventConcertWriter.Scores(call, concert, formation, cards).OfConcert<ConcertEventReplayContents>(stageBonus: 0).ResultScore;
            return new PreparationFormationData
            {
                CardFormations = formation,
                EvaluationPredictionValue = score,
                TicketEventEvaluationPredictionValues = Array.ConvertAll(levels, level => new LevelPredictionValue { StageLevel = level, EvaluationPredictionValue = score }),
                SpBonusPoint = EventConcertWriter.SpecialPoints(formation, turn.Id).Sum(),
            };
        });
        (contents.ConcertLevel, contents.ConcertElement) = (concert.Level, (int)concert.Element);
        contents.ConcertRemainSeconds = season.Appeared.Find(appeared => appeared.ConcertId == id)?.SecondsLeft(call.Now) ?? 0;
        contents.BoostDataArray = [.. Enumerable.Range(1, Boosts).Select(rate => new PreparationBoostData { BoostRate = rate, ConsumeSp = concert.Mst.consumeSp * rate })];
        contents.ExecCount = call.Player.RoundOf(turn).Stages.ConcertRuns;
        contents.BeforeFormationId = concert.IsAnniversary ? 1 : book.ConcertSetting is FormationSetting.Element ? (int)concert.Element : book.LastConcert;
    }

    private static int HighestLevel(Call call, int stageType, int id)
    {
        if ((StageType)stageType is not StageType.Concert)
            return 0;
        var concert = EventConcert.Enter(call, Open(call), id, level: 1, AttributeType.Rhythm);
        return concert.Type is ConcertType.AnniversaryEncore ? concert.Level : concert.HighestLevel(call.Player.RoundOf(Open(call)).Concerts);
    }

    /// <summary>All of the event's items that bring more points, and the one used last as long as there is another.</summary>
    private static (Item[] All, Item[] Last) BoostItems(Call call)
    {
        var turn = Open(call);
        Item[] all =
        [
            .. MasterUtil.GetTable<MstItemEventPointBoosts>().Where(item => item.eventId == turn.Id)
                .Select(item => Item.Create(item.id, (int)ItemType.EventPointboost, call.Player.Count(ItemType.EventPointboost, item.id))),
        ];
        return (all, [.. all.Where(item => item.ItemNum > 0 && item.ItemId == call.Player.RoundOf(turn).Concerts.LastBoostItem)]);
    }
}
