/*
 * Lists the player's items and exchanges event card keys for the keys of the card's student. Both
 * answers are made by List, so the reply to an exchange shows the stock as it stands afterwards.
 * Exchange throws a Refusal for a wrong item type or too large a count, but turns a full stock
 * into a flag in a normal answer.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>What the player owns, and the exchange of an event card's record keys.</summary>
internal sealed class ItemAnswers : AnswerFamily
{
    private const int MostExchanged = 99;

    public ItemAnswers()
    {
        On(new ItemListGet(), call => new() { Items = List(call.Player) });
        On(new ItemListExchangePost(), Exchange);
    }

    private static ItemListItem[] List(Player player)
    {
        // Items whose type has no row in MstItemLists stay with the player but are left out of the
        // answer.
        var listed = MasterUtil.GetTable<MstItemLists>().Select(kind => kind.itemType).ToHashSet();
        return [.. player.Items.Where(item => listed.Contains(item.ItemType))
            .Select(item => new ItemListItem { Item = Item.Create(item.ItemId, item.ItemType, item.ItemNum), LimitedTime = ApiJson.Date(item.Until) })];
    }

    /// <summary>One for one: keys that fit a single card become those of her student. What doesn't fit stays as it was.</summary>
    private static ItemListExchangeContents Exchange(Call call, ItemListExchangeSchemaPost wish)
    {
        if ((ItemType)wish.ItemType is not ItemType.EventSkillCharacter || wish.ExchangeNum > MostExchanged)
            throw new Refusal(RvbExceptionCode.ApiException, "交換できません");
        var student = Call.Row<MstItemCardSkillEventCards>(wish.ItemId).mstCharacterId;
        var isOver = false;
        try
        {
            // Both sides are written for a single exchange and the count goes in separately:
            // ExchangeNum 5 asks for five of the student's keys against five of the card's.
            // Refusals other than the one for a full stock pass through the filter below and
            // refuse the request.
            call.Player.Exchange([Item.Create(wish.ItemId, wish.ItemType, 1)], [Item.Create(student, (int)ItemType.SkillCharacter, 1)], call.Now, wish.ExchangeNum);
        }
        catch (Refusal refusal) when (refusal.Error.code == RvbExceptionCode.OVER_LIMITED_ITEM_USED_CODE)
        {
            isOver = true;
        }
        return new() { Items = List(call.Player), IsPossessionOver = isOver };
    }
}
