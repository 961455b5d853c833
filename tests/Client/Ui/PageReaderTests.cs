/*
 * Loads HTML from a local AssetHost into a PageReader and checks the labels, links, forms, history
 * and failure screen that result. The page layout is read once into a static object, and each test
 * clones it under a screen of its own. Tests put pages into the host, call Open or Load, and Wait
 * then runs the game loop until PageFinished reports an address. Taps call the handlers directly,
 * without a pointer.
 */
using System.Text;
using Clubroom.Client.Tests.Delivery;
using Clubroom.Client.Ui.Pages;
using Clubroom.Engine.Animation;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Layouts;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Ui;
using Clubroom.Engine.Window;

namespace Clubroom.Client.Tests.Ui;

public sealed class PageReaderTests : IDisposable
{
    private static readonly SceneObject Layout = ReadLayout();

    private readonly AssetHost _host = new();
    private readonly PageReader _reader;
    private string? _finished;

    public PageReaderTests()
    {
        var screen = new SceneObject("Screen");
        // The size decides where text wraps, and so the heights and scroll positions that the
        // tests expect.
        screen.Transform.Size = new(600, 400);
        // Another test may have left a change of scene under way.
        screen.MoveTo(Scene.Persistent);
        _reader = Layout.Clone(screen).Get<PageReader>()!;
        _reader.PageFinished = address => _finished = address;
    }

    public void Dispose()
    {
        // Destroys the whole screen made in the constructor, not just the reader, and does so
        // while the host is still there.
        _reader.Owner.Root.Destroy();
        _host.Dispose();
    }

    /// <summary>
    /// A line break in the source vanishes between Japanese characters but becomes a space between
    /// Latin words. A trailing br and a blank paragraph leave nothing. An escaped &lt; is followed
    /// by a word joiner, so that the label does not take it for a tag, and bold that spans a
    /// paragraph is opened again in each line.
    /// </summary>
    [Theory]
    [InlineData("<h1>音楽室</h1>ようこそ", "h1:音楽室|p:ようこそ")]
    [InlineData("<p>一行目\n  二行目</p><p>two\n  words</p>", "p:一行目二行目|p:two words")]
    [InlineData("<p>あ<br>い<br></p><p> </p>", "p:あ\nい")]
    [InlineData("<p>x <b>bold</b> y</p>", "p:x <b>bold</b> y")]
    [InlineData("<p>1 &lt;b&gt; 2</p>", "p:1 <\u2060b> 2")]
    [InlineData("<b>太い<p>段落</p></b>", "p:<b>太い|p:<b>段落")]
    [InlineData("<ol start=3><li>三<li>四</ol>", "p:<indent=0>3.<indent=26><pos=26>三|p:<indent=0>4.<indent=26><pos=26>四")]
    [InlineData("<script>alert(1)</script><p hidden>x</p><style>p{}</style>見える", "p:見える")]
    public void Elements_become_lines_of_text(string html, string expected)
    {
        Open(html);
        Assert.Equal(expected, string.Join('|', Lines().Select(line => $"{line.Name}:{line.Text}")));
    }

    [Fact]
    public void A_table_gives_each_column_the_width_that_it_needs()
    {
        Open("<table><tr><th>カード<th>割合<tr><td>朝いちばんのファンファーレ、朝凪こはるのとても長い名前のカード<td>0.5%</table>");
        // The cells are children in reading order, so 0 and 2 form the first column, and 2 and 3
        // the second row.
        var cells = Content.Find("table")!.Children.Select(cell => cell.Transform).ToArray();
        Assert.Equal(4, cells.Length);
        Assert.True(cells[0].Size.X > cells[1].Size.X * 1.5f);
        Assert.Equal(cells[0].Size.X, cells[2].Size.X);
        Assert.Equal(cells[2].Size.Y, cells[3].Size.Y);
        Assert.True(cells[2].Size.Y > cells[0].Size.Y, "The long name takes more than one line.");
    }

    [Fact]
    public void Links_stay_inside_for_the_own_site_and_leave_for_others_and_run_nothing()
    {
        Add("/next", "<p>つぎ</p>");
        Open("<a href='/next'>A</a><p><a href='https://example.com/x'>B</a><p><a href='/next' target='_blank'>C</a><p><a href='javascript:alert(1)'>D</a><p><a href='clubroom://shop?arg=3'>E</a>");
        string? message = null;
        _reader.MessageReceived = uri => message = uri.AbsoluteUri;

        // The links count from 0 in document order. Link 0 is tapped last because it alone
        // replaces the page; CanGoBack being false shows that the four others left the history
        // untouched.
        Tap(1);
        Assert.Equal("https://example.com/x", App.OpenedPage?.AbsoluteUri);
        Tap(2);
        Assert.Equal(_host.Url + "/next", App.OpenedPage?.AbsoluteUri);
        Tap(3);
        Tap(4);
        // AbsoluteUri adds the slash after the host that the link itself lacks.
        Assert.Equal("clubroom://shop/?arg=3", message);
        Assert.False(_reader.CanGoBack);

        Tap(0);
        Wait();
        Assert.Equal("つぎ", Lines().Single().Text);
        // No Wait follows, so the former page must be back as soon as GoBack returns.
        _reader.GoBack();
        Assert.Equal(5, Lines().Count());
        Assert.True(_reader.CanGoForward);
    }

