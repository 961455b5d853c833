/*
 * Shows the home's popups one at a time and then lets the student greet the player.
 * BuildPopupQueue collects the names of the steps that are due, and ShowPopups takes one name,
 * runs its method and hands it a callback that continues with the rest. A step must call that
 * callback when it is done, or nothing after it appears; a step that leaves for another screen
 * doesn't call it. Because the queue holds names and not delegates, ShowNewStories can pass it to
 * a later home, which merges it into its own.
 */
using Clubroom.Client.Payment;
using Clubroom.Client.Platform;
using Clubroom.Client.Screens.Board;
using Clubroom.Client.Screens.Shop;
using Clubroom.Client.Screens.Stories;
using Define;

namespace Clubroom.Client.Screens.Home;

// What greets the player at home, one popup after the other.
public sealed partial class MypageController
{
    /// <summary>
    /// Static, so unheard messages outlive one controller. ShowRecoveries takes them out as it
    /// tells them.
    /// </summary>
    private static List<PaymentDefine.Messages> _PaymentRecoveryMessages = [];

    /// <summary>The steps that are due, by name: a later home can take over what this one had still to show.</summary>
    private Queue<string> BuildPopupQueue()
    {
        var answer = _Linker.Response!;
        // The order of this list is the order on the screen; recoveries come first in every queue.
        List<string> steps = [nameof(ShowRecoveries)];
        // A step already in the list keeps its earlier place. If ShowLikes is due here and also
        // carried over, it runs once, where this home put it.
        void AddIf(bool isDue, string step)
        {
            if (isDue && !steps.Contains(step))
                steps.Add(step);
        }

        AddIf(Data.IsExistGachaRecovery, nameof(ShowDrawLeft));
        AddIf(Data.ExpireNoteHistory.Length > 0, nameof(ShowEndedNotes));
        AddIf(Data.ThirtiethPaidNotesHistoryList.Length > 0, nameof(Data.ThirtiethPaidNotesHistoryList));
        AddIf(Data.TenthPaidNotesHistoryList.Length > 0, nameof(Data.TenthPaidNotesHistoryList));
        AddIf(answer.AchievementIds.Length > 0, nameof(CompleteAchievements));
        // Queued every time, since ShowNotice decides at its own turn whether there is anything to
        // show.
        AddIf(true, nameof(ShowNotice));
        AddIf(_IsShowAdvanceTicketPu(), nameof(ShowAdvanceTicket));
        AddIf(Data.IsStoryComplete, nameof(ShowStoryComplete));
        AddIf(Data.IsFirstReleaseChapterSix, nameof(ShowReleasedStages));
        // The pattern also fails on a missing result, so ShowRankingResult can rely on having one.
        AddIf(Data.RankingResult is { EventId: not 0 }, nameof(ShowRankingResult));
        AddIf(Data.ReleaseMainStoryDetails.Length > 0, nameof(ShowNewStories));
        // New likes join those carried over from an earlier home, at the end. This has to happen
        // before the count is tested below, and a single step then shows them all.
        if (Data.MyBoardGood is { ReceiveGoodNum: > 0 } likes)
            _Linker.Likes.Enqueue(likes);
        AddIf(_Linker.Likes.Count > 0, nameof(ShowLikes));
        // This popup has no method of its own, so its property name serves as the step's name and
        // ShowPopups opens it directly.
        AddIf(Data.IsShowPtgPremiumReward, nameof(_ViewModel.PtgPremiumRewardPopup));
        // Empties the queue of the home before, if there was one; with no queue the comparison
        // with true fails and the loop doesn't run.
        while (_Linker.MypageQueue?.TryDequeue(out var carried) == true)
            AddIf(true, carried);
        AddIf(_Linker.SsrCardPresentSelectCardId != 0, nameof(ShowCardPresent));
        AddIf(_Linker.CardExchangeSelectCardId != 0, nameof(ShowCardExchange));
        AddIf(_Linker.OpenMypageSettingPopup, nameof(OpenSetting));
        AddIf(true, nameof(ShowToasts));
        return new(steps);
    }

