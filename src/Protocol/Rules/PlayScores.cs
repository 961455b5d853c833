using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Card;
using static Define.CardSkill;

namespace Clubroom.Protocol.Rules;

/// <summary>How well a formation does. What is predicted before a play and what comes out of it are the same numbers.</summary>
/// <param name="details">All cards of the player.</param>
/// <param name="stage">The stage's attribute.</param>
/// <param name="eventId">The event whose bonuses and unison skills count; 0 for the main story.</param>
/// <param name="musicId">The piece of an anniversary's concert, which brings a skill of its own; else 0.</param>
public sealed class PlayScores(CardFormation formation, CardDetail[] details, AttributeType stage, int eventId = 0, int musicId = 0)
{
    /// <summary>Of the support, each of the five cards gets its share in a practice.</summary>
    private const int Shares = 5;

    private readonly int _support = CardFormationUtil.GetSurpportTotalParameter(formation, details, stage, includeSp: eventId != 0, eventId);

    /// <summary>What each card of the formation brings to a practice, in the order of the cards.</summary>
    public int[] OfPractice()
    {
        var scores = Array.ConvertAll(formation.CardDetails, card => ParameterOf(card, stage) + _support / Shares);
        scores[0] += _support % Shares;
        return Array.ConvertAll(scores, score => Math.Max(1, score));
    }

    /// <summary>A whole concert: what cards, support and skills add, and the score to which it comes.</summary>
    /// <param name="times">How often everything counts.</param>
    public T OfConcert<T>(int stageBonus, int times = 1) where T : ConcertContents, new()
    {
        var total = formation.CardDetails.Sum(card => ParameterOf(card, stage));
        var unisons = CardFormationUtil.GetActiveUnisonSkills(formation, stage, eventId == 0 ? null : [eventId], musicId).Select(skill => Sing(skill.Data)).ToArray();
        var skills = new List<CardSkill>();
        var score = total;
        foreach (var card in formation.CardDetails)
        {
            var (skill, countsAtOnce) = Use(card, score, unisons);
            skills.Add(skill);
            score += countsAtOnce ? skill.AddNum : 0;
        }
        var play = new T
        {
            TotalCardParam = total * times,
            SupportPoint = _support * times,
            UnisonSkills = unisons,
            CardSkills = [.. skills],
            ResultScore = times * (stageBonus + total + _support + unisons.Sum(skill => skill.AddNum) + skills.Sum(skill => skill.AddNum)),
        };
        Array.ForEach(play.UnisonSkills, skill => skill.AddNum *= times);
        Array.ForEach(play.CardSkills, skill => skill.AddNum *= times);
        return play;
    }

    private ConcertUnisonSkill Sing(MstUnisonSkills skill)
    {
        int[] students = [.. CardFormationUtil.CharactersOf(skill)];
        var members = formation.CardDetails.Where(card => students.Contains(StudentOf(card)));
        return new()
        {
            UnisonSkillId = skill.id,
            AddNum = Percent(skill.effectRate, members.Sum(card => ParameterOf(card, stage))),
            CharacterIds = students,
        };
    }

    /// <param name="score">What the concert has come to by then, without the stage's bonus.</param>
    /// <returns>The skill, and whether it counts at once or waits for support or unison.</returns>
    private (CardSkill Skill, bool CountsAtOnce) Use(CardDetail card, int score, ConcertUnisonSkill[] unisons)
    {
        var data = Util.CardSkill.GetSkillData(card.MstCardId);
        var type = (SkillTableType)data.SkillType;
        CardDetail[] targets = type is not (SkillTableType.Normal or SkillTableType.Formation) ? []
            : data.TargetType is TargetType.Group ? formation.CardDetails
            : [card];
        var basis = type switch
        {
            SkillTableType.RatioScore => score,
            SkillTableType.Support => _support,
            SkillTableType.Unison => unisons.Where(skill => skill.UnisonSkillId == data.StockTargetId).Sum(skill => skill.AddNum),
            _ => targets.Sum(target => ParameterOf(target, (AttributeType)data.Element)),
        };
        var skill = new CardSkill
        {
            MstCardId = card.MstCardId,
            AddNum = Percent(RateOf(data.SkillId, card.SkillLevel), basis),
            CharacterIds = [.. targets.Select(StudentOf).Distinct()],
            CardScore = ParameterOf(card, stage),
            SkillTargetType = (int)data.TargetType,
            AdditionalCardSkill = new(),
        };
        return (skill, type is not (SkillTableType.Support or SkillTableType.Unison));
    }

    /// <summary>The effect of a skill at a level; a level beyond the table counts as its highest.</summary>
    private static int RateOf(int skillId, int level) => MasterUtil.GetTable<MstCardSkillParameters>()
        .Where(mst => mst.mstCardSkillId == skillId && mst.skillLevel <= level)
        .MaxBy(mst => mst.skillLevel)?.effectRate ?? 0;

    private int ParameterOf(CardDetail card, AttributeType attribute) =>
        Util.Card.GetParameterInEvent(card, eventId).GetEffectiveParameter(attribute, includeSp: eventId != 0);

    private static int StudentOf(CardDetail card) => MasterUtil.Get<MstCards>(card.MstCardId).mstCharacterId;

    private static int Percent(int rate, int basis) => (int)((long)basis * rate / 100);
}
