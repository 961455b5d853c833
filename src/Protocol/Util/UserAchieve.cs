using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;

namespace Util;

/// <summary>Finds what the master tables say about a title.</summary>
public static class UserAchieve
{
    /// <summary>The title's record; none for anything that is no title.</summary>
    public static IMstUserAchieve? GetMstUserAchieve(UserAchievement title) => (ItemType)title.ItemType switch
    {
        ItemType.DefaultAchieve => MasterUtil.GetFirst<MstUserAchievementNormals>(mst => mst.id == title.ItemId),
        ItemType.CharaAchieve => MasterUtil.GetFirst<MstUserAchievementCharacters>(mst => mst.id == title.ItemId),
        ItemType.CardAchieve => MasterUtil.GetFirst<MstUserAchievementCards>(mst => mst.id == title.ItemId),
        _ => null,
    };
}
