using MasterModel;

namespace Clubroom.Protocol.Rules;

/// <summary>What restores stamina and what SP, and how much of it.</summary>
public static class RecoveryRules
{
    /// <summary>How much one of these gives back; 0 for what isn't for that.</summary>
    public static int EffectOf(IMstItem record) => record switch
    {
        MstItemStaminaRecoveries item => item.effect,
        MstItemEventStaminaRecoveries item => item.effect,
        MstItemEventWhiteDayPresents item => item.effect,
        MstItemSpRecoveries item => item.effect,
        MstItemEventSpRecoveries item => item.effect,
        _ => 0,
    };

    public static bool IsForStamina(ItemType type) => type is ItemType.StaminaRecovery or ItemType.LimitedStamina or ItemType.EventWhiteDayPresent;

    /// <summary>The kinds that are on offer wherever strength is needed; presents of an event are only used by themselves.</summary>
    public static ItemType[] Offered(bool isStamina) =>
        isStamina ? [ItemType.StaminaRecovery, ItemType.LimitedStamina] : [ItemType.SPRecovery, ItemType.LimitedStagePoint];
}
