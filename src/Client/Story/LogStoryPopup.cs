/*
 * Turns the messages that a story has shown into a list of panels in a popup. The content
 * controller hands the messages and the closing callback on to LogStoryPopupController, whose
 * Panels method makes the view models by reading the commands of the messages in order.
 * LogStoryPanelView then puts the name's colours and the text on screen. A voice that is heard
 * again is held in one field of the popup's controller, so the next replay or the end of the popup
 * can stop it.
 */
using System.Text.RegularExpressions;
using Clubroom.Client.Ui.Texts;

namespace Clubroom.Client.Story;

/// <summary>A message that the story has shown, with the commands of its script.</summary>
public sealed record AdvLogModel(string Text, IReadOnlyList<object> Commands);

// What the log reads of a story's commands.

/// <summary>Chooses the box that messages stand in: "Default", "Explosion" or "Cloud".</summary>
public interface IMessageBoxCommand { string Style { get; } }

/// <summary>Says who speaks, and in whose colours the name shows.</summary>
public interface ICharacterNameCommand { string ParsedName { get; } int WindowType { get; } }

public interface IVoiceCommand
{
    /// <summary>The voice to hear again; none if it was never heard.</summary>
    SoundModel? GetSoundModel();
}

/// <summary>One of the answers that the player could give.</summary>
public interface ISelectCommand { string Label { get; } bool Selected { get; } }

public sealed class LogStoryPopupContentLinker
{
    public AdvLogModel[] AdvLogModels = [];
    public Action? OnPopupClose;
}

public sealed class LogStoryPopupContentViewModel : ViewModelBase
{
    public LogStoryPopupController LogStoryPopup = new();
}

/// <summary>Opens the log over a story, and has the story go on when it is closed.</summary>
public sealed class LogStoryPopupContentController : Controller<LogStoryPopupContentViewModel, LogStoryPopupContentLinker>
{
    /// <summary>
    /// Needs a linker, though the parameter may be null. The popup's answer is dropped, so the
    /// story goes on in the same way whatever it was.
    /// </summary>
    protected override void _Action(LogStoryPopupContentViewModel viewModel, LogStoryPopupContentLinker? args) => viewModel.LogStoryPopup.ActionArgs = new()
    {
        AdvLogModels = args!.AdvLogModels,
        OnComplete = _ => args.OnPopupClose?.Invoke(),
    };
}

public sealed class LogStoryPopupLinker : PopupLinkerModelBase
{
    public AdvLogModel[] AdvLogModels = [];
}

public sealed class LogStoryPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<LogStoryPanelViewModel> LogStoryListScroll = new();
    public ViewState NothingSaidLabel_State;

    public enum PopupState { Close = 0, Background = 1 }
}

public sealed class LogStoryPanelViewModel : ViewModelBase
{
    public ViewState NameBox_State;
    public string CharaNameLabel = "";
    /// <summary>
    /// Panels makes at most one of the three boxes visible. They start invisible so that an entry
    /// need only set the one it wants, as the entry for a chosen answer does.
    /// </summary>
    public ViewState MassageBoxDefaul_State = ViewState.Invisible;
    public ViewState MassageBoxExplosion_State = ViewState.Invisible;
    public ViewState MassageBoxCloud_State = ViewState.Invisible;
    [Optional]
    public string MessageLabel = "";
    public ViewState VoicePlayButton_ViewState = ViewState.Invisible;
    public TapAction? VoicePlayButton;
    public int CharacterId;
}

/// <summary>The story so far, to read again and to hear again.</summary>
public sealed partial class LogStoryPopupController : PopupControllerBase<LogStoryPopupViewModel, LogStoryPopupLinker>
{
    /// <summary>
    /// The voice replayed last; null until a play button is tapped.
    /// </summary>
    private SoundModel? _playing;

    protected override void _Action(LogStoryPopupViewModel viewModel, LogStoryPopupLinker? args)
    {
        // Runs Panels to its end here, so the length read below is final.
        viewModel.LogStoryListScroll.List = [.. Panels(args!.AdvLogModels)];
        viewModel.LogStoryListScroll.ScrollPositon = 1;
        // Can show even if there were messages, since Panels leaves out those with no text and no
        // chosen answer.
        viewModel.NothingSaidLabel_State = ViewStateUtil.IsVisible(viewModel.LogStoryListScroll.List.Length == 0);
        SoundManager.Play(null, SoundManager.Types.Voice);
        _ShowPopup(viewModel, new()
        {
            OnShow = args.OnShow,
            OnComplete = state =>
            {
                // Stops the replay before the answer is passed on, so it doesn't sound on into the
                // story. Nothing happens if no voice was replayed.
                _playing?.State = SoundModel.States.Stop;
                args.OnComplete(state);
            },
        });
    }

