using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;

namespace Clubroom.Server.Answers;

/// <summary>Turns away payments by older ways: nothing is sold or granted past the store's own books.</summary>
internal sealed class ClosedShopAnswers : AnswerFamily
{
    public ClosedShopAnswers()
    {
        RequestParameterBase[] closed =
        [
            new GachaPaymentCompletePost(),
            new ShopAddCardFramePost(),
            new ShopGetProductListGet(),
            new ShopPaymentCompletePost(),
            new ShopPaymentVirtualMoneyPost(),
            new ShopRecoverCostPost(),
            new ShopRegistBirthdayPost(),
        ];
        foreach (var request in closed)
            Rules.Add(request.GetType(), (_, _) => throw new Refusal(RvbExceptionCode.ApiException, "このお店は閉まっています"));
    }
}
