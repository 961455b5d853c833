/*
 * Lets four buttons play the special-day login bonuses without the scene that normally surrounds
 * them. Each tap goes through Play, which looks up a bonus of the wanted type, builds a linker
 * that answers in the scene's place, and hands it to the screen's controller.
 */
using static Define.LoginBonus;

namespace Clubroom.Client.Screens.Missions;

public sealed class LoginBonusSamplesViewModel : ViewModelBase
{
    public TapAction? SpecialButton, AprilFoolButton, AnniversaryButton, StudentButton;
    public SpecialLoginBonusController SpecialLoginBonus = new();
    public AprilFoolLoginBonusController AprilFool = new();
    public HarfAnniversaryLiveLoginBonusController HarfAnniversaryLive = new();
    public OrlenLoginBonusController Orlen = new();
}

/// <summary>Plays the login bonuses that come on a few days of the year only, for whoever works on them.</summary>
public sealed class LoginBonusSamplesController : Controller<LoginBonusSamplesViewModel>
{
    protected override void _Action(LoginBonusSamplesViewModel viewModel)
    {
        // This layout's path depends on the bonus id, unlike the fixed names below; the lookup
        // runs at the tap, not while the buttons are wired.
        viewModel.SpecialButton = () => Play(viewModel.SpecialLoginBonus, LoginBonusTypes.Special, Rpath.SpecialLoginBonus(Find(LoginBonusTypes.Special).id));
        viewModel.AprilFoolButton = () => Play(viewModel.AprilFool, LoginBonusTypes.AprilFool, Rpath.LoginBonus("AprilFool"));
        viewModel.AnniversaryButton = () => Play(viewModel.HarfAnniversaryLive, LoginBonusTypes.HarfAnniversaryLive, Rpath.LoginBonus("HarfAnniversaryLive"));
        viewModel.StudentButton = () => Play(viewModel.Orlen, LoginBonusTypes.Orlen, Rpath.LoginBonus("Orlen"));
        _ShowScene();
    }

    private static MstLoginBonuses Find(LoginBonusTypes type) => MasterUtil.GetFirst<MstLoginBonuses>(mst => mst.bonusType == (int)type);

    private void Play<T, LINKER>(Controller<T, LINKER> screen, LoginBonusTypes type, string layout)
        where T : ViewModelBase where LINKER : CampaignBonusLinkerBase, new()
    {
        var bonus = Find(type);
        // With IsShowScene true, WhenShown begins at once. SetBgm stays null, so StartWithBgm goes
        // straight to the show.
        var linker = new LINKER { MstLoginBonus = bonus, ApiData = new() { MstLoginBonusId = bonus.id }, IsShowScene = true, OnStart = isLocked => _Input.Lock = isLocked };
        // Answers at once in place of a popup. Give continues only through this callback, so with
        // ShowModal null the show would stop at its reward.
        linker.ShowModal = modal => modal.OnComplete?.Invoke(0);
        // ActionEnd is read when the show completes, because the screen sets it only after it has
        // received the linker.
        linker.OnComplete = () => linker.ActionEnd?.Invoke();
        screen.LoadPath = layout;
        screen.ActionArgs = linker;
    }
}
