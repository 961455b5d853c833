/*
 * Builds small scenes from markup in a WidgetStage and drives the client's lists, pagers, rolls
 * and stepped rows in them. Each test makes its own stage, starts the widget by Init or by binding
 * a view model, and lets stage time pass before it asserts, since the widgets need it to settle.
 * Panel is the markup of the entry that the widgets repeat, and Window is the viewport with the
 * Content that they move. EntryViewModel supplies the values in the tests that bind a model.
 */
using Clubroom.Client.Ui;
using Clubroom.Client.Ui.Lists;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Tests.Ui;

public sealed class ListTests
{
    private const string Panel = """
        <object name='Entry' size='100x50' model='EntryViewModel'>
          <object name='NameLabel'><Label/></object>
          <object name='Level' size='100x10' view='RvbMeterView'><RvbMeter fill='Bar'/><object name='Bar' fill='0'><Image/></object></object>
          <object name='Favourite' size='20x20' view='RvbToggleView'><RvbToggle/></object>
        </object>
        """;

    private const string Window = "<object name='Window' fill='0'><object name='Content' size='0x0'/></object>";

    /// <summary>
    /// A panel is 100x50, so with this spacing three columns take 310 of the 320 width and rows
    /// repeat every 60. The expected positions below use these numbers and the padding of 7 as
    /// literals, so change them together.
    /// </summary>
    private const string Scroll = $"<object name='List' size='320x220' view='RvbScrollView'><RvbScroll panel='panel.xml' content='Content' viewport='Window' panelNum='3' spacing='5 10' topPadding='7'/>{Window}</object>";

    [Fact]
    public void Whatever_happens_to_a_list_it_has_panels_for_what_is_visible_and_no_other()
    {
        using var stage = new WidgetStage(Scroll, Panel);
        var (list, shown, random, count) = (stage.Get<RvbScroll>(), new Dictionary<int, SceneObject>(), new Random(4), 0);
        // Add throws if an index is shown again before it was hidden, so the two callbacks check
        // their own pairing.
        list.OnShowPanel = (index, panel) => shown.Add(index, panel);
        list.OnHidePanel = (index, panel) => Assert.True(shown.Remove(index, out var was) && was == panel);
        for (var round = 0; round < 300; round++)
        {
            // Now and then the list starts anew, empty about one time in eight, while panels of
            // the old one are still shown.
            if (round % 20 == 0)
                list.Init(count = random.Next(8) == 0 ? 0 : random.Next(1, 200), random.NextSingle());
            else
                list.ScrollPosition = random.NextSingle();
            stage.Run(random.Next(3));
            if (random.Next(4) != 0)
                continue;

            stage.Run(25);
            // Content's offset less the padding is the distance scrolled past the first row's top.
            // With top at 130, rows that start between 70 and 350 count: rows 2 to 5, or indices 6
            // to 17.
            var top = list.Content!.AnchoredPosition.Y - 7;
            var visible = Enumerable.Range(0, count).Where(index => index / 3 * 60 > top - 60 && index / 3 * 60 < top + 220);
            Assert.Equal(visible, shown.Keys.Order());
            Assert.All(shown, panel => Assert.Equal(panel.Key / 3 * -60 - 7, panel.Value.Transform.AnchoredPosition.Y));
            Assert.Equal(shown.Count, shown.Values.Distinct().Count(panel => panel.Active));
        }
        // The 280 between those bounds holds four or five row starts, so 12 to 15 panels are in
        // use and 18 leaves room for one spare row.
        Assert.InRange(list.Content!.Owner.Children.Count, 12, 18);
    }

