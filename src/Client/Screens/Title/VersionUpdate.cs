/*
 * Tells players of an outdated client what to do and gives them a button to do it with.
 * VersionUpdateController shows its scene and hands the flags to the popup, whose controller picks
 * one of three pages: data download, store or browser reload. Each page method switches its own
 * parts on and leaves the others alone, so it counts on the states starting Invisible.
 */
using Clubroom.Client.Ui.Pages;
using Clubroom.Engine.Window;

namespace Clubroom.Client.Screens.Title;

/// <summary>What is out of date. Nothing known counts as data.</summary>
public sealed class VersionUpdateLinkerModel
{
    public bool UpdateAsset;
    public bool UpdateApp;
    public bool UpdateMaster;
}

public sealed class VersionUpdateViewModel : ViewModelBase
{
    public VersionUpdatePopupController VersionUpdatePopup = new();
}

/// <summary>The scene for clients that are too old: nothing but the popup that says what to do.</summary>
public sealed class VersionUpdateController : Controller<VersionUpdateViewModel, VersionUpdateLinkerModel>
{
    protected override void _Action(VersionUpdateViewModel viewModel, VersionUpdateLinkerModel? args)
    {
        _ShowScene(() => viewModel.VersionUpdatePopup.ActionArgs = new() { Update = args ?? new() });
    }
}

public sealed class VersionUpdatePopupLinkerModel : PopupLinkerModelBase
{
    public VersionUpdateLinkerModel Update = new();
}

public sealed class VersionUpdatePopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "";
    public TapAction? DownloadButton;
    public ViewState DownloadButton_State = ViewState.Invisible;
    public TapAction? UpdateButton;
    public ViewState UpdateButton_State = ViewState.Invisible;
    public TapAction? QuitButton;
    public ViewState QuitButton_State = ViewState.Invisible;
    public TapAction? BrowserReloadButton;
    public ViewState BrowserReloadButton_State = ViewState.Invisible;
    public ViewState DownloadCheckContent_State = ViewState.Invisible;
    public ViewState VersionCheckContent_State = ViewState.Invisible;
    public ViewState NewVersionLabel_State = ViewState.Invisible;
    public ViewState BrowserReloadLabel_State = ViewState.Invisible;
    [Optional]
    public ViewState iOSUpdateLabel_State = ViewState.Invisible;
    public ViewState AndroidUpdateLabel_State = ViewState.Invisible;
}

/// <summary>Sends players to the store for a new version, or back to the start for new data.</summary>
public sealed class VersionUpdatePopupController : PopupControllerBase<VersionUpdatePopupViewModel, VersionUpdatePopupLinkerModel>
{
    protected override void _Action(VersionUpdatePopupViewModel viewModel, VersionUpdatePopupLinkerModel? args)
    {
        // UpdateApp wins over the other flags: a client that is old and has old data as well is
        // sent for the new version, not for the download.
        var isAppOld = args!.Update.UpdateApp;
        if (!isAppOld)
            ShowDownload(viewModel);
        else if (Util.Platform.IsSpNative)
            ShowStore(viewModel);
        else
            ShowReload(viewModel);
        // The three buttons can share one action because each page shows at most one of them. What
        // it does hangs on isAppOld: a reboot for old data, VersionUp for an old client, whether
        // on a phone or in a browser.
        viewModel.DownloadButton = viewModel.UpdateButton = viewModel.BrowserReloadButton = () =>
        {
            if (!isAppOld)
            {
                _ReBoot();
                return;
            }
            WebBrowserManager.VersionUp();
        };
        viewModel.QuitButton = App.Quit;
        _ShowPopup(viewModel, args, notAndroidBack: true);
    }

    private static void ShowDownload(VersionUpdatePopupViewModel viewModel)
    {
        viewModel.TitleLabel = Title("アセット更新");
        (viewModel.DownloadCheckContent_State, viewModel.DownloadButton_State) = (ViewState.Normal, ViewState.Normal);
    }

    private static void ShowStore(VersionUpdatePopupViewModel viewModel)
    {
        viewModel.TitleLabel = Title("バージョン更新");
        // Without a store there is nowhere to send the player, so the page shows its label and the
        // quit button, and the update button stays hidden.
        if (!ProjectSetting.HasAppStore)
        {
            (viewModel.NewVersionLabel_State, viewModel.QuitButton_State) = (ViewState.Normal, ViewState.Normal);
            return;
        }
        (viewModel.VersionCheckContent_State, viewModel.UpdateButton_State) = (ViewState.Normal, ViewState.Normal);
        viewModel.iOSUpdateLabel_State = ViewStateUtil.IsVisible(Util.Platform.IsIos);
        viewModel.AndroidUpdateLabel_State = ViewStateUtil.IsVisible(Util.Platform.IsAndroid);
    }

    /// <summary>
    /// Reached by an old client that is not a native phone app.
    /// </summary>
    private static void ShowReload(VersionUpdatePopupViewModel viewModel)
    {
        viewModel.TitleLabel = Title("ブラウザ更新");
        (viewModel.BrowserReloadLabel_State, viewModel.BrowserReloadButton_State) = (ViewState.Normal, ViewState.Normal);
    }

    /// <summary>
    /// The Japanese name of the update is part of the lookup key and not display text: バージョン更新
    /// gives the key that ends in ダウンロード確認バージョン更新タイトル. Changing the words at a caller changes which
    /// text is found.
    /// </summary>
    private static string Title(string update) =>
        LocalizeUtil.GetUILocalizeText($"[@#エラーポップアップ_3.ゲーム内共通_ダウンロード確認{update}タイトル]");
}
