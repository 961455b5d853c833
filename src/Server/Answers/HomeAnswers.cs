/*
 * Answers the home screen and takes in what the client reports back from it. Home gathers the
 * whole screen for the calling player, with offers from HomeOffers and background and lines from
 * HomeScenery. On its way it changes state: it counts the visit, ends an open draw and may start a
 * new day of spoken lines. The small posts record what was said or shown, and the next Home or
 * Student reads that to decide what to offer again. ChooseStudent changes who stands there and
 * sends back the same student data as Home.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>The home screen: who stands there and says what, the header, and what is on offer.</summary>
internal sealed class HomeAnswers : AnswerFamily
{
    private const int LinesAtOnce = 3;

    /// <summary>The student has something to talk about on every third visit, until the player has talked with her that day.</summary>
    private const int VisitsPerTalk = 3;

    public HomeAnswers()
    {
        On(new HeaderGet(), _ => new());
        On(new MypageGet(), Home);
        On(new MypageCheckGet(), call => new()
        {
            MypageBanners = HomeOffers.Banners(call.Now),
            InformationPopup = HomeOffers.News(call.Now),
            CampaignPopup = HomeOffers.Campaigns(call.Now),
        });
        // A campaign that is closed or unknown gives an empty list. OrderId is set before the
        // filter, so the third open campaign keeps 3 even when it comes alone.
        On(new CampaignPopupiconIdGet(), call => new()
        {
            CampaignPopup = [.. HomeOffers.Campaigns(call.Now).Where(campaign => campaign.CampaignIconId == call.Id())],
        });
        On(new MypageSettingPost(), ChooseStudent);
        On(new MypageSerifPost(), (call, spoken) =>
        {
            // SpokenLines takes every reported line and serves to find today's unheard ones in
            // Student. HomeLines belongs to the bond with the current student and isn't emptied
            // with the day.
            call.Player.Home.SpokenLines.AddRange(spoken.Serifs.Select(line => line.SerifId));
            var heard = call.Player.BondWith(call.Player.Home.CharacterId).HomeLines;
            // Except also removes repeats: if 7, 7 and 9 are reported and 9 is already there, only
            // 7 is added once.
            heard.AddRange([.. spoken.Serifs.Where(line => line.SerifType == (int)Define.Mypage.SerifType.Normal).Select(line => line.SerifId).Except(heard)]);
            // Counts once for each report, however many lines it holds.
            call.Player.Do(Deed.TalkAtHome);
        });
        // Keeps ConversationOf from offering another talk for the rest of this club day.
        On(new MypageAdvPost(), (call, _) => { call.Player.Home.TalkedAt = call.Now; });
        // Home only reads this flag, as it does the new chapter's id below, so both are announced
        // again until the client says they were displayed.
        On(new MypageStoryCompleteDisplayedPost(), call => { call.Player.Milestones.HasReadEverything = false; });
        On(new MypageChapterSixDisplayedPost(), call => { call.Player.Milestones.NewChapterId = 0; });
    }

    private static MypageContents Home(Call call)
    {
        call.Player.HearFromFriends(call.Desk.People, call.Now);
        var player = call.Player;
        // Raised before ConversationOf reads it, so the current visit counts: a talk can come on
        // visits 3, 6 and 9.
        player.Home.Visits++;
        player.NoteIntroductions();
        // May be null, which goes out as id 0 without a limit. An end that starts with 9999 counts
        // as no limit too.
        var ticket = CardOfferAnswers.NextTicket(player, call.Now);
        // A draw that was cut off has been paid for and given; the home shows once what it was.
        var hasDrawLeft = player.Gacha.Open is not null;
        // Must follow the check above, which would otherwise find nothing. From here on the gacha
        // result calls are refused until another draw is made.
        player.Gacha.Open = null;
        // During the tutorial the notices stay closed, and neither the guide to the club nor new
        // main stories are announced.
        return new()
        {
            IsNoticeOpen = !player.IsTutorial && Notices.LatestAt(call) > player.Home.NoticesReadAt,
            AchievementIds = [.. player.Milestones.Achievements],
            MypageDatas = new()
            {
                BackgroundId = HomeScenery.BackgroundOf(player, call.Now),
                StandCharaCanSelectIds = [.. Wardrobe.Students().Select(student => new MypageStandCharaCanSelectIds
                {
                    CharaId = student.id,
                    SetCostumeId = player.CostumeOf(student.id),
                    CostumeIds = player.CostumesOf(student.id),
                })],
                MypageAdvId = ConversationOf(player, call.Now),
                MypageStandCharaData = Student(player, call.Now),
                MypageSettingCharaData = new() { CharaId = player.Home.CharacterId, CostumeId = player.CostumeOf(player.Home.CharacterId) },
                IsExistGachaRecovery = hasDrawLeft,
                ExpireNoteHistory = player.TakeWarnings(0, call.Now),
                ThirtiethPaidNotesHistoryList = player.TakeWarnings(30, call.Now),
                TenthPaidNotesHistoryList = player.TakeWarnings(10, call.Now),
                IsShowUserBirthdayButton = player.IsBirthday(call.Now),
                MyBoardGood = player.TellOfLikes(call.Now),
                ExternalCampaignId = call.Desk.Conditions.ExternalCampaignId,
                MypageBanners = HomeOffers.Banners(call.Now),
                InformationPopup = HomeOffers.News(call.Now),
                CampaignPopup = HomeOffers.Campaigns(call.Now),
                IsSpecialCoinShop = CoinCounter.OpenTabs(call.Now).Any(tab => tab.isLimited != 0),
                SSRCampaignTutorialStatus = (int)CardOfferAnswers.StatusOf(player),
                CardExchangeTicketId = ticket?.id ?? 0,
                IsCardExchangeTicketLimit = ticket is not null && !ticket.endAt!.StartsWith("9999", StringComparison.Ordinal),
                IsShowBeginnerMissionButton = player.BeginnerStatus() is not Define.BeginnerMission.Status.Received,
                ShowBeginnerMissionCount = player.CountRewards(),
                IsShowBeginnerGuideToClub = !player.IsTutorial && !player.Deeds.ContainsKey(Deed.FinishPractice),
                ReleaseMainStoryDetails = player.IsTutorial ? [] : StoryAnswers.NewMainStories(call),
                IsStoryComplete = player.Milestones.HasReadEverything,
                RankingResult = player.TakeResult(call.Now),
                IsFirstReleaseChapterSix = player.Milestones.NewChapterId != 0,
                ReleaseChapterId = player.Milestones.NewChapterId,
                AdvName = player.AdvName,
                Gender = player.Gender,
            },
        };
    }

    private static MypageSettingContents ChooseStudent(Call call, MypageSettingSchemaPost choice)
    {
        var player = call.Player;
        // The costume must be both listed for this student and open. An unknown student without
        // costumes is refused here as well, before anything is changed.
        if (!player.CostumesOf(choice.CharaId).Any(costume => costume.MstCostumeId == choice.CostumeId && costume.IsOpen))
            throw new Refusal(RvbExceptionCode.ApiException, "その衣装はまだえらべません");

        // Set before Student is called, which reads the choice back from the player. The costume
        // is kept in the bond, so each student keeps her own when another takes her place.
        player.Home.CharacterId = choice.CharaId;
        player.BondWith(choice.CharaId).CostumeId = choice.CostumeId;
        // Comes before the reply is built, so that the beginner missions in it already count this
        // deed.
        player.Do(Deed.ChooseHomeStudent);
        return new()
        {
            MypageStandCharaData = Student(player, call.Now),
            IsShowBeginnerMissionButton = player.BeginnerStatus() is not Define.BeginnerMission.Status.Received,
            ShowBeginnerMissionCount = player.CountRewards(),
        };
    }

    /// <summary>
    /// The student at home with all lines for this hour. Those come first that nobody has heard today, and more while a
    /// mission wants her to be talked to: only the first ones are reported.
    /// </summary>
    private static MypageStandCharaData Student(Player player, DateTime now)
    {
        // The first call on a new club day empties the spoken lines. This has to happen before the
        // filter below, or yesterday's lines would still pass for heard.
        if (!ClubTime.IsSameDay(player.Home.SpokenDay, now))
            (player.Home.SpokenDay, player.Home.SpokenLines) = (now, []);

        // LinesOf puts the lines of special days first, and the filter keeps that order, so they
        // also lead among the unheard.
        var lines = HomeScenery.LinesOf(player, now).ToArray();
        var unheard = Array.FindAll(lines, line => !player.Home.SpokenLines.Contains(line.id));
        // With 5 unheard lines and none wanted, the first 3 are taken. With 1 unheard and 4
        // wanted, that one comes first and 3 follow from the shuffled lines, which may repeat it.
        // Each wanted talk adds a full shuffle, so even a single line fills the number. Without
        // lines, the result is empty. The wanted number must not be negative, or Range throws.
        var (first, wanted) = (Math.Min(LinesAtOnce, unheard.Length), player.CountMissing(Deed.TalkAtHome, now));
        return new()
        {
            CharaId = player.Home.CharacterId,
            CostumeId = player.CostumeOf(player.Home.CharacterId),
            Serifs = [.. lines.Select(line => new Serifs { SerifType = (int)Define.Mypage.SerifType.Normal, SerifId = line.id })],
            SerifPriorities = [.. unheard.Concat(Enumerable.Range(0, wanted).SelectMany(_ => lines.Shuffle())).Take(Math.Max(first, wanted))
                .Select(line => new SerifPriorities { SerifType = (int)Define.Mypage.SerifType.Normal, SerifId = line.id })],
        };
    }

    /// <summary>Another talk each day.</summary>
    private static int ConversationOf(Player player, DateTime now)
    {
        // An id without its last two digits is the student's: talk 1203 belongs to student 12.
        var talks = MasterUtil.GetTable<MstMypageConversations>().Where(talk => talk.id / 100 == player.Home.CharacterId).ToArray();
        // 0 means no talk. Otherwise the day number picks one, so it stays the same all day: with
        // 4 talks, day 10 gives index 2 and day 11 index 3. The check for an empty list also keeps
        // the remainder from dividing by zero.
        return player.IsTutorial || talks.Length == 0 || player.Home.Visits % VisitsPerTalk != 0 || ClubTime.IsSameDay(player.Home.TalkedAt, now)
            ? 0
            : talks[ClubTime.DayOf(now).DayNumber % talks.Length].id;
    }
}
