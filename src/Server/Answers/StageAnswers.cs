/*
 * Answers the calls for the chapter list and for the stage map of a chapter or event, and
 * remembers which news the player has been told. ShowChapters sums up the chapters; ShowStages
 * first builds the whole map, then lets Announce add the news to it. Announce reads its stage ids
 * from the finished contents, so that order matters. News rests on the IsAnnounced marks in the
 * player's books, which TakeNews sets as it collects, so asking for the map changes state.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Event;
using static Define.Stage;
using static Define.Story;

namespace Clubroom.Server.Answers;

/// <summary>The club's chapters and the map of their stages, with the news of what has opened there.</summary>
internal sealed class StageAnswers : AnswerFamily
{
    /// <summary>The help pages on concerts and on mini talks, shown once there is one.</summary>
    private const int ConcertHelp = 3, MiniTalkHelp = 4;

    public StageAnswers()
    {
        On(new ChapterSelectGet(), ShowChapters);
        On(new ChapterReleasePopupDisplayedPost(), (call, shown) =>
        {
            // Cleared only if the popup was about the chapter still waiting; a late answer for an
            // older chapter leaves the newer news in place.
            if (call.Player.Milestones.NewChapterId == shown.chapter_id)
                call.Player.Milestones.NewChapterId = 0;
        });
        // The first id is the event type and the second the chapter or event. Type 0 means the
        // ordinary chapters, and other types go to the event lists.
        On(new StageSelecteventTypemstChapterIdGet(), call => call.Id() == 0 ? ShowStages(call, call.Id(1)) : EventStageLists.Show(call, (EventTypes)call.Id(), call.Id(1)));
        On(new ChapterSelectInterruptionDiscardPost(), (call, _) =>
        {
            call.Player.Practice = null;
            return new();
        });
    }

    private static ChapterSelectContents ShowChapters(Call call)
    {
        var player = call.Player;
        // During the tutorial the release is reported as 0 while the milestone stays stored, so it
        // can still be shown afterwards.
        var newChapter = player.IsTutorial ? 0 : player.Milestones.NewChapterId;
        var newPage = player.IsTutorial ? 0 : AlbumAnswers.AnnouncePage(player);
        return new()
        {
            BeforeSelectChapterId = player.Stages.LastChapterId,
            // The prologue has no stages.
            ChapterDataArray = [.. MasterUtil.GetTable<MstChapters>().Where(chapter => chapter.id != 0).Select(chapter => Describe(player, chapter.id))],
            AdvName = player.AdvName,
            Gender = player.Gender,
            IsChapterRelease = newChapter != 0,
            ReleaseChapterId = newChapter,
            IsAlbumRelease = newPage != 0,
            ReleaseAlbumChapterId = newPage,
            CampaignIcons = StageCampaigns.Icons(call),
            MypageCharacterId = player.Home.CharacterId,
            ShowSPReview = RatingAnswers.IsDue(player),
        };
    }

    private static ChapterData Describe(Player player, int chapterId)
    {
        // Locked stages stay in the array as null, so its length counts the whole chapter. With 10
        // practices and 1 concert, the most that can be reached is 11 * 3 = 33 goals, however few
        // are open.
        var stages = StagesOf(player, chapterId).ToArray();
        var goals = stages.Sum(stage => stage?.Goals ?? 0);
        var hasConcert = MasterUtil.GetTable<MstConcerts>().Any(concert =>
            concert.mstChapterId == chapterId && player.Stages.Concerts.GetValueOrDefault(concert.id)?.BestRank >= Releases.Cleared);
        // The first state that fits wins, so the order matters: a chapter with all goals also has
        // a cleared concert, yet must show as Complete. IsLatestChapter takes the highest open id
        // and needs at least one open chapter, as Max throws on an empty set.
        return new()
        {
            ChapterId = chapterId,
            ProgressNum = player.Stages.Chapters.GetValueOrDefault(chapterId)?.Progress ?? 0,
            MaxAchieveNum = stages.Length * 3,
            CurrentAchieveNum = goals,
            Status = (int)(!player.Stages.Chapters.ContainsKey(chapterId) ? PracticeState.Lock
                : goals == stages.Length * 3 ? PracticeState.Complete
                : hasConcert ? PracticeState.Clear
                : stages.Any(stage => stage?.Runs > 0) ? PracticeState.Release
                : PracticeState.New),
            IsLatestChapter = chapterId == player.Stages.Chapters.Keys.Max(),
        };
    }

    /// <summary>All practices and concerts of a chapter; nothing for those that are locked.</summary>
    private static IEnumerable<OpenStage?> StagesOf(Player player, int chapterId) =>
    [
        .. MstPracticeCompatible.GetMstParactices(chapterId, 0).Select(practice => player.Stages.Practices.GetValueOrDefault(practice.id)),
        .. MstConcertCompatible.GetMstConcerts(chapterId, 0).Select(concert => player.Stages.Concerts.GetValueOrDefault(concert.id)),
    ];

    private static StageSelecteventTypemstChapterIdContents ShowStages(Call call, int chapterId)
    {
        var player = call.Player;
        // Chapter 0 is the prologue, which has no map, so it is refused like an unknown id.
        if (chapterId == 0 || MasterUtil.Find<MstChapters>(chapterId) is null)
            throw new Refusal(RvbExceptionCode.EVENT_EXPIRED, "そのステージはひらいていません");

        // A locked chapter can still be looked at: it is described with a blank OpenChapter, but
        // it doesn't become the chapter that the list returns to.
        var chapter = player.Stages.Chapters.GetValueOrDefault(chapterId);
        if (chapter is not null)
            player.Stages.LastChapterId = chapterId;
        var students = MasterUtil.GetTable<MstStageCharacters>().Where(student => student.mstChapterId == chapterId).ToArray();
        // ConcertStage falls back to a blank stage when the chapter has no concert, because
        // Announce reads its id without a null check. With no concert paused in the chapters, one
        // left open in an event is looked for instead.
        var contents = new StageSelecteventTypemstChapterIdContents
        {
            PracticePauseData = Paused(player.Practice),
            ConcertPauseData = player.Concert is { } concert ? Paused(concert) : EventStageLists.LeftOpen(call),
            ChapterData = Describe(chapterId, chapter ?? new()),
            PracticeStageList = [.. MstPracticeCompatible.GetMstParactices(chapterId, 0).OrderBy(practice => practice.id).Select(practice => Describe(
                practice.id, player.Stages.Practices.GetValueOrDefault(practice.id), StageStudents.At(player, practice.id, runs: 1), Releases.ConditionOf(ReleaseKind.Practice, practice.id)))],
            ConcertStage = MstConcertCompatible.GetMstConcerts(chapterId, 0).Select(concert => Describe(player, concert)).FirstOrDefault() ?? new(),
            SpConcertStage = new(),
            MiniTalkCharacters = [.. students.Select(student => new StageSelectMiniTalkCharacter
            {
                IsRelease = player.Stages.Students.ContainsKey(student.id),
                CharacterId = student.mstCharacterId,
                ProficiencyNum = player.Stages.Students.GetValueOrDefault(student.id)?.Proficiency ?? 0,
            })],
            StoryData = StoryAnswers.OfChapter(call, chapterId),
            Cards = call.Cards(),
            AdvName = player.AdvName,
            Gender = player.Gender,
            CampaignIcons = StageCampaigns.Icons(call),
            TicketEventData = new() { ChallengeRecovery = new() { ChallengeCountInfo = new(), ChallengeRecoveryItem = new() } },
        };
        // A popup would lie below the tutorial's mask, and a paused concert hides all news.
        if (!player.IsTutorial && player.Concert is null)
            Announce(call, chapterId, students, contents);
        return contents;
    }

    /// <summary>Tells once what has opened since. Main stories come again until their popup was shown.</summary>
    private static void Announce(Call call, int chapterId, MstStageCharacters[] students, StageSelecteventTypemstChapterIdContents contents)
    {
        var stages = call.Player.Stages;
        // Must run before IsFirstSpRelease is set, which needs the concerts that are news in this
        // very call.
        var concerts = TellOfStages(stages, [.. contents.PracticeStageList.Select(stage => stage.MstPracticeId)], [contents.ConcertStage!.MstConcertId], contents);
        // These are ids of MstStageCharacters rows, the keys of stages.Students; the client gets
        // the matching mstCharacterId instead.
        var joined = TakeNews(stages.Students, students.Select(student => student.id));
        // True only while the player's sole open concert is being announced. Once a second one is
        // open, Count is 2 and this stays false.
        contents.IsFirstSpRelease = concerts.Length > 0 && stages.Concerts.Count == 1;
        contents.ReleaseCharacterIdList = [.. students.Where(student => joined.Contains(student.id)).Select(student => student.mstCharacterId)];
        contents.IsCharacterRelease = joined.Length > 0;
        contents.ReleaseStoryList = [.. StoryAnswers.NewMainStories(call), .. StoryAnswers.TakeNews(call, chapterId)];
        contents.IsStoryRelease = contents.ReleaseStoryList.Length > 0;
        // Nothing is marked here, so a help page is sent again with later maps until SeenHelp
        // holds it.
        contents.ReleaseTutorialMstIds = [.. DueHelp(call.Player).Except(call.Player.SeenHelp)];
    }

    private static IEnumerable<int> DueHelp(Player player)
    {
        if (player.Stages.Concerts.Count > 0)
            yield return ConcertHelp;
        if (player.Stories.Stories.Exists(story => story.Type is StoryType.MiniTalk))
            yield return MiniTalkHelp;
    }

    /// <summary>Tells once which stages have opened.</summary>
    /// <returns>The concerts among them.</returns>
    public static int[] TellOfStages(StageBook book, int[] practiceIds, int[] concertIds, StageSelecteventTypemstChapterIdContents contents)
    {
        // Both books are marked as told here, so a caller must send the contents on, or the news
        // is lost.
        var (practices, concerts) = (TakeNews(book.Practices, practiceIds), TakeNews(book.Concerts, concertIds));
        contents.ReleaseStageList =
        [
            .. practices.Length == 0 ? Array.Empty<StageSelectReleaseStage>() : [new() { StageType = (int)StageType.Practice, StageIdList = practices }],
            .. concerts.Length == 0 ? Array.Empty<StageSelectReleaseStage>() : [new() { StageType = (int)StageType.Concert, StageIdList = concerts }],
        ];
        contents.IsStageRelease = contents.ReleaseStageList.Length > 0;
        return concerts;
    }

    private static int[] TakeNews<T>(Dictionary<int, T> opened, IEnumerable<int> ids) where T : Opened
    {
        // A locked id finds null and fails the pattern, so it is no news. If 1 is locked, 2 was
        // told and 3 is newly open, the result is [3], and a second call gives an empty array. The
        // array has to be filled before the loop sets the marks, since a lazy query would find
        // nothing afterwards.
        int[] news = [.. ids.Where(id => opened.GetValueOrDefault(id) is { IsAnnounced: false })];
        foreach (var id in news)
            opened[id].IsAnnounced = true;
        return news;
    }

    private static StageSelecteventTypemstChapterIdChapterData Describe(int id, OpenChapter chapter)
    {
        // Null once no reward lies ahead of the progress; the answer then has reward 0, a needed
        // value of 100 and no text.
        var next = Releases.NextOf(id, chapter.Progress);
        return new()
        {
            ChapterId = id,
            ProgressNum = chapter.Progress,
            FeverGaugeNum = chapter.Fever,
            ActiveFeverWaveNum = chapter.FeverWaves,
            NextRewardId = next?.id ?? 0,
            NextNeedRewardValue = next?.needNum ?? 100,
            ReleaseText = next?.text ?? "",
        };
    }

    /// <param name="stage">None while it is locked.</param>
    public static StageSelectPracticeStage Describe(int id, OpenStage? stage, StageCharacter[] students, string condition) => new()
    {
        MstPracticeId = id,
        Status = (int)(stage?.State ?? PracticeState.Lock),
        Achieve1 = stage?.Goals >= 1,
        Achieve2 = stage?.Goals >= 2,
        Achieve3 = stage?.Goals >= 3,
        StageCharacters = Array.ConvertAll(students, student => new StageSelectCharacter
        {
            CharacterId = student.CharacterId,
            CostumeId = student.CostumeId,
            HasStageCharacterStory = student.HasStageCharacterStory,
            IsMiniTalkActive = student.IsMiniTalkActive,
        }),
        Condition = stage is null ? condition : "",
    };

    private static StageSelecteventTypemstChapterIdConcertStage Describe(Player player, MstConcertCompatible concert)
    {
        // Null means locked: only then is the condition for opening sent, and the rank is Non, as
        // it also is where an open concert has no best rank.
        var stage = player.Stages.Concerts.GetValueOrDefault(concert.id);
        return new()
        {
            MstConcertId = concert.id,
            Status = (int)(stage?.State ?? PracticeState.Lock),
            ConcertElement = concert.element,
            Condition = stage is null ? Releases.ConditionOf(ReleaseKind.Concert, concert.id) : "",
            Rank = (int)(stage?.BestRank ?? ConcertRank.Non),
        };
    }

    /// <summary>
    /// Without a practice the client still gets an object with an empty formation, not null.
    /// </summary>
    public static PauseData Paused(OpenPractice? practice) => practice is null ? new() { CardFormations = new() } : new()
    {
        StageType = (int)StageType.Practice,
        MstId = practice.Data.StageId,
        EventId = practice.Data.EventId,
        CardFormations = practice.Formation,
        ChallengeCount = practice.Data.ChallengeCount,
    };

    /// <summary>
    /// SP is counted for all runs together: a concert that takes 10 SP, paused with 3 runs, reports
    /// 30.
    /// </summary>
    private static PauseData Paused(OpenConcert concert) => new()
    {
        StageType = (int)StageType.Concert,
        MstId = concert.ConcertId,
        CardFormations = concert.Formation,
        ChallengeCount = concert.Runs,
        ConsumeSp = MasterUtil.Get<MstConcerts>(concert.ConcertId).consumeSp * concert.Runs,
        ConcertElement = MasterUtil.Get<MstConcerts>(concert.ConcertId).element,
    };
}
