/*
 * Fills the part of the header that shows rank, stamina and SP. _Action keeps the view model and
 * the linker in fields, then _SetHeaderInfo copies HeaderInfo into labels and meters and starts
 * the repeats that run ShowStamina and ShowSp every second. Rank and experience change only when
 * _SetHeaderInfo runs: on opening and after a recovery. The recovery buttons go through Recover,
 * which hands the popup a callback that refills everything and then tells the linker's listeners.
 */
using Clubroom.Client.Screens.Recovery;

namespace Clubroom.Client.Screens.Frame;

public sealed class HeaderUserStatusLinkerModel
{
    /// <summary>SP was unlocked on this very visit: its lock shows once more.</summary>
    public bool IsOpenSp;

    /// <summary>Whether there is room for the rank.</summary>
    public bool HasRank = true;

    /// <summary>Opens the recovery of stamina or SP.</summary>
    public Action<RecoveryPopupContentLinkerModel>? ShowRecoveryPopup;

    /// <summary>
    /// Runs on each tick of the stamina repeat too, not only after a recovery, so it must be cheap
    /// and bear repetition.
    /// </summary>
    public Action? OnRecoveryStamina;
    public Action? OnRecoverySp;
    public Action<HeaderLinker>? UpdateHeader;
    /// <summary>
    /// Called at the end of _SetHeaderInfo, never on the ticks.
    /// </summary>
    public Action? UpdateNoteNum;

    /// <summary>Told whether the player bought notes.</summary>
    public Action<bool>? OnNotesShopPopupCompleted;
}

public sealed class HeaderUserStatusViewModel : ViewModelBase
{
    // Where only strength counts, the rank is left out.
    [Optional]
    public string RankValueLabel = "", ExpNum = "", MaxNum = "";
    [Optional]
    public RvbMeterViewModel RankMeter = new();
    [Optional]
    public ViewState RankContent;

    public string StaminaValueLabel = "";
    public ViewState StaminaValueLabel_State;
    public RvbMeterViewModel StaminaMeter = new();
    public string StaminaRecoveryTimeLabel = "";
    public ViewState StaminaOverValueContent_State;
    public string CurrentStamina = "";
    public string MaxStamina = "";
    public TapAction? StaminaRecoveryButton;

    public string SpValueLabel = "";
    public ViewState SpValueLabel_State;
    public RvbMeterViewModel SpMeter = new();
    public string SpRecoveryTimeLabel = "";
    public ViewState SpRecoveryTimeLabel_State;
    public TapAction? SpRecoveryButton;
    public ViewState SpOverValueContent_State;
    public string CurrentSp = "";
    public string MaxSp = "";
    public ViewState SpNotReleaseContent;
    public TapAction? LockIconButton;
}

/// <summary>Rank, stamina and SP, counted on every second.</summary>
public sealed class HeaderUserStatusController : Controller<HeaderUserStatusViewModel, HeaderUserStatusLinkerModel>
{
    private HeaderUserStatusViewModel _ViewModel = null!;
    private HeaderUserStatusLinkerModel _Linker = null!;

