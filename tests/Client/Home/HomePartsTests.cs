/*
 * Checks parts of the home screen without a scene: time left, banners, the present box, the
 * speaking student, the story log and the line that shows log messages. Most tests hand a view
 * model and a linker to a controller's Run, which fills the model and sets its button handlers.
 * They then call those handlers as a tap would and read the model again. Server calls and popups
 * are delegates on the linker, so a test answers them itself. The master tables are static and are
 * set anew for each test.
 */
using Clubroom.Client.Screens.Frame;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Story;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Tests;
using MasterModel;
using TimeType = Util.TimeType;

namespace Clubroom.Client.Tests.Home;

public sealed class HomePartsTests
{
    /// <summary>
    /// Runs before each test and clears away tables that an earlier one has set; Koharu puts its
    /// own in their place.
    /// </summary>
    public HomePartsTests() => MasterUtil.Tables = new NoTables();

    /// <summary>
    /// Units are cut off, not rounded: 3,599 seconds are 59 minutes, and 90,000 seconds, 25 hours,
    /// are 1 day. Time already over gives 0 minutes, and 200 days stop at the maximum of 99.
    /// </summary>
    [Theory]
    [InlineData(-5, 0, TimeType.Minutes)]
    [InlineData(59, 0, TimeType.Minutes)]
    [InlineData(3_599, 59, TimeType.Minutes)]
    [InlineData(3_600, 1, TimeType.Hours)]
    [InlineData(90_000, 1, TimeType.Day)]
    [InlineData(200 * 86_400, 99, TimeType.Day)]
    public void What_is_left_shows_in_its_largest_unit(int seconds, int number, TimeType unit) =>
        Assert.Equal(new(number, unit), RemainingTime.Of(seconds, maxDays: 99));

    /// <summary>
    /// There are three slots, filled so that the last is taken first: one banner goes to slot 3,
    /// two go to 2 and 3. A fourth banner has no slot and is left out.
    /// </summary>
    [Theory]
    [InlineData(0, "")]
    [InlineData(1, "3")]
    [InlineData(2, "23")]
    [InlineData(4, "123")]
    public void Banners_fill_their_row_from_its_end(int count, string slots)
    {
        var model = new MypageBannerContentViewModel();
        new MypageBannerContentController().Run(model, new MypageBannerContentLinker { MypageBanners = [.. Enumerable.Range(0, count).Select(_ => new MypageBanner())] });
        Assert.Equal(slots, string.Concat("123".Where(slot => model[$"BannerButton0{slot}_ViewState"] is ViewState.Normal)));
    }

    /// <summary>
    /// Presents 2 and 4 arrive on the same day, which tests the order of equals: the higher number
    /// comes first, and the button turns the whole list round, equals included.
    /// </summary>
    [Fact]
    public void Presents_are_sorted_by_arrival_and_in_their_own_tab_by_the_time_left()
    {
        var (model, controller) = (new PresentBoxPopupViewModel(), new PresentBoxPopupController());
        controller.Run(model, new PresentBoxPopupLinkerModel
        {
            Presents = [Present(1, day: 2, secondsLeft: 7_200), Present(2, day: 1), Present(3, day: 3, secondsLeft: 200_000), Present(4, day: 1)],
        });
        string Shown() => string.Concat(model.PresentScroll.List.Select(panel => panel.ItemDescription));

        Assert.Equal("4213", Shown());
        model.OrderButton!();
        Assert.Equal("3124", Shown());
        Assert.Equal(ViewState.Normal, model.AscendingIcon_State);

        // This tab holds the presents with a limit, those with the least time first, although the
        // button has just reversed the other list.
        model.Toggle02.OnValueChange!(true);
        Assert.Equal("13", Shown());
        var (soon, later) = (model.PresentScroll.List[0], model.PresentScroll.List[1]);
        // 7,200 seconds are 2 hours. The 200,000 seconds of the other are a little over 2 days, so
        // both show the number 2 and differ in the unit; the balloon marks the one with hours
        // left.
        Assert.Equal(("2", ViewState.Normal, ViewState.Normal), (soon.LimitNum, soon.Hours, soon.RedBalloon_State));
        Assert.Equal(("2", ViewState.Normal, ViewState.Invisible), (later.LimitNum, later.Day, later.RedBalloon_State));
    }

    [Fact]
    public void What_could_not_be_received_is_told_and_the_box_shows_what_the_server_says()
    {
        var (model, told) = (new PresentBoxPopupViewModel(), "");
        new PresentBoxPopupController().Run(model, new PresentBoxPopupLinkerModel
        {
            Presents = [Present(1, day: 1)],
            ApiPresentBulkReceive = (_, then) => then(new() { Presents = [Present(7, day: 1)] }),
            ApiPresentReceive = (id, then) => then(new() { ReceivePresent = Item.Create(1, 999, 1), Presents = [] }),
            OpenPresentOverflowPopup = () => told += "full ",
            OpenPresentReceivePopup = (items, _) => told += $"{items.Length} received",
        });
        model.BulkReceiveButton!();
        // The box takes the list from the answer: present 1 was shown and 7 came back, so 7
        // replaces it.
        Assert.Equal("7", Assert.Single(model.PresentScroll.List).ItemDescription);
        model.PresentScroll.List[0].ReceiveButton!();
        // Over both steps the overflow notice opens once, and then the popup for received items,
        // once, with a single item.
        Assert.Equal("full 1 received", told);
        // The second answer left the box empty, so there is nothing to receive in bulk and the
        // label for an empty box appears.
        Assert.Equal((ViewState.Disable, ViewState.Normal), (model.BulkReceiveButton_State, model.NotExitPresentLabel_State));
    }

