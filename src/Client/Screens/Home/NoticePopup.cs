/*
 * Shows the notices in a web view once the popup is open. The popup's OnShow asks the server for
 * the publishing times, builds the page's address from them, notes when the notices were opened,
 * loads the page and only then calls the OnShow of the caller.
 */
using System.Globalization;
using Clubroom.Client.Analytics;
using Clubroom.Client.Ui.Pages;

namespace Clubroom.Client.Screens.Home;

public sealed class NoticePopupViewModel : PopupViewModelBase
{
    public RvbWebViewModel WebView = new();
    public TapAction? CancelButton;

    public enum PopupState { Close = 0 }
}

/// <summary>The club's notices, a page of the server that learns when they were last published.</summary>
public sealed class NoticePopupController : PopupControllerBase<NoticePopupViewModel, NoticePopupLinkerModel>
{
    public const string NOTICE_URL = "html/View/information.html";

    protected override void _Action(NoticePopupViewModel viewModel, NoticePopupLinkerModel? args)
    {
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene { scene = nameof(SceneDefine.ContentId.Information) });
        viewModel.CancelButton = () => _ClosePopup(viewModel);
        // The page is taken away before the popup hides.
        viewModel.OnHideBefore = _ => viewModel.WebView.Url = null;
        // A new linker is needed because OnShow is replaced by Open; of the caller's, only OnShow
        // and OnComplete are carried over.
        _ShowPopup(viewModel, new() { OnShow = () => Open(viewModel, args!.OnShow), OnComplete = args!.OnComplete });
    }

    private void Open(NoticePopupViewModel viewModel, Action onShow) => _Api(new NoticeOpenPost(), (times, _) =>
    {
        var page = GetPage(times);
        Log.Info(page);
        // Written in the invariant culture, so it has to be read back in the same.
        _LocalData.Save(LocalDataKeys.OpenNoticeTime, Util.Date.FixedTime.ToString(CultureInfo.InvariantCulture));
        viewModel.WebView.Url = page;
        onShow();
    });

    private static string GetPage(NoticeOpenContents times) => string.Create(CultureInfo.InvariantCulture,
        $"{NOTICE_URL}?iosTime={times.IosOpenNoticeTime}&andTime={times.AndOpenNoticeTime}&pcTime={times.PcOpenNoticeTime}&isBeginner={(times.IsBeginner ? "true" : "false")}");
}
