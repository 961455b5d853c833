/*
 * Describes the calls around choosing a chapter and a stage, the main-story album and the popups
 * that announce something new. The chapter list yields the ids with which a stage map is loaded,
 * and the map gathers in one answer all that its screen shows: stages, characters, stories, paused
 * plays and fresh releases. News comes as a flag beside its data, and two of the popups have a
 * call that marks them as seen. Object fields may be null while arrays start out empty, so the two
 * need different checks.
 */
namespace Clubroom.Protocol.Api;

/// <summary>Marks the popup of a new chapter as seen.</summary>
public sealed class ChapterReleasePopupDisplayedPost()
    : Post<ChapterReleasePopupDisplayedSchemaPost, ChapterReleasePopupDisplayedSchema>(
        "chapter_release_popup/displayed");
/// <summary>
/// Matches ReleaseChapterId of the chapter list, which says which chapter the popup announced.
/// </summary>
public sealed class ChapterReleasePopupDisplayedSchemaPost { public int chapter_id; }
public sealed class ChapterReleasePopupDisplayedSchema : ResponseSchema<Empty>;

/// <summary>Lists the chapters.</summary>
public sealed class ChapterSelectGet() : Get<ChapterSelectSchema>("chapter_select");
public sealed class ChapterSelectSchema : ResponseSchema<ChapterSelectContents>;
public sealed class ChapterSelectContents
{
    public HeaderData? HeaderData;
    public int BeforeSelectChapterId;
    public ChapterData[] ChapterDataArray = [];
    public string AdvName = "";
    public int Gender;
    /// <summary>
    /// Each of the three release flags goes with the data after it: this one with ReleaseChapterId,
    /// IsAlbumRelease with ReleaseAlbumChapterId, IsStoryRelease with ReleaseStoryList. Test the
    /// flag first, since an id that wasn't filled in reads as 0.
    /// </summary>
    public bool IsChapterRelease;
    public int ReleaseChapterId;
    public bool IsAlbumRelease;
    public int ReleaseAlbumChapterId;
    public bool IsStoryRelease;
    public StoryDetail[] ReleaseStoryList = [];
    public ToastInfo[] ToastInfo = [];
    public bool ShowSPReview;
    public CampaignIcon[] CampaignIcons = [];
    public int MypageCharacterId;
}
public sealed class ChapterData
{
    /// <summary>
    /// Progress is given as current and maximum achievements, so a bar needs CurrentAchieveNum over
    /// MaxAchieveNum and a guard for a maximum of 0.
    /// </summary>
    public int ChapterId, ProgressNum, MaxAchieveNum, CurrentAchieveNum, Status;
    public bool IsLatestChapter;
}

/// <summary>Discards an unfinished practice or concert.</summary>
public sealed class ChapterSelectInterruptionDiscardPost()
    : Post<ChapterSelectInterruptionDiscardSchemaPost, ChapterSelectInterruptionDiscardSchema>(
        "chapter_select/interruption_discard");
public sealed class ChapterSelectInterruptionDiscardSchemaPost { public int event_id; }
public sealed class ChapterSelectInterruptionDiscardSchema : ResponseSchema<ChapterSelectInterruptionDiscardContents>;
/// <summary>
/// Refers to its own type, so one more level is reached through contents.contents on the answer.
/// Each level may be null, and a walk down has to stop there.
/// </summary>
public sealed class ChapterSelectInterruptionDiscardContents
{
    public ChapterSelectInterruptionDiscardContents? contents;
}

