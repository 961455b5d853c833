/*
 * Confirms with the player before a concert while motivation can still rise, unless that question
 * was switched off for the event. The controller either calls OnYesCallback at once or fills the
 * view model from the motivation levels and shows the popup. The answer comes back through
 * OnComplete, which the controller wraps to save the choice and run the callback before the
 * caller's own handler.
 */
namespace Clubroom.Client.Screens.Events;

public sealed class EventMotivationCheckPopupLinkerModel : PopupLinkerModelBase
{
    public int MotivationExp, EventId;

    /// <summary>Goes on with the concert.</summary>
    public Action? OnYesCallback;
}

public sealed class EventMotivationCheckPopupViewModel : PopupViewModelBase
{
    public Asset? MotivationLvIcon;
    public RvbMeterViewModel MotivationExpMeter = new();
    public string CurrentMotivationExpLabel = "", NextMotivationExpLabel = "";
    public RvbToggleViewModel ButtonNoNextShow = new();

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Asks before a great concert whether to play although the students could still be more eager.</summary>
public sealed class EventMotivationCheckPopupController : PopupControllerBase<EventMotivationCheckPopupViewModel, EventMotivationCheckPopupLinkerModel>
{
    protected override void _Action(EventMotivationCheckPopupViewModel viewModel, EventMotivationCheckPopupLinkerModel? args)
    {
        // The saved value is one event id, or 0 when nothing is saved. With 12 saved, event 12
        // skips the popup and event 13 asks again.
        if (_LocalData.Load(LocalDataKeys.EventMotivationConcertConfirmCheckBox, 0) == args!.EventId)
        {
            args.OnYesCallback?.Invoke();
            return;
        }
        var levels = Util.StageSelect.GetPlayerMotivationLevelsInfo(args.MotivationExp);
        viewModel.MotivationLvIcon = Rpath.EventMotivationIcon(args.EventId, levels.CurrentLevel);
        viewModel.MotivationExpMeter = new() { Size = [levels.CurrentMstMotivationLevel.needTotalExp, levels.NextMstMotivationLevel.needTotalExp], InitValue = args.MotivationExp };
        (viewModel.CurrentMotivationExpLabel, viewModel.NextMotivationExpLabel) = ($"{args.MotivationExp}", $"{levels.NextMstMotivationLevel.needTotalExp}");
        viewModel.ButtonNoNextShow = new() { IsInit = true };
        // Kept in a local first, because the lambda below replaces args.OnComplete and would
        // otherwise call itself.
        var complete = args.OnComplete;
        args.OnComplete = index =>
        {
            if (index == (int)EventMotivationCheckPopupViewModel.PopupState.Ok)
            {
                if (viewModel.ButtonNoNextShow.IsOn)
                    _LocalData.Save(LocalDataKeys.EventMotivationConcertConfirmCheckBox, args.EventId);
                args.OnYesCallback?.Invoke();
            }
            complete(index);
        };
        _ShowPopup(viewModel, args);
    }
}
