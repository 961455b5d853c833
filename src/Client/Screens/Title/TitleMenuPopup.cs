/*
 * Shows the title menu and passes taps on its buttons to the callbacks in its linker. It opens
 * nothing itself: the caller decides what follows, and also hides the menu while something else is
 * shown.
 */
namespace Clubroom.Client.Screens.Title;

public sealed class TitleMenuPopupViewModel : PopupViewModelBase
{
    public TapAction? InformationButton;
    public TapAction? SupportButton;
    public TapAction? DataLinkageButton;
    public TapAction? BulkDownLoadButton;
    public ViewState BulkDownLoadButton_State;
    public TapAction? CacheClearButton;
    public ViewState CacheClearButton_State;
}

public sealed class TitleMenuPopupLinkerModel : PopupLinkerModelBase
{
    public Action? ShowNoticePopupAction;
    public Action? SupportPopupContentAction;
    public Action? ShowInheritPopupAction;
    public Action? BulkDownLoadContentAction;
    public Action? CacheClearContentAction;
}

/// <summary>What a player may need before the game starts: news, help, and their data.</summary>
public sealed class TitleMenuPopupController : PopupControllerBase<TitleMenuPopupViewModel, TitleMenuPopupLinkerModel>
{
    protected override void _Action(TitleMenuPopupViewModel viewModel, TitleMenuPopupLinkerModel? args)
    {
        // The same platforms on which the tutorial offers a bulk download before the choice of
        // route; keep the two conditions in step.
        viewModel.BulkDownLoadButton_State = ViewStateUtil.IsVisible(Util.Platform.IsIos || Util.Platform.IsEditor);
        viewModel.CacheClearButton_State = ViewStateUtil.IsVisible(!Util.Platform.IsWebGl);
        // A callback left null makes its button do nothing. The args themselves must not be null,
        // since they are read when the button is tapped.
        viewModel.InformationButton = () => args!.ShowNoticePopupAction?.Invoke();
        viewModel.SupportButton = () => args!.SupportPopupContentAction?.Invoke();
        viewModel.DataLinkageButton = () => args!.ShowInheritPopupAction?.Invoke();
        viewModel.BulkDownLoadButton = () => args!.BulkDownLoadContentAction?.Invoke();
        viewModel.CacheClearButton = () => args!.CacheClearContentAction?.Invoke();
        _ShowPopup(viewModel, args);
    }
}
