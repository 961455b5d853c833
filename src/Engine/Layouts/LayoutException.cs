using System.Xml.Linq;

namespace Clubroom.Engine.Layouts;

/// <summary>Says what is wrong in a layout, and where.</summary>
public sealed class LayoutException(string place, string problem, Exception? cause = null)
    : Exception($"{place}: {problem}", cause)
{
    internal LayoutException(XElement element, string problem, Exception? cause = null)
        : this(Origin.Of(element), problem, cause) { }
}

/// <summary>Remembers on an element which line of which file it came from, through all copies.</summary>
internal sealed record Origin(string File, int Line)
{
    public static Origin? Find(XElement element) =>
        element.AncestorsAndSelf().Select(e => e.Annotation<Origin>()).FirstOrDefault(s => s is not null);

    public static string Of(XElement element) => Find(element)?.ToString() ?? "layout";

    public override string ToString() => $"{File}, line {Line}";
}
