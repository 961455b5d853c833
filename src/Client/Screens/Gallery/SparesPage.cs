/*
 * Puts layout widgets, a sound, a film and animated figures to work on one gallery page. Once
 * _InitGame and then _InitMaster have called back, the controller fills the view model in three
 * steps and shows the scene. The tap handlers are lambdas over the view model, so what they change
 * lives there, apart from the flex counter, which the controller keeps. The baton is the exception
 * to the straight order: its atlas comes in a load callback, and the dye button has no handler
 * until then.
 */
namespace Clubroom.Client.Screens.Gallery;

public sealed class SparePanelViewModel(string label) : ViewModelBase
{
    public string Label = label;
}

public sealed class SparesPageViewModel : ViewModelBase
{
    public LateInstantiateViewModel<SparePanelViewModel> LateList = new() { WaitCreate = true };
    public FlexLayoutBehaviour? FlexRow;
    public RvbScrollViewModel<SparePanelViewModel> PosScroll = new();
    public NestingContentSizeFitter? Frame;
    public string GrowLabel = "ラ";
    public TapAction? NextButton, FlexButton, GrowButton, ChimeButton, FilmButton, DyeButton;

    public SoundViewModel Chime = new();
    public ViewState Chime_State = ViewState.Invisible;
    public StreamingVideoViewModel Film = new();

    public SpineViewModel Runner = new(), Conductor = new(), Shadow = new();
    public PracticeSpineBehaviour? Baton;
}

/// <summary>Widgets and effects that no screen uses yet, at work.</summary>
public sealed class SparesPageController : Controller<SparesPageViewModel>
{
    /// <summary>
    /// Counts taps and is reduced to an index only where it is used. It is raised first, so with
    /// three layouts the taps choose 1, 2, 0, 1.
    /// </summary>
    private int _flex;

    protected override void _Action(SparesPageViewModel viewModel) => _InitGame(() => _InitMaster(() =>
    {
        SetLayouts(viewModel);
        SetSoundAndFilm(viewModel);
        SetFigures(viewModel);
        _ShowScene();
    }));

    private static SparePanelViewModel[] Panels(params string[] labels) => [.. labels.Select(label => new SparePanelViewModel(label))];

    private void SetLayouts(SparesPageViewModel viewModel)
    {
        viewModel.LateList.List = Panels("一", "二", "三");
        // Steps through the panels until the step equals their number, here 3; the next tap
        // assigns a fresh list instead of stepping past the end.
        viewModel.NextButton = () =>
        {
            if (viewModel.LateList.CurrentStep == viewModel.LateList.List.Length)
                viewModel.LateList.List = Panels("一", "二", "三");
            else
                viewModel.LateList.StepNext();
        };
        viewModel.FlexButton = () => viewModel.FlexRow!.Do(++_flex % viewModel.FlexRow.Datas.Length);
        viewModel.PosScroll.List = Panels("ド", "レ", "ミ", "ファ", "ソ", "ラ", "シ");
        // Adds two characters a tap, so the length runs 1, 3, 5, 7, 9 and the tap at 9 returns it
        // to 1.
        viewModel.GrowButton = () => viewModel.GrowLabel = viewModel.GrowLabel.Length < 9 ? $"{viewModel.GrowLabel}ララ" : "ラ";
    }

    private static void SetSoundAndFilm(SparesPageViewModel viewModel)
    {
        viewModel.Chime.LoadPath = Rpath.Voice(1, 1);
        viewModel.ChimeButton = () => viewModel.Chime_State = ViewStateUtil.IsVisible(viewModel.Chime_State == ViewState.Invisible);
        viewModel.FilmButton = () =>
        {
            // Read before the url is assigned below, since a film without a url counts as stopped.
            // That makes the first tap play it; later taps go by the state alone.
            var isStopped = viewModel.Film is { url: null } or { State: MovieModel.States.Pause };
            (viewModel.Film.url, viewModel.Film.State) = (AssetManager.GetUrl(Rpath.OpeningMovie()), isStopped ? MovieModel.States.Play : MovieModel.States.Pause);
        };
    }

    private static void SetFigures(SparesPageViewModel viewModel)
    {
        Dress(viewModel.Runner, 2, Rpath.SpineCharacterCommonAnimation());
        Dress(viewModel.Shadow, 3, Rpath.SpineCharacterAnimation(3), SpineAnimationDefine.CHARA_WAIT_L);
        Dress(viewModel.Conductor, 1, Rpath.SpineConductorAnimation(), SpineAnimationDefine.CONDUCTOR_PLAY_RHYTHM_FOUR);
        AssetManager.Load<FigureAtlas>(Rpath.SpineConductor(), true, baton =>
        {
            viewModel.Baton!.Atlas = [baton!];
            // The conductor and the baton's atlas load separately. Apply is hooked to the
            // conductor's load for when that ends later, and called at once for when it has
            // already ended.
            viewModel.Conductor.OnEndLoad = () => viewModel.Baton.Apply();
            viewModel.Baton.Apply();
            // Set inside the callback because it needs the loaded material. The figure is read
            // from the baton at each tap, not kept from now.
            viewModel.DyeButton = () => Dye(viewModel.Baton.Spine!, baton!.Material);
        });
    }

    private static void Dress(SpineViewModel figure, int student, string animations, string? plays = null)
    {
        figure.AtlasPathList = [Rpath.SpineCostumeSet(student, 2, Util.Character.GetDefaultSdInstrumentId(student))];
        figure.AnimationPathList = [animations];
        // Without a name in plays the figure gets no animation model, as with Runner; otherwise it
        // loops that one animation.
        figure.AnimModel = plays is null ? null : new SpineAnimModel().Add(plays, isLoop: true);
    }

    /// <summary>Only what the figure holds takes another colour, or its own again.</summary>
    private static void Dye(SrvnSkeletonAnimation figure, Material part)
    {
        // The override itself records whether the part is dyed, so no separate flag has to be kept
        // in step with it.
        if (figure.ContainsOverrideMaterial(part))
        {
            figure.RemoveOverrideMaterial(part);
            return;
        }
        var red = new Material(Effects.Silhouette);
        red.SetColour("_Color", Colour.Parse("#D93A32"));
        figure.AddOverrideMaterial(part, red);
    }
}
