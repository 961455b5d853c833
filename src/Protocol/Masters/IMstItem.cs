namespace MasterModel;

/// <summary>What screens show of an item, whatever table describes it.</summary>
public interface IMstItem
{
    int id { get; }
    string? name { get; }
    int rarity { get; }
    string? description { get; }

    /// <summary>How many a player may hold.</summary>
    int limit { get; }
    string? startAt { get; }
    string? endAt { get; }
}
