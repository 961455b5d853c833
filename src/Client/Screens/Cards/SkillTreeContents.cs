/*
 * Runs the screen of a card's record, with a default and an EX blackboard of which one is in
 * sight. The controller loads both note lists, picks the board by how far the card has come, and
 * gives each board a linker of callbacks for opening the release popup, working out the reachable
 * step and playing motions. A confirmed popup leads to an API call and then back to the board's
 * own callback. IsExContents is the shared state: progress, buttons and the view's scroll syncing
 * depend on it, and it changes when a slide clip ends.
 */
using Clubroom.Protocol.Rules;
using static Define.Card;

namespace Clubroom.Client.Screens.Cards;

public sealed class SkillTreeContentsLinkerModel
{
    /// <summary>
    /// A function and not a value, because the card changes with each release and must be read
    /// anew.
    /// </summary>
    public required Func<CardDetail> GetCardDetail;
    public required CardEnhanceActionData ActionData;
    public required CardEnhancePopupActionData PopupActionData;
    public required CardEnhanceApiActionData ApiActionData;
    public required Action<SkillTreeReleasePopupLinkerModel> ShowSkillTreeReleasePopup, ShowSkillTreeReleaseExPopup;
    public required Action<SkillTreeBonusDetailPopupLinkerModel> ShowSkillTreeBonusPopup;
    public required Action<List<NotEnoughItemData>> ShowHowToGetItemPopupAction;
    public required Action<SkillTreeEnhanceAnimParam> ShowExecRecordMotion;

    /// <summary>Told what to do when the player has changed how the card looks.</summary>
    public required Action<Action> SetActionOnCardSetting;

    public required Action<MstSerifs[], Action> ShowGrowUpSerifMotion;
    public required Action<Action> ShowRecordClearMotion, ShowRecordExReleaseMotion, ShowRecordExClearMotion;
    public required Action RefreshLeftContent;
}

public sealed class SkillTreeContentsViewModel : ViewModelBase
{
    public AnimModel? SkillTreeAnim;
    public string ProgressLabel = "";
    public RvbMeterViewModel ProgressMeter = new();
    public TapAction? ChangeExButton, ChangeDefaultButton;
    public ViewState ChangeExButton_State, ChangeDefaultButton_State;
    public SkillTreeBlackBoardContentsController BlackBoardMain = new();
    public SkillTreeBlackBoardExtraContentsController BlackBoardExMain = new();

    /// <summary>The EX board is the one in sight.</summary>
    public bool IsExContents;
}

/// <summary>Keeps the hidden blackboard at the place of the one in sight, so that they slide past each other as one.</summary>
public sealed class SkillTreeContentsView : ViewBase<SkillTreeContentsViewModel>
{
    private readonly SceneObject _BlackBoardMain = null!, _BlackBoardExMain = null!;
    private RvbScroll _DefaultScroll = null!, _ExScroll = null!;

    /// <summary>
    /// Each board needs an RvbScroll below it, or First throws.
    /// </summary>
    protected override void _Start() => (_DefaultScroll, _ExScroll) = (_BlackBoardMain.GetBelow<RvbScroll>().First(), _BlackBoardExMain.GetBelow<RvbScroll>().First());

    protected override void _OnUpdate()
    {
        // IsExContents flips at the end of a slide, so the outgoing board leads while both are
        // moving.
        var (shown, follower) = _ViewModel!.IsExContents ? (_ExScroll, _DefaultScroll) : (_DefaultScroll, _ExScroll);
        follower.ScrollPosition = shown.ScrollPosition;
    }
}

