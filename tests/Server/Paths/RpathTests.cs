/*
 * Compares the asset paths that Rpath and the event factories build with literal paths, so that a
 * changed folder, padding or fallback shows at once. Many builders work from their arguments alone
 * and stand in one table of cases. Others look records up in MasterUtil.Tables, and their tests
 * fill it with a few rows before the first call.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Paths;
using Clubroom.Server.Tests.Masters;
using MasterModel;
using static Define.Banner;
using static Define.Card;
using static Define.ConcertDefine;

namespace Clubroom.Server.Tests.Paths;

public class RpathTests
{
    /// <summary>
    /// The ninth value, 4, is the character whose icon the event uses. The last one names the event
    /// that is repeated: 0 here, and 12 for Revival, which brings this event back.
    /// </summary>
    private static readonly MstEvents Raid = new(12, "raid", 1, "", 1, "", "", "", 4, 0);
    private static readonly MstEvents Revival = new(40, "revival", 4, "", 1, "", "", "", 4, 12);

    /// <summary>
    /// Numbers are filled up to five digits but not cut: 1 gives 00001, 123456 stays and -7 gives
    /// -00007. Some cases pin a fallback: costume 999 has its own folder while 1000 uses that of
    /// costume 1, and a step-up banner with a last number of 0 comes from folder 00001. Achievement
    /// kind 78 gives an empty path, not an exception. The paths are worked out when xunit reads
    /// this property, so builders that need tables belong in the tests below.
    /// </summary>
    public static TheoryData<string, string> Paths => new()
    {
        { Rpath.CardImage(1, 0), "Assets/GameResources/ja/Cards/00001/BeforeOverLimit/Textures/card.png" },
        { Rpath.CardImage(123456, 3), "Assets/GameResources/ja/Cards/123456/AfterOverLimit/Textures/card.png" },
        { Rpath.HeadIcon(-7), "Assets/GameResources/ja/Characters/-00007/HeadIcon/Textures/normal.png" },
        { Rpath.CardName(2, 3), "Assets/GameResources/ja/Characters/00002/Sign/name_sr.png" },
        { Rpath.ProfileImage(12), "Assets/App/Resources/ja/Characters/00012/Profile/profile_image.png" },
        { PathBase.ResourcesAdvAsset("Assets/GameResources/ja/Scenarios/Main/00001.txt"),
            "Assets/App/PrologueAdv/Resources/ja_Scenarios_Main_00001.txt" },
        { Rpath.StillPath(7, 2), Rpath.CardStillPath(7, false) },
        { Rpath.StillAnimationTexturePath(3, 7, "first_still"),
            "Assets/GameResources/ja/Images/Stills/Cards/00007/AfterOverLimit/Textures/first_still.png" },
        { Rpath.StoryListStillPath(7, 4), "Assets/GameResources/ja/Images/Event/00007/Textures/story_still.png" },
        { Rpath.ScenarioScript(5, 23), "Assets/GameResources/ja/Scenarios/MiniTalk/00023.txt" },
        { Rpath.ScenarioVoice(1, 23, "v_001"), "Assets/GameResources/ja/Sounds/ScenarioVoice/Main/00023/v_001.wav" },
        { Rpath.TitlePrefab(5), "Assets/App/Scenes/Title/Resources/title_prefab_5.prefab" },
        { Rpath.TitlePrefab(2), "Assets/GameResources/ja/Titles/00002/Prefabs/Title.prefab" },
        { Rpath.SpineCostumeSet(3, 999, 2),
            "Assets/GameResources/ja/Spine/CostumeSets/00003/00999/00002/Atlas/skeleton_Atlas.asset" },
        { Rpath.SpineCostumeSet(3, 1000, 2), Rpath.SpineCostumeSet(3, 1, 2) },
        { Rpath.InstrumentSe(1, 9, 3, true),
            "Assets/GameResources/ja/Sounds/PracticeBgm/00001/Instruments/ConductorBaton/se_03.wav" },
        { Rpath.AnnivEventConcertTimeline(3, 5, 2),
            "Assets/GameResources/ja/Concert/Timelines/Event/00003/Special/Timeline.playable" },
        { Rpath.UnisonSkillEffect(5, 3),
            "Assets/GameResources/ja/Concert/Prefabs/UnisonSkillEffect/UnisonSkillEffectHaRhLarge.prefab" },
        { Rpath.ConcertCutin(7, CutInType.Left, SettingType.AfterOverLimit),
            "Assets/GameResources/ja/Cards/00007/AfterOverLimit/Prefabs/ConcertCutin_left.prefab" },
        { Rpath.BannerButton(IconType.StepupMission, 40, 0),
            "Assets/GameResources/ja/Images/Banners/StepupMission/00001/banner_button.png" },
        { Rpath.BannerButton(IconType.StepupMission, 40, 7),
            "Assets/GameResources/ja/Images/Banners/StepupMission/00040/banner_button_00007.png" },
        { Rpath.BannerIcon(IconType.Events, 3, 7), "Assets/GameResources/ja/Images/Banners/Events/00003/banner_icon.png" },
        { Rpath.Item(5, 23), "Assets/GameResources/ja/Images/Items/00023/00005/item.png" },
        { Rpath.UserAchievement(77, 3, 9), "Assets/GameResources/ja/Images/Achieves/Characters/00009/00003/achieve.png" },
        { Rpath.UserAchievement(78, 3, 9), "" },
    };

    [Theory, MemberData(nameof(Paths))]
    public void Paths_are_the_ones_that_the_catalog_lists(string path, string expected) => Assert.Equal(expected, path);

    /// <summary>
    /// Setting 0 keeps the first picture even at over limit 4, and 1 shows the second even at 0.
    /// Setting 2 lets the over limit decide, and the picture changes at 1.
    /// </summary>
    [Theory]
    [InlineData(0, 4, "BeforeOverLimit")]
    [InlineData(1, 0, "AfterOverLimit")]
    [InlineData(2, 0, "BeforeOverLimit")]
    [InlineData(2, 1, "AfterOverLimit")]
    public void A_thumbnail_follows_the_players_choice(int setting, int overLimit, string folder)
    {
        var card = new CardDetail { MstCardId = 1, SettingIllustType = setting, OverLimit = overLimit };
        Assert.Equal($"Assets/GameResources/ja/Cards/00001/{folder}/Textures/thum.png", Rpath.CardThumbnail(card));
    }

    [Fact]
    public void Pictures_of_some_things_are_found_through_their_tables()
    {
        // Both stickers have id 30, so the item type must choose the table: 109 leads to the
        // costume sticker with its 6 and 2, and 66 to the character sticker with its 5 and 3.
        MasterUtil.Tables = new Rows(
            Raid, Revival, new MstCostumeStickers(30, "", 1, "", 1, 6, 2, "", ""), new MstCharaStickers(30, "", 1, "", 1, 5, 3, "", ""));

        Assert.Equal("Assets/GameResources/ja/Images/Items/00109/00006/00002/item.png", Rpath.ItemThumbnail(30, 109));
        Assert.Equal("Assets/GameResources/ja/Images/Items/00066/00005/00003/item.png", Rpath.ItemThumbnail(30, 66));
        Assert.Equal(
            "Assets/GameResources/ja/Characters/00004/MotivationIcon/icon_motivation_02.png", Rpath.EventMotivationIcon(12, 2));
        Assert.Throws<KeyNotFoundException>(() => Rpath.ItemThumbnail(31, 66));
    }

    [Fact]
    public void A_revived_event_uses_the_assets_of_the_first_one()
    {
        // The factories are given only an id, so the link from event 40 to event 12 has to come
        // from these rows.
        MasterUtil.Tables = new Rows(Raid, Revival);
        var (first, revival) = (IEventAssetPathFactory.CreateEvent(12), IEventAssetPathFactory.CreateEvent(40));

        Assert.Equal(Rpath.EventStageMap(12), Rpath.StageMapArea(4, 40));
        Assert.Equal(first.GetEventConcertTimelinePath(5, 1), revival.GetEventConcertTimelinePath(5, 1));
        // The folder is 00012 although the factory was made for event 40.
        Assert.Equal(
            "Assets/GameResources/ja/Concert/Timelines/Event/00012/Special/00005/TimelineContent.prefab",
            revival.GetEventConcertTimelinePrefabPath(5, 2));
        Assert.False(IEventTopFactory.CreateEvent(40).IsShowRanking);
    }

    [Fact]
    public void Kinds_without_assets_are_refused()
    {
        // Assert.Throws wants the exact type, so the two exceptions cannot be swapped, although
        // ArgumentOutOfRangeException derives from ArgumentException.
        Assert.Throws<ArgumentException>(() => Rpath.ScenarioScript(10, 1));
        Assert.Throws<ArgumentOutOfRangeException>(() => Rpath.ScenarioVoiceDir(9, 1));
        Assert.Throws<ArgumentException>(() => Rpath.StillPath(1, 4));
        Assert.Throws<ArgumentOutOfRangeException>(() => Rpath.CardName(1, 5));
        Assert.Throws<ArgumentOutOfRangeException>(() => Rpath.EventConcertTimeline(1, 5, 0));
    }
}
