/*
 * Panels for one title in a list, shared by the achievement list and the select popup. The base
 * class turns a title into a picture, a tap and a pair of states, and the abstract Show lets the
 * plate and pin badge panels store them in fields of their own.
 */
namespace Clubroom.Client.Screens.Profile;

/// <summary>A title in a list, whichever way it is worn.</summary>
public abstract class AchievementPanelViewModel : ViewModelBase
{
    public ViewState NewIcon_State, SelectFrame_State = ViewState.Invisible;

    internal bool IsSelected { set => SelectFrame_State = ViewStateUtil.IsVisible(value); }

    /// <summary>
    /// A missing title gets its tap action too, so that the list can tell how it is earned.
    /// </summary>
    internal void Show(UserAchievement title, bool isNew, TapAction onTap)
    {
        NewIcon_State = ViewStateUtil.IsVisible(isNew);
        Show(Rpath.UserAchievement(title.ItemType, title.ItemId, title.OptionId), onTap, ViewStateUtil.IsVisible(title.IsHaving), ViewStateUtil.IsVisible(!title.IsHaving));
    }

    /// <summary>
    /// The two states are opposites, so one of the owned and missing looks is visible at a time.
    /// </summary>
    private protected abstract void Show(Asset picture, TapAction onTap, ViewState whenOwned, ViewState whenMissing);
}

public sealed class PlatePanelViewModel : AchievementPanelViewModel
{
    public Asset? PlateImage;
    public ViewState PlateImage_State, NotPossessionPlateImage_State, PlateButton_State;
    public TapAction? PlateButton;

    private protected override void Show(Asset picture, TapAction onTap, ViewState whenOwned, ViewState whenMissing) =>
        (PlateImage, PlateButton, PlateImage_State, NotPossessionPlateImage_State) = (picture, onTap, whenOwned, whenMissing);
}

public sealed class PinbadgePanelViewModel : AchievementPanelViewModel
{
    public Asset? PinBadgeImage;
    public ViewState PinBadgeImage_State, NotPossessionImage_State, PinBadgeButton_State;
    public TapAction? PinBadgeButton;

    private protected override void Show(Asset picture, TapAction onTap, ViewState whenOwned, ViewState whenMissing) =>
        (PinBadgeImage, PinBadgeButton, PinBadgeImage_State, NotPossessionImage_State) = (picture, onTap, whenOwned, whenMissing);
}
