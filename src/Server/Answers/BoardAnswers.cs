/*
 * Answers the calls about decoration boards. Those on the player's own boards go through Save and
 * ChangeStatus, which also count the deeds that follow from them. Those on someone else's go
 * through Other, which refuses the player's own id and banned people before anything is shown or
 * liked. Lists of people are built by Describe, so each entry has the same shape.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using BoardStatus = Define.MyBoard.BoardStatus;

namespace Clubroom.Server.Answers;

/// <summary>Decoration boards: the player's own with all that can lie on them, those of others, and likes.</summary>
internal sealed class BoardAnswers : AnswerFamily
{
    private const int SuggestedPlayers = 10;

    public BoardAnswers()
    {
        On(new MyboardGet(), call =>
        {
            var news = call.Player.TellOfLikes(call.Now);
            return new() { Boards = call.Player.Boards.List(), ReceiveGoodNum = news.ReceiveGoodNum, MedalInfo = news.MedalInfo };
        });
        On(new MyboardItemGet(), ListDecorations);
        On(new MyboardChangeDataPost(), (call, change) =>
        {
            Save(call.Player, change.BoardId, change.BoardData);
            return new();
        });
        On(new MyboardChangeStatusPost(), (call, change) => new() { Boards = ChangeStatus(call, change.BoardId, (BoardStatus)change.Status) });
        // A missing board is refused as unreadable before anything is saved.
        On(new MyboardChangePost(), (call, change) => new() { Boards = Change(call, change.Board ?? throw Refusal.Unreadable("There is no board.")) });
        On(new MyboardUserGet(), SuggestPlayers);
        On(new MyboardUseruserIdBoardGet(), Visit);
        On(new ProfileCheckShowMyboarduserIdGet(), call =>
        {
            // Shares the checks and the hidden layout of a visit; only the shape of the answer
            // differs.
            var board = Visit(call);
            return new()
            {
                IsShowMyBoard = (BoardStatus)board.BoardStatus is BoardStatus.Public,
                LayoutData = board.LayoutData,
                IsSendGood = board.IsSendGood,
                TotalGoodNum = board.TotalGoodNum,
                BoardStatus = board.BoardStatus,
            };
        });
        On(new MyboardGooduserIdSendPost(), call =>
        {
            var other = Other(call);
            // Liking comes before the answer is built, so the total below already includes this
            // like.
            var medals = call.Player.Like(other, call.Now);
            return new() { UserName = other.Player.Name, TotalGoodNum = CountLikes(call, other), MedalInfo = medals };
        });
        On(new MyboardGoodHistoryGet(), ListLikes);
    }

    private static MyboardItemContents ListDecorations(Call call)
    {
        var player = call.Player;
        var decorations = player.ListDecorations();
        // ToLookup runs at once, so each IsNew is read before Boards.Tell gets the decorations. A
        // lazy query would read it only afterwards, while the answer is being built.
        var owned = decorations.ToLookup(decoration => decoration.Type, decoration => (decoration.Id, Detail: new DecorationDetail
        {
            Item = Item.Create(decoration.Id, (int)decoration.Type, 1),
            CreatedAt = decoration.Since,
            IsNew = player.Boards.IsNew(decoration),
        }));
        player.Boards.Tell(decorations);
        // Photos and portraits are grouped by their own id, so BeforePhoto 5 and AfterPhoto 5
        // share set 5. Stickers are grouped by series, and all three kinds pass through one Sets
        // call, so equal series ids end in one set.
        return new()
        {
            Photoes = Sets(Of(id => id, ItemType.BeforePhoto, ItemType.AfterPhoto, ItemType.BeforePortrait, ItemType.AfterPortrait)),
            Stickers = Sets(
            [
                .. Of(id => MasterUtil.Get<MstCharaStickers>(id).seriesId, ItemType.CharaSticker),
                .. Of(id => MasterUtil.Get<MstCostumeStickers>(id).seriesId, ItemType.CostumeSticker),
                .. Of(id => MasterUtil.Get<MstStickers>(id).seriesId, ItemType.Sticker),
            ]),
            Achieves = [.. new[] { false, true }.Select(isPinBadge => new MyboardItemAchieves
            {
                DecorationType = isPinBadge ? 2 : 1,
                Decorations = [.. player.Titles.Owned.Where(title => title.Title.IsPinBadge == isPinBadge).Select(title => title.Show(IsNew(title.Title)))],
            })],
            Interiors = [.. owned[ItemType.Interior].Select(part => part.Detail)],
            Boards = [.. owned[ItemType.Board].Select(part => part.Detail)],
            BoardFrames = [.. owned[ItemType.BoardFrame].Select(part => part.Detail)],
        };

        // A type of which the player owns nothing gives an empty sequence, since a lookup doesn't
        // throw on a missing key.
        IEnumerable<(int Set, DecorationDetail Detail)> Of(Func<int, int> setOf, params ItemType[] types) =>
            types.SelectMany(type => owned[type]).Select(part => (setOf(part.Id), part.Detail));

        // First throws if nothing matches, so ListDecorations has to contain every title in
        // Titles.Owned.
        bool IsNew(Title title) => owned[title.Kind].First(part => part.Id == title.ItemId).Detail.IsNew;
    }

    /// <summary>
    /// Sets come in the order in which their first part appears, and parts keep their order within
    /// a set.
    /// </summary>
    private static DecorationSetDetail[] Sets(IEnumerable<(int Set, DecorationDetail Detail)> parts) =>
        [.. parts.GroupBy(part => part.Set, part => part.Detail).Select(set => new DecorationSetDetail { SetId = set.Key, Decorations = [.. set] })];

    private static void Save(Player player, int id, string layout)
    {
        // The layout is handed over together with what the player owns at this moment.
        player.Boards.Save(id, layout, player.ListDecorations());
        player.Do(Deed.SaveBoard);
    }

    /// <summary>Stores a board whole; of one that is deleted, the layout doesn't matter.</summary>
    private static BoardDetail[] Change(Call call, MyboardChangeBoardPost board)
    {
        var status = (BoardStatus)board.Status;
        // Deleting skips Save, so it doesn't count as the deed SaveBoard either. For other
        // statuses the layout is saved first, so the change of status finds the new one in place.
        if (status is not BoardStatus.None)
            Save(call.Player, board.BoardId, board.LayoutData);
        return ChangeStatus(call, board.BoardId, status);
    }

    private static BoardDetail[] ChangeStatus(Call call, int id, BoardStatus status)
    {
        var player = call.Player;
        player.WaitForVisitors(call.Now);
        // Has to be read before Boards.Change, which can publish this board; afterwards the first
        // one could no longer be told from later ones.
        var isFirst = player.Boards.Published.Count == 0;
        // The deed depends on what Boards.Change returns, not on the requested status alone.
        if (player.Boards.Change(id, status, call.Now))
            player.Do(Deed.PublishBoard);
        if (isFirst && status is BoardStatus.Public)
            player.BringFirstVisitors(call.Now);
        return player.Boards.List();
    }

    /// <summary>Others at each call, and first those whom the player has not liked today.</summary>
    private static MyboardUserContents SuggestPlayers(Call call)
    {
        var player = call.Player;
        // Friends are left out because they have their own list in the answer. The copy made by
        // ToArray is what gets shuffled, so People.Cast keeps its order.
        var cast = People.Cast.Where(person => person.Board.Status is BoardStatus.Public && !player.Friends.Friends.Contains(person.Id)).ToArray();
        // OrderBy below is stable and puts false before true, so the shuffled order survives
        // within each half. With 4 people not yet liked and 20 liked, all 4 come first and 6
        // random others fill the ten places.
        call.Desk.Chance.Shuffle(cast);
        return new()
        {
            UserId = player.Id,
            RandomUsers = [.. cast.OrderBy(person => player.Likes.HasLiked(person.Id, call.Now)).Take(SuggestedPlayers).Select(person => Describe(person, call))],
            FrendUsers = List(player.Friends.Friends, call),
        };
    }

    private static MyboardUseruserIdBoardContents Visit(Call call)
    {
        var other = Other(call);
        // The status is told as it is, but the layout is replaced by an empty one unless the board
        // is public.
        return new()
        {
            UserName = other.Player.Name,
            UserId = other.Id,
            LayoutData = other.Board.Status is BoardStatus.Public ? other.Board.Show() : OwnedBoard.Empty,
            BoardStatus = (int)other.Board.Status,
            IsSendGood = call.Player.Likes.HasLiked(other.Id, call.Now),
            TotalGoodNum = CountLikes(call, other),
        };
    }

    private static MyboardGoodHistoryContents ListLikes(Call call)
    {
        const int shown = 30;
        var likes = call.Player.Likes;
        // Counted over the full lists, not over the 30 entries shown.
        var (received, sent) = (LikeBook.On(likes.Received, call.Now), LikeBook.On(likes.Sent, call.Now));
        // Names are cut to 30 before List drops banned or unknown people, so fewer may appear.
        // Medals follow the day's likes up to Likes.PaidADay; likes beyond that raise only the
        // count.
        return new()
        {
            GoodReceiveData = new()
            {
                ReceiveUsers = List(likes.Received.Take(shown).Select(like => like.Id), call),
                DaylyReceiveNum = received,
                TotalReceiveNum = likes.TotalReceived,
                GetMedalCount = Math.Min(received, Likes.PaidADay),
                MaxGetMedalCount = Likes.PaidADay,
            },
            GoodSendData = new()
            {
                SendUsers = List(likes.Sent.Take(shown).Select(like => like.Id), call),
                DaylySendNum = sent,
                GetMedalCount = Math.Min(sent, Likes.PaidADay),
                MaxGetMedalCount = Likes.PaidADay,
            },
        };
    }

    private static Person Other(Call call)
    {
        // The player's own id is refused before anyone is looked up, with a different code than a
        // banned person.
        var other = call.Id() == call.Player.Id ? throw new Refusal(RvbExceptionCode.TARGET_USER_SELF_CODE, "あなたのIDです") : call.Person();
        return other.IsBanned ? throw new Refusal(RvbExceptionCode.TARGET_USER_BAN_CODE, "この先生は見つかりません") : other;
    }

    /// <summary>
    /// A teacher's count is worked out from the teacher and the time alone, so the player's own
    /// like is added here: 40 becomes 41. Other people have a stored total.
    /// </summary>
    private static int CountLikes(Call call, Person other) =>
        other.Teacher is { } teacher ? TeacherBoards.CountLikes(teacher, call.Now) + (call.Player.Likes.HasLiked(other.Id, call.Now) ? 1 : 0) : other.Player.Likes.TotalReceived;

    /// <summary>
    /// OfType drops the nulls for ids that nobody has, so the result can be shorter than the list
    /// of ids.
    /// </summary>
    private static UserProfileMyBoard[] List(IEnumerable<int> ids, Call call) => [.. ids.Select(call.Desk.People.Find).OfType<Person>().Where(person => !person.IsBanned).Select(person => Describe(person, call))];

    private static UserProfileMyBoard Describe(Person person, Call call) => new() { Profile = person.Profile(call.Now), BoardStatus = (int)person.Board.Status };
}
