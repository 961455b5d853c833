/*
 * Carries out the script commands that bring characters onto the stage, animate, move, name, shade
 * and remove them. Script arguments arrive in the constructors, and the characters are reached
 * through the CharacterInstanceManager of the AdvBehaviour, so later commands depend on the key
 * under which CharacterCommand created somebody. Where a change takes time, _Exec is the stepwise
 * part and _Complete sets the final state; instant changes such as CharacterCommand's need only
 * _Complete. Place numbers become transforms through StagePositions.At, which the framed pictures
 * use too.
 */
using System.Collections;
using RvAppBase.Adv;

namespace Clubroom.Client.Story.Commands;

/// <summary>The places on the stage, and those of pictures, by the numbers that scripts give them.</summary>
internal static class StagePositions
{
    /// <summary>
    /// Looks the place up by name, so 3 means "Position3", without leading zeros. The result is
    /// null when there is no such object, and callers differ in what they make of it:
    /// CharacterMoveCommand._Complete throws, while CharacterCommand hands the null on.
    /// </summary>
    public static Transform? At(this SceneObject positions, int id) => positions.Find($"Position{id}")?.Transform;
}

/// <summary>Brings somebody onto the stage.</summary>
[AdvCommand("Chara", Description = "キャラクターを表示します。")]
public sealed class CharacterCommand(string key, int posId, int depth, int characterId, int costumeId, int faceId, float height, float size) : AdvCommandBase
{
    /// <summary>What every character is made of, apart from her picture.</summary>
    [AdvHierarchyItem]
    public SceneObject CharacterRoot = null!;

    [AdvHierarchyItem]
    public SceneObject CharacterPositions = null!;

    /// <summary>
    /// Is both the request in _GetAssetPaths and the key by which _Complete fetches the prepared
    /// object, so both must go on using the same string.
    /// </summary>
    private readonly string _path = Rpath.StandChara(characterId, costumeId);

    protected internal override bool _CanSkip => true;

    public override string ToString() => $"Chara ( {key}, {posId}, {depth}, {characterId}, {costumeId}, {faceId} ) ";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<SceneObject>(_path);

    protected override void _Complete(AdvBehaviour behaviour) => behaviour.GetInstanceManager<CharacterInstanceManager>().CreateCharacter(
        key, behaviour.GetPrepareAsset<SceneObject>(_path), CharacterPositions.At(posId)?.Owner, CharacterRoot, depth, characterId, faceId, height, size);
}

/// <summary>Has somebody move as a clip says, a number of times; 0: until the page turns.</summary>
[AdvCommand("CharaAnim", Description = "キャラクターのモーションを再生し、終わるまで待ちます。")]
public sealed class CharacterAnimationCommand(string characterKey, string clipName, float speed, int roopCount) : AdvCommandBase
{
    protected internal override bool _CanSkip => true;

    public override string ToString() => $"{characterKey} --> {clipName}";

    /// <summary>
    /// Starts the clip anew after each run and compares the count only then: with roopCount 2 it
    /// plays for played = 1 and 2 and ends. As played starts at 1, a roopCount of 0 is not met, and
    /// the loop lasts until the character is gone or nobody steps this iterator any more.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        if (Find(behaviour) is not { } character)
            yield break;
        for (var played = 1; character.Root.IsAlive(); played++)
        {
            character.Play(clipName, speed);
            // IsAlive comes first because she may be taken from the stage between two steps, and
            // her Animation is not to be asked after that.
            while (character.Root.IsAlive() && character.Animation.IsPlaying(clipName))
                yield return null;
            if (played == roopCount)
                yield break;
        }
    }

    protected override void _Complete(AdvBehaviour behaviour) => ShowEnd(Find(behaviour)?.Animation.GetAnimation(clipName), clipName);

    private AdvCharacter? Find(AdvBehaviour behaviour) => behaviour.GetInstanceManager<CharacterInstanceManager>().GetCharacter(characterKey);
}

