namespace RvAppBase;

/// <summary>Works on everything below an object.</summary>
public static class GameObj
{
    /// <summary>Every object below this one, depth first.</summary>
    public static List<SceneObject> GetAll(SceneObject target) => [.. target.Below().Skip(1)];

    public static void DestroyChildren(this SceneObject target)
    {
        foreach (var child in target.Children.ToArray())
            child.Destroy();
    }

    public static void SetActiveAllChildren(this SceneObject target, bool isActive) => GetAll(target).ForEach(child => child.Active = isActive);
}
