using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Ui;

/// <summary>Lets the player write a text, also through an input method for Japanese.</summary>
public class InputField : Selectable
{
    [NotCloned]
    private readonly TextEditor _editor = new();
    private string _text = "";
    [NotCloned]
    private string _textBefore = "";
    [NotCloned]
    private Composition _composition = new("", 0);

    public string Text { get => _text; set => Set(value); }

    public TextContent ContentType { get; set; }

    public TextLines LineType { get; set; }

    /// <summary>The most characters that the text may have; 0: any number.</summary>
    public int CharacterLimit { get; set; }

    /// <summary>The label that shows the text.</summary>
    public Label? Label { get; set; }

    /// <summary>Shown while there is no text.</summary>
    public Graphic? Placeholder { get; set; }

    public float CaretWidth { get; set; } = 2;

    public bool SelectsAllOnFocus { get; set; }

    /// <summary>Whether keys write into this field.</summary>
    [field: NotCloned]
    public bool IsFocused { get; private set; }

    /// <summary>Where typed text goes.</summary>
    public int CaretPosition { get => _editor.Caret; set => _editor.Caret = value; }

    /// <summary>The end of the selection that is not the caret.</summary>
    public int SelectionAnchor { get => _editor.Anchor; set => _editor.Anchor = value; }

    /// <summary>Called when editing begins; setting none removes all listeners, as with the other two.</summary>
    public Action<string>? Selected { get; set; }

    /// <summary>Called with each new text, but not while an input method is still composing.</summary>
    public Action<string>? ValueChanged { get; set; }

    public Action<string>? EditEnded { get; set; }

    public void Set(string text, bool notify = true)
    {
        text ??= "";
        _editor.Replace(text);
        TakeText(notify);
    }

    /// <summary>Begins editing as a tap on the field does.</summary>
    public void Focus() => EventSystem.Current?.Select(Owner);

    /// <summary>Ends editing.</summary>
    public void Leave()
    {
        if (IsFocused)
            EventSystem.Current?.Select(null);
    }

    public override void OnSelect()
    {
        base.OnSelect();
        if (!CanInteract || IsFocused)
            return;
        IsFocused = true;
        _textBefore = _text;
        _editor.Replace(_text);
        _editor.Caret = _text.Length;
        if (SelectsAllOnFocus)
            _editor.SelectAll();
        Selected?.Invoke(_text);
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        EndEdit();
    }

    protected internal override void OnCreate() => ShowText();

    protected internal override void OnFrame()
    {
        if (!IsFocused || EventSystem.Current?.Module.Reaches(Owner) != true)
            return;
        foreach (var step in RawInput.TextSteps)
        {
            Apply(step);
            if (!IsFocused)
                return;
        }
        TakeText(notify: true);
    }

    protected internal override void OnDeactivate()
    {
        EndEdit();
        base.OnDeactivate();
    }

    private void Apply(TextStep step)
    {
        _editor.Content = ContentType;
        _editor.Limit = CharacterLimit;
        _editor.HasLines = LineType != TextLines.Single;
        switch (step)
        {
            case TypedText typed:
                _composition = new("", 0);
                _editor.Insert(typed.Text);
                break;
            case Composition composition:
                if (composition.Text.Length > 0)
                    _editor.DeleteSelection();
                _composition = composition;
                ShowText();
                break;
            // While an input method composes, the keys are its own.
            case KeyStroke stroke when _composition.Text.Length == 0:
                Press(stroke);
                break;
        }
    }

    private void Press(KeyStroke stroke)
    {
        switch (stroke.Key)
        {
            case Key.Enter when LineType == TextLines.MultiNewline:
                _editor.Insert("\n");
                break;
            case Key.Enter:
                TakeText(notify: true);
                Leave();
                break;
            case Key.Escape:
                RawInput.Swallow(Key.Escape);
                _editor.Replace(_textBefore);
                TakeText(notify: true);
                Leave();
                break;
            case Key.C or Key.X when stroke.Control && !ContentType.IsHidden():
                if (_editor.Selection.Length == 0)
                    break;
                Clipboard.Text = _editor.Selection;
                if (stroke.Key == Key.X)
                    _editor.DeleteSelection();
                break;
            case Key.V when stroke.Control:
                _editor.Insert(Clipboard.Text);
                break;
            default:
                _editor.Press(stroke);
                break;
        }
    }

    private void EndEdit()
    {
        if (!IsFocused)
            return;
        IsFocused = false;
        _composition = new("", 0);
        RawInput.TextArea = null;
        ShowText();
        EditEnded?.Invoke(_text);
    }

    private void TakeText(bool notify)
    {
        if (_editor.Text == _text)
            return;
        _text = _editor.Text;
        ShowText();
        if (notify)
            ValueChanged?.Invoke(_text);
    }

    private void ShowText()
    {
        var shown = (ContentType.IsHidden() ? new string('●', _text.Length) : _text).Insert(Math.Min(_editor.Caret, _text.Length), _composition.Text);
        if (Label.IsAlive())
            Label.Text = shown;
        if (Placeholder.IsAlive())
            Placeholder.Enabled = shown.Length == 0;
    }
}
