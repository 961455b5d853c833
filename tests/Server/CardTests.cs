/*
 * Follows cards through levels, steps beyond the limit, skill records and exchanges, by calling
 * the server and comparing its answers. Refused calls are mixed in before the accepted ones, so
 * the later results also show that a refusal took nothing. The seed decides what a player can
 * afford: Plenty is for growth, Poor for refusals and for counting single gifts.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Card;

namespace Clubroom.Server.Tests;

/// <summary>Cards that grow, and what it takes.</summary>
public sealed class CardTests : GameTests
{
    [Fact]
    public async Task What_the_game_forecasts_is_what_a_card_becomes()
    {
        // Enough of everything that no card in the loop fails for lack of items.
        var client = await Come(PlayerSeed.Plenty, player => player.Items.ForEach(item => item.ItemNum = 9_000_000));
        // The fixed seed draws the same amounts in each run, so a failure can be repeated.
        var (random, list) = (new Random(3), await client.Call(new CardsListGet()));
        foreach (var card in list.Cards.Where(card => card.CurrentCardLevel < card.MaxCardLevel))
        {
            var used = Array.ConvertAll(list.LevelItems, item => Item.Create(item.ItemId, item.ItemType, random.Next(25)));
            // Next(25) gives 0 to 24 and could give 0 for every item. One more of the first makes
            // sure that something is used, as a call with nothing is refused.
            used[0].ItemNum++;
            // The forecast starts from the card as it was listed, before the call, and gets the
            // experience of all used items as one sum. The server has to reach the same level,
            // rest and parameters.
            var forecast = CardGrowth.Forecast(card, used.Sum(item => item.ItemNum * MasterUtil.Get<MstItemCardExps>(item.ItemId).exp));
            var risen = (await client.Call(new CardsEnhancemstCardIdLevelPost().Path(card.MstCardId).Body(new() { LevelItems = used }))).Card!;
            Assert.Equal(
                (forecast.CurrentExp, forecast.CurrentCardLevel, forecast.RhythmParam, forecast.MelodyParam, forecast.HarmonyParam),
                (risen.CurrentExp, risen.CurrentCardLevel, risen.RhythmParam, risen.MelodyParam, risen.HarmonyParam));
        }
    }

    [Fact]
    public async Task What_a_player_lacks_or_makes_up_changes_nothing()
    {
        var client = await Come(PlayerSeed.Poor);
        var before = await client.Call(new CardsListGet());
        var card = before.Cards.Single().MstCardId;
        // Covers nothing, a negative amount, and amounts this player doesn't have. int.MaxValue
        // would overflow an int once multiplied by any exp above 1.
        foreach (var num in new[] { 0, -5, 1, 50, int.MaxValue })
            await Assert.ThrowsAsync<RefusedException>(() => client.Call(new CardsEnhancemstCardIdLevelPost().Path(card).Body(new() { LevelItems = [Item.Create(1, (int)ItemType.CardBuildUp, num)] })));
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new CardsEnhancemstCardIdOverLimitPost().Path(card).Body(new())));
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new CardsmstCardIdChangeSettingPost().Path(card).Body(new() { SettingIllustType = (int)SettingType.AfterOverLimit })));

        var after = await client.Call(new CardsListGet());
        // Comparing the whole answer as text catches a change in any field of it, not just in the
        // card.
        Assert.Equal(ApiJson.Write(before), ApiJson.Write(after));
    }

    [Fact]
    public async Task The_first_step_beyond_the_limit_shows_the_new_picture_and_opens_its_line()
    {
        var client = await Come(PlayerSeed.Plenty);
        // Needs a card that has taken no step yet but has room for one.
        var card = (await client.Call(new CardsListGet())).Cards.First(card => card.OverLimit == 0 && MasterUtil.Get<MstCards>(card.MstCardId).maxOverLimit > 0);
        var risen = (await client.Call(new CardsEnhancemstCardIdOverLimitPost().Path(card.MstCardId).Body(new() { OverLimitSkipFlag = true }))).Card!;
        // One step adds ten levels to the maximum, and switches picture and costume without a
        // separate call.
        Assert.Equal((1, card.MaxCardLevel + 10, 1, 1), (risen.OverLimit, risen.MaxCardLevel, risen.SettingIllustType, risen.SettingCostumeType));

        var lines = (await client.Call(new CardsuserIdmstCardIdGet().Path(0, card.MstCardId))).CardDetailSerifs;
        // Exactly the first of these lines is open; the later ones wait for further steps.
        Assert.Equal([1], lines.Where(line => line is { SerifType: (int)SerifType.OverLimit, IsOpen: true }).Select(line => line.SerifOrder));
        Assert.True((await client.Call(new CardsListGet())).OverLimitSkipFlag);
    }

    [Fact]
    public async Task A_full_record_opens_the_next_one()
    {
        // A round number of notes makes the price easy to check below.
        var client = await Come(PlayerSeed.Plenty, player => player.FreeNotes = 100);
        var list = await client.Call(new CardsListGet());
        // Looks for a card one step short of the end of its record, with the level that the last
        // step asks for, so that a single call can fill it.
        var (card, notes) = list.Cards.Select(card => (card, Notes: CardRecord.NotesOf(MasterUtil.Get<MstCards>(card.MstCardId), isExtra: false)))
            .First(c => c.card.SkillStep == c.Notes[^1].Step - 1 && c.card.CurrentCardLevel >= c.Notes[^1].NeedCardLevel);
        var (record, extra) = (new CardsEnhancemstCardIdSkillPost().Path(card.MstCardId), new CardsEnhancemstCardIdSkillExPost().Path(card.MstCardId));

        // Refused while the record isn't full, though the same request is accepted further down.
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(extra.Body(new() { StepTo = 1 })));
        // One step past the end is refused, and so is a step to where the card stands already.
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(record.Body(new() { StepTo = notes[^1].Step + 1 })));
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(record.Body(new() { StepTo = card.SkillStep })));

        var full = await client.Call(record.Body(new() { StepTo = notes[^1].Step, UseNotes = true, SkillSkipFlag = true }));
        // With UseNotes the notes pay in place of the items, so the items stay the same and 100
        // drops by the price of the last step.
        Assert.Equal(ApiJson.Write(list.SkillElementItems), ApiJson.Write(full.SkillElementItems));
        Assert.Equal(100 - notes[^1].NeedNotesNum, (await client.Call(new NotesInfoGet())).FreeVirtualMoneyNum);

        var further = (await client.Call(extra.Body(new() { StepTo = 1 }))).Card!;
        Assert.Equal((notes[^1].Step, 1), (further.SkillStep, further.SkillStepEx));
        Assert.True(further.RhythmCardAllPotential + further.MelodyCardAllPotential + further.HarmonyCardAllPotential
            > full.Card!.RhythmCardAllPotential + full.Card.MelodyCardAllPotential + full.Card.HarmonyCardAllPotential);
    }

    [Fact]
    public async Task A_present_can_be_chosen_once_and_a_ticket_spent_once()
    {
        // The only ticket this player is given, so a second exchange has to fail.
        var client = await Come(PlayerSeed.Poor, player => player.Give(Item.Create(1, (int)ItemType.CardExchangeTicket, 1), Now.DateTime));
        var chosen = (await client.Call(new CampaignSsrGet())).Cards[^1].MstCardId;
        var present = new CampaignSsrReceivePost().Body(new() { SsrCampaignType = 1, MstCardId = chosen });
        Assert.Equal(chosen, (await client.Call(present)).CardDetail!.MstCardId);
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(present));
        // Another campaign type is no way to get the card once more.
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new CampaignSsrReceivePost().Body(new() { SsrCampaignType = 2, MstCardId = chosen })));

        var ticket = (await client.Call(new MypageGet())).MypageDatas!.CardExchangeTicketId;
        var exchange = new CardExchangeTicketmstExchangeTicketIdReceivePost().Path(ticket);
        // This card can't be had for the ticket. The ticket must survive the refusal, or the next
        // call would fail.
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(exchange.Body(new() { MstCardId = 101 })));
        var second = await client.Call(exchange.Body(new() { MstCardId = chosen }));
        // The card is owned since the present above, so the second copy counts as a step beyond
        // the limit: OverLimit 1, and no tickets left.
        Assert.Equal((1, 0), (second.CardDetail!.OverLimit, second.RestTicketNum));
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(exchange.Body(new() { MstCardId = chosen })));
        // Zero tells the game that there is no ticket to spend.
        Assert.Equal(0, (await client.Call(new MypageGet())).MypageDatas!.CardExchangeTicketId);
    }
}
