/*
 * Takes a new player from the prologue to the choice between gacha and story, or, if the linker
 * names AfterMovie, only plays the opening film and goes on to that scene. On the long way each
 * step starts the next by callback: PlayPrologue, ReportPrologue with its report and preload,
 * CheckDownload, perhaps a bulk download, ChooseRoute and Start. BindDownload has to run before
 * the download gets its paths, since it sets the callbacks that lead on to ChooseRoute.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Title.Tutorial;
using Clubroom.Client.Story;
using Clubroom.Engine.Window;
using static Define.Analytics;
using static Define.TutorialDefine;

namespace Clubroom.Client.Screens.Title;

public sealed class OpeningMovieLinker
{
    /// <summary>The scene that follows the opening film, if nothing but the film is wanted.</summary>
    public SceneId? AfterMovie;
}

public sealed class OpeningMovieViewModel : ViewModelBase
{
    /// <summary>Covers the screen until there is something to download or to choose.</summary>
    public ViewState TutorialDownLoadContent_State;

    public MovieModel? MovieVideo;
    public ViewState MovieVideo_State = ViewState.Invisible;
    public TapAction? MovieVideo_Button;
    public MovieInterruptionController MovieInterruptionPopup = new();
    public AdvController Adv = new();
    public TutorialStartPopupController TutorialStartPopup = new();
    public TutorialBulkDownLoadConfirmPopupController BulkDownLoadConfirmPopup = new();
    public RvbResourceLoadViewModel ResourceLoading = new();
    public BulkDownLoadExecutionContentViewModel BulkDownLoadExecutionContent = new();
    public ViewState BulkDownLoadExecutionContent_State = ViewState.Invisible;
    public AnimModel? AnimationSet;
}

/// <summary>The first stop of a new player: the prologue, what the first screens need, and the choice of a road.</summary>
public sealed class OpeningMovieController : Controller<OpeningMovieViewModel, OpeningMovieLinker>
{
    /// <summary>
    /// Serves both as the story's id and as the id of its adv.
    /// </summary>
    private const int Prologue = 1;

    private OpeningMovieViewModel _ViewModel = null!;
    /// <summary>
    /// Set only on the way through the prologue, and played once a bulk download starts.
    /// </summary>
    private SoundModel _titleBgm = null!;

    protected override void _Action(OpeningMovieViewModel viewModel, OpeningMovieLinker? args)
    {
        _ViewModel = viewModel;
        // The film alone needs neither the title's music nor the download, so nothing below is set
        // up for it.
        if (args?.AfterMovie is { } next)
        {
            _ShowScene(() => _InitMovie(() => _ChangeScene(next)));
            return;
        }
        _titleBgm = TitleController.DEFAULT_BGM_PATH;
        Define.Sound.SetLoop(_titleBgm, Define.Sound.BgmType.Normal, 1);
        viewModel.BulkDownLoadExecutionContent.ShowProfiles();
        BindDownload();
        TutorialSteps.Track(global::Analytics.TutorialProgressEventModel.GetPrologueProgressType((int)Define.Story.StoryType.Main, Prologue));
        _ShowScene(PlayPrologue);
    }

    /// <summary>Plays the opening film. A tap asks whether to stop it.</summary>
    private void _InitMovie(Action onComplete)
    {
        // Stays up until the film is initialized, which then plays at once.
        _ShowForceApiLoading();
        var movie = new MovieModel(Rpath.OpeningMovie())
        {
            OnInitialized = () =>
            {
                _HideApiLoading();
                return MovieModel.States.Play;
            },
            OnComplete = onComplete,
        };
        (_ViewModel.MovieVideo, _ViewModel.MovieVideo_State) = (movie, ViewState.Normal);
        _ViewModel.MovieVideo_Button = () => _ViewModel.MovieInterruptionPopup.Interrupt(movie);
    }

    private void PlayPrologue()
    {
        _Sound.Bgm = null;
        _ViewModel.Adv.PlayInside(new()
        {
            StoryType = (int)Define.Story.StoryType.Main,
            StoryId = Prologue,
            AdvId = Prologue,
            IsVoiceDownload = true,
            IsTutorial = true,
            OnStart = () => _ViewModel.AnimationSet = new AnimModel().Add("fade_in"),
            OnComplete = ReportPrologue,
        });
    }

    private void ReportPrologue()
    {
        _Input.Lock = true;
        // Nothing waits for this answer: the tasks below start without it, and these two steps are
        // tracked whenever it comes.
        _Api(new StoryReadPost().Body(new() { StoryType = (int)Define.Story.StoryType.Main, StoryId = Prologue }), (_, _) =>
        {
            TutorialSteps.Track(TutorialId.PassingPrologueZero);
            TutorialSteps.Track(TutorialId.OpeningMovieStart);
        });
        // CheckDownload is what follows the tasks, so each of them has to call the callback it is
        // given.
        SrvnTask.Start([ReportProgress, DebugTimer.Time("[OP] Preload", _PreloadAsset)], CheckDownload);
    }

    private void ReportProgress(Action done) =>
        _Api(new TutorialProgressPost().Body(new() { TutorialProgress = (int)TutorialProgressType.GachaPriorityConfirm }), (_, _) => done());

    /// <summary>Has the first stories find at hand what they show.</summary>
    private void _PreloadAsset(Action done)
    {
        _ShowForceApiLoading();
        string[] paths =
        [
            R.Scenes.Adv.Path,
            Rpath.SpineTeacher(0), Rpath.SpineTeacher(1), Rpath.SpineConductor(),
            Rpath.SpineCharacterCommonAnimation(), Rpath.SpineConductorAnimation(),
        ];
        // Paths that AssetManager does not contain are left out of the request.
        AssetManager.LoadList([.. paths.Where(AssetManager.Contains)], true, () =>
        {
            _HideApiLoading();
            done();
        });
    }

    /// <summary>Where everything is fetched ahead, the player agrees to it first.</summary>
    private void CheckDownload()
    {
        // Only iOS with a saved asset version that does not validate goes on to the question. On
        // other platforms the first half is already true and the version is not looked at.
        if (!Util.Platform.IsIos || ServerVersions.Get().ValidateAssetVersion(_LocalData.Load(LocalDataKeys.AssetVer, "")))
        {
            _ViewModel.TutorialDownLoadContent_State = ViewState.Invisible;
            ChooseRoute();
            return;
        }
        _ViewModel.BulkDownLoadConfirmPopup.ActionArgs = new()
        {
            OnComplete = answer =>
            {
                // Answer 1 hands over the paths, and the callbacks from BindDownload take it from
                // there. Any other answer leads back to the title with nothing fetched.
                if (answer == 1)
                    _ViewModel.ResourceLoading.Paths = [.. Define.ResourcePath.RESOURCE_PATH];
                else
                    _ChangeScene(R.Scenes.Title);
            },
        };
    }

    private void BindDownload()
    {
        var loading = _ViewModel.ResourceLoading;
        loading.OnStart = (_, start) =>
        {
            // Takes off the lock that ReportPrologue put on.
            _Input.Lock = false;
            // Keeps the device from going to sleep during the download; OnComplete takes it back.
            App.KeepsAwake = true;
            _Sound.Bgm = _titleBgm;
            // The cover goes only when the fade has ended, while the panel with the progress is
            // put in place at once.
            _ViewModel.AnimationSet = new AnimModel().Add("black_fade_out").OnComplete(() => _ViewModel.TutorialDownLoadContent_State = ViewState.Invisible);
            _ViewModel.BulkDownLoadExecutionContent_State = ViewState.Normal;
            start(true);
        };
        loading.OnProgress = (loaded, total) => _ViewModel.BulkDownLoadExecutionContent.ProgressMeter.Value = DownloadSize.Percent(loaded, total);
        loading.OnComplete = () =>
        {
            App.KeepsAwake = false;
            // CheckDownload validates this same key. It is saved only on completion, so a download
            // that was broken off leaves the old value and the question comes again.
            _LocalData.Save(LocalDataKeys.AssetVer, ServerVersions.Get()?.zeph_android_asset_version);
            _ViewModel.BulkDownLoadExecutionContent.ProgressMeter.Value = 100;
            ChooseRoute();
        };
    }

    private void ChooseRoute()
    {
        // Reached with or without a download, so the panel hidden below may never have been shown.
        // The steps are tracked in the order of this list.
        foreach (var step in new[] { TutorialId.OpeningMovieDontSkip, TutorialId.PassingOpeningMovie, TutorialId.ShowTutorialStartPU })
            TutorialSteps.Track(step);
        _ViewModel.BulkDownLoadExecutionContent_State = ViewState.Invisible;
        _ViewModel.TutorialStartPopup.ActionArgs = new TutorialStartPopupLinkerModel { SelectTutorialRoot = Start };
    }

    /// <summary>
    /// The chosen root decides both the step that is tracked and the scene that follows. Anything
    /// but Gacha goes to the story list.
    /// </summary>
    private void Start(TutorialRoot root)
    {
        var isGachaFirst = root == TutorialRoot.Gacha;
        TutorialSteps.Track(isGachaFirst ? TutorialId.TutorialStartSelectGachaFirst : TutorialId.TutorialStartSelectGachaLast);
        _ChangeScene(isGachaFirst ? TutorialScenes.Gacha(root) : TutorialScenes.StoryList(root));
    }
}
