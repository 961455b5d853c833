/*
 * Checks how tables turn words for times into dates, that the campaign tables leave no gap, and
 * that broken references between tables are named. The first and last tests write small CSV files
 * into a temporary folder of their own, which Dispose deletes, and the second reads the real
 * content. Table.Read loads a file, and On gives its rows as they are on one day.
 */
using Clubroom.Server.Content;

namespace Clubroom.Server.Tests.Content;

public sealed class TableTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("clubroom-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData("today 05:00", "2026-12-30 05:00:00")]
    [InlineData("today-7 12:30", "2026-12-23 12:30:00")]
    [InlineData("today+14 04:59", "2027-01-13 04:59:00")]
    [InlineData("12-24 05:00", "2026-12-24 05:00:00")]
    [InlineData("01-21 05:00", "2027-01-21 05:00:00")]
    [InlineData("round42 05:00", "2026-12-21 05:00:00")]
    [InlineData("round42+14 04:59", "2027-01-04 04:59:00")]
    [InlineData("round14-3 12:00", "2027-01-15 12:00:00")]
    [InlineData("round28 05:00", "2026-12-07 05:00:00")]
    [InlineData("every14 05:00", "2026-12-21 05:00:00")]
    [InlineData("every28+28 04:59", "2027-01-04 04:59:00")]
    [InlineData("2020-01-01 05:00:00", "2020-01-01 05:00:00")]
    [InlineData("五時 05:00", "五時 05:00")]
    public void Times_move_with_the_day(string cell, string expected)
    {
        var file = Path.Combine(_folder, "MstMissionCampaigns.csv");
        File.WriteAllText(file, $"id,startAt\n1,{cell}\n");
        // Seen from 30 December, "12-24" stays in the year and "01-21" goes to the next. "round14"
        // is 18 January, so "round14-3" gives the 15th. A full date and a text that is no known
        // word come back unchanged.
        Assert.Equal(expected, Table.Read(file).On(new(2026, 12, 30)).Rows[0]["startAt"]);
    }

    [Theory]
    [InlineData("tables/MstMissionCampaigns")]
    [InlineData("tables/MstStepupMissions")]
    [InlineData("server/Campaign")]
    [InlineData("server/HomeBanner")]
    public void Something_runs_at_every_hour_of_a_round(string name)
    {
        var table = Table.Read(Path.Combine(PackTests.RealContent(), name + ".csv"));
        // Covers 57 days, 1 January to 26 February, each at its first and last minute. Both times
        // use the rows of the same day, although 04:59 has the next date. Rows that start in 2020
        // don't count, or one that always runs would hide a gap.
        for (var day = new DateOnly(2027, 1, 1); day < new DateOnly(2027, 2, 27); day = day.AddDays(1))
        {
            // A day of the game ends before five in the morning.
            foreach (var time in new[] { day.ToDateTime(new(5, 0)), day.AddDays(1).ToDateTime(new(4, 59)) })
                Assert.Contains(table.On(day).Rows, row => row["startAt"] != "2020-01-01 05:00:00" && Period.Of(row["startAt"], row["endAt"]).Includes(time));
        }
    }

    [Fact]
    public void References_to_missing_rows_are_found()
    {
        Table Make(string name, string csv)
        {
            var file = Path.Combine(_folder, name + ".csv");
            File.WriteAllText(file, csv);
            return Table.Read(file);
        }

        // One reference in each group is good, to show that it isn't reported: revivalEventId 0,
        // musicId 2, which the second of two tables has, and medal 1. Product 3 repeats the id 4
        // under another itemType and stays unreported as well.
        Table[] tables =
        [
            Make("MstMusics", "id\n1\n"),
            Make("MstEventMusics", "id\n2\n"),
            Make("MstEvents", "id,revivalEventId\n1,0\n2,9\n"),
            Make("MstEventMusicScores", "id,musicId\n1,2\n2,3\n"),
            Make("MstItemMedals", "id\n1\n1\n"),
            Make("MstCoinShopProducts", "id,itemType,itemId,costumeId\n1,13,1,8\n2,13,4,8\n3,42,4,8\n"),
        ];

        // The messages are compared in order, which here is that of the tables above.
        Assert.Equal(
            [
                "MstEvents names revivalEventId 9, which MstEvents doesn't have.",
                "MstEventMusicScores names musicId 3, which MstMusics and MstEventMusics don't have.",
                "MstItemMedals has 2 rows with the id 1.",
                "MstCoinShopProducts names Medal 4, which MstItemMedals doesn't have.",
            ],
            new TableReferences(tables.ToDictionary(table => table.Name)).FindBroken());
    }
}
