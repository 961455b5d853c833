/*
 * Plays through what a client asks for around the home screen: presents, stamina, bonuses,
 * banners, profile, tutorial and missions. A test starts a server with Come, sends typed requests
 * through the client and compares the answers. The server reads its clock from Now, so a test lets
 * time pass by setting that property between two calls. Call gives the typed answer and throws
 * RefusedException when the server refuses, while Ask gives the raw bytes. Since calls change the
 * stored player, their order within a test matters.
 */
using System.Text;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Paths;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using MasterModel;
using static Define.Banner;
using static Define.Event;

namespace Clubroom.Server.Tests;

/// <summary>Players on their way home, with the content that they get.</summary>
public sealed class HomeTests : GameTests
{
    [Fact]
    public async Task A_clock_that_was_wrong_for_a_while_costs_neither_stamina_nor_presents()
    {
        var client = await Come(PlayerSeed.Returning);
        var presents = (await client.Call(new PresentsGet())).Presents;
        // There has to be a present with a time limit, or the checks after the change of clock
        // would prove nothing.
        Assert.Contains(presents, present => present.LimitFlag);
        async Task<int> Stamina() => (await client.Call(new HeaderGet())).HeaderData!.UserStatus!.CurrentStamina;
        var stamina = await Stamina();

        var now = Now;
        // A year ahead the limited presents have run out and are no longer listed. Once the clock
        // is back, the full number must return, so they may only be left out of the answer and not
        // deleted.
        Now = now.AddYears(1);
        Assert.DoesNotContain((await client.Call(new PresentsGet())).Presents, present => present.LimitFlag);
        Now = now;
        Assert.Equal(presents.Length, (await client.Call(new PresentsGet())).Presents.Length);
        // Three days before the start, stamina must not fall. The hour added next counts from this
        // earlier time, so recovery has to go on from the set-back clock rather than wait three
        // days for it to catch up.
        Now = now.AddDays(-3);
        Assert.True(await Stamina() >= stamina);
        Now = Now.AddHours(1);
        Assert.True(await Stamina() > stamina);
    }

