/*
 * Gives each step of a payment its own button: asking for the balance, buying, recovery, the
 * store's transactions and the local file. _Action binds the buttons first, then fetches the
 * product list and shows the scene when the answer arrives. Nearly all steps report through Write,
 * which adds a panel to the log and then calls _Refresh. That way the purchase stack and the local
 * file on screen show the state after the step. Messages from a purchase appear in popups, one at
 * a time.
 */
using System.Globalization;
using Clubroom.Client.Payment;
using Clubroom.Client.Screens.Shop;

namespace Clubroom.Client.Screens.Debug;

public sealed class PaymentTestViewModel : ViewModelBase
{
    public TapAction? PurchaseEntryButton, ExecZkCommonButton, ExecZkRecoveryButton;
    public TapAction? DebugInitializeButton, DebugPurchaseEntryButton01, DebugPurchaseEntryButton02, DebugPurchaseEntryButton03, DebugGetProductButton;
    public TapAction? DebugShowOnPurchaseStackButton, DebugAllTransactionCompleteButton;
    public TapAction? Debug01TransactionCompleteButton, Debug02TransactionCompleteButton, Debug03TransactionCompleteButton;
    public TapAction? DebugShowLocalFileButton, DebugDeleteButton, DebugDeleteLocalFileButton, RefreshButton;
    public TapAction? ToTitleButton, ToShopButton;

    public TapAction? StackListCopyButton, LocalFIleCopyButton;
    /// <summary>
    /// Snapshots of the purchase stack and the local file, renewed by _Refresh.
    /// </summary>
    public string StackListText = "", LocalFileText = "";
    public string PaidNoteNum = "", FreeNoteNum = "";

    public RvbScrollViewModel<PaymentTestLogTextPanelModel> LogTextScroll = new();
    public RvbScrollViewModel<PaymentTestProductPanelModel> PurchaseListScroll = new();
    public ViewState purchaseListScrollPos = ViewState.Invisible;

    public PaymentTestDetailPopupController LogDetailPopup = new();
    public PaymentTestErrorPopupController ErrorPopup = new();
}

/// <summary>
/// One log entry. Both buttons work on that entry's own text, even after more entries have been
/// added.
/// </summary>
public sealed class PaymentTestLogTextPanelModel : ViewModelBase
{
    public string LogTextLabel = "";
    public TapAction? CopyButton, ShowDetailButton;
}

public sealed class PaymentTestProductPanelModel : ViewModelBase
{
    public string ProductNameLabel = "";
    public TapAction? PurchaseButton;
}

/// <summary>
/// Tries out all that has to do with payments, step by step. It can close purchases that nobody has handed out, so the game
/// itself leads nowhere near it.
/// </summary>
public sealed class PaymentTestController : Controller<PaymentTestViewModel>
{
    /// <summary>
    /// LongestText limits the two state texts only, in characters; log entries are kept whole.
    /// NotesNeeded is handed to the shop when it is opened from here.
    /// </summary>
    private const int LongestText = 14_000, NotesNeeded = 1000;

    /// <summary>
    /// The whole log since the screen was opened. It only grows, and Write hands the scroll a copy
    /// of it.
    /// </summary>
    private readonly List<PaymentTestLogTextPanelModel> _PanelList = [];
    private PaymentTestViewModel _PaymentTestViewModel = null!;

    /// <summary>
    /// Asked for anew at each use, so a change of PaymentService.Current is followed.
    /// </summary>
    private static BillingSystem Billing => PaymentService.Current.Billing;

    /// <summary>Whole years, as the calendar counts them.</summary>
    public static int CountYears(DateTime birthday, DateTime day) =>
        Math.Max(0, day.Year - birthday.Year - ((day.Month, day.Day).CompareTo((birthday.Month, birthday.Day)) < 0 ? 1 : 0));

    protected override void _Action(PaymentTestViewModel viewModel)
    {
        // Must come before the bindings and the request, since Write, ShowNotes and the popups
        // reach the view model through this field.
        _PaymentTestViewModel = viewModel;
        BindPayments(viewModel);
        BindStore(viewModel);
        BindFile(viewModel);
        viewModel.ToTitleButton = () => _ChangeScene(R.Scenes.Title);
        viewModel.ToShopButton = () => NotesShop.Open((notes, _) => ShowNotes(notes.PaidNoteNum, notes.FreeNoteNum), NotesNeeded);
        // The scene is shown inside the answer, so the product list and the table of ages are in
        // place by the time it appears.
        _Api(new NotesShopListGet(), (list, _) =>
        {
            HeaderInfo.SetData(list.HeaderData);
            Write("notes_shop/list", list);
            viewModel.PurchaseListScroll.List = Array.ConvertAll(list.ProductList, product => new PaymentTestProductPanelModel
            {
                ProductNameLabel = $"{product.PlatformId}\n{product.Name}",
                PurchaseButton = () => Purchase(product),
            });
            Write("年齢", _TestAges());
            _ShowScene();
        });
    }

