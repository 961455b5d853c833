namespace Clubroom.Engine.Objects;

/// <summary>
/// A named place in the tree of a scene that carries components. Trees outside of any scene are templates:
/// nothing in them runs until they, or their copies, join a scene.
/// </summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<SceneObject> _children = [];
    private readonly List<Component> _components = [];
    private bool _active = true;
    private Scene? _scene;

    /// <summary>Makes the top of a tree that stands in no scene until it is moved into one.</summary>
    public SceneObject(string name)
    {
        Name = name;
        Transform = new Transform { Owner = this };
        _components.Add(Transform);
    }

    public SceneObject(string name, SceneObject parent) : this(name) => MoveTo(parent);

    public Transform Transform { get; }

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => _children;

    public IReadOnlyList<Component> Components => _components;

    /// <summary>The scene that the whole tree belongs to; none for templates.</summary>
    public Scene? Scene => Root._scene;

    public SceneObject Root => Parent?.Root ?? this;

    /// <summary>Whether the object lives in a scene.</summary>
    public bool IsLive { get; private set; }

    /// <summary>Cameras that name layers draw only these; all objects begin on "Default".</summary>
    public string Layer { get; set { field = value; Visuals.MarkStructure(); } } = "Default";

    /// <summary>The object's own switch.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value || IsDestroyed)
                return;
            _active = value;
            Visuals.MarkStructure();
            if (Parent?.IsActive ?? true)
                SetActive(value);
        }
    }

    /// <summary>Whether the object and all above it are switched on.</summary>
    public bool IsActive { get; private set; } = true;

    /// <summary>The place among its siblings; later ones are drawn over earlier ones.</summary>
    public int Index
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            if (!siblings.Remove(this))
                return;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Visuals.MarkStructure();
        }
    }

    private List<SceneObject> Siblings => Parent?._children ?? _scene?.RootList ?? [];

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Component component)
    {
        component.Owner = this;
        _components.Add(component);
        Visuals.MarkStructure();
        if (IsActive && IsLive)
            component.SetRunning(true);
        return component;
    }

    /// <summary>The first component of a type, base types and interfaces included.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
        {
            if (component is T found && !component.IsDestroyed)
                return found;
        }
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public IEnumerable<T> GetAll<T>() where T : class => _components.ToArray().Where(c => !c.IsDestroyed).OfType<T>();

    /// <summary>The components of a type on the object and all below it, depth first.</summary>
    public IEnumerable<T> GetBelow<T>(bool withInactive = false) where T : class =>
        Below(withInactive).SelectMany(o => o.GetAll<T>());

    /// <summary>The first component of a type on the object or the nearest one above it.</summary>
    public T? GetAbove<T>() where T : class => Get<T>() ?? Parent?.GetAbove<T>();

    /// <summary>The object and all below it, depth first.</summary>
    public IEnumerable<SceneObject> Below(bool withInactive = true)
    {
        var ahead = new Stack<SceneObject>([this]);
        while (ahead.TryPop(out var next))
        {
            if (next.IsDestroyed || (!withInactive && !next.IsActive))
                continue;
            yield return next;
            for (var i = next._children.Count - 1; i >= 0; i--)
                ahead.Push(next._children[i]);
        }
    }

    /// <summary>Finds an object by its path of names ("Pos/Illustration"), else the first below with that single name.</summary>
    public SceneObject? Find(string path)
    {
        var at = this;
        foreach (var name in path.Split('/'))
        {
            at = at._children.Find(c => c.Name == name && !c.IsDestroyed);
            if (at is null)
                return path.Contains('/') ? null : Below().Skip(1).FirstOrDefault(o => o.Name == path);
        }
        return at;
    }

    /// <summary>Moves the object to the end of another's children.</summary>
    /// <param name="keepPlace">Stay where it is in the world, instead of in its parent.</param>
    public void MoveTo(SceneObject parent, bool keepPlace = false)
    {
        if (parent == Parent)
            return;
        if (parent == this || parent.IsBelow(this))
            throw new InvalidOperationException($"{Name} cannot stand below itself.");
        Move(keepPlace, () =>
        {
            Parent = parent;
            parent._children.Add(this);
        });
    }

    /// <summary>Moves the object to the top of a scene.</summary>
    public void MoveTo(Scene scene, bool keepPlace = true) => Move(keepPlace, () =>
    {
        _scene = scene;
        scene.RootList.Add(this);
    });

    public bool IsBelow(SceneObject other) => Parent is not null && (Parent == other || Parent.IsBelow(other));

    /// <summary>Copies the whole tree; references inside it point into the copy, listeners stay behind.</summary>
    /// <param name="parent">The copy's parent; none: the top of the active scene.</param>
    /// <param name="prepare">Runs before anything of the copy does.</param>
    public SceneObject Clone(SceneObject? parent = null, Action<SceneObject>? prepare = null)
    {
        var copy = CloneTemplate();
        prepare?.Invoke(copy);
        if (parent is null)
            copy.MoveTo(Scene.Active, keepPlace: false);
        else
            copy.MoveTo(parent);
        return copy;
    }

    /// <summary>Copies the whole tree without letting the copy run.</summary>
    public SceneObject CloneTemplate()
    {
        var copy = Cloning.Copy(this);
        copy.Name = Name + "(Clone)";
        return copy;
    }

    /// <summary>Ends the object and all below it: they count as missing at once and are removed when the frame ends.</summary>
    public override void Destroy()
    {
        if (IsDestroyed)
            return;
        foreach (var child in _children.ToArray())
            child.Destroy();
        foreach (var component in _components.ToArray())
            component.Destroy();
        base.Destroy();
        Visuals.MarkStructure();
        if (IsLive)
            GameLoop.RemoveLater(this);
        else
            Detach();
    }

    internal void Detach()
    {
        Siblings.Remove(this);
        Parent = null;
        _scene = null;
    }

    internal void Remove(Component component)
    {
        if (!IsDestroyed)
            _components.Remove(component);
        Visuals.MarkStructure();
    }

    private void Move(bool keepPlace, Action attach)
    {
        var place = keepPlace ? Transform.WorldPlace : default;
        Detach();
        attach();
        Transform.MarkChanged();
        if (keepPlace)
            Transform.WorldPlace = place;
        Visuals.MarkStructure();

        SetLive(Parent?.IsLive ?? _scene is not null);
        SetActive(_active && (Parent?.IsActive ?? true));
    }

    private void SetLive(bool live)
    {
        if (IsLive == live)
            return;
        if (!live)
            RunComponents(false);
        IsLive = live;
        foreach (var child in _children)
            child.SetLive(live);
    }

    private void SetActive(bool active)
    {
        IsActive = active;
        RunComponents(active && IsLive);
        // Callbacks may add, move or switch children while we walk.
        foreach (var child in _children.ToArray())
        {
            if (child.Parent == this)
                child.SetActive(IsActive && child._active);
        }
    }

    private void RunComponents(bool running)
    {
        for (var i = 0; i < _components.Count; i++)
            _components[i].SetRunning(running && IsActive);
    }
}
