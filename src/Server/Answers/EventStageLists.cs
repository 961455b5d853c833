using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using MasterModel;
using static Define.Event;
using static Define.Stage;
using static Define.Story;

namespace Clubroom.Server.Answers;

/// <summary>The map of an event's stages, with the news of what its points have opened.</summary>
internal static class EventStageLists
{
    /// <summary>How many gifts a student needs to tell more of herself.</summary>
    private const int GiftsForTalk = 2 * EventGifts.Needed;

    /// <param name="chapterId">An event's chapter has the event's id.</param>
    public static StageSelecteventTypemstChapterIdContents Show(Call call, EventTypes type, int chapterId)
    {
        if (EventCalendar.OpenAt(call.Now) is not { } turn || turn.Type != type || EventStages.ChapterOf(turn.Id).id != chapterId)
            throw EventCalendar.Over();

        var (player, hadSp) = (call.Player, PlayerStatus.HasSp(call.Player));
        var (book, round) = (player.OpenStages(turn), player.RoundOf(turn));
        var contents = new StageSelecteventTypemstChapterIdContents
        {
            EventId = turn.Id,
            PracticePauseData = StageAnswers.Paused(player.Practice),
            ConcertPauseData = Paused(call, round),
            IsScenarioMode = EventProgress.IsInStory(turn, round),
            TotalEventPoint = round.Points,
            CalenderNum = Math.Max(round.Concerts.ShownStages, EventProgress.StagesAhead(round)),
            CalenderNumAfter = EventProgress.StagesAhead(round),
            ChapterData = Describe(turn, round, book.Chapters[chapterId]),
            PracticeStageList =
            [
                .. MstPracticeCompatible.GetMstParactices(chapterId, type).OrderBy(practice => practice.id).Select(practice => StageAnswers.Describe(
                    practice.id, book.Practices.GetValueOrDefault(practice.id), new PracticeStage(player, practice.id, turn).Students(runs: 1), ConditionOf(turn, StageType.Practice, practice.id))),
            ],
            ConcertStage = NormalConcert(call, turn, round),
            SpConcertStage = SpecialConcert(call, turn, round),
            GiftTalkCharacters = EventGifts.Running(call.Now) is null ? [] : [.. EventGifts.StudentsOf(turn.Id).Select(student => new StageSelectGiftTalkCharacter
            {
                CharacterId = student,
                MaxProgressCount = GiftsForTalk,
                CurrentProgressCount = Math.Min(round.Gifts.GetValueOrDefault(student), GiftsForTalk),
                IsViewed = round.Gifts.GetValueOrDefault(student) >= GiftsForTalk && !player.WaitingTalks(turn).Contains(student),
            })],
            StoryData = StoryAnswers.OfEvent(call, EventStages.StoriesOf(turn.Id)),
            Cards = call.Cards(),
            AdvName = player.AdvName,
            Gender = player.Gender,
            CampaignIcons = StageCampaigns.Icons(call),
            TicketEventData = TicketsOf(call, turn, isVisit: true),
            IsNeedAnniversaryProdConcertFormationSetting = turn.Type is EventTypes.AnniversaryEvent && round.Concerts.Team.Count == 0,
        };
        round.Concerts.ShownStages = contents.CalenderNumAfter;
        if (round.Concerts.Open is null)
            Announce(call, turn, contents, hadSp);
        return contents;
    }

    /// <summary>What the player has for concerts that take tickets.</summary>
    /// <param name="isVisit">The stage selection shows it, and tells of plays and attributes that are new.</param>
    public static TicketEventData TicketsOf(Call call, EventTurn turn, bool isVisit = false)
    {
        var (player, season) = (call.Player, call.Player.RoundOf(turn).Concerts);
        var (invitations, shown, isDrawn) = (player.Invitations(turn), season.ShownInvitations, isVisit && season is { IsElementTold: false, Element: not 0 });
        if (isVisit)
            (season.ShownInvitations, season.IsElementTold) = (invitations, true);
        var gained = isVisit ? Math.Max(0, invitations - shown) : 0;
        return new()
        {
            MotivationExp = season.MotivationExp,
            ConcertChallengeRemain = turn.Type is EventTypes.RaidEvent ? 0 : player.PlaysLeft(turn, call.Now),
            BaseConcertTicketItems =
            [
                .. MasterUtil.GetTable<MstItemEventConcertExecTickets>().Where(ticket => ticket.eventId == turn.Id)
                    .Select(ticket => Item.Create(ticket.id, (int)ItemType.EventConcertTicket, player.Count(ItemType.EventConcertTicket, ticket.id))),
            ],
            IsConcertElementLottery = isDrawn,
            ChallengeRecovery = new()
            {
                IsRecovery = gained > 0,
                ChallengeRecoveryItem = Item.Create(EventPlays.InvitationOf(turn), (int)ItemType.EventChallengeRecovery, gained),
                ChallengeCountInfo = new() { BeforeValue = player.PlaysLeft(turn, call.Now) - gained, AfterValue = player.PlaysLeft(turn, call.Now) },
            },
        };
    }

    /// <summary>Practices and concerts have ids of their own.</summary>
    private static string ConditionOf(EventTurn turn, StageType type, int id) =>
        Array.Find(EventStages.PrizesOf(turn.Id), prize => prize.itemId == id && ((ItemType)prize.itemType is ItemType.EventPractice) == (type is StageType.Practice)) is { } prize ? $"イベントポイントを{prize.point:N0}pt集める" : "";

