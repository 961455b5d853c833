using Clubroom.Engine.Sound;
using RvAppBase.Adv;
using Types = RvAppBase.SoundManager.Types;

namespace Clubroom.Client.Story;

/// <summary>A sound that a script has started and can stop by its key.</summary>
public sealed record AdvSound(string Key, SoundModel SoundModel);

/// <summary>The music of a story, and the effects and voices that go on from page to page.</summary>
public sealed class SoundInstanceManager : AdvInstanceManagerBase
{
    private readonly Dictionary<string, AdvSound> _InstanceSeList = [];
    private readonly Dictionary<string, AdvSound> _InstanceVoiceList = [];
    private SoundModel? _Bgm;

    /// <param name="repeat">Where the music goes round; none: as a whole.</param>
    public void BgmPlay(string path, AudioClip? clip, MstBgmDetails? repeat, AdvBehaviour behaviour) =>
        BgmPlay(path, clip, behaviour, model => Define.Sound.SetLoop(model, repeat));

    /// <summary>Plays music once.</summary>
    public void BgmPlay(string path, AudioClip? clip, AdvBehaviour behaviour) => BgmPlay(path, clip, behaviour, _ => { });

    /// <summary>Starts what the pages that were passed by have left playing.</summary>
    public void BgmPlay()
    {
        if (_Bgm is { State: SoundModel.States.Play } bgm)
            SoundManager.Play(bgm, Types.BGM);
    }

    public void BgmStop() => _Bgm?.State = SoundModel.States.Stop;

    public void SePlay(string key, SoundModel sound) => Play(_InstanceSeList, Types.SE, key, sound);

    public void SeStop(string key) => Stop(_InstanceSeList, key);

    public void SeAllStop() => StopAll(_InstanceSeList);

    public AdvSound? GetSeObject(string key) => Find(_InstanceSeList, key, "Se");

    public AdvSound[] GetSeObjects() => [.. _InstanceSeList.Values];

    public void VoicePlay(string key, SoundModel sound) => Play(_InstanceVoiceList, Types.Voice, key, sound);

    public void VoiceStop(string key) => Stop(_InstanceVoiceList, key);

    public void VoiceAllStop() => StopAll(_InstanceVoiceList);

    public AdvSound? GetVoiceObject(string key) => Find(_InstanceVoiceList, key, "Voice");

    public AdvSound[] GetVoiceObjects() => [.. _InstanceVoiceList.Values];

    public override void Dispose()
    {
        SeAllStop();
        VoiceAllStop();
        BgmStop();
    }

    private static void Play(Dictionary<string, AdvSound> sounds, Types type, string key, SoundModel sound)
    {
        Stop(sounds, key);
        SoundManager.Play(sound, type);
        sounds[key] = new(key, sound);
    }

    /// <summary>A sound that repeats itself would come back, if it were told that it has ended.</summary>
    private static void Stop(Dictionary<string, AdvSound> sounds, string key)
    {
        if (!sounds.Remove(key, out var sound))
            return;
        sound.SoundModel.OnComplete = null;
        sound.SoundModel.State = SoundModel.States.Stop;
    }

    private static void StopAll(Dictionary<string, AdvSound> sounds)
    {
        foreach (var key in sounds.Keys.ToArray())
            Stop(sounds, key);
    }

    private static AdvSound? Find(Dictionary<string, AdvSound> sounds, string key, string kind)
    {
        if (!sounds.TryGetValue(key, out var sound))
            Log.Info($"[ADV]{kind}サウンドが存在しません！ ---> {key}");
        return sound;
    }

    private void BgmPlay(string path, AudioClip? clip, AdvBehaviour behaviour, Action<SoundModel> prepare)
    {
        if (clip is null)
            return;
        _Bgm = new(path, clip, isPlayForce: false);
        prepare(_Bgm);
        if (!behaviour.IsRecovery)
            SoundManager.Play(_Bgm, Types.BGM);
    }
}
