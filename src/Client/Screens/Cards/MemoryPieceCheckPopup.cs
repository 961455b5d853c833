namespace Clubroom.Client.Screens.Cards;

public sealed class MemoryPieceCheckPopupLinkerModel : PopupLinkerModelBase
{
    public CampaignCard SelectCampaignCard = new();
}

public sealed class MemoryPieceCheckPopupViewModel : PopupViewModelBase
{
    public string BodyLabel = "";

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Warns before the player chooses a card that can't grow any more, and so turns into memory pieces.</summary>
public sealed class MemoryPieceCheckPopupController : PopupControllerBase<MemoryPieceCheckPopupViewModel, MemoryPieceCheckPopupLinkerModel>
{
    protected override void _Action(MemoryPieceCheckPopupViewModel viewModel, MemoryPieceCheckPopupLinkerModel? args)
    {
        viewModel.BodyLabel = LocalizeUtil.GetUILocalizeText(
            "[@#好きなSSRカードと交換_【汎用】SSRカードプレゼント：開花上限PU_注意文言]",
            MasterUtil.Get<MstCards>(args!.SelectCampaignCard.MstCardId).name);
        _ShowPopup(viewModel, args);
    }
}
