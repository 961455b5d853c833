using Clubroom.Client.Screens.Settings;

namespace Clubroom.Client.Screens.Accounts;

public abstract class WayPopupLinkerBase : PopupLinkerModelBase
{
    public bool IsTutorial;
    public Action<InquiryConfirmPopupLinkerModel>? ShowInquiryPoopupActtion;
}

public abstract class WayPopupViewModelBase : PopupViewModelBase
{
    public TapAction? InquiryButton;
    public ViewState InquiryContent_State;

    public enum PopupState { Data = 1, Account = 2 }

    /// <summary>Gives the buttons of the two ways what they do.</summary>
    internal abstract void Offer(TapAction byPassword, TapAction byAccount, ViewState accountState);
}

/// <summary>Asks for the way to another device: a password or an account. Whoever finds neither can write to the support.</summary>
public abstract class WayPopupControllerBase<T, ARGS> : PopupControllerBase<T, ARGS>
    where T : WayPopupViewModelBase where ARGS : WayPopupLinkerBase, new()
{
    protected override void _Action(T viewModel, ARGS? args)
    {
        viewModel.Offer(Choose(WayPopupViewModelBase.PopupState.Data), Choose(WayPopupViewModelBase.PopupState.Account), ViewStateUtil.IsEnable(!Util.Platform.IsWebGl));
        viewModel.InquiryContent_State = ViewStateUtil.IsVisible(!Util.Platform.IsWebGl);
        viewModel.InquiryButton = () => args!.ShowInquiryPoopupActtion?.Invoke(InquiryConfirmPopupLinkerModel.AboutInheritance());
        _ShowPopup(viewModel, args);

        TapAction Choose(WayPopupViewModelBase.PopupState way) => () => _ClosePopup(viewModel, way);
    }
}

public sealed class InheritSelectPopupLinkerModel : WayPopupLinkerBase;

public sealed class InheritSelectPopupViewModel : WayPopupViewModelBase
{
    public TapAction? PasswordButton, AccountButton;
    public ViewState AccountButton_State;

    internal override void Offer(TapAction byPassword, TapAction byAccount, ViewState accountState) =>
        (PasswordButton, AccountButton, AccountButton_State) = (byPassword, byAccount, accountState);
}

/// <summary>Asks how the player wants to take the game along.</summary>
public sealed class InheritSelectPopupController : WayPopupControllerBase<InheritSelectPopupViewModel, InheritSelectPopupLinkerModel>;

public sealed class TutorialInheritSelectPopupLinkerModel : WayPopupLinkerBase;

public sealed class TutorialInheritSelectPopupViewModel : WayPopupViewModelBase
{
    public TapAction? InheritPasswardButton, InheritAccountButton;
    public ViewState InheritAccountButton_State;

    internal override void Offer(TapAction byPassword, TapAction byAccount, ViewState accountState) =>
        (InheritPasswardButton, InheritAccountButton, InheritAccountButton_State) = (byPassword, byAccount, accountState);
}

/// <summary>Asks new players how they want to fetch the game that they have elsewhere.</summary>
public sealed class TutorialInheritSelectPopupController : WayPopupControllerBase<TutorialInheritSelectPopupViewModel, TutorialInheritSelectPopupLinkerModel>;