/// <summary>A card's record on two blackboards: the second one opens when the first is full.</summary>
public sealed class SkillTreeContentsController : Controller<SkillTreeContentsViewModel, SkillTreeContentsLinkerModel>
{
    private const string INIT_DEFAULT_BLACK_BOARD_ANIMATION = "default_black_board_init", INIT_EX_BLACK_BOARD_ANIMATION = "ex_black_board_init";
    private const string CHANGE_DEFAULT_BLACK_BOARD_ANIMATION = "slide_default_black_board", CHANGE_EX_BLACK_BOARD_ANIMATION = "slide_ex_black_board";
    private const string RECORD_CLEAR_ANIMATION = "record_clear_board", RECORD_EX_CLEAR_ANIMATION = "record_ex_clear_board";
    private const string RECORD_EX_RELEASE_SLIDE_ANIMATION = "record_ex_release_slide_board", RECORD_EX_RELEASE_ANIMATION = "record_ex_release_board";

    private SkillTreeSummaryNotes[] _SummaryNotesList = [], _SummaryNotesListEx = [];
    private SkillTreeContentsViewModel _ViewModel = null!;
    private SkillTreeContentsLinkerModel _Linker = null!;
    /// <summary>
    /// Shows or hides the student on the EX board. It is null until that board hands it over
    /// through SetActionSetSpineViewState, which must happen before a clear motion plays.
    /// </summary>
    private Action<bool> _SetExSpineViewState = null!;

    private CardDetail Card => _Linker.GetCardDetail();

    protected override void _Action(SkillTreeContentsViewModel viewModel, SkillTreeContentsLinkerModel? linker)
    {
        (_ViewModel, _Linker) = (viewModel, linker!);
        var mst = MasterUtil.Get<MstCards>(Card.MstCardId);
        (_SummaryNotesList, _SummaryNotesListEx) = (CardRecord.NotesOf(mst, isExtra: false), CardRecord.NotesOf(mst, isExtra: true));
        // IsFull needs the note lists, and ShowProgress needs both them and this flag, so the
        // order of these lines matters.
        viewModel.IsExContents = IsFull;
        ShowProgress();

        // Both boards add their refresh to this variable later on. The lambda given to
        // SetActionOnCardSetting reads it when called; passing the delegate itself would hand over
        // the empty one, as += makes a new delegate.
        Action refreshStudent = () => { };
        viewModel.BlackBoardMain.ActionArgs = CreateBoardLinker(isExtra: false, _ => { }, refresh => refreshStudent += refresh);
        viewModel.BlackBoardExMain.ActionArgs = CreateBoardLinker(isExtra: true, show => _SetExSpineViewState = show, refresh => refreshStudent += refresh);
        _Linker.SetActionOnCardSetting(() => refreshStudent());

        viewModel.ChangeDefaultButton = () => Slide(CHANGE_DEFAULT_BLACK_BOARD_ANIMATION, toExtra: false);
        viewModel.ChangeExButton = () => Slide(CHANGE_EX_BLACK_BOARD_ANIMATION, toExtra: true);
        viewModel.SkillTreeAnim = new AnimModel().Add(viewModel.IsExContents ? INIT_EX_BLACK_BOARD_ANIMATION : INIT_DEFAULT_BLACK_BOARD_ANIMATION);
    }

    /// <summary>
    /// Compares with the last note's step, so the list must be in ascending order and not empty.
    /// </summary>
    private bool IsFull => Card.SkillStep >= _SummaryNotesList[^1].Step;

    private void ShowProgress()
    {
        var (step, last) = _ViewModel.IsExContents ? (Card.SkillStepEx, _SummaryNotesListEx[^1].Step) : (Card.SkillStep, _SummaryNotesList[^1].Step);
        // Whole percent, rounded down: step 7 of 30 gives 23. A last step of 0 counts as 100,
        // which avoids dividing by zero.
        _ViewModel.ProgressLabel = $"{(last == 0 ? 100 : step * 100 / last)}";
        (_ViewModel.ProgressMeter.Size, _ViewModel.ProgressMeter.InitValue) = ([0, Math.Max(1, last)], step);
        _ViewModel.ChangeDefaultButton_State = ViewStateUtil.IsVisible(_ViewModel.IsExContents);
        // While the default board is in sight the EX button stays visible but disabled until that
        // board is full.
        _ViewModel.ChangeExButton_State = _ViewModel.IsExContents ? ViewState.Invisible : IsFull ? ViewState.Normal : ViewState.Disable;
    }

