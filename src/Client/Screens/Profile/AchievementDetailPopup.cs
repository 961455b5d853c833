namespace Clubroom.Client.Screens.Profile;

public sealed class AchievementDetailPopupLinkerModel : PopupLinkerModelBase
{
    private const int Plate = 1;

    /// <summary>The title is worn as a plate, not as a pin badge.</summary>
    public bool IsPlateAcheive;

    public UserAchievement UserAchievementData = new();

    /// <summary>Shows a title that is given as a reward.</summary>
    public Item SetItemData
    {
        set
        {
            if ((ItemType)value.ItemType is not ItemType.DefaultAchieve)
                throw new ArgumentException($"ItemTypeが不正です --> {(ItemType)value.ItemType}");
            var title = MasterUtil.Find<MstUserAchievementNormals>(value.ItemId)
                ?? throw new KeyNotFoundException($"[MasterNotNotFound] MstUserAchievementNormals: {value.ItemId}");
            IsPlateAcheive = title.myboardType == Plate;
            UserAchievementData = new() { ItemType = value.ItemType, ItemId = value.ItemId, ItemName = title.name ?? "", Condition_Text = title.conditionText ?? "" };
        }
    }
}

public sealed class AchievementDetailPopupViewModel : PopupViewModelBase
{
    public string AchievementNameLabel = "", TermsInfoLabel = "";
    public Asset? PlateImage, PinBadgeImage;
    public ViewState PlateImage_State, PinBadgeImage_State;
}

/// <summary>Shows a title and how it is earned.</summary>
public sealed class AchievementDetailPopupController : PopupControllerBase<AchievementDetailPopupViewModel, AchievementDetailPopupLinkerModel>
{
    protected override void _Action(AchievementDetailPopupViewModel viewModel, AchievementDetailPopupLinkerModel? args)
    {
        var title = args!.UserAchievementData;
        (viewModel.AchievementNameLabel, viewModel.TermsInfoLabel) = (title.ItemName, title.Condition_Text);
        (viewModel.PlateImage_State, viewModel.PinBadgeImage_State) = (ViewStateUtil.IsVisible(args.IsPlateAcheive), ViewStateUtil.IsVisible(!args.IsPlateAcheive));
        Asset picture = Rpath.UserAchievement(title.ItemType, title.ItemId, title.OptionId);
        if (args.IsPlateAcheive)
            viewModel.PlateImage = picture;
        else
            viewModel.PinBadgeImage = picture;
        _ShowPopup(viewModel, args);
    }
}
