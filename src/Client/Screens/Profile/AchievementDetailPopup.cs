namespace Clubroom.Client.Screens.Profile;

public sealed class AchievementDetailPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The player owns the title and may put it on here.</summary>
    public bool IsMyAchieve;

    /// <summary>The title is worn as a plate, not as a pin badge.</summary>
    public bool IsPlateAcheive;

    /// <summary>The one or two titles that the player wears.</summary>
    public UserAchievement[] CurrentSetAchieve = [];

    public UserAchievement UserAchievementData = new();

    /// <summary>Told the place, and the title that is worn there now.</summary>
    public Action<int, UserAchievement>? UpdateSettingAchieveAction;

    public Action? RemoveSettingAchieveAction;

    /// <summary>Shows a title that is given as a reward.</summary>
    public Item SetItemData
    {
        set
        {
            if ((ItemType)value.ItemType is not ItemType.DefaultAchieve)
                throw new ArgumentException($"ItemTypeが不正です --> {(ItemType)value.ItemType}");
            var title = MasterUtil.Find<MstUserAchievementNormals>(value.ItemId)
                ?? throw new KeyNotFoundException($"[MasterNotNotFound] MstUserAchievementNormals: {value.ItemId}");
            UserAchievementData = new() { ItemType = value.ItemType, ItemId = value.ItemId, ItemName = title.name ?? "", Condition_Text = title.conditionText ?? "" };
            IsPlateAcheive = Util.UserAchieve.IsPlate(UserAchievementData);
        }
    }
}

public sealed class AchievementDetailPopupViewModel : PopupViewModelBase
{
    public string AchievementNameLabel = "", TermsInfoLabel = "";
    public Asset? PlateImage, PinBadgeImage;
    public ViewState PlateImage_State, PinBadgeImage_State;
    public ViewState DetailCautionContent_State, SetConfirmationLabel_State;
    public TapAction? FirstSetButton, SecondSetButton, SecondOutButton;
    public ViewState FirstSetButton_State, SecondSetButton_State, SecondOutButton_State;
}

/// <summary>Shows a title and how it is earned; the player's own can be put on or taken off.</summary>
public sealed class AchievementDetailPopupController : PopupControllerBase<AchievementDetailPopupViewModel, AchievementDetailPopupLinkerModel>
{
    private AchievementDetailPopupViewModel _ViewModel = null!;
    private AchievementDetailPopupLinkerModel _Linker = null!;

    protected override void _Action(AchievementDetailPopupViewModel viewModel, AchievementDetailPopupLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        var title = args!.UserAchievementData;
        (viewModel.AchievementNameLabel, viewModel.TermsInfoLabel) = (title.ItemName, title.Condition_Text);
        (viewModel.PlateImage_State, viewModel.PinBadgeImage_State) = (ViewStateUtil.IsVisible(args.IsPlateAcheive), ViewStateUtil.IsVisible(!args.IsPlateAcheive));
        Asset picture = Rpath.UserAchievement(title.ItemType, title.ItemId, title.OptionId);
        if (args.IsPlateAcheive)
            viewModel.PlateImage = picture;
        else
            viewModel.PinBadgeImage = picture;
        OfferPlaces(title);
        _ShowPopup(viewModel, args);
    }

    /// <summary>The first place always holds a title; only the second can be emptied.</summary>
    private void OfferPlaces(UserAchievement title)
    {
        var isMine = _Linker.IsMyAchieve;
        var place = isMine ? Array.FindIndex(_Linker.CurrentSetAchieve, worn => Util.UserAchieve.IsSame(worn, title)) : -1;
        var isOnly = place == 0 && _Linker.CurrentSetAchieve.Length == 1;
        _ViewModel.SetConfirmationLabel_State = ViewStateUtil.IsVisible(isMine && !isOnly);
        _ViewModel.DetailCautionContent_State = ViewStateUtil.IsVisible(isOnly);
        _ViewModel.FirstSetButton_State = !isMine ? ViewState.Invisible : ViewStateUtil.IsEnable(place != 0);
        _ViewModel.SecondSetButton_State = !isMine || place == 1 ? ViewState.Invisible : ViewStateUtil.IsEnable(!isOnly);
        _ViewModel.SecondOutButton_State = ViewStateUtil.IsVisible(place == 1);
        _ViewModel.FirstSetButton = () => Wear(0, title);
        _ViewModel.SecondSetButton = () => Wear(1, title);
        _ViewModel.SecondOutButton = () => Wear(1, null);
    }

    /// <param name="title">None takes off what is there.</param>
    private void Wear(int place, UserAchievement? title) => _Api(new ProfileChangeAchievementPost().Body(new() { ChangeIndex = place, AchievementInfo = title ?? new() }), (_, _) =>
    {
        if (title is null)
            _Linker.RemoveSettingAchieveAction?.Invoke();
        else
            _Linker.UpdateSettingAchieveAction?.Invoke(place, title);
        _ClosePopup(_ViewModel);
    });
}
