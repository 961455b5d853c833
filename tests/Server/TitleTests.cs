/*
 * Checks how titles are earned, listed, marked as new and worn. The earning tests work on a bare
 * Player in memory: they change its state through an entry of Ways, call EarnTitles and look at
 * what Titles holds. The tests for wearing and marking go through a client instead and compare
 * with the stored player. Ways has two uses, as the cases of the first test and as the list
 * against which the second one holds the titles of the master data.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Stage;

namespace Clubroom.Server.Tests;

/// <summary>Titles are earned by what players do, come once, and are worn in two places.</summary>
public sealed class TitleTests : GameTests
{
    /// <summary>
    /// The third number is the owner, here student 1, and is left out for titles that belong to
    /// nobody in particular. Titles are compared by value, so a new one with the same kind, id and
    /// owner counts as equal.
    /// </summary>
    private static readonly Title Regular = new(ItemType.DefaultAchieve, 2), Host = new(ItemType.DefaultAchieve, 3), Friend = new(ItemType.CharaAchieve, 1, 1);

    /// <summary>What brings each title, besides those of events, boards and bonds.</summary>
    private static readonly Dictionary<string, Action<Player>> Ways = new()
    {
        ["73:2"] = player => player.LoginBonuses.Days = 7,
        ["73:3"] = player => player.LoginBonuses.Days = 100,
        ["73:4"] = player => player.Do(Deed.FinishPractice),
        ["73:5"] = player => player.Deeds[Deed.FinishPractice] = 100,
        ["73:6"] = player => player.Deeds[Deed.FinishPractice] = 500,
        ["73:7"] = player => player.Do(Deed.PlayConcert),
        ["73:8"] = player => player.Deeds[Deed.PlayConcert] = 100,
        ["73:9"] = player => player.Stages.Concerts[1] = new() { BestRank = ConcertRank.B },
        ["73:10"] = player => player.Stages.Concerts[2] = new() { BestRank = ConcertRank.S },
        ["73:11"] = player => player.Stages.Concerts[3] = new() { BestRank = ConcertRank.A },
        ["73:12"] = player => AddCards(player, MasterUtil.GetTable<MstCards>().Where(card => card.rarity == 4).Take(10)),
        ["73:13"] = player => AddCards(player, MasterUtil.GetTable<MstCards>().Take(50)),
        ["73:16"] = player => { foreach (var student in Wardrobe.Students()) player.Deepen(student.id, Bonds.Thresholds(student.id)[4], default); },
        ["73:17"] = player => player.Friends.Friends = [.. Enumerable.Range(1, 10)],
        ["83:1:104"] = player => Grow(player, card => card.Exp = CardGrowth.ExpAt(card.MaxLevel, card.Mst.rarity)),
        ["83:2:104"] = player => Grow(player, _ => { }),
        ["83:3:104"] = player => Grow(player, card => (card.SkillStep, card.SkillStepEx) = (CardRecord.NotesOf(card.Mst, false)[^1].Step, CardRecord.NotesOf(card.Mst, true)[^1].Step)),
    };

    /// <summary>
    /// Hands the keys to the theory, so that each title is a case of its own and a failure names
    /// it. The keys are in the form that Title.Read takes: kind, id and, for titles of a card, the
    /// owner.
    /// </summary>
    public static TheoryData<string> Names => [.. Ways.Keys];

    [Theory, MemberData(nameof(Names))]
    public void A_title_comes_once_when_its_condition_is_met(string name)
    {
        // Title.Read turns a key into the title to look for: "83:1:104" has id 1 and owner 104,
        // which is the card that Grow adds.
        var (title, now) = (Title.Read(name), ClubTime.At(Now));
        var player = new Player { LastLoginAt = now };
        // A first round before the condition is met proves that the title comes from the way below
        // and not from the bare player.
        player.EarnTitles(now);
        Assert.DoesNotContain(player.Titles.Owned, owned => owned.Title == title);

        Ways[name](player);
        // The second call, a day later, meets the same condition again. Single fails if that adds
        // the title twice, and Since shows if it overwrites the first date.
        player.EarnTitles(now);
        player.EarnTitles(now.AddDays(1));

        Assert.Equal(now, player.Titles.Owned.Single(owned => owned.Title == title).Since);
        Assert.Contains((title.IsPinBadge ? player.Titles.ListAll(now).PinBadges : player.Titles.ListAll(now).Plates), its => its.IsHaving && its.IsNew && (its.ItemType, its.ItemId, its.OptionId) == ((int)title.Kind, title.Id, title.Owner));
    }

    [Fact]
    public void Every_title_has_its_way_and_a_name_of_its_own()
    {
        // Takes the titles that can be had at this time. No two of them may share a displayed
        // name.
        var all = TitleGoals.Titles(ClubTime.At(Now)).ToArray();
        Assert.Equal(all.Length, all.Select(title => title.Describe().ItemName).Distinct().Count());
        // Owners are set to 0 because Ways tries card titles with card 104 alone, while the master
        // data has them for many cards. Without this, the title of any other card would seem to
        // have no way.
        var ways = Ways.Keys.Select(name => Title.Read(name) with { Owner = 0 }).ToHashSet();
        // Boards and events bring their own.
        Assert.Equal([14, 15], all.Where(title => title.Kind is ItemType.DefaultAchieve && title.Mst.gettingFrom == 1 && title != Title.First && !ways.Contains(title)).Select(title => title.Id));
        Assert.All(all.Where(title => title.Kind is ItemType.CardAchieve), title => Assert.Contains(title with { Owner = 0 }, ways));
        // Not each card has each title: number 2 does not exist for card 101.
        Assert.DoesNotContain(new Title(ItemType.CardAchieve, 2, 101), all);
    }

    [Fact]
    public void Bonds_bring_three_titles_each()
    {
        var player = new Player();
        // Goes straight to the last threshold in one step, so the titles of the thresholds passed
        // on the way must come too. EarnTitles is not called here: Deepen itself brings them, and
        // as titles, not as items in the bag.
        player.Deepen(3, Bonds.Thresholds(3)[^1], ClubTime.At(Now));
        Assert.Equal([1, 2, 3], player.Titles.Owned.Select(owned => owned.Title).Where(title => title.Owner == 3).Select(title => title.Id));
        Assert.DoesNotContain(player.Items, item => (ItemType)item.ItemType is ItemType.CharaAchieve);
    }

    [Fact]
    public async Task Two_places_hold_two_different_titles_and_the_first_is_never_empty()
    {
        // Host is owned but not worn at first, so it can be put on below.
        var client = await Come(PlayerSeed.Returning, player => player.Titles.Add(Host, default));
        Assert.Equal([Regular, Friend], Stored().Titles.Worn);

        // Friend is already worn in the second place. Putting it in the first makes the two change
        // places, so that it is not worn twice.
        await Wear(Friend, 0);
        Assert.Equal([Friend, Regular], Stored().Titles.Worn);
        await Wear(Host, 1);
        Assert.Equal([Friend, Host], Stored().Titles.Worn);
        // Taking off the second title shortens the list to one entry and leaves no gap in it.
        await Wear(null, 1);
        Assert.Equal([Friend], Stored().Titles.Worn);

        // Refused in turn: emptying the first place, moving the sole worn title out of it, the
        // places 2 and -1 beyond the two there are, a title the setup did not give, and a card,
        // which is no title.
        foreach (var (title, place) in new (Title?, int)[] { (null, 0), (Friend, 1), (Host, 2), (Host, -1), (new(ItemType.DefaultAchieve, 6), 1), (new(ItemType.Card, 104), 0) })
            await Assert.ThrowsAsync<RefusedException>(() => Wear(title, place));
        Assert.Equal([Friend], Stored().Titles.Worn);

        // No title is sent as an empty info, whose kind and id are 0.
        Task Wear(Title? title, int place) => client.Call(new ProfileChangeAchievementPost().Body(new()
        {
            ChangeIndex = place,
            AchievementInfo = title is null ? new() : new() { ItemType = (int)title.Kind, ItemId = title.Id, OptionId = title.Owner },
        }));
    }

    [Fact]
    public async Task New_titles_are_marked_until_their_list_was_seen()
    {
        var client = await Come(PlayerSeed.Returning);
        // The tabs are read one after the other by the same player, so the marks go one by one:
        // after tab 2 the plates are still new, after tab 1 nothing is. The badge in the header
        // stands as long as either mark does.
        foreach (var (tab, plates, badges) in new[] { (2, true, false), (1, false, false) })
        {
            await client.Call(new ProfileReadAchievementTabPost().Body(new() { ShowAchieveType = tab }));
            var profile = await client.Call(new ProfileuserIdGet().Path(0));
            Assert.Equal((plates, badges), (profile.IsShowPlateBadge, profile.IsShowPinbadgeBadge));
            Assert.Equal(plates || badges, profile.HeaderData!.UserStatus!.ShowProfileBadge);
        }
    }

    private static void AddCards(Player player, IEnumerable<MstCards> cards) => player.Cards.AddRange(cards.Select(card => new OwnedCard { MstCardId = card.id }));

    /// <summary>
    /// Makes card 104 with four limits broken, changes it and then adds it. The way of "83:2:104"
    /// changes nothing, since the four limits alone bring that title.
    /// </summary>
    private static void Grow(Player player, Action<OwnedCard> grow)
    {
        var card = CardCase.Make(104, overLimit: 4);
        grow(card);
        player.Cards.Add(card);
    }
}
