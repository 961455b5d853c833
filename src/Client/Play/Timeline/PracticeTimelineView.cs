/*
 * Lets a screen load and play timelines through a single waiting command. The view model stores
 * the command; the view takes it in _OnValueChange, and a play must follow a finished load of its
 * timeline. Each play gets a new stage, whose questions and news Connect hands on to the view
 * model's callbacks. _OnUpdate then moves the play's clock, evaluates the stage and tells the half
 * and the end once each. Pausing only stops the clock, and its flag is static, so code elsewhere
 * can read it.
 */
using static Define.ConcertDefine;
using static Define.Stage;

namespace Srvn.Timeline;

/// <summary>A timeline that a screen may play, and who plays in it.</summary>
public sealed class PracticeTimelineData
{
    /// <summary>Which lines the students say in it.</summary>
    public int PracticeTimelineId;

    /// <summary>
    /// Also the key under which the view keeps the loaded asset, so data with the same path share
    /// one.
    /// </summary>
    public string TimelinePath = "";

    /// <summary>None: the students whom the scene brings.</summary>
    public PracticeCharacterModel[]? CharacterData;

    public TeacherModel? TeacherData;
}

/// <summary>
/// Through which a screen plays timelines: it orders one thing at a time, which the next refresh carries out, and is called
/// back at everything that a timeline marks.
/// </summary>
public sealed class PracticeTimelineViewModel : ViewModelBase
{
    /// <summary>
    /// The order that waits for the next refresh; the view sets it back to Processed as it takes
    /// it.
    /// </summary>
    public ViewCommands ViewCommand;

    /// <summary>Where the play stands.</summary>
    public States State;

    /// <summary>
    /// Read in full at a load and by PlayIndex at a play, so the index has to fit when the order is
    /// carried out.
    /// </summary>
    public PracticeTimelineData[] TimelineData = [];
    public PracticeTimeline.EventTypeState EventType;
    public Rank ResultRank = Rank.RankC;
    public ConcertType Difficulty;

    public Action? OnLoaded;

    /// <summary>Called a moment before the timeline's end.</summary>
    public Action? OnComplete;

    public Action? OnCompleteWave;
    /// <summary>
    /// Called once in a play, before OnComplete. A skip from the first half causes both in the same
    /// update.
    /// </summary>
    public Action? OnHarfComplete;

    /// <summary>Told a student's place.</summary>
    public Action<int>? OnSkillCutin;

    /// <summary>Answers whether the screen has taken notice.</summary>
    public Func<bool>? OnItemDrop;

    public Action<int>? OnPlayInstrument, OnStopInstrument;
    public Action? OnStartPerformance;

    // What only concerts mark. Clips go by their numbers.
    public Func<LogType, bool>? OnTicketEventBoost;
    /// <summary>
    /// Without a listener the timeline gets 0.
    /// </summary>
    public Func<int, int>? GetCutinCharaId;
    public Action<int, CutInType>? OnCutIn;
    public Action<int, float, CutInType>? OnCutinAnim;
    public Func<int, ConcertUnisonSkill?>? OnUnisonSkill;
    public Action<int, float>? OnUnisonSkillAnim;
    public Action? OnConcertScore;
    public Func<CardSkill[]?>? GetConcertCardSkills;
    public Func<int, CardSkill?>? OnConcertSkill;
    public Action<int, float>? OnConcertSkillAnim;
    public Action<float, float>? OnSupportPoint;

    public enum ViewCommands
    {
        Processed = 0,
        Load = 1,
        Play = 2,
        PlayAndPause = 3,
        Pause = 4,
        Resume = 5,
        Stop = 6,
        Unload = 7,
        Skip = 8,
    }

    public enum States
    {
        Complete = 0,
        Playing = 1,
        Pause = 2,
    }

    /// <summary>Whether the timeline that plays says when items drop.</summary>
    public Func<bool> HasItemDropTrack { get; internal set; } = () => false;

    /// <summary>
    /// Kept apart from the order, because the view reads it only when it carries the order out.
    /// </summary>
    public int PlayIndex { get; private set; }