    /// <summary>
    /// Null args become an empty linker: the rank shows, and the recovery buttons do nothing.
    /// </summary>
    protected override void _Action(HeaderUserStatusViewModel viewModel, HeaderUserStatusLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args ?? new());
        _SetHeaderInfo();
        viewModel.RankContent = ViewStateUtil.IsVisible(_Linker.HasRank);
        viewModel.StaminaRecoveryButton = () => Recover(isStamina: true);
        viewModel.SpRecoveryButton = () => Recover(isStamina: false);
        viewModel.LockIconButton = NotReleased.Show;
    }

    private void Recover(bool isStamina) => _Linker.ShowRecoveryPopup?.Invoke(new()
    {
        IsRecoveryStamina = isStamina,
        OnNotesShopPopupCompleted = _Linker.OnNotesShopPopupCompleted,
        OnRecovery = _ =>
        {
            // Refilled before the listeners run, so that they find the view up to date. Both are
            // told, whichever of the two was recovered.
            _SetHeaderInfo();
            _Linker.OnRecoveryStamina?.Invoke();
            _Linker.OnRecoverySp?.Invoke();
            _Linker.UpdateHeader?.Invoke(new() { OnlyRefreshUserStatus = true });
        },
    });

    private void _SetHeaderInfo()
    {
        var status = HeaderInfo.UserStatus;
        _ViewModel.RankValueLabel = $"{status.Rank}";
        _ViewModel.ExpNum = Util.String.GetSeparatedNum(status.CurrentExp);
        _ViewModel.MaxNum = Util.String.GetSeparatedNum(status.NextRankExp);
        // The meter spans the current rank only: with bounds 1000 and 1500, an experience of 1200
        // lies 200 into a span of 500.
        _ViewModel.RankMeter.Size = [status.CurrentRankExp, status.NextRankExp];
        _ViewModel.RankMeter.InitValue = status.CurrentExp;
        _ViewModel.SpNotReleaseContent = ViewStateUtil.IsVisible(!status.IsSpRelease || _Linker.IsOpenSp);

        // Ticks move the value but not this span; a new maximum reaches the meter when
        // _SetHeaderInfo runs again.
        _ViewModel.StaminaMeter.Size = [0, status.MaxStamina];
        Repeat(ShowStamina, _Linker.OnRecoveryStamina);
        _ViewModel.SpMeter.Size = [0, status.MaxSp];
        Repeat(ShowSp, _Linker.OnRecoverySp);
        _Linker.UpdateNoteNum?.Invoke();
    }

    /// <summary>
    /// Draws once immediately, so that the labels need not wait a second for the first tick; that
    /// first draw does not call then.
    /// </summary>
    private void Repeat(Action show, Action? then)
    {
        show();
        _Timer = TimerModel.EverySecond(() =>
        {
            show();
            then?.Invoke();
        });
    }

    private void ShowStamina()
    {
        const int limit = 999;
        HeaderInfo.GetCurrentStaminaInfo(out var stamina, out var seconds);
        var max = HeaderInfo.MaxStamina;
        _ViewModel.StaminaValueLabel = $"{stamina}/{max}";
        _ViewModel.StaminaMeter.Value = stamina;
        _ViewModel.StaminaRecoveryTimeLabel = stamina >= max ? "" : Util.String.SecondToMinuteSecond(seconds);
        // 999 still shows as a plain number. At 1000 of 120 the label "1000/120" hides and the
        // other content shows "999+" and "120".
        _ViewModel.StaminaValueLabel_State = ViewStateUtil.IsVisible(stamina <= limit);
        _ViewModel.StaminaOverValueContent_State = ViewStateUtil.IsVisible(stamina > limit);
        (_ViewModel.CurrentStamina, _ViewModel.MaxStamina) = ($"{limit}+", $"{max}");
    }

    private void ShowSp()
    {
        const int limit = 99;
        // Checked on every tick, so the values appear by themselves once the status says that SP
        // is released.
        if (!HeaderInfo.UserStatus.IsSpRelease)
        {
            _ViewModel.SpValueLabel_State = _ViewModel.SpOverValueContent_State = _ViewModel.SpRecoveryTimeLabel_State = ViewState.Invisible;
            _ViewModel.SpMeter.Value = 0;
            return;
        }
        HeaderInfo.GetCurrentSpInfo(out var sp, out var seconds);
        var max = HeaderInfo.MaxSp;
        _ViewModel.SpValueLabel = $"{sp}/{max}";
        _ViewModel.SpMeter.Value = sp;
        _ViewModel.SpRecoveryTimeLabel = sp >= max ? "" : Util.String.SecondToMinuteSecond(seconds);
        // Undoes the Invisible that the locked branch above may have left; the other two states
        // are set again below.
        _ViewModel.SpRecoveryTimeLabel_State = ViewState.Normal;
        _ViewModel.SpValueLabel_State = ViewStateUtil.IsVisible(sp <= limit);
        _ViewModel.SpOverValueContent_State = ViewStateUtil.IsVisible(sp > limit);
        (_ViewModel.CurrentSp, _ViewModel.MaxSp) = ($"{limit}+", $"{max}");
    }
}
