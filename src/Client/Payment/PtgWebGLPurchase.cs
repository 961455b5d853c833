/*
 * Sells products through the web page that surrounds the game and has the server confirm the
 * payment. The public calls hand their steps to Start in the base class, whose queue works through
 * them. A purchase first settles a payment left open, then enters the product with the server,
 * asks the page, and verifies with the server only if the page reports success. The steps write
 * balance, messages and the page's outcome into one PurchaseResponseModel, which the caller gets
 * when the run has ended.
 */
using System.Collections;
using System.Text;
using System.Text.Json;
using Clubroom.Client.Platform;
using static Clubroom.Client.Payment.PaymentDefine;

namespace Clubroom.Client.Payment;

/// <summary>Buys on the page around the game. It gives no receipts: the server asks its publisher what was paid for.</summary>
public sealed class PtgWebGLPurchase(IPaymentPage page) : PurchaseBackEnd
{
    public override void Init(Action onReady) => onReady();

    /// <summary>
    /// Start passes only the result to its steps, so the lambda carries the product along until the
    /// queue reaches this run.
    /// </summary>
    public void EntryPurchase(RvbWebglEntryProductItemeModel product, Action<PurchaseResponseModel> onFinish) => Start(result => Purchase(product, result), onFinish);

    public override void ExecZkCommon(Action<PurchaseResponseModel> onFinish) => Start(_ExecZkCommon, onFinish);

    public override void ExecZkRecovery(Action<PurchaseResponseModel> onFinish) => ExecZkCommon(onFinish);

    private static IEnumerator Call<T>(IRequest<ResponseSchema<T>> request) where T : class => new Answer<T>(request, handlesErrors: false);

    private IEnumerator Purchase(RvbWebglEntryProductItemeModel product, PurchaseResponseModel result)
    {
        // Comes first so that a payment still open is verified or cancelled before a new one is
        // entered. Its messages land in the same result.
        yield return _ExecZkCommon(result);
        var entry = new Answer<ZkEntry>(new PcPcwebPaymentZkEntryPost().Body(new() { ProductId = product.itemId, Quantity = product.quantity }), handlesErrors: true);
        yield return entry;
        if (!IsOpen(entry.Contents, result))
            yield break;
        yield return _EntryPurchasePtgPayment(product, result);
        // Other outcomes were already cancelled with the server in the step before. PaymentId can
        // be read because IsOpen returns true only for an entry that exists.
        if (result.PtgWebGLPurchaseResponseModel?.Status is PtgWebGLPurchaseResponseModel.PurchaseStatus.Success)
            yield return _VerifyPurchase(entry.Contents!.PaymentId, result);
    }

    /// <summary>Tells the balance. A payment that is open still was paid for before the game could hear of it, or never.</summary>
    private static IEnumerator _ExecZkCommon(PurchaseResponseModel result)
    {
        var call = new Answer<ZkCommon>(new ZkCommonGet(), handlesErrors: false);
        yield return call;
        var common = ZkCommonModel.Of(call.Contents!);
        result.Add(common);
        if (common.Next is not ZkNextCode.PaymentStart)
            yield break;

        var verification = new Answer<ZkVerify>(new PcPcwebPaymentZkVerifyPost().Body(new() { PaymentId = common.PaymentId }), handlesErrors: true);
        yield return verification;
        // Without an answer it is unknown whether the player has paid, so the payment is not
        // cancelled.
        if (verification.Contents is not { } answer)
            yield break;
        // Replaces the balance of the first answer if both numbers can be parsed, and appends to
        // its messages.
        result.Add(ZkCommonModel.Of(answer));
        if (ZkCommonModel.Of(answer).Next is ZkNextCode.SuccessTransactionComplete)
            result.AddMessage(Messages.PaidNoteCompensation);
        else
            yield return Call(new NotesShopCancelPost().Body(new() { PaymentId = common.PaymentId, Quantity = 1 }));
    }

    /// <summary>
    /// Decides whether the page may be asked, and adds the client's messages before the server's
    /// own. A null entry counts as for sale but not taken, so it gives ApiEntryError alone. Message
    /// [6] gives ApiEntryDisableProductError, then OutOfTerm; [5] gives ApiEntryError, then
    /// ZkError; both return false.
    /// </summary>
    private static bool IsOpen(ZkEntry? entry, PurchaseResponseModel result)
    {
        var messages = Array.ConvertAll(entry?.Message ?? [], message => (Messages)message);
        var isForSale = entry is null || ((ZkNextCode)entry.Next is not ZkNextCode.EntryFailedDisableProduct && !messages.Any(message => message is Messages.OutOfTerm or Messages.OutOfLimitNum));
        var isTaken = entry is not null && !messages.Contains(Messages.ZkError);
        if (!isForSale)
            result.AddMessage(Messages.ApiEntryDisableProductError);
        if (!isTaken)
            result.AddMessage(Messages.ApiEntryError);
        Array.ForEach(messages, result.AddMessage);
        return isForSale && isTaken;
    }

