/*
 * Runs the present box and the popups around it. _Action fetches the presents and OpenBox hands
 * them to the box together with callbacks, through which the box asks for one present, a whole
 * tab, the history or a result popup. Each successful receipt refreshes the virtual money before
 * the box hears of it. _Presents holds what is left and is reported by its length on closing,
 * unless the player leaves for an event.
 */
using Clubroom.Client.Screens.Events;
using Define;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Home;

public sealed class PresentPopupContentsViewModel : ViewModelBase
{
    public PresentBoxPopupController PresentBoxPopup = new();
    public PresentHistoryPopupController PresentHistoryPopup = new();
    public PresentReceivePopupController PresentReceivePopup = new();
    public DefaultPopupContoroller PresentReceiveOverflowPopup = new();
    public DefaultPopupContoroller PresentOverLimitPopup = new();
    public EventPresentChallengeRecoveryPopupController EventPresentChallengeRecoveryPopup = new();
}

/// <summary>The present box: asks the server for its contents, takes presents out, and tells what came of it.</summary>
public sealed class PresentPopupContentsController : Controller<PresentPopupContentsViewModel, PresentPopupContentsLinkerModel>
{
    private PresentPopupContentsViewModel _ViewModel = null!;
    /// <summary>
    /// A fresh linker stands in when no args are given, so the other methods need no null check.
    /// ShowRecovery hides its Ok button when this names the raid event, or stage select with an
    /// EventId other than 0.
    /// </summary>
    private PresentPopupContentsLinkerModel _Linker = null!;
    private PresentData[] _Presents = [];
    /// <summary>
    /// Set once the player chooses to go to an event; Close then leaves out OnClose.
    /// </summary>
    private bool _IsOpenEvent;

    protected override void _Action(PresentPopupContentsViewModel viewModel, PresentPopupContentsLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args ?? new());
        (_Presents, _IsOpenEvent) = ([], false);
        Fetch(OpenBox);
    }

    private void Fetch(Action then) => _Api(new PresentsGet(), (answer, _) =>
    {
        // Stored before going on, because OpenBox reads the field.
        _Presents = answer.Presents;
        then();
    });

    /// <summary>
    /// Opening works by assigning ActionArgs, so a refetch after an expired present comes through
    /// here again with the new list. The history is requested only when the player asks for it.
    /// </summary>
    private void OpenBox() => _ViewModel.PresentBoxPopup.ActionArgs = new()
    {
        Presents = _Presents,
        ApiPresentReceive = Receive,
        ApiPresentBulkReceive = ReceiveTab,
        OpenPresentReceivePopup = ShowReceived,
        OpenPresentOverflowPopup = () => _ViewModel.PresentReceiveOverflowPopup.ActionArgs = Message("アイテム上限PU（プレゼントを受取した場合）", _ => { }),
        OpenPresentHistoryPopup = () => _Api(new PresentsHistoriesGet(), (answer, _) => _ViewModel.PresentHistoryPopup.ActionArgs = new()
        {
            HistoryDatas = answer.Histories,
        }),
        OnComplete = _ => VirtualMoneyInfo.UpdateVirtualMoneyNum(_ => Close()),
    };

    /// <summary>
    /// The box's callback runs only on success; a refusal goes to OnRefused instead.
    /// </summary>
    private void Receive(int presentId, Action<PresentspresentIdReceiveContents> then) =>
        _Api(new PresentspresentIdReceivePost().Path(presentId), (answer, _) => AfterReceive(answer.Presents, () => then(answer)), OnRefused);

    private void ReceiveTab(Present.TabType tab, Action<PresentsReceiveContents> then) =>
        _Api(new PresentsReceivePost().Body(new() { PresentTabType = (int)tab }), (answer, _) => AfterReceive(answer.Presents, () => then(answer)), OnRefused);

    /// <summary>
    /// The money is brought up to date first, so the box's callback already finds the new amounts.
    /// </summary>
    private void AfterReceive(PresentData[] left, Action then) => VirtualMoneyInfo.UpdateVirtualMoneyNum(_ =>
    {
        then();
        _Presents = left;
    });

    /// <summary>A present ran out while the player was choosing: told once, then the box shows what is left.</summary>
    private void OnRefused(RvbExceptionModel error)
    {
        // Other error codes get no message here.
        if (error.Code == RvbExceptionCode.PRESENT_EXPIRED_CODE)
            _ViewModel.PresentOverLimitPopup.ActionArgs = Message("期限切れPU", _ => Fetch(OpenBox));
    }

    /// <summary>
    /// Equal items are merged for display only; the search for a recovery item below goes through
    /// the unmerged list, and starts once this popup is closed.
    /// </summary>
    private void ShowReceived(Item[] items, ChallengeCountInfo? count) => _ViewModel.PresentReceivePopup.ActionArgs = new()
    {
        ReceiveItems = [.. Util.Item.MergeItemList(items)],
        OnComplete = _ =>
        {
            // The first such item is enough to open the recovery popup; with none, nothing
            // follows.
            if (Array.Find(items, item => item.ItemType == (int)MasterModel.ItemType.EventChallengeRecovery) is { } recovery)
                ShowRecovery(recovery, count);
        },
    };

    /// <summary>Who has just got new tries at an event can go there at once, unless it is open below.</summary>
    private void ShowRecovery(Item recovery, ChallengeCountInfo? count) => _ViewModel.EventPresentChallengeRecoveryPopup.ActionArgs = new()
    {
        ItemInfo = recovery,
        Info = count ?? new(),
        IsOkButtonShow = _Linker is not ({ SceneId: ContentId.StageSelect, EventId: not 0 } or { SceneId: ContentId.RaidEvent }),
        OnComplete = state =>
        {
            if (state != (int)EventPresentChallengeRecoveryPopupViewModel.PopupState.Ok)
                return;
            // Must be set before the box is ended, so that a Close that follows from it does not
            // call OnClose while the scene changes.
            _IsOpenEvent = true;
            _ViewModel.PresentBoxPopup.OnActionEnd?.Invoke();
            Util.Event.ChangeSceneToEvent(_Linker.ChangeContent);
        },
    };

    private void Close()
    {
        _ActionEnd();
        if (!_IsOpenEvent)
            _Linker.OnClose?.Invoke(_Presents.Length);
    }

    /// <summary>
    /// Builds both texts from one key: "期限切れPU" gives [@#プレゼント_期限切れPU_PU見出し] as title and
    /// [@#プレゼント_期限切れPU_説明文言] as body. A new key therefore needs both entries.
    /// </summary>
    private DefaultPopupLinker Message(string key, Action<int> onComplete) => new()
    {
        TitleLabel = LocalizeUtil.GetUILocalizeText($"[@#プレゼント_{key}_PU見出し]"),
        BodyLabel = LocalizeUtil.GetUILocalizeText($"[@#プレゼント_{key}_説明文言]"),
        OnComplete = onComplete,
    };
}