    /// <summary>
    /// The flag and the progress change after the clip, and before the follow-up runs, so the
    /// follow-up already finds the new board in place.
    /// </summary>
    private void Slide(string clip, bool toExtra, Action? then = null) => Play(clip, () =>
    {
        _ViewModel.IsExContents = toExtra;
        ShowProgress();
        then?.Invoke();
    });

    private void Play(string clip, Action then) => _ViewModel.SkillTreeAnim = new AnimModel().Add(clip).OnComplete(then);

    private SkillTreeBlackBoardContentsLinkerModel CreateBoardLinker(bool isExtra, Action<Action<bool>> setShow, Action<Action> setRefresh) => new()
    {
        OpenReleasePopup = (notes, toStep, then) => OpenReleasePopup(isExtra, notes, toStep, then),
        GetCardDetail = _Linker.GetCardDetail,
        GetSummaryNotesList = () => isExtra ? _SummaryNotesListEx : _SummaryNotesList,
        GetCanGetStep = () => GetCanGetStep(isExtra),
        ShowGrowUpSerifMotion = _PlayGrowUpSerifMotion,
        ShowRecordClearMotion = isExtra ? _PlayRecordExClearMotion : _PlayRecordClearMotion,
        ShowExecRecordMotion = _Linker.ShowExecRecordMotion,
        UpdateCardEnhanceContents = () =>
        {
            ShowProgress();
            _Linker.RefreshLeftContent();
        },
        RefreshTapBlock = _Linker.ActionData.RefreshTapBlock,
        SetActionSetSpineViewState = setShow,
        SetActionRefreshSpine = setRefresh,
    };

    /// <summary>How far the player's items reach. The first record is served before the second.</summary>
    private int GetCanGetStep(bool isExtra)
    {
        // Paying lowers ItemNum, so the count runs on fresh copies and the player's real items
        // stay as they are. Both passes share the copies: of 10 held, if the first record's
        // remaining notes take 6, the EX notes have 4 left.
        Item[] left = [.. _Linker.ActionData.GetSkillTreeItems().Select(item => Item.Create(item.ItemId, item.ItemType, item.ItemNum))];
        var reach = _GetCanGetStep(_SummaryNotesList, Card.SkillStep, left);
        return isExtra ? _GetCanGetStep(_SummaryNotesListEx, Card.SkillStepEx, left) : reach;
    }

    /// <summary>Pays note after note, as long as the items suffice.</summary>
    private static int _GetCanGetStep(SkillTreeSummaryNotes[] notes, int step, Item[] items)
    {
        // Stays 0 when not even the next note can be paid, so the result is not the current step
        // in that case. At step 3 with 3 items held and notes 4 and 5 costing 2 each, note 4
        // leaves 1, note 5 fails, and the result is 4. The notes must come in ascending order.
        var reach = 0;
        foreach (var note in notes.Where(note => note.Step > step))
        {
            foreach (var need in note.NeedItems)
            {
                // This is the array's own object, so what is subtracted here is missing for later
                // notes too.
                var held = items.Find(need);
                if (held.ItemNum < need.ItemNum)
                    return reach;
                held.ItemNum -= need.ItemNum;
            }
            reach = note.Step;
        }
        return reach;
    }

