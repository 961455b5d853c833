/*
 * Times loading, downloading and clearing, and loads the game with routines, with results going to
 * labels and to DebugTimer. Load measures a list of assets and then gives them back. Download
 * opens a popup, finds out what is missing and, if the answer is yes, leaves the rest to Fetch,
 * with a movie if one has been prepared. Load and Fetch lock the input and release it in their
 * last callback, so a new path through them has to release it too. DebugDownloadProgress stands
 * apart and asks AssetManager for the progress in each frame.
 */
using System.Collections;
using System.Diagnostics;
using System.Globalization;
using Clubroom.Client.Screens.Title;
using Clubroom.Engine.Ui;
using Clubroom.Engine.Window;

namespace Clubroom.Client.Screens.Debug;

public sealed class DebugBootPerformanceViewModel : ViewModelBase
{
    public TapAction? CacheClear, StandSingle, StandAll, Tutorial, BulkDownload, BulkDownloadNoMovie, Coroutine, CoroutineStop, SetFps;
    public MovieModel? MovieVideo;
    public ViewState MovieVideo_State = ViewState.Invisible;
    public BulkDownLoadConfirmPopupController BulkDownLoadConfirmPopup = new();
    public string CoroutineLabel = "";
    public InputFieldModel FpsInput = new() { ContentType = TextContent.IntegerNumber, Text = "60" };
    public string LoadResultLabel = "", SizeResultLabel = "", DownloadResultLabel = "";
}

/// <summary>Measures how long the game takes to load, to download and to clean up, and how many routines it can run.</summary>
public sealed class DebugBootPerformanceController : Controller<DebugBootPerformanceViewModel>
{
    /// <summary>
    /// Start, Progress and End find each other by the key, so all steps of a measurement have to
    /// use the same one. Bulk is started in Download and ended in Fetch.
    /// </summary>
    private const string Area = "[PerformanceDebug]", Clearing = $"{Area} cache clear", Bulk = $"{Area} bulk", Movie = "[Debug] InitMovie";

    private DebugBootPerformanceViewModel _ViewModel = null!;
    /// <summary>
    /// Shared by CountRoutines and every GoOn it has started, so clearing it once ends them all.
    /// </summary>
    private bool _CoroutineTest;

    protected override void _Action(DebugBootPerformanceViewModel viewModel)
    {
        _ViewModel = viewModel;
        // Synchronisation is switched off so that the target frame rate and not the display sets
        // the pace; SetFps can change the target later.
        Display.IsSynchronised = false;
        GameClock.TargetFrameRate = 120;
        viewModel.CacheClear = () => Routines.Start(ClearCache());
        // Draws another student with each tap; the path serves both as the name of the measurement
        // and as its only asset.
        viewModel.StandSingle = () =>
        {
            var students = BulkDownLoadExecutionContentViewModel.Students.ToArray();
            var path = Rpath.StandChara(students[Random.Shared.Next(students.Length)].id, 1);
            Load(path, [path]);
        };
        viewModel.StandAll = () => Load("all", [.. Pictures()]);
        viewModel.Tutorial = () => Load("tutorial", [.. Pictures(), .. WhatTutorialNeeds()]);
        viewModel.BulkDownload = () => Download(withMovie: true);
        viewModel.BulkDownloadNoMovie = () => Download(withMovie: false);
        viewModel.Coroutine = () =>
        {
            // Has to be set before the routine starts, because CountRoutines checks it ahead of
            // its first round.
            _CoroutineTest = true;
            Routines.Start(CountRoutines());
        };
        // Stops nothing at once; the routines see the flag when they are next resumed.
        viewModel.CoroutineStop = () => _CoroutineTest = false;
        viewModel.SetFps = () =>
        {
            // Zero, negative numbers and text that cannot be parsed leave the rate as it is.
            if (int.TryParse(viewModel.FpsInput.Text, CultureInfo.InvariantCulture, out var frames) && frames > 0)
                GameClock.TargetFrameRate = frames;
        };
    }

