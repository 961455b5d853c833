using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using MasterModel;
using static Define.Rarity;

namespace Clubroom.Server.Players;

/// <summary>Fills the players of whom the server hears for the first time.</summary>
internal static class Seeds
{
    /// <summary>With how many players a formation can be made.</summary>
    private const int FirstCards = 5;

    public static Player Fill(Player player, PlayerSeed seed, int firstStep, DateTime now)
    {
        (player.CreatedAt, player.TutorialProgress) = (now, firstStep);
        player.Stamina = new() { Value = PlayerRank.At(player.Exp).Stamina.Full, CountedAt = now };
        player.Sp = new() { Value = PlayerRank.Sp.Full, CountedAt = now };
        foreach (var card in Cards(RarityType.N).Take(FirstCards))
            player.AddCard(card.id, now);
        if (seed is PlayerSeed.Returning)
            Return(player, now);
        return player;
    }

    /// <summary>Somebody in the fourth month at the club.</summary>
    private static void Return(Player player, DateTime now)
    {
        player.CreatedAt = now.AddDays(-100);
        (player.Name, player.AdvName, player.Comment) = ("ミオ", "ミオ", "毎日すこしずつ練習中です♪");
        (player.Gender, player.BirthMonth, player.BirthDay) = (1, 6, 21);
        (player.IsTutorial, player.HasAgreedToTerms) = (false, true);
        (player.Exp, player.FreeNotes, player.PaidNotes, player.BonusCount) = (24_680, 3_250, 120, 96);
        player.Stamina.Value = 38;

        AddCards(player, now);
        AddItems(player, now);
        player.Send(Item.Create(1, (int)ItemType.FreeMoney, 100), "定期演奏会の成功をお祝いして", now.AddDays(-2));
        player.Send(Item.Create(2, (int)ItemType.StaminaRecovery, 2), "差し入れです", now.AddHours(-5), keptFor: TimeSpan.FromDays(7));
        player.Send(Item.Create(1, (int)ItemType.Medal, 50), "デコボードに「いいね」がつきました", now.AddHours(-1), keptFor: TimeSpan.FromHours(30));
    }

    /// <summary>The ordinary cards of every student, and of every other one the best.</summary>
    private static void AddCards(Player player, DateTime now)
    {
        foreach (var card in Cards(RarityType.R).Concat(Cards(RarityType.SR)).Concat(Cards(RarityType.SSR).Where((_, i) => i % 2 == 0)))
            player.AddCard(card.id, now.AddDays(-card.id % 90));
        foreach (var card in player.Cards)
        {
            var rarity = MasterUtil.Get<MstCards>(card.MstCardId).rarity;
            card.Exp = CardGrowth.ExpAt(level: 10 + card.MstCardId * 7 % 40, rarity);
            card.OverLimit = rarity == (int)RarityType.SR ? 1 + card.MstCardId % 3 : 0;
        }
        player.FavoriteCardId = player.Cards[^1].MstCardId;
    }

    private static void AddItems(Player player, DateTime now)
    {
        player.Give(Item.Create(1, (int)ItemType.VirtualCoin, 486_200), now);
        player.Give(Item.Create(1, (int)ItemType.Medal, 640), now);
        (ItemType Kind, IMstItem[] Items)[] stock =
        [
            (ItemType.CardBuildUp, MasterUtil.GetTable<MstItemCardExps>()),
            (ItemType.CardPoint, MasterUtil.GetTable<MstItemCardOverlimits>()),
            (ItemType.CharaFamiliarity, MasterUtil.GetTable<MstItemBonds>()),
            (ItemType.StaminaRecovery, MasterUtil.GetTable<MstItemStaminaRecoveries>()),
            (ItemType.SPRecovery, MasterUtil.GetTable<MstItemSpRecoveries>()),
            (ItemType.SkillElement, MasterUtil.GetTable<MstItemCardSkillElements>()),
            (ItemType.SkillCharacter, MasterUtil.GetTable<MstItemCardSkillCharacters>()),
            (ItemType.SkillInstrument, MasterUtil.GetTable<MstItemCardSkillInstruments>()),
            (ItemType.GachaTicket, MasterUtil.GetTable<MstItemGachaTickets>()),
        ];
        foreach (var (kind, items) in stock)
        {
            foreach (var item in items)
                player.Give(Item.Create(item.id, (int)kind, 3 + item.id * 5 % 30), now);
        }
    }

    private static IEnumerable<MstCards> Cards(RarityType rarity) =>
        MasterUtil.GetTable<MstCards>().Where(card => card.rarity == (int)rarity);
}
