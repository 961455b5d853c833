using System.Text.Json.Serialization;

namespace Clubroom.Server.Players;

/// <summary>What has been done for missions, in each list since it began.</summary>
internal sealed class MissionBook
{
    public Tally Always = new();

    /// <summary>Of each day and week, by the kind of their missions.</summary>
    public Rounds<Tally> Days = new();

    /// <summary>By the ids of their events, campaigns and step-up missions.</summary>
    public Rounds<Tally> Events = new(), Campaigns = new(), StepUps = new();
}

/// <summary>What a player has done since a moment, and the missions whose rewards were taken since.</summary>
internal sealed class Tally
{
    public DateTime Since;

    /// <summary>How far each deed had come by then.</summary>
    [JsonConverter(typeof(KnownKeys<Deed, int>))]
    public Dictionary<Deed, int> Before = [];

    public List<int> Received = [];

    public static Tally From(DateTime now, Dictionary<Deed, int> deeds) => new() { Since = now, Before = new(deeds) };

    /// <summary>How often a deed was done since; what is measured counts as it is.</summary>
    public int Count(Deed deed, Dictionary<Deed, int> deeds) =>
        deeds.GetValueOrDefault(deed) - (deed is Deed.RaiseCardLevel or Deed.RaiseBond ? 0 : Before.GetValueOrDefault(deed));
}