    private void BindPayments(PaymentTestViewModel viewModel)
    {
        // Works as a switch: the list starts out invisible, so the first press shows it and the
        // next one hides it.
        viewModel.PurchaseEntryButton = () => viewModel.purchaseListScrollPos = ViewStateUtil.IsVisible(viewModel.purchaseListScrollPos is not ViewState.Normal);
        viewModel.ExecZkCommonButton = () => PaymentManager.GetNoteBalance(result => Write("GetNoteBalance", result));
        viewModel.ExecZkRecoveryButton = () => PaymentManager.ExecZkRecovery(result => Write("ExecZkRecovery", result));
        viewModel.DebugDeleteButton = () => _Api(new SpNativePaymentZkDeletePost(), (_, _) => Write("sp/native/payment/zk/delete"));
    }

    /// <summary>
    /// Talks to the billing system directly, without PaymentManager. The numbered buttons pick the
    /// first three entries of the debug product list, so it must hold at least three.
    /// </summary>
    private void BindStore(PaymentTestViewModel viewModel)
    {
        viewModel.DebugInitializeButton = () => Billing.InitIAP(iapEvent => Write("InitIAP", iapEvent));
        viewModel.DebugPurchaseEntryButton01 = () => Buy(0);
        viewModel.DebugPurchaseEntryButton02 = () => Buy(1);
        viewModel.DebugPurchaseEntryButton03 = () => Buy(2);
        viewModel.DebugGetProductButton = () => Write("GetProductInIAP", Billing.GetProductInIAP());
        viewModel.DebugShowOnPurchaseStackButton = () => Write("OnPurchaseStackList", Billing.OnPurchaseStackList);
        viewModel.DebugAllTransactionCompleteButton = () => Complete(null);
        viewModel.Debug01TransactionCompleteButton = () => Complete(0);
        viewModel.Debug02TransactionCompleteButton = () => Complete(1);
        viewModel.Debug03TransactionCompleteButton = () => Complete(2);

        // The log line names the product that was asked for; it says nothing about how the
        // purchase ended.
        void Buy(int place)
        {
            Billing.DebugPurchase(BillingSystemDebugProduct.productList[place].id);
            Write("DebugPurchase", BillingSystemDebugProduct.productList[place]);
        }

        // No place means no product id, so null goes to transactionComplete. The place is nullable
        // because 0 already stands for the first product. With null, Write logs the label alone.
        void Complete(int? place)
        {
            var product = place is { } one ? BillingSystemDebugProduct.productList[one].id : null;
            Billing.transactionComplete(product);
            Write("transactionComplete", product);
        }
    }

    private void BindFile(PaymentTestViewModel viewModel)
    {
        viewModel.DebugShowLocalFileButton = () => Write("ReadLocalFile", BillingSystem.ReadLocalFile());
        // Deleting comes before Write, because Write reads the file again and so shows what is
        // left of it.
        viewModel.DebugDeleteLocalFileButton = () =>
        {
            BillingSystem.DeleteLocalFile();
            Write("DeleteLocalFile");
        };
        viewModel.RefreshButton = _Refresh;
        // Copies the text as it stands when the button is pressed, including the cut at
        // LongestText.
        viewModel.StackListCopyButton = () => Util.String.CopyClipboard(viewModel.StackListText);
        viewModel.LocalFIleCopyButton = () => Util.String.CopyClipboard(viewModel.LocalFileText);
    }

    /// <summary>
    /// Logs the product before the call and the result after it, so an attempt without an answer
    /// still leaves a trace. The messages go into a new queue, which _ShowMessages can empty
    /// without touching the result.
    /// </summary>
    private void Purchase(ProductData product)
    {
        Write("Purchase", product);
        PaymentManager.Purchase(product, result =>
        {
            Write("Purchase", result);
            ShowNotes(result.PaidVirtualMoneyNum, result.FreeVirtualMoneyNum);
            _ShowMessages(new(result.RecoveryMessages));
        });
    }

    /// <summary>One after the other.</summary>
    private void _ShowMessages(Queue<PaymentDefine.Messages> messages)
    {
        // Each popup opens the next when it completes, and an empty queue ends the chain. Setting
        // them all in a loop would replace one popup's arguments with the next.
        if (messages.TryDequeue(out var message))
            _PaymentTestViewModel.ErrorPopup.ActionArgs = new() { BodyLabel = $"{message}", OnComplete = _ => _ShowMessages(messages) };
    }

