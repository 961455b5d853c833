/*
 * Shows campaign login bonuses whose reward is found by a linker derived from
 * CampaignBonusLinkerBase. _Action prepares the view; the fade in and the button or tap are set up
 * in the callback of StartWithBgm, and OnComplete follows the fade out. The April controller hands
 * the present over at the press of its button, while SeasonalLoginBonusController shows it until a
 * tap and takes its animation names from its subclasses.
 */
namespace Clubroom.Client.Screens.Missions;

public sealed class AprilFoolLoginBonusLinkerModel : CampaignBonusLinkerBase;

public sealed class AprilFoolLoginBonusViewModel : ViewModelBase
{
    public TapAction? ButtonGetPresent;
    public AnimModel? AnimModel;
}

/// <summary>The login bonus of the first of April: the present comes at the touch of a button.</summary>
public sealed class AprilFoolLoginBonusController : Controller<AprilFoolLoginBonusViewModel, AprilFoolLoginBonusLinkerModel>
{
    private const int BGM_ID = 2;
    private const string ANIM_FADE_IN = "april_login_fade_in";
    private const string ANIM_FADE_OUT = "april_login_fade_out";

    protected override void _Action(AprilFoolLoginBonusViewModel viewModel, AprilFoolLoginBonusLinkerModel? args)
    {
        var reward = args!.FindReward();
        args.ActionEnd = () => _ActionEnd();
        args.StartWithBgm(BGM_ID, () =>
        {
            args.OnStart?.Invoke(false);
            // Leave is the continuation of Give, so the screen fades out after the handing over
            // and not at the press itself.
            viewModel.ButtonGetPresent = () => args.Give(reward, Leave);
            viewModel.AnimModel = new AnimModel().Add(ANIM_FADE_IN);
        });

        // The end is reported when the fade out is over, so that the screen isn't taken away in
        // the middle of it.
        void Leave() => viewModel.AnimModel = new AnimModel().Add(ANIM_FADE_OUT).OnComplete(() => args.OnComplete?.Invoke());
    }
}

public sealed class SeasonalLoginBonusViewModel : ViewModelBase
{
    public ThumbnailViewModelBase Thumbnail = new();
    public TapAction? ScreenTap;
    public ViewState ScreenTap_State = ViewState.Invisible;
    public AnimModel? AnimModel;
}

/// <summary>Shows a bonus until the player taps.</summary>
public abstract class SeasonalLoginBonusController<LINKER>(string fadeIn, string fadeOut) : Controller<SeasonalLoginBonusViewModel, LINKER>
    where LINKER : CampaignBonusLinkerBase, new()
{
    private const int BGM_ID = 2;

    protected override void _Action(SeasonalLoginBonusViewModel viewModel, LINKER? args)
    {
        args!.ActionEnd = () => _ActionEnd();
        viewModel.Thumbnail.SetItem(args.FindReward(), true);
        // Stays hidden until the callback below sets the tap together with its visible state.
        viewModel.ScreenTap_State = ViewState.Invisible;
        args.StartWithBgm(BGM_ID, () =>
        {
            args.OnStart?.Invoke(false);
            (viewModel.ScreenTap_State, viewModel.ScreenTap) = (ViewState.Normal, Leave);
            viewModel.AnimModel = new AnimModel().Add(fadeIn);
        });

        void Leave()
        {
            // Hidden before the fade out starts, so that a second tap can't start it again and
            // report the end twice.
            viewModel.ScreenTap_State = ViewState.Invisible;
            viewModel.AnimModel = new AnimModel().Add(fadeOut).OnComplete(() => args.OnComplete?.Invoke());
        }
    }
}

/// <summary>
/// Adds nothing to its base; it gives the controller below a concrete type for LINKER.
/// </summary>
public sealed class HarfAnniversaryLiveLoginBonusLinkerModel : CampaignBonusLinkerBase;

/// <summary>Half a year of the club, on stage.</summary>
public sealed class HarfAnniversaryLiveLoginBonusController()
    : SeasonalLoginBonusController<HarfAnniversaryLiveLoginBonusLinkerModel>("harf_anniversary_live_fade_in", "harf_anniversary_live_fade_out");

public sealed class OrlenLoginBonusLinkerModel : CampaignBonusLinkerBase;

/// <summary>A present from one student.</summary>
public sealed class OrlenLoginBonusController() : SeasonalLoginBonusController<OrlenLoginBonusLinkerModel>("orlen_fade_in", "orlen_fade_out");
