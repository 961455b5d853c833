using System.Globalization;
using System.Text.RegularExpressions;
using Clubroom.Protocol.Paths;
using static Define.LoginBonus;
using static Define.Story;

namespace Clubroom.Server.Content;

/// <summary>
/// Lists what clients will ask for by the rows of the tables: a new card wants its pictures, a new item its icon.
/// </summary>
internal sealed partial class WantedAssets(IReadOnlyDictionary<string, Table> tables)
{
    private static readonly int[] Limits = [0, 1];

    private static readonly (string Table, StoryType Type)[] Scripts =
    [
        ("MstMainStories", StoryType.Main), ("MstConcertStories", StoryType.Extra), ("MstChapterStories", StoryType.Lesson),
        ("MstCharacterStories", StoryType.Character), ("MstStageCharacterStories", StoryType.MiniTalk), ("MstCardStories", StoryType.Card),
        ("MstEventMainStories", StoryType.EventMain),
    ];

    /// <summary>What is wanted and not there, a line for all paths that differ in numbers only.</summary>
    public IEnumerable<string> FindMissing(IReadOnlySet<string> paths) =>
        All().Where(path => !paths.Contains(path)).Distinct().GroupBy(path => Number().Replace(path, "#"))
            .Select(group => $"{group.First()} is missing{(group.Count() > 1 ? $", and {group.Count() - 1} more like it" : "")}.");

    private IEnumerable<string> All() => [.. Characters(), .. Cards(), .. Items(), .. Places(), .. Stories(), .. Events(), .. Introductions(), .. Shops(), .. Sounds()];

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

    private IEnumerable<string> Places() => Rows("MstPlaces").Concat(Rows("MstEventPlaces")).SelectMany(row => (IEnumerable<string>)
    [
        Rpath.BackGround(row("backgroundId")), Rpath.AnimationBackGround(row("backgroundId")), Rpath.StagePracticeThumbnail(row("backgroundId")),
        Rpath.StageConcertThumbnail(row("backgroundId")), Rpath.StageConcertBackgroundIcon(row("backgroundId")), Rpath.StagePreparationThumbnail(row("backgroundId")),
    ]).Concat(Rows("MstConcerts").Select(row => Rpath.StageConcertIcon(row("concertIconId"))));

    private IEnumerable<string> Stories() => Rows("MstChapters").SelectMany(row => (IEnumerable<string>)
        [Rpath.ChapterNumber(row("id")), Rpath.ChapterTitle(row("id")), Rpath.ChapterSelectThumbnail(row("stillId")), Rpath.StageMapArea(0, row("id"))])
        .Concat(Rows("MstStoryStills").SelectMany(row => (IEnumerable<string>)
            [Rpath.StoryStillPath(row("id")), Rpath.StoryListStillPath(row("id"), 1), Rpath.StudentStillListPath(row("id"), 1)]))
        .Concat(Scripts.SelectMany(story => Rows(story.Table).Select(row => Rpath.ScenarioScript((int)story.Type, row("advId")))))
        .Concat(EventScripts());

    /// <summary>An event's visits to its students stand among its stories by their own ids.</summary>
    private IEnumerable<string> EventScripts()
    {
        var visits = Rows("MstEventChapterStories").Select(row => row("id")).ToHashSet();
        return Rows("MstEventConcertStories")
            .Select(row => Rpath.ScenarioScript((int)(visits.Contains(row("id")) ? StoryType.EventLesson : StoryType.EventExtra), row("advId")));
    }

    private IEnumerable<string> Events() => Rows("MstEvents").SelectMany(row => (IEnumerable<string>)
    [
        Rpath.EventTopStill(row("id")), Rpath.EventThumbnail(row("id")), Rpath.EventTopClubButton(row("id")), Rpath.EventLogo(row("id")),
        Rpath.EventIntroductionBackground(row("id")), Rpath.EventIntroductionTitle(row("id")), Rpath.EventStageMap(row("id")), Rpath.EventConcertApearanceIcon(row("id")),
        Rpath.StoryListStillPath(row("id"), 4),
    ]).Concat(Rows("MstGachas").Select(row => Rpath.GachaBackGround(row("id"))))
        .Concat(Rows("MstGachaCardDetails").Select(row => Rpath.GachaCardBand(row("mstGachaId"), row("mstCardId"))))
        .Concat(Rows("MstEventTutorialImages").Concat(Rows("MstEventStrategyTutorialImages")).Concat(Rows("MstTutorialImages")).Select(row => Rpath.GetHelpPopupImagePath(row("imageId"))))
        .Concat(
            from row in Rows("MstEvents")
            where row("motivationIconId") > 0
            from level in Rows("MstTicketEventMotivationLevels")
            select Rpath.MotivationIcon(row("motivationIconId"), level("level")));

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

    private IEnumerable<string> Shops() => Rows("MstPaymentProducts").SelectMany(row => (IEnumerable<string>)[Rpath.ShopThumbnail(row("id")), Rpath.ShopDetailThumbnail(row("id"))])
        .Concat(Rows("MstStickerSeries").Select(row => row("mstCharacterId") is > 0 and var student ? Rpath.CharacterStickerSetThumbnail(student) : Rpath.StickerSetThumbnail(row("id"))))
        .Concat(Enumerable.Range(1, 3).SelectMany(limit => (IEnumerable<string>)[Rpath.ShopHeadlineImage(limit), Rpath.ShopBottomImage(limit), Rpath.ShopTagImage(limit)]));

    private IEnumerable<string> Sounds() => Rows("MstMusics").SelectMany(row => (IEnumerable<string>)[Rpath.Bgm(row("letsCheckBgmId")), Rpath.Bgm(row("concertBgmId"))])
        .Concat(Rows("MstEvents").Select(row => Rpath.Bgm(row("bgmId"))));

    /// <summary>The rows of a table, as functions from a column to its number.</summary>
    private IEnumerable<Func<string, int>> Rows(string table) =>
        tables.TryGetValue(table, out var found)
            ? found.Rows.Select(row => (Func<string, int>)(column => int.TryParse(row.GetValueOrDefault(column), CultureInfo.InvariantCulture, out var number) ? number : 0))
            : [];

    [GeneratedRegex(@"\d+")]
    private static partial Regex Number();
}
