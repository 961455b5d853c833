/*
 * Lists the items that can restore stamina or SP, and restores either gauge in exchange for items
 * or notes. The item calls meet in UseItems and the notes call goes to UseNotes; both pass their
 * payment as a callback to Restore, where the gauge is changed. Restore works out the room before
 * it runs that callback, so a call that gains nothing costs nothing. The answers are then built
 * from the gain and from what the player has left.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using Define;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>Restores stamina and SP with items or notes, also beyond the full measure.</summary>
internal sealed class RecoveryAnswers : AnswerFamily
{
    /// <summary>What restores SP where a call names no item.</summary>
    private const int PlainSpItem = 1;

    public RecoveryAnswers()
    {
        On(new RecoverypopupPost(), (call, choice) => new() { RecoveryItemList = List(call, choice.IsRecoveryStamina) });
        On(new RecoverypopupItemRecoveryPost(), UseItems);
        On(new RecoverypopupNotesRecoveryPost(), UseNotes);
        On(new RecoverypopupStaminaRecoveryPost(), (call, use) =>
        {
            // Stamina items take the general path with the type fixed, so the same limits and
            // expiry checks hold; only the field names of the answer differ.
            var done = UseItems(call, new() { UseItemType = (int)ItemType.StaminaRecovery, UseItemId = use.UseItemId, UseNum = use.UseNum });
            return new() { UsedNum = done.UsedNum, RecoveryNum = done.RecoveryNum, RecoveryAfterStamina = done.RecoveryAfterNum, PossessionNum = done.PossessionNum, IsUseAllItem = done.IsUseAllItem };
        });
        // Nothing is restored here, so RecoveryAfterSP is simply the SP at the moment of the call.
        On(new RecoverypopupSPRecoveryGet(), call => new()
        {
            PossessionNum = call.Player.Count(ItemType.SPRecovery, PlainSpItem),
            RecoveryAfterSP = call.Player.Sp.At(call.Now, PlayerRank.Sp),
        });
        On(new RecoverypopupSPRecoveryPost(), (call, use) =>
        {
            var done = UseItems(call, new() { UseItemType = (int)ItemType.SPRecovery, UseItemId = PlainSpItem, UseNum = use.UseNum });
            return new() { UsedNum = done.UsedNum, RecoveryNum = done.RecoveryNum, RecoveryAfterSP = done.RecoveryAfterNum, PossessionNum = done.PossessionNum };
        });
    }

    private static ItemList[] List(Call call, bool isStamina)
    {
        var kinds = RecoveryRules.Offered(isStamina);
        // The order of kinds in RecoveryRules decides the order of the list, and the item id
        // breaks ties within a kind. Items outside their period are left out, as UseItems would
        // refuse them.
        return [.. call.Player.Items
            .Where(item => kinds.Contains((ItemType)item.ItemType) && IsValid(Util.Item.GetMstItem(item), call.Now))
            .OrderBy(item => Array.IndexOf(kinds, (ItemType)item.ItemType)).ThenBy(item => item.ItemId)
            .Select(item => new ItemList { ItemId = item.ItemId, ItemType = item.ItemType, ItemNum = item.ItemNum })];
    }

    private static RecoverypopupItemRecoveryContents UseItems(Call call, RecoverypopupItemRecoverySchemaPost use)
    {
        var type = (ItemType)use.UseItemType;
        // An unlisted item gets no record and so an effect of 0, which the next check refuses.
        // That is why record can be taken as present further down.
        var record = Util.Item.IsListed(Item.Create(use.UseItemId, use.UseItemType, 1)) ? Util.Item.GetMstItem(type, use.UseItemId) : null;
        var effect = record is null ? 0 : RecoveryRules.EffectOf(record);
        if (effect == 0 || use.UseNum is < Recovery.USE_ITEM_MIN or > Recovery.USE_ITEM_MAX)
            throw new Refusal(RvbExceptionCode.ApiException, "これは使えません");
        if (!IsValid(record!, call.Now))
            throw new Refusal(RvbExceptionCode.ITEM_EXPIRED_CODE, "期限がすぎています");

        var (gain, after) = Restore(call, RecoveryRules.IsForStamina(type), effect * use.UseNum, () => call.Player.Pay(type, use.UseItemId, use.UseNum, isReported: true));
        // Counted after Restore, so it already reflects the payment; if there was no room, it is
        // the untouched number.
        var left = call.Player.Count(type, use.UseItemId);
        return new()
        {
            IsRecoverySuccess = gain > 0,
            UsedNum = gain > 0 ? use.UseNum : 0,
            RecoveryNum = gain,
            RecoveryAfterNum = after,
            PossessionNum = left,
            IsUseAllItem = left == 0,
        };
    }

    private static RecoverypopupNotesRecoveryContents UseNotes(Call call, RecoverypopupNotesRecoverySchemaPost use)
    {
        var (price, effect) = OfferOf(use.IsRecoveryStamina, use.UseItemId);
        var (gain, after) = Restore(call, use.IsRecoveryStamina, effect, () => call.Player.Pay(ItemType.Money, 0, price));
        return new()
        {
            IsRecoverySuccess = gain > 0,
            UsedNum = gain > 0 ? price : 0,
            RecoveryNum = gain,
            RecoveryAfterNum = after,
            PossessionPaidNotesNum = call.Player.PaidNotes,
            PossessionFreeNotesNum = call.Player.FreeNotes,
        };
    }

    private static (int Price, int Effect) OfferOf(bool isStamina, int id)
    {
        if (isStamina)
        {
            var stamina = Call.Row<MstVirtualStaminaRecoveries>(id);
            return (stamina.noteUse, stamina.effect);
        }
        var sp = Call.Row<MstVirtualSpRecoveries>(id);
        return (sp.noteUse, sp.effect);
    }

    /// <summary>Restores as much as there is room for; without any room, nothing is paid.</summary>
    private static (int Gain, int After) Restore(Call call, bool isStamina, int amount, Action pay)
    {
        // Stamina has a measure that depends on the player's rank, taken from Exp, while that of
        // SP is the same for all ranks.
        var (gauge, measure) = isStamina
            ? (call.Player.Stamina, PlayerRank.At(call.Player.Exp).Stamina)
            : (call.Player.Sp, PlayerRank.Sp);
        var current = gauge.At(call.Now, measure);
        // The limit is MAX_NUM and not the measure. With room for 30 and an amount of 50, the gain
        // is 30, and the price stays that of the whole amount.
        var gain = Math.Min(amount, Recovery.MAX_NUM - current);
        if (gain <= 0)
            return (0, current);
        // Payment comes before the change, so an exception from it leaves the gauge as it was.
        pay();
        gauge.Change(gain, call.Now, measure);
        return (gain, current + gain);
    }

    private static bool IsValid(IMstItem record, DateTime now) => Period.Of(record.startAt, record.endAt).Includes(now);
}