    /// <summary>
    /// Calls itself through the callback given to each step until the queue is empty. The same
    /// queue object is used throughout, so at any moment it holds just the steps still to come.
    /// </summary>
    private void ShowPopups(Queue<string> queue)
    {
        if (!queue.TryDequeue(out var step))
        {
            Greet();
            return;
        }
        // Every name that BuildPopupQueue can add needs a case here, otherwise the home throws
        // when its turn comes. The two lists of ending notes go by the names of their data because
        // they share one method.
        Action<Action> show = step switch
        {
            nameof(ShowRecoveries) => ShowRecoveries,
            nameof(ShowDrawLeft) => ShowDrawLeft,
            nameof(ShowEndedNotes) => ShowEndedNotes,
            nameof(Data.ThirtiethPaidNotesHistoryList) => next => ShowEndingNotes(Data.ThirtiethPaidNotesHistoryList, next),
            nameof(Data.TenthPaidNotesHistoryList) => next => ShowEndingNotes(Data.TenthPaidNotesHistoryList, next),
            nameof(CompleteAchievements) => CompleteAchievements,
            nameof(ShowNotice) => ShowNotice,
            nameof(ShowAdvanceTicket) => ShowAdvanceTicket,
            nameof(ShowRankingResult) => ShowRankingResult,
            nameof(ShowStoryComplete) => ShowStoryComplete,
            nameof(ShowReleasedStages) => ShowReleasedStages,
            nameof(ShowNewStories) => next => ShowNewStories(queue, next),
            nameof(ShowLikes) => ShowLikes,
            nameof(_ViewModel.PtgPremiumRewardPopup) => next => _ViewModel.PtgPremiumRewardPopup.ActionArgs = new() { OnComplete = _ => next() },
            nameof(ShowCardPresent) => ShowCardPresent,
            nameof(ShowCardExchange) => ShowCardExchange,
            nameof(ShowToasts) => ShowToasts,
            nameof(OpenSetting) => OpenSettingThen,
            _ => throw new InvalidOperationException($"The home has no step '{step}'."),
        };
        show(() => ShowPopups(queue));
    }

    /// <summary>
    /// Does not wait for the setting to be closed: the next step begins as soon as it has been
    /// opened.
    /// </summary>
    private void OpenSettingThen(Action next)
    {
        OpenSetting();
        next();
    }

    /// <summary>With everything shown, the back key asks whether to quit and the student speaks.</summary>
    private void Greet()
    {
        // In the tutorial the script goes on instead: there is no question about quitting, and the
        // student's voice is not played.
        if (_Linker.IsTutorial)
        {
            _OSEvent.AndroidBackKey.Push(null, nameof(MypageController));
            _ViewModel.TutorialContent.SetTutorialNext();
            return;
        }
        _OSEvent.AndroidBackKey.Push(() => _ViewModel.AndroidApplicationQuitPopup.ActionArgs = new()
        {
            OnComplete = state =>
            {
                // Any other answer just closes the question and leaves the player at home.
                if (state == (int)AndroidApplicationQuitPopupViewModel.PopupState.Ok)
                    Clubroom.Engine.Window.App.Quit();
            },
        }, nameof(MypageController));
        _MypageContentLinker.PlayVoice?.Invoke(true);
    }

    /// <summary>What the platform doesn't take now, the server offers again.</summary>
    private void CompleteAchievements(Action next) => SocialPlatformManager.CompleteAchievements(_Linker.Response!.AchievementIds, completed =>
    {
        // Only the ids that the platform reports as completed go to the server. With none there is
        // no request, and the next step starts at once.
        if (completed.Length == 0)
            next();
        else
            _Api(new AccountAchievementCompletePost().Body(new() { AchievementIds = completed }), (_, _) => next());
    });

    private void ShowNotice(Action next)
    {
        // Due on the first check of a new day or whenever the server asks for it. The server's
        // wish also counts when the flag has already been cleared.
        var isDue = (IsCheckNotice && IsAnotherDay(LocalDataKeys.OpenNoticeTime)) || _Linker.Response!.IsNoticeOpen;
        // Cleared only after it was read above, and also when no notice is shown, so the daily
        // check isn't repeated until something sets it again.
        IsCheckNotice = false;
        if (_Linker.IsTutorial || !isDue)
            next();
        else
            _ViewModel.NoticePopup.ActionArgs = new() { OnComplete = _ => next() };
    }

