/*
 * Passes the decoration shop's calls on to DecorationCounter, which shows the goods and sells them
 * by their product ids.
 */
using Clubroom.Protocol.Api;
using Clubroom.Server.Plays;

namespace Clubroom.Server.Answers;

/// <summary>The shop for what decorates a board, which takes medals.</summary>
internal sealed class DecorationShopAnswers : AnswerFamily
{
    public DecorationShopAnswers()
    {
        On(new MyboardShopGet(), call => DecorationCounter.Show(call.Player, call.Now));
        On(new MyboardShopPurchasePost(), (call, wish) =>
        {
            DecorationCounter.Sell(call.Player, wish.ProductIds, call.Now);
            // Read after the sale, so that the lists and MedalNum in the answer match what the
            // player now has.
            var shop = DecorationCounter.Show(call.Player, call.Now);
            return new() { Stickers = shop.Stickers, Interiors = shop.Interiors, Boards = shop.Boards, BoardFrames = shop.BoardFrames, MedalNum = shop.MedalNum };
        });
    }
}
