/*
 * Types, composes and clicks into one InputField and checks its text, caret, selection and
 * callbacks. The constructor builds the field with a label and a placeholder and writes its three
 * callbacks to _log. The helpers put events into the static RawInput and then run the stage, so
 * that the field can take them in a frame. Expect compares the log with the events due and empties
 * it, so each call covers what came since the last clearing.
 */
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Ui;
using Clubroom.Engine.Window;

namespace Clubroom.Engine.Tests.Ui;

public sealed class InputFieldTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly InputField _field;
    private readonly List<string> _log = [];

    public InputFieldTests()
    {
        var target = _stage.Add("Field", 100, 100, 300, 40);
        _field = target.Add<InputField>();
        _field.Placeholder = new SceneObject("Placeholder", target).Add<Label>();
        _field.Label = new SceneObject("Label", target).Add<Label>();
        _field.Label.Transform.Fill();
        _field.Selected = text => _log.Add($"select {text}");
        _field.ValueChanged = text => _log.Add($"change {text}");
        _field.EditEnded = text => _log.Add($"end {text}");
        _stage.Run();
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Writing_begins_with_a_tap_and_ends_with_enter_or_a_tap_elsewhere()
    {
        // Without focus the field takes no text, so nothing of this reaches the log.
        Type("no one listens");
        Assert.True(_field.Placeholder!.Enabled);
        _stage.Click(150, 120);
        Type("みお");
        // Enter ends the editing of a single line, so the x typed after it is not taken.
        Press(Key.Enter);
        Type("x");
        Expect("select ", "change みお", "end みお");
        Assert.Equal(("みお", false), (_field.Label!.Text, _field.Placeholder.Enabled));

        _stage.Click(150, 120);
        _stage.Click(800, 500);
        Expect("select みお", "end みお");
    }

    [Fact]
    public void An_input_method_shows_its_text_at_the_caret_and_counts_only_when_it_is_decided()
    {
        _field.Text = "こん！";
        _log.Clear();
        _field.Focus();
        Press(Key.Left);
        // The caret stands before the last character, and the composed text shows there in the
        // label only. Text and ValueChanged wait for the typed result.
        Compose("に", 1);
        Compose("にち", 2);
        // While something is composed, Backspace deletes nothing of Text and Enter does not end
        // the editing; both are left to the input method.
        Press(Key.Backspace);
        Press(Key.Enter);
        Assert.Equal(("こんにち！", "こん！"), (_field.Label!.Text, _field.Text));
        Compose("", 0);
        Type("日");
        Assert.Equal("こん日！", _field.Text);
        Press(Key.Backspace);
        Expect("select こん！", "change こん日！", "change こん！");
    }

    [Fact]
    public void Pointers_put_the_caret_select_and_take_all()
    {
        _field.Label!.FontSize = 20;
        _field.Text = "あいうえおかきくけこさしすせそたちつてと";
        // At size 20 a character here is 20 wide, counted from x 100: 145 is 2.25 characters in
        // and goes to 2, and 205 is 5.25 and goes to 5. Typing replaces the three between.
        _stage.Click(145, 130);
        Assert.Equal((2, 2), (_field.CaretPosition, _field.SelectionAnchor));
        _stage.Press(145, 130);
        _stage.MoveTo(205, 130, frames: 3);
        _stage.Release();
        Type("ー");
        Assert.Equal("あいーかきくけこさしすせそたちつてと", _field.Text);

        // The end of a long text comes into sight, and a press there means what is seen there.
        Press(Key.End);
        // The 18 characters need 360 where there are 300, so the text is shifted until the caret
        // is near the right edge at 400.
        Assert.InRange(RawInput.TextArea!.Value.Left, 390, 400);
        _stage.Run(30);
        // This is some 14 left of the text's end, nearer to the boundary 20 before it, so the
        // caret lands one short. A second click there at once takes all.
        _stage.Click(386, 130);
        Assert.Equal(_field.Text.Length - 1, _field.CaretPosition);
        _stage.Click(386, 130);
        Assert.Equal((_field.Text.Length, 0), (_field.CaretPosition, _field.SelectionAnchor));
        _field.Leave();
        Assert.Null(RawInput.TextArea);
    }

    [Fact]
    public void Keys_move_select_copy_and_delete_whole_characters()
    {
        _field.Focus();
        // The emoji is one visible character made of five chars. Selecting and deleting must take
        // it whole, or a broken rest would stay in the text.
        Type("歌👩‍🎤と笛");
        Press(Key.Left);
        Press(Key.Left);
        Press(Key.Left, shift: true);
        Press(Key.C, control: true);
        Press(Key.Delete);
        Assert.Equal("歌と笛", _field.Text);
        Press(Key.End);
        Press(Key.V, control: true);
        Assert.Equal("歌と笛👩‍🎤", _field.Text);
        Press(Key.Backspace);
        Assert.Equal("歌と笛", _field.Text);
        Press(Key.A, control: true);
        Type("鼓");
        Assert.Equal("鼓", _field.Text);
    }

    [Fact]
    public void Escape_ends_what_is_composed_and_else_leaves_with_the_text_and_goes_on_as_the_back_key()
    {
        _field.Focus();
        Type("みさき");
        Compose("せ", 1);
        // While composing, the field uses Escape up and WentUp does not report it. The second time
        // Escape leaves the field and is reported, so others can react to it.
        PressEscape();
        Assert.Equal((true, false), (_field.IsFocused, RawInput.WentUp(Key.Escape)));

        Compose("", 0);
        PressEscape();
        Assert.Equal(("みさき", false, true), (_field.Text, _field.IsFocused, RawInput.WentUp(Key.Escape)));
    }

    /// <summary>
    /// Characters that do not fit are dropped singly, and later ones may still enter: with a limit
    /// of 3 and two taken, the emoji of five chars is left out whole and the last character fills
    /// the place. Some contents also convert: integers turn a full-width digit into a plain one,
    /// and names get capitals.
    /// </summary>
    [Theory]
    [InlineData(TextContent.Standard, 0, "a\nb\t１", "ab１")]
    [InlineData(TextContent.IntegerNumber, 0, "-1-2.3a４", "-1234")]
    [InlineData(TextContent.DecimalNumber, 0, "1.5.2", "1.52")]
    [InlineData(TextContent.Alphanumeric, 0, "a1_ー B", "a1B")]
    [InlineData(TextContent.Name, 0, " ann  lee", "Ann Lee")]
    [InlineData(TextContent.EmailAddress, 0, "ａ b@c＠d.jp", "ab@cd.jp")]
    [InlineData(TextContent.Pin, 4, "12a345", "1234")]
    [InlineData(TextContent.Standard, 3, "あい👩‍🎤う", "あいう")]
    public void Only_fitting_characters_enter(TextContent content, int limit, string typed, string text)
    {
        (_field.ContentType, _field.CharacterLimit) = (content, limit);
        _field.Focus();
        Type(typed);
        Assert.Equal(text, _field.Text);
    }

    [Fact]
    public void Secrets_are_neither_shown_nor_copied()
    {
        _field.ContentType = TextContent.Password;
        _field.Focus();
        // The clipboard is set first, because text left there by an earlier copy would spoil the
        // check.
        App.Clipboard = "";
        Type("abc");
        Press(Key.A, control: true);
        Press(Key.C, control: true);
        Assert.Equal(("●●●", ""), (_field.Label!.Text, App.Clipboard));
    }

    [Fact]
    public void Lines_begin_with_enter_where_there_may_be_several()
    {
        _field.LineType = TextLines.MultiNewline;
        _field.Focus();
        Type("一");
        Press(Key.Enter);
        Type("二");
        // Home goes to the start of the line, and with Control to the start of the whole text.
        Press(Key.Home);
        Type("第");
        Assert.Equal("一\n第二", _field.Text);
        Press(Key.Home, control: true);
        Type("第");
        Assert.Equal("第一\n第二", _field.Text);
    }

    [Fact]
    public void The_wheel_reads_a_long_text_until_the_player_goes_on_writing()
    {
        _field.LineType = TextLines.MultiNewline;
        _field.Text = string.Join('\n', Enumerable.Range(1, 20));
        _stage.Click(110, 130);
        var offset = _field.Transform.ContentOffset;
        Turn(-1);
        Turn(-1);
        Assert.True(_field.Transform.ContentOffset.Y > offset.Y + 80, $"{_field.Transform.ContentOffset}");
        Turn(100);
        Assert.Equal(offset, _field.Transform.ContentOffset);
        Press(Key.End, control: true);
        // The wheel moves only the view and leaves the caret at the end, so the typed character
        // goes in there and brings that place back into sight.
        Turn(100);
        Type("!");
        Assert.EndsWith("20!", _field.Text);
        Assert.True(_field.Transform.ContentOffset.Y > 300, $"{_field.Transform.ContentOffset}");

        void Turn(int notches)
        {
            RawInput.Turn(new(0, notches));
            _stage.Run(2);
        }
    }

    private void Type(string text)
    {
        RawInput.Type(text);
        _stage.Run();
    }

    private void Compose(string text, int caret)
    {
        RawInput.Compose(text, caret);
        _stage.Run();
    }

    /// <summary>Ends in the frame in which the key is let go.</summary>
    private void PressEscape()
    {
        RawInput.Press(Key.Escape);
        _stage.Run();
        RawInput.Release(Key.Escape);
        _stage.Run();
    }

    private void Press(Key key, bool shift = false, bool control = false)
    {
        if (shift)
            RawInput.Press(Key.Shift);
        if (control)
            RawInput.Press(Key.Control);
        // The key goes down and up before the next frame, with Shift or Control held around it, so
        // the field has to notice a press that is already over.
        RawInput.Press(key);
        RawInput.Release(key);
        RawInput.Release(Key.Shift);
        RawInput.Release(Key.Control);
        _stage.Run(3);
    }

    private void Expect(params string[] events)
    {
        Assert.Equal(events, _log);
        _log.Clear();
    }
}
