/*
 * Duplicates a SceneObject with its components and children in two passes. CopyTree first builds
 * the new objects and pairs each old one with its copy in a dictionary; CopyFields then fills the
 * components by reflection. With the dictionary complete, CopyValue can turn a reference into the
 * tree to the matching copy, while references to objects outside it stay shared. FieldsOf and
 * AllFields choose the fields that take part and remember them per type.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Clubroom.Engine.Objects;

/// <summary>Copies trees of objects field by field, non-public fields included.</summary>
internal static class Cloning
{
    private static readonly Dictionary<Type, FieldInfo[]> Fields = [];

    public static SceneObject Copy(SceneObject original)
    {
        var copies = new Dictionary<EngineObject, EngineObject>();
        var copy = CopyTree(original, copies);
        // Waits for the whole tree, because a field may refer to an object that CopyTree reaches
        // later.
        foreach (var (from, to) in copies)
        {
            if (from is Component)
                CopyFields(from, to, copies);
        }
        return copy;
    }

    private static SceneObject CopyTree(SceneObject original, Dictionary<EngineObject, EngineObject> copies)
    {
        var copy = new SceneObject(original.Name) { Layer = original.Layer, Active = original.Active };
        copies[original] = copy;
        foreach (var component in original.Components)
        {
            // The new SceneObject brings its own Transform, so that one is paired, not created.
            if (component is Transform)
                copies[component] = copy.Transform;
            else if (!component.IsDestroyed)
                copies[component] = copy.Add((Component)Activator.CreateInstance(component.GetType(), nonPublic: true)!);
        }
        foreach (var child in original.Children)
        {
            // Destroyed children get no entry in copies, so a reference to one still points at the
            // old object.
            if (!child.IsDestroyed)
                CopyTree(child, copies).MoveTo(copy);
        }
        return copy;
    }

    private static void CopyFields(object from, object to, Dictionary<EngineObject, EngineObject> copies)
    {
        // Writes past the properties: copying _enabled does not run the setter of Enabled.
        foreach (var field in FieldsOf(from.GetType()))
            field.SetValue(to, CopyValue(field.GetValue(from), copies));
    }

    /// <summary>
    /// The order matters: engine objects must be looked up before IsStructure could take them for
    /// plain data and duplicate them. Structures are not recorded in copies, so two fields sharing
    /// one get a copy each.
    /// </summary>
    private static object? CopyValue(object? value, Dictionary<EngineObject, EngineObject> copies) => value switch
    {
        null or string or ValueType => value,
        EngineObject target => copies.GetValueOrDefault(target, target),
        Array array => CopyArray(array, copies),
        IList { IsFixedSize: false } list => CopyList(list, copies),
        _ when IsStructure(value.GetType()) => CopyStructure(value, copies),
        _ => value,
    };

    private static Array CopyArray(Array array, Dictionary<EngineObject, EngineObject> copies)
    {
        var copy = (Array)array.Clone();
        // Clone already suffices for primitives; arrays of several dimensions keep their old
        // elements, as the loop uses a single index.
        if (array.GetType().GetElementType() is { IsPrimitive: false } && array.Rank == 1)
        {
            for (var i = 0; i < copy.Length; i++)
                copy.SetValue(CopyValue(copy.GetValue(i), copies), i);
        }
        return copy;
    }

    private static IList CopyList(IList list, Dictionary<EngineObject, EngineObject> copies)
    {
        // Needs a list type with a public parameterless constructor.
        var copy = (IList)Activator.CreateInstance(list.GetType())!;
        foreach (var value in list)
            copy.Add(CopyValue(value, copies));
        return copy;
    }

    private static object CopyStructure(object value, Dictionary<EngineObject, EngineObject> copies)
    {
        // No constructor runs, so fields that AllFields skips, such as delegates, stay null or
        // zero here.
        var copy = RuntimeHelpers.GetUninitializedObject(value.GetType());
        CopyFields(value, copy, copies);
        return copy;
    }

    /// <summary>Whether values of the type are parts of the component that holds them, as layouts fill them.</summary>
    private static bool IsStructure(Type type) =>
        type.Namespace?.StartsWith("System", StringComparison.Ordinal) == false && !type.IsAssignableTo(typeof(IDisposable));

    private static FieldInfo[] FieldsOf(Type type)
    {
        if (!Fields.TryGetValue(type, out var fields))
            Fields[type] = fields = [.. AllFields(type)];
        return fields;
    }

    // What the base classes of the engine keep belongs to each object alone; listeners stay behind.
    private static IEnumerable<FieldInfo> AllFields(Type type)
    {
        // GetFields omits private fields of base classes, hence the climb level by level. Stopping
        // before EngineObject leaves each copy its own Id.
        for (var at = type; at != typeof(EngineObject) && at != typeof(object); at = at.BaseType!)
        {
            foreach (var field in at.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                // Of Component's own fields only _enabled is taken, so a switched-off component
                // stays off in the copy.
                var isOwn = at == typeof(Component) && field.Name != "_enabled";
                if (!isOwn && !typeof(Delegate).IsAssignableFrom(field.FieldType) && !field.IsDefined(typeof(NotClonedAttribute)))
                    yield return field;
            }
        }
    }
}
