using Clubroom.Protocol.Api;

namespace Clubroom.Server.Answers;

/// <summary>Turns away payments by older ways: nothing is sold or granted past the store's own books.</summary>
internal sealed class ClosedShopAnswers : AnswerFamily
{
    public ClosedShopAnswers() => Refuse(
        "このお店は閉まっています",
        new GachaPaymentCompletePost(),
        new ShopAddCardFramePost(),
        new ShopGetProductListGet(),
        new ShopPaymentCompletePost(),
        new ShopPaymentVirtualMoneyPost(),
        new ShopRecoverCostPost(),
        new ShopRegistBirthdayPost());
}
