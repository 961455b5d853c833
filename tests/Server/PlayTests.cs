/*
 * Plays practices and concerts through the client's calls and compares the answers with each other
 * and with the stored player. A play goes from preparation to start, may be paused or found again
 * by a client that comes back, and ends with a result call that books it once. News about opened
 * stages, stories and chapters is read afterwards from the result, the map and the chapter list,
 * and the popup calls acknowledge stories and chapters. Formations are saved under a one-based
 * number but read from zero-based arrays, so deck 4 is entry 3. One test needs no client and only
 * measures the students' lines in the master table.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Answers;
using Clubroom.Server.Players;
using MasterModel;
using static Define.CardSkill;
using static Define.Stage;

namespace Clubroom.Server.Tests;

/// <summary>Practices and concerts from their preparation to their result.</summary>
public sealed class PlayTests : GameTests
{
    private const int Practice = (int)StageType.Practice, Concert = (int)StageType.Concert;

    /// <summary>All stages open, and strength without end.</summary>
    private static void OpenAll(Player player)
    {
        // TryAdd leaves the entries that the seeded player already has untouched and only fills in
        // those that are missing.
        foreach (var chapter in MasterUtil.GetTable<MstChapters>())
            player.Stages.Chapters.TryAdd(chapter.id, new() { Progress = 10 });
        foreach (var practice in MasterUtil.GetTable<MstPractices>())
            player.Stages.Practices.TryAdd(practice.id, new());
        foreach (var concert in MasterUtil.GetTable<MstConcerts>())
            player.Stages.Concerts.TryAdd(concert.id, new());
        foreach (var student in MasterUtil.GetTable<MstStageCharacters>())
            player.Stages.Students.TryAdd(student.id, new());
        (player.Stamina.Value, player.Sp.Value) = (99_999, 9_999);
    }

    /// <summary>Her balloon has two rows of 18 letters.</summary>
    [Fact]
    public void Every_student_has_four_things_to_say_to_each_rank_that_fit_her_balloon()
    {
        var lines = MasterUtil.GetTable<ResultLine>();
        // Twelve students with three ranks make 36 pairs, and four lines for each pair make 144
        // lines in all.
        var said = lines.CountBy(line => (line.characterId, line.rank)).ToArray();
        Assert.Equal(12 * 3, said.Length);
        Assert.All(said, ranked => Assert.Equal(4, ranked.Value));
        // The text holds a backslash followed by the letter n, not a real line break, so the split
        // looks for those two characters. Besides 18 letters in a row, both rows together may have
        // no more than 29: 18 and 11 fit, 18 and 12 do not.
        Assert.All(lines, line => Assert.True(line.text.Split("\\n") is { Length: <= 2 } rows && rows.All(row => row.Length <= 18) && rows.Sum(row => row.Length) <= 29, line.text));
    }

    [Fact]
    public async Task What_is_predicted_comes_out_whatever_the_formation()
    {
        var client = await Come(PlayerSeed.Returning, OpenAll);
        // The fixed seed makes this test shuffle the same teams and pick the same stages on every
        // run, so a failure can be repeated.
        var (random, cards) = (new Random(7), (await client.Call(new PreparationCardsGet())).Cards);
        for (var round = 0; round < 40; round++)
        {
            random.Shuffle(cards);
            // The first five cards after the shuffle become deck 4 for both stage types, so the
            // prediction and the play below use the same team.
            int[] team = [.. cards.Take(5).Select(card => card.MstCardId)];
            foreach (var type in new[] { Practice, Concert })
                await client.Call(new DeckChangePost().Body(new() { DeckType = type, DeckNo = 4, MstCardIds = team }));

            var practice = 1 + random.Next(18);
            var plan = await client.Call(new PreparationstageTypemstStageIdGet().Path(Practice, practice));
            var play = (await client.Call(new PracticeStartPost().Body(new() { practice_id = practice, deck_id = 4 }))).Data!;
            // The prediction covers the formation's share only. The students' own scores from the
            // plan have to be added before it can equal the sum that the started practice reports.
            Assert.Equal(
                plan.FormationDataArray[3].EvaluationPredictionValue + plan.StageCharacters.Sum(student => student.Score),
                play.Characters.Sum(student => student.Score));

            var concert = MasterUtil.Get<MstConcerts>(1 + random.Next(3));
            plan = await client.Call(new PreparationstageTypemstStageIdGet().Path(Concert, concert.id));
            var show = await client.Call(new ConcertPlaymstConcertIdPost().Path(concert.id).Body(new() { deck_id = 4 }));
            // For a concert it is the stage bonus that the prediction leaves out.
            Assert.Equal(plan.FormationDataArray[3].EvaluationPredictionValue + concert.stageBonus, show.ResultScore);
            Assert.Equal(show.ResultScore, Watch(show, concert));
        }
    }

    /// <summary>The score as the concert's screen adds it up: skills at once, or with the support or the unison skill that they wait for.</summary>
    private static int Watch(ConcertPlaymstConcertIdContents show, MstConcerts concert)
    {
        var score = show.TotalCardParam + concert.stageBonus;
        // A lookup gives an empty group for a type that nobody has, so concerts without support or
        // unison skills need no special case below.
        ILookup<SkillTableType, CardSkill> skills = show.CardSkills.ToLookup(skill => (SkillTableType)Util.CardSkill.GetSkillData(skill.MstCardId).SkillType);
        // Skill types that sort before Support count at once. This relies on the order of the
        // enum's values, with the types that wait coming from Support on.
        score += skills.Where(group => group.Key < SkillTableType.Support).Sum(group => group.Sum(skill => skill.AddNum));
        // A unison skill adds its own number and those of the card skills that name it as their
        // stock target. A card skill whose unison does not occur in the show adds nothing, which
        // is why these are summed per unison and not as one group.
        foreach (var unison in show.UnisonSkills)
            score += unison.AddNum + skills[SkillTableType.Unison].Where(skill => Util.CardSkill.GetSkillData(skill.MstCardId).StockTargetId == unison.UnisonSkillId).Sum(skill => skill.AddNum);
        return score + show.SupportPoint + skills[SkillTableType.Support].Sum(skill => skill.AddNum);
    }

    [Fact]
    public async Task A_practice_can_be_played_back_as_it_is_written()
    {
        var client = await Come(PlayerSeed.Returning, OpenAll);
        var (skills, fevers, drops) = (0, 0, 0);
        for (var round = 0; round < 30; round++)
        {
            // Rounds 0 to 17 play practices 1 to 18, and rounds 18 to 29 play 1 to 12 once more.
            var play = (await client.Call(new PracticeStartPost().Body(new() { practice_id = 1 + round % 18, deck_id = 1 }))).Data!;
            Assert.Equal((5, 8), (play.Waves.Length, play.Characters.Length));
            // The opening wave is left out. The other four must use the timelines 1 to 4 once
            // each, in whatever order.
            Assert.Equal([1, 2, 3, 4], play.Waves.Skip(1).Select(wave => wave.TimelineId).Order());
            Assert.All(play.Characters, student => Assert.True(student.Score > 0 && MasterUtil.Find<MstInstruments>(student.InstrumentId) is not null));
            var gauge = play.Fever;
            foreach (var wave in play.Waves)
            {
                // Seat 3 is taken in every wave, whatever the number of students in it.
                Assert.Contains(wave.Characters, student => student.PracticeOrder == 3);
                // Seats outside 1 to 5 are filtered out and doubles are merged, so the counts
                // agree only if each student has a valid seat to herself.
                Assert.Equal(wave.Characters.Length, wave.Characters.Select(student => student.PracticeOrder).Where(seat => seat is >= 1 and <= 5).Distinct().Count());
                // DeckIndex counts from one, hence the subtraction. Nobody may appear twice in the
                // same wave.
                Assert.Equal(wave.Characters.Length, wave.Characters.DistinctBy(student => play.Characters[student.DeckIndex - 1].CharacterId).Count());
                Assert.True(wave.Characters.Count(student => student.SkillId != 0) <= 1);
                Assert.All(wave.Characters.SelectMany(student => student.DropItems), item => Assert.NotNull(Util.Item.GetMstItem(item)));
                // A brace left in a message would be a placeholder that was never filled in.
                Assert.DoesNotContain(wave.LogMessages, line => line.Message.Contains('{'));
                skills += wave.Characters.Count(student => student.SkillId != 0);
                drops += wave.Characters.Sum(student => student.DropItems.Length);
            }
            foreach (var wave in play.Waves.Skip(1))
            {
                // A wave starts with the gauge that the wave before it left behind, and it is a
                // fever wave exactly when that gauge is full.
                Assert.Equal((gauge, gauge == play.FeverMax), (wave.FeverBefore, wave.IsFever));
                // In a fever the gauge stays full while waves of it remain and falls to 0 with the
                // last one. Outside a fever the value is compared with itself, so nothing is
                // demanded of it here; the next wave's start checks that it is carried on.
                Assert.Equal(wave.IsFever && wave.FeverRemain == 0 ? 0 : wave.IsFever ? play.FeverMax : wave.FeverAfter, wave.FeverAfter);
                gauge = wave.FeverAfter;
                fevers += wave.IsFever ? 1 : 0;
            }
            Assert.Equal(gauge, play.AfterFever);
            // Books the practice, so that none is left open when the next round starts.
            await client.Call(new PracticeResultPost().Body(new()));
        }
        // Thirty practices of five waves make 150 waves with at most one skill each, so 30 to 90
        // means a skill in one to three of five waves. Fevers are counted in the last four waves
        // only, 120 in all. The bounds are wide because they check a frequency and not an exact
        // course.
        Assert.InRange(skills, 30, 90);
        Assert.InRange(fevers, 20, 80);
        Assert.InRange(drops, 400, 700);
    }

    [Fact]
    public async Task A_result_is_booked_once_even_if_the_program_ends_before_it()
    {
        // Whom the campaign of cakes wants to see.
        var client = await Come(PlayerSeed.Returning, player => player.Formations.Practice[0].CardIds = [605, 904, 104, 804, 302]);
        var before = (await client.Call(new HeaderGet())).HeaderData!.UserStatus!;
        var play = (await client.Call(new PracticeStartPost().Body(new() { practice_id = 8, deck_id = 1, exec_count = 3 }))).Data!;
        var practice = MasterUtil.Get<MstPractices>(8);
        // Stamina for all three runs is taken at the start, before any result has been asked for.
        Assert.Equal(before.CurrentStamina - 3 * practice.consumeStamina, (await client.Call(new HeaderGet())).HeaderData!.UserStatus!.CurrentStamina);

        // A wave beyond the end is cut down to the last index: with five waves, 999 becomes 4.
        await client.Call(new PracticePausePost().Body(new() { practice_wave = 999 }));
        Assert.Equal(play.Waves.Length - 1, (await client.Call(new PracticeeventIdProgressDataGet().Path(0))).Data!.CurrentWave);
        await client.Call(new PracticePausePost().Body(new() { practice_wave = 3 }));
        client = await ComeAgain();
        // The open practice is told on the map of chapter 1 although practice 8 is listed in
        // chapter 2, together with the number of runs it was started with.
        Assert.Equal((8, 3), await Paused());
        var open = (await client.Call(new PracticeeventIdProgressDataGet().Path(0))).Data!;
        // The same UuId shows that the practice was taken up again and not started anew.
        Assert.Equal((play.UuId, 3), (open.UuId, open.CurrentWave));

        // Taken before the result, so that the difference from the later state is just what the
        // result gave.
        var owned = Stored();
        var result = await client.Call(new PracticeResultPost().Body(new()));
        Assert.Equal((0, 0), await Paused());
        // With the practice booked there is nothing left to settle, so asking again is refused
        // instead of paying twice.
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new PracticeResultPost().Body(new())));

        var after = (await client.Call(new HeaderGet())).HeaderData!.UserStatus!;
        // Three runs cost three times the practice's stamina and bring 30 times that figure, which
        // is ten points of experience for each point of stamina spent.
        Assert.Equal(before.CurrentExp + 30 * practice.consumeStamina, after.CurrentExp);
        Assert.Equal((5, 3), (result.Cards.Length, result.ResultDetails.Length));
        Assert.All(result.ResultDetails, run => Assert.Single(run.DropItems, item => item.ItemType == (int)ItemType.CharaFamiliarityBirthDay));
        // The total list must hold the drops of the single runs added up. Both sides are merged
        // and sorted first, so neither order nor grouping matters.
        Assert.Equal(CountsOf(result.ResultDetails.SelectMany(run => run.DropItems)), CountsOf(result.DropItems));
        var cards = (await client.Call(new PreparationCardsGet())).Cards;
        // LevelExp is the experience before the result; with the gain added it must match what the
        // card list reports now.
        Assert.All(result.Cards, card => Assert.Equal(card.LevelExp + card.GainLevelExp, cards.First(own => own.MstCardId == card.CardDetail!.MstCardId).CurrentExp));

        var stage = (await client.Call(new StageSelecteventTypemstChapterIdGet().Path(0, 2))).PracticeStageList.First(stage => stage.MstPracticeId == 8);
        Assert.Equal([stage.Achieve1, stage.Achieve2, stage.Achieve3], result.Achieves.Select(goal => goal.IsCleard));
        var gained = Stored();
        // Every drop except coins must raise the stored count by exactly its number.
        foreach (var drop in result.DropItems.Where(drop => drop.ItemType != (int)ItemType.VirtualCoin))
            Assert.Equal(drop.ItemNum, gained.Count((ItemType)drop.ItemType, drop.ItemId) - owned.Count((ItemType)drop.ItemType, drop.ItemId));

        static (int, int, int)[] CountsOf(IEnumerable<Item> items) => [.. Util.Item.MergeItemList(items).Select(item => (item.ItemType, item.ItemId, item.ItemNum)).Order()];

        async Task<(int, int)> Paused()
        {
            var paused = (await client.Call(new StageSelecteventTypemstChapterIdGet().Path(0, 1))).PracticePauseData!;
            return (paused.MstId, paused.ChallengeCount);
        }
    }

    [Fact]
    public async Task A_chapter_opens_step_by_step_and_everything_is_told_once()
    {
        // A new player whose tutorial is over, with plenty of stamina and cards at the experience
        // of level 60, so that progress depends on the opening rules and not on strength.
        var client = await Come(PlayerSeed.New, player =>
        {
            (player.IsTutorial, player.Stamina.Value, player.Sp.Value, player.Name) = (false, 9_999, 99, "ミオ");
            foreach (var card in player.Cards)
                card.Exp = CardGrowth.ExpAt(60, card.Mst.rarity);
        });
        var map = await Map(1);
        Assert.Equal([PracticeState.New, PracticeState.Lock], map.PracticeStageList.Take(2).Select(stage => (PracticeState)stage.Status));
        // A map without any progress has no news to tell.
        Assert.False(map.IsStageRelease || map.IsCharacterRelease || map.IsStoryRelease);
        Assert.Equal(("音楽室の曲練でランクB以上をとる", 1, 7), (map.PracticeStageList[1].Condition, map.ChapterData!.NextNeedRewardValue, map.StoryData!.MainStories.Length));
        // Practice 2 and concert 1 are still locked, and the server refuses them even when asked
        // directly.
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new PracticeStartPost().Body(new() { practice_id = 2, deck_id = 1 })));
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new ConcertPlaymstConcertIdPost().Path(1).Body(new() { deck_id = 1 })));

        // Collects each popup as a short text, such as "stage 2/1" for stage type 2 with id 1 or
        // "story 3/2" for story type 3 with id 2.
        var told = new List<string>();
        for (var run = 0; run < 12; run++)
            await Practise(1);
        // Twelve runs of the first practice are enough to release SP, after which the concert can
        // be played.
        Assert.True((await client.Call(new HeaderGet())).HeaderData!.UserStatus!.IsSpRelease);
        await client.Call(new ConcertPlaymstConcertIdPost().Path(1).Body(new() { deck_id = 1 }));
        var won = await client.Call(new ConcertResultPost());
        await Listen(2, won.ReleaseChapter, won.ReleaseMainStoryDetails);
        for (var run = 0; run < 12; run++)
            await Practise(6);

        // The sequence equals its distinct form only if nothing was told twice.
        Assert.Equal(told.Distinct(), told);
        // These must be among the news; further ones are allowed and do not fail the test.
        Assert.Superset(
            new HashSet<string> { "stage 1/2", "stage 2/1", "student 2", "student 4", "story 3/1", "SP", "chapter 2", "story 1/8", "stage 1/6", "story 1/9", "story 3/2", "stage 2/2" },
            told.ToHashSet());

        async Task<StageSelecteventTypemstChapterIdContents> Map(int chapter) => await client.Call(new StageSelecteventTypemstChapterIdGet().Path(0, chapter));

        async Task Practise(int practice)
        {
            await client.Call(new PracticeStartPost().Body(new() { practice_id = practice, deck_id = 1 }));
            var result = await client.Call(new PracticeResultPost().Body(new()));
            // Each run has to move the progress on until it stands at 100.
            Assert.True(result.ProgressAfter > result.ProgressBefore || result.ProgressBefore == 100);
            await Listen(MasterUtil.Get<MstPractices>(practice).mstChapterId, result.ReleaseChapter, result.ReleaseMainStoryDetails);
        }

        // Goes from a result to the map and on to the chapters, and reports the popups that the game would show there.
        async Task Listen(int chapter, int newChapter, StoryDetail[] newStories)
        {
            // The news of the result is shown and acknowledged before the map is asked for;
            // otherwise the map could tell the same stories again and the check for doubles would
            // fail.
            await Show(newChapter, newStories);
            // Replaces the map of the enclosing test, not a local copy.
            map = await Map(chapter);
            told.AddRange(map.ReleaseStageList.SelectMany(news => news.StageIdList.Select(id => $"stage {news.StageType}/{id}")));
            told.AddRange(map.ReleaseCharacterIdList.Select(id => $"student {id}"));
            if (map.IsFirstSpRelease)
                told.Add("SP");
            await Show(0, map.ReleaseStoryList);
            await Show((await client.Call(new ChapterSelectGet())).ReleaseChapterId, []);
        }

        async Task Show(int newChapter, StoryDetail[] stories)
        {
            told.AddRange(stories.Select(story => $"story {story.StoryType}/{story.MstStoryId}"));
            // Stories are reported back as displayed, which keeps them from being told at the next
            // stop. An empty list needs no call.
            if (stories.Length > 0)
                await client.Call(new MainStoryReleasePopupDisplayedPost().Body(new() { main_story_datas = stories }));
            // Zero means that no chapter was opened.
            if (newChapter == 0)
                return;
            told.Add($"chapter {newChapter}");
            await client.Call(new ChapterReleasePopupDisplayedPost().Body(new() { chapter_id = newChapter }));
        }
    }

    [Fact]
    public async Task A_won_concert_opens_the_next_chapter_until_its_popup_was_shown()
    {
        var client = await Come(PlayerSeed.Plenty, player =>
        {
            OpenAll(player);
            foreach (var card in player.Cards)
                card.Exp = CardGrowth.ExpAt(60, card.Mst.rarity);
            // Must follow OpenAll, which would put the chapter back. Without chapter 3 the win in
            // concert 2 has something to open.
            player.Stages.Chapters.Remove(3);
            // Chosen after the cards have gained their experience, since the strongest team is
            // worked out from their present values.
            player.Formations.Concert[0].CardIds = [.. Teams.Strongest(player.Describe(player.Cards, default), TeamAim.Strength, Define.Card.AttributeType.Rhythm, 0)];
        });
        // The request with play_num 2 is refused, while the same one without it goes through next.
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new ConcertPlaymstConcertIdPost().Path(2).Body(new() { deck_id = 1, play_num = 2 })));
        var show = await client.Call(new ConcertPlaymstConcertIdPost().Path(2).Body(new() { deck_id = 1 }));
        client = await ComeAgain();
        Assert.Equal(2, (await client.Call(new StageSelecteventTypemstChapterIdGet().Path(0, 2))).ConcertPauseData!.MstId);
        // The replay gives the score of the first showing, so coming back does not roll a new
        // result.
        Assert.Equal(show.ResultScore, (await client.Call(new ConcertReplayGet())).ResultScore);

        var result = await client.Call(new ConcertResultPost());
        Assert.Equal((show.ResultScore, 3, true), (result.ResultScore, result.ReleaseChapter, result.IsRankUpdate));
        Assert.Contains(result.ReleaseMainStoryDetails, story => story.MstStoryId == 12);
        Assert.Equal(3, result.AchieveInfo.Length);
        await Assert.ThrowsAsync<RefusedException>(() => client.Call(new ConcertResultPost()));

        // The chapter already came with the concert's result, yet the list keeps announcing it
        // until the popup call confirms that it was shown.
        Assert.Equal((true, 3), await New());
        await client.Call(new ChapterReleasePopupDisplayedPost().Body(new() { chapter_id = 3 }));
        Assert.Equal((false, 0), await New());

        async Task<(bool, int)> New()
        {
            var chapters = await client.Call(new ChapterSelectGet());
            return (chapters.IsChapterRelease, chapters.ReleaseChapterId);
        }
    }

    [Fact]
    public async Task A_formation_has_five_cards_of_the_player_and_a_decent_name()
    {
        var client = await Come(PlayerSeed.Returning);
        var deck = await client.Call(new DeckGet());
        int[] cards = [.. deck.Cards.Take(5).Select(card => card.MstCardId)];
        // No cards, only four, the first card twice, and an id that the player does not own: each
        // breaks a different part of the rule.
        foreach (var wrong in new int[][] { [], [.. cards.Take(4)], [.. cards.Take(4), cards[0]], [.. cards.Take(4), 99] })
            await Assert.ThrowsAsync<RefusedException>(() => client.Call(new DeckChangePost().Body(new() { DeckType = 1, DeckNo = 1, MstCardIds = wrong })));
        // An empty name, a lone wide space, markup, eleven characters, and a word for the
        // operators of a service are all turned down with the same code.
        foreach (var name in new[] { "", "　", "<b>", "十一文字の名前は長すぎ", "運営" })
        {
            var refusal = await Assert.ThrowsAsync<RefusedException>(() => client.Call(new DeckNamePost().Body(new() { DeckType = 1, DeckNo = 1, DeckName = name })));
            Assert.Equal(RvbExceptionCode.NG_NAME_CODE, refusal.Error.code);
        }
        await client.Call(new DeckNamePost().Body(new() { DeckType = 2, DeckNo = 3, DeckName = "本番の五人" }));
        var auto = (await client.Call(new DeckAutoPost().Body(new() { DeckType = 2, DeckNo = 3, StatusType = 1, Element = 3 }))).Formation!;
        await client.Call(new DeckChangePost().Body(new() { DeckType = 1, DeckNo = 2, MstCardIds = cards }));
        await client.Call(new DeckSettingPost().Body(new() { PracticeGroupSetType = 2, ConcertGroupSetType = 1 }));
        client = await ComeAgain();
        deck = await client.Call(new DeckGet());
        // Deck number 2 is found at index 1.
        Assert.Equal(cards, deck.PracticeFormations[1].CardDetails.Select(card => card.MstCardId));
        Assert.Equal((2, 1), (deck.PracticeGroupSetType, deck.ConcertGroupSetType));
        var kept = deck.ConcertFormations[2];
        // The name was given before the automatic choice and must survive it. The five cards must
        // also belong to five different students.
        Assert.Equal(("本番の五人", 3, 5), (kept.TeamName, kept.FormationElement, kept.CardDetails.DistinctBy(card => MasterUtil.Get<MstCards>(card.MstCardId).mstCharacterId).Count()));
        Assert.Equal(auto.CardDetails.Select(card => card.MstCardId), kept.CardDetails.Select(card => card.MstCardId));
    }
}
