/*
 * Shows a profile fetched with ProfileGet, and three panels made from sample data. When the answer
 * is there, Show hands it to WorkHistoryContent and ShowPeople fills the panels; then the toggles
 * get their handlers and the scene appears. PreviewToggle and a tap on a title run Show again with
 * the same answer, while PeopleToggle only swaps which half is visible.
 */
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Screens.Gallery;

public sealed class ProfilePageViewModel : ViewModelBase
{
    public WorkHisoryContentController WorkHistoryContent = new();
    public RvbToggleViewModel PreviewToggle = new(), PeopleToggle = new();
    /// <summary>
    /// Only People_State is set to Invisible here; Own_State keeps the default of ViewState.
    /// </summary>
    public ViewState Own_State, People_State = ViewState.Invisible;
    public UserProfilePanelViewModel FirstPanel = new();
    public UserProfilePanelViewModelBase SecondPanel = new(), ThirdPanel = new();
}

/// <summary>The player's own profile, and others at a glance. A tap on a title takes the second one off or puts it on again.</summary>
public sealed class ProfilePageController : Controller<ProfilePageViewModel>
{
    /// <summary>
    /// Outlives a single Show, so that a tap can flip it and the next linker follows.
    /// </summary>
    private bool _wearsTwo = true;

    protected override void _Action(ProfilePageViewModel viewModel) => _InitGame(() => _InitMaster(() => _Api(new ProfileGet(), (profile, _) =>
    {
        Show();
        ShowPeople(viewModel);
        viewModel.PreviewToggle.OnValueChange = _ => Show();
        viewModel.PeopleToggle.OnValueChange = isOn => (viewModel.Own_State, viewModel.People_State) = (ViewStateUtil.IsVisible(!isOn), ViewStateUtil.IsVisible(isOn));
        _ShowScene();

        // Builds a new linker from the toggle and _wearsTwo as they are now. With _wearsTwo off,
        // [..1] keeps the first title alone, which needs a list of at least one; an empty list
        // would throw.
        void Show() => viewModel.WorkHistoryContent.ActionArgs = new()
        {
            IsPreview = viewModel.PreviewToggle.IsOn,
            WorkHistoryData = profile.WorkHistoryData!,
            SettingUserAchievements = _wearsTwo ? profile.SettingAchievementList : profile.SettingAchievementList[..1],
            ShowUserAchievementSetPopup = (_, _, _, _) =>
            {
                _wearsTwo = !_wearsTwo;
                Show();
            },
        };
    })));

    /// <summary>
    /// Covers two different titles, the same title twice with a long text, and one title without a
    /// text. plate and badge are single objects that the panels share.
    /// </summary>
    private static void ShowPeople(ProfilePageViewModel viewModel)
    {
        AchieveInfo plate = new() { ItemType = (int)ItemType.DefaultAchieve, ItemId = 18 };
        AchieveInfo badge = new() { ItemType = (int)ItemType.CharaAchieve, ItemId = 1, OptionId = 10 };
        viewModel.FirstPanel = new(new()
        {
            BoardStatus = 2, Profile = new()
            {
                UserName = "みなと先生", UserRank = 31, MstCardId = 1004, CardOverLimit = 1, CardSettingIllustType = 1, LastLogin = 200, SetAchieves = [plate, badge],
                IntroduceText = "今日もいい音でした！また合奏しましょう。",
            }
        }, null, null);
        viewModel.SecondPanel = new(new()
        {
            UserName = "いちにさんしごろく", UserRank = 199, MstCardId = 304, LastLogin = 9_000_000, SetAchieves = [plate, plate],
            IntroduceText = "朝練は毎朝7時から。パンを食べながらの合奏は禁止ですが、チョココロネだけは楽器なので持ちこんでもかまいません。",
        });
        viewModel.ThirdPanel = new(new() { UserName = "そら", UserRank = 1, MstCardId = 101, LastLogin = 80_000, SetAchieves = [badge] });
    }
}
