/*
 * Fills and shows the popups around the tutorial's gacha: the explanation, the question whether to
 * keep the cards, the list of what can come, and a single card. Each controller prepares its view
 * model in _Action and calls _ShowPopup last. The list has to load its cards first, and a tap on
 * one goes out through the linker's GachaCardDetailPopupAction, so the caller decides how the card
 * is shown.
 */
using Clubroom.Client.Screens.Cards;

namespace Clubroom.Client.Screens.Title.Tutorial;

public sealed class TutorialGachaPopupLinkerModel : PopupLinkerModelBase;

public sealed class TutorialGachaPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Close = 0 }
}

/// <summary>Explains the tutorial's gacha: it can be drawn until the player likes what comes.</summary>
public sealed class TutorialGachaPopupController : PopupControllerBase<TutorialGachaPopupViewModel, TutorialGachaPopupLinkerModel>
{
    protected override void _Action(TutorialGachaPopupViewModel viewModel, TutorialGachaPopupLinkerModel? args) => _ShowPopup(viewModel, args);
}

public sealed class TutorialGachaConfirmPopupLinkerModel : PopupLinkerModelBase;

public sealed class TutorialGachaConfirmPopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// The values are written out because a popup's answer reaches OnComplete as an int, which is
    /// compared with the enum as in AskToSkip.
    /// </summary>
    public enum PopupState { Close = 0, Ok = 1 }
}

/// <summary>Asks whether the player keeps these cards.</summary>
public sealed class TutorialGachaConfirmPopupController : PopupControllerBase<TutorialGachaConfirmPopupViewModel, TutorialGachaConfirmPopupLinkerModel>
{
    protected override void _Action(TutorialGachaConfirmPopupViewModel viewModel, TutorialGachaConfirmPopupLinkerModel? args) => _ShowPopup(viewModel, args);
}

public sealed class TutorialGachaDetailPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>Shows one of the cards.</summary>
    public Action<CardDetail>? GachaCardDetailPopupAction;
}

public sealed class TutorialGachaDetailPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<ThumbnailViewModelBase> GachaDetailScroll = new();

    public enum PopupState { Cancel = 0 }
}

/// <summary>Lists what the tutorial's gacha can bring.</summary>
public sealed class TutorialGachaDetailPopupController : PopupControllerBase<TutorialGachaDetailPopupViewModel, TutorialGachaDetailPopupLinkerModel>
{
    /// <summary>
    /// The popup opens in the callback of the request, so it isn't seen before its list is filled.
    /// </summary>
    protected override void _Action(TutorialGachaDetailPopupViewModel viewModel, TutorialGachaDetailPopupLinkerModel? args) =>
        _Api(new TutorialGachaDetailGet(), (offer, _) =>
        {
            // Replaces the whole list, so opening it again adds no duplicates. A tap and a long
            // press do the same, each with its own card; without a linker or an action they do
            // nothing.
            viewModel.GachaDetailScroll.List = [.. offer.Cards.Select(card => new ThumbnailViewModelBase(card, null)
            {
                ThumRoot = () => args?.GachaCardDetailPopupAction?.Invoke(card),
                ThumRoot_Long = () => args?.GachaCardDetailPopupAction?.Invoke(card),
            })];
            _ShowPopup(viewModel, args);
        });
}

public sealed class TutorialGachaCardDetailPopupLinkerModel : PopupLinkerModelBase
{
    public CardDetail Card = new();
}

public sealed class TutorialGachaCardDetailPopupViewModel : PopupViewModelBase
{
    public SSRCardIntroductionPanelViewModel CardIntroductionPanel = new();
    public Asset? StillImage;
    public ViewState StillImage_State = ViewState.Invisible;
    public TapAction? StillImage_Tap;

    public enum PopupState { Cancel = 0 }
}

/// <summary>Shows what becomes of a card that a player takes good care of.</summary>
public sealed class TutorialGachaCardDetailPopupController : PopupControllerBase<TutorialGachaCardDetailPopupViewModel, TutorialGachaCardDetailPopupLinkerModel>
{
    protected override void _Action(TutorialGachaCardDetailPopupViewModel viewModel, TutorialGachaCardDetailPopupLinkerModel? args)
    {
        // Closes the still image and sets the panel's SpineMask_State back to Normal in one go, as
        // the two change places.
        viewModel.StillImage_Tap = () => (viewModel.StillImage_State, viewModel.CardIntroductionPanel.SpineMask_State) = (ViewState.Invisible, ViewState.Normal);
        // Needs a linker, unlike the popups above that pass a null one on. Only the card's
        // MstCardId is used.
        viewModel.CardIntroductionPanel.Show(args!.Card.MstCardId);
        _ShowPopup(viewModel, args);
    }
}
