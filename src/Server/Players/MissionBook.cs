namespace Clubroom.Server.Players;

/// <summary>The missions under way, each kind with the moment from which it counts.</summary>
internal sealed class MissionBook
{
    public Tally Daily = new(), Weekly = new(), Always = new();

    /// <summary>By the ids of their events, campaigns and step-up missions.</summary>
    public Dictionary<int, Tally> Events = [], Campaigns = [], StepUps = [];

    /// <summary>Begins the missions of a new day and of a new week, which starts on Monday.</summary>
    public void Turn(DateTime now, Dictionary<Deed, int> deeds)
    {
        var (today, before) = (ClubTime.DayOf(now), ClubTime.DayOf(Daily.Since));
        if (today != before)
            Daily = Tally.From(now, deeds);
        if (MondayOf(today) != MondayOf(ClubTime.DayOf(Weekly.Since)))
            Weekly = Tally.From(now, deeds);
    }

    private static int MondayOf(DateOnly day) => day.DayNumber - ((int)day.DayOfWeek + 6) % 7;
}

/// <summary>What a player has done since a moment, and the missions whose rewards were taken since.</summary>
internal sealed class Tally
{
    public DateTime Since;

    /// <summary>How far each deed had come by then.</summary>
    public Dictionary<Deed, int> Before = [];

    public List<int> Received = [];

    public static Tally From(DateTime now, Dictionary<Deed, int> deeds) => new() { Since = now, Before = new(deeds) };

    /// <summary>How often a deed was done since; what is measured counts as it is.</summary>
    public int Count(Deed deed, Dictionary<Deed, int> deeds) =>
        deeds.GetValueOrDefault(deed) - (deed is Deed.RaiseCardLevel or Deed.RaiseBond ? 0 : Before.GetValueOrDefault(deed));
}