    /// <summary>
    /// Talk 999 has no row, since Koharu fills in a character and one line of speech. The student
    /// then says that line instead of staying silent or failing.
    /// </summary>
    [Fact]
    public void The_student_speaks_when_the_tables_lack_the_talk_that_the_server_offers()
    {
        var model = new StandCharaContentViewModel();
        new StandCharaContentController().Run(model, Koharu(talk: 999));
        Assert.Equal("おはようございます！", model.CharaSerif.MessageLabel);
    }

    [Fact]
    public void A_student_who_is_changing_says_nothing_until_she_is_back()
    {
        var (model, student) = (new StandCharaContentViewModel(), Koharu());
        new StandCharaContentController().Run(model, student);

        // Run has put this handler and ShowStandChara on the linker; before Run, both are null.
        student.HideStandChara!();
        // Emptied by hand, as the greeting from the start would otherwise hide whether the button
        // makes her speak.
        model.CharaSerif.MessageLabel = "";
        model.VoicePlayButton!();
        Assert.Equal("", model.CharaSerif.MessageLabel);

        student.ShowStandChara!(student.MypageStandCharaData!, true);
        Assert.Equal("おはようございます！", model.CharaSerif.MessageLabel);
    }

    /// <summary>
    /// The third entry is empty once its tags are gone and gets no row, yet its speaker goes on to
    /// D. The chosen answer becomes a row of its own, the other one is dropped. That row takes
    /// neither speaker nor box and does not end them: the cloud set for B is back at D, which gives
    /// rows 1 and 3. Before any speaker the number is 9999.
    /// </summary>
    [Fact]
    public void The_story_log_keeps_speaker_and_box_until_they_change()
    {
        var model = new LogStoryPopupViewModel();
        new LogStoryPopupController().Run(model, new LogStoryPopupLinker
        {
            AdvLogModels =
            [
                new("<b>A</b>", []),
                new("B", [new Speaker("こはる", 1), new Box("Cloud")]),
                new("<color=#FF0000></color>", [new Speaker("りつ", 2)]),
                new("C", [new Answer("はい", false), new Answer("いいえ", true)]),
                new("D", []),
            ],
        });
        Assert.Equal(["A||9999", "B|こはる|1", "いいえ|選択肢|0", "D|りつ|2"], model.LogStoryListScroll.List.Select(p => $"{p.MessageLabel}|{p.CharaNameLabel}|{p.CharacterId}"));
        Assert.Equal([1, 3], model.LogStoryListScroll.List.Index().Where(p => p.Item.MassageBoxCloud_State == ViewState.Normal).Select(p => p.Index));
    }

    /// <summary>
    /// A line needs both the mark [ADV] and a level above Info. Colour tags are removed, and only
    /// the first line of the message is kept.
    /// </summary>
    [Theory]
    [InlineData(LogLevel.Warning, "<color=red>[ADV] A</color>\nB", "[ADV] A")]
    [InlineData(LogLevel.Info, "[ADV] A", null)]
    [InlineData(LogLevel.Error, "A", null)]
    public void Only_troubles_of_the_story_show_over_it(LogLevel level, string text, string? shown) => Assert.Equal(shown, GameLogContentView.LineOf(level, text));

    /// <summary>
    /// Also sets the master tables, so it has to be called before the controller runs. SerifId 101
    /// and CharaId 1 point to the two rows here and must change together with them.
    /// </summary>
    private static StandCharaContentLinker Koharu(int talk = 0)
    {
        MasterUtil.Tables = new TestContent(
            new MstCharacters(1, 1, "朝凪 こはる", "", "こはる", 1, 1, "", "", "", "", "", "", "", "", "", "", "", "", "", "", "", ""),
            new MstMypageSerifs(101, 0, "おはようございます！", 3, 0));
        return new()
        {
            MypageAdvId = talk,
            IsPlayVoice = true,
            MypageStandCharaData = new() { CharaId = 1, CostumeId = 1, Serifs = [new() { SerifType = 1, SerifId = 101 }] },
        };
    }

    /// <summary>
    /// The number serves as description too, which lets a test read the order of a list as one
    /// string. `day` is put behind a 0 in the date and so has to be a single digit. Without
    /// secondsLeft the present has no limit.
    /// </summary>
    private static PresentData Present(int id, int day, int secondsLeft = 0) => new()
    {
        Id = id,
        Item = Item.Create(1, 999, 1),
        Description = $"{id}",
        GetTimeText = $"2026-04-0{day} 12:00:00",
        LimitFlag = secondsLeft > 0,
        LimitSeconds = secondsLeft,
    };

    /// <summary>
    /// These three records carry what the log reads from a story command, so a test can do without
    /// a real script.
    /// </summary>
    private sealed record Box(string Style) : IMessageBoxCommand;

    private sealed record Speaker(string ParsedName, int WindowType) : ICharacterNameCommand;

    private sealed record Answer(string Label, bool Selected) : ISelectCommand;
}
