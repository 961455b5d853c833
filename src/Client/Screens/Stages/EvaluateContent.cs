/*
 * Forecasts what a formation achieves at a stage, as a rank or against a score to clear, together
 * with event points and the tickets left, and lets the player choose the number of runs. _Action
 * keeps the linker, draws the rank and event parts once, and ends with Count, which draws the
 * counter and the forecast. Each tap on plus or minus goes through Count again, so points and
 * tickets follow the chosen number. The choices are reported to the caller through the linker's
 * callbacks.
 */
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Home;
using Clubroom.Protocol.Rules;
using static Define.Card;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Client.Screens.Stages;

/// <summary>What a formation promises at a stage, and how often it is to be played.</summary>
public sealed class EvaluateContentLinkerModel
{
    public StageType StageType;
    /// <summary>
    /// Either this or MstConcert must be set, as the rank borders come from one of them. If both
    /// are set, the practice's borders are taken.
    /// </summary>
    public MstPracticeCompatible? MstPractice;
    public MstConcertCompatible? MstConcert;
    public int EvaluationValue;

    /// <summary>None for the main story.</summary>
    public EvaluateEventModel? Event;

    /// <summary>What acts on the stage; none without any campaign.</summary>
    public CampaignIconListLinkerModel? Campaigns;

    /// <summary>Several runs may be chosen.</summary>
    public bool CanMultipleExecution;

    /// <summary>
    /// Brought into the range of 1 to 10 on opening, so 0 starts as 1.
    /// </summary>
    public int InitChallengeCount;
    public bool RememberChallengeCount;
    /// <summary>
    /// Called on opening too, with the count after clamping, and not only when the player changes
    /// it.
    /// </summary>
    public Action<int>? SetChallengeCount;
    public Action<bool>? SetRememberChallengeCount;
}

/// <summary>What an event adds to it: levels, tickets, and all that brings points.</summary>
public sealed class EvaluateEventModel
{
    public int EventId;
    public EventTypes EventType;
    /// <summary>
    /// Boost multiplies only the formation's score against a score to clear; the default of 1
    /// leaves it unchanged. Event points take their boost from UseBoostItem instead.
    /// </summary>
    public int ConcertLevel, CurrentScore, Boost = 1, SpecialPoint, MotivationLevel, HaveTicketNum;

    /// <summary>None where no tickets are taken.</summary>
    public AttributeType TicketElement;

    public Item? UseBoostItem;
    /// <summary>
    /// Either may be null, and its button then does nothing.
    /// </summary>
    public Action? ShowBoostItems, ShowDetail;
}

public sealed class EvaluateContentViewModel : ViewModelBase
{
    public NormalEvaluateController NormalEvaluateContent = new();
    public ViewState NormalEvaluateContent_State;

    /// <summary>In place of ranks, for concerts that a score clears.</summary>
    public EventConcertEvaluateController EventConcertEvaluateContent = new();
    public ViewState EventConcertEvaluateContent_State = ViewState.Invisible;

    /// <summary>The line of campaigns, tickets and points, if there are any.</summary>
    public ViewState Forecast_State = ViewState.Invisible;
    public CampaignIconListController CampaignIconContent = new();
    public ViewState CampaignIconContent_State = ViewState.Invisible;
    public ViewState HaveEventPointContent_State = ViewState.Invisible;
    public string HaveEventPointLabel = "";
    public TapAction? EventPointDetailButton;
    public ViewState EventPointDetailButton_State;

    public ViewState TicketContent_State = ViewState.Invisible;
    public ViewState TicketIcon01_State, TicketIcon02_State, TicketIcon03_State;
    public string BeforeTicketLabel = "", AfterTicketLabel = "";

    public ViewState EventPointBoostContent_State = ViewState.Invisible;
    public TapAction? PointBoostItemSetButton;
    public Asset? PointBoostItem;
    public string PointBoostItemLabel = "";
    public ViewState PointBoostItem_State, PointBoostItemSetLabel_State;

    public ViewState ChallengeSelectcontent_State;
    public CounterViewModel ChallengeCounter = new();
    public RvbToggleViewModel RememberChallengeCountToggle = new();
}

/// <summary>Shows how well a formation would do, and lets the player choose how many times it plays.</summary>
public sealed class EvaluateContentController : Controller<EvaluateContentViewModel, EvaluateContentLinkerModel>
{
    private const int MaxRuns = 10;