    /// <summary>Loads all timelines with everything in them.</summary>
    public void Load(Action? callback)
    {
        OnLoaded = callback;
        Order(ViewCommands.Load);
    }

    /// <param name="onComplete">None keeps that of the last play.</param>
    public void Play(int index, Action? onComplete) => Play(index, onComplete, ViewCommands.Play);

    /// <summary>Shows the first instant and waits there.</summary>
    public void PlayAndPause(int index, Action? onComplete) => Play(index, onComplete, ViewCommands.PlayAndPause);

    public void Pause() => Order(ViewCommands.Pause);

    public void Resume() => Order(ViewCommands.Resume);

    public void Stop() => Order(ViewCommands.Stop);

    public void Unload() => Order(ViewCommands.Unload);

    /// <summary>Goes to the end at once.</summary>
    public void Skip() => Order(ViewCommands.Skip);

    /// <summary>
    /// The index is not checked here; the view uses it at the next refresh.
    /// </summary>
    private void Play(int index, Action? onComplete, ViewCommands command)
    {
        PlayIndex = index;
        OnComplete = onComplete ?? OnComplete;
        Order(command);
    }

    /// <summary>
    /// There is room for one order only. A Play given before the refresh that would have carried
    /// out a Load replaces it, and the Load does not happen; the warning shows such a loss.
    /// </summary>
    private void Order(ViewCommands command)
    {
        if (ViewCommand != ViewCommands.Processed)
            Log.Warning($"ViewCommandの上書き {ViewCommand} -> {command}");
        ViewCommand = command;
    }
}

/// <summary>Plays timelines: a new stage for each play, moved on by a clock of its own, so that it can rest at any instant.</summary>
public sealed class PracticeTimelineView : ViewBase<PracticeTimelineViewModel>
{
    /// <summary>
    /// By path. A null value means that the load has begun but the asset has not come yet.
    /// </summary>
    private readonly Dictionary<string, TimelineAsset?> _LoadingTimelines = [];
    /// <summary>
    /// A student in several timelines stands here several times. Her first UnLoadAssets gives back
    /// all that she loaded, and the later ones find an empty list.
    /// </summary>
    private readonly List<PracticeCharacterModel> _LoadingCharacters = [];
    private readonly List<TeacherModel> _loadedTeachers = [];
    /// <summary>
    /// The scene's template. It is only copied from and asked for its presets; plays run on stages
    /// of their own.
    /// </summary>
    private PracticeTimeline? _Setting;
    [NotCloned]
    private PlayStage? _play;
    /// <summary>
    /// Goes up with each Unload, so that a load can tell whether it has been overtaken.
    /// </summary>
    private int _loads;

    /// <summary>Whether a practice rests; what flies about rests with it.</summary>
    public static bool IsPausing { get; private set; }

    /// <summary>
    /// The play ends before its assets are given back, since its stage still shows them. The pause
    /// is lifted because the flag is static and would outlast this view.
    /// </summary>
    public override void Unload()
    {
        // A load still under way now holds an older number and will not call OnLoaded.
        _loads++;
        _play?.Timeline.End();
        _play = null;
        IsPausing = false;
        _LoadingCharacters.ForEach(student => student.UnLoadAssets());
        _loadedTeachers.ForEach(teacher => teacher.UnLoadAssets());
        // The keys are there from the start of a load, so paths whose asset has not come are given
        // back too.
        foreach (var path in _LoadingTimelines.Keys)
            AssetManager.Unload(path);
        _LoadingCharacters.Clear();
        _loadedTeachers.Clear();
        _LoadingTimelines.Clear();
    }

