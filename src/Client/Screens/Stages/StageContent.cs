using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Screens.Title.Tutorial;
using Clubroom.Client.Ui.Sorting;
using static Define.SortFilter;

namespace Clubroom.Client.Screens.Stages;

/// <summary>What the choices of chapters and of stages have in common: an order, campaigns, and news.</summary>
public abstract class StageContentViewModelBase : MainContentViewModelBase
{
    public TapAction? OrderButton;
    public ViewState AscendingLabel_State = ViewState.Invisible, DescendingLabel_State = ViewState.Invisible;
    public ViewState AscendingIcon_State = ViewState.Invisible, DescendingIcon_State = ViewState.Invisible;
    public CampaignIconListController CampaignIconContent = new();
    public ViewState CampaignIconContent_State;
    public ReleaseStoryListController ReleaseStoryListPopup = new();
    public TutorialContentController TutorialContent = new();
    public HeaderController Header = new();

    /// <param name="hasLittleRoom">Several icons then only say how long they last.</param>
    public void ShowCampaigns(CampaignIcon[] icons, bool hasLittleRoom = false)
    {
        CampaignIconContent_State = ViewStateUtil.IsVisible(icons is [{ IconId: not 0 }, ..]);
        CampaignIconContent.ActionArgs = new() { CampaignIconData = icons, IsBrief = hasLittleRoom && icons.Length > 1 };
    }

    /// <summary>Shows the order that is kept for the screen, and has the button turn it round.</summary>
    public SortFilterData ShowOrder(ContentKeys screen, Action onTurn)
    {
        var data = SortFilterUtil.LoadSortFilterData(screen);
        Show();
        OrderButton = () =>
        {
            data.Order = data.Order is Order.Ascending ? Order.Descending : Order.Ascending;
            SortFilterUtil.SaveSortFilterData(screen, data);
            Show();
            onTurn();
        };
        return data;

        void Show()
        {
            AscendingLabel_State = AscendingIcon_State = ViewStateUtil.IsVisible(data.Order is Order.Ascending);
            DescendingLabel_State = DescendingIcon_State = ViewStateUtil.IsVisible(data.Order is Order.Descending);
        }
    }
}
