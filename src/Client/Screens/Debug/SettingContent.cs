/*
 * Lets the reader's name, gender and reading options be edited before a story is tried. The fields
 * start with the values of the AdvLinker that is handed in, apart from auto mode and the built-in
 * switch. OK stores them in the local data and then reports completion; the AdvLinker itself is
 * not changed, so the new values have to be read from the local data.
 */
using Clubroom.Client.Story;

namespace Clubroom.Client.Screens.Debug;

public sealed class SettingContentLinker
{
    public AdvLinker AdvLinker = new();
    /// <summary>
    /// Gets no word on whether OK or cancel was pressed.
    /// </summary>
    public Action? OnSettingComplete;
}

public sealed class SettingContentViewModel : ViewModelBase
{
    public InputFieldModel LastNameInput = new(), FirstNameInput = new(), KanaFirstNameInput = new();
    public RvbToggleViewModel GenderToggle = new(), VoiceToggle = new(), AutoModeToggle = new(), TrialToggle = new(), BuiltInToggle = new();
    public TapAction? OkButton, CancelButton;
}

/// <summary>Who reads the stories that their writers try, and how.</summary>
public sealed class SettingContentController : Controller<SettingContentViewModel, SettingContentLinker>
{
    protected override void _Action(SettingContentViewModel viewModel, SettingContentLinker? args)
    {
        // The panel can't open without arguments, as its starting values come from them.
        var story = args!.AdvLinker;
        viewModel.LastNameInput = new() { Text = story.LastName, ContentType = Clubroom.Engine.Ui.TextContent.Name };
        viewModel.FirstNameInput = new() { Text = story.FirstName, ContentType = Clubroom.Engine.Ui.TextContent.Name };
        viewModel.KanaFirstNameInput = new() { Text = story.KanaFirstName, ContentType = Clubroom.Engine.Ui.TextContent.Name };
        (viewModel.GenderToggle.Init, viewModel.VoiceToggle.Init, viewModel.AutoModeToggle.Init) = (story.Gender == 0, story.IsVoiceDownload, true);
        (viewModel.TrialToggle.Init, viewModel.BuiltInToggle.Init) = (story.IsTrialReading, _LocalData.Load(LocalDataKeys.DebugIsBuiltIn, false));
        // Leaves the local data as it was.
        viewModel.CancelButton = () => args.OnSettingComplete?.Invoke();
        // Everything is stored before the callback runs, so the callback can already load the new
        // values.
        viewModel.OkButton = () =>
        {
            _LocalData.Save(LocalDataKeys.DebugLastName, viewModel.LastNameInput.Text);
            _LocalData.Save(LocalDataKeys.DebugFirstName, viewModel.FirstNameInput.Text);
            _LocalData.Save(LocalDataKeys.DebugKanaFirstName, viewModel.KanaFirstNameInput.Text);
            // Stored as a switch, not as the number in the AdvLinker: on stands for gender 0.
            _LocalData.Save(LocalDataKeys.DebugGender, viewModel.GenderToggle.IsOn);
            _LocalData.Save(LocalDataKeys.DebugIsVoice, viewModel.VoiceToggle.IsOn);
            _LocalData.Save(LocalDataKeys.DebugIsAutoMode, viewModel.AutoModeToggle.IsOn);
            _LocalData.Save(LocalDataKeys.DebugIsTrial, viewModel.TrialToggle.IsOn);
            _LocalData.Save(LocalDataKeys.DebugIsBuiltIn, viewModel.BuiltInToggle.IsOn);
            args.OnSettingComplete?.Invoke();
        };
    }
}
