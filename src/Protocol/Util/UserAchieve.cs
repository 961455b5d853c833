using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;

namespace Util;

/// <summary>Finds what the master tables say about a title.</summary>
public static class UserAchieve
{
    private const int Owners = 10_000, PinBadge = 2;

    /// <summary>The number under which a title is kept that names a student or a card.</summary>
    public static int IdOf(int titleId, int ownerId) => titleId * Owners + ownerId;

    /// <summary>The title in such a number, and the student or card that it names; 0 for none.</summary>
    public static (int TitleId, int OwnerId) Split(int id) => id >= Owners ? (id / Owners, id % Owners) : (id, 0);

    /// <summary>Whether it is worn as a plate, not as a pin badge.</summary>
    public static bool IsPlate(UserAchievement title) => GetMstUserAchieve(title)?.myboardType != PinBadge;

    public static bool IsSame(UserAchievement? one, UserAchievement? other) =>
        one is not null && other is not null && (one.ItemType, one.ItemId, one.OptionId) == (other.ItemType, other.ItemId, other.OptionId);

    /// <summary>The title's record; none for anything that is no title.</summary>
    public static IMstUserAchieve? GetMstUserAchieve(UserAchievement title) => (ItemType)title.ItemType switch
    {
        ItemType.DefaultAchieve => MasterUtil.Get<MstUserAchievementNormals>(title.ItemId),
        ItemType.CharaAchieve => MasterUtil.Get<MstUserAchievementCharacters>(Split(title.ItemId).TitleId),
        ItemType.CardAchieve => MasterUtil.Get<MstUserAchievementCards>(Split(title.ItemId).TitleId),
        _ => null,
    };
}