    private EvaluateContentViewModel _ViewModel = null!;
    private EvaluateContentLinkerModel _Linker = null!;
    /// <summary>
    /// Holds the linker's raw value until Count first runs, and from then on stays between 1 and
    /// MaxRuns.
    /// </summary>
    private int _count;

    protected override void _Action(EvaluateContentViewModel viewModel, EvaluateContentLinkerModel? args)
    {
        (_ViewModel, _Linker, _count) = (viewModel, args!, args!.InitChallengeCount);
        var (b, a, s) = _Linker.MstPractice is { } practice
            ? (practice.borderB, practice.borderA, practice.borderS)
            : (_Linker.MstConcert!.borderB, _Linker.MstConcert.borderA, _Linker.MstConcert.borderS);
        var type = _Linker.MstConcert?.concertType ?? ConcertType.Normal;
        // Border S is the upper end of the rank meter, so it is kept at 1 or more; a border of 0
        // would leave the meter without any length. Without a concert the type counts as Normal.
        viewModel.NormalEvaluateContent.ActionArgs = new() { BorderB = b, BorderA = a, BorderS = Math.Max(1, s), EvaluationValue = _Linker.EvaluationValue, ConcertType = type };
        ShowEvent();
        viewModel.CampaignIconContent_State = ViewStateUtil.IsVisible(_Linker.Campaigns is not null);
        viewModel.CampaignIconContent.ActionArgs = _Linker.Campaigns;

        viewModel.ChallengeSelectcontent_State = ViewStateUtil.IsVisible(_Linker.CanMultipleExecution);
        viewModel.ChallengeCounter.ButtonPlusImp.HoldTapAction = () => Count(1);
        viewModel.ChallengeCounter.ButtonMinusImp.HoldTapAction = () => Count(-1);
        viewModel.RememberChallengeCountToggle.Init = _Linker.RememberChallengeCount;
        viewModel.RememberChallengeCountToggle.OnValueChange = _Linker.SetRememberChallengeCount;
        // Adds nothing, but clamps the initial count, sets the label and buttons, reports the
        // count and draws the first forecast.
        Count(0);
    }

    private void Count(int by)
    {
        // At 10 another plus stays at 10, and at 1 another minus stays at 1; the button that has
        // no effect is also disabled.
        _count = Math.Clamp(_count + by, 1, MaxRuns);
        _ViewModel.ChallengeCounter.NumLabel = $"{_count}";
        _ViewModel.ChallengeCounter.ButtonPlusImp_State = ViewStateUtil.IsEnable(_count < MaxRuns);
        _ViewModel.ChallengeCounter.ButtonMinusImp_State = ViewStateUtil.IsEnable(_count > 1);
        _Linker.SetChallengeCount?.Invoke(_count);
        ShowPoints();
    }

    private void ShowEvent()
    {
        var (its, concert) = (_Linker.Event, _Linker.MstConcert);
        // A score to clear replaces the ranks for any concert of a raid event and for SP concerts
        // of other events. Practices and stages outside events keep the ranks.
        var hasGoal = its is not null && concert is not null && (its.EventType is EventTypes.RaidEvent || concert.concertType is ConcertType.SP);
        (_ViewModel.NormalEvaluateContent_State, _ViewModel.EventConcertEvaluateContent_State) = (ViewStateUtil.IsVisible(!hasGoal), ViewStateUtil.IsVisible(hasGoal));
        // MstEventConcert is read without a null check, so each concert that gets here needs one.
        // With a boost of 2, a value of 5,000 is shown as 10,000 next to 5,000 without boost.
        if (hasGoal)
        {
            _ViewModel.EventConcertEvaluateContent.ActionArgs = new()
            {
                ClearScore = concert!.MstEventConcert!.ScoreToClear(its!.EventType, its.ConcertLevel),
                CurrentScore = its.CurrentScore,
                FormationScore = its.Boost * _Linker.EvaluationValue,
                ScoreWithoutBoost = _Linker.EvaluationValue,
            };
        }

        // Both comparisons rely on the order of the enums: event types after RaidEvent, and
        // concert types from SP upwards. Moving a member in either enum changes which stages offer
        // boost items. A practice has no concert and never qualifies.
        var hasBonus = its is not null && its.EventType > EventTypes.RaidEvent && concert is { concertType: >= ConcertType.SP };
        _ViewModel.EventPointBoostContent_State = _ViewModel.EventPointDetailButton_State = ViewStateUtil.IsVisible(hasBonus);
        _ViewModel.EventPointDetailButton = () => its?.ShowDetail?.Invoke();
        _ViewModel.PointBoostItemSetButton = () => its?.ShowBoostItems?.Invoke();
        (_ViewModel.PointBoostItem_State, _ViewModel.PointBoostItemSetLabel_State) = (ViewStateUtil.IsVisible(its?.UseBoostItem is not null), ViewStateUtil.IsVisible(its?.UseBoostItem is null));
        // The icon depends on the event's id, and hasBonus ensures that there is an event.
        if (hasBonus)
            _ViewModel.PointBoostItem = EventPointParts.IconOf(its!.EventId, its.UseBoostItem);
        _ViewModel.PointBoostItemLabel = its?.UseBoostItem is { } item ? Util.Item.GetMstItem(item).name ?? "" : "";
    }

