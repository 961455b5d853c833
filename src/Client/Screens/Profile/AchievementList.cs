/*
 * Shows a player's titles in two lists, plates and pin badges, of which one is in view at a time.
 * IsShowPlate decides which: ShowCurrent sets labels, count and icon from it, then Show and Fill
 * build the sorted and filtered panels. TurnOver flips it and, unless the profile is another
 * player's, reports the list as read before showing it. The linker supplies the titles and carries
 * taps and changes back to the owner of the screen.
 */
using Clubroom.Client.Ui.Sorting;
using static Define.SortFilter;

namespace Clubroom.Client.Screens.Profile;

public sealed class AchievementListContentLinkerModel
{
    /// <summary>The player looks at their own profile as others see it.</summary>
    public bool IsPreview;

    public bool IsOtherUser;
    public int CurrentPlateNum, CurrentPinBadgeNum;

    /// <summary>0 while others may not see the list.</summary>
    public int IsNotOpenAchieveType;

    public bool IsNewPlate, IsNewPinbadge;

    /// <summary>All that there are, whether the player has them or not.</summary>
    public UserAchievement[] PlateAchievementList = [], PinBadgeAchievementList = [];

    public Action<UserAchievement>? ShowUserAchieveDetailPopupAction;

    /// <summary>Told the name of a title that is still to be earned, and what it takes.</summary>
    public Action<string, string>? ShowGetTermPopupAction;

    public Action<bool>? ChangeOpenStatusAction;

    /// <summary>Told whether the plates or the pin badges have been seen.</summary>
    public Action<bool>? ChangeNewIconStatus;
}

public sealed class AchievementListContentViewModel : ViewModelBase
{
    public ViewState PlateLabel_State, PinBadgeLabel_State;
    public string CurrentAchievementNum = "";
    public RvbScrollViewModel<PlatePanelViewModel> PlateListScroll = new();
    public RvbScrollViewModel<PinbadgePanelViewModel> PinBadgeListScroll = new();
    public ViewState PlateListScroll_State, PinBadgeListScroll_State;
    public ViewState CautionLabel_State;

    /// <summary>Turns from plates to pin badges and back.</summary>
    public TapAction? ChangeAchievementButton;
    public ViewState ListPinBadgeLabel_State, ListPlateLabel_State, AchieveInfoIcon_State;

    public RvbToggleViewModel AchievementInfoButton = new();
    public ViewState BottomContent_State;
    public SortFilterButtonContentController SortFilterButtonContent = new();
}

/// <summary>The titles of a player: plates first, and pin badges behind a button.</summary>
public sealed class AchievementListContentController : Controller<AchievementListContentViewModel, AchievementListContentLinkerModel>
{
    /// <summary>
    /// The numbers go to the server as ShowAchieveType, so they must keep their values. The select
    /// popup uses the same enum.
    /// </summary>
    public enum AchieveTab { Plate = 1, PinBadge = 2 }

    private enum OpeningType { AchievementList = 1 }

    private AchievementListContentViewModel _ViewModel = null!;
    private AchievementListContentLinkerModel _Linker = null!;

    /// <summary>
    /// Not reset by _Action, so a controller that is run again keeps the list that was last in
    /// view.
    /// </summary>
    public bool IsShowPlate { get; set; } = true;

    protected override void _Action(AchievementListContentViewModel viewModel, AchievementListContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        viewModel.ChangeAchievementButton = TurnOver;
        // The switch that opens the list to others belongs to the player's own profile, so it is
        // hidden in a preview and for another user.
        viewModel.BottomContent_State = ViewStateUtil.IsVisible(!args!.IsPreview && !args.IsOtherUser);
        viewModel.AchievementInfoButton.Init = args.IsNotOpenAchieveType != 0;
        viewModel.AchievementInfoButton.OnValueChange = SetOpen;
        ShowCurrent();
    }

