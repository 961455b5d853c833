using System.Numerics;
using Clubroom.Engine.Sound;

namespace RvAppBase.Timeline;

/// <summary>
/// Timelines know no scene: their clips name things by number, and the scene answers here. Whoever is not set answers
/// nothing. It also keeps what tracks add to the scene.
/// </summary>
public sealed class TimelineCallbacker : IDisposable
{
    private readonly Dictionary<string, SceneObject> _GameObjectList = [];

    /// <summary>By kind: the number of the last event.</summary>
    public Dictionary<int, int> EventCountList { get; } = [];

    public Func<int, ClipPlayer?>? OnSetAnimation { get; set; }

    public Func<int, Vector3>? OnSetPosition { get; set; }

    public Func<int, SceneObject?>? OnSetObject { get; set; }

    /// <summary>Answers with one object for each bit that is set.</summary>
    public Func<int, IReadOnlyList<SceneObject>>? OnSetObjectList { get; set; }

    public Func<Camera?>? OnSetCamera { get; set; }

    /// <summary>Whether the scene is seen from its other side.</summary>
    public Func<bool>? IsFlipX { get; set; }

    public Func<bool>? IsFlipY { get; set; }

    /// <summary>Told a value and the clip's number.</summary>
    public Action<float, int>? OnHit { get; set; }

    /// <summary>Told the kind of an event and how many of its kind came before.</summary>
    public Action<int, int>? OnEvent { get; set; }

    public Func<SoundManager.Types, int, AudioClip?>? OnSetAudio { get; set; }

    public Func<int, Figure?>? OnSetSpineAnimation { get; set; }

    /// <summary>Adds a copy to the scene, which stays visible above faders. All who name the same key share one.</summary>
    public SceneObject? InstantiateGameObject(string key, SceneObject? template)
    {
        if (_GameObjectList.GetValueOrDefault(key).OrNull() is { } shared)
            return shared;
        if (template is null)
            return null;
        var made = _GameObjectList[key] = template.Clone();
        made.Name = $"{key} (Timeline)";
        TimelineCullingMaskManager.Set(made);
        return made;
    }

    public void DestroyGameObject(string key)
    {
        if (!_GameObjectList.Remove(key, out var made))
            return;
        TimelineCullingMaskManager.Remove(made);
        made.Destroy();
    }

    public void Dispose()
    {
        foreach (var key in _GameObjectList.Keys.ToArray())
            DestroyGameObject(key);
    }

    /// <summary>Turns a distance around with the scene.</summary>
    internal Vector3 Flip(Vector3 offset) =>
        new(IsFlipX?.Invoke() == true ? -offset.X : offset.X, IsFlipY?.Invoke() == true ? -offset.Y : offset.Y, offset.Z);

    internal Vector3 PositionOf(int target) => OnSetPosition?.Invoke(target) ?? default;
}

/// <summary>Lists what the clips of a timeline can name in a scene.</summary>
public sealed class TimelineViewMono : TimelineBehaviour
{
    public bool IsFlipX;
    public bool IsFlipY;
    public Camera? Camera;
    public AudioClip? AudioClip;
    public ClipPlayer[] Animation = [];
    public SceneObject[] Position = [];
    public SceneObject[] Object = [];
    public SceneObject[] ObjectList = [];
    public Figure[] SpineAnimation = [];

    public TimelineCallbacker CreateCallbacker()
    {
        var callbacker = new TimelineCallbacker
        {
            IsFlipX = () => IsFlipX,
            IsFlipY = () => IsFlipY,
            OnSetCamera = () => Camera,
            OnSetAudio = (_, _) => AudioClip,
            OnSetAnimation = Animation.ElementAtOrDefault,
            OnSetPosition = target => Position.ElementAtOrDefault(target)?.Transform.Position ?? default,
            OnSetObject = Object.ElementAtOrDefault,
            OnSetObjectList = mask => [.. ObjectList.Where((_, i) => (mask >> i & 1) != 0)],
            OnSetSpineAnimation = SpineAnimation.ElementAtOrDefault,
        };
        SetCallbacker(callbacker);
        return callbacker;
    }
}