    /// <summary>It may refuse what it is asked for, but never fall over it.</summary>
    [Fact]
    public async Task Every_endpoint_answers()
    {
        // Prepares the player so that the filled requests below find something to work on: a card
        // 102 with the experience of level 50 and its last step of notes, an untaken campaign,
        // gacha points, tickets, an open birthday and a friend whose id the friend and board calls
        // use.
        var client = await Come(PlayerSeed.Returning, player =>
        {
            var full = player.Cards.Find(card => card.MstCardId == 102)!;
            (full.Exp, full.SkillStep) = (CardGrowth.ExpAt(50, full.Mst.rarity), CardRecord.NotesOf(full.Mst, isExtra: false)[^1].Step);
            player.TakenCampaigns = [];
            GachaCounter.AddPoints(player, 1, 450);
            player.Give(Item.Create(1, (int)ItemType.CardExchangeTicket, 2), Now.DateTime);
            player.Give(Item.Create(1, (int)ItemType.EventSkillCharacter, 1), Now.DateTime);
            player.BirthMonth = 0;
            player.Friends.Friends = [900_000_001];
        });
        // These ids are taken from the server's own answers, because what is on offer, waiting or
        // set as favourite depends on the content and the seed.
        var wish = (await client.Call(new GachaGet())).GachaDatas.First(gacha => gacha.Id == 1).UpperLimitData!.TargetCards[0].CardDetail!.MstCardId;
        var present = (await client.Call(new PresentsGet())).Presents[0].Id;
        var offer = (await client.Call(new TradeGet())).TradeContent!.TradeList[0];
        var card = (await client.Call(new ProfileGet())).WorkHistoryData!.FavoriteCard!.MstCardId;
        // Requests that need a body or particular ids. They are sent in the order written here,
        // since OrderBy keeps the order of equal keys, so a start comes before its result and a
        // concert before its replay. An endpoint left out of this list is still called below, but
        // with no body.
        RequestParameterBase[] filled =
        [
            new PtgLoginPost().Body(new() { token = "a device" }),
            new LoginPost().Body(new() { token = "a device" }),
            new PresentspresentIdReceivePost().Path(present),
            new ProfileuserIdGet().Path(0),
            new ProfileChangeUserNamePost().Body(new() { ChangeUserName = "ミオ" }),
            new ProfileChangeAdvNamePost().Body(new() { ChangeAdvName = "ミオ" }),
            new ProfileSetBirthdayPost().Body(new() { BirthMonth = 6, BirthDay = 21 }),
            new ProfileChangeIntroductionPost().Body(new() { ChangeIntroduction = "よろしく" }),
            new ProfileChangeAchievementPost().Body(new() { ChangeIndex = 1 }),
            new ProfileChangeFavoriteCardPost().Body(new() { CardId = card }),
            new ItemListExchangePost().Body(new() { ItemId = 1, ItemType = (int)ItemType.EventSkillCharacter, ExchangeNum = 1 }),
            new TradeExecPost().Body(new() { UserId = offer.UserId, SlotNum = offer.SlotNum, OutItem = offer.OutItem, InItem = offer.InItem, TradeNum = 1 }),
            new TradeDetailslotNumGet().Path(1),
            new TradeCompletePost().Body(new() { SlotNum = 1 }),
            new TradeRemovePost().Body(new() { SlotNum = 2 }),
            new TradeSettingPost().Body(new() { SlotNum = 3, OutItem = Item.Create(1, (int)ItemType.SkillCharacter, 0), InItem = Item.Create(2, (int)ItemType.SkillCharacter, 0), TradeNum = 1 }),
            new FriendSearchuserIdGet().Path(900_000_001),
            new FriendRequestuserIdPost().Path(900_000_001),
            new FriendAcceptuserIdPost().Path(900_000_001),
            new MyboardChangeDataPost().Body(new() { BoardId = 1, BoardData = OwnedBoard.Empty }),
            new MyboardChangeStatusPost().Body(new() { BoardId = 1, Status = 1 }),
            new MyboardUseruserIdBoardGet().Path(900_000_001),
            new MyboardGooduserIdSendPost().Path(900_000_001),
            new MypageSettingPost().Body(new() { CharaId = 2, CostumeId = 1 }),
            new PresentsReceivePost().Body(new() { PresentTabType = (int)Define.Present.TabType.All }),
            new StageSelecteventTypemstChapterIdGet().Path(0, 1),
            new PreparationstageTypemstStageIdGet().Path(1, 1),
            new PracticeStartPost().Body(new() { practice_id = 1, deck_id = 1 }),
            new PracticeResultPost().Body(new()),
            new ConcertPlaymstConcertIdPost().Path(1).Body(new() { deck_id = 1 }),
            new ConcertReplayGet(),
            new ConcertResultPost(),
            new DeckChangePost().Body(new() { DeckType = 1, DeckNo = 1, MstCardIds = [101, 201, 301, 401, 501] }),
            new DeckAutoPost().Body(new() { DeckType = 1, DeckNo = 1, StatusType = 1, Element = 1 }),
            new DeckNamePost().Body(new() { DeckType = 1, DeckNo = 1, DeckName = "五人" }),
            new RecoverypopupItemRecoveryPost().Body(new() { UseItemId = 1, UseItemType = 21, UseNum = 1 }),
            new RecoverypopupNotesRecoveryPost().Body(new() { UseItemId = 1, IsRecoveryStamina = true }),
            new StoryReleasePost().Body(new() { StoryType = 3, StoryId = 3 }),
            new CardsuserIdmstCardIdGet().Path(0, 102),
            new CardsmstCardIdChangeSettingPost().Path(102).Body(new()),
            new CardsEnhancemstCardIdLevelPost().Path(102).Body(new() { LevelItems = [Item.Create(1, 5, 1)] }),
            new CardsEnhancemstCardIdOverLimitPost().Path(102).Body(new()),
            new MissionReceiveRewardPost().Body(new() { MissionId = 1001, MissionTypeId = 1 }),
            new GachaExecPost().Body(new() { ButtonId = 12 }),
            new GachaResultPost().Body(new() { ButtonId = 12 }),
            new GachaTicketExecPost().Body(new() { ButtonId = 31 }),
            new GachaTicketResultPost().Body(new() { ButtonId = 31 }),
            new GachaFreeExecPost().Body(new() { ButtonId = 11 }),
            new GachaFreeResultPost().Body(new() { ButtonId = 11 }),
            new GachaUpperlimitExecPost().Body(new() { MstGachaId = 1, MstCardId = wish }),
            new CardsEnhancemstCardIdSkillPost().Path(104).Body(new() { StepTo = 1, UseNotes = true }),
            new CardsEnhancemstCardIdSkillExPost().Path(102).Body(new() { StepTo = 1 }),
            new CampaignSsrReceivePost().Body(new() { SsrCampaignType = 1, MstCardId = 104 }),
            new CardExchangeTicketmstExchangeTicketIdGet().Path(1),
            new CardExchangeTicketmstExchangeTicketIdReceivePost().Path(1).Body(new() { MstCardId = 104 }),
            new StudentNotebookmstCharaIdCostumePost().Path(1).Body(new() { CostumeId = 1 }),
            new RaidEventCharacterGiftmstCharaIdGiftPost().Path(1).Body(new() { EventGiftItem = new() { ItemId = 1, ItemType = (int)ItemType.EventSpecialItem, ItemNum = 1 } }),
            new EventTopPost().Body(new() { EventId = 1 }),
            new EventRankingPost().Body(new() { EventId = 1, ShowRank = 1 }),
            new EventNoticePost().Body(new() { EventId = 1 }),
            new StudentNotebookmstCharaIdBondsPost().Path(1).Body(new() { BondsItem = Item.Create(1, 7, 1) }),
        ];

        // Takes the remaining types from the table of endpoints, so a newly added endpoint is
        // tried without a change here. AssetInfoGet is left out because it answers with a bundle
        // and not with JSON.
        var others = Endpoint.All.Keys.Except(filled.Select(call => call.GetType())).Where(type => type != typeof(AssetInfoGet)).Select(Create);
        // Whoever has deleted the player gets no further answers.
        foreach (var request in filled.Concat(others).OrderBy(request => request is AccountDeletePost))
        {
            // Ask is used because a refusal is a valid outcome here and must not throw. The crash
            // is recognised by its text in the raw answer, so this check depends on the server's
            // exact wording.
            var answer = await client.Ask(request);
            // A call without a body may be refused; whatever else goes wrong is a fault of its rule.
            Assert.False(Encoding.UTF8.GetString(answer).Contains("The server failed."), $"{request.GetType().Name} ends in a crash.");
            // Only an accepted call has to carry the full answer, so a refusal isn't read as the
            // response type.
            if (ApiJson.Read<ApiBaseModel>(answer)!.status == ApiStatus.Ok)
                Assert.NotNull(ApiJson.Read(answer, request.ResponseType));
        }
    }

