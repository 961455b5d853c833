namespace Clubroom.Client.Screens.Profile;

/// <summary>A title in a list, whichever way it is worn.</summary>
internal interface IAchievementPanel
{
    bool IsSelected { set; }

    void Show(UserAchievement title, bool isNew, TapAction onTap);
}

public sealed class PlatePanelViewModel : ViewModelBase, IAchievementPanel
{
    public Asset? PlateImage;
    public ViewState PlateImage_State, NotPossessionPlateImage_State;
    public TapAction? PlateButton;
    public ViewState PlateButton_State, NewIcon_State, SelectFrame_State = ViewState.Invisible;

    bool IAchievementPanel.IsSelected { set => SelectFrame_State = ViewStateUtil.IsVisible(value); }

    void IAchievementPanel.Show(UserAchievement title, bool isNew, TapAction onTap)
    {
        (PlateImage, PlateButton) = (Rpath.UserAchievement(title.ItemType, title.ItemId, title.OptionId), onTap);
        (PlateImage_State, NotPossessionPlateImage_State) = (ViewStateUtil.IsVisible(title.IsHaving), ViewStateUtil.IsVisible(!title.IsHaving));
        NewIcon_State = ViewStateUtil.IsVisible(isNew);
    }
}

public sealed class PinbadgePanelViewModel : ViewModelBase, IAchievementPanel
{
    public Asset? PinBadgeImage;
    public ViewState PinBadgeImage_State, NotPossessionImage_State;
    public TapAction? PinBadgeButton;
    public ViewState PinBadgeButton_State, NewIcon_State, SelectFrame_State = ViewState.Invisible;

    bool IAchievementPanel.IsSelected { set => SelectFrame_State = ViewStateUtil.IsVisible(value); }

    void IAchievementPanel.Show(UserAchievement title, bool isNew, TapAction onTap)
    {
        (PinBadgeImage, PinBadgeButton) = (Rpath.UserAchievement(title.ItemType, title.ItemId, title.OptionId), onTap);
        (PinBadgeImage_State, NotPossessionImage_State) = (ViewStateUtil.IsVisible(title.IsHaving), ViewStateUtil.IsVisible(!title.IsHaving));
        NewIcon_State = ViewStateUtil.IsVisible(isNew);
    }
}
