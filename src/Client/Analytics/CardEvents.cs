namespace Kpi;

/// <summary>A card has reached a level.</summary>
public sealed class CardLv : KpiBase
{
    public int card_id, card_lv;
}

/// <summary>A card's record has been released up to a step.</summary>
public sealed class CardRecord : KpiBase
{
    public int card_id, record_progress;
}

public sealed class CardRecordEx : KpiBase
{
    public int card_id, record_ex_progress;
}

/// <summary>A card has gone a step beyond its limit.</summary>
public sealed class CardOverlimit : KpiBase
{
    public int card_id, overlimit_num, overlimit_resource, consume_memorypiece;
}

/// <summary>A player has chosen the SSR card of a campaign.</summary>
public sealed class SsrCampaign : KpiBase
{
    public int reason_type, card_id;
}
