using Clubroom.Engine.Files;
using Clubroom.Engine.Sound;

namespace RvAppBase;

/// <summary>A controller's way to the back key.</summary>
public sealed class OSEventInterface
{
    /// <summary>The sound of every back action.</summary>
    public static SoundModel? BackActionSe { get; set; }

    public AndroidBackStack AndroidBackKey { get; } = new();

    /// <summary>Takes the sound that the project settings name.</summary>
    public static void LoadBackActionSe()
    {
        if (BackActionSe is not null || ProjectSetting.GetAndroidBackSoundPath is not { Length: > 0 } path)
            return;
        if (Resources.Load<AudioClip>(path) is { } clip)
            BackActionSe = new(path, clip, isPlayForce: false);
        else
            Log.Warning($"[Sound] Android back AudioClip is null: {path}");
    }

    /// <summary>Forgets the back actions of the current scene.</summary>
    public static void ClearSceneEvent() => RvbKeyInputManager.BackKey.ClearScene();
}

/// <summary>The back actions of the current scene; the last one pushed answers the key.</summary>
public sealed class AndroidBackStack : IEventStack
{
    private readonly HashSet<string> _keys = [];

    private static SceneKeyInputEventStack Stack => RvbKeyInputManager.BackKey;

    /// <summary>Adds an action; none swallows the back key. One with a key is removed with its controller at the latest.</summary>
    public void Push(Action? action, string key = "")
    {
        _keys.Add(key);
        Stack.Push(action is null ? null : () =>
        {
            if (OSEventInterface.BackActionSe is { } sound)
                ViewMono.SePathList.Add(sound);
            action();
        }, key);
    }

    public Action? Pop(string key = "") => Stack.Pop(key);

    public bool Has(string key) => Stack.Has(key);

    public void Clear() => Stack.Clear();

    public void ClearScene() => Stack.ClearScene();

    public void Lock() => Stack.Lock();

    public void UnLock() => Stack.UnLock();

    /// <summary>Removes what the controller has pushed under a key and not taken back.</summary>
    internal void Forget()
    {
        foreach (var key in _keys.Where(key => key != "" && Stack.Has(key)))
            Stack.Pop(key);
        _keys.Clear();
    }
}

/// <summary>A controller's way to music, effects and voices; they sound with the next refresh.</summary>
public sealed class SoundInterface
{
    public SoundVolume Volume { get; } = new();

    public SoundModel? Bgm
    {
        set
        {
            if (value is not null)
                value.IsLoop = true;
            ViewMono.BgmPath = value;
        }
    }

    public SoundModel? Se { set => ViewMono.SePathList.Add(Share(value)); }

    public SoundModel? Voice { set => ViewMono.VoicePathList.Add(Share(value)); }

    /// <summary>A request that follows the screen's model, whatever the screen plays with it next.</summary>
    private static SoundModel? Share(SoundModel? sound) => sound is null ? null : null | sound;
}

public sealed class SoundVolume
{
    public float Bgm { get => ViewMono.BgmVolume; set => ViewMono.BgmVolume = value; }

    public float Se { get => ViewMono.SeVolume; set => ViewMono.SeVolume = value; }

    public float Voice { get => ViewMono.VoiceVolume; set => ViewMono.VoiceVolume = value; }

    public float Movie { get => ViewMono.MovieVolume; set => ViewMono.MovieVolume = value; }
}
