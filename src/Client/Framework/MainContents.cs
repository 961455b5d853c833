using System.Reflection;
using static Define.TutorialDefine;

namespace RvAppBase;

public static class SceneDefine
{
    /// <summary>The contents of the main scene, and other places that texts and banners can name.</summary>
    public enum ContentId
    {
        None = 0,
        ChapterSelect = 1,
        StageSelect = 2,
        CardContents = 3,
        CardEnhance = 4,
        Gacha = 5,
        GachaResult = 6,
        MainStoryAlbum = 7,
        Mypage = 8,
        StoryList = 9,
        MyBoard = 10,
        StudentNoteBook = 11,
        Mission = 12,
        CardFormation = 13,
        Trade = 14,
        RaidEvent = 15,
        Tutorial = 16,
        Profile = 17,
        ItemList = 18,
        Title = 19,
        EventNotice = 20,
        BeginnerMission = 21,
        Friend = 22,
        Setting = 23,
        NotesShop = 24,
        Help = 25,
        Information = 26,
        EventNoticeSummary = 27,
        Inherit = 28,
        MypageSettingPopup = 29,
        UserCommentPopup = 30,
        LoginBonus = 31,
        Practice = 32,
        RaidPractice = 33,
        Concert = 34,
        RaidConcert = 35,
        StageResult = 36,
        CampaignGacha = 37,
        StepupMission = 38,
        CoinShop = 39,
        RaidEvent_Ranking = 100,
    }
}

/// <summary>What the main scene is opened with.</summary>
public sealed class MainLinker
{
    public int ContentId;

    /// <summary>None: what the content is opened with when nobody says otherwise.</summary>
    public MainContentLinkerBase? ContentLinker;
}

/// <summary>What a content of the main scene is handed, with the services of the main controller.</summary>
public class MainContentLinkerBase
{
    public SceneDefine.ContentId ContentId;
    public string? LoadPath;

    /// <summary>Runs after the content's action.</summary>
    public Action? OnAction;

    /// <summary>The content is being ended rather than started.</summary>
    public bool IsEnd;

    public Action? OnEndComplete;
    public Action<MainSceneBackgroundLinkerModel>? SetBackground;
    public Action<int>? SetBgm;
    public Action<SoundModel.States>? SetBgmState;
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;

    /// <summary>Opened by the tutorial: a new day waits.</summary>
    public bool IsTutorial;

    /// <summary>The player's road through the tutorial.</summary>
    public TutorialRoot TutorialRoot;

    private readonly HashSet<string> _preloaded = [];

    /// <summary>Whether the content stands on the screen.</summary>
    internal bool IsOpen { get; set; }

    /// <summary>Counts how often the content was started with this linker.</summary>
    internal int Starts { get; set; }

    /// <summary>Loads assets ahead and keeps them until the content has ended.</summary>
    public void Preload(IReadOnlyCollection<string> paths, Action then) => AssetManager.LoadList(paths, true, () =>
    {
        foreach (var path in paths.Where(path => IsEnd || !_preloaded.Add(path)))
            AssetManager.Unload(path);
        then();
    });

    internal void ReleasePreloaded()
    {
        foreach (var path in _preloaded)
            AssetManager.Unload(path);
        _preloaded.Clear();
    }
}

/// <summary>
/// Registers a field of the main scene's view model as a content, with all that others say of it. Its object and its linker
/// follow from the field. Texts are named by their keys, without the frame "[@#…]".
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class MainContentControllerAttribute(SceneDefine.ContentId sceneId) : Attribute
{
    public SceneDefine.ContentId SceneId { get; } = sceneId;

    /// <summary>What the header says above the content. It may name another title when it is shown.</summary>
    public string Title { get; init; } = "";

    /// <summary>Whether the header leads to the content's pages of the help.</summary>
    public bool HasHelp { get; init; }

    /// <summary>What a mission's button says that leads here.</summary>
    public string MissionButton { get; init; } = "";

    /// <summary>What the button says that leads here from something that the player lacks: the end of its key.</summary>
    public string HowToGetButton { get; init; } = "";

    /// <summary>What a banner that leads here tells once its time is over; none if the way stays open.</summary>
    public Define.Banner.ExpiredContentType Expired { get; init; }
}

/// <summary>The contents of the main scene, and what is known about them.</summary>
public static class MainContents
{
    private static readonly Dictionary<SceneDefine.ContentId, MainContentControllerAttribute> Descriptions =
        typeof(MainViewModel).GetFields().Select(field => field.GetCustomAttribute<MainContentControllerAttribute>()).OfType<MainContentControllerAttribute>().ToDictionary(content => content.SceneId);

    /// <param name="model">The main scene's view model; its class is enough for most questions.</param>
    public static IEnumerable<(SceneDefine.ContentId Id, FieldInfo Field)> Of(Type model) =>
        from field in model.GetFields()
        let content = field.GetCustomAttribute<MainContentControllerAttribute>()
        where content is not null
        select (content.SceneId, field);

    /// <summary>What is said of a content; none for other places that texts and banners can name.</summary>
    public static MainContentControllerAttribute? Describe(SceneDefine.ContentId content) => Descriptions.GetValueOrDefault(content);

    /// <summary>Whether the game has the content, with a layout to show it.</summary>
    public static bool Exists(SceneDefine.ContentId content) =>
        Of(typeof(MainViewModel)).Any(found => found.Id == content) && AssetManager.Contains(MainController.GetScenePath((int)content));
}

/// <summary>Makes an object for each content of the main scene, by the name of its field.</summary>
public sealed class MainContentPlaces : Component
{
    protected override void OnCreate()
    {
        foreach (var (_, field) in MainContents.Of(Owner.GetAbove<ViewMono>()!.ViewModelType))
            new SceneObject(field.Name, Owner).Transform.Fill();
    }
}
