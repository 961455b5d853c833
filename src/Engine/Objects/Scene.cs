using Clubroom.Engine.Window;

namespace Clubroom.Engine.Objects;

/// <summary>A tree of objects that is shown as a whole and ends when the next one is loaded.</summary>
public sealed class Scene(string name, string path = "")
{
    private static readonly Action<Scene> Nothing = _ => { };
    private static readonly List<Func<string, Action<Scene>?>> Sources = [name => name == "empty" ? Nothing : null];

    /// <summary>What outlives a change of scene.</summary>
    public static Scene Persistent { get; } = new("persistent");

    public static Scene Active { get; private set; } = new("empty");

    public string Name { get; } = name;

    public string Path { get; } = path;

    public IReadOnlyList<SceneObject> Roots => RootList;

    internal List<SceneObject> RootList { get; } = [];

    /// <summary>
    /// Adds a place that scenes come from. For a scene's name it answers with what fills the scene, or with none.
    /// </summary>
    public static void AddSource(Func<string, Action<Scene>?> source) => Sources.Insert(0, source);

    /// <summary>Replaces the active scene at once; what is not persistent ends.</summary>
    public static void Load(string name)
    {
        var fill = Find(name);
        foreach (var root in Active.RootList.ToArray())
            root.Destroy();
        // Whoever wanted the screen awake is gone.
        App.KeepsAwake = false;
        Active = new Scene(name, name);
        fill(Active);
    }

    public IEnumerable<T> GetAll<T>(bool withInactive = true) where T : class =>
        RootList.ToArray().SelectMany(r => r.GetBelow<T>(withInactive));

    private static Action<Scene> Find(string name) =>
        Sources.Select(source => source(name)).FirstOrDefault(fill => fill is not null)
        ?? throw new UnknownSceneException(name);
}

/// <summary>Nobody has a scene of that name.</summary>
public sealed class UnknownSceneException(string name) : Exception($"There is no scene '{name}'.")
{
    public string Name { get; } = name;
}
