namespace Clubroom.Client.Ui.Texts;

/// <summary>What a type writer of a screen types.</summary>
public sealed class TypeWriterViewModel : ViewModelBase
{
    public bool IsSetText;

    /// <summary>Ends the line that is being typed, or the waiting after it.</summary>
    public bool Skip;

    public bool NewLineAutoMode;
    public bool NewPageAutoMode;
    public Action? OnEndFeed;

    private string[] _text = [];

    /// <summary>The pages.</summary>
    public string[] Text
    {
        get => _text;
        set => (_text, IsSetText) = (value, true);
    }
}

/// <summary>Drives the type writer of its object.</summary>
public sealed class TypeWriterView : ViewBase<TypeWriterViewModel>
{
    private TypeWriter? _TypeWriter;

    protected override void _Start()
    {
        if (_TypeWriter is { } writer && _ViewModel is { } model)
            (model.NewLineAutoMode, model.NewPageAutoMode) = (writer.NewLineAutoMode, writer.NewPageAutoMode);
    }

    protected override void _OnValueChange()
    {
        if (_TypeWriter is not { } writer || _ViewModel is not { } model)
            return;
        (writer.NewLineAutoMode, writer.SetNewPageAutoMode) = (model.NewLineAutoMode, model.NewPageAutoMode);
        writer.OnEndFeed = () =>
        {
            model.OnEndFeed?.Invoke();
            ViewMono.RefreshAll();
        };
        if (model.IsSetText)
            writer.Init(model.Text);
        if (model.Skip)
            writer.Skip = true;
        (model.IsSetText, model.Skip) = (false, false);
        RefreshFieldData();
    }
}
