/*
 * Checks who answers to an id and what is told about them: the player's own account, the made-up
 * teachers and both ends of the ranking crowd. Two tests ask through a signed-in client and so
 * cover the profile and card calls. The other two work on the teachers directly, reading their
 * profiles at chosen moments or their rows in the master table.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Tests;

/// <summary>Whom players meet: accounts of the server, teachers who are made up, and the crowd of the rankings.</summary>
public sealed class PeopleTests : GameTests
{
    [Fact]
    public async Task Every_id_leads_to_the_same_person_or_to_nobody()
    {
        var client = await Come(PlayerSeed.Returning);
        var self = Stored().Id;
        var teacher = People.Cast.First().Id;
        foreach (var id in new[] { self, teacher, RankingCrowd.FirstId, RankingCrowd.LastId })
        {
            var profile = (await client.Call(new ProfileuserIdGet().Path(id))).WorkHistoryData!;
            Assert.Equal(id, profile.UserId);
            Assert.NotEmpty(profile.UserName);
            var card = await client.Call(new CardsuserIdmstCardIdGet().Path(id, profile.FavoriteCard!.MstCardId));
            // The card call must repeat the level that the profile gave for the favourite card, so
            // both answers have to describe the same person.
            Assert.Equal(profile.FavoriteCard.CurrentCardLevel, card.CardDetail!.CurrentCardLevel);
        }
        // Ids beside the known ones belong to nobody, such as the one just past the end of the
        // crowd.
        foreach (var id in new[] { self + 1, 5, RankingCrowd.LastId + 1 })
        {
            var refusal = await Assert.ThrowsAsync<RefusedException>(() => client.Call(new ProfileuserIdGet().Path(id)));
            Assert.Equal(RvbExceptionCode.TARGET_USER_NOT_EXIST_CODE, refusal.Error.code);
        }
    }

    [Theory]
    [InlineData(900_000_001, true)]
    [InlineData(900_000_009, false)]
    public async Task Titles_and_results_leave_the_server_only_if_their_owner_shows_them(int id, bool areShown)
    {
        var profile = await (await Come(PlayerSeed.Returning)).Call(new ProfileuserIdGet().Path(id));
        Assert.Equal(
            (areShown, areShown, areShown),
            (profile.PlateAchievementList.Length > 0, profile.UserResultData!.CurrentCardNum > 0, profile.UserResultData.UserResultOpenStatus == 1));
    }

    [Fact]
    public void Teachers_have_been_here_lately_and_time_only_moves_forward_for_them()
    {
        var (now, people) = (ClubTime.At(Now), People.Cast.ToArray());
        var before = people.Select(person => now.AddSeconds(-person.Profile(now).LastLogin)).ToArray();
        foreach (var later in Enumerable.Range(1, 60).Select(hours => now.AddHours(hours)))
        {
            // LastLogin is an age in seconds, so it is taken off the moment of asking: 600 at
            // 12:00 means a visit at 11:50. Over 60 hourly steps that visit may stay or move on,
            // but neither go back nor lie in the future.
            var seen = people.Select(person => later.AddSeconds(-person.Profile(later).LastLogin)).ToArray();
            Assert.All(seen.Zip(before, people), visit => Assert.InRange(visit.First, visit.Second, later));
            before = seen;
        }
    }

    [Fact]
    public void All_teachers_fit_the_game() => Assert.All(MasterUtil.GetTable<Teacher>(), teacher =>
    {
        Assert.InRange(teacher.name.Length, 1, 8);
        Assert.InRange(teacher.comment.Length, 1, 60);
        Assert.InRange(teacher.friendNum, 0, FriendBook.MaxFriends);
        Assert.InRange(teacher.place, 0, 3);
        var player = teacher.Meet().Player;
        Assert.Equal(teacher.cardLevel, player.FavoriteCard!.Level);
        Assert.InRange(teacher.overLimit, 0, player.FavoriteCard!.Mst.maxOverLimit);
        // Who wears what everybody can earn has earned it, too.
        var earned = (teacher with { titles = "73:2" }).Meet().Career(new(), ClubTime.At(Now)).Titles.Owned.Select(owned => owned.Title).ToArray();
        Assert.Contains(Title.First, earned);
        Assert.All(player.Titles.Worn.Where(title => title is { Kind: ItemType.DefaultAchieve, Mst.gettingFrom: 1, Id: not (14 or 15) }), title => Assert.Contains(title, earned));
        // ListWorn must name at least as many different titles as Worn holds and at most two, so a
        // repeated title does not count twice.
        Assert.InRange(player.Titles.ListWorn().Distinct().Count(), player.Titles.Worn.Count, 2);
    });
}
