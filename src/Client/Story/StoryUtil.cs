/*
 * Looks up in the master tables what a story's type and id lead to: its script, its titles and the
 * lines that announce it. The type picks the table and the id picks the row, so an id means
 * nothing without its type. ScenarioInfo takes its title from StoryTitle, and the lookups of
 * StoryUtil's own methods go through the private Find, which throws on a missing row.
 * ReleaseStoryData reads the tables by itself and reports a type it doesn't handle through a flag.
 */
using static Define.Story;

namespace Clubroom.Client.Story;

/// <summary>What a screen writes over a story.</summary>
public sealed record StoryTitle(string Title, string SubTitle);

/// <summary>Where a story stands in its chapter; stories of no chapter have zeros.</summary>
public sealed record ScenarioInfo(int ScenarioId, int Chapter, int Story, string StoryTitle);

/// <summary>What a screen writes over the stories of a chapter, a character or a card.</summary>
/// <param name="BaseTitle">Such as the chapter's number.</param>
public sealed record ChapterTitle(string BaseTitle, string Title);

/// <summary>Tells what the pair that names any story, its type and its id, stands for.</summary>
public static class StoryUtil
{
    /// <summary>The player's name as the characters say it.</summary>
    public static string GetAdvName(string advName) => LocalizeUtil.GetUILocalizeText(ADV_NAME_HONORIFIC, advName);

    /// <summary>The script that a story plays.</summary>
    public static int GetAdvId(int storyType, int storyId) => (StoryType)storyType switch
    {
        StoryType.Main => Find<MstMainStories>(storyId).advId,
        StoryType.Extra => Find<MstConcertStories>(storyId).advId,
        StoryType.Lesson => Find<MstChapterStories>(storyId).advId,
        StoryType.Character => Find<MstCharacterStories>(storyId).advId,
        StoryType.MiniTalk => Find<MstStageCharacterStories>(storyId).advId,
        StoryType.Card => Find<MstCardStories>(storyId).advId,
        StoryType.EventMain => Find<MstEventMainStories>(storyId).advId,
        StoryType.EventExtra or StoryType.EventLesson => Find<MstEventConcertStories>(storyId).advId,
        var type => throw new ArgumentException($"定義されていないストーリータイプです！ --> {type}"),
    };

    /// <summary>A story's title. What the story hangs on must exist as well, or the player could never have come to it.</summary>
    public static ScenarioInfo ScenarioInfo(int storyType, int storyId)
    {
        // Other types have no row here, which gives the zeros below. A main story 5 that is number
        // 2 of chapter 3 becomes (5, 3, 2, title), while a lesson 5 becomes (5, 0, 0, title).
        var main = (StoryType)storyType is StoryType.Main ? Find<MstMainStories>(storyId) : null;
        return new(storyId, main?.mstChapterId ?? 0, main?.storyNum ?? 0, StoryTitle(storyType, storyId).Title);
    }

