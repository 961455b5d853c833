using Clubroom.Engine.Sound;

namespace RvAppBase;

/// <summary>A sound as a part of a screen: its path decides what is heard.</summary>
public sealed class SoundViewModel : ViewModelBase
{
    [Optional]
    public string? LoadPath;
    public SoundManager.Types Type;
    public SoundModel.States State;

    /// <summary>Given the sound as soon as it is loaded.</summary>
    public Action<SoundModel>? OnLoaded;

    public Action? OnComplete;

    /// <summary>Play the same path once more with the next refresh.</summary>
    public bool IsReplay;

    /// <summary>Load the sound, but leave playing to others.</summary>
    public bool IsLoadOnly;

    public bool IsLoop;

    /// <summary>Where the loop begins and ends.</summary>
    public MstBgmDetails? MstBgmDetails;

    /// <summary>The student who speaks.</summary>
    public int MstCharaId = -1;

    /// <summary>Steers the sound of a <see cref="SoundBehaviour"/>; set by its view.</summary>
    public Action<SoundModel.States>? ChangeState;

    public void Unload() => (LoadPath, OnLoaded, ChangeState) = (null, null, null);
}

/// <summary>Loads the sound that a view model names.</summary>
public abstract class SoundViewBase : ViewBase<SoundViewModel>
{
    protected string? _LoadedPath { get; private set; }

    public override void Unload() => Release();

    /// <summary>Loads the model's path in place of the one before.</summary>
    /// <param name="onLoaded">Called if the path is still wanted when the sound is there.</param>
    protected void Load(Action<AudioClip> onLoaded)
    {
        var path = _LoadedPath = _ViewModel!.LoadPath;
        if (string.IsNullOrEmpty(path))
            return;
        AssetManager.Load<AudioClip>(path, true, clip =>
        {
            if (path != _LoadedPath)
                return;
            if (clip is not null)
            {
                onLoaded(clip);
                return;
            }
            // Whoever waits for its end goes on, and may ask again.
            Log.Warning($"clip is null !! --> {path}");
            Release();
            _ViewModel!.LoadPath = null;
            _ViewModel.OnComplete?.Invoke();
        });
    }

    protected void Release()
    {
        if (!string.IsNullOrEmpty(_LoadedPath))
            AssetManager.Unload(_LoadedPath);
        _LoadedPath = null;
    }

    /// <summary>Makes a sound of the path that behaves as the view model says.</summary>
    protected SoundModel Create(AudioClip clip)
    {
        var model = _ViewModel!;
        var sound = new SoundModel(_LoadedPath, clip, isPlayForce: false) { OnComplete = model.OnComplete, MstCharaId = model.MstCharaId };
        if (model.IsLoop)
            Define.Sound.SetLoop(sound, model.MstBgmDetails);
        return sound;
    }
}

/// <summary>Plays the sound that a view model names. Music goes on until other music takes its place.</summary>
public sealed class SoundView : SoundViewBase
{
    private SoundModel? _SoundModel;
    private SoundManager.Types _Types;

    public override void Unload()
    {
        _Unload();
        _ViewModel?.Unload();
        RefreshFieldData();
    }

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { } model)
            return;
        if (model.LoadPath != _LoadedPath)
            Begin(model);
        else if (_SoundModel is not null)
            Steer(model);
        model.IsReplay = false;
        RefreshFieldData();
    }

    private void Begin(SoundViewModel model)
    {
        if (model.Type != SoundManager.Types.BGM)
            _Unload();
        _Types = model.Type;
        Load(Play);
    }

    private void Play(AudioClip clip)
    {
        var model = _ViewModel!;
        var sound = Create(clip);
        // Music that plays already goes on undisturbed.
        if (_Types != SoundManager.Types.BGM || sound != SoundManager.BgmPath || SoundManager.BgmPath!.State != SoundModel.States.Play)
        {
            _SoundModel = sound;
            sound.State = model.State;
            if (!model.IsLoadOnly)
                SoundManager.Play(sound, _Types);
        }
        if (model.OnLoaded is null)
            return;
        model.OnLoaded(sound);
        ViewMono.RefreshAll();
    }

    private void Steer(SoundViewModel model)
    {
        _SoundModel!.State = model.State;
        if (!model.IsReplay)
            return;
        var again = new SoundModel(_SoundModel) { OnComplete = model.OnComplete };
        _SoundModel.State = SoundModel.States.Stop;
        _SoundModel = again;
        SoundManager.Play(again, _Types);
    }

    private void _Unload()
    {
        if (_Types == SoundManager.Types.BGM)
            return;
        _SoundModel?.State = SoundModel.States.Stop;
        _SoundModel = null;
        Release();
    }
}

/// <summary>Gives the <see cref="SoundBehaviour"/> of its object the sound that a view model names.</summary>
public sealed class SoundBehaviourView : SoundViewBase
{
    private SoundBehaviour _Sound = null!;

    public override void Unload()
    {
        base.Unload();
        _Sound.SoundModel = null;
    }

    protected override void _Start()
    {
        _Sound = _Mono.Owner.Get<SoundBehaviour>() ?? throw new InvalidOperationException("SoundBehaviourが取得できませんでした");
        _ViewModel!.Type = _Sound.Type;
        _ViewModel.ChangeState = state => _Sound.SoundModel?.State = state;
    }

    protected override void _OnValueChange()
    {
        if (_ViewModel!.LoadPath == _LoadedPath)
        {
            _Sound.SoundModel?.State = SoundModel.States.Play;
            return;
        }
        Unload();
        Load(clip =>
        {
            var sound = Create(clip);
            _ViewModel.OnLoaded?.Invoke(sound);
            (_Sound.SoundModel, _Sound.Type) = (sound, _ViewModel.Type);
        });
    }
}
