/*
 * Lists a card's lines by type, then order; Gate decides for each whether the card has come far
 * enough and words the condition, leaving lines that hang on a record to RecordGate.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Card;

namespace Clubroom.Server.Players;

/// <summary>What a card's student says, as far as the card has come.</summary>
internal static class CardLines
{
    /// <summary>
    /// Conditions are filled in for cards not owned, too; only IsOpen asks for ownership.
    /// </summary>
    public static CardDetailSerif[] Of(OwnedCard card, bool isOwned) =>
        [.. MasterUtil.GetTable<MstSerifs>().Where(line => line.mstCardId == card.MstCardId).OrderBy(line => (line.type, line.order)).Select(line =>
        {
            var (isReached, condition) = Gate(card, line);
            return new CardDetailSerif
            {
                MstSerifId = line.id,
                SerifType = line.type,
                SerifOrder = line.order,
                IsOpen = isOwned && isReached,
                Condition = condition,
            };
        })];

    /// <summary>
    /// For OverLimit the order is the threshold itself: order 2 opens from card.OverLimit 2 on.
    /// </summary>
    private static (bool IsReached, string Condition) Gate(OwnedCard card, MstSerifs line) => (SerifType)line.type switch
    {
        SerifType.GetCard => (true, "このカードを手に入れる"),
        SerifType.OverLimit => (card.OverLimit >= line.order, $"上限解放を{line.order}回する"),
        _ => RecordGate(card, line.order),
    };

    /// <summary>
    /// Here order is the item id of a prize, whose skillStep is the threshold.
    /// </summary>
    private static (bool IsReached, string Condition) RecordGate(OwnedCard card, int order)
    {
        var mst = card.Mst;
        var prize = Array.Find(MasterUtil.GetTable<MstCardEnhanceSkillPrizes>(), prize =>
            (prize.recordType == mst.recordType || prize.recordType == mst.recordExType) && prize.itemType == (int)ItemType.GrowUpSerif && prize.itemId == order);
        // Without a prize the line stays closed and names no condition.
        if (prize is null)
            return (false, "");
        // Chooses the counter: an EX prize at skillStep 5 needs SkillStepEx 5, whatever SkillStep
        // is.
        var isEx = prize.recordType == mst.recordExType;
        return ((isEx ? card.SkillStepEx : card.SkillStep) >= prize.skillStep, $"{(isEx ? "EXレコード" : "レコード")}の{prize.skillStep}番目の音符を解放する");
    }
}