    /// <summary>
    /// Reads the story's row, then the rows it hangs on, and throws if one of them is missing.
    /// Titles that are null in the table come back as empty strings.
    /// </summary>
    public static StoryTitle StoryTitle(int storyType, int storyId)
    {
        switch ((StoryType)storyType)
        {
            case StoryType.Main:
                var main = Find<MstMainStories>(storyId);
                // The result isn't needed; the call is there to throw if the chapter doesn't
                // exist. The same holds for the other lookups below whose result is dropped.
                Find<MstChapters>(main.mstChapterId);
                return Title(main.title, main.subTitle);
            case StoryType.Extra:
                var extra = Find<MstConcertStories>(storyId);
                // An extra story knows only its concert, so the chapter is reached through that;
                // either one missing throws.
                Find<MstChapters>(Find<MstConcerts>(extra.mstConcertId).mstChapterId);
                return Title(extra.title, extra.subTitle);
            case StoryType.Lesson:
                var lesson = Find<MstChapterStories>(storyId);
                Find<MstChapters>(lesson.mstChapterId);
                return Title(lesson.title, lesson.subTitle);
            case StoryType.Character:
                var character = Find<MstCharacterStories>(storyId);
                Find<MstCharacters>(character.mstCharacterId);
                return Title(character.title, character.subTitle);
            case StoryType.MiniTalk:
                var talk = Find<MstStageCharacterStories>(storyId);
                // The talk points to a stage character, and that row points to the character
                // herself.
                Find<MstCharacters>(Find<MstStageCharacters>(talk.mstStageCharacterId).mstCharacterId);
                return Title(talk.title, talk.subTitle);
            case StoryType.Card:
                var card = Find<MstCardStories>(storyId);
                Find<MstCards>(card.mstCardId);
                return Title(card.title, card.subTitle);
            case StoryType.EventMain:
                var eventMain = Find<MstEventMainStories>(storyId);
                Find<MstEvents>(eventMain.eventId);
                return Title(eventMain.title, eventMain.subTitle);
            case StoryType.EventExtra:
                var concert = Find<MstEventConcertStories>(storyId);
                Find<MstEvents>(concert.eventId);
                return Title(concert.title, concert.subTitle);
            // Takes no title from its own row: the character's name stands as the title and the
            // event's name as the subtitle.
            case StoryType.EventLesson:
                var visit = Find<MstEventChapterStories>(storyId);
                return Title(Find<MstCharacters>(visit.mstCharacterId).name, Find<MstEvents>(visit.eventId).name);
            // Answers without any lookup, so the id may be anything.
            case StoryType.Tutorial:
                return new("", "");
            // Unlike GetAdvId, this doesn't throw on an unknown type but shows the numbers: an
            // undefined type 99 with id 7 gives "7" over "99(未定義のType)".
            default:
                return new($"{storyId}", $"{storyType}(未定義のType)");
        }
    }

    /// <summary>
    /// The chapter type decides whether the target is the id of a chapter, a character or a card.
    /// An id without a row throws.
    /// </summary>
    public static ChapterTitle ChapterTitle(int chapterType, int targetId)
    {
        switch ((ChapterType)chapterType)
        {
            case ChapterType.Main:
                var chapter = Find<MstChapters>(targetId);
                return new(chapter.title ?? "", chapter.name ?? "");
            // Characters and cards have only a name, so the base title stays empty.
            case ChapterType.Chara:
                return new("", Find<MstCharacters>(targetId).name ?? "");
            case ChapterType.Card:
                return new("", Find<MstCards>(targetId).name ?? "");
            // Other types get empty titles, and the target isn't looked up.
            default:
                return new("", "");
        }
    }

    private static StoryTitle Title(string? title, string? subTitle) => new(title ?? "", subTitle ?? "");

    /// <summary>
    /// Never returns null, so callers can read fields at once. The error names the table and the
    /// id, which tells a wrong id from a wrong type.
    /// </summary>
    private static T Find<T>(int id) where T : class =>
        MasterUtil.Find<T>(id) ?? throw new KeyNotFoundException($"{typeof(T).Name} not Found --> {id}");

    /// <summary>The two lines of a story that announce it.</summary>
    public sealed class ReleaseStoryData
    {
        /// <summary>Only main stories are announced by lines.</summary>
        public readonly bool IsError;

        /// <summary>
        /// Taken from the row that was found; stays 0 if IsError is set.
        /// </summary>
        public readonly int id;

        /// <summary>Who says the lines; 0 for nobody.</summary>
        public readonly int serifCharacterId1, serifCharacterId2;

        /// <summary>"-" for none.</summary>
        public readonly string? serif1, serif2;

        /// <summary>
        /// Takes the id before the type, the other way round from StoryUtil's methods. Both are
        /// ints, so the compiler won't notice if they are swapped.
        /// </summary>
        public ReleaseStoryData(int storyId, int storyType)
        {
            switch ((StoryType)storyType)
            {
                case StoryType.Main:
                    var main = MasterUtil.Get<MstMainStories>(storyId);
                    (id, serifCharacterId1, serifCharacterId2, serif1, serif2) = (main.id, main.serifCharacterId1, main.serifCharacterId2, main.serif1, main.serif2);
                    break;
                case StoryType.EventMain:
                    var story = MasterUtil.Get<MstEventMainStories>(storyId);
                    (id, serifCharacterId1, serifCharacterId2, serif1, serif2) = (story.id, story.serifCharacterId1, story.serifCharacterId2, story.serif1, story.serif2);
                    break;
                // The other fields keep their defaults: zeros for the ids and null, not "-", for
                // the lines. Check IsError before reading them.
                default:
                    IsError = true;
                    break;
            }
        }
    }
}
