/*
 * Opens the popup that ends the beginner missions and points its receive button to Mypage through
 * the linker's ChangeContent callback.
 */
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Missions;

public sealed class BeginnerMissionCompletePopupLinkerModel : PopupLinkerModelBase
{
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;
}

public sealed class BeginnerMissionCompletePopupViewModel : PopupViewModelBase
{
    public TapAction? ReceiveButton;

    public enum PopupState { Close = 0 }
}

/// <summary>Tells a new player that all missions are done, and leads home.</summary>
public sealed class BeginnerMissionCompletePopupController : PopupControllerBase<BeginnerMissionCompletePopupViewModel, BeginnerMissionCompletePopupLinkerModel>
{
    protected override void _Action(BeginnerMissionCompletePopupViewModel viewModel, BeginnerMissionCompletePopupLinkerModel? args)
    {
        // ChangeContent is read at the tap, not now: if it is null the tap changes nothing, but
        // args itself must be there.
        viewModel.ReceiveButton = () => args!.ChangeContent?.Invoke((int)ContentId.Mypage, null, true);
        _ShowPopup(viewModel, args);
    }
}
