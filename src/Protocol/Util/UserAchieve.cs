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
        ItemType.DefaultAchieve => MasterUtil.Get<MstUserAchievementNormals>(title.ItemId),
        ItemType.CharaAchieve => MasterUtil.Get<MstUserAchievementCharacters>(title.ItemId),
        ItemType.CardAchieve => MasterUtil.Get<MstUserAchievementCards>(title.ItemId),
        _ => null,
    };
}
