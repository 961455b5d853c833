/*
 * Offers one button for each of four popups, so that each can be opened by itself. A tap sets the
 * ActionArgs of the popup's controller, which is what hands it its contents.
 */
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Title.Tutorial;

namespace Clubroom.Client.Screens.Samples;

public sealed class PopupSamplesViewModel : ViewModelBase
{
    public TapAction? SimpleButton, FinishButton, TutorialButton, BeginnerButton;
    public SimplePopupController SimplePopup = new();
    public ApplicationFinishConfirmPopupController ApplicationFinishConfirmPopup = new();
    public TutorialPopupBaseController TutorialPopup = new();
    public BeginnerMissionCompletePopupController BeginnerMissionCompletePopup = new();
}

/// <summary>The popups to which no screen leads.</summary>
public sealed class PopupSamplesController : Controller<PopupSamplesViewModel>
{
    protected override void _Action(PopupSamplesViewModel viewModel)
    {
        viewModel.SimpleButton = () => viewModel.SimplePopup.ActionArgs = new() { TitleLabel = "お知らせ", BodyLabel = "音楽室のカギは、職員室にあります。", ShowOkButton = true };
        viewModel.FinishButton = () => viewModel.ApplicationFinishConfirmPopup.ActionArgs = new();
        viewModel.TutorialButton = () => viewModel.TutorialPopup.ActionArgs = new();
        // The only one of the four that gets a way out of the sample: its ChangeContent leads into
        // the main scene through SampleScenes.OpenContent.
        viewModel.BeginnerButton = () => viewModel.BeginnerMissionCompletePopup.ActionArgs = new() { ChangeContent = SampleScenes.OpenContent };
        _ShowScene();
    }
}