    /// <summary>
    /// Entry i has a bar of width i and a favourite that is on for even i, so a value left from a
    /// panel's earlier entry would show. The jumps between positions make panels change hands.
    /// </summary>
    [Fact]
    public void A_panel_shows_its_entry_however_often_it_was_used_before()
    {
        using var stage = new WidgetStage(Scroll, Panel);
        var entries = Enumerable.Range(0, 90).Select(i => new EntryViewModel(i)).ToArray();
        var model = new RvbScrollViewModel<EntryViewModel> { List = entries };
        stage.Get<ViewMono>().InstantiateAfterBind(model);
        stage.Run(20);
        foreach (var position in new[] { 0.5f, 0, 1, 0.5f })
        {
            model.ScrollPositon = position;
            ViewMono.RefreshAll();
            stage.Run(20);
            var list = stage.Get<RvbScroll>();
            var panels = list.GetPanels();
            Assert.Equal(position, list.ScrollPosition, 0.001);
            for (var i = 0; i < panels.Length; i++)
            {
                // The array is indexed by entry and holds null where an entry has no panel at
                // present.
                if (panels[i] is not { } panel)
                    continue;
                Assert.Equal($"{i}", panel.Find("NameLabel")!.Get<Label>()!.Text);
                Assert.Equal(i, panel.Find("Bar")!.Transform.Size.X, 0.01);
                Assert.Equal(i % 2 == 0, panel.Find("Favourite")!.Get<RvbToggle>()!.State);
            }
        }

        // What a panel reports reaches its own entry and nobody else's.
        stage.Get<RvbScroll>().GetPanels().Last(panel => panel?.Find("NameLabel")!.Get<Label>()!.Text is "45" or "47")!.Find("Favourite")!.Get<RvbToggle>()!.State = true;
        // 45 of the 90 entries are even and start switched on; the odd one switched through its
        // panel makes 46.
        Assert.Equal(46, entries.Count(entry => entry.Favourite.IsOn));
    }

    /// <summary>
    /// A page is 300 wide and a positive way pulls towards the previous page. A slow pull of 60
    /// springs back, the same pull in 0.05 seconds turns the page, and 170, more than half a page,
    /// turns it even when slow. The ends hold unless isLoopPaging is set, which leads from 2 on to
    /// 0 and from 0 back to 2.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 300, 0.1, 0)]
    [InlineData(false, 0, -60, 0.5, 0)]
    [InlineData(false, 0, -60, 0.05, 1)]
    [InlineData(false, 0, -170, 0.5, 1)]
    [InlineData(false, 2, -170, 0.5, 2)]
    [InlineData(true, 2, -170, 0.5, 0)]
    [InlineData(true, 0, 170, 0.5, 2)]
    public void A_pager_comes_to_rest_on_the_page_that_a_drag_means(bool isEndless, int page, float way, double seconds, int expected)
    {
        using var stage = new WidgetStage(
            $"<object name='Pager' size='300x50'><RvbPager panel='panel.xml' content='Content' viewport='Window' panelNumX='1' panelNumY='1' isLoopPaging='{isEndless}'/>{Window}</object>", Panel);
        var (pager, pages, shown) = (stage.Get<RvbPager>(), new List<int>(), new Dictionary<SceneObject, int>());
        pager.OnShowPanel = (index, panel) => shown[panel] = index;
        pager.Init(3);
        pager.ChangePage(page, isSkip: true);
        // Attached only after the starting page is set, so that pages holds nothing but what the
        // drag causes.
        pager.OnChangePage = (turned, _) => pages.Add(turned);
        stage.Drag("Window", new(way, 0), seconds);
        stage.Wait(0.6);
        Assert.Equal(expected, pager.CurrentPage);
        Assert.Equal(page == expected ? [] : [expected], pages);
        // The second round narrows the pager; the same page must then still stand at the window's
        // left edge.
        foreach (var width in new[] { 300, 200 })
        {
            pager.Transform.Size = new(width, 50);
            stage.Run(2);
            var left = stage.Get<Transform>("Window").Position.X - width / 2;
            var seen = shown.Keys.Single(panel => panel.Active && Math.Abs(panel.Transform.Position.X - left) < 1);
            Assert.Equal(expected, shown[seen]);
        }
    }

