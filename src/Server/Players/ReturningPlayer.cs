using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Events;
using MasterModel;
using static Define.Rarity;
using static Define.Stage;
using static Define.Story;
using BoardStatus = Define.MyBoard.BoardStatus;

namespace Clubroom.Server.Players;

/// <summary>Somebody in the fourth month at the club, who is in the middle of everything.</summary>
internal static class ReturningPlayer
{
    /// <summary>The ranks reached on the practices; the last one that is open was never played.</summary>
    private static readonly ConcertRank[] Practices =
    [
        ConcertRank.S, ConcertRank.S, ConcertRank.A, ConcertRank.S, ConcertRank.B, ConcertRank.A, ConcertRank.B, ConcertRank.Non,
    ];

    /// <summary>The bonds with the students, from the closest friend to those who have just met. The second is about to rise.</summary>
    private static readonly int[] BondLevels = [18, 12, 9, 8, 6, 5, 4, 3, 3, 2, 1, 1];

    /// <summary>How often the player has practised with each of the students who have joined.</summary>
    private static readonly int[] Proficiencies = [34, 29, 17, 9, 12, 6, 2];

    /// <summary>Done since the step-up missions began: all of their first page but taking the rewards of other missions.</summary>
    private static readonly Dictionary<Deed, int> FirstSteps = new()
    {
        [Deed.FinishPractice] = 9, [Deed.ReadMainStory] = 2, [Deed.LevelCardUp] = 3, [Deed.TalkAtHome] = 5, [Deed.DrawCard] = 1,
        [Deed.GiveToStudent] = 1, [Deed.PlayConcert] = 3, [Deed.SaveFormation] = 1, [Deed.ReachRankA] = 3,
    };

    private const string
        PublicBoard = "1 1 1 4;62:105 -250 60 6 1.1;62:203 215 95 -5 1;64:1203 420 -130 4 0.8;66:11 -420 -150 -4 1;66:21 60 -150 3 1.1;109:31 -140 -170 0 1;67:1 470 190 12 0.7;67:3 -30 200 -8 0.8;73:2 240 -80 -3 1",
        PrivateBoard = "2 2 0 1;62:305 0 40 0 1.4;66:31 -300 -120 5 1.2;67:6 310 -130 -6 1.1";

    private const int EventPoints = 4_380, EarlierPoints = 6_200;
    private const int ReadMainStories = 9, ChapterProgress = 45, FeverGauge = 60;

    public static void Fill(Player player, DateTime now)
    {
        player.CreatedAt = now.AddDays(-100);
        (player.Name, player.AdvName, player.Comment) = ("ミオ", "ミオ", "毎日すこしずつ練習中です♪");
        (player.Gender, player.BirthMonth, player.BirthDay) = (1, 6, 21);
        (player.IsTutorial, player.IsAskedToRate) = (false, true);
        (player.Exp, player.LoginBonuses.Days) = (24_680, 95);
        player.Stamina.Value = 38;

        player.Deeds = new() { [Deed.FinishPractice] = 32, [Deed.PlayConcert] = 6, [Deed.WinChapterConcert] = 1, [Deed.RaiseCardLevel] = 49, [Deed.RaiseBond] = BondLevels[0] };
        player.ReceivedBeginnerMissions = [1, 2, 3, 4, 12];
        player.TurnMissions(now);
        // Two practices today, and a concert this week.
        player.TallyOf(MissionKind.Daily, now)!.Before[Deed.FinishPractice] -= 2;
        player.TallyOf(MissionKind.Weekly, now)!.Before[Deed.FinishPractice] -= 9;
        player.TallyOf(MissionKind.Weekly, now)!.Before[Deed.PlayConcert] -= 1;
        if (StepupMissions.Running(now) is { } stepup)
        {
            foreach (var (deed, times) in FirstSteps)
                player.StepupTally(stepup, now).Before[deed] = player.Deeds.GetValueOrDefault(deed) - times;
        }
        player.Do(Deed.LogIn);

        AddCards(player, now);
        AddItems(player, now);
        AddBonds(player, now);
        AddStages(player, now);
        AddStories(player, now);
        AddEvents(player, now);
        player.FreeNotes = 3_250;
        player.TakenCampaigns = [Define.Campaign.SsrCampaignType.Tutorial];
        player.Milestones = new();
        player.NotePurchases = [new() { Bought = 580, Left = 120, BoughtAt = now.AddDays(-40) }];
        player.Purchases.BirthDate = new(1994, player.BirthMonth, player.BirthDay);
        player.Purchases.Granted = [new() { Transaction = "an earlier one", ProductId = 3, Price = 1200, At = now.AddDays(-40) }];

        WearTitles(player, now);
        Befriend(player, now);
        OfferThings(player, now);
        Decorate(player, now);

        player.TakeBonuses(now, (_, _) => { });
        RememberBirthdays(player, now);
        player.LoginBonuses.Logins.Note(now);
        player.Box = new();
        player.Send(Item.Create(1, (int)ItemType.FreeMoney, 100), "定期演奏会の成功をお祝いして", now.AddDays(-2));
        player.Send(Item.Create(2, (int)ItemType.StaminaRecovery, 2), "差し入れです", now.AddHours(-5), keptFor: TimeSpan.FromDays(7));
        player.Send(Item.Create(1, (int)ItemType.Medal, 50), "デコボードに「いいね」がつきました", now.AddHours(-1), keptFor: TimeSpan.FromHours(30));
    }

