/*
 * Opens the step-up missions: _OnBeforeActionApi fetches the server's answer and the pictures, and
 * _OnAction builds the pages and presents what was newly reached. ReadMissions joins the answer
 * with the master tables into _MissionCombine, whose index is also the pager's page number. The
 * news runs as a queue: _ShowMission stamps and hands over one page and calls itself for the next
 * when that page was completed. Input is locked in between, toasts from the answer on, and both
 * are released when the queue ends. An expired campaign takes a short path to a popup and on to
 * another screen.
 */
using Clubroom.Client.Media.Students;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Profile;
using static Define.StepupMission;

namespace Clubroom.Client.Screens.Missions;

public sealed class StepupMissionContentLinkerModel : MainContentLinkerBase
{
    /// <summary>The server says that the campaign is over.</summary>
    public bool IsEventFinish;

    /// <summary>
    /// Keeps its empty default when the campaign is over, so IsEventFinish has to be asked first.
    /// </summary>
    public StepupMissionContents Response = new();

    /// <summary>Who stands beside the pages; 0 for anybody.</summary>
    public int CharacterId;
}

public sealed class StepupMissionContentViewModel : MainContentViewModelBase
{
    public StandCharaViewModel StandChara = new();
    public RvbPagerViewModel<StepupMissionPageViewModel> MissionPager = new();
    public TapAction? NextAllow, PrevAllow;
    public ViewState NextAllow_State, PrevAllow_State;
    public AnimModel? CompleteAnim;
    /// <summary>
    /// Celebrate finds these by name, from the page number in two digits, so a page needs a field
    /// that follows this pattern.
    /// </summary>
    public ViewState ClearPage01 = ViewState.Invisible, ClearPage02 = ViewState.Invisible, ClearPage03 = ViewState.Invisible, ClearPage04 = ViewState.Invisible, ClearPage05 = ViewState.Invisible;
    public HeaderController Header = new();
    public AnimModel? SeAnim;
    public ReceiveRewardController MissionRewardReceivePopup = new();
    public CompleteRewardPopupController CompleteRewardPopup = new();
    public RewardReceiveController CompleteRewardReceivePopup = new();
    public ItemDetailDirectorController ItemDetailPopup = new();
    public EventExpiredPopupController EventExpiredPopup = new();
    public DefaultPopupContoroller ItemLimitOverPopup = new();
}

/// <summary>
/// Missions for a while, on pages that open one after another. What was reached since the last visit is stamped and handed
/// over when the screen opens.
/// </summary>
public sealed class StepupMissionContentController : MainContentControllerBase<StepupMissionContentViewModel, StepupMissionContentLinkerModel>
{
    private const int BGM_ID = 2, CheerVoice = 2;

    /// <summary>Stamps come down one after another.</summary>
    private const float StampPause = 0.12f;

    private const string FADE_IN_ANIM = "stepup_mission_fade_in", FADE_OUT_ANIM = "stepup_mission_fade_out";

    private StepupMissionContentViewModel _ViewModel = null!;
    private MstStepupMissions _MstMission = null!;
    /// <summary>
    /// In the server's order. FirstPage, the pager and _ShowMission use the same index into it, so
    /// it must not be sorted on its own.
    /// </summary>
    private StepupMissionCombine[] _MissionCombine = [];