/// <summary>Loads the main-story album.</summary>
public sealed class MainStoryAlbumGet() : Get<MainStoryAlbumSchema>("main_story_album");
public sealed class MainStoryAlbumSchema : ResponseSchema<MainStoryAlbumContents>;
public sealed class MainStoryAlbumContents
{
    public HeaderData? HeaderData;
    public bool IsFirstOpen;
    /// <summary>
    /// ShowPageNum is the position at which to open the album; a later position is stored through
    /// ShowLastPageNum of the save_show_page call.
    /// </summary>
    public int ShowPageNum, MaxPageNum;
    public SpreadPageList[] SpreadPageList = [];
}
/// <summary>
/// Two facing pages. Either may be null, so draw each side on its own rather than assume a full
/// spread.
/// </summary>
public sealed class SpreadPageList { public StoryAlbumPage? LeftAlbumPage, RightAlbumPage; }
public sealed class StoryAlbumPage { public string PageTitle = ""; public int PageId; }

/// <summary>Remembers the album page last shown.</summary>
public sealed class MainStoryAlbumSaveShowPagePost()
    : Post<MainStoryAlbumSaveShowPageSchemaPost, MainStoryAlbumSaveShowPageSchema>("main_story_album/save_show_page");
public sealed class MainStoryAlbumSaveShowPageSchemaPost { public int ShowLastPageNum; }
public sealed class MainStoryAlbumSaveShowPageSchema : ResponseSchema<Empty>;

/// <summary>Marks the popup of new main stories as seen.</summary>
public sealed class MainStoryReleasePopupDisplayedPost()
    : Post<MainStoryReleasePopupDisplayedSchemaPost, MainStoryReleasePopupDisplayedSchema>(
        "main_story_release_popup/displayed");
public sealed class MainStoryReleasePopupDisplayedSchemaPost
{
    /// <summary>
    /// Takes whole StoryDetail objects, not ids, so the ReleaseStoryList that an answer brought can
    /// be handed back as it is.
    /// </summary>
    public StoryDetail[] main_story_datas = [];
    public int event_id;
}
public sealed class MainStoryReleasePopupDisplayedSchema : ResponseSchema<MainStoryReleasePopupDisplayedContents>;
public sealed class MainStoryReleasePopupDisplayedContents
{
    public int dummy;
    public ToastInfo[] ToastInfo = [];
    public int UnreadStoryId;
}

/// <summary>Loads a chapter's stage map; event type 0 is the main story.</summary>
public sealed class StageSelecteventTypemstChapterIdGet()
    : Get<StageSelecteventTypemstChapterIdSchema>("stage_select/{event_type}/{mst_chapter_id}");
