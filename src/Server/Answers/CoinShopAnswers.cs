/*
 * Passes the coin shop's calls on to CoinCounter, which shows the shop, sells from a tab and
 * refills a tab; no rules or state are kept here.
 */
using Clubroom.Protocol.Api;
using Clubroom.Server.Plays;

namespace Clubroom.Server.Answers;

/// <summary>The school's shop, which takes coins.</summary>
internal sealed class CoinShopAnswers : AnswerFamily
{
    public CoinShopAnswers()
    {
        On(new VirtualCoinShopGet(), call => new() { CoinShopContent = CoinCounter.Show(call.Player, call.Now) });
        On(new VirtualCoinShopBuyPost(), (call, wish) => CoinCounter.Sell(call.Player, wish.TabId, wish.BuyItems, call.Now));
        On(new VirtualCoinShopResetPost(), (call, wish) => new() { CoinShopContent = CoinCounter.Refill(call.Player, wish.ResetTabId, call.Now) });
    }
}
