/*
 * Drives the board and like calls through a test client and compares the answers with what the
 * server has stored. Each test enters with a seeded player, and the helpers at the bottom build
 * layouts, send them and boil the answers down to tuples or short strings. Where days matter, a
 * test moves Now between calls. Many calls change what the next one answers, for example by
 * marking news as told, so the order of calls within a test is part of what it checks.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using MasterModel;
using static Define.MyBoard;

namespace Clubroom.Server.Tests;

/// <summary>Decoration boards, what can lie on them, and likes.</summary>
public sealed class BoardTests : GameTests
{
    /// <summary>
    /// First throws if the table has no banned teacher, so the refusal test below depends on such a
    /// row.
    /// </summary>
    private static int Banned => MasterUtil.GetTable<Teacher>().First(teacher => teacher.isBanned == 1).id;

    [Fact]
    public async Task A_board_is_stored_as_it_was_made_and_is_private_at_first()
    {
        var client = await Come(PlayerSeed.New);
        Assert.Equal(("""{"StickerDataList":[],"RightInteriorId":0,"LeftInteriorId":0,"BoardId":1,"BoardFrameId":1}""", 0), Board(await client.Call(new MyboardGet()), 2));
        // Sticker multiplies positions by 1000, so -12.5 is written as -12500.0. Two of the
        // stickers are the same item, which may lie on a board more than once.
        var text = Layout(Sticker(67, 2, x: -12.5f), Sticker(67, 2), Sticker(73, 1)).Write();
        Assert.Contains("\"PosX\":-12500.0", text);
        await Save(client, 2, text);
        // Saving alone lifts the status from 0 to 1, and the text must come back character for
        // character, through another client than the one that saved it.
        Assert.Equal((text, 1), Board(await (await ComeAgain()).Call(new MyboardGet()), 2));
    }

    [Fact]
    public async Task What_is_not_the_players_or_no_layout_changes_nothing()
    {
        var client = await Come(PlayerSeed.New);
        var good = Layout(Sticker(67, 1)).Write();
        // Gives board 1 something to lose, so the check at the end can tell whether a refused save
        // left traces.
        await Save(client, 1, good);
        (int Id, string Text)[] bad =
        [
            (0, good), (4, good), (1, ""), (1, "null"), (1, "[]"), (1, """{"StickerDataList":[null]}"""), (1, good.Replace("0.0", "1e99")), (1, good + new string(' ', 32 * 1024)),
            (1, Layout([.. Enumerable.Repeat(Sticker(67, 1), 31)]).Write()), (1, Layout(Sticker(67, 9)).Write()), (1, Layout(Sticker(67, -1)).Write()), (1, Layout(Sticker(70, 1)).Write()),
            (1, new BoardLayout { BoardId = 6 }.Write()), (1, new BoardLayout { BoardFrameId = 0 }.Write()), (1, new BoardLayout { LeftInteriorId = 5 }.Write()),
        ];
        // The entries cover ids outside 1 to 3, text that is no layout, a number too large for a
        // float, and parts that are refused for this player. The trailing spaces keep the JSON
        // valid, so that entry fails by its length alone. 31 stickers are one too many, as another
        // test saves 30.
        foreach (var (id, text) in bad)
            await Assert.ThrowsAsync<RefusedException>(() => Save(client, id, text));
        var boards = await client.Call(new MyboardGet());
        // Boards 2 and 3 were never saved and stay empty with status 0; board 1 keeps its good
        // text and status 1.
        Assert.Equal([(good, 1), (OwnedBoard.Empty, 0), (OwnedBoard.Empty, 0)], boards.Boards.Select(board => (board.LayoutData, board.Status)));
    }

    [Fact]
    public async Task One_board_at_most_is_public_and_a_deleted_one_is_empty()
    {
        var client = await Come(PlayerSeed.New);
        foreach (var id in new[] { 1, 2 })
            await Save(client, id, Layout(Sticker(67, id)).Write());
        // Board 3 has nothing on it, so it takes neither status. The number 7 is refused even for
        // board 1, which has been saved.
        await Assert.ThrowsAsync<RefusedException>(() => Change(client, 3, BoardStatus.Public));
        await Assert.ThrowsAsync<RefusedException>(() => Change(client, 3, BoardStatus.Private));
        await Assert.ThrowsAsync<RefusedException>(() => Change(client, 1, (BoardStatus)7));

        // Change answers with the statuses of the boards in order: 0 for none, 1 for private, 2
        // for public. Publishing board 2 in the next step pushes board 1 back from 2 to 1.
        Assert.Equal("2 1 0", await Change(client, 1, BoardStatus.Public));
        Assert.Equal("1 2 0", await Change(client, 2, BoardStatus.Public));
        await Save(client, 2, Layout(Sticker(67, 3)).Write());
        Assert.Equal("1 1 0", await Change(client, 2, BoardStatus.Private));
        // None takes the layout away along with the status, as the next check shows.
        Assert.Equal("0 1 0", await Change(client, 1, BoardStatus.None));
        Assert.Equal((OwnedBoard.Empty, 0), Board(await client.Call(new MyboardGet()), 1));
        // The second board was shown again with something else on it, the first never.
        await Change(client, 2, BoardStatus.Public);
        // Four calls ask for Public but three are counted, as this one finds the board public
        // already. The three saves are board 1 once and board 2 twice.
        await Change(client, 2, BoardStatus.Public);
        Assert.Equal((3, 3), (Stored().Deeds[Deed.PublishBoard], Stored().Deeds[Deed.SaveBoard]));
    }

    [Fact]
    public async Task The_list_tells_of_everything_once_and_its_sets_are_never_empty()
    {
        var client = await Come(PlayerSeed.Returning);
        async Task<bool> HasBadge() => (await client.Call(new HeaderGet())).HeaderData!.UserStatus!.ShowMyboardBadge;
        // The badge has to be asked for before the list is read: reading the list marks its one
        // new part as seen, which puts the badge out and leaves nothing new for the second
        // reading.
        Assert.True(await HasBadge());
        var list = await client.Call(new MyboardItemGet());
        Assert.Equal(1, CountNew(list));
        Assert.False(await HasBadge());
        Assert.Equal(0, CountNew(await client.Call(new MyboardItemGet())));

        Assert.All([.. list.Photoes, .. list.Stickers], set => Assert.NotEmpty(set.Decorations));
        Assert.Equal([1, 2], list.Achieves.Select(titles => titles.DecorationType));
        foreach (var card in Stored().Cards)
        {
            // Single also demands that each card has exactly one set of photos.
            var photos = list.Photoes.Single(set => set.SetId == card.MstCardId).Decorations.Select(photo => photo.Item!.ItemType).ToArray();
            // A card above rarity 1 brings its first photo at once, and the second only after a
            // step beyond the limit. Cards of rarity 1 and 2 must have a portrait, while for
            // higher ones nothing is demanded of it.
            Assert.Equal(card.Mst.rarity > 1, photos.Contains((int)DecorationItemType.BeforePhoto));
            Assert.Equal(card.Mst.rarity > 1 && card.OverLimit > 0, photos.Contains((int)DecorationItemType.AfterPhoto));
            Assert.True(card.Mst.rarity > 2 || photos.Contains((int)DecorationItemType.BeforePortrait));
        }
    }

    [Fact]
    public async Task What_is_there_at_the_first_visit_is_not_new()
    {
        var client = await Come(PlayerSeed.New);
        Assert.Equal(0, CountNew(await client.Call(new MyboardItemGet())));
    }

    [Fact]
    public async Task Ten_likes_a_day_bring_medals_and_none_counts_twice()
    {
        var client = await Come(PlayerSeed.New);
        // Two more than the ten likes a day that bring medals.
        var people = People.Cast.Take(12).ToArray();
        for (var i = 0; i < people.Length; i++)
        {
            var liked = await client.Call(new MyboardGooduserIdSendPost().Path(people[i].Id));
            // The first like gives (10, 1, 10), the tenth (10, 10, 100), and the eleventh (0, 10,
            // 100): it is accepted but brings no medals. The totals work out because a new player
            // starts with none.
            Assert.Equal((i < 10 ? 10 : 0, Math.Min(i + 1, 10), Math.Min(i + 1, 10) * 10), (liked.MedalInfo!.GetNum, liked.MedalInfo.GetCount, liked.MedalInfo.AfterNum));
            // Liking the same person again on the same day is answered without an error, but moves
            // neither their total nor the medals.
            var again = await client.Call(new MyboardGooduserIdSendPost().Path(people[i].Id));
            Assert.Equal((0, liked.TotalGoodNum, liked.MedalInfo.AfterNum), (again.MedalInfo!.GetNum, again.TotalGoodNum, again.MedalInfo.AfterNum));
        }
        var history = await client.Call(new MyboardGoodHistoryGet());
        // All 12 likes count as sent, though only 10 brought medals, and the person liked last
        // comes first.
        Assert.Equal((12, 10, people[^1].Id), (history.GoodSendData!.DaylySendNum, history.GoodSendData.GetMedalCount, history.GoodSendData.SendUsers[0].Profile!.UserId));
        Now += TimeSpan.FromDays(1);
        // A new day allows the same person to be liked again and starts the ten anew. The deeds
        // then hold 12 + 1 likes, without the repeats.
        Assert.Equal(10, (await client.Call(new MyboardGooduserIdSendPost().Path(people[0].Id))).MedalInfo!.GetNum);
        Assert.Equal(13, Stored().Deeds[Deed.SendLike]);
    }

    [Fact]
    public async Task Medals_beyond_the_limit_wait_in_the_present_box()
    {
        var client = await Come(PlayerSeed.Plenty);
        var medals = (await client.Call(new MyboardGooduserIdSendPost().Path(People.Cast.Last().Id))).MedalInfo!;
        Assert.True(medals.IsOverFlow);
        // This player's medals are at the limit already, so the number stays as it was and the ten
        // go into the box as its last present.
        Assert.Equal(medals.BeforeNum, medals.AfterNum);
        Assert.Equal(10, Stored().Box.Presents[^1].Item.ItemNum);
    }

    [Fact]
    public async Task Visitors_come_every_day_and_are_told_of_once()
    {
        var client = await Come(PlayerSeed.New);
        // Thirty stickers is the most a board can hold.
        await Save(client, 1, Layout([.. Enumerable.Repeat(Sticker(67, 1), 30)]).Write());
        await Change(client, 1, BoardStatus.Public);
        var first = (await client.Call(new MypageGet())).MypageDatas!.MyBoardGood!;
        // Two likes at ten medals each. They are told of here, so the board call that follows has
        // none left to tell.
        Assert.Equal((2, 20), (first.ReceiveGoodNum, first.MedalInfo!.GetNum));
        Assert.Equal(0, (await client.Call(new MyboardGet())).ReceiveGoodNum);

        Now += TimeSpan.FromDays(1);
        var day = await client.Call(new MyboardGet());
        Assert.InRange(day.ReceiveGoodNum, 2, 12);
        // The header in the same answer must include the medals that this very call has brought.
        Assert.Equal(day.MedalInfo!.AfterNum, day.HeaderData!.UserStatus!.MedalNum);
        // Kept so that the clock can be turned back after the long absence.
        var now = Now;
        Now += TimeSpan.FromDays(60);
        var back = await client.Call(new MyboardGet());
        // Sixty days would bring at least 120 likes at two a day. The upper bound of 8 * 12 = 96
        // shows that only about a week is made up for; medals stop at 100 a day, the worth of ten
        // likes.
        Assert.InRange(back.ReceiveGoodNum, 7 * 2, 8 * 12);
        Assert.InRange(back.MedalInfo!.GetNum, 7 * 20, 8 * 100);
        Now = now;
        // Days that were told of already bring nothing again when the clock goes back.
        Assert.Equal(0, (await client.Call(new MyboardGet())).ReceiveGoodNum);

        Now += TimeSpan.FromDays(1);
        // Likes from before the board was taken down are still told of afterwards; five days later
        // there are none, as no board is public.
        await Change(client, 1, BoardStatus.None);
        Assert.InRange((await client.Call(new MyboardGet())).ReceiveGoodNum, 2, 14);
        Now += TimeSpan.FromDays(5);
        Assert.Equal(0, (await client.Call(new MyboardGet())).ReceiveGoodNum);
    }

    [Fact]
    public async Task Accounts_visit_and_like_each_other()
    {
        var client = await Come(PlayerSeed.New);
        var self = Stored().Id;
        await Save(client, 1, Layout(Sticker(67, 4)).Write());
        var other = await TestClient.LogIn(_server!, "another device");
        // A private board shows a visitor its status, but an empty layout in place of what lies on
        // it.
        Assert.Equal((1, OwnedBoard.Empty), await Visit());
        await Change(client, 1, BoardStatus.Public);
        Assert.Equal((2, Layout(Sticker(67, 4)).Write()), await Visit());
        // Collects the likes that publishing has brought, so that the count two lines below holds
        // only the one from the other account. That like makes the total 2 + 1 = 3.
        await client.Call(new MyboardGet());
        Assert.Equal(3, (await other.Call(new MyboardGooduserIdSendPost().Path(self))).TotalGoodNum);
        Assert.Equal(1, (await client.Call(new MyboardGet())).ReceiveGoodNum);

        // The pattern matches whatever comes back and serves only to name the answer, so default
        // is not reached.
        async Task<(int, string)> Visit() => await other.Call(new MyboardUseruserIdBoardGet().Path(self)) is var board ? (board.BoardStatus, board.LayoutData) : default;
    }

    [Fact]
    public async Task Who_is_suggested_can_be_visited_and_others_are_refused_by_their_code()
    {
        var client = await Come(PlayerSeed.Returning);
        var user = await client.Call(new MyboardUserGet());
        // Ten different people, each with a public board and none of them a friend already.
        Assert.Equal(10, user.RandomUsers.DistinctBy(person => person.Profile!.UserId).Count());
        Assert.All(user.RandomUsers, person => Assert.Equal((int)BoardStatus.Public, person.BoardStatus));
        Assert.Empty(user.RandomUsers.Select(person => person.Profile!.UserId).Intersect(Stored().Friends.Friends));
        // A banned teacher, an id that belongs to nobody, and the player. Visiting and liking must
        // refuse each with the same code.
        foreach (var (id, code) in new[] { (Banned, RvbExceptionCode.TARGET_USER_BAN_CODE), (5, RvbExceptionCode.TARGET_USER_NOT_EXIST_CODE), (user.UserId, RvbExceptionCode.TARGET_USER_SELF_CODE) })
        {
            Assert.Equal(code, (await Assert.ThrowsAsync<RefusedException>(() => client.Call(new MyboardUseruserIdBoardGet().Path(id)))).Error.code);
            Assert.Equal(code, (await Assert.ThrowsAsync<RefusedException>(() => client.Call(new MyboardGooduserIdSendPost().Path(id)))).Error.code);
        }
    }

    [Fact]
    public void All_made_up_boards_hold_things_that_exist()
    {
        var boards = MasterUtil.GetTable<Teacher>().Select(TeacherBoards.Of).Append(RankingCrowd.Meet(RankingCrowd.FirstId).Board).ToArray();
        // Each status has to occur at least once among the made-up boards, or the game would never
        // show that case.
        Assert.Superset(new HashSet<BoardStatus> { BoardStatus.None, BoardStatus.Private, BoardStatus.Public }, boards.Select(board => board.Status).ToHashSet());
        Assert.All(boards.Select(board => BoardLayout.Read(board.Layout)), layout =>
        {
            Assert.NotNull(MasterUtil.Find<MstBoardBodies>(layout.BoardId));
            Assert.NotNull(MasterUtil.Find<MstBoardFrames>(layout.BoardFrameId));
            // A missing name is turned into an empty one, so that it fails the check like an empty
            // name does.
            Assert.All(layout.StickerDataList, sticker => Assert.NotEmpty(Util.Item.GetMstItem(sticker.Item).name ?? ""));
        });
    }

    [Fact]
    public async Task The_boards_of_a_returning_player_can_be_saved_again()
    {
        var client = await Come(PlayerSeed.Returning);
        // What the server hands out must pass the checks it makes on saving, else a player
        // couldn't keep their own board.
        foreach (var board in (await client.Call(new MyboardGet())).Boards)
            await Save(client, board.BoardId, board.LayoutData);
    }

    /// <summary>
    /// Titles are added separately, as they are grouped under Achieves and not among the other
    /// parts.
    /// </summary>
    private static int CountNew(MyboardItemContents list) =>
        list.Photoes.Concat(list.Stickers).SelectMany(set => set.Decorations).Concat(list.Interiors).Concat(list.Boards).Concat(list.BoardFrames).Count(part => part.IsNew)
        + list.Achieves.SelectMany(titles => titles.Decorations).Count(title => title.IsNew);

    private static BoardLayout Layout(params BoardSticker[] stickers) => new() { StickerDataList = stickers };

    /// <summary>
    /// Takes the type before the id, the other way round from Item.Create. Position and scale are
    /// sent in thousandths.
    /// </summary>
    private static BoardSticker Sticker(int type, int id, float x = 0) => new() { Item = Item.Create(id, type, 1), PosX = x * 1000, Scale = 1000 };

    /// <summary>
    /// An id that isn't in the answer gives a null text and 0, which matches no expected layout.
    /// </summary>
    private static (string, int) Board(MyboardContents boards, int id) => Array.Find(boards.Boards, board => board.BoardId == id) is { } board ? (board.LayoutData, board.Status) : default;

    private static Task<MyboardChangeDataContents> Save(TestClient client, int id, string text) => client.Call(new MyboardChangeDataPost().Body(new() { BoardId = id, BoardData = text }));

    /// <summary>
    /// Returns the statuses of all boards in the answer, not just the changed one, so that side
    /// effects on the others show.
    /// </summary>
    private static async Task<string> Change(TestClient client, int id, BoardStatus status) =>
        string.Join(' ', (await client.Call(new MyboardChangeStatusPost().Body(new() { BoardId = id, Status = (int)status }))).Boards.Select(board => board.Status));
}
