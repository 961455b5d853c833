using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Card;
using static Define.CardSkill;

namespace Clubroom.Protocol.Rules;

/// <summary>How well a formation does. What is predicted before a play and what comes out of it are the same numbers.</summary>
public static class PlayScores
{
    /// <summary>Of the support, each of the five cards gets its share in a practice.</summary>
    private const int Shares = 5;

    /// <summary>What each card of a formation brings to a practice, in the order of the cards.</summary>
    /// <param name="details">All cards of the player.</param>
    /// <param name="stage">The stage's attribute.</param>
    public static int[] OfPractice(CardFormation formation, CardDetail[] details, AttributeType stage)
    {
        var support = CardFormationUtil.GetSurpportTotalParameter(formation, details, stage, includeSp: false);
        var scores = Array.ConvertAll(formation.CardDetails, card => ParameterOf(card, stage) + support / Shares);
        scores[0] += support % Shares;
        return Array.ConvertAll(scores, score => Math.Max(1, score));
    }

    /// <summary>A whole concert: what cards, support and skills add, and the score to which it comes.</summary>
    /// <param name="details">All cards of the player.</param>
    public static ConcertPlaymstConcertIdContents OfConcert(CardFormation formation, CardDetail[] details, MstConcerts concert)
    {
        var stage = (AttributeType)concert.element;
        var total = formation.CardDetails.Sum(card => ParameterOf(card, stage));
        var support = CardFormationUtil.GetSurpportTotalParameter(formation, details, stage, includeSp: false);
        var unisons = CardFormationUtil.GetActiveUnisonSkills(formation, stage, null, annivMusicId: 0)
            .Select(skill => Sing(formation, skill.Data, stage))
            .ToArray();
        var skills = new List<CardSkill>();
        var score = total;
        foreach (var card in formation.CardDetails)
        {
            var (skill, countsAtOnce) = Use(formation, card, stage, score, support, unisons);
            skills.Add(skill);
            score += countsAtOnce ? skill.AddNum : 0;
        }
        return new()
        {
            TotalCardParam = total,
            SupportPoint = support,
            UnisonSkills = unisons,
            CardSkills = [.. skills],
            ResultScore = concert.stageBonus + total + support + unisons.Sum(skill => skill.AddNum) + skills.Sum(skill => skill.AddNum),
        };
    }

    private static ConcertUnisonSkill Sing(CardFormation formation, MstUnisonSkills skill, AttributeType stage)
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
    private static (CardSkill Skill, bool CountsAtOnce) Use(
        CardFormation formation, CardDetail card, AttributeType stage, int score, int support, ConcertUnisonSkill[] unisons)
    {
        var data = Util.CardSkill.GetSkillData(card.MstCardId);
        var type = (SkillTableType)data.SkillType;
        CardDetail[] targets = type is not (SkillTableType.Normal or SkillTableType.Formation) ? []
            : data.TargetType is TargetType.Group ? formation.CardDetails
            : [card];
        var basis = type switch
        {
            SkillTableType.RatioScore => score,
            SkillTableType.Support => support,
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

    private static int ParameterOf(CardDetail card, AttributeType attribute) =>
        Util.Card.GetParameter(card).GetEffectiveParameter(attribute, includeSp: false);

    private static int StudentOf(CardDetail card) => MasterUtil.Get<MstCards>(card.MstCardId).mstCharacterId;

    private static int Percent(int rate, int basis) => (int)((long)basis * rate / 100);
}