    protected override void _OnBeforeActionApi(StepupMissionContentLinkerModel linker, Action onComplete)
    {
        // The choice is written back to the linker, so that the picture preloaded here and the
        // student shown later are the same.
        if (linker.CharacterId == 0)
            linker.CharacterId = Util.Character.GetRandomCharaId();
        SrvnTask.Start(
        [
            done => _SetBackground?.Invoke(new() { IsBackgroundPrefab = true, BackgroundImagePath = Rpath.EventTopBackground(), OnComplete = done }),
            done => _Api(new StepupMissionPost(), (answer, _) =>
            {
                // Stored before done, because _OnAction reads it. The lock on toasts set next
                // lasts until the queue in _PresentNews ends.
                linker.Response = answer;
                // Until everything has been handed over, toasts would lie above it.
                ToastViewModel.Lock = true;
                done();
            }, error =>
            {
                // An expired campaign is an answer and not a failure: done is still called, so the
                // screen opens and can tell the player. Other errors are thrown and leave the task
                // unfinished.
                if (error.Code != RvbExceptionCode.EVENT_EXPIRED)
                {
                    RvbExceptionManager.ThrowException(error);
                    return;
                }
                linker.IsEventFinish = true;
                done();
            }),
            done => linker.Preload([Rpath.StandChara(linker.CharacterId, 1)], done),
        ], onComplete);
    }

    protected override void _OnAction(StepupMissionContentViewModel viewModel, StepupMissionContentLinkerModel linker)
    {
        _ViewModel = viewModel;
        // Leaves before anything reads the response, which holds no campaign here. Closing the
        // popup changes to Mypage.
        if (linker.IsEventFinish)
        {
            viewModel.EventExpiredPopup.ActionArgs = new() { OnComplete = _ => _ChangeContent?.Invoke((int)SceneDefine.ContentId.Mypage, null, false) };
            return;
        }
        _SetBgm?.Invoke(BGM_ID);
        // Has to come before FirstPage and ShowPages, which both read _MissionCombine.
        ReadMissions(linker.Response);
        _ShowHeader(viewModel.Header, new() { OnPresnetPopupCompleted = RefreshNotes });
        (viewModel.StandChara.AssetPath, viewModel.StandChara.MstCharaId) = (Rpath.StandChara(linker.CharacterId, 1), linker.CharacterId);
        // Passed on as a function, so that the pager sees the present value. It turns false at the
        // end of the news, and until then page changes are silent.
        var isOpening = true;
        ShowPages(FirstPage(), () => isOpening);
        _ShowContent(viewModel, FADE_IN_ANIM, () => _PresentNews(linker.Response, () => isOpening = false));
    }

    protected override void _OnEnd(StepupMissionContentViewModel viewModel, StepupMissionContentLinkerModel linker, Action onEnd) =>
        viewModel.FadeAnimation = new AnimModel().Add(FADE_OUT_ANIM).OnComplete(onEnd);

    private void ReadMissions(StepupMissionContents answer)
    {
        _MstMission = MasterUtil.Get<MstStepupMissions>(answer.MstStepupMissionId);
        var steps = Array.FindAll(MasterUtil.GetTable<MstStepupMissionSteps>(), step => step.mstStepupMissionId == _MstMission.id);
        var details = Array.FindAll(MasterUtil.GetTable<MstStepupMissionDetails>(), detail => detail.mstStepupMissionId == _MstMission.id);
        _MissionCombine = [.. answer.MissionPageList.Select(page => new StepupMissionCombine(page, steps, details))];
        // Set here and not in the combine, as a long press opens a popup that belongs to this
        // screen.
        foreach (var mission in _MissionCombine.SelectMany(page => page.MissionDetailCombines))
            mission.ViewModel.ItemThum = new(mission.Reward, showCount: true) { ThumRoot_Long = () => _ViewModel.ItemDetailPopup.ActionArgs = new() { Item = mission.Reward } };
    }

    /// <summary>The first page completed on this visit, else the last one that is open.</summary>
    private int FirstPage()
    {
        // Ends at the first closed page. With Completed, Complete, None two pages are open and
        // index 1 is the first completed now; with no Complete among them the last open index is
        // taken. If none is open, Math.Max turns -1 into 0.
        var open = _MissionCombine.TakeWhile(page => page.Status is not PageStatus.None).ToArray();
        var completed = Array.FindIndex(open, page => page.Status is PageStatus.Complete);
        return completed >= 0 ? completed : Math.Max(0, open.Length - 1);
    }

