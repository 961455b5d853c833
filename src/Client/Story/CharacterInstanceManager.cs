using System.Numerics;
using Clubroom.Client.Media.Animation;
using Clubroom.Client.Media.Students;
using RvAppBase.Adv;

namespace Clubroom.Client.Story;

/// <summary>Somebody on the stage of a story.</summary>
public sealed record AdvCharacter(string Key, SceneObject Root, SceneObject StandObject)
{
    private int _faceId;

    /// <summary>What moves the character, by the names of the clips.</summary>
    public BlendAnimation Animation { get; } = new(Root);

    /// <summary>Its order is the character's depth.</summary>
    public Canvas? RootCanvas { get; } = Root.Get<Canvas>();

    /// <summary>Carries the picture.</summary>
    public SceneObject? WrapPos { get; } = Root.Find("Pos");

    public SceneObject? FacePos { get; } = StandObject.Find("FacePos");

    /// <summary>Where marks of emotion appear.</summary>
    public Transform? EmotionArea { get; } = Root.Find("EmotionArea")?.Transform;

    public Canvas? StandEffectArea { get; } = Root.Find("StandEffectArea")?.Get<Canvas>();

    public void ChangeFace(int faceId)
    {
        _faceId = faceId;
        ShowFaceOn(StandObject);
    }

    /// <summary>Gives a copy of the character the face that she has now.</summary>
    public void ShowFaceOn(SceneObject stand)
    {
        if (stand.Find("Face") is { } face)
            Util.Character.SetTargetFaceObj(face, _faceId);
    }

    /// <summary>Moves the character from rest, in place of what the same stand-in did before.</summary>
    public void Play(string clipName, float speed, Action? onComplete = null)
    {
        var player = Animation.GetAnimation(clipName);
        player.StopSafe();
        (player.Transform.AnchoredPosition, player.Transform.LocalScale) = (default, Vector3.One);
        player.Play(clipName, speed, onComplete);
    }
}

/// <summary>Moves a character as several clips say at once, each of which moves a stand-in of its own.</summary>
public sealed class AdvAnimationBlend : Component
{
    /// <summary>The stand-ins; at rest they stand at 0,0 and have a scale of 1.</summary>
    private Transform[] _BlendPositions = [];

    /// <summary>Those that fade the character; the last one counts.</summary>
    private CanvasGroup[] _BlendCanvasGroups = [];

    /// <summary>What lies around the character goes with her.</summary>
    private Transform? _StandEffectTransform;

    protected override void OnLateFrame()
    {
        var (place, scale) = (Vector2.Zero, Vector3.One);
        foreach (var part in _BlendPositions)
            (place, scale) = (place + part.AnchoredPosition, scale + part.LocalScale - Vector3.One);
        (Transform.AnchoredPosition, Transform.LocalScale) = (place, scale);
        foreach (var group in _BlendCanvasGroups)
            Owner.Get<CanvasGroup>()?.Alpha = group.Alpha;
        if (_StandEffectTransform is not null)
            (_StandEffectTransform.AnchoredPosition, _StandEffectTransform.LocalScale) = (place, scale);
    }
}

/// <summary>Lets a character of a story blink and speak.</summary>
public sealed class AdvCharaStandFaceMotion : Component
{
    [NotCloned]
    private FaceMotion? _face;

    public void Init(int charaId) => _face = new(Owner, charaId);

    protected override void OnFrame() => _face?.PlayMotion(ProjectSetting.GetMouthMotionThreshold);
}

/// <summary>The characters on the stage of a story, by the keys that its script gives them.</summary>
public sealed class CharacterInstanceManager : AdvInstanceManagerBase
{
    private static readonly Colour Dimmed = new(0.5f, 0.5f, 0.5f);

    private readonly Dictionary<string, AdvCharacter> _InstanceList = [];

    /// <summary>Puts somebody on the stage, in place of whoever had the key.</summary>
    /// <param name="stand">The character's picture.</param>
    /// <param name="parent">The place on the stage.</param>
    /// <param name="root">What a character is made of apart from the picture.</param>
    /// <param name="height">How far above the place she stands.</param>
    public AdvCharacter CreateCharacter(
        string key, SceneObject? stand, SceneObject? parent, SceneObject root, int depth, int charaId, int faceId, float height, float size = 1)
    {
        if (stand is null)
            throw new InvalidOperationException($"[ADV]キャラクターが存在しません！ ---> {key}");
        if (parent is null)
            throw new InvalidOperationException($"[ADV]キャラクターを配置する親オブジェクトが存在しません！ ---> {key}");

        var made = root.Clone(parent);
        made.Active = true;
        var character = new AdvCharacter(key, made, stand.Clone(made.Find("Pos") ?? made));
        character.StandObject.Add<AdvCharaStandFaceMotion>().Init(charaId);
        character.StandObject.Transform.LocalPosition = new(0, height, 0);
        character.StandObject.Transform.LocalScale = new(size, size, 1);
        character.RootCanvas?.SortingOrder = depth;
        if (character.FacePos is { } face)
            character.EmotionArea?.LocalPosition = face.Transform.LocalPosition;
        character.ChangeFace(faceId);
        foreach (var part in character.StandObject.Below().Skip(1))
            part.Layer = AdvDefine.ADV_CANVAS_LAYER_NAME;

        // Who is here already only changes her pose: she doesn't come once more.
        if (_InstanceList.ContainsKey(key))
            made.Find("Coming")?.Get<ClipPlayer>().SetLast("come");
        ClearCharacter(key);
        return _InstanceList[key] = character;
    }

    public AdvCharacter? GetCharacter(string key) => _InstanceList.GetValueOrDefault(key);

    public List<AdvCharacter> GetCharacters() => [.. _InstanceList.Values];

    /// <summary>Who has a key, or everybody for the key that stands for all.</summary>
    public IEnumerable<AdvCharacter> GetCharacters(string key) =>
        key == AdvDefine.ADV_TARGET_ALL ? GetCharacters() : GetCharacter(key) is { } character ? [character] : [];

    public void ClearCharacter(string key)
    {
        if (_InstanceList.Remove(key, out var character))
            character.Root.Destroy();
    }

    public void AllClearCharacter() => GetCharacters().ForEach(character => ClearCharacter(character.Key));

    public void HighlightCharacter(string key) => Light(GetCharacter(key), Colour.White);

    public void AllHighlightCharacter() => GetCharacters().ForEach(character => Light(character, Colour.White));

    public void LowlightCharacter(string key) => Light(GetCharacter(key), Dimmed);

    public void AllLowlightCharacter() => GetCharacters().ForEach(character => Light(character, Dimmed));

    /// <summary>The depth of the foremost character, but not below 0.</summary>
    public int GetMaxDepthNum() => Depths().Max();

    /// <summary>The depth of the hindmost character, but not above 0.</summary>
    public int GetMinDepthNum() => Depths().Min();

    public override void Dispose() => AllClearCharacter();

    /// <summary>Hidden faces too: they may show next.</summary>
    private static void Light(AdvCharacter? character, Colour colour)
    {
        foreach (var image in character?.StandObject.GetBelow<Image>(withInactive: true) ?? [])
            image.Colour = colour;
    }

    private IEnumerable<int> Depths() => _InstanceList.Values.Select(character => character.RootCanvas?.SortingOrder ?? 0).Append(0);
}
