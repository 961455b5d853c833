/*
 * Lists the rewards that event points have just earned, each with a detail popup on a long press.
 * The list is filled first; if cards are among the rewards, their motion plays and opens the popup
 * when it ends, otherwise the popup opens directly. PointPrizePanelViewModel, shared with the full
 * prize list, draws each entry.
 */
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Screens.Events;

public sealed class EventPointPrizePopupLinkerModel : PopupLinkerModelBase
{
    public EventReward[] EventRewards = [];

    /// <summary>Called when the new cards have been seen.</summary>
    public Action? PlayAfterCharaGetCallback;
}

public sealed class EventPointPrizePopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<PointPrizePanelViewModel> PrizeList = new();
    public ItemDetailDirectorController ItemDetailPopup = new();

    /// <summary>It comes before the popup, and so stands outside of it.</summary>
    [Bind(Hierarchy = R.Hierarchies.CharaGetMotion)]
    public CharaGetMotionController CharaGetMotion = new();
}

/// <summary>Hands over what an event's points have reached; without any prize it is over at once.</summary>
public sealed class EventPointPrizePopupController : PopupControllerBase<EventPointPrizePopupViewModel, EventPointPrizePopupLinkerModel>
{
    protected override void _Action(EventPointPrizePopupViewModel viewModel, EventPointPrizePopupLinkerModel? args)
    {
        if (args!.EventRewards.Length == 0)
        {
            _ClosePopup(viewModel);
            // The popup is not shown on this path, so OnComplete is called here with 0; a caller
            // waiting for it would otherwise not go on.
            args.OnComplete(0);
            return;
        }
        // isGeted is false, which keeps the dark cover and the received mark off prizes that are
        // only now being handed over.
        viewModel.PrizeList.List = [.. args.EventRewards.Select(prize => new PointPrizePanelViewModel().SetData(
            prize.Point, prize.IsLoop, isGeted: false, isShowStoryTitle: true, prize.Item!, () => viewModel.ItemDetailPopup.ActionArgs = new() { Item = prize.Item!, ShowSpEffect = true }))];
        viewModel.PrizeList.ScrollPositon = 0;
        CardDetail[] cards = [.. Util.Card.GetEventRewardCardList(args.EventRewards)];
        if (cards.Length == 0)
        {
            _ShowPopup(viewModel, args);
            return;
        }
        viewModel.CharaGetMotion.ActionArgs = new()
        {
            GetCharacterModels = Array.ConvertAll(cards, card => new CharaGetMotionModel(card.MstCardId, card.OverLimit)),
            FirstPlayAnimation = CharaGetMotionPhase.SihouetteZoom,
            IsAutoStart = true,
            OnCompleteAllAnimation = () =>
            {
                // Runs before the popup appears, and only on this path: without cards the callback
                // is not called.
                args.PlayAfterCharaGetCallback?.Invoke();
                _ShowPopup(viewModel, args);
            },
        };
    }
}
