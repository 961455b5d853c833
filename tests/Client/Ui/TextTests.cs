/*
 * Checks three parts of text display: the markup that ties readings to characters, the component
 * that places and reveals those readings, and the typewriter that feeds out pages. Every test
 * works under a screen object of its own, which sits in the persistent scene and goes when the
 * test is disposed. Time moves only when a helper runs the game loop: Frames goes by sixtieths of
 * a second, for the typewriter, and Pass by the clock's fixed step, for the feed of readings.
 */
using Clubroom.Client.Ui.Texts;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Tests.Ui;

public sealed class TextTests : IDisposable
{
    private readonly SceneObject _screen = new("Screen");

    public TextTests()
    {
        _screen.Transform.Size = new(600, 200);
        // Another test may have left a change of scene under way.
        _screen.MoveTo(Scene.Persistent);
    }

    public void Dispose() => _screen.Destroy();

    /// <summary>
    /// Only brackets with characters, one unescaped colon and a reading count. Two colons leave
    /// "[b:c:d]" as plain text, and "[:x]" vanishes because it has no characters to stand over. A
    /// backslash frees a bracket or a colon but stays in front of anything else, as in "\x".
    /// </summary>
    [Theory]
    [InlineData("a[bc:xyz]d", "abcd", "1+2:xyz")]
    [InlineData("a[b:c:d]e", "a[b:c:d]e", "")]
    [InlineData("a[b]c[d:e]f", "a[b]cdf", "5+1:e")]
    [InlineData(@"\[a\] [b\::c] \x", @"[a] b: \x", "4+2:c")]
    [InlineData("[:x]a[b:y]", "ab", "1+1:y")]
    [InlineData("[a:x][bc:yz]]:[", "abc]:[", "0+1:x 1+2:yz")]
    public void Readings_are_told_from_text(string source, string text, string rubies)
    {
        var markup = new RubyMarkup(source);
        Assert.Equal(text, markup.Text);
        // Writes a reading as index+count:reading, with the index counted in the text without
        // markup. In "a[bc:xyz]d" the reading covers "bc" in "abcd", which gives 1+2:xyz.
        Assert.Equal(rubies, string.Join(' ', markup.Rubies.Select(r => $"{r.TargetIndex}+{r.TargetCount}:{string.Concat(r.Characters.Select(c => c.Value))}")));
        // The numbering of the reading's characters runs on from one reading to the next instead
        // of starting again at 0.
        Assert.Equal(Enumerable.Range(0, markup.Ruby.Length), markup.Rubies.SelectMany(r => r.Characters).Select(c => c.ParsedIndex));
    }

    [Fact]
    public void A_reading_stands_above_the_middle_of_its_characters()
    {
        var ruby = AddRuby("ああ[音楽室:おんがく]で");
        var (text, above) = (ruby.TextObj, ruby.RubyObj);
        // Character 3 is the middle one of the three under the reading. The four characters of the
        // reading have no middle one, so the mean of the first and last stands for it.
        Assert.Equal(text.GetCenterPosition(3).X, (above.GetCenterPosition(0).X + above.GetCenterPosition(3).X) / 2, 0.5f);
        Assert.Equal(text.GetCenterPosition(3).Y + 18, above.GetCenterPosition(0).Y, 0.5f);
    }

    [Fact]
    public void A_text_appears_with_its_readings_and_tells_its_end_once()
    {
        var ruby = AddRuby("あ[音楽:おんがく]で[吹:ふ]く");
        var ended = 0;
        // One character shows at once and another follows every 2 steps: 1 after 0 steps, 3 after
        // 4 and 5 after 8. The sixth is still missing then, so the end is not yet reported.
        ruby.PlayFeed(0, ruby.Text.Length - 1, 2, () => ended++);
        Assert.Equal("あ", Seen(ruby.TextObj));

        Pass(steps: 4);
        Assert.Equal("あ音楽", Seen(ruby.TextObj));
        Assert.InRange(Seen(ruby.RubyObj).Length, 2, 3);
        Pass(steps: 4);
        Assert.Equal("おんがくふ", Seen(ruby.RubyObj));
        Assert.Equal(0, ended);
        Pass(steps: 20);
        Assert.Equal(("あ音楽で吹く", 1), (Seen(ruby.TextObj), ended));

        // An end of 99 lies beyond the six characters and still shows them all. Skipping doesn't
        // call the callback, so the count stays at 1.
        ruby.PlayFeed(0, 99, 5, () => ended++);
        ruby.Skip();
        Pass(steps: 100);
        Assert.Equal(("あ音楽で吹く", 1), (Seen(ruby.TextObj), ended));
    }