    /// <summary>The kinds of items of which a player keeps a stock.</summary>
    public static (ItemType Kind, IMstItem[] Items)[] Stock() =>
    [
        (ItemType.CardBuildUp, MasterUtil.GetTable<MstItemCardExps>()),
        (ItemType.CardPoint, MasterUtil.GetTable<MstItemCardOverlimits>()),
        (ItemType.CharaFamiliarity, MasterUtil.GetTable<MstItemBonds>()),
        (ItemType.StaminaRecovery, MasterUtil.GetTable<MstItemStaminaRecoveries>()),
        (ItemType.SPRecovery, MasterUtil.GetTable<MstItemSpRecoveries>()),
        (ItemType.SkillElement, MasterUtil.GetTable<MstItemCardSkillElements>()),
        (ItemType.SkillCharacter, MasterUtil.GetTable<MstItemCardSkillCharacters>()),
        (ItemType.SkillInstrument, MasterUtil.GetTable<MstItemCardSkillInstruments>()),
        (ItemType.GachaTicket, MasterUtil.GetTable<MstItemGachaTickets>()),
    ];

    /// <summary>What else the storeroom has a place for: things of events, and keys for a single card.</summary>
    private static (ItemType Kind, IMstItem[] Items)[] Rest() =>
    [
        (ItemType.LimitedStagePoint, MasterUtil.GetTable<MstItemEventSpRecoveries>()),
        (ItemType.LimitedStamina, MasterUtil.GetTable<MstItemEventStaminaRecoveries>()),
        (ItemType.EventWhiteDayPresent, MasterUtil.GetTable<MstItemEventWhiteDayPresents>()),
        (ItemType.EventPointboost, MasterUtil.GetTable<MstItemEventPointBoosts>()),
        (ItemType.EventChallengeRecovery, MasterUtil.GetTable<MstItemEventChallengeCounts>()),
        (ItemType.EventConcertTicket, MasterUtil.GetTable<MstItemEventConcertExecTickets>()),
        (ItemType.SpecialVirtualCoin, MasterUtil.GetTable<MstItemCoinShopCurrencies>()),
        (ItemType.CardExchangeTicket, MasterUtil.GetTable<MstItemCardExchangeTickets>()),
        (ItemType.EventSkillCharacter, MasterUtil.GetTable<MstItemCardSkillEventCards>()),
    ];

    /// <summary>The ordinary cards of every student, and of every other one the best.</summary>
    private static void AddCards(Player player, DateTime now)
    {
        foreach (var card in Seeds.CardsOf(RarityType.R).Concat(Seeds.CardsOf(RarityType.SR)).Concat(Seeds.CardsOf(RarityType.SSR).Where((_, i) => i % 2 == 0)))
            player.AddCard(card.id, now.AddDays(-card.id % 90));
        foreach (var card in player.Cards)
        {
            var rarity = card.Mst.rarity;
            card.Exp = CardGrowth.ExpAt(level: 10 + card.MstCardId * 7 % 40, rarity);
            card.OverLimit = rarity == (int)RarityType.SR ? 1 + card.MstCardId % 3 : 0;
            card.SkillStep = card.MstCardId % 4;
        }
        foreach (var card in player.Cards.Where(card => card.Mst.rarity == (int)RarityType.SR).DistinctBy(card => card.Mst.mstCharacterId))
            FillRecord(card);
        player.FavoriteCardId = player.Cards[^1].MstCardId;
    }

    /// <summary>A student's favourite: its record is full, and of the second one some notes are too.</summary>
    private static void FillRecord(OwnedCard card)
    {
        const int level = 60;
        (card.Exp, card.OverLimit) = (CardGrowth.ExpAt(level, card.Mst.rarity), card.Mst.maxOverLimit);
        card.SkillStep = CardRecord.NotesOf(card.Mst, isExtra: false)[^1].Step;
        card.SkillStepEx = CardRecord.NotesOf(card.Mst, isExtra: true)[^1].Step - card.Mst.mstCharacterId % 3;
    }

