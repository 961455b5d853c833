using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>An event's keepsakes, which the player gives to its students.</summary>
internal sealed class EventGiftAnswers : AnswerFamily
{
    private const ItemType Keepsake = ItemType.EventSpecialItem;

    public EventGiftAnswers()
    {
        On(new RaidEventCharacterGiftTopGet(), call => new() { CharacterGiftContents = Describe(call, Running(call)) });
        On(new RaidEventCharacterGiftmstCharaIdGiftPost(), Give);
    }

    private static MstItemEventValentineChocolates Running(Call call) => EventGifts.Running(call.Now) ?? throw EventCalendar.Over();

    private static RaidEventCharacterGiftmstCharaIdGiftContents Give(Call call, RaidEventCharacterGiftmstCharaIdGiftSchemaPost given)
    {
        var (keepsake, student) = (Running(call), call.Id());
        if (given.EventGiftItem is not { ItemType: (int)Keepsake, ItemNum: > 0 } gift || gift.ItemId != keepsake.id || !EventGifts.StudentsOf(keepsake.eventId).Contains(student))
            throw new Refusal(RvbExceptionCode.ApiException, "それはおくれません");

        call.Player.Pay(Keepsake, gift.ItemId, gift.ItemNum);
        var isDirection = call.Player.GiveKeepsakes(EventCalendar.OpenAt(call.Now)!, student, gift.ItemNum);
        return new() { IsDirection = isDirection, CharacterGiftContents = Describe(call, keepsake) };
    }

    private static RaidEventCharacterGiftContent Describe(Call call, MstItemEventValentineChocolates keepsake)
    {
        var gifts = call.Player.RoundOf(EventCalendar.OpenAt(call.Now)!).Gifts;
        return new()
        {
            CharacterGiftItem = Item.Create(keepsake.id, (int)Keepsake, call.Player.Count(Keepsake, keepsake.id)),
            CharacterGiftList = [.. EventGifts.StudentsOf(keepsake.eventId).Select(student => new RaidEventCharacterGiftData
            {
                CharacterId = student,
                CostumeId = call.Player.CostumeOf(student),
                GiftCount = gifts.GetValueOrDefault(student),
                NeedGiftNum = EventGifts.NextGoal(gifts.GetValueOrDefault(student)),
            })],
        };
    }
}