    [Fact]
    public async Task Every_day_has_its_event_and_its_gacha_and_all_that_is_on_offer_has_its_picture()
    {
        // Collects the pairs of category and id of the logos over all the days, to be checked
        // after the loop.
        var (client, seen) = (await Come(PlayerSeed.Returning), new HashSet<(int, int)>());
        using var bundle = Bundle.Open(await client.Ask(new AssetInfoGet()), offset: 0)!;
        // The catalog is read once as text and serves for all 60 days. A picture counts as present
        // if its path occurs somewhere in it.
        var catalog = Encoding.UTF8.GetString(bundle.Read(bundle.Find("Assets/asset_info.asset")!));
        // Now moves on a day after each round, so the same client meets 60 days in a row without
        // the server being started again.
        for (var day = 0; day < 60; day++, Now += TimeSpan.FromDays(1))
        {
            var home = await client.Call(new MypageGet());
            // Two logos are expected. The first is an event's; if that event is open, the second
            // belongs to a gacha, otherwise to another event.
            var (offers, logos) = (home.MypageDatas!, home.HeaderData!.UserStatus!.OpenBanners);
            var gachas = (await client.Call(new GachaGet())).GachaDatas.Select(gacha => gacha.Id).ToArray();
            // Between two events, both have a logo.
            Assert.Equal([(int)IconType.Events, (int)(logos[0].Status == (int)EventState.Opend ? IconType.Gachas : IconType.Events)], logos.Select(logo => logo.CategoryId));
            // A logo that is shown must have time left, from one second up to 16 days, which is
            // 1,382,400 seconds.
            Assert.All(logos, logo => Assert.InRange(logo.LimitSeconds, 1, 16 * 24 * 3600));
            // A logo or a piece of news that leads to a gacha must name one that GachaGet offers
            // on the same day, or the player would be sent to something closed.
            Assert.All(logos.Where(logo => logo.CategoryId == (int)IconType.Gachas), logo => Assert.Contains(logo.Id, gachas));
            Assert.All(offers.InformationPopup.Where(news => news.Category == 1), news => Assert.Contains(news.SceneValue, gachas));
            seen.UnionWith(logos.Select(logo => (logo.CategoryId, logo.Id)));

            // Gathers the paths of whatever the home screen shows that day, built by the same
            // Rpath methods for each kind of picture.
            string[] pictures =
            [
                Rpath.MypageBackgrounds(offers.BackgroundId),
                .. logos.Select(logo => Rpath.BannerButton((IconType)logo.CategoryId, logo.Id, logo.CardId)),
                .. offers.MypageBanners.Select(banner => Rpath.BannerIcon(IconType.Mypage, banner.MypageBannerIconId, 0)),
                .. offers.InformationPopup.Select(news => Rpath.BannerIcon((IconType)news.Category, news.IconId, news.CardId)),
                .. offers.CampaignPopup.Select(campaign => Rpath.CampaignIcon(campaign.CampaignIconId, isGrayOut: false)),
            ];
            // Assert.All passes on an empty list, so a lower bound makes sure that there were
            // pictures to look for.
            Assert.InRange(pictures.Length, 10, 99);
            Assert.All(pictures, picture => Assert.Contains(picture, catalog));
        }
        // The first set is the one that must be contained: these eight pairs have to turn up
        // within the 60 days, and further ones do no harm.
        Assert.Superset(new HashSet<(int, int)> { (1, 2), (1, 4), (1, 7), (1, 8), (2, 1), (2, 2), (2, 3), (2, 4) }, seen);
    }

