using System.Numerics;
using static Clubroom.Client.Screens.Missions.LoginBonusAnimDefine;

namespace Clubroom.Client.Screens.Missions;

/// <summary>One reward among those of a login bonus.</summary>
public sealed class LoginBonusPanelViewModel : ViewModelBase
{
    public AnimModel AnimModel = new AnimModel().Add(PANEL_INIT);
    public ThumbnailViewModelBase ThumSquare = new();

    [Optional]
    public LoginBonusDayLabelViewModel DayLabel = new();
    [Optional]
    public ViewState DayLabel_State = ViewState.Invisible, TodayNotes_State = ViewState.Invisible;
    [Optional]
    public string CountLabel = "", ToneLabel = "", TodayLabel = "";

    /// <summary>The shape of the panel, if it depends on the day.</summary>
    internal ChimeBar? Bar { get; init; }

    /// <summary>Has the panel play one of its clips.</summary>
    internal void Play(string clip, Action? next = null) => AnimModel = new AnimModel().Add(clip).OnComplete(() => next?.Invoke());
}

/// <summary>A bar's colour and measures. What stands on it grows with its width.</summary>
internal sealed record ChimeBar(string Colour, Vector2 Size)
{
    /// <summary>The colour of today's.</summary>
    public const string Brass = "#FFC23C";
}

/// <summary>Shapes a panel as the bar that it is.</summary>
public sealed class LoginBonusPanelView : ViewBase<LoginBonusPanelViewModel>
{
    private Image? _Face;
    private SceneObject? _Body;

    protected override void _OnValueChange()
    {
        if (_ViewModel?.Bar is not { } bar || _Face is null || _Body is null)
            return;
        _Face.Colour = Colour.Parse(bar.Colour);
        _Mono.Owner.Transform.Size = bar.Size;
        _Body.Transform.LocalScale = new(bar.Size.X / _Body.Transform.Size.X);
    }
}

public sealed class LoginBonusDayLabelViewModel : ViewModelBase
{
    [Optional]
    public string Text = "", TextColor = "#2B2746", BgColor = "#FFFFFF";
}

/// <summary>A label whose colours come as codes.</summary>
public sealed class LoginBonusDayLabelView : ViewBase<LoginBonusDayLabelViewModel>
{
    private Label? _text;
    private Image? _background;

    protected override void _Start()
    {
        _text = _Mono.Owner.GetBelow<Label>(withInactive: true).FirstOrDefault();
        _background = _Mono.Owner.GetBelow<Image>(withInactive: true).FirstOrDefault();
    }

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { } model || _text is null || _background is null)
            return;
        (_text.Text, _text.Colour, _background.Colour) = (model.Text, _CodeToColor(model.TextColor), _CodeToColor(model.BgColor));
    }

    /// <summary>A code that nobody can read makes the label transparent.</summary>
    private static Colour _CodeToColor(string code)
    {
        if (Colour.TryParse(code, out var colour))
            return colour;
        Log.Warning($"Unknown color code... {code}");
        return default;
    }
}