    private void ShowAdvanceTicket(Action next)
    {
        _ViewModel.ExternalCampaign.ActionArgs = new()
        {
            CampaignId = Data.ExternalCampaignId,
            ContentLinker = new AdvanceTicketContentLinkerModel { IsForceShow = true, OnComplete = next },
        };
        // The saved day makes _IsShowAdvanceTicketPu false for the rest of that day.
        _LocalData.Save(LocalDataKeys.OpenAdvanceTicketPu, ApiJson.Date(Util.Date.FixedTime));
        IsCheckAdvanceTicketPu = false;
    }

    private void ShowRankingResult(Action next)
    {
        var result = Data.RankingResult!;
        // A list exactly as long as the border still fits the ordinary popup; one reward more
        // takes the larger one.
        var popup = result.RewardList.Length > Event.RANK_REWARD_LAYOUT_BORDER ? _ViewModel.RankingResultPopupOverRewardTen : _ViewModel.RankingResultPopup;
        popup.ActionArgs = new() { ApiData = result, OnComplete = _ => next() };
    }

    private void ShowStoryComplete(Action next)
    {
        // The framework doesn't see what is loaded ahead.
        _Input.Lock = true;
        // The popup opens only when its picture is loaded. After it closes, the server is told
        // that it was seen, and the next step waits for that answer.
        _Linker.Preload([Rpath.StudentStillListStoryMultiPath(StoryCompletePopupController.IMAGE_ID)], () => _ViewModel.StoryCompletePopup.ActionArgs = new()
        {
            OnComplete = _ => _Api(new MypageStoryCompleteDisplayedPost(), (_, _) => next()),
        });
    }

    /// <summary>Who reads one at once sees the rest of the popups afterwards.</summary>
    private void ShowNewStories(Queue<string> queue, Action next) => _ViewModel.MainStoryReleasePopup.ActionArgs = new()
    {
        StoryDetails = Data.ReleaseMainStoryDetails,
        AdvName = Data.AdvName,
        Gender = Data.Gender,
        NextSceneData = new(R.Scenes.Main, new MainLinker
        {
            ContentId = (int)SceneDefine.ContentId.Mypage,
            ContentLinker = new MypageLinker { MypageQueue = queue, Likes = _Linker.Likes },
        }),
        OnComplete = _ => next(),
    };

    /// <summary>
    /// Takes one entry for each round and calls itself until none is left, then goes on to the next
    /// step.
    /// </summary>
    private void ShowLikes(Action next)
    {
        if (!_Linker.Likes.TryDequeue(out var likes))
        {
            next();
            return;
        }
        new LikeNews(_ViewModel.MyBoardReceiveGoodPopup, _ViewModel.ItemLimitOverPopup).Tell(SceneDefine.ContentId.Mypage, likes.ReceiveGoodNum, likes.MedalInfo!, isGoing =>
        {
            // Going to the board ends the chain here without calling next; entries not yet shown
            // stay in the linker.
            if (isGoing)
                _ChangeContent?.Invoke((int)SceneDefine.ContentId.MyBoard, null, true);
            else
                ShowLikes(next);
        });
    }

    private void ShowCardPresent(Action next)
    {
        OpenCardPresent(_Linker.SsrCardPresentSelectCardId, next);
        // The id is already handed over above. Resetting it keeps a queue built again from this
        // linker from offering the card a second time.
        _Linker.SsrCardPresentSelectCardId = 0;
    }

    private void ShowCardExchange(Action next)
    {
        OpenCardExchange(_Linker.CardExchangeSelectCardId, next);
        _Linker.CardExchangeSelectCardId = 0;
    }

    /// <summary>
    /// Used as a step of the queue with a callback, or on its own without one. The banner goes only
    /// if the card was taken, while the callback runs either way.
    /// </summary>
    private void OpenCardPresent(int cardId, Action? then = null) => _ViewModel.SsrCardPresentPopupContent.ActionArgs = new()
    {
        SsrCampaignType = Campaign.SsrCampaignType.Tutorial,
        SelectCardId = cardId,
        OnComplete = isTaken =>
        {
            if (isTaken)
                _MypageContentLinker.HideBeggiCPBanner?.Invoke();
            then?.Invoke();
        },
    };

