/*
 * Shows how a page opens a popup: a button's handler puts a linker with the texts into ActionArgs,
 * and the popup's controller copies them to its view model and calls _ShowPopup. The second sample
 * does the same with a ready-made popup that takes a Url.
 */
namespace Clubroom.Client.Screens.Gallery;

public sealed class PopupSampleViewModel : ViewModelBase
{
    public TapAction? OpenButton;
    public SamplePopupController SamplePopup = new();
}

/// <summary>The least that a popup takes.</summary>
public sealed class PopupSampleController : Controller<PopupSampleViewModel>
{
    protected override void _Action(PopupSampleViewModel viewModel) => viewModel.OpenButton = () => viewModel.SamplePopup.ActionArgs = new()
    {
        TitleLabel = "ポップアップ",
        BodyLabel = "音楽室で 待っています！",
    };
}

/// <summary>
/// The page fills this linker and never touches the popup's view model, which has texts of its own.
/// </summary>
public sealed class SamplePopupLinkerModel : PopupLinkerModelBase
{
    public string TitleLabel = "", BodyLabel = "";
}

public sealed class SamplePopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "", BodyLabel = "";
}

public sealed class SamplePopupController : PopupControllerBase<SamplePopupViewModel, SamplePopupLinkerModel>
{
    /// <summary>
    /// args must not be null, as its texts are read without a check. They are in place before
    /// _ShowPopup gets the view model.
    /// </summary>
    protected override void _Action(SamplePopupViewModel viewModel, SamplePopupLinkerModel? args)
    {
        (viewModel.TitleLabel, viewModel.BodyLabel) = (args!.TitleLabel, args.BodyLabel);
        _ShowPopup(viewModel, args);
    }
}

public sealed class WebViewSampleViewModel : ViewModelBase
{
    public string TitleLabel = "";
    public TapAction? ShowButton;
    public WebViewPopupContoroller WebViewPopup = new();
}

/// <summary>Shows a page of the server.</summary>
public sealed class WebViewSampleController : Controller<WebViewSampleViewModel>
{
    /// <summary>
    /// The title stays empty until the first tap, since it is set along with the popup's arguments.
    /// </summary>
    protected override void _Action(WebViewSampleViewModel viewModel) => viewModel.ShowButton = () =>
    {
        viewModel.TitleLabel = "WebView";
        viewModel.WebViewPopup.ActionArgs = new() { Url = Define.Support.PRIVACY_POLICY_SP_URL, IsApiUrl = true };
    };
}
