/*
 * Plays through friend requests from asking to parting, with teachers from the master table and
 * with a second account on the same server. Most tests seed a FriendBook through Come, make calls
 * and then compare the answers or the stored lists. Time matters: answers from teachers and new
 * requests come with the clock Now, and they take effect when the lists are next looked at, not at
 * the moment they fall due. Ready, Full and Banned pick teachers by what the table says of them,
 * so no test depends on fixed ids.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;

namespace Clubroom.Server.Tests;

/// <summary>Friendships with teachers who are made up, and between accounts of one server.</summary>
public sealed class FriendTests : GameTests
{
    /// <summary>
    /// A teacher whose own list has no room left. First throws if the table has none, so the tests
    /// need at least one.
    /// </summary>
    private static int Full => MasterUtil.GetTable<Teacher>().First(teacher => teacher.friendNum == FriendBook.MaxFriends).id;

    private static int Banned => MasterUtil.GetTable<Teacher>().First(teacher => teacher.isBanned == 1).id;

    /// <summary>
    /// Teachers who can still become friends, in table order. The order is the same on each call,
    /// so Ready[0] names one person throughout a test.
    /// </summary>
    private static int[] Ready => [.. MasterUtil.GetTable<Teacher>().Where(teacher => teacher.isBanned == 0 && teacher.friendNum < FriendBook.MaxFriends).Select(teacher => teacher.id)];

    [Fact]
    public async Task A_request_is_accepted_within_half_a_day_but_not_by_a_full_list()
    {
        // With HeardAt at the end of time no request arrives by itself, and the lists hold only
        // what the test does.
        var client = await Come(PlayerSeed.Returning, player => player.Friends = new() { HeardAt = DateTime.MaxValue });
        var asked = Ready[0];
        Assert.Equal(asked, Assert.Single((await client.Call(new FriendRequestuserIdPost().Path(asked))).WaitingFriends).UserProfile!.UserId);
        Assert.Equal((int)Define.Profile.FriendStatus.Requestting, (await client.Call(new ProfileuserIdGet().Path(asked))).FriendRequestStatus);

        Assert.Single((await client.Call(new FriendGet())).WaitingFriends);
        // One hour more than the half day within which a teacher answers.
        Now += TimeSpan.FromHours(13);
        // Nothing changes while the player acts; it does with the next look at the friends.
        Assert.Equal((int)Define.Profile.FriendStatus.Requestting, (await client.Call(new ProfileuserIdGet().Path(asked))).FriendRequestStatus);
        // This look at the lists settles the request: the teacher moves from the waiting ones to
        // the friends, and the profile shows it from then on.
        var lists = await client.Call(new FriendGet());
        Assert.Equal((asked, 0), (Assert.Single(lists.Friends).UserProfile!.UserId, lists.WaitingFriends.Length));
        Assert.Equal((int)Define.Profile.FriendStatus.Registerd, (await client.Call(new ProfileuserIdGet().Path(asked))).FriendRequestStatus);

        Assert.Empty((await client.Call(new FriendRemoveuserIdPost().Path(asked))).Friends);
        // Removing somebody who is no friend any more is not refused and leaves the list as it is.
        Assert.Empty((await client.Call(new FriendRemoveuserIdPost().Path(asked))).Friends);
    }

    [Fact]
    public async Task Requests_arrive_every_day_and_are_withdrawn_after_a_week()
    {
        // Hearing starts now, so on the first day there may be no request yet.
        var client = await Come(PlayerSeed.Returning, player => player.Friends = new() { HeardAt = ClubTime.At(Now) });
        var arrived = new HashSet<int>();
        for (var day = 0; day < 14; day++, Now += TimeSpan.FromDays(1))
        {
            // The home is called before the friends, as the parts of a tuple are evaluated from
            // left to right. Only the second part is used.
            var asking = (await client.Call(new MypageGet()), (await client.Call(new FriendGet())).ApplyingFriends).ApplyingFriends;
            // From the second day on at least one request must wait, and there are never more than
            // the list may hold.
            Assert.InRange(asking.Length, day == 0 ? 0 : 1, FriendBook.MaxReceived);
            Assert.Equal(asking.Length > 0, (await client.Call(new HeaderGet())).HeaderData!.UserStatus!.ShowFriendBadge);
            // Gathered over all days, because requests that are withdrawn vanish from the later
            // lists.
            arrived.UnionWith(asking.Select(person => person.UserProfile!.UserId));
        }
        Assert.True(arrived.Count > 3);
        // The clock stands one day past the last look at the lists. A request may have been up to
        // seven days old then, so up to eight days are allowed now.
        Assert.All(Stored().Friends.Received, request => Assert.True(request.At > ClubTime.At(Now).AddDays(-8)));

        var (accepted, refused) = (Stored().Friends.Received[0].Id, Stored().Friends.Received[^1].Id);
        var lists = await client.Call(new FriendAcceptuserIdPost().Path(accepted));
        Assert.Contains(lists.Friends, friend => friend.UserProfile!.UserId == accepted);
        Assert.DoesNotContain(lists.ApplyingFriends, friend => friend.UserProfile!.UserId == accepted);
        Assert.DoesNotContain((await client.Call(new FriendRejectuserIdPost().Path(refused))).ApplyingFriends, friend => friend.UserProfile!.UserId == refused);
    }

    [Fact]
    public async Task A_list_that_is_full_takes_nobody_in_and_the_others_go_on_waiting()
    {
        // The range from 10 to 9 + MaxFriends holds one friend fewer than the maximum, which
        // leaves a single free place. The ten who were asked come from before that range, so
        // nobody is in both lists.
        var client = await Come(PlayerSeed.Returning, player => player.Friends = new()
        {
            Friends = [.. Ready[10..(9 + FriendBook.MaxFriends)]],
            Sent = [.. Ready[..10].Select(id => new FriendRequest { Id = id, At = ClubTime.At(Now).AddDays(-1) })],
        });
        // All ten requests are a day old and due. One takes the last place, and the other nine
        // stay waiting instead of being dropped.
        var lists = await client.Call(new FriendGet());
        Assert.Equal((FriendBook.MaxFriends, 9), (lists.Friends.Length, lists.WaitingFriends.Length));
    }

    [Fact]
    public async Task Every_refusal_has_its_code_and_changes_nothing()
    {
        // The list of sent requests is full while there are no friends at all, so the limit met
        // below is that of the requests. The two received ones come from teachers who cannot be
        // accepted.
        var client = await Come(PlayerSeed.Returning, player => player.Friends = new()
        {
            HeardAt = DateTime.MaxValue,
            Sent = [.. Enumerable.Range(0, FriendBook.MaxSent).Select(i => new FriendRequest { Id = RankingCrowd.FirstId + i, At = ClubTime.At(Now) })],
            Received = [new() { Id = Full, At = ClubTime.At(Now) }, new() { Id = Banned, At = ClubTime.At(Now) }],
        });
        var self = Stored().Id;
        await Refused(new FriendRequestuserIdPost().Path(Ready[0]), RvbExceptionCode.FRIEND_MAX_SELF_CODE);
        // The sent list is still full here, yet the refusal names the other side: what is wrong
        // with the person asked is told before the player's own limit.
        await Refused(new FriendRequestuserIdPost().Path(Full), RvbExceptionCode.FRIEND_MAX_TARGET_CODE);
        await Refused(new FriendRequestuserIdPost().Path(Banned), RvbExceptionCode.TARGET_USER_BAN_CODE);
        await Refused(new FriendRequestuserIdPost().Path(self), RvbExceptionCode.TARGET_USER_SELF_CODE);
        await Refused(new FriendAcceptuserIdPost().Path(Full), RvbExceptionCode.FRIEND_MAX_TARGET_CODE);
        await Refused(new FriendAcceptuserIdPost().Path(Banned), RvbExceptionCode.TARGET_USER_BAN_CODE);
        // This teacher never asked, so there is no request to accept, just as if it had been
        // withdrawn.
        await Refused(new FriendAcceptuserIdPost().Path(Ready[0]), RvbExceptionCode.FRIEND_REQUEST_CANCEL_CODE);
        await Refused(new FriendSearchuserIdGet().Path(Banned), RvbExceptionCode.TARGET_USER_BAN_CODE);
        await Refused(new FriendSearchuserIdGet().Path(self), RvbExceptionCode.TARGET_USER_SELF_CODE);
        await Refused(new FriendSearchuserIdGet().Path(12), RvbExceptionCode.TARGET_USER_NOT_EXIST_CODE);
        // No friend was added, and neither the sent nor the received requests were touched by any
        // refusal.
        Assert.Equal((0, FriendBook.MaxSent, 2), (Stored().Friends.Friends.Count, Stored().Friends.Sent.Count, Stored().Friends.Received.Count));

        async Task Refused<T>(IRequest<ResponseSchema<T>> request, ulong code) => Assert.Equal(code, (await Assert.ThrowsAsync<RefusedException>(() => client.Call(request))).Error.code);
    }

    [Fact]
    public async Task Two_accounts_find_ask_and_leave_each_other()
    {
        var one = await Come(PlayerSeed.Returning);
        // Another device name on the same server gives a second account, whose lists are separate
        // from the first.
        var other = await TestClient.LogIn(_server!, "another device");
        // The search page also tells the player's own id, which the other side needs to ask.
        var (first, second) = ((await one.Call(new FriendSearchGet())).UserId, (await other.Call(new FriendSearchGet())).UserId);

        await one.Call(new FriendRequestuserIdPost().Path(second));
        Assert.Contains((await other.Call(new FriendGet())).ApplyingFriends, person => person.UserProfile!.UserId == first);
        await other.Call(new FriendAcceptuserIdPost().Path(first));
        // Between accounts both lists change with the one acceptance; no time has to pass.
        Assert.Contains((await one.Call(new FriendGet())).Friends, friend => friend.UserProfile!.UserId == second);

        // Taken back too late: it ends the friendship, on both sides.
        await one.Call(new FriendCanceluserIdPost().Path(second));
        Assert.DoesNotContain((await other.Call(new FriendGet())).Friends, friend => friend.UserProfile!.UserId == first);
    }

    [Fact]
    public async Task A_search_finds_others_each_time_but_stays_while_the_player_asks()
    {
        var client = await Come(PlayerSeed.Returning, player => player.Friends = new() { HeardAt = DateTime.MaxValue });
        int[] found = await Search();
        Assert.Equal(found.Length, found.Distinct().Count());
        await client.Call(new FriendRequestuserIdPost().Path(found[0]));
        var after = await Search();
        // The person asked drops out and the others stay. Counting the overlap allows for a new
        // face in the free place.
        Assert.Equal(found.Length - 1, after.Intersect(found).Count());

        async Task<int[]> Search() => [.. (await client.Call(new FriendSearchGet())).SearchUsers.Select(person => person.UserProfile!.UserId)];
    }

    [Fact]
    public async Task A_search_offers_only_teachers_who_can_be_asked()
    {
        // Everybody who can be asked is a friend already except the first three, so exactly these
        // are left to find. Full and banned teachers must not fill up the list.
        var client = await Come(PlayerSeed.Returning, player => player.Friends = new()
        {
            HeardAt = DateTime.MaxValue,
            Friends = [.. Ready[3..]],
        });
        var found = await client.Call(new FriendSearchGet());
        // Both sides are sorted, because the order of a search is not fixed.
        Assert.Equal(Ready[..3].Order(), found.SearchUsers.Select(person => person.UserProfile!.UserId).Order());
    }
}
