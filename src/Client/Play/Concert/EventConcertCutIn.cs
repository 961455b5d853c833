using static Define.Card;
using static Define.ConcertDefine;

namespace Clubroom.Client.Play.Concert;

public sealed class EventConcertCutInLinkerModel
{
    public EventConcertCutin CutinData = new();
    public CutInType CutInType;
}

public sealed class EventConcertCutInViewModel : ViewModelBase
{
    public Asset? CardPos;

    /// <summary>What the card is worth; it counts up by itself.</summary>
    public RvbMeterViewModel NormalMeter = new();

    /// <summary>The card is special in this event.</summary>
    public ViewState EventSESp_State;
}

/// <summary>A card of the formation, close by, with its score.</summary>
public sealed class EventConcertCutInController : Controller<EventConcertCutInViewModel, EventConcertCutInLinkerModel>
{
    protected override void _Action(EventConcertCutInViewModel viewModel, EventConcertCutInLinkerModel? args)
    {
        var card = args!.CutinData;
        viewModel.CardPos = Rpath.ConcertCutin(card.CutinCardId, args.CutInType, (SettingType)card.SettingIllustType);
        viewModel.EventSESp_State = ViewStateUtil.IsVisible(card.SpecialEffectType != (int)SpecialEffectType.None);
        viewModel.NormalMeter = new() { Size = [0, card.CardScore], Value = card.CardScore };
    }
}
