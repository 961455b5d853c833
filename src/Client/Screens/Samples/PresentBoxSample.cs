/*
 * Offers six buttons, one for the present box and five for its popups, each opened by setting the
 * ActionArgs of its controller. The handlers are independent, so no popup needs another to have
 * been opened first.
 */
using Clubroom.Client.Screens.Home;

namespace Clubroom.Client.Screens.Samples;

public sealed class PresentBoxSampleViewModel : ViewModelBase
{
    public TapAction? OpenPopupButton, OpenPopupButton02, OpenPopupButton03, OpenPopupButton04, OpenPopupButton05, OpenPopupButton06;
    public PresentPopupContentsController PresentPopupContents = new();
    public PresentHistoryPopupController PresentHistoryPopup = new();
    public PresentCardMotionConfirmPopupController PresentCardMotionConfirmPopup = new();
    public PresentReceivePopupController PresentReceivePopup = new();
    /// <summary>
    /// Two popups of the same general kind; only the title and body that a tap hands over tell them
    /// apart.
    /// </summary>
    public DefaultPopupContoroller PresentReceiveOverflowPopup = new(), ItemLimitOverPopup = new();
}

/// <summary>The present box, and each of its popups by itself.</summary>
public sealed class PresentBoxSampleController : Controller<PresentBoxSampleViewModel>
{
    protected override void _Action(PresentBoxSampleViewModel viewModel)
    {
        viewModel.OpenPopupButton = () => viewModel.PresentPopupContents.ActionArgs = new();
        viewModel.OpenPopupButton02 = () => viewModel.PresentHistoryPopup.ActionArgs = new();
        viewModel.OpenPopupButton03 = () => viewModel.PresentCardMotionConfirmPopup.ActionArgs = new();
        // Hands over two items of different types, free money and a card, so the popup has more
        // than one kind to list. The type is cast because Item.Create takes it as a number.
        viewModel.OpenPopupButton04 = () => viewModel.PresentReceivePopup.ActionArgs = new() { ReceiveItems = [Item.Create(1, (int)ItemType.FreeMoney, 1500), Item.Create(104, (int)ItemType.Card, 1)] };
        viewModel.OpenPopupButton05 = () => viewModel.PresentReceiveOverflowPopup.ActionArgs = new() { TitleLabel = "アイテムがいっぱいです", BodyLabel = "使ってから、また受け取りに来てくださいね。" };
        viewModel.OpenPopupButton06 = () => viewModel.ItemLimitOverPopup.ActionArgs = new() { TitleLabel = "持ちきれません", BodyLabel = "持ちきれないものは、プレゼントに入れておきました。" };
        _ShowScene();
    }
}