    /// <summary>Waits for the player on the page.</summary>
    private IEnumerator _EntryPurchasePtgPayment(RvbWebglEntryProductItemeModel product, PurchaseResponseModel result)
    {
        RvbPtgWebglPaymentResponseModel? answer = null;
        string? error = null;
        page.Request(_ConvertPaymentJsonString(product), text => answer = _ResponseJsonToObject(text), text => error = text);
        // The callbacks only fill the two locals, and this wait notices it. Even unreadable JSON
        // ends it, since _ResponseJsonToObject never returns null.
        yield return Wait.For(() => answer is not null || error is not null);

        // A status not listed here, or no answer at all, counts as Failure.
        var status = answer?.status switch
        {
            "ok" => PtgWebGLPurchaseResponseModel.PurchaseStatus.Success,
            "userCancelled" => PtgWebGLPurchaseResponseModel.PurchaseStatus.Cancelled,
            _ => PtgWebGLPurchaseResponseModel.PurchaseStatus.Failure,
        };
        // Set for failures too: once it is there, GrantedProducts goes by this product and the
        // CompleteVerify message instead of by IapEvents.
        result.PtgWebGLPurchaseResponseModel = new(answer?.payment_id ?? "", product.itemId, status);
        if (status is PtgWebGLPurchaseResponseModel.PurchaseStatus.Success)
            yield break;
        // Names the product, as this method is not given the payment id of the entry.
        yield return Call(new NotesShopCancelPost().Body(new() { ProductId = product.itemId, Quantity = 1 }));
        // Only onError leaves the answer null. That case goes to RvbExceptionManager and adds no
        // message to the result; below it, answer can be read freely.
        if (answer is null)
        {
            RvbExceptionManager.ThrowException(RvbExceptionCode.PaymentException, RvbExceptionMessage.PAYMENT_ERROR_MESSAGE,
                RvbExceptionManager.CreateDebugModel($"MakeRequestError: MakeRequestに失敗して決済処理が失敗しました。{error}"));
            yield break;
        }
        if (status is PtgWebGLPurchaseResponseModel.PurchaseStatus.Failure)
            Log.Warning($"The page has not sold {product.itemId}: {answer.message}");
        result.AddMessage(status is PtgWebGLPurchaseResponseModel.PurchaseStatus.Cancelled ? Messages.IapUserCanceled : Messages.IapFailure);
    }

    /// <summary>
    /// CompleteVerify is what makes GrantedProducts name the product, so it is added only when the
    /// server reports SuccessTransactionComplete. A missing answer and any other code both end in
    /// ApiVerifyError, and the payment is not cancelled here.
    /// </summary>
    private static IEnumerator _VerifyPurchase(string paymentId, PurchaseResponseModel result)
    {
        var call = new Answer<ZkVerify>(new PcPcwebPaymentZkVerifyPost().Body(new() { PaymentId = paymentId }), handlesErrors: true);
        yield return call;
        if (call.Contents is { } answer && ZkCommonModel.Of(answer) is { Next: ZkNextCode.SuccessTransactionComplete } verified)
        {
            result.Add(verified);
            result.AddMessage(Messages.CompleteVerify);
        }
        else
        {
            result.AddMessage(Messages.ApiVerifyError);
        }
    }

    /// <summary>The page expects texts only, numbers too.</summary>
    private static string _ConvertPaymentJsonString(RvbWebglEntryProductItemeModel product) => Encoding.UTF8.GetString(ApiJson.Write(new[]
    {
        new Dictionary<string, string>
        {
            ["itemId"] = product.itemId,
            ["description"] = product.description,
            ["imageUrl"] = product.imageUrl,
            ["quantity"] = $"{product.quantity}",
            ["unitPrice"] = $"{product.unitPrice}",
            ["itemName"] = product.itemName,
        },
    }));

    /// <summary>
    /// JSON that holds just null gives an empty answer, and malformed JSON one with a message for
    /// the log, so the caller always has an object to judge.
    /// </summary>
    private static RvbPtgWebglPaymentResponseModel _ResponseJsonToObject(string text)
    {
        try
        {
            return ApiJson.Read<RvbPtgWebglPaymentResponseModel>(Encoding.UTF8.GetBytes(text)) ?? new();
        }
        catch (JsonException)
        {
            return new() { message = "レスポンスJSONフォーマットエラー" };
        }
    }
}

/// <summary>A product as the page shows it.</summary>
public sealed record RvbWebglEntryProductItemeModel(string itemId, string itemName, int unitPrice, int quantity, string imageUrl, string description)
{
    /// <summary>
    /// The platform id serves the server's entry, the page and GrantedProducts alike, and the
    /// quantity is fixed at one.
    /// </summary>
    public static RvbWebglEntryProductItemeModel Of(ProductData product) =>
        new(product.PlatformId, product.Name, product.Price, 1, product.ImageUrl, product.Description);
}

/// <summary>How a payment on the page has ended.</summary>
/// <param name="PaymentIdPtg">The page's own number for it.</param>
public sealed record PtgWebGLPurchaseResponseModel(string PaymentIdPtg, string ProductId, PtgWebGLPurchaseResponseModel.PurchaseStatus Status)
{
    public enum PurchaseStatus { Success = 0, Failure = 1, Cancelled = 2 }
}
