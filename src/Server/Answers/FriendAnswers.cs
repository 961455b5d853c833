/*
 * Registers one handler per friend request in the constructor, and each works on the calling
 * player found in the Call. A handler first changes that player's friends through Player, then
 * rebuilds from Player.Friends the lists that its reply carries. Those lists all pass through
 * List, which turns ids into people, and Describe, which gives a person the shape the client
 * reads. Search answers use Describe directly, since they show people who need not be in any list.
 */
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;

namespace Clubroom.Server.Answers;

/// <summary>Friends: finding them, asking, answering and leaving.</summary>
internal sealed class FriendAnswers : AnswerFamily
{
    public FriendAnswers()
    {
        On(new FriendGet(), call =>
        {
            // Comes before the lists are built, so that whatever it changes already shows in this
            // reply.
            call.Player.HearFromFriends(call.Desk.People, call.Now);
            return new()
            {
                MaxFriendNum = FriendBook.MaxFriends,
                Friends = Friends(call),
                MaxWaitingFriendNum = FriendBook.MaxSent,
                WaitingFriends = Asked(call),
                MaxApplyingFriendNum = FriendBook.MaxReceived,
                ApplyingFriends = Asking(call),
            };
        });
        On(new FriendSearchGet(), call => new()
        {
            UserId = call.Player.Id,
            SearchUsers = [.. call.Player.LookAround(call.Desk.People, call.Desk.Chance).Select(person => Describe(person, call.Now))],
        });
        On(new FriendSearchuserIdGet(), call =>
        {
            // The player's own id is refused before call.Person() looks anybody up. A banned
            // person is found, but then refused with a code of their own.
            var person = call.Id() == call.Player.Id ? throw new Refusal(RvbExceptionCode.TARGET_USER_SELF_CODE, "あなたのIDです") : call.Person();
            return person.IsBanned ? throw new Refusal(RvbExceptionCode.TARGET_USER_BAN_CODE, "この先生は見つかりません") : new() { SearchUser = Describe(person, call.Now) };
        });
        On(new FriendRequestuserIdPost(), call =>
        {
            // The throw sits inside the argument, so Ask is never reached with the player's own
            // id.
            call.Player.Ask(call.Id() == call.Player.Id ? throw new Refusal(RvbExceptionCode.TARGET_USER_SELF_CODE, "あなたのIDです") : call.Person(), call.Now);
            return new() { WaitingFriends = Asked(call) };
        });
        On(new FriendAcceptuserIdPost(), call =>
        {
            call.Player.Accept(call.Person());
            return new() { Friends = Friends(call), WaitingFriends = Asked(call), ApplyingFriends = Asking(call) };
        });
        On(new FriendCanceluserIdPost(), call =>
        {
            // Cancelling, rejecting and removing are the same step; only the list sent back
            // differs.
            Leave(call);
            return new() { WaitingFriends = Asked(call) };
        });
        On(new FriendRejectuserIdPost(), call =>
        {
            Leave(call);
            return new() { ApplyingFriends = Asking(call) };
        });
        On(new FriendRemoveuserIdPost(), call =>
        {
            Leave(call);
            return new() { Friends = Friends(call) };
        });
    }

    private static void Leave(Call call) => call.Player.Leave(call.Id(), call.Desk.People);

    /// <summary>Who was here last comes first.</summary>
    private static FriendUser[] Friends(Call call) => [.. List(call, call.Player.Friends.Friends).OrderBy(friend => friend.UserProfile!.LastLogin)];

    private static FriendUser[] Asked(Call call) => [.. List(call, call.Player.Friends.Sent.Select(request => request.Id))];

    private static FriendUser[] Asking(Call call) => [.. List(call, call.Player.Friends.Received.Select(request => request.Id))];

    /// <summary>
    /// OfType drops the nulls, so an id for which Find has nobody is left out: of 5, 8 and 9 with 8
    /// unknown, 5 and 9 remain.
    /// </summary>
    private static IEnumerable<FriendUser> List(Call call, IEnumerable<int> ids) => ids.Select(call.Desk.People.Find).OfType<Person>().Select(person => Describe(person, call.Now));

    private static FriendUser Describe(Person person, DateTime now) => new()
    {
        UserProfile = person.Profile(now),
        FriendNum = person.FriendNum,
        FriendNumMax = FriendBook.MaxFriends,
    };
}