    /// <summary>Some friends, of whom one has been banned since; one who is asked, and two who are asking. One of them has no room left.</summary>
    private static void Befriend(Player player, DateTime now)
    {
        var teachers = MasterUtil.GetTable<Teacher>().ToLookup(teacher => teacher.isBanned == 1 || teacher.friendNum == FriendBook.MaxFriends, teacher => teacher.id);
        int[] others = [.. teachers[false]];
        var banned = MasterUtil.GetTable<Teacher>().First(teacher => teacher.isBanned == 1).id;
        player.Friends = new()
        {
            Friends = [.. others[..5], banned],
            Sent = [new() { Id = others[5], At = now.AddMinutes(-20) }],
            Received = [new() { Id = others[6], At = now.AddHours(-3) }, new() { Id = teachers[true].First(id => id != banned), At = now.AddDays(-1) }],
            HeardAt = now,
        };
    }

    /// <summary>One offer is used up by now, another half; the third place is empty.</summary>
    private static void OfferThings(Player player, DateTime now)
    {
        player.PutUp(Offer(1, ItemType.SkillCharacter, given: 5, wanted: 1, num: 8), now.AddHours(-9));
        player.PutUp(Offer(2, ItemType.SkillInstrument, given: 5, wanted: 1, num: 20), now.AddHours(-3));
        player.ServeVisitors(now);

        static TradeSettingSchemaPost Offer(int slot, ItemType kind, int given, int wanted, int num) =>
            new() { SlotNum = slot, OutItem = Item.Create(given, (int)kind, 0), InItem = Item.Create(wanted, (int)kind, 0), TradeNum = num };
    }

    /// <summary>The player has looked at the first titles, and not yet at the last plates and pin badges.</summary>
    private static void WearTitles(Player player, DateTime now)
    {
        player.EarnTitles(now);
        foreach (var title in player.Titles.Owned.GroupBy(owned => owned.Title.IsPinBadge).SelectMany(titles => titles.SkipLast(2)))
            title.IsSeen = true;
        player.Titles.Wear(new(ItemType.DefaultAchieve, 2), 0);
        player.Titles.Wear(new(ItemType.CharaAchieve, 1, Owner: 1), 1);
    }

    /// <summary>A public board with something of every kind, a private and an empty one. The last title is new to the board.</summary>
    private static void Decorate(Player player, DateTime now)
    {
        (ItemType Kind, IMstItem[] Items)[] things =
        [
            (ItemType.Sticker, MasterUtil.GetTable<MstStickers>()), (ItemType.Interior, MasterUtil.GetTable<MstInteriors>()),
            (ItemType.Board, MasterUtil.GetTable<MstBoardBodies>()), (ItemType.BoardFrame, MasterUtil.GetTable<MstBoardFrames>()),
        ];
        foreach (var portrait in player.Cards.SelectMany(PortraitsOf))
            player.Give(portrait, now);
        foreach (var (kind, items) in things)
        {
            foreach (var item in items.Take(items.Length * 2 / 3).Where(item => player.Count(kind, item.id) == 0))
                player.Give(Item.Create(item.id, (int)kind, 1), now.AddDays(-item.id));
        }

        var boards = player.Boards;
        boards.Boards[0] = new() { Status = BoardStatus.Public, Layout = TeacherBoards.Read(PublicBoard).Write() };
        boards.Boards[1] = new() { Status = BoardStatus.Private, Layout = TeacherBoards.Read(PrivateBoard).Write() };
        boards.PublicSince = now.AddDays(-1);
        boards.Published = ["the first"];
        boards.Tell(player.ListDecorations().SkipLast(1));

        int[] cast = [.. People.Cast.Select(person => person.Id)];
        player.WaitForVisitors(now);
        player.Likes.Received.ForEach(like => like.IsNew = false);
        player.Likes.TotalReceived += 48;
        player.Likes.Sent = [.. cast.Take(9).Select((id, i) => new Like { Id = id, At = now.AddHours(-10 - i * 7) })];
    }

    /// <summary>What the steps of a card's record have brought for boards.</summary>
    private static IEnumerable<Item> PortraitsOf(OwnedCard card) =>
        CardRecord.NotesOf(card.Mst, isExtra: false).Where(note => note.Step <= card.SkillStep)
            .Concat(CardRecord.NotesOf(card.Mst, isExtra: true).Where(note => note.Step <= card.SkillStepEx))
            .Select(note => note.Prizes).OfType<Item>().Where(prize => (ItemType)prize.ItemType is ItemType.BeforePortrait or ItemType.AfterPortrait);

