using Clubroom.Protocol.Api;

namespace Clubroom.Server;

/// <summary>
/// What tests and walks decide in place of players, chance and the network. The program sets none of it, and uses up only
/// <see cref="LostAnswers"/> and <see cref="LateNews"/>.
/// </summary>
public sealed class TestConditions
{
    /// <summary>While it is set, every call is answered with this error.</summary>
    public ApiErrorModel? Fault { get; set; }

    /// <summary>Files whose paths begin with this can't be had.</summary>
    public string? LostFiles { get; set; }

    /// <summary>So many answers don't reach the client, though the calls are done.</summary>
    public int LostAnswers { get; set; }

    /// <summary>What decides wherever chance does. With a seed all goes the same way each time.</summary>
    public Random Chance { get; set; } = Random.Shared;

    /// <summary>The campaign outside of the game that the home shows; 0 for none.</summary>
    public int ExternalCampaignId { get; set; }

    /// <summary>What was completed late and the next home has to tell, by the numbers of the messages.</summary>
    public int[] LateNews { get; set; } = [];

    /// <summary>The step of the tutorial at which new players begin; 0, the first one, unless somebody looks into a later one.</summary>
    public int FirstStep { get; set; }

    /// <summary>The chapter that has just opened for new players, after they have read every story before it; 0 for none.</summary>
    public int FirstNewChapter { get; set; }

    /// <summary>A present that waits for new players.</summary>
    public Item? FirstPresent { get; set; }

    /// <summary>What new players have besides, written as in a stored one: {"FreeNotes":7,"Deeds":{"LogIn":4}}.</summary>
    public string? FirstParts { get; set; }
}