    /// <summary>
    /// Makes a request from its type alone, with 1 for its ids and no body. Path is looked up at
    /// run time through dynamic, as the type isn't known when this is compiled; three values are
    /// passed even where the path has fewer ids.
    /// </summary>
    private static RequestParameterBase Create(Type type)
    {
        dynamic request = Activator.CreateInstance(type)!;
        return request.Path(1, 1, 1);
    }

    [Fact]
    public async Task A_returning_player_finds_the_club_as_it_was()
    {
        var client = await Come(PlayerSeed.Returning);
        Assert.False((await client.Call(new TutorialGet())).IsTutorial);
        // The number of notes is a string in this answer, unlike in NotesInfoGet, whose number is
        // reckoned with elsewhere.
        Assert.Equal("3250", (await client.Call(new ZkCommonGet())).FreeVirtualMoneyNum);

        var home = await client.Call(new MypageGet());
        var status = home.HeaderData!.UserStatus!;
        // The experience is a running total, so it has to lie between the totals at which this
        // rank and the next one begin.
        Assert.InRange(status.CurrentExp, status.CurrentRankExp, status.NextRankExp);
        Assert.NotEmpty(home.MypageDatas!.MypageStandCharaData!.Serifs);
        Assert.NotEmpty(home.MypageDatas.MypageBanners);
        Assert.True(home.IsNoticeOpen);
        // Opening the notices is what clears the mark; merely asking for the home screen leaves it
        // set.
        await client.Call(new NoticeOpenPost());
        Assert.False((await client.Call(new MypageGet())).IsNoticeOpen);

        await client.Call(new MypageSettingPost().Body(new() { CharaId = 3, CostumeId = 2 }));
        // Costume 9 is refused, and the answer below must still show costume 2: a refused setting
        // may not replace the one before.
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new MypageSettingPost().Body(new() { CharaId = 3, CostumeId = 9 })));
        var student = (await client.Call(new MypageGet())).MypageDatas!.MypageStandCharaData!;
        Assert.Equal((3, 2), (student.CharaId, student.CostumeId));
    }

    [Fact]
    public async Task A_new_player_registers_draws_and_comes_home()
    {
        var client = await Come(PlayerSeed.New);
        Assert.True((await client.Call(new TitleGet())).IsTermsServiceUpdate);
        // Agreeing has to be stored, since the title screen is asked again and must no longer want
        // it.
        await client.Call(new TitleTermsAgreePost().Body(new() { TermsServiceAgreeType = 2 }));
        Assert.False((await client.Call(new TitleGet())).IsTermsServiceUpdate);

        await client.Call(new TutorialProgressPost().Body(new() { TutorialProgress = 4 }));
        // A name with markup is answered with a flag and not with a refusal. This call only
        // checks: the profile further down still has the name 先生.
        Assert.True((await client.Call(new TutorialCheckNamePost().Body(new() { UserName = "<b>" }))).IsNgWord);
        // The first character of this name takes two UTF-16 units, so a rule that counts or cuts
        // by char could spoil it. The birthday is the date of Now, which the birthday button below
        // relies on.
        await client.Call(new TutorialRegisterUserDataPost().Body(new() { AdvName = "𠮷田", BirthMonth = 4, BirthDay = 10 }));
        // Registering and each of the skips moves the tutorial on by itself; the client sends a
        // progress number only once, above. The expected numbers show where a player who breaks
        // off would go on.
        await Expect(102);
        await client.Call(new TutorialPrologueSkipPost());
        await Expect(107);
        await client.Call(new TutorialPracticeSkipPost());
        await client.Call(new TutorialGachaPlayPost());
        // The draw is made twice and the second result is the one kept, as a player may draw again
        // before storing it.
        var draw = (await client.Call(new TutorialGachaPlayPost())).GachaResults;
        Assert.Equal(10, draw.Length);
        await client.Call(new TutorialGachaResultStoragePost());
        await client.Call(new BeginnerMissionPost());
        await Expect(115);
        await client.Call(new TutorialFinishPost());

        // Id 0 brings the caller's own profile, as the names compared next show.
        var profile = (await client.Call(new ProfileuserIdGet().Path(0))).WorkHistoryData!;
        Assert.Equal(("先生", "𠮷田", "4月10日"), (profile.UserName, profile.AdvName, profile.BirthDay));
        // Compared as sets, because a draw may hold the same card twice. The stored cards must
        // include the last draw and may include others.
        Assert.Superset(draw.Select(card => card.CardDetail!.MstCardId).ToHashSet(), profile.CardList.Select(card => card.MstCardId).ToHashSet());
        Assert.True((await client.Call(new MypageGet())).MypageDatas!.IsShowUserBirthdayButton);
        // The first call hands out the day's bonus, and the presents are counted after it. The
        // second call on the same day must still answer with the name, but add no present.
        await client.Call(new LoginBonusUserPost());
        var presents = (await client.Call(new PresentsGet())).Presents.Length;
        Assert.Equal("先生", (await client.Call(new LoginBonusUserPost())).UserName);
        Assert.Equal(presents, (await client.Call(new PresentsGet())).Presents.Length);

        async Task Expect(int progress) => Assert.Equal(progress, (await client.Call(new TutorialGet())).TutorialProgress);
    }

    [Fact]
    public async Task Every_line_counts_while_a_mission_wants_them_and_now_and_then_there_is_a_talk()
    {
        var client = await Come(PlayerSeed.Returning);
        var home = await Visit();
        // At first there is no talk, and 100 lines are still wanted.
        Assert.Equal((0, 100), (home.MypageAdvId, home.MypageStandCharaData!.SerifPriorities.Length));
        // Lines are reported one at a time, as they would be heard. If one were not counted, the
        // list on the next visit would not be empty and the mission would not be cleared.
        foreach (var line in home.MypageStandCharaData.SerifPriorities)
            await client.Call(new MypageSerifPost().Body(new() { Serifs = [new() { SerifId = line.SerifId, SerifType = line.SerifType }] }));
        home = await Visit();
        Assert.Equal((0, 0), (home.MypageAdvId, home.MypageStandCharaData!.SerifPriorities.Length));
        Assert.Single((await client.Call(new BeginnerMissionPost())).MissionDataList, mission => mission.Status == 2);

        // The third visit brings a talk, after two without one. Once it is reported as seen, the
        // next three visits must be free of talks, so visits are not interchangeable here: an
        // extra one could shift the result.
        var talk = (await Visit()).MypageAdvId;
        Assert.NotEqual(0, talk);
        await client.Call(new MypageAdvPost().Body(new() { MypageAdvId = talk, MypageAdvOrderId = 1 }));
        Assert.All(new[] { await Visit(), await Visit(), await Visit() }, visit => Assert.Equal(0, visit.MypageAdvId));

        async Task<MypageMypageDatas> Visit() => (await client.Call(new MypageGet())).MypageDatas!;
    }

    /// <summary>
    /// In 2027, which has no 29 February, the day before takes its place. In 2028 the 28th must not
    /// count, or the player would have two birthdays in that year.
    /// </summary>
    [Theory]
    [InlineData(2027, 2, 28, true)]
    [InlineData(2028, 2, 28, false)]
    [InlineData(2028, 2, 29, true)]
    public async Task Who_was_born_on_a_leap_day_has_a_birthday_every_year(int year, int month, int day, bool isBirthday)
    {
        // Set before Come, because the player is filled in and the server started with the time of
        // that moment.
        Now = new(year, month, day, 12, 0, 0, TimeSpan.FromHours(9));
        var client = await Come(PlayerSeed.Returning, player => (player.BirthMonth, player.BirthDay) = (2, 29));
        Assert.Equal(isBirthday, (await client.Call(new MypageGet())).MypageDatas!.IsShowUserBirthdayButton);
    }

    [Fact]
    public async Task Presents_leave_the_box_once_and_stay_when_the_player_can_hold_no_more()
    {
        var client = await Come(PlayerSeed.Returning);
        // A present without a time limit is picked, so the one taken isn't among those that run
        // out later in the test.
        var present = (await client.Call(new PresentsGet())).Presents.First(present => !present.LimitFlag);
        var taken = await client.Call(new PresentspresentIdReceivePost().Path(present.Id));
        Assert.Equal(present.Item!.ItemNum, taken.ReceivePresent!.ItemNum);
        Assert.DoesNotContain(taken.Presents, left => left.Id == present.Id);
        // Asking again for a present already taken gets the code for an expired one, as a warning,
        // and gives nothing a second time.
        var refusal = await Assert.ThrowsAsync<RefusedException>(() => client.Call(new PresentspresentIdReceivePost().Path(present.Id)));
        Assert.Equal((RvbExceptionCode.PRESENT_EXPIRED_CODE, ApiErrorModel.Warning), (refusal.Error.code, refusal.Error.severity));

        // After two days the limited presents have run out and a single one is left for receiving
        // all at once.
        Now += TimeSpan.FromDays(2);
        var left = (await client.Call(new PresentsGet())).Presents;
        Assert.Single(left);
        var all = await client.Call(new PresentsReceivePost().Body(new() { PresentTabType = 2 }));
        Assert.Equal(left[0].Item!.ItemId, Assert.Single(all.ReceivePresents).ItemId);
        // Receiving all from an empty box is refused with the same code, instead of answering with
        // an empty list.
        refusal = await Assert.ThrowsAsync<RefusedException>(() => client.Call(new PresentsReceivePost().Body(new() { PresentTabType = 2 })));
        Assert.Equal(RvbExceptionCode.PRESENT_EXPIRED_CODE, refusal.Error.code);
        // One entry from the single receipt and one from receiving all; presents that ran out
        // leave no history.
        Assert.Equal(2, (await client.Call(new PresentsHistoriesGet())).Histories.Length);
    }

    [Fact]
    public async Task Strength_comes_back_and_bonuses_come_with_the_day_that_begins_at_five()
    {
        // One minute before five, so the club's day is still that of 10 April although the
        // calendar says the 11th.
        Now = new(2026, 4, 11, 4, 59, 0, TimeSpan.FromHours(9));
        var client = await Come(PlayerSeed.Returning);
        var before = (await client.Call(new HeaderGet())).HeaderData!.UserStatus!;
        await client.Call(new LoginBonusCheckPost());
        var presents = (await client.Call(new PresentsGet())).Presents.Length;
        // A second check on the same day must not add presents, so the growth after five can only
        // come from the new day.
        await client.Call(new LoginBonusCheckPost());
        Assert.Equal(presents, (await client.Call(new PresentsGet())).Presents.Length);

        // Now it is 5:01 and the next day has begun. At least one present more is asked for, as
        // the number of bonuses depends on the content.
        Now += TimeSpan.FromMinutes(2);
        await client.Call(new LoginBonusCheckPost());
        Assert.InRange((await client.Call(new PresentsGet())).Presents.Length, presents + 1, int.MaxValue);

        // The 120 seconds are the two minutes that have passed since the header was read. With 200
        // seconds to the next point and an interval of 300, the clock moves 380 more and 500 have
        // gone by: one point after 200, another after 300, and a full interval lies ahead again.
        Now += TimeSpan.FromSeconds(before.StaminaRecoverySecondTime + before.StaminaRecoveryIntervalSec - 120);
        var after = (await client.Call(new HeaderGet())).HeaderData!.UserStatus!;
        Assert.Equal((before.CurrentStamina + 2, before.StaminaRecoveryIntervalSec), (after.CurrentStamina, after.StaminaRecoverySecondTime));
    }

    [Fact]
    public async Task Items_and_notes_restore_strength_beyond_its_measure_and_cost_what_they_say()
    {
        var client = await Come(PlayerSeed.Returning);
        // Time stands still in this test, so the differences from these values come from the calls
        // alone and not from natural recovery.
        var before = (await client.Call(new HeaderGet())).HeaderData!.UserStatus!;
        var item = (await client.Call(new RecoverypopupPost().Body(new() { IsRecoveryStamina = true }))).RecoveryItemList[0];
        // Uses up the whole stock of the first item listed. That is why none is left afterwards,
        // and why the same request is refused the second time.
        var use = new RecoverypopupItemRecoverySchemaPost { UseItemId = item.ItemId, UseItemType = item.ItemType, UseNum = item.ItemNum };
        var eaten = await client.Call(new RecoverypopupItemRecoveryPost().Body(use));
        Assert.Equal((before.CurrentStamina + eaten.RecoveryNum, 0, true), (eaten.RecoveryAfterNum, eaten.PossessionNum, eaten.IsUseAllItem));
        // The header sent along must already show the new value, so the client needn't ask for it
        // again.
        Assert.Equal(eaten.RecoveryAfterNum, eaten.HeaderData!.UserStatus!.CurrentStamina);
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new RecoverypopupItemRecoveryPost().Body(use)));

        var notes = (await client.Call(new NotesInfoGet())).FreeVirtualMoneyNum;
        // IsRecoveryStamina false turns the purchase to the other gauge: 5 points of SP for 80
        // notes. The price is checked against the notes read just before.
        var paid = await client.Call(new RecoverypopupNotesRecoveryPost().Body(new() { UseItemId = 2, IsRecoveryStamina = false }));
        Assert.Equal((before.CurrentSp + 5, notes - 80), (paid.RecoveryAfterNum, paid.PossessionFreeNotesNum));
    }

    [Fact]
    public async Task Deeds_bring_beginner_missions_forward_and_looking_at_them_hands_out_the_rewards()
    {
        // A new player for whom the tutorial is over, so the deed below can count towards the
        // missions at once.
        var client = await Come(PlayerSeed.New, player => player.IsTutorial = false);
        var toast = Assert.Single((await client.Call(new ProfileChangeIntroductionPost().Body(new() { ChangeIntroduction = "よろしく" }))).ToastInfo);
        Assert.True(toast.IsMissionClear);
        Assert.Equal(1, (await client.Call(new MypageGet())).MypageDatas!.ShowBeginnerMissionCount);
        // The first look still shows the mission with status 2 and hands out its reward in doing
        // so; the second look no longer finds it.
        Assert.Single((await client.Call(new BeginnerMissionPost())).MissionDataList, mission => mission.Status == 2);
        Assert.DoesNotContain((await client.Call(new BeginnerMissionPost())).MissionDataList, mission => mission.Status == 2);
        // The 50 notes must be there once after two looks; a reward given at each look would show
        // here as more.
        Assert.Equal(50, (await client.Call(new NotesInfoGet())).FreeVirtualMoneyNum);
    }
}
