/*
 * Checks how view models, controllers and scene objects are tied together by name. The constructor
 * loads a small scene from the layout in Screen; Start then wakes TallyController, whose _Action
 * fills the model, and Refresh carries the model's values to the objects. Tests change the model
 * or tap the button, refresh, and look at labels, states or logged errors. Scene, settings and
 * script types are static, so Find and Controller look up the scene that is active at the moment.
 */
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Layouts;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Tests.Framework;

public sealed class ViewTests : IDisposable
{
    /// <summary>
    /// Objects meet fields of the model by name, as CountLabel does, or through bind, as Box does
    /// for Hint. CountLabel occurs twice, under View and under Detail, to show that each controller
    /// writes into its own view. No object is called TypoLabel, and none has the hierarchy of
    /// Elsewhere.
    /// </summary>
    private const string Screen = """
        <scene>
          <object name="Events"><EventSystem/><RvbInputModule/></object>
          <object name="View" controller="TallyController" model="TallyViewModel">
            <object name="CountLabel"><Label/></object>
            <object name="AddButton" size="100x40"><Image/><TapButton/></object>
            <object name="Box" bind="Hint">
              <object name="Detail" controller="DetailController" model="DetailViewModel"><object name="CountLabel"><Label/></object></object>
            </object>
          </object>
        </scene>
        """;

    /// <summary>
    /// Built once for the class, before the first constructor runs, so the types named in Screen
    /// are registered when the scene is read.
    /// </summary>
    private static readonly LayoutReader Layouts = Reader();

    private readonly GameFiles _files = new();

    public ViewTests()
    {
        new ProjectSetting { ApiUrl = "http://127.0.0.1/", AssetUrl = "http://127.0.0.1/" }.Save();
        ControllerBase.NowAuthState = AuthState.Complte;
        // Gives null for other scene names, which marks them as not coming from this source.
        Scene.AddSource(name => name != "_test" ? null : scene =>
        {
            foreach (var root in Layouts.ReadScene(Screen, "test"))
                root.MoveTo(scene, keepPlace: false);
        });
        Scene.Load("_test");
        // One step of the loop comes between the request to load and the first use of the scene's
        // objects.
        GameLoop.Run(0.02);
        ViewMono.CanRefresh = true;
    }

    public void Dispose() => _files.Dispose();

    [Fact]
    public void A_tap_changes_the_model_and_the_next_refresh_shows_it()
    {
        var label = Find("View").Find("CountLabel")!.Get<Label>()!;
        Start();
        Assert.Equal("0", label.Text);

        Find("AddButton").Get<TapButton>()!.Tap!();
        // The tap has changed the model but not the label: nothing is drawn until the loop runs
        // its next step.
        Assert.Equal("0", label.Text);
        GameLoop.Run(0.02);
        Assert.Equal("1", label.Text);
        // The handler gives input free by setting _Input.Lock to false, so a lock left here would
        // mean that the setting did not arrive.
        Assert.False(InputInterfaceBase.InputLock);
    }

    /// <summary>
    /// The ending _State is taken off to find the object. Disable leaves it in place but not
    /// tappable, Invisible deactivates it, and Normal undoes both. Hint_State reaches Box, because
    /// that object is bound to Hint.
    /// </summary>
    [Fact]
    public void A_state_shows_on_the_object_named_before_its_ending()
    {
        Start();
        var (model, button) = (Controller.Model, Find("AddButton"));
        model.AddButton_State = ViewState.Disable;
        Refresh();
        Assert.True(button is { Active: true } && !button.Get<TapButton>()!.Interactable);
        model.AddButton_State = ViewState.Invisible;
        Refresh();
        Assert.False(button.Active);
        model.AddButton_State = ViewState.Normal;
        model.Hint_State = ViewState.Invisible;
        Refresh();
        Assert.True(button is { Active: true } && button.Get<TapButton>()!.Interactable);
        Assert.False(Find("Box").Active);
    }

    [Fact]
    public void A_child_controller_starts_once_per_hand_over_and_shows_in_its_own_view()
    {
        Start();
        Controller.Model.Detail.ActionArgs = new DetailLinker("a");
        // Two hand-overs before a refresh count as one start with the later arguments, and the
        // second refresh starts nothing, so Seen holds "b" alone.
        Controller.Model.Detail.ActionArgs = new DetailLinker("b");
        Refresh();
        Refresh();
        Assert.Equal(["b"], Controller.Model.Detail.Seen);
        Assert.Equal("b", Find("Detail").Find("CountLabel")!.Get<Label>()!.Text);
    }

    [Fact]
    public void An_exception_in_a_handler_leaves_input_free()
    {
        Start();
        Controller.Model.AddButton = () => throw new InvalidOperationException("broken");
        // The new handler reaches the button with a refresh; without it the tap would still run
        // the one from _Action.
        Refresh();
        Assert.Throws<InvalidOperationException>(() => Find("AddButton").Get<TapButton>()!.Tap!());
        // This handler never touches the lock, so whoever calls it has to release input even when
        // the exception passes through.
        Assert.False(InputInterfaceBase.InputLock);
    }