    [Fact]
    public void A_character_takes_a_frame_and_a_tag_none()
    {
        var writer = AddWriter();
        writer.Init(["0123<color=#FF0000>45</color>6789"]);
        // One character more than the frames run is visible, so 3 frames show 4. The tag then
        // comes together with the "4" in a single frame, and after 9 frames all ten digits stand;
        // the waiting sign needs the tenth.
        Frames(3);
        Assert.Equal("0123", writer.TextLabel!.Text);
        Frames(1);
        Assert.Equal("0123<color=#FF0000>4", writer.TextLabel.Text);
        Frames(5);
        Assert.False(writer.WaitStateObject!.Active);
        Frames(1);
        Assert.True(writer.WaitStateObject.Active);
    }

    [Fact]
    public void A_tap_ends_the_line_and_the_next_one_goes_on()
    {
        var writer = AddWriter();
        var isDone = false;
        writer.OnEndFeed = () => isDone = true;
        // A skip asked for before Init must not carry over, or the first line would be complete
        // after two frames instead of reading "fir".
        writer.Skip = true;
        writer.Init(["first line\nsecond", "last"]);
        Frames(2);
        Assert.Equal("fir", writer.TextLabel!.Text);

        Tap(writer);
        Assert.Equal("first line\n", writer.TextLabel.Text);
        // However long it waits, a finished line stays until a tap. Of the next two taps, the
        // first starts the second line and the other completes it.
        Frames(200);
        Assert.Equal("first line\n", writer.TextLabel.Text);
        Tap(writer);
        Tap(writer);
        Assert.Equal("first line\nsecond", writer.TextLabel.Text);
        Tap(writer);
        Assert.StartsWith("l", writer.TextLabel.Text);

        writer.SetNewPageAutoMode = true;
        // The four letters of "last" and the delay of 10 frames must both pass before the end is
        // told, and three more frames are enough for it.
        Frames(4 + writer.NewPageDelay);
        Assert.False(isDone);
        Frames(3);
        Assert.True(isDone);
    }

    private static void Tap(TypeWriter writer)
    {
        writer.Skip = true;
        Frames(1);
    }

    private static void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            GameLoop.Run(1 / 60.0);
    }

    private static void Pass(int steps)
    {
        for (var i = 0; i < steps; i++)
            GameLoop.Run(GameClock.StepTime);
    }

    /// <summary>
    /// Goes by the glyphs' alpha, since a label holds its whole text while part of it is still
    /// hidden.
    /// </summary>
    private static string Seen(Label label) => string.Concat(label.Glyphs.Where(g => g.Alpha > 0).Select(g => label.Text[g.Index]));

    private RubyText AddRuby(string text)
    {
        var target = new SceneObject("Text", _screen);
        target.Transform.Fill();
        target.Add<Label>().FontSize = 24;
        var ruby = target.Add<RubyText>();
        ruby.Text = text;
        // Gives the component one update before a test reads its labels, with a time too short to
        // matter.
        GameLoop.Run(0.001);
        return ruby;
    }

    private TypeWriter AddWriter()
    {
        var target = new SceneObject("Writer", _screen);
        var writer = target.Add<TypeWriter>();
        (writer.TextLabel, writer.WaitStateObject, writer.NewPageDelay) = (target.Add<Label>(), new SceneObject("Wait", target) { Active = false }, 10);
        return writer;
    }
}
