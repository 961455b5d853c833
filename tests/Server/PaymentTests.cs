/*
 * Follows a purchase from the shop to the player's notes. Enter opens a payment, Buy records at
 * the store what was paid, and Prove sends the receipt for which the server grants the product;
 * Look shows the balance and a payment that is still open. The store is played by _books, where a
 * test decides what was bought, by whom, and whether the store can be reached. Moving Now brings
 * the end of sales, of monthly limits, of passes and of paid notes.
 */
using System.Text;
using Clubroom.Protocol.Api;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Tests;

/// <summary>What was paid for arrives, once, whatever was cut off on the way.</summary>
public sealed class PaymentTests : GameTests
{
    private const string Small = "clubroom.notes.300", Large = "clubroom.notes.6200", Welcome = "clubroom.set.welcome", Pass = "clubroom.pass.30";
    /// <summary>
    /// These are the values of Next. Verify asks for a receipt after an entry, Pay marks an open
    /// payment in the recovery, and Foreign means that another player paid. SeenBefore covers a
    /// used receipt and also one that the books do not hold.
    /// </summary>
    private const int Foreign = 1, Pay = 2, Nothing = 4, Verify = 5, Granted = 6, NotForSale = 7, SeenBefore = 8;

    private readonly Books _books = new();
    private TestClient _client = null!;

    /// <summary>
    /// A birth year of 0 leaves the birthday untold. The books are set before the player comes, so
    /// that they are in place from the first request.
    /// </summary>
    private async Task Come(int birthYear = 1990)
    {
        _store = _books;
        _client = await Come(PlayerSeed.Poor);
        if (birthYear > 0)
            await _client.Call(new NotesShopBirthdayPost().Body(new() { BirthYear = birthYear, BirthMonth = 4, BirthDay = 1 }));
    }

    private Task<ZkEntry> Enter(string product) => _client.Call(new SpNativePaymentZkEntryPost().Body(new() { ProductId = product, Quantity = 1 }));

    /// <summary>
    /// An entry with a receipt is judged by the purchase behind it: it can be Foreign or
    /// SeenBefore, and it is let in even after the product has left the shop.
    /// </summary>
    private Task<ZkEntry> Enter(PaidPurchase paid) => _client.Call(new SpNativePaymentZkEntryPost().Body(new() { ProductId = paid.Product, Quantity = 1, Receipt = ReceiptOf(paid) }));

    private Task<ZkVerify> Prove(string payment, PaidPurchase paid) =>
        _client.Call(new SpNativePaymentZkVerifyPost().Body(new() { PaymentId = payment, ProductId = paid.Product, Receipt = ReceiptOf(paid) }));

    private Task<ZkCommon> Look() => _client.Call(new ZkCommonGet());

    /// <summary>
    /// Pays at the store without telling the server. Each purchase gets a transaction of its own,
    /// and the buyer is the stored player unless a test names another.
    /// </summary>
    private PaidPurchase Buy(string product, int? buyer = null)
    {
        var paid = new PaidPurchase(Guid.NewGuid().ToString("N"), product, 1, buyer ?? Stored().Id, "", Now);
        _books.Purchases.Add(paid);
        return paid;
    }

    /// <summary>
    /// The receipt carries only the transaction, so who paid can be learnt only from the books.
    /// </summary>
    private static string ReceiptOf(PaidPurchase paid) => Encoding.UTF8.GetString(ApiJson.Write(new StoreReceipt { transactionId = paid.Transaction }));

    [Fact]
    public async Task A_purchase_is_granted_once_however_often_it_is_proved()
    {
        await Come();
        var payment = await Enter(Small);
        Assert.Equal((Verify, Pay, payment.PaymentId), (payment.Next, (await Look()).Recovery!.Next, (await Look()).Recovery!.PaymentId));

        var paid = Buy(Small);
        Assert.Equal(Granted, (await Prove(payment.PaymentId, paid)).Recovery!.Next);
        // Proving the same payment again is answered with Granted, even after a new login, so a
        // client that missed the answer can repeat it. The same receipt in a new entry or under
        // another payment is SeenBefore. The balance below stays at 280, where a second grant
        // would make it 560.
        Assert.Equal(Granted, (await Prove(payment.PaymentId, paid)).Recovery!.Next);
        _client = await ComeAgain();
        Assert.Equal(Granted, (await Prove(payment.PaymentId, paid)).Recovery!.Next);
        Assert.Equal(SeenBefore, (await Enter(paid)).Next);
        Assert.Equal(SeenBefore, (await Prove("another", paid)).Recovery!.Next);

        var look = await Look();
        Assert.Equal(("280", "80", Nothing), (look.PaidVirtualMoneyNum, look.FreeVirtualMoneyNum, look.Recovery!.Next));
        Assert.Single((await _client.Call(new NotesShopHistoryGet())).PurchaseHistoryList);
    }

