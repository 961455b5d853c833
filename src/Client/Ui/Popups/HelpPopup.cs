/*
 * Picks the tutorial pages of a content or an event from the master tables and shows them in a
 * pager with buttons to go back, go on and close. PagesOf selects and sorts them, ShowPages binds
 * panels and buttons, and Remember reports those not yet marked as displayed, all before
 * _ShowPopup opens the popup. So a page counts as displayed once the popup is asked to open, not
 * when the player turns to it. PagesOf reads the same marks at the next opening.
 */
using Clubroom.Client.Analytics;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Ui.Popups;

public sealed class HelpPopupLinkerModel : PopupLinkerModelBase
{
    public ContentId ContentId;

    /// <summary>The event whose pages are shown in place of the content's; 0 for none.</summary>
    public int EventId;

    /// <summary>With <see cref="IsForceDisplay"/>, exactly these pages are shown, whether they have been released or not.</summary>
    public int[] ForceDisplayMstTutorialIds = [];
    public bool IsForceDisplay;

    /// <summary>The popup can't be closed before its last page has been seen.</summary>
    public bool IsAllView;
}

public sealed class HelpPopupViewModel : PopupViewModelBase
{
    public RvbPagerViewModel<HelpPanelViewModel> HelpPagePager = new();
    public TapAction? PrevButton;
    public ViewState PrevButton_State;
    public TapAction? NextButton;
    public ViewState NextButton_State;
    public TapAction? CloseHelpButton;
    public ViewState CloseHelpButton_State;
    public AnimModel? SeAnim;
}

/// <summary>A page of the help: a picture, what it shows, and up to two warnings.</summary>
public sealed class HelpPanelViewModel : ViewModelBase
{
    public string TitleLabel = "";
    public Asset? HelpImage;
    public string InfoLabel = "";
    public ViewState CautionContent01_State = ViewState.Invisible;
    public string CautionContent01Label = "";
    public ViewState CautionContent02_State = ViewState.Invisible;
    public string CautionContent02Label = "";

    public HelpPanelViewModel() { }

    public HelpPanelViewModel(string title, int imageId, string text, string note)
    {
        (TitleLabel, HelpImage, InfoLabel) = (title, Rpath.GetHelpPopupImagePath(imageId), text);
        // An empty note splits into one empty string, so cautions[0] exists and both warnings stay
        // hidden. With "A\nB" both are shown, with "\nB" only the second, and a third line is
        // dropped.
        var cautions = note.Split('\n');
        (CautionContent01Label, CautionContent02Label) = (cautions[0], cautions.ElementAtOrDefault(1) ?? "");
        CautionContent01_State = ViewStateUtil.IsVisible(CautionContent01Label != "");
        CautionContent02_State = ViewStateUtil.IsVisible(CautionContent02Label != "");
    }
}

/// <summary>Explains a content or an event, page by page, and has the server remember what has been read.</summary>
public sealed class HelpPopupController : PopupControllerBase<HelpPopupViewModel, HelpPopupLinkerModel>
{
    protected override void _Action(HelpPopupViewModel viewModel, HelpPopupLinkerModel? args)
    {
        args ??= new();
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene { scene = nameof(ContentId.Help) });
        var pages = PagesOf(args);
        ShowPages(viewModel, args, [.. pages.Select(page => page.Panel)]);
        Remember([.. pages.Select(page => page.Id)], args.EventId);
        if (args.IsForceDisplay)
            Util.HelpPopup.LetNextScreenRest();
        // With IsAllView the back key runs OnAndroidBack instead of closing, even after the last
        // page has been seen; reaching that page frees the close button alone.
        _ShowPopup(viewModel, args, notAndroidBack: args.IsAllView);
    }

    /// <summary>Pages that wait for an occasion are left out until that occasion has shown them once.</summary>
    private static Page[] PagesOf(HelpPopupLinkerModel args)
    {
        var isEvent = args.EventId != 0;
        var all = isEvent
            ? MasterUtil.GetTable<MstEventTutorialImages>().Where(mst => mst.eventId == args.EventId)
                .Select(mst => new Page(mst.id, mst.orderNo, mst.releaseType, new(mst.title ?? "", mst.imageId, mst.text ?? "", mst.note ?? "")))
            : MasterUtil.GetTable<MstTutorialImages>().Where(mst => mst.sceneId == (int)args.ContentId)
                .Select(mst => new Page(mst.id, mst.orderNo, mst.releaseType, new(mst.title ?? "", mst.imageId, mst.text ?? "", mst.note ?? "")));
        // A forced opening takes the listed ids only from rows already narrowed to this content or
        // event, and orderNo, not the array, sets their order. Otherwise a page of release type 0
        // is in, while one of type 2 waits until it is marked as displayed, which a forced opening
        // does through Remember.
        return [.. all.OrderBy(page => page.Order).Where(page => args.IsForceDisplay
            ? args.ForceDisplayMstTutorialIds.Contains(page.Id)
            : page.ReleaseType == 0 || Util.HelpPopup.IsDisplayed(page.Id, isEvent))];
    }

    private void ShowPages(HelpPopupViewModel viewModel, HelpPopupLinkerModel args, HelpPanelViewModel[] panels)
    {
        var pager = viewModel.HelpPagePager;
        var isReadToEnd = !args.IsAllView;
        (pager.List, pager.InitPage) = (panels, 0);
        pager.OnChangePage = (page, _) =>
        {
            Show(page);
            viewModel.SeAnim = new AnimModel().Add("SE");
        };
        viewModel.PrevButton = () => Turn(-1);
        viewModel.NextButton = () => Turn(1);
        viewModel.CloseHelpButton = () => _ClosePopup(viewModel);
        Show(0);

        // The inner Max keeps the upper bound at 0 when there are no pages, since Math.Clamp
        // throws if the upper bound is below the lower.
        void Turn(int way) => pager.ShowPage = Math.Clamp(pager.Page + way, 0, Math.Max(0, panels.Length - 1));

        void Show(int page)
        {
            // Of three pages, 0 and 1 show the next button and 2 hides it. With no pages 0 >= -1
            // holds, so the popup can be closed at once.
            var isLast = page >= panels.Length - 1;
            // Once true this stays true, so turning back from the last page doesn't disable the
            // close button again.
            isReadToEnd |= isLast;
            viewModel.PrevButton_State = ViewStateUtil.IsVisible(page > 0);
            viewModel.NextButton_State = ViewStateUtil.IsVisible(!isLast);
            viewModel.CloseHelpButton_State = isReadToEnd ? ViewState.Normal : ViewState.Disable;
        }
    }

    private void Remember(int[] pages, int eventId)
    {
        var isEvent = eventId != 0;
        // A null result ends here just as an empty one does, so no request goes out when nothing
        // is new.
        if (Util.HelpPopup.GetNotDisplayedTutorialIds(pages, isEvent) is not { Length: > 0 } unread)
            return;
        _Api(new HelpPopupShowHelpPopupPost().Body(new() { MstId = unread, EventId = eventId }), null);
        Util.HelpPopup.AddDisplayed(unread, isEvent);
    }

    private sealed record Page(int Id, int Order, int ReleaseType, HelpPanelViewModel Panel);
}
