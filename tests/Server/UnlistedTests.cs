/*
 * Fills a player with things whose ids no master table has, and then calls nearly the whole API
 * for that player. No answer may name such an id or report an error, and the stored data must name
 * it as often as before. Hold puts the id in wherever the player's data refers to master rows, and
 * Count tells how often it is found in the written data. A second test shows the way back: a card
 * kept as unlisted returns to the others when its row exists.
 */
using System.Text;
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Story;

namespace Clubroom.Server.Tests;

/// <summary>Players who have what no master table lists.</summary>
public sealed class UnlistedTests : GameTests
{
    /// <summary>
    /// Looked for as plain digits in answers and stored data, so it must be a number that does not
    /// turn up there by chance.
    /// </summary>
    private const int Gone = 987_654;

    [Fact]
    public async Task No_room_sees_it_and_the_players_file_keeps_it()
    {
        var client = await Come(PlayerSeed.Plenty, Hold);
        // Counted from the stored player before the first call, as the measure for the end.
        var (kept, trouble) = (Count(Stored()), new List<string>());
        // Endpoints are taken from the server's own list, so a new one is tested without any
        // change here. Deleting the account is left out, as no player would remain to be counted.
        foreach (var type in Endpoint.All.Keys.Where(type => type != typeof(AssetInfoGet) && !type.Name.Contains("Login") && !type.Name.Contains("AccountDelete")))
        {
            // The types are known just at run time, and Path belongs to each request type, hence
            // dynamic. The three ones fill whatever ids a path asks for.
            dynamic request = Activator.CreateInstance(type)!;
            request = request.Path(1, 1, 1);
            var answer = Encoding.UTF8.GetString(await client.Ask((RequestParameterBase)request));
            // IndexOf gives -1 for what is not found, so the larger of the two is 0 or more if the
            // id or an error is there. Refusals of a lower severity pass. The excerpt runs from
            // 300 characters before to 200 after, cut at the ends of the answer.
            if (Math.Max(answer.IndexOf($"{Gone}", StringComparison.Ordinal), answer.IndexOf("\"severity\":\"ERROR\"", StringComparison.Ordinal)) is >= 0 and var at)
                trouble.Add($"{type.Name}: …{answer[Math.Max(0, at - 300)..Math.Min(at + 200, answer.Length)]}…");
        }
        // Troubles are gathered first, so one run names all the endpoints concerned.
        Assert.True(trouble.Count == 0, string.Join("\n\n", trouble));
        Assert.Equal(kept, Count(Stored()));
        // Makes sure that Hold has really left its traces, as 0 before and 0 after would be equal
        // too.
        Assert.True(kept > 100);
    }

    [Fact]
    public async Task It_comes_back_with_its_row()
    {
        // Card 104 has a row in the master data, so loading the player must move it from the
        // unlisted cards to the owned ones, with its experience.
        await Come(PlayerSeed.Poor, player => player.Unlisted.Cards.Add(new() { MstCardId = 104, Exp = 700 }));
        Assert.Equal(700, Stored().Cards.Single(card => card.MstCardId == 104).Exp);
    }

    /// <summary>How often the player's files name what is gone.</summary>
    private static int Count(Player player) =>
        Encoding.UTF8.GetString([.. ApiJson.Write(player), .. ApiJson.Write(player.Box)]).Split($"{Gone}").Length - 1;

    private void Hold(Player player)
    {
        var now = Now.DateTime;
        player.Cards.Add(new() { MstCardId = Gone });
        player.FavoriteCardId = Gone;
        // The second place of each formation gets the missing card, while the others stay valid.
        foreach (var formation in player.Formations.Practice.Concat(player.Formations.Concert))
            formation.CardIds[1] = Gone;
        // Covers the kinds of items that have a master table to be looked up in. Each goes into
        // the bag, the presents and their history.
        foreach (var type in Enum.GetValues<ItemType>().Where(type => Util.Item.FindRecord(type) is not null))
        {
            player.Items.Add(new() { ItemType = (int)type, ItemId = Gone, ItemNum = 3 });
            player.Box.Presents.Add(new() { Id = ++player.LastPresentId, Item = Item.Create(Gone, (int)type, 1), SentAt = now });
            player.Box.History.Add(new() { Item = Item.Create(Gone, (int)type, 1), SentAt = now, ReceivedAt = now });
        }
        player.Titles.Owned.Add(new() { Title = new(ItemType.DefaultAchieve, Gone) });
        // Here the title's number is an ordinary one and its owner, the card, is what does not
        // exist.
        player.Titles.Owned.Add(new() { Title = new(ItemType.CardAchieve, 1, 9_999) });
        player.Titles.Worn = [new(ItemType.DefaultAchieve, Gone)];
        player.Events.Add(new() { EventId = Gone, Start = now.AddDays(-20), Points = 5000 });
        foreach (var type in Enum.GetValues<StoryType>())
            player.Stories.Open(type, Gone);
        player.Stages.Chapters[Gone] = new();
        player.Stages.Practices[Gone] = new();
        player.Stages.Concerts[Gone] = new();
        player.Stages.Students[Gone] = new();
        player.BondWith(Gone).Points = 700;
        player.Gacha.History.Add(new() { GachaId = Gone, MstCardId = 101 });
        player.Gacha.History.Add(new() { GachaId = 1, MstCardId = Gone });
        player.Gacha.Points[Gone] = 70;
        player.Purchases.Granted.Add(new() { ProductId = Gone, At = now });
        // The id is the given item in the open offer and the wanted one in the history, so both
        // sides are tried.
        player.Trades.Own.Add(new() { Slot = 3, Kind = ItemType.SkillCharacter, Given = Gone, Wanted = 1, Num = 5, Left = 5, VisitedUntil = now });
        player.Trades.History.Add(new() { OtherId = 1, Kind = ItemType.SkillCharacter, Given = 1, Wanted = Gone, Num = 2, At = now });
        // The layout is kept as text inside the player's data, so these ids are hidden from a
        // check that looks at typed fields alone.
        player.Boards.Boards[0].Layout = new BoardLayout { LeftInteriorId = Gone, StickerDataList = [new() { Item = Item.Create(Gone, (int)ItemType.Sticker, 1), Scale = 1 }] }.Write();
        player.LoginBonuses.Taken[Gone] = new() { At = now };
        // Set on the student of the home screen, whose costume is needed there.
        player.BondWith(player.Home.CharacterId).CostumeId = Gone;
    }
}