    [Fact]
    public async Task A_receipt_counts_after_the_payment_was_cancelled_and_the_sale_has_ended()
    {
        await Come();
        var payment = await Enter(Welcome);
        var paid = Buy(Welcome);
        await _client.Call(new NotesShopCancelPost().Body(new() { ProductId = Welcome, Quantity = 1 }));
        Assert.Equal(Nothing, (await Look()).Recovery!.Next);

        Now = Now.AddDays(40);
        Assert.Equal(NotForSale, (await Enter(Welcome)).Next);
        var reopened = await Enter(paid);
        Assert.Equal(Verify, reopened.Next);
        // The proof names the cancelled payment, not the reopened one, and still leaves nothing
        // open.
        Assert.Equal(Granted, (await Prove(payment.PaymentId, paid)).Recovery!.Next);
        Assert.Equal(Nothing, (await Look()).Recovery!.Next);
        Assert.Equal((280, 3, 1), (Stored().PaidNotes, Stored().Count(ItemType.StaminaRecovery, 2), Stored().Count(ItemType.GachaTicket, 1)));
    }

    [Fact]
    public async Task Only_the_books_of_the_store_are_believed()
    {
        await Come();
        var payment = await Enter(Small);
        Assert.Equal(Foreign, (await Enter(Buy(Small, buyer: 7))).Next);
        Assert.Equal(Foreign, (await Prove(payment.PaymentId, Buy(Small, buyer: 7))).Recovery!.Next);
        // This purchase is not added to the books, so naming a product and a transaction is not
        // enough.
        Assert.Equal(SeenBefore, (await Prove(payment.PaymentId, new("invented", Large, 1, Stored().Id, "", Now))).Recovery!.Next);

        var paid = Buy(Small);
        _books.IsLost = true;
        // While the store cannot be reached, the server refuses instead of giving a verdict. The
        // receipt is not used up, and the same proof is Granted once the books are back.
        await Assert.ThrowsAsync<RefusedException>(() => Prove(payment.PaymentId, paid));
        await Assert.ThrowsAsync<RefusedException>(() => Enter(paid));
        Assert.Equal(0, Stored().PaidNotes);
        // The home asks for balance and open payments: it must not be shut by the store's trouble.
        Assert.Equal(("0", Pay), ((await Look()).PaidVirtualMoneyNum, (await Look()).Recovery!.Next));
        _books.IsLost = false;
        Assert.Equal(Granted, (await Prove(payment.PaymentId, paid)).Recovery!.Next);
    }

    [Fact]
    public async Task What_the_store_has_closed_and_an_older_file_does_not_know_arrives_with_the_next_look()
    {
        await Come();
        var paid = Buy(Small);
        // No payment was opened for this purchase. The next Look finds it in the books, grants it
        // and reports it in Message once.
        _books.Confirm(paid.Transaction);
        Assert.Equal(1, Assert.Single((await Look()).Recovery!.Message));
        Assert.Empty((await Look()).Recovery!.Message);
        Assert.Equal(280, Stored().PaidNotes);
    }

    [Fact]
    public async Task What_was_paid_for_reaches_the_one_who_paid_though_somebody_else_plays_on_the_device()
    {
        const string password = "Trumpet-4";
        await Come();
        var buyer = (await _client.Call(new InheritUpdatePasswordPost().Body(new() { password = password, confirm_password = password }))).user_inherit!.user_id;
        var payment = await Enter(Small);
        // Bought before somebody else logs in, because Buy takes the buyer from the stored player.
        var paid = Buy(Small);

        _client = await TestClient.LogIn(_server!, "somebody else");
        Assert.Equal(Foreign, (await Enter(paid)).Next);
        Assert.Equal(Foreign, (await Prove(payment.PaymentId, paid)).Recovery!.Next);
        Assert.Equal("0", (await Look()).PaidVirtualMoneyNum);

        var taken = await _client.Call(new InheritExecutePost().Body(new() { inherit_id = $"{buyer}", password = password }));
        // The new uuid belongs to the buyer's account, so the receipt that was Foreign a moment
        // ago can now be granted.
        _client = await TestClient.LogIn(_server!, taken.registered_uuid);
        Assert.Equal(Granted, (await Prove((await Enter(paid)).PaymentId, paid)).Recovery!.Next);
        Assert.Equal(SeenBefore, (await Enter(paid)).Next);
        Assert.Equal("280", (await Look()).PaidVirtualMoneyNum);
    }

    /// <summary>
    /// Without a birthday nothing is sold. A birth year of 2012 shuts out Large while 2009 does
    /// not, and an unknown product gets the same answer as a forbidden one.
    /// </summary>
    [Theory]
    [InlineData(0, Small, NotForSale)]
    [InlineData(1990, Large, Verify)]
    [InlineData(2012, Large, NotForSale)]
    [InlineData(2009, Large, Verify)]
    [InlineData(1990, "something else", NotForSale)]
    public async Task Who_buys_decides_what_is_for_sale(int birthYear, string product, int next)
    {
        await Come(birthYear);
        Assert.Equal(next, (await Enter(product)).Next);
    }

