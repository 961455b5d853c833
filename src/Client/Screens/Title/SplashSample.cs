namespace Clubroom.Client.Screens.Title;

public sealed class SplashSampleViewModel : ViewModelBase
{
    public AnimModel? SplashAnimationSet;
    public TapAction? ScreenTap;
}

/// <summary>Two splashes and the title, which a tap skips: for whoever works on them.</summary>
public sealed class SplashSampleController : Controller<SplashSampleViewModel>
{
    protected override void _Action(SplashSampleViewModel viewModel)
    {
        viewModel.SplashAnimationSet = new AnimModel().Add("SplashLogo1").Add("SplashLogo2", onComplete: () => AnimModel.States.Play).Add("Title");
        viewModel.ScreenTap = () => viewModel.SplashAnimationSet.State = AnimModel.States.Skip;
        _ShowScene();
    }
}
