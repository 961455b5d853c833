using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Window;

namespace Clubroom.Engine.Ui;

/// <summary>Lets the player write a text, also through an input method for Japanese.</summary>
public class InputField : Selectable, IClickHandler, IDragHandler, IWheelHandler, IKeyReader
{
    private const float LinesPerNotch = 3;

    private static readonly Composition NoComposition = new("", 0);

    private string _text = "";
    [NotCloned]
    private readonly TextEditor _editor = new();
    [NotCloned]
    private Composition _composition = NoComposition;
    [NotCloned]
    private TextMarks? _marks;

    /// <summary>The wheel has moved the text: the caret may be out of sight until the player goes on writing.</summary>
    [NotCloned]
    private bool _isTurned;

    public string Text { get => _text; set => Set(value); }

    public TextContent ContentType { get; set; }

    public TextLines LineType { get; set; }

    /// <summary>The most characters that the text may have; 0: any number.</summary>
    public int CharacterLimit { get; set; }

    /// <summary>The label that shows the text; where it is too long, the object around the label cuts it.</summary>
    public Label? Label { get; set; }

    /// <summary>Shown while there is no text.</summary>
    public Graphic? Placeholder { get; set; }

    public float CaretWidth { get; set; } = 2;

    /// <summary>Multiplies with what lies under it, so that selected letters stay dark.</summary>
    public Colour SelectionColour { get; set; } = new(0.72f, 0.87f, 0.98f);

    public bool SelectsAllOnFocus { get; set; }

    /// <summary>Whether keys write into this field.</summary>
    [field: NotCloned]
    public bool IsFocused { get; private set; }

    /// <summary>Whether an input method shows text that is not decided yet.</summary>
    public bool IsComposing => _composition.Text.Length > 0;

    /// <summary>Where typed text goes.</summary>
    public int CaretPosition { get => _editor.Caret; set => _editor.Caret = value; }

    /// <summary>The end of the selection that is not the caret.</summary>
    public int SelectionAnchor { get => _editor.Anchor; set => _editor.Anchor = value; }

    /// <summary>Called when editing begins; setting none removes all listeners, as with the other two.</summary>
    public Action<string>? Selected { get; set; }

    /// <summary>Called with each new text, but not while an input method is still composing.</summary>
    public Action<string>? ValueChanged { get; set; }

    public Action<string>? EditEnded { get; set; }

    /// <summary>Tab leads out of a text that is being written, and so do the arrows for which a single line has no use.</summary>
    public bool Reads(Key key) => IsFocused && (IsComposing || !(key == Key.Tab || (key is Key.Up or Key.Down && LineType == TextLines.Single)));

    public void Set(string text, bool notify = true)
    {
        _editor.Replace(text ?? "");
        TakeText(notify);
    }

