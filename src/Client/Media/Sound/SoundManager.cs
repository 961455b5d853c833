using Clubroom.Engine.Sound;

namespace RvAppBase;

/// <summary>
/// Plays all sound of the game on a pool of sources that outlives scene changes. Screens ask for sounds and steer them
/// by the state of their models; the manager follows once a frame.
/// </summary>
public sealed class SoundManager : Component
{
    public const int AUDIO_COUNT = 20;

    /// <summary>The samples a second in which loops are given.</summary>
    public const int SAMPLING_RATE = 44100;

    /// <summary>The same effect is not played twice within this time.</summary>
    private const double RepeatGuard = 0.1;

    private static readonly AudioMixer Mixer = new("audio_mixer", Enum.GetNames<Types>());
    private static SoundManager? _Singleton;

    private readonly CharacterVoiceManager _CharaVoiceManager = new();
    private readonly Dictionary<Types, float> _Volumes = Enum.GetValues<Types>().ToDictionary(type => type, _ => 1f);
    private readonly List<(SoundModel Model, Types Type)> _Queues = [];
    private AudioItem[] _SourceList = [];
    private AudioItem? _CurrentBgm;

    public enum Types
    {
        BGM = 0,
        SE = 1,
        Voice = 2,
    }

    /// <summary>A sound has begun.</summary>
    public static event Action<AudioItem>? OnPlay;

    /// <summary>A sound has ended.</summary>
    public static event Action<AudioItem>? OnStop;

    /// <summary>The music that was started last.</summary>
    public static SoundModel? BgmPath => _Singleton.OrNull()?._CurrentBgm is { Type: Types.BGM } bgm ? bgm.SoundModel : null;

    internal static IReadOnlyList<AudioItem> Sources => _Singleton.OrNull()?._SourceList ?? [];

    private static SoundManager Instance
    {
        get
        {
            if (_Singleton.IsAlive())
                return _Singleton;
            var owner = new SceneObject(nameof(SoundManager));
            _Singleton = owner.Add<SoundManager>();
            _Singleton._SourceList = [.. Enumerable.Range(0, AUDIO_COUNT).Select(_ => new AudioItem(owner.Add<AudioSource>()))];
            owner.Add<SoundVolumeManager>();
            AssetManager.IsPlaying = asset => asset is AudioClip clip && IsPlaying(clip);
            owner.MoveTo(Scene.Persistent);
            return _Singleton;
        }
    }

    /// <summary>Makes the pool ahead of the first sound.</summary>
    public static void Init() => _ = Instance;

    /// <summary>Plays a sound from the next frame on, or as soon as it is loaded.</summary>
    /// <param name="sound">None: everything of the kind fades out.</param>
    public static void Play(SoundModel? sound, Types type)
    {
        if (sound is not null)
            Instance._Queues.Add((sound, type));
        else
            _Singleton.OrNull()?._Stop(type);
    }

    public static float GetVolume(Types type) => Instance._Volumes[type];

    public static void SetVolume(Types type, float volume)
    {
        Instance._Volumes[type] = volume;
        foreach (var item in Sources.Where(item => item.Type == type))
            item.MasterVolume = volume;
    }

    /// <summary>Whether a sound is heard or waits for its turn.</summary>
    public static bool IsPlaying(SoundModel sound) => _Singleton.OrNull() is { } manager
        && (manager._Queues.Any(waiting => waiting.Model == sound) || (sound.Clip is { } clip && IsPlaying(clip)));

    public static bool IsPlaying(AudioClip clip) => _Singleton.OrNull() is { } manager
        && (manager._SourceList.Any(item => item.IsPlaying && item.Clip == clip) || manager._Queues.Any(waiting => waiting.Model.Clip == clip));

    /// <summary>How a student's voice sounds at this moment; none if she has not spoken yet.</summary>
    public static CharaVoiceData? GetCharacterVoiceData(int mstCharaId) => _Singleton.OrNull()?._CharaVoiceManager.GetCharaVoiceData(mstCharaId);

    internal static void ReportStop(AudioItem item) => OnStop?.Invoke(item);

    protected override void OnFrame()
    {
        foreach (var item in _SourceList)
            item.Advance(GameClock.FrameTime);
        if (ControllerBase.IsComponentEnabled)
            _CharaVoiceManager.Reset();
        PlayWaiting();
        foreach (var item in _SourceList.Where(item => ControllerBase.IsComponentEnabled || item.Type == Types.BGM))
            Follow(item);
    }

