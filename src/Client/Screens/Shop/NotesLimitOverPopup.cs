namespace Clubroom.Client.Screens.Shop;

public sealed class NotesLimitOverPopupLinkerModel : PopupLinkerModelBase;

public sealed class NotesLimitOverPopupViewModel : PopupViewModelBase
{
    public TapAction? TitleButton;

    public enum PopupState { Cancel = 0 }
}

/// <summary>Tells that notes ran out of date while the player was about to spend them. The game has to begin anew.</summary>
public sealed class NotesLimitOverPopupController : PopupControllerBase<NotesLimitOverPopupViewModel, NotesLimitOverPopupLinkerModel>
{
    protected override void _Action(NotesLimitOverPopupViewModel viewModel, NotesLimitOverPopupLinkerModel? args)
    {
        viewModel.TitleButton = _ReBoot;
        _ShowPopup(viewModel, args);
    }

    protected override void _AndroidBack(NotesLimitOverPopupViewModel viewModel) { }
}
