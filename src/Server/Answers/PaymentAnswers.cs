using System.Text;
using System.Text.Json;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>
/// Opens payments and hands out what was paid for. It believes nobody but the books of the store, and hands out each of
/// their transactions once.
/// </summary>
internal sealed class PaymentAnswers : AnswerFamily
{
    /// <summary>Tells the home that something has arrived late.</summary>
    private const int LateArrival = 1;

    public PaymentAnswers()
    {
        On(new ZkCommonGet(), Common);
        On(new SpNativePaymentZkEntryPost(), (call, wanted) => wanted.Receipt.Length > 0 ? Reopen(call, wanted) : Open(call, wanted.ProductId, wanted.Quantity));
        On(new SpNativePaymentZkVerifyPost(), (call, paid) => Verify(call, paid.PaymentId, FindPurchase(call, paid.Receipt)));
        On(new SpNativePaymentZkDeletePost(), _ => { });
        On(new SpNativePaymentZkDeleteReceiptPost(), _ => { });
        On(new NotesShopCancelPost(), (call, left) =>
        {
            if (call.Player.Purchases.Open is { } open && (open.Id == left.PaymentId || open.Product == left.ProductId))
                call.Player.Purchases.Open = null;
        });
        On(new PcPcwebPaymentZkEntryPost(), (call, wanted) => Open(call, wanted.ProductId, wanted.Quantity));
        On(new PcPcwebPaymentZkVerifyPost(), VerifyPage);
    }

    /// <summary>What a payment's next step is.</summary>
    private enum Next
    {
        Foreign = 1,
        Pay = 2,
        Nothing = 4,
        Verify = 5,
        Granted = 6,
        NotForSale = 7,
        SeenBefore = 8,
    }

    private static ZkCommon Common(Call call)
    {
        var news = TakeNews(call.Desk);
        var open = call.Player.Purchases.Open;
        return new()
        {
            PaidVirtualMoneyNum = $"{call.Player.PaidNotes}",
            FreeVirtualMoneyNum = $"{call.Player.FreeNotes}",
            Recovery = new() { Next = (int)(open is null ? Next.Nothing : Next.Pay), PaymentId = open?.Id ?? "", Message = GrantLost(call) ? [.. news, LateArrival] : news },
        };
    }

    /// <summary>
    /// Hands out what the store has closed but the player's file doesn't know: an older copy of the file was read after damage.
    /// Where the store's own books can't be read, that waits for another look.
    /// </summary>
    private static bool GrantLost(Call call)
    {
        var granted = call.Player.Purchases.Granted.Select(purchase => purchase.Transaction).ToHashSet();
        var lost = PurchasesOf(call, LookUp(call) ?? []).Where(purchase => purchase.IsConfirmed && !granted.Contains(purchase.Transaction)).ToArray();
        foreach (var purchase in lost)
            Grant(call, purchase, "");
        return lost.Length > 0;
    }

    private static ZkEntry Open(Call call, string product, int quantity) =>
        quantity == 1 && call.Player.Purchases.BirthDate != default && NotesCounter.Find(product) is { } row && NotesCounter.IsForSale(call.Player, row, call.Now)
            ? Open(call, product)
            : new() { Next = (int)Next.NotForSale };

    private static ZkEntry Open(Call call, string product)
    {
        call.Player.Purchases.Open = new() { Id = Guid.NewGuid().ToString("N"), Product = product };
        return new() { PaymentId = call.Player.Purchases.Open.Id, Next = (int)Next.Verify };
    }

    /// <summary>Opens a payment for what is paid for already, whether or not it is still for sale.</summary>
    private static ZkEntry Reopen(Call call, SpNativePaymentZkEntrySchemaPost paid) => FindPurchase(call, paid.Receipt) switch
    {
        { } purchase when purchase.Buyer != call.Player.Id => new() { Next = (int)Next.Foreign },
        { } purchase when !IsGranted(call.Player, purchase) => Open(call, purchase.Product),
        _ => new() { Next = (int)Next.SeenBefore },
    };

