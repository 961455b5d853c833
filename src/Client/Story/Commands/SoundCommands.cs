/*
 * Starts, delays, repeats and stops the music and effects of a story. Each playing command derives
 * an asset path from its id, has the clip loaded under it and later hands both to the
 * SoundInstanceManager. Music starts in _Complete and so holds up no page, while undelayed effects
 * start in _Exec. Delayed sounds wait in a coroutine of the CoroutineInstanceManager, which lets
 * the page go on meanwhile. Effects carry a key by which they are stopped, and RepeatedSound
 * chains their repetitions.
 */
using System.Collections;
using Clubroom.Engine.Sound;
using RvAppBase.Adv;

namespace Clubroom.Client.Story.Commands;

/// <summary>Plays music until other music takes its place.</summary>
[AdvCommand("BgmPlay", Description = "BGMをループ再生します。")]
public sealed class BgmPlayCommand(int id) : AdvCommandBase
{
    /// <summary>
    /// Used to request the clip, to fetch it and to name it to the sound manager, so all three uses
    /// have to share this one value.
    /// </summary>
    private readonly string _path = Rpath.ScenarioBgm(id);

    public override string ToString() => $"BgmPlay ( {id} ) ";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<AudioClip>(_path);

    /// <summary>
    /// What Define.Sound.Find returns for this id is the extra argument that sets looped music
    /// apart; BgmPlayNonLoopCommand calls the overload without it.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour) => behaviour.GetInstanceManager<SoundInstanceManager>()
        .BgmPlay(_path, behaviour.GetPrepareAsset<AudioClip>(_path), Define.Sound.Find(Define.Sound.BgmType.Adv, id), behaviour);
}

/// <summary>Plays music once.</summary>
[AdvCommand("BgmPlayNonLoop", Description = "BGMを一度だけ再生します。")]
public sealed class BgmPlayNonLoopCommand(int id) : AdvCommandBase
{
    private readonly string _path = Rpath.ScenarioBgm(id);

    public override string ToString() => $"BgmPlayNonLoop ( {id} ) ";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<AudioClip>(_path);

    protected override void _Complete(AdvBehaviour behaviour) =>
        behaviour.GetInstanceManager<SoundInstanceManager>().BgmPlay(_path, behaviour.GetPrepareAsset<AudioClip>(_path), behaviour);
}

/// <summary>Plays music after some seconds, whatever page the story has come to by then.</summary>
[AdvCommand("BgmPlayDelay", Description = "指定した秒数のあとにBGMを再生します。")]
public sealed class BgmPlayDelayCommand(int id, float time, int isLoop) : AdvCommandBase
{
    private readonly string _path = Rpath.ScenarioBgm(id);

    public override string ToString() => $"BgmPlayDelay ( {id} ) ";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<AudioClip>(_path);

    /// <summary>
    /// Waiting in _Exec would hold the page, so the delay is given to the coroutine manager and
    /// this returns at once.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour)
    {
        // Of a page that is passed by, the seconds have passed too.
        if (behaviour.IsRecovery)
            Play(behaviour);
        else
            behaviour.GetInstanceManager<CoroutineInstanceManager>().StartPlay(PlayLater(behaviour));
    }

    private IEnumerator PlayLater(AdvBehaviour behaviour)
    {
        yield return Wait.Seconds(time);
        Play(behaviour);
    }

    /// <summary>
    /// Reached both at once and after the delay, so the choice between looped and single play is
    /// made here only. An isLoop of 0 plays once, any other value loops.
    /// </summary>
    private void Play(AdvBehaviour behaviour)
    {
        var (sounds, clip) = (behaviour.GetInstanceManager<SoundInstanceManager>(), behaviour.GetPrepareAsset<AudioClip>(_path));
        if (isLoop != 0)
            sounds.BgmPlay(_path, clip, Define.Sound.Find(Define.Sound.BgmType.Adv, id), behaviour);
        else
            sounds.BgmPlay(_path, clip, behaviour);
    }
}

/// <summary>Fades the music out.</summary>
[AdvCommand("BgmStop", Description = "BGMを止めます。")]
public sealed class BgmStopCommand : AdvCommandBase
{
    protected override void _Complete(AdvBehaviour behaviour) => behaviour.GetInstanceManager<SoundInstanceManager>().BgmStop();
}

/// <summary>A sound that is repeated a number of times; 0: until it is stopped.</summary>
internal sealed class RepeatedSound(string path, AudioClip? clip, int count, Action<SoundModel> play)
{
    /// <summary>
    /// How many times the sound has been played to its end, not how many times it was started.
    /// </summary>
    private int _played;

    /// <summary>The students whose lips move to it.</summary>
    public int[] MstCharaIds { get; init; } = [];