    private static StageSelecteventTypemstChapterIdChapterData Describe(EventTurn turn, EventRound round, OpenChapter chapter)
    {
        var next = Array.Find(EventStages.PrizesOf(turn.Id), prize => prize.point > round.Points);
        return new()
        {
            ChapterId = EventStages.ChapterOf(turn.Id).id,
            ProgressNum = EventProgress.PercentOf(round),
            FeverGaugeNum = chapter.Fever,
            ActiveFeverWaveNum = chapter.FeverWaves,
            // All rewards on the way look alike to the client, which asks only whether there is one.
            NextRewardId = next is null ? 0 : MasterUtil.GetTable<MstEventChapterProgressRewards>()[0].id,
            NextNeedRewardValue = 100,
            ReleaseText = next is null ? "ポイントを集めて、ごほうびをもらおう" : $"あと{next.point - round.Points:N0}ptで「{NameOf(turn, next)}」がひらく",
        };
    }

    private static string NameOf(EventTurn turn, MstEventAchieves prize) => ((ItemType)prize.itemType is ItemType.EventPractice
        ? MstPlaceCompatible.GetMstPlace(MasterUtil.Get<MstEventPractices>(prize.itemId).mstEventPlaceId, turn.Type).name
        : MasterUtil.Get<MstEventConcerts>(prize.itemId).name) ?? "";

    private static StageSelecteventTypemstChapterIdConcertStage NormalConcert(Call call, EventTurn turn, EventRound round)
    {
        if (turn.Type is EventTypes.RaidEvent)
        {
            return RaidConcerts.OpenAt(round, call.Now) is not { } raid ? new() : new()
            {
                MstConcertId = raid.ConcertId,
                Status = (int)PracticeState.Release,
                RemainTime = raid.SecondsLeft(call.Now),
                ConcertLevel = raid.Level,
                ConcertElement = (int)raid.Element,
            };
        }
        var id = EventStages.PrizesOf(turn.Id).First(prize => (ItemType)prize.itemType is ItemType.EventTicketConcert).itemId;
        var stage = round.Stages.Concerts.GetValueOrDefault(id);
        return new()
        {
            MstConcertId = id,
            Status = (int)(stage?.State ?? PracticeState.Lock),
            Condition = ConditionOf(turn, StageType.Concert, id),
            Rank = (int)(stage?.BestRank ?? ConcertRank.Non),
        };
    }

    /// <summary>The great concert, or what has appeared in its place. While it is locked it has no id, and the map shows it by itself.</summary>
    private static StageSelecteventTypemstChapterIdSpConcertStage SpecialConcert(Call call, EventTurn turn, EventRound round)
    {
        var (season, id) = (round.Concerts, EventStages.SpecialPrizeOf(turn.Id).itemId);
        var appeared = season.Appeared.Find(concert => concert.IsThere(call.Now) && (ConcertType)MasterUtil.Get<MstEventConcerts>(concert.ConcertId).eventConcertType is ConcertType.SP or ConcertType.AnniversaryEncore);
        if (appeared is not null)
        {
            return new()
            {
                MstConcertId = appeared.ConcertId,
                Status = (int)PracticeState.Release,
                RemainTime = appeared.SecondsLeft(call.Now),
                ConcertLevel = appeared.Level,
                ConcertElement = (int)appeared.Element,
            };
        }
        if (turn.Type is EventTypes.RaidEvent && RaidConcerts.IsStoryOver(round))
            return new() { Condition = $@"「{RaidConcerts.Find(round, ConcertType.Normal).name}」を\n{RaidConcerts.ConcertsBeforeSpecial}回クリアするとあらわれる" };
        if (!round.Stages.Concerts.TryGetValue(id, out var stage))
            return new() { Condition = ConditionOf(turn, StageType.Concert, id) };
        if (season.Element == 0)
            season.Element = EventElements.Draw(call);
        return new() { MstConcertId = id, Status = (int)stage.State, ConcertLevel = 1, ConcertElement = (int)season.Element };
    }

    /// <summary>A concert that was broken off and has outlived its event, whose own lists are closed. The one that was begun last goes on first.</summary>
    public static PauseData LeftOpen(Call call)
    {
        var last = call.Player.Events.FindLast(round => round.Concerts.Open is not null);
        return Paused(call, last?.EventId == EventCalendar.OpenAt(call.Now)?.Id ? null : last);
    }

    private static PauseData Paused(Call call, EventRound? round) => round?.Concerts.Open is not { } open ? new() { CardFormations = new() } : new()
    {
        StageType = (int)StageType.Concert,
        MstId = open.ConcertId,
        EventId = round.EventId,
        ConcertLevel = open.Level,
        RemainTime = round.Concerts.Appeared.Find(concert => concert.ConcertId == open.ConcertId)?.SecondsLeft(call.Now) ?? 0,
        CardFormations = open.Formation,
        ChallengeCount = open.Plays,
        ConsumeSp = open.Sp,
        BoostRate = open.Boost,
        ConcertElement = (int)open.Element,
    };

    private static void Announce(Call call, EventTurn turn, StageSelecteventTypemstChapterIdContents contents, bool hadSp)
    {
        var (book, stories) = (call.Player.RoundOf(turn).Stages, EventStages.StoriesOf(turn.Id));
        StageAnswers.TellOfStages(book, [.. contents.PracticeStageList.Select(stage => stage.MstPracticeId)], [contents.ConcertStage!.MstConcertId, contents.SpConcertStage!.MstConcertId], contents);
        contents.IsFirstSpRelease = !hadSp && PlayerStatus.HasSp(call.Player);
        contents.ReleaseStoryList = [.. StoryAnswers.NewEventStories(call, stories), .. StoryAnswers.TakeNews(call, stories, StoryType.EventExtra, StoryType.EventLesson)];
        contents.IsStoryRelease = contents.ReleaseStoryList.Length > 0;
    }
}
