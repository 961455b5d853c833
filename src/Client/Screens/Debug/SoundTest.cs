/*
 * Collects sounds by kind and number, loads them and plays them singly or in a row. The screen is
 * used in two rounds: AddTargets first fills the list of targets, then the load button opens the
 * same scene again with these sounds in a SoundTestLinker. In the second round _Action turns them
 * into play panels. Each panel owns a SoundModel, whose OnComplete decides what follows its end;
 * PlayAll and StopAll replace these handlers to join the panels into a chain or to break it.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Clubroom.Engine.Ui;
using static Define.Story;

namespace Clubroom.Client.Screens.Debug;

/// <summary>What the screen is opened with: the sounds that are loaded on the way.</summary>
public sealed class SoundTestLinker
{
    public IReadOnlyList<SoundTestSoundModel> PlayList = [];
}

/// <summary>
/// A path together with the channel on which it is to be played, as the path alone doesn't tell
/// Play where to put it.
/// </summary>
public sealed record SoundTestSoundModel(string Path, SoundManager.Types SoundType)
{
    /// <summary>
    /// Used as the label and also as the key by which AddTargets recognises duplicates. A path
    /// without this folder stays as it is.
    /// </summary>
    public string PathShort => Path.Replace("Assets/GameResources/ja/Sounds/", "");
}

public sealed class SoundTestViewModel : ViewModelBase
{
    public RvbScrollViewModel<SoundTestTypeSelectPanelModel> TypeSelectScroll = new();
    public string InputLabel01 = "", InputLabel02 = "";
    public InputFieldModel InputFieldId01 = new(), InputFieldId02 = new();
    public ViewState InputFieldId01_ViewState, InputFieldId02_ViewState;
    public ViewState InputErrorLabel01_ViewState, InputErrorLabel02_ViewState;
    public TapAction? AddButton;
    public RvbScrollViewModel<SoundTestLoadTargetPanelModel> LoadTargetScroll = new();
    public TapAction? LoadSoundButton;
    public TapAction? PlayAllButton, PauseAllButton, StopAllButton;
    /// <summary>
    /// At first nothing plays, so there is nothing to stop. ShowPlayingAll later switches the two
    /// buttons against each other.
    /// </summary>
    public ViewState PlayAllButton_ViewState, StopAllButton_ViewState = ViewState.Disable;
    public RvbScrollViewModel<SoundTestPlayListPanelModel> PlayListScroll = new();
}

public sealed class SoundTestTypeSelectPanelModel : ViewModelBase
{
    public string Label = "";
    public TapAction? Button;
}

public sealed class SoundTestLoadTargetPanelModel : ViewModelBase
{
    public string Text = "";
    public TapAction? DeleteButton;

    /// <summary>
    /// The full sound behind the shortened text, needed when the load button builds the next play
    /// list.
    /// </summary>
    internal SoundTestSoundModel Sound = null!;
}

public sealed class SoundTestPlayListPanelModel : ViewModelBase
{
    public string PathText = "";
    public ViewState PlayingLabel_ViewState = ViewState.Invisible;
    public TapAction? PlayButton, PauseButton, StopButton;
    public ViewState PlayButton_ViewState, PauseButton_ViewState, StopButton_ViewState;

    internal SoundModel SoundModel = null!;
    /// <summary>
    /// The same action as PlayButton, for PlayAll to call from code.
    /// </summary>
    internal Action Play = null!;

    /// <summary>
    /// Sets the three buttons together, as they are locked and released as one while all sounds
    /// play in a row.
    /// </summary>
    internal ViewState Buttons
    {
        set => (PlayButton_ViewState, PauseButton_ViewState, StopButton_ViewState) = (value, value, value);
    }
}

/// <summary>Loads any sounds of the game by their numbers, and plays them as screens do: one by one, or one after another.</summary>
public sealed partial class SoundTestController : Controller<SoundTestViewModel, SoundTestLinker>
{
    /// <summary>
    /// One row for each kind on offer: name, channel, labels of the inputs and the way from numbers
    /// to path. A new kind needs only a new row. Kinds without a second label ignore the second
    /// number.
    /// </summary>
    private static readonly SoundKind[] Kinds =
    [
        new("Bgm", SoundManager.Types.BGM, "BGM ID", null, (id, _) => Rpath.Bgm(id)),
        new("Se", SoundManager.Types.SE, "SE ID", null, (id, _) => Rpath.Se(id)),
        new("Voice", SoundManager.Types.Voice, "キャラID", "ボイスID", Rpath.Voice),
        new("ScenarioBgm", SoundManager.Types.BGM, "シナリオBGM ID", null, (id, _) => Rpath.ScenarioBgm(id)),
        new("ScenarioSe", SoundManager.Types.SE, "シナリオSE ID", null, (id, _) => Rpath.ScenarioSe(id)),
        new("ScenarioVoiceMain", SoundManager.Types.Voice, "メインストーリーID", "ボイスID", (id, voice) => Rpath.ScenarioVoice((int)StoryType.Main, id, $"{voice:D5}")),
        new("ContentsVoice", SoundManager.Types.Voice, "コンテンツVoiceID", null, (id, _) => Rpath.ContentsVoice(id)),
    ];

    private SoundTestViewModel _ViewModel = null!;
    private SoundKind _kind = Kinds[0];
    /// <summary>
    /// Tells completion handlers that the row was stopped, so that they don't start the next sound.
    /// </summary>
    private bool _AllStop;

    /// <summary>Reads numbers and ranges such as "1-3,5".</summary>
    public static List<int> _ParseIds(string text)
    {
        var ids = new List<int>();
        // Text that is empty or has other characters gives no numbers at all. The check lets odd
        // pieces such as "1--2" or "3-" through, so each piece is parsed with care below.
        foreach (var piece in _IsIncorrectIds(text) ? [] : text.Split(','))
        {
            // "1-3,5" becomes 1, 2, 3, 5. A backward range such as "5-3" adds nothing, since its
            // count is held at 0. With more than one hyphen, as in "1-2-3", just the first number
            // is taken.
            var parts = piece.Split('-');
            if (!int.TryParse(parts[0], CultureInfo.InvariantCulture, out var first))
                Log.Warning("不正な値を検知");
            else if (parts.Length != 2)
                ids.Add(first);
            else if (int.TryParse(parts[1], CultureInfo.InvariantCulture, out var last))
                ids.AddRange(Enumerable.Range(first, Math.Max(0, last - first + 1)));
        }
        return ids;
    }

    protected override void _Action(SoundTestViewModel viewModel, SoundTestLinker? args)
    {
        // Comes first because Choose and the panel actions use the field.
        _ViewModel = viewModel;
        _Sound.Bgm = null;
        viewModel.PlayListScroll.List = [.. (args?.PlayList ?? []).Select(CreatePanel)];
        viewModel.TypeSelectScroll.List = [.. Kinds.Select(kind => new SoundTestTypeSelectPanelModel { Label = kind.Name, Button = () => Choose(kind) })];
        viewModel.InputFieldId01 = CreateInput(state => viewModel.InputErrorLabel01_ViewState = state);
        viewModel.InputFieldId02 = CreateInput(state => viewModel.InputErrorLabel02_ViewState = state);
        viewModel.AddButton = AddTargets;
        // Opens this same scene anew, with the sounds collected so far as its arguments.
        viewModel.LoadSoundButton = () => _ChangeScene(R.Scenes.SoundTest, new SoundTestLinker { PlayList = [.. viewModel.LoadTargetScroll.List.Select(panel => panel.Sound)] });
        viewModel.PlayAllButton = PlayAll;
        viewModel.PauseAllButton = () => Array.ForEach(viewModel.PlayListScroll.List, panel => panel.SoundModel.State = SoundModel.States.Pause);
        viewModel.StopAllButton = StopAll;
        Choose(_kind);
        _ShowScene();
    }

    private static bool _IsIncorrectIds(string text) => text == "" || OtherThanIds().IsMatch(text);

    /// <summary>
    /// The error stays hidden while the input is untouched, though it is empty; once the text
    /// changes, an empty one counts as an error.
    /// </summary>
    private static InputFieldModel CreateInput(Action<ViewState> showError)
    {
        showError(ViewState.Invisible);
        return new() { ContentType = TextContent.Custom, OnValueChange = text => showError(ViewStateUtil.IsVisible(_IsIncorrectIds(text))) };
    }

    /// <summary>
    /// Keeps the kind for AddTargets and fits the inputs to it. The second input is disabled when
    /// one number is enough.
    /// </summary>
    private void Choose(SoundKind kind)
    {
        _kind = kind;
        (_ViewModel.InputLabel01, _ViewModel.InputLabel02) = (kind.IdLabel01, kind.IdLabel02 ?? "");
        _ViewModel.InputFieldId02_ViewState = ViewStateUtil.IsEnable(kind.IdLabel02 is not null);
    }

    private void AddTargets()
    {
        // A single 0 stands in for the second number when the kind has none, so each first number
        // still yields one target. An empty list here would yield none.
        var second = _kind.IdLabel02 is null ? [0] : _ParseIds(_ViewModel.InputFieldId02.Text);
        // Pairs each first number with each second one: "1-2" and "5,6" give 1/5, 1/6, 2/5 and
        // 2/6.
        var targets = _ParseIds(_ViewModel.InputFieldId01.Text).SelectMany(first => second.Select(id => new SoundTestSoundModel(_kind.GetPath(first, id), _kind.Type)));
        // The earlier targets come first, and DistinctBy keeps the first of equal texts, so adding
        // a sound again changes nothing.
        _ViewModel.LoadTargetScroll.List = [.. _ViewModel.LoadTargetScroll.List.Concat(targets.Select(CreateTarget)).DistinctBy(panel => panel.Text)];
    }

    private SoundTestLoadTargetPanelModel CreateTarget(SoundTestSoundModel sound)
    {
        var panel = new SoundTestLoadTargetPanelModel { Text = sound.PathShort, Sound = sound };
        // Assigned after the panel is created, because the action has to refer to the panel
        // itself.
        panel.DeleteButton = () => _ViewModel.LoadTargetScroll.List = [.. _ViewModel.LoadTargetScroll.List.Where(other => other != panel)];
        return panel;
    }

    private SoundTestPlayListPanelModel CreatePanel(SoundTestSoundModel sound)
    {
        var panel = new SoundTestPlayListPanelModel { PathText = sound.PathShort, SoundModel = sound.Path };
        // Clears the playing label when the sound ends by itself; Halt does so when it is paused
        // or stopped.
        panel.SoundModel.OnComplete = () => panel.PlayingLabel_ViewState = ViewState.Invisible;
        panel.PlayButton = () => Play(panel, sound.SoundType);
        panel.PauseButton = () => Halt(panel, SoundModel.States.Pause);
        panel.StopButton = () => Halt(panel, SoundModel.States.Stop);
        panel.Play = () => Play(panel, sound.SoundType);
        return panel;
    }

    /// <summary>
    /// Gives the sound to the channel of its type; whatever is neither music nor effect goes to the
    /// voice channel.
    /// </summary>
    private void Play(SoundTestPlayListPanelModel panel, SoundManager.Types type)
    {
        switch (type)
        {
            case SoundManager.Types.BGM: _Sound.Bgm = panel.SoundModel; break;
            case SoundManager.Types.SE: _Sound.Se = panel.SoundModel; break;
            default: _Sound.Voice = panel.SoundModel; break;
        }
        // The model may still be marked as paused or stopped from an earlier Halt, so its state is
        // set back to play.
        panel.SoundModel.State = SoundModel.States.Play;
        panel.PlayingLabel_ViewState = ViewState.Normal;
    }

    private static void Halt(SoundTestPlayListPanelModel panel, SoundModel.States state)
    {
        panel.SoundModel.State = state;
        panel.PlayingLabel_ViewState = ViewState.Invisible;
    }

    /// <summary>Lets each sound start the next at its end.</summary>
    private void PlayAll()
    {
        var panels = _ViewModel.PlayListScroll.List;
        // Must come before the buttons are locked: without a sound there would be no end to
        // release them again.
        if (panels.Length == 0)
            return;
        // Clears what an earlier StopAll left behind, or the row would end after its first sound.
        _AllStop = false;
        ShowPlayingAll(true);
        foreach (var (i, panel) in panels.Index())
        {
            // Runs at the end of sound i. It starts sound i + 1, or releases the buttons after the
            // last one. After a stop it only clears the label.
            panel.SoundModel.OnComplete = () =>
            {
                Log.Info($"再生終了 {panel.PathText}");
                panel.PlayingLabel_ViewState = ViewState.Invisible;
                if (_AllStop)
                    return;
                if (i + 1 < panels.Length)
                    panels[i + 1].Play();
                else
                    ShowPlayingAll(false);
            };
        }
        // Starts only when every handler is in place, so that even a very short first sound finds
        // its successor.
        panels[0].Play();
    }

    private void StopAll()
    {
        // Set before any sound is halted, so that a completion raised by the halt can't start the
        // next sound.
        _AllStop = true;
        foreach (var panel in _ViewModel.PlayListScroll.List)
        {
            // Takes the panel out of the row: from now on the end of its sound only clears its
            // label.
            panel.SoundModel.OnComplete = () => panel.PlayingLabel_ViewState = ViewState.Invisible;
            Halt(panel, SoundModel.States.Stop);
        }
        ShowPlayingAll(false);
    }

    /// <summary>
    /// While the row plays, the single buttons and the button that starts it are locked and the one
    /// that stops it is free; otherwise it is the other way round.
    /// </summary>
    private void ShowPlayingAll(bool isPlaying)
    {
        foreach (var panel in _ViewModel.PlayListScroll.List)
            panel.Buttons = ViewStateUtil.IsEnable(!isPlaying);
        (_ViewModel.PlayAllButton_ViewState, _ViewModel.StopAllButton_ViewState) = (ViewStateUtil.IsEnable(!isPlaying), ViewStateUtil.IsEnable(isPlaying));
    }

    /// <summary>
    /// Finds any one character that is not a digit, comma or hyphen; spaces count as wrong too.
    /// </summary>
    [GeneratedRegex("[^0-9,-]")]
    private static partial Regex OtherThanIds();

    /// <param name="IdLabel02">None if one number is enough.</param>
    private sealed record SoundKind(string Name, SoundManager.Types Type, string IdLabel01, string? IdLabel02, Func<int, int, string> GetPath);
}
