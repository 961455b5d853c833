using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Screens.Gallery;

public sealed class ProfilePageViewModel : ViewModelBase
{
    public WorkHisoryContentController WorkHistoryContent = new();
    public RvbToggleViewModel PreviewToggle = new();
}

/// <summary>The player's own profile. A tap on a title puts on a second one or takes it off.</summary>
public sealed class ProfilePageController : Controller<ProfilePageViewModel>
{
    private readonly UserAchievement _second = new() { ItemType = (int)ItemType.DefaultAchieve, ItemId = 4 };
    private bool _wearsTwo;

    protected override void _Action(ProfilePageViewModel viewModel) => _InitGame(() => _InitMaster(() => _Api(new ProfileGet(), (profile, _) =>
    {
        Show();
        viewModel.PreviewToggle.OnValueChange = _ => Show();
        _ShowScene();

        void Show() => viewModel.WorkHistoryContent.ActionArgs = new()
        {
            IsPreview = viewModel.PreviewToggle.IsOn,
            WorkHistoryData = profile.WorkHistoryData!,
            SettingUserAchievements = _wearsTwo ? [.. profile.SettingAchievementList, _second] : profile.SettingAchievementList,
            ShowUserAchievementSetPopup = (_, _, _, _) =>
            {
                _wearsTwo = !_wearsTwo;
                Show();
            },
        };
    })));
}
