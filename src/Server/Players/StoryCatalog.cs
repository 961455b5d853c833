using Clubroom.Protocol.Masters;
using Clubroom.Server.Events;
using MasterModel;
using static Define.Story;

namespace Clubroom.Server.Players;

/// <summary>A story of any kind, in one form.</summary>
/// <param name="TargetId">The chapter, student, card or event to which it belongs.</param>
/// <param name="Condition">What a player has to do for it.</param>
/// <param name="IsDue">Whether a player has done so. Main stories and lessons open by the table of releases.</param>
internal sealed record StoryEntry(StoryType Type, int Id, int AdvId, int TargetId, string Condition, Func<Player, bool> IsDue);

/// <summary>All stories that there are, each kind in its order.</summary>
internal static class StoryCatalog
{
    public static IEnumerable<StoryEntry> All(Player player, DateTime now) =>
        [.. Main(), .. Lessons(), .. Extras(), .. OfStudents(), .. MiniTalks(), .. OfCards(), .. OfEvents(player, now)];

    private static IEnumerable<StoryEntry> Main() => MasterUtil.GetTable<MstMainStories>().Select(mst => new StoryEntry(
        StoryType.Main, mst.id, mst.advId, mst.mstChapterId, Releases.ConditionOf(ReleaseKind.MainStory, mst.id), _ => false));

    private static IEnumerable<StoryEntry> Lessons() => MasterUtil.GetTable<MstChapterStories>().Select(mst => new StoryEntry(
        StoryType.Lesson, mst.id, mst.advId, mst.mstChapterId, Releases.ConditionOf(ReleaseKind.Lesson, mst.id), _ => false));

    private static IEnumerable<StoryEntry> Extras() =>
        from mst in MasterUtil.GetTable<MstConcertStories>()
        join concert in MasterUtil.GetTable<MstConcerts>() on mst.mstConcertId equals concert.id
        select new StoryEntry(
            StoryType.Extra, mst.id, mst.advId, concert.mstChapterId, $"合奏「{concert.name}」でランクB以上をとる",
            player => player.Stages.Concerts.GetValueOrDefault(concert.id)?.BestRank >= Releases.Cleared);

    /// <summary>A student's stories are prizes for the bond with her.</summary>
    private static IEnumerable<StoryEntry> OfStudents() =>
        from mst in MasterUtil.GetTable<MstCharacterStories>()
        join prize in MasterUtil.GetTable<MstCharacterBondLevelPrizes>().Where(prize => prize.itemType == (int)ItemType.BondsStory)
            on (mst.mstCharacterId, mst.advId) equals (prize.mstCharacterId, prize.itemId)
        select new StoryEntry(
            StoryType.Character, mst.id, mst.advId, mst.mstCharacterId, $"なかよし度をレベル{prize.level}にする",
            player => player.BondLevelOf(mst.mstCharacterId) >= prize.level);

    private static IEnumerable<StoryEntry> MiniTalks() =>
        from mst in MasterUtil.GetTable<MstStageCharacterStories>()
        join place in MasterUtil.GetTable<MstStageCharacters>() on mst.mstStageCharacterId equals place.id
        select new StoryEntry(
            StoryType.MiniTalk, mst.id, mst.advId, place.mstCharacterId, $"第{place.mstChapterId}章でいっしょに曲練を{mst.needNum}回する",
            player => player.Stages.Students.GetValueOrDefault(place.id)?.Proficiency >= mst.needNum);

    private static IEnumerable<StoryEntry> OfCards() => MasterUtil.GetTable<MstCardStories>().Select(mst => new StoryEntry(
        StoryType.Card, mst.id, mst.advId, mst.mstCardId, $"カードのレベルを{mst.needLevel}にする",
        player => player.Cards.Find(card => card.MstCardId == mst.mstCardId) is { } card && card.Level >= mst.needLevel));

    /// <summary>An event's points open its stories, or those of the event that it repeats. They stay when the tables speak of its next time.</summary>
    private static IEnumerable<StoryEntry> OfEvents(Player player, DateTime now)
    {
        var begun = MasterUtil.GetTable<MstEvents>().Where(e => Period.Of(e.startAt, e.endAt).Start <= now).Select(e => e.id).ToHashSet();
        var lessons = MasterUtil.GetTable<MstEventChapterStories>().Select(lesson => lesson.id).ToHashSet();
        var prizes = MasterUtil.GetTable<MstEventAchieves>().Where(prize => EventPrizes.StoryOf((ItemType)prize.itemType) is not null)
            .ToLookup(prize => (EventPrizes.StoryOf((ItemType)prize.itemType), prize.itemId), prize => prize.point);
        StoryEntry[] all =
        [
            .. MasterUtil.GetTable<MstEventMainStories>().Select(mst => Entry(StoryType.EventMain, mst.id, mst.advId, mst.eventId)),
            .. MasterUtil.GetTable<MstEventConcertStories>().Select(mst => Entry(
                lessons.Contains(mst.id) ? StoryType.EventLesson : StoryType.EventExtra, mst.id, mst.advId, mst.eventId)),
        ];
        return all.Where(story => begun.Contains(story.TargetId) || player.Stories.Find(story.Type, story.Id) is not null);

        StoryEntry Entry(StoryType type, int id, int advId, int eventId) =>
            new(type, id, advId, eventId, $"イベントポイントを{prizes[(type, id)].FirstOrDefault():N0}pt集める", _ => false);
    }
}