    private void ShowPages(int first, Func<bool> isOpening)
    {
        var pager = _ViewModel.MissionPager;
        // Rewards and completion are worked out when the button is pressed, not when the list is
        // built.
        pager.List = [.. _MissionCombine.Select(page => new StepupMissionPageViewModel(page, _MstMission, () => _ViewModel.CompleteRewardPopup.ActionArgs = new()
        {
            RewardItems = _CreateCompleteReward(page.MstMissionSteps),
            IsComplete = page.Status is PageStatus.Completed or PageStatus.Complete,
        }))];
        pager.InitPage = first;
        // Called with the new page, so the arrows also follow turns made by OpenPage.
        pager.OnChangePage = (page, _) =>
        {
            ShowArrows(page);
            if (!isOpening())
                _ViewModel.SeAnim = new AnimModel().Add("SE");
        };
        _ViewModel.NextAllow = () => Turn(1);
        _ViewModel.PrevAllow = () => Turn(-1);
        // Sets the arrows for the opening page without waiting for a change of page.
        ShowArrows(first);

        // Clamped to the ends: with 3 pages, a turn by 1 from index 2 gives 3 and is held at 2.
        void Turn(int way) => pager.ShowPage = Math.Clamp(pager.Page + way, 0, _MissionCombine.Length - 1);
    }

    private void ShowArrows(int page)
    {
        _ViewModel.PrevAllow_State = ViewStateUtil.IsVisible(page >= 1);
        _ViewModel.NextAllow_State = ViewStateUtil.IsVisible(page < _MissionCombine.Length - 1);
    }

    /// <summary>
    /// Step numbers are told apart by campaign, so both the campaign and the step must match.
    /// Without a match the list is empty.
    /// </summary>
    private Item[] _CreateCompleteReward(MstStepupMissionSteps page) =>
    [
        .. MasterUtil.GetTable<MstStepupMissionClearRewards>()
            .Where(reward => reward.mstStepupMissionId == _MstMission.id && reward.step == page.step)
            .Select(reward => Item.Create(reward.itemId, reward.itemType, reward.itemNum)),
    ];

    /// <summary>Shows one after another what has happened since the last visit.</summary>
    private void _PresentNews(StepupMissionContents answer, Action onComplete)
    {
        // The first step reads the page when it runs, so it starts where the pager stands. The
        // notice of full storage and the refresh of the header are added when the answer calls for
        // them.
        SrvnQueue.Action[] steps =
        [
            next => _ShowMission(_ViewModel.MissionPager.Page, next),
            .. answer.IsItemOverflow ? [_ShowItemLimitOver] : Array.Empty<SrvnQueue.Action>(),
            .. Array.Exists(_MissionCombine, page => page.IsGetReward) ? [UpdateNotes] : Array.Empty<SrvnQueue.Action>(),
        ];
        SrvnQueue.Start(new(steps), () =>
        {
            // The place where the news gives back both locks; a step that never calls next would
            // leave them on.
            _Input.Lock = ToastViewModel.Lock = false;
            // Undoes the face that Celebrate put on.
            _ViewModel.StandChara.FaceId = Define.Character.FaceType.Normal;
            onComplete();
        });
    }

    /// <summary>Presents a page, and the next one if this was completed.</summary>
    private void _ShowMission(int index, Action onComplete)
    {
        // Ends the recursion when the last page was completed too.
        if (index >= _MissionCombine.Length)
        {
            onComplete();
            return;
        }
        var page = _MissionCombine[index];
        // RewardItem is read without a check because the missions are first narrowed to those with
        // a received reward.
        var rewards = page.MissionDetailCombines.Where(mission => mission.IsGetReward).Select(mission => mission.MissionData.RewardItem!).ToArray();
        var isComplete = page.Status is PageStatus.Complete;
        SrvnQueue.Action[] steps =
        [
            next => StampMissions(page, next),
            .. rewards.Length > 0 ? [next => HandOver(rewards, next)] : Array.Empty<SrvnQueue.Action>(),
            .. isComplete ? [next => Celebrate(index, next), next => HandOverPageRewards(page, next), next => OpenPage(index + 1, next)] : Array.Empty<SrvnQueue.Action>(),
        ];
        // A completed page leads to the next one, any other ends the news. With page 0 completed
        // and page 1 under way, 0 is stamped, celebrated and turned, then 1 is stamped and the
        // recursion stops.
        SrvnQueue.Start(new(steps), isComplete ? () => _ShowMission(index + 1, onComplete) : onComplete);
    }

