/*
 * Lets a new player choose between fetching a game by password and by outside account, or asking
 * for help. The first two close the popup with a PopupState as the answer, which the opener has to
 * act on; the inquiry goes through a callback and leaves this popup open.
 */
using Clubroom.Client.Screens.Settings;

namespace Clubroom.Client.Screens.Accounts;

public sealed class TutorialInheritSelectPopupLinkerModel : PopupLinkerModelBase
{
    public bool IsTutorial;
    public Action<InquiryConfirmPopupLinkerModel>? ShowInquiryPoopupActtion;
}

public sealed class TutorialInheritSelectPopupViewModel : PopupViewModelBase
{
    public TapAction? InheritAccountButton;
    public ViewState InheritAccountButton_State;
    public TapAction? InheritPasswardButton;
    public TapAction? InquiryButton;
    public ViewState InquiryContent_State;

    /// <summary>
    /// Starts at 1, because 0 stands for Close in other popups and would look like a choice here.
    /// </summary>
    public enum PopupState { Data = 1, Account = 2 }
}

/// <summary>Asks new players how they want to fetch the game that they have elsewhere.</summary>
public sealed class TutorialInheritSelectPopupController : PopupControllerBase<TutorialInheritSelectPopupViewModel, TutorialInheritSelectPopupLinkerModel>
{
    protected override void _Action(TutorialInheritSelectPopupViewModel viewModel, TutorialInheritSelectPopupLinkerModel? args)
    {
        // In WebGL the account button is disabled and the inquiry hidden, which leaves the
        // password as the only way.
        viewModel.InheritAccountButton_State = ViewStateUtil.IsEnable(!Util.Platform.IsWebGl);
        viewModel.InquiryContent_State = ViewStateUtil.IsVisible(!Util.Platform.IsWebGl);
        viewModel.InheritPasswardButton = () => _ClosePopup(viewModel, TutorialInheritSelectPopupViewModel.PopupState.Data);
        viewModel.InheritAccountButton = () => _ClosePopup(viewModel, TutorialInheritSelectPopupViewModel.PopupState.Account);
        viewModel.InquiryButton = () => args!.ShowInquiryPoopupActtion?.Invoke(InquiryConfirmPopupLinkerModel.AboutInheritance());
        _ShowPopup(viewModel, args);
    }
}
