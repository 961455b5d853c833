/*
 * Changes how characters look while they stand on the stage: their faces, the marks of what they
 * feel, and the light on them. The commands find their characters by key through the
 * CharacterInstanceManager, so the characters must have been created before. FaceChangeCommand
 * waits in _Exec and acts in _Complete, the light commands act in _Complete alone, and
 * EmotionCommand does its whole work in _Exec.
 */
using System.Collections;
using RvAppBase.Adv;

namespace Clubroom.Client.Story.Commands;

/// <summary>Changes somebody's face, after a while if need be.</summary>
[AdvCommand("FaceChange", Description = "キャラクターの表情を変えます。")]
public sealed class FaceChangeCommand(string key, int faceId, float time) : AdvCommandBase
{
    protected internal override bool _CanSkip => true;

    /// <summary>
    /// Only lets time pass. With a time of 0.5 and frames of 0.2 it waits three times, at 0, 0.2
    /// and 0.4; a time of 0 or less does not wait at all.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        for (var passed = 0f; passed < time; passed += GameClock.FrameTime)
            yield return null;
    }

    /// <summary>
    /// Looks the character up after the wait, so one who has left meanwhile is simply passed over.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour) => behaviour.GetInstanceManager<CharacterInstanceManager>().GetCharacter(key)?.ChangeFace(faceId);
}

/// <summary>Shows beside somebody's face what she feels. It stays until she feels something else.</summary>
[AdvCommand("Emotion", Description = "感情のアイコンを表示します。")]
public sealed class EmotionCommand(string key, int emotionId) : AdvCommandBase
{
    private readonly string _path = Rpath.Emotion(emotionId);

    protected internal override bool _CanSkip => true;

    public override string ToString() => $"Emotion ( {key}, {emotionId} ) ";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<SceneObject>(_path);

    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        if (behaviour.GetInstanceManager<CharacterInstanceManager>().GetCharacter(key)?.EmotionArea is not { } area)
            yield break;
        // Walks over a copy, because destroying children may change the list being walked. This
        // happens before the new mark is fetched, so the old one goes even if there is no new one.
        foreach (var earlier in area.Owner.Children.ToArray())
            earlier.Destroy();
        var mark = behaviour.GetPrepareAsset<SceneObject>(_path)?.Clone(area.Owner);
        // The first object that Below yields keeps its layer; the others move to the canvas layer.
        foreach (var part in mark?.Below().Skip(1) ?? [])
            part.Layer = AdvDefine.ADV_CANVAS_LAYER_NAME;
    }
}

/// <summary>Shows somebody, or everybody, in full light.</summary>
[AdvCommand("HighlightChara", Description = "キャラクターを明るくします。")]
public sealed class HighlightCharaCommand(string key) : AdvCommandBase
{
    protected internal override bool _CanSkip => true;

    public override string ToString() => key;

    protected override void _Complete(AdvBehaviour behaviour)
    {
        var stage = behaviour.GetInstanceManager<CharacterInstanceManager>();
        if (key == AdvDefine.ADV_TARGET_ALL)
            stage.AllHighlightCharacter();
        else
            stage.HighlightCharacter(key);
    }
}

/// <summary>Dims the light on somebody, or on everybody.</summary>
[AdvCommand("LowlightChara", Description = "キャラクターを暗くします。")]
public sealed class LowlightCharaCommand(string key) : AdvCommandBase
{
    protected internal override bool _CanSkip => true;

    public override string ToString() => key;

    protected override void _Complete(AdvBehaviour behaviour)
    {
        var stage = behaviour.GetInstanceManager<CharacterInstanceManager>();
        if (key == AdvDefine.ADV_TARGET_ALL)
            stage.AllLowlightCharacter();
        else
            stage.LowlightCharacter(key);
    }
}
