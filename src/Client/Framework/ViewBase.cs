using System.Reflection;

namespace RvAppBase;

/// <summary>
/// Shows a view model: binds its fields to the objects of their names below the view, and on each refresh
/// pushes what changed into the scene. Screens that need more than that derive their own view.
/// </summary>
public class ViewBase
{
    private ViewElement[] _elements = [];
    private ViewMono[] _childViews = [];
    private int _viewMonoInstanceCount = -1;

    protected ViewModelBase? _Instance { get; private set; }

    protected ViewMono _Mono { get; private set; } = null!;

    protected InputInterface _Input { get; } = new();

    /// <summary>Whether the next <see cref="_OnValueChange"/> is the first with this model.</summary>
    protected bool _IsNewModel { get; private set; }

    internal ViewModelBase? Model => _Instance;

    /// <summary>
    /// The view model. Given data is bound to the view; without any, the current model stays or a new one is made.
    /// </summary>
    public ViewModelBase GetViewModel(object? data = null)
    {
        if (data is null && _Instance is not null)
            return _Instance;
        var model = (ViewModelBase)(data ?? Activator.CreateInstance(_Mono.ViewModelType)!);
        var type = model.GetType();
        if (!_Mono.CanShow(type))
            throw new InvalidOperationException($"ViewModelType not Matched {type} != {_Mono.ViewModelType}");

        var isRebound = _elements.Length > 0;
        (_Instance, _IsNewModel) = (model, true);
        _elements = [.. type.GetFields(BindingFlags.Instance | BindingFlags.Public).Select(field => new ViewElement(field, _Mono))];
        foreach (var element in _elements)
            element.Bind(model, isRebound);
        return model;
    }

    public T GetViewModel<T>() where T : ViewModelBase =>
        GetViewModel() as T ?? throw new InvalidOperationException($"{typeof(T).FullName} != {_Mono.ViewModelType.FullName}");

    /// <summary>Shows what changed since the last refresh, here and in all views below.</summary>
    public void Refresh(bool isForce = false)
    {
        if (_Instance is null)
            return;
        var isChanged = isForce;
        foreach (var element in _elements)
            isChanged |= element.Refresh(_Instance);
        foreach (var child in ChildViews())
            child.View?.Refresh();
        if (!isChanged)
            return;
        _OnValueChange();
        _IsNewModel = false;
    }

    /// <summary>Takes every element's value as shown, without showing it; tells whether any had changed.</summary>
    public bool RefreshFieldData()
    {
        if (_Instance is not { } model)
            return false;
        // Every element is asked: Any() would stop at the first that changed.
        return _elements.Count(element => element.Accept(model)) > 0;
    }

    /// <summary>Releases what the view itself loaded.</summary>
    public virtual void Unload() { }

    /// <summary>Shows nothing more until the view is given another model.</summary>
    internal void ForgetModel() => _Instance = null;

    internal void _Init(ViewMono mono)
    {
        _Mono = mono;
        ViewFields.Fill(this, mono.Owner);
    }

    internal void _Awake(object? data)
    {
        GetViewModel(data);
        _Start();
    }

    internal void Update() => _OnUpdate();

    internal void FixedUpdate() => _OnFixedUpdate();

    /// <summary>Once the view has its model.</summary>
    protected virtual void _Start() { }

    protected virtual void _OnUpdate() { }

    protected virtual void _OnFixedUpdate() { }

    /// <summary>After a refresh in which an element changed.</summary>
    protected virtual void _OnValueChange() { }

    /// <summary>The nearest view on each branch below this one.</summary>
    private ViewMono[] ChildViews()
    {
        if (_viewMonoInstanceCount != ViewMono.InstanceCount)
        {
            _viewMonoInstanceCount = ViewMono.InstanceCount;
            _childViews = [.. _Mono.Owner.Children.SelectMany(ViewMono.Nearest)];
        }
        return _childViews;
    }
}

/// <summary>A view that knows the type of its model.</summary>
public class ViewBase<T> : ViewBase where T : ViewModelBase
{
    protected T? _ViewModel => _Instance as T;
}

/// <summary>Lets views lock the player's input while they work.</summary>
public sealed class InputInterface
{
    /// <summary>Whether pointers and keys are swallowed. One flag for the whole game: the last writer wins.</summary>
    public bool Lock { set => InputInterfaceBase.InputLock = value; }
}

/// <summary>Fills a view's own fields that hold scene objects or components.</summary>
internal static class ViewFields
{
    /// <summary>
    /// A field takes the object of its name below the view ("_CloseArea" takes "CloseArea"), an array those of its
    /// name and a number; a component that has no object of its own is looked for on the view's object.
    /// </summary>
    public static void Fill(ViewBase view, SceneObject owner)
    {
        for (var type = view.GetType(); type != typeof(ViewBase) && type != typeof(object); type = type.BaseType!)
        {
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (Find(field, owner) is { } found)
                    field.SetValue(view, found);
            }
        }
    }

    private static object? Find(FieldInfo field, SceneObject owner) =>
        field.FieldType.IsArray ? Several(field, owner) : Single(field.FieldType, field.Name.TrimStart('_'), owner);

    private static object? Single(Type type, string name, SceneObject owner)
    {
        if (type == typeof(SceneObject))
            return owner.Find(name);
        if (!type.IsSubclassOf(typeof(Component)))
            return null;
        return owner.Find(name)?.Components.FirstOrDefault(type.IsInstanceOfType) ?? owner.Components.FirstOrDefault(type.IsInstanceOfType);
    }

    private static Array? Several(FieldInfo field, SceneObject owner)
    {
        var item = field.FieldType.GetElementType()!;
        if (item != typeof(SceneObject) && !item.IsSubclassOf(typeof(Component)))
            return null;
        var name = field.Name.TrimStart('_');
        var found = owner.Below()
            .Where(o => o.Name.StartsWith(name, StringComparison.Ordinal) && int.TryParse(o.Name.AsSpan(name.Length), out _))
            .Select(o => item == typeof(SceneObject) ? o : (object?)o.Components.FirstOrDefault(item.IsInstanceOfType))
            .Where(o => o is not null)
            .ToArray();
        var array = Array.CreateInstance(item, found.Length);
        found.CopyTo(array, 0);
        return array;
    }
}
