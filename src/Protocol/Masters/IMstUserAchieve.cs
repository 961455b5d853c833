namespace MasterModel;

/// <summary>What screens show of a title, whatever table describes it.</summary>
public interface IMstUserAchieve
{
    int id { get; }
    string? name { get; }
    string? description { get; }

    /// <summary>1 a plate, 2 a pin badge.</summary>
    int myboardType { get; }
    int missionType { get; }
    string? value1 { get; }
    string? value2 { get; }
    string? value3 { get; }
    string? conditionText { get; }

    /// <summary>1 earned in normal play, 2 in events.</summary>
    int gettingFrom { get; }
}
