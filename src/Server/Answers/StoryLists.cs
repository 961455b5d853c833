/*
 * Fills the story groups of a StoryListContents answer, with their counts and "new" flags. Fill is
 * the way in: a player in the tutorial gets a single chapter, while for others an instance indexes
 * the stories once by type and target, then makes groups for chapters, students, owned cards and
 * events from that index. Each group takes its stories through Of and is finished by Count, which
 * sets its totals and status. The flags are read off the finished groups, so they are set last.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Story;

namespace Clubroom.Server.Answers;

/// <summary>How a story stands, and a group by the most urgent of its stories.</summary>
internal enum StoryStatus { Locked, Unread, Read }

/// <summary>All stories, by the chapters, students, cards and events that they belong to.</summary>
internal sealed class StoryLists
{
    private readonly Call _call;
    /// <summary>
    /// A lookup answers a key it lacks with an empty sequence, so a target without stories gets an
    /// empty group and not an exception.
    /// </summary>
    private readonly ILookup<(StoryType Type, int TargetId), StoryEntry> _stories;
    /// <summary>
    /// Null while no event is open at the time of the call; OfEvent then marks no event as open.
    /// </summary>
    private readonly EventTurn? _running;

    private StoryLists(Call call)
    {
        _call = call;
        _running = EventCalendar.OpenAt(call.Now);
        _stories = StoryCatalog.All(call.Player, call.Now).ToLookup(story => (story.Type, story.TargetId));
    }

    /// <summary>
    /// Sets the lists on the object passed in and returns that same object, typed as the caller's
    /// own subclass. In the tutorial only ChapterList is set, and the other lists and flags stay as
    /// they came.
    /// </summary>
    public static T Fill<T>(Call call, T contents) where T : StoryListContents
    {
        if (call.Player.IsTutorial)
        {
            contents.ChapterList = [FirstChapter(call)];
            return contents;
        }

        var lists = new StoryLists(call);
        contents.ChapterList = [.. MasterUtil.GetTable<MstChapters>().Select(lists.OfChapter)];
        contents.CharacterList = [.. Wardrobe.Students().Select(student => lists.OfStudent(student.id))];
        // Cards and events without stories are dropped, whereas chapters and students stay in with
        // a count of 0. The filter has to come after OfCard, because MaxStoryNum is set there by
        // way of Count.
        contents.CardStoryList = [.. call.Player.Cards.OrderBy(card => card.MstCardId).Select(lists.OfCard).Where(card => card.MaxStoryNum > 0)];
        contents.EventStoryList = [.. MasterUtil.GetTable<MstEvents>().Select(lists.OfEvent).Where(e => e.MaxStoryNum > 0)];
        contents.IsChapterNew = HasNew(contents.ChapterList);
        contents.IsCharacterStoryNew = HasNew(contents.CharacterList);
        contents.IsCardStoryNew = HasNew(contents.CardStoryList);
        contents.IsEventStoryNew = HasNew(contents.EventStoryList);
        return contents;
    }

    /// <summary>
    /// One unread group is enough. It reads the Status that Count has set, so the groups must be
    /// finished before this is asked.
    /// </summary>
    private static bool HasNew(StoryGroupData[] groups) => Array.Exists(groups, group => group.Status == (int)StoryStatus.Unread);

    /// <summary>The tutorial begins with the prologue, which has been read, and the story that follows it.</summary>
    private static ChapterStoryData FirstChapter(Call call)
    {
        var stories = StoryCatalog.All(call.Player, call.Now).Where(story => story is { Type: StoryType.Main, Id: TutorialRoad.Prologue or TutorialRoad.FirstStory });
        // The picture is that of chapter 0, which must therefore exist in the master table.
        var chapter = new ChapterStoryData { StillId = MasterUtil.Get<MstChapters>(0).stillId, MainStories = StoryAnswers.Details(call, stories) };
        return Count(chapter, chapter.MainStories);
    }

    private ChapterStoryData OfChapter(MstChapters chapter)
    {
        var group = new ChapterStoryData
        {
            MstChapterId = chapter.id,
            StillId = chapter.stillId,
            MainStories = Of(chapter.id, StoryType.Main, StoryType.Extra),
            LessonStories = Of(chapter.id, StoryType.Lesson),
        };
        // The totals span both lists: 10 main and extra stories with 3 lessons give a MaxStoryNum
        // of 13.
        return Count(group, [.. group.MainStories, .. group.LessonStories]);
    }

    private CharacterStoryData OfStudent(int student)
    {
        // A student without a bond entry counts as having 0 points, so students the player has no
        // bond with are listed too.
        var group = new CharacterStoryData
        {
            MstCharacterId = student,
            MaxBonds = Bonds.Thresholds(student).Length,
            CurrentBonds = _call.Player.BondLevelOf(student),
            BondsNum = _call.Player.Bonds.GetValueOrDefault(student)?.Points ?? 0,
            CharacterStories = Of(student, StoryType.Character),
            MiniTalkStories = Of(student, StoryType.MiniTalk),
        };
        return Count(group, [.. group.CharacterStories, .. group.MiniTalkStories]);
    }

    private CardStoryData OfCard(OwnedCard card)
    {
        var group = new CardStoryData
        {
            MstCardId = card.MstCardId,
            OverLimit = card.OverLimit,
            SettingIllustType = (int)card.IllustType,
            MaxLevel = card.MaxLevel,
            CurrentLevel = card.Level,
            CurrentExp = card.Exp,
            CardStories = Of(card.MstCardId, StoryType.Card),
        };
        return Count(group, group.CardStories);
    }

    private EventStoryData OfEvent(MstEvents e)
    {
        // An event also counts as open while the running one names it as its revivalEventId: if
        // event 12 runs and names 5, both 12 and 5 are open.
        var group = new EventStoryData
        {
            EventId = e.id,
            StillId = StillOf(e),
            IsOpen = _running is { } running && (running.Id == e.id || running.Mst.revivalEventId == e.id),
            EventStories = Of(e.id, StoryType.EventMain, StoryType.EventExtra),
            EventLessonStories = Of(e.id, StoryType.EventLesson),
        };
        return Count(group, [.. group.EventStories, .. group.EventLessonStories]);
    }

    /// <summary>An event shows the picture of one of its cards.</summary>
    private static int StillOf(MstEvents e) =>
    (
        from card in MasterUtil.GetTable<MstSpecialEffectCards>()
        where card.eventId == e.id
        join still in MasterUtil.GetTable<MstCardStills>() on card.mstCardId equals still.mstCardId
        select still.id
    ).FirstOrDefault();

    /// <summary>
    /// Takes the stories type by type in the order of the arguments, so for a chapter the Main ones
    /// are passed on before the Extra ones.
    /// </summary>
    private StoryDetail[] Of(int target, params StoryType[] types) => StoryAnswers.Details(_call, types.SelectMany(type => _stories[(type, target)]));

    /// <summary>
    /// Writes the totals into the group and returns it, so that callers can end with it and keep
    /// their own type. Of 5 stories with 2 read, 1 unread and 2 locked, the maximum is 5, the
    /// current number 3 and the status Unread.
    /// </summary>
    private static T Count<T>(T group, StoryDetail[] stories) where T : StoryGroupData
    {
        group.MaxStoryNum = stories.Length;
        group.CurrentStoryNum = stories.Count(story => story.Status != (int)StoryStatus.Locked);
        // The order of the tests matters: a group with nothing unlocked, even an empty one, is
        // Locked, and then a single unread story outweighs those read. Read does not mean
        // complete: 2 read and 3 locked stories also give Read.
        group.Status = (int)(group.CurrentStoryNum == 0 ? StoryStatus.Locked
            : Array.Exists(stories, story => story.Status == (int)StoryStatus.Unread) ? StoryStatus.Unread
            : StoryStatus.Read);
        return group;
    }
}
