/*
 * Sends the requests for level, skill, extra skill and limit, and brings each answer into the
 * content's state. _CreateApiAction hands them out as callbacks, and both skill requests end in
 * TakeOverRelease. The order is the same throughout: analytics first, then the remaining items in
 * _ApiData, then TakeOver for cards and header, and last onComplete, whose receiver can thus count
 * on refreshed data.
 */
using Clubroom.Client.Analytics;
using Kpi;

namespace Clubroom.Client.Screens.Cards;

// The four requests that make a card stronger, and what the content takes over from their answers.
public sealed partial class CardEnhanceContentController
{
    /// <summary>The analytics' name for steps beyond the limit that were paid for here.</summary>
    private const int PaidWithPieces = 2;

    private CardEnhanceApiActionData _CreateApiAction() => new()
    {
        ApiLevelEnhance = _ApiLevelEnhance,
        ApiSkillEnhance = _ApiSkillEnhance,
        ApiSkillExEnhance = _ApiSkillExEnhance,
        ApiOverLimitEnhance = _ApiOverLimit,
    };

    private void _ApiLevelEnhance(int cardId, Item[] items, int coins, Action<CardDetail> onComplete) =>
        _Api(new CardsEnhancemstCardIdLevelPost().Path(cardId).Body(new() { LevelItems = items }), (answer, _) =>
        {
            var card = answer.Card!;
            // Find still gives the card as it was, because TakeOver comes later. Going from level
            // 10 to 12 sends one event with 12, and gaining experience within level 10 sends none.
            if (Find(cardId).CurrentCardLevel < card.CurrentCardLevel)
                KpiEvents.Send("card_lv", () => new CardLv { card_id = cardId, card_lv = card.CurrentCardLevel });
            // Coins are reported as one more item, and entries with a count of 0 are dropped, so a
            // free step reports no coins.
            TellUsed(items.Append(Item.Create(1, (int)ItemType.VirtualCoin, coins)).Where(item => item.ItemNum > 0));
            _ApiData.LevelItems = answer.LevelItems;
            TakeOver(card, holdsToasts: true);
            onComplete(card);
        });

    private void _ApiSkillEnhance(int cardId, CardsEnhancemstCardIdSkillSchemaPost body, SkillTreeNotesDetail notes, Action<CardDetail> onComplete) =>
        _Api(new CardsEnhancemstCardIdSkillPost().Path(cardId).Body(body), (answer, _) => TakeOverRelease(
            answer, body, notes, onComplete,
            () => KpiEvents.Send("card_record", () => new CardRecord { card_id = cardId, record_progress = body.StepTo })));

    private void _ApiSkillExEnhance(int cardId, CardsEnhancemstCardIdSkillExSchemaPost body, SkillTreeNotesDetail notes, Action<CardDetail> onComplete) =>
        _Api(new CardsEnhancemstCardIdSkillExPost().Path(cardId).Body(body), (answer, _) => TakeOverRelease(
            answer, body, notes, onComplete,
            () => KpiEvents.Send("card_record_ex", () => new CardRecordEx { card_id = cardId, record_ex_progress = body.StepTo })));

    /// <summary>
    /// Everything here waits for the callback of UpdateVirtualMoneyNum, so the header is refreshed
    /// only after it. tellRelease is the one step in which the two skill requests differ.
    /// </summary>
    private void TakeOverRelease(
        CardSkillReleaseContents answer, CardSkillReleaseSchemaPost body, SkillTreeNotesDetail notes, Action<CardDetail> onComplete, Action tellRelease) =>
        VirtualMoneyInfo.UpdateVirtualMoneyNum(_ =>
        {
            tellRelease();
            // A release made with notes doesn't report the items of NeedItemList as used.
            if (!body.UseNotes)
                TellUsed(notes.NeedItemList);
            (_ApiData.SkillElementItems, _ApiData.SkillInstrumentItems, _ApiData.SkillCharacterItems) =
                (answer.SkillElementItems, answer.SkillInstrumentItems, answer.SkillCharacterItems);
            _ApiData.SkillSkipFlag = body.SkillSkipFlag;
            TakeOver(answer.Card!, holdsToasts: false);
            onComplete(answer.Card!);
        });

    private void _ApiOverLimit(int cardId, bool skips, Item[] usedItems, Action<CardDetail> onComplete) =>
        _Api(new CardsEnhancemstCardIdOverLimitPost().Path(cardId).Body(new() { OverLimitSkipFlag = skips }), (answer, _) =>
        {
            var card = answer.Card!;
            // Counts only items of the same type as the answer's OverLimitItem: 3 and 2 of that
            // type beside 4 of another give 5.
            KpiEvents.Send("card_overlimit", () => new CardOverlimit
            {
                card_id = cardId,
                overlimit_num = card.OverLimit,
                overlimit_resource = PaidWithPieces,
                consume_memorypiece = usedItems.Where(item => item.ItemType == answer.OverLimitItem!.ItemType).Sum(item => item.ItemNum),
            });
            TellUsed(usedItems);
            (_ApiData.OverLimitItem, _ApiData.OverLimitSkipFlag) = (answer.OverLimitItem, skips);
            TakeOver(card, holdsToasts: true);
            onComplete(card);
        });

    private static void TellUsed(IEnumerable<Item> items)
    {
        foreach (var item in items)
            KpiEvents.Send("item_update", () => new ItemUpdate(item, isConsume: true));
    }

    /// <param name="holdsToasts">They wait until the page has shown what has come of it.</param>
    private void TakeOver(CardDetail card, bool holdsToasts)
    {
        // Written in both cases, so a skill release also lifts a lock that an earlier level or
        // limit step has left.
        ToastViewModel.Lock = holdsToasts;
        _RefreshCards(card);
        _RefreshHeader();
    }
}
