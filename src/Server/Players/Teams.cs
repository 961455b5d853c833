using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using MasterModel;
using static Define.Card;
using static Define.CardFormationDefine;
using static Define.Stage;

namespace Clubroom.Server.Players;

/// <summary>What an automatic formation is made for.</summary>
internal enum TeamAim { Strength = 1, EventBonus, EventPoints }

/// <summary>Describes formations as the client shows them, and finds the strongest ones.</summary>
internal static class Teams
{
    /// <summary>The first formations are made for one attribute each, the others for none.</summary>
    public static AttributeType ElementOf(int number) => number <= (int)AttributeType.Harmony ? (AttributeType)number : AttributeType.None;

    /// <summary>All formations of a kind.</summary>
    /// <param name="stage">The attribute for which unison skills must work; none: the formation's own.</param>
    /// <param name="eventId">The event whose unison skills count.</param>
    public static CardFormation[] Describe(this Player player, StageType type, CardDetail[] cards, AttributeType? stage = null, int eventId = 0) =>
        [.. player.Formations.Of(type).Select((_, i) => player.Describe(type, i + 1, cards, stage, eventId))];

    /// <param name="number">Counted from 1.</param>
    /// <param name="cards">All cards of the player.</param>
    public static CardFormation Describe(this Player player, StageType type, int number, CardDetail[] cards, AttributeType? stage = null, int eventId = 0)
    {
        var formation = player.Formations.Of(type)[number - 1];
        var described = new CardFormation
        {
            FormationId = number,
            FormationElement = (int)ElementOf(number),
            TeamName = formation.Name,
            CardDetails = [.. formation.CardIds.SelectMany(id => cards.Where(card => card.MstCardId == id))],
        };
        described.ActiveUnisonSkillIds =
            [.. CardFormationUtil.GetActiveUnisonSkills(described, stage ?? ElementOf(number), eventId == 0 ? null : [eventId], annivMusicId: 0).Select(skill => skill.Data.id)];
        return described;
    }

    /// <summary>The five best cards, of different students as long as there are any.</summary>
    /// <param name="element">The attribute that counts; All counts every one.</param>
    public static int[] Strongest(CardDetail[] cards, TeamAim aim, AttributeType element, int eventId)
    {
        var ranked = cards.Select(card => Util.Card.GetParameterInEvent(card, eventId))
            .OrderByDescending(card => aim is TeamAim.EventPoints ? PointsOf(card.CardDetail, eventId) : 0)
            .ThenByDescending(card => element is AttributeType.All or AttributeType.None
                ? card.GetTotal(includeSp: aim is not TeamAim.Strength)
                : card.GetEffectiveParameter(element, includeSp: aim is not TeamAim.Strength))
            .ThenBy(card => card.CardDetail.MstCardId)
            .Select(card => card.CardDetail.MstCardId)
            .ToArray();
        var firsts = ranked.DistinctBy(id => MasterUtil.Get<MstCards>(id).mstCharacterId);
        return [.. firsts.Union(ranked).Take(FORMATION_NUM_MIN)];
    }

    /// <summary>What a card earns in an event.</summary>
    public static int PointsOf(CardDetail card, int eventId)
    {
        var effect = Array.Find(MasterUtil.GetTable<MstSpecialEffectCards>(), mst => mst.mstCardId == card.MstCardId && mst.eventId == eventId);
        return effect is null ? 0 : card.OverLimit switch
        {
            0 => effect.bonusPointOverLimit0,
            1 => effect.bonusPointOverLimit1,
            2 => effect.bonusPointOverLimit2,
            3 => effect.bonusPointOverLimit3,
            _ => effect.bonusPointOverLimit4,
        };
    }
}
