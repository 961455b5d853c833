using Clubroom.Protocol.Rules;
using static Define.Stage;

namespace Clubroom.Client.Screens.Events;

/// <summary>What the points of an event's great concert are made of.</summary>
/// <param name="Base">Those of its level and rank.</param>
public sealed record EventPointParts(int Base, int Special, int Motivation, int Item)
{
    public int Total => Base + Special + Motivation + Item;

    /// <param name="item">Used to get more of them.</param>
    public static EventPointParts Of(int concertId, int level, int score, int special, int motivationLevel, Item? item)
    {
        var concert = MasterUtil.Get<MstEventConcerts>(concertId);
        var more = item is null ? 0 : MasterUtil.Get<MstItemEventPointBoosts>(item.ItemId).MotivationPoints(motivationLevel);
        if ((ConcertType)concert.eventConcertType is ConcertType.SP)
        {
            var row = MasterUtil.GetFirst<MstTicketEventProdConcertLevels>(mst => mst.mstEventConcertId == concertId && mst.level == level);
            return new(row.acquiredPoint, special, row.MotivationPoints(motivationLevel), more);
        }
        var anniversary = MasterUtil.GetFirst<MstAnnivEventProdConcertLevels>(mst => mst.mstEventConcertId == concertId && mst.level == level);
        var rank = anniversary.RankOf(score);
        return new(anniversary.PointsFor(rank), special, anniversary.MotivationPoints(rank, motivationLevel), more);
    }

    /// <summary>The icon of the item: the one that is used, or else the event's first.</summary>
    public static Asset IconOf(int eventId, Item? item) =>
        Rpath.Item(item?.ItemId ?? MasterUtil.GetFirst<MstItemEventPointBoosts>(mst => mst.eventId == eventId).id, (int)ItemType.EventPointboost);
}

public sealed class EventPointDetailPopupLinkerModel : PopupLinkerModelBase
{
    public int EventId, ConcertId, ConcertLevel;

    /// <summary>What the formation is expected to reach.</summary>
    public int EvaluatePoint;

    public int SpecialEffectPoint, MotivationLevel;
    public Item? UseItem;
}

/// <summary>The parts of an event's points as a list. What adds nothing is grey.</summary>
public sealed class EventPointPartsViewModel : ViewModelBase
{
    public string BasePointLabel = "", SpecialEffectUpLabel = "", MotivationPointUpLabel = "", UpRateLabel = "";
    public Asset? MotivationIcon, ItemIcon;

    /// <summary>Not every event has cards that add a little.</summary>
    public ViewState SpecialEffectLow_State;

    public void Show(EventPointParts parts, int eventId, int motivationLevel, Item? item)
    {
        BasePointLabel = $"{parts.Base:N0}pt";
        (SpecialEffectUpLabel, MotivationPointUpLabel, UpRateLabel) = (More(parts.Special), More(parts.Motivation), More(parts.Item));
        SpecialEffectLow_State = ViewStateUtil.IsVisible(Array.Exists(
            MasterUtil.GetTable<MstSpecialEffectCards>(), card => card.eventId == eventId && card.specialEffectType == (int)Define.Card.SpecialEffectType.Weak));
        MotivationIcon = Rpath.EventMotivationIcon(eventId, motivationLevel);
        ItemIcon = EventPointParts.IconOf(eventId, item);
    }

    private static string More(int points) => Util.String.GetColorText($"+{points:N0}", points > 0 ? "#0F6E60" : "#6B6377");
}

public sealed class EventPointDetailPopupViewModel : PopupViewModelBase
{
    public EventPointPartsViewModel Parts = new();
    public string GetPointLabel = "";
}

/// <summary>Tells before a great concert how many points it would bring, and what they are made of.</summary>
public sealed class EventPointDetailPopupController : PopupControllerBase<EventPointDetailPopupViewModel, EventPointDetailPopupLinkerModel>
{
    protected override void _Action(EventPointDetailPopupViewModel viewModel, EventPointDetailPopupLinkerModel? args)
    {
        var parts = EventPointParts.Of(args!.ConcertId, args.ConcertLevel, args.EvaluatePoint, args.SpecialEffectPoint, args.MotivationLevel, args.UseItem);
        viewModel.Parts.Show(parts, args.EventId, args.MotivationLevel, args.UseItem);
        viewModel.GetPointLabel = $"{parts.Total:N0}pt";
        _ShowPopup(viewModel, args);
    }
}
