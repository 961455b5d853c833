using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>What has grown between a player and a student.</summary>
internal sealed class StudentBond
{
    /// <summary>All points since the first day.</summary>
    public int Points;

    /// <summary>What she wears, in the notebook and at home.</summary>
    public int CostumeId = Define.Character.SCHOOL_UNIFORM;

    /// <summary>The kinds of gifts that she has had, by the types of MstCharacterGiftSerifs.</summary>
    public List<int> Gifts = [];

    /// <summary>What she has said at home, by the ids of MstMypageSerifs.</summary>
    public List<int> HomeLines = [];

    /// <summary>What the notebook has shown already; the rest is marked as new.</summary>
    public List<int> SeenVoices = [], SeenMemories = [], SeenPotentials = [];
}

/// <summary>Deepens the bonds with students, whether by gifts or by practising together, and hands out the prizes.</summary>
internal static class Bonds
{
    public static StudentBond BondWith(this Player player, int characterId) =>
        player.Bonds.TryGetValue(characterId, out var bond) ? bond : player.Bonds[characterId] = new();

    public static int BondLevelOf(this Player player, int characterId) =>
        LevelAt(characterId, player.Bonds.GetValueOrDefault(characterId)?.Points ?? 0);

    /// <summary>Adds points, and gives the prizes of every level that they reach.</summary>
    /// <returns>These prizes, as the table has them.</returns>
    public static Item[] Deepen(this Player player, int characterId, int points, DateTime now)
    {
        var bond = player.BondWith(characterId);
        var before = LevelAt(characterId, bond.Points);
        bond.Points += points;
        var after = LevelAt(characterId, bond.Points);
        var prizes = MasterUtil.GetTable<MstCharacterBondLevelPrizes>()
            .Where(prize => prize.mstCharacterId == characterId && before < prize.level && prize.level <= after)
            .Select(prize => Item.Create(prize.itemId, prize.itemType, prize.itemNum))
            .ToArray();
        foreach (var prize in prizes)
            player.Take(prize, characterId, now);
        return prizes;
    }

    /// <summary>Gives the titles that the bonds have brought by now, to those who haven't had them as prizes.</summary>
    public static void EarnBondTitles(this Player player, DateTime now)
    {
        foreach (var prize in MasterUtil.GetTable<MstCharacterBondLevelPrizes>())
        {
            if ((ItemType)prize.itemType is ItemType.CharaAchieve && prize.level <= player.BondLevelOf(prize.mstCharacterId))
                player.Titles.Add(new(ItemType.CharaAchieve, prize.itemId, prize.mstCharacterId), now);
        }
    }

    /// <summary>The points at which each level is reached; the first one needs none.</summary>
    public static int[] Thresholds(int characterId) =>
        Array.Find(MasterUtil.GetTable<MstCharacterExpParameters>(), steps => steps.mstCharacterId == characterId)?.Thresholds() ?? [0];

    private static int LevelAt(int characterId, int points) => Thresholds(characterId).Count(threshold => threshold <= points);

    /// <summary>Stories and lines open by the bond itself; a title bears the student's name.</summary>
    private static void Take(this Player player, Item prize, int characterId, DateTime now)
    {
        if ((ItemType)prize.ItemType is ItemType.BondsStory or ItemType.BondsVoice)
            return;
        var id = (ItemType)prize.ItemType is ItemType.CharaAchieve ? Util.UserAchieve.IdOf(prize.ItemId, characterId) : prize.ItemId;
        player.GiveOrSend(Item.Create(id, prize.ItemType, prize.ItemNum), "なかよし度のごほうび", now);
    }
}