    /// <summary>Box and speaker stay as they are until a message changes them.</summary>
    private IEnumerable<LogStoryPanelViewModel> Panels(AdvLogModel[] messages)
    {
        // Carried from message to message. If the first sets "Cloud" and a speaker and the second
        // sets neither, the second panel still shows the cloud and that name.
        var (style, name, characterId) = ("", "", 9999);
        foreach (var message in messages)
        {
            // Read before the steps that skip a message, so a box or speaker set by one without a
            // panel still counts for those after it.
            style = Last<IMessageBoxCommand>(message)?.Style ?? style;
            if (Last<ICharacterNameCommand>(message) is { } speaker)
                (name, characterId) = (speaker.ParsedName, speaker.WindowType);
            // A chosen answer takes the place of its message, whose own text and voice get no
            // panel. If no answer is marked as selected, the message is treated as ordinary text.
            if (message.Commands.OfType<ISelectCommand>().LastOrDefault(answer => answer.Selected) is { } chosen)
            {
                yield return new() { CharaNameLabel = "選択肢", MessageLabel = chosen.Label, MassageBoxDefaul_State = ViewState.Normal };
                continue;
            }
            // A text made up of tags alone becomes empty here and is left out.
            var text = Tag().Replace(message.Text, "");
            if (text == "")
                continue;
            // Null if the message has no voice command or its voice was never heard; the button
            // then stays hidden and has no action.
            var voice = Last<IVoiceCommand>(message)?.GetSoundModel();
            yield return new()
            {
                CharacterId = characterId,
                CharaNameLabel = name,
                NameBox_State = ViewStateUtil.IsVisible(name != ""),
                MassageBoxDefaul_State = ViewStateUtil.IsVisible(style == "Default"),
                MassageBoxExplosion_State = ViewStateUtil.IsVisible(style == "Explosion"),
                MassageBoxCloud_State = ViewStateUtil.IsVisible(style == "Cloud"),
                MessageLabel = text,
                VoicePlayButton_ViewState = ViewStateUtil.IsVisible(voice is not null),
                VoicePlayButton = voice is null ? null : () => Replay(voice),
            };
        }
    }

    /// <summary>
    /// If a message has several commands of a kind, the last one wins; null if it has none.
    /// </summary>
    private static T? Last<T>(AdvLogModel message) => message.Commands.OfType<T>().LastOrDefault();

    /// <summary>
    /// Stops the former replay first, so two replays don't overlap and a second tap starts the
    /// voice anew. It plays a new model made from the message's, so the states set here and on
    /// closing fall on the new one.
    /// </summary>
    private void Replay(SoundModel voice)
    {
        _playing?.State = SoundModel.States.Stop;
        _playing = new SoundModel(voice) { State = SoundModel.States.Play };
        SoundManager.Play(_playing, SoundManager.Types.Voice);
    }

    /// <summary>
    /// The lazy match ends at the nearest "&gt;", so "&lt;b&gt;Hi&lt;/b&gt;" loses two tags and
    /// leaves "Hi"; a greedy one would take the whole text. A tag that runs over a line break isn't
    /// matched.
    /// </summary>
    [GeneratedRegex("<.*?>")]
    private static partial Regex Tag();
}

/// <summary>Shows a message in its speaker's colours and with readings.</summary>
public sealed class LogStoryPanelView : ViewBase<LogStoryPanelViewModel>
{
    private Label? _CharaNameLabel;
    private Image? _NameBox;
    private RubyText? _Message;

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { } model)
            return;
        // The id is passed beside the looked-up character because Find can come back with nothing,
        // as it may for the 9999 that stands until someone speaks.
        if (_CharaNameLabel is not null && _NameBox is not null)
            Util.Character.SetNameBoxColor(MasterUtil.Find<MstCharacters>(model.CharacterId), _NameBox, _CharaNameLabel, model.CharacterId);
        _Message?.Text = model.MessageLabel;
    }
}
