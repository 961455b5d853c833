using Clubroom.Client.Platform;
using Clubroom.Client.Screens.Settings;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Accounts;

public sealed class InheritSampleViewModel : ViewModelBase
{
    public TapAction? DeleteButton, TutorialButton, LeaderboardButton;
    public TapAction? DataInheritButton, AccountInheritButton, TitleInheritButton, InheritStartButton;
    public DataInheritController DataInheritPrefab = new();
    public AccountInheritController AccountInheritPrefab = new();
    public InheritStartPopupContentController InheritStartPopupContent = new();
    public DefaultPopupContoroller LeaderboardPopup = new();
    public AccountDeletePopupController AccountDeletePopup = new();
    public InheritContentController InheritContent = new();
    public InquiryConfirmPopupController InquiryConfirmPopup = new();
}

/// <summary>Opens the roads of accounts that no screen leads to on this machine, for whoever works on them.</summary>
public sealed class InheritSampleController : Controller<InheritSampleViewModel>
{
    protected override void _Action(InheritSampleViewModel viewModel)
    {
        viewModel.DeleteButton = () => viewModel.AccountDeletePopup.ActionArgs = new();
        viewModel.TutorialButton = () => viewModel.InheritContent.ActionArgs = new()
        {
            ContentId = ContentId.Tutorial,
            IsTutorial = true,
            IsShowTutorialFlow = true,
            ShowInquiryPoopupActtion = inquiry => viewModel.InquiryConfirmPopup.ActionArgs = inquiry,
        };
        viewModel.LeaderboardButton = () => ShowLeaderboards(viewModel);
        viewModel.DataInheritButton = () => viewModel.DataInheritPrefab.ActionArgs = new();
        viewModel.TitleInheritButton = () => viewModel.DataInheritPrefab.ActionArgs = new() { Caller = DataInheritLinker.DataInheritCaller.Title };
        viewModel.AccountInheritButton = () => viewModel.AccountInheritPrefab.ActionArgs = new();
        viewModel.InheritStartButton = () => viewModel.InheritStartPopupContent.ActionArgs = new();
        _ShowScene();
    }

    private static void ShowLeaderboards(InheritSampleViewModel viewModel)
    {
        NativeSocialPlatform.LeaderboardList = scores => viewModel.LeaderboardPopup.ActionArgs = new()
        {
            TitleLabel = "ランキング",
            BodyLabel = string.Join('\n', scores.Select(score => $"{score.Key}: {score.Value}")),
        };
        SocialPlatformManager.Auth((_, _) => SocialPlatformManager.Platform.SendLeaderboardScore(
            LeaderboardIds.leaderboard_leaderbord_rvbtest_test01, Random.Shared.Next(100), _ => SocialPlatformManager.Platform.ShowLeaderboardList(_ => { })));
    }
}