    private void OpenCardExchange(int cardId, Action? then = null) => _ViewModel.CardExchangeContent.ActionArgs = new()
    {
        MstCardExchangeTicketId = Data.CardExchangeTicketId,
        SelectCardId = cardId,
        IsCardExchangeLimit = Data.IsCardExchangeTicketLimit,
        OnClose = left =>
        {
            // The banner stays as long as anything is left to exchange; with 0 left it is hidden.
            // The callback runs in both cases.
            if (left == 0)
                _MypageContentLinker.HideCardExchangeBanner?.Invoke();
            then?.Invoke();
        },
    };

    private void ShowReleasedStages(Action next) => _ViewModel.ReleaseStagePopup.ActionArgs = new()
    {
        ReleaseChapter = Data.ReleaseChapterId,
        OnComplete = _ => _Api(new MypageChapterSixDisplayedPost(), (_, _) => next()),
    };

    private void ShowToasts(Action next)
    {
        // The lock belongs to the type and not to one toast, so this releases toasts everywhere.
        ToastViewModel.Lock = false;
        next();
    }

    /// <summary>Tells of what was completed late; of payments only once, however many there were.</summary>
    private void ShowRecoveries(Action next)
    {
        // Takes the first message and leaves the others; an empty list ends the step.
        if (_PaymentRecoveryMessages is not [var message, .. var others])
        {
            next();
            return;
        }
        // Drops the other payment messages with the same outcome. After CompleteVerify, a
        // PaidNoteCompensation is removed, while ApiVerifyError and StaminaRecovery stay. If the
        // message isn't about a payment, nothing is dropped. The list is replaced before the popup
        // opens, so LeaveForEvent finds only what is still unheard.
        _PaymentRecoveryMessages = [.. others.Where(other => IsPayment(other) is not { } isGood || isGood != IsPayment(message))];
        // A message without a text is passed over without a popup, and the next one gets its turn.
        if (Describe(message) is not { } text)
        {
            ShowRecoveries(next);
            return;
        }
        _ViewModel.PaymentRecoveryPopup.ActionArgs = new() { PaymentRecoveryPopupViewModel = text, OnComplete = _ => ShowRecoveries(next) };
    }

    /// <summary>What the player has not heard yet waits for the next home.</summary>
    private void LeaveForEvent()
    {
        // The message whose button led here has already left the list, so only the later ones are
        // handed on, before the scene changes.
        PaymentManager.TellLater(_PaymentRecoveryMessages);
        Util.Event.ChangeSceneToEvent(_ChangeContent);
    }

    /// <summary>Whether a payment has come to its end; nothing for news of anything else.</summary>
    private static bool? IsPayment(PaymentDefine.Messages message) => message switch
    {
        PaymentDefine.Messages.PaidNoteCompensation or PaymentDefine.Messages.CompleteVerify => true,
        PaymentDefine.Messages.Next1ReceiptError or PaymentDefine.Messages.ApiEntryError or PaymentDefine.Messages.ApiVerifyError => false,
        _ => null,
    };