    [Fact]
    public async Task The_young_have_a_limit_for_each_month()
    {
        await Come(birthYear: 2012);
        for (var bought = 0; bought < 8; bought++)
            await Prove((await Enter(Small)).PaymentId, Buy(Small));

        async Task<int> State(string product) => (await _client.Call(new NotesShopListGet())).ProductList.Single(row => row.PlatformId == product).PurchaseState;
        Assert.Equal((int)Define.NotesShop.PurchaseState.LimitPrice, await State(Small));
        // The states differ because Small was for sale until eight purchases used up the month,
        // while Large is closed to this buyer from the start.
        Assert.Equal((int)Define.NotesShop.PurchaseState.UpperLimitPrice, await State(Large));
        Assert.Equal(NotForSale, (await Enter(Small)).Next);
        // April ends at five in the morning.
        Now = new(2026, 5, 1, 4, 59, 0, TimeSpan.FromHours(9));
        Assert.Equal((int)Define.NotesShop.PurchaseState.LimitPrice, await State(Small));
        Now = Now.AddMinutes(1);
        Assert.Equal((int)Define.NotesShop.PurchaseState.CanPurchase, await State(Small));
    }

    [Fact]
    public async Task A_pass_brings_notes_for_thirty_days_missed_ones_too()
    {
        await Come();
        await Prove((await Enter(Pass)).PaymentId, Buy(Pass));
        Assert.Equal(NotForSale, (await Enter(Pass)).Next);
        // Taken after the grant, so that presents from the purchase itself are left out. The
        // description keeps other presents out of the sum.
        var before = Stored().Box.Presents.Count;
        int Sent() => Stored().Box.Presents.Skip(before).Where(present => present.Description.StartsWith("部室フリーパス")).Sum(present => present.Item.ItemNum);

        // The days add up to 0, 1, 1, 5 and 28, at 20 notes a day: 5 x 20 = 100 and 28 x 20 = 560.
        // A second log-in on one day adds nothing, and the next log-in makes up for missed days.
        foreach (var (days, sent) in ((int, int)[])[(0, 0), (1, 20), (0, 20), (4, 100), (23, 560)])
        {
            Now = Now.AddDays(days);
            await _client.Call(new LoginBonusCheckPost());
            Assert.Equal(sent, Sent());
        }
        // Two days are left: another pass adds its own.
        await Prove((await Enter(Pass)).PaymentId, Buy(Pass));
        // A hundred days run past the end of both passes, so the sum stops at 60 x 20 = 1200.
        Now = Now.AddDays(100);
        await _client.Call(new LoginBonusCheckPost());
        Assert.Equal(1200, Sent());
    }

    [Fact]
    public async Task Paid_notes_end_after_half_a_year_and_the_home_tells_once_of_each_step()
    {
        _client = await Come(PlayerSeed.Poor, player =>
        {
            player.FreeNotes = 10;
            player.NotePurchases = [new() { Bought = 100, Left = 100, BoughtAt = ClubTime.At(Now) }, new() { Bought = 60, Left = 60, BoughtAt = ClubTime.At(Now.AddDays(-5)) }];
        });
        async Task<string> Home()
        {
            var home = (await _client.Call(new MypageGet())).MypageDatas!;
            // Bars divide the notes with up to thirty days left, those with up to ten, and those
            // that have expired, so "||" means no news.
            return string.Join('|', new[] { home.ThirtiethPaidNotesHistoryList, home.TenthPaidNotesHistoryList, home.ExpireNoteHistory }.Select(list => string.Join(',', list.Select(notes => notes.RemainingNotesNum))));
        }

        Assert.Equal("||", await Home());
        // The draw takes 40 from the older purchase, which falls from 60 to 20, and leaves the 100
        // alone.
        await _client.Call(new GachaExecPost().Body(new() { ButtonId = 12 }));
        // The older purchase is now 151 days old and in its last thirty days, while the newer one
        // at 146 is not. Twenty days later they are 171 and 166 days old, so each has moved on by
        // one step.
        Now = Now.AddDays(146);
        Assert.Equal("20||", await Home());
        Assert.Equal("||", await Home());
        Now = Now.AddDays(20);
        Assert.Equal("100|20|", await Home());
        Assert.True((await _client.Call(new NotesShopListGet())).HeaderData!.UserStatus!.ShowPossessionStatusBadge);

        Now = Now.AddDays(20);
        // This draw must come before the home is asked. Until the home has told of the expired
        // notes the refusal names the expiry, and afterwards the same draw is a plain shortfall.
        var refusal = await Assert.ThrowsAsync<RefusedException>(() => _client.Call(new GachaExecPost().Body(new() { ButtonId = 12 })));
        Assert.Equal(RvbExceptionCode.PAID_STONE_EXPIRED_CODE, refusal.Error.code);
        Assert.Equal("||20,100", await Home());
        refusal = await Assert.ThrowsAsync<RefusedException>(() => _client.Call(new GachaExecPost().Body(new() { ButtonId = 12 })));
        Assert.Equal(RvbExceptionCode.STONE_SHORTFALL_CODE, refusal.Error.code);
        // A clock that was wrong costs nothing.
        Now = Now.AddDays(-40);
        // Back at day 146 the 20 and the 100 count again, so expiry is judged by the date and does
        // not wipe the amounts.
        Assert.Equal("120", (await _client.Call(new ZkCommonGet())).PaidVirtualMoneyNum);
    }
}
