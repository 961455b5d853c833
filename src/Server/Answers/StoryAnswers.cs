/*
 * Lists and searches the stories, marks them as read, favourite or announced, and releases some of
 * them for notes. Two sources are combined throughout: StoryCatalog knows which stories exist and
 * in what order, while the player's Stories hold an entry only for those that are open, so a
 * missing entry means locked. Reading goes through Finish, which keeps the marks, the deeds and
 * the reward in one place, and Read adds the next story around it. Details turns catalogue entries
 * into what the client shows.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Content;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Story;
using static Define.TutorialDefine.TutorialProgressType;

namespace Clubroom.Server.Answers;

/// <summary>The stories: their lists, what reading one brings, and releasing one for notes.</summary>
internal sealed class StoryAnswers : AnswerFamily
{
    /// <summary>Notes for reading a story for the first time; always fewer than it takes to release one.</summary>
    private const int ForMainStory = 20, ForOthers = 5;

    public StoryAnswers()
    {
        On(new StoryGet(), call =>
        {
            TutorialRoad.Choose(call.Player, NormalRoot);
            return StoryLists.Fill(call, new StoryContents { AdvName = call.Player.AdvName, Gender = call.Player.Gender, ShowSPReview = RatingAnswers.IsDue(call.Player) });
        });
        On(new StoryReleasePost(), Release);
        On(new StoryReadPost(), Read);
        On(new StoryPlayPost(), (call, story) =>
        {
            var read = Read(call, new() { StoryType = story.StoryType, StoryId = story.StoryId });
            // Finish gives one item at most, so the first is the whole reward; null means that the
            // story was read before or is locked.
            var reward = read.RewardItemList.FirstOrDefault();
            return new() { StoryResult = new() { IsRewarded = reward is not null, Item = reward }, IsNextStory = read.IsNextStory, NextStory = read.NextStory };
        });
        // Each id is finished by itself, so only lessons read for the first time pay. Three new
        // ones give 5 notes each, merged for the answer; an id sent twice pays once.
        On(new StoryEventLessonReadPost(), (call, lessons) => new()
        {
            RewardItemList = [.. Util.Item.MergeItemList(lessons.StoryIds.SelectMany(id => Finish(call, StoryType.EventLesson, id)))],
        });
        On(new StoryFavoritePost(), (call, story) =>
        {
            // A locked story has no entry to mark, so nothing changes and IsSuccess is false.
            var found = call.Player.Stories.Find((StoryType)story.StoryType, story.StoryId);
            found?.IsFavorite ^= true;
            return new() { IsSuccess = found is not null };
        });
        On(new StoryFavoriteListGet(), call => new()
        {
            FavoriteStoryList = [.. Details(call, StoryCatalog.All(call.Player, call.Now)).Where(story => story.Favorite)],
        });
        On(new StorySearchPost(), (call, wish) => new() { SearchStoryList = Search(call, (StoryType)wish.StoryType, wish.IsUnreadOnly, wish.CharacterIds) });
        On(new StorySearchGet(), (call, wish) => new() { SearchStoryList = Search(call, (StoryType)wish.StoryType, wish.IsUnreadOnly, wish.CharacterIds) });
        On(new MainStoryReleasePopupDisplayedPost(), Displayed);
    }

    /// <summary>What the map of an event offers to read.</summary>
    public static StageSelecteventTypemstChapterIdStoryData OfEvent(Call call, int eventId)
    {
        // TargetId is an event for some types and a chapter, student or card for others, so the
        // same number can stand for different things. Picking the event types from the lookup
        // keeps them apart; a type without stories gives an empty sequence.
        var stories = StoryCatalog.All(call.Player, call.Now).Where(story => story.TargetId == eventId).ToLookup(story => story.Type);
        return new()
        {
            MainStories = Details(call, stories[StoryType.EventMain].Concat(stories[StoryType.EventExtra])),
            LessonStories = Details(call, stories[StoryType.EventLesson]),
        };
    }

    /// <summary>What the map of a chapter offers to read.</summary>
    public static StageSelecteventTypemstChapterIdStoryData OfChapter(Call call, int chapterId)
    {
        var stories = StoryCatalog.All(call.Player, call.Now).Where(story => story.TargetId == chapterId).ToLookup(story => story.Type);
        return new()
        {
            MainStories = Details(call, stories[StoryType.Main].Concat(stories[StoryType.Extra])),
            LessonStories = Details(call, stories[StoryType.Lesson]),
        };
    }

    /// <summary>Main stories of which the player has not been told; they are offered until their popup was shown.</summary>
    public static StoryDetail[] NewMainStories(Call call) =>
        Details(call, StoryCatalog.All(call.Player, call.Now).Where(story =>
            story.Type is StoryType.Main && (!call.Player.IsTutorial || story.Id == Releases.TutorialStories) && call.Player.Stories.Find(story.Type, story.Id) is { IsAnnounced: false, IsRead: false }));

    /// <summary>The main stories that an event's points have opened, likewise.</summary>
    public static StoryDetail[] NewEventStories(Call call, int eventId) =>
        Details(call, StoryCatalog.All(call.Player, call.Now).Where(story =>
            story.Type is StoryType.EventMain && story.TargetId == eventId && call.Player.Stories.Find(story.Type, story.Id) is { IsAnnounced: false, IsRead: false }));

    /// <summary>The other stories that the stages of a chapter or of an event have opened, told of once.</summary>
    public static StoryDetail[] TakeNews(Call call, int targetId, StoryType extra = StoryType.Extra, StoryType lesson = StoryType.Lesson)
    {
        // The array is needed because the query tests IsAnnounced: run again after the loop below,
        // it would find none of these stories and Details would list nothing.
        var news = StoryCatalog.All(call.Player, call.Now)
            .Where(story => (story.Type == extra || story.Type == lesson) && story.TargetId == targetId)
            .Where(story => call.Player.Stories.Find(story.Type, story.Id) is { IsAnnounced: false })
            .ToArray();
        foreach (var story in news)
            call.Player.Stories.Find(story.Type, story.Id)!.IsAnnounced = true;
        return Details(call, news);
    }

    /// <summary>Stories as the client lists them.</summary>
    public static StoryDetail[] Details(Call call, IEnumerable<StoryEntry> stories) => [.. stories.Select(story =>
    {
        // A null entry drives several fields at once: the status is Locked, the condition is
        // shown, and release for notes is offered if the type allows it.
        var open = call.Player.Stories.Find(story.Type, story.Id);
        return new StoryDetail
        {
            MstStoryId = story.Id,
            StoryType = (int)story.Type,
            Status = (int)(open is null ? StoryStatus.Locked : open.IsRead ? StoryStatus.Read : StoryStatus.Unread),
            Favorite = open?.IsFavorite == true,
            ReleaseText = open is null ? story.Condition : "",
            CanReleaseWithNotes = open is null && CanBeBought(story.Type),
        };
    })];

    private static bool CanBeBought(StoryType type) => type is not (StoryType.Main or StoryType.EventMain);

    /// <summary>A story that is open already costs nothing.</summary>
    private static StoryReleaseContents Release(Call call, StoryReleaseSchemaPost wish)
    {
        var type = (StoryType)wish.StoryType;
        // Refuses main stories of chapters and events, stories that the catalogue doesn't have,
        // and stories of cards that the player doesn't own.
        if (!CanBeBought(type) || StoryCatalog.All(call.Player, call.Now).FirstOrDefault(story => (story.Type, story.Id) == (type, wish.StoryId)) is not { } story
            || (type is StoryType.Card && !call.Player.Owns(story.TargetId)))
        {
            throw new Refusal(RvbExceptionCode.ApiException, "このストーリーは音符では解放できません");
        }

        if (call.Player.Stories.Find(type, wish.StoryId) is null)
        {
            // Paid before the story is opened, so an exception from Pay leaves it locked. The
            // price depends on the type of story alone.
            call.Player.Pay(ItemType.Money, 0, MasterUtil.GetFirst<MstReleaseNotesStoryTypes>(price => price.storyType == wish.StoryType).noteUse);
            call.Player.Stories.Open(type, wish.StoryId);
            // The player has just opened it by choice, so TakeNews needn't report it as news
            // later.
            call.Player.Stories.Find(type, wish.StoryId)!.IsAnnounced = true;
        }
        return StoryLists.Fill(call, new StoryReleaseContents());
    }

    private static StoryReadContents Read(Call call, StoryReadSchemaPost story)
    {
        var type = (StoryType)story.StoryType;
        // Has to be taken before Finish, which sets IsRead and would make this false every time.
        var isFirst = call.Player.Stories.Find(type, story.StoryId) is { IsRead: false };
        var rewards = Finish(call, type, story.StoryId);
        // Asked after Finish, because finishing a story can open the one that follows.
        var next = NextOf(call, type, story.StoryId);
        // HasRead keeps a locked main story from moving the tutorial on, since Finish leaves such
        // a story unread. Reading one again does pass here.
        if (type is StoryType.Main && call.Player.Stories.HasRead(type, story.StoryId))
            TutorialRoad.ReachAfter(call.Player, story.StoryId);
        return new()
        {
            RewardItemList = rewards,
            IsNextStory = next is not null,
            NextStory = next is null ? new() : new()
            {
                MstStoryId = next.Id,
                AdvId = next.AdvId,
                StoryType = (int)next.Type,
                TargetId = next.TargetId,
                IsFavorite = call.Player.Stories.Find(next.Type, next.Id)!.IsFavorite,
            },
            // The album tells newcomers of theirs.
            ReleaseStoryStillId = isFirst && type is StoryType.Main && !call.Player.IsTutorial
                ? MasterUtil.GetTable<MstStoryStills>().FirstOrDefault(still => still.storyId == story.StoryId && still.parentStillId == still.id)?.id ?? 0
                : 0,
        };
    }

    /// <summary>Counts a story that was read to its end, and gives what the first time brings.</summary>
    private static Item[] Finish(Call call, StoryType type, int id)
    {
        var player = call.Player;
        // A locked story counts for nothing: no deed, no mark and no reward.
        if (player.Stories.Find(type, id) is not { } story)
            return [];
        // Deeds count each reading, also repeated ones, so they come before the check that ends a
        // second reading.
        player.Do(Deed.ReadStory);
        if (type is StoryType.Main)
            player.Do(Deed.ReadMainStory);
        if (story.IsRead)
            return [];

        (story.IsRead, story.IsAnnounced) = (true, true);
        // Comes after IsRead is set, so that whatever waits for this story can open now. The check
        // for having read everything likewise relies on the story just finished being marked.
        player.OpenWhatIsDue(call.Now);
        if (type is StoryType.Main && MasterUtil.GetTable<MstMainStories>().All(mst => player.Stories.HasRead(type, mst.id)))
            player.Milestones.HasReadEverything = true;
        // The prologue gives no notes, but it has been marked and has opened what was due by then.
        if (type is StoryType.Main && id == TutorialRoad.Prologue)
            return [];

        var reward = Item.Create(1, (int)ItemType.FreeMoney, type is StoryType.Main ? ForMainStory : ForOthers);
        player.Give(reward, call.Now);
        return [reward];
    }

    /// <summary>The next main story, or the next of the same chapter, student, card or event, if it can be read and was not yet.</summary>
    private static StoryEntry? NextOf(Call call, StoryType type, int id)
    {
        // In the tutorial a next story is offered only for ids from FirstStory up to, but not
        // including, LastStoryInRow. Lessons of events never lead on to another story.
        if (type is StoryType.EventLesson || (call.Player.IsTutorial && id is < TutorialRoad.FirstStory or >= TutorialRoad.LastStoryInRow))
            return null;
        var row = StoryCatalog.All(call.Player, call.Now).Where(story => story.Type == type).ToList();
        var index = row.FindIndex(story => story.Id == id);
        // The order of the catalogue is the reading order. If three stories have the targets 1, 1
        // and 2, the second leads to the third only for main stories, which run on across
        // chapters; other types stop at the change of target. An unknown id gives index -1, and
        // the end of the row gives null.
        return index >= 0 && row.ElementAtOrDefault(index + 1) is { } next
            && (type is StoryType.Main || next.TargetId == row[index].TargetId)
            && call.Player.Stories.Find(type, next.Id) is { IsRead: false } ? next : null;
    }

    private static StoryDetail[] Search(Call call, StoryType type, bool isUnreadOnly, int[] characterIds)
    {
        // A type stands for its whole group, so a search for lessons also finds main and extra
        // stories. The arms are tried from the top and compare the numbers of StoryType, so they
        // depend on the order of that enum.
        StoryType[] types = type switch
        {
            <= StoryType.Lesson => [StoryType.Main, StoryType.Extra, StoryType.Lesson],
            <= StoryType.MiniTalk => [StoryType.Character, StoryType.MiniTalk],
            StoryType.Card => [StoryType.Card],
            _ => [StoryType.EventMain, StoryType.EventExtra, StoryType.EventLesson],
        };
        // One matching character is enough: with ids 3 and 5, stories with either of them are
        // found. With no ids this set is empty, and the filter below lets all stories pass.
        var casts = MasterUtil.GetTable<StoryCast>().Where(cast => characterIds.Contains(cast.characterId)).Select(cast => (cast.storyType, cast.advId)).ToHashSet();
        // Unread is tested last because Details works out the status. Locked stories have a status
        // of their own and drop out too.
        return [.. Details(call, StoryCatalog.All(call.Player, call.Now)
            .Where(story => types.Contains(story.Type) && (story.Type is not StoryType.Card || call.Player.Owns(story.TargetId)))
            .Where(story => characterIds.Length == 0 || casts.Contains(((int)story.Type, story.AdvId))))
            .Where(story => !isUnreadOnly || story.Status == (int)StoryStatus.Unread)];
    }

    private static MainStoryReleasePopupDisplayedContents Displayed(Call call, MainStoryReleasePopupDisplayedSchemaPost shown)
    {
        var shelf = call.Player.Stories;
        // Only now do main stories stop being offered by NewMainStories and NewEventStories; ids
        // without an open story are skipped.
        foreach (var story in shown.main_story_datas)
            shelf.Find((StoryType)story.StoryType, story.MstStoryId)?.IsAnnounced = true;

        var type = shown.event_id == 0 ? StoryType.Main : StoryType.EventMain;
        // With no stories shown this is int.MaxValue, so that no story is ruled out by its id.
        var first = shown.main_story_datas.Select(story => story.MstStoryId).DefaultIfEmpty(int.MaxValue).Min();
        // Points to a story before those shown that is open but unread. If 12 and 13 were shown,
        // only ids below 12 count, and the first in catalogue order is taken; 0 means there is
        // none.
        return new()
        {
            UnreadStoryId = StoryCatalog.All(call.Player, call.Now)
                .FirstOrDefault(story => story.Type == type && story.Id < first && (shown.event_id == 0 || story.TargetId == shown.event_id)
                    && shelf.Find(type, story.Id) is { IsRead: false })?.Id ?? 0,
        };
    }
}
