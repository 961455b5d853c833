/*
 * Turns an error code into a popup with a title, a text, a grouped number and the buttons that
 * fit. ApiErrorController logs the error, lets Describe make the matching elements visible, binds
 * the buttons and then shows the popup. ApiErrorSceneController is a bare scene that opens the
 * same popup once it is shown, for errors without a scene beneath them.
 */
using Clubroom.Client.Ui.Pages;
using Clubroom.Engine.Files;
using Clubroom.Engine.Window;
using static Clubroom.Protocol.Api.RvbExceptionCode;

namespace Clubroom.Client.Screens.Errors;

public sealed class ApiErrorLinker : PopupLinkerModelBase
{
    /// <summary>
    /// May be null; the popup then reports ERROR_CODE_INIT.
    /// </summary>
    public RvbExceptionModel? ExceptionModel;
}

public sealed class ApiErrorViewModel : PopupViewModelBase, IErrorPopup
{
    public string TitleLabel = "";
    public string ErrorNoLabel = "";

    public TapAction? TitleButton, DownloadButton, UpdateButton, QuitButton, InquiryButton;
    /// <summary>
    /// The states start invisible, and Describe turns on those that the code needs. Their names
    /// matter: it finds them by text, as element name plus "_State".
    /// </summary>
    public ViewState TitleButton_State = ViewState.Invisible, DownloadButton_State = ViewState.Invisible;
    public ViewState UpdateButton_State = ViewState.Invisible, QuitButton_State = ViewState.Invisible, InquiryButton_State = ViewState.Invisible;

    public ViewState ServerErrorContent_State = ViewState.Invisible, UnexpectedErrorContent_State = ViewState.Invisible;
    public ViewState BanContent_State = ViewState.Invisible, ConnectFaildLabel_State = ViewState.Invisible;
    public ViewState MultiConnectErrorLabel_State = ViewState.Invisible, EventTimeLimitLabel_State = ViewState.Invisible;
    public ViewState DownloadCheckContent_State = ViewState.Invisible, VersionCheckContent_State = ViewState.Invisible;
    public ViewState NewVersionLabel_State = ViewState.Invisible, DataLostLabel_State = ViewState.Invisible;
    public ViewState NotesExpiredLabel_State = ViewState.Invisible, InsufficientStorageLabel_State = ViewState.Invisible;

    public string DataFolderLabel = "", StrangeDataLabel = "";
    public ViewState DataFolderLabel_State = ViewState.Invisible, StrangeDataLabel_State = ViewState.Invisible;
}

/// <summary>Tells the player what went wrong and what can be done, over whatever the scene shows.</summary>
public sealed class ApiErrorController : PopupControllerBase<ApiErrorViewModel, ApiErrorLinker>
{
    protected override void _Action(ApiErrorViewModel viewModel, ApiErrorLinker? linker)
    {
        var error = linker?.ExceptionModel ?? new RvbExceptionModel(ERROR_CODE_INIT, "リンカーなし");
        Log.Warning($"[Error {error.Code}] {error.Label}\n{error.ErrorDebug.PrettyString}");

        // Drops the back key handlers of the scene below; together with notAndroidBack, the popup
        // can't be left by that key, only by its buttons.
        _OSEvent.AndroidBackKey.Clear();
        Describe(viewModel, error.Code);
        if (error.Code is MULTIPLE_ACTIVATION_CODE or ACCOUNT_MOVED_CODE)
            MoveNotice.MarkRead();
        // All buttons are bound whatever the code; which of them can be tapped depends on the
        // states that Describe has set.
        viewModel.TitleButton = _ReBoot;
        viewModel.DownloadButton = _ReBoot;
        viewModel.UpdateButton = WebBrowserManager.VersionUp;
        viewModel.QuitButton = App.Quit;
        viewModel.InquiryButton = SendInquiry;
        // Whatever still runs, the player has to get away from here.
        _ShowPopup(viewModel, linker, onShowed: () => _Input.Lock = false, notAndroidBack: true);
    }

    /// <summary>
    /// Asks the server for the player's ids by the stored uuid first, because the inquiry address
    /// is built from that answer.
    /// </summary>
    private void SendInquiry() =>
        _Api(new SupportAutoInputIdsPost().Body(new() { Uuid = IdentityStore.GetUuid() }), (player, _) => Util.Inquiry.SetInquiryURLGetKey(player, isDatalinkage: false));