    /// <summary>Starts what has been asked for, in that order. What is still being loaded keeps waiting, and so does what belongs to a scene that is.</summary>
    private void PlayWaiting()
    {
        // Whoever hears of an end may ask for the next sound.
        var waiting = _Queues.ToArray();
        _Queues.Clear();
        var lastBgm = Array.FindLastIndex(waiting, w => w.Type == Types.BGM);
        for (var i = 0; i < waiting.Length; i++)
        {
            var (model, type) = waiting[i];
            if (type == Types.BGM && i != lastBgm)
                continue;
            if (model is { IsLoading: true, State: not SoundModel.States.Stop } || !(ControllerBase.IsComponentEnabled || model.IsHeardWhileLoading))
                _Queues.Add((model, type));
            else
                GameLoop.Guard(this, () => _SoundPlay(model, type));
        }
    }

    private void _SoundPlay(SoundModel model, Types type)
    {
        if (model.Clip is null || model.State == SoundModel.States.Stop)
            model.OnComplete?.Invoke();
        else if (type == Types.BGM)
            PlayBgm(model);
        else if (model.IsPlayForce || !_SourceList.Any(item => item.SoundModel == model && GameClock.Time < item.PlayTime + RepeatGuard))
            Start(_GetAudioItem(null), model, type);
    }

    /// <summary>Fades from one piece to the next. A piece that plays already begins anew.</summary>
    private void PlayBgm(SoundModel model)
    {
        var previous = _CurrentBgm;
        var isFading = previous is { Type: Types.BGM, Clip: not null };
        _CurrentBgm = _GetAudioItem(model);
        if (isFading && previous != _CurrentBgm && previous!.SoundModel is { } old)
            old.State = SoundModel.States.Stop;
        Start(_CurrentBgm, model, Types.BGM);
        if (isFading)
            _CurrentBgm.FadeIn(ProjectSetting.GetSoundBgmCrossFadeTime);
    }

    private void Start(AudioItem item, SoundModel model, Types type)
    {
        // An earlier run of the sound would follow the orders that are now meant for this one.
        foreach (var earlier in _SourceList.Where(other => other != item && other.IsDoneWith(model)))
            earlier.Forget();
        item.Play(model, type, _Volumes[type], Mixer.Find(type.ToString()));
        OnPlay?.Invoke(item);
    }

    /// <summary>The source of the same music, else one that is free, else the one whose effect or voice began first.</summary>
    private AudioItem _GetAudioItem(SoundModel? bgm) =>
        _SourceList.FirstOrDefault(item => bgm is not null && item.SoundModel == bgm)
        ?? _SourceList.FirstOrDefault(item => item.IsStoped)
        ?? _SourceList.Where(item => item.Type != Types.BGM).MinBy(item => item.PlayTime)!;

    /// <summary>Ends a source whose clip has run out; else does what its model asks for.</summary>
    private void Follow(AudioItem item)
    {
        if (item is { IsStoped: false, CurrentState: SoundModel.States.Play, IsPlaying: false })
        {
            GameLoop.Guard(this, item.Stop);
            return;
        }
        _CharaVoiceManager.UpdateVoiceData(item);
        if (item.SoundModel is not { } model || model.State == item.CurrentState)
            return;
        item.CurrentState = model.State;
        switch (model.State)
        {
            case SoundModel.States.Stop:
                item.FadeOut(_GetFadeTime(item.Type!.Value));
                break;
            case SoundModel.States.Pause:
                item.Pause();
                break;
            case SoundModel.States.Play when item.Type == Types.BGM:
                PlayBgm(model);
                break;
            case SoundModel.States.Play when item.IsStoped:
                Start(item, model, item.Type!.Value);
                break;
            case SoundModel.States.Play:
                item.Resume();
                break;
        }
    }

    private void _Stop(Types type)
    {
        _Queues.RemoveAll(waiting => waiting.Type == type);
        foreach (var item in _SourceList.Where(item => item.Type == type))
            item.FadeOut(_GetFadeTime(type));
    }

    private static float _GetFadeTime(Types type) => type switch
    {
        Types.BGM => ProjectSetting.GetSoundBgmStopFadeTime,
        Types.SE => ProjectSetting.GetSoundSeStopFadeTime,
        _ => ProjectSetting.GetSoundVoiceStopFadeTime,
    };
}
