// What the framework needs of parts that are being written. Whoever lands the real class deletes it here.
#pragma warning disable CS0649, CS0067, CA1822
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;

namespace Clubroom.Client.Platform
{
    public static class PaymentService { public static void Init(Action callback) => callback(); }
}




namespace Clubroom.Client.Screens.Missions
{
    public sealed class LoginBonusLinkerModel { public int[] LoginBonusIds = [], IntroductionIds = []; }
}

namespace Clubroom.Client.Screens.Home
{
    public sealed class PendingViewModel : ViewModelBase;

    public sealed class GlobalMenuContentController : Controller<PendingViewModel, GlobalMenuContentLinkerModel>;

    public sealed class MypageHeaderMenuContentController : Controller<PendingViewModel, MypageHeaderMenuContentLinker>;

    public sealed class MypageSettingContentController : Controller<PendingViewModel, MypageSettingContentLinker>;

    public sealed class MypageAdvContentController : Controller<PendingViewModel, MypageAdvContentLinker>
    {
        public static bool Exists(int id) => id > 0;
    }

    public sealed class MypageBannerContentController : Controller<PendingViewModel, MypageBannerContentLinker>;

    public sealed class MypageBannerPopupContentController : Controller<PendingViewModel, MypageBannerPopupContentLinkerModel>;

    public sealed class PresentPopupContentsController : Controller<PendingViewModel, PresentPopupContentsLinkerModel>;

    public sealed class ToastContentController : Controller<PendingViewModel, ToastContentLinkerModel>;

    public sealed class ExternalCampaignController : Controller<PendingViewModel, ExternalCampaignLinkerModel>;

    public sealed class NoticePopupController : Controller<PendingViewModel, NoticePopupLinkerModel>
    {
        protected override void _Action(PendingViewModel viewModel, NoticePopupLinkerModel? args) => args!.OnComplete?.Invoke(0);
    }
}