    /// <summary>
    /// Two paths for each student, so 30 students make 60 assets.
    /// </summary>
    private static IEnumerable<string> Pictures() =>
        BulkDownLoadExecutionContentViewModel.Students.SelectMany(student => new[] { Rpath.StandChara(student.id, 1), Rpath.ProfileImage(student.id) });

    /// <summary>
    /// The scenes are listed by path, so that they go through the same LoadList as the pictures and
    /// count in the same measurement.
    /// </summary>
    private static string[] WhatTutorialNeeds() =>
    [
        .. new[] { R.Scenes.Main, R.Scenes.Practice, R.Scenes.Concert, R.Scenes.LoginBonus, R.Scenes.GachaMotion, R.Scenes.Adv }.Select(scene => scene.Path),
        Rpath.SpineTeacher(0), Rpath.SpineTeacher(1), Rpath.SpineConductor(), Rpath.SpineCharacterCommonAnimation(), Rpath.SpineConductorAnimation(),
    ];

    private IEnumerator ClearCache()
    {
        _Input.Lock = true;
        DebugTimer.Start(Clearing);
        // The routine waits here until the assets are unloaded; only then is the cache cleared, so
        // nothing loaded still leans on it.
        yield return AssetManager.UnloadAll(isReboot: true, "");
        DebugTimer.Progress(Clearing, "UnloadAll");
        AssetManager.ClearCacheAll(() =>
        {
            DebugTimer.End(Clearing);
            // The stored version is overwritten only once the clearing has called back, and after
            // that the menu is opened anew.
            _LocalData.Save(LocalDataKeys.AssetVer, "");
            _ChangeScene(R.Scenes.DebugBoot);
        });
    }

    private void Load(string name, string[] paths)
    {
        var key = $"{Area} download: {name}";
        var time = Stopwatch.StartNew();
        _Input.Lock = true;
        DebugTimer.Start(key);
        AssetManager.LoadList(paths, false, () =>
        {
            DebugTimer.End(key);
            // Gives back what this load took; otherwise the next measurement could find the assets
            // still in memory and look too fast.
            Array.ForEach(paths, path => AssetManager.Unload(path));
            _ViewModel.LoadResultLabel = $"読みこみ {paths.Length}個 {time.Elapsed.TotalSeconds:0.00} sec";
            _Input.Lock = false;
        });
    }

    /// <summary>Finds out how much is missing and, if that is wanted, fetches it; a movie may go on meanwhile.</summary>
    private void Download(bool withMovie)
    {
        // Empty until MeasureSize replaces it. Being a local captured by the callbacks, it belongs
        // to this one download.
        IReadOnlyCollection<AssetInfo.InfoItem> missing = [];
        var (size, popup) = (0f, new BulkDownLoadConfirmPopupLinkerModel());
        DebugTimer.Start(Bulk);
        _ShowForceApiLoading();
        // Measuring begins when the popup is shown, since UpdateCapacityLabel is not set in this
        // class and has to be there when the tasks are done. Without a movie the second task is
        // null. The size appears only when both the search and the movie are ready.
        popup.OnShow = () => SrvnTask.Start([MeasureSize, withMovie ? _InitMovie : null], () =>
        {
            _HideApiLoading();
            popup.UpdateCapacityLabel!(DownloadSize.Format(size));
        });
        // Only the answer 1 starts the download. The loading sign is hidden here as well, for an
        // answer that comes before the measuring is over.
        popup.OnComplete = answer =>
        {
            _HideApiLoading();
            if (answer == 1)
                Fetch(missing);
            else
                _ViewModel.MovieVideo_State = ViewState.Invisible;
        };
        _ViewModel.BulkDownLoadConfirmPopup.ActionArgs = popup;

        void MeasureSize(Action done)
        {
            var time = Stopwatch.StartNew();
            AssetManager.GetDownloadSize(Define.ResourcePath.RESOURCE_PATH, (found, items) =>
            {
                (size, missing) = (found, items);
                _ViewModel.SizeResultLabel = $"サイズ計算 {time.Elapsed.TotalSeconds:0.0} sec";
                DebugTimer.Progress(Bulk, $"getsize: {size}");
                // Called last, because the callback that waits for it formats size, and the answer
                // uses missing.
                done();
            });
        }
    }