    /// <summary>
    /// Opens the popup for the notes up to toStep. Cancelling ends it without calling then;
    /// otherwise then runs when the API call reports back.
    /// </summary>
    private void OpenReleasePopup(bool isExtra, SkillTreeSummaryNotes[] notes, int toStep, Action<bool, CardDetail> then)
    {
        var popup = new SkillTreeReleasePopupLinkerModel
        {
            SummaryNotes = notes,
            IsSkipMotion = _Linker.ActionData.GetSkillSkipFlag(),
            Card = Card,
            PossessionItems = _Linker.ActionData.GetSkillTreeItems(),
            OpenBonusDetailPopup = items => _Linker.ShowSkillTreeBonusPopup(new() { Items = items, Card = Card }),
            OpenHowToGetItemPopupAction = _Linker.ShowHowToGetItemPopupAction,
            PopupActionData = _Linker.PopupActionData,
        };
        popup.OnClose = (answer, skips, detail) =>
        {
            if (answer == SkillTreeReleasePopupViewModel.PopupState.Cancel)
                return;
            // The card is taken before the API call, so that then can compare the old state with
            // the new one.
            var (before, paysNotes) = (Card, answer == SkillTreeReleasePopupViewModel.PopupState.NotesRelease);
            if (isExtra)
                _Linker.ApiActionData.ApiSkillExEnhance(before.MstCardId, new() { StepTo = toStep, SkillSkipFlag = skips, UseNotes = paysNotes }, detail, _ => then(skips, before));
            else
                _Linker.ApiActionData.ApiSkillEnhance(before.MstCardId, new() { StepTo = toStep, SkillSkipFlag = skips, UseNotes = paysNotes }, detail, _ => then(skips, before));
        };
        (isExtra ? _Linker.ShowSkillTreeReleaseExPopup : _Linker.ShowSkillTreeReleasePopup)(popup);
    }

    /// <summary>
    /// Each note passed in must have a prize, whose ItemId is the order of a Record line of this
    /// card.
    /// </summary>
    private void _PlayGrowUpSerifMotion(SkillTreeSummaryNotes[] notes, Action onComplete) => _Linker.ShowGrowUpSerifMotion(
        Array.ConvertAll(notes, note => MasterUtil.GetFirst<MstSerifs>(line =>
            line.mstCardId == Card.MstCardId && line.type == (int)SerifType.Record && line.order == note.Prizes!.ItemId)),
        onComplete);

    /// <summary>
    /// Plays the filling of the first record and the opening of the second. Each step passes next
    /// on as its completion callback, and a step that dropped it would stop the chain before
    /// onComplete. The slide comes before the release motion, so the EX board is already in sight
    /// when it opens.
    /// </summary>
    private void _PlayRecordClearMotion(Action onComplete)
    {
        var steps = SrvnQueue.GetQueue();
        steps.Enqueue(next => Play(RECORD_CLEAR_ANIMATION, next));
        steps.Enqueue(next => _Linker.ShowRecordClearMotion(next));
        steps.Enqueue(next => Slide(RECORD_EX_RELEASE_SLIDE_ANIMATION, toExtra: true, next));
        steps.Enqueue(next =>
        {
            // The EX student is hidden while the release motion plays, and the next step brings
            // her back before the board's own clip starts.
            _SetExSpineViewState(false);
            _Linker.ShowRecordExReleaseMotion(next);
        });
        steps.Enqueue(next =>
        {
            _SetExSpineViewState(true);
            Play(RECORD_EX_RELEASE_ANIMATION, next);
        });
        SrvnQueue.Start(steps, onComplete);
    }

    /// <summary>
    /// The board's clip runs first, then the clear motion with the student hidden. She is shown
    /// again before onComplete, so the caller continues with her in sight.
    /// </summary>
    private void _PlayRecordExClearMotion(Action onComplete) => Play(RECORD_EX_CLEAR_ANIMATION, () =>
    {
        _SetExSpineViewState(false);
        _Linker.ShowRecordExClearMotion(() =>
        {
            _SetExSpineViewState(true);
            onComplete();
        });
    });
}

/// <summary>
/// Find matches on type and id together and returns the entry itself, not a copy, so changes to it
/// reach the array. An item that is not listed throws, while one held zero times must be present
/// with ItemNum 0.
/// </summary>
internal static class RecordItems
{
    /// <summary>What the player has of an item; the server lists those too that there are none of.</summary>
    public static Item Find(this Item[] items, Item wanted) =>
        Array.Find(items, item => item.ItemType == wanted.ItemType && item.ItemId == wanted.ItemId)
        ?? throw new KeyNotFoundException($"アイテムを取得できませんでした ---> {wanted.ItemType} {wanted.ItemId}");
}