    private void ShowNotes(long paid, long free) => (_PaymentTestViewModel.PaidNoteNum, _PaymentTestViewModel.FreeNoteNum) = ($"{paid}", $"{free}");

    /// <summary>
    /// Adds an entry with the label and, if there is a record, all its fields below it. The text is
    /// built here once, so later changes to the record don't alter what was logged.
    /// </summary>
    private void Write(string label, object? record = null)
    {
        var text = record is null ? label : $"{label}\n{LogUtility.GetField(record)}";
        _PanelList.Add(new()
        {
            LogTextLabel = text,
            CopyButton = () => Util.String.CopyClipboard(text),
            ShowDetailButton = () => _PaymentTestViewModel.LogDetailPopup.ActionArgs = new() { TitleLabel = label, LogTest = text },
        });
        // A new array is assigned each time instead of adding to the shown one.
        _PaymentTestViewModel.LogTextScroll.List = [.. _PanelList];
        _PaymentTestViewModel.LogTextScroll.ScrollPositon = 1;
        _Refresh();
    }

    /// <summary>
    /// Called by the button and at the end of each Write. It must not call Write itself, or the two
    /// would call each other without end.
    /// </summary>
    private void _Refresh()
    {
        static string Cut(string text) => text.Length > LongestText ? text[..LongestText] : text;
        _PaymentTestViewModel.StackListText = Cut(LogUtility.GetField(Billing.OnPurchaseStackList));
        _PaymentTestViewModel.LocalFileText = Cut(LogUtility.GetField(BillingSystem.ReadLocalFile()));
        ViewMono.RefreshAll();
    }

    /// <summary>The days around the end of February, counted in both ways.</summary>
    private static string _TestAges()
    {
        // Gives five days for each year, from 27 February on: up to 3 March in ordinary years, up
        // to 2 March in leap years.
        static IEnumerable<DateTime> Days(int first, int last) => Enumerable.Range(first, last - first + 1).SelectMany(year => Enumerable.Range(0, 5).Select(day => new DateTime(year, 2, 27).AddDays(day)));
        const string form = "yyyy/MM/dd HH:mm:ss";
        // Pairs 25 birthdays with 25 fixed days and today, which makes 650 lines. Each ends with
        // the result of CountYears and that of Util.Date.GetAge, so differences can be seen side
        // by side. For someone born on 29 February 2004, CountYears gives 16 on 28 February 2021
        // and 17 on 1 March.
        return string.Join('\n', Days(2002, 2006).SelectMany(birthday => Days(2021, 2025).Append(DateTime.Today).Select(day => string.Create(
            CultureInfo.InvariantCulture, $"{birthday.ToString(form, CultureInfo.InvariantCulture)},{day.ToString(form, CultureInfo.InvariantCulture)},{CountYears(birthday, day)},{Util.Date.GetAge(birthday, day)}"))));
    }
}

/// <summary>
/// What Write hands over when the detail button of an entry is pressed: its label and its full
/// text.
/// </summary>
public sealed class PaymentTestDetailPopupLinker : PopupLinkerModelBase
{
    public string TitleLabel = "", LogTest = "";
}

public sealed class PaymentTestDetailPopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "", LogDetailText = "";
}

/// <summary>Shows a long entry of the log.</summary>
public sealed class PaymentTestDetailPopupController : PopupControllerBase<PaymentTestDetailPopupViewModel, PaymentTestDetailPopupLinker>
{
    protected override void _Action(PaymentTestDetailPopupViewModel viewModel, PaymentTestDetailPopupLinker? args)
    {
        (viewModel.TitleLabel, viewModel.LogDetailText) = (args!.TitleLabel, args.LogTest);
        _ShowPopup(viewModel, args, notAndroidBack: true);
    }
}

/// <summary>
/// The OnComplete that _ShowMessages sets here comes from the base linker.
/// </summary>
public sealed class PaymentTestErrorPopupLinker : PopupLinkerModelBase
{
    public string BodyLabel = "";
}

public sealed class PaymentTestErrorPopupViewModel : PopupViewModelBase
{
    public string BodyLabel = "";
}

/// <summary>Names what a purchase has to tell.</summary>
public sealed class PaymentTestErrorPopupController : PopupControllerBase<PaymentTestErrorPopupViewModel, PaymentTestErrorPopupLinker>
{
    protected override void _Action(PaymentTestErrorPopupViewModel viewModel, PaymentTestErrorPopupLinker? args)
    {
        viewModel.BodyLabel = args!.BodyLabel;
        // The arguments are passed on because they carry OnComplete, on which the next message
        // depends.
        _ShowPopup(viewModel, args, notAndroidBack: true);
    }
}