    /// <summary>What the home says of a message; nothing if the player need not know.</summary>
    private PaymentRecoveryPopupViewModel? Describe(PaymentDefine.Messages message)
    {
        const string common = "#エラーポップアップ（リカバリ）_", payment = $"{common}課金リカバリ：エラーPU_リカバリ", gauge = $"{common}スタミナ/SP回復リカバリ_", challenges = "新イベント_リカバリＰＵ_";
        // Adds the endings for title, body and close button to a common beginning, so a text set
        // must use exactly these three. The event recovery has other endings and therefore calls
        // Write itself.
        static PaymentRecoveryPopupViewModel Tell(string texts, string? ok = null, TapAction? onOk = null) =>
            PaymentRecoveryPopupViewModel.Write($"{texts}PUタイトル", $"{texts}本文", $"{texts}とじるボタン", ok, onOk);
        // The payment cases come first and cover five messages with two text sets; only success
        // offers a button, which leads to the purchase history.
        return message switch
        {
            _ when IsPayment(message) is true => Tell($"{payment}成功", $"{payment}成功購入履歴ボタン", OpenPurchases),
            _ when IsPayment(message) is false => Tell($"{payment}失敗"),
            PaymentDefine.Messages.StaminaRecovery => Tell($"{gauge}スタミナ回復完了"),
            PaymentDefine.Messages.SpRecovery => Tell($"{gauge}SP回復完了"),
            PaymentDefine.Messages.EventChallengeCountRecovery => PaymentRecoveryPopupViewModel.Write(
                $"{challenges}ＰＵ見出し", $"{challenges}説明文", $"{challenges}とじるボタン", $"{challenges}イベントへボタン", LeaveForEvent),
            PaymentDefine.Messages.CardEnhanceSkillRecovery => Tell($"{common}レコード解放リカバリ_"),
            PaymentDefine.Messages.StoryReleaseRecovery => Tell($"{common}ストーリー解放リカバリ_"),
            _ => null,
        };
    }

    private void OpenPurchases() => new PurchaseHistory(_ViewModel.NotesShopHistoryPopup, _ViewModel.NotesShopProductDetailPopup, _ViewModel.UnUsedPaidNotesPurchaseHistoryPopup).Open();

    /// <summary>The cards of a draw that was cut off are in the history.</summary>
    private void ShowDrawLeft(Action next)
    {
        const string texts = "#エラーポップアップ（リカバリ）_ガチャリカバリ_";
        // Made before its texts because the button's action needs it: closing the draw history
        // closes this popup too, through ClosePopup. The next step hangs on this popup's
        // completion, not on that of the history.
        var linker = new PaymentRecoveryPopupLinkerModel { OnComplete = _ => next() };
        linker.PaymentRecoveryPopupViewModel = PaymentRecoveryPopupViewModel.Write($"{texts}PUタイトル", $"{texts}本文", cancel: null, $"{texts}ガチャ履歴へボタン",
            () => _ViewModel.GachaHistoryPopupContent.ActionArgs = new() { OnComplete = _ => linker.ClosePopup?.Invoke() });
        _ViewModel.PaymentRecoveryPopup.ActionArgs = linker;
    }

    /// <summary>Some paid notes have ended, or will soon.</summary>
    private void ShowEndedNotes(Action next) => _ViewModel.NotesExpiredPopup.ActionArgs = new()
    {
        PaidNotesHistoryList = Data.ExpireNoteHistory,
        ShowNotesPossessionContent = () => NotesPossession.Open(),
        OnComplete = _ => next(),
    };

    /// <summary>
    /// Serves both lists of notes that end soon. Each is a step of its own, so a player with both
    /// sees two popups in a row.
    /// </summary>
    private void ShowEndingNotes(PaidNotesHistory[] notes, Action next) => _ViewModel.NotesExpireUpClosePopup.ActionArgs = new()
    {
        PaidNotesHistoryList = notes,
        ShowNotesPossessionContent = () => NotesPossession.Open(),
        OnComplete = _ => next(),
    };

    /// <summary>
    /// All conditions must hold: no tutorial, the check still open, a current campaign of the
    /// ticket type, not the campaign whose id is saved as not to be forced open, and not yet shown
    /// today. A campaign missing from the master data gives null, which matches no type.
    /// </summary>
    private bool _IsShowAdvanceTicketPu() =>
        !_Linker.IsTutorial && IsCheckAdvanceTicketPu
        && MasterUtil.Find<MstTwitterCampaigns>(Data.ExternalCampaignId)?.type == (int)Campaign.ExternalCampaignType.AdvanceTicket
        && _LocalData.Load(LocalDataKeys.NotForceOpenAdvanceTicketId, 0) != Data.ExternalCampaignId
        && IsAnotherDay(LocalDataKeys.OpenAdvanceTicketPu);

    /// <summary>
    /// Compares calendar dates, not elapsed hours: something saved at 23:59 counts as another day
    /// two minutes later.
    /// </summary>
    private bool IsAnotherDay(LocalDataKeys key) =>
        Util.Date.Read(_LocalData.Load(key, "")).Date != Util.Date.FixedTime.Date;
}