    private void ShowCurrent()
    {
        // The label on the turning button names the other list: ListPinBadgeLabel goes with the
        // plates, ListPlateLabel with the pin badges.
        _ViewModel.PlateLabel_State = _ViewModel.ListPinBadgeLabel_State = _ViewModel.PlateListScroll_State = ViewStateUtil.IsVisible(IsShowPlate);
        _ViewModel.PinBadgeLabel_State = _ViewModel.ListPlateLabel_State = _ViewModel.PinBadgeListScroll_State = ViewStateUtil.IsVisible(!IsShowPlate);
        // The icon speaks for the list that is out of view: while plates are shown it is lit by
        // IsNewPinbadge, and the other way round.
        _ViewModel.AchieveInfoIcon_State = ViewStateUtil.IsVisible(IsShowPlate ? _Linker.IsNewPinbadge : _Linker.IsNewPlate);
        // The count comes from the linker and not from the array lengths, since the arrays also
        // hold titles that the player lacks.
        _ViewModel.CurrentAchievementNum = $"{(IsShowPlate ? _Linker.CurrentPlateNum : _Linker.CurrentPinBadgeNum)}";
        Show(SortFilterUtil.LoadSortFilterData(ContentKeys.UserAchieveList));
        _ViewModel.SortFilterButtonContent.ActionArgs = new()
        {
            ContensKey = ContentKeys.UserAchieveList,
            IsShowOtherUserInfo = _Linker.IsOtherUser,
            SortAndFilter = data =>
            {
                Show(data);
                return null;
            },
        };
    }

    private void Show(SortFilterData data)
    {
        if (IsShowPlate)
            Fill(_ViewModel.PlateListScroll, _Linker.PlateAchievementList, data);
        else
            Fill(_ViewModel.PinBadgeListScroll, _Linker.PinBadgeAchievementList, data);
    }

    /// <summary>
    /// Makes new panels on each call, so a change of order or filter goes through here as well. The
    /// caution appears when nothing is left after filtering, even if the player has titles.
    /// </summary>
    private void Fill<T>(RvbScrollViewModel<T> scroll, UserAchievement[] titles, SortFilterData data) where T : AchievementPanelViewModel, new()
    {
        scroll.List = [.. SortFilterUtil.Exec(data, titles).Select(title =>
        {
            var panel = new T();
            // A title flagged IsNew is marked just to its owner outside a preview; on another
            // user's profile the same title shows no mark.
            panel.Show(title, isNew: title.IsNew && !_Linker.IsPreview && !_Linker.IsOtherUser, () => Tell(title));
            return panel;
        })];
        scroll.ScrollPositon = 0;
        _ViewModel.CautionLabel_State = ViewStateUtil.IsVisible(scroll.List.Length == 0);
    }

    private void Tell(UserAchievement title)
    {
        if (title.IsHaving)
            _Linker.ShowUserAchieveDetailPopupAction?.Invoke(title);
        else
            _Linker.ShowGetTermPopupAction?.Invoke(title.ItemName, title.Condition_Text);
    }

    private void TurnOver()
    {
        // Flipped before the request, so the code below speaks of the list being turned to. From
        // plates it becomes false, PinBadge (2) is sent, and IsNewPinbadge is cleared in the
        // reply.
        IsShowPlate = !IsShowPlate;
        // Reading someone else's list must not mark the player's own as read, so no request is
        // made.
        if (_Linker.IsOtherUser)
        {
            ShowCurrent();
            return;
        }
        _Api(new ProfileReadAchievementTabPost().Body(new() { ShowAchieveType = (int)(IsShowPlate ? AchieveTab.Plate : AchieveTab.PinBadge) }), (_, _) =>
        {
            // The flag that falls is that of the list coming into view. It shows on the next turn,
            // when the icon speaks for this list again.
            _Linker.ChangeNewIconStatus?.Invoke(IsShowPlate);
            if (IsShowPlate)
                _Linker.IsNewPlate = false;
            else
                _Linker.IsNewPinbadge = false;
            ShowCurrent();
        });
    }

    /// <summary>
    /// Sends 1 for open and 0 for closed; the owner is told in the reply, not at the moment of the
    /// switch.
    /// </summary>
    private void SetOpen(bool isOpen) =>
        _Api(new ProfileSetOpeningProfilePost().Body(new() { ChangeInfoType = (int)OpeningType.AchievementList, ChangeInfoStatus = isOpen ? 1 : 0 }),
            (_, _) => _Linker.ChangeOpenStatusAction?.Invoke(isOpen));
}
