/*
 * Follows draws through the calls of a client, from the button that is pressed to the cards,
 * points and history that are stored, and checks the chances on GachaRules directly. A draw is
 * stored before it is shown, so tests log in again with ComeAgain and expect the same cards. The
 * first draw of a new player is different: it can be repeated freely, and its cards are given only
 * when it is put into storage. Asking the home whether a draw is left changes the answer, so the
 * order of such calls matters.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using MasterModel;
using static Define.Gacha;

namespace Clubroom.Server.Tests;

/// <summary>Draws from their price to the home that shows what was cut off.</summary>
public sealed class GachaTests : GameTests
{
    /// <summary>
    /// Everlasting is the id of a gacha, while the others are ids of buttons. The two kinds of
    /// number are not interchangeable in a call.
    /// </summary>
    private const int Everlasting = 1, Free = 11, One = 12, Ten = 13, TicketOne = 31, OnlyStars = 34;

    [Fact]
    public async Task A_draw_is_paid_for_and_given_once_and_stays_open_until_it_was_seen()
    {
        var client = await Come(PlayerSeed.Returning, player => player.FreeNotes = 1000);
        var drawn = (await client.Call(new GachaExecPost().Body(new() { ButtonId = Ten }))).GachaResults;
        Assert.Equal(10, drawn.Length);
        // The last of ten cards has a rarity of at least 3, whatever the others are.
        Assert.True(MasterUtil.Get<MstCards>(drawn[^1].CardDetail!.MstCardId).rarity >= 3);

        // A new login between the draw and its result shows that the draw is kept by the server
        // and not by the session.
        client = await ComeAgain();
        var result = await client.Call(new GachaResultPost().Body(new() { ButtonId = Ten }));
        Assert.Equal(Ids(drawn), Ids(result.GachaResults));
        // Ten cards bring ten points, and the draw costs 500 of the 1000 notes. Looking at the
        // result must not charge or give a second time.
        Assert.Equal((10, true), (result.UpperLimitData!.CurrentPoint, result.CanPlay));
        Assert.Equal(500, (await client.Call(new NotesInfoGet())).FreeVirtualMoneyNum);
        var cards = (await client.Call(new DeckGet())).Cards.Select(card => card.MstCardId).ToHashSet();
        Assert.All(Ids(drawn), id => Assert.Contains(id, cards));

        Assert.True(await IsDrawLeft());
        // The first home has told of the open draw, so the second one is silent.
        Assert.False(await IsDrawLeft());
        // The history begins with the newest card, hence the reversed order.
        Assert.Equal(Ids(drawn).Reverse(), (await client.Call(new GachaHistoryGet())).GachaHistories.Select(card => card.CardId));

        await client.Call(new GachaExecPost().Body(new() { ButtonId = One }));
        // A draw that was finished properly is not brought up by the home at all.
        await client.Call(new GachaFinishPost());
        Assert.False(await IsDrawLeft());

        async Task<bool> IsDrawLeft() => (await client.Call(new MypageGet())).MypageDatas!.IsExistGachaRecovery;
    }

    [Fact]
    public async Task Buttons_keep_to_their_limits_their_prices_and_their_calls()
    {
        var client = await Come(PlayerSeed.Returning, player => player.FreeNotes = 40);
        await client.Call(new GachaFreeExecPost().Body(new() { ButtonId = Free }));
        Assert.Equal((int)GachaButtonState.DayExecEnd, await StateOf(Free));
        // The free button works once a day. A second press fails on its condition, while a button
        // that belongs to another call is treated as expired.
        await Refused(RvbExceptionCode.GACHA_CONDITION_ERROR, new GachaFreeExecPost().Body(new() { ButtonId = Free }));
        await Refused(RvbExceptionCode.GACHA_EXPIRED_CODE, new GachaFreeExecPost().Body(new() { ButtonId = Ten }));
        await Refused(RvbExceptionCode.GACHA_EXPIRED_CODE, new GachaExecPost().Body(new() { ButtonId = GachaCounter.TutorialButton }));
        Assert.Single((await client.Call(new GachaTicketExecPost().Body(new() { ButtonId = TicketOne }))).GachaResults);

        async Task<int> StateOf(int button) => (await client.Call(new GachaGet())).GachaDatas.First(gacha => gacha.Id == Everlasting).GachaButtonArray.First(b => b.Id == button).DayResetState;

        async Task Refused<T>(ulong code, IRequest<ResponseSchema<T>> request) where T : class =>
            Assert.Equal(code, (await Assert.ThrowsAsync<RefusedException>(() => client.Call(request))).Error.code);
    }

    [Fact]
    public async Task The_first_draw_can_be_repeated_until_it_is_kept_and_is_kept_once()
    {
        var client = await Come(PlayerSeed.New);
        Assert.Equal([GachaCounter.TutorialButton], Assert.Single((await client.Call(new GachaGet())).GachaDatas).GachaButtonArray.Select(button => button.Id));
        // Rarities and copies before the draw, to prove that drawing alone changes no card.
        var before = Stored().Cards.Select(card => (card.MstCardId, card.OverLimit)).ToArray();
        await client.Call(new TutorialGachaPlayPost());
        // The second draw replaces the first, and only this one may be shown, stored and written
        // to the history.
        var drawn = (await client.Call(new TutorialGachaPlayPost())).GachaResults;

        client = await ComeAgain();
        var result = await client.Call(new TutorialGachaResultGet());
        Assert.Equal((Everlasting, GachaCounter.TutorialButton), (result.MstGachaId, result.MstGachaDetailId));
        Assert.Equal(Steps(drawn), Steps(result.GachaResults));
        Assert.Equal(before, Stored().Cards.Select(card => (card.MstCardId, card.OverLimit)));

        await client.Call(new TutorialGachaResultStoragePost());
        var player = Stored();
        // The rarities drawn for each character. A lookup gives an empty sequence for a character
        // who was not drawn, where a dictionary would throw.
        var best = drawn.Select(card => MasterUtil.Get<MstCards>(card.CardDetail!.MstCardId)).ToLookup(card => card.mstCharacterId, card => card.rarity);
        Assert.Equal([1, 2, 3, 4, 5], player.Formations.Practice[0].CardIds.Select(card => MasterUtil.Get<MstCards>(card).mstCharacterId));
        // The first team gets the best card of each of the five characters. Drawn rarities of 2
        // and 3 ask for 3; for nobody drawn the appended 1 remains, which also keeps Max from
        // failing on an empty sequence.
        Assert.All(player.Formations.Practice[0].CardIds.Select(MasterUtil.Get<MstCards>), card => Assert.Equal(best[card.mstCharacterId].Append(1).Max(), card.rarity));
        // An OverLimitNum of 0 marks a card that is new to the player. Further copies raise the
        // number instead of adding a card.
        Assert.Equal(before.Length + drawn.Count(card => card.OverLimitNum == 0), player.Cards.Count);
        // A new card drawn twice is reported with 0 and then 1, so the stored card must stand at
        // the highest of its steps.
        Assert.All(drawn.GroupBy(card => card.CardDetail!.MstCardId), copies => Assert.Equal(copies.Max(card => card.OverLimitNum), player.Cards.Single(card => card.MstCardId == copies.Key).OverLimit));

        // Once the draw is stored, playing again returns the same cards, and storing again gives
        // nothing.
        Assert.Equal(Steps(drawn), Steps((await client.Call(new TutorialGachaPlayPost())).GachaResults));
        await client.Call(new TutorialGachaResultStoragePost());
        Assert.Equal(player.Cards.Select(card => (card.MstCardId, card.OverLimit)), Stored().Cards.Select(card => (card.MstCardId, card.OverLimit)));
        // Ten entries show that neither the discarded draw nor the repeated storing was recorded.
        Assert.Equal(10, Stored().Gacha.History.Count);

        static (int, int)[] Steps(GachaResultData[] results) => Array.ConvertAll(results, result => (result.CardDetail!.MstCardId, result.OverLimitNum));
    }

    /// <summary>
    /// Looks from the table of featured cards to that of the point limits. A gacha that features a
    /// card but has no limit entry fails here.
    /// </summary>
    [Fact]
    public void All_gachas_about_certain_cards_bring_points_towards_them() =>
        Assert.All(MasterUtil.GetTable<MstGachaCardDetails>().Select(card => card.mstGachaId).Distinct(), id => Assert.NotNull(MasterUtil.Find<MstGachaUpperLimitTypes>(id)));

    [Fact]
    public async Task Points_buy_each_card_once()
    {
        // One card costs 200 points: 450 become 250, while the total ever gained stays at 450.
        var client = await Come(PlayerSeed.Returning, player => GachaCounter.AddPoints(player, Everlasting, 450));
        var target = (await client.Call(new GachaGet())).GachaDatas.First(gacha => gacha.Id == Everlasting).UpperLimitData!.TargetCards[0].CardDetail!.MstCardId;
        var wish = new GachaUpperlimitExecSchemaPost { MstGachaId = Everlasting, MstCardId = target };
        var got = await client.Call(new GachaUpperlimitExecPost().Body(wish));
        Assert.Equal((target, 250, 450), (got.GachaResults[0].CardDetail!.MstCardId, got.UpperLimitData!.CurrentPoint, got.UpperLimitData.TotalGetPoint));
        // The 250 points left would pay for another card, so this refusal comes from the card
        // having been bought already.
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new GachaUpperlimitExecPost().Body(wish)));
    }

    [Fact]
    public async Task Every_gacha_tells_how_it_works_and_by_which_chances_cards_come()
    {
        var client = await Come(PlayerSeed.Returning);
        // A plain client without a login, as both pages must be readable without a session.
        using var reader = new HttpClient { BaseAddress = new(_server!.Address) };
        foreach (var gacha in (await client.Call(new GachaGet())).GachaDatas)
        {
            Assert.Contains("ひきかた", await reader.GetStringAsync(gacha.GachaIntroductionUrl, TestContext.Current.CancellationToken));
            Assert.Contains("SSR", await reader.GetStringAsync(gacha.GachaPercentageUrl, TestContext.Current.CancellationToken));
        }
    }

    [Fact]
    public async Task A_million_draws_come_out_as_the_chances_say()
    {
        await Come(PlayerSeed.Returning);
        // Each button is paired with whether the last card of a draw is meant, since that one has
        // chances of its own.
        foreach (var (button, isLast) in new[] { (One, false), (Ten, true), (21, false), (OnlyStars, true) })
        {
            // The button's number is the seed, so every run draws the same cards.
            var (chances, random, counts) = (GachaRules.ChancesOf(MasterUtil.Get<MstGachaDetails>(button), isLast), new Random(button), new Dictionary<int, int>());
            // The shares must add up to 1, to nine decimal places.
            Assert.Equal(1, chances.Sum(chance => chance.Share), 9);
            // A quarter of a million for each of the four cases.
            const int draws = 1_000_000 / 4;
            for (var i = 0; i < draws; i++)
            {
                var id = GachaRules.Draw(chances, random).Card.id;
                counts[id] = counts.GetValueOrDefault(id) + 1;
            }
            // Five times the spread that chance leaves: one test in a million fails by itself.
            Assert.All(chances, chance => Assert.InRange(counts.GetValueOrDefault(chance.Card.id) - draws * chance.Share, -5 * Math.Sqrt(draws * chance.Share), 5 * Math.Sqrt(draws * chance.Share)));
        }
    }

    /// <summary>
    /// Keeps the order of the draw and its repeated cards, so comparing two results compares both.
    /// </summary>
    private static int[] Ids(GachaResultData[] results) => Array.ConvertAll(results, result => result.CardDetail!.MstCardId);
}