/// <summary>Has somebody move while the story goes on.</summary>
[AdvCommand("CharaAnimNoWait", Description = "キャラクターのモーションを再生します。終わるのを待ちません。")]
public sealed class CharacterAnimationNotWaitCommand(string characterKey, string clipName, float speed, int roopCount) : AdvCommandBase
{
    public override string ToString() => $"{characterKey} --> {clipName}";

    /// <summary>
    /// Has no yield return, so it is over at its first step; the callback in Play drives the
    /// further runs.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        if (behaviour.GetInstanceManager<CharacterInstanceManager>().GetCharacter(characterKey) is not { } character)
            yield break;
        Play(character, 1);
    }

    /// <summary>
    /// Each run starts the next from its own callback, with run counting from 1: a roopCount of 3
    /// gives runs 1, 2 and 3 and stops there, while 0 is not met and the clip repeats. The callback
    /// may come after she has left the stage, hence the IsAlive test before playing again.
    /// </summary>
    private void Play(AdvCharacter character, int run) => character.Play(clipName, speed, () =>
    {
        if (character.Root.IsAlive() && run != roopCount)
            Play(character, run + 1);
    });
}

/// <summary>Has somebody go from one place to another: 1 walking, 2 slowly, 3 fast; any other way she is there at once.</summary>
[AdvCommand("CharaMove", Description = "キャラクターを別の位置へ動かします。")]
public sealed class CharacterMoveCommand(string characterKey, int moveType, int startPosId, int endPosId) : AdvCommandBase
{
    /// <summary>
    /// These three are durations of a whole move, whatever its distance, so the larger number is
    /// the slower walk.
    /// </summary>
    public const float DEFAULT_MOVE_SPEED = 0.5f;
    public const float SLOW_MOVE_SPEED = 0.75f;
    public const float FAST_MOVE_SPEED = 0.25f;

    [AdvHierarchyItem]
    public SceneObject CharacterPositions = null!;

    protected internal override bool _CanSkip => true;

    public override string ToString() => $"{characterKey} : {startPosId} ---> {endPosId}";

    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        var duration = moveType switch { 1 => DEFAULT_MOVE_SPEED, 2 => SLOW_MOVE_SPEED, 3 => FAST_MOVE_SPEED, _ => 0 };
        var (start, end) = (CharacterPositions.At(startPosId), CharacterPositions.At(endPosId));
        // Without a duration or one of the places there is nothing to glide between, and _Complete
        // alone puts her at the end.
        if (duration == 0 || start is null || end is null || Find(behaviour) is not { } character)
            yield break;
        // Starts one frame in, so the first step already moves her. With a duration of 0.5 and
        // frames of 0.2 she stands at 40% and then 80% of the way; 0.6 ends the loop, and
        // _Complete covers the rest.
        for (var time = GameClock.FrameTime; time < duration; time += GameClock.FrameTime)
        {
            MoveTo(character, float.Lerp(start.Position.X, end.Position.X, time / duration));
            yield return null;
        }
    }

    protected override void _Complete(AdvBehaviour behaviour)
    {
        // Unlike in _Exec, a missing end place is an error here, even if the character herself is
        // missing, because it is looked up first.
        var end = CharacterPositions.At(endPosId) ?? throw new InvalidOperationException("キャラクターの移動先が取得できませんでした。");
        if (Find(behaviour) is { } character)
            MoveTo(character, end.Position.X);
    }

    /// <summary>
    /// Changes only X, so height and depth stay as they were when the character was placed.
    /// </summary>
    private static void MoveTo(AdvCharacter character, float x)
    {
        var place = character.Root.Transform;
        place.Position = place.Position with { X = x };
    }

    private AdvCharacter? Find(AdvBehaviour behaviour) => behaviour.GetInstanceManager<CharacterInstanceManager>().GetCharacter(characterKey);
}

