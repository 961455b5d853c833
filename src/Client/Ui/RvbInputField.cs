using Clubroom.Engine.Input;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui;

/// <summary>A text that the player writes, and what the screen does with it on the way.</summary>
public sealed class InputFieldModel : IElementModel
{
    public string Text = "";
    public TextContent ContentType;

    /// <summary>Long lines go on outside of the field instead of wrapping.</summary>
    public bool IsWrapping = true;

    /// <summary>Called when the player begins to write.</summary>
    public Action? OnEditStart;

    public Action<string>? OnValueChange;

    /// <summary>Gives what is kept of a text.</summary>
    public Func<string, string>? OnValidateInput;

    public Action<string>? OnEditEnd;

    public TextLines LineType => ContentType switch
    {
        TextContent.Standard or TextContent.Autocorrected => TextLines.MultiNewline,
        TextContent.Custom when !IsWrapping => TextLines.MultiSubmit,
        _ => TextLines.Single,
    };

    void IElementModel.Show(SceneObject target, bool isChanged, bool isSync) => target.Get<RvbInputField>()?.Attach(this);
}

/// <summary>A text field that a view model drives by one value.</summary>
public sealed class RvbInputField : InputField
{
    [NotCloned]
    private InputFieldModel? _Model;

    /// <summary>What the layout says of long lines.</summary>
    [NotCloned]
    private bool? _wraps;

    public void Attach(InputFieldModel? model)
    {
        if (model != _Model)
            _Init(model);
        // An input method's text is not decided yet and belongs to nobody but the field.
        if (!IsComposing && Text != (model?.Text ?? ""))
            Set(model?.Text ?? "", notify: false);
    }

    private void _Init(InputFieldModel? model)
    {
        (_Model, Selected, ValueChanged, EditEnded) = (model, null, null, null);
        if (model is null)
            return;
        (ContentType, LineType, SelectsAllOnFocus) = (model.ContentType, HasRoomForLines ? model.LineType : TextLines.Single, false);
        if (Label.IsAlive())
            Label.Wraps = (_wraps ??= Label.Wraps) && !model.IsWrapping;
        Selected = _ => Tell(model.OnEditStart);
        EditEnded = text => Tell(model.OnEditEnd is { } end ? () => end(text) : null);
        ValueChanged = text =>
        {
            model.Text = model.OnValidateInput?.Invoke(text) ?? text;
            if (model.Text != text)
                Set(model.Text, notify: false);
            Tell(model.OnValueChange is { } change ? () => change(model.Text) : null);
        };
    }

    /// <summary>In a field as high as one line, a second one would be out of sight.</summary>
    private bool HasRoomForLines => Label is not { } label || Transform.Size.Y >= 3 * label.FontSize;

    private static void Tell(Action? listener)
    {
        if (listener is null)
            return;
        listener();
        ViewMono.RefreshAll();
    }
}

/// <summary>Plays an effect each time a text field begins to take text, once the finger is off it.</summary>
public sealed class InputFieldBehavior : Component
{
    public RvbPartsAnimation OnSelectAnimation = new();

    [NotCloned]
    private bool _hasPlayed;

    protected override void OnFrame()
    {
        if (Owner.Get<InputField>() is not { IsFocused: true })
            _hasPlayed = false;
        else if (!_hasPlayed && !RawInput.PointerIsDown)
        {
            _hasPlayed = true;
            OnSelectAnimation.Play();
        }
    }
}
