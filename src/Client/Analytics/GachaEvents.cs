namespace Kpi;

/// <summary>Cards were drawn, and what was paid for them.</summary>
public sealed class Gacha : KpiBase
{
    /// <summary>The button is named by its row of MstGachaDetails.</summary>
    public int gacha_id, button_type, slot_num, consume_paid_note, consume_free_note;

    /// <summary>All cards, with commas between them.</summary>
    public string card_id = "";
}

/// <summary>A player tastes the story of a card that a gacha offers.</summary>
public sealed class ReadTrial : KpiBase
{
    public int gacha_id, card_id;
}
