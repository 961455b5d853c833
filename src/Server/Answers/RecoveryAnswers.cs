using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>Gives stamina and SP back, for items or for notes. They may go beyond their full measure.</summary>
internal sealed class RecoveryAnswers : AnswerFamily
{
    private const int Most = 999_999_999;

    private static readonly ItemType[] ForStamina = [ItemType.StaminaRecovery, ItemType.LimitedStamina];
    private static readonly ItemType[] ForSp = [ItemType.SPRecovery, ItemType.LimitedStagePoint];

    public RecoveryAnswers()
    {
        On(new RecoverypopupPost(), (call, choice) => new()
        {
            RecoveryItemList = [.. call.Player.Items
                .Where(item => (choice.IsRecoveryStamina ? ForStamina : ForSp).Contains((ItemType)item.ItemType) && IsGood(item, call.Now))
                .OrderBy(item => (item.ItemType, item.ItemId))
                .Select(item => new ItemList { ItemId = item.ItemId, ItemType = item.ItemType, ItemNum = item.ItemNum })],
        });
        On(new RecoverypopupItemRecoveryPost(), UseItems);
        On(new RecoverypopupNotesRecoveryPost(), UseNotes);
    }

    private static RecoverypopupItemRecoveryContents UseItems(Call call, RecoverypopupItemRecoverySchemaPost use)
    {
        var type = (ItemType)use.UseItemType;
        if (use.UseNum < 1 || EffectOf(type, use.UseItemId) is not { } effect)
            throw new Refusal(RvbExceptionCode.NOT_HAVE_ITEM_USED_CODE, "使えないアイテムです");
        if (!IsGood(Item.Create(use.UseItemId, use.UseItemType, 1), call.Now))
            throw new Refusal(RvbExceptionCode.ITEM_EXPIRED_CODE, "期限が切れています");

        var isStamina = ForStamina.Contains(type);
        var gain = (long)effect * use.UseNum;
        var isRecovered = Recover(call, isStamina, gain);
        if (isRecovered)
            call.Player.Pay(type, use.UseItemId, use.UseNum);
        var left = call.Player.Count(type, use.UseItemId);
        return new()
        {
            UsedNum = isRecovered ? use.UseNum : 0,
            RecoveryNum = isRecovered ? (int)gain : 0,
            RecoveryAfterNum = Current(call, isStamina),
            PossessionNum = left,
            IsUseAllItem = left == 0,
            IsRecoverySuccess = isRecovered,
            HeaderData = PlayerStatus.Header(call),
        };
    }

    private static RecoverypopupNotesRecoveryContents UseNotes(Call call, RecoverypopupNotesRecoverySchemaPost use)
    {
        var offer = use.IsRecoveryStamina
            ? MasterUtil.Find<MstVirtualStaminaRecoveries>(use.UseItemId) is { } stamina ? (stamina.noteUse, stamina.effect) : default
            : MasterUtil.Find<MstVirtualSpRecoveries>(use.UseItemId) is { } sp ? (sp.noteUse, sp.effect) : default;
        if (offer == default)
            throw new Refusal(RvbExceptionCode.ApiException, "その回復はありません");

        var isRecovered = Recover(call, use.IsRecoveryStamina, offer.effect);
        if (isRecovered)
            call.Player.Pay(ItemType.Money, 0, offer.noteUse);
        return new()
        {
            UsedNum = isRecovered ? offer.noteUse : 0,
            RecoveryNum = isRecovered ? offer.effect : 0,
            RecoveryAfterNum = Current(call, use.IsRecoveryStamina),
            IsRecoverySuccess = isRecovered,
            PossessionPaidNotesNum = call.Player.PaidNotes,
            PossessionFreeNotesNum = call.Player.FreeNotes,
            HeaderData = PlayerStatus.Header(call),
        };
    }

    /// <summary>False, and nothing changed, when the player can't hold as much.</summary>
    private static bool Recover(Call call, bool isStamina, long gain)
    {
        if (Current(call, isStamina) + gain > Most)
            return false;
        var (gauge, measure) = GaugeOf(call.Player, isStamina);
        gauge.Change((int)gain, call.Now, measure);
        return true;
    }

    private static int Current(Call call, bool isStamina)
    {
        var (gauge, measure) = GaugeOf(call.Player, isStamina);
        return gauge.At(call.Now, measure);
    }

    private static (Gauge Gauge, Measure Measure) GaugeOf(Player player, bool isStamina) =>
        isStamina ? (player.Stamina, PlayerRank.At(player.Exp).Stamina) : (player.Sp, PlayerRank.Sp);

    private static int? EffectOf(ItemType type, int id) => type switch
    {
        ItemType.StaminaRecovery => MasterUtil.Find<MstItemStaminaRecoveries>(id)?.effect,
        ItemType.LimitedStamina => MasterUtil.Find<MstItemEventStaminaRecoveries>(id)?.effect,
        ItemType.SPRecovery => MasterUtil.Find<MstItemSpRecoveries>(id)?.effect,
        ItemType.LimitedStagePoint => MasterUtil.Find<MstItemEventSpRecoveries>(id)?.effect,
        _ => null,
    };

    private static bool IsGood(Item item, DateTime now) =>
        Util.Item.GetMstItem(item) is var mst && Period.Of(mst.startAt, mst.endAt).Includes(now);
}
