/*
 * Connects the buttons of the home's main menu with the contents they open and shows their badges.
 * _Action gives each button an action that changes the content and then hides the menu, reads the
 * badges from the header's user status, and hands the first two open banners to the event logos.
 */
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Frame;

public sealed class GlobalMainMenuContentLinker
{
    /// <summary>
    /// Takes the content's id, its linker and whether it starts anew. The menu's own buttons pass
    /// null and true, while a logo passes what it is given.
    /// </summary>
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;

    /// <summary>Slides the menu away that the buttons stand in.</summary>
    public Action<Action?>? HideAction;

    public bool IsMypage;
}

public sealed class GlobalMainMenuContentViewModel : ViewModelBase
{
    public TapAction? ClubButton;
    public ViewState ClubBadge;
    public ViewState ClubStopBaloon;
    public TapAction? StoryButton;
    public ViewState StoryBadge;
    public ViewState StoryStopBaloon;
    public TapAction? MyBoardButton;
    public ViewState MyboardBadge;
    public TapAction? GachaButton;
    public TapAction? CardButton;
    public EventLogoController EventLogoButton_01 = new();
    public EventLogoController EventLogoButton_02 = new();
}

/// <summary>The five bars at the bottom of the home, and two places for what is on just now.</summary>
public sealed class GlobalMainMenuContentController : Controller<GlobalMainMenuContentViewModel, GlobalMainMenuContentLinker>
{
    protected override void _Action(GlobalMainMenuContentViewModel viewModel, GlobalMainMenuContentLinker? args)
    {
        var linker = args!;
        // Both calls are skipped when the linker lacks them. The content is changed before the
        // menu slides away, and null means that nothing follows the sliding.
        TapAction Open(ContentId content) => () =>
        {
            linker.ChangeContent?.Invoke((int)content, null, true);
            linker.HideAction?.Invoke(null);
        };
        viewModel.ClubButton = Open(ContentId.ChapterSelect);
        viewModel.StoryButton = Open(ContentId.StoryList);
        viewModel.MyBoardButton = Open(ContentId.MyBoard);
        viewModel.GachaButton = Open(ContentId.Gacha);
        viewModel.CardButton = Open(ContentId.CardContents);

        // Read once per run, so a badge changes only when _Action runs again.
        var status = HeaderInfo.UserStatus;
        viewModel.ClubBadge = ViewStateUtil.IsVisible(status.ShowClubBadge);
        viewModel.ClubStopBaloon = ViewStateUtil.IsVisible(status.ShowClubStopBadge);
        viewModel.StoryBadge = ViewStateUtil.IsVisible(status.ShowStoryBadge);
        viewModel.MyboardBadge = ViewStateUtil.IsVisible(status.ShowMyboardBadge);
        // Unlike the badges this comes from the data kept on the device; without a saved value it
        // counts as false and stays hidden.
        viewModel.StoryStopBaloon = ViewStateUtil.IsVisible(_LocalData.Load(LocalDataKeys.AdvIsRestart, false));

        // Wraps the change of content so that a tap on a logo hides the menu just as the buttons
        // do.
        EventLogoLinkerModel Logo(OpenBanners? banner) => new()
        {
            OpenBanner = banner,
            IsMypage = linker.IsMypage,
            ChangeContent = (content, contentLinker, isInit) =>
            {
                linker.ChangeContent?.Invoke(content, contentLinker, isInit);
                linker.HideAction?.Invoke(null);
            },
        };
        // ElementAtOrDefault gives null for a missing banner: with one open, the second logo gets
        // null instead of an exception.
        viewModel.EventLogoButton_01.ActionArgs = Logo(status.OpenBanners.ElementAtOrDefault(0));
        viewModel.EventLogoButton_02.ActionArgs = Logo(status.OpenBanners.ElementAtOrDefault(1));
    }
}
