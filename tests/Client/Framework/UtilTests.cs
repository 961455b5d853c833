/*
 * Checks the helpers for server time, ages, display texts, CSV tables and JSON. Date and GameClock
 * keep static state, so the time tests first bring the clock to a known moment, then move it on
 * and compare. The order of calls matters there, because a check for a new day or a due bonus also
 * remembers that it was made. The remaining tests pass values in and compare what comes back.
 */
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Util;

namespace Clubroom.Client.Tests.Framework;

public class UtilTests
{
    /// <summary>
    /// The two answers change at different borders. From 10:23 to 10:59 neither does; 11:00 begins
    /// a new hour and so a bonus; midnight is a new hour but not a new day, which comes at 05:00.
    /// "1.04:59" is TimeSpan notation for 04:59 on the following day.
    /// </summary>
    [Theory]
    [InlineData("10:23", "10:59", false, false)]
    [InlineData("10:23", "11:00", false, true)]
    [InlineData("23:40", "1.00:00", false, true)]
    [InlineData("04:59", "05:00", true, true)]
    [InlineData("05:00", "1.04:59", false, true)]
    [InlineData("05:00", "1.05:00", true, true)]
    public void Days_of_the_game_begin_at_five_and_login_bonuses_with_the_hour(string last, string now, bool isNewDay, bool isBonusDue)
    {
        var day = new DateTime(2026, 4, 1);
        // Date remembers the last day it was asked about, perhaps from an earlier case. The time
        // is moved on by years until a check reports a new day, which proves that it lies beyond
        // anything remembered.
        Date.SaveServerTime(day.AddYears(1));
        while (!Date.CheckDateUpdate())
            Date.SaveServerTime(Date.FixedTime.AddYears(1));
        Date.CheckLoginBonus();
        // One more year on, so that both checks below are due whatever the loop has left behind.
        // They also record the moment `last`, against which `now` is measured.
        day = Date.FixedTime.Date.AddYears(1);
        Date.SaveServerTime(day + TimeSpan.Parse(last));
        Assert.True(Date.CheckDateUpdate());
        Assert.True(Date.CheckLoginBonus());

        Date.SaveServerTime(day + TimeSpan.Parse(now));

        Assert.Equal((isNewDay, isBonusDue), (Date.CheckDateUpdate(), Date.CheckLoginBonus()));
        // Asking again without a change of time gives false twice, as the first answers used up
        // the new day and the bonus.
        Assert.Equal((false, false), (Date.CheckDateUpdate(), Date.CheckLoginBonus()));
    }

    /// <summary>
    /// A limit before 05:00 still belongs to the day before, even across a year: midnight on
    /// January 1 reads 12/31. An empty limit gives an empty text.
    /// </summary>
    [Theory]
    [InlineData("2026-04-11 04:59", "04/10")]
    [InlineData("2026-04-11 05:00", "04/11")]
    [InlineData("2026-01-01 00:00", "12/31")]
    [InlineData("", "")]
    public void What_ends_before_five_ends_the_day_before(string end, string day) => Assert.Equal(day, Date.LastDay(end));

    [Fact]
    public void The_servers_clock_goes_on_with_the_game_and_while_the_computer_sleeps()
    {
        var (time, device) = (new DateTime(2026, 4, 1, 12, 0, 0), GameClock.Device);
        Date.SaveServerTime(time);
        // Moves the game's own time by 90 seconds while the device clock hardly moves, so this
        // gain comes from the game loop.
        GameLoop.Run(90);
        Assert.Equal(time.AddSeconds(90), Date.FixedTime, TimeSpan.FromMilliseconds(1));
        // The device is now eight hours ahead, as after sleep. The result is eight hours and not
        // eight hours plus 90 seconds, which the tolerance of one minute would not let pass: the
        // two gains are not added.
        GameClock.Device = () => device().AddHours(8);
        Assert.Equal(time.AddHours(8), Date.FixedTime, TimeSpan.FromMinutes(1));
        // Built on the saved `device`, not on the shifted one. A device clock set back by a day
        // must not turn the game back, so the 90 seconds of the loop count again.
        GameClock.Device = () => device().AddDays(-1);
        Assert.Equal(time.AddSeconds(90), Date.FixedTime, TimeSpan.FromMilliseconds(1));
        // The delegate is static, and later tests would otherwise run a day behind.
        GameClock.Device = device;
    }