    /// <summary>
    /// Without a clip nothing starts, so OnComplete is not called either and the chain ends before
    /// it begins.
    /// </summary>
    public void Play()
    {
        if (clip is not null)
            play(new(path, clip, isPlayForce: false) { MstCharaIds = MstCharaIds, OnComplete = PlayAgain });
    }

    /// <summary>
    /// Called at the end of each play. With a count of 3 the counter goes 1, 2, 3 and stops at the
    /// third, which makes three plays in all. With 0 it is already 1 at the first comparison and
    /// moves away from 0, so the sound goes on.
    /// </summary>
    private void PlayAgain()
    {
        if (++_played != count)
            Play();
    }
}

/// <summary>Plays an effect, which goes on when the page turns.</summary>
[AdvCommand("SePlay", Description = "効果音を再生します。")]
public sealed class SePlayCommand(string key, int id, int count) : AdvCommandBase
{
    private readonly string _path = Rpath.ScenarioSe(id);

    public override string ToString() => $"SePlay ( {key}, {id} ) ";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<AudioClip>(_path);

    /// <summary>
    /// Starts the sound and ends without waiting for it. There is no _Complete here to stop it, so
    /// the repetitions outlast the command.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        var sounds = behaviour.GetInstanceManager<SoundInstanceManager>();
        new RepeatedSound(_path, behaviour.GetPrepareAsset<AudioClip>(_path), count, sound => sounds.SePlay(key, sound)).Play();
        yield break;
    }
}

/// <summary>Plays an effect that the page waits for and a tap ends.</summary>
[AdvCommand("SePlayCanSkip", Description = "効果音を再生し、終わるまで待ちます。")]
public sealed class SePlayCanSkipCommand(string key, int id) : AdvCommandBase
{
    private readonly string _path = Rpath.ScenarioSe(id);

    protected internal override bool _CanSkip => true;

    public override string ToString() => $"SePlayCanSkip ( {key}, {id} ) ";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<AudioClip>(_path);

    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        // With no clip there is nothing to wait for, so the command ends at once.
        if (behaviour.GetPrepareAsset<AudioClip>(_path) is not { } clip)
            yield break;
        // Kept in a variable because the loop below asks this same model whether it is still
        // playing.
        var sound = new SoundModel(_path, clip, isPlayForce: false);
        behaviour.GetInstanceManager<SoundInstanceManager>().SePlay(key, sound);
        // Lets one frame pass before the first look at IsPlaying, so the sound has time to start
        // and the wait does not end at once.
        do
            yield return null;
        while (sound.IsPlaying);
    }

    /// <summary>
    /// Cuts the sound off when a tap ends the wait early. It stops by key, so it reaches whatever
    /// is playing under that key.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour) => behaviour.GetInstanceManager<SoundInstanceManager>().SeStop(key);
}

/// <summary>Plays an effect after some seconds, whatever page the story has come to by then.</summary>
[AdvCommand("SePlayDelay", Description = "指定した秒数のあとに効果音を再生します。")]
public sealed class SePlayDelayCommand(string key, int id, int count, float time) : AdvCommandBase
{
    private readonly string _path = Rpath.ScenarioSe(id);

    public override string ToString() => $"SePlayDelay ( {key}, {id} ) ";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<AudioClip>(_path);

    /// <summary>
    /// Unlike delayed music, a delayed effect is dropped on recovery and not played at once: it
    /// belongs to a moment that has gone by.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour)
    {
        if (!behaviour.IsRecovery)
            behaviour.GetInstanceManager<CoroutineInstanceManager>().StartPlay(PlayLater(behaviour));
    }

    /// <summary>
    /// Waits the given seconds and then repeats the sound as SePlayCommand does; the clip is
    /// fetched only after the wait.
    /// </summary>
    private IEnumerator PlayLater(AdvBehaviour behaviour)
    {
        yield return Wait.Seconds(time);
        var sounds = behaviour.GetInstanceManager<SoundInstanceManager>();
        new RepeatedSound(_path, behaviour.GetPrepareAsset<AudioClip>(_path), count, sound => sounds.SePlay(key, sound)).Play();
    }
}

/// <summary>Ends an effect, or all of them.</summary>
[AdvCommand("SeStop", Description = "効果音を止めます。")]
public sealed class SeStopCommand(string key) : AdvCommandBase
{
    /// <summary>
    /// The key for all is tested first, as it names no single sound. Any other key is stopped only
    /// if the manager knows a sound under it, so stopping one that was not started does nothing.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour)
    {
        var sounds = behaviour.GetInstanceManager<SoundInstanceManager>();
        if (key == AdvDefine.ADV_TARGET_ALL)
            sounds.SeAllStop();
        else if (sounds.GetSeObject(key) is not null)
            sounds.SeStop(key);
    }
}
