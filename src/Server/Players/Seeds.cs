/*
 * Builds the starting state of a new player according to the seed. Each seed gets full stamina and
 * SP, cards of rarity N, a formation made from them and the first decorations. The richer seeds
 * then go through `ReturningPlayer.Fill`, after which `Enrich` or `Age` adds to what is there,
 * while the poor seed ends in `SendHome`. The steps change the same player in place, so their
 * order matters.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Plays;
using MasterModel;
using static Define.Card;
using static Define.CardFormationDefine;
using static Define.Rarity;

namespace Clubroom.Server.Players;

/// <summary>Fills the players of whom the server hears for the first time.</summary>
internal static class Seeds
{
    public static Player Fill(Player player, PlayerSeed seed, DateTime now)
    {
        player.CreatedAt = now;
        player.Stamina = new() { Value = PlayerRank.At(player.Exp).Stamina.Full, CountedAt = now };
        player.Sp = new() { Value = PlayerRank.Sp.Full, CountedAt = now };
        // With as many players a formation can be made.
        foreach (var card in CardsOf(RarityType.N).Take(seed is PlayerSeed.Poor ? 1 : FORMATION_NUM_MIN))
            player.AddCard(card.id, now);
        // Works from the player's cards, so it has to come after the loop that adds them.
        player.Formations.Fill(player.Cards);
        player.GiveFirstDecorations(now);
        // Has to run before `Enrich`, which takes two SSR cards and an SR card from the player,
        // while the loop above adds only rarity N.
        if (seed is PlayerSeed.Returning or PlayerSeed.Plenty or PlayerSeed.Veteran)
            ReturningPlayer.Fill(player, now);
        if (seed is PlayerSeed.Plenty)
            Enrich(player, now);
        if (seed is PlayerSeed.Veteran)
            Age(player, now);
        if (seed is PlayerSeed.Poor)
            SendHome(player, now);
        return player;
    }

    /// <summary>
    /// Keeps the order of the table and is evaluated lazily, so `Take` in `Fill` picks the first
    /// rows of that rarity.
    /// </summary>
    public static IEnumerable<MstCards> CardsOf(RarityType rarity) => MasterUtil.GetTable<MstCards>().Where(card => card.rarity == (int)rarity);

    /// <summary>
    /// Brings three cards to where the next step is a special one, with more than enough for it, and five together that have
    /// every kind of skill and two unison skills.
    /// </summary>
    private static void Enrich(Player player, DateTime now)
    {
        player.Formations.Concert[0].CardIds = [605, 904, 104, 804, 302];
        var best = player.Cards.Where(card => card.Mst.rarity == (int)RarityType.SSR).Take(2).ToArray();
        // One below the maximum, so that the next step is the last one.
        best[0].OverLimit = OVER_LIMIT_MAX_COUNT - 1;
        best[0].IllustType = best[0].CostumeType = SettingType.AfterOverLimit;
        var story = MasterUtil.GetFirst<MstCardStories>(mst => mst.mstCardId == best[1].MstCardId);
        // One point short of the level that the card's story needs, so the next experience gained
        // reaches it.
        best[1].Exp = CardGrowth.ExpAt(story.needLevel, (int)RarityType.SSR) - 1;

        var recorded = player.Cards.First(card => card.Mst.rarity == (int)RarityType.SR);
        recorded.Exp = CardGrowth.ExpAt(DEFAULT_MAX_LEVEL, (int)RarityType.SR);
        // One less than the number of rows for this card's record type: with 10 rows the step is
        // 9, and one is left to do.
        recorded.SkillStep = MasterUtil.GetTable<MstCardEnhanceSkillAssets>().Count(note => note.recordType == recorded.Mst.recordType) - 1;
        recorded.SkillStepEx = 0;

        foreach (var (kind, items) in ReturningPlayer.Stock())
        {
            foreach (var item in items)
                player.Give(Item.Create(item.id, (int)kind, 500), now);
        }
        player.Give(Item.Create(1, (int)ItemType.VirtualCoin, 11_513_800), now);
        player.Give(Item.Create(1, (int)ItemType.CardExchangeTicket, 2), now);
        (ItemType, IMstItem[])[] decorations =
        [
            (ItemType.Sticker, MasterUtil.GetTable<MstStickers>()), (ItemType.CharaSticker, MasterUtil.GetTable<MstCharaStickers>()),
            (ItemType.CostumeSticker, MasterUtil.GetTable<MstCostumeStickers>()), (ItemType.Interior, MasterUtil.GetTable<MstInteriors>()),
            (ItemType.Board, MasterUtil.GetTable<MstBoardBodies>()), (ItemType.BoardFrame, MasterUtil.GetTable<MstBoardFrames>()),
        ];
        foreach (var (kind, items) in decorations)
        {
            // Gives only what the player lacks, since earlier steps have already handed out some
            // decorations.
            foreach (var item in items.Where(item => player.Count(kind, item.id) == 0))
                player.Give(Item.Create(item.id, (int)kind, 1), now);
        }
        // Tops the medals up to five below their limit, whatever is held by now: with a limit of
        // 100 and 20 held, 75 are given.
        player.Give(Item.Create(1, (int)ItemType.Medal, MasterUtil.Get<MstItemMedals>(1).limit - 5 - player.Count(ItemType.Medal)), now);
        GachaCounter.AddPoints(player, 2, 230);
        GachaCounter.AddPoints(player, 101, 595);
        player.FreeNotes = 99_999;
    }

    /// <summary>Lets three years pass, with all that their days leave behind.</summary>
    private static void Age(Player player, DateTime now)
    {
        foreach (var card in MasterUtil.GetTable<MstCards>())
            player.AddCard(card.id, now);
        // Must precede the loop, which starts from this date. Whole days lead exactly to now,
        // which is excluded, so the last pass is yesterday at the same time.
        player.CreatedAt = now.AddYears(-3);
        for (var day = player.CreatedAt; day < now; day = day.AddDays(1))
        {
            player.BeginCall(day);
            player.Do(Deed.LogIn);
            player.Send(Item.Create(1, (int)ItemType.VirtualCoin, 500), "ログインのごほうび", day);
            player.Send(Item.Create(1, (int)ItemType.FreeMoney, 10), "今週の課題のごほうび", day);
            // Three years contain 36 firsts of a month, which makes 2,160 in all.
            if (day.Day == 1)
                player.Give(Item.Create(1, (int)ItemType.PaidMoney, 60), day);
        }
    }

    private static void SendHome(Player player, DateTime now)
    {
        (player.Name, player.AdvName, player.Gender) = ("ハル", "ハル", 1);
        (player.IsTutorial, player.FreeNotes) = (false, 60);
        player.Give(Item.Create(1, (int)ItemType.CardBuildUp, 1), now);
        // The callback does nothing, so whatever is reported through it is dropped here.
        player.TakeBonuses(now, (_, _) => { });
    }
}