    private static ZkVerify Verify(Call call, string payment, PaidPurchase? purchase)
    {
        if (purchase is null)
            return Answer(call, Next.SeenBefore);
        if (purchase.Buyer != call.Player.Id)
            return Answer(call, Next.Foreign);
        if (call.Player.Purchases.Granted.Find(granted => granted.Transaction == purchase.Transaction) is { } known)
            return Answer(call, known.Payment == payment ? Next.Granted : Next.SeenBefore);

        Grant(call, purchase, payment);
        if (call.Player.Purchases.Open is { } open && (open.Id == payment || open.Product == purchase.Product))
            call.Player.Purchases.Open = null;
        return Answer(call, Next.Granted);
    }

    /// <summary>The publisher's page gives no receipt: what is paid for and not closed is what it has sold.</summary>
    private static ZkVerify VerifyPage(Call call, PcPcwebPaymentZkVerifySchemaPost paid)
    {
        if (paid.PaymentId != "" && call.Player.Purchases.Granted.Exists(granted => granted.Payment == paid.PaymentId))
            return Answer(call, Next.Granted);
        var product = call.Player.Purchases.Open is { } open && open.Id == paid.PaymentId ? open.Product : null;
        var purchase = PurchasesOf(call, Read(call)).FirstOrDefault(purchase => purchase.Product == product && !purchase.IsConfirmed);
        var answer = Verify(call, paid.PaymentId, purchase);
        if (purchase is not null)
            call.Desk.Store.Confirm(purchase.Transaction);
        return answer;
    }

    private static ZkVerify Answer(Call call, Next next) => new()
    {
        PaidVirtualMoneyNum = $"{call.Player.PaidNotes}",
        FreeVirtualMoneyNum = $"{call.Player.FreeNotes}",
        Recovery = new() { Next = (int)next },
    };

    private static void Grant(Call call, PaidPurchase purchase, string payment) =>
        NotesCounter.Grant(call.Player, MasterUtil.GetFirst<MstPaymentProducts>(product => product.productId == purchase.Product), purchase.Transaction, payment, call.Now);

    private static bool IsGranted(Player player, PaidPurchase purchase) => player.Purchases.Granted.Exists(granted => granted.Transaction == purchase.Transaction);

    private static IEnumerable<PaidPurchase> PurchasesOf(Call call, IEnumerable<PaidPurchase> books) => books.Where(purchase => purchase.Buyer == call.Player.Id);

    /// <summary>What a receipt was given for; of all that it says, only the store's own number counts.</summary>
    private static PaidPurchase? FindPurchase(Call call, string receipt)
    {
        if (receipt.Length == 0)
            return null;
        try
        {
            var transaction = ApiJson.Read<StoreReceipt>(Encoding.UTF8.GetBytes(receipt))?.transactionId;
            return Read(call).FirstOrDefault(purchase => purchase.Transaction == transaction);
        }
        catch (JsonException)
        {
            throw new Refusal(RvbExceptionCode.ApiException, "このレシートは読みとれません");
        }
    }

    /// <summary>Without the books nobody can say what was paid for: the call has to come again.</summary>
    private static IReadOnlyList<PaidPurchase> Read(Call call) =>
        LookUp(call) ?? throw new Refusal(RvbExceptionCode.ApiException, "お店の記録を読みとれません");

    /// <summary>The books of the store; nothing if they can't be read.</summary>
    private static IReadOnlyList<PaidPurchase>? LookUp(Call call)
    {
        try
        {
            return call.Desk.Store.Read();
        }
        catch (Exception e) when (e is LostFileException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The books of the store can't be read: {e.Message}");
            return null;
        }
    }

    private static int[] TakeNews(CallDesk desk)
    {
        var news = desk.Conditions.LateNews;
        desk.Conditions.LateNews = [];
        return news;
    }
}
