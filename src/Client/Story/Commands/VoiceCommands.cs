/*
 * Story commands that play voices and stop them. While a story loads, AdvBehaviour asks each
 * command for its asset paths; when the command's turn comes, _Exec fetches the loaded clip by the
 * same path. ScenarioVoicePlayCommand and VoicePlayCommand hold their step until the sound ends,
 * and _Complete stops it if the page is left earlier. ScenarioVoicePlayNonSkipCommand instead
 * hands its sound to the story's SoundInstanceManager under a key, by which
 * ScenarioVoiceStopCommand finds it on a later page.
 */
using System.Collections;
using Clubroom.Engine.Sound;
using RvAppBase.Adv;

namespace Clubroom.Client.Story.Commands;

/// <summary>Speaks what the page says, and moves the lips of those who say it. The page waits for the voice.</summary>
[AdvCommand("ScenarioVoicePlay", Description = "ストーリーのボイスを再生します。")]
public sealed class ScenarioVoicePlayCommand(string id, int[] charaIds) : AdvCommandBase, IVoiceCommand
{
    /// <summary>
    /// Set by _GetAssetPaths during loading and read by _Exec, so loading must come first.
    /// </summary>
    private string _Path = "";
    private AudioClip? _Clip;
    private SoundModel? _SoundModel;

    /// <summary>
    /// As the last command of a step, this drops the extra NoScenarioVoiceWaitTime after the text.
    /// With text done at second 3, a wait of 4 and a voice ending at 5, the step ends at 5, not 7.
    /// </summary>
    protected internal override bool _IsSpoken => true;

    public override string ToString() => $"ScenarioVoicePlay ( {id} ) ";

    /// <summary>
    /// Null until _Exec has found the clip. Each call makes a new model and puts it in _SoundModel,
    /// which _Exec and _Complete read.
    /// </summary>
    public SoundModel? GetSoundModel() => _Clip is null ? null : _SoundModel = new(null, _Clip, isPlayForce: false);

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) =>
        behaviour.GetArgumentData<ScenarioVoiceInfo>(nameof(ScenarioVoiceInfo)).PathOf(id) is { } path ? Asset<AudioClip>(_Path = path) : base._GetAssetPaths(behaviour);

    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        _Clip = behaviour.GetPrepareAsset<AudioClip>(_Path);
        // Without a clip the command ends at once, and the page goes on silently.
        if (_Clip is null)
            yield break;
        _SoundModel = new(_Path, _Clip, isPlayForce: false) { MstCharaIds = charaIds };
        SoundManager.Play(_SoundModel, SoundManager.Types.Voice);
        do
            yield return null;
        while (_SoundModel.IsPlaying);
    }

    /// <summary>
    /// Taps don't reach this through Skip, as _CanSkip stays false; the voice is cut when the page
    /// itself is completed.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour)
    {
        // No model exists if the page was passed by or the clip was missing.
        if (_SoundModel is null)
            return;
        // While the voice fades out, the lips are closed already.
        _SoundModel.MstCharaId = -1;
        _SoundModel.State = SoundModel.States.Stop;
    }

    /// <summary>Where the voices of the story lie, and whether the player wants to hear them.</summary>
    public sealed record ScenarioVoiceInfo(bool IsVoiceDownload, int StoryType, int AdvId)
    {
        /// <summary>
        /// Null makes the commands request no asset.
        /// </summary>
        internal string? PathOf(string voice) => IsVoiceDownload ? Rpath.ScenarioVoice(StoryType, AdvId, voice) : null;
    }
}

/// <summary>Speaks on while pages turn, a number of times; 0: until it is stopped.</summary>
[AdvCommand("ScenarioVoicePlayNonSkip", Description = "ページをめくっても続くボイスを再生します。")]
public sealed class ScenarioVoicePlayNonSkipCommand(string key, string voiceId, int count, int[] charaIds) : AdvCommandBase
{
    private string _Path = "";

    public override string ToString() => $"ScenarioVoicePlayNonSkip ( {voiceId} ) ";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) =>
        behaviour.GetArgumentData<ScenarioVoicePlayCommand.ScenarioVoiceInfo>(nameof(ScenarioVoicePlayCommand.ScenarioVoiceInfo)).PathOf(voiceId) is { } path
            ? Asset<AudioClip>(_Path = path)
            : base._GetAssetPaths(behaviour);

    /// <summary>
    /// Ends at once, so the page doesn't wait, and without a _Complete of its own turning the page
    /// leaves the sound alone.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        var sounds = behaviour.GetInstanceManager<SoundInstanceManager>();
        new RepeatedSound(_Path, behaviour.GetPrepareAsset<AudioClip>(_Path), count, sound => sounds.VoicePlay(key, sound)) { MstCharaIds = charaIds }.Play();
        yield break;
    }
}

/// <summary>Ends a voice that goes on while pages turn, or all of them.</summary>
[AdvCommand("ScenarioVoiceStop", Description = "続いているボイスを止めます。")]
public sealed class ScenarioVoiceStopCommand(string key) : AdvCommandBase
{
    protected override void _Complete(AdvBehaviour behaviour)
    {
        var sounds = behaviour.GetInstanceManager<SoundInstanceManager>();
        // A key without a voice is ignored: on pages passed by during recovery, _Complete runs but
        // the _Exec that starts voices doesn't.
        if (key == AdvDefine.ADV_TARGET_ALL)
            sounds.VoiceAllStop();
        else if (sounds.GetVoiceObject(key) is not null)
            sounds.VoiceStop(key);
    }
}

/// <summary>Lets a student utter one of the things that she says everywhere; her lips don't move.</summary>
[AdvCommand("VoicePlay", Description = "キャラクターボイスを再生します。")]
public sealed class VoicePlayCommand(int characterId, int voiceId) : AdvCommandBase, IVoiceCommand
{
    private readonly string _path = Rpath.Voice(characterId, voiceId);
    private AudioClip? _Clip;
    private SoundModel? _SoundModel;

    public override string ToString() => $"VoicePlay ( {characterId}, {voiceId} ) ";

    public SoundModel? GetSoundModel() => _Clip is null ? null : _SoundModel = new(null, _Clip, isPlayForce: false);

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<AudioClip>(_path);

    /// <summary>
    /// _IsSpoken stays false here, so the wait after the text still counts: text done at second 1,
    /// a wait of 2 and a voice ending at 5 end the step at 5; a voice ending at 2 ends it at 3.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        _Clip = behaviour.GetPrepareAsset<AudioClip>(_path);
        if (_Clip is null)
            yield break;
        _SoundModel = new(_path, _Clip, isPlayForce: false);
        SoundManager.Play(_SoundModel, SoundManager.Types.Voice);
        do
            yield return null;
        while (_SoundModel.IsPlaying);
    }

    protected override void _Complete(AdvBehaviour behaviour) => _SoundModel?.State = SoundModel.States.Stop;
}
