using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Clubroom.Engine.Layouts;

/// <summary>
/// Shared looks. A template is one object with places to fill: "{title}" in an attribute takes the attribute
/// of that name from where the template is used ("{title:none}" has a default), "children" the elements inside.
/// Every other attribute used lies over those of the template's object. A style is a named set of attributes.
/// An element with as="name" is one of the template "name", which may itself have come from a place.
/// </summary>
internal sealed partial class LayoutTemplates
{
    private readonly Dictionary<string, XElement> _templates = [];
    private readonly Dictionary<string, XElement> _styles = [];

    public void Add(XElement file)
    {
        foreach (var element in file.Elements())
        {
            var name = (string?)element.Attribute("name") ?? throw new LayoutException(element, "a template or style needs a name.");
            switch (element.Name.LocalName)
            {
                case "style":
                    Add(_styles, name, element);
                    break;
                case "template" when element.Elements().Count() == 1:
                    Add(_templates, name, element);
                    break;
                default:
                    throw new LayoutException(element, "expected a style, or a template with one element.");
            }
        }
    }

    /// <summary>The element with all templates in it resolved down to plain objects and components.</summary>
    public XElement Expand(XElement element)
    {
        var styled = Rename(ApplyStyle(element));
        if (!_templates.TryGetValue(styled.Name.LocalName, out var template))
            return Copy(styled, styled.Attributes(), styled.Elements().Select(e => IsComponent(e) ? e : Expand(e)));

        var used = new HashSet<string>();
        var filled = Fill(template.Elements().Single(), styled, used);
        var over = styled.Attributes().Where(a => !used.Contains(a.Name.LocalName)).ToList();
        var kept = filled.Attributes().Where(a => over.All(o => o.Name != a.Name));
        var children = used.Contains("<children>") ? filled.Elements() : filled.Elements().Concat(styled.Elements());
        return Expand(Copy(styled, kept.Concat(over), children, filled.Name));
    }

    private static void Add(Dictionary<string, XElement> all, string name, XElement element)
    {
        if (!all.TryAdd(name, element))
            throw new LayoutException(element, $"there is a {element.Name.LocalName} '{name}' already: {Origin.Of(all[name])}.");
    }

    private static XElement Rename(XElement element) => (string?)element.Attribute("as") is { } name
        ? Copy(element, element.Attributes().Where(a => a.Name != "as"), element.Elements(), name)
        : element;

    private static bool IsComponent(XElement element) => char.IsUpper(element.Name.LocalName[0]);

    private static XElement Copy(XElement source, IEnumerable<XAttribute> attributes, IEnumerable<XElement> children, XName? name = null)
    {
        var copy = new XElement(name ?? source.Name, attributes.Select(a => new XAttribute(a)), children.Select(c => Copy(c, c.Attributes(), c.Elements())));
        if (source.Annotation<Origin>() is { } place)
            copy.AddAnnotation(place);
        return copy;
    }

    private static XElement Fill(XElement template, XElement use, HashSet<string> used)
    {
        var attributes = template.Attributes()
            .Select(a => (a.Name, Value: Fill(a.Value, use, used, template)))
            .Where(a => a.Value is not null)
            .Select(a => new XAttribute(a.Name, a.Value!))
            .ToList();
        var children = template.Elements().SelectMany(child =>
        {
            if (child.Name.LocalName != "children")
                return [Fill(child, use, used)];
            used.Add("<children>");
            return use.Elements();
        }).ToList();
        return Copy(template, attributes, children);
    }

    /// <summary>The text with its places filled; none when it is a single place that was left out.</summary>
    private static string? Fill(string text, XElement use, HashSet<string> used, XElement template)
    {
        var isLeftOut = false;
        var filled = Place().Replace(text, match =>
        {
            var name = match.Groups["name"].Value;
            used.Add(name);
            var value = (string?)use.Attribute(name) ?? (match.Groups["default"] is { Success: true } fallback ? fallback.Value : null);
            isLeftOut |= value is null && match.Length == text.Length;
            return value ?? (isLeftOut ? "" : throw new LayoutException(use, $"'{use.Name.LocalName}' needs the attribute '{name}' ({Origin.Of(template)})."));
        });
        return isLeftOut ? null : filled;
    }

    private XElement ApplyStyle(XElement element)
    {
        if (element.Attribute("style") is not { } style)
            return element;
        var attributes = element.Attributes().Where(a => a.Name != "style").ToList();
        foreach (var name in style.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries).Reverse())
        {
            if (!_styles.TryGetValue(name, out var found))
                throw new LayoutException(element, $"there is no style '{name}'.");
            attributes.AddRange(ApplyStyle(found).Attributes().Where(a => a.Name != "name" && attributes.All(o => o.Name != a.Name)).ToList());
        }
        return Copy(element, attributes, element.Elements());
    }

    [GeneratedRegex(@"\{(?<name>\w+)(:(?<default>[^}]*))?\}")]
    private static partial Regex Place();
}
