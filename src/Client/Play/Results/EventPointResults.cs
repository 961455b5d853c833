/*
 * Counts up the points that a play has brought for an event, in one shared base controller and
 * three variants of it. The base runs a queue: an opening animation, the points gained, the new
 * total, then whatever steps More adds. The end of the queue and a tap on the skip button both
 * lead to the same End, which calls OnComplete. Variants prepare their own parts in _Action before
 * they call the base, and one that adds steps through More must also show their outcome in
 * ShowEnd, for players who skip.
 */
using Clubroom.Client.Screens.Events;

namespace Clubroom.Client.Play.Results;

/// <summary>The points that a play has brought for an event.</summary>
public abstract class EventPointsLinkerModel
{
    /// <summary>What has come now, and what there was before.</summary>
    public int GainPoint, CurrentPoint;

    /// <summary>What special cards have added: strong ones, weak ones, and those that the event gives.</summary>
    public int[] GainSpecialEffectPoints = [];

    /// <summary>
    /// Called from End, whether the counting ran through or was skipped.
    /// </summary>
    public Action? OnComplete;
}

public abstract class EventPointsViewModel : ViewModelBase
{
    public AnimModel? PointResultAnim;

    /// <summary>They count up by themselves.</summary>
    public RvbMeterViewModel GetPointMeter = new(), TotalPointMeter = new();

    /// <summary>What special cards have added, and of which kinds they are.</summary>
    [Optional]
    public ViewState Balloon_State;
    [Optional]
    public string SpecialEffectContentLabel = "";
    [Optional]
    public ViewState SpecialEffectHigh_State, SpecialEffectLow_State, SpecialEffectDistribute_State;

    public TapAction? SkipButton;
    /// <summary>
    /// Hidden until the queue has been started, since a tap needs the queue in order to stop it.
    /// </summary>
    public ViewState SkipButton_State = ViewState.Invisible;
}

