/*
 * Turns attribute text and nested elements into typed values and writes them by reflection into
 * the members of components and records. LayoutReader calls Fill for a component's own element and
 * TryFill for attributes on the object around it; both find the member, read a value for its type
 * and set it. Plain values and assets are set at once, while references to objects and components
 * are queued. ResolveReferences therefore has to run after the whole tree is built, or those
 * members stay unset.
 */
using System.Collections;
using System.ComponentModel;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Xml.Linq;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Layouts;

/// <summary>
/// Fills fields and properties from text, non-public ones included. Case and a leading underscore do not matter.
/// Members that hold objects or components take an object's name: the nearest one of that name, seen from the element.
/// </summary>
internal sealed class MemberReader(Func<string, Type, object?> assets)
{
    /// <summary>
    /// Shared by all readers, hence the lock in Find. A null entry records that a type has no such
    /// member, so a miss is not searched again either.
    /// </summary>
    private static readonly Dictionary<(Type, string), MemberInfo?> Members = [];
    /// <summary>
    /// Run in the order in which they were added; lists of references rely on that.
    /// </summary>
    private readonly List<Action> _references = [];

    /// <summary>Fills members from an element's attributes, and lists and records from the elements in it.</summary>
    public void Fill(object target, XElement element, SceneObject owner)
    {
        foreach (var attribute in element.Attributes())
        {
            if (!TryFill(target, attribute.Name.LocalName, attribute.Value, element, owner))
                throw new LayoutException(element, $"{target.GetType().Name} has no member '{attribute.Name.LocalName}'.");
        }
        foreach (var child in element.Elements())
        {
            var member = Find(target.GetType(), child.Name.LocalName)
                ?? throw new LayoutException(child, $"{target.GetType().Name} has no member '{child.Name.LocalName}'.");
            Set(member, target, ReadStructure(TypeOf(member), child, owner));
        }
    }

    /// <summary>
    /// False only means that no member has this name, so the caller can ask the next component. A
    /// value that can't be read throws instead, and a reference that is merely queued already
    /// counts as filled.
    /// </summary>
    public bool TryFill(object target, string name, string value, XElement element, SceneObject owner)
    {
        if (Find(target.GetType(), name) is not { } member)
            return false;
        Read(TypeOf(member), value, element, owner, read => Set(member, target, read));
        return true;
    }

    /// <summary>Sets the members that name objects, once all objects stand.</summary>
    public void ResolveReferences() => _references.ForEach(resolve => resolve());

    private static Type TypeOf(MemberInfo member) => member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    private static void Set(MemberInfo member, object target, object? value)
    {
        if (member is FieldInfo field)
            field.SetValue(target, value);
        else
            ((PropertyInfo)member).SetValue(target, value);
    }

    private static MemberInfo? Find(Type type, string name)
    {
        lock (Members)
        {
            if (!Members.TryGetValue((type, name), out var member))
                Members[(type, name)] = member = FindAnew(type, name);
            return member;
        }
    }

