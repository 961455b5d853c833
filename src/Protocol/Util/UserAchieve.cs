using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;

namespace Util;

/// <summary>Finds what the master tables say about a title.</summary>
public static class UserAchieve
{
    private const int Owners = 10_000;

    /// <summary>The number under which a title is kept that names a student or a card.</summary>
    public static int IdOf(int titleId, int ownerId) => titleId * Owners + ownerId;

    /// <summary>The title's record; none for anything that is no title.</summary>
    public static IMstUserAchieve? GetMstUserAchieve(UserAchievement title) => (ItemType)title.ItemType switch
    {
        ItemType.DefaultAchieve => MasterUtil.GetFirst<MstUserAchievementNormals>(mst => mst.id == title.ItemId),
        ItemType.CharaAchieve => MasterUtil.GetFirst<MstUserAchievementCharacters>(mst => mst.id == TitleOf(title)),
        ItemType.CardAchieve => MasterUtil.GetFirst<MstUserAchievementCards>(mst => mst.id == TitleOf(title)),
        _ => null,
    };

    private static int TitleOf(UserAchievement title) => title.ItemId >= Owners ? title.ItemId / Owners : title.ItemId;
}
