/*
 * Checks how MainController opens, replaces and ends the contents of the main scene. Open asks for
 * a content, its page arrives as an asset from the host, and PageController writes what happens to
 * it into Seen, which the tests compare. The pages are created from layouts and not by the tests,
 * so both sides talk through static fields, which the constructor resets. The base class provides
 * the host, the asset system and the loop that moves everything on.
 */
using Clubroom.Client.Delivery;
using Clubroom.Client.Screens.Frame;
using Clubroom.Client.Tests.Delivery;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Input;
using Clubroom.Engine.Layouts;
using Clubroom.Engine.Objects;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Tests.Framework;

/// <summary>A main scene with two contents, a letter and a song, that come from the server one at a time.</summary>
public sealed class MainContentTests : AssetTests
{
    private const string MainScene = """
        <scene>
          <object name="Events"><EventSystem/><RvbInputModule/></object>
          <object name="Main" controller="MainController" model="ClubViewModel">
            <object name="Contents"><MainContentPlaces/></object>
          </object>
        </scene>
        """;

    /// <summary>
    /// Shared by all tests of the class. Reader also registers this assembly's types, as the
    /// layouts name controllers and view models that are declared here.
    /// </summary>
    private static readonly LayoutReader Layouts = Reader();
    private static readonly List<string> Seen = [];
    /// <summary>
    /// While this is true, a page that is about to open leaves its continuation in _heldBack
    /// instead of going on, and the test decides when to call it.
    /// </summary>
    private static bool _holdsBack;
    private static Action? _heldBack;
    private readonly DateTime _noon;

    public MainContentTests()
    {
        Seen.Clear();
        (_holdsBack, _heldBack) = (false, null);
        Scene.Load("empty");
        RvbKeyInputManager.BackKey.Clear();
        // Replaces the text loader that the base constructor has set. The bundles hold empty
        // texts, as only the path matters: a file named Mission becomes a page object named
        // "Mission", which is what Find and Seen go by.
        Bundle.Loaders["test"] = (_, asset, _) => Layouts.Read(
            $"""<object name="{Path.GetFileNameWithoutExtension(asset.Path)}" controller="PageController" model="PageViewModel"><object name="ContentRoot"/></object>""", asset.Path);
        var (letter, song) = (MainController.GetScenePath((int)ContentId.Mission), MainController.GetScenePath((int)ContentId.Friend));
        Host.AddBundle("letter.1", (letter, ""));
        Host.AddBundle("song.1", (song, ""));
        Host.AddBundle("main.1", (R.Scenes.Main.Path, ""));
        // Takes the place of the base class's catalogue, so the card and the song can't be loaded
        // here.
        SetCatalog([("letter", 1, letter, []), ("song", 1, song, []), ("main", 1, R.Scenes.Main.Path, [])]);

        // Answers for "main" only. Null leaves other names, such as "empty", to be dealt with
        // elsewhere.
        Scene.AddSource(name => name != "main" ? null : scene =>
        {
            foreach (var root in Layouts.ReadScene(MainScene, "test"))
                root.MoveTo(scene, keepPlace: false);
        });
        new ProjectSetting { ApiUrl = Host.Url + "/", AssetUrl = Host.Url + "/", AppKey = "0123456789abcdef" }.Save();
        ControllerBase.NowAuthState = AuthState.Complte;
        // Other tests may have been in later years.
        for (_noon = new(2026, 5, 6, 12, 0, 0); ; _noon = _noon.AddYears(1))
        {
            // Tries 2026, then 2027 and so on, until the client reports a new day. The noon that
            // was accepted stays in _noon for the test that moves on to the next day.
            Util.Date.SaveServerTime(_noon);
            if (Util.Date.CheckDateUpdate())
                break;
        }
    }

