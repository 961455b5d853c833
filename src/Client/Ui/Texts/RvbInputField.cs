using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui.Texts;

/// <summary>A text that the player writes.</summary>
public sealed class InputFieldModel : IElementModel
{
    public string Text = "";
    public TextContent ContentType;

    /// <summary>Long lines go on outside of the field instead of wrapping.</summary>
    public bool IsWrapping = true;

    public Action? OnEditStart;

    /// <summary>Told each new text, after <see cref="OnValidateInput"/>.</summary>
    public Action<string>? OnValueChange;

    /// <summary>Rewrites the text on every change.</summary>
    public Func<string, string>? OnValidateInput;

    public Action<string>? OnEditEnd;

    public TextLines LineType => ContentType is TextContent.Standard or TextContent.Autocorrected ? TextLines.MultiNewline : TextLines.Single;

    void IElementModel.Show(SceneObject target, bool isChanged, bool isSync) => target.Get<RvbInputField>()?.Attach(this);
}

/// <summary>The text field of screens, driven by an <see cref="InputFieldModel"/>.</summary>
public sealed class RvbInputField : InputField
{
    [NotCloned]
    private InputFieldModel? _Model;

    public void Attach(InputFieldModel? model)
    {
        if (model != _Model)
            _Init(model);
        SetText(_Model?.Text ?? "");
    }

    public void SetText(string text)
    {
        // What an input method has not decided yet would be lost.
        if (!IsComposing && text != Text)
            Set(text, notify: false);
    }

    private void _Init(InputFieldModel? model)
    {
        (Selected, ValueChanged, EditEnded) = (null, null, null);
        _Model = model;
        if (model is null)
            return;
        (ContentType, LineType, SelectsAllOnFocus, CaretWidth) = (model.ContentType, model.LineType, false, 2);
        if (Label.IsAlive())
            (Label.IsRich, Label.Wraps) = (false, Label.Wraps && !model.IsWrapping);

        Selected = _ => Tell(model.OnEditStart);
        EditEnded = text => Tell(model.OnEditEnd is { } tell ? () => tell(text) : null);
        ValueChanged = text =>
        {
            text = model.OnValidateInput?.Invoke(text) ?? text;
            model.Text = text;
            SetText(text);
            Tell(model.OnValueChange is { } tell ? () => tell(text) : null);
        };
    }

    private static void Tell(Action? listener)
    {
        if (listener is null)
            return;
        listener();
        ViewMono.RefreshAll();
    }
}
