using System.Reflection;
using System.Xml;
using System.Xml.Linq;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Layouts;

/// <summary>
/// Builds trees of objects from layout files. An element in lower case is an object: "object" itself or a template.
/// An element in upper case is a component of the object around it, and its attributes are the component's members.
/// Attributes of an object place it; all others belong to the first of its components that knows them.
/// </summary>
public sealed class LayoutReader
{
    private readonly Dictionary<string, Type[]> _components = [];
    private readonly Dictionary<string, Action<SceneObject, string>> _attributes = [];
    private readonly LayoutTemplates _templates = new();

    /// <summary>Finds what a member of an asset type names by its path.</summary>
    public Func<string, Type, object?> Assets { get; set; } = (_, _) => null;

    /// <summary>Makes the components of an assembly known by their names.</summary>
    public LayoutReader AddComponents(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (type.IsSubclassOf(typeof(Component)) && type is { IsAbstract: false, IsGenericTypeDefinition: false })
                _components[type.Name] = [.. _components.GetValueOrDefault(type.Name, []).Union([type])];
        }
        return this;
    }

    /// <summary>Lets an attribute of any object do more than fill a member.</summary>
    public LayoutReader AddAttribute(string name, Action<SceneObject, string> apply)
    {
        _attributes[name] = apply;
        return this;
    }

    /// <summary>Reads a file of templates and styles.</summary>
    public LayoutReader AddTemplates(string xml, string file)
    {
        _templates.Add(Parse(xml, file));
        return this;
    }

    /// <summary>Builds the one object of a layout, as a template that nothing runs in.</summary>
    public SceneObject Read(string xml, string file)
    {
        var root = Parse(xml, file);
        return Build([root])[0];
    }

    /// <summary>Builds the objects of a scene file: the children of its root element.</summary>
    public IReadOnlyList<SceneObject> ReadScene(string xml, string file) => Build([.. Parse(xml, file).Elements()]);

    private static XElement Parse(string xml, string file)
    {
        try
        {
            var root = XDocument.Parse(xml, LoadOptions.SetLineInfo).Root!;
            foreach (var element in root.DescendantsAndSelf())
                element.AddAnnotation(new Origin(file, ((IXmlLineInfo)element).LineNumber));
            return root;
        }
        catch (XmlException exception)
        {
            throw new LayoutException($"{file}, line {exception.LineNumber}", exception.Message, exception);
        }
    }

    private SceneObject[] Build(XElement[] elements)
    {
        var members = new MemberReader(Assets);
        var objects = Array.ConvertAll(elements, e => BuildObject(_templates.Expand(e), members));
        members.ResolveReferences();
        return objects;
    }

    private SceneObject BuildObject(XElement element, MemberReader members)
    {
        if (element.Name.LocalName != "object")
            throw new LayoutException(element, $"there is no template '{element.Name.LocalName}'.");

        var target = new SceneObject((string?)element.Attribute("name") ?? "");
        foreach (var child in element.Elements())
        {
            if (char.IsUpper(child.Name.LocalName[0]))
                members.Fill(AddComponent(target, child), child, target);
            else
                BuildObject(child, members).MoveTo(target);
        }

        Placement.Apply(target.Transform, element);
        foreach (var attribute in element.Attributes())
            Apply(target, element, attribute, members);
        return target;
    }

    private Component AddComponent(SceneObject target, XElement element) => _components.GetValueOrDefault(element.Name.LocalName) switch
    {
        null => throw new LayoutException(element, $"there is no component '{element.Name.LocalName}'."),
        [var type] => target.Add((Component)Activator.CreateInstance(type, nonPublic: true)!),
        var types => throw new LayoutException(element, $"'{element.Name.LocalName}' may be {string.Join(" or ", types.Select(t => t.FullName))}: give one another name."),
    };

    private void Apply(SceneObject target, XElement element, XAttribute attribute, MemberReader members)
    {
        var (name, value) = (attribute.Name.LocalName, attribute.Value);
        if (name == "name" || Placement.Attributes.Contains(name))
            return;
        if (_attributes.TryGetValue(name, out var apply))
        {
            try
            {
                apply(target, value);
            }
            catch (Exception exception)
            {
                throw new LayoutException(element, $"{name}=\"{value}\": {exception.Message}", exception);
            }
            return;
        }

        foreach (var component in target.Components.Skip(1).Append(target.Components[0]))
        {
            if (members.TryFill(component, name, value, element, target))
                return;
        }
        switch (name)
        {
            case "active":
                target.Active = value != "false";
                break;
            case "layer":
                target.Layer = value;
                break;
            default:
                throw new LayoutException(element, $"no component of '{target.Name}' knows '{name}'; it has {string.Join(", ", target.Components.Select(c => c.GetType().Name))}.");
        }
    }
}
