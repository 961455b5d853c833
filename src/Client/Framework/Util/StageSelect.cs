using System.Collections.Frozen;
using static Define.Stage;

namespace Util;

using Drop = Clubroom.Protocol.Api.Item;

/// <summary>What the screens about stages have in common.</summary>
public static class StageSelect
{
    /// <summary>Drops that are named once for the stage and then listed for each of its students.</summary>
    private static readonly FrozenDictionary<DropInfoBit, string> DropLabels = new Dictionary<DropInfoBit, string>
    {
        [DropInfoBit.SkillCharacter] = "レコードキー",
        [DropInfoBit.CharaFamiliarity] = "ご褒美アイテム",
        [DropInfoBit.SkillCharacter | DropInfoBit.CharaFamiliarity] = "レコードキー&ご褒美アイテム",
        [DropInfoBit.SkillInstruments] = "楽器ストーン",
        [DropInfoBit.SkillCharacter | DropInfoBit.SkillInstruments] = "レコードキー&楽器ストーン",
        [DropInfoBit.SkillInstruments | DropInfoBit.CharaFamiliarity] = "楽器ストーン&ご褒美アイテム",
        [DropInfoBit.SkillCharacter | DropInfoBit.SkillInstruments | DropInfoBit.CharaFamiliarity] = "レコードキー&楽器ストーン&ご褒美アイテム",
    }.ToFrozenDictionary();

    public enum StageDetailState
    {
        Practice = 0,
        Concert = 1,
    }

    /// <summary>0 for the main story.</summary>
    public static int EventTypeOf(int eventId) => MasterUtil.Find<MstEvents>(eventId)?.eventType ?? 0;

    /// <summary>Whether the answer announces a stage as new.</summary>
    public static bool IsReleased(StageSelecteventTypemstChapterIdContents answer, StageType type, int id) =>
        Array.Exists(answer.ReleaseStageList, stages => stages.StageType == (int)type && stages.StageIdList.Contains(id));

    /// <summary>How many plays are left; red when there are none.</summary>
    public static string CountText(int count) => count > 0 ? $"{count}" : String.GetColorText($"{count}", "#D93A32");

    /// <summary>How many tickets of an attribute the player has for an event's concerts.</summary>
    public static int TicketsOf(TicketEventData? tickets, int element) =>
        tickets?.BaseConcertTicketItems.FirstOrDefault(item => MasterUtil.Find<MstItemEventConcertExecTickets>(item.ItemId)?.element == element)?.ItemNum ?? 0;

    /// <summary>Where a player's motivation stands between two levels.</summary>
    public static PlayerMotivationLevelsData GetPlayerMotivationLevelsInfo(int currentMotivationExp)
    {
        var levels = MasterUtil.GetTable<MstTicketEventMotivationLevels>();
        var next = Array.FindIndex(levels, level => currentMotivationExp < level.needTotalExp);
        if (next < 0)
            return new(levels[^2], levels[^1], levels[^1].level, IsMaxLevel: true);
        var current = levels[int.Max(0, next - 1)];
        return new(current, levels[next], current.level, IsMaxLevel: false);
    }

    /// <summary>Lists in place of the drops that depend on a student what each of these students would bring, and names those kinds.</summary>
    public static StageDropData StageDetailDrops(StageDetailState state, List<Drop> dropItems, int[] characterIds)
    {
        var kinds = Take(dropItems, ItemType.SkillCharacter, DropInfoBit.SkillCharacter)
            | Take(dropItems, ItemType.CharaFamiliarity, DropInfoBit.CharaFamiliarity)
            | Take(dropItems, ItemType.SkillInstrument, DropInfoBit.SkillInstruments);
        var gifts = dropItems.Where(item => item.ItemType == (int)ItemType.CharaFamiliarity).ToArray();
        dropItems.RemoveAll(gifts.Contains);
        dropItems.AddRange(characterIds.SelectMany(id => Of(id, kinds)).Concat(gifts).OrderByDescending(item => item.ItemType).ThenBy(item => item.ItemId));

        var place = state is StageDetailState.Practice ? "練習" : "コンサート";
        return new(
            ViewStateUtil.IsVisible(kinds is not DropInfoBit.None),
            DropLabels.TryGetValue(kinds, out var label)
                ? LocalizeUtil.GetUILocalizeText($"[@#練習/コンサート 準備PU_ステージ詳細PU_{place}ドロップ説明-{label}]")
                : "",
            dropItems);
    }

    /// <summary>A gift counts as one for everybody only without an id of its own.</summary>
    private static DropInfoBit Take(List<Drop> items, ItemType type, DropInfoBit kind) =>
        items.RemoveAll(item => item.ItemType == (int)type && (type is not ItemType.CharaFamiliarity || item.ItemId == 0)) > 0 ? kind : DropInfoBit.None;

    private static IEnumerable<Drop> Of(int characterId, DropInfoBit kinds)
    {
        if (kinds.HasFlag(DropInfoBit.SkillCharacter))
            yield return Drop.Create(characterId, (int)ItemType.SkillCharacter, 0);
        if (kinds.HasFlag(DropInfoBit.SkillInstruments))
            yield return Drop.Create(MasterUtil.Get<MstCharacters>(characterId).instrumentId, (int)ItemType.SkillInstrument, 0);
        if (kinds.HasFlag(DropInfoBit.CharaFamiliarity) && Array.Find(MasterUtil.GetTable<MstItemBonds>(), gift => gift.mstCharacterId == characterId) is { } liked)
            yield return Drop.Create(liked.id, (int)ItemType.CharaFamiliarity, 0);
    }

    /// <summary>The levels between which a motivation stands; at the highest one, the last two.</summary>
    public sealed record PlayerMotivationLevelsData(MstTicketEventMotivationLevels CurrentMstMotivationLevel, MstTicketEventMotivationLevels NextMstMotivationLevel, int CurrentLevel, bool IsMaxLevel);

    /// <summary>What a stage's details list, with a line about the drops that depend on who plays.</summary>
    public sealed record StageDropData(ViewState State, string Label, List<Drop> Drops);
}