    /// <summary>Begins editing, as a tap on the field does.</summary>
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
        _editor.Replace(_text);
        _editor.Caret = _text.Length;
        if (SelectsAllOnFocus)
            _editor.SelectAll();
        _marks = Label.IsAlive() ? TextMarks.On(Label) : null;
        Selected?.Invoke(_text);
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        EndEdit();
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (!SelectsAllOnFocus || _editor.Start == _editor.End)
            PutCaret(pointer, extends: RawInput.IsDown(Key.Shift));
    }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (IsFocused && pointer is { ClickCount: > 1, IsDragging: false })
            _editor.SelectAll();
    }

    public virtual void OnDrag(PointerEvent pointer) => PutCaret(pointer, extends: true);

    /// <summary>The wheel moves a text that is higher than its field, or else what lies around.</summary>
    public void OnWheel(PointerEvent pointer)
    {
        if (Label.IsAlive() && Label.Owner.Parent is { } around && RangeOf(Label, around.Transform) is var (least, most) && most.Y > least.Y)
        {
            var way = new Vector2(0, -pointer.Wheel.Y * LinesPerNotch * Label.CaretAt(0).Height);
            (around.Transform.ContentOffset, _isTurned) = (Vector2.Clamp(around.Transform.ContentOffset + way, least, most), true);
        }
        else
        {
            EventSystem.Send<IWheelHandler>(EventSystem.FindHandler<IWheelHandler>(Owner.Parent), handler => handler.OnWheel(pointer));
        }
    }

    protected internal override void OnStart()
    {
        if (Label.IsAlive())
        {
            (Label.IsRich, Label.Wraps) = (false, Label.Wraps && LineType != TextLines.Single);
            Label.Owner.Parent?.GetOrAdd<Mask>();
        }
        ShowText();
    }

    protected internal override void OnFrame()
    {
        if (!IsFocused || EventSystem.Current?.Module.Reaches(Owner) != true)
            return;
        (_editor.Content, _editor.Limit, _editor.HasLines) = (ContentType, CharacterLimit, LineType != TextLines.Single);
        foreach (var step in RawInput.TextSteps)
        {
            Apply(step);
            if (!IsFocused)
                return;
        }
        TakeText(notify: true);
    }

    protected internal override void OnLateFrame()
    {
        if (IsFocused && _marks.IsAlive())
            ShowCaret(Label!, _marks);
    }

    protected internal override void OnDeactivate()
    {
        EndEdit();
        base.OnDeactivate();
    }

    private void Apply(TextStep step)
    {
        _isTurned = false;
        switch (step)
        {
            case TypedText typed:
                Compose(NoComposition);
                _editor.Insert(typed.Text);
                break;
            case Composition composition:
                Compose(composition);
                break;
            // While an input method composes, the keys are its own.
            case KeyStroke { Key: Key.Escape } when IsComposing:
                RawInput.Swallow(Key.Escape);
                break;
            case KeyStroke stroke when !IsComposing:
                Press(stroke);
                break;
        }
    }

    private void Compose(Composition composition)
    {
        if (composition.Text.Length > 0)
            _editor.DeleteSelection();
        _composition = composition;
        ShowText();
    }

    private void Press(KeyStroke stroke)
    {
        switch (stroke.Key)
        {
            case Key.Enter when LineType == TextLines.MultiNewline:
                _editor.Insert("\n");
                break;
            case Key.Enter:
                Finish();
                break;
            case Key.Escape:
                Leave();
                break;
            case Key.Up or Key.Down when Label.IsAlive():
                var caret = Label.CaretAt(_editor.Caret);
                var way = stroke.Key == Key.Up ? caret.Height : -caret.Height;
                _editor.MoveTo(Label.IndexAt(caret.Center + new Vector2(0, way * 1.2f)), stroke.Shift);
                break;
            case Key.C or Key.X when stroke.Control:
                Copy(isCut: stroke.Key == Key.X);
                break;
            case Key.V when stroke.Control:
                _editor.Insert(App.Clipboard);
                break;
            default:
                _editor.Press(stroke);
                break;
        }
    }

    /// <summary>Ends editing, and goes on to what the screen is about.</summary>
    private void Finish()
    {
        TakeText(notify: true);
        Leave();
        EventSystem.Current?.Module.BeginAnew();
    }

    private void Copy(bool isCut)
    {
        if (ContentType.IsHidden() || _editor.Selection.Length == 0)
            return;
        App.Clipboard = _editor.Selection;
        if (isCut)
            _editor.DeleteSelection();
    }

    private void PutCaret(PointerEvent pointer, bool extends)
    {
        if (!IsFocused || IsComposing || !pointer.IsPrimary || !Label.IsAlive())
            return;
        _isTurned = false;
        _editor.MoveTo(Label.IndexAt(pointer.ToLocal(Label.Transform)), extends);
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

    private void EndEdit()
    {
        if (!IsFocused)
            return;
        IsFocused = false;
        RawInput.TextArea = null;
        _composition = NoComposition;
        ShowText();
        _marks?.Owner.Destroy();
        if (Label.IsAlive() && Label.Owner.Parent is { } around)
            around.Transform.ContentOffset = Vector2.Zero;
        EditEnded?.Invoke(_text);
    }

    private void ShowText()
    {
        var text = IsFocused ? _editor.Text : _text;
        var shown = ContentType.IsHidden() ? new string('●', text.Length) : text;
        if (IsComposing)
            shown = shown.Insert(_editor.Caret, _composition.Text);
        if (Label.IsAlive())
            Label.Text = shown;
        if (Placeholder.IsAlive())
            Placeholder.Enabled = shown.Length == 0;
    }

    private void ShowCaret(Label label, TextMarks marks)
    {
        var (caret, undecided) = (_editor.Caret, _composition.Text.Length);
        (marks.CaretWidth, marks.SelectionColour) = (CaretWidth, SelectionColour);
        marks.Places = new(caret + Math.Min(_composition.Caret, undecided), _editor.Start.._editor.End, caret..(caret + undecided));

        var place = label.CaretAt(marks.Places.Caret);
        if (!_isTurned && label.Owner.Parent is { } around)
            around.Transform.ContentOffset = OffsetFor(label, place, around.Transform);
        var (from, to) = (label.Transform.ToScreen(place.Position), label.Transform.ToScreen(place.Position + place.Size));
        RawInput.TextArea = new(from, to - from);
    }

    /// <summary>How far a text that is too large has to move so that its caret is seen and no room is wasted.</summary>
    private Vector2 OffsetFor(Label label, Rect caret, Transform around)
    {
        var (view, rest, (least, most)) = (around.Rect, RestOf(label, around), RangeOf(label, around));
        var offset = Vector2.Clamp(around.ContentOffset, least, most);
        offset = Vector2.Min(offset, new(view.Right - rest.X - caret.Left - CaretWidth, view.Top - rest.Y - caret.Top));
        return Vector2.Max(offset, new(view.Left - rest.X - caret.Left, view.Bottom - rest.Y - caret.Bottom));
    }

    /// <summary>How far a text that is too large can move, from its beginning to its end.</summary>
    private (Vector2 Least, Vector2 Most) RangeOf(Label label, Transform around)
    {
        var (view, rest, first, last) = (around.Rect, RestOf(label, around), label.CaretAt(0), label.CaretAt(label.Text.Length));
        return (
            new(Math.Min(0, view.Right - rest.X - last.Left - CaretWidth), Math.Min(0, view.Top - rest.Y - first.Top)),
            new(Math.Max(0, view.Left - rest.X - first.Left), Math.Max(0, view.Bottom - rest.Y - last.Bottom)));
    }

    /// <summary>Where the label lies while nothing has moved it.</summary>
    private static Vector2 RestOf(Label label, Transform around) =>
        new Vector2(label.Transform.LocalPosition.X, label.Transform.LocalPosition.Y) - around.ContentOffset;
}
