using Clubroom.Client.Play;
using Clubroom.Client.Screens.Formation;
using Clubroom.Protocol.Rules;
using static Define.Card;

namespace Kpi;

/// <summary>A play with the formation that played it: how strong it was, and how far its cards have come.</summary>
public abstract class Deck : KpiBase
{
    private const int UnisonPlaces = 2;

    public int deck_id;

    /// <summary>Rank, score (if there is one to tell), support, the sum of all parameters, and two unison skills, 0 for none.</summary>
    public string score = "";

    /// <summary>Of each card its id, its parameter and potential for the stage's attribute, and its id again.</summary>
    public string card_attribute_power = "";

    /// <summary>Of each card its level, limit, steps of both records and skill level.</summary>
    public string card_lv = "";

    protected static int _TotalOf(CardFormation formation, bool includeSp = false) => formation.CardDetails.Sum(card => Util.Card.GetParameter(card).GetTotal(includeSp));

    protected static int _RankOf(MstPracticeCompatible practice, int score) =>
        (int)EventRules.RankOf(score, practice.borderS, practice.borderA, practice.borderB);

    protected void _SetDeck(CardFormation formation, int element, int rank, int? points, int support, int total)
    {
        var unisons = formation.ActiveUnisonSkillIds;
        if (unisons.Length > UnisonPlaces)
            throw new ArgumentException($"There are {unisons.Length} active unison skills.");
        deck_id = formation.FormationId;
        score = Util.String.GetCommaText([rank, .. points is { } known ? [known] : Array.Empty<int>(), support, total, .. unisons, .. new int[UnisonPlaces - unisons.Length]]);
        card_attribute_power = PerCard(formation, card =>
        {
            var (parameter, potential) = PowerOf(card, element);
            return [card.MstCardId, parameter, potential, card.MstCardId];
        });
        card_lv = PerCard(formation, card => [card.CurrentCardLevel, card.OverLimit, card.SkillStep, card.SkillStepEx, card.SkillLevel]);
    }

    private static string PerCard(CardFormation formation, Func<CardDetail, int[]> numbers) =>
        string.Join('#', formation.CardDetails.Select(card => Util.String.GetCommaText(numbers(card))));

    private static (int Parameter, int Potential) PowerOf(CardDetail card, int element) => (AttributeType)element switch
    {
        AttributeType.Rhythm => (card.RhythmParam, card.RhythmCardPotential),
        AttributeType.Melody => (card.MelodyParam, card.MelodyCardPotential),
        AttributeType.Harmony => (card.HarmonyParam, card.HarmonyCardPotential),
        _ => throw new ArgumentException($"未知の属性です{element}"),
    };
}

/// <summary>A practice and the students whom its stage brought along.</summary>
public abstract class PracticeDeck : Deck
{
    public int chapter_id, stage_id, stage_progress;
    public string join_character_id = "";

    /// <summary>Those of the students who have mini talks, and how well each knows the piece.</summary>
    public string minitalk_character_id = "", proficiency_num = "";

    public int fever_gauge_num, active_fever_wave_num;

    protected void _SetStudents(StageCharacter[] students)
    {
        var sorted = students.OrderBy(student => student.CharacterId).ToArray();
        var talkers = Array.FindAll(sorted, student => student.HasStageCharacterStory);
        join_character_id = Util.String.GetCommaText(Array.ConvertAll(sorted, student => student.CharacterId));
        minitalk_character_id = Util.String.GetCommaText(Array.ConvertAll(talkers, student => student.CharacterId));
        proficiency_num = Util.String.GetCommaText(Array.ConvertAll(talkers, student => student.ProficiencyNum));
    }
}

public sealed class PracticeStart : PracticeDeck
{
    public PracticeStart(PracticeData practice, PreparationFormationData chosen, MstPracticeCompatible stage, PreparationApiData preparation)
    {
        (chapter_id, stage_id, stage_progress) = (stage.mstChapterId, stage.id, practice.Progress);
        _SetStudents(preparation.StageCharacters);
        (fever_gauge_num, active_fever_wave_num) = (practice.Waves[practice.CurrentWave].FeverBefore, practice.Fever);

        var (formation, predicted) = (chosen.CardFormations!, chosen.EvaluationPredictionValue);
        var rank = _RankOf(stage, preparation.StageCharacters.Sum(student => student.Score) + predicted);
        // What the formation's own cards don't bring comes from those who support it.
        var own = formation.CardDetails.Sum(card => Util.Card.GetParameter(card).GetEffectiveParameter((AttributeType)stage.element, includeSp: false));
        _SetDeck(formation, stage.element, rank, predicted, predicted - own, _TotalOf(formation));
    }
}

public sealed class PracticeResult : PracticeDeck
{
    /// <summary>The first wave with a fever; 0 also without any.</summary>
    public int active_fever_wave;

    /// <summary>The player's rank afterwards.</summary>
    public int rank;

    public PracticeResult(PracticeData practice, PracticeResultContents result, bool isTutorial)
    {
        var stage = MstPracticeCompatible.GetMstParactice(practice.StageId, Define.Event.EventTypes.None);
        (chapter_id, stage_id, stage_progress) = (stage.mstChapterId, practice.StageId, result.ProgressAfter);
        if (!isTutorial)
            _SetStudents(result.StageCharacters);
        active_fever_wave = Math.Max(0, Array.FindIndex(practice.Waves, wave => wave.IsFever));
        (fever_gauge_num, active_fever_wave_num) = (practice.AfterFever, practice.AfterFeverWaveNum);
        rank = result.UserRank!.AfterRank;

        var points = practice.Characters.Where(student => !student.IsStageCharacter).Sum(student => student.Score);
        _SetDeck(result.CardFormation!, stage.element, _RankOf(stage, points), points, result.SupportPoint, _TotalOf(result.CardFormation!));
    }
}

public sealed class ConcertResult : Deck
{
    public int chapter_id, concert_id, consume_sp;

    /// <summary>2 if the player skipped the concert, else 1.</summary>
    public int is_skip;

    public ConcertResult(ConcertLinkerModel concert, ConcertResultContents result, bool isSkipped)
    {
        var (mst, play) = (MasterUtil.Get<MstConcerts>(concert.ConcertId), concert.ApiData);
        (chapter_id, concert_id, consume_sp) = (mst.mstChapterId, mst.id, mst.consumeSp * result.PlayNum);
        is_skip = isSkipped ? 2 : 1;
        var rank = ConcertUtil.GetResultRank(mst.id, play.ResultScore);
        _SetDeck(result.CardFormation!, mst.element, rank, play.ResultScore - mst.stageBonus, play.SupportPoint, play.TotalCardParam);
    }
}
