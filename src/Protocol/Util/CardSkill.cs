/*
 * Follows a chain of master rows from a card to its skill and on to the skill's detail row. The
 * skill's skillDetailTable decides which of five detail tables its detailId refers to, and the
 * same number is passed on as SkillType. GetDetail reduces the differing rows to one pair, a
 * target and a unison skill.
 */
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.CardSkill;

namespace Util;

/// <summary>Joins what the master tables say about a card's skill.</summary>
public static class CardSkill
{
    /// <param name="SkillType">A SkillTableType.</param>
    /// <param name="TargetType">Of normal and formation skills, else 0.</param>
    /// <param name="StockTargetId">The unison skill that the skill waits for, else 0.</param>
    public sealed record SkillData(
        int MstCardId, string? Name, int SkillId, int Element, string? Description, int SkillType, TargetType TargetType,
        int StockTargetId);

    /// <summary>
    /// Element and description come from the skill's row, but the name from the card's own.
    /// </summary>
    public static SkillData GetSkillData(int cardId)
    {
        var card = MasterUtil.Get<MstCards>(cardId);
        var skill = MasterUtil.Get<MstCardSkills>(card.skillId);
        var (target, unisonSkillId) = GetDetail((SkillTableType)skill.skillDetailTable, skill.detailId);
        return new(
            card.id, card.skillName, card.skillId, skill.element, skill.description, skill.skillDetailTable, target, unisonSkillId);
    }

    /// <summary>
    /// At most one half of the pair is filled: the target for Normal and Formation, the unison
    /// skill for Unison.
    /// </summary>
    private static (TargetType Target, int UnisonSkillId) GetDetail(SkillTableType table, int id)
    {
        switch (table)
        {
            case SkillTableType.Normal:
                return ((TargetType)MasterUtil.Get<MstCardSkillType1Details>(id).target, 0);
            case SkillTableType.Formation:
                return ((TargetType)MasterUtil.Get<MstCardSkillType2Details>(id).target, 0);
            case SkillTableType.RatioScore:
                // The row is looked up but nothing is taken from it; the pair stays at its
                // defaults, as for Support.
                MasterUtil.Get<MstCardSkillType3Details>(id);
                return default;
            case SkillTableType.Support:
                MasterUtil.Get<MstCardSkillType4Details>(id);
                return default;
            case SkillTableType.Unison:
                return (default, MasterUtil.Get<MstCardSkillType5Details>(id).mstUnisonSkillId);
            // A number that matches no known table gives the defaults too, without an exception
            // from this switch.
            default:
                return default;
        }
    }
}