/// <summary>
/// The path of this call is a template: {event_type} and {mst_chapter_id} must be replaced before
/// it is sent. For chapter 3 of the main story it becomes stage_select/0/3.
/// </summary>
public sealed class StageSelecteventTypemstChapterIdSchema : ResponseSchema<StageSelecteventTypemstChapterIdContents>;
public sealed class StageSelecteventTypemstChapterIdContents
{
    public HeaderData? HeaderData;
    public int EventId;
    /// <summary>
    /// Practice and concert have separate slots, so both can be paused at once. Null means that
    /// nothing of that kind waits to be resumed.
    /// </summary>
    public PauseData? PracticePauseData, ConcertPauseData;
    public bool IsScenarioMode;
    /// <summary>
    /// CalenderNum and CalenderNumAfter are the values before and after a change, so a screen can
    /// animate from one to the other.
    /// </summary>
    public int TotalEventPoint, CalenderNum, CalenderNumAfter;
    public StageSelecteventTypemstChapterIdChapterData? ChapterData;
    public StageSelectPracticeStage[] PracticeStageList = [];
    public StageSelecteventTypemstChapterIdConcertStage? ConcertStage;
    public StageSelecteventTypemstChapterIdSpConcertStage? SpConcertStage;
    public StageSelectMiniTalkCharacter[] MiniTalkCharacters = [];
    public StageSelectGiftTalkCharacter[] GiftTalkCharacters = [];
    public StageSelecteventTypemstChapterIdStoryData? StoryData;
    /// <summary>
    /// As in the chapter list, each release flag belongs to the list that follows it: characters,
    /// then stages, and further down the stories.
    /// </summary>
    public bool IsCharacterRelease;
    public int[] ReleaseCharacterIdList = [];
    public bool IsStageRelease;
    public StageSelectReleaseStage[] ReleaseStageList = [];
    public CardDetail[] Cards = [];
    public string AdvName = "";
    public int Gender;
    public bool IsStoryRelease;
    public StoryDetail[] ReleaseStoryList = [];
    public ToastInfo[] ToastInfo = [];
    public CampaignIcon[] CampaignIcons = [];
    public int[] ReleaseTutorialMstIds = [];
    public bool IsFirstSpRelease;
    /// <summary>
    /// Null when the map comes without ticket data, so test it before reading its fields.
    /// </summary>
    public TicketEventData? TicketEventData;
    public bool IsNeedAnniversaryProdConcertFormationSetting;
}
/// <summary>
/// Holds what it takes to take up an interrupted play again. MstId is read together with StageType,
/// as practices and concerts have ids of their own.
/// </summary>
public sealed class PauseData
{
    public int StageType, MstId, EventId, ConcertLevel, CurrentScore, RemainTime;
    /// <summary>
    /// One formation despite the plural name; its cards are in CardFormation.CardDetails.
    /// </summary>
    public CardFormation? CardFormations;
    public int ChallengeCount, ConsumeSp, BoostRate, ConcertElement;
}
public sealed class StageSelecteventTypemstChapterIdChapterData
{
    public int ChapterId, ProgressNum, FeverGaugeNum, ActiveFeverWaveNum, NextRewardId, NextNeedRewardValue;
    public string ReleaseText = "";
}
/// <summary>
/// The three achievements are separate flags, not a count: the second can be reached without the
/// first, so show each by its own field.
/// </summary>
public sealed class StageSelectPracticeStage
{
    public int MstPracticeId, Status;
    public bool Achieve1, Achieve2, Achieve3;
    public StageSelectCharacter[] StageCharacters = [];
    public string Condition = "";
}
public sealed class StageSelectCharacter
{
    public int CharacterId, CostumeId;
    public bool HasStageCharacterStory, IsMiniTalkActive;
}
/// <summary>
/// Differs from the SP concert's type only in Rank. They share no base, so a field for both has to
/// be added twice.
/// </summary>
public sealed class StageSelecteventTypemstChapterIdConcertStage
{
    public int MstConcertId, Status, RemainTime, CurrentScore, ConcertLevel, ConcertElement;
    public string Condition = "";
    public int Rank;
}
public sealed class StageSelecteventTypemstChapterIdSpConcertStage
{
    public int MstConcertId, Status, RemainTime, CurrentScore, ConcertLevel, ConcertElement;
    public string Condition = "";
}
public sealed class StageSelectMiniTalkCharacter { public bool IsRelease; public int CharacterId, ProficiencyNum; }
public sealed class StageSelectGiftTalkCharacter
{
    public int CharacterId, MaxProgressCount, CurrentProgressCount;
    public bool IsViewed;
}
public sealed class StageSelecteventTypemstChapterIdStoryData
{
    /// <summary>
    /// Both kinds use StoryDetail, and its StoryType goes along with the id in the story calls, so
    /// keep the two together when a list is flattened.
    /// </summary>
    public StoryDetail[] MainStories = [], LessonStories = [];
}
/// <summary>
/// Groups the ids of released stages under their type, so a release that spans two types comes as
/// two entries.
/// </summary>
public sealed class StageSelectReleaseStage { public int StageType; public int[] StageIdList = []; }
public sealed class TicketEventData
{
    public int MotivationExp, ConcertChallengeRemain;
    /// <summary>
    /// An array, so a concert may accept more than one kind of ticket; each Item gives type, id and
    /// number.
    /// </summary>
    public Item[] BaseConcertTicketItems = [];
    public bool IsConcertElementLottery;
    public ChallengeRecovery? ChallengeRecovery;
}