    [Fact]
    public void An_empty_pager_and_an_empty_roll_bear_everything()
    {
        using var stage = new WidgetStage(
            $"""
            <object name='Pager' size='300x50'><RvbPager panel='panel.xml' content='Content' viewport='Window' isAutoPaging='true' autoPagingTime='1'/>{Window}</object>
            <object name='Roll' anchor='top' size='300x50'><RvbDrumroll panel='panel.xml' content='Content' viewport='Window'/>{Window}</object>
            """, Panel);
        var (pager, roll) = (stage.Get<RvbPager>(), stage.Get<RvbDrumroll>());
        // Page and column 1 do not exist for either count, and each wait outlasts the
        // autoPagingTime of 1, so asked and automatic turns are both tried with nowhere to go.
        foreach (var count in new[] { 0, 1 })
        {
            pager.Init(count);
            roll.Init(count, 0);
            pager.ChangePage(1, isSkip: false);
            roll.SetColumn(1, isSkip: false);
            stage.PointAt("Pager");
            RawInput.Turn(new(0, -1));
            stage.Wait(1.2);
            stage.PointAt("Roll");
            RawInput.Turn(new(0, -1));
            stage.Wait(1.2);
            Assert.Equal((count, count), (pager.GetPanels().Length, roll.GetPanels().Length));
            Assert.Equal(0, pager.CurrentPage);
        }
    }

    /// <summary>
    /// Columns are 100 apart and a pull to the right lowers the column: 130 from column 3 leads to
    /// 1.7 and rests at 2. Without a loop the roll stops at 0. With one, Column runs on below zero,
    /// so 210 from 0 gives -2, but three panels, 300 wide in a window of 320, are expected to stay
    /// at 0.
    /// </summary>
    [Theory]
    [InlineData(false, 5, 3, 130, 2)]
    [InlineData(false, 5, 0, 500, 0)]
    [InlineData(true, 8, 0, 210, -2)]
    [InlineData(true, 3, 0, 210, 0)]
    public void A_roll_comes_to_rest_on_the_nearest_column(bool isLoop, int count, int column, float way, int expected)
    {
        using var stage = new WidgetStage(
            $"<object name='Roll' size='320x50'><RvbDrumroll panel='panel.xml' content='Content' viewport='Window' isLoop='{isLoop}'/>{Window}</object>", Panel);
        var roll = stage.Get<RvbDrumroll>();
        roll.Init(count, column);
        stage.Drag("Window", new(way, 0), 2);
        stage.Wait(2);
        Assert.Equal(expected, roll.Column);
        Assert.Equal(expected, roll.Content!.AnchoredPosition.X / -100, 0.001);
    }

    [Fact]
    public void Each_step_that_a_screen_asks_for_brings_a_panel()
    {
        using var stage = new WidgetStage("<object name='List' size='300x50' view='ListView'><PanelRow panel='panel.xml'/></object>", Panel);
        var isComplete = false;
        var model = new ListViewModel<EntryViewModel>
        {
            List = [new(0), new(1), new(2)],
            WaitCreate = true,
            OnComplete = () => isComplete = true,
        };
        stage.Get<ViewMono>().InstantiateAfterBind(model);
        stage.Run(5);
        Assert.Equal(1, model.CurrentStep);
        model.StepNext();
        model.StepNext();
        stage.Run(5);
        Assert.Equal((3, false), (model.CurrentStep, isComplete));
        // The first panel came unasked and two steps brought the others; completion takes one more
        // step after the last panel.
        model.StepNext();
        stage.Run(2);
        Assert.True(isComplete);
    }

    /// <summary>
    /// The field names equal the object names in Panel, and nothing else in that markup ties a
    /// value to its widget, so rename both together.
    /// </summary>
    public sealed class EntryViewModel : ViewModelBase
    {
        public string NameLabel;
        public RvbMeterViewModel Level = new() { Size = [0, 100] };
        public RvbToggleViewModel Favourite = new();

        public EntryViewModel(int number)
        {
            NameLabel = $"{number}";
            Level.InitValue = number;
            Favourite.IsOn = number % 2 == 0;
        }
    }
}
