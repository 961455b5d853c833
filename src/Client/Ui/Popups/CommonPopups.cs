/*
 * Fills and shows a set of popups, most of them made of a linker, a controller and a view model.
 * The opener passes the linker with the arguments; the controller's _Action copies or formats them
 * into the view model and hands both to _ShowPopup. Fields are set before that call, except for
 * the web page's address, which waits for a callback. Popups with nothing to fill in derive from
 * PlainPopupController and add only their types. The PopupState enums are numbered for each popup
 * on its own.
 */
using Clubroom.Client.Ui.Pages;

namespace RvAppBase;

// The popups that any screen opens. Texts that are not set here stand in their layouts.

public class DefaultPopupLinker : PopupLinkerModelBase
{
    public string TitleLabel = "";
    public string BodyLabel = "";
}

/// <summary>A title and a text.</summary>
public sealed class DefaultPopupContoroller : PopupControllerBase<DefaultPopupViewModel, DefaultPopupLinker>
{
    /// <summary>
    /// The texts are read at once, so args must not be null here although the type allows it.
    /// </summary>
    protected override void _Action(DefaultPopupViewModel viewModel, DefaultPopupLinker? args)
    {
        (viewModel.TitleLabel, viewModel.BodyLabel) = (args!.TitleLabel, args.BodyLabel);
        _ShowPopup(viewModel, args);
    }
}

public sealed class DefaultPopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "";
    public string BodyLabel = "";
}

/// <summary>A question of yes or no whose texts stand in its layout.</summary>
public sealed class DefaultCancelOkPopupController : PlainPopupController<DefaultCancelOkPopupViewModel, DefaultPopupLinker>;

public sealed class DefaultCancelOkPopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// The numbers hold for this popup only: Cancel is 0 here but 1 in InputErrorPopupViewModel.
    /// </summary>
    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>A popup that only has to be shown.</summary>
public abstract class PlainPopupController<T, ARGS> : PopupControllerBase<T, ARGS>
    where T : PopupViewModelBase where ARGS : PopupLinkerModelBase, new()
{
    /// <summary>
    /// The arguments go on unread, null included. A popup that has to fill its view model first
    /// needs an _Action of its own on PopupControllerBase.
    /// </summary>
    protected override void _Action(T viewModel, ARGS? args) => _ShowPopup(viewModel, args);
}

public sealed class SimplePopupLinkerModel : DefaultPopupLinker
{
    public bool ShowOkButton;
}

/// <summary>A message that its opener may close by itself.</summary>
public sealed class SimplePopupController : PopupControllerBase<SimplePopupViewModel, SimplePopupLinkerModel>
{
    protected override void _Action(SimplePopupViewModel viewModel, SimplePopupLinkerModel? args)
    {
        (viewModel.TitleLabel, viewModel.BodyLabel) = (args!.TitleLabel, args.BodyLabel);
        viewModel.OkButton_State = ViewStateUtil.IsVisible(args.ShowOkButton);
        _ShowPopup(viewModel, args);
    }
}

public sealed class SimplePopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "";
    public string BodyLabel = "";
    public ViewState OkButton_State;
}

public class WebViewPopupLinker : PopupLinkerModelBase
{
    /// <summary>The page's path on the server.</summary>
    public string Url = "";

    /// <summary>
    /// True takes the page from the API host in the player's name. False takes it from the asset
    /// host, or in review from ApiClient.ResourcePath.
    /// </summary>
    public bool IsApiUrl;
}

/// <summary>A page of the server. It is loaded once the popup stands, and closed before the popup goes.</summary>
public sealed class WebViewPopupContoroller : PopupControllerBase<WebViewPopupViewModel, WebViewPopupLinker>
{
    protected override void _Action(WebViewPopupViewModel viewModel, WebViewPopupLinker? args)
    {
        // Set before the popup is shown, so that it is there however soon the popup hides.
        // RvbWebView takes a null Url as the order to close the page, and an empty one likewise.
        viewModel.OnHideBefore = _ => viewModel.WebView.Url = null;
        _ShowPopup(viewModel, args, () => (viewModel.WebView.Url, viewModel.WebView.IsApiUrl) = (args!.Url, args.IsApiUrl));
    }
}