    private static MemberInfo? FindAnew(Type type, string name)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // Goes from the type to its bases one level at a time, because reflection does not return
        // private members of a base type. The most derived match wins, and members of EngineObject
        // itself can't be reached.
        for (var at = type; at is not null && at != typeof(EngineObject); at = at.BaseType)
        {
            // A property without a setter is passed over, so for "Title => _title" the text goes
            // into the field.
            var found = at.GetMembers(own).FirstOrDefault(m =>
                m is FieldInfo or PropertyInfo { CanWrite: true } && m.Name.TrimStart('_').Equals(name.TrimStart('_'), StringComparison.OrdinalIgnoreCase));
            if (found is not null)
                return found;
        }
        return null;
    }

    /// <summary>"Panel.xml" is the template beside the file that names it; "icons/back" and "Assets/…" stand as they are.</summary>
    private static string PathOf(string value, XElement element)
    {
        if (value.StartsWith("Assets/", StringComparison.Ordinal) || !Path.HasExtension(value) || Origin.Find(element) is not { } origin)
            return value;
        // In "ui/Menu.xml", "Panel.xml" becomes "ui/Panel.prefab". A file name without a slash
        // gives an empty folder, as LastIndexOf returns -1.
        var path = $"{origin.File[..(origin.File.LastIndexOf('/') + 1)]}{value}";
        return path.EndsWith(".xml", StringComparison.Ordinal) ? path[..^4] + ".prefab" : path;
    }

    /// <summary>
    /// Needs finished parents: LayoutReader moves an object under its parent only after its members
    /// are filled, so an earlier search would end at the object itself.
    /// </summary>
    private static SceneObject? Nearest(SceneObject from, string name)
    {
        for (var at = from; at is not null; at = at.Parent)
        {
            if (at.Name == name)
                return at;
            if (at.Find(name) is { } found)
                return found;
        }
        return null;
    }

    private static object? Convert(Type type, string text)
    {
        if (type == typeof(string))
            return text;
        if (type.IsEnum)
            return Enum.Parse(type, text, ignoreCase: true);
        if (type == typeof(Vector2) || type == typeof(Vector3) || type == typeof(Vector4))
        {
            // "3 4" and "3x4" both give (3, 4); a single number picks the constructor that sets
            // all parts to it.
            var numbers = Array.ConvertAll(text.Split([' ', 'x'], StringSplitOptions.RemoveEmptyEntries), n => (object)float.Parse(n, CultureInfo.InvariantCulture));
            return Activator.CreateInstance(type, numbers);
        }
        // Primitives go to the converter below, since their Parse(string) would follow the culture
        // of the machine.
        if (type.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string)]) is { } parse && !type.IsPrimitive)
            return parse.Invoke(null, [text]);
        return TypeDescriptor.GetConverter(type).ConvertFromInvariantString(text);
    }

    private void Read(Type type, string value, XElement element, SceneObject owner, Action<object?> set)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type != typeof(string) && ItemType(type) is { } item)
        {
            // Other items may contain spaces themselves: "0 0, 10 5" is two vectors.
            var words = value.Split(item == typeof(string) || item.IsPrimitive ? [' ', ','] : [','], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            var items = new object?[words.Length];
            for (var i = 0; i < words.Length; i++)
            {
                // Queued references run after the loop, when i already equals words.Length; each
                // needs its own copy.
                var index = i;
                Read(item, words[i], element, owner, read => items[index] = read);
            }
            // References inside the list are set by then: they were noted before this one.
            if (IsReference(item, value))
                _references.Add(() => set(ToList(type, item, items)));
            else
                set(ToList(type, item, items));
        }
        else if (IsReference(type, value))
        {
            _references.Add(() => set(FindReference(type, value, element, owner)));
        }
        else if (typeof(EngineObject).IsAssignableFrom(type))
        {
            set(assets(PathOf(value, element), type));
        }
        else
        {
            // Covers the setter too, so a value it rejects is also reported with its place in the
            // layout.
            try
            {
                set(Convert(type, value));
            }
            catch (Exception exception) when (exception is not LayoutException)
            {
                // Reflection wraps what Parse or a setter throws; the inner message is the useful
                // one.
                throw new LayoutException(element, $"'{value}' is no {type.Name}: {(exception.InnerException ?? exception).Message}", exception);
            }
        }
    }

    /// <summary>
    /// For a SceneObject, "Menu" names an object in the tree but "Panel.xml" an asset. An interface
    /// counts as a reference unless it is a list such as IReadOnlyList.
    /// </summary>
    private static bool IsReference(Type type, string value) =>
        (type == typeof(SceneObject) && !value.EndsWith(".xml") && !value.EndsWith(".prefab"))
        || type.IsSubclassOf(typeof(Objects.Component)) || (type.IsInterface && ItemType(type) is null);

    private static object FindReference(Type type, string value, XElement element, SceneObject owner)
    {
        var target = value == "this" ? owner : Nearest(owner, value)
            ?? throw new LayoutException(element, $"there is no object '{value}' to refer to.");
        return type == typeof(SceneObject)
            ? target
            : target.Components.FirstOrDefault(type.IsInstanceOfType)
                ?? throw new LayoutException(element, $"'{value}' has no {type.Name}.");
    }

    private object ReadStructure(Type type, XElement element, SceneObject owner)
    {
        if (ItemType(type) is { } item)
            return ToList(type, item, [.. element.Elements().Select(e => ReadStructure(item.IsAbstract ? KindOf(item, e) : item, e, owner))]);
        // Without a public parameterless constructor, as in positional records, no constructor or
        // initializer runs: whatever the element leaves out stays zero or null.
        var value = type.GetConstructor([]) is { } create ? create.Invoke(null) : RuntimeHelpers.GetUninitializedObject(type);
        // A struct is boxed here, so reflection fills the very box that is returned.
        Fill(value, element, owner);
        return value;
    }

    /// <summary>In a list of several kinds, each element has the name of its own.</summary>
    private static Type KindOf(Type item, XElement element) =>
        Array.Find(item.Assembly.GetTypes(), type => type.Name == element.Name.LocalName && type.IsSubclassOf(item))
            ?? throw new LayoutException(element, $"there is no {item.Name} '{element.Name.LocalName}'.");

    /// <summary>
    /// Null means the type is read as a single value. A class that derives from a generic list
    /// without being generic itself is one of these.
    /// </summary>
    private static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && typeof(IEnumerable).IsAssignableFrom(type) ? type.GetGenericArguments()[0]
        : null;

    /// <summary>
    /// The array itself serves for T[] or IReadOnlyList; a List or HashSet is constructed from it.
    /// </summary>
    private static object ToList(Type type, Type item, object?[] items)
    {
        var array = Array.CreateInstance(item, items.Length);
        items.CopyTo(array, 0);
        return type.IsAssignableFrom(array.GetType()) ? array : Activator.CreateInstance(type, array)!;
    }
}
