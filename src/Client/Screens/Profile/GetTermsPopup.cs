/*
 * Copies the name and the term it is given into a popup and shows it; nothing is looked up or
 * checked here, so the caller has to supply finished texts, and one left out appears empty.
 */
namespace Clubroom.Client.Screens.Profile;

public sealed class GetTermsPopupLinkerModel : PopupLinkerModelBase
{
    public string Name = "", Term = "";
}

public sealed class GetTermsPopupViewModel : PopupViewModelBase
{
    public string ItemNameLabel = "", TermsInfoLabel = "";
}

/// <summary>Tells how a title is earned that the player doesn't have.</summary>
public sealed class GetTermsPopupController : PopupControllerBase<GetTermsPopupViewModel, GetTermsPopupLinkerModel>
{
    protected override void _Action(GetTermsPopupViewModel viewModel, GetTermsPopupLinkerModel? args)
    {
        (viewModel.ItemNameLabel, viewModel.TermsInfoLabel) = (args!.Name, args.Term);
        _ShowPopup(viewModel, args);
    }
}