    private void Fetch(IReadOnlyCollection<AssetInfo.InfoItem> items)
    {
        // Null if no movie was prepared; the download then runs without a picture.
        if (_ViewModel.MovieVideo is { } movie)
        {
            (movie.State, movie.IsLoop) = (MovieModel.States.Play, true);
            _ViewModel.MovieVideo_State = ViewState.Normal;
        }
        _Input.Lock = true;
        var time = Stopwatch.StartNew();
        // Failed items do not keep this from finishing: three of them add "（3個は失敗）" to the label,
        // none adds nothing. The stopwatch covers the download alone, while the Bulk timer also
        // holds the search and the wait for an answer.
        AssetManager.DownloadOnly(items, failed =>
        {
            _ViewModel.DownloadResultLabel = $"ダウンロード {time.Elapsed.TotalSeconds:0.0} sec{(failed.Count > 0 ? $"（{failed.Count}個は失敗）" : "")}";
            DebugTimer.End(Bulk);
            // The movie is stopped before the model is let go. With the field null again, the next
            // _InitMovie makes a new one.
            _ViewModel.MovieVideo?.State = MovieModel.States.Stop;
            (_ViewModel.MovieVideo, _ViewModel.MovieVideo_State) = (null, ViewState.Invisible);
            _Input.Lock = false;
        });
    }

    /// <summary>Has the opening movie stand ready; it stays still until the download begins.</summary>
    private void _InitMovie(Action onReady)
    {
        DebugTimer.Start(Movie);
        // A movie is still there if the last download was declined. It has been initialised
        // before, so Ready is called directly; otherwise onReady might not be called and the popup
        // would wait for it.
        if (_ViewModel.MovieVideo is not null)
        {
            Ready();
            return;
        }
        _ViewModel.MovieVideo_State = ViewState.Normal;
        _ViewModel.MovieVideo = new(Rpath.OpeningMovie()) { OnInitialized = Ready };

        // OnInitialized takes the returned state, which holds the movie still until Fetch sets it
        // to Play. The direct call above ignores it.
        MovieModel.States Ready()
        {
            DebugTimer.End(Movie);
            _ViewModel.MovieVideo_State = ViewState.Invisible;
            onReady();
            return MovieModel.States.Pause;
        }
    }

    /// <summary>Starts one more routine with each frame, all of which go on until the test is over.</summary>
    private IEnumerator CountRoutines()
    {
        // count equals the number of GoOn routines started by this run: 1 in the first frame, 600
        // after ten seconds at 60 frames a second. IsAlive ends the test when the controller goes.
        for (var count = 1; _CoroutineTest && IsAlive; count++)
        {
            _ViewModel.CoroutineLabel = $"コルーチンの数: {count}";
            Routines.Start(GoOn());
            ViewMono.RefreshAll();
            yield return null;
        }
    }

    /// <summary>
    /// Does no work of its own, so what slows the game is the resuming of the routines alone.
    /// </summary>
    private IEnumerator GoOn()
    {
        while (_CoroutineTest && IsAlive)
            yield return null;
    }
}

/// <summary>Shows how far a download, or the search for what is missing, has come.</summary>
public sealed class DebugDownloadProgress : Component
{
    public bool IsCheckSize;
    public RvbMeter? Meter;
    public Label? Label;

    /// <summary>
    /// The range fits the share below, which is multiplied by 100.
    /// </summary>
    protected override void OnStart() => Meter?.Size = [0, 100];

    protected override void OnFrame()
    {
        // The progress is a fraction: 0.25 becomes 25 and is shown as "25.00%", or as "25.00%
        // (3/12)" for a download with 3 of 12 items complete.
        var share = 100 * (IsCheckSize ? AssetManager.SizeProgress : AssetManager.GetDownloadProgress());
        Meter?.ChangeValue(share, isSkip: true);
        Label?.Text = IsCheckSize ? $"{share:0.00}%" : $"{share:0.00}% ({AssetManager.GetDownloadCompleteCount()}/{AssetManager.GetDownloadingCount()})";
    }
}
