/*
 * Lets the player choose a title for the place in SelectSlotNum. The choice is held in
 * SelectAchievementInfo, which starts as the title worn there; ShowChoice draws it above, while
 * ShowList and Fill build the list of owned titles below. A tap on a panel runs Select, which
 * changes the choice on screen and sends nothing. Wear sends it to the server, and in the reply
 * tells the linker and closes the popup.
 */
using Clubroom.Client.Ui.Sorting;
using static Clubroom.Client.Screens.Profile.AchievementListContentController;
using static Define.SortFilter;

namespace Clubroom.Client.Screens.Profile;

public sealed class AchievementSelectPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The place that the title is for, 0 or 1.</summary>
    public int SelectSlotNum;

    public bool IsNewPinbadge;

    /// <summary>What is worn at this place and at the other; none for an empty one.</summary>
    public UserAchievement? CurrentSelectAchievement, OtherSetAchievement;

    public UserAchievement[] PlateAchievementList = [], PinBadgeAchievementList = [];

    /// <summary>Told the place, and the title that is worn there now.</summary>
    public Action<int, UserAchievement>? UpdateSettingAchieveAction;

    public Action? RemoveSettingAchieveAction;

    /// <summary>Told whether the plates or the pin badges have been seen.</summary>
    public Action<bool>? ChangeNewIconStatus;
}

public sealed class AchievementSelectPopupViewModel : PopupViewModelBase
{
    // The title that is chosen now.
    public ViewState SettingAchievementContent_State, NotSettingLabel_State;
    public string AchievementNameLabel = "", TermsInfoLabel = "";
    public Asset? PlateImage, PinBadgeImage;
    public ViewState PlateImage_State, PinBadgeImage_State;
    public TapAction? RemoveButton, OkButton;
    public ViewState RemoveButton_State, OkButton_State, CautionContent_State;

    // The titles to choose from.
    public RvbScrollViewModel<PlatePanelViewModel> PlateScroll = new();
    public RvbScrollViewModel<PinbadgePanelViewModel> PinBadgeScroll = new();
    public ViewState PlateScroll_State, PinBadgeScroll_State, ScrollNoneLabelLabel_State;
    public TapAction? PlateChangeButton, PinBadgeChangeButton;
    public ViewState PlateChangeButton_State, PinBadgeChangeButton_State, PinBadgeIcon_State;
    public SortFilterButtonContentController SortFilterButtonContent = new();
}

/// <summary>Chooses the title for one of the two places, among those that the player owns.</summary>
public sealed class AchievementSelectPopupController : PopupControllerBase<AchievementSelectPopupViewModel, AchievementSelectPopupLinkerModel>
{
    private AchievementSelectPopupViewModel _ViewModel = null!;
    private AchievementSelectPopupLinkerModel _Linker = null!;
    /// <summary>
    /// The choice outlives a change of tab, order or filter, even when its panel is not in the list
    /// shown.
    /// </summary>
    private UserAchievement? SelectAchievementInfo;
    /// <summary>
    /// The framed panel of the present list, or null when the chosen title is not in it.
    /// </summary>
    private AchievementPanelViewModel? _selected;

    protected override void _Action(AchievementSelectPopupViewModel viewModel, AchievementSelectPopupLinkerModel? args)
    {
        (_ViewModel, _Linker, SelectAchievementInfo) = (viewModel, args!, args!.CurrentSelectAchievement);
        viewModel.PlateChangeButton = () => ShowTab(AchieveTab.Plate);
        viewModel.PinBadgeChangeButton = () => ShowTab(AchieveTab.PinBadge);
        viewModel.RemoveButton = () => Wear(null);
        // The field is read at the tap, so the latest choice is sent. Null would mean taking the
        // title off, which is why ShowChoice keeps this button disabled while nothing is chosen.
        viewModel.OkButton = () => Wear(SelectAchievementInfo);
        ShowChoice();
        // Calls ShowList and not ShowTab, so opening the popup posts no tab as read and leaves the
        // pin badge icon as it was.
        ShowList(AchieveTab.Plate);
        _ShowPopup(viewModel, args);
    }

    private void ShowChoice()
    {
        var (title, current, other) = (SelectAchievementInfo, _Linker.CurrentSelectAchievement, _Linker.OtherSetAchievement);
        var isWornHere = Util.UserAchieve.IsSame(title, current);
        var isWornThere = Util.UserAchieve.IsSame(title, other);
        _ViewModel.SettingAchievementContent_State = ViewStateUtil.IsVisible(title is not null);
        _ViewModel.NotSettingLabel_State = ViewStateUtil.IsVisible(title is null);
        // Place 0 is never offered for emptying. For example, at place 1 with A worn, choosing A
        // shows this button and disables OK; choosing B hides it and enables OK; choosing the
        // title worn at place 0 shows the caution and disables OK.
        _ViewModel.RemoveButton_State = ViewStateUtil.IsVisible(isWornHere && _Linker.SelectSlotNum == 1);
        _ViewModel.CautionContent_State = ViewStateUtil.IsVisible(isWornThere);
        _ViewModel.OkButton_State = ViewStateUtil.IsEnable(title is not null && !isWornHere && !isWornThere);
        // The old name and picture may stay in their fields, as the content that holds them is
        // hidden by now.
        if (title is null)
            return;

        var isPlate = Util.UserAchieve.IsPlate(title);
        (_ViewModel.AchievementNameLabel, _ViewModel.TermsInfoLabel) = (title.ItemName, title.Condition_Text);
        (_ViewModel.PlateImage_State, _ViewModel.PinBadgeImage_State) = (ViewStateUtil.IsVisible(isPlate), ViewStateUtil.IsVisible(!isPlate));
        Asset picture = Rpath.UserAchievement(title.ItemType, title.ItemId, title.OptionId);
        if (isPlate)
            _ViewModel.PlateImage = picture;
        else
            _ViewModel.PinBadgeImage = picture;
    }

