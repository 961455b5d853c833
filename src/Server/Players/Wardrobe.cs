/*
 * Works out which costumes are open to a player for a student, and which one the student wears.
 * Openness isn't stored: each call derives it from player.Cards and the two costume columns of the
 * card table. The chosen costume comes from player.Bonds, and the school uniform takes its place
 * when nothing was chosen or the costume table has no such row for that student.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>The students' costumes: the uniform is everyone's, others come with a card or with its first over-limit.</summary>
internal static class Wardrobe
{
    public static IEnumerable<MstCharacters> Students() =>
        MasterUtil.GetTable<MstCharacters>().Where(character => character.type == (int)Define.Character.CharacterType.Student);

    public static CostumeData[] CostumesOf(this Player player, int characterId)
    {
        var cards = MasterUtil.GetTable<MstCards>().Where(card => card.mstCharacterId == characterId).ToArray();
        // The hint names a card that brings the costume at once before one that needs its
        // over-limit, and stays empty when no card leads there.
        return [.. MasterUtil.GetTable<MstCostumes>().Where(costume => costume.characterId == characterId).Select(costume => new CostumeData
        {
            MstCostumeId = costume.costumeId,
            IsOpen = costume.costumeId == Define.Character.SCHOOL_UNIFORM || cards.Any(card => player.Wears(card, costume.costumeId)),
            ReleaseDescription = Array.Find(cards, card => card.beforeSdCostumeId == costume.costumeId) is { } source ? $"「{source.name}」を手に入れる"
                : Array.Find(cards, card => card.afterSdCostumeId == costume.costumeId) is { } limited ? $"「{limited.name}」を上限解放する"
                : "",
        })];
    }

    /// <summary>What a student wears now.</summary>
    public static int CostumeOf(this Player player, int characterId) =>
        player.Bonds.GetValueOrDefault(characterId)?.CostumeId is { } chosen && MasterUtil.GetTable<MstCostumes>().Any(costume => (costume.characterId, costume.costumeId) == (characterId, chosen))
            ? chosen
            : Define.Character.SCHOOL_UNIFORM;

    public static bool Owns(this Player player, int mstCardId) => player.Cards.Any(card => card.MstCardId == mstCardId);

    /// <summary>
    /// Without the card nothing opens. At OverLimit 0 it gives beforeSdCostumeId; from 1 on,
    /// afterSdCostumeId too.
    /// </summary>
    private static bool Wears(this Player player, MstCards card, int costumeId) =>
        player.Cards.Find(owned => owned.MstCardId == card.id) is { } owned
        && (card.beforeSdCostumeId == costumeId || (card.afterSdCostumeId == costumeId && owned.OverLimit > 0));
}