/// <summary>Counts an event's points up: those of the play, then all of them. A tap shows the end at once.</summary>
public abstract class EventPointsController<TModel, TLinker> : Controller<TModel, TLinker>
    where TModel : EventPointsViewModel, new() where TLinker : EventPointsLinkerModel
{
    /// <summary>More than anybody will ever have.</summary>
    private const float Endless = 1u << 31;

    /// <summary>
    /// Name of the animation that the queue plays first; the counting waits until it has ended.
    /// </summary>
    protected virtual string Opening => "point_result";

    /// <summary>What follows the points.</summary>
    protected virtual IEnumerable<SrvnQueue.Action> More(TModel viewModel, TLinker args) => [];

    /// <summary>Shows at once what the rest would have led to.</summary>
    protected virtual void ShowEnd(TModel viewModel, TLinker args)
    {
    }

    /// <summary>
    /// Overrides have to set up their own state first, because this starts the queue and calls More
    /// while building it.
    /// </summary>
    protected override void _Action(TModel viewModel, TLinker? args)
    {
        // CurrentPoint is the state before the play: 1,200 points and a gain of 300 make the
        // second meter run from 1,200 to 1,500.
        var total = args!.CurrentPoint + args.GainPoint;
        ShowSpecialPoints(viewModel, args.GainSpecialEffectPoints);
        // The upper end is 2,147,483,648, one more than the largest int, so no number of points
        // reaches the end of the meter.
        viewModel.GetPointMeter = new() { Size = [0, Endless] };
        viewModel.TotalPointMeter = new() { Size = [0, Endless], InitValue = args.CurrentPoint };
        // Input has to be open while the points count, or the skip button could not be tapped.
        _Input.Lock = false;

        // Each step gets a next action and must call it when it is done; a step that doesn't would
        // hold up the queue and End with it.
        var steps = SrvnQueue.Start(new(
        [
            next => viewModel.PointResultAnim = new AnimModel().Add(Opening).OnComplete(next),
            next => Count(viewModel.GetPointMeter, args.GainPoint, next),
            next => Count(viewModel.TotalPointMeter, total, next),
            .. More(viewModel, args),
        ]), End);
        viewModel.SkipButton_State = ViewState.Normal;
        viewModel.SkipButton = () =>
        {
            // Stopped first, so that the queue doesn't go on and reach End a second time after the
            // skip. Then the meters jump to their final values through InitValue, without
            // counting.
            steps.Stop();
            (viewModel.GetPointMeter.InitValue, viewModel.TotalPointMeter.InitValue) = (args.GainPoint, total);
            ShowEnd(viewModel, args);
            End();
        };

        void End()
        {
            // Hidden before OnComplete runs, so the button is gone when the caller takes over.
            viewModel.SkipButton_State = ViewState.Invisible;
            args.OnComplete?.Invoke();
        }
    }

    /// <summary>
    /// The places in the array are fixed: 0 for strong cards, 1 for weak ones, 2 for those from the
    /// event. For [30, 0] the balloon shows "+30" with only the strong sign, and the missing third
    /// entry counts as 0.
    /// </summary>
    private static void ShowSpecialPoints(TModel viewModel, int[] points)
    {
        viewModel.Balloon_State = ViewStateUtil.IsVisible(points.Sum() > 0);
        viewModel.SpecialEffectContentLabel = $"+{points.Sum():N0}";
        (viewModel.SpecialEffectHigh_State, viewModel.SpecialEffectLow_State, viewModel.SpecialEffectDistribute_State) =
            (Shown(0), Shown(1), Shown(2));

        ViewState Shown(int kind) => ViewStateUtil.IsVisible(points.ElementAtOrDefault(kind) > 0);
    }

    /// <summary>
    /// Lets a meter run to its target and then goes on with the queue.
    /// </summary>
    private static void Count(RvbMeterViewModel meter, int to, Action next)
    {
        // A meter that is already there has nothing to count, so the queue goes on directly. This
        // happens with a gain of 0, where the total equals the points from before.
        if (meter.InitValue >= to)
        {
            next();
            return;
        }
        // The handler is set before the value, because setting the value starts the counting.
        meter.OnComplete = (_, _) => next();
        meter.Value = to;
    }
}

/// <summary>
/// Adds nothing to its base; it gives the plain result its own type, as its view model and
/// controller do.
/// </summary>
public sealed class EventPointResultLinkerModel : EventPointsLinkerModel;

public sealed class EventPointResultViewModel : EventPointsViewModel;

/// <summary>The event's points after a practice, or after a concert of a raid.</summary>
public sealed class EventPointResultController : EventPointsController<EventPointResultViewModel, EventPointResultLinkerModel>;

public sealed class TicketEventPointNormalResultLinkerModel : EventPointsLinkerModel
{
    public int EventId, BeforeMotivationValue, AfterMotivationValue;
}

public sealed class TicketEventPointNormalResultViewModel : EventPointsViewModel
{
    public Asset? MotivationIcon;
    public AnimModel? MotivationAnim;
    public RvbMeterViewModel MotivationMeter = new();
    public string CurrentValue = "", MaxValue = "";
}

/// <summary>After a concert for tickets the students are more eager too.</summary>
public sealed class TicketEventPointNormalResultController : EventPointsController<TicketEventPointNormalResultViewModel, TicketEventPointNormalResultLinkerModel>
{
    /// <summary>
    /// The motivation level shown last, or 0 while none has been shown. Show compares with it to
    /// notice a change.
    /// </summary>
    private int _level;

    protected override void _Action(TicketEventPointNormalResultViewModel viewModel, TicketEventPointNormalResultLinkerModel? args)
    {
        // Reset for every run, so that the first Show sets the icon but doesn't take it for a rise
        // in level.
        _level = 0;
        // The steps of the meter are the total experience that each level in the master table
        // needs.
        viewModel.MotivationMeter = new()
        {
            Size = [.. MasterUtil.GetTable<MstTicketEventMotivationLevels>().Select(level => level.needTotalExp)],
            InitValue = args!.BeforeMotivationValue,
        };
        Show(viewModel, args, args.BeforeMotivationValue);
        // Comes last: the meter and its labels must show the value from before when the queue
        // starts.
        base._Action(viewModel, args);
    }