    private void StampMissions(StepupMissionCombine page, Action next)
    {
        _Input.Lock = true;
        // Counts received missions only, so that the others leave no gap in the rhythm. Received,
        // not received, received gives delays of 0, 0 and 0.12 seconds. ShowGetAnim is called for
        // the others as well, since each task has to report done.
        var stamps = 0;
        SrvnTask.Start([.. page.MissionDetailCombines.Select(mission => (SrvnTask.Action)(done =>
            _Timer = new(mission.IsGetReward ? StampPause * stamps++ : 0, _ => mission.ViewModel.ShowGetAnim(done))))], next);
    }

    private void HandOver(Item[] rewards, Action next) =>
        _ViewModel.MissionRewardReceivePopup.ActionArgs = new() { ItemList = rewards, OnComplete = _ => next() };

    private void Celebrate(int index, Action next)
    {
        // Pages count from 1 in the names and from 0 in the index: index 0 shows ClearPage01 and
        // hides the rest, including one left from an earlier page.
        for (var page = 1; page <= _MissionCombine.Length; page++)
            _ViewModel[$"ClearPage{page:D2}"] = ViewStateUtil.IsVisible(page == index + 1);
        var student = _ViewModel.StandChara;
        student.FaceId = Define.Character.FaceType.Unique;
        _Sound.Voice = new SoundModel(Rpath.Voice(student.MstCharaId, CheerVoice)) { MstCharaId = student.MstCharaId };
        _ViewModel.CompleteAnim = new AnimModel().Add("page_complete").OnComplete(next);
    }

    private void HandOverPageRewards(StepupMissionCombine page, Action next) =>
        _ViewModel.CompleteRewardReceivePopup.ActionArgs = new() { RewardItems = page.PageData.RewardItemList, OnComplete = _ => next() };

    private void OpenPage(int index, Action next)
    {
        // Past the last page or before a closed one the pager isn't moved, so no change would ever
        // be reported; the step goes on at once.
        if (index >= _MissionCombine.Length || _MissionCombine[index].Status is PageStatus.None)
        {
            next();
            return;
        }
        _Input.Lock = true;
        var pager = _ViewModel.MissionPager;
        // Set before the page is turned so that the end isn't missed. It removes itself, or a
        // later turn by the player would run the rest of the queue again.
        pager.OnCompleteChangePage = () =>
        {
            pager.OnCompleteChangePage = null;
            next();
        };
        pager.ShowPage = index;
    }

    /// <summary>
    /// The queue waits until the player has closed the popup.
    /// </summary>
    private void _ShowItemLimitOver(Action next) => _ViewModel.ItemLimitOverPopup.ActionArgs = new()
    {
        TitleLabel = "持ちきれません",
        BodyLabel = "これ以上は持てないごほうびがあります。\n使ってから、もう一度この画面をひらいてください。",
        OnComplete = _ => next(),
    };

    /// <summary>
    /// The header is refreshed after the new amounts have arrived, otherwise it would draw the old
    /// ones.
    /// </summary>
    private void UpdateNotes(Action next) => VirtualMoneyInfo.UpdateVirtualMoneyNum(_ =>
    {
        RefreshNotes();
        next();
    });

    /// <summary>
    /// Also runs when the header's present popup is completed, as the amounts may have changed
    /// there.
    /// </summary>
    private void RefreshNotes() => _ViewModel.Header.ActionArgs = new() { OnlyRefreshVirtualMoneyData = true };
}
