/*
 * Opens the support, inquiry and help popups from three buttons, each by assigning ActionArgs to
 * the popup's controller.
 */
using Clubroom.Client.Screens.Settings;

namespace Clubroom.Client.Screens.Debug;

public sealed class SupportSumpleViewModel : ViewModelBase
{
    public TapAction? OpenPopupButton, OpenPopupButton02, OpenPopupButton03;
    public SupportPopupContentController SupportPopupContent = new();
    public InquiryConfirmPopupController InquiryConfirmPopup = new();
    public GameHelpPopupController GameHelpPopup = new();
}

/// <summary>The support's popups by themselves.</summary>
public sealed class SupportSumpleController : Controller<SupportSumpleViewModel>
{
    protected override void _Action(SupportSumpleViewModel viewModel)
    {
        // The support popup doesn't hold the other two itself: it gets callbacks that pass its
        // arguments on to this scene's controllers. Without them its help and inquiry entries
        // would have nothing to open.
        viewModel.OpenPopupButton = () => viewModel.SupportPopupContent.ActionArgs = new()
        {
            ShowGameHelpPopup = help => viewModel.GameHelpPopup.ActionArgs = help,
            ShowInquiryConfirmPopup = inquiry => viewModel.InquiryConfirmPopup.ActionArgs = inquiry,
        };
        // Skips the support popup and opens the inquiry with the ready-made arguments for
        // inheritance.
        viewModel.OpenPopupButton02 = () => viewModel.InquiryConfirmPopup.ActionArgs = InquiryConfirmPopupLinkerModel.AboutInheritance();
        viewModel.OpenPopupButton03 = () => viewModel.GameHelpPopup.ActionArgs = new() { IsHelpFirtView = true };
        _ShowScene();
    }
}
