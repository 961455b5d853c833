using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Card;

namespace Clubroom.Protocol.Rules;

/// <summary>A note of a card's record, as the tables define it.</summary>
public sealed class SkillTreeSummaryNotes
{
    /// <summary>0 for the start note, which every card has.</summary>
    public int Step;

    public RecordIconType IconType;

    /// <summary>The line or space of the stave, from 1.</summary>
    public int Position;

    public int NeedCardLevel;

    /// <summary>What the note costs, coins included.</summary>
    public Item[] NeedItems = [];

    /// <summary>What it costs instead when it is taken alone.</summary>
    public int NeedNotesNum;

    /// <summary>None for the start note.</summary>
    public Item? Prizes;
}

/// <summary>The records of cards: notes that are taken one after another. A card's EX record opens when its first one is full.</summary>
public static class CardRecord
{
    /// <summary>The middle line of the stave.</summary>
    private const int START_NOTES_POSITION = 5;

    /// <summary>The notes by their steps, the start note first.</summary>
    public static SkillTreeSummaryNotes[] NotesOf(MstCards card, bool isExtra)
    {
        var type = isExtra ? card.recordExType : card.recordType;
        var hasEventKeys = Array.Exists(MasterUtil.GetTable<MstItemCardSkillEventCards>(), key => key.mstCardId == card.id);
        var levels = Array.FindAll(MasterUtil.GetTable<MstCardEnhanceSkillCardLevels>(), row => row.recordType == type);
        var costs = MasterUtil.GetTable<MstCardEnhanceSkillItems>().Where(row => row.recordType == type)
            .ToLookup(row => row.skillStep, row => Util.Item.ConvertItem(Item.Create(row.itemId, hasEventKeys ? row.eventCardItemType : row.itemType, row.itemNum), card));
        var prices = MasterUtil.GetTable<MstCardEnhanceSkillNotesItems>().Where(row => row.recordType == type).ToDictionary(row => row.skillStep, row => row.noteUse);
        var prizes = MasterUtil.GetTable<MstCardEnhanceSkillPrizes>().Where(row => row.recordType == type)
            .ToDictionary(row => row.skillStep, row => Util.Item.ConvertItem(Item.Create(row.itemId, row.itemType, row.itemNum), card));
        return
        [
            new() { IconType = RecordIconType.Start, Position = START_NOTES_POSITION },
            .. MasterUtil.GetTable<MstCardEnhanceSkillAssets>().Where(row => row.recordType == type).OrderBy(row => row.skillStep).Select(row => new SkillTreeSummaryNotes
            {
                Step = row.skillStep,
                IconType = (RecordIconType)row.iconType,
                Position = row.iconPosition,
                NeedCardLevel = levels.LastOrDefault(level => level.skillStep <= row.skillStep)?.cardLevel ?? 0,
                NeedItems = [.. costs[row.skillStep]],
                NeedNotesNum = prices[row.skillStep],
                Prizes = prizes[row.skillStep],
            }),
        ];
    }
}
