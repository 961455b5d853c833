using Clubroom.Client.Media;
using Clubroom.Engine.Sound;

namespace RvAppBase;

/// <summary>
/// A sound that a screen wants to hear, by its path. The screen steers it by <see cref="State"/> from then on. Two models
/// of one path are equal.
/// </summary>
public sealed class SoundModel : IUnloadable, IEquatable<SoundModel>
{
    private const string NOT_PATH = "[not_path]";

    private static readonly LoadCounter Loading = new();

    private string? _path;
    private LoadedClip _clip = new();
    private Pointer<States> _state = new(States.Play);
    private bool _isUnload;

    /// <summary>Loads the sound; the current controller releases it at its end.</summary>
    public SoundModel(string? path)
    {
        _path = path;
        if (string.IsNullOrEmpty(path))
            return;
        ViewMono.CurrentController?._AddSound(this);
        _clip.IsLoading = true;
        var done = Loading.Begin();
        AssetManager.Load<AudioClip>(path, true, clip =>
        {
            (_clip.Clip, _clip.IsLoading) = (clip, false);
            Routines.Start(TellLater());
            done();
        });
    }

    /// <summary>Takes a sound that is loaded; whoever loaded it releases it.</summary>
    /// <param name="path">None: the clip alone says which sound it is.</param>
    public SoundModel(string? path, AudioClip clip, bool isPlayForce)
    {
        _path = path ?? $"{NOT_PATH}AudioClip{{{clip.Name}{clip.Id}}}";
        _clip.Clip = clip;
        IsPlayForce = isPlayForce;
    }

    /// <summary>The same sound with a state of its own.</summary>
    public SoundModel(SoundModel other)
    {
        Take(other);
        _state = new(other.State);
    }

    private SoundModel() { }

    /// <summary>What is asked of the sound. The sound manager follows once a frame.</summary>
    public enum States
    {
        Play = 0,
        Pause = 1,
        Stop = 2,
    }

    /// <summary>How many sounds the scene waits for.</summary>
    public static int LoadingCount => Loading.Count;

    public States State { get => _state.Value; set => _state.Value = value; }

    /// <summary>Called once, when the sound has come to its end or was stopped.</summary>
    public Action? OnComplete { get; set; }

    /// <summary>Called a frame after the sound has been loaded.</summary>
    public Action? OnLoadComplete { get; set; }

    public bool IsLoop { get; set; }

    /// <summary>Where the loop begins anew, at 44,100 samples a second. Equal to the end: where the clip itself says.</summary>
    public int StartLoopSample { get; set; }

    public int EndLoopSample { get; set; }

    /// <summary>Play the sound even if the same one has just begun.</summary>
    public bool IsPlayForce { get; set; }

    /// <summary>Begins behind the loading screen, before the scene that it belongs to is shown.</summary>
    public bool IsHeardWhileLoading { get; init; }

    /// <summary>The students whose lips move to the sound.</summary>
    public int[] MstCharaIds { get; set; } = [];

    public int MstCharaId { set => MstCharaIds = [value]; }

    /// <summary>Whether the sound is heard or about to be.</summary>
    public bool IsPlaying => SoundManager.IsPlaying(this);

    internal AudioClip? Clip => _clip.Clip.OrNull();

    internal bool IsLoading => _clip.IsLoading;

    public static implicit operator SoundModel(string path) => new(path);

    /// <summary>Makes a model stand for another one's sound and share its state.</summary>
    public static SoundModel operator |(SoundModel? sound, SoundModel other)
    {
        sound ??= new();
        sound.Take(other);
        return sound;
    }

    public static bool operator ==(SoundModel? a, SoundModel? b) => a?._path == b?._path;

    public static bool operator !=(SoundModel? a, SoundModel? b) => !(a == b);

    public static void ResetLoadingCount() => Loading.Reset();

    public bool Equals(SoundModel? other) => other is not null && this == other;

    public override bool Equals(object? obj) => Equals(obj as SoundModel);

    public override int GetHashCode() => _path?.GetHashCode() ?? 0;

    public override string ToString() => _path ?? "";

    /// <summary>Gives the loaded sound back, once.</summary>
    public void Unload()
    {
        if (_isUnload || _path is null)
            return;
        _isUnload = true;
        AssetManager.Unload(_path);
    }

    /// <summary>Whether two models follow the same orders.</summary>
    internal bool SharesState(SoundModel other) => _state == other._state;

    private void Take(SoundModel other)
    {
        (_path, _clip, _state) = (other._path, other._clip, other._state);
        (OnComplete, IsPlayForce, MstCharaIds) = (other.OnComplete, other.IsPlayForce, other.MstCharaIds);
        (IsLoop, StartLoopSample, EndLoopSample) = (other.IsLoop, other.StartLoopSample, other.EndLoopSample);
    }

    private System.Collections.IEnumerator TellLater()
    {
        yield return null;
        OnLoadComplete?.Invoke();
        ViewMono.RefreshAll();
    }

    /// <summary>The sound itself, which all copies of a model share.</summary>
    private sealed class LoadedClip
    {
        public AudioClip? Clip;
        public bool IsLoading;
    }
}
