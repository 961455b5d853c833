/*
 * Builds the analytics records for practices and concerts of raid and ticket events, at their
 * start and at their result. The constructors copy numbers out of the play's data, the formation
 * and the master tables, and pass the formation to _SetDeck of Deck, which writes the score and
 * card texts. Base constructors fill what raid and ticket events share, and the sealed classes add
 * the event's id and their own fields. Giving up a raid concert is the exception: it has no
 * formation to tell of and derives from KpiBase directly.
 */
using Clubroom.Client.Play;
using Clubroom.Client.Screens.Formation;
using Clubroom.Protocol.Rules;
using static Define.Card;

namespace Kpi;

/// <summary>A practice of an event.</summary>
public abstract class EventPractice : Deck
{
    public int stage_id, stage_progress;
    public string join_character_id = "";
    public int fever_gauge_num, active_fever_wave_num;

    protected EventPractice(PracticeData practice, StageCharacter[] students)
    {
        stage_id = practice.StageId;
        // Sorted, so that the same students give the same text in whatever order the stage lists
        // them.
        join_character_id = Util.String.GetCommaText([.. students.Select(student => student.CharacterId).Order()]);
    }
}

/// <summary>
/// Describes a practice before its outcome is known, so rank and points rest on the predicted
/// value.
/// </summary>
public abstract class EventPracticeStart : EventPractice
{
    protected EventPracticeStart(PracticeData practice, PreparationFormationData chosen, MstPracticeCompatible stage, PreparationApiData preparation) : base(practice, preparation.StageCharacters)
    {
        (fever_gauge_num, active_fever_wave_num) = (practice.Waves[practice.CurrentWave].FeverBefore, practice.Fever);
        // The formation must have been chosen by now; a null one fails at the sum below.
        var (formation, predicted) = (chosen.CardFormations!, chosen.EvaluationPredictionValue);
        // Counts SP parameters too, here and in the total, unlike PracticeStart for ordinary
        // practices.
        var own = formation.CardDetails.Sum(card => Util.Card.GetParameter(card).GetEffectiveParameter((AttributeType)stage.element, includeSp: true));
        // The rank counts the stage's students, the points do not, and support is what the own
        // cards leave unexplained. With 5000 predicted, 4200 from own cards and 1000 from the
        // students, the rank is that of 6000, the points are 5000 and the support is 800.
        _SetDeck(formation, stage.element, _RankOf(stage, preparation.StageCharacters.Sum(student => student.Score) + predicted), predicted, predicted - own, _TotalOf(formation, includeSp: true));
    }
}

public sealed class RaidEventPracticeStart : EventPracticeStart
{
    public int event_raid_id;

    /// <summary>1 until the event's story has come to its concert, else 2.</summary>
    public int event_mode;

    public RaidEventPracticeStart(PracticeData practice, PreparationFormationData chosen, MstPracticeCompatible stage, PreparationApiData preparation, bool isScenarioMode)
        : base(practice, chosen, stage, preparation) =>
        (event_raid_id, stage_progress, event_mode) = (stage.mstChapterId, practice.Progress, isScenarioMode ? 1 : 2);
}

/// <summary>
/// Leaves stage_progress at 0 and tells the number of the challenge instead.
/// </summary>
public sealed class TicketEventPracticeStart : EventPracticeStart
{
    public int event_ticket_id, play_count;

    public TicketEventPracticeStart(PracticeData practice, PreparationFormationData chosen, MstPracticeCompatible stage, PreparationApiData preparation)
        : base(practice, chosen, stage, preparation) => (event_ticket_id, play_count) = (stage.mstChapterId, practice.ChallengeCount);
}

public abstract class EventPracticeResult : EventPractice
{
    /// <summary>The first wave with a fever; 0 also without any.</summary>
    public int active_fever_wave;

    /// <summary>
    /// The mode is 2 in free mode, else 1, matching the numbers that the raid's start sends.
    /// </summary>
    public int get_event_point, event_mode;

