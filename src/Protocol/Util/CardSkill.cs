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

    public static SkillData GetSkillData(int cardId)
    {
        var card = MasterUtil.GetFirst<MstCards>(mst => mst.id == cardId);
        var skill = MasterUtil.GetFirst<MstCardSkills>(mst => mst.id == card.skillId);
        var (target, unisonSkillId) = GetDetail((SkillTableType)skill.skillDetailTable, skill.detailId);
        return new(
            card.id, card.skillName, card.skillId, skill.element, skill.description, skill.skillDetailTable, target, unisonSkillId);
    }

    private static (TargetType Target, int UnisonSkillId) GetDetail(SkillTableType table, int id)
    {
        switch (table)
        {
            case SkillTableType.Normal:
                return ((TargetType)MasterUtil.GetFirst<MstCardSkillType1Details>(mst => mst.id == id).target, 0);
            case SkillTableType.Formation:
                return ((TargetType)MasterUtil.GetFirst<MstCardSkillType2Details>(mst => mst.id == id).target, 0);
            case SkillTableType.RatioScore:
                MasterUtil.GetFirst<MstCardSkillType3Details>(mst => mst.id == id);
                return default;
            case SkillTableType.Support:
                MasterUtil.GetFirst<MstCardSkillType4Details>(mst => mst.id == id);
                return default;
            case SkillTableType.Unison:
                return (default, MasterUtil.GetFirst<MstCardSkillType5Details>(mst => mst.id == id).mstUnisonSkillId);
            default:
                return default;
        }
    }
}
