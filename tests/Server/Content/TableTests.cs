using Clubroom.Server.Content;

namespace Clubroom.Server.Tests.Content;

public class TableTests
{
    [Theory]
    [InlineData("today 05:00", "2026-12-30 05:00:00")]
    [InlineData("today-7 12:30", "2026-12-23 12:30:00")]
    [InlineData("today+14 04:59", "2027-01-13 04:59:00")]
    [InlineData("12-24 05:00", "2026-12-24 05:00:00")]
    [InlineData("01-21 05:00", "2027-01-21 05:00:00")]
    [InlineData("2020-01-01 05:00:00", "2020-01-01 05:00:00")]
    [InlineData("五時 05:00", "五時 05:00")]
    public void Times_move_with_the_day(string cell, string expected)
    {
        var file = Path.Combine(Directory.CreateTempSubdirectory().FullName, "MstMissionCampaigns.csv");
        File.WriteAllText(file, $"id,startAt\n1,{cell}\n");
        Assert.Equal(expected, Table.Read(file, new(2026, 12, 30)).Rows[0]["startAt"]);
    }
}