    private void ShowTab(AchieveTab tab) => _Api(new ProfileReadAchievementTabPost().Body(new() { ShowAchieveType = (int)tab }), (_, _) =>
    {
        _Linker.ChangeNewIconStatus?.Invoke(tab is AchieveTab.Plate);
        // Cleared for either tab: the plate button is visible just in the pin badge list, and on
        // the way there the flag has already fallen. It must precede ShowList, which reads it for
        // the icon.
        _Linker.IsNewPinbadge = false;
        ShowList(tab);
    });

    private void ShowList(AchieveTab tab)
    {
        var isPlate = tab is AchieveTab.Plate;
        // Each change button is visible beside the other kind's list, so the tab in view cannot be
        // asked for again.
        _ViewModel.PlateScroll_State = _ViewModel.PinBadgeChangeButton_State = ViewStateUtil.IsVisible(isPlate);
        _ViewModel.PinBadgeScroll_State = _ViewModel.PlateChangeButton_State = ViewStateUtil.IsVisible(!isPlate);
        _ViewModel.PinBadgeIcon_State = ViewStateUtil.IsVisible(isPlate && _Linker.IsNewPinbadge);
        Show(SortFilterUtil.LoadSortFilterData(ContentKeys.UserAchieveSet));
        _ViewModel.SortFilterButtonContent.ActionArgs = new() { ContensKey = ContentKeys.UserAchieveSet, SortAndFilter = Show };

        // Keeps the isPlate of this ShowList call. The sort button gets a new Show with every
        // change of tab and so refills the list in view.
        ThumbnailViewModelBase[]? Show(SortFilterData data)
        {
            if (isPlate)
                Fill(_ViewModel.PlateScroll, _Linker.PlateAchievementList, data);
            else
                Fill(_ViewModel.PinBadgeScroll, _Linker.PinBadgeAchievementList, data);
            return null;
        }
    }

    private void Fill<T>(RvbScrollViewModel<T> scroll, UserAchievement[] titles, SortFilterData data) where T : AchievementPanelViewModel, new()
    {
        // The panels are about to be replaced, so the old one is forgotten; otherwise Mark would
        // work on a panel that has left the list.
        _selected = null;
        // Titles the player lacks are dropped before sorting, since they cannot be worn.
        scroll.List = [.. SortFilterUtil.Exec(data, Array.FindAll(titles, title => title.IsHaving)).Select(title =>
        {
            var panel = new T();
            panel.Show(title, isNew: false, () => Select(panel, title));
            // Frames the choice anew in the rebuilt list. If the filter hides it, nothing is
            // framed, but OK still sends it.
            if (Util.UserAchieve.IsSame(title, SelectAchievementInfo))
                Mark(panel);
            return panel;
        })];
        scroll.ScrollPositon = 0;
        _ViewModel.ScrollNoneLabelLabel_State = ViewStateUtil.IsVisible(scroll.List.Length == 0);
    }

    private void Select(AchievementPanelViewModel panel, UserAchievement title)
    {
        // Set before ShowChoice, which works out texts and buttons from this field.
        SelectAchievementInfo = title;
        Mark(panel);
        ShowChoice();
    }

    private void Mark(AchievementPanelViewModel panel)
    {
        // The old frame goes before the new one comes: tapping the framed panel again turns it off
        // and on, and it ends up framed.
        if (_selected is { } before)
            before.IsSelected = false;
        (_selected, panel.IsSelected) = (panel, true);
    }

    /// <param name="title">None takes off what is there.</param>
    private void Wear(UserAchievement? title) =>
        _Api(new ProfileChangeAchievementPost().Body(new() { ChangeIndex = _Linker.SelectSlotNum, AchievementInfo = title ?? new() }), (_, _) =>
        {
            // Runs in the server's reply, so the owner hears of a change after it was sent. Taking
            // off was sent as an empty UserAchievement, and null still tells the two cases apart
            // here.
            if (title is null)
                _Linker.RemoveSettingAchieveAction?.Invoke();
            else
                _Linker.UpdateSettingAchieveAction?.Invoke(_Linker.SelectSlotNum, title);
            _ClosePopup(_ViewModel);
        });
}
