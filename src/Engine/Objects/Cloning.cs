using System.Collections;
using System.Reflection;

namespace Clubroom.Engine.Objects;

/// <summary>Copies trees of objects field by field, non-public fields included.</summary>
internal static class Cloning
{
    private static readonly Dictionary<Type, FieldInfo[]> Fields = [];

    public static SceneObject Copy(SceneObject original)
    {
        var copies = new Dictionary<EngineObject, EngineObject>();
        var copy = CopyTree(original, copies);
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
            if (component is Transform)
                copies[component] = copy.Transform;
            else if (!component.IsDestroyed)
                copies[component] = copy.Add((Component)Activator.CreateInstance(component.GetType(), nonPublic: true)!);
        }
        foreach (var child in original.Children)
        {
            if (!child.IsDestroyed)
                CopyTree(child, copies).MoveTo(copy);
        }
        return copy;
    }

    private static void CopyFields(object from, object to, Dictionary<EngineObject, EngineObject> copies)
    {
        foreach (var field in FieldsOf(from.GetType()))
        {
            var value = field.GetValue(from);
            if (IsPlain(field.FieldType) || value is null or string)
                field.SetValue(to, value);
            else if (value is EngineObject target)
                field.SetValue(to, copies.GetValueOrDefault(target, target));
            else if (value is Array or IList { IsReadOnly: false, IsFixedSize: false })
                field.SetValue(to, CopyList((IList)value, copies));
            else if (field.GetValue(to) is null)
                field.SetValue(to, value);
        }
    }

    private static IList CopyList(IList list, Dictionary<EngineObject, EngineObject> copies)
    {
        var copy = list is Array array ? (IList)array.Clone() : (IList)Activator.CreateInstance(list.GetType())!;
        for (var i = 0; i < list.Count; i++)
        {
            var value = list[i] is EngineObject target ? copies.GetValueOrDefault(target, target) : list[i];
            if (copy.IsFixedSize)
                copy[i] = value;
            else
                copy.Add(value);
        }
        return copy;
    }

    private static bool IsPlain(Type type) => type.IsValueType;

    private static FieldInfo[] FieldsOf(Type type)
    {
        if (!Fields.TryGetValue(type, out var fields))
            Fields[type] = fields = [.. AllFields(type)];
        return fields;
    }

    // What the base classes of the engine keep belongs to each object alone; listeners stay behind.
    private static IEnumerable<FieldInfo> AllFields(Type type)
    {
        for (var at = type; at != typeof(EngineObject); at = at.BaseType!)
        {
            foreach (var field in at.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                var isOwn = at == typeof(Component) && field.Name != "_enabled";
                if (!isOwn && !typeof(Delegate).IsAssignableFrom(field.FieldType) && !field.IsDefined(typeof(NotClonedAttribute)))
                    yield return field;
            }
        }
    }
}
