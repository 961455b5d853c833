namespace Clubroom.Client.Media.Students;

/// <summary>What a student says: her name, the line, and whether it is heard.</summary>
public sealed class CharaLabelViewModel : ViewModelBase
{
    /// <summary>Whoever speaks alone needs none.</summary>
    [Optional]
    public string NameLabel = "";

    public string MessageLabel = "";

    [Optional]
    public ViewState VoiceIcon = ViewState.Invisible;

    /// <summary>The student whose colours the name is shown in.</summary>
    public MstCharacters? MstChara;
}

/// <summary>The parts of a line's box that take a student's colours.</summary>
public sealed class CharaSerifBehaviour : Component
{
    public Image? NameBackGround;
    public Label? NameLabel;
}

public sealed class CharaLabelView : ViewBase<CharaLabelViewModel>
{
    private CharaSerifBehaviour? _serif;

    protected override void _Start() => _serif = _Mono.Owner.GetBelow<CharaSerifBehaviour>(withInactive: true).FirstOrDefault();

    protected override void _OnValueChange()
    {
        if (_ViewModel!.MstChara is { } student && _serif is { NameBackGround: { } background, NameLabel: { } name })
            Util.Character.SetNameBoxColor(background, name, student.id);
    }
}
