using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Stage;

namespace Clubroom.Server.Plays;

/// <summary>What practices and concerts bring; the table has one row.</summary>
/// <param name="userExp">The player's experience for each point of stamina; likewise that of cards, and the points for bonds.</param>
/// <param name="dropPercent">How often a student finds something in a wave.</param>
/// <param name="skillPercent">How often somebody uses a skill in a wave.</param>
/// <param name="feverOfWave">What a wave adds to the fever gauge.</param>
/// <param name="coins">How many coins lie together.</param>
/// <param name="concertDrops">The items of a concert of rank C; every better rank adds one.</param>
internal sealed record PlayRules(
    int userExp, int cardExp, int bondPoints, int dropPercent, int skillPercent, int feverOfWave, int feverOfSkill, int coins,
    int concertDrops)
{
    public static PlayRules Current => MasterUtil.GetTable<PlayRules>()[0];

    /// <summary>A row of a table of drops as a thing: an item without a number stands for the student's own one.</summary>
    public Item Make(Item drop, int characterId)
    {
        var type = (ItemType)drop.ItemType;
        var id = drop.ItemId != 0 ? drop.ItemId : type switch
        {
            ItemType.SkillCharacter => characterId,
            ItemType.SkillInstrument => MasterUtil.Get<MstCharacters>(characterId).instrumentId,
            ItemType.CharaFamiliarity => MasterUtil.GetFirst<MstItemBonds>(gift => gift.mstCharacterId == characterId).id,
            _ => 0,
        };
        return Item.Create(id, drop.ItemType, type is ItemType.VirtualCoin ? coins : 1);
    }

    /// <summary>What a run adds to its chapter's progress, in percent.</summary>
    public static int ProgressFor(ConcertRank rank) => 2 + 2 * (int)rank;
}