    /// <summary>The player's rank afterwards.</summary>
    public int rank;

    /// <summary>
    /// Needs a result whose UserRank and CardFormation are set; either being null throws.
    /// </summary>
    protected EventPracticeResult(PracticeData practice, PracticeResultContents result) : base(practice, result.StageCharacters)
    {
        stage_progress = result.ProgressAfter;
        // FindIndex gives -1 if no wave has a fever, which Max turns into 0. Waves count from 0,
        // so a first fever in the third wave is sent as 2.
        active_fever_wave = Math.Max(0, Array.FindIndex(practice.Waves, wave => wave.IsFever));
        (fever_gauge_num, active_fever_wave_num) = (practice.AfterFever, practice.AfterFeverWaveNum);
        (get_event_point, event_mode, rank) = (result.GainEventPoint, practice.IsFreeMode ? 2 : 1, result.UserRank!.AfterRank);
        // The stage is looked up by its id together with the event's type, which comes from the
        // event's own row.
        var stage = MstPracticeCompatible.GetMstParactice(practice.StageId, MasterUtil.Get<MstEvents>(practice.EventId).eventType);
        // Students whom the stage brought along are left out; the rank and the points below both
        // rest on this sum.
        var points = practice.Characters.Where(student => !student.IsStageCharacter).Sum(student => student.Score);
        _SetDeck(result.CardFormation!, stage.element, _RankOf(stage, points), points, result.SupportPoint, _TotalOf(result.CardFormation!, includeSp: true));
    }
}

public sealed class RaidEventPracticeResult(PracticeData practice, PracticeResultContents result) : EventPracticeResult(practice, result)
{
    public int event_raid_id = practice.EventId;
}

public sealed class TicketEventPracticeResult(PracticeData practice, PracticeResultContents result) : EventPracticeResult(practice, result)
{
    public int event_ticket_id = practice.EventId;
}

/// <summary>A concert of an event.</summary>
public abstract class EventConcert : Deck
{
    public int chapter_id, consume_sp;

    /// <summary>Its type, level and attribute.</summary>
    public string concert_info = "";

    /// <summary>
    /// With null points _SetDeck leaves that number out of the score text altogether, so the text
    /// is one entry shorter instead of holding a 0.
    /// </summary>
    protected EventConcert(EventConcertLinkerModel concert, CardFormation formation, int? points, int support)
    {
        var (mst, play) = (MasterUtil.Get<MstEventConcerts>(concert.ConcertId), concert.ApiData);
        (chapter_id, consume_sp) = (mst.mstEventChapterId, concert.ConsumeSp);
        concert_info = Util.String.GetCommaText([mst.eventConcertType, play.ConcertLevel, concert.StageElement]);
        // Concerts of events send 0 as their rank.
        _SetDeck(formation, concert.StageElement, 0, points, support, _TotalOf(formation, includeSp: true));
    }
}

/// <summary>One that a score clears.</summary>
public abstract class EventGoalConcert : EventConcert
{
    /// <summary>
    /// The boost rate of the play. Starts multiply their prediction by it before it reaches the
    /// score text: a rate of 3 and 4000 predicted give 12000 points.
    /// </summary>
    public int multiply;

    /// <summary>The score before it, and its own.</summary>
    public string event_score = "";

    /// <summary>2 if the score clears it, else 1.</summary>
    public int clear_forecast;

    protected EventGoalConcert(EventConcertLinkerModel concert, CardFormation formation, int points, int support) : base(concert, formation, points, support)
    {
        var play = concert.ApiData;
        (multiply, event_score) = (concert.BoostRate, Util.String.GetCommaText([concert.CurrentScore, play.ResultScore]));
        // The play's data holds the resulting score at the start already, so start and result both
        // compare it here. Reaching the goal exactly counts as cleared: with a goal of 10000,
        // 10000 gives 2 and 9999 gives 1.
        clear_forecast = play.ResultScore < MasterUtil.Get<MstEventConcerts>(concert.ConcertId).ScoreToClear(concert.EventType, play.ConcertLevel) ? 1 : 2;
    }