    [Fact]
    public void Whatever_has_no_place_on_the_screen_is_named()
    {
        var errors = new List<string>();
        void Note(LogLevel level, string text, Exception? error) => errors.Add($"{level}: {text} {error?.Message}");
        Start();
        // Listens only after Start, so messages from starting the scene are not counted.
        Log.Written += Note;
        Controller.Model.TypoLabel = "Hello";
        Controller.Model.Elsewhere.ActionArgs = new("a");
        Refresh();
        // Box exists, but has no component that could play an animation; the complaint names the
        // object and the animation.
        Controller.Model.Hint = new AnimModel().Add("appear");
        Refresh();
        Log.Written -= Note;
        Assert.Contains(errors, error => error.StartsWith("Error: TallyViewModel.TypoLabel has something to show, but no object below 'View'"));
        Assert.Contains(errors, error => error.StartsWith("Error: TallyViewModel.Elsewhere has something to show, but nothing in the scene has the hierarchy RecoveryPopup"));
        Assert.Contains(errors, error => error.Contains("Box has nothing that plays 'appear'"));
        // TypoLabel still has its text at the second refresh and is not reported again, or there
        // would be more than three.
        Assert.Equal(3, errors.Count);
    }

    /// <summary>
    /// Both types are nested, so the short name fits two. The error lists them, and the full name,
    /// which includes the enclosing types, leads to one.
    /// </summary>
    [Fact]
    public void Two_classes_of_one_name_are_told_apart_by_their_full_names()
    {
        var error = Assert.Throws<InvalidOperationException>(() => ScriptTypes.Find("TwinViewModel"));
        Assert.Contains($"{typeof(TwinViewModel)} or {typeof(Other.TwinViewModel)}", error.Message);
        Assert.Equal(typeof(Other.TwinViewModel), ScriptTypes.Find(typeof(Other.TwinViewModel).FullName));
    }

    private static TallyController Controller => (TallyController)Find("View").Get<ControllerMono>()!.Controller!.Interface;

    /// <summary>
    /// Looks at the roots themselves and then below them, and throws when nothing has the name.
    /// </summary>
    private static SceneObject Find(string name) => Scene.Active.Roots.Select(r => r.Name == name ? r : r.Find(name)).First(o => o is not null)!;

    private static LayoutReader Reader()
    {
        ScriptTypes.Add(typeof(ViewTests).Assembly);
        return new LayoutReader().AddComponents(typeof(Label).Assembly).AddComponents(typeof(ViewTests).Assembly).AddClient();
    }

    /// <summary>
    /// Awake leads to _Action, which has to fill the model before the refresh can show anything. A
    /// test that changes the model calls this first, since Model is null until then.
    /// </summary>
    private static void Start()
    {
        Controller.Start();
        Refresh();
        GameLoop.Run(0.02);
    }

    private static void Refresh()
    {
        ViewMono.RefreshAll();
        GameLoop.Run(0.02);
    }

    public sealed class TallyViewModel : ViewModelBase
    {
        public string CountLabel = "";
        public TapAction? AddButton;
        public ViewState AddButton_State;
        public ViewState Hint_State;
        public AnimModel? Hint;
        /// <summary>
        /// Empty until a test fills it: an empty text is nothing to show and causes no complaint.
        /// </summary>
        public string TypoLabel = "";
        public DetailController Detail = new();

        [Bind(Hierarchy = R.Hierarchies.RecoveryPopup)]
        public DetailController Elsewhere = new();

        public int Taps;
    }

    public sealed class TwinViewModel : ViewModelBase;

    public static class Other
    {
        public sealed class TwinViewModel : ViewModelBase;
    }

    public sealed class TallyController : Controller<TallyViewModel>
    {
        public TallyViewModel Model = null!;

        /// <summary>
        /// Makes the start callable from the tests, which decide when the controller wakes.
        /// </summary>
        public void Start() => _ControllerBase!.Awake();

        /// <summary>
        /// Keeps the model for the tests. Taps is a plain number, so the handler has to write it
        /// into CountLabel itself before a refresh can show it.
        /// </summary>
        protected override void _Action(TallyViewModel viewModel)
        {
            Model = viewModel;
            void Show() => viewModel.CountLabel = viewModel.Taps.ToString();
            viewModel.AddButton = () =>
            {
                viewModel.Taps++;
                Show();
                _Input.Lock = false;
            };
            Show();
        }
    }

    public sealed record DetailLinker(string Text);

    public sealed class DetailViewModel : ViewModelBase
    {
        public string CountLabel = "";
    }

    public sealed class DetailController : Controller<DetailViewModel, DetailLinker>
    {
        /// <summary>
        /// One entry for each run of _Action, which lets a test count the starts.
        /// </summary>
        public readonly List<string> Seen = [];

        /// <summary>
        /// The arguments may be null by their type, but this controller needs them and would throw
        /// without.
        /// </summary>
        protected override void _Action(DetailViewModel viewModel, DetailLinker? args)
        {
            Seen.Add(args!.Text);
            viewModel.CountLabel = args.Text;
        }
    }

    /// <summary>
    /// Keeps the handler it is given and offers it as Tap, so a test can call it directly, without
    /// pointer input and without regard to Interactable. Long taps are ignored.
    /// </summary>
    private sealed class TapButton : Selectable, ITappable
    {
        public Action? Tap { get; private set; }
        public bool IsTapEnabled { private get; set; }
        public bool IsLongTapEnabled { private get; set; }
        public void SetTap(Action handler) => Tap = handler;
        public void SetLongTap(Action handler) { }
    }
}
