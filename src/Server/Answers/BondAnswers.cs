/*
 * Answers the calls of a student's notebook: gifts, voices, memories and potentials, with the
 * student's id taken from the route. The three lists are fetched first and then noted as seen.
 * Give does the most: it checks the gift, takes it from the player, deepens the bond and reports
 * what that opened.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Character;

namespace Clubroom.Server.Answers;

/// <summary>Gifts for a student, and what she has said and given in return.</summary>
internal sealed class BondAnswers : AnswerFamily
{
    public BondAnswers()
    {
        On(new StudentNotebookmstCharaIdBondsItemListGet(), call => new()
        {
            BondsUpItems = [.. call.Player.Items.Where(IsGift).OrderByDescending(item => GiftRules.IsFavourite(item, call.Id())).ThenBy(item => item.ItemType).ThenBy(item => item.ItemId)],
        });
        On(new StudentNotebookmstCharaIdBondsPost(), Give);
        On(new StudentNotebookmstCharaIdVoiceGet(), call =>
        {
            var voices = call.Player.VoicesOf(call.Id());
            call.Player.SeeVoices(call.Id(), voices);
            return new() { VoiceList = voices };
        });
        On(new StudentNotebookmstCharaIdMemoriesGet(), call =>
        {
            var memories = call.Player.MemoriesOf(call.Id());
            call.Player.BondWith(call.Id()).SeenMemories.AddRange(memories.Where(memory => memory.State == 1).Select(memory => memory.MstMemoryId));
            return new() { MypageCharacterId = call.Player.WhoTellsOfBirthday(call.Id()), MemoryList = memories };
        });
        On(new StudentNotebookmstCharaIdPotentialGet(), call =>
        {
            var potentials = call.Player.PotentialsOf(call.Id());
            call.Player.BondWith(call.Id()).SeenPotentials.AddRange(potentials.Where(potential => potential.IsNewGet).Select(potential => potential.MstCardId));
            return new() { PotentialList = potentials };
        });
    }

    /// <summary>
    /// Guards both the list of gifts and Give, so what is offered and what is accepted stay the
    /// same.
    /// </summary>
    private static bool IsGift(Item item) => (ItemType)item.ItemType is ItemType.CharaFamiliarity or ItemType.CharaFamiliarityBirthDay;

    private static StudentNotebookmstCharaIdBondsContents Give(Call call, StudentNotebookmstCharaIdBondsSchemaPost given)
    {
        var (player, student) = (call.Player, call.Id());
        // Turns away a missing gift, a count of zero or less, an item that is no gift and an
        // unknown student, all before anything is paid.
        if (given.BondsItem is not { ItemNum: > 0 } gift || !IsGift(gift) || Wardrobe.Students().All(known => known.id != student))
            throw new Refusal(RvbExceptionCode.ApiException, "それはおくれません");

        player.Pay((ItemType)gift.ItemType, gift.ItemId, gift.ItemNum, isReported: true);
        var isFavourite = GiftRules.IsFavourite(gift, student);
        // A birthday item that isn't the student's favourite counts as a plain Gift; Cake is only
        // for a favourite one.
        var reaction = !isFavourite ? Notebook.Gift : (ItemType)gift.ItemType is ItemType.CharaFamiliarity ? Notebook.Favourite : Notebook.Cake;
        var bond = player.BondWith(student);
        // Each reaction is kept once, however often it recurs.
        if (!bond.Gifts.Contains(reaction))
            bond.Gifts.Add(reaction);
        var prizes = player.Deepen(student, GiftRules.PointsOf(gift, student), call.Now);
        // Three gifts in one call count as three.
        player.Do(Deed.GiveToStudent, times: gift.ItemNum);
        // Reports the level reached, not a step, so it must follow Deepen.
        player.Do(Deed.RaiseBond, player.BondLevelOf(student));
        // Runs before the answer is built, so the flags below reflect what has just opened.
        player.OpenWhatIsDue(call.Now);
        return new()
        {
            BondsLevel = player.BondLevelOf(student),
            BondsNum = bond.Points,
            FaceId = (int)(isFavourite ? FaceType.Blush : FaceType.Smile),
            ReleaseBondsRewardList = prizes,
            IsNewVoiceFlag = player.HasNewVoice(student),
            IsNewStoryFlag = player.HasNewStory(student),
            IsNewMemoriesFlag = player.HasNewMemory(student),
        };
    }
}
