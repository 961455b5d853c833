/*
 * Binds the small buttons of the home to the actions of a linker and shows the badges for missions
 * and presents. The present count is set once from the linker, then the function that sets it is
 * handed out, so that its receiver can call it again when the number changes.
 */
namespace Clubroom.Client.Screens.Home;

public sealed class MypageHeaderMenuContentViewModel : ViewModelBase
{
    public TapAction? HideButton;
    public TapAction? MypageSettingButton;
    public TapAction? NewsButton;
    public TapAction? MissionButton;
    public ViewState MissionBadge;
    public TapAction? PresentButton;
    public ViewState PresentCountContent = ViewState.Invisible;
    public string PresentCount = "";
}

/// <summary>The small buttons beside the home's student.</summary>
public sealed class MypageHeaderMenuContentController : Controller<MypageHeaderMenuContentViewModel, MypageHeaderMenuContentLinker>
{
    protected override void _Action(MypageHeaderMenuContentViewModel viewModel, MypageHeaderMenuContentLinker? args)
    {
        var linker = args!;
        viewModel.HideButton = () => linker.HideButtonEvent?.Invoke();
        viewModel.MypageSettingButton = () => linker.OpenMypageSettingPopupEvent?.Invoke();
        viewModel.NewsButton = () => linker.OpenNoticePopupAction?.Invoke();
        // Missions are content of the home, so this tap names a content id instead of raising an
        // event for a popup.
        viewModel.MissionButton = () => linker.ChangeContent?.Invoke((int)SceneDefine.ContentId.Mission, null, true);
        viewModel.MissionBadge = ViewStateUtil.IsVisible(linker.IsShowMission);
        viewModel.PresentButton = () => linker.OpenPresentPopupEvent?.Invoke();

        // A count of 0 hides the badge, and 120 shows it as 99+.
        void SetPresentCount(int count)
        {
            Log.Info($"SetPresentCount: {count}");
            viewModel.PresentCountContent = ViewStateUtil.IsVisible(count != 0);
            viewModel.PresentCount = MypageUtil.GetCountString(count);
        }
        SetPresentCount(linker.PresentCount);
        linker.SetUpdatePresentCountAction?.Invoke(SetPresentCount);
    }
}
