/*
 * Adds up the costs and prizes of a set of record notes so that they can be shown as one offer.
 * MergeNotes is the way in: it merges the needed items, then passes each prize to Add, which sorts
 * it by item type into parameter sums, the skill prize or one of two lists. The sums are read
 * through number properties that give 0 where no prize came.
 */
using Clubroom.Protocol.Rules;

namespace Clubroom.Client.Screens.Cards;

/// <summary>What the notes that are released together cost and bring.</summary>
public sealed class SkillTreeNotesDetail
{
    public const int ATTRIBUTE_NUM = 3;

    /// <summary>
    /// The index is the prize's ItemId minus 1: 0 is rhythm, 1 melody, 2 harmony. A slot stays null
    /// until the first prize of its attribute arrives.
    /// </summary>
    private readonly Item?[] _CardParameterPrize = new Item?[ATTRIBUTE_NUM], _CharacterParameterPrize = new Item?[ATTRIBUTE_NUM];

    public Item? SkillUpPrize { get; private set; }

    /// <summary>Lines of the student, one for each such note.</summary>
    public List<Item> SerifPrize { get; } = [];

    /// <summary>All other prizes, one for each such note.</summary>
    public List<Item> ItemPrize { get; } = [];

    public List<Item> NeedItemList { get; private set; } = [];

    /// <summary>The price in notes, for which only a single note can be had; else 0.</summary>
    public int NeedNotes { get; private set; }

    public int AddCardParameterRhythmNum => _CardParameterPrize[0]?.ItemNum ?? 0;
    public int AddCardParametermMelodyNum => _CardParameterPrize[1]?.ItemNum ?? 0;
    public int AddCardParameterHarmonyNum => _CardParameterPrize[2]?.ItemNum ?? 0;
    public int AddCharaParameterRhythmNum => _CharacterParameterPrize[0]?.ItemNum ?? 0;
    public int AddCharaParametermMelodyNum => _CharacterParameterPrize[1]?.ItemNum ?? 0;
    public int AddCharaParameterHarmonyNum => _CharacterParameterPrize[2]?.ItemNum ?? 0;

    public static SkillTreeNotesDetail MergeNotes(SkillTreeSummaryNotes[] summaryNotes)
    {
        var detail = new SkillTreeNotesDetail
        {
            NeedItemList = Util.Item.MergeItemList(summaryNotes.SelectMany(note => note.NeedItems)),
            NeedNotes = summaryNotes.Length == 1 ? summaryNotes[0].NeedNotesNum : 0,
        };
        // OfType drops the notes without a prize, since null is not an Item.
        foreach (var prize in summaryNotes.Select(note => note.Prizes).OfType<Item>())
            detail.Add(prize);
        return detail;
    }

    private void Add(Item prize)
    {
        switch ((ItemType)prize.ItemType)
        {
            case ItemType.CharacterParameter:
                // ItemId must lie from 1 to ATTRIBUTE_NUM; another value throws
                // IndexOutOfRangeException.
                AddTo(ref _CharacterParameterPrize[prize.ItemId - 1], prize);
                break;
            case ItemType.CardParameter:
                AddTo(ref _CardParameterPrize[prize.ItemId - 1], prize);
                break;
            case ItemType.SkillLevel:
                // The sum goes into a new Item, so the note's own prize keeps its number: two
                // prizes of 1 give 2 here.
                SkillUpPrize = Item.Create(prize.ItemId, prize.ItemType, (SkillUpPrize?.ItemNum ?? 0) + prize.ItemNum);
                break;
            case ItemType.GrowUpSerif:
                SerifPrize.Add(prize);
                break;
            default:
                ItemPrize.Add(prize);
                break;
        }
    }

    private static void AddTo(ref Item? sum, Item prize) =>
        sum = Item.Create(prize.ItemId, prize.ItemType, (sum?.ItemNum ?? 0) + prize.ItemNum);
}