    /// <summary>
    /// Takes the stage's bonus off the score: 12000 with a bonus of 2000 gives 10000. It is static
    /// because derived classes call it for an argument of the base constructor, when there is no
    /// instance to use yet.
    /// </summary>
    protected static int _OwnPoints(EventConcertLinkerModel concert) => concert.ApiData.ResultScore - MasterUtil.Get<MstEventConcerts>(concert.ConcertId).stageBonus;
}

/// <param name="predicted">What the formation was expected to reach, without boosts.</param>
public sealed class EventRaidConcertStart(EventConcertLinkerModel concert, CardFormation formation, int predicted)
    : EventGoalConcert(concert, formation, concert.BoostRate * predicted, concert.ApiData.SupportPoint)
{
    public int event_raid_id = concert.ApiData.EventId;
}

/// <param name="isSkipped">The player has not waited for the end.</param>
public sealed class EventRaidConcertResult(EventConcertLinkerModel concert, EventConcertResultContents result, bool isSkipped)
    : EventGoalConcert(concert, result.CardFormation!, _OwnPoints(concert), result.SupportPoint)
{
    public int event_raid_id = concert.ApiData.EventId, get_event_point = result.GainEventPoint, is_skip = isSkipped ? 2 : 1;
}

public sealed class EventRaidConcertRetire(int eventId, MstConcertCompatible concert, int level, int element) : KpiBase
{
    public int event_raid_id = eventId, chapter_id = concert.mstChapterId;
    /// <summary>
    /// Keeps the order of EventConcert's text: type, level, attribute.
    /// </summary>
    public string concert_info = Util.String.GetCommaText([(int)concert.concertType, level, element]);
}

/// <inheritdoc cref="EventRaidConcertStart"/>
public sealed class EventTicketSpConcertStart(EventConcertLinkerModel concert, CardFormation formation, int predicted)
    : EventGoalConcert(concert, formation, concert.BoostRate * predicted, concert.ApiData.SupportPoint)
{
    public int event_ticket_id = concert.ApiData.EventId, motivation_level = concert.MotivationLevel;

    /// <summary>2 if an item brings more points, else 1.</summary>
    public int is_boost_item = concert.UseBoostItem is null ? 1 : 2;
}

/// <inheritdoc cref="EventRaidConcertResult"/>
public sealed class EventTicketSpConcertResult(EventConcertLinkerModel concert, EventConcertResultContents result, bool isSkipped)
    : EventGoalConcert(concert, result.CardFormation!, _OwnPoints(concert), result.SupportPoint)
{
    public int event_ticket_id = concert.ApiData.EventId, get_event_point = result.GainEventPoint, is_skip = isSkipped ? 2 : 1, motivation_level = concert.MotivationLevel;
}

/// <summary>
/// Sends no points, since none are handed in at the start; the result below fills that place with
/// the event points gained.
/// </summary>
public sealed class EventTicketConcertNormalStart(EventConcertLinkerModel concert, CardFormation formation, int playCount)
    : EventConcert(concert, formation, points: null, concert.ApiData.SupportPoint)
{
    public int event_ticket_id = concert.ApiData.EventId, play_count = playCount;
}

/// <inheritdoc cref="EventRaidConcertResult"/>
public sealed class EventTicketConcertNormalResult(EventConcertLinkerModel concert, EventConcertResultContents result, bool isSkipped)
    : EventConcert(concert, result.CardFormation!, result.GainEventPoint, result.SupportPoint)
{
    /// <summary>
    /// The gained event points appear twice, here and as the points within the score text.
    /// </summary>
    public int event_ticket_id = concert.ApiData.EventId, get_event_point = result.GainEventPoint, is_skip = isSkipped ? 2 : 1;
}
