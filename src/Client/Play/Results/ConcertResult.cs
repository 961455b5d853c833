/*
 * Drives two result screens of a concert: one for its score and rank, one for its goals and
 * rewards. Each controller fills its view model first and then lets a chain of animations run,
 * where the end of one step starts the next and the last one calls OnComplete of the linker model.
 * The score screen goes from the entry animation to the counting meters and then the rank's stamp.
 * The other goes from its entry animation to the goals and then the items, both shown by a
 * GoalBoard.
 */
using Clubroom.Client.Play.LetsCheck;
using Clubroom.Client.Play.Practice;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Profile;
using Clubroom.Protocol.Rules;
using static Define.Event;

namespace Clubroom.Client.Play.Results;

public sealed class ConcertResultScoreLinkerModel
{
    public int ConcertId;

    // Of an event's concert.
    public EventTypes EventType;
    public int ConcertLevel;

    public int ResultScore;
    public bool IsScoreUpdate;

    /// <summary>The audience calls for an encore.</summary>
    public bool IsAppearanceEncore;

    /// <summary>Only takes the sign of the encore away: it is about to be announced.</summary>
    public bool HideEncoreIcon;

    /// <summary>
    /// Runs when the stamp's animation has ended. A call with HideEncoreIcon returns before that
    /// and doesn't run it.
    /// </summary>
    public Action? OnComplete;
}

public sealed class ConcertResultScoreViewModel : LetsCheckScoreViewModel
{
    // Only the concerts of anniversaries can be cleared, and bring an encore.
    [Optional]
    public ViewState Clear_State, AppearanceEncore_State;
}

/// <summary>Counts a concert's score up and puts its rank beside it.</summary>
public sealed class ConcertResultScoreController : Controller<ConcertResultScoreViewModel, ConcertResultScoreLinkerModel>
{
    /// <summary>
    /// Prepares the meters and handlers at once, but the score starts to count only when the entry
    /// animation has ended.
    /// </summary>
    protected override void _Action(ConcertResultScoreViewModel viewModel, ConcertResultScoreLinkerModel? args)
    {
        // Must come before everything else: the score that is already on the screen stays as it
        // is, and nothing is counted or stamped a second time.
        if (args!.HideEncoreIcon)
        {
            viewModel.AppearanceEncore_State = ViewState.Invisible;
            return;
        }
        var concert = MstConcertCompatible.GetMstConcert(args.ConcertId, args.EventType, args.ConcertLevel);
        var score = args.ResultScore;
        // Made into a zero-based index for Stamps and ShowBar: a rank with the value 1 becomes 0
        // and picks the first stamp.
        var rank = (int)EventRules.RankOf(score, concert.borderS, concert.borderA, concert.borderB) - 1;
        viewModel.Init(concert.borderS, concert.borderA, concert.borderB, 0);
        viewModel.ShowBar(rank);
        viewModel.ShowRecord(args.IsScoreUpdate);
        // A border of 0 means that the concert can't be cleared, and without the first check any
        // score from 0 up would count as cleared. With a border of 5000, a score of exactly 5000
        // clears it.
        viewModel.Clear_State = ViewStateUtil.IsVisible(concert.borderClear > 0 && score >= concert.borderClear);
        viewModel.AppearanceEncore_State = ViewStateUtil.IsVisible(args.IsAppearanceEncore);
        // Set before the meter gets its value, so that the end of the counting finds its handler.
        viewModel.ScoreLabelMeter.OnComplete = (_, _) => Stamp();
        viewModel.Anim = new AnimModel().Add(PracticeAnimationDefine.CHECK_RESULT_IN).OnComplete(() =>
        {
            viewModel.ScoreMeter.Value = viewModel.ScoreLabelMeter.Value = score;
            // A meter that stays at 0 has nothing to count and so can't be relied on to report its
            // end. Without this call the stamp, and with it OnComplete, could fail to come.
            if (score <= 0)
                Stamp();
        });

        // Replaces the entry animation, which is over by then on both ways that lead here.
        void Stamp() => viewModel.Anim = new AnimModel().Add(LetsCheckScoreViewModel.Stamps[rank]).OnComplete(args.OnComplete!);
    }
}

public sealed class ConcertResultAchiveLinkerModel
{
    public ConcertResultContents ApiData = new();
    public string ConcertName = "";
    public Action? OnComplete;
}

public sealed class ConcertResultAchiveViewModel : ViewModelBase
{
    public AnimModel? Anim;
    public string ConcertNameLabel = "";
    public MissionContentViewModel Mission01 = new(), Mission02 = new(), Mission03 = new();
    public RvbScrollViewModel<ResultDropItemViewModel> DropItemScroll = new();
    public ViewState NonDropContent_State;
    public CampaignIconListController CampaignIconContent = new();
    public ViewState CampaignIconContent_State;
    public ItemDetailPopupController ItemDetailPopup = new();
}

/// <summary>The goals that a concert has reached, and what the player has received for it.</summary>
public sealed class ConcertResultAchiveController : Controller<ConcertResultAchiveViewModel, ConcertResultAchiveLinkerModel>
{
    /// <summary>
    /// Fills everything before the entry animation starts; goals and items are then brought in step
    /// by step by the queue at the end.
    /// </summary>
    protected override void _Action(ConcertResultAchiveViewModel viewModel, ConcertResultAchiveLinkerModel? args)
    {
        var result = args!.ApiData;
        // The board works on this view model's three mission slots and its item list. It hands its
        // timer back through the callback, because _Timer belongs to this controller.
        var board = new GoalBoard([viewModel.Mission01, viewModel.Mission02, viewModel.Mission03], viewModel.DropItemScroll, timer => _Timer = timer);
        // Each goal's title and reward come from the master table, and the result adds only its
        // two flags. Both are passed on, IsClear before IsCleard, so take care not to swap them.
        board.Show(result.AchieveInfo.Select(achieve =>
        {
            var goal = MasterUtil.Get<MstConcertAchieves>(achieve.MstAchieveId);
            return new ResultGoal(goal.title, Item.Create(goal.itemId, goal.itemType, goal.itemNum), achieve.IsClear, achieve.IsCleard);
        }), result.ReceivedItems, viewModel.ItemDetailPopup);
        viewModel.ConcertNameLabel = args.ConcertName;
        // Asked only after Show has given the board its items.
        viewModel.NonDropContent_State = ViewStateUtil.IsVisible(board.IsEmpty);
        viewModel.CampaignIconContent_State = ViewStateUtil.IsVisible(result.CampaignIcons.Length > 0);
        // Without a formation the list of card ids is empty, not null.
        viewModel.CampaignIconContent.ActionArgs = new()
        {
            CampaignIconData = result.CampaignIcons,
            CardIds = Array.ConvertAll(result.CardFormation?.CardDetails ?? [], card => card.MstCardId),
        };
        // The queue runs TickGoals first and ShowItems after it, and calls OnComplete when both
        // are done.
        viewModel.Anim = new AnimModel().Add("result_achive_show").OnComplete(() => SrvnQueue.Start(new([board.TickGoals, board.ShowItems]), args.OnComplete));
    }
}
