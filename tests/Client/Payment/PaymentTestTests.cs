/*
 * Pins down the text that LogUtility.GetField makes of objects, lists, null and plain values, and
 * the way PaymentTestController.CountYears counts ages around a leap day.
 */
using Clubroom.Client.Payment;
using Clubroom.Client.Screens.Debug;

namespace Clubroom.Client.Tests.Payment;

/// <summary>What the payment test writes down can be read and trusted.</summary>
public sealed class PaymentTestTests
{
    [Fact]
    public void Records_are_written_out_with_all_that_they_hold()
    {
        var payments = new PaymentInfoLocalFileModel { PaymentInfoList = [new() { PaymentId = "7", ProductId = "notes" }] };
        Assert.Equal("(PaymentInfoLocalFileModel)\nPaymentInfoList = (List)\n    0: (PaymentInfoLocalModel)\n    PaymentId = 7\n    ProductId = notes", LogUtility.GetField(payments));
        Assert.Equal("(IAPProduct)\ntype = Consumable\nid = notes", LogUtility.GetField(new IAPProduct(IAPProduct.Type.Consumable, "notes")));
        Assert.Equal(("null", "3"), (LogUtility.GetField(null), LogUtility.GetField(3)));
    }

    /// <summary>
    /// Who was born on 29 February 2004 is still 19 on 28 February 2024 and turns 20 the day after.
    /// A day before the birth gives 0 and not -1.
    /// </summary>
    [Theory]
    [InlineData("2004-02-29", "2024-02-28", 19)]
    [InlineData("2004-02-29", "2024-02-29", 20)]
    [InlineData("2004-02-29", "2023-03-01", 19)]
    [InlineData("2025-01-01", "2024-01-01", 0)]
    public void Years_are_counted_as_the_calendar_has_them(string birthday, string day, int years) =>
        Assert.Equal(years, PaymentTestController.CountYears(DateTime.Parse(birthday), DateTime.Parse(day)));
}