    /// <summary>Forecasts the event's points and the tickets that are left.</summary>
    private void ShowPoints()
    {
        var its = _Linker.Event;
        // The pattern is also false for a null event, so stages outside events show no tickets.
        var takesTickets = its is { TicketElement: not AttributeType.None };
        // Within an event, practices show points whatever its type, while concerts do so only
        // outside raid events.
        _ViewModel.HaveEventPointContent_State = ViewStateUtil.IsVisible(its is not null && (_Linker.MstPractice is not null || its.EventType is not EventTypes.RaidEvent));
        _ViewModel.TicketContent_State = ViewStateUtil.IsVisible(takesTickets);
        // Reads the state set two lines above, so it has to come after it. The line appears for
        // points or campaigns; tickets alone don't open it.
        _ViewModel.Forecast_State = ViewStateUtil.IsVisible(_ViewModel.HaveEventPointContent_State is ViewState.Normal || _Linker.Campaigns is not null);
        if (its is null)
            return;
        if (_ViewModel.HaveEventPointContent_State is ViewState.Normal)
            _ViewModel.HaveEventPointLabel = LocalizeUtil.GetUILocalizeText("[@#イベントコンサート_イベントコンサートリザルト_獲得イベントpt値]", $"{PointsOf(its):N0}");
        (_ViewModel.TicketIcon01_State, _ViewModel.TicketIcon02_State, _ViewModel.TicketIcon03_State) = AttributeIcons.Of(its.TicketElement);
        // With 5 tickets and 3 runs at 2 each, -1 is left and is written in red. A shortage is
        // only shown here and doesn't limit the counter. A practice takes 0.
        var left = its.HaveTicketNum - _count * (_Linker.MstConcert?.consumeTicketNum ?? 0);
        (_ViewModel.BeforeTicketLabel, _ViewModel.AfterTicketLabel) = ($"{its.HaveTicketNum}", left < 0 ? Util.String.GetColorText($"{left}", "#D93A32") : $"{left}");
    }

    /// <summary>
    /// Finds the points in one of three ways: by rank for an event's practice, from EventPointParts
    /// for a concert without tickets, or by rank at the concert's level for one that takes tickets.
    /// Past the practice branch a concert must be set.
    /// </summary>
    private int PointsOf(EvaluateEventModel its)
    {
        var value = _Linker.EvaluationValue;
        if (_Linker.MstPractice?.MstEventPractice is { } practice)
            return practice.PointsFor(practice.RankOf(value)) * _count;
        // The chosen count has no part in this total, which covers level, value, bonuses and the
        // boost item.
        if (its.TicketElement is AttributeType.None)
            return EventPointParts.Of(_Linker.MstConcert!.id, its.ConcertLevel, value, its.SpecialPoint, its.MotivationLevel, its.UseBoostItem).Total;
        var level = MasterUtil.First(EventRules.TicketConcertLevels(_Linker.MstConcert!.mstChapterId), row => row.level == its.ConcertLevel);
        // Special points are added for each run: 300 for the rank and 50 special points make 1,050
        // in 3 runs.
        return (level.PointsFor(level.RankOf(value)) + its.SpecialPoint) * _count;
    }
}