    protected override void _Start() =>
        _ = _Setting ?? throw new InvalidOperationException("タイムラインコンポーネントが設定されていません。");

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { } model)
            return;
        var command = model.ViewCommand;
        // Cleared before the order is carried out. A callback during Play may give a new order,
        // and clearing afterwards would wipe that out.
        model.ViewCommand = PracticeTimelineViewModel.ViewCommands.Processed;
        RefreshFieldData();
        switch (command)
        {
            case PracticeTimelineViewModel.ViewCommands.Load:
                // Starts from empty lists and makes an earlier load that is still running stale.
                Unload();
                Load(model);
                break;
            case PracticeTimelineViewModel.ViewCommands.Play:
                Play(model, isPause: false);
                break;
            case PracticeTimelineViewModel.ViewCommands.PlayAndPause:
                Play(model, isPause: true);
                break;
            // Only the clock rests. The stage is still evaluated at each update, at the same time.
            case PracticeTimelineViewModel.ViewCommands.Pause:
                (IsPausing, model.State) = (true, PracticeTimelineViewModel.States.Pause);
                break;
            // Also sets going what PlayAndPause has prepared. If the end was already told, the
            // state goes to Complete instead of Playing.
            case PracticeTimelineViewModel.ViewCommands.Resume when IsPausing:
                (IsPausing, model.State) = (false, _play is { IsEnding: false } ? PracticeTimelineViewModel.States.Playing : PracticeTimelineViewModel.States.Complete);
                break;
            // What was loaded stays, so another Play needs no new Load.
            case PracticeTimelineViewModel.ViewCommands.Stop:
                _play?.Timeline.End();
                _play = null;
                break;
            case PracticeTimelineViewModel.ViewCommands.Unload:
                Unload();
                break;
            case PracticeTimelineViewModel.ViewCommands.Skip when _play is { } play:
                // One frame before the end: 10 seconds give about 9.98. This lies within the
                // stretch that counts as nearly complete, so the next update tells the end, even
                // during a pause.
                play.Time = play.Timeline.GetTimelineDuration();
                play.Timeline.Evaluate(play.Time);
                // Run after the evaluation, so that what these actions set is what remains.
                play.Timeline.TimelineSkipActionList.ForEach(skip => skip());
                break;
        }
    }

    protected override void _OnUpdate()
    {
        if (_play is not { } play || _ViewModel is not { } model)
            return;
        // Behind the cover of a scene that loads, the stage waits as animations do.
        if (!IsPausing && ControllerBase.IsComponentEnabled)
            play.Time += GameClock.FrameTime;
        // Evaluated during a pause too, so that the stage stays drawn as of this time.
        var state = play.Timeline.Evaluate(play.Time);
        // Evaluating can call the screen, whose answer may stop this play or start another;
        // nothing more is then told about the old one.
        if (play != _play || play.IsOver || state == PracticeTimeline.States.Playing)
            return;
        // Tested apart from the end, so that a play which jumps past both still tells its half
        // first.
        if (!play.IsHarf)
        {
            play.IsHarf = true;
            Tell(model.OnHarfComplete);
        }
        if (state == PracticeTimeline.States.PlayingHarf)
            return;
        // The end is told 1/6 of a second early, and the play is over only at its full length.
        // With 10 seconds, the half is told at 5, the end at about 9.83, and the play is over at
        // 10.
        play.IsOver = state == PracticeTimeline.States.Complete;
        if (play.IsEnding)
            return;
        // Both flag and state are set before the call, because OnComplete may lead to a new play
        // at once; setting the state afterwards would overwrite its Playing.
        play.IsEnding = true;
        model.State = PracticeTimelineViewModel.States.Complete;
        Tell(model.OnComplete);
    }

    /// <summary>
    /// Without a listener nothing can have changed, so the refresh is left out.
    /// </summary>
    private static void Tell(Action? listener)
    {
        if (listener is null)
            return;
        listener();
        ViewMono.RefreshAll();
    }

    /// <summary>
    /// The argument is worked out before the call, so the screen has already answered when the
    /// views refresh.
    /// </summary>
    private static T Tell<T>(T answer)
    {
        ViewMono.RefreshAll();
        return answer;
    }

    private void Load(PracticeTimelineViewModel model)
    {
        // If Unload runs while the tasks do, the numbers differ and the callback is dropped.
        var load = _loads;
        // The list of tasks is built completely before the first one starts. LoadTasks has then
        // filled in CharacterData, which LoadTimeline needs to find the students of its clips.
        SrvnTask.Start([.. model.TimelineData.SelectMany(LoadTasks)], () =>
        {
            if (load == _loads)
                Tell(model.OnLoaded);
        });
    }

    /// <summary>What one timeline needs: itself with its clips' assets, its students and the teacher.</summary>
    private IEnumerable<SrvnTask.Action> LoadTasks(PracticeTimelineData data)
    {
        // Only the first data with a path loads it; later ones find the key taken.
        if (_LoadingTimelines.TryAdd(data.TimelinePath, null))
            yield return done => LoadTimeline(data, done);
        // The presets are written into the data, so that loading and playing use the same models.
        // An empty array is left alone and means a timeline without students.
        if (data.CharacterData is null && _Setting!.CharacterModelPresets.Count > 0)
            data.CharacterData = [.. _Setting.CharacterModelPresets];
        foreach (var student in data.CharacterData ?? [])
        {
            // Listed before her load starts, so that an Unload in between reaches her as well.
            _LoadingCharacters.Add(student);
            yield return student.LoadAssets;
        }
        if (data.TeacherData is not { } teacher)
            yield break;
        _loadedTeachers.Add(teacher);
        yield return done => teacher.LoadAssets(done);
    }

    /// <summary>
    /// Two steps: first the timeline, then the assets that its clips ask for, and only then done.
    /// If the timeline is missing, done is not called, so OnLoaded does not follow.
    /// </summary>
    private void LoadTimeline(PracticeTimelineData data, Action done) => AssetManager.Load<TimelineAsset>(data.TimelinePath, true, asset =>
    {
        if (asset is null)
        {
            RvbExceptionManager.ThrowException(RvbExceptionCode.AssetLoadException, RvbExceptionMessage.ASSET_LOAD_ERROR_MESSAGE,
                RvbExceptionManager.CreateDebugModel($"アセットの読み込みに失敗 --> [{data.TimelinePath}]"));
            return;
        }
        _LoadingTimelines[data.TimelinePath] = asset;
        // Clips with settings of other kinds are passed over. Each of the rest gets the student of
        // the group in which its track stands.
        SrvnTask.Start([.. asset.Tracks.SelectMany(track => track.Clips.Select(clip => clip.Settings).OfType<PracticeClipBase>().Select(clip =>
            (SrvnTask.Action)(loaded => clip.LoadAdditionalAsset(data, StudentOf(track, data), loaded))))], done);
    });

    /// <summary>
    /// Searches the data because no stage exists during a load. The answer is null if nobody has
    /// that place.
    /// </summary>
    private static PracticeCharacterModel? StudentOf(TimelineTrack track, PracticeTimelineData data)
    {
        var place = RvAppBase.Timeline.TimelineUtils.GetCharacterIndex(RvAppBase.Timeline.TimelineUtils.GetGroupTracks(track));
        return data.CharacterData?.FirstOrDefault(student => student.Order == place);
    }

    private void Play(PracticeTimelineViewModel model, bool isPause)
    {
        // The old play must end first. Plays can share student models, and End destroys their
        // figures, which would otherwise hit those of the new play.
        _play?.Timeline.End();
        var data = model.TimelineData[model.PlayIndex];
        // Fails both for a path that was not loaded and for one whose asset is still on its way.
        var asset = _LoadingTimelines.GetValueOrDefault(data.TimelinePath)
            ?? throw new InvalidOperationException($"Timeline asset is not Loaded!! -> {data.TimelinePath}");
        Log.Info($"[TimelineView] _Play index: {model.PlayIndex}, duration: {asset.Length}, path: {data.TimelinePath}");

        var stage = new SceneObject("PracticeTimeline");
        var timeline = stage.Add<PracticeTimeline>();
        timeline.Paste(_Setting!);
        stage.MoveTo(Scene.Active, keepPlace: false);
        (timeline.EventType, timeline.ResultRank, timeline.Difficulty) = (model.EventType, model.ResultRank, model.Difficulty);
        // Connected before Attach and the first evaluation, so that tracks find their callbacks
        // from the start.
        Connect(timeline, model);
        timeline.Attach(data.CharacterData, asset, data.TeacherData);
        // Set before the first evaluation, so that an order given by a callback there meets this
        // play.
        _play = new(timeline);
        (model.State, IsPausing) = (isPause ? PracticeTimelineViewModel.States.Pause : PracticeTimelineViewModel.States.Playing, isPause);
        // Asks the stage anew each time, since tracks may set the flag after this line.
        model.HasItemDropTrack = () => timeline.HasDropItemClip;
        // Shows the first instant within this refresh instead of waiting for an update.
        timeline.Evaluate(0);
    }

    /// <summary>Passes on what the tracks tell and ask. The screen may change its answers while the timeline plays.</summary>
    private static void Connect(PracticeTimeline timeline, PracticeTimelineViewModel model)
    {
        // While the play rests or nobody listens, the answer is false and the student's turn goes
        // on.
        timeline.OnSkillCutin = order =>
        {
            if (IsPausing || model.OnSkillCutin is null)
                return false;
            model.OnSkillCutin(order);
            return Tell(true);
        };
        timeline.OnCompleteWave = () => Tell(model.OnCompleteWave);
        // Asked without a refresh afterwards; no listener counts as no notice taken.
        timeline.OnDropItem = () => model.OnItemDrop?.Invoke() ?? false;
        // The lambda itself is not null, so the views refresh even if the screen has no listener
        // here, unlike with OnCompleteWave above.
        timeline.OnPlayInstrument = id => Tell(() => model.OnPlayInstrument?.Invoke(id));
        timeline.OnStopInstrument = id => Tell(() => model.OnStopInstrument?.Invoke(id));
        timeline.OnStartPerformance = () => Tell(model.OnStartPerformance);
        timeline.GetCutinCharaId = clip => Tell(model.GetCutinCharaId?.Invoke(clip) ?? 0);
        timeline.OnCutin = (clip, side) => Tell(() => model.OnCutIn?.Invoke(clip, side));
        timeline.OnCutinAnim = (clip, time, side) => Tell(() => model.OnCutinAnim?.Invoke(clip, time, side));
        timeline.OnTicketEventBoost = kind => Tell(model.OnTicketEventBoost?.Invoke(kind) ?? false);
        timeline.OnConcertScore = () => Tell(model.OnConcertScore);
        // Null without a listener; HasSkill then answers false.
        timeline.GetConcertCardSkills = () => Tell(model.GetConcertCardSkills?.Invoke());
        timeline.OnConcertSkill = clip => Tell(model.OnConcertSkill?.Invoke(clip));
        timeline.OnConcertSkillAnim = (clip, time) => Tell(() => model.OnConcertSkillAnim?.Invoke(clip, time));
        timeline.OnUnisonSkill = clip => Tell(model.OnUnisonSkill?.Invoke(clip));
        timeline.OnUnisonSkillAnim = (clip, time) => Tell(() => model.OnUnisonSkillAnim?.Invoke(clip, time));
        timeline.OnSupportPoint = (time, rate) => Tell(() => model.OnSupportPoint?.Invoke(time, rate));
    }

    /// <summary>A play on its way.</summary>
    private sealed class PlayStage(PracticeTimeline timeline)
    {
        public PracticeTimeline Timeline => timeline;

        /// <summary>
        /// Seconds since the start, moved by _OnUpdate or set by a skip.
        /// </summary>
        public float Time { get; set; }

        /// <summary>
        /// The half has been told.
        /// </summary>
        public bool IsHarf { get; set; }

        /// <summary>The end has been told.</summary>
        public bool IsEnding { get; set; }

        /// <summary>
        /// The full length is reached, and no more news follows, though the stage is still
        /// evaluated.
        /// </summary>
        public bool IsOver { get; set; }
    }
}
