using System.Diagnostics;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Card;
using static Define.CardFormationDefine;

namespace Clubroom.Protocol.Rules;

/// <summary>What a formation gains from the students in it, and from those who cheer for it.</summary>
public static class CardFormationUtil
{
    /// <summary>A unison skill that a formation has. At most two of them are active.</summary>
    public sealed record UnisonSkill(MstUnisonSkills Data, bool IsActive);

    /// <summary>The support members: of every student without a card in the formation, the strongest card.</summary>
    /// <param name="details">All cards of the player.</param>
    /// <param name="eventId">The event whose bonuses count.</param>
    public static Util.Card.Parameter[] GetSurpportParameters(
        CardFormation formation, CardDetail[] details, AttributeType effective, bool includeSp, int eventId = 0)
    {
        var members = CharactersOf(formation);
        return
        [
            .. details.Select(card => Util.Card.GetParameterInEvent(card, eventId))
                .GroupBy(card => CharacterOf(card.CardDetail))
                .Where(cards => !members.Contains(cards.Key))
                .Select(cards => cards.MaxBy(card => card.GetEffectiveParameter(effective, includeSp))!),
        ];
    }

    public static int GetSurpportTotalParameter(Util.Card.Parameter[] surpportMembers, AttributeType effective, bool includeSp) =>
        (int)MathF.Floor(
            surpportMembers.Sum(card => card.GetEffectiveParameter(effective, includeSp)) * SURPOORT_MEMBER_STATUS_PERCENTAGE);

    public static int GetSurpportTotalParameter(
        CardFormation formation, CardDetail[] details, AttributeType effective, bool includeSp, int eventId = 0) =>
        GetSurpportTotalParameter(GetSurpportParameters(formation, details, effective, includeSp, eventId), effective, includeSp);

    /// <summary>The formation's unison skills: the active ones, strongest first, then the others by id.</summary>
    /// <param name="effective">The stage's attribute, for which skills must work to be active; None asks for nothing.</param>
    /// <param name="eventIds">Events whose own skills count.</param>
    /// <param name="extraUnisonSkillIds">Skills that count whatever their event is.</param>
    public static UnisonSkill[] GetUnisonSkills(
        CardFormation formation, AttributeType effective, int[]? eventIds, int[]? extraUnisonSkillIds)
    {
        var members = CharactersOf(formation);
        var skills = MasterUtil.GetTable<MstUnisonSkills>()
            .Where(skill => CharactersOf(skill).All(members.Contains))
            .Where(skill => skill.eventId == 0
                || (eventIds ?? []).Contains(skill.eventId)
                || (extraUnisonSkillIds ?? []).Contains(skill.id))
            .ToLookup(skill => IsContainElement((AttributeType)skill.element, effective));

        var ranked = skills[true].OrderByDescending(skill => skill.effectRate).ThenBy(skill => skill.id);
        var active = (effective is AttributeType.None ? ranked.Concat(skills[false].Reverse().OrderByDescending(skill => skill.effectRate)) : ranked)
            .Take(ACTIVE_UNISON_SKILL_NUM_MAX)
            .ToArray();
        return
        [
            .. active.Select(skill => new UnisonSkill(skill, true)),
            .. skills.SelectMany(group => group).Except(active).OrderBy(skill => skill.id).Select(skill => new UnisonSkill(skill, false)),
        ];
    }

    /// <param name="annivMusicId">The piece of an anniversary's concert, which brings a skill of its own; else 0.</param>
    public static UnisonSkill[] GetActiveUnisonSkills(CardFormation formation, AttributeType effective, int[]? eventIds, int annivMusicId)
    {
        var music = MasterUtil.GetTable<MstAnnivEventProdConcertMusics>().FirstOrDefault(mst => mst.id == annivMusicId && mst.id != 0);
        return
        [
            .. GetUnisonSkills(formation, effective, eventIds, music is null ? null : [music.unisonSkillId])
                .Where(skill => skill.IsActive),
        ];
    }

    /// <param name="singleElement">None, Rhythm, Melody or Harmony.</param>
    public static bool IsContainElement(AttributeType targetElement, AttributeType singleElement)
    {
        if (singleElement is < AttributeType.None or > AttributeType.Harmony)
        {
            Trace.TraceWarning($"第二引数は単属性のみを指定してください。：{singleElement}");
            return false;
        }
        return targetElement switch
        {
            >= AttributeType.None and <= AttributeType.Harmony => targetElement == singleElement,
            AttributeType.RhythmMelody => singleElement is AttributeType.Rhythm or AttributeType.Melody,
            AttributeType.RhythmHarmony => singleElement is AttributeType.Rhythm or AttributeType.Harmony,
            AttributeType.MelodyHarmony => singleElement is AttributeType.Melody or AttributeType.Harmony,
            AttributeType.All => singleElement is not AttributeType.None,
            _ => throw new ArgumentException($"未定義のタイプです ---> {targetElement}"),
        };
    }

    /// <summary>A copy to edit; the original keeps its cards.</summary>
    public static CardFormation CopyCardFormation(CardFormation formation) => new()
    {
        FormationId = formation.FormationId,
        FormationElement = formation.FormationElement,
        TeamName = formation.TeamName,
        CardDetails = Array.ConvertAll(formation.CardDetails, Copy),
        ActiveUnisonSkillIds = [.. formation.ActiveUnisonSkillIds],
    };

    private static CardDetail Copy(CardDetail? card)
    {
        if (card is null)
            return null!;
        var copy = card.CopyInstance();
        copy.SpecialEffectType = card.SpecialEffectType;
        return copy;
    }

    /// <summary>The students of a formation; its empty places count for nobody.</summary>
    private static HashSet<int> CharactersOf(CardFormation formation) =>
        [.. formation.CardDetails.OfType<CardDetail>().Select(CharacterOf)];

    private static int CharacterOf(CardDetail card) =>
        MasterUtil.Get<MstCards>(card.MstCardId).mstCharacterId;

    /// <summary>The students who make up a unison skill.</summary>
    public static IEnumerable<int> CharactersOf(MstUnisonSkills skill) => new[]
    {
        skill.unisonTargetCharacterId1, skill.unisonTargetCharacterId2, skill.unisonTargetCharacterId3,
        skill.unisonTargetCharacterId4, skill.unisonTargetCharacterId5,
    }.Where(id => id != 0);
}
