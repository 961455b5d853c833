using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Paths;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Events;

/// <summary>The stages of an event: its first practice is open, and prizes open the others. All of its students practise there, some at each stage.</summary>
internal static class EventStages
{
    private const int StudentsAtStage = 3;

    /// <summary>What a student adds to the score: a share of what the stage asks for, and with every practice a little more.</summary>
    private const int ShareOfBorder = 20, MostOfPractising = 100;

    public static MstEventChapters ChapterOf(int eventId) => MasterUtil.GetFirst<MstEventChapters>(chapter => chapter.eventId == eventId);

    /// <summary>The event whose stories are told: a revival repeats those of another.</summary>
    public static int StoriesOf(int eventId) => IEventTopFactory.CreateEvent(eventId).JumpStoryTargetId;

    /// <summary>The prizes that open stages, by their points.</summary>
    public static MstEventAchieves[] PrizesOf(int eventId) =>
        [.. MasterUtil.GetTable<MstEventAchieves>().Where(prize => prize.eventId == eventId && IsStage((ItemType)prize.itemType)).OrderBy(prize => prize.point)];

    /// <summary>The prize that opens the special concert, to which the stage selection counts down.</summary>
    public static MstEventAchieves SpecialPrizeOf(int eventId) =>
        Array.Find(PrizesOf(eventId), prize => (ItemType)prize.itemType is ItemType.EventScenarioConcert or ItemType.EventTicketSpConcert or ItemType.AnnivProdConcert)!;

    public static bool IsStage(ItemType type) => type is ItemType.EventPractice or ItemType.EventScenarioConcert
        or ItemType.EventTicketConcert or ItemType.EventTicketSpConcert or ItemType.AnnivProdConcert;

    /// <summary>The event's stages, with all that the player's points have opened by now.</summary>
    public static StageBook OpenStages(this Player player, EventTurn turn)
    {
        var (round, chapter) = (player.RoundOf(turn), ChapterOf(turn.Id));
        var book = round.Stages;
        if (book.Chapters.TryAdd(chapter.id, new()))
        {
            book.Practices[MasterUtil.GetTable<MstEventPractices>().Where(practice => practice.mstEventChapterId == chapter.id).Min(practice => practice.id)] = new() { IsAnnounced = true };
            foreach (var student in StudentsOf(chapter.id))
                book.Students[student.id] = new() { IsAnnounced = true };
        }
        foreach (var prize in PrizesOf(turn.Id).Where(prize => prize.point <= round.Points))
            ((ItemType)prize.itemType is ItemType.EventPractice ? book.Practices : book.Concerts).TryAdd(prize.itemId, new());
        return book;
    }

    /// <summary>Who practises at a stage.</summary>
    public static MstEventStageCharacters[] StudentsAt(MstPracticeCompatible practice)
    {
        var students = StudentsOf(practice.mstChapterId);
        var place = MasterUtil.GetTable<MstEventPractices>().Count(other => other.mstEventChapterId == practice.mstChapterId && other.id < practice.id);
        return [.. Enumerable.Range(place * StudentsAtStage, StudentsAtStage).Select(i => students[i % students.Length])];
    }

    public static StageCharacter Describe(StageBook book, MstPracticeCompatible practice, MstEventStageCharacters student)
    {
        var proficiency = book.Students.GetValueOrDefault(student.id)?.Proficiency ?? 0;
        return new()
        {
            CharacterId = student.mstCharacterId,
            CostumeId = student.costumeId,
            ProficiencyNum = proficiency,
            IsRelease = true,
            Score = practice.borderB / ShareOfBorder + Math.Min(proficiency, MostOfPractising),
        };
    }

    private static MstEventStageCharacters[] StudentsOf(int chapterId) =>
        [.. MasterUtil.GetTable<MstEventStageCharacters>().Where(student => student.mstEventChapterId == chapterId).OrderBy(student => student.id)];
}
