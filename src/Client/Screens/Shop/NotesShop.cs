/*
 * Runs the notes shop from opening to closing. NotesShop.Open shows a child controller, which
 * loads the product list, then the balance, and only then opens the shop popup. The popup works
 * through callbacks in one shared linker: history, details, law texts and purchase. A purchase
 * comes back to PurchaseOnComplete, which shows its messages one after the other and then closes
 * the shop or reloads the list. A change of day, checked before each list request, leads to the
 * login bonus scene instead. The caller hears the balance and the bought flag when the shop popup
 * closes.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Payment;
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Title.Registration;
using static Clubroom.Client.Payment.PaymentDefine;
using static Define.NotesShop;

namespace Clubroom.Client.Screens.Shop;

/// <summary>What a screen hands to the notes shop.</summary>
public sealed class NotesShopPopupContentLinkerModel
{
    /// <summary>The shop closes by itself once the player has as many notes; 0 leaves it to the player.</summary>
    public int NeedNoteNum;

    /// <summary>Told the balance, and whether anything was bought, when the shop has closed.</summary>
    public Action<NotesShopNoteNumModel, bool>? OnComplete;
}

/// <summary>The shop for notes. Every scene whose screens need notes has a place for it.</summary>
public static class NotesShop
{
    /// <summary>Opens the shop for a look.</summary>
    public static void Open() => Open(null, 0);

    /// <param name="onClose">Goes on with the new balance.</param>
    public static void Open(Action onClose) => Open((_, _) => onClose());

    /// <param name="onComplete">Told the balance, and whether anything was bought.</param>
    /// <param name="need">The shop closes by itself once the player has as many notes.</param>
    public static void Open(Action<NotesShopNoteNumModel, bool>? onComplete, int need = 0) =>
        ChildController.Show(new NotesShopPopupContentController { ActionArgs = new() { NeedNoteNum = need, OnComplete = onComplete } }, R.Hierarchies.NotesShopPopupContent);
}

public sealed class NotesShopPopupContentViewModel : ViewModelBase
{
    /// <summary>
    /// One controller for each kind of popup, shown by giving it new ActionArgs. DateOverLimitPopup
    /// serves every message sent through Tell, not just that of an ended product.
    /// </summary>
    public NotesShopPopupController NotesShopPopup = new();
    public NotesShopHistoryPopupController NotesShopHistoryPopup = new();
    public NotesShopProductDetailPopupController NotesShopProductDetailPopup = new();
    public NotesShopLawPopupController NotesShopLawPopup = new();
    public NotesShopBuyPopupController NotesShopBuyPopup = new();
    public NotesShopBirthdayCheckPopupController BirthdayCheckPopup = new();
    public BirthdayConfirmPopupController BirthdayConfirmPopup = new();
    public BirthdayCompletePopupController BirthdayCompletePopup = new();
    public DefaultPopupContoroller DateOverLimitPopup = new();
    public PaymentRecoveryPopupController PaymentRecoveryPopup = new();
    public UnUsedPaidNotesPurchaseHistoryPopupController UnUsedPaidNotesPurchaseHistoryPopup = new();
    public ChangeDayPopupController ChangeDayPopup = new();
}

/// <summary>Sells notes: shows what there is, asks once who buys, has it paid in the store, and tells how that went.</summary>
public sealed class NotesShopPopupContentController : Controller<NotesShopPopupContentViewModel, NotesShopPopupContentLinkerModel>
{
    /// <summary>
    /// Beginnings of localization keys. The rest is appended where they are used, so a change here
    /// changes several keys at once.
    /// </summary>
    private const string Errors = "#エラーポップアップ（リカバリ）_課金リカバリ：エラーPU_", Cancelled = "#ノーツショップ_購入キャンセルPU_", Expired = "#エラーポップアップ_3.ゲーム内共通_期限切れ販売物";

    private NotesShopPopupContentViewModel _ViewModel = null!;
    private NotesShopPopupContentLinkerModel _Linker = null!;
    /// <summary>
    /// Stays the same object while the shop is open. New lists are written into it, and the shop
    /// popup is refreshed and closed through its UpdateNotesShopList and CloseNotesShop.
    /// </summary>
    private NotesShopPopupLinkerModel _notesShopPopupLinker = null!;
    /// <summary>
    /// The last valid balance; TakeBalance replaces it as a whole.
    /// </summary>
    private NotesShopNoteNumModel _NoteNumModel = new();
    /// <summary>
    /// Set when the player closes a thanks popup and handed to the caller when the shop closes.
    /// </summary>
    private bool _IsBuyProduct;

    /// <summary>Closes the details that are open.</summary>
    private Action? _closeProductDetailPopup;

    protected override string _SharedPath => "Assets/App/Scenes/NotesShop/AssetBundles/NotesShop.prefab";

    /// <summary>
    /// Missing arguments become an empty linker, which means no needed number and nobody to tell.
    /// </summary>
    protected override void _Action(NotesShopPopupContentViewModel viewModel, NotesShopPopupContentLinkerModel? args)
    {
        (_ViewModel, _Linker, _IsBuyProduct) = (viewModel, args ?? new(), false);
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene { scene = nameof(SceneDefine.ContentId.NotesShop) });
        // Comes before the request, as the list of a past day is of no use: the shop popup isn't
        // opened at all.
        if (Util.Date.CheckDateUpdate())
        {
            ShowChangeDayPopup();
            return;
        }
        _Api(new NotesShopListGet(), (list, _) =>
        {
            HeaderInfo.SetData(list.HeaderData);
            // Nested so that Show runs after both answers; the linker it builds takes the balance
            // from _NoteNumModel.
            PaymentManager.GetNoteBalance(balance =>
            {
                TakeBalance(balance);
                Show(list);
            });
        });
    }

    private void Show(NotesShopListContents list)
    {
        _notesShopPopupLinker = new()
        {
            NotesShopNoteNumModel = _NoteNumModel,
            NotesShopListContents = list,
            CheckProductDateTime = CheckProductDateTime,
            OpenHistoryPopup = () => new PurchaseHistory(_ViewModel.NotesShopHistoryPopup, _ViewModel.NotesShopProductDetailPopup, _ViewModel.UnUsedPaidNotesPurchaseHistoryPopup).Open(),
            OpenProductDetailPopup = OpenProductDetailPopup,
            OpenLawPopup = (type, url) => _ViewModel.NotesShopLawPopup.ActionArgs = new() { LawType = type, LawUrl = url },
            Purchase = Purchase,
            ShowDateOverLimitPopup = ShowDateOverLimitPopup,
            OnShow = () =>
            {
                // Waits until the shop popup is there, because the question for the birthday opens
                // on top of it and may close it again.
                if (!list.BirthdayData!.IsRegistBirthday)
                    OpenBirthdayCheckPopup(Propose(list.BirthdayData));
            },
            OnComplete = _ => VirtualMoneyInfo.UpdateVirtualMoneyNum(balance =>
            {
                // Asks for the balance once more on closing, so the caller doesn't get the one
                // from the opening. If the answer isn't valid, the last known balance is reported.
                TakeBalance(balance);
                _Linker.OnComplete?.Invoke(_NoteNumModel, _IsBuyProduct);
            }),
        };
        _ViewModel.NotesShopPopup.ActionArgs = _notesShopPopupLinker;
    }

    private void TakeBalance(PurchaseResponseModel balance)
    {
        // A result without valid numbers, which a purchase may also bring, must not overwrite the
        // known balance.
        if (balance.HasValidNum)
            _NoteNumModel = new() { PaidNoteNum = balance.PaidVirtualMoneyNum, FreeNoteNum = balance.FreeVirtualMoneyNum };
    }

    /// <summary>
    /// Runs then only after the new list is in place. If the day has changed, then is dropped,
    /// because the scene is left.
    /// </summary>
    private void RefreshShopList(Action? then = null)
    {
        if (Util.Date.CheckDateUpdate())
        {
            ShowChangeDayPopup();
            return;
        }
        _Api(new NotesShopListGet(), (list, _) =>
        {
            HeaderInfo.SetData(list.HeaderData);
            // Stored before the popup is told, since PurchaseOnComplete looks up granted products
            // in the linker's list.
            _notesShopPopupLinker.NotesShopListContents = list;
            _notesShopPopupLinker.UpdateNotesShopList?.Invoke(_NoteNumModel, list);
            then?.Invoke();
        });
    }

    private void ShowChangeDayPopup() => _ViewModel.ChangeDayPopup.ActionArgs = new()
    {
        OnComplete = _ => _ChangeScene(R.Scenes.LoginBonus, new LoginBonusLinkerModel()),
    };

    /// <summary>
    /// The end itself no longer counts: with an end at 12:00:00, a check at 12:00:00 gives Expired.
    /// </summary>
    private static void CheckProductDateTime(DateTime end, Action<ProductExpired> tell) =>
        tell(Util.Date.FixedTime < end ? ProductExpired.NotExpired : ProductExpired.Expired);

    /// <summary>The product can't be had any more: the list has to be a new one.</summary>
    private void ShowDateOverLimitPopup(Action? then) => Tell($"{Expired}タイトル", $"{Expired}本文", () => RefreshShopList(then));

    private void Tell(string title, string body, Action? then = null) => _ViewModel.DateOverLimitPopup.ActionArgs = new()
    {
        TitleLabel = LocalizeUtil.GetUILocalizeText($"[@{title}]"),
        BodyLabel = LocalizeUtil.GetUILocalizeText($"[@{body}]"),
        OnComplete = _ => then?.Invoke(),
    };

    // The details of a pass or a set

    private void OpenProductDetailPopup(ProductData product)
    {
        var linker = new NotesShopProductDetailPopupLinkerModel
        {
            Product = product,
            BuyButtonViewState = ViewStateUtil.IsEnable((PurchaseState)product.PurchaseState is PurchaseState.CanPurchase),
        };
        // Read when the popup is shown and not here, since nothing has set the closing action on
        // the new linker yet.
        linker.OnShow = () => _closeProductDetailPopup = linker.CloseProductDetaipPopup;
        linker.OnComplete = answer =>
        {
            // The popup is gone, so a purchase that completes later must not try to close it.
            _closeProductDetailPopup = null;
            // Checks the end again, because the product may have ended while the player was
            // reading.
            if (answer == (int)NotesShopProductDetailPopupViewModel.PopupState.Buy)
                CheckProductDateTime(Util.Date.Read(product.EndDateTime), state => PurchaseIf(state, product));
        };
        _ViewModel.NotesShopProductDetailPopup.ActionArgs = linker;
    }

    private void PurchaseIf(ProductExpired state, ProductData product)
    {
        if (state is ProductExpired.NotExpired)
            Purchase(product);
        else
            ShowDateOverLimitPopup(null);
    }

    // Who buys

    private static DateTime Propose(NotesShopListBirthdayData birthday)
    {
        // Gives the popup a date to start from, as only month and day are known. 29 February needs
        // a leap year, since 1990 has no such day. Values that form no date, such as month 0 and
        // day 0, fall back to 1 January 1990.
        const int year = 1990, leapYear = 1992;
        return (birthday.BirthMonth, birthday.BirthDay) is (2, 29) ? new(leapYear, 2, 29)
            : DateTime.TryParse($"{year}-{birthday.BirthMonth}-{birthday.BirthDay}", out var date) ? date
            : new(year, 1, 1);
    }

    private void OpenBirthdayCheckPopup(DateTime proposed)
    {
        var linker = new NotesShopBirthdayCheckPopupLinkerModel { BirthdayDate = proposed };
        // The date is read from the linker at the answer, so a choice that the popup writes there
        // is the one that goes on to be confirmed.
        linker.OnComplete = answer =>
        {
            // Any other answer closes the whole shop: nobody shops without a birthday.
            if (answer == (int)NotesShopBirthdayCheckPopupViewModel.PopupState.Regist)
                OpenBirthdayConfirmPopup(linker.BirthdayDate);
            else
                _notesShopPopupLinker.CloseNotesShop?.Invoke();
        };
        _ViewModel.BirthdayCheckPopup.ActionArgs = linker;
    }

    private void OpenBirthdayConfirmPopup(DateTime date) => _ViewModel.BirthdayConfirmPopup.ActionArgs = new()
    {
        BirthdayDate = date,
        OnComplete = answer =>
        {
            // Declining returns to the input with the date just entered, not with the one first
            // proposed.
            if (answer == (int)BirthdayConfirmPopupViewModel.PopupState.Ok)
                RegisterBirthday(date);
            else
                OpenBirthdayCheckPopup(date);
        },
    };

    private void RegisterBirthday(DateTime date) =>
        _Api(new NotesShopBirthdayPost().Body(new() { BirthYear = date.Year, BirthMonth = date.Month, BirthDay = date.Day }), (_, _) =>
        {
            KpiEvents.Send("noteshop_birthday", () => new Kpi.NoteShopBirthday { birthday = date.ToString("yyyy/MM/dd", System.Globalization.CultureInfo.InvariantCulture) });
            // The list is loaded again once the player has closed the popup, which also brings
            // fresh birthday data.
            _ViewModel.BirthdayCompletePopup.ActionArgs = new() { BirthdayDate = date, OnComplete = _ => RefreshShopList() };
        });

    // Buying

    private void Purchase(ProductData product)
    {
        if (PaymentManager.CanPurchase)
        {
            // The framework doesn't see that the store has the player.
            _Input.Lock = true;
            PaymentManager.Purchase(product, result => PurchaseOnComplete(product, result));
        }
        else
        {
            Tell("#ノーツショップ_購入できないPU_PU名", "#ノーツショップ_購入できないPU_本文");
        }
    }

    /// <summary>
    /// Receives every result of the store, failures and cancellations included; what happened is
    /// told by RecoveryMessages, not by a separate flag.
    /// </summary>
    private void PurchaseOnComplete(ProductData product, PurchaseResponseModel result)
    {
        // Purchases of an earlier day may have been completed along with this one.
        var granted = result.GrantedProducts.Select(id => Array.Find(_notesShopPopupLinker.NotesShopListContents.ProductList, sold => sold.PlatformId == id)!).ToArray();
        // Comes before the check for a closed screen, so that granted products are reported even
        // if nobody is left to see the thanks.
        foreach (var sold in granted)
            AnalyticsManager.TrackEvent(new global::Analytics.PurchaseEventModel(sold.Id, sold.Name, "JPY", sold.Price, 1));
        // Without a screen no popup can be shown, so the messages are kept for later and neither
        // balance nor list is touched.
        if (!IsAlive)
        {
            PaymentManager.TellLater(result.RecoveryMessages);
            return;
        }
        InputInterfaceBase.LockForNow();
        // Makes one step of each message, except that CompleteVerify becomes one thanks for each
        // granted product. CompleteVerify with two products and one further message give three
        // steps.
        var steps = result.RecoveryMessages.SelectMany(message => message is Messages.CompleteVerify
            ? granted.Select(sold => new SrvnQueue.Action(next => ShowThanks(sold, next)))
            : [next => ShowMessage(message, product, next)]);
        // Each step has to call next exactly when its popup is done, or the queue stops and the
        // part below never runs.
        SrvnQueue.Start(new(steps.ToArray()), () =>
        {
            _closeProductDetailPopup?.Invoke();
            TakeBalance(result);
            // Needs the balance taken just above. With 50 needed, 30 paid and 20 free notes close
            // the shop; with 0 needed it stays open and reloads its list.
            if (_Linker.NeedNoteNum > 0 && _NoteNumModel.PaidNoteNum + _NoteNumModel.FreeNoteNum >= _Linker.NeedNoteNum)
                _notesShopPopupLinker.CloseNotesShop?.Invoke();
            else
                RefreshShopList();
        });
    }

    private void ShowThanks(ProductData product, Action next) => _ViewModel.NotesShopBuyPopup.ActionArgs = new()
    {
        ProductType = (ProductType)product.ProductType,
        ProductName = product.Name,
        AdditionNum = product.SpecialPassData!.SpecialPassAddDays,
        OnComplete = _ =>
        {
            _IsBuyProduct = true;
            next();
        },
    };

    private void ShowMessage(Messages message, ProductData product, Action next)
    {
        // Every branch must lead to next, directly or through a popup's OnComplete.
        switch (message)
        {
            // Both error groups offer a button that restarts the game and no cancel text; they
            // differ only in their words.
            case Messages.Next1ReceiptError or Messages.ApiVerifyError:
                Say(PaymentRecoveryPopupViewModel.Write($"{Errors}アイテム付与エラーPUタイトル", $"{Errors}アイテム付与エラー本文", cancel: null, $"{Errors}アイテム付与エラータイトルボタン", _ReBoot), next);
                break;
            case Messages.IapFailure or Messages.ApiEntryError or Messages.HasError:
                Say(PaymentRecoveryPopupViewModel.Write($"{Errors}PUタイトル", $"{Errors}本文", cancel: null, $"{Errors}タイトルボタン", _ReBoot), next);
                break;
            case Messages.IapUserCanceled:
                // A cancelled purchase needs no restart. Time has passed in the store, though, so
                // the product's end is checked before the queue goes on.
                Say(PaymentRecoveryPopupViewModel.Write($"{Cancelled}PU名", $"{Cancelled}購入キャンセル文言", $"{Cancelled}とじるボタン"), () =>
                    CheckProductDateTime(Util.Date.Read(product.EndDateTime), state =>
                    {
                        if (state is ProductExpired.NotExpired)
                            next();
                        else
                            ShowDateOverLimitPopup(next);
                    }));
                break;
            case Messages.ApiEntryDisableProductError:
                // The queue waits here for the popup and for the new list, as next is handed on
                // through RefreshShopList.
                ShowDateOverLimitPopup(next);
                break;
            default:
                // Messages without a popup here are put off, and the queue moves on at once.
                PaymentManager.TellLater([message]);
                next();
                break;
        }
    }

    private void Say(PaymentRecoveryPopupViewModel text, Action next) =>
        _ViewModel.PaymentRecoveryPopup.ActionArgs = new() { PaymentRecoveryPopupViewModel = text, OnComplete = _ => next() };
}