    protected override IEnumerable<SrvnQueue.Action> More(TicketEventPointNormalResultViewModel viewModel, TicketEventPointNormalResultLinkerModel args)
    {
        // Without a gain in motivation there is no step at all, and the queue ends after the
        // total.
        if (args.AfterMotivationValue > args.BeforeMotivationValue)
        {
            yield return next =>
            {
                // Attached only when this step begins, so the labels and the icon follow the meter
                // while it counts.
                viewModel.MotivationMeter.OnValueChange = value => Show(viewModel, args, (int)value);
                viewModel.MotivationMeter.OnComplete = (_, _) => next();
                viewModel.MotivationMeter.Value = args.AfterMotivationValue;
            };
        }
    }

    /// <summary>
    /// Brings the meter, the labels and the icon to the final value after a skip. If the level has
    /// risen, Show still plays the animation for it.
    /// </summary>
    protected override void ShowEnd(TicketEventPointNormalResultViewModel viewModel, TicketEventPointNormalResultLinkerModel args)
    {
        viewModel.MotivationMeter.InitValue = args.AfterMotivationValue;
        Show(viewModel, args, args.AfterMotivationValue);
    }

    /// <summary>
    /// Writes the labels on every call, but touches the icon only when the level changes. Starting
    /// at level 2, the first call sets the icon silently and stores 2; once exp reaches level 3,
    /// the icon changes and the animation plays.
    /// </summary>
    private void Show(TicketEventPointNormalResultViewModel viewModel, TicketEventPointNormalResultLinkerModel args, int exp)
    {
        var levels = Util.StageSelect.GetPlayerMotivationLevelsInfo(exp);
        (viewModel.CurrentValue, viewModel.MaxValue) = ($"{exp:N0}", $"{levels.NextMstMotivationLevel.needTotalExp:N0}");
        if (levels.CurrentLevel == _level)
            return;
        viewModel.MotivationIcon = Rpath.EventMotivationIcon(args.EventId, levels.CurrentLevel);
        // At 0 this is the first icon of the run and no rise, so no animation is played.
        if (_level != 0)
            viewModel.MotivationAnim = new AnimModel().Add("point_result_lvup");
        _level = levels.CurrentLevel;
    }
}

public sealed class EventPointResultSpLinkerModel : EventPointsLinkerModel
{
    public int EventId, ConcertId, ConcertLevel, Score, MotivationLevel;
    public Item? UseItem;
}

public sealed class EventPointResultSpViewModel : EventPointsViewModel
{
    public EventPointPartsViewModel Parts = new();
}

/// <summary>After a great concert it can be seen what its points are made of.</summary>
public sealed class EventPointResultSpController : EventPointsController<EventPointResultSpViewModel, EventPointResultSpLinkerModel>
{
    protected override string Opening => "point_result_sp";

    /// <summary>
    /// Works out the parts before the base starts to count. With no points gained all parts are 0
    /// and nothing is calculated from the score; otherwise the special points go in as one sum.
    /// </summary>
    protected override void _Action(EventPointResultSpViewModel viewModel, EventPointResultSpLinkerModel? args)
    {
        // A concert that has not reached its goal brings nothing at all.
        var parts = args!.GainPoint == 0
            ? new(0, 0, 0, 0)
            : EventPointParts.Of(args.ConcertId, args.ConcertLevel, args.Score, args.GainSpecialEffectPoints.Sum(), args.MotivationLevel, args.UseItem);
        // Shown in full from the beginning; neither the queue nor a skip changes the parts, so
        // there is no ShowEnd here.
        viewModel.Parts.Show(parts, args.EventId, args.MotivationLevel, args.UseItem);
        base._Action(viewModel, args);
    }
}