    [Fact]
    public void An_answer_that_does_not_tell_the_time_leaves_the_clock_alone()
    {
        ControllerBase.TakeOver(new ResponseSchema<Empty> { server_time = "2026-04-01 12:00:00" });
        var time = ControllerBase.TakeOver(new ResponseSchema<Empty> { server_time = "" });
        // Real time passes between the two answers, hence the tolerance of ten seconds.
        Assert.Equal(new(2026, 4, 1, 12, 0, 0), time, TimeSpan.FromSeconds(10));
        Assert.Equal(time, ControllerBase.GetClockTimer().Now, TimeSpan.FromSeconds(10));
    }

    /// <summary>
    /// Someone born on February 29 turns a year older on February 28 when the year has no leap day:
    /// 23 on that day, 22 the day before. A birthday still to come gives 0 and no negative age.
    /// </summary>
    [Theory]
    [InlineData("2000-02-29", "2023-02-28", 23)]
    [InlineData("2000-02-29", "2023-02-27", 22)]
    [InlineData("2024-05-05", "2023-05-05", 0)]
    public void Ages_count_birthdays(string birthday, string now, int age) =>
        Assert.Equal(age, Date.GetAge(DateTime.Parse(birthday), DateTime.Parse(now)));

    [Fact]
    public void Texts_are_written_as_the_screens_show_them()
    {
        // 3725 seconds are 62 minutes and 5 seconds, or 1 hour, 2 minutes and 5 seconds. Without
        // an hour field the minutes run past 59.
        Assert.Equal("62:05", Util.String.SecondToMinuteSecond(3725));
        Assert.Equal("01:02:05", Util.String.SecondToHourMinuteSecond(3725));
        Assert.Equal("1,234,567", Util.String.GetSeparatedNum(1234567));
        Assert.Equal("～2026/01/02 03:04まで", Util.String.GetDateTimeTextSeparateShash("2026-01-02 03:04:05", "～", "まで"));
        // A text that is no date gives nothing at all, not even the words meant to stand around
        // it.
        Assert.Equal("", Util.String.GetDateTimeTextSeparateShash("soon", "～", "まで"));
        Assert.Equal("<color=#DF204BFF>3</color>", Util.String.GetColorText("3", ColorPalette.Red));
        Assert.Equal("ミオです", Util.String.GetInputReplaceWord("ミオ\n\n🎵です"));
        // In this verbatim string the first break is written with one backslash and the second
        // with two; both become a single line break.
        Assert.Equal("一\n二\n三", Util.String.ToCodeNewLine(@"一\n二\\n三"));
        // A leading underscore and a doubled one leave no trace; each part that remains starts
        // with a capital.
        Assert.Equal("MstCards2", Util.String.SnakeToUpperCamel("_mst__cards2"));
    }

    /// <summary>
    /// The attributes name the columns, which differ from the field names on purpose. The initial
    /// values are what a row keeps when a cell cannot be read.
    /// </summary>
    private sealed class Row : Csv.ModelBase
    {
        [Csv.Model("Id")] public int Number = -1;
        [Csv.Model("Name")] public string Title = "";
        [Csv.Model("Rate")] public float Share = 1;
    }

    [Fact]
    public void Tables_find_their_columns_by_name()
    {
        // The line of column names comes second, after a remark, and in another order than the
        // fields. Column x belongs to no field and is passed over; "?" is no number, so Share
        // keeps its 1.
        var rows = Csv.Parse<Row>("a remark\r\nName,x,Rate,Id\r\n春,-,0.5,7\r\n夏,-,?,8");
        Assert.Equal([("春", 0.5f, 7), ("夏", 1f, 8)], rows.Select(row => (row.Title, row.Share, row.Number)));
    }

    [Fact]
    public void Json_is_laid_out_for_people()
    {
        // The comma inside the string must not break the line, and the empty array closes up to []
        // although there was a space in it.
        Assert.Equal("{\n  \"a\": \"x, 春\",\n  \"b\": []\n}", JsonFormatter.ToPrettyPrint("{\"a\":\"x, 春\", \"b\":[ ]}"));
        Assert.Equal("no json", JsonFormatter.ToPrettyPrint("no json"));
        Assert.Equal([1, 2], Json.LoadSimpleArray<int>("[1,2]"));
    }
}