public sealed class WebViewPopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// The controller fills in only Url and IsApiUrl. IsIdLink stays false, so the address also
    /// gets the webview parameter.
    /// </summary>
    public RvbWebViewModel WebView = new();
}

/// <summary>Asks before the player leaves for a page outside of the game.</summary>
public sealed class ExternalLinkConfirmPopupController : PopupControllerBase<ExternalLinkConfirmPopupViewMode, DefaultPopupLinker>
{
    protected override void _Action(ExternalLinkConfirmPopupViewMode viewModel, DefaultPopupLinker? args)
    {
        // The text is looked up at each opening. The labels in args are not read here, so setting
        // them changes nothing in BodyLabel.
        viewModel.BodyLabel = LocalizeUtil.GetUILocalizeText("[@#外部サイト移動PU_外部サイト移動PU(SP)_本文(SP)]");
        _ShowPopup(viewModel, args);
    }
}

public sealed class ExternalLinkConfirmPopupViewMode : PopupViewModelBase
{
    public string BodyLabel = "";
}

public sealed class InputErrorPopupLinker : PopupLinkerModelBase;

public sealed class InputErrorPopupController : PlainPopupController<InputErrorPopupViewModel, InputErrorPopupLinker>;

public sealed class InputErrorPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Cancel = 1 }
}

public sealed class TimeLimitOverPopupLinker : PopupLinkerModelBase;

public sealed class TimeLimitOverPopupController : PlainPopupController<TimeLimitOverPopupViewModel, TimeLimitOverPopupLinker>;

public sealed class TimeLimitOverPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Close = 0 }
}

public sealed class CacheClearConfirmPopupLinkerModel : PopupLinkerModelBase;

public sealed class CacheClearConfirmPopupController : PlainPopupController<CacheClearConfirmPopupViewModel, CacheClearConfirmPopupLinkerModel>;

public sealed class CacheClearConfirmPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Cancel = 0, Ok = 1 }
}

public sealed class CacheClearCompletePopupLinkerModel : PopupLinkerModelBase;

public sealed class CacheClearCompletePopupController : PlainPopupController<CacheClearCompletePopupViewModel, CacheClearCompletePopupLinkerModel>;

public sealed class CacheClearCompletePopupViewModel : PopupViewModelBase
{
    public enum PopupState { Cancel = 0 }
}

public sealed class SpNotReleasePopupLinkerModel : PopupLinkerModelBase;

/// <summary>Tells what SP are for, and when they can be used.</summary>
public sealed class SpNotReleasePopupController : PlainPopupController<SpNotReleasePopupViewModel, SpNotReleasePopupLinkerModel>;

public sealed class SpNotReleasePopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// Ok is 0 and Cancel is 1, the reverse of CacheClearConfirmPopupViewModel, so compare names
    /// and not numbers.
    /// </summary>
    public enum PopupState { Ok = 0, Cancel = 1 }
}

public sealed class NotEnoughMedalPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// Worked out by the opener; it is not checked against CurrentMedalNum.
    /// </summary>
    public int NotEnoughNum;
    public int CurrentMedalNum;
}

public sealed class NotEnoughMedalPopupController : PopupControllerBase<NotEnoughMedalPopupViewModel, NotEnoughMedalPopupLinkerModel>
{
    protected override void _Action(NotEnoughMedalPopupViewModel viewModel, NotEnoughMedalPopupLinkerModel? args)
    {
        // The view model takes text, so both counts are formatted here. Without args this throws
        // before anything is shown.
        viewModel.NotEnoughMedalLabel = Util.String.GetSeparatedNum(args!.NotEnoughNum);
        viewModel.CurrentMedalLabel = Util.String.GetSeparatedNum(args.CurrentMedalNum);
        _ShowPopup(viewModel, args);
    }
}

public sealed class NotEnoughMedalPopupViewModel : PopupViewModelBase
{
    public string NotEnoughMedalLabel = "";
    public string CurrentMedalLabel = "";
}

/// <summary>An item of which the player has too few, and how many are missing.</summary>
public sealed class NotEnoughItemData
{
    /// <summary>
    /// Starts as a new item and not as null, so it can be read before one is set.
    /// </summary>
    public Item Item = new();
    public int NotEnoughNum;
}
