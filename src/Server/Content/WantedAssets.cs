/*
 * Works out which asset paths the table rows and story scripts call for, and reports those that no
 * asset in the build has. FindMissing drives it: All gathers paths from one method per subject,
 * the scripts add theirs, and the difference from the existing paths becomes the report. Nearly
 * every method reads through Rows, which hands out each row as a function from column to number: a
 * missing column, an empty cell or text reads as 0, and an unknown table has no rows. Lookups
 * shared with clients read MasterUtil.Tables instead, so it must be set before any path is
 * gathered.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Paths;
using MasterModel;
using static Define.ConcertDefine;
using static Define.Event;
using static Define.LoginBonus;
using static Define.Stage;
using static Define.Story;

namespace Clubroom.Server.Content;

/// <summary>
/// Lists what clients will ask for by the rows of the tables and the commands of the stories: a new card wants its
/// pictures, a new item its icon.
/// </summary>
internal sealed partial class WantedAssets(IReadOnlyDictionary<string, Table> tables)
{
    /// <summary>
    /// Cards uses each value in three ways: as a number, as a flag (limit == 1), and added to 2 for
    /// the number of a still. Only a card whose maxOverLimit is above 0 gets the 1.
    /// </summary>
    private static readonly int[] Limits = [0, 1];

    /// <summary>
    /// The type's number becomes part of the script's path, so a table paired with the wrong type
    /// asks for files in the wrong place. A table name that isn't found adds nothing and raises no
    /// error. MstEventConcertStories is left to EventScripts, because there the type differs from
    /// row to row.
    /// </summary>
    private static readonly (string Table, StoryType Type)[] Scripts =
    [
        ("MstMainStories", StoryType.Main), ("MstConcertStories", StoryType.Extra), ("MstChapterStories", StoryType.Lesson),
        ("MstCharacterStories", StoryType.Character), ("MstStageCharacterStories", StoryType.MiniTalk), ("MstCardStories", StoryType.Card),
        ("MstEventMainStories", StoryType.EventMain),
    ];

    /// <summary>What is wanted and not there, a line for all paths that differ in numbers only.</summary>
    public IEnumerable<string> FindMissing(IReadOnlyCollection<Asset> assets)
    {
        // Paths are compared exactly, upper and lower case included.
        var paths = assets.Select(asset => asset.Path).ToHashSet();
        // A task has master tables of its own.
        var wanted = Task.Run(() =>
        {
            // This comes before All is called, because Events and ConcertSkills look up records
            // while their lists are being built.
            MasterUtil.Tables = new WrittenTables(tables);
            // Everything has to be read before the task ends. All builds its list when called, but
            // the scripts' part is lazy and runs only in ToHashSet; handed out as a query, it
            // would run in the caller, outside the task's tables. The set also merges paths that
            // several methods ask for, so these needn't avoid duplicates. An empty path means that
            // there is nothing to fetch.
            return All().Concat(assets.OfType<ScriptAsset>().SelectMany(ScriptReader.AssetsOf)).Where(path => path != "").ToHashSet();
        });
        // Result waits for the task, and a failure in there comes out here as an
        // AggregateException. Missing "a/12_0", "a/7_0" and "a/7_1" all have the key "a/#_#" and
        // give one line: "a/12_0 is missing, and 2 more like it."
        return wanted.Result.Except(paths).GroupBy(path => Number().Replace(path, "#"))
            .Select(group => $"{group.First()} is missing{(group.Count() > 1 ? $", and {group.Count() - 1} more like it" : "")}.");
    }

    /// <summary>
    /// A new method for a subject is checked only once it is spread here. The order decides merely
    /// which path of a group is named first in the report.
    /// </summary>
    private IEnumerable<string> All() =>
    [
        .. Characters(), .. Cards(), .. Items(), .. Rewards(), .. Titles(), .. Places(), .. Stories(), .. Events(), .. Introductions(), .. Bonuses(), .. Draws(), .. Shops(),
        .. Sounds(), .. Practices(), .. Concerts(), .. ConcertSkills(),
    ];

    /// <summary>
    /// Only characters of type 1 get portraits, and each makes 23 paths: 16 single ones, 3 for the
    /// elements and 4 for the rarities. Costumes and instruments aren't filtered that way. A
    /// costume's pictures go by its characterId and costumeId, not by the id of its row.
    /// </summary>
    private IEnumerable<string> Characters() => Rows("MstCharacters").Where(row => row("type") == 1).SelectMany(row => (IEnumerable<string>)
    [
        Rpath.StandCharaSilhouette(row("id")), Rpath.StandCharaSilhouetteGlow(row("id")), Rpath.CharaHeadIcon(row("id")),
        Rpath.CharaHeadIconSmall(row("id")), Rpath.CharaHeadIconLerge(row("id")), Rpath.CharaThumbnail(row("id")), Rpath.CharaBustupThumbnail(row("id")),
        Rpath.CardSign(row("id")), Rpath.CardSignLarge(row("id")), Rpath.ProfileImage(row("id")), Rpath.CharacterIntro(row("id")),
        Rpath.UserBirthdayMessage(row("id")), Rpath.CharacterStickerSetThumbnail(row("id")),
        Rpath.CharaCostumeStandThumbnail(row("id"), 1), Rpath.CharaCostumeBustupThumbnail(row("id"), 1), Rpath.SpineCharacterAnimation(row("id")),
        .. Enumerable.Range(1, 3).Select(element => Rpath.CharaAlignmentHeadIcon(row("id"), element)),
        .. Enumerable.Range(1, 4).Select(rarity => Rpath.CardName(row("id"), rarity)),
    ]).Concat(Rows("MstCostumes").SelectMany(row => (IEnumerable<string>)
    [
        Rpath.StandChara(row("characterId"), row("costumeId")), Rpath.CostumeStandChara(row("characterId"), row("costumeId")),
        Rpath.CostumeBustUpChara(row("characterId"), row("costumeId")), Rpath.CharaSdImage(row("characterId"), row("costumeId")),
    ])).Concat(Rows("MstInstruments").SelectMany(row => (IEnumerable<string>)
        [Rpath.InstrumentIcon(row("id")), Rpath.InstrumentIconFrame(row("id")), Rpath.SpineInstrumentAnimation(row("id"))]));

    /// <summary>
    /// A card with maxOverLimit 0 is listed once, any other twice, with limit 0 and 1. Its stills
    /// in the lists are numbered 2 + limit, so 2 and 3; number 1 is used for story stills and 4 for
    /// events. Paths that don't depend on the limit, such as the voice or the shader pictures of
    /// rarity 4, then come up twice and merge in the set.
    /// </summary>
    private IEnumerable<string> Cards() =>
        from row in Rows("MstCards")
        let card = row("id")
        from limit in row("maxOverLimit") > 0 ? Limits : [0]
        from path in (IEnumerable<string>)
        [
            Rpath.CardImage(card, limit), Rpath.CardThumbnail(card, limit), Rpath.Card(card, limit == 1), Rpath.CardResultCutin(card, limit == 1),
            Rpath.CardStillPath(card, limit == 1), Rpath.StillPhoto(card, limit == 1), Rpath.StillPhotoIcon(card, limit == 1),
            Rpath.StillPortrait(card, limit == 1), Rpath.StillPortraitIcon(card, limit == 1),
            Rpath.StoryListStillPath(card, 2 + limit), Rpath.StudentStillListPath(card, 2 + limit), Rpath.CardVoice(card, 1),
            Rpath.ConcertCutin(card, Define.ConcertDefine.CutInType.Right, (Define.Card.SettingType)limit),
            .. row("rarity") == 4 ? [Rpath.OverCardImage(card, limit), Rpath.ShaderCardImage(card), Rpath.ShaderCardOverImage(card), Rpath.ShaderCardStillPath(card)] : Array.Empty<string>(),
        ]
        select path;

    /// <summary>
    /// The types left out get no generic item picture; stickers and titles have path methods of
    /// their own, further down and in Titles. The range from BeforePhoto to CharaSticker goes by
    /// number, so a new type numbered in between is left out too. Types without a record add
    /// nothing. Item takes the id first and ItemIcon the type first: both are plain numbers, so the
    /// compiler won't notice a swap.
    /// </summary>
    private IEnumerable<string> Items() => Enum.GetValues<MasterModel.ItemType>()
        .Where(type => type is not (MasterModel.ItemType.Card or MasterModel.ItemType.DefaultAchieve or MasterModel.ItemType.CharaAchieve or MasterModel.ItemType.CardAchieve or (>= MasterModel.ItemType.BeforePhoto and <= MasterModel.ItemType.CharaSticker) or MasterModel.ItemType.CostumeSticker))
        .SelectMany(type => Util.Item.FindRecord(type) is { } record ? Rows(record.Name).SelectMany(row => (IEnumerable<string>)[Rpath.Item(row("id"), (int)type), Rpath.ItemIcon((int)type, row("id"))]) : [])
        .Concat(Rows("MstStickers").Select(row => Rpath.MyBoardSticker(row("id"))))
        .Concat(Rows("MstCharaStickers").SelectMany(row => (IEnumerable<string>)
            [Rpath.MyBoardCharcterSticker(row("mstCharacterId"), row("stickerType")), Rpath.CharaStickerThumbnail(row("mstCharacterId"), row("stickerType"))]))
        .Concat(Rows("MstCostumeStickers").SelectMany(row => (IEnumerable<string>)
            [Rpath.MyBoardCostumeSticker(row("mstCharacterId"), row("costumeId")), Rpath.CostumeStickerThumbnail(row("mstCharacterId"), row("costumeId"))]))
        .Concat(Rows("MstInteriors").Select(row => Rpath.MyBoardInterior(row("id"))))
        .Concat(Rows("MstBoardBodies").Select(row => Rpath.MyBoardBack(row("id"))))
        .Concat(Rows("MstBoardFrames").Select(row => Rpath.MyBoardFrame(row("id"))))
        .Concat(Rows("MstUserAchievementNormals").Select(row => Rpath.Achieve(row("id"))));

    /// <summary>Whatever any table gives away is seen as a thumbnail.</summary>
    private IEnumerable<string> Rewards() =>
        from table in tables.Keys
        from columns in TableReferences.Items
        from row in Rows(table)
        let type = (MasterModel.ItemType)row(columns.Type)
        // Stories and lines have no rows of items: one picture stands for all of their kind.
        let id = Util.Item.FindRecord(type) is null ? Math.Min(row(columns.Id), 1) : row(columns.Id)
        where id > 0
        select type is MasterModel.ItemType.Card ? Rpath.CardThumbnail(id, 0) : Rpath.ItemThumbnail(id, (int)type);

    /// <summary>
    /// Titles of characters and cards are drawn once for each pair: 3 character titles and 10
    /// students make 30 pairs with 2 paths each, so 60. A new title therefore wants pictures for
    /// every student or card there is. The normal titles' own pictures are listed in Items, only
    /// their stickers here.
    /// </summary>
    private IEnumerable<string> Titles() => Rows("MstUserAchievementNormals").Select(row => Rpath.AchieveSticker(row("id")))
        .Concat(
            from title in Rows("MstUserAchievementCharacters")
            from student in Rows("MstCharacters")
            where student("type") == 1
            from path in (IEnumerable<string>)[Rpath.CharacterAchieve(student("id"), title("id")), Rpath.CharacterAchieveSticker(student("id"), title("id"))]
            select path)
        .Concat(
            from title in Rows("MstUserAchievementCards")
            from card in Rows("MstCards")
            from path in (IEnumerable<string>)[Rpath.CardAchieve(card("id"), title("id")), Rpath.CardAchieveSticker(card("id"), title("id"))]
            select path);

    /// <summary>
    /// The pictures belong to the background, not to the place: places that share a backgroundId
    /// share all six, and a new place with a known background wants nothing new. Concert icons
    /// likewise go by concertIconId.
    /// </summary>
    private IEnumerable<string> Places() => Rows("MstPlaces").Concat(Rows("MstEventPlaces")).SelectMany(row => (IEnumerable<string>)
    [
        Rpath.BackGround(row("backgroundId")), Rpath.AnimationBackGround(row("backgroundId")), Rpath.StagePracticeThumbnail(row("backgroundId")),
        Rpath.StageConcertThumbnail(row("backgroundId")), Rpath.StageConcertBackgroundIcon(row("backgroundId")), Rpath.StagePreparationThumbnail(row("backgroundId")),
    ]).Concat(Rows("MstConcerts").Select(row => Rpath.StageConcertIcon(row("concertIconId"))));

    /// <summary>
    /// A chapter's thumbnail goes by its stillId, the rest by its id. The picture for a story with
    /// several stills goes by the first still in row order: with stills 1 and 2 of story 5 and
    /// still 3 of story 6, it is wanted for 1 and 3. Reordering MstStoryStills thus changes what is
    /// asked for.
    /// </summary>
    private IEnumerable<string> Stories() => Rows("MstChapters").SelectMany(row => (IEnumerable<string>)
        [Rpath.ChapterNumber(row("id")), Rpath.ChapterTitle(row("id")), Rpath.ChapterSelectThumbnail(row("stillId")), Rpath.StageMapArea(0, row("id"))])
        .Concat(Rows("MstStoryStills").SelectMany(row => (IEnumerable<string>)
            [Rpath.StoryStillPath(row("id")), Rpath.StoryListStillPath(row("id"), 1), Rpath.StudentStillListPath(row("id"), 1)]))
        .Concat(Rows("MstStoryStills").DistinctBy(row => row("storyId")).Select(row => Rpath.StudentStillListStoryMultiPath(row("id"))))
        .Concat(Rows("MstAlbums").Select(row => Rpath.MainStoryAlbumPage(row("id"))))
        .Concat(Enumerable.Range(1, 14).Select(Rpath.Emotion))
        .Concat(Scripts.SelectMany(story => Rows(story.Table).Select(row => Rpath.ScenarioScript((int)story.Type, row("advId")))))
        .Concat(EventScripts());

    /// <summary>An event's visits to its students stand among its stories by their own ids.</summary>
    private IEnumerable<string> EventScripts()
    {
        // Without this table the set is empty, and every story below counts as EventExtra.
        var visits = Rows("MstEventChapterStories").Select(row => row("id")).ToHashSet();
        // The row's id decides the type, while advId names the script. If the set holds 3, the row
        // with id 3 is looked for as EventLesson and the one with id 4 as EventExtra.
        return Rows("MstEventConcertStories")
            .Select(row => Rpath.ScenarioScript((int)(visits.Contains(row("id")) ? StoryType.EventLesson : StoryType.EventExtra), row("advId")));
    }

    /// <summary>
    /// The background of a gacha is JSON text, which Rows would read as 0, so these rows come as
    /// records through MasterUtil. A background {"CardIds":[3,8]} asks for two bands; one without
    /// CardIds throws and ends the whole check. Motivation icons are wanted for each level of
    /// MstTicketEventMotivationLevels, but only for events whose motivationIconId is above 0.
    /// </summary>
    private IEnumerable<string> Events() => Rows("MstEvents").SelectMany(row => (IEnumerable<string>)
    [
        Rpath.EventTopStill(row("id")), Rpath.EventTopPlace(row("id")), Rpath.EventThumbnail(row("id")), Rpath.EventTopClubButton(row("id")), Rpath.EventLogo(row("id")),
        Rpath.EventIntroductionBackground(row("id")), Rpath.EventIntroductionTitle(row("id")), Rpath.EventStageMap(row("id")), Rpath.EventConcertApearanceIcon(row("id")),
        Rpath.EventConcertStars(row("id")),
        Rpath.StoryListStillPath(row("id"), 4),
        .. row("eventType") == (int)EventTypes.AnniversaryEvent ? Enumerable.Range(1, 2).Select(number => Rpath.GetAnniversarytHelpPopupImagePath(row("id"), number)) : [],
    ]).Concat(Rows("MstGachas").Select(row => Rpath.GachaBackGround(row("id"))))
        .Concat(MasterUtil.GetTable<MstGachas>().Where(gacha => !string.IsNullOrEmpty(gacha.bgJsonData)).SelectMany(gacha =>
            JsonDocument.Parse(gacha.bgJsonData!).RootElement.GetProperty("CardIds").EnumerateArray().Select(card => Rpath.GachaCardBand(gacha.id, card.GetInt32()))))
        .Concat(Rows("MstEventTutorialImages").Concat(Rows("MstEventStrategyTutorialImages")).Concat(Rows("MstTutorialImages")).Select(row => Rpath.GetHelpPopupImagePath(row("imageId"))))
        .Concat(
            from row in Rows("MstEvents")
            where row("motivationIconId") > 0
            from level in Rows("MstTicketEventMotivationLevels")
            select Rpath.MotivationIcon(row("motivationIconId"), level("level")));

    /// <summary>
    /// The movieType decides which column holds the id: eventId, movieId or gachaId. The last case
    /// takes every type not named before it, even an unknown number, so a new type that doesn't go
    /// by gachaId needs a case of its own. Birthday pictures are wanted for each student with each
    /// different birthdayAssetId above 0.
    /// </summary>
    private IEnumerable<string> Introductions() => Rows("MstEventMovies").SelectMany(row => (IntroductionTypes)row("movieType") switch
    {
        IntroductionTypes.Event or IntroductionTypes.All => (IEnumerable<string>)
            [Rpath.EventIntroductionMovie(row("eventId")), Rpath.EventIntroductionBackground(row("eventId")), Rpath.EventIntroductionTitle(row("eventId"))],
        IntroductionTypes.Other =>
        [
            Rpath.OtherIntroductionBackground(row("movieId")), Rpath.OtherIntroductionTitle(row("movieId")),
            .. row("moviePlayType") == (int)IntroductionMoviePlayType.Movie ? [Rpath.OtherIntroductionMovie(row("movieId"))] : Array.Empty<string>(),
        ],
        var type =>
        [
            Rpath.GachaIntroductionMovie(row("gachaId")), Rpath.GachaIntroductionBackground(row("gachaId")), Rpath.GachaIntroductionTitle(row("gachaId")),
            .. type is IntroductionTypes.Birthday ? [Rpath.CharacterBirthdayPrefab2nd(row("gachaId"))] : Array.Empty<string>(),
        ],
    }).Concat(Rows("MstGachas").Where(row => row("mstCharacterId") > 0).Select(row => Rpath.CharacterBirthdayLimitLabelPrefab(row("mstCharacterId"), year: 2)))
        .Concat(
            from student in Rows("MstCharacters")
            where student("type") == 1
            from year in Rows("MstLoginBonuses").Select(row => row("birthdayAssetId")).Where(year => year > 0).Distinct()
            from path in (IEnumerable<string>)[Rpath.CharacterBirthdayAtlas(student("id"), year), Rpath.CharacterBirthdayPrefab(student("id"), year)]
            select path)
        .Concat(Rows("MstLoginBonuses").Where(row => row("bonusType") == (int)LoginBonusTypes.Special).Select(row => Rpath.SpecialLoginBonus(row("id"))))
        .Concat(Rows("MstAssetScenarioMovies").Select(row => Rpath.ScenarioMovie(row("id"))));

    /// <summary>The layouts of login bonuses that have a show of their own.</summary>
    private static IEnumerable<string> Bonuses() =>
        new[] { "UserBirthday", "ComebackLoginBonus", "AprilFool", "HarfAnniversaryLive", "Orlen" }.Select(Rpath.LoginBonus);

    /// <summary>
    /// Prefabs are wanted only for gachas whose bgType is BandPrefab; Events asks for the plain
    /// background of every gacha. The two motion backgrounds are wanted whatever the tables hold.
    /// </summary>
    private IEnumerable<string> Draws() => Rows("MstGachas").Where(row => row("bgType") == (int)Define.Gacha.BgType.BandPrefab).Select(row => Rpath.GachaBackGroundPrefab(row("id")))
        .Concat([Rpath.GachaMotionBackGround(1), Rpath.GachaMotionBackGround(2)])
        .Concat(Rows("MstItemGachaTickets").SelectMany(row => (IEnumerable<string>)[Rpath.GachaTicketIcon(row("id")), Rpath.GachaTicketButtonIcon(row("id"))]))
        .Concat(Rows("MstItemCardExchangeTickets").Select(row => Rpath.CardExchangeTicketBanner(row("id"))));

    /// <summary>
    /// A sticker series with a student goes by the student's id, any other by its own:
    /// mstCharacterId 7 asks for the character's thumbnail 7, while series 3 with mstCharacterId 0
    /// asks for the set's thumbnail 3. The last nine pictures depend on no row.
    /// </summary>
    private IEnumerable<string> Shops() => Rows("MstPaymentProducts").SelectMany(row => (IEnumerable<string>)[Rpath.ShopThumbnail(row("id")), Rpath.ShopDetailThumbnail(row("id"))])
        .Concat(Rows("MstStickerSeries").Select(row => row("mstCharacterId") is > 0 and var student ? Rpath.CharacterStickerSetThumbnail(student) : Rpath.StickerSetThumbnail(row("id"))))
        .Concat(Enumerable.Range(1, 3).SelectMany(limit => (IEnumerable<string>)[Rpath.ShopHeadlineImage(limit), Rpath.ShopBottomImage(limit), Rpath.ShopTagImage(limit)]));

    /// <summary>
    /// Music is named by differently called columns from table to table. Voices are sought in every
    /// table: a row counts if both mstCharacterId and voiceId are above 0, and a table without
    /// either column drops out because it reads as 0. A new table with both is covered without a
    /// change here.
    /// </summary>
    private IEnumerable<string> Sounds() => Rows("MstMusics").SelectMany(row => (IEnumerable<string>)[Rpath.Bgm(row("letsCheckBgmId")), Rpath.Bgm(row("concertBgmId"))])
        .Concat(Rows("MstEvents").Concat(Rows("MstAnnivEventProdConcertMusics")).Select(row => Rpath.Bgm(row("bgmId"))))
        .Concat(Rows("MstEventMusics").Select(row => Rpath.Bgm(row("letsCheckBgmId"))))
        .Concat(Rows("MstEventConcerts").Select(row => Rpath.Bgm(row("concertBgmId"))))
        .Concat(
            from row in tables.Keys.SelectMany(Rows)
            where row("mstCharacterId") > 0 && row("voiceId") > 0
            select Rpath.Voice(row("mstCharacterId"), row("voiceId")));

    /// <summary>The waves of a practice, how it begins, and how it ends by who speaks.</summary>
    private IEnumerable<string> Practices() =>
    [
        Rpath.PracticeStartTimeline(1), .. Enumerable.Range(1, 4).Select(Rpath.PracticeTimeline), .. Enumerable.Range(1, 5).Select(speaker => Rpath.PracticeEndTimeline(1, speaker)),
        .. Rows("MstPracticeCharacterEmotes").Select(row => Rpath.PracticeEmote(row("emoteId"))),
        .. Enumerable.Range(1, 2).Select(type => Rpath.PracticeBgm(1, type)),
        .. Rows("MstInstruments").Select(row => Rpath.InstrumentBgm(1, row("id"), 1)),
        .. Rows("MstCharacterPlayedInstruments").Select(row => Rpath.SpineCostumeSet(row("mstCharacterId"), 1, row("mstInstrumentId"))),
        Rpath.SpineConductor(), Rpath.SpineConductorAnimation(), Rpath.SpineCharacterCommonAnimation(), Rpath.SpineTeacher(0), Rpath.SpineTeacher(1),
    ];

    /// <summary>
    /// Curtain calls are fixed: three numbers of students, each cleared or not, make six.
    /// Instruments played in events want costumes 1 and 2, whereas Practices asks for costume 1
    /// only.
    /// </summary>
    private IEnumerable<string> Concerts() => Rows("MstConcerts").SelectMany(row => (IEnumerable<string>)[Rpath.ConcertTimelinePrefab(row("id")), Rpath.ConcertTimeline(row("id"))])
        .Concat(Rows("MstEventConcerts").SelectMany(StageOf))
        .Concat(from students in (int[])[5, 10, 12] from isClear in (bool[])[true, false] select Rpath.CurtainCallTimeline(students, isClear))
        .Concat(Rows("MstEventCharacterPlayedInstruments").Concat(Rows("MstTicketEventPlayedInstruments"))
            .SelectMany(row => Enumerable.Range(1, 2).Select(costume => Rpath.SpineCostumeSet(row("mstCharacterId"), costume, row("mstInstrumentId")))));

    /// <summary>Where an event's concert is played: five students are on a normal stage, ten or all on a special one.</summary>
    private static IEnumerable<string> StageOf(Func<string, int> concert)
    {
        // The stage stays a number because the paths contain it; it is cast only for the
        // comparison below.
        var (eventId, stage) = (concert("mstEventChapterId"), concert("stageType"));
        // Every stage type other than Normal counts as 10 here; 12 occurs only among the curtain
        // calls.
        var students = (ConcertStageType)stage is ConcertStageType.Normal ? 5 : 10;
        // Both anniversary types take their paths from Rpath, all other concerts from the factory
        // for their event. Either way a concert wants a pair: the prefab and its timeline, with
        // the same numbers.
        if ((ConcertType)concert("eventConcertType") is ConcertType.Anniversary or ConcertType.AnniversaryEncore)
            return [Rpath.AnniversaryConcertTimelinePrefab(eventId, students, stage), Rpath.AnnivEventConcertTimeline(eventId, students, stage)];
        var paths = IEventAssetPathFactory.CreateEvent(eventId);
        return [paths.GetEventConcertTimelinePrefabPath(students, stage), paths.GetEventConcertTimelinePath(students, stage)];
    }

    /// <summary>
    /// Skills are looked up by the card's id as the list is built, so this must run inside the task
    /// of FindMissing. Cards whose skills share an effect ask for the same path, which counts once.
    /// </summary>
    private IEnumerable<string> ConcertSkills() =>
    [
        Rpath.ConcertAdditionalSkillEffect(), Rpath.ConcertStockSkillEffect(Define.CardSkill.SkillTableType.Support), Rpath.ConcertStockSkillEffect(Define.CardSkill.SkillTableType.Unison),
        .. Rows("MstCards").Select(row => Util.CardSkill.GetSkillData(row("id"))).SelectMany(skill => (IEnumerable<string>)[Rpath.ConcertSkillEffect(skill), Rpath.ConcertSkillBuffAllEffect(skill)]),
        Rpath.ConcertBoostEffect(LogType.Motivation), Rpath.ConcertBoostEffect(LogType.BoostItem),
        .. Rows("MstUnisonSkills").SelectMany(row =>
        {
            // Counts the filled columns, wherever they are: targets 4, 0, 9, 0, 0 make 2 students.
            var students = Enumerable.Range(1, 5).Count(i => row($"unisonTargetCharacterId{i}") > 0);
            // An eventId of 0 means a skill outside events, which has a layout of its own for the
            // same number of students. The effect goes by element and animation only.
            return (IEnumerable<string>)[row("eventId") == 0 ? Rpath.UnisonSkillContent(students) : Rpath.EventUnisonSkillContent(students), Rpath.UnisonSkillEffect(row("element"), row("animationType"))];
        }),
    ];

    /// <summary>The rows of a table, as functions from a column to its number.</summary>
    private IEnumerable<Func<string, int>> Rows(string table) =>
        tables.TryGetValue(table, out var found)
            ? found.Rows.Select(row => (Func<string, int>)(column => int.TryParse(row.GetValueOrDefault(column), CultureInfo.InvariantCulture, out var number) ? number : 0))
            : [];

    /// <summary>The tables as they are written, for lookups that clients share.</summary>
    private sealed class WrittenTables(IReadOnlyDictionary<string, Table> tables) : IMasterTables
    {
        /// <summary>
        /// Keeps each table once it is read, since a lookup may ask for the same one again for
        /// every card. It has no lock: the instance is made inside the task of FindMissing.
        /// </summary>
        private readonly Dictionary<Type, Array> _read = [];

        /// <summary>
        /// The name of the record type must be the name of the table; if no table has it, the
        /// result is an empty array, not an error.
        /// </summary>
        public T[] GetTable<T>() where T : class
        {
            // The rows are written to bytes and read back, so lookups get typed records by the
            // same reader that DatedTables uses for the server. An empty result is kept as well.
            if (!_read.TryGetValue(typeof(T), out var rows))
                _read[typeof(T)] = rows = tables.TryGetValue(typeof(T).Name, out var table) ? MasterTable.Read<T>(table.ToBytes(typeof(T))) : [];
            // The cast holds because whatever is stored under a type was made as an array of that
            // type, the empty one included.
            return (T[])rows;
        }
    }

    /// <summary>
    /// It takes a whole run of digits at once, so 7 and 12 both become a single "#"; digit by
    /// digit, 12 would become "##" and land in another group.
    /// </summary>
    [GeneratedRegex(@"\d+")]
    private static partial Regex Number();
}
