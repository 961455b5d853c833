using System.Reflection;
using Clubroom.Engine.Files;

namespace RvAppBase;

/// <summary>A scene's name and where it is kept.</summary>
public sealed class SceneId(string name, string path, bool isInBuildScene) : IEquatable<SceneId>
{
    private const string BuiltInFolder = "Assets/App/Scenes/";

    private static readonly Lazy<Dictionary<string, SceneId>> Scenes = new(() => typeof(R.Scenes)
        .GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
        .Select(f => (SceneId)f.GetValue(null)!)
        .ToDictionary(s => s.Name));

    /// <summary>All scenes that there are: those that come with the program, then those that the server delivers.</summary>
    public static IEnumerable<SceneId> All =>
    [
        .. Resources.Names.Where(path => path.StartsWith(BuiltInFolder, StringComparison.Ordinal)).Order().Select(path => Of($"{path}.zeph", isInBuildScene: true)),
        .. AssetManager.FindByEnding(".zeph").Order().Select(path => Of(path, isInBuildScene: false)),
    ];

    public string Name { get; } = name;

    public string Path { get; } = path;

    /// <summary>Whether the scene comes with the program rather than from the server.</summary>
    public bool IsInBuildScene { get; } = isInBuildScene;

    /// <summary>The active scene. Scenes whose file name begins with "_" need no entry in the table.</summary>
    public static SceneId GetCurrentScene =>
        System.IO.Path.GetFileName(Scene.Active.Path).StartsWith('_')
            ? new(Scene.Active.Name, Scene.Active.Path, false)
            : Find(Scene.Active.Name);

    public static bool operator ==(SceneId? a, SceneId? b) => a?.Name == b?.Name;

    public static bool operator !=(SceneId? a, SceneId? b) => !(a == b);

    public static bool InBuildScene(string path) => Find(System.IO.Path.GetFileNameWithoutExtension(path)).IsInBuildScene;

    public bool Equals(SceneId? other) => this == other;

    public override bool Equals(object? obj) => Equals(obj as SceneId);

    public override int GetHashCode() => Name.GetHashCode();

    public override string ToString() => Name;

    private static SceneId Of(string path, bool isInBuildScene) => new(System.IO.Path.GetFileNameWithoutExtension(path), path, isInBuildScene);

    private static SceneId Find(string name) =>
        Scenes.Value.GetValueOrDefault(name) ?? throw new InvalidOperationException($"Scenes {name} not found!");
}

/// <summary>A scene with what it is to be opened with.</summary>
public sealed record NextSceneData(SceneId TargetSceneId, object? TargetSceneLinker);
