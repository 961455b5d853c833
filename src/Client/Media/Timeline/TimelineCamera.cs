using System.Numerics;
using System.Runtime.CompilerServices;

namespace RvAppBase.Timeline;

/// <summary>
/// Moves a camera for all tracks that want to, each by a distance of its own. They add up to what others do with the
/// camera, and nothing remains when they have let go.
/// </summary>
public sealed class TimelineCamera
{
    private static readonly ConditionalWeakTable<Camera, TimelineCamera> Cameras = [];

    private readonly Camera _camera;
    private readonly Dictionary<object, (Vector3 Offset, float Zoom)> _shares = [];
    private readonly List<Camera> _clones = [];
    private Vector3 _moved;
    private float _zoomed;

    private TimelineCamera(Camera camera) => _camera = camera;

    /// <summary>Where the camera would be without any timeline.</summary>
    public Vector3 BeforePos => _camera.Transform.Position - _moved;

    public static TimelineCamera Of(Camera camera) => Cameras.GetValue(camera, made => new(made));

    /// <param name="zoom">By how much less the camera sees above its middle.</param>
    public void Move(object key, Vector3 offset, float zoom = 0)
    {
        _shares[key] = (offset, zoom);
        Apply();
    }

    public void UnBind(object key)
    {
        if (_shares.Remove(key))
            Apply();
    }

    /// <summary>Takes a camera along that shows the same view.</summary>
    public void AddCloneCamera(Camera clone)
    {
        _clones.Add(clone);
        Apply();
    }

    public void RemoveCloneCamera(Camera clone) => _clones.Remove(clone);

    /// <summary>Who moves the camera, and by how much, for whoever looks for the one that does it wrong.</summary>
    public string[] DebugString() =>
    [
        $"Count: {_shares.Count}",
        "--- Moved ---",
        .. _shares.Select(share => $"{share.Key.GetType().Name} ---> {share.Value.Offset:0.##}"),
        $"Total: {_moved:0.##}",
        "--- Zoomed ---",
        .. _shares.Select(share => $"{share.Key.GetType().Name} ---> {share.Value.Zoom:0.##}"),
        $"Total: {_zoomed:0.##}",
    ];

    private void Apply()
    {
        if (!_camera.IsAlive())
            return;
        var moved = _shares.Values.Aggregate(Vector3.Zero, (sum, share) => sum + share.Offset);
        var zoomed = _shares.Values.Sum(share => share.Zoom);
        _camera.Transform.Position += moved - _moved;
        _camera.OrthographicSize -= zoomed - _zoomed;
        (_moved, _zoomed) = (moved, zoomed);
        foreach (var clone in _clones.Where(clone => clone.IsAlive()))
            (clone.Transform.Position, clone.OrthographicSize) = (_camera.Transform.Position, _camera.OrthographicSize);
    }
}

/// <summary>Lifts the things that timelines show above the darkness of faders: a camera of its own sees only these.</summary>
public static class TimelineCullingMaskManager
{
    private static readonly Dictionary<SceneObject, (string Layer, int Count)> _LayerDataList = [];
    private static readonly HashSet<object> _ActiveFaderList = [];

    /// <summary>Which faders run, and what stays visible.</summary>
    public static string[] DebugString =>
    [
        "--- ActiveFader ---",
        $"Count: {_ActiveFaderList.Count}",
        .. _ActiveFaderList.Select(fader => $"\t key: {fader.GetType().Name}"),
        "--- LayerData ---",
        $"Count: {_LayerDataList.Count}",
        .. _LayerDataList.Select(data => $"\t {(data.Key.IsAlive() ? data.Key.Name : "!! NullObject !!")} ---> {data.Value.Count}"),
    ];

    private static string LAYERNAME => Constant.LAYERNAME;

    /// <summary>Counts an object and all below it among what stays visible, until it is removed as often.</summary>
    public static void Set(SceneObject target)
    {
        foreach (var part in target.Below().ToArray())
        {
            var (layer, count) = _LayerDataList.GetValueOrDefault(part, (part.Layer, 0));
            _LayerDataList[part] = (layer, count + 1);
            if (_ActiveFaderList.Count > 0)
                part.Layer = LAYERNAME;
        }
    }

    public static void Remove(SceneObject? target)
    {
        foreach (var part in target?.Below().ToArray() ?? [])
        {
            if (!_LayerDataList.TryGetValue(part, out var data))
                continue;
            _LayerDataList[part] = data with { Count = data.Count - 1 };
            if (data.Count > 1)
                continue;
            part.Layer = data.Layer;
            _LayerDataList.Remove(part);
        }
    }

    /// <summary>Begins a fader, whose camera sees only what stays visible.</summary>
    public static void StartFader(Camera camera, object fader)
    {
        camera.Layers = [LAYERNAME];
        _ActiveFaderList.Add(fader);
        foreach (var part in Alive())
            part.Layer = LAYERNAME;
    }

    public static void EndFader(object fader)
    {
        _ActiveFaderList.Remove(fader);
        if (_ActiveFaderList.Count > 0)
            return;
        foreach (var part in Alive())
            part.Layer = _LayerDataList[part].Layer;
    }

    /// <summary>What was destroyed without being removed is forgotten.</summary>
    private static SceneObject[] Alive()
    {
        foreach (var gone in _LayerDataList.Keys.Where(part => !part.IsAlive()).ToArray())
            _LayerDataList.Remove(gone);
        return [.. _LayerDataList.Keys];
    }
}
