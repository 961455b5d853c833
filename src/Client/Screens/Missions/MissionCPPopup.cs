/*
 * Wires a popup whose receive button runs the caller's OpenSSRCardChoicePopup. The button itself
 * closes nothing: _Action writes ClosePopup into the linker before showing, so whoever holds the
 * linker can close the popup. The linker must therefore not be null.
 */
using Clubroom.Client.Screens.Cards;

namespace Clubroom.Client.Screens.Missions;

public sealed class MissionCPPopupLinkerModel : CardThanksPopupLinkerModel;

public sealed class MissionCPPopupViewModel : PopupViewModelBase
{
    public TapAction? ReceiveButton;
}

/// <summary>Congratulates on the last beginner mission and leads to the card that it earned.</summary>
public sealed class MissionCPPopupController : PopupControllerBase<MissionCPPopupViewModel, MissionCPPopupLinkerModel>
{
    protected override void _Action(MissionCPPopupViewModel viewModel, MissionCPPopupLinkerModel? args)
    {
        args!.ClosePopup = () => _ClosePopup(viewModel);
        viewModel.ReceiveButton = () => args.OpenSSRCardChoicePopup?.Invoke();
        _ShowPopup(viewModel, args);
    }
}