    /// <summary>Shows the code's text and buttons.</summary>
    private static void Describe(ApiErrorViewModel viewModel, ulong code)
    {
        // Each arm gives a title and the names of the elements to show, parted by spaces. A new
        // arm should name a button, or the player has no way on. Codes without an arm get the
        // unexpected error text and the title button.
        var (title, shown) = code switch
        {
            ACCOUNT_BAN_CODE => (Common("アカウント停止タイトル"), "BanContent InquiryButton"),
            ACCOUNT_DELETE_CODE or TimeOutException => (Common("通信エラー（タイムアウト"), "ConnectFaildLabel TitleButton"),
            APP_VERSION_UPDATE => (
                Common("ダウンロード確認バージョン更新タイトル"),
                ProjectSetting.HasAppStore ? "VersionCheckContent UpdateButton" : "NewVersionLabel QuitButton"),
            ASSET_VERSION_UPDATE or RAW_VERSION_UPDATE or MASTER_VERSION_UPDATE =>
                (Common("ダウンロード確認アセット更新タイトル"), "DownloadCheckContent DownloadButton"),
            PAID_STONE_EXPIRED_CODE => ("[@#ノーツ所持状況_消失ノーツありPU_PUタイトル]", "NotesExpiredLabel TitleButton"),
            MULTIPLE_ACTIVATION_CODE or ACCOUNT_MOVED_CODE => (Common("多重接続タイトル"), "MultiConnectErrorLabel TitleButton"),
            EVENT_EXPIRED => (Common("期限切れイベント（グローバルメニューでマイぺ外の時）タイトル"), "EventTimeLimitLabel TitleButton"),
            STAGE_EXPIRED => ("[@#イベントステージ選択画面_時間切れＰＵ_ＰＵタイトル]", "EventTimeLimitLabel TitleButton"),
            ApiException => (Common("サーバーエラータイトル"), "ServerErrorContent TitleButton"),
            PlayerDataLostException => (Common("予期せぬエラータイトル"), "DataLostLabel TitleButton"),
            PlayerDataStrangeException => (Common("予期せぬエラータイトル"), "StrangeDataLabel QuitButton"),
            InsufficientStorageException => (Common("容量不足エラータイトル"), "InsufficientStorageLabel TitleButton"),
            DataFolderException => (Common("予期せぬエラータイトル"), "DataFolderLabel TitleButton"),
            _ => (Common("予期せぬエラータイトル"), "UnexpectedErrorContent TitleButton"),
        };
        viewModel.TitleLabel = LocalizeUtil.GetUILocalizeText(title);
        // Both folder texts are filled in for each code, but are seen only if their label is among
        // the shown elements.
        viewModel.DataFolderLabel = WithFolder("データフォルダ本文");
        viewModel.StrangeDataLabel = WithFolder("読めない記録本文");
        viewModel.ErrorNoLabel = $"No. {InGroups(code)}";
        foreach (var element in shown.Split(' '))
            viewModel[$"{element}_State"] = ViewState.Normal;
    }

    private static string Common(string text) => $"[@#エラーポップアップ_3.ゲーム内共通_{text}]";

    /// <summary>A text, and below it the folder with all the game's data.</summary>
    private static string WithFolder(string text) => $"{LocalizeUtil.GetUILocalizeText(Common(text))}\n{Path.GetDirectoryName(AppFolders.Data)}";

    /// <summary>12345678 is easier to read out as 1234-5678.</summary>
    private static string InGroups(ulong code)
    {
        var digits = $"{code}";
        // Goes from right to left, so a dash never shifts the places still to come: 123456789
        // becomes 12345-6789 at 5, then 1-2345-6789 at 1. Stopping above 0 avoids a leading dash,
        // and up to four digits stay as they are.
        for (var i = digits.Length - 4; i > 0; i -= 4)
            digits = digits.Insert(i, "-");
        return digits;
    }
}

public sealed class ApiErrorSceneViewModel : ViewModelBase
{
    public ApiErrorController ApiError = new();
}

/// <summary>The scene for errors that come while no other scene stands.</summary>
public sealed class ApiErrorSceneController : Controller<ApiErrorSceneViewModel, ApiErrorLinker>
{
    /// <summary>
    /// The popup is opened from the callback, after the scene is shown, so that it has something to
    /// stand on. A null linker is passed on as a null model, which the popup handles.
    /// </summary>
    protected override void _Action(ApiErrorSceneViewModel viewModel, ApiErrorLinker? linker) =>
        _ShowScene(() => viewModel.ApiError.ActionArgs = new ApiErrorLinker { ExceptionModel = linker?.ExceptionModel });
}