    /// <summary>Those that students have had since the player came.</summary>
    private static void RememberBirthdays(Player player, DateTime now)
    {
        foreach (var day in Enumerable.Range(1, (now - player.CreatedAt).Days).Select(days => now.AddDays(-days)))
        {
            foreach (var birthday in player.DueBirthdays(day))
                player.TakeBirthday(birthday, day, (_, _) => { });
        }
    }

    private static void AddItems(Player player, DateTime now)
    {
        player.Give(Item.Create(1, (int)ItemType.VirtualCoin, 486_200), now);
        player.Give(Item.Create(1, (int)ItemType.Medal, 640), now);
        player.Give(Item.Create(2, (int)ItemType.CharaFamiliarityBirthDay, 1), now);
        foreach (var (kind, items) in Stock())
        {
            foreach (var item in items)
                player.Give(Item.Create(item.id, (int)kind, 3 + item.id * 5 % 30), now);
        }
        foreach (var (kind, items) in Rest())
        {
            if (Array.Find(items, item => Period.Of(item.startAt, item.endAt).Includes(now)) is { } item)
                player.Give(Item.Create(item.id, (int)kind, kind is ItemType.EventSkillCharacter ? 7 : 1), now);
        }
    }

    private static void AddBonds(Player player, DateTime now)
    {
        foreach (var (student, level) in Wardrobe.Students().Zip(BondLevels))
        {
            var levels = Bonds.Thresholds(student.id);
            player.Deepen(student.id, student.id == 2 ? levels[level] - 5 : levels[level - 1] + level, now);
        }
    }

    /// <summary>The first chapter is done, the second half-way.</summary>
    private static void AddStages(Player player, DateTime now)
    {
        var stages = player.Stages;
        stages.Chapters = new() { [1] = new() { Progress = 100 }, [2] = new() { Progress = ChapterProgress, Fever = FeverGauge } };
        stages.LastChapterId = 2;
        foreach (var (practice, rank) in MasterUtil.GetTable<MstPractices>().Zip(Practices))
        {
            var score = rank switch { ConcertRank.S => practice.borderS, ConcertRank.A => practice.borderA, _ => practice.borderB };
            stages.Practices[practice.id] = rank is ConcertRank.Non ? new() : new() { Runs = 4, BestRank = rank, BestScore = score + 40 };
        }
        var concert = MasterUtil.Get<MstConcerts>(1);
        stages.Concerts[concert.id] = new() { Runs = 6, BestRank = ConcertRank.A, BestScore = concert.borderA + 1_200 };
        player.OpenWhatIsDue(now);
        foreach (var (student, proficiency) in stages.Students.Values.Zip(Proficiencies))
            student.Proficiency = proficiency;
    }

    /// <summary>The player knows how earlier events ended. Of this one a few prizes are won, the next is just ahead, and one student lacks a single gift.</summary>
    private static void AddEvents(Player player, DateTime now)
    {
        foreach (var (id, period) in MasterUtil.GetTable<MstEvents>().Select(mst => (mst.id, Period.Of(mst.startAt, mst.endAt))).Where(e => player.CreatedAt < e.Item2.Start && e.Item2.End < now).OrderBy(e => e.Item2.Start))
            player.Events.Add(new() { EventId = id, Start = period.Start, Points = EarlierPoints * id });
        while (player.TakeResult(now) is not null) { }

        if (EventCalendar.OpenAt(now) is not { } turn || EventGifts.Running(now) is not { } keepsake)
            return;
        player.GainPoints(turn, EventPoints, now);
        player.Give(Item.Create(keepsake.id, (int)ItemType.EventSpecialItem, 24), now);
        player.GiveKeepsakes(turn, student: 1, EventGifts.Needed);
        player.GiveKeepsakes(turn, student: 2, EventGifts.Needed - 1);
        player.GiveKeepsakes(turn, student: 9, 2 * EventGifts.Needed);
    }

    /// <summary>Of every kind some are read, some new and some locked. The player has been told of all, but not of the stages that wait for a first practice.</summary>
    private static void AddStories(Player player, DateTime now)
    {
        player.OpenWhatIsDue(now);
        foreach (var story in player.Stories.Stories)
            story.IsRead = story.Type is StoryType.Main ? story.Id <= ReadMainStories : story.Id % 2 == 1;
        player.OpenWhatIsDue(now);
        player.Stories.Find(StoryType.Main, 7)!.IsFavorite = true;
        player.Stories.AnnouncedPages = 2;
        foreach (var story in player.Stories.Stories)
            story.IsAnnounced = true;
        foreach (var opened in player.Stages.All)
            opened.IsAnnounced = true;
        foreach (var practice in player.Stages.Practices.Values)
            practice.IsAnnounced = practice.Runs > 0;
    }
}