    /// <summary>A main scene that is still being shown would lock the input of the next test.</summary>
    public override void Dispose()
    {
        Run(() => ControllerBase.IsComponentEnabled);
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    [Fact]
    public void One_content_gives_way_to_the_next_and_leaves_nothing_behind()
    {
        Open(ContentId.Mission);
        Run(() => Seen.Count == 1);
        Assert.NotNull(Find("Mission"));

        Open(ContentId.Friend);
        // The second content adds two entries, the end of the first and its own opening.
        Run(() => Seen.Count == 3);
        GameLoop.Run(0.1);
        Assert.Equal(["Mission opens", "Mission ends", "Friend opens"], Seen);
        // The page hangs under the object named like the field of ClubViewModel that carries its
        // content id.
        Assert.True(Find("Friend") is { Parent.Name: "Contents_Song" } && Find("Mission") is null);

        // Asking for the content that is already shown neither ends it nor opens it again.
        Open(ContentId.Friend);
        GameLoop.Run(0.1);
        Assert.Equal(3, Seen.Count);
    }

    [Fact]
    public void However_often_contents_come_and_go_timers_assets_and_back_actions_go_with_them()
    {
        // Two rounds come first, so that what is loaded once and kept is already part of the
        // count. Three more rounds must then leave the number of timers and the users of assets
        // unchanged.
        Visit(2);
        var before = Use();
        Visit(3);
        Assert.Equal(before, Use());

        void Visit(int times)
        {
            for (; times > 0; times--)
            {
                foreach (var content in new[] { ContentId.Mission, ContentId.Friend })
                {
                    Open(content);
                    Run(() => Find($"{content}") is not null && Seen[^1] == $"{content} opens");
                    GameLoop.Run(0.1);
                }
            }
        }

        static string Use() => $"{ViewMono.TimerCount} timer, {string.Join(", ", AssetManager.Users)}";
    }

    [Fact]
    public void Of_contents_that_are_asked_for_in_a_hurry_the_last_one_comes()
    {
        Open(ContentId.Mission);
        Run(() => Seen.Count == 1);
        Open(ContentId.Friend);
        // The friend content is replaced before a frame has run, so it leaves no trace. The
        // mission page still ends and opens anew.
        Open(ContentId.Mission);
        Run(() => Seen.Count == 3);
        Assert.Equal(["Mission opens", "Mission ends", "Mission opens"], Seen);

        // One that is still on its way never shows.
        _holdsBack = true;
        Open(ContentId.Friend);
        // The friend page has reached _OnBeforeActionApi and waits there, when another content is
        // asked for.
        Run(() => _heldBack is not null);
        // Has to be off before the next Open, or the mission page would be held back as well.
        _holdsBack = false;
        Open(ContentId.Mission);
        Run(() => Seen[^1] == "Mission opens" && Seen.Count == 5);
        // The late continuation belongs to a content that has been given up, so calling it must
        // not bring its page up.
        _heldBack!();
        GameLoop.Run(0.1);
        GameLoop.Run(0.1);
        Assert.DoesNotContain("Friend opens", Seen);
        Assert.True(Find("Mission") is not null && Find("Friend") is null);
    }

    [Fact]
    public void The_back_key_does_what_the_headers_back_button_does_until_the_content_ends()
    {
        Open(ContentId.Mission);
        Run(() => Seen.Count == 1);
        // Components are disabled while the scene is still being shown, and a key pressed then
        // would be lost.
        Run(() => ControllerBase.IsComponentEnabled);
        PressBack();
        Assert.Equal("Mission goes back", Seen[^1]);

        Open(ContentId.Friend);
        Run(() => Seen[^1] == "Friend opens");
        GameLoop.Run(0.1);
        PressBack();
        Assert.Equal("Friend goes back", Seen[^1]);

        static void PressBack()
        {
            // Lifts the input lock by hand, then presses and releases in separate frames, so that
            // the key is seen going down and up.
            InputInterfaceBase.InputLock = false;
            RawInput.Press(Key.Escape);
            GameLoop.Run(0.1);
            RawInput.Release(Key.Escape);
            GameLoop.Run(0.1);
        }
    }

    [Fact]
    public void A_new_day_asks_to_go_home_before_anything_else_opens()
    {
        // Noon plus 17 hours and one second is 05:00:01 on the next morning, which has to count as
        // a new day.
        Util.Date.SaveServerTime(_noon.AddHours(17).AddSeconds(1));
        Open(ContentId.Mission);
        Run(() => Find("Main") is not null);
        GameLoop.Run(0.1);
        // The main scene is there, but no page has opened: the popup comes first.
        Assert.Empty(Seen);
        Assert.True(Model.ChangeDayPopup.PendingArgs is ChangeDayPopupLinkerModel);
    }

    /// <summary>
    /// Works only once the main scene is loaded, as it goes through its "Main" object.
    /// </summary>
    private static ClubViewModel Model => (ClubViewModel)Find("Main")!.Get<ViewMono>()!.View!.GetViewModel();

    private static void Open(ContentId id)
    {
        // False means that the running scene did not take the change, as when the main scene is
        // not open yet. The scene is then entered with the same content as its first.
        if (!MainController.ChangeContent((int)id, new MainContentLinkerBase()))
            ControllerBase.ChangeScene(R.Scenes.Main, new MainLinker { ContentId = (int)id, ContentLinker = new MainContentLinkerBase() });
    }

    /// <summary>
    /// Looks at each root itself and then below it, and returns null if no scene object has the
    /// name.
    /// </summary>
    private static SceneObject? Find(string name) => Scene.Active.Roots.Select(r => r.Name == name ? r : r.Find(name)).FirstOrDefault(o => o is not null);

    private static LayoutReader Reader()
    {
        ScriptTypes.Add(typeof(MainContentTests).Assembly);
        return new LayoutReader().AddComponents(typeof(Label).Assembly).AddClient();
    }

    /// <summary>
    /// The attributes tie each content id to the field whose controller shows it.
    /// </summary>
    public sealed class ClubViewModel : MainViewModel
    {
        [MainContentController(ContentId.Mission)]
        public PageController Contents_Letter = new();

        [MainContentController(ContentId.Friend)]
        public PageController Contents_Song = new();
    }

    public sealed class PageViewModel : MainContentViewModelBase
    {
        public HeaderController Header = new();
    }

    public sealed class PageController : MainContentControllerBase<PageViewModel, MainContentLinkerBase>
    {
        private string Name => _ControllerBase!.View!.Name;

        protected override void _OnBeforeActionApi(MainContentLinkerBase linker, Action onComplete)
        {
            if (_holdsBack)
                _heldBack = onComplete;
            else
                onComplete();
        }

        protected override void _OnAction(PageViewModel viewModel, MainContentLinkerBase linker)
        {
            Seen.Add($"{Name} opens");
            // Neither this class's _OnEnd nor the test stops the timer, so a rising TimerCount
            // would show that ending a content leaves it running.
            _Timer = TimerModel.EverySecond(() => { });
            _ShowHeader(viewModel.Header, new() { BackButtonAction = () => Seen.Add($"{Name} goes back") });
            _ShowContent(viewModel);
        }

        protected override void _OnEnd(PageViewModel viewModel, MainContentLinkerBase linker, Action onEnd)
        {
            // Noted before onEnd is called, so the end stands in Seen ahead of the opening that
            // follows.
            Seen.Add($"{Name} ends");
            onEnd();
        }
    }
}