    [Fact]
    public void A_fragment_leads_to_its_element_and_back_to_where_the_reader_was()
    {
        var answers = string.Concat(Enumerable.Range(0, 40).Select(i => $"<h2 id='faq{i}'>質問{i}</h2><p>答え</p>"));
        Add("/faq", $"<a href='#faq20'>二十</a>{answers}");
        Load("/faq#faq10");
        var tenth = Content.Transform.AnchoredPosition.Y;
        // The target is on the same page, so the position is read at once, without a Wait.
        Tap(0);
        var twentieth = Content.Transform.AnchoredPosition.Y;
        Assert.InRange(tenth, 500, 1500);
        // Twenty questions lie above this target and ten above the other, so the offset about
        // doubles; the tolerance covers the paragraph with the link.
        Assert.InRange(twentieth, tenth * 1.9f, tenth * 2.1f);
        _reader.GoBack();
        Assert.Equal(tenth, Content.Transform.AnchoredPosition.Y, 1f);
    }

    [Fact]
    public void Forms_send_what_was_written_with_the_cookies_of_their_site()
    {
        Add("/done", "<p>ありがとう</p>");
        _host.Redirects["/start"] = "/code";
        Add("/code", "<form method=post action='/done'><input type=hidden name=id value=5><input name=code maxlength=4><input type=checkbox name=news><select name=way><option>a<option selected>b</select><button name=go value=1>おくる</button></form>");
        Load("/start");
        Content.GetBelow<InputField>().Single().Text = "A&B";
        Content.GetBelow<Button>().Last().Clicked!();
        Wait();
        // The unticked checkbox is left out, the option marked selected is sent, and the pressed
        // button adds its own name and value. The ampersand is escaped, or it would split the
        // field in two.
        Assert.Equal("id=5&code=A%26B&way=b&go=1", _host.Last.Body);
        Assert.Equal("seat=7", _host.Last.Headers["Cookie"]);
        Assert.Equal("ありがとう", Lines().Single().Text);
    }

    [Fact]
    public void What_names_the_player_is_told_to_no_other_host()
    {
        using var stranger = new AssetHost();
        stranger.Files["/"] = Encoding.UTF8.GetBytes("<p>ようこそ</p>");
        _host.Redirects["/away"] = stranger.Url + "/";
        Load("/away", new() { ["X-VRQ-SESSION"] = "secret" });
        // Shows that the header was sent at all, without which the next check would prove nothing.
        Assert.Equal("secret", _host.Last.Headers["X-VRQ-SESSION"]);
        Assert.Null(stranger.Last.Headers["X-VRQ-SESSION"]);
    }

    [Fact]
    public void A_page_that_cannot_be_had_ends_the_waiting_too_and_can_be_tried_again()
    {
        // One failure is enough for the first load; the retry below then gets the page.
        _host.Failures = 1;
        Open("<p>いた</p>");
        Assert.NotNull(_finished);
        var failure = _reader.Owner.Find("Failure")!;
        Assert.True(failure.IsActive);

        failure.GetBelow<Button>().Single().Clicked!();
        Wait();
        Assert.False(failure.IsActive);
        Assert.Equal("いた", Lines().Single().Text);
    }

    private SceneObject Content => _reader.Owner.Find("Content")!;

    private static SceneObject ReadLayout()
    {
        var layouts = new LayoutReader { Assets = (path, type) => type == typeof(Clip) ? new Clip(path, 1, false, []) : null }
            .AddComponents(typeof(Label).Assembly).AddClient();
        // The templates are added before the page is read, so that they are known when its markup
        // is resolved.
        foreach (var file in Directory.GetFiles(Path.Combine(GameFiles.Content, "templates")))
            layouts.AddTemplates(File.ReadAllText(file), file);
        return layouts.Read(File.ReadAllText(Path.Combine(GameFiles.Content, "Assets/App/Resources/WebPage.xml")), "WebPage");
    }

    /// <summary>
    /// A label without a name of its own goes by its parent's, which gives the element names, such
    /// as h1 or p, that the tests compare.
    /// </summary>
    private IEnumerable<(string Name, string Text)> Lines() => Content.GetBelow<Label>().Select(label =>
        (label.Owner.Name != "" ? label.Owner.Name : label.Owner.Parent!.Name, label.Text));

    private void Add(string address, string html) => _host.Files[address] = Encoding.UTF8.GetBytes(html);

    private void Open(string html)
    {
        Add("/page", html);
        Load("/page");
    }

    private void Load(string address, Dictionary<string, string>? headers = null)
    {
        _reader.Open(_host.Url + address, headers ?? []);
        Wait();
    }

    /// <summary>
    /// Clears _finished after the load was started, so it relies on PageFinished being raised from
    /// within GameLoop.Run. The short sleep gives the host time to answer. After 30 seconds the
    /// loop ends without an error, and the caller's own asserts must notice. One more frame runs
    /// after the finish.
    /// </summary>
    private void Wait()
    {
        _finished = null;
        for (var start = DateTime.Now; _finished is null && DateTime.Now - start < TimeSpan.FromSeconds(30); Thread.Sleep(5))
            GameLoop.Run(0.02);
        GameLoop.Run(0.02);
    }

    /// <summary>
    /// The closing bracket keeps link 1 from matching link 10. Single throws unless exactly one
    /// text holds the link.
    /// </summary>
    private void Tap(int link) => Content.GetBelow<PageText>().Single(text => text.Owner.Get<Label>()!.Text.Contains($"<link={link}>")).LinkTapped!(link);
}