/// <summary>Stands in older scripts, for students of another kind of stage; on this one it hides nobody.</summary>
[AdvCommand("CharaHide")]
public sealed class CharacterHideCommand(string key) : AdvCommandBase
{
    public string Key { get; } = key;
}

/// <summary>Says who speaks, in her colours; without a name, nobody does.</summary>
/// <param name="windowType">The student's number; 99999 for others, 0 for the story itself.</param>
[AdvCommand("CharaName", Description = "話している人の名前を表示します。")]
public sealed class CharacterNameCommand(int windowType, string charaName) : AdvCommandBase, ICharacterNameCommand
{
    /// <summary>The box around the name.</summary>
    [AdvHierarchyItem]
    public Image NameBackGround = null!;

    public int WindowType { get; } = windowType;

    /// <summary>The name as it was shown, without its reading.</summary>
    public string ParsedName { get; private set; } = "";

    public override string ToString() => charaName;

    protected override void _Complete(AdvBehaviour behaviour)
    {
        var label = behaviour.NameLabel ?? throw new InvalidOperationException("[ADV] 名前欄オブジェクトが設定されていません。");
        // Must come before ParsedText is read, since ParsedName is taken from what the label made
        // of this text.
        label.Text = Message.ParseReplaceKeyword(charaName, behaviour);
        ParsedName = label.ParsedText;
        // Tests the name as the script gives it, not the parsed one, and leaves before the colours
        // are set when nobody speaks.
        behaviour.MessageBox.NameObject?.Active = charaName != "";
        if (charaName == "")
            return;
        // Finds nothing for numbers that are no student's; SetNameBoxColor then gets no student
        // and has only WindowType to go by.
        var student = Array.Find(behaviour.GetArgumentData<CharacterMasterInfo>(nameof(CharacterMasterInfo)).MstCharacters, mst => mst.id == WindowType);
        Util.Character.SetNameBoxColor(student, NameBackGround, label.TextObj, WindowType);
        Util.Character.SetNameBoxColor(student, NameBackGround, label.RubyObj, WindowType);
    }

    /// <summary>All characters, as the story's screen hands them over.</summary>
    public sealed record CharacterMasterInfo(MstCharacters[] MstCharacters);
}

/// <summary>Draws somebody, or everybody, with another material; "Clear" takes it away.</summary>
[AdvCommand("CharaShader", Description = "キャラクターに特別な見た目をつけます。")]
public sealed class CharacterShaderCommand(string characterKey, string shaderName) : AdvCommandBase
{
    public override string ToString() => shaderName;

    protected override void _Complete(AdvBehaviour behaviour)
    {
        foreach (var character in behaviour.GetInstanceManager<CharacterInstanceManager>().GetCharacters(characterKey))
        {
            // Sets the flag on every attachment, not just the matching one, so a new look replaces
            // the old: with materials A and B, asking for B turns A off and B on. The clearing
            // name turns all of them off. A character without WrapPos is passed over.
            foreach (var material in character.WrapPos?.GetAll<MaterialAttachment>() ?? [])
                material.SetMaterialFlag = shaderName != AdvDefine.ADV_SHADER_CLEAR && material.MaterialName == shaderName;
        }
    }
}

/// <summary>Takes somebody, or everybody, from the stage.</summary>
[AdvCommand("ClearChara", Description = "キャラクターを消します。")]
public sealed class ClearCharacterCommand(string characterKey) : AdvCommandBase
{
    protected internal override bool _CanSkip => true;

    public override string ToString() => characterKey;

    protected override void _Complete(AdvBehaviour behaviour)
    {
        var stage = behaviour.GetInstanceManager<CharacterInstanceManager>();
        // The name for everybody is tested first, so it cannot serve as the key of a single
        // character.
        if (characterKey == AdvDefine.ADV_TARGET_ALL)
            stage.AllClearCharacter();
        else
            stage.ClearCharacter(characterKey);
    }
}
