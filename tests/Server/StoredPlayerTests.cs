/*
 * Reads players from JSON in older shapes and checks what StoredPlayer.Read makes of them. Values
 * move to new places, old items become new ones, and names that are unknown are dropped. Two of
 * the tests also write the player with ApiJson and read it again, because a conversion must
 * neither run twice nor get lost on saving. The last test is about the order in which notes are
 * spent.
 */
using System.Text;
using Clubroom.Protocol.Api;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Tests;

/// <summary>Players of earlier versions of the game, as they lie in their files.</summary>
public sealed class StoredPlayerTests : GameTests
{
    [Fact]
    public void A_player_of_the_first_version_keeps_all_that_was_theirs()
    {
        var player = StoredPlayer.Read(Encoding.UTF8.GetBytes("""
            {
                "Id": 7, "PaidNotes": 120, "FreeNotes": 30, "BonusCount": 12, "BonusDay": "2026-04-09 12:00:00",
                "Home": { "CharacterId": 3, "CostumeId": 2 },
                "Items": [
                    { "ItemType": 5, "ItemId": 3, "ItemNum": 4 }, { "ItemType": 5, "ItemId": 4, "ItemNum": 2 },
                    { "ItemType": 4, "ItemId": 2, "ItemNum": 9 }
                ],
                "Presents": [{ "Id": 1, "Item": { "ItemType": 5, "ItemId": 4, "ItemNum": 1 } }],
                "Cards": [{ "MstCardId": 101 }, { "MstCardId": 201 }]
            }
            """));

        Assert.Equal((30, 120), (player.FreeNotes, player.PaidNotes));
        Assert.Equal((12, new DateTime(2026, 4, 9, 12, 0, 0)), (player.LoginBonuses.Days, player.LoginBonuses.Taken[LoginBonusBook.Daily].At));
        // Character 3 keeps the costume from the old home screen, and a character without any
        // record wears the school uniform.
        Assert.Equal((2, Define.Character.SCHOOL_UNIFORM), (player.CostumeOf(3), player.CostumeOf(1)));
        // One old item with id 4 becomes five with id 3, so 4 + 2 * 5 = 14. The 9 items of type 4
        // are now counted under id 1.
        Assert.Equal((14, 9), (player.Count(ItemType.CardBuildUp, 3), player.Count(ItemType.CardPoint, 1)));
        // A waiting present is converted in the same way: one of id 4 becomes five of id 3.
        Assert.Equal((3, 5), (player.Box.Presents[0].Item.ItemId, player.Box.Presents[0].Item.ItemNum));
        // No team was stored, so each formation is filled with the player's two cards.
        Assert.All(player.Formations.Practice.Concat(player.Formations.Concert), formation => Assert.Equal([101, 201], formation.CardIds));

        // A second conversion would change the 14 or count the paid notes again.
        var again = StoredPlayer.Read(ApiJson.Write(player));
        Assert.Equal((14, 120), (again.Count(ItemType.CardBuildUp, 3), again.PaidNotes));
    }

    /// <summary>Else the daily draw and the free plays would come once more on the day of the update, and a team would go.</summary>
    [Fact]
    public void What_was_done_on_the_last_day_still_counts()
    {
        // Single quotes stand in for double ones in the text and are replaced before reading.
        var player = StoredPlayer.Read(Encoding.UTF8.GetBytes("""
            {
                'Id': 7, 'Gacha': { 'Buttons': { '11': { 'LastAt': '2026-04-10 08:00:00', 'Today': 2, 'Total': 9 } } },
                'Events': [
                    { 'EventId': 2, 'Start': '2026-03-30 05:00:00' },
                    { 'EventId': 3, 'Start': '2026-04-10 05:00:00', 'Concerts': { 'Team': [101, 201], 'PlayedOn': '2026-04-10', 'Plays': 3 } }
                ]
            }
            """.Replace('\'', '"')));
        player = StoredPlayer.Read(ApiJson.Write(player));
        var (button, season) = (player.Gacha.Buttons[11], player.Events[1].Concerts);
        // The two draws belong to the day of LastAt: they count on that day, are 0 on the next,
        // and leave the total of 9 alone.
        Assert.Equal((2, 0, 9), (button.OnDays.On(Now.DateTime), button.OnDays.On(Now.DateTime.AddDays(1)), button.Total));
        // A stored team marks the season as having its own team, and the event without concerts
        // has none.
        Assert.Equal((3, true, false), (season.FreePlays.On(Now.DateTime), season.IsOwnTeam, player.Events[0].Concerts.IsOwnTeam));
    }

    /// <summary>
    /// An unknown name must not make the whole player unreadable. Of the deeds only LogIn is left,
    /// with 2, and as 1 had been counted before the missions began, 1 remains for them.
    /// </summary>
    [Fact]
    public void Names_that_the_game_no_longer_has_are_passed_over()
    {
        var player = StoredPlayer.Read("""
            {
                "Id": 7, "Deeds": { "Juggle": 3, "LogIn": 2 }, "Boards": { "Told": { "Kite": [1], "Sticker": [2] } },
                "Missions": { "Always": { "Before": { "Juggle": 1, "LogIn": 1 } } }
            }
            """u8.ToArray());
        Assert.Equal((1, 2, 1), (player.Deeds.Count, player.Deeds[Deed.LogIn], player.Missions.Always.Count(Deed.LogIn, player.Deeds)));
        Assert.Equal([ItemType.Sticker], player.Boards.Told.Keys);
    }

    [Fact]
    public void Paid_notes_are_spent_after_free_ones_and_the_oldest_first()
    {
        // Of the 75 notes the free ones cover 10, the first purchase 50 and the second 15, which
        // leaves 35. Asking for 36 then fails, one more than there is.
        var player = new Player { FreeNotes = 10, NotePurchases = [new() { Bought = 50, Left = 50 }, new() { Bought = 50, Left = 50 }] };
        player.Pay(ItemType.Money, 0, 75);
        Assert.Equal((0, 0, 35), (player.FreeNotes, player.NotePurchases[0].Left, player.NotePurchases[1].Left));
        Assert.Throws<Calls.Refusal>(() => player.Pay(ItemType.Money, 0, 36));
    }
}
